/*
 * Plays the server's part for experience balls. FillExpBall puts experience into a ball and tells
 * the client, using a ball pays out and counts the uses with the VIP's share, and a welcome fills
 * one for the rich role. The count lives in the role's state and reaches the client with the next
 * fill.
 */
#include "features/exp_ball/exp_ball_practice.h"

#include "config/item_tables.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/common.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr float kVipRate = 1.5f;

struct PracticeBalls {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    int32_t withVip = 0;  // today
    bool hasBegun = false;
};

bool IsBall(const ItemDef& def) { return def.m_usetype == static_cast<int32_t>(ITEM_USE_TYPE::ExpBall); }
// Null for an item without a table row as well as for one that is no ball, so callers need a
// single check.
const ItemDef* BallOf(const item_info& item) {
    const ItemDef* def = ItemDefManager::instance().GetDataByID(item.item_id());
    return def && IsBall(*def) ? def : nullptr;
}

const PracticeUse kBalls{&IsBall, [](PracticeLink& link, const PracticeUse::Used& used) {
                             const bool isWithVip = used.type != 0;
                             link.role->Of<PracticeBalls>().withVip += isWithVip;
                             // The payout comes from the table's capacity, not from what the item
                             // holds: with 2000 there, type 0 gives 2000 and any other type 3000.
                             const auto held = static_cast<float>(used.def.m_param2);
                             GiveExperience(link, static_cast<int64_t>(held * (isWithVip ? kVipRate : 1)));
                         }};

// The rich role begins with a full one.
const PracticeGoods kGoods{{47100021, 1, true}};
const PracticeWelcome kWelcome{
    24, [](PracticeLink& link) {
        constexpr int32_t kFull = 2000;
        // The flag is set in the same step that tests it, so a further welcome fills nothing while
        // it stands.
        if (!link.role->isRich || std::exchange(link.role->Of<PracticeBalls>().hasBegun, true)) return;
        FillExpBall(link, kFull);
    }};
}  // namespace

void FillExpBall(PracticeLink& link, int32_t experience) {
    item_info* ball = FindItem(*link.role, [](const item_info& item) {
        const ItemDef* def = BallOf(item);
        return def && item.lucky() < def->m_param2;
    });
    if (!ball) return;
    // BallOf can't be null here, since the search took only items it accepts.
    const int32_t limit = BallOf(*ball)->m_param2;
    // What goes beyond the limit is lost and not carried to another ball: 1900 and 300 more, with
    // a limit of 2000, leave 2000.
    ball->set_lucky(std::min(ball->lucky() + experience, limit));
    gs2c_add_item_exp message;
    message.set_id(ball->id());
    message.set_exp(ball->lucky());
    message.set_limit(limit);
    message.set_current_count(link.role->Of<PracticeBalls>().withVip);
    link.Send(message);
}

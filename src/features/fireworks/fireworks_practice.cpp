/*
 * Plays the server's part for fireworks: it takes the gold, then names and gives one thing for
 * each firework. The things come from a fixed prize row in turn, not by chance, so that results
 * can be foreseen.
 */
#include "config/activity_tables.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Each of them drops one of the things in the activity's prize, in turn.
namespace {
void Light(PracticeLink& link, const c2gs_holiday_get_reward& request) {
    enum : int32_t { kDone, kIsOver, kNoGold = 3 };
    constexpr int32_t kPrize = 56001, kOne = 20, kTen = 180;
    // Kept with the role, so the turn goes on from one purchase to the next.
    struct Lit {
        std::size_t count = 0;
    };
    const ActivityPrizeDef* prize = ActivityPrizeDefManager::instance().GetDataByID(kPrize);
    if (!link.role) return;
    gs2c_holiday_get_reward reply;
    // Only batches of 1 and 10 have a price here; others are answered as over, and nothing is
    // paid.
    const bool isKnown = prize && (request.type() == 1 || request.type() == 10);
    reply.set_errcode(!isKnown                                                        ? kIsOver
                      : Pay(link, PriceType::Gold, request.type() == 1 ? kOne : kTen) ? kDone
                                                                                      : kNoGold);
    for (int32_t i = 0; reply.errcode() == kDone && i < request.type(); ++i) {
        const auto things = TableHelper::GetListIntArray(prize->m_awardItems);
        // With 3 things and a count of 4, 4 % 3 picks the second one, and the count moves on to 5.
        const std::vector<int32_t>& thing = things[link.role->Of<Lit>().count++ % things.size()];
        GiveItem(link, thing[0], thing[1], thing[2]);
        holiday_award& award = *reply.add_award();
        award.set_cfg_id(thing[0]);
        award.set_num(thing[1]);
    }
    link.Send(reply);
}
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_holiday_get_reward, Light}};
}  // namespace

/*
 * Plays the server for gilding, keeping levels and the count of tries with each role. The welcome
 * tells the role its levels and gives a rich one without any a ready set. Each request is then
 * checked, paid for, tried and answered with the level that holds afterwards.
 */
#include "config/cells.h"
#include "config/forging_tables.h"
#include "items/items_practice.h"
#include "proto/forging.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Gilding succeeds two times out of three.
namespace {
struct PracticeGilding {
    std::map<int32_t, int32_t> levels;  // by part
    int32_t tries = 0;
};

void TellLevels(PracticeLink& link) {
    PracticeGilding& gilding = link.role->Of<PracticeGilding>();
    if (link.role->isRich && gilding.levels.empty()) gilding.levels = {{1, 5}, {2, 4}, {3, 2}, {5, 1}, {7, 3}, {9, 5}};
    gs2c_turn_into_gold_infos infos;
    for (const auto& [part, level] : gilding.levels) {
        turn_into_gold& each = *infos.add_infos();
        each.set_part(part);
        each.set_level(level);
    }
    link.Send(infos);
}

void Gild(PracticeLink& link, const c2gs_turn_into_gold& request) {
    enum : int32_t { kDone, kFailed, kTooFew, kHighest };
    const TurnintogoldDef* def = TurnintogoldDefManager::instance().GetDataByID(request.part());
    if (!link.role || !def) return;
    PracticeGilding& gilding = link.role->Of<PracticeGilding>();
    int32_t& level = gilding.levels[request.part()];
    // Levels 0 and 1 take the first price, level 2 the second, and levels beyond the list the
    // last. TURN_INTO_GOLD::CostOf counts the same way; if the two differed, the page would show
    // another price than the one paid.
    const auto step = std::min(static_cast<std::size_t>(std::max(level - 1, 0)), def->mCostItemID.size() - 1);
    const auto work = [&]() -> int32_t {
        // Tested before the payment, so a part at its highest level costs nothing.
        if (level >= std::ssize(Split(def->m_attribValue, ';'))) return kHighest;
        if (!PayItems(link, def->mCostItemID[step], def->mCostItemNum[step])) return kTooFew;
        // Tries are counted over all parts and after payment, so every third paid try fails and
        // its price isn't given back.
        if (++gilding.tries % 3 == 0) return kFailed;
        ++level;
        return kDone;
    };
    gs2c_turn_into_gold reply;
    // Runs before the level is read below, so a success reports the raised one.
    reply.set_ret_code(work());
    reply.mutable_info()->set_part(request.part());
    reply.mutable_info()->set_level(level);
    link.Send(reply);
}

const PracticeWelcome kWelcome{3, TellLevels};
const PracticeAnswers kGilding{{GameCode::cmd_c2gs_turn_into_gold, Gild}};
}  // namespace

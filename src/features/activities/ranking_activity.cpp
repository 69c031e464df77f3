/*
 * Four rankings share one data class and one page, and the server's values 79 to 82 tell which
 * places can be claimed. Each value replaces the states of its whole ranking: a prize without its
 * bit becomes Not, even if it was claimed.
 */
#include "features/activities/ranking_activity.h"

#include "features/activities/activity_panel_base.h"
#include "features/activities/prize_states.h"
#include "framework/helpers/helpers.h"
#include "net/variants.h"
#include "platform/widgets/markup.h"

namespace {
using enum Activity_Type;
using PrizeStates::Reached;

const ActivityRecord<RankingActivityDataBase> kRankings{LevelRanking, FightingRanking, FactionRanking, WingRanking};
const ActivityPage kPage{"RankingPage", {LevelRanking, FightingRanking, FactionRanking, WingRanking}};
const Variants kStates{Variants::OfRole,
                       {{79, &Reached<LevelRanking>},
                        {80, &Reached<FightingRanking>},
                        {81, &Reached<FactionRanking>},
                        {82, &Reached<WingRanking>}}};
}  // namespace

std::string RankingActivityDataBase::Note(const PrizeData& prize) const {
    constexpr int32_t kHeldBy = 901910, kFree = 901916;
    // An empty des means that nobody holds the place.
    if (prize.des().empty()) return Helpers::Language(kFree);
    return Format(Replace(Helpers::Language(kHeldBy), "/n", ""), Literal(prize.des()));
}

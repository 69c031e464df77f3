/*
 * Plays the server's part in both rankings: Tell answers with the standings, and Take hands out
 * the prize. Both rely on Standings, which is worked out afresh at each call from the role and the
 * practice players. Only the kinds whose prize was taken are kept, in the role's own
 * PracticeRanking.
 */
#include "config/activity_tables.h"
#include "features/activities/activity_types.h"
#include "items/items_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The rich one is second among those who charge, and has spent a little.
namespace {
// These are the type numbers of the messages, so their values must match what the client sends.
enum Kind : int32_t { kCharging = 1, kSpending };

struct PracticeRanking {
    std::set<int32_t> taken;  // kinds
};
// Whatever is not kCharging leads to the spending activity.
const ActivityDef* EventOf(int32_t kind) {
    return ActivityDefManager::instance().GetDataByID(
        static_cast<int32_t>(kind == kCharging ? Activity_Type::TotalPayRanking : Activity_Type::TotalExpendRanking));
}
int32_t AmountOf(const PracticeRole& role, int32_t kind) { return !role.isRich ? 0 : kind == kCharging ? 6000 : 680; }

std::vector<std::pair<int32_t, std::string>> Standings(const PracticeRole& role, int32_t kind) {
    std::vector<std::pair<int32_t, std::string>> all{{AmountOf(role, kind), role.name}};
    // The amounts depend on id and kind alone, so each run gives the same list: id 1 with kind 1
    // gives (37 + 11) % 10 + 1 = 9, hence 6300.
    for (const PracticePlayer& player : PracticePlayers())
        all.emplace_back(static_cast<int32_t>((player.id * 37 + kind * 11) % 10 + 1) * 700, player.name);
    // The role went in first and the sort is stable, so he stands ahead of players with the same
    // amount.
    std::ranges::stable_sort(all, std::greater<>(), &std::pair<int32_t, std::string>::first);
    return all;
}
int32_t RankOf(const PracticeRole& role, int32_t kind) {
    const auto all = Standings(role, kind);
    // Standings always puts the role in, so the search finds an entry and own can be read without
    // a check.
    const auto own = std::ranges::find(all, role.name, &std::pair<int32_t, std::string>::second);
    // Somebody with 0 is still in the list, but counts as unranked.
    return own->first == 0 ? 0 : static_cast<int32_t>(own - all.begin()) + 1;
}

void Tell(PracticeLink& link, const c2gs_get_activity_rank_info& request) {
    if (!link.role) return;
    gs2c_get_activity_rank_info reply;
    reply.set_type(request.type());
    reply.set_my_rank(RankOf(*link.role, request.type()));
    reply.set_get_reward(link.role->Of<PracticeRanking>().taken.contains(request.type()));
    reply.set_all_gaold(AmountOf(*link.role, request.type()));
    int32_t rank = 0;
    for (const auto& [amount, name] : Standings(*link.role, request.type())) {
        activity_rank_player_info& each = *reply.add_rank_list();
        each.set_rank(++rank);
        each.set_name(name);
        each.set_num(amount);
    }
    link.Send(reply);
}

void Take(PracticeLink& link, const c2gs_get_activity_rank_reward& request) {
    enum : int32_t { kDone, kTaken = 3, kUnranked };
    const ActivityDef* event = EventOf(request.type());
    if (!link.role || !event) return;
    const int32_t least = ReadInt(event->m_args).value_or(0), amount = AmountOf(*link.role, request.type());
    // Below the least amount he has no place, however high he stands in the list.
    const int32_t rank = amount < least ? 0 : RankOf(*link.role, request.type());
    const ActivityPrizeDef* his = nullptr;
    for (const std::string& id : Split(event->m_reward, ';')) {
        const ActivityPrizeDef* prize = ActivityPrizeDefManager::instance().GetDataByID(ReadInt(id).value_or(0));
        if (!prize) continue;
        const bool isForAll = prize->m_param2 == 0 && amount > 0 && !his;
        // The prize for everybody has an m_param2 of 0 and is taken only while nothing else was
        // found. A prize for his place replaces it, whichever comes first in m_reward.
        if (isForAll || (rank > 0 && rank >= prize->m_param1 && rank <= prize->m_param2)) his = prize;
    }
    gs2c_get_activity_rank_reward reply;
    reply.set_type(request.type());
    // insert also tells whether the kind was new, so the first request records it and gets kDone,
    // and a repeated one gets kTaken. Without a fitting prize insert is not reached and nothing is
    // recorded.
    reply.set_result(!his                                                                   ? kUnranked
                     : link.role->Of<PracticeRanking>().taken.insert(request.type()).second ? kDone
                                                                                            : kTaken);
    if (reply.result() == kDone) GiveRewards(link, his->m_awardItems);
    link.Send(reply);
}
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_get_activity_rank_info, Tell},
    {GameCode::cmd_c2gs_get_activity_rank_reward, Take},
};
}  // namespace

/*
 * Plays the server's part of the hunt for a practice role. Two sets in the role hold the killed
 * bosses and the claimed groups; the state of a group is worked out from them whenever it is
 * needed and isn't stored. Tell sends the whole list, on request or after a kill that counts, and
 * Reward answers a claim.
 */
#include "config/boss_tables.h"
#include "features/activities/activities_practice.h"
#include "features/people_boss/people_boss.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/open_server.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The hunt lasts for six days from the server's opening. Whoever is killed counts at once.
namespace {
// Types of their own and not aliases: role.Of finds its data by type, and two aliases of one set
// would be the same type.
struct KilledBosses : std::set<int32_t> {};
struct ClaimedGroups : std::set<int32_t> {};

// "2131;2132" gives 2131 and 2132.
std::vector<int32_t> BossesOf(const People_bossDef& def) { return TableHelper::GetIntArray(def.m_boss_ids, ";"); }

// The rich one has hunted before.
KilledBosses& KilledBy(PracticeRole& role) {
    auto& killed = role.Of<KilledBosses>();
    // Runs at every call, which does no harm, since a set takes a value only once.
    if (role.isRich) killed.insert(2131);
    return killed;
}
int32_t StateOf(PracticeRole& role, const People_bossDef& def) {
    // Asked first, because the kills stay in their set and a claimed group would otherwise count
    // as earned again.
    if (role.Of<ClaimedGroups>().contains(def.m_id)) return PeopleBossGroup::Claimed;
    const bool isOver = std::ranges::all_of(BossesOf(def), [&](int32_t boss) { return KilledBy(role).contains(boss); });
    return isOver ? PeopleBossGroup::Earned : PeopleBossGroup::Hunting;
}

void Tell(PracticeLink& link) {
    constexpr int32_t kLasts = 6 * 86400;
    if (!link.role) return;
    gs2c_people_boss reply;
    reply.set_start_time(OpenedAt(*link.role));
    reply.set_end_time(OpenedAt(*link.role) + kLasts);
    for (const People_bossDef& def : People_bossDefManager::instance().data()) {
        people_boss_team_data& group = *reply.add_data();
        group.set_id(def.m_id);
        group.set_name_id(def.m_name_id);
        group.set_rewards(def.m_rewards);
        // Carries the whole State and not just yes or no: 0 while hunting, 1 when earned, 2 when
        // claimed.
        group.set_isgetrewards(StateOf(*link.role, def));
        for (const int32_t id : BossesOf(def)) {
            people_boss_data& boss = *group.add_bossdata();
            boss.set_id(id);
            boss.set_state(KilledBy(*link.role).contains(id));
        }
    }
    link.Send(reply);
}

void Reward(PracticeLink& link, const c2gs_award_people_boss& request) {
    const People_bossDef* def = People_bossDefManager::instance().GetDataByID(request.id());
    if (!link.role) return;
    gs2c_award_people_boss reply;
    // An unknown id leaves def null and gets code 1, like a group that isn't earned. Code 0
    // therefore also means that def can be used below.
    reply.set_ret_code(def && StateOf(*link.role, *def) == PeopleBossGroup::Earned ? 0 : 1);
    if (reply.ret_code() == 0) {
        // From here on StateOf says Claimed, so a second request for the group gets code 1 and no
        // items.
        link.role->Of<ClaimedGroups>().insert(def->m_id);
        for (const std::vector<int32_t>& each : TableHelper::GetListIntArray(def->m_rewards))
            GiveItem(link, each[0], each[1], each[2]);
    }
    link.Send(reply);
}

const PracticeDeed kKills{PracticeDeed::Kill, [](PracticeLink& link, int32_t monster, int32_t) {
                              const auto& all = People_bossDefManager::instance().data();
                              const bool isHunted = std::ranges::any_of(all, [=](const People_bossDef& def) {
                                  const std::vector<int32_t> bosses = BossesOf(def);
                                  return std::ranges::find(bosses, monster) != bosses.end();
                              });
                              // insert tells whether the boss is new to the set, so killing him
                              // again sends nothing.
                              if (isHunted && KilledBy(*link.role).insert(monster).second) Tell(link);
                          }};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_people_boss, [](PracticeLink& link, const c2gs_people_boss&) { Tell(link); }},
    {GameCode::cmd_c2gs_award_people_boss, Reward}};
}  // namespace

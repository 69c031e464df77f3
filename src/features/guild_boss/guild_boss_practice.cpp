/*
 * Plays the server's part for the guild's bosses, with the states and the running fight kept for
 * each role. Once a boss is open, Invite notes which one was chosen and prepares the journey,
 * Enter puts its monster on the map, and Watch follows that unit on each tick until it is dead or
 * gone. The client learns of changed states through Tell, and of the damage through its own
 * message.
 */
#include "config/codes.h"
#include "config/guild_tables.h"
#include "config/monster_tables.h"
#include "features/activities/activities_practice.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_practice.h"
#include "features/prompts/push_manager.h"
#include "framework/helpers/vector3_sc_change.h"
#include "items/items_practice.h"
#include "proto/character.pb.h"
#include "proto/guild_activity.pb.h"
#include "proto/notice.pb.h"
#include "proto/scene.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The guild's bosses, one for each of its levels. After a while somebody calls the strongest one. Whoever beats one is
// led out again.
namespace {
enum State : int32_t { NotOpened, Open, Defeated };
constexpr int32_t kFirstMonster = 2111;
constexpr Vector3 kArrival{30, 0, 18.4f}, kBossStands{30, 0, 24.5f};

struct PracticeGuildBosses {
    std::map<int32_t, int32_t> states;
    int32_t chosen = 0;
    int64_t unit = 0;  // while it lives
    int32_t dealt = 0;
};
PracticeGuildBosses& BossesOf(PracticeLink& link) { return link.role->Of<PracticeGuildBosses>(); }

void Tell(PracticeLink& link, int32_t boss, int64_t endTime) {
    gs2c_copy_league message;
    message.mutable_copy()->set_id(boss);
    // A boss without an entry gets one here with 0, which is NotOpened.
    message.mutable_copy()->set_state(BossesOf(link).states[boss]);
    message.set_end_time(static_cast<int32_t>(endTime));
    message.set_fund(GuildOf(*link.role).fund);
    link.Send(message);
}

void List(PracticeLink& link, const c2gs_open_copy_league&) {
    if (!link.role) return;
    gs2c_open_copy_league reply;
    for (const auto& [boss, state] : BossesOf(link).states) {
        league_copy_info& each = *reply.add_copys();
        each.set_id(boss);
        each.set_state(state);
    }
    link.Send(reply);
}

void Call(PracticeLink& link, const c2gs_copy_league& request) {
    const LeagueDef* def = LeagueDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def) return;
    PracticeGuild& guild = GuildOf(*link.role);
    // The reference points into the map, so setting it below changes the stored state that Tell
    // then reads.
    int32_t& state = BossesOf(link).states[def->m_id];
    // The server decides for itself, whatever the page allowed. A request that fails here or for
    // lack of fund gets no answer.
    const bool isRight = guild.role <= League_Role::role2 && guild.level >= def->m_id && state == NotOpened;
    if (!isRight || guild.fund < def->m_copy_needcoin) return;
    // The cost must be taken before Tell, which reports the fund: with 800 and a cost of 500, the
    // client is told 300.
    guild.fund -= def->m_copy_needcoin;
    state = Open;
    Tell(link, def->m_id, 0);
}

void CallStrongest(PracticeLink& link) {
    // Bosses go by guild level, so the guild's own level names the strongest one it may fight.
    // Unlike Call, this takes nothing from the fund.
    const int32_t boss = GuildOf(*link.role).level;
    if (GuildOf(*link.role).id == 0 || !LeagueDefManager::instance().GetDataByID(boss)) return;
    int32_t& state = BossesOf(link).states[boss];
    if (state != NotOpened) return;
    state = Open;
    Tell(link, boss, 0);
    gs2c_notice news;
    news.set_type(static_cast<int32_t>(EPushType::GuildCopy));
    news.set_data(boss);
    link.Send(news);
}

void Invite(PracticeLink& link, const c2gs_pre_enter_league& request) {
    const LeagueDef* def = LeagueDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def || BossesOf(link).states[def->m_id] != Open) return;
    // The message that follows is not read for a boss, so Enter and Watch rely on this one.
    BossesOf(link).chosen = def->m_id;
    PracticeTravel::Prepare(link, def->m_map_data_id, kArrival);
    gs2c_pre_enter_league reply;
    int32_t x, y, z;
    Vector3SCChange::C2S(kArrival, x, y, z);
    reply.set_map_data_id(def->m_map_data_id);
    reply.set_x(x);
    reply.set_y(y);
    reply.set_z(z);
    link.Send(reply);
}

void Enter(PracticeLink& link, const c2gs_enter_league&) {
    // The monsters' rows follow the order of the bosses: boss 1 is row 2111, boss 3 is 2111 + 3 -
    // 1 = 2113.
    const int32_t row = link.role ? kFirstMonster + BossesOf(link).chosen - 1 : 0;
    if (!MonsterPropertyDefManager::instance().GetDataByID(row)) return;
    // The unit is noted only if the journey succeeds; while it is 0, Watch does nothing.
    if (PracticeTravel::Go(link)) BossesOf(link).unit = PracticeTravel::Put(link, row, kBossStands).id;
}

void TellDamage(PracticeLink& link, int32_t damage) {
    // Stores the new value and compares it with the old one, so ticks without a change send
    // nothing.
    if (std::exchange(BossesOf(link).dealt, damage) == damage) return;
    gs2c_player_single_property_sync dealt;
    dealt.set_player_id(link.role->id);
    dealt.set_type(static_cast<int32_t>(Property_Type::CopyMapDamage));
    dealt.set_value(damage);
    link.Send(dealt);
}

void Watch(PracticeLink& link, float) {
    constexpr int32_t kForSpoils = 8;  // seconds
    PracticeGuildBosses& bosses = BossesOf(link);
    if (bosses.unit == 0) return;
    const auto& units = PracticeTravel::Units(link);
    const auto boss = std::ranges::find(units, bosses.unit, &PracticeUnit::id);
    // Damage is full health less what is left: 1000 - 400 = 600. It is told before the test for
    // death, so that the last blow counts too.
    if (boss != units.end())
        TellDamage(link, MonsterPropertyDefManager::instance().GetDataByID(boss->row)->m_hp - boss->hp);
    if (boss != units.end() && !boss->IsDead()) return;
    // Ends the watch for both a dead and a vanished boss, so that the victory below happens once.
    bosses.unit = 0;
    if (boss == units.end()) return;  // the role went away
    bosses.states[bosses.chosen] = Defeated;
    // Now counts milliseconds and the message seconds: 100000 becomes 100, plus 8 is 108. An end
    // time above 0 is also what marks the kill for the client.
    Tell(link, bosses.chosen, PracticeServer::Now() / 1000 + kForSpoils);
    GiveRewards(link, LeagueDefManager::instance().GetDataByID(bosses.chosen)->m_copy_reward);
    // The role may have left by itself in these seconds, so the map of the victory is remembered
    // and he is led out only if he is still there.
    Later(link, kForSpoils, [map = PracticeTravel::Map(link)](PracticeLink& victor) {
        if (PracticeTravel::Map(victor) == map) PracticeTravel::LeadOut(victor);
    });
}

const PracticeWelcome kWelcome{41, [](PracticeLink& link) {
                                   constexpr float kAfter = 180;
                                   Later(link, kAfter, CallStrongest);
                               }};
const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    // Bosses without entries count as not opened. The chosen boss and its unit stay, so a fight
    // under way goes on to its end.
    if (hasPassed) BossesOf(link).states.clear();
}};
const PracticeTick kTick{Watch};
const PracticeAnswers kBosses{
    {GameCode::cmd_c2gs_open_copy_league, List},
    {GameCode::cmd_c2gs_copy_league, Call},
    {GameCode::cmd_c2gs_pre_enter_league, Invite},
    {GameCode::cmd_c2gs_enter_league, Enter},
};
}  // namespace

/*
 * Plays the server's side of the siege and of the worship for a single player. The table at the
 * end leads each request to its function, while Tick moves the siege itself along: invitation,
 * fall of the flag, victory and prizes. What they share lies in the role's own records. The flag's
 * holder becomes the city's holder only when Tick ends the siege, and from the city's holder Hosts
 * draws up the castellans for both the siege window and the worship.
 */
#include "config/activity_tables.h"
#include "config/codes.h"
#include "config/guild_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/guild/guild_practice.h"
#include "features/mail/mail_practice.h"
#include "features/siege/citadel_worship_data_mgr.h"
#include "items/bag_practice.h"
#include "items/equip_ments.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/siege.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The royal city: another guild holds it and its flag. Who fells the flag has it, and the city once he has held it long
// enough. Its leader is worshipped.
namespace {
// The row by which Tick finds the flag among the units around the player.
constexpr int32_t kFlag = 210011;

struct PracticeCity {
    // Changes only when a siege ends; during one, PracticeSiege::flag says who is ahead.
    std::string host = "半山堂";
};
struct PracticeSiege {
    // A new day gives the flag back to the guild below, forgets the application and lets a siege
    // be fought again.
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    std::string flag = "半山堂";
    int64_t taken = 0;  // when the flag was, in Unix seconds; 0 before
    bool isApplied = false, isOver = false;
};
// Kept out of PracticeSiege, which Tick clears for another siege: the invitation goes out once in
// a run, not once for each siege.
struct PracticeSiegeCall {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    bool isMade = false;
};
struct PracticeWorship {
    // The count starts again with the day, and with it the right to worship.
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    std::map<int32_t, int32_t> times;  // by way
};

void Describe(const PracticePlayer& player, int32_t place, castellan_info& info) {
    info.set_id(player.id);
    info.set_name(player.name);
    info.set_level(player.level);
    info.set_career(player.career);
    info.set_sex(player.sex);
    info.set_cloth_id(player.coat);
    info.set_weapon_id(player.weapon);
    info.set_wing_id(player.wings);
    info.set_league_level(place);
}
void DescribeRole(PracticeRole& role, int32_t place, castellan_info& info) {
    // An empty slot gives 0 as the item.
    const auto worn = [&](EquipPart part) {
        const auto& pieces = BagOf(role).worn;
        const auto piece = pieces.find(static_cast<int32_t>(part));
        return piece == pieces.end() ? 0 : piece->second.item_id();
    };
    info.set_id(role.id);
    info.set_name(role.name);
    info.set_level(role.level);
    info.set_career(role.career);
    info.set_sex(role.sex);
    info.set_cloth_id(worn(EquipPart::Clothe));
    info.set_weapon_id(worn(EquipPart::Weapon));
    info.set_league_level(place);
}

// The leader first.
std::vector<castellan_info> Hosts(PracticeRole& role) {
    // Built anew for each request, so a change of the city's holder shows in the next answer. The
    // player goes in first if his guild holds the city, whatever his rank in it, and the first
    // entry is the one TellWorship presents as hero.
    std::vector<castellan_info> hosts;
    const auto next = [&] { return static_cast<int32_t>(hosts.size()) + 1; };
    const std::string& city = role.Of<PracticeCity>().host;
    if (city == GuildOf(role).name) DescribeRole(role, next(), hosts.emplace_back());
    for (const PracticePlayer& player : PracticePlayers()) {
        if (player.guild == city) Describe(player, next(), hosts.emplace_back());
    }
    return hosts;
}

void TellCity(PracticeLink& link, const c2gs_open_newcitadel&) {
    constexpr int32_t kDay = 86400;
    if (!link.role) return;
    gs2c_newcitadel_info reply;
    for (const castellan_info& host : Hosts(*link.role)) *reply.add_host_info() = host;
    reply.set_league_name(link.role->Of<PracticeCity>().host);
    // The time set here is no clock time but the row's number: the row is already added when the
    // size is read, so the first one gets 1.
    const auto add = [&](int32_t isDefense, const std::string& name, const char* leader, int32_t number) {
        newcitadel_apply_rank& guild = *reply.add_data();
        guild.set_isdefense(isDefense);
        guild.set_league_name(name);
        guild.set_leader_name(leader);
        guild.set_num(number);
        guild.set_time(reply.data_size());
    };
    add(0, "半山堂", "云中客", 50);
    add(1, "白鹿书院", "白鹿不语", 48);
    add(1, "剑在匣中", "折柳", 31);
    const PracticeGuild& own = GuildOf(*link.role);
    // The player's guild appears only after Apply has accepted it, and in the last place.
    if (link.role->Of<PracticeSiege>().isApplied)
        add(1, own.name, link.role->name.c_str(), static_cast<int32_t>(own.members.size()) + 1);
    link.Send(reply);

    gs2c_newcitadel_historyinfo history;
    // The server's clock counts milliseconds, the message seconds.
    const auto now = static_cast<int32_t>(PracticeServer::Now() / 1000);
    // Counted back from now, the latest siege first, so the history looks equally recent on
    // whatever day it is asked for.
    for (const auto& [days, guild] : {std::pair{4, "半山堂"}, {7, "白鹿书院"}, {11, "半山堂"}}) {
        newcitadel_history& siege = *history.add_historys();
        siege.set_time(now - days * kDay);
        siege.set_league_name(guild);
    }
    link.Send(history);
}

void Apply(PracticeLink& link, const c2gs_apply_newcitadel_war& request) {
    enum : int32_t { kDone, kNoGuild, kNotLeader, kApplied = 5 };
    if (!link.role) return;
    // A reference, so the change below is kept in the role's record.
    bool& isApplied = link.role->Of<PracticeSiege>().isApplied;
    const PracticeGuild& guild = GuildOf(*link.role);
    gs2c_apply_newcitadel_war reply;
    reply.set_type(request.type());
    // The first reason that fits is told: a plain member hears that he isn't the leader even if
    // his guild has already applied.
    reply.set_ret_code(guild.id == 0 ? kNoGuild : guild.role != 1 ? kNotLeader : isApplied ? kApplied : kDone);
    // Only adds the mark: a second request is answered with kApplied and leaves the application in
    // place.
    isApplied |= reply.ret_code() == kDone;
    link.Send(reply);
}

// The seconds sent are those at which the flag was taken, 0 if it hasn't been, and not the end of
// the holding time. The role must be there; it isn't checked here.
void TellFlag(PracticeLink& link) {
    const auto& siege = link.role->Of<PracticeSiege>();
    gs2c_get_bastion_end_time reply;
    reply.set_league_name(siege.flag);
    reply.set_timeseconds(static_cast<int32_t>(siege.taken));
    link.Send(reply);
}

// Null if the table has no such activity. Tick then has no hours to go by, and only holding the
// flag can end the siege.
const ActivityDef* Row() {
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        if (def.m_detailType == static_cast<int32_t>(Activity_Type::NewBastion)) return &def;
    }
    return nullptr;
}

// As the window promises.
void SendReward(PracticeLink& link, bool hasWon) {
    const bool isLeader = GuildOf(*link.role).role == 1;
    // One of four lists, by victory and by rank; 1 is the leader, as in Apply.
    const auto reward = ConstDefineDefManager::instance().GetPropList(
        hasWon ? (isLeader ? ConstDefine::BastionWinLeaderReward : ConstDefine::BastionWinMemberReward)
               : (isLeader ? ConstDefine::BastionFailLeaderReward : ConstDefine::BastionFailMemberReward));
    PracticeMail mail{"王城争夺战",
                      hasWon ? "王城归了咱们。该得的都在信里。" : "旗没守住，人都回来了就好。辛苦钱随信附上。", "系统"};
    for (const ItemStack& stack : *reward) mail.items.emplace_back(stack.m_id, stack.m_number);
    SendPracticeMail(link, mail);
}

void Tick(PracticeLink& link, float) {
    auto& siege = link.role->Of<PracticeSiege>();
    const ActivityDef* row = Row();
    const PracticeHours* hours = row ? HoursOfEvent(link, row->m_iD) : nullptr;
    const int64_t now = PracticeServer::Now() / 1000;
    // An ended siege stays marked until the hours lie ahead again, which means they belong to
    // another one. Until then the return below keeps the prizes from being sent twice.
    if (siege.isOver && hours && now < hours->start) siege = {};  // another one
    if (siege.isOver) return;
    bool& isCalled = link.role->Of<PracticeSiegeCall>().isMade;
    // Comes before the search for the flag, since the player is usually still elsewhere when he is
    // invited.
    if (!isCalled && link.role->isRich && hours && hours->start <= now) {
        isCalled = true;
        link.Send(gs2c_newcitadel_has_open());
    }
    const PracticeGuild& guild = GuildOf(*link.role);
    auto& units = PracticeTravel::Units(link);
    const auto flag = std::ranges::find(units, kFlag, &PracticeUnit::row);
    // Without the flag among the units nothing is decided, even when the end hour has passed.
    if (flag == units.end()) return;
    // The flag stays dead for more than one tick perhaps; comparing the holder keeps the moment of
    // taking from being pushed forward each time.
    if (flag->IsDead() && siege.flag != guild.name) {
        siege.flag = guild.name;
        siege.taken = now;
        TellFlag(link);
    }
    // Set on every pass, so the unit bears its holder's name from the start and after a change.
    flag->guild = siege.flag;
    const auto holds = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::NewBastionWarTime);
    // If the second number of the setting were 300, a flag taken at 1000 would win from 1300 on.
    // The test for 0 keeps a flag that nobody took from counting as held since 1970.
    const bool isHeld = siege.taken != 0 && now >= siege.taken + holds->at(1);
    // Either is enough: the flag held for its time, or the siege's end hour reached.
    if (!isHeld && !(hours && now >= hours->end)) return;
    const bool hasWon = siege.flag == guild.name;
    siege.isOver = true;
    // Whoever has the flag now gets the city, so a guild that was never robbed of it keeps it.
    link.role->Of<PracticeCity>().host = siege.flag;
    gs2c_bastion_end end;
    // An id of 0 tells that the player's guild didn't win; the name is the victor's in both cases.
    end.set_league_id(hasWon ? guild.id : 0);
    end.set_league_name(siege.flag);
    link.Send(end);
    SendReward(link, hasWon);
    if (row) EndEvent(link, row->m_iD);
}

// ---- Worship

void Describe(PracticeRole& role, int32_t way, citadel_worship_infos& info) {
    info.set_citadel_type(static_cast<int32_t>(CitadelType::Citadel));
    info.set_type(way);
    // A way not used today has no entry yet; the lookup adds one with 0.
    info.set_times(role.Of<PracticeWorship>().times[way]);
    info.set_id(way);
}

void TellWorship(PracticeLink& link, const c2gs_citadel_worship_infos&) {
    if (!link.role) return;
    gs2c_citadel_worship_infos reply;
    const std::vector<castellan_info> hosts = Hosts(*link.role);
    if (!hosts.empty()) *reply.mutable_hero_info() = hosts.front();
    // An id of 0 tells the worship window that the office is vacant.
    reply.set_citadel_hero_id(hosts.empty() ? 0 : hosts.front().id());
    // Both ways are sent even if unused, because the window finds its prices through these
    // entries.
    for (const int32_t way : {1, 2}) Describe(*link.role, way, *reply.add_worship_infos());
    link.Send(reply);
}

void Worship(PracticeLink& link, const c2gs_citadel_worshiped& request) {
    enum : int32_t { kDone = 1, kNoTimes, kNoMoney };
    const WorshipDef* row = WorshipDefManager::instance().GetDataByID(request.citadel_worshiped_type());
    if (!link.role || !row) return;
    int32_t& times = link.role->Of<PracticeWorship>().times[row->m_type];
    const bool isCoin = row->m_type == static_cast<int32_t>(CitadelWorshipType::CoinWorship);
    gs2c_citadel_worshiped reply;
    reply.set_ret_code(kDone);
    // The count is looked at before Pay, so a second worship on the same day costs nothing.
    if (times > 0)
        reply.set_ret_code(kNoTimes);
    else if (!Pay(link, isCoin ? Currency_Type::BindGold_Type : Currency_Type::Shoe_Type, row->m_cost))
        reply.set_ret_code(kNoMoney);
    if (reply.ret_code() == kDone) {
        // Raised before the entry is described, so the answer already carries the new count.
        ++times;
        GiveExperience(link, row->m_exp + row->m_exp_add);
    }
    Describe(*link.role, row->m_type, *reply.mutable_worship_infos());
    link.Send(reply);
}

const PracticeTick kTick{&Tick};
const PracticeAnswers kSiege{
    {GameCode::cmd_c2gs_open_newcitadel, TellCity},
    {GameCode::cmd_c2gs_apply_newcitadel_war, Apply},
    {GameCode::cmd_c2gs_get_bastion_end_time,
     [](PracticeLink& link, const c2gs_get_bastion_end_time&) {
         // TellFlag relies on a role, so a link without one is turned away here.
         if (link.role) TellFlag(link);
     }},
    {GameCode::cmd_c2gs_citadel_worship_infos, TellWorship},
    {GameCode::cmd_c2gs_citadel_worshiped, Worship},
};
}  // namespace

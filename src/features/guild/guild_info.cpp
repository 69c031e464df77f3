/*
 * Keeps what the client knows of the player's guild and answers the questions that windows and red
 * dots ask about it. Entering a role sends the first requests; the replies come in through the
 * setters, which store the data, then refresh red dots and raise UI events. SetLeagueid is the
 * pivot: a changed id wipes what was known of the former guild, so SetInfo calls it before it
 * fills anything in. Leaving the role renews the singleton.
 */
#include "features/guild/guild_info.h"

#include "config/guild_tables.h"
#include "config/shop_tables.h"
#include "features/camps/camp_manager.h"
#include "features/guild/guild_requests.h"
#include "features/guild_search/guild_find_info.h"
#include "features/guild_warehouse/guild_ware_house_mgr.h"
#include "features/ranking/ranking_data.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "player/player_data.h"
#include "proto/guild.pb.h"
#include "proto/siege.pb.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;
using enum XRedDotEnum;

// Both singletons hold what belongs to one role, so the next role must not find what the last one
// left in them.
static const Step s_leaveRole{LeaveRole::GuildInfo, [] {
                                  GuildInfo::Renew();
                                  GuildFindInfoManager::Renew();
                              }};
static const Inquiry s_info{EnterRole::GuildInfo, GuildRequests::Info};
static const Inquiry s_bastion{EnterRole::BastionOpen, GuildRequests::BastionWar, Inquiry::Daily};
// HasApplicants needs two answers, the player's rank and the list of applicants, and the member
// reply brings the rank too.
static const Inquiry s_members{EnterRole::GuildMembers, [] {
                                   GuildRequests::Members();
                                   GuildRequests::Applicants();
                               }};

namespace {
bool HasApplicants() {
    const GuildInfo& guild = GuildInfo::instance();
    return guild.checkLeagueLeader() && !guild.m_applyInfo.empty();
}
bool CanDonate() { return GuildInfo::instance().HavCanDonation(); }
bool HasBastionWar() { return GuildInfo::instance().HavCanApplyBastion(); }

const RedDotRule s_donation{GuildDonation, &CanDonate};
const RedDotRule s_member{GuildMember, &HasApplicants};
const RedDotRule s_applicants{GuildMemberApplyBtn, &HasApplicants};
// Has no question of its own but is derived from the two dots named here.
const RedDotRule s_build{GuildBuild, {GuildDonation, GuildMember}};
const RedDotRule s_bastionWar{GuildBastion, &HasBastionWar};
const RedDotRule s_bastionPaper{GuildBastionPaper, &HasBastionWar};
// Leaves out GuildMember, so waiting applicants do not count here as they do for GuildBuild. It
// also depends on the guild function being unlocked.
const RedDotRule s_guild{Guild, Function_Type::Guild_Fun, {GuildDonation, GuildBastion}};

// Both dots ask HasApplicants, so whatever changes the rank or the list of applicants has to
// update the two together.
void LookForApplicants() { XRedDotMgr::instance().UpdateRedDot({GuildMember, GuildMemberApplyBtn}); }
}  // namespace

GuildMemberInfo::GuildMemberInfo(const league_member& member)
    : m_id(member.id()),
      m_name(member.name()),
      m_level(member.level()),
      m_career(member.career()),
      m_fight(member.fight()),
      m_role(member.role()),
      m_totalDevote(member.total_devote()),
      m_online(member.online()),
      m_teamID(member.team_id()) {}

// ---- Questions

bool GuildInfo::GetIsUnLock(bool show) const {
    // The unlock is tested before the camp, so a role that lacks both hears of the unlock first.
    // Without show the answer is silent, which lets callers ask it without opening a window.
    constexpr int32_t kNeedsCamp = 70180;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Guild_Fun, show)) return false;
    if (CampManager::instance().m_campID != 0) return true;
    if (!show) return false;
    Helpers::Say(kNeedsCamp);
    UIManager::instance().OpenInstead("UISeleteCamp");
    return false;
}

// True means refused, and the text has been shown by then, so the caller just returns. Deputies
// pass, as checkLeagueLeader takes them for leaders.
bool GuildInfo::IsRefusedToMembers() const {
    constexpr int32_t kMayNot = 70153;
    if (checkLeagueLeader()) return false;
    Helpers::Say(kMayNot);
    return true;
}

std::string GuildInfo::GetLeagueName(int64_t id) const {
    const auto found = m_leagueName.find(id);
    return found == m_leagueName.end() ? "" : found->second;
}

namespace {
// Pictures go from 1 to 10: level 0 of an unknown guild shows the first, and level 12 the tenth.
int32_t Pictured(int32_t level) { return std::clamp(level, 1, 10); }
}  // namespace
// One digit gets a leading zero in the name: level 9 gives QiHui_09, level 10 gives QiHui_10.
std::string GuildInfo::EmblemOf(int32_t level) {
    return Format(Pictured(level) < 10 ? "QiHui_0{0}" : "QiHui_{0}", Pictured(level));
}
std::string GuildInfo::FlagOf(int32_t level) { return Format("pic_banghui_lvl{0}", Pictured(level)); }

// The third and fourth rank, the bottom one and unknown numbers all read as plain member.
std::string GuildInfo::RoleName(int32_t role) {
    constexpr int32_t kLeader = 600014, kDeputy = 600015, kElite = 4200008, kMember = 600016;
    switch (role) {
        case League_Role::leader: return Helpers::Language(kLeader);
        case League_Role::role2: return Helpers::Language(kDeputy);
        case League_Role::role5: return Helpers::Language(kElite);
        default: return Helpers::Language(kMember);
    }
}

// The guild's level sets the base and the VIP level adds to it. Without a guild, or while the
// level has no definition, the total is 0, so VIP gifts alone do not light the donation dot.
int32_t GuildInfo::GetDonationTimesTotal() const {
    const LeagueDef* level = LeagueDefManager::instance().GetDataByID(m_level);
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    return HaveGuild() && level ? level->m_devote_times + (vip ? vip->m_donation_guild : 0) : 0;
}

// The count holds only for the day stored with it. Three gifts noted yesterday read as 0 today, so
// the limit starts afresh at midnight without word from the server.
int32_t GuildInfo::DonationsToday() const { return m_devoteDay == Helpers::DTServerTime().Date() ? m_devote : 0; }
void GuildInfo::SetDonations(int32_t today) {
    m_devote = today;
    m_devoteDay = Helpers::DTServerTime().Date();
}

// ---- The guild

void GuildInfo::SetLeagueid(int64_t id) {
    // The same id comes from several messages, and repeating it must not wipe data that has
    // already arrived.
    if (id == m_leagueId) return;
    m_leagueId = id;
    // Assigns the GuildData base alone. The id, the names of guilds, m_roleDevote, the bastion war
    // and the boss fight lie outside it and survive the change.
    static_cast<GuildData&>(*this) = {};
    GuildWareHouseMgr::instance().DeInit();
    if (id != 0) RankingListDataManager::instance().SetActive(RankingList_Type::Faction, true);
    // Comes after the wipe, because the rules behind these dots read the fields that it resets.
    XRedDotMgr::instance().UpdateRedDot({GuildDonation, GuildMember, GuildMemberApplyBtn});
}

// A level without a definition is stored all the same, and the warehouse keeps its former size.
void GuildInfo::SetLeagueLevel(int32_t level) {
    m_level = level;
    if (const LeagueDef* def = LeagueDefManager::instance().GetDataByID(level)) m_WareHouseNum = def->m_storehouse;
}

// The id goes first, since a change of guild would erase whatever had been set before it. The
// gifts are stamped with today's server date through SetDonations.
void GuildInfo::SetInfo(const league_info& info) {
    SetLeagueid(info.league_id());
    m_name = info.name();
    SetLeagueLevel(info.level());
    m_leaderId = info.leader_id();
    m_leaderName = info.leader_name();
    m_count = info.count();
    m_maxCount = info.max_count();
    m_fight = info.fight();
    m_rank = info.rank();
    m_announcement = info.announcement();
    m_fund = info.fund();
    m_flag = info.flag();
    m_roleDevote = info.role_devote();
    m_roleTotalDevote = info.role_total_devote();
    m_role = info.role();
    SetDonations(info.devote());
    m_guildTaskNum = info.guild_task_num();
    m_leagueName.try_emplace(info.league_id(), info.name());
}

// Takes the common part only; auto-agreement and the warehouse limits keep the defaults that a new
// id has just restored.
void GuildInfo::InitInfo(const gs2c_create_league& message) { SetInfo(message.league()); }

void GuildInfo::InitInfo(const gs2c_get_league_info& message) {
    SetInfo(message.league());
    limit_role = message.league().exchange_limit().role_class();
    limit_lvl = message.league().exchange_limit().equip_zhuansheng_lv();
    mbIsAutoAgree = message.league().auto_agree_join();
    Raise(UIEventEnum::Guild_TaskInfo);
    // SetLeagueid updates these dots only when the id changes, and does so before level, rank and
    // gifts are known, so they are asked again here.
    XRedDotMgr::instance().UpdateRedDot({GuildDonation, GuildMember, GuildMemberApplyBtn});
}

// ---- Its people

void GuildInfo::SetMemberInfo(const gs2c_get_league_member& message) {
    // The reply replaces the whole list. If an id comes twice, its first entry stays.
    m_memberInfo.clear();
    for (const league_member& member : message.members()) m_memberInfo.try_emplace(member.id(), member);
    // The player's own row is the fresher source of his rank, and it must be read before the
    // applicant dots are looked at.
    if (const auto own = m_memberInfo.find(Helpers::playerInfo().m_ID); own != m_memberInfo.end())
        m_role = own->second.m_role;
    m_count = static_cast<int32_t>(m_memberInfo.size());
    LookForApplicants();
    Raise(UIEventEnum::Guild_Ref_Member);
}

void GuildInfo::SetApplyInfo(const gs2c_open_apply_league& message) {
    m_applyInfo.clear();
    for (const league_member& applicant : message.applys()) m_applyInfo.try_emplace(applicant.id(), applicant);
    LookForApplicants();
}
void GuildInfo::AddApplicant(const league_member& applicant) {
    m_applyInfo.try_emplace(applicant.id(), applicant);
    LookForApplicants();
}

void GuildInfo::SetChangeLeader(const gs2c_change_leader_league& message) {
    // Changes the rank in the member list and, for the player himself, also m_role, which the
    // leader checks read. An id that is not listed yet is passed over.
    const auto appoint = [this](int64_t id, int32_t role) {
        if (m_memberInfo.contains(id)) m_memberInfo.at(id).m_role = role;
        if (id == Helpers::playerInfo().m_ID) m_role = role;
    };
    // The old leader falls to the bottom rank, not to deputy. Since the new one is set second, he
    // ends as leader even if both ids are equal.
    appoint(message.old_leader_id(), League_Role::bottom);
    appoint(message.new_leader_id(), League_Role::leader);
    m_leaderId = message.new_leader_id();
    m_leaderName = message.new_leader_name();
    LookForApplicants();
    Raise(UIEventEnum::Guild_Ref_Member);
}

void GuildInfo::RemoveMember(int64_t playerId) {
    // Somebody unknown changes nothing, so neither the count nor the window is touched.
    if (m_memberInfo.erase(playerId) == 0) return;
    m_count = static_cast<int32_t>(m_memberInfo.size());
    Raise(UIEventEnum::Guild_Ref_Member);
}

// ---- The war for the sand city

void GuildInfo::GetOpenBastionMsg(const gs2c_bastion_war_host& message) {
    m_bastion.host_player_name = message.host_player_name();
    m_bastion.host_league_name = message.host_league_name();
    m_bastion.awards = {message.host_player_award(), message.winer_award(), message.loser_award(),
                        message.host_league_daily_award()};
    m_bastion.m_HostType = message.self_position();
    m_bastion.m_ActivityState = message.activity_state();
    m_bastion.war_round_type = message.war_round();
    Raise(UIEventEnum::Guild_BastionOpen);
    XRedDotMgr::instance().UpdateRedDot({GuildBastion, GuildBastionPaper});
}

void GuildInfo::GetBastionAwardRecard(int32_t type) {
    constexpr int32_t kTaken = 2, kGot = 70390;
    // Types count from 1 and places from 0. Type 4 marks place 3; type 0 wraps to a huge unsigned
    // number and type 5 gives place 4, and the test below drops both.
    const auto place = static_cast<std::size_t>(type - 1);
    if (place < m_bastion.awards.size()) m_bastion.awards[place] = kTaken;
    Helpers::Say(kGot);
    Raise(UIEventEnum::Guild_BastionOpen);
}

/*
 * Holds the player's team, its applicants and its target, and stands between the server and the
 * windows. News from the server is written into the state, and the windows learn of it through
 * events. What the player wants is checked here first, and a refusal mostly ends in a hint without
 * a request. After a change of map the automatic search may run: it asks for nearby teams, and
 * SetNearTeamList then applies to them or has a team created.
 */
#include "features/team/team_manager.h"

#include "config/guild_tables.h"
#include "config/settings.h"
#include "features/chat/chat_requests.h"
#include "features/chat/sms_manager.h"
#include "features/guild/guild_info.h"
#include "features/prompts/new_tips.h"
#include "features/team/team_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "platform/widgets/markup.h"
#include "player/player_watch.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

static const Step s_startUp{StartUp::TeamManager, [] { TeamManager::instance().Init(); }};
static const Inquiry s_enterRole{EnterRole::TeamManager, &TeamRequests::OwnTeam};
static const Step s_leaveRole{LeaveRole::TeamManager, [] {
                                  // Read before Renew and put back through a new call of
                                  // instance(), so the settings outlast the role while the rest
                                  // starts over.
                                  const int32_t set = TeamManager::instance().teamSet;  // only the server changes it
                                  TeamManager::Renew();
                                  TeamManager::instance().teamSet = set;
                              }};

namespace {
constexpr int32_t kOnlyTheLeader = 300500007;

int64_t Self() { return Helpers::playerInfo().m_ID; }

// The player's entry among the members is a record of its own, so changes of his level and health
// have to be carried into it. Without a team there is no entry to change.
void FollowSelf(Property_Type property, int32_t value) {
    TeamManager& team = TeamManager::instance();
    if (!team.HaveTeam()) return;
    team.ChangeInfo(Self(), property, value);
    team.UpdateUI();
}
const PlayerWatch s_level{Property_Type::Level,
                          [] { FollowSelf(Property_Type::Level, Helpers::playerInfo().m_level); }};
const PlayerWatch s_hp{Property_Type::Hp, [] { FollowSelf(Property_Type::Hp, Helpers::playerInfo().m_HP); }};
const PlayerWatch s_hpMax{Property_Type::HpMax,
                          [] { FollowSelf(Property_Type::HpMax, Helpers::playerInfo().m_maxHP); }};
}  // namespace

void TeamManager::OnInit() {
    Listen(SceneEventEnum::SceneChangeOver, this, &TeamManager::RequsetAutoJoinNearTeam);
    Listen(UIEventEnum::Show_RequestList, this, &TeamManager::AskForRequestList);
}

bool TeamManager::IsTeamLeader() const { return HaveTeam() && m_leaderID == Self(); }

std::vector<int64_t> TeamManager::GetMemberList() const {
    std::vector<int64_t> ids;
    for (const auto& [id, member] : m_members) ids.push_back(id);
    return ids;
}
std::shared_ptr<TeamMemberInfo> TeamManager::GetTeamMmeber(int64_t id) const {
    const auto found = m_members.find(id);
    return found == m_members.end() ? nullptr : found->second;
}

// ---- What the server tells

void TeamManager::SetTeam(int64_t teamId, int64_t leaderId, const std::vector<TeamMemberInfo>& members) {
    // Has to be asked before the state is replaced below. It tells joining a team from news about
    // the present one; only joining withdraws open invitations and raises Team_Create.
    const bool isNew = !HaveTeam();
    m_members.clear();
    for (const TeamMemberInfo& member : members) AddMember(member);
    m_teamID = teamId;
    m_leaderID = leaderId;
    if (!isNew) return;
    // The exchange empties m_invitations before the first question is taken back, so the loop runs
    // over a list that nothing else can change.
    for (const int32_t question : std::exchange(m_invitations, {})) UICommonHint::TakeBack(question);
    Raise(GameEventEnum::Team_Create);
    Raise(ChatBroadcast::VoiceRoomIDRefesh, ChatChannel_Type::Team);
}

void TeamManager::Clear() {
    const bool wasInTeam = HaveTeam();
    m_members.clear();
    m_applicants.clear();
    Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Team);
    m_teamID = m_leaderID = 0;
    // Comes after the leader is reset: TargetTold then no longer sees the player as leader and
    // clears his own choice too. Called earlier, it would keep a choice that the server had not
    // been told.
    TargetTold(0);
    // The state and the tip are cleared in any case, but the end of a team is announced only if
    // there was one.
    if (!wasInTeam) return;
    Raise(GameEventEnum::Team_Dismiss);
    Raise(ChatBroadcast::VoiceRoomIDRefesh, ChatChannel_Type::Team);
}

void TeamManager::AddMember(const TeamMemberInfo& member) {
    // An id that is already there keeps its old record, which is why SetTeam clears the map before
    // it adds. Whoever is in the team can't be an applicant any more, so he is taken off that list
    // as well.
    m_members.try_emplace(member.m_memberID, std::make_shared<TeamMemberInfo>(member));
    RemoveRequestPlayer(member.m_memberID);
}
void TeamManager::RemoveMember(int64_t id) { m_members.erase(id); }

// Writes into the shared record, so a window that holds the pointer sees the new value. Unknown
// ids and other properties are passed over.
void TeamManager::ChangeInfo(int64_t id, Property_Type property, int64_t value) {
    const std::shared_ptr<TeamMemberInfo> member = GetTeamMmeber(id);
    if (!member) return;
    const auto number = static_cast<int32_t>(value);
    if (property == Property_Type::Level) member->m_level = number;
    if (property == Property_Type::Hp) member->m_HP = number;
    if (property == Property_Type::HpMax) member->m_maxHP = number;
}

void TeamManager::SetNearTeamList(Teams teams) {
    m_nearTeams = std::move(teams);
    // True means that the list was asked for by the automatic search. No value, or false, is a
    // plain look at the teams, and the list just goes to the windows.
    if (!m_nearAsked.Answered().value_or(false)) return Raise(GameEventEnum::Team_GetNearTeam, m_nearTeams);
    if (m_nearTeams.empty()) return CreateMyTeam();
    JoinAll(m_nearTeams);
}
void TeamManager::SetAllTeamList(Teams teams) {
    std::stable_sort(teams.begin(), teams.end(), [](const auto& a, const auto& b) { return a.created < b.created; });
    m_allTeams = std::move(teams);
    Raise(GameEventEnum::Team_GetAllTeam, m_allTeams);
}

void TeamManager::SetRequestList(const std::vector<TeamApplicant>& applicants) {
    // Newer data replaces an applicant already known, while AddRequestPlayer keeps the entry it
    // finds.
    for (const TeamApplicant& each : applicants) m_applicants[each.id] = each;
}
void TeamManager::AddRequestPlayer(const TeamApplicant& applicant) {
    m_applicants.try_emplace(applicant.id, applicant);
}

// Nobody is reminded of an empty list.
void TeamManager::RemoveRequestPlayer(int64_t id) {
    // The count of erased entries matters: AddMember calls this for each member, and most calls
    // may find nobody. Only the removal of the last applicant takes the tip away.
    if (m_applicants.erase(id) > 0 && m_applicants.empty()) Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Team);
}

void TeamManager::UpdateUI() const { Raise(GameEventEnum::Team_Info, m_members, m_leaderID); }
void TeamManager::Refresh() const {
    Raise(UIEventEnum::Show_MyTeam);
    Raise(UIEventEnum::Refresh_TeamInfo);
    UpdateUI();
}

// ---- Requests

void TeamManager::AskForNearTeams(bool joins) {
    // Noted before the request goes out, so that the answer finds what it was asked for.
    m_nearAsked.Ask(joins);
    TeamRequests::NearTeams();
}

void TeamManager::CreateMyTeam() const {
    if (!HaveTeam()) TeamRequests::Create();
}

// Nobody leaves the others alone in purgatory.
bool TeamManager::MayGo() const {
    constexpr int32_t kNotHere = 400004021;
    if (SceneHelper::s_currentMapType() != Map_Type::GuildPurgatory) return true;
    Helpers::Say(kNotHere);
    return false;
}
void TeamManager::LeaveTeam() const {
    if (MayGo()) TeamRequests::Leave(m_teamID);
}
void TeamManager::KickMember(int64_t id) const {
    const std::shared_ptr<TeamMemberInfo> member = GetTeamMmeber(id);
    if (!member || !MayGo()) return;
    UIHelper::Ask(Format("确定要将{0}请离队伍吗？", Literal(member->m_name)), [id] { TeamRequests::Kick(id); });
}

void TeamManager::InvitePlayer(int64_t id) {
    constexpr int32_t kInvited = 300500001;
    if (id == Self()) return;
    // The time is noted ahead of the leader check, so an attempt refused there also starts the
    // pause of WasJustInvited.
    m_invitedAt[id] = Clock::RealTime();
    // A player without a team may invite; inside one only the leader may.
    if (HaveTeam() && !IsTeamLeader()) return Helpers::Say(kOnlyTheLeader);
    TeamRequests::Invite(id);
    Helpers::Say(kInvited);
}
bool TeamManager::WasJustInvited(int64_t id) const {
    constexpr double kPause = 10;
    const auto invited = m_invitedAt.find(id);
    // Invited at 100, a player is still held back at 109.9 and free again at 110.
    return invited != m_invitedAt.end() && Clock::RealTime() - invited->second < kPause;
}

std::string TeamManager::NameOfAgreed(int64_t id) const {
    const auto found = m_agreed.find(id);
    return found == m_agreed.end() ? "" : found->second;
}
void TeamManager::AgreePlayer(int64_t id, bool agrees) {
    // The name must be read before RemoveRequestPlayer erases the entry that holds it.
    if (agrees && m_applicants.contains(id)) Agreed(id, m_applicants.at(id).name);
    RemoveRequestPlayer(id);
    // The player's own id is only cleared from the list; no answer is sent for it.
    if (id != Self()) TeamRequests::AnswerApplicant(id, agrees);
}

void TeamManager::JoinAll(const Teams& teams) const {
    for (const TeamInfo& team : teams) TeamRequests::Apply(team.id);
}

void TeamManager::ShouPlayer(ChatChannel_Type channel) {
    constexpr int32_t kWait = 70033, kFull = 300500005, kNoGuild = 760014, kNoHorn = 760012, kCalled = 300500003,
                      kCall = 21149000, kCallFor = 21149001;
    SMSManager& chat = SMSManager::instance();
    const double wait = chat.Wait(ChatChannel_Type::Recruit);  // wherever the player calls
    // Rounded up, so 2.3 seconds left are told as 3, and a wait that still runs is never told as
    // 0.
    if (wait > 0) return Helpers::Say(kWait, ToText(std::ceil(wait)));
    if (HaveTeam() && !IsTeamLeader()) return Helpers::Say(kOnlyTheLeader);
    if (Count() >= kMost) return Helpers::Say(kFull);
    if (channel == ChatChannel_Type::Faction && !GuildInfo::instance().HaveGuild()) return Helpers::Say(kNoGuild);
    const GlobalVariableDef* settings = Helpers::globalVariable();
    // Only a call to the world needs the item, and without the settings row this check is skipped.
    if (channel == ChatChannel_Type::World && settings && Helpers::GetPileNumber(settings->m_hornId) == 0) {
        return Helpers::Say(kNoHorn);
    }
    const TeamTargetDef* target = TeamTargetDefManager::instance().GetDataByID(m_target);
    const std::string call =
        target ? Helpers::Language(kCallFor, Count(), target->m_name) : Helpers::Language(kCall, Count());
    ChatRequests::Say(channel, call, 0, m_teamID);
    Helpers::Say(kCalled);
    // Written only after the call went out, so a refused call costs no wait. All channels share
    // this one time: a call to the world also holds back one to the guild.
    chat.saidAt[ChatChannel_Type::Recruit] = Clock::RealTime();
}

// ---- Settings and target

void TeamManager::ChangeTeamSet(TeamSetType type, bool isOn) {
    // Changes this one bit and leaves the others as they are. The request names the type and its
    // new state, not the whole set.
    teamSet = isOn ? teamSet | Bit(type) : teamSet & ~Bit(type);
    TeamRequests::Set(static_cast<int32_t>(type), isOn);
}

void TeamManager::TargetTold(int32_t target) {
    // A leader's choice that was not sent yet outlives news from the server. With 3 told and 8
    // chosen, news of 5 leaves 8 chosen and notes 5 as told, so TellTeamTarget still sends 8. Had
    // he chosen nothing new, both would become 5.
    if (!IsTeamLeader() || m_target == m_toldTarget) m_target = target;
    m_toldTarget = target;
}
void TeamManager::TellTeamTarget() {
    if (!IsTeamLeader()) m_target = m_toldTarget;  // not any more
    if (m_target == m_toldTarget) return;
    // Noted at once, without waiting for an answer, so a second call doesn't send the same target
    // again.
    m_toldTarget = m_target;
    TeamRequests::SetTarget(m_target);
}

// ---- Another map, another team

void TeamManager::RequsetAutoJoinNearTeam() {
    constexpr int32_t kQuestion = 21154000, kRemember = 21155000;
    constexpr Map_Type kOpenMaps[] = {Map_Type::Map_Type_None, Map_Type::World_Map,     Map_Type::EX_Copy_Map,
                                      Map_Type::Fam,           Map_Type::Demonstration, Map_Type::Activity};
    m_nearAsked = {};  // on the last map
    // Stands before the test of the map, so a question from the last map goes away even where no
    // new one may be asked.
    UICommonHint::TakeBack(m_question);
    const bool isOpen =
        std::find(std::begin(kOpenMaps), std::end(kOpenMaps), SceneHelper::s_currentMapType()) != std::end(kOpenMaps);
    if (!isOpen || !check2BinaryPosition(TeamSetType::autoTeam)) return;
    // Once a yes has been remembered, later changes of map start the search without a question.
    if (m_isRememberTip) return LookForNearTeam();
    m_isRememberTicked = false;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::RememberQuestion, Helpers::Language(kQuestion), UIHelper::GetCancalWord(),
        [] { UICommonHint::Close(); }, UIHelper::GetOkWord(),
        {this,
         [this] {
             UICommonHint::Close();
             // The tick counts only together with a yes. Cancel closes the question without
             // copying it, and the next question starts unticked.
             m_isRememberTip = m_isRememberTicked;
             LookForNearTeam();
         }},
        false, Helpers::Language(kRemember), {this, [this](bool isTicked) { m_isRememberTicked = isTicked; }});
    // Kept so that the next change of map can take back this very question.
    m_question = UICommonHint::Number();
}
void TeamManager::LookForNearTeam() {
    // The present team is left first. If the answer then brings no teams, CreateMyTeam makes one
    // only for a player who has none.
    if (HaveTeam()) LeaveTeam();
    AskForNearTeams(true);
}

/*
 * Carries team traffic between the server and TeamManager. The kTeam table hands each incoming
 * message to a handler, which converts the protobuf data, changes the TeamManager singleton and
 * then raises UI events or says a hint. The state is changed before the interface is told, since
 * listeners read it back from the manager. In the other direction, the TeamRequests methods and
 * AcrossCloudArrowManager::Accept fill one request each and send it through MapServer. They change
 * nothing locally; the outcome shows when the server's message comes back through the table.
 */
#include "features/prompts/new_tips.h"
#include "features/team/across_cloud_arrow.h"
#include "features/team/team_manager.h"
#include "features/team/team_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/widgets/markup.h"
#include "proto/guild_activity.pb.h"
#include "proto/team.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/player_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
TeamManager& Team() { return TeamManager::instance(); }
bool IsSelf(int64_t id) { return id == Helpers::playerInfo().m_ID; }

TeamMemberInfo MemberOf(const team_member_info& info) {
    TeamMemberInfo member;
    member.m_memberID = info.id();
    member.m_name = info.name();
    member.m_level = info.level();
    member.m_HP = info.hp();
    member.m_maxHP = info.max_hp();
    member.m_fight = info.fight();
    member.m_joinTime = info.join_time();
    // Designated initializers have to stay in the order in which the look's fields are declared,
    // or this no longer compiles.
    member.m_look = {.m_career = static_cast<Career_Type>(info.career()),
                     .m_sex = static_cast<Sex_Type>(info.sex()),
                     .m_clothesId = info.cloth_id(),
                     .m_weaponId = info.weapon_id(),
                     .m_strongLevel = info.weapon_strong_level(),
                     .m_wingId = info.wing_id(),
                     .m_wingViewId = info.wing_view_id()};
    return member;
}
// Filled by position, so the order here must follow the fields of TeamApplicant; two numbers
// swapped would still compile.
TeamApplicant ApplicantOf(const apply_member_info& info) {
    return {info.id(), info.name(), info.level(), info.career(), info.fight(), info.applytime()};
}
// Both team lists, all and nearby, pass through here. Their rows have the same message type as the
// player's own team, but only the four values that a list row needs are read.
template <class List>
TeamManager::Teams TeamsOf(const List& list) {
    TeamManager::Teams teams;
    for (const gs2c_team_info& info : list)
        teams.push_back({info.team_id(), info.leader_name(), info.member_size(), info.create_ts()});
    return teams;
}

// The whole team, or only how many are in it and who leads.
void OnTeam(const gs2c_team_info& message) {
    constexpr int32_t kNewLeader = 21129000, kJoined = 21135000;
    // The old state is copied before anything is changed, because the hints below depend on
    // comparing before and after.
    const bool wasInTeam = Team().HaveTeam();
    const int64_t leader = Team().m_leaderID, next = message.leader_id();
    const std::vector<int64_t> before = Team().GetMemberList();
    // An empty member list has two meanings, told apart by member_size. With 3 members known, a
    // size of 3 means that only the leader may have changed, while 0 or 4 no longer fits what is
    // known, so the team is dropped.
    if (message.member_list_size() > 0) {
        std::vector<TeamMemberInfo> members;
        for (const team_member_info& info : message.member_list()) members.push_back(MemberOf(info));
        Team().SetTeam(message.team_id(), next, members);
    } else if (message.member_size() == 0 || message.member_size() != Team().Count()) {
        Team().Clear();
    } else {
        Team().m_leaderID = next;
    }
    // Said on entering somebody else's team, not on founding one, where the player leads himself.
    // The leader's name is looked up among the members just stored, so this has to come after
    // SetTeam.
    if (!wasInTeam && Team().HaveTeam() && next != 0 && !IsSelf(next)) {
        const auto member = Team().GetTeamMmeber(next);
        Helpers::Say(kJoined, Literal(member ? member->m_name : ""));
    }
    // Only a pure change of leader is announced. If somebody came or went in the same message, the
    // member lists differ and the hint is left out.
    if (wasInTeam && next != leader && Team().GetMemberList() == before)
        Helpers::Say(kNewLeader, Literal(message.leader_name()));
    if (next != leader && !IsSelf(next))
        Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Team);  // they ask him now

    std::vector<TeamApplicant> applicants;
    for (const apply_member_info& info : message.apply_member_info_list()) applicants.push_back(ApplicantOf(info));
    Team().SetRequestList(applicants);
    Team().TargetTold(message.target_id());
    Team().Refresh();
    PlayerManager::instance().ShowPlayerTypeChange();
}

// Joining is announced to the others only; the player's own entry into the list passes without a
// hint.
void OnMember(const gs2c_add_team_member& message) {
    constexpr int32_t kJoins = 21126000;
    Team().AddMember(MemberOf(message.member()));
    if (!IsSelf(message.member().id())) Helpers::Say(kJoins, Literal(message.member().name()));
    Team().Refresh();
}

// The member is looked up before he is removed, since the hints need his name. An id that isn't in
// the team ends here without hint or refresh. Reasons: 0 is told only of others, 1 names whoever
// it concerns, 2 has one text for the player himself and another for the rest.
void OnMemberGone(const gs2c_remove_team_member& message) {
    constexpr int32_t kLeft = 21151000, kAway = 21152000, kSentAway = 21153000, kYouSentAway = 21127000;
    const auto member = Team().GetTeamMmeber(message.member_id());
    if (!member) return;
    const bool isSelf = IsSelf(message.member_id());
    const std::string name = Literal(member->m_name);
    if (message.reason() == 0 && !isSelf) Helpers::Say(kLeft, name);
    if (message.reason() == 1) Helpers::Say(kAway, name);
    if (message.reason() == 2 && isSelf) Helpers::Say(kYouSentAway);
    if (message.reason() == 2 && !isSelf) Helpers::Say(kSentAway, name);
    if (isSelf) {
        Team().Clear();
    } else {
        Team().RemoveMember(message.member_id());
    }
    Team().Refresh();
}

// Builds both button handlers from one lambda: answer(false) and answer(true) each return a
// closure with its own copies of id and name, because the message is gone by the time a button is
// pressed. The name is noted before the yes is sent, so that OnAnswered can find it if joining
// fails.
void OnInvitation(const gs2c_team_invite& message) {
    constexpr int32_t kQuestion = 70007;
    const auto answer = [id = message.inviter_id(), name = message.inviter_name()](bool agrees) {
        return [id, name, agrees] {
            UICommonHint::Close();
            if (agrees) Team().Agreed(id, name);
            TeamRequests::AnswerInvitation(id, agrees);
        };
    };
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Helpers::Language(kQuestion, Literal(message.inviter_name())), UIHelper::GetCancalWord(),
        answer(false), UIHelper::GetOkWord(), answer(true));
    // Has to follow OpenUI, so that the number noted is that of the question just opened.
    Team().Invited(UICommonHint::Number());
}

// Somebody could not join after all.
void OnAnswered(int32_t result, int64_t player, int32_t text) {
    // Serves both answers: after an invitation the player is the leader who invited, after an
    // application the one who applied. Zero is success and only refreshes.
    if (result == 0) return Team().Refresh();
    // Somebody out of sight has no PlayerBase here, so the name kept when the player agreed stands
    // in. With neither, no hint is given rather than one without a name.
    const Ref<PlayerBase> other = PlayerManager::instance().Find(player);
    const std::string name = other ? other->Info()->m_name : Team().NameOfAgreed(player);
    if (!name.empty()) Helpers::Say(text, Literal(name));
}

const Processers kTeam{
    {GameCode::cmd_gs2c_invite_team, [](const gs2c_invite_team&) {}},  // that it went out: his answer counts
    {GameCode::cmd_gs2c_team_invite, OnInvitation},
    {GameCode::cmd_gs2c_team_info, OnTeam},
    {GameCode::cmd_gs2c_add_team_member, OnMember},
    {GameCode::cmd_gs2c_remove_team_member, OnMemberGone},
    {GameCode::cmd_gs2c_exit_team,
     [](const gs2c_exit_team& reply) {
         // A refused exit leaves the team as it was.
         if (reply.ret_code() != 0) return;
         Team().Clear();
         Team().Refresh();
     }},
    {GameCode::cmd_gs2c_remove_team,
     [](const gs2c_remove_team&) {
         Team().Clear();
         Raise(UIEventEnum::Refresh_TeamInfo);
         Team().UpdateUI();
     }},
    {GameCode::cmd_gs2c_change_team_set,
     [](const gs2c_change_team_set& message) {
         // The message holds the whole word of bits, which replaces the local one instead of being
         // merged: 8 leaves autoJoin on and the other three off.
         Team().teamSet = message.team_set();
         Raise(UIEventEnum::Refresh_TeamInfo);
     }},
    {GameCode::cmd_gs2c_team_member_property_sync,
     [](const gs2c_team_member_property_sync& message) {
         Team().ChangeInfo(message.player_id(), static_cast<Property_Type>(message.type()), message.value());
         Team().UpdateUI();
     }},
    {GameCode::cmd_gs2c_team_info_list_all,
     [](const gs2c_team_info_list_all& message) { Team().SetAllTeamList(TeamsOf(message.team_info_list())); }},
    {GameCode::cmd_gs2c_team_info_list_nearby,
     [](const gs2c_team_info_list_nearby& message) { Team().SetNearTeamList(TeamsOf(message.team_info_list())); }},
    {GameCode::cmd_gs2c_team_apply,
     [](const gs2c_team_apply& reply) {
         constexpr int32_t kApplied = 70008;
         if (reply.ret_code() == 0) Helpers::Say(kApplied);
     }},
    {GameCode::cmd_gs2c_team_invite_agree,
     [](const gs2c_team_invite_agree& reply) { OnAnswered(reply.ret_code(), reply.team_leader_id(), 70022); }},
    {GameCode::cmd_gs2c_team_apply_agree,
     [](const gs2c_team_apply_agree& reply) { OnAnswered(reply.ret_code(), reply.player_id(), 21134000); }},
    {GameCode::cmd_gs2c_team_apply_add,
     [](const gs2c_team_apply_add& message) {
         // He is put into the list first, so that whoever reacts to the tip or the refresh already
         // finds him there.
         const TeamApplicant applicant = ApplicantOf(message.apply_info());
         Team().AddRequestPlayer(applicant);
         Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_Team, 1, applicant.id));
         Raise(UIEventEnum::Refresh_TeamInfo);
     }},
    {GameCode::cmd_gs2c_team_target_id_change,
     [](const gs2c_team_target_id_change& message) {
         Team().TargetTold(message.target_id());
         Raise(UIEventEnum::Refresh_TeamInfo);
     }},

    {GameCode::cmd_gs2c_arrow_msg,
     [](const gs2c_arrow_msg& message) {
         // The player id kept here is what Accept later sends back to say which call is answered.
         AcrossCloudArrowManager::instance().Add({message.player_id(), message.player_name(), message.map_data_id()});
     }},
    {GameCode::cmd_gs2c_respond_arrow,
     [](const gs2c_respond_arrow& reply) {
         constexpr int32_t kOver = 300002008, kNotNow = 300002009;
         if (reply.ret_code() == 1) UIHelper::ShowHintOnlyOK(Helpers::Language(kOver));
         if (reply.ret_code() == 2) UIHelper::ShowHintOnlyOK(Helpers::Language(kNotNow));
     }},
};

// The one way out for the requests below, so the choice of server is made in a single place.
template <class Request>
void Send(const Request& request) {
    MapServer::instance().Send(request);
}
}  // namespace

void TeamRequests::Create() { Send(c2gs_team_create()); }
void TeamRequests::OwnTeam() { Send(c2gs_team_info()); }
void TeamRequests::AllTeams() { Send(c2gs_team_info_list_all()); }
void TeamRequests::NearTeams() { Send(c2gs_team_info_list_nearby()); }
void TeamRequests::Apply(int64_t teamId) {
    c2gs_team_apply request;
    // For the near team led by 901 in the practice data this is 8001, not 901.
    request.set_team_leader_id(teamId);  // its name notwithstanding
    Send(request);
}
void TeamRequests::Leave(int64_t teamId) {
    c2gs_exit_team request;
    request.set_team_id(teamId);
    Send(request);
}
void TeamRequests::Kick(int64_t playerId) {
    c2gs_team_kick_out_member request;
    request.set_member_id(playerId);
    Send(request);
}
void TeamRequests::Invite(int64_t playerId) {
    c2gs_invite_team request;
    request.set_invitee_id(playerId);
    Send(request);
}
void TeamRequests::AnswerInvitation(int64_t playerId, bool agrees) {
    c2gs_team_invite_agree request;
    request.set_team_leader_id(playerId);
    // Yes is 0 and no is 1, the reverse of the bool; AnswerApplicant does the same, whereas Set
    // sends 1 for on.
    request.set_type(agrees ? 0 : 1);
    Send(request);
}
void TeamRequests::AnswerApplicant(int64_t playerId, bool agrees) {
    c2gs_team_apply_agree request;
    request.set_player_id(playerId);
    request.set_type(agrees ? 0 : 1);
    Send(request);
}
// The new leader isn't set here; he arrives in a team message, and OnTeam then tells the player.
void TeamRequests::MakeLeader(int64_t playerId) {
    c2gs_team_leader_change request;
    request.set_player_id(playerId);
    Send(request);
}
// The setting goes out as its number counted from 1, as the practice server reads it, while the
// message coming back has all the bits in the field of the same name.
void TeamRequests::Set(int32_t setting, bool isOn) {
    c2gs_change_team_set request;
    request.set_team_set(setting);
    request.set_type(isOn ? 1 : 0);
    Send(request);
}
void TeamRequests::SetTarget(int32_t targetId) {
    c2gs_team_target_id_change request;
    request.set_target_id(targetId);
    Send(request);
}

void AcrossCloudArrowManager::Accept(int64_t playerId) {
    c2gs_respond_arrow request;
    request.set_player_id(playerId);
    Send(request);
}

/*
 * Fills two pages from one kind of row: players to invite, and applicants to answer. Guild members
 * and applicants are first turned into FriendData, so the row needs to know only that shape. The
 * row keeps the player's id; a button finds the row above itself, takes the id from it and hands
 * it to TeamManager. Both pages redraw after Refresh_TeamInfo, so changes made in the manager
 * reach them through that event.
 */
#include "features/team/team_invitation.h"

#include "features/friends/friend_manager.h"
#include "features/friends/player_face.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "ui/choice_list.h"
#include "units/unit_records.h"

SCRIPT(UIOtherPlayerNode, (m_face, m_choice, m_notAddLab), ())
SCRIPT(UIInvitationTeam, (m_players, m_chosen), (OnInvite))
SCRIPT(UITeamRequestList, (m_players, m_tips), (Accept, Refuse))

namespace {
constexpr int32_t kFull = 300500005;
using Players = FriendManager::List;
TeamManager& Team() { return TeamManager::instance(); }

FriendData DataOf(const GuildMemberInfo& member) {
    return {.m_friendId = member.m_id,
            .m_name = member.m_name,
            .m_level = member.m_level,
            .m_career = static_cast<Career_Type>(member.m_career),
            .m_fighting = member.m_fight,
            .m_online =
                member.m_online == GuildMemberInfo::kOnline ? Online_State_Type::Online : Online_State_Type::Offline,
            .m_teamID = member.m_teamID};
}
FriendData DataOf(const TeamApplicant& applicant) {
    return {.m_friendId = applicant.id,
            .m_name = applicant.name,
            .m_level = applicant.level,
            .m_career = static_cast<Career_Type>(applicant.career),
            .m_fighting = applicant.fight,
            .m_online = Online_State_Type::Online};
}
}  // namespace

void UIOtherPlayerNode::Init(const FriendData& player) {
    m_id = player.m_friendId;
    m_face->Show(player);
    // Just one of the two is shown: team id 0 leaves the choice open, and any other id puts the
    // notice in its place.
    m_choice->SetActive(player.m_teamID == 0);
    m_notAddLab->SetActive(player.m_teamID != 0);
}

// ---- To be invited

void UIInvitationTeam::Created() {
    Listen(UIEventEnum::Refresh_LeagueList, this, &UIInvitationTeam::Later);
    Listen(UIEventEnum::FriendInit, this, &UIInvitationTeam::Later);
    // This event and the next carry arguments; the small members they call drop them, so all five
    // events end in the same Later.
    Listen(UIEventEnum::FriendAdd, this, &UIInvitationTeam::FriendsChanged);
    Listen(UIEventEnum::FriendUpdate, this, &UIInvitationTeam::FriendChanged);
    Listen(UIEventEnum::Refresh_TeamInfo, this, &UIInvitationTeam::Later);
    m_players->onChosen = Callback(this, &UIInvitationTeam::ShowChosen);
}

void UIInvitationTeam::ShowSource(TeamPage source) {
    // The exchange returns the former source, so the choice is forgotten only on a real change.
    // From friends to guild it goes; asking for the guild again keeps it.
    if (std::exchange(m_source, source) != source) m_players->Forget();
    // What is already held is shown at once; only then is the source asked for newer data.
    Refresh();
    if (source == TeamPage::NearPlayer) FriendManager::NearbyRefresh();
    if (source == TeamPage::Friend) FriendManager::instance().FirstRequestInit();
    if (source == TeamPage::Guild) GuildRequests::Members();
}

// Neither the player nor his members, and nobody who is away.
Players UIInvitationTeam::Listed() const {
    Players players;
    if (m_source == TeamPage::NearPlayer) players = FriendManager::instance().nearby();
    if (m_source == TeamPage::Friend) players = FriendManager::instance().friends();
    if (m_source == TeamPage::Guild) {
        for (const auto& [id, member] : GuildInfo::instance().m_memberInfo) players.push_back(DataOf(member));
    }
    // Works on a local copy, so the lists of the managers stay whole. It stands after all three
    // sources, so the same rule holds for each.
    std::erase_if(players, [](const FriendData& each) {
        return !each.IsOnline() || each.m_friendId == Helpers::playerInfo().m_ID || Team().HaveID(each.m_friendId);
    });
    return players;
}

void UIInvitationTeam::Refresh() {
    m_players->Show<UIOtherPlayerNode>(Listed(), &FriendData::m_friendId,
                                       [](UIOtherPlayerNode& row, const FriendData& player) { row.Init(player); });
    m_players->m_none->Get<Label>()->SetText(m_source == TeamPage::NearPlayer ? "附近没有可以邀请的玩家"
                                             : m_source == TeamPage::Friend   ? "没有在线的好友"
                                                                              : "没有在线的帮众");
    ShowChosen();
}
// Looks the choice up in a newly made list, so one who has gone offline or joined the team in the
// meantime is no longer among those searched.
void UIInvitationTeam::ShowChosen() { m_chosen->Show(FriendManager::Get(Listed(), m_players->Chosen())); }

void UIInvitationTeam::OnInvite(SceneObject* button) {
    constexpr int32_t kTooOften = 21125000;
    const int64_t id = button->GetAbove<UIOtherPlayerNode>()->Id();
    // InvitePlayer notes the time of each invitation, and a second press within its pause ends
    // here. An attempt that fails on the full team below never reaches InvitePlayer and so starts
    // no pause.
    if (Team().WasJustInvited(id)) return Helpers::Say(kTooOften);
    if (Team().Count() >= TeamManager::kMost) return Helpers::Say(kFull);
    Team().InvitePlayer(id);
}

// ---- To be answered

void UITeamRequestList::Created() { Listen(UIEventEnum::Refresh_TeamInfo, this, &UITeamRequestList::Fill); }

void UITeamRequestList::Fill() {
    constexpr int32_t kNobody = 300500004;
    if (!IsActive()) return;
    std::vector<TeamApplicant> applicants;
    for (const auto& [id, each] : Team().GetRequestList()) applicants.push_back(each);
    // Greater on the time of applying puts the latest on top; equal times keep the order in which
    // the request list gave them.
    std::ranges::stable_sort(applicants, std::greater(), &TeamApplicant::applied);
    Helpers::ShowRows(m_players, applicants, &TeamApplicant::id,
                      [](UIOtherPlayerNode& row, const TeamApplicant& each) { row.Init(DataOf(each)); });
    m_tips->SetText(applicants.empty() ? Helpers::Language(kNobody) : "");
}

// Who finds no room waits for it.
void UITeamRequestList::Answer(SceneObject* button, bool agrees) {
    // Only a yes needs room. It returns before AgreePlayer, which would take the applicant off the
    // list; a refusal goes through with a full team too.
    if (agrees && Team().Count() >= TeamManager::kMost) return Helpers::Say(kFull);
    Team().AgreePlayer(button->GetAbove<UIOtherPlayerNode>()->Id(), agrees);
    // AgreePlayer has already dropped the applicant, but raises no refresh itself. This event
    // makes Fill draw the list without him, before any word from the server.
    Raise(UIEventEnum::Refresh_TeamInfo);
}

#include "features/team/team_invitation.h"

#include "features/friends/friend_manager.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "units/unit_records.h"

SCRIPT(UIOtherPlayerNode, (m_name, m_level, m_combat, m_career, m_choice, m_notAddLab), ())
SCRIPT(UIInvitationTeam, (m_players, m_tips), (OnInvite))
SCRIPT(UITeamRequestList, (m_players, m_tips), (Accept, Refuse))

namespace {
using Players = std::vector<UIOtherPlayerNode::Player>;
TeamManager& Team() { return TeamManager::instance(); }

void ShowPlayers(std::vector<Ref<UIOtherPlayerNode>>& rows, const Players& players) {
    Helpers::ShowRows(rows, players, [](UIOtherPlayerNode& row, const auto& player) { row.Init(player); });
}

Players Known(const FriendManager::List& list, bool onlyOnline) {
    Players players;
    for (const FriendData& each : list) {
        if (onlyOnline && !each.IsOnline()) continue;
        players.push_back({each.m_friendId, each.m_name, each.m_level, each.m_fighting,
                           static_cast<int32_t>(each.m_career), each.m_teamID != 0});
    }
    return players;
}
}  // namespace

void UIOtherPlayerNode::Init(const Player& player) {
    m_id = player.id;
    m_name->SetText(Literal(player.name));
    m_level->SetText(Helpers::GetTransmigrationLevel(player.level, true));
    m_combat->SetText(ToText(player.fight));
    m_career->SetText(Helpers::GetCareer(player.career));
    m_choice->SetActive(!player.isHaveTeam);
    m_notAddLab->SetActive(player.isHaveTeam);
}

// ---- To be invited

void UIInvitationTeam::Created() {
    Listen(UIEventEnum::Refresh_LeagueList, this, &UIInvitationTeam::Fill);
    Listen(UIEventEnum::FriendInit, this, &UIInvitationTeam::Fill);
    Listen(UIEventEnum::FriendAdd, this, &UIInvitationTeam::FriendsChanged);
    Listen(UIEventEnum::FriendUpdate, this, &UIInvitationTeam::FriendChanged);
}

void UIInvitationTeam::ShowSource(TeamPage source) {
    m_source = source;
    Fill();
    if (source == TeamPage::NearPlayer) FriendManager::NearbyRefresh();
    if (source == TeamPage::Friend) FriendManager::instance().FirstRequestInit();
    if (source == TeamPage::Guild) GuildRequests::Members();
}

void UIInvitationTeam::Fill() {
    if (!IsActive()) return;
    Players players;
    if (m_source == TeamPage::NearPlayer) players = Known(FriendManager::instance().nearby(), false);
    if (m_source == TeamPage::Friend) players = Known(FriendManager::instance().friends(), true);
    if (m_source == TeamPage::Guild) {
        for (const auto& [id, member] : GuildInfo::instance().m_memberInfo) {
            if (member.m_online != GuildMemberInfo::kOnline) continue;
            players.push_back(
                {id, member.m_name, member.m_level, member.m_fight, member.m_career, member.m_teamID != 0});
        }
    }
    std::erase_if(players,
                  [](const auto& each) { return each.id == Helpers::playerInfo().m_ID || Team().HaveID(each.id); });
    ShowPlayers(m_players, players);
    m_tips->SetText(!players.empty()                   ? ""
                    : m_source == TeamPage::NearPlayer ? "附近没有可以邀请的玩家"
                    : m_source == TeamPage::Friend     ? "没有在线的好友"
                                                       : "没有在线的帮众");
}

void UIInvitationTeam::OnInvite(SceneObject* button) {
    constexpr int32_t kTooOften = 21125000, kFull = 300500005;
    const int64_t id = button->GetAbove<UIOtherPlayerNode>()->Id();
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
    std::stable_sort(applicants.begin(), applicants.end(),
                     [](const auto& a, const auto& b) { return a.applied > b.applied; });
    Players players;
    for (const TeamApplicant& each : applicants)
        players.push_back({each.id, each.name, each.level, each.fight, each.career});
    ShowPlayers(m_players, players);
    m_tips->SetText(players.empty() ? Helpers::Language(kNobody) : "");
}

void UITeamRequestList::Answer(SceneObject* button, bool agrees) {
    Team().AgreePlayer(button->GetAbove<UIOtherPlayerNode>()->Id(), agrees);
    Raise(UIEventEnum::Refresh_TeamInfo);
}

/*
 * Shows the team as a row of cards, or the player's own figure when he has no team. The page
 * refills when it is enabled and at each Refresh_TeamInfo while active: it sorts the members and
 * deals them out, with null for the cards left over. A card keeps the member it was given, and its
 * buttons act on him.
 */
#include "features/team/team_cards.h"

#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_requests.h"
#include "features/team/team_requests.h"
#include "features/team/team_window.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "ui/ui_button_list.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(TeamMemberElement, (m_member, m_tishi, m_captain, m_btnOut, m_btnAdd, m_model, m_name, m_level, m_fight),
       (showButtonlist, Kick, Invite))
SCRIPT(UIMyTeam, (m_cards, m_haveTeam, m_noTeam, m_self), ())

namespace {
TeamManager& Team() { return TeamManager::instance(); }
}  // namespace

void TeamMemberElement::SetUI(const std::shared_ptr<TeamMemberInfo>& info) {
    m_info = info;
    Meaning::Set(Object(), info ? info->m_memberID : 0);
    const bool leads = Team().IsTeamLeader(), isCaptain = info && info->m_memberID == Team().m_leaderID;
    m_member->SetActive(info != nullptr);
    m_tishi->SetActive(!info);
    m_btnAdd->SetActive(!info && leads);
    // With leads true the captain is the player himself, so leaving out the captain's card keeps
    // him from being offered his own removal.
    m_btnOut->SetActive(info && leads && !isCaptain);
    m_captain->SetActive(isCaptain);
    if (!info) return m_model->Reset();
    m_model->SetEquipment(info->m_look);
    m_name->SetText(Literal(info->m_name));
    m_level->SetText(Helpers::GetTransmigrationLevel(info->m_level, true) + " " +
                     Helpers::GetCareer(info->m_look.m_career));
    m_fight->SetText(ToText(info->m_fight));
}

void TeamMemberElement::Kick() {
    if (m_info) Team().KickMember(m_info->m_memberID);
}
void TeamMemberElement::Invite() { UITeam::Open(TeamPage::NearPlayer); }

void TeamMemberElement::showButtonlist() {
    constexpr int32_t kLook = 80021, kMakeLeader = 21150000, kFriend = 80016, kWhisper = 80017;
    // A free place and the player's own card offer nothing.
    if (!m_info || m_info->m_memberID == Helpers::playerInfo().m_ID) return;
    const int64_t id = m_info->m_memberID;
    // The entries hold copies of the id and the name, so they still mean the member who was
    // touched if the card is given to another while the list is open.
    std::vector<UIButtonList::Entry> entries{
        {Helpers::Language(kLook), [id] { PlayerRequests::Look(id); }},
        {Helpers::Language(kFriend), [id] { FriendRequests::Add(id); }},
        {Helpers::Language(kWhisper), [name = m_info->m_name] { SMSManager::TalkTo(name); }}};
    if (Team().IsTeamLeader()) {
        // Goes in at index 1, so a leader reads look, make leader, friend, whisper.
        entries.insert(entries.begin() + 1, {Helpers::Language(kMakeLeader), [id] { TeamRequests::MakeLeader(id); }});
    }
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(std::move(entries), Object());
}

void UIMyTeam::Created() { Listen(UIEventEnum::Refresh_TeamInfo, this, &UIMyTeam::RefreshTeamInfo); }

void UIMyTeam::RefreshTeamInfo() {
    // A hidden page lets the event pass, as Enabled fills it anyway when it is shown.
    if (!IsActive()) return;
    const bool isIn = Team().HaveTeam();
    m_haveTeam->SetActive(isIn);
    m_noTeam->SetActive(!isIn);
    if (!isIn) return m_self->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));

    std::vector<std::shared_ptr<TeamMemberInfo>> members;
    for (const auto& [id, member] : Team().GetMemberDic()) members.push_back(member);
    // False sorts before true, so the leader comes first whatever his join time, and the others
    // follow by theirs. A leader who joined at 50 has the key (false, 50) and stands before a
    // member with (true, 20).
    const auto order = [](const auto& member) {
        return std::pair(member->m_memberID != Team().m_leaderID, member->m_joinTime);
    };
    std::stable_sort(members.begin(), members.end(), [&](const auto& a, const auto& b) { return order(a) < order(b); });
    // With 5 cards and 3 members the last 2 cards get null and turn into free places.
    for (std::size_t i = 0; i < m_cards.size(); ++i) m_cards[i]->SetUI(i < members.size() ? members[i] : nullptr);
}

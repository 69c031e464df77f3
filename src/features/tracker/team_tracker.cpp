/*
 * Shows the team at the screen's edge and offers ways into one when there is none. TeamInterFace
 * takes the members from TeamManager, by event and again on being enabled, and fills one
 * TeamInterFaceNode for each. The rows keep only the member's id; leaving, kicking and creating go
 * back to TeamManager.
 */
#include "features/tracker/team_tracker.h"

#include "features/team/team_window.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/sprite.h"
#include "scene/scene_helper.h"
#include "ui/ui_button_list.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(TeamInterFaceNode, (m_name, m_lv, m_hp, m_spriteHP, m_head, m_captain, m_menu), (OnClickMyTeam, Click))
SCRIPT(TeamInterFace, (m_node, m_list, m_noneMebmer), (CreateTeam, OnClickNearTeam))

namespace {
TeamManager& Team() { return TeamManager::instance(); }
bool IsSelf(int64_t id) { return id == Helpers::playerInfo().m_ID; }
}  // namespace

void TeamInterFaceNode::Init(const TeamMemberInfo& member) {
    m_id = member.m_memberID;
    m_name->SetText(Literal(member.m_name));
    m_lv->SetText(Helpers::GetTransmigrationLevel(member.m_level, true));
    m_hp->SetText(Format("{0}/{1}", member.m_HP, member.m_maxHP));
    // The casts matter: 30 of 120 gives 0.25, where whole numbers would give 0. A maximum of 0
    // shows an empty bar instead of dividing by it.
    m_spriteHP->SetQuietly(member.m_maxHP > 0 ? static_cast<float>(member.m_HP) / static_cast<float>(member.m_maxHP)
                                              : 0);
    m_head->SetSprite(Helpers::GetCareer(member.m_look.m_career, member.m_look.m_sex));
    m_captain->SetActive(m_id == Team().m_leaderID);
    // Members have a menu on their own row, to leave; the leader has one on every row, to kick the
    // others.
    m_menu->SetActive(IsSelf(m_id) || Team().IsTeamLeader());
}

void TeamInterFaceNode::OnClickMyTeam() { UITeam::Open(TeamPage::MyTeam); }

void TeamInterFaceNode::Click() {
    const UIButtonList::Entry entry = IsSelf(m_id)
                                          ? UIButtonList::Entry{"离开队伍", [] { Team().LeaveTeam(); }}
                                          : UIButtonList::Entry{"踢出", [id = m_id] { Team().KickMember(id); }};
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons({entry}, *m_menu);
}

void TeamInterFace::Created() { Listen(GameEventEnum::Team_Info, this, &TeamInterFace::SetInfo); }
// SetInfo ignores events while this is inactive, so the present team is read again here.
void TeamInterFace::Enabled() { SetInfo(Team().GetMemberDic(), Team().m_leaderID); }

void TeamInterFace::SetInfo(const TeamManager::Members& members, int64_t leaderId) {
    if (!IsActive()) return;
    m_list->SetActive(!members.empty());
    m_noneMebmer->SetActive(members.empty());
    std::vector<std::shared_ptr<TeamMemberInfo>> order;
    for (const auto& [id, member] : members) order.push_back(member);
    // Moves the leader to the front and keeps the others in order: 4, 7, 9 with leader 7 becomes
    // 7, 4, 9.
    std::stable_partition(order.begin(), order.end(), [&](const auto& each) { return each->m_memberID == leaderId; });
    Helpers::ShowRows(m_node, order, &TeamMemberInfo::m_memberID,
                      [](TeamInterFaceNode& row, const TeamMemberInfo& member) { row.Init(member); });
}

void TeamInterFace::CreateTeam() {
    UITeam::Open(TeamPage::MyTeam);
    Team().CreateMyTeam();
}
void TeamInterFace::OnClickNearTeam() {
    constexpr int32_t kNotHere = 400004021;
    if (SceneHelper::s_currentMapType() == Map_Type::GuildPurgatory) return Helpers::Say(kNotHere);
    UITeam::Open(TeamPage::NearTeam);
}

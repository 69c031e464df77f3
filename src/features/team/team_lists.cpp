/*
 * Lists other teams to apply to, and the purposes a team can be formed for. A team list first
 * draws what TeamManager holds, then asks for newer data and draws again when its event brings a
 * list. Each row sends its own application and rests its button afterwards. The list of purposes
 * writes a touch into TeamManager and redraws from there, so the mark follows the manager's value.
 */
#include "features/team/team_lists.h"

#include "config/guild_tables.h"
#include "features/team/team_requests.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "ui/button_parts.h"
#include "ui/window_inquiry.h"

SCRIPT(UIOtherTeamNode, (m_leaderName, m_memberCount, m_joinBtn), (Join))
SCRIPT(UITeamList, (m_isAll, m_teams, m_tips), ())
SCRIPT(UITeamTargetNode, (m_name, m_select), ())
SCRIPT(UITeamTargetList, (m_kinds, m_targets), (KindOnClick, TargetOnClick))

namespace {
const WindowInquiry s_window{"UITeam", [] {
                                 TeamRequests::AllTeams();
                                 TeamManager::instance().AskForNearTeams();
                             }};
TeamManager& Team() { return TeamManager::instance(); }
constexpr const char* kRests = "rests";
}  // namespace

// ---- Other teams

void UIOtherTeamNode::Init(const TeamInfo& team, bool saysSo) {
    m_teamId = team.id;
    // Capped, so the label can't name more members than there are places. It has to be set before
    // the button's text, because IsFull reads it.
    m_size = std::min(team.size, TeamManager::kMost);
    m_saysSo = saysSo;
    m_joinBtn->m_text->SetText(IsFull() ? "已满" : "申请");
    m_leaderName->SetText(Literal(team.leaderName));
    m_memberCount->SetText(Format("{0}/{1}", m_size, TeamManager::kMost));
    // Also ends a pause that was still running in this row.
    Rest(false);
}

void UIOtherTeamNode::Rest(bool rests) {
    constexpr float kPause = 3;
    // The waiting call is dropped in both cases, so there is at most one under this key and an
    // older timer can't cut a newer pause short.
    StopCall(kRests);
    m_joinBtn->Show(!rests && !IsFull());
    if (rests) CallLater(kPause, {this, [this] { Rest(false); }}, 0, kRests);
}

void UIOtherTeamNode::Join() {
    constexpr int32_t kTooOften = 21125000, kHaveTeam = 21136000, kFull = 21133000, kAsks = 21124000;
    if (IsCallWaiting(kRests)) return Helpers::Say(kTooOften);
    // The pause starts ahead of the checks, so a touch that is refused below costs the 3 seconds
    // as well.
    Rest(true);
    if (Team().HaveTeam()) return Helpers::Say(kHaveTeam);
    if (IsFull()) return Helpers::Say(kFull);
    if (m_saysSo) Helpers::Say(kAsks);
    TeamRequests::Apply(m_teamId);
}

void UITeamList::Created() {
    // The event is picked once, here, so m_isAll has to be set before Created runs.
    Listen(m_isAll ? GameEventEnum::Team_GetAllTeam : GameEventEnum::Team_GetNearTeam, this, &UITeamList::ShowTeams);
}
void UITeamList::Enabled() {
    ShowTeams(m_isAll ? Team().GetAllTeamList() : Team().GetNearTeamList());
    m_isAll ? TeamRequests::AllTeams() : Team().AskForNearTeams();
}

// Each team once, and not the player's own.
void UITeamList::ShowTeams(const std::vector<TeamInfo>& teams) {
    std::vector<TeamInfo> others;
    for (const TeamInfo& team : teams) {
        // The first entry of an id wins. Ids 4, 7, 4 with the player in team 7 leave a single row
        // for 4.
        const bool isThere =
            std::any_of(others.begin(), others.end(), [&](const auto& each) { return each.id == team.id; });
        if (!isThere && team.id != Team().m_teamID) others.push_back(team);
    }
    Helpers::ShowRows(m_teams, others, &TeamInfo::id,
                      [this](UIOtherTeamNode& row, const TeamInfo& team) { row.Init(team, m_isAll); });
    const bool isIn = Team().HaveTeam();
    // Four texts for an empty list, chosen by which list it is and whether the player has a team.
    const int32_t nobody = m_isAll ? (isIn ? 21159000 : 21156000) : (isIn ? 300500006 : 21157000);
    m_tips->SetText(others.empty() ? Helpers::Language(nobody) : "");
}

// ---- What for

void UITeamTargetList::Enabled() {
    const TeamTargetDef* target = TeamTargetDefManager::instance().GetDataByID(Team().GetTeamTarget());
    // Types count from 1. With 4 tabs the types 1 to 4 are listed; type 5, or a target that isn't
    // in the table, falls back to the first tab.
    const bool isListed = target && target->m_type >= 1 && target->m_type <= std::ssize(m_kinds);
    ShowTeamTargetList(isListed ? target->m_type : 1);
}

void UITeamTargetList::KindOnClick(SceneObject* kind) {
    for (std::size_t i = 0; i < m_kinds.size(); ++i) {
        // The position in m_kinds plus 1 is the type, the same step that ShowTeamTargetList makes
        // when it sets the toggles.
        if (&m_kinds[i]->Object() == kind) ShowTeamTargetList(static_cast<int32_t>(i) + 1);
    }
}

void UITeamTargetList::ShowTeamTargetList(int32_t kind) {
    m_kind = kind;
    for (std::size_t i = 0; i < m_kinds.size(); ++i) m_kinds[i]->SetQuietly(static_cast<int32_t>(i) + 1 == kind);
    std::vector<const TeamTargetDef*> targets;
    for (const TeamTargetDef& each : TeamTargetDefManager::instance().data()) {
        if (each.m_type == kind) targets.push_back(&each);
    }
    Helpers::ShowRows(m_targets, targets, [](UITeamTargetNode& row, const TeamTargetDef& target) {
        row.m_targetID = target.m_id;
        row.m_name->SetText(target.m_name);
        row.m_select->SetQuietly(target.m_id == Team().GetTeamTarget());
    });
}

void UITeamTargetList::TargetOnClick(SceneObject* row) {
    const int32_t id = row->Get<UITeamTargetNode>()->m_targetID;
    // With 12 chosen, a touch on 12 gives 0 and a touch on 15 gives 15.
    Team().SetTeamTarget(id == Team().GetTeamTarget() ? 0 : id);
    // The whole tab is drawn again, as the former target's row has to lose its mark too.
    ShowTeamTargetList(m_kind);
}

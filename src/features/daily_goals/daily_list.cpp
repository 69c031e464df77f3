/*
 * Shows the day's goals as rows and leads the player to where a goal is done. UIDailyList takes
 * the goals from DailyManager and fills its rows when enabled, at Ref_DailyList and when the
 * minute changes. A row keeps just the goal's id; a click looks the goal up again and hands it to
 * GoToGoal, which picks the way by the goal's open type and id. If that succeeds, the panel around
 * the row closes.
 */
#include "features/daily_goals/daily_list.h"

#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/daily_goals/daily_manager.h"
#include "features/function_bar/flight.h"
#include "features/siege/citadel_worship_data_mgr.h"
#include "features/tasks/way_there.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/button_parts.h"
#include "ui/goal_row.h"
#include "ui/ui_panel.h"
#include "units/npc_services.h"

SCRIPT(UIDailyNode, (m_row, m_goLook, m_head, m_liveness, m_time, m_done, m_dot), (Click))
SCRIPT(UIDailyList, (m_goals, m_countsRounds), ())

// ---- The way there

bool GoToGoal(const DailyInfoData& goal) {
    enum : int32_t { kFeast = 6, kEscort = 16, kGuildRoad = 17, kWorship = 19, kCitadelWorship = 20 };
    constexpr int32_t kEscortNpc = 103201, kGuildNpc = 500401;
    const Daily_goalDef& def = *goal.m_def;
    if (def.m_openType == WayThere::kWindow) {
        // Passing true here, where the row's look passes false, is for a touch: a locked feature
        // tells the player so, and the window stays open.
        if (!UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(def.m_taskID), true))
            return false;
        if (def.m_id == kFeast) {
            constexpr auto kHost = static_cast<int32_t>(NpcServices_Type::Npc_PalaceSpring);
            // The feast has no window to open from here; the way leads to its host.
            return Flight::ToNpc(NpcDefManager::instance().getNpcByFunc(kHost));
        }
        if (def.m_id == kWorship || def.m_id == kCitadelWorship) {
            CitadelWorshipDataMgr& worship = CitadelWorshipDataMgr::instance();
            // The type has to be set before the request below goes out.
            if (def.m_id == kCitadelWorship) worship.CurCitadelType = CitadelType::Citadel;
            worship.ReqCitadelOpen();
            return true;
        }
    }
    // Just these two goals name an npc to go to; 0 stands for none.
    const int32_t npc = def.m_id == kEscort ? kEscortNpc : def.m_id == kGuildRoad ? kGuildNpc : 0;
    return WayThere{def.m_openType, def.m_uiName, def.m_command, def.m_mapID, def.m_posX, def.m_posY, npc, def.m_taskID}
        .Go();
}

// ---- A row

namespace {
// Rows without a picture of their own go by their name.
std::string PictureOf(const Daily_goalDef& goal) {
    static const std::map<int32_t, const char*> kByName{
        {10201, "evil-minion#B87BE8"},    {10202, "swords-emblem#FF6A5A"},
        {30067, "meal#DCC08A"},           {30077, "siege-tower#FF6A5A"},
        {70215, "dungeon-gate"},          {401009, "high-kick#F0A045"},
        {730022, "Mv_Main_ChangeStrong"}, {900348, "daemon-skull"},
        {900377, "magic-portal#5FE0B8"},  {902801, "open-treasure-chest#DCC08A"},
        {300200005, "castle#DCC08A"},     {300200006, "castle#FF6A5A"},
        {303000003, "castle#FF6A5A"},     {300800027, "Mv_Main_Btn_Rexuechengzhan"}};
    const auto picture = kByName.find(goal.m_name);
    // A picture in the table comes before one from the map; with neither, the sprite gets an empty
    // name.
    return !goal.m_head.empty() ? goal.m_head : picture == kByName.end() ? "" : picture->second;
}
}  // namespace

void UIDailyNode::Set(const DailyInfoData& goal, bool countsRounds) {
    constexpr int32_t kPoints = 900370;
    const Daily_goalDef& def = *goal.m_def;
    m_id = def.m_id;
    // Progress is counted in rounds or in single steps. With a condition of 3, 5 rounds at most, 2
    // done and 1 step towards the next, the row shows 2 of 5 or 7 of 15.
    const int32_t each = countsRounds ? 1 : def.m_goal_condition, most = each * def.m_goal_max_cnt;
    const int32_t done = each * goal.DoneCount + (countsRounds ? 0 : goal.m_hasConditionNum);
    PropList awards;
    for (const int32_t item : Helpers::NormalDecodeToInt(def.m_rewards, ','))
        awards.push_back(std::make_shared<PropData>(item));
    // A done goal shows the full count, even if the server told more rounds than the most.
    m_row->Show(Helpers::Language(def.m_name), goal.IsDone() ? most : done, most, awards,
                goal.IsDone() ? GoalRow::State::Taken : GoalRow::State::Open);
    m_row->onClick = {this, &UIDailyNode::Click};
    m_head->SetSprite(PictureOf(def));
    // The points follow the same choice: those of one round, or of all rounds together, so 10
    // points in 5 rounds read as 10 or 50.
    m_liveness->SetText(Helpers::Language(kPoints, def.m_liveness * (countsRounds ? 1 : def.m_goal_max_cnt)));

    const bool isOnTime = goal.GetIsOnTime(Helpers::DTServerTime());
    constexpr int32_t kSpending = 10;  // that has no place
    // Without a place to go, a goal gets no button, no done mark and no dot.
    const bool leadsThere = def.m_openType != 0 && def.m_id != kSpending;
    m_row->m_go->Object().SetActive(!goal.IsDone() && isOnTime && leadsThere);
    m_goLook->Show(UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(def.m_taskID), false));
    // The hours appear only when the goal is undone and out of its time, which is when the button
    // is hidden, so the two don't overlap. Each span gets a line of its own.
    m_time->SetText(goal.IsDone() || isOnTime ? "" : Replace(goal.timeStr, ";", "\n"));
    m_done->SetActive(goal.IsDone() && leadsThere);
    m_dot->SetActive(goal.IsWaiting() && leadsThere);
}

void UIDailyNode::Click() {
    const auto& goals = DailyManager::instance().Goals();
    const auto goal = goals.find(m_id);
    // An id that isn't among the goals makes the click do nothing.
    if (goal == goals.end()) return;
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    if (GoToGoal(goal->second)) Need(Object().GetAbove<UIPanelControl>()).Close();
}

// ---- The list

void UIDailyList::Created() { Listen(UIEventEnum::Ref_DailyList, this, &UIDailyList::Refresh); }
// An hour has begun once its first second is over.
static int64_t Minute() { return (Helpers::serverTime() - 1) / 60; }
void UIDailyList::Frame() {
    // Minute() changes one second after the full minute: at 23:00:00 it still gives the old value,
    // at 23:00:01 the new one. That is the first second GetIsOnTime accepts, so a refresh at the
    // full minute would come too early and leave the row closed for another minute.
    if (m_minute != Minute()) Refresh();
}
void UIDailyList::Refresh() {
    // A hidden list skips the work, as Enabled fills it when it comes back.
    if (!IsActive()) return;
    m_minute = Minute();
    std::vector<const DailyInfoData*> goals;
    // The pointers lead into the manager's own map and serve for this call only; rows keep ids
    // instead.
    for (const auto& [id, goal] : DailyManager::instance().Goals()) goals.push_back(&goal);
    // False sorts before true, so undone goals come first, and the stable sort keeps the manager's
    // order within both groups.
    std::ranges::stable_sort(goals, {}, &DailyInfoData::IsDone);
    Helpers::ShowRows(
        m_goals, goals, [](const DailyInfoData* goal) { return goal->m_def->m_id; },
        [this](UIDailyNode& row, const DailyInfoData& goal) { row.Set(goal, m_countsRounds); });
}

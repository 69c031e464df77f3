/*
 * Leads the player through a table of forecasts: things to come, each with conditions and a reward
 * or a hero. Every row becomes a ForecastData whose state only moves forward, from not reached
 * through claimable to complete. The manager picks one row as current, claims it through the
 * server or through the hero's activation, and opens the window that the row names. Changes are
 * announced by events, so that the display can follow.
 */
#include "features/forecast/forecast_data_mgr.h"

#include "config/task_tables.h"
#include "features/forecast/forecast_requests.h"
#include "features/heroes/hero_manager.h"
#include "features/tasks/task_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "player/player_watch.h"
#include "ui/ui_manager.h"

using State = ForecastData::EForecastState;

namespace {
enum Condition : int32_t { kLevel = 1, kHero, kTask };
constexpr int32_t kByHero = 4;   // a m_comp_cond_type
constexpr int32_t kFeature = 2;  // a m_forecast_type

// Reads "kind,value;kind,value": "1,30;3,12" asks for level 30 and task 12. Entries without a
// value are dropped, and numbers that can't be read become 0.
std::vector<std::pair<int32_t, int32_t>> ConditionsOf(const ForecastRewardDef& row) {
    std::vector<std::pair<int32_t, int32_t>> conditions;
    for (const std::string& entry : Split(row.m_comp_cond, ';')) {
        const std::vector<std::string> parts = Split(entry, ',');
        if (parts.size() < 2) continue;
        conditions.emplace_back(ReadInt(parts[0]).value_or(0), ReadInt(parts[1]).value_or(0));
    }
    return conditions;
}

const Step s_leave{LeaveRole::ForecastDataMgr, &ForecastDataMgr::Renew};
const PlayerWatch s_level{Property_Type::Level, [] { Raise(UIEventEnum::OnForceRefreshForecastSys); }};
}  // namespace

ForecastData::ForecastData(const ForecastRewardDef& row) : def(&row) {
    const std::vector<std::string> parts = Split(row.m_uiName, ';');
    // The window, its tab and the button come together or not at all; with fewer parts all three
    // stay empty, which Claim and Use test for.
    if (parts.size() >= 3) {
        destinyUI = parts[0];
        tab = parts[1];
        effectBtn = parts[2];
    }
    for (const auto& [kind, value] : ConditionsOf(row)) {
        if (kind == kHero) heroCfgID = value;
    }
}
bool ForecastData::IsHero() const { return def->m_comp_cond_type == kByHero; }

// Only level and task can fail here. A hero condition counts as met, since Update asks the
// HeroManager about it, and a row without conditions is reached at once.
bool ForecastData::IsConditionReach() const {
    return std::ranges::all_of(ConditionsOf(*def), [](const auto& condition) {
        const auto& [kind, value] = condition;
        if (kind == kLevel) return Helpers::level() >= value;
        return kind != kTask || TaskManager::instance().IsCompleteTask(value);
    });
}

// Both steps can happen in one call: a hero's row whose conditions are met and whose hero is no
// longer inactive goes straight on to complete. A feature that isn't a hero skips the claimable
// state, as there is nothing to take.
void ForecastData::Update() {
    if (state == State::e_fs_not_reach && IsConditionReach())
        state = !IsHero() && def->m_forecast_type == kFeature ? State::e_fs_complete : State::e_fs_can_reach;
    if (state == State::e_fs_can_reach && IsHero() && !HeroManager::instance().IsInActiveWithID(heroCfgID))
        state = State::e_fs_complete;
}

// ---- All of them

void ForecastDataMgr::InitWithMsg(const std::vector<int32_t>& taken) {
    // Both point into m_data, so they are dropped before it is cleared and filled anew.
    m_current = m_last = nullptr;
    m_data.clear();
    for (const ForecastRewardDef& row : ForecastRewardDefManager::instance().data()) {
        ForecastData& data = m_data.emplace_back(row);
        if (std::ranges::find(taken, row.m_id) != taken.end()) data.state = State::e_fs_complete;
    }
    Raise(UIEventEnum::OnForceRefreshForecastSys);
}

void ForecastDataMgr::UpdateAllForecastState() {
    m_current = nullptr;
    for (ForecastData& data : m_data) data.Update();
    // A row that can be claimed goes before one still out of reach, and within a state the table's
    // order decides. When every row is complete, there is no current one.
    for (const State wanted : {State::e_fs_can_reach, State::e_fs_not_reach}) {
        const auto found = std::ranges::find(m_data, wanted, &ForecastData::state);
        if (!m_current && found != m_data.end()) m_current = &*found;
    }
}

ForecastData* ForecastDataMgr::Find(int32_t id) {
    const auto found = std::ranges::find_if(m_data, [&](const ForecastData& data) { return data.def->m_id == id; });
    return found == m_data.end() ? nullptr : &*found;
}

// A row out of reach only tells its description. Rewards are asked from the server and completed
// in Claimed; a hero is activated by its own message, and its window opens without waiting for an
// answer.
void ForecastDataMgr::Claim() {
    const ForecastData* data = m_current;
    if (!data) return;
    if (data->state == State::e_fs_not_reach) return Helpers::Say(data->def->m_forecast_describe);
    if (!data->IsHero()) return ForecastRequests::Take(data->def->m_id);
    if (data->destinyUI.empty()) return;
    HeroManager::SendHeroActionMsg(data->heroCfgID, HeroState::Inactive);
    Use(data->def->m_id);
}

void ForecastDataMgr::Use(int32_t id) {
    // Set before the windows are opened, and left null when the id is unknown.
    m_last = Find(id);
    if (!m_last || m_last->destinyUI.empty()) return;
    UIManager::instance().OpenAlone(m_last->destinyUI, m_last->tab);
    if (!m_last->effectBtn.empty()) UIManager::instance().OpenUI("UIForecastGuide");
}

void ForecastDataMgr::Claimed(int32_t id) {
    // The state changes before the events go out, so that listeners already find the row complete.
    if (ForecastData* data = Find(id)) data->state = State::e_fs_complete;
    Raise(UIEventEnum::OnReceiveForecastRewardSuc, id);
    Raise(UIEventEnum::OnForceRefreshForecastSys);
}

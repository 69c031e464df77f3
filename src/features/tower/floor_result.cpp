/*
 * Shows how a floor ended and acts by itself when the wait is over. Show sets the deadline m_ends,
 * Frame turns it into a text once per second and calls NextOnClick at 0, and that enters the next
 * floor or falls back to LeaveOnClick when there is none. Either choice sets m_ends to 0, which
 * stops the countdown.
 */
#include "features/tower/floor_result.h"

#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "config/boss_tables.h"
#include "config/settings.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/tower/current_purgatory_data.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "units/fight_outcome.h"

SCRIPT(FloorResult, (m_isWon, m_outcome, m_next, m_tips), (NextOnClick, LeaveOnClick))
SCRIPT(UIPurgatorySuccess, (), ())
SCRIPT(UIPurgatoryFail, (), ())

const Kilo_towerDef* FloorResult::NextFloor() const {
    const Kilo_towerDef* here = EndlessPurgatoryManager::Here();
    // A defeat gives null just as the last floor does, so in both cases the button is hidden and
    // the countdown leads out.
    return m_isWon && here ? EndlessPurgatoryManager::Get(here->m_layer + 1) : nullptr;
}

void FloorResult::Show() {
    constexpr float kRoams = 15;
    UIPanelControl::Show();
    const CopyMapManager& here = CopyMapManager::instance();
    const Kilo_towerDef* next = NextFloor();
    FightOutcome::Told told{.isWon = m_isWon, .note = here.m_copyMapName};
    if (m_isWon) {
        told.facts = here.Facts();
        told.spoils = CurrentPurgatoryData::instance().prop;
    }
    if (next) told.facts.emplace_back("下一层推荐战力", TableHelper::GetNumberString(next->m_fighting));
    m_outcome->Show(told);
    m_next->SetActive(next != nullptr);
    if (m_isWon)
        MainCharacterSkills::instance().SetAllCDToOver();
    else
        AutoRealize::instance().BeginAutoFight(false, kRoams);
    const GlobalVariableDef* global = Helpers::globalVariable();
    const int32_t wait = !global   ? 0
                         : m_isWon ? global->m_kilo_tower_success_wait_time
                                   : global->m_kilo_tower_fail_wait_time;
    // The wait is at least one second, also without the global row. With a wait of 5, a winner
    // sees 5 down to 0 and goes on at 0; a loser's deadline is 6 seconds ahead and Frame shows one
    // less, so his 0 stands for a second before he is led out.
    m_ends = Helpers::serverTime() + std::max(wait, 1) + (m_isWon ? 0 : 1);  // who has lost reads a 0 first
    // The remaining time is never negative, so -1 makes the first Frame write the text.
    m_shown = -1;
}

void FloorResult::Frame() {
    constexpr int32_t kGoesOn = 30118, kLeaves = 30119;
    if (m_ends == 0) return m_tips->SetText("");
    const int64_t left = std::max<int64_t>(m_ends - Helpers::serverTime(), 0);
    // Passes once per change of the second, which also keeps the call at 0 from repeating in every
    // frame.
    if (std::exchange(m_shown, left) == left) return;
    m_tips->SetText(
        Helpers::Language(NextFloor() ? kGoesOn : kLeaves, m_isWon ? left : std::max<int64_t>(left - 1, 0)));
    if (left == 0) NextOnClick();
}

// The panel closes with the change of map: who gets no answer can choose once more.
void FloorResult::NextOnClick() {
    constexpr int32_t kPlain = 1;
    // Cleared before the checks, so the countdown ends even if the transfer is refused; the panel
    // then waits for a click.
    m_ends = 0;
    const Kilo_towerDef* next = NextFloor();
    if (!next) return LeaveOnClick();
    if (!Helpers::CanTransferToCopyMap(next->m_copyId, Helpers::level(), Helpers::playerData().m_zsLevel, true)) return;
    DungeonRequests::Enter(next->m_copyId, kPlain);
}
void FloorResult::LeaveOnClick() {
    m_ends = 0;
    // Set before the request, so that the flag is there when the change of map is over.
    EndlessPurgatoryManager::instance().ComesBack();
    DungeonRequests::Leave();
}

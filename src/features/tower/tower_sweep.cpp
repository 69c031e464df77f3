/*
 * Lets the swept floors appear one by one in a fixed set of rows. Show resets the progress, and
 * Frame reads the manager's m_sweeps and has Sweeps fill each visible row.
 */
#include "features/tower/tower_sweep.h"

#include "config/boss_tables.h"
#include "features/bosses/boss_drops.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"

SCRIPT(Sweeps, (m_name, m_props), ())
SCRIPT(PurgatorySweeps, (m_rows), (ButtonOnClick))
SCRIPT(UIPurgatorySweeps, (), ())

void Sweeps::Set(const Kilo_towerDef& floor) {
    const Copy_infoDef& dungeon = Need(Copy_infoDefManager::instance().GetDataByID(floor.m_copyId));
    m_name->SetText(Helpers::Language(dungeon.m_name));
    Prop::ShowAll(m_props, BossDrops(dungeon.m_items));
}

void PurgatorySweeps::Show() {
    UIPanelControl::Show();
    m_shown = 0;
    // At 0 the first Frame shows a floor without waiting.
    m_next = 0;
    for (const Ref<Sweeps>& row : m_rows) row->Object().SetActive(false);
}

void PurgatorySweeps::Frame() {
    constexpr float kEvery = 0.4f;
    const auto& floors = EndlessPurgatoryManager::instance().m_sweeps;
    if (m_shown >= floors.size() || (m_next -= Clock::Delta()) > 0) return;
    m_next = kEvery;
    ++m_shown;
    // Index of the floor in the top row. With 3 rows and 5 floors shown it is 2, so floors 2 to 4
    // are drawn; with 2 shown it is 0. The minimum keeps the unsigned subtraction from wrapping.
    const std::size_t first = m_shown - std::min(m_shown, m_rows.size());
    for (std::size_t i = 0; first + i < m_shown; ++i) {
        m_rows[i]->Object().SetActive(true);
        m_rows[i]->Set(*floors[first + i]);
    }
}

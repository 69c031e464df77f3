/*
 * Keeps a fold-out list of units that can be selected. Turn opens or closes it; while it is open,
 * Frame refills the rows from FocusManager every three seconds and closes it on a touch elsewhere.
 * Each row holds its unit, which OnTargetClick hands to the global selection.
 */
#include "features/main_screen/target_list.h"

#include "combat/focus_manager.h"
#include "features/main_screen/main_panel.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/touch.h"
#include "units/message_character_controller.h"
#include "units/player_manager.h"
#include "units/unit_records.h"

SCRIPT(TargetRow, (m_name), ())
SCRIPT(TargetList, (m_list, m_none, m_targets), (Turn, OnTargetClick))
static const MainScreenPart s_part{"TargetList", UIAnchorEnum::BottomRight};

void TargetList::Turn() {
    m_list->SetActive(!m_list->IsActiveSelf());
    // Spends the waiting time, so the first frame after opening fills the list at once.
    m_left = 0;
}

void TargetList::Frame() {
    constexpr float kLooks = 3;
    if (!m_list->IsActiveSelf()) return;
    const SceneObject* touched = Pointer::HasJustTouched() ? Pointer::Under() : nullptr;
    // A touch that hits no object leaves the list open.
    if (touched && touched->GetAbove<TargetList>() != this) return m_list->SetActive(false);
    if ((m_left -= Clock::Delta()) > 0) return;
    m_left = kLooks;
    Refresh();
}

void TargetList::Refresh() {
    static constexpr const char* kColors[] = {"#paper", "62BEFF", "#better", "#mute", "#worse"};
    const auto& units = FocusManager::instance().GetFocusList();
    const auto id = [](const Ref<MessageCharacterController>& unit) { return unit->Info()->m_ID; };
    Helpers::ShowRows(m_targets, units, id, [](TargetRow& row, const Ref<MessageCharacterController>& unit) {
        row.unit = unit;
        const auto color = static_cast<std::size_t>(PlayerManager::instance().GetPlayerNameColor(*unit->Info()));
        // Colour values past the table are clamped to its last entry, so 5 and above read as index
        // 4.
        row.m_name->SetText(
            Format("[{0}]{1}[-]", kColors[std::min(color, std::size(kColors) - 1)], Literal(unit->Info()->m_name)));
    });
    m_none->SetActive(units.empty());
}

void TargetList::OnTargetClick(SceneObject* row) {
    // The unit may have gone since the last refresh; then nobody is selected, but the list still
    // closes.
    if (const auto& unit = row->Get<TargetRow>()->unit) GameGlobalData::instance().Select(unit.Get());
    m_list->SetActive(false);
}

/*
 * Lets the player choose one piece from a list laid over a page and hands it to the callback given
 * to Open. Each selection redraws the details. Choose hides the picker and calls back, while Close
 * only hides it.
 */
#include "features/forge/equip_picker.h"

#include "features/forge/forge_page.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"

SCRIPT(EquipPicker, (m_list, m_cell, m_name, m_facts, m_gain), (Choose, Close))

void EquipPicker::Created() { m_list->onChosen = Callback(this, &EquipPicker::ShowChosen); }

void EquipPicker::Open(const ItemList& pieces, Callback<void(std::shared_ptr<Item>)> chosen) {
    m_chosen = std::move(chosen);
    Object().SetActive(true);
    // Forgotten before the new list is shown, so that a choice from an earlier opening doesn't
    // carry over.
    m_list->Forget();
    m_list->Show(pieces);
    ShowChosen();
}

void EquipPicker::ShowChosen() {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    // With nothing to choose, the picker closes again within Open.
    if (!piece) return Close();
    m_cell->SetData(piece, false);
    m_name->SetText(piece->ColoredName());
    std::string facts = Helpers::GetOccupationString(piece->UseCareer()) + " · " +
                        Helpers::GetTransmigrationEquipLevel(piece->UseLevel(), piece->ZsLevel());
    if (piece->LuckValue() != 0) facts += Format(" · 幸运 {0}", piece->LuckValue());
    m_facts->SetText(facts);
    m_gain->Show(*piece, nullptr);
}

void EquipPicker::Choose() {
    constexpr int32_t kChooseFirst = 304402007;
    const std::shared_ptr<Item> piece = m_list->Chosen();
    if (!piece) return Helpers::Say(kChooseFirst);
    // Closed before the call, since closing afterwards would hide a picker that the callback had
    // opened again.
    Close();
    m_chosen(piece);
}
void EquipPicker::Close() { Object().SetActive(false); }

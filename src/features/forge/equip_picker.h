#pragma once
#include "features/forge/forge_list.h"

class Gain;

// Lays itself over a page and lets the player choose one of several pieces, with a look at each:
//     <EquipPicker name="Picker"/>      m_picker->Open(pieces, {this, &SmritiPage::HasChosen});
class EquipPicker : public Component {
public:
    void Created() override;
    void Open(const ItemList& pieces, Callback<void(std::shared_ptr<Item>)> chosen);
    void Choose();
    void Close();

    Ref<ForgeList> m_list;
    Ref<GridItem> m_cell;
    Ref<Label> m_name, m_facts;
    Ref<Gain> m_gain;

private:
    void ShowChosen();

    Callback<void(std::shared_ptr<Item>)> m_chosen;
};

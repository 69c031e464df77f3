#pragma once
#include "items/item.h"
#include "ui/choice_list.h"
#include "ui/prop.h"

class EquipMent;

// A piece of equipment as the forge shows it: a row of a list, or a large cell alone, of which a touch shows the card.
class GridItem : public Prop {
public:
    void SetData(const std::shared_ptr<Item>& item, bool isEquip);  // null empties it
    void SetCanUp(bool canUp);
    void ButtonOnClick() override;
    int64_t ID() const;

    Callback<void()> onTouched;  // in place of both
    Ref<Label> m_level, mConsolidateLevel;
    Ref<SceneObject> m_equip, m_canUp;
};

// The pieces among which the player chooses: whom a page works on, or who may receive.
//     <ForgeList name="List"/>      Ref<ForgeList> m_list;      m_list->Show(ForgeList::Pieces(…));
class ForgeList : public ChoiceList {
public:
    static std::shared_ptr<Item> Find(int64_t id);  // worn, or carried in the bag
    // What the player wears, without medals, and then what he carries; the best first.
    static ItemList Pieces(const std::function<bool(const Item&, bool isWorn)>& belongs);

    void Show(const ItemList& pieces);
    std::shared_ptr<Item> Chosen() const { return Find(ChoiceList::Chosen()); }

    std::function<bool(const EquipMent&)> m_canRise;  // marks the worn pieces for which it holds
};

#pragma once
#include "items/item.h"
#include "ui/prop.h"

class EquipMent;
class ScrollView;
class Toggle;

// A piece of equipment as the forge shows it: a row of a list, or a large cell alone. In a list a touch chooses it,
// elsewhere it shows the piece's card.
class GridItem : public Prop {
public:
    void SetData(const std::shared_ptr<Item>& item, bool isEquip);  // null empties it
    void SetChosen(bool isChosen);
    void SetCanUp(bool canUp);
    void ButtonOnClick() override;
    int64_t ID() const;

    Callback<void()> onTouched;  // in place of both
    Ref<Label> m_level, mConsolidateLevel;
    Ref<SceneObject> m_equip, m_canUp;
    Ref<Toggle> m_toggle;
};

// The pieces among which the player chooses: whom a page works on, or who may receive. The choice is kept by the
// piece's id, however the order changes.
//     <ForgeList name="List"/>      Ref<ForgeList> m_list;      m_list->Show(ForgeList::Pieces(…));
class ForgeList : public Component {
public:
    static std::shared_ptr<Item> Find(int64_t id);  // worn, or carried in the bag
    // What the player wears, without medals, and then what he carries; the best first.
    static ItemList Pieces(const std::function<bool(const Item&, bool isWorn)>& belongs);

    void Show(const ItemList& pieces);  // without a choice the first one is taken
    void Forget() { m_chosen = 0; }     // the next Show begins anew
    void Choose(int64_t id);            // as a touch does
    std::shared_ptr<Item> Chosen() const;
    // The chosen piece has gone from the list, which took another: nothing may happen to that before a touch.
    bool WaitsForTouch() const { return m_waitsForTouch; }

    Callback<void()> onChosen;                        // by the player
    std::function<bool(const EquipMent&)> m_canRise;  // marks the worn pieces for which it holds

    std::vector<Ref<GridItem>> m_rows;
    Ref<SceneObject> m_none;  // shown in place of an empty list
    Ref<ScrollView> m_scroll;

private:
    void Mark();

    ItemList m_pieces;
    int64_t m_chosen = 0;
    bool m_waitsForTouch = false;
};

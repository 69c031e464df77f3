#pragma once
#include "features/bag/bag_grid.h"

class WareHouseController : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;

    Ref<Label> m_WHNumLabel;
    std::vector<Ref<characterWHouseItem>> m_WhItem;
    Ref<characterEquipPanel> m_equipPanel;

private:
    void InitWareHouse();
    void WareHouseItemAdd(std::shared_ptr<Item> item);
    void WareHouseItemRemove(int32_t slot);
};

// The warehouse beside the bag; the cards of both say how things get to the other side.
class UIWareHouse : public UIWindowBase<WareHouseController> {};

// The warehouse as a page of the character window, twenty cells at a time: a swipe turns the page. Meanwhile a touch
// on something in the bag stores it.
class characterWHousePanel : public Component {
public:
    void OnShow();
    void OnHide();
    void Drag(SceneObject*, Vector2 delta);
    void Press(SceneObject*, bool pressed);
    void ChoosePage();

    void Created() override;
    void Enabled() override;
    void Disabled() override;

    std::vector<Ref<characterWHouseItem>> m_cell;
    std::vector<Ref<Toggle>> m_table;  // one for each page
    Ref<Label> m_Num;
    Ref<SceneObject> Character;  // has its place while it is closed

private:
    int32_t Pages() const;
    void TurnTo(int32_t page);
    void Refresh();
    void ListRef();
    void ItemAdd(std::shared_ptr<Item> item);
    void ItemRemove(int32_t slot);

    int32_t m_page = 0;
    float m_moved = 0;
};

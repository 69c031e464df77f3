#pragma once
#include "features/bag/item_cell.h"
#include "framework/helpers/helpers.h"

class ScrollView;
class Toggle;

// The bag with its tabs, as it is; other windows borrow it and say what for.
//     <BagGrid name="EquipPanel"/>      m_equipPanel->OnShow(PackageLeftMenu::Menu_Chat);
class characterEquipPanel : public Component {
public:
    void OnShow(PackageLeftMenu type);
    void OnHide();
    void ChooseTab();

    void Started() override;
    void Enabled() override;

    Ref<Toggle> m_AllItemBtn, m_EquipItemBtn, m_MaterialItemBtn;
    Ref<ScrollView> m_ScrollView;
    std::vector<Ref<characterEquipItem>> m_cell;

private:
    void Refresh();
    void ListRef();
    void ItemAdd(std::shared_ptr<Item> item);
    void ItemRemove(int32_t slot);
    void ItemChange(std::shared_ptr<Item> item);
    ItemList Items() const;
};

class UIPackageControl : public UIPanelControl {
public:
    void CloseCallBack();
    Ref<characterEquipPanel> m_equipPanel;
};

// The bag alone, beside the window that wants something out of it.
class UIPackage : public UIPanelBase<UIPackageControl> {
public:
    void ShowPackage(PackageLeftMenu menu);
    bool misJoinDepthManage() const override { return true; }
    void Loaded(bool success, SceneObject* layout) override;
    void Hide() override;

private:
    PackageLeftMenu m_menu = PackageLeftMenu::Menu_Chat;
};

#pragma once
#include "features/compose/equip_compose_manager.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class HotEquipCompose;
class Label;
class Prop;
class RMBEquipCompose;
class ScaleButton;
class Sprite;
class Toggle;

// A tab: one of the recipes' tabs, or that of the premium or the hot pieces.
class EquipComposeTabList : public Component {
public:
    void SetData(ComposeType type, const std::string& caption);

    Ref<Toggle> m_select;
    Ref<Label> m_label;
    ComposeType mType{};
};

// A list of recipes in the current tab.
class EquipComposeShowList : public Component {
public:
    void SetData(const mEquipComposeData& first);

    Ref<Toggle> m_select;
    Ref<Prop> m_cell;
    Ref<Label> m_name;
    mEquipComposeData mdata;  // the first of the list
};

// A recipe for equipment, with what the bag has for it.
class EquipComposeItem : public Component {
public:
    void SetData(const mEquipComposeData& recipe, const ItemList& bag);
    void Compose();

    Ref<Prop> m_product, mNeedEquip, mNeedItem;
    Ref<Label> m_name, mUseMaterials;
    Ref<SceneObject> mUpfight;
    Ref<ScaleButton> mComposeBtn;

private:
    const Equip_composeDef* m_def = nullptr;
    ItemList m_first, m_second;  // of the bag: either material
    int32_t mNeedNum = 0, mNeedItemNum = 0;
};

// Composing: recipes for equipment and for items, premium pieces, hot pieces.
class EquipCompose : public UIPanelControl {
public:
    void Show() override;
    void Frame() override {
        if (m_seen.IsOld()) Refresh();
    }

    void ClickCompose(SceneObject* tab);
    void ShowClick(SceneObject* list);
    void ComposeItem();

    std::vector<Ref<EquipComposeTabList>> mTabList;
    std::vector<Ref<EquipComposeShowList>> mShowList;
    std::vector<Ref<EquipComposeItem>> mComposeImteList;
    Ref<SceneObject> m_lists, m_equipRows, m_itemCompose, m_materials, m_price, m_none;
    Ref<RMBEquipCompose> m_RMBEquipCompose;
    Ref<HotEquipCompose> m_hotEquipCompose;
    Ref<Prop> m_product, m_material;
    Ref<Label> m_productName, m_productNote, m_materialName, m_materialCount, m_costCount;
    Ref<Sprite> m_cost;
    Ref<Button> m_composeBtn;

private:
    void HidePages();
    void SelectTab(EquipComposeTabList& tab);
    void ShowList(const mEquipComposeData& first);
    void SetEquipComposeData(const mEquipComposeData& first);
    void SetItemCompareData(const mEquipComposeData& recipe);
    void Refresh();  // with what the bag holds now

    SeenChanges m_seen;
    const Equip_composeDef* m_item = nullptr;  // the recipe on the page of a single item
};
class UIEquipCompose : public UIWindowBase<EquipCompose> {};

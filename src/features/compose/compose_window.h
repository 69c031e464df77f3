#pragma once
#include "features/compose/equip_compose_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Cost;
class ForgePiece;
class Gain;
class HotEquipCompose;
class ItemSource;
class Label;
class Price;
class Prop;
class RMBEquipCompose;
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

// One of the recipes of a list: what it makes.
class EquipComposeItem : public Component {
public:
    void SetData(const Equip_composeDef& recipe);

    Ref<Prop> m_product;
    Ref<SceneObject> mUpfight;  // better than what the player wears
};

// Composing: recipes for equipment and for items, premium pieces, hot pieces.
class EquipCompose : public FreshWindow {
public:
    void Created() override;
    void Show() override;

    void ClickCompose(SceneObject* tab);
    void ShowClick(SceneObject* list);
    void Compose();

    std::vector<Ref<EquipComposeTabList>> mTabList;
    std::vector<Ref<EquipComposeShowList>> mShowList;
    Ref<SceneObject> m_lists, m_recipe, m_none;
    Ref<RMBEquipCompose> m_RMBEquipCompose;
    Ref<HotEquipCompose> m_hotEquipCompose;
    Ref<ChoiceList> m_choice;  // the recipes of the shown list
    Ref<ForgePiece> m_product;
    Ref<Gain> m_gain;
    Ref<Label> m_note, m_notYet;
    std::vector<Ref<Cost>> m_materials;
    Ref<Price> m_price;
    Ref<Button> m_composeBtn;
    Ref<ItemSource> m_source;  // of the pieces that are missing

private:
    void HidePages();
    void SelectTab(EquipComposeTabList& tab);
    void ShowList(const mEquipComposeData& first);
    void ShowRecipe();        // the chosen one
    void ShowWork(const mEquipComposeData& recipe);
    void Refresh() override;  // with what the bag holds now

    std::vector<mEquipComposeData> m_recipes;
};
class UIEquipCompose : public UIWindowBase<EquipCompose> {};

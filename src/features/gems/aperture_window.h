#pragma once
#include "features/gems/gem_stone_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Figure;
class Gain;
class Label;
class PictureRow;
class Prop;
class Sprite;
class Toggle;

// One aperture in the ring around the body's light.
class XianQiaoItem : public Component {
public:
    void SetData(const GemStoneManager::GemStoneInfo& info);

    int32_t m_number = 0;
    Ref<Sprite> m_icon;
    Ref<Label> m_name;
    Ref<SceneObject> m_lock, m_add, m_dot;
    Ref<Toggle> m_select;
};

// The apertures: a touch on a gem sets it into the chosen one.
class AperturePage : public FreshPage {
public:
    void Enabled() override;
    void OnSlot(SceneObject* slot);
    void OnGem(SceneObject* row);
    void TakeOff();

    std::vector<Ref<XianQiaoItem>> m_slots;
    std::vector<Ref<PictureRow>> m_gems;
    Ref<Figure> m_model;
    Ref<Label> m_name, m_state, m_power, m_target, m_targetNext;
    Ref<Gain> m_gain;
    Ref<SceneObject> m_none;
    Ref<Button> m_takeOff;

private:
    void Refresh() override;
    void ShowSlot(const GemStoneManager::GemStoneInfo& info);
    void ShowTargets();

    int32_t m_slot = 1;
    ItemList m_listed;
};

// Gems of one kind make one of the next.
class ApertureComposePage : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Compose();
    void ComposeKind();
    void ComposeAll();

    Ref<ChoiceList> m_gems;
    Ref<Figure> m_model;
    Ref<Prop> m_source, m_result;
    Ref<Label> m_name, m_count;
    Ref<SceneObject> m_arrow, m_top;

private:
    void Refresh() override;
    std::shared_ptr<Item> Chosen() const;
    std::shared_ptr<Item> GemToWorkOn() const;  // that a button shall compose; else the player is told
    static void Refuse(const Item& gem);
};

// Wears a dot while an aperture can take a gem, or a better one.
class ApertureTab : public FreshPage {
public:
    Ref<SceneObject> m_dot;

private:
    void Refresh() override;
};

class UIGemStone : public UIWindowBase<> {};

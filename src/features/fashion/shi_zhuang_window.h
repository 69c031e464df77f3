#pragma once
#include "features/fashion/shi_zhuang_manager.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Cost;
class Figure;
class Gain;
class Label;
class PlayerModel;
class ScaleButton;
class Slider;
class Sprite;
class Stats;
class TickedItems;
class Toggle;

// A costume in the list.
class ShiZhuangChild : public Component {
public:
    void InitFashionData(const ShiZhuangInfo& costume);

    Ref<Label> m_name;
    Ref<Sprite> m_state;
    std::vector<Ref<Sprite>> m_star;
    Ref<SceneObject> m_reminder;
};

// What fully starred costumes no longer need, to be taken apart for essence.
class ShiZhuangReslove : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;
    void SelectAllBtnClick();
    void Reslove();
    void Close() { Object().SetActive(false); }

    Ref<TickedItems> m_items;
    Ref<Toggle> m_all;
    Ref<Label> m_yield;
    Ref<Button> m_resloveBtn;

private:
    void ShowResloveItem();
    void ShowResloveGetPrime();

    SeenChanges m_seen;
};

// The costumes of one kind: the chosen one on the figure, what its next star takes and adds, and the level of the whole
// kind.
class ShiZhuang : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;

    void OnKind(SceneObject* tab);
    void OnStar();
    void OnWear();
    void OnLevel();
    void ShowTotals();
    void OpenReslove();
    void ShowRules();

    std::vector<Ref<Toggle>> m_kinds;  // by ShiZhuang_Type, from 1
    Ref<ChoiceList> m_costumes;
    Ref<PlayerModel> m_player;
    Ref<Figure> m_thing;  // a weapon or a ring
    Ref<SceneObject> m_detail, m_totals, m_levelDot, m_reslove;
    Ref<Stats> m_sum;
    std::vector<Ref<Sprite>> m_lit;  // the chosen one's stars
    Ref<Gain> m_gain;
    Ref<Cost> m_cost;
    Ref<Label> m_name, m_full, m_prime, m_level, m_bonus, m_exp, m_sumTitle, m_levelText;
    Ref<Slider> m_bar;
    Ref<ScaleButton> m_starBtn, m_levelBtn;
    Ref<Button> m_starButton, m_wearBtn;

private:
    void Refresh();
    void Select(ShiZhuang_Type type);
    void ShowCostume(const ShiZhuangInfo& costume);
    void ShowLevel();
    const ShiZhuangInfo* Chosen() const;

    ShiZhuang_Type m_type = ShiZhuang_Type::Equip;
    SeenChanges m_seen;
};

class UIShiZhuang : public UIWindowBase<ShiZhuang> {};

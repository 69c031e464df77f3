#pragma once
#include "features/escort/carriage_manager.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Figure;
class Label;
class Price;
class Prop;
class Toggle;

// One of the two carriages in the list.
class CarriageKind : public Component {
public:
    int32_t m_kind = 0;  // a yabiao_Type
    Ref<Toggle> m_select;
    Ref<Label> m_cost;
};

// Where an escort begins: which carriage, what it costs and brings, and how many there are left today.
class Carriage : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;
    void SetCommand(const std::string& command) override;  // "0" the plain one, "1" the noble one

    void OnKind(SceneObject* row);
    void OnEscort();
    void OnRules();

    std::vector<Ref<CarriageKind>> m_kinds;
    Ref<Figure> m_figure;
    Ref<Label> m_kindName, m_leftCount, m_desc, m_ratio;
    Ref<Price> m_price;
    std::vector<Ref<Prop>> m_rewards;

private:
    void Redraw();
    void SetTimes(int32_t times);
    void SetSelectCarriage(yabiao_Type type);

    SeenChanges m_seen;
    int32_t m_times = 1;  // the rewards that are shown
};

class UICarriage : public UIWindowBase<Carriage> {};

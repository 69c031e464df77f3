#pragma once
#include "ui/ui_panel.h"

class Label;
class Prop;
struct Kilo_towerDef;

// A floor that was cleared in passing, and what it gave.
class Sweeps : public Component {
public:
    void Set(const Kilo_towerDef& floor);

    Ref<Label> m_name;
    std::vector<Ref<Prop>> m_props;
};

// The floors of a sweep, one after the other; the last ones stay.
class PurgatorySweeps : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;
    void ButtonOnClick() { Close(); }

    std::vector<Ref<Sweeps>> m_rows;

private:
    std::size_t m_shown = 0;
    float m_next = 0;  // seconds
};
class UIPurgatorySweeps : public UIWindowBase<PurgatorySweeps> {};

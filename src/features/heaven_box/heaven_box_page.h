#pragma once
#include "framework/time/date_time.h"
#include "ui/fresh_page.h"

class Figure;
class Label;
class ScaleButton;
class Sprite;

// A line of the records.
class HeavenBoxRecord : public Component {
public:
    Ref<Label> m_rank, m_name, m_items;
};

// The heaven box: after the day's trial it opens for a key, or for ingots, which cost more each time.
class FaBaoHeavenBox : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;
    void OnClickOpenBox();

    Ref<Label> mlabelActivityTime, mlabelUseItem, mLabelOpen;
    Ref<ScaleButton> mBtnOpen;
    Ref<Figure> manim;
    std::vector<Ref<HeavenBoxRecord>> m_records;
    Ref<HeavenBoxRecord> m_own;

private:
    void Refresh() override;
    void ShowRecord();
    void BoxCame(SceneObject* box);
    void BoxTells(std::string what);  // a step of its opening

    bool m_isOpen = false;
};

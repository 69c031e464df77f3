#pragma once
#include "features/wings/wing_info.h"
#include "ui/fresh_page.h"

class Button;
class ChoiceList;
class EuqipSourceAttributePanel;
class Prop;
class Sprite;
class Stats;
struct WingView;

class WingViewListItem : public Component {
public:
    void InitData(const WingView& view);

    Ref<Prop> m_cell;
    Ref<Label> m_name;
    Ref<Sprite> m_state;
};

// The looks of the player's career: what the chosen one adds, what all of his own add together, and how to come by one
// that he lacks.
class UIWingViewControl : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void OnOperationClick();

    Ref<ChoiceList> m_views;
    Ref<UIWingInfo> m_wing;
    Ref<Stats> m_values, m_sum;
    Ref<SceneObject> m_noSum;
    Ref<Button> m_operation;
    Ref<EuqipSourceAttributePanel> m_sources;

private:
    void Refresh() override;
    const WingView* Chosen() const;
};

// In the character window: the wing that the player has, and the way to its own window.
class characterWingPanel : public FreshPage {
public:
    void Open();

    Ref<UIWingInfo> m_wing;
    Ref<Sprite> m_rank;
    Ref<Stats> m_values;
    Ref<SceneObject> m_content, m_none;

private:
    void Refresh() override;
};

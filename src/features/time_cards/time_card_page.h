/*
 * Declares the view of one time card and the panel that lines such views up, one for each card of
 * its record.
 */
#pragma once
#include "features/activities/activity_panel_base.h"
#include "features/time_cards/time_card_activity.h"

class Button;

class TimeCardView : public Component {
public:
    void Show(const PointCardActivityDataBase::TimeCard& card);
    void ButtonOnClick();

    Ref<Label> m_name, m_price, m_number1, m_number2, m_days;
    Ref<Button> m_button;
    Ref<SceneObject> m_dot;

private:
    // Both are set by Show and decide what ButtonOnClick does.
    int32_t m_type = 0;
    bool m_isBuy = false;
};

// The cards side by side.
class PointCardActivityPanel : public ActivityPanelBase {
public:
    void Refresh() override;

    std::vector<Ref<TimeCardView>> m_cards;
};

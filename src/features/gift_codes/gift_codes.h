#pragma once
#include "features/activities/activity_panel_base.h"

class InputField;

// A code from outside the game; what it brings comes by mail.
class CDKeyActivityPanel : public ActivityPanelBase {
public:
    void Refresh() override;
    void ButtonOnClick();

    Ref<Label> m_details;
    Ref<InputField> m_input;
};

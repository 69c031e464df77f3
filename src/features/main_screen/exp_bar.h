#pragma once
#include "platform/objects/component.h"

class Label;
class Slider;

// The player's experience, along the screen's lower edge. Gains are told, also over several levels.
class MinExp : public Component {
public:
    void Started() override;

    Ref<Slider> m_exp;
    Ref<Label> m_value;

private:
    void SetMax(int64_t most);
    void SetExp(int64_t value);
    void Show();
    int64_t LevelChange(int64_t value) const;  // below 0 for a loss

    int64_t m_MaxExpValue = 0, m_CurrentExpValue = 0;
    int64_t m_totalExpValue = 0, lastExp = 0;  // what lacked and what there was when the level changed
    bool m_hasChangedLevel = false;
};

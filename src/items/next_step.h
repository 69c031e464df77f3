#pragma once
#include "config/attributes.h"
#include "items/step_cost.h"
#include "platform/objects/component.h"

class Cost;
class Gain;

// The part NextStep, at the right of whatever grows: what it is worth now and after the next step, and what that takes.
class NextStep : public Component {
public:
    void Show(const AttributeValues& now, const AttributeValues* next, const StepCost& cost);  // null: nothing follows
    void ShowCost(const StepCost& cost, bool isEnd);

    Ref<Gain> m_gain;
    std::vector<Ref<Cost>> m_costs;
    Ref<SceneObject> m_price, m_end;
};

#pragma once
#include "config/appearance_tables.h"
#include "items/attribute_lines.h"
#include "items/step_cost.h"
#include "platform/objects/component.h"

class Label;
class PlayerModel;

// The part WingStage: a wing on somebody's back, with its name and its step.
class UIWingInfo : public Component {
public:
    void SetWing(const WingDef& def);
    void SetView(const Wing_viewDef& def);  // a look that any wing can take

    Ref<PlayerModel> m_mesh;
    Ref<Label> m_name, m_level;
};

namespace Wings {
const WingDef* Own();                                // null without one
std::vector<const WingDef*> LineOf(int32_t career);  // all steps, from the first
std::string LevelText(const WingDef& def);           // "三阶 1级"
AttributeLines::List LinesOf(const WingDef& def);    // what its record chooses to show
StepCost CostOf(const WingDef& def);                 // of one training
}  // namespace Wings

#pragma once
#include "platform/objects/component.h"
#include "ui/prop_data.h"

class Button;
class Label;
class Prop;
class Slider;

// The part GoalRow: something to reach, how far it is and what it brings. Its button takes the rewards, or leads to
// where the rest is done.
//     Helpers::ShowRows(m_goals, goals, [this](GoalRow& row, const Goal& goal) {
//         row.Show(goal.text, goal.count, goal.most, goal.rewards, goal.state);
//         row.onClick = {this, [this, id = goal.id] { Reach(id); }};
//     });
class GoalRow : public Component {
public:
    enum class State : int8_t { Open, Reached, Taken };
    void Show(const std::string& text, int64_t count, int64_t most, const PropList& awards, State state);
    void SetNote(const std::string& note);  // in place of how far it is
    void OnClick() { onClick(); }

    Callback<void()> onClick;  // taking or going, as the state says

    Ref<Label> m_text, m_count, m_note;
    Ref<Slider> m_progress;
    std::vector<Ref<Prop>> m_awards;
    Ref<Button> m_take, m_go;
    Ref<SceneObject> m_taken;
};

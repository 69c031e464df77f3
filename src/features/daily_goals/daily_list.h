#pragma once
#include "platform/objects/component.h"

class GoalRow;
class Label;
class ScaleButton;
class SceneObject;
class Sprite;
struct DailyInfoData;

// One of the day's goals with its points, and the way there.
class UIDailyNode : public Component {
public:
    void Set(const DailyInfoData& goal, bool countsRounds);
    void Click();

    Ref<GoalRow> m_row;
    Ref<ScaleButton> m_goLook;  // off while its feature is locked; then a touch says so
    Ref<Sprite> m_head;
    Ref<Label> m_liveness, m_time;   // when it can be done, in place of the button
    Ref<SceneObject> m_done, m_dot;  // what is done can still be visited

private:
    int32_t m_id = 0;
};

// The list of them, in any window: what is done stands last.
class UIDailyList : public Component {
public:
    void Created() override;
    void Enabled() override { Refresh(); }
    void Frame() override;  // goals have hours

    std::vector<Ref<UIDailyNode>> m_goals;
    bool m_countsRounds = false;  // else what has to be done in each

private:
    void Refresh();

    int64_t m_minute = 0;  // in which it was filled
};

// Leads to what has to be done for a goal; false where the player can't go.
bool GoToGoal(const DailyInfoData& goal);

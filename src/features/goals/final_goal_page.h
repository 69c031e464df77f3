#pragma once
#include "features/goals/final_goal.h"
#include "features/open_server/open_server_page.h"

class ActivityHead;
class Button;
class Figure;
class Label;
class PlayerModel;
class Prop;

// The goal of these days: what it brings, how far the player is, and the way to where it is reached.
class FinalGoal : public OpenServerActivity {
public:
    void Created() override;
    void Open(OpenServerActivity_Type type) override;
    void Act();

    Ref<ActivityHead> m_head;
    Ref<Figure> m_thing, m_wings;
    Ref<PlayerModel> m_hero;
    Ref<Label> m_condition, m_fight, m_award;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Button> m_btn;
    Ref<SceneObject> m_taken;

protected:
    void Refresh() override;

private:
    FinalGoalMgr::FinalOrMerge Series() const;
    void ShowModel(const FinalGoalInfo& goal);
    static void GoToFinish(const FinalGoalInfo& goal);

    int32_t m_shown = 0;  // the goal
};

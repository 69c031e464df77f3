#pragma once
#include "features/tasks/task.h"
#include "net/pending_requests.h"
#include "platform/objects/component.h"

class Button;
class Label;
class Prop;
class ScrollView;
class Slider;
class Toggle;
struct GuildTaskRewardDef;

// One of the guild's tasks in the list.
class GuildTaskNode : public Component {
public:
    void Show(const Task& task, bool isChosen);

    Ref<Label> m_taskName, m_taskLab, m_finishOrNot, m_reward;
    Ref<Toggle> m_select;
    int32_t m_task = 0;
};

// So many members must finish their tasks for this reward, which a touch shows.
class GuildTaskStep : public Component {
public:
    void Show(const GuildTaskRewardDef& def, bool isReached);

    Ref<Label> m_number, m_persent;
    Ref<SceneObject> m_reached;
    int32_t m_row = 0;
};

// Today's tasks of the guild, and how far all its members are together.
class GuildTask : public Component {
public:
    void Created() override;
    void Enabled() override;

    void Choose(SceneObject* row);
    void ViewReward(SceneObject* step);  // until it is touched again
    void AutoRouteOnClick();
    void GuildTaskFinish();
    void RMBFinish();

    std::vector<Ref<GuildTaskNode>> m_tasks;
    std::vector<Ref<GuildTaskStep>> m_steps;
    std::vector<Ref<Prop>> m_awards, m_stepAwards;
    Ref<Label> m_name, m_description, m_progress, m_state, m_minGot, m_rewardLabel, m_joinPerson, m_sliderEnd;
    Ref<Slider> m_slider;
    Ref<ScrollView> m_list;
    Ref<Button> m_gotoBtn, m_handInBtn, m_finishBtn;
    Ref<SceneObject> m_none, m_detail, m_buttons;

private:
    void OnShow();
    void Refresh();
    void UpdateGuildTaskNum();
    void TaskChanged(std::shared_ptr<Task>) { OnShow(); }
    void ListChanged(int32_t) { OnShow(); }
    void AskToPay(const std::shared_ptr<Task>& task);
    void RevealSelected();
    void TaskFinishRefresh();
    void ShowStep(const GuildTaskRewardDef& def);
    std::shared_ptr<Task> Selected() const;

    struct Payment {
        int32_t task, price;
        PendingTime asked;
    };
    int32_t m_selected = 0;
    int32_t m_viewed = 0;           // the reward that he looks at; 0: what all have reached
    std::optional<Payment> m_paid;  // that shall finish a task
};

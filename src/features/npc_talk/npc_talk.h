#pragma once
#include "features/npc_talk/talk_choice.h"
#include "features/tasks/task.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Prop;
class Speaker;
enum class NpcServices_Type : int32_t;
struct NpcDef;

// The talk with one of the people: greeting, tasks, services.
class NpcTalk : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void FixedStep() override;

    void Agree();  // accepts the task, or hands it in
    void Leave();

    Ref<Speaker> m_speaker;
    Ref<Label> m_talk, m_time;
    Ref<Button> m_agree;
    Ref<SceneObject> m_task;
    std::vector<Ref<Prop>> m_award;
    std::vector<Ref<TalkChoice>> m_choices;

private:
    void Greet();
    void ShowTask(std::shared_ptr<Task> task);
    void ShowChoices(std::vector<TalkAnswer> choices);
    void AddServices(std::vector<TalkAnswer>& choices);
    void AddSpecial(std::vector<TalkAnswer>& choices);
    void Serve(NpcServices_Type service);
    void ShowDestinations();
    void GoTo(int32_t npcId);
    void GoOn();
    void TaskListChange(int32_t task);
    void TaskBegan(std::shared_ptr<Task> task);
    void CountDown();

    const NpcDef* m_npc = nullptr;
    std::shared_ptr<Task> m_data;
    float m_left = 0;  // seconds until the task is agreed to by itself
};

class UINpcTalk : public UIWindowBase<NpcTalk> {};

#pragma once
#include "features/tasks/task.h"
#include "ui/ui_panel.h"

class Button;
class Figure;
class Label;
class Prop;
class Sprite;
enum class NpcServices_Type : int32_t;
struct NpcDef;

// Something to say to somebody, or to ask for.
class TalkChoice : public Component {
public:
    Ref<Sprite> m_icon;
    Ref<Label> m_text, m_note;
    Callback<void()> action;

    void Choose();
};

// The talk with one of the people: greeting, tasks, services.
class NpcTalk : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void FixedStep() override;

    void Agree();  // accepts the task, or hands it in

    Ref<Label> m_name, m_talk, m_time;
    Ref<Button> m_agree;
    Ref<Figure> m_portrait;
    Ref<SceneObject> m_task;
    std::vector<Ref<Prop>> m_award;
    std::vector<Ref<TalkChoice>> m_choices;

private:
    struct Choice {
        std::string icon, text, note;
        Callback<void()> action;
    };
    void Greet();
    void ShowTask(std::shared_ptr<Task> task);
    void ShowChoices(std::vector<Choice> choices);
    void AddServices(std::vector<Choice>& choices);
    void AddSpecial(std::vector<Choice>& choices);
    void Serve(NpcServices_Type service);
    void ShowDestinations();
    void GoTo(int32_t npcId);
    void GoOn();
    void TaskBegan(std::shared_ptr<Task>) { Close(); }

    const NpcDef* m_npc = nullptr;
    std::shared_ptr<Task> m_data;
    float m_left = 0;  // seconds until the task is agreed to by itself
};

class UINpcTalk : public UIWindowBase<NpcTalk> {};

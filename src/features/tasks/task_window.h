#pragma once
#include "features/tasks/task.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Figure;
class Label;
class Prop;
class Slider;
class Sprite;
class TextureWidget;
class Toggle;

// A task in the list.
class NewTaskItem : public Component {
public:
    void Init(const std::shared_ptr<Task>& task);
    const std::shared_ptr<Task>& Data() const { return m_data; }

    Ref<Sprite> m_head;
    Ref<Label> m_taskItemName, m_taskItemTarget;
    Ref<SceneObject> m_objFinish;
    Ref<Toggle> m_select;

private:
    std::shared_ptr<Task> m_data;
};

// The player's tasks: what each asks for and gives, going on with it and giving it up.
class TaskPanel : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void SetCommand(const std::string& command) override;  // the kind to open with, a Task_Type

    void OnSelect(SceneObject* row);
    void Go();  // on with it, or the daily one is handed in
    void OneKeyFinish();
    void GiveUp();
    void Explain();

    std::vector<Ref<NewTaskItem>> m_tasks;
    std::vector<Ref<Prop>> m_rewards;
    Ref<SceneObject> m_detail, m_none, m_ruleBtn, m_oneKeyFinishBtn, m_giveUpButton;
    Ref<TextureWidget> m_view;
    Ref<Figure> m_figure;
    Ref<Label> m_name, m_who, m_kind, m_description, m_target, m_des, m_giver, m_taker;
    Ref<Slider> m_progress;
    Ref<Button> m_goButton;

private:
    void TaskListChange(int32_t) { Later(); }
    void TargetNumberChange(std::shared_ptr<Task>) { Later(); }
    void Refresh() override;
    void Select(const std::shared_ptr<Task>& task);
    void ShowProgress();
    void ShowWhom();

    std::shared_ptr<Task> m_data;
    int32_t m_turns = 0;  // to another task by itself: the button leads elsewhere then
};
class UITask : public UIWindowBase<TaskPanel> {};

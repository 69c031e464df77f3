#pragma once
#include "features/tasks/task.h"

class Label;
class Prop;
class SceneObject;
class Slide;
class Toggle;
class TeamMemberInfo;
class Widget;
struct GuidegoalDef;
enum class NpcServices_Type : int32_t;

// A row of the tracker: a task with its goal. A touch goes on with it.
class MainTaskItem : public Component {
public:
    void Init(const std::shared_ptr<Task>& task);
    void Init(NpcServices_Type dungeon);  // that can be entered; the one who leads there offers this
    void Init(const GuidegoalDef& goal);  // once all is done: what else there is
    void ButtonOnClick();
    const std::shared_ptr<Task>& Data() const { return m_data; }

    Ref<Label> m_taskName, m_target, m_sign;
    Ref<Widget> m_now;  // the one that the player is at

private:
    void Fill(const std::string& name, const std::string& target, const std::string& number, const std::string& sign);
    std::string TargetOf(const Task& task) const;

    std::shared_ptr<Task> m_data;
    NpcServices_Type m_dungeon{};
    int32_t m_goal = 0;
};

// What the player can work on now, the story first.
class MissionInterFace : public Component {
public:
    void Created() override;
    void Started() override { Refresh(0); }

    std::vector<Ref<MainTaskItem>> m_list;

private:
    void Refresh(int32_t taskId);
    void RefreshAll() { Refresh(0); }
    void TargetNumberChange(std::shared_ptr<Task> task);
    void Select(int32_t taskId);

    int32_t m_selected = 0;
};

// The frame at the left edge: tasks, the team, or the goal of the map. It slides away and back.
class MinMissionParty : public Component {
public:
    void Created() override;
    void OpenBtnCallBackHandler();
    void TeamOnClick();  // another touch on the chosen side opens the team's window
    void TeamOnChange();
    void Target();  // the map has a goal of its own
    void CloseTarget();

    Ref<Slide> m_frame;
    Ref<SceneObject> m_arrow, m_target;
    Ref<Toggle> m_taskButton, m_teamButton, m_targetButton;

private:
    void MissionPartyOpen();
    void OnTeamInfo(const OrderedMap<int64_t, std::shared_ptr<TeamMemberInfo>>& members, int64_t leaderId);

    bool m_isTeamNew = false;  // chosen by the touch that is told next
};

#pragma once
#include "features/team/team_manager.h"
#include "platform/objects/scene_object.h"

class Label;
class Slider;
class Sprite;

// A member of the team at the screen's edge. A touch opens the team's window, the button at its end a small menu.
class TeamInterFaceNode : public Component {
public:
    void Init(const TeamMemberInfo& member);
    void OnClickMyTeam();
    void Click();

    Ref<Label> m_name, m_lv, m_hp;
    Ref<Slider> m_spriteHP;
    Ref<Sprite> m_head;
    Ref<SceneObject> m_captain, m_menu;

private:
    int64_t m_id = 0;
};

// The team, its leader first; without one the ways to get into one.
class TeamInterFace : public Component {
public:
    void Created() override;
    void Enabled() override;
    void CreateTeam();
    void OnClickNearTeam();

    std::vector<Ref<TeamInterFaceNode>> m_node;
    Ref<SceneObject> m_list, m_noneMebmer;

private:
    void SetInfo(const TeamManager::Members& members, int64_t leaderId);
};

#pragma once
#include "features/team/team_manager.h"
#include "platform/objects/scene_object.h"

class Label;
class PlayerModel;

// A place in the team: who has it, or that it is free. A touch offers what can be done with him.
class TeamMemberElement : public Component {
public:
    void SetUI(const std::shared_ptr<TeamMemberInfo>& info);  // null: nobody
    void showButtonlist();
    void Kick();
    void Invite();

    Ref<SceneObject> m_member, m_tishi, m_captain, m_btnOut, m_btnAdd;
    Ref<PlayerModel> m_model;
    Ref<Label> m_name, m_level, m_fight;

private:
    std::shared_ptr<TeamMemberInfo> m_info;
};

// The team's members side by side, the leader first; or the player alone.
class UIMyTeam : public Component {
public:
    void Created() override;
    void Enabled() override { RefreshTeamInfo(); }

    std::vector<Ref<TeamMemberElement>> m_cards;
    Ref<SceneObject> m_haveTeam, m_noTeam;
    Ref<PlayerModel> m_self;

private:
    void RefreshTeamInfo();
};

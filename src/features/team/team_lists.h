#pragma once
#include "features/team/team_manager.h"
#include "platform/objects/scene_object.h"

class ScaleButton;
class Label;
class Toggle;

// Another team. Its button rests a moment after each touch.
class UIOtherTeamNode : public Component {
public:
    void Init(const TeamInfo& team, bool saysSo);  // when it asks; a refusal comes without a word
    void Join();

    Ref<Label> m_leaderName, m_memberCount;
    Ref<ScaleButton> m_joinBtn;

private:
    void Rest(bool rests);
    bool IsFull() const { return m_size >= TeamManager::kMost; }

    int64_t m_teamId = 0;
    int32_t m_size = 0;
    bool m_saysSo = false;
};

// The teams nearby, or all there are, the oldest first.
class UITeamList : public Component {
public:
    void Created() override;
    void Enabled() override;

    bool m_isAll = false;
    std::vector<Ref<UIOtherTeamNode>> m_teams;
    Ref<Label> m_tips;

private:
    void ShowTeams(const std::vector<TeamInfo>& teams);
};

// One thing that a team can be formed for.
class UITeamTargetNode : public Component {
public:
    Ref<Label> m_name;
    Ref<Toggle> m_select;
    int32_t m_targetID = 0;
};

// What the team is formed for. A second touch takes the choice back.
class UITeamTargetList : public Component {
public:
    void Enabled() override;
    void KindOnClick(SceneObject* kind);
    void TargetOnClick(SceneObject* row);

    std::vector<Ref<Toggle>> m_kinds;
    std::vector<Ref<UITeamTargetNode>> m_targets;

private:
    void ShowTeamTargetList(int32_t kind);
    int32_t m_kind = 0;
};

#pragma once
#include "features/team/team_manager.h"
#include "platform/objects/scene_object.h"

class Label;
enum class Friend_Option_Type : int32_t;

// A player who could join the team, or who wants to.
class UIOtherPlayerNode : public Component {
public:
    struct Player {
        int64_t id = 0;
        std::string name;
        int32_t level = 0, fight = 0, career = 0;
        bool isHaveTeam = false;
    };
    void Init(const Player& player);
    int64_t Id() const { return m_id; }

    Ref<Label> m_name, m_level, m_combat, m_career;
    Ref<SceneObject> m_choice, m_notAddLab;

private:
    int64_t m_id = 0;
};

// Whom the player can invite: who is nearby, his friends, or his guild.
class UIInvitationTeam : public Component {
public:
    void Created() override;
    void ShowSource(TeamPage source);
    void OnInvite(SceneObject* button);

    std::vector<Ref<UIOtherPlayerNode>> m_players;
    Ref<Label> m_tips;

private:
    void Fill();
    void FriendsChanged(Friend_Option_Type) { Fill(); }
    void FriendChanged(Friend_Option_Type, int64_t) { Fill(); }

    TeamPage m_source = TeamPage::NearPlayer;
};

// Who wants to join the player's team, the latest first.
class UITeamRequestList : public Component {
public:
    void Created() override;
    void Enabled() override { Fill(); }
    void Accept(SceneObject* button) { Answer(button, true); }
    void Refuse(SceneObject* button) { Answer(button, false); }

    std::vector<Ref<UIOtherPlayerNode>> m_players;
    Ref<Label> m_tips;

private:
    void Fill();
    void Answer(SceneObject* button, bool agrees);
};

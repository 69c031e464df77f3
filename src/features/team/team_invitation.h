#pragma once
#include "features/team/team_manager.h"
#include "platform/objects/scene_object.h"
#include "ui/fresh_page.h"

class ChoiceList;
class ChosenPlayer;
class Label;
class PlayerFace;
struct FriendData;
enum class Friend_Option_Type : int32_t;

// A player who could join the team, or who wants to.
class UIOtherPlayerNode : public Component {
public:
    void Init(const FriendData& player);
    int64_t Id() const { return m_id; }

    Ref<PlayerFace> m_face;
    Ref<SceneObject> m_choice, m_notAddLab;

private:
    int64_t m_id = 0;
};

// Whom the player can invite: who is nearby, his friends, or his guild. The chosen one stands beside the list.
class UIInvitationTeam : public Fresh<Component> {
public:
    void Created() override;
    void ShowSource(TeamPage source);
    void OnInvite(SceneObject* button);

    Ref<ChoiceList> m_players;
    Ref<ChosenPlayer> m_chosen;

private:
    void Refresh() override;
    void ShowChosen();
    void FriendsChanged(Friend_Option_Type) { Later(); }
    void FriendChanged(Friend_Option_Type, int64_t) { Later(); }
    std::vector<FriendData> Listed() const;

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

#pragma once
#include "features/friends/friend_manager.h"
#include "features/friends/social_window.h"
#include "framework/time/time_task.h"
#include "ui/fresh_page.h"

class Button;
class InputField;
class Label;
class ChosenPlayer;
class PlayerFace;

// Another player in a list, with what can be done about him there.
class FriendItem : public Component {
public:
    void Init(Friend_Option_Type tab, const FriendData& data);
    int64_t PlayerId() const { return m_id; }

    void SeeOnClick();
    void PrivateChatOnClick();
    void AgreeOnClick();
    void RefuseOnClick();
    void OnRevengeClick();

    Ref<PlayerFace> m_face;
    Ref<Label> m_online;
    Ref<SceneObject> m_chat, m_agree, m_refuse, m_revenge;
    Ref<Toggle> m_select;

private:
    int64_t m_id = 0;
    std::string m_player;
};

// Asks for the name of a new friend.
class AddFriend : public Component {
public:
    void Open();
    void CancelOnClick();
    void NameChange();
    void SureOnClick();

    Ref<InputField> m_input;
};

// Friends, applications, people around and enemies: one list at a time, and the chosen one in person.
class Friend : public Fresh<PanelBase> {
public:
    void Created() override;
    void Destroyed() override;
    void Show() override;
    void Hide() override;

    void OptionOnClick(SceneObject* tab);
    void ItemOnClick(SceneObject* item);
    void AgreeOnClick();
    void RefuseOnClick();
    void RefreshOnClick();

    std::vector<Ref<Toggle>> m_options;
    std::vector<Ref<FriendItem>> m_items;
    Ref<Label> m_countCaption, m_count, m_none;
    Ref<ChosenPlayer> m_person;
    Ref<SceneObject> m_addFriend;  // the button
    Ref<AddFriend> m_newFriend;
    Ref<Button> m_agreeAll, m_refuseAll, m_refresh;

private:
    void FriendOptionOnClick(Friend_Option_Type option);
    void Refresh() override;
    void ListChanged(Friend_Option_Type option);
    void UpdateFriend(Friend_Option_Type option, int64_t playerId);
    void Select(int64_t playerId);
    void FriendOperation(const FriendData& data, const SceneObject& beside);
    void RespondAll(bool agrees);
    void UpdateRefreshBtn();

    Friend_Option_Type m_option{};
    int64_t m_selected = 0;
    TimeTaskManager::Task m_refreshCount;
    int32_t m_leftSec = 0;  // until the player may look around again
};

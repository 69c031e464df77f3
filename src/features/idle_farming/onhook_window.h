#pragma once
#include "features/idle_farming/onhook_data.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class PlayerModel;
class Prop;
class Sprite;
class Toggle;

// A place to rest, with what it brings and how strong one must be for it.
class OnhookLvInfo : public Component {
public:
    void Set(const OfflineExpDef& level, bool isRunning);

    Ref<Label> m_name, m_rewardsTipsLabel_1, m_rewardsTipsLabel_2, m_condition, m_ZhanliFont, m_TipsLabel;
    Ref<Toggle> m_select;
    int32_t m_level = 0;
};

// A book that raises the experience: one of the player's, or one that he could buy.
class ExpBookNode : public Component {
public:
    void SetNode(const std::shared_ptr<Item>& item);
    void OnClickBtn();

    Ref<Prop> m_icon;
    Ref<Label> m_name, m_num, m_des;
    Ref<Sprite> m_consumeIcon;
    Ref<Button> m_quickUseButton;

private:
    static void Use(int64_t id);

    std::shared_ptr<Item> m_info;
};

class OnhookEarning : public Component {
public:
    Ref<Sprite> m_sprite;
    Ref<Label> m_number;
};

// Where the player rests, for how long by now, and what it has brought.
class UIOnhookRewardWindow : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;

    void OnLevel(SceneObject* row);
    void OnButton();
    void OnClose();
    void OnRules();

    std::vector<Ref<OnhookLvInfo>> m_levels;
    std::vector<Ref<OnhookEarning>> m_earnings;
    std::vector<Ref<ExpBookNode>> m_books;
    Ref<PlayerModel> m_hero;
    Ref<Button> m_button;
    Ref<Label> m_time, m_tipsVIP, m_tips, m_buff, m_hint;

private:
    void Refresh();
    void SetData();
    void ShowBooks();
    void ShowTime();
    void Choose(int32_t level);
    void CollectAndClose();
    static void GoToSafety();

    SeenChanges m_seen;
    int32_t m_shownTime = -1;
};

class UIOnhookReward : public UIWindowBase<UIOnhookRewardWindow> {};

#pragma once
#include "features/siege/new_bastion.h"
#include "ui/ui_panel.h"

class Label;
class Prop;

// One of the five castellans, in person.
class NewBastionModelInfo : public Component {
public:
    void Set(const HostInfo* host);  // none: the place is vacant

    Ref<Label> m_hostName;
    Ref<SceneObject> m_none;
    Ref<PlayerModel> m_model;
};

class ApplyItem : public Component {
public:
    Ref<Label> m_rank, m_name, m_leader, m_applyCount;
};
class BastionRewardItem : public Component {
public:
    std::vector<Ref<Prop>> m_props;
};

// Who holds the royal city, who wants it, and the way into the siege.
class NewBastion : public UIPanelControl {
public:
    void Created() override;
    void Show() override;

    void OnRule();
    void OnHistory();
    void OnReward();
    void CloseBoards();
    void OnApply() { NewBastionManager::Apply(); }
    void OnEnter();

    std::vector<Ref<NewBastionModelInfo>> m_playerList;
    std::vector<Ref<ApplyItem>> m_applyItemList;
    std::vector<Ref<BastionRewardItem>> m_rewardItemList;
    Ref<Label> m_activityTime, m_zhanLingLeague, m_zhanlingDay, m_historyContent;
    Ref<SceneObject> m_historyObj, m_rewardPreviewObj, m_nobody;

private:
    void ShowApplyList();
    void ShowTimes(const std::string& left);
    void ShowHistory();
};
class UINewBastion : public UIWindowBase<NewBastion> {};

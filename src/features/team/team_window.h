#pragma once
#include "features/team/team_manager.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class ScaleButton;
class Toggle;

// The player's team, other teams and whom he can invite, a page each. What can be done stands below all of them.
class TeamController : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;

    void PageOnClick(SceneObject* tab);
    void SelectPage(TeamPage page);

    void OnClickToggle(SceneObject* toggle);
    void CreateTeamCallBack();
    void OneKeyJoinCallBack();
    void OutCallBack();
    void ShowRecruitChannelListCallBack();
    void OpenRequestList();
    void CloseRequestList();
    void OpenTeamTargetList();
    void CloseTeamTargetListCallBack();

    std::vector<Ref<Toggle>> m_pages, m_settings;
    Ref<SceneObject> m_myTeam, m_nearTeam, m_quickTeam, m_invitationTeam, m_requestList, m_targetList;
    Ref<SceneObject> m_inTeam, m_inNoTeam, m_requestDot;
    Ref<Label> m_title, m_targetName;
    Ref<Button> m_target, m_requestBtn;
    Ref<ScaleButton> m_onKeyJoin;

private:
    void RequestListCallBack();
    void ShowMyTeam();
    void ShowPage(TeamPage page);
    void Refresh();
    void ShowSettings();
    void ShowWait();
    void AskForAutoTeam();

    TeamPage m_page{};
    std::size_t m_lastSetting = std::string::npos;
    int32_t m_count = 0;       // how often it was touched again, in a row
    double m_joinsAgain = -1;  // Clock::RealTime; below 0 while nothing has been asked
};

class UITeam : public UIWindowBase<TeamController> {
public:
    static void Open(TeamPage page);
};

#pragma once
#include "features/login/login_road_panel.h"
#include "features/login/server_data.h"
#include "framework/time/time_task.h"

class Button;
class Label;
class Sprite;
class Toggle;

// After the log-in: the server to enter, and the ways back and to others.
class RecentServer : public UIPanelControl {
public:
    Ref<Label> m_name, m_serverStateLabel, m_NewServerLabel;
    Ref<SceneObject> m_note, m_NewServerHint, m_burstParticle;
    float m_scaleDelay = 1, m_noticeDelay = 1;  // seconds: before the burst, and from there to the announcement

    void Created() override;
    void Enabled() override;

    void BackOnClick();
    void NoticeOnClick();
    void ChangeOnClick();
    void EnterGameOnClick();

private:
    void Init();
    void ShowNewServerHint();
    void SetDisableHint();
    void Connect();
    void EnterGameInvoke();
    Routine PlayLoginAnimation();

    TimeTaskManager::Task disableTask;
};
class UIRecentServer : public LoginRoadPanel<RecentServer> {
public:
    UIRecentServer() : LoginRoadPanel(LoginBroadcast::RecentServer_Init) {}
};

// An area in the list at the left.
class ServerAreaItem : public Component {
public:
    Ref<Label> m_name;
    ServerDataManager::Servers data;
    void Init(const std::string& name, const ServerDataManager::Servers& servers);
    void ButtonOnClick();
};

// A server: its name, the account's role there and how it is doing.
class ServerItem : public Component {
public:
    Ref<Label> m_name, m_level, m_code;
    Ref<Sprite> m_state;
    Ref<SceneObject> m_Select;
    ServerDataManager::Server data;
    void Init(ServerDataManager::Server server);
    void ButtonOnClick();
};

class ChoiceServer : public UIPanelControl {
public:
    std::vector<Ref<ServerAreaItem>> m_area;
    std::vector<Ref<ServerItem>> m_server;
    Ref<SceneObject> m_serverGrid, m_none;

    void Created() override;
    void BackOnClick();

private:
    void Init();
    void ChoiceBigArea(Ref<ServerAreaItem> area);
    void ChoiceSmallServer(Ref<ServerItem> row);
};
class UIChoiceServer : public LoginRoadPanel<ChoiceServer> {
public:
    UIChoiceServer() : LoginRoadPanel(LoginBroadcast::ChoiceServer_Init) {}
};

#pragma once
#include "features/login/login_mgr.h"
#include "framework/core/broadcast_events.h"
#include "platform/widgets/button.h"
#include "ui/ui_panel.h"

class InputField;
class Label;

// The log-in form: account and password, the way to a new account, and the log-in server where there are several.
class Login : public UIPanelControl {
public:
    Ref<Label> m_CurServer, m_tips, m_version;
    Ref<InputField> m_account, m_password;
    Ref<Toggle> m_gou;  // agrees to the terms
    Ref<Button> m_loginButton, m_register, m_tourist;
    Ref<SceneObject> m_SelectServer, ServerListLogin, MineLogin, ServerBar;

    void Created() override;
    void Enabled() override;
    void Started() override;

    void AccountChange();
    void PasswordChange();
    void LoginOnClick();
    void RegisterOnClick();
    void TouristOnClick();
    void LoginServerOnClick();
    void ChangeServerOnClick();
    void LoginBtn_SDK_CallBack();
    void Agreement();
    void LookAgreement();

private:
    void LoginSuccess();
    void RegisterOver();
    void TouristShow(bool tourist);
    void ShowLoginAsMine();
    void ShowAgreement();
    void ChangeServerName(ServerInfo server);

    std::string m_sentAccount, m_sentSign;  // what a success belongs to
};
class UILogin : public UIPanelBase<Login> {};

// Picks the log-in server, by groups.
class SelectLoginServer : public Component {
public:
    std::vector<Ref<Toggle>> m_Groups, m_server;

    void Enabled() override;
    void OnGroupClick(SceneObject* group);
    void OnServerClick(SceneObject* row);
    void OnCloseClick();

private:
    std::size_t m_group = 0;
};

/*
 * Runs the log-in form and the picker of log-in servers. LoginData holds what is typed and
 * outlives the panel, so a form built anew after a refusal can be filled from it, with the local
 * save as the second source. A log-in sends the account with a sign, the remembered one or one
 * made from the typed password, and LoginSuccess saves exactly that pair. The picker hands its
 * choice to LoginServerMgr, whose OnChangeServer callback puts the new name on the form.
 */
#include "features/login/login_panel.h"

#include "features/channel/sdk_manager.h"
#include "features/login/login_messages.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/local_save.h"
#include "net/action_list.h"
#include "platform/device/host.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"

namespace {
constexpr int32_t kPressSound = 4001, ID_Login_Tips = 1030;

void AskToAgree() { UIHelper::ShowHintOnlyOK("需要同意用户协议"); }
}  // namespace

void Login::Created() {
    UIPanelControl::Created();
    UILBE::instance().AddEvent(LoginBroadcast::Login_Success, this, &Login::LoginSuccess);
    UILBE::instance().AddEvent(LoginBroadcast::Login_Tourist, this, &Login::TouristShow);
    Listen(UIEventEnum::RegisterOver, this, &Login::RegisterOver);
    // There is one callback, not a list of listeners: the form created last is the one that hears
    // of a change.
    LoginServerMgr::instance().OnChangeServer = Callback(this, &Login::ChangeServerName);
}

void Login::Enabled() {
    // The server may have been picked before this form existed, and the callback tells of later
    // changes alone.
    if (const ServerInfo* server = LoginServerMgr::instance().CurrentServer()) ChangeServerName(*server);
}

void Login::Started() {
    UIPanelControl::Started();
    UIManager::instance().OpenUI<UIMessage>();
    UIManager::instance().OpenUI<UIPopup>();
    // ShowAgreement reads the toggle, so the saved answer has to be in it first.
    m_gou->SetQuietly(LocallySaveFile::instance().m_bAgreement);
    ShowAgreement();
    m_version->SetText("版本号: v" + Define::ClientVersionUI);
    m_tips->SetText(Replace(Helpers::Language(ID_Login_Tips), "/n", "\n"));
    // The server's offer may have come before this panel was there; LoginData has kept it.
    TouristShow(LoginData::instance().tourist);

    const AccountData& account = LocallySaveFile::instance().data();
    LoginData& form = LoginData::instance();
    if (form.account.empty()) form.account = account.m_account;  // after a refusal what was typed stands there again
    form.password.clear();
    // The saved sign is taken over for the saved name alone. With "a" saved and "b" left over from
    // the last try, the form starts without a password.
    form.m_passwordSign = form.account == account.m_account ? account.m_passwordSign : "";
    m_account->SetQuietly(form.account);
    // Only the sign is remembered: the field shows that there is a password, not how long it is.
    m_password->Propose(form.m_passwordSign.empty() ? "" : "********");
    // The answer to its registration was lost.
    if (form.account.empty() && !form.m_registerAccount.empty()) RegisterOver();
    ServerListLogin->SetActive(true);
    MineLogin->SetActive(false);
    ShowLoginAsMine();
}

void Login::ChangeServerName(ServerInfo server) { m_CurServer->SetText(server.Info); }

void Login::ShowLoginAsMine() {
    // Without a channel SDK the form takes the place of the server view. With one, the SDK's
    // log-in opens by itself, provided the terms are accepted and there is a single server; with
    // several the player gets to choose first.
    if (!XSDKManager::UseSdk()) {
        MineLogin->SetActive(true);
        ServerListLogin->SetActive(false);
    } else if (LocallySaveFile::instance().m_bAgreement && LoginServerMgr::instance().ServerCount() == 1) {
        XSDKManager::instance().Login();
    }
}

// ---- The form

void Login::AccountChange() {
    AudioPlayHelper::PlaySFX(kPressSound);
    LoginData& form = LoginData::instance();
    form.account = m_account->Value();
    // The remembered password belongs to the remembered name.
    if (!std::exchange(form.m_passwordSign, "").empty()) m_password->SetQuietly("");
}

void Login::PasswordChange() {
    AudioPlayHelper::PlaySFX(kPressSound);
    LoginData& form = LoginData::instance();
    // With the remembered sign gone, Sign() is made from the typed password.
    form.m_passwordSign.clear();
    form.password = m_password->Value();
}

void Login::LoginOnClick() {
    AudioPlayHelper::PlaySFX(kPressSound);
    if (!m_gou->Value()) return AskToAgree();  // the return key comes here past the switched-off button
    const LoginData& form = LoginData::instance();
    if (form.account.empty()) return UIHelper::ShowHintOnlyOK(Helpers::Language(10117));
    const std::string sign = form.Sign();
    if (sign.empty()) return UIHelper::ShowHintOnlyOK(Helpers::Language(10118));
    // The pair is copied because the fields can still be edited before the answer comes; a success
    // must save what was sent, not what stands there by then.
    m_sentAccount = form.account;
    m_sentSign = sign;
    LoginMessages::Login(m_sentAccount, m_sentSign, true);
}

void Login::LoginSuccess() {
    // Empty after a quick registration, whose account is not the one typed here.
    if (!m_sentAccount.empty()) LocallySaveFile::instance().SetLoginData(m_sentAccount, m_sentSign);
}

void Login::RegisterOnClick() {
    AudioPlayHelper::PlaySFX(kPressSound);
    UIManager::instance().OpenUI("UIRegister");
}

void Login::RegisterOver() {
    LoginData& form = LoginData::instance();
    // A sign left from another account would go before the new password in Sign().
    form.m_passwordSign.clear();
    form.account = form.m_registerAccount;
    form.password = form.m_registerPassword;
    m_account->SetQuietly(form.m_registerAccount);
    m_password->SetQuietly(form.m_registerPassword);
}

void Login::TouristOnClick() {
    AudioPlayHelper::PlaySFX(kPressSound);
    m_sentAccount.clear();  // the answer brings account and sign
    LoginData& form = LoginData::instance();
    // Kept in the form because the sign that is saved after the answer is made from it; the server
    // gets the sign, not the password.
    form.m_registerPassword = LoginData::QuickPassword();
    LoginMessages::Register(Host::DeviceId(), LocallySaveFile::PasswordSign(form.m_registerPassword), true);
}

void Login::TouristShow(bool tourist) {
    m_tourist->Object().SetActive(tourist);
    // The row is laid out again, since its buttons have to close up or make room.
    if (Arrangement* row = m_tourist->Object().Parent()->Get<Arrangement>()) row->LayOut();
}

// ---- Terms of use

void Login::Agreement() {
    LocallySaveFile::instance().m_bAgreement = m_gou->Value();
    // Saved with each click, so the answer holds even if no log-in follows.
    LocallySaveFile::instance().Save();
    ShowAgreement();
}

void Login::ShowAgreement() {
    for (const Ref<Button>& button : {m_loginButton, m_register, m_tourist}) button->SetEnabled(m_gou->Value());
}

void Login::LookAgreement() {
    const std::string page = Define::Setting("agreementPage");
    if (page.empty() || !Host::OpenWebAddress(page)) Helpers::Say(1031);
}

// ---- The log-in server

void Login::LoginServerOnClick() {
    if (!m_gou->Value()) AskToAgree();
    if (XSDKManager::UseSdk()) {
        if (m_gou->Value()) XSDKManager::instance().Login();
        return;
    }
    // The link may come up after the panel has gone; the Ref is then empty and nothing happens.
    // The action is set before connecting so that it is there in time.
    ActionList::instance().SetLoginServer([self = Ref<Login>(this)] {
        if (self) self->ShowLoginAsMine();
    });
    LoginServerMgr::instance().ConnectServer();
}

void Login::ChangeServerOnClick() {
    // The picker makes sense from two servers on. With one, the click says so and, if the terms
    // are accepted, connects to it anew.
    if (LoginServerMgr::instance().ServerCount() > 1) return m_SelectServer->SetActive(true);
    Helpers::Say("只有这一个登录服务器");
    if (!m_gou->Value()) return;
    LoginServerMgr::instance().ConnectServer();
    if (XSDKManager::UseSdk()) XSDKManager::instance().Login();
}

void Login::LoginBtn_SDK_CallBack() {
    DebugHelper::Log(DebugTypeEnum::OtherLog, "LoginBtn CallBack");
    if (XSDKManager::UseSdk()) XSDKManager::instance().Login();
}

SCRIPT(Login,
       (m_CurServer, m_tips, m_version, m_account, m_password, m_gou, m_loginButton, m_register, m_tourist,
        m_SelectServer, ServerListLogin, MineLogin, ServerBar),
       (AccountChange, PasswordChange, LoginOnClick, RegisterOnClick, TouristOnClick, LoginServerOnClick,
        ChangeServerOnClick, LoginBtn_SDK_CallBack, Agreement, LookAgreement))
SCRIPT(UILogin, (), ())

// ---- Choosing the log-in server

namespace {
void ShowNames(std::vector<Ref<Toggle>>& rows, const std::vector<std::string>& names) {
    Helpers::ShowRows(rows, names,
                      [](Toggle& row, const std::string& name) { row.Object().GetBelow<Label>()->SetText(name); });
    // Reads rows[0] for an empty list too, so the panel must come with at least one row.
    Helpers::ShowFromStart(rows[0]->Object());
}
void ShowServers(std::vector<Ref<Toggle>>& rows, const std::vector<ServerInfo>& servers) {
    const ServerInfo* chosen = LoginServerMgr::instance().CurrentServer();
    Helpers::ShowRows(rows, servers, [&](Toggle& row, const ServerInfo& server) {
        row.Object().GetBelow<Label>()->SetText(server.Info);
        // The id alone would mark two rows where groups share an id with different addresses.
        row.SetQuietly(chosen && chosen->Id == server.Id && chosen->Url == server.Url);
    });
    Helpers::ShowFromStart(rows[0]->Object());
}
template <class T>
std::size_t IndexOf(const std::vector<Ref<T>>& rows, const SceneObject* object) {
    // An object that is none of the rows gives the number of rows, one past the last index.
    return static_cast<std::size_t>(
        std::find_if(rows.begin(), rows.end(), [&](const Ref<T>& row) { return &row->Object() == object; }) -
        rows.begin());
}
}  // namespace

void SelectLoginServer::Enabled() {
    std::vector<std::string> names;
    for (const ServerGroup& group : LoginServerMgr::instance().List().Groups) names.push_back(group.Name);
    ShowNames(m_Groups, names);
    // No group means nothing to click on; the server rows left from an earlier list are cleared
    // instead.
    if (names.empty()) return ShowServers(m_server, {});
    // Opens on the first group each time, even when the current server stands in another.
    OnGroupClick(&m_Groups[0]->Object());
}

void SelectLoginServer::OnGroupClick(SceneObject* group) {
    // Remembered for OnServerClick, because a row's index counts within the shown group.
    m_group = IndexOf(m_Groups, group);
    At(m_Groups, static_cast<std::ptrdiff_t>(m_group))->SetQuietly(true);
    ShowServers(m_server, At(LoginServerMgr::instance().List().Groups, static_cast<std::ptrdiff_t>(m_group)).Servers);
}

void SelectLoginServer::OnServerClick(SceneObject* row) {
    const ServerGroup& group = At(LoginServerMgr::instance().List().Groups, static_cast<std::ptrdiff_t>(m_group));
    // This sets the choice and doesn't connect; the link is made when a request goes through
    // WhenConnected.
    LoginServerMgr::instance().SetCurrentServer(At(group.Servers, static_cast<std::ptrdiff_t>(IndexOf(m_server, row))));
    Object().SetActive(false);
}

void SelectLoginServer::OnCloseClick() { Object().SetActive(false); }

SCRIPT(SelectLoginServer, (m_Groups, m_server), (OnGroupClick, OnServerClick, OnCloseClick))

#pragma once
#include "framework/core/singletons.h"
#include "platform/base/ordered_map.h"

struct SDKLoginInfo;
struct WebRequestResponseData;

// The list of log-in servers as it comes over the web; its keys are the fields' names.
struct ServerInfo {
    int32_t Id = 0;
    std::string Info;                                 // its name
    std::string Url;                                  // "host:port"
    std::pair<std::string, int32_t> SpitUrl() const;  // port 0 when there is none
};
struct ServerGroup {
    std::string Name;
    std::vector<ServerInfo> Servers;
};
struct ServerListResponse {
    std::vector<ServerGroup> Groups;
};

// Knows the log-in servers and the one to connect to.
class LoginServerMgr : public SingleInstance<LoginServerMgr> {
public:
    const ServerListResponse& List() const { return m_list; }
    std::size_t ServerCount() const { return m_count; }  // of different ids
    void UpdateServerList(ServerListResponse response);

    const ServerInfo* CurrentServer() const { return m_current ? &*m_current : nullptr; }
    void SetCurrentServer(const ServerInfo& server);
    Callback<void(ServerInfo)> OnChangeServer;

    void ConnectServer();  // drops the link that there was
    // Runs the request once, on a link to the current server. One that leads nowhere or elsewhere is made anew first.
    void WhenConnected(std::function<void()> request);
    static std::string Url();

private:
    std::optional<ServerInfo> FindDefault() const;

    ServerListResponse m_list;
    std::size_t m_count = 0;
    std::optional<ServerInfo> m_current;
};

// What the log-in form holds. Passwords stay in memory.
class LoginData : public SingleInstance<LoginData> {
public:
    std::string account, password;
    std::string m_passwordSign;  // the remembered one, until the password is edited
    bool tourist = false;        // the server lets devices register by themselves
    std::string m_registerAccount, m_registerPassword;

    std::string Sign() const;  // of what the form holds; empty without a password
    // A device's own password, from its secret: whoever knows the account's name can't guess it.
    static std::string QuickPassword();
};

// Fetches the list of log-in servers, and logs channel accounts in.
class LoginMgr : public SingleInstance<LoginMgr> {
protected:
    void OnInit() override;
    void OnDeInit() override;

private:
    void PServere(Callback<void()> action);
    void ParseServerList();
    void OnGetListOk(WebRequestResponseData data);
    void OnGetListFail(WebRequestResponseData data);
    void OnGetListErr(WebRequestResponseData data);
    void AskAgain(const std::string& text);
    void VerifyLogin(SDKLoginInfo info, int32_t platform, int32_t channel);

    Callback<void()> m_ParseServereAction;
};

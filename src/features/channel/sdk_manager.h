#pragma once
#include <memory>
#include <string>

#include "framework/core/singletons.h"

class CharacterBase;
class XPlatformInterface;
class XPlatformListener;
enum class ESendGameInfo : int32_t;
struct XPlatformLoginInfo;

// A channel account as the log-in server takes it.
struct SDKLoginInfo {
    std::string userId, token, gameId = "-1";
};

// Where and how a channel's accounts are checked, from data/settings.json. The key signs the question.
struct AppConst {
    std::string BundleName, LoginVerify, LoginVerifyKey, GameId;
    void Init();
};

// The way to the account system of the channel that sold the client. Whether one is in use is a setting; a desktop has
// none, and the game's own accounts serve.
class XSDKManager : public SingleInstance<XSDKManager> {
public:
    XSDKManager();
    ~XSDKManager();
    void Init();
    static bool UseSdk();

    void Login();  // the channel shows its own screens, and tells the outcome later
    void Logout();
    void Reset() { m_isLogin = false; }
    bool IsLogin() const { return m_isLogin; }    // a verified account
    bool IsLogout() const { return m_isLogout; }  // it was logged out or refused
    const SDKLoginInfo& LoginInfo() const { return m_loginInfo; }

    int32_t Platform() const;
    int32_t channelType() const;
    bool IsChannelHasExitDialog() const;
    void Exit();                // the channel asks, and tells when the player wants to go
    void RequestExitRelease();  // the game has asked by itself
    static void SendException(const std::exception& error, const std::string& message);

    void Hear(const std::string& notice, const std::string& text);  // of the host

private:
    void LoggedOut() { m_isLogin = m_isLogout = false; }
    void Refused() {
        m_isLogin = false;
        m_isLogout = true;
    }
    void EvLoginSuccess(const XPlatformLoginInfo& account);
    void EvLoginFaild(const std::string& message);
    void LeaveAccount();
    void Report(ESendGameInfo occasion) const;
    void RoleEntered();
    void RoleCreated();
    void RoleRose(Ref<CharacterBase>);

    std::unique_ptr<XPlatformInterface> m_plaInterface;
    std::unique_ptr<XPlatformListener> m_listener;
    bool m_isLogin = false, m_isLogout = false;
    SDKLoginInfo m_loginInfo;
};

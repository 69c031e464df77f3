#pragma once
#include <string>

#include "framework/core/singletons.h"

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
    void Init();
    static bool UseSdk();

    void Login();  // the channel shows its own screens, and tells the outcome later
    void Logout();
    void Reset() { m_isLogin = false; }
    bool IsLogin() const { return m_isLogin; }    // a verified account
    bool IsLogout() const { return m_isLogout; }  // it was logged out or refused
    const SDKLoginInfo& LoginInfo() const { return m_loginInfo; }

    static int32_t Platform();
    static int32_t channelType();
    static void SendException(const std::exception& error, const std::string& message);

private:
    void LoggedOut() { m_isLogin = m_isLogout = false; }

    bool m_isLogin = false, m_isLogout = false;
    SDKLoginInfo m_loginInfo;
};

#pragma once
#include "features/channel/sdk_manager.h"
#include "platform/device/http.h"

class XPlatformInterface;

// An account as the channel's screens give it.
struct XPlatformLoginInfo {
    std::string UserName, UID, Token, Msg;
};

// Hears the host's notices of log-in, log-out and exit. A log-in counts only once a server has confirmed it; its answer
// comes in a later frame, and one to an older notice is dropped.
class XPlatformListener : public Tracked {
public:
    explicit XPlatformListener(const XPlatformInterface& platform);
    virtual ~XPlatformListener() = default;

    void Hear(const std::string& notice, const std::string& text);  // by the notice's name

    Callback<void(std::string)> LoginFailedHandler, LogoutFaildHandler, ExitSuccessHandler, SwitchAccountFailHandler;
    Callback<void(XPlatformLoginInfo)> LoginSuccessHandler, SwitchAccountHandler;
    Callback<void()> LogoutSuccessHandler;

protected:
    virtual void Take(const std::string& notice, const std::string& text);
    // Asks the verification server about the host's data, a JSON object, signed with the key that both know.
    void Verify(const std::string& data, bool isSwitch);
    void Refuse(bool isSwitch, const std::string& why);
    void Confirm(bool isSwitch, const XPlatformLoginInfo& account);
    // The given answer, unless a newer notice has come meanwhile.
    Http::Answer Newest(std::function<void(const HttpReply&)> take);
    static std::string FieldOf(const std::string& json, const char* name);  // empty when it has none

    const XPlatformInterface& mInterface;
    AppConst m_settings;

private:
    int64_t m_notices = 0;
};

// Hears the channel's own texts, and asks the log-in server's quick entrance.
class ChannelSDKListenerEx : public XPlatformListener {
public:
    using XPlatformListener::XPlatformListener;
    static inline float s_patience = 5;  // seconds for the entrance to answer

private:
    void Take(const std::string& notice, const std::string& text) override;
    void VerifyUID(const std::string& notice, bool isSwitch);
};

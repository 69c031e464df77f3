#pragma once
#include <cstdint>
#include <memory>
#include <string>

// What a channel is told of a role, and on which occasion.
enum class ESendGameInfo : int32_t { CreateRole, SelectRole, EnterGame, LevelUp };
struct ZarnetInfos {
    std::string AccountID, RoleID, RoleName, GuildName, ServerID, ServerName, RoleVip, RoleCreateTime;
    int32_t RoleLevel = 0;
    int64_t RoleGameMoney = 0;
};

// The account system of the channel that sold the client. This one only logs: a desktop has none, and the game's own
// accounts serve.
class XPlatformInterface {
public:
    static std::unique_ptr<XPlatformInterface> Create();  // for the machine that the client runs on
    virtual ~XPlatformInterface() = default;

    virtual const char* Name() const { return "XWindowInterface"; }
    virtual void Login() { Log("Login"); }
    virtual void Logout() { Log("Logout"); }
    virtual void Exit() { Log("Exit"); }  // the channel's own question
    virtual void RequestExitRelease() {}
    virtual bool IsChannelHasExitDialog() const { return false; }

    // The numbers that make the account's name.
    virtual int32_t channelType() const { return 0; }
    virtual int32_t Platform() const { return 300; }
    virtual int32_t SDKTypeId() const { return 0; }
    virtual bool IsMultiplePackUID() const { return false; }
    virtual std::string AppGameId() const { return "-1"; }

    virtual void SendRoleInfo(ESendGameInfo /*occasion*/, const ZarnetInfos& /*role*/) {}

private:
    void Log(const char* request) const;
};

// On a phone.
class XChannelSDKInterface : public XPlatformInterface {
public:
    const char* Name() const override { return "XChannelSDKInterface"; }
    void Login() override;
    void Logout() override;
    void Exit() override;
    void RequestExitRelease() override;
    bool IsChannelHasExitDialog() const override;
    int32_t channelType() const override;
    void SendRoleInfo(ESendGameInfo occasion, const ZarnetInfos& role) override;
};

/*
 * Carries the client's account requests to the host's channel service by name, while a desktop
 * gets the base class, which does no more than log. Requests such as Login return nothing here:
 * their outcome arrives later as a notice to the listener. The questions are answered at once, as
 * text, and fall back to a default when that text can't be read.
 */
#include "features/channel/platform_interface.h"

#include "framework/core/debug_helper.h"
#include "platform/device/host.h"

namespace {
constexpr const char* kChannel = "channel";
}  // namespace

std::unique_ptr<XPlatformInterface> XPlatformInterface::Create() {
    // Whatever isn't a desktop is treated as a phone with a channel.
    if (Host::platform == PlatformKind::Desktop) return std::make_unique<XPlatformInterface>();
    return std::make_unique<XChannelSDKInterface>();
}

// Name() is virtual; for the base class the line reads "XWindowInterface Interface Login Request".
void XPlatformInterface::Log(const char* request) const {
    DebugHelper::Log(DebugTypeEnum::RunningLog, Format("{0} Interface {1} Request", Name(), request));
}

void XChannelSDKInterface::Login() {
    // Without services nothing is asked, so no notice will follow either.
    if (!Host::HasServices()) return DebugHelper::Log(DebugTypeEnum::RunningLog, "imp not found");
    Host::Call(kChannel, "Login");
}
void XChannelSDKInterface::Logout() { Host::Call(kChannel, "Logout"); }
void XChannelSDKInterface::Exit() { Host::Call(kChannel, "Exit"); }
void XChannelSDKInterface::RequestExitRelease() { Host::Call(kChannel, "RequestExitRelease"); }
bool XChannelSDKInterface::IsChannelHasExitDialog() const {
    // An unreadable answer counts as no dialog, the same as in the base class.
    return ReadBool(Host::Call(kChannel, "IsChannelHasExitDialog")).value_or(false);
}
int32_t XChannelSDKInterface::channelType() const { return ReadInt(Host::Call(kChannel, "channelType")).value_or(0); }

void XChannelSDKInterface::SendRoleInfo(ESendGameInfo occasion, const ZarnetInfos& role) {
    // LevelUp goes out as UpdateRole. SelectRole has no report, so the call ends below with
    // nothing sent.
    const char* report = occasion == ESendGameInfo::CreateRole  ? "CreateRole"
                         : occasion == ESendGameInfo::EnterGame ? "EnterGame"
                         : occasion == ESendGameInfo::LevelUp   ? "UpdateRole"
                                                                : nullptr;
    if (!report) return;
    // What the game doesn't know goes out empty.
    Host::Call(kChannel, report,
               {{"friends", ""},
                {"balance", "0"},
                {"gender", ""},
                {"roleId", role.RoleID},
                {"level", ToText(role.RoleLevel)},
                {"roleName", role.RoleName},
                {"power", ""},
                {"guildId", ""},
                {"guildName", role.GuildName},
                {"guildLeaderName", ""},
                {"guildLeaderId", ""},
                {"professionId", ""},
                {"profession", ""},
                {"createTime", role.RoleCreateTime},
                {"serverId", role.ServerID},
                {"vip", role.RoleVip},
                {"serverName", role.ServerName}});
}

/*
 * Turns the server's answer to a guild's sign-up for the siege into a hint; just code 0 gets past
 * the switch, to refresh the guild's red dots and raise the label event.
 */
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "net/processers.h"
#include "proto/siege.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
// The guild signed up for the siege, or may not.
void OnApplied(const gs2c_apply_bastion_war& reply) {
    constexpr int32_t kDone = 70386, kTooFew = 70387, kNotNow = 70388, kFailed = 70389, kTooLate = 302400003;
    switch (reply.ret_code()) {
        case 0: break;
        case 1: return Helpers::Say(kTooFew);
        case 5: return Helpers::Say(kNotNow);
        case 7: return Helpers::Say(kTooLate);
        // Codes without a case, such as 2 or 6, get the general text.
        default: return Helpers::Say(kFailed);
    }
    Helpers::Say(kDone);
    XRedDotMgr::instance().UpdateRedDot({XRedDotEnum::GuildBastion, XRedDotEnum::GuildBastionPaper});
    Raise(UIEventEnum::Guild_BastionChangeLabel, 1);
}
const Processers kSiege{{GameCode::cmd_gs2c_apply_bastion_war, OnApplied}};
}  // namespace

#include "features/sign_in/sign_in_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/welfare.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<int32_t> s_signing;  // days; gs2c_get_sign_in_award answers

void OnSigned(const gs2c_get_sign_in_award& reply) {
    constexpr int32_t kSound = 4022;
    s_signing.Answered();
    if (reply.ret_code() != 0) return SIDM::instance().Changed();  // it may be tried again
    SIDM::instance().SignInSuccess(reply.order());
    AudioPlayHelper::PlaySFX(kSound);
}
void OnReset(const gs2c_reset_sign_in_award& message) {
    enum : int32_t { kNewDay = 1, kNewMonth };
    if (message.type() == kNewDay) SIDM::instance().ResetByDay();
    if (message.type() == kNewMonth) SIDM::instance().ResetByMonth();
}

const Processers kSignIn{
    {GameCode::cmd_gs2c_get_sign_in_award, OnSigned},
    {GameCode::cmd_gs2c_reset_sign_in_award, OnReset},
    {GameCode::cmd_gs2c_continue_sign_in_award,
     [](const gs2c_continue_sign_in_award& message) { SIDM::instance().SerialSignInSuccess(message.order()); }},
};
}  // namespace

bool SIDM::IsSigning() const { return s_signing.IsWaiting(); }
void SIDM::SignIn() {
    if (!reminder()) return;
    const SIID& today = m_days[static_cast<std::size_t>(m_order - 1)];
    if (today.prop && Helpers::BagIsFull(*today.prop, true)) return;
    if (!s_signing.AskOnce(m_order)) return;
    c2gs_get_sign_in_award request;
    request.set_order(m_order);
    MapServer::instance().Send(request);
    Changed();
}

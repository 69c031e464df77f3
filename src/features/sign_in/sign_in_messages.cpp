/*
 * Carries the sign-in between SIDM and the server. SignIn checks and sends the request for today,
 * and the reply comes back through Answered, which marks the day or leaves it open. Resets and
 * extra awards arrive as messages of their own.
 */
#include "features/sign_in/sign_in_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/welfare.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
void OnReset(const gs2c_reset_sign_in_award& message) {
    enum : int32_t { kNewDay = 1, kNewMonth };
    if (message.type() == kNewDay) SIDM::instance().ResetByDay();
    if (message.type() == kNewMonth) SIDM::instance().ResetByMonth();
    // Runs after the reset, so what begins with the day already finds the new order.
    WhenDayBegins::Run();
}

const Processers kSignIn{
    {GameCode::cmd_gs2c_get_sign_in_award,
     [](const gs2c_get_sign_in_award& reply) { SIDM::instance().Answered(reply.order(), reply.ret_code() == 0); }},
    {GameCode::cmd_gs2c_reset_sign_in_award, OnReset},
    {GameCode::cmd_gs2c_continue_sign_in_award,
     [](const gs2c_continue_sign_in_award& message) { SIDM::instance().SerialSignInSuccess(message.order()); }},
};
}  // namespace

void SIDM::SignIn() {
    if (!reminder()) return;
    // reminder() has made sure that the order is within 1 to 28, so the index is valid.
    const SIID& today = m_days[static_cast<std::size_t>(m_order - 1)];
    if (today.prop && Helpers::BagIsFull(*today.prop, true)) return;
    if (!m_asked.AskOnce(m_order)) return;
    c2gs_get_sign_in_award request;
    request.set_order(m_order);
    MapServer::instance().Send(request);
    Changed();
}
void SIDM::Answered(int32_t order, bool isSigned) {
    constexpr int32_t kSound = 4022;
    const bool hadNoAnswer = m_asked.Answered(order);
    // A refusal after a request that went unanswered counts as signed, because the server took the
    // first one and refuses the second as a repeat.
    if (!isSigned && !hadNoAnswer) return Changed();  // it may be tried again
    SignInSuccess(order);
    AudioPlayHelper::PlaySFX(kSound);
}

/*
 * Sends the player's report and keeps the pause that follows it. Sending doesn't touch the pause:
 * the server's answer comes in through the table at the end, which calls SendSuccess, and
 * HasToWait reads the time stored there.
 */
#include "features/settings/truble_maker_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "proto/notice.pb.h"

using namespace ProtoNetWorkMessage;

void TrubleMakerMgr::Send(const std::string& title, const std::string& content, TrubleType type, int32_t star) {
    constexpr int32_t kGoesOut = 305600005;
    c2gs_truble_make report;
    report.set_title(title);
    report.set_type(type);
    report.set_star(star);
    report.set_content(content);
    if (SendOnce(report, {GameCode::cmd_gs2c_truble_make})) Helpers::Say(kGoesOut);
}

void TrubleMakerMgr::SendSuccess() {
    constexpr int32_t kThanks = 305600006;
    mLastSendTime = Helpers::time();
    Helpers::Say(kThanks);
    Raise(UIEventEnum::SendTrubleSuccess);
}

// Before the first answer there is no time, and nobody waits. After an answer at 1000 the pause
// covers 1299 but no longer 1300.
bool TrubleMakerMgr::HasToWait() const {
    constexpr double kPause = 300;
    return mLastSendTime && Helpers::time() - *mLastSendTime < kPause;
}

static const Processers s_answer{
    {GameCode::cmd_gs2c_truble_make, [](const gs2c_truble_make&) { TrubleMakerMgr::instance().SendSuccess(); }}};

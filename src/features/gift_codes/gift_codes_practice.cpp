/*
 * Plays the server for gift codes and tells either outcome by mail, with items only on success.
 */
#include "features/mail/mail_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// One code is good, and once.
namespace {
constexpr const char* kCode = "QINGLAN2026";

struct PracticeCodes {
    bool isUsed = false;
};
void Redeem(PracticeLink& link, const c2gs_cdk_code& request) {
    if (!link.role) return;
    // The order matters: a wrong code stops at the comparison, so only the good one can set
    // isUsed.
    const bool isGood = request.id() == kCode && !std::exchange(link.role->Of<PracticeCodes>().isUsed, true);
    if (isGood) {
        return SendPracticeMail(
            link, {"礼包到了", "兑换码核对无误，东西在附件里。", "福利柜台", {{70000021, 2}, {41000010, 3}}});
    }
    SendPracticeMail(link, {"兑换未成", "这个兑换码用过了，或者抄错了一个字。", "福利柜台", {}});
}
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_cdk_code, Redeem}};
}  // namespace

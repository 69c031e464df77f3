#include "proto/boss.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The players get more active from one look at the page to the next, until the boss is there.
namespace {
constexpr int32_t kTotal = 600;

struct PracticeScore {
    int32_t now = 300;
};

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_bloodboss_info,
     [](PracticeLink& link, const c2gs_bloodboss_info&) {
         gs2c_bloodboss_info info;
         info.set_active_time("0,0;23,59");
         info.set_score(kTotal);
         link.Send(info);
     }},
    {GameCode::cmd_c2gs_bloodboss_open,
     [](PracticeLink& link, const c2gs_bloodboss_open&) {
         if (!link.role) return;
         int32_t& score = link.role->Of<PracticeScore>().now;
         score = std::min(score + 150, kTotal);
         gs2c_bloodboss_open open;
         open.set_now_score(score);
         open.set_is_open(score == kTotal ? 1 : 0);
         link.Send(open);
     }},
};
}  // namespace

#include "config/activity_tables.h"
#include "features/activities/activity_types.h"
#include "proto/activity.pb.h"
#include "proto/character.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The server opened some days ago. What its table lists runs now, and for some days more.
namespace {
constexpr int32_t kDay = 86400;

void Welcome(PracticeLink& link) {
    constexpr int32_t kOfServer = 2, kOpenTime = 10, kOpens = 1;
    const auto now = static_cast<int32_t>(PracticeServer::Now() / 1000);
    gs2c_variant_data_set opened;
    opened.set_variant_type(kOfServer);
    variant_data& time = *opened.add_variant_list();
    time.set_index(kOpenTime);
    time.set_value(now - 3 * kDay);
    link.Send(opened);

    gs2c_active_info running;
    running.set_type(kOpens);
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        active_info& activity = *running.add_ids();
        activity.set_id(def.m_iD);
        activity.set_start_time(now - 60);
        activity.set_end_time(now + 2 * kDay);
    }
    link.Send(running);
}
const PracticeWelcome kWelcome{3, Welcome};
}  // namespace

#include "config/activity_tables.h"
#include "framework/helpers/table_helper.h"
#include "platform/device/files.h"
#include "proto/activity.pb.h"
#include "proto/character.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The server opened some days ago. What its table lists runs now, and for some days more.
namespace {
constexpr int32_t kDay = 86400;

// The server's own rows, which the client only gets from it.
template <class Def>
class ServerRows : public TableManager<ServerRows<Def>, Def> {
public:
    ServerRows() {
        const auto bytes = Files::Read(Files::ProgramFolder() + "/tables/" + Def::kType.name + ".bytes");
        if (bytes) this->Load(*bytes);
    }
};

void TellTables(PracticeLink& link, const ServerRows<ActivityDef>& activities) {
    gs2c_activity_data data;
    for (const ActivityDef& def : activities.data()) {
        activity_data& told = *data.add_data();
        told.set_id(def.m_iD);
        told.set_name(def.m_name);
        told.set_type(def.m_type);
        told.set_detail_type(def.m_detailType);
        told.set_order(def.m_order);
        told.set_always_show(def.m_alwaysShow);
        told.set_content(def.m_content);
        told.set_level(def.m_level);
        told.set_time(def.m_time);
        told.set_times(def.m_times);
        told.set_reward(def.m_reward);
        told.set_details(def.m_details);
        told.set_mapid(def.m_mapId);
        told.set_args(def.m_args);
        told.set_days(def.m_days);
    }
    link.Send(data);

    gs2c_activity_prize prizes;
    const ServerRows<ActivityPrizeDef> rows;
    for (const ActivityPrizeDef& def : rows.data()) {
        constexpr int32_t kBoth = 2;
        activity_prize& told = *prizes.add_prize();
        told.set_id(def.m_id);
        told.set_condition(def.m_condition);
        told.set_condition_des(def.m_conditionDes);
        for (const auto& item : TableHelper::GetListIntArray(def.m_awardItems)) {
            if (item.size() < 2) continue;
            activity_item& award = *told.add_awarditems();
            award.set_item_id(item[0]);
            award.set_item_num(item[1]);
            award.set_item_bind(item.size() > 2 ? item[2] : 0);
            award.set_item_sex(item.size() > 3 ? item[3] : kBoth);
        }
        told.set_total_limit(def.m_totalLimit);
        told.set_total_limit_des(def.m_totalLimitDes);
        told.set_param1(def.m_param1);
        told.set_param2(def.m_param2);
    }
    link.Send(prizes);
}

void Welcome(PracticeLink& link) {
    constexpr int32_t kOfServer = 2, kOpenTime = 10, kOpens = 1;
    const auto now = static_cast<int32_t>(PracticeServer::Now() / 1000);
    const ServerRows<ActivityDef> activities;
    TellTables(link, activities);

    gs2c_variant_data_set opened;
    opened.set_variant_type(kOfServer);
    variant_data& time = *opened.add_variant_list();
    time.set_index(kOpenTime);
    time.set_value(now - 3 * kDay);
    link.Send(opened);

    gs2c_active_info running;
    running.set_type(kOpens);
    for (const ActivityDef& def : activities.data()) {
        active_info& activity = *running.add_ids();
        activity.set_id(def.m_iD);
        activity.set_start_time(now - 60);
        activity.set_end_time(now + 2 * kDay);
    }
    link.Send(running);
}
const PracticeWelcome kWelcome{3, Welcome};
}  // namespace

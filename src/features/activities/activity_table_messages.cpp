/*
 * Takes the server's activity and prize rows into the client's config tables. Each handler copies
 * the present row, writes the told fields over the copy and hands both to Put, which stores the
 * copy and tells the activity manager only if something differs.
 */
#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "net/processers.h"
#include "proto/activity.pb.h"

using namespace ProtoNetWorkMessage;

// The game server's own tables of activities and of what they give: new rows, and others in place of old ones.
namespace {
// Gives the text form that the table columns use: items (5, 1, 0, 0) and (7, 2, 1, 0) become
// "5,1,0,0;7,2,1,0". An empty list gives an empty text.
std::string ItemText(const google::protobuf::RepeatedPtrField<activity_item>& items) {
    std::string text;
    for (const activity_item& item : items) {
        if (!text.empty()) text += ";";
        text += Format("{0},{1},{2},{3}", item.item_id(), item.item_num(), item.item_bind(), item.item_sex());
    }
    return text;
}

// What runs is made from them, and made again once they are others.
template <class Def>
void Put(Def& row, Def told) {
    // A row told again unchanged ends here, so running activities are not made anew for nothing.
    if (row == told) return;
    row = std::move(told);
    ActivityManager::instance().RowsHaveChanged();
}

void OnActivities(const gs2c_activity_data& message) {
    for (const activity_data& told : message.data()) {
        ActivityDef& row = ActivityDefManager::instance().Edit(told.id());
        // Starting from a copy keeps the fields that the message does not set.
        ActivityDef def = row;
        def.m_name = told.name();
        def.m_type = told.type();
        def.m_detailType = told.detail_type();
        def.m_order = told.order();
        def.m_alwaysShow = told.always_show();
        def.m_content = told.content();
        def.m_level = told.level();
        def.m_time = told.time();
        def.SetTimes(told.times());
        def.m_reward = told.reward();
        def.m_details = told.details();
        def.m_mapId = told.mapid();
        def.m_args = told.args();
        def.SetDay(told.days());
        Put(row, std::move(def));
    }
}

void OnPrizes(const gs2c_activity_prize& message) {
    for (const activity_prize& told : message.prize()) {
        ActivityPrizeDef& row = ActivityPrizeDefManager::instance().Edit(told.id());
        ActivityPrizeDef def = row;
        def.m_condition = told.condition();
        def.m_conditionDes = told.condition_des();
        // Source items are replaced only if some were sent, while the award items below are
        // replaced even by an empty list.
        if (told.srcitems_size() > 0) def.m_srcItems = ItemText(told.srcitems());
        def.m_awardItems = ItemText(told.awarditems());
        // The message has a single award list, so the three separate ones are emptied lest old
        // rewards stay beside the new.
        def.m_zhanShiAwardItems = def.m_faShiAwardItems = def.m_daoShiAwardItems = "";
        def.m_totalLimit = told.total_limit();
        def.m_totalLimitDes = told.total_limit_des();
        def.m_param1 = told.param1();
        def.m_param2 = told.param2();
        Put(row, std::move(def));
    }
}

const Processers kTables{
    {GameCode::cmd_gs2c_activity_data, OnActivities},
    {GameCode::cmd_gs2c_activity_prize, OnPrizes},
};
}  // namespace

#include "features/dungeons/copy_map_manager.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "proto/dungeon.pb.h"

using namespace ProtoNetWorkMessage;

static const Step s_leave{LeaveRole::CopyMapManager, &CopyMapManager::Renew};

namespace {
const Processers kDungeons{
    {GameCode::cmd_gs2c_all_copy_cd_info,
     [](const gs2c_all_copy_cd_info& message) { CopyMapManager::instance().Init(message); }},
    {GameCode::cmd_gs2c_updat_player_copy_cd_info,
     [](const gs2c_updat_player_copy_cd_info& message) {
         CopyMapManager::instance().Ref(message.copy_cd_info());
         Raise(UIEventEnum::CopyMaterialsOneKeyRefresh);
     }},
};
}  // namespace

CopyMap::CopyMap(const Copy_infoDef& def) : m_info(&def), m_mapID(def.m_id), m_remainCount(def.m_free_cd) {
    for (const auto& entry : TableHelper::GetListIntArray(def.m_items)) {
        if (entry.size() == 2) m_reward.push_back(std::make_shared<PropData>(entry[0], entry[1]));
    }
    for (const auto& entry : TableHelper::GetListIntArray(def.m_cost)) {
        if (entry.size() >= 2) m_cost.push_back({entry[0], entry[1]});
    }
}

void CopyMapManager::OnInit() {
    m_dic.clear();
    for (const Copy_infoDef& def : Copy_infoDefManager::instance().data()) {
        if (def.m_type == 1) m_dic[def.m_id] = std::make_shared<CopyMap>(def);
    }
}

std::shared_ptr<CopyMap> CopyMapManager::Get(int32_t id) const {
    const auto found = m_dic.find(id);
    return found == m_dic.end() ? nullptr : found->second;
}

void CopyMapManager::Init(const gs2c_all_copy_cd_info& message) {
    OnInit();
    for (const player_copy_cd_info& info : message.copy_cd_infos()) Ref(info);
}

// Some dungeons share their entries, and the server names what they share.
void CopyMapManager::Ref(const player_copy_cd_info& info) {
    const Copy_infoDef* named = Copy_infoDefManager::instance().GetDataByID(info.copy_id());
    const bool isShared = named && static_cast<Map_Type>(named->m_mapType) == Map_Type::EX_Copy_Map;
    for (const auto& [id, dungeon] : m_dic) {
        const Copy_infoDef& def = *dungeon->m_info;
        const bool isMeant =
            isShared ? def.m_mapType == named->m_mapType && def.m_cd_Id == info.copy_id() : id == info.copy_id();
        if (!isMeant) continue;
        dungeon->m_enterCount = info.enter_cnt();
        dungeon->m_remainCount = info.remain_cnt();
        dungeon->m_buyCount = info.bought_cd_cnt();
    }
}

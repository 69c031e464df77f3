#include "features/dungeons/copy_map_manager.h"

#include "config/boss_tables.h"

CopyMap::CopyMap(const Copy_infoDef& def) : m_info(&def), m_mapID(def.m_id), m_remainCount(def.m_free_cd) {}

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

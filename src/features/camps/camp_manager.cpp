/*
 * Turns the rank level that the server sends into a table row, the rank's bonuses and the progress
 * towards the next rank, and hands out calls for help one by one. SetMilitary reads m_campID, so
 * the camp must be stored first; the progress getters then work from the rows it found.
 */
#include "features/camps/camp_manager.h"

#include "config/guild_tables.h"
#include "game/session_order.h"

static const Step s_leaveRole{LeaveRole::CampManager, [] {
                                  CampManager::Renew();
                                  CampKillData::Renew();
                              }};

namespace {
constexpr int32_t kRanks = 12;  // of each camp
}

void CampManager::SetMilitary(int32_t level) {
    m_level = level;
    m_attribute = {};
    const auto& table = Military_rankDefManager::instance();
    // The camps' ranks follow each other in the table: level 5 of camp 2 is row 5 + 1 * 12 = 17.
    const int32_t id = level + (m_campID - 1) * kRanks;
    m_def = table.GetDataByID(id);
    m_nextDef = table.GetDataByID(id + 1);
    // Level 0 of camp 2 lands on row 12, the last rank of camp 1, which must not lend its bonuses.
    if (!m_def || m_def->m_camp_type != m_campID) return;
    const auto entries = Split(m_def->m_add_attribute, ';');
    for (std::size_t i = 0; i < std::min(entries.size(), m_attribute.size()); ++i) {
        const auto parts = Split(entries[i], ',');
        if (parts.size() == 2) m_attribute[i] = ReadInt(parts[1]).value_or(0);
    }
}

const Military_rankDef* CampManager::Goal() const {
    for (const Military_rankDef* def : {m_nextDef, m_def}) {
        if (def && def->m_camp_type == m_campID) return def;
    }
    return nullptr;
}

float CampManager::GetExpPer() const {
    const Military_rankDef* goal = Goal();
    return goal && goal->m_feats_value != 0 ? static_cast<float>(m_feats) / static_cast<float>(goal->m_feats_value) : 0;
}

std::string CampManager::GetExpString() const {
    const Military_rankDef* goal = Goal();
    return goal ? Format("{0}/{1}", m_feats, goal->m_feats_value) : "0/0";
}

// With nothing left, m_curData becomes null too.
std::shared_ptr<CampKillDataInfo> CampKillData::PopData() {
    m_curData = m_data.empty() ? nullptr : m_data.back();
    if (m_curData) m_data.pop_back();
    return m_curData;
}

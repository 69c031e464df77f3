/*
 * Holds the player's buffs by id and tells the rest of the game when they change. Add and Remove
 * raise the refresh event, while readers get a sorted copy of the list.
 */
#include "combat/buffs.h"

#include "config/skill_tables.h"
#include "framework/core/ui_events.h"

namespace {
const BuffDef* DefOf(int32_t id) {
    // One shared empty row stands in for an unknown id, so m_def is never null and GetBuffDef may
    // dereference it.
    static const BuffDef none;
    const BuffDef* def = BuffDefManager::instance().GetDataByID(id);
    return def ? def : &none;
}
}  // namespace

Buff::Buff(int32_t id, float time, float totalTime)
    : m_id(id), m_def(DefOf(id)), m_keepTime(time), m_totalTime(totalTime) {}

void MainCharacterBuffs::Add(const std::vector<Buff>& list) {
    for (const Buff& buff : list) m_buffs.insert_or_assign(buff.GetID(), buff);
    Raise(UIEventEnum::Refresh_Buff);
}

void MainCharacterBuffs::Remove(int32_t id) {
    m_buffs.erase(id);
    Raise(UIEventEnum::Refresh_Buff);
}

void MainCharacterBuffs::RemoveEnded() {
    // The loop runs over a copy, because Remove erases from m_buffs.
    for (const Buff& buff : GetBuffList()) {
        if (buff.HasEnded()) Remove(buff.GetID());
    }
}

std::vector<Buff> MainCharacterBuffs::GetBuffList() const {
    std::vector<Buff> list;
    for (const auto& [id, buff] : m_buffs) list.push_back(buff);
    // Buffs with equal time left keep the map's order.
    std::stable_sort(list.begin(), list.end(), [](const Buff& a, const Buff& b) { return a.GetTime() > b.GetTime(); });
    return list;
}

bool MainCharacterBuffs::IsStuckBuf() const {
    return std::any_of(m_buffs.begin(), m_buffs.end(), [](const auto& each) {
        // 9 stands for paralysis; no other kind carries the digit.
        return each.second.GetBuffDef().m_type.find('9') != std::string::npos;
    });
}

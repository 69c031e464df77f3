/*
 * Works out what a record derives from its own fields: the model's name, the factors of attack
 * speed and whether a player counts as red. It also copies one player's record into another. The
 * stored results do not follow their inputs by themselves, so whoever changes an input calls the
 * method again.
 */
#include "units/unit_records.h"

#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "framework/helpers/helpers.h"

void GameCharacterInfo::SetPlayerModelName() {
    if (m_fashionEquipId != 0) {
        if (const auto* fashion = FashionableDefManager::instance().GetDataByID(m_fashionEquipId)) {
            m_modelName = fashion->m_fashionableMesh;
        }
    }
    // This also holds for a name from an earlier call, so a new coat alone does not change the
    // model.
    if (!m_modelName.empty()) return;
    const ItemDef* coat = ItemDefManager::instance().GetDataByID(m_configID);
    if (!coat) return;
    if (coat->m_usecareer != 0) {
        m_modelName = coat->m_equipMesh;
    } else if (const ItemDefEx* lists = ItemDefManager::instance().GetExDataByID(m_configID)) {
        // Careers count from 1: career 3 takes EquipMesh[2]. Career 0, or one beyond the list,
        // leaves the name empty.
        const auto index = static_cast<std::size_t>(m_career - 1);
        if (m_career >= 1 && index < lists->EquipMesh.size()) m_modelName = lists->EquipMesh[index];
    }
}

// Copies field by field, so what is not listed, such as m_dir, m_mineList and the sizes, stays the
// receiver's. The attack factors are copied ready-made and need no refresh.
void GamePlayerInfo::SetInfo(const GamePlayerInfo& other) {
    m_weaponConfigID = other.m_weaponConfigID;
    m_weaponStrong = other.m_weaponStrong;
    m_exp = other.m_exp;
    m_wings = other.m_wings;
    m_wingview = other.m_wingview;
    m_attackSpeed = other.m_attackSpeed;
    m_attackSpeedPer = other.m_attackSpeedPer;
    m_animationSpeed = other.m_animationSpeed;
    m_FashionWeaponID = other.m_FashionWeaponID;
    m_FashionRingID = other.m_FashionRingID;

    m_pos = other.m_pos;
    m_name = other.m_name;
    m_modelName = other.m_modelName;
    m_speed = other.m_speed;
    m_state = other.m_state;
    m_vipLevel = other.m_vipLevel;
    m_head = other.m_head;
    m_HP = other.m_HP;
    m_maxHP = other.m_maxHP;
    m_MP = other.m_MP;
    m_maxMP = other.m_maxMP;
    m_ID = other.m_ID;
    m_configID = other.m_configID;
    m_career = other.m_career;
    m_level = other.m_level;
    m_objType = other.m_objType;
    m_leagueName = other.m_leagueName;
    m_fightingCapacity = other.m_fightingCapacity;
    m_honor = other.m_honor;
    m_pkState = other.m_pkState;
    m_pkValue = other.m_pkValue;
    m_camp = other.m_camp;
    m_titleID = other.m_titleID;
    m_sex = other.m_sex;
    m_fashionEquipId = other.m_fashionEquipId;
    mSublimation = other.mSublimation;
}

void GamePlayerInfo::RefreshAttackSpeed() {
    // With attack speed 1000 at level 10 this is 3 * 1100 + 1000 = 4300. The cool-down factor is
    // then 4300 / 5300, about 0.81, and the animation speed about 1.23. An attack speed of 0 gives
    // 1 for both.
    const int32_t slowness = 3 * (m_attackSpeed + m_level * m_level) + 1000;
    m_attackSpeedPer = 1 / (static_cast<float>(m_attackSpeed) / static_cast<float>(slowness) + 1);
    m_animationSpeed = 1 / m_attackSpeedPer;
}

bool GamePlayerInfo::IsRedPlayer() const {
    const auto& intervals = Helpers::instance().PkValueInterval();
    // The second interval is the red one, with both ends included. If it is missing or incomplete,
    // nobody is red.
    if (intervals.size() < 2 || intervals[1].size() < 2) return false;
    return m_pkValue >= intervals[1][0] && m_pkValue <= intervals[1][1];
}

/*
 * Makes monsters from the server's look messages, keeps them by id in m_dic and searches them for
 * targets. The two list searches share AddNear and differ only in the test they pass to it. They
 * append to the caller's list in the table's order, without clearing or sorting it.
 */
#include "units/monster_manager.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "player/player_data.h"
#include "proto/unit.pb.h"

namespace {
constexpr float kSkillReach = 20;

// A missing row counts as type 0, so the result can go straight into a switch.
Monster_Type TypeOf(const MonsterBase& monster) {
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster.Info()->m_configID);
    return static_cast<Monster_Type>(def ? def->m_monster_type : 0);
}

template <class F>
void AddNear(UnitDistances<MessageCharacterController>& list, const MonsterManager& monsters, const Vector3& v,
             float range, const F& applies) {
    for (const auto& [id, monster] : monsters.dic()) {
        // The dead are left out here because the test of GetFocusMonsters does not ask about
        // death.
        if (!monster || monster->m_bDead) continue;
        const float distance = Distance(monster->Object().Position(), v);
        if (distance <= range && applies(*monster)) list.emplace_back(monster, distance);
    }
}
}  // namespace

CharacterBase* MonsterManager::Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_monster& message,
                                      const MonsterPropertyDef& def) {
    // Tested before a unit is made, so a repeated id leaves no second figure behind.
    if (m_dic.Has(id)) return nullptr;
    auto* monster = GameUnitCreater::CreateGameUnit<MonsterBase>();
    monster->Object().SetName("MonsterBase");
    GamePlayerInfo& info = *monster->Info();
    info.SetInfo(message, OBJECT_TYPE::NTYPE_MONSTER, false, def);
    monster->Object().SetPosition(info.m_pos);
    monster->SwitchStateWhenStart(message.charstate());
    m_dic.Add(id, monster);
    if (message.posinfos_size() > 0) {
        // Of the points sent, only the first is walked to.
        const auto& next = message.posinfos(0);
        monster->Move(info.m_pos, Vector3SCChange::S2C(next.x(), next.y(), 0), 0, 0);
    }
    // An empty name must not overwrite what SetInfo has left there.
    if (!message.league_name().empty()) info.m_leagueName = message.league_name();
    return monster;
}

MonsterBase* MonsterManager::GetNear(const Vector3& v, float range) const {
    return m_dic.FindIf([&](const MonsterBase& monster) {
        const float distance = Distance(monster.Object().Position(), v);
        // The range includes its end, the fixed reach does not: with a range of 30, a monster at
        // 25 is refused, and with a range of 20, one at exactly 20 is refused too.
        return monster.CanBeStruck() && distance <= range && distance < kSkillReach;
    });
}

void MonsterManager::GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const {
    AddNear(list, *this, v, range, [](const MonsterBase& monster) { return monster.CanBeStruck(); });
}

void MonsterManager::GetFocusMonsters(UnitDistances<MessageCharacterController>& list, const Vector3& v,
                                      float range) const {
    AddNear(list, *this, v, range, [](const MonsterBase& monster) {
        switch (TypeOf(monster)) {
            case Monster_Type::RareMonster:
            case Monster_Type::EliteMonster:
            case Monster_Type::WorldBoss:
            case Monster_Type::GuildBoss:
            case Monster_Type::OldBoss: return true;
            // Two empty names are equal, so a flag without a guild is not listed for a player
            // without one.
            case Monster_Type::Flag: return monster.Info()->m_leagueName != Helpers::playerData().m_leagueName;
            default: return false;
        }
    });
}

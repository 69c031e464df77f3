/*
 * Asks the resource system ahead of time for the effects and sounds of a fight: what any fight
 * needs, then the role's own skills, then the monsters of the map. Names go straight to Load,
 * while sounds are first looked up by id in LoadSound.
 */
#include "combat/fight_resources.h"

#include "combat/main_character_skills.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/resource_path.h"
#include "framework/resources/resource_system.h"
#include "units/character_state.h"
#include "units/unit_records.h"

namespace {
void Load(const std::string& name) {
    // An empty name or one without a path is passed over, so a table row may leave its effect or
    // sound out.
    const auto file = name.empty() ? std::nullopt : ResourcePathHelper::GetPath(name);
    if (file) ResourceSystem::CreateResource(file->Path());
}
void LoadSound(int32_t id) {
    if (const MusicDef* sound = MusicDefManager::instance().GetDataByID(id)) Load(sound->m_name);
}
}  // namespace

void LoadSkillResources(const SkillDef& skill) {
    for (const std::string* each : {&skill.m_casterRes, &skill.m_skillres, &skill.m_recipientRes}) Load(*each);
    LoadSound(Helpers::GetSkillSoundID(skill.m_id, Helpers::playerInfo().m_sex));
}

void LoadFightResources(int32_t mapId) {
    const int32_t sex = Helpers::playerInfo().m_sex;
    Load("hurt_blood");
    LoadSound(Helpers::GetStateSoundID(CharacterStateType::HIT_STATE, sex));
    LoadSound(Helpers::GetStateSoundID(CharacterStateType::DEAD_STATE, sex));
    for (const auto& [key, skill] : MainCharacterSkills::instance().Myskills()) {
        // Skills not yet learnt are left out; one learnt later needs its own call of
        // LoadSkillResources.
        if (skill->m_isLearn && skill->m_info) LoadSkillResources(*skill->m_info);
    }
    const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(mapId);
    const auto* monsters = map ? map->Get<MonsterXmlConfig>() : nullptr;
    // A map without monsters still has the role's share loaded by now.
    if (!monsters) return;
    for (const MonsterInfo& group : monsters->m_data) {
        const MonsterPropertyDef* def = MonsterPropertyDefManager::instance().GetDataByID(group.id);
        if (!def) continue;
        LoadSound(def->m_hitMusicID);
        LoadSound(def->m_deadMusicID);
        Load(def->m_deadEffect);
    }
}

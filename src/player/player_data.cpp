/*
 * Builds the player's record and holds the setters whose values stand twice, in the record and in
 * m_info.
 */
#include "player/player_data.h"

#include "combat/main_character_skills.h"
#include "features/guild/guild_info.h"
#include "framework/core/ui_events.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "units/unit_records.h"

PlayerData::PlayerData()
    : m_info(std::make_shared<GamePlayerInfo>()),
      m_skill(MainCharacterSkills::instance()),
      m_equips(std::make_shared<EquipMents>(*this)),
      m_items(std::make_shared<ItemManager>()) {}

void PlayerData::SetVip(int32_t vipLevel) { m_vipLevel = m_info->m_vipLevel = vipLevel; }
void PlayerData::SetLeague(const std::string& leagueName) {
    m_leagueName = m_info->m_leagueName = leagueName;
    Raise(UIEventEnum::MainPlayerLeagueChange, leagueName);
}
// A reference into GuildInfo: assigning to it writes the guild's own number, so there is no second
// copy to keep equal.
int32_t& PlayerData::m_league_devote() { return GuildInfo::instance().m_roleDevote; }

/*
 * Lists the elite monsters placed on the maps and flies to the chosen one. Created gathers them
 * once from the map files; Bosses turns them into numbered lines each time the page is refreshed,
 * and ShowChosen and GoOnClick use that number to find the place again. The order of m_placed must
 * therefore stay as it is while the page lives.
 */
#include "features/bosses/elite_page.h"

#include "config/codes.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/function_bar/flight.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"

SCRIPT(UIBTMonster, (m_location, m_stateLab, m_drops), (GoOnClick))

namespace {
const MonsterPropertyDef* DefOf(const MonsterInfo& monster) {
    return MonsterPropertyDefManager::instance().GetDataByID(monster.id);
}
std::string PlaceOf(int32_t map) {
    const MapconfigDef* def = MapconfigDefManager::instance().GetDataByID(map);
    return def ? Helpers::Language(def->m_mapName) : "";
}
std::string StateOf(int32_t monster) {
    const auto& times = WorldBossManager::instance().m_EssenceBossInfo;
    const auto back = times.find(monster);
    // A monster without an entry counts as 0 seconds left and so as present, just like one whose
    // time has passed.
    const int64_t left = back == times.end() ? 0 : back->second - Helpers::serverTime();
    return left <= 0 ? "[#better]可消灭[-]" : "[#worse]" + UIBTMonster::TimeText(left) + "[-]";
}
}  // namespace

std::string UIBTMonster::TimeText(int64_t seconds) {
    // For 3907 the rest is 307 seconds, giving "5:7", and the hour in front makes it "1:5:7".
    const std::string rest = Format("{0}:{1}", seconds % 3600 / 60, seconds % 60);
    return seconds < 3600 ? rest : Format("{0}:{1}", seconds / 3600, rest);
}

void UIBTMonster::Created() {
    BossPage::Created();
    for (const auto& [map, file] : XmlConfigMapData::instance().GetXMLConfigMapDataDic()) {
        const auto* monsters = file.Get<MonsterXmlConfig>();
        if (!monsters) continue;
        for (const MonsterInfo& monster : monsters->m_data) {
            const MonsterPropertyDef* def = DefOf(monster);
            // Monsters without a definition are dropped here, which is why the later methods
            // dereference DefOf without a check.
            if (def && static_cast<Monster_Type>(def->m_monster_type) == Monster_Type::BTMonster)
                m_placed.push_back({map, &monster});
        }
    }
}

// One line for each place, numbered from 1.
std::vector<BossFacts> UIBTMonster::Bosses() const {
    std::vector<BossFacts> bosses;
    for (const Placed& placed : m_placed) {
        const MonsterPropertyDef& def = *DefOf(*placed.monster);
        // The size is read before the line is added, so the first gets 1. Zero stays free to mean
        // that nothing is chosen.
        bosses.push_back({.id = std::ssize(bosses) + 1,
                          .name = def.m_name,
                          .level = Format("{0}级", def.m_level),
                          .state = StateOf(def.m_id),
                          .icon = def.m_head,
                          .model = def.m_body_id,
                          .picture = PictureOf(placed.map),
                          .about = PlaceOf(placed.map),
                          .from = def.m_level});
    }
    return bosses;
}

void UIBTMonster::ShowChosen(int32_t number) {
    const Placed& placed = At(m_placed, number - 1);
    m_location->SetText(PlaceOf(placed.map));
    m_stateLab->SetText(StateOf(placed.monster->id));
    PropList drops;
    for (const int32_t item : TableHelper::GetIntArray(DefOf(*placed.monster)->m_dropitem_list))
        drops.push_back(std::make_shared<PropData>(item, 1));
    Prop::ShowAll(m_drops, drops);
}

void UIBTMonster::GoOnClick() {
    // Without a choice the index below would be -1.
    if (Chosen() == 0) return;
    const Placed& placed = At(m_placed, Chosen() - 1);
    // If the flight is refused, the window stays open for another try.
    if (Flight::To({{placed.map, placed.monster->position}, {}, ShoesUse_Type::Monster, placed.monster->id}))
        UIManager::instance().CloseAllUI();
}

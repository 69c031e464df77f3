/*
 * Shows the minutes left in the dreamland and the names of the monsters there. Opening, or news of
 * the time, turns the seconds left into an end on the server's clock; Frame then counts down to
 * that end and gives the warnings.
 */
#include "features/dungeons/fairyland.h"

#include "config/map_config.h"
#include "config/monster_tables.h"
#include "features/dungeons/copy_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/widgets/label.h"
#include "scene/map_data.h"

SCRIPT(UIFairyland, (m_map, m_isNeedLeaveButton, m_countDown, m_bossName), ())
static const MapGoal s_goal{"UIcopyFairyland", {Map_Type::Dreamland_Map}};

void UIFairyland::Created() { Listen(UIEventEnum::CopyMap_RefreshTime, this, &UIFairyland::FairylandInit); }
void UIFairyland::Open() {
    TargetBase::Open();
    FairylandInit();
    ShowMonsters();
}

void UIFairyland::FairylandInit() {
    const auto seconds = static_cast<int64_t>(GameGlobalData::instance().copyData().m_fairyTime);
    // Without any time left the end stays 0, so Frame shows zero minutes and doesn't warn.
    m_ends = seconds > 0 ? Helpers::serverTime() + seconds : 0;
    // No count of minutes is -1, so the next Frame writes the label in any case.
    m_shown = -1;
}

void UIFairyland::ShowMonsters() {
    const XmlConfigMap* map = GameGlobalData::instance().mapData().m_mapData;
    const auto* monsters = map ? map->Get<MonsterXmlConfig>() : nullptr;
    std::vector<std::string> names;
    for (const MonsterInfo& group : monsters ? monsters->m_data : std::vector<MonsterInfo>{}) {
        const auto* def = MonsterPropertyDefManager::instance().GetDataByID(group.id);
        // Several groups may hold monsters of one name, which is listed once.
        if (def && std::ranges::find(names, def->m_name) == names.end()) names.push_back(def->m_name);
    }
    std::string text;
    for (const std::string& name : names) text += name + "\n";
    m_bossName->SetText(text);
}

// Whole minutes. In the last one the player is warned, again and again.
void UIFairyland::Frame() {
    constexpr int32_t kMinutes = 30053, kEndsSoon = 70331;
    constexpr int64_t kLast = 60, kFirstWarning = 5, kWarnsEvery = 10;
    const int64_t now = Helpers::serverTime(), left = std::max<int64_t>(m_ends - now, 0);
    // The text is only set when the minute changes: 119 seconds show 1, 59 show 0.
    if (std::exchange(m_shown, left / 60) != left / 60) m_countDown->SetText(Helpers::Language(kMinutes, left / 60));
    if (left > kLast || left == 0) {
        // If the time is extended, the next last minute starts its warnings afresh.
        m_warns = 0;
    } else if (m_warns == 0) {
        m_warns = now + kFirstWarning;
    } else if (now >= m_warns) {
        m_warns = now + kWarnsEvery;
        Helpers::Say(kEndsSoon);
    }
}

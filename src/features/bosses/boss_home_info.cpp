/*
 * Lists the bosses of the current map with their state or the time until they are back, and lets a
 * touch lead to them. Open asks the server for return times and for the stay. Refresh rebuilds the
 * rows when an answer raises the event, and Frame does so once a second, so that times run down
 * and the order follows who is alive.
 */
#include "features/bosses/boss_home_info.h"

#include "combat/auto_realize.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/bosses/boss_home.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/widgets/label.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/value_parts.h"

SCRIPT(BossItem, (m_bossName, m_info), (OnBossClick))
SCRIPT(UICopyBossHomeInfo, (m_title, m_stay, m_nameList), ())
static const MapGoal s_goal{"UICopyBossHome", {Map_Type::BossHome, Map_Type::BloodBoss}};

namespace {
BossHomeData& Home() { return BossHomeData::instance(); }
const MonsterPropertyDef* DefOf(const MonsterInfo& monster) {
    return MonsterPropertyDefManager::instance().GetDataByID(monster.id);
}

// Who lives comes first, then the weaker ones.
std::vector<const MonsterInfo*> BossesHere() {
    const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(GameGlobalData::instance().mapData().m_mapID);
    const auto* monsters = map ? map->Get<MonsterXmlConfig>() : nullptr;
    std::vector<const MonsterInfo*> bosses;
    if (!monsters) return bosses;
    for (const MonsterInfo& monster : monsters->m_data) {
        const auto* def = DefOf(monster);
        const auto type = static_cast<Monster_Type>(def ? def->m_monster_type : 0);
        // The list holds pointers into the map's config, and the rows keep them for the click, so
        // that config has to outlive both.
        if (type == Monster_Type::CopyBoss || type == Monster_Type::WorldBoss) bosses.push_back(&monster);
    }
    std::ranges::stable_sort(bosses, {}, [](const MonsterInfo* boss) {
        // False sorts before true, hence the negation: a living boss of level 80 stands above a
        // fallen one of level 60. The id settles equal levels, so the order is the same at each
        // refresh.
        return std::tuple(!Home().IsAlive(boss->id), DefOf(*boss)->m_level, boss->id);
    });
    return bosses;
}
}  // namespace

void BossItem::Set(const MonsterInfo& monsterInfo) {
    constexpr int32_t kGo = 300900011;
    monsterData = &monsterInfo;
    const MonsterPropertyDef& def = *DefOf(monsterInfo);
    const std::string back = Home().getRefreshTime(monsterInfo.id);
    // In the very second of his return the time is already empty while IsAlive still says no. A
    // boss without any known time has an empty one too. Both count as there.
    const bool isThere = Home().IsAlive(monsterInfo.id) || back.empty();
    m_bossName->SetText(Format("[{0}]Lv{1} {2}[-]", isThere ? "FFFFFF" : "#mute", def.m_level, def.m_name));
    m_info->SetText(isThere ? Format("[#better][u] {0} [/u][-]", Helpers::Language(kGo)) : "[FFD28C]" + back + "[-]");
}

void BossItem::OnBossClick() {
    AutoRealize::instance().BeginFindWayAndReachTargetAutoFight({0, monsterData->position});
}

void UICopyBossHomeInfo::Created() {
    Listen(UIEventEnum::CopyMap_RefreshBossHomeTime, this, &UICopyBossHomeInfo::Refresh);
}
void UICopyBossHomeInfo::Open() {
    TargetBase::Open();
    const MapDef* map = MapDefManager::instance().GetDataByID(GameGlobalData::instance().mapData().m_mapID);
    m_title->SetText(map ? Helpers::Language(map->m_mapName) : "");
    BossHomeData::RequestBossHomeInfo();
    BossHomeData::RequestMonsterState();
    Refresh();
}
void UICopyBossHomeInfo::Frame() {
    // The exchange stores the new second and yields the old one, so frames within the same second
    // do nothing. Starting from 0, the first frame refreshes.
    if (const int64_t now = Helpers::serverTime(); std::exchange(m_second, now) != now) Refresh();
}

void UICopyBossHomeInfo::Refresh() {
    // The event may come while the view is hidden; nothing is lost, as Open refreshes by itself.
    if (!Object().IsActiveSelf()) return;
    Helpers::ShowRows(m_nameList, BossesHere(), &MonsterInfo::id,
                      [](BossItem& row, const MonsterInfo* boss) { row.Set(*boss); });
    // The blood boss's lair uses the same view but has no stay to count down.
    m_stay->Object().SetActive(SceneHelper::s_currentMapType() == Map_Type::BossHome);
    m_stay->Until(Helpers::serverTime() + Home().BossHomeTime());
}

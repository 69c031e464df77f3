/*
 * Builds one CopyMap for every dungeon row of type 1 and answers questions about its days, prices
 * and entries. Beside that it follows the dungeon whose map has loaded: InitCurCopyMap sets its
 * targets, start and end, SetKills moves the counts, Complete fixes the time taken, and Facts
 * reads all of it for the result. That order matters, since InitCurCopyMap throws away the former
 * run's targets and clears m_isOver. Windows learn of changes through UI events and then read the
 * fields again.
 */
#include "features/dungeons/copy_map_manager.h"

#include "config/boss_tables.h"
#include "config/cells.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "framework/helpers/table_helper.h"
#include "framework/time/server_clock.h"
#include "framework/time/time_utility.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "items/item.h"
#include "items/step_cost.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "scene/map_data.h"
#include "ui/ui_helper.h"

static const Step s_leave{LeaveRole::CopyMapManager, &CopyMapManager::Renew};
static const PlayerWatch s_vip{Property_Type::VipLevel,
                               [] { CopyMapManager::instance().VipLevelUp(Helpers::playerData().m_vipLevel); }};

// ---- One dungeon

CopyMap::CopyMap(const Copy_infoDef& def)
    : m_info(&def),
      m_mapID(def.m_id),
      m_cdID(def.m_cd_Id),
      m_remainCount(def.m_free_cd),
      m_dayList(TableHelper::GetIntArray(def.m_days)),
      m_reward(Rewards::OfPairs(def.m_items)),
      m_cost(StepCost::Read(def.m_cost).Lines()),
      m_vipData(Cells::Places(def.m_vip_BuyCount, ';')) {
    // Without a VIP row m_canBuyCount stays 0. The level is read at this moment, so a later rise
    // reaches the dungeon through VipLevelUp.
    if (!m_vipData.empty()) m_canBuyCount = GetVipData();
}

// A level below 0 counts as 0. With three places in the row, level 2 takes the third and level 3
// gets -1, which makes BuysLeft less than 1, the same as nothing left to buy.
int32_t CopyMap::GetVipData() const {
    const auto level = static_cast<std::size_t>(std::max(Helpers::playerData().m_vipLevel, 0));
    return level < m_vipData.size() ? m_vipData[level] : -1;
}

// The clock calls Sunday 0 while the table calls it 7, so 0 is turned into 7 before the search.
bool CopyMap::IsOpenToday() const {
    constexpr int32_t kSunday = 7;
    const int32_t day = Helpers::DTServerTime().DayOfWeek();
    return m_dayList.empty() || std::ranges::find(m_dayList, day == 0 ? kSunday : day) != m_dayList.end();
}

// The times are kept by map, so the key is the row's m_mapID and not the dungeon's own id. The
// row's delay is in milliseconds, the rest in seconds: fallen at 1000 with a delay of 600000, he
// is back at 1600, and at 1540 this gives 60.
int64_t CopyMap::SecondsUntilBack() const {
    const auto& times = CopyMapManager::instance().m_BossOpenTime;
    const auto fell = times.find(m_info->m_mapID);
    if (fell == times.end() || m_info->m_refresh_time <= 0) return 0;
    return std::max<int64_t>(fell->second + m_info->m_refresh_time / 1000 - Helpers::serverTime(), 0);
}

bool CopyMap::checkCurItemCost() const {
    constexpr int32_t kTooFew = 70114;
    const auto lack = StepCost::Read(m_info->m_cost).Lack();
    if (lack) Helpers::Say(Item(lack->item).Name() + Helpers::Language(kTooFew));
    return !lack;
}

// The number of entries already bought is the index of the next price: after two, the third pair
// counts. A pair holds the number first and the item second, so they are swapped here. Past the
// last pair, or with a broken one, there is no price.
std::optional<StepCost::Line> CopyMap::NextPrice() const {
    const auto prices = TableHelper::GetListIntArray(m_info->m_buy_price);
    const auto next = static_cast<std::size_t>(std::max(m_buyCount, 0));
    if (next >= prices.size() || prices[next].size() < 2) return std::nullopt;
    return StepCost::Line{prices[next][1], prices[next][0]};
}

// ---- All of them

void CopyMapManager::OnInit() {
    // This also runs from Init, so every CopyMap is replaced. A pointer kept elsewhere still
    // lives, but no longer gets new counts.
    m_dic.clear();
    for (const Copy_infoDef& def : Copy_infoDefManager::instance().data()) {
        if (def.m_type == 1) m_dic[def.m_id] = std::make_shared<CopyMap>(def);
    }
}

std::shared_ptr<CopyMap> CopyMapManager::Get(int32_t id) const {
    const auto found = m_dic.find(id);
    return found == m_dic.end() ? nullptr : found->second;
}
CopyMapManager::List CopyMapManager::GetList(int16_t type) const {
    List list;
    for (const auto& [id, dungeon] : m_dic) {
        if (dungeon->m_info->m_mapType == type) list.push_back(dungeon);
    }
    // A type without dungeons shows those of type 1. The check for 1 ends the recursion when that
    // list is empty too.
    return list.empty() && type != 1 ? GetList(1) : list;
}
// Whether a dungeon is a personal boss is told by the type of its map, not by the row's m_mapType.
// A row whose map is unknown is dropped.
CopyMapManager::List CopyMapManager::GetPersonBossList() const {
    List list = GetList(1);
    std::erase_if(list, [](const auto& dungeon) {
        const MapDef* map = MapDefManager::instance().GetDataByID(dungeon->m_info->m_mapID);
        return !map || static_cast<Map_Type>(map->m_type) != Map_Type::PersonBoss;
    });
    return list;
}

// The parameter goes unused: GetVipData reads the level from the player's data, which must be up
// to date by now.
void CopyMapManager::VipLevelUp(int32_t) {
    for (const auto& [id, dungeon] : m_dic) {
        if (!dungeon->m_info->m_vip_BuyCount.empty()) dungeon->m_canBuyCount = dungeon->GetVipData();
    }
    Raise(UIEventEnum::CopyMap_RefreshSelete);
}

// ---- The one that the player is in

void CopyMapManager::InitCurCopyMap(int32_t mapID) {
    const Copy_infoDef* entered =
        Copy_infoDefManager::instance().GetDataByID(GameGlobalData::instance().mapData().m_copyMapConfigID);
    // The id of the entered dungeon may belong to another map than the one that loaded. It counts
    // only when the maps agree; otherwise the last row with this map is taken.
    if (entered && entered->m_mapID != mapID) entered = nullptr;
    if (!entered) {
        for (const Copy_infoDef& def : Copy_infoDefManager::instance().data()) {
            if (def.m_mapID == mapID) entered = &def;
        }
    }
    // A map without a dungeon leaves the former one's state in place, which is why IsHere compares
    // maps.
    if (!entered) return;
    m_targets.clear();
    m_luckyRewards.clear();
    m_copyMapName.clear();
    m_began = ServerClock::Milliseconds();
    m_isOver = false;
    m_curItem = Get(entered->m_id);
    // The dictionary holds type 1 alone. Any other dungeon gets a CopyMap of its own here, which
    // Ref doesn't reach, so its counts stay those of the row.
    if (!m_curItem) m_curItem = std::make_shared<CopyMap>(*entered);
    m_copyMapName = Helpers::Language(entered->m_name);
    m_endTime = entered->m_duration > 0 ? m_began + entered->m_duration : 0;
    // The server counts by place in the list, so what is wrong in it keeps its place.
    for (const auto& entry : TableHelper::GetListIntArray(entered->m_boss_id)) {
        const bool isWhole = entry.size() == 2;
        // A broken entry becomes a nameless target of 0 kills, which adds nothing to the sum in
        // getCurKillStr.
        const auto* def = isWhole ? MonsterPropertyDefManager::instance().GetDataByID(entry[0]) : nullptr;
        m_targets.push_back({def ? def->m_name : "", isWhole ? entry[1] : 0});
    }
    for (const auto& entry : TableHelper::GetListIntArray(entered->m_lucky_items)) {
        if (entry.size() == 3) m_luckyRewards.push_back(std::make_shared<PropData>(entry[0], entry[1]));
    }
    Raise(UIEventEnum::CopyMap_RefreshNumber);
}

// The count is the total so far and replaces the old one. A place outside the list is ignored, but
// the event is raised all the same.
void CopyMapManager::SetKills(int32_t target, int32_t count) {
    if (target >= 0 && target < std::ssize(m_targets)) {
        m_targets[static_cast<std::size_t>(target)].currentNumber = count;
    }
    Raise(UIEventEnum::CopyMap_RefreshNumber);
}

// All targets are added up: 3 of 5 and 2 of 2 give 5/7 in red. Green needs equal sums, which also
// holds for 0/0 without targets.
std::string CopyMapManager::getCurKillStr() const {
    constexpr int32_t kProgress = 304505036;
    int32_t now = 0, all = 0;
    for (const TargetMonster& target : m_targets) {
        now += target.currentNumber;
        all += target.targetNumber;
    }
    return Helpers::Language(kProgress, now == all ? Helpers::ColorGreen : Helpers::ColorRed,
                             Format("{0}/{1}", now, all));
}

bool CopyMapManager::IsHere() const {
    return m_curItem && m_curItem->m_info->m_mapID == GameGlobalData::instance().mapData().m_mapID;
}

bool CopyMapManager::Complete() {
    // The exchange comes first so that the flag is set in any case. A repeat is recognised only
    // while the player is still on this dungeon's map.
    if (std::exchange(m_isOver, true) && IsHere()) return false;
    // Whole seconds, rounded down: 125900 ms give 125.
    m_taken = static_cast<int32_t>((ServerClock::Milliseconds() - m_began) / 1000);
    return true;
}

std::vector<std::pair<std::string, std::string>> CopyMapManager::Facts() const {
    if (!IsHere()) return {};
    int32_t kills = 0;
    for (const TargetMonster& target : m_targets) kills += target.currentNumber;
    std::vector<std::pair<std::string, std::string>> facts{
        {"用时", TimeUtility::TimeToString(m_taken, false, true, true, ':')}, {"击败", ToText(kills)}};
    if (m_curItem->m_info->m_type == 1) facts.emplace_back("今日剩余次数", ToText(m_curItem->m_remainCount));
    return facts;
}

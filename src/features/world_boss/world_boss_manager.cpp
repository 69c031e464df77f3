/*
 * Holds what the server last said of the field bosses and the ancient bosses, in two maps keyed by
 * boss id, and answers when the next one is due and whom the window should open on. Init builds
 * both maps from the config tables, and later reports only change entries that are already there.
 * Two sources of time stay apart: the revival moment in m_count drives TimeLeft and the red dot,
 * while the daily schedule in m_BossOpenTime drives MinutesToNext alone.
 */
#include "features/world_boss/world_boss_manager.h"

#include "config/boss_tables.h"
#include "config/settings.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "ui/ui_manager.h"

static const Step s_startUp{StartUp::WorldBossManager, [] { WorldBossManager::instance().Init(); }};
static const RedDotRule s_due{XRedDotEnum::WorldBoss, [] { return WorldBossManager::instance().IsDue(); }};

namespace {
// Cuts toward zero: 59 seconds give 0, and 90 seconds in the past give -1.
int32_t Minutes(TimeSpan span) {
    return static_cast<int32_t>(std::chrono::duration_cast<std::chrono::minutes>(span).count());
}

// Takes the first time later than now, so the list has to be in ascending order. With 36000 and
// 50400 at 13:30 it gives 30; at 23:00 it wraps to the first one tomorrow and gives 660.
std::optional<int32_t> MinutesTo(const std::vector<int32_t>& timesOfDay, const DateTime& now) {
    if (timesOfDay.empty()) return std::nullopt;
    for (const int32_t time : timesOfDay) {
        if (const DateTime at = now.Date().AddSeconds(time); at > now) return Minutes(at - now);
    }
    return Minutes(now.Date().AddDays(1).AddSeconds(timesOfDay.front()) - now);
}
}  // namespace

std::optional<int32_t> WorldBossInfo::MinutesLeft(const DateTime& now) const {
    if (m_bAlive) return 0;
    // Goes negative when the moment has passed but no report of his return has come; IsDue still
    // counts that as due.
    return m_count ? std::optional(Minutes(*m_count - now)) : std::nullopt;
}

std::string WorldBossInfo::TimeLeft(const DateTime& now) const {
    constexpr int32_t kHours = 305300001, kMinutes = 305300002;
    if (!m_count || *m_count - now < std::chrono::seconds(1)) return {};
    // The last 59 seconds show as one minute instead of zero. 192 minutes become 3 hours and 12.
    const int32_t minutes = std::max(Minutes(*m_count - now), 1);
    return minutes < 60 ? Helpers::Language(kMinutes, minutes) : Helpers::Language(kHours, minutes / 60, minutes % 60);
}

void WorldBossManager::Init() {
    // Runs in the constructor and again as the start-up step, so it starts from empty maps.
    // Whatever states were told before are lost; the schedule is kept. Entries point at table rows
    // and don't copy them.
    m_data.clear();
    for (const WorldBossDef& def : WorldBossDefManager::instance().data()) m_data[def.m_id].m_def = &def;
    m_dataOld.clear();
    for (const WorldBossoldDef& def : WorldBossoldDefManager::instance().data()) {
        const WorldBossDef* follower = WorldBossDefManager::instance().GetDataByID(def.m_worldbossid);
        m_dataOld[def.m_id] = {&def, follower ? Helpers::Language(follower->m_name) : ""};
    }
}

const OldWorldBossInfo* WorldBossManager::GetOldData(int32_t id) const {
    const auto found = m_dataOld.find(id);
    return found == m_dataOld.end() ? nullptr : &found->second;
}

void WorldBossManager::ChangeOldBossState(int32_t id, int32_t line, bool isAlive, int32_t percent, int32_t place) {
    // Checked first because operator[] would add an entry without a table row, and users of m_def
    // would then follow a null pointer.
    if (!m_dataOld.contains(id)) return;
    OldWorldBossInfo& boss = m_dataOld[id];
    boss.m_bAlive = isAlive;
    if (isAlive) boss.m_line = line;
    boss.percent = percent;
    const auto places =
        ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::OldBossRandomRefreshPosition);
    // An entry needs three numbers: map, x and z. Place 2 reads entry 1; place 0 fails the test,
    // and `place` then keeps its former value, so isPlaced has to be asked first.
    boss.isPlaced = place >= 1 && place <= std::ssize(places) && At(places, place - 1).size() >= 3;
    if (!boss.isPlaced) return;
    const std::vector<int32_t>& at = At(places, place - 1);
    boss.place = {at[0], {static_cast<float>(at[1]), 0, static_cast<float>(at[2])}};
}

const WorldBossInfo* WorldBossManager::GetData(int32_t id) const {
    const auto found = m_data.find(id);
    return found == m_data.end() ? nullptr : &found->second;
}

void WorldBossManager::ChangeBossState(int32_t id, int32_t line, bool isAlive, int64_t revivesAt) {
    if (!m_data.contains(id)) return DebugHelper::LogError(DebugTypeEnum::RunningLog, ToText(id) + "  找不到");
    WorldBossInfo& boss = m_data[id];
    boss.m_bAlive = isAlive;
    if (isAlive) {
        // The line is stored only while he lives; after his fall the last one stays.
        boss.m_line = line;
        boss.m_count.reset();
    } else {
        boss.m_count = Helpers::GetDateTime(revivesAt);
    }
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::WorldBoss);
}

std::optional<int32_t> WorldBossManager::MinutesToNext() const {
    const DateTime now = Helpers::DTServerTime();
    std::optional<int32_t> least;
    for (const auto& [id, boss] : m_data) {
        if (boss.m_bAlive) return 0;
        // A boss without a schedule is passed over, so the answer is empty only when none lives
        // and none has times.
        const auto times = m_BossOpenTime.find(id);
        const auto left = times == m_BossOpenTime.end() ? std::nullopt : MinutesTo(times->second, now);
        if (left && (!least || *left < *least)) least = left;
    }
    return least;
}

bool WorldBossManager::IsDue() const {
    constexpr int32_t kSoon = 10;
    const DateTime now = Helpers::DTServerTime();
    return std::any_of(m_data.begin(), m_data.end(), [&](const auto& entry) {
        const std::optional<int32_t> left = entry.second.MinutesLeft(now);
        // Minutes are cut, so 10 minutes 59 seconds still count as due. A living boss gives 0 and
        // passes too.
        return left && *left <= kSoon;
    });
}

const WorldBossInfo* WorldBossManager::AskedFor() const {
    // A group outranks a single boss id; the id counts only while the group is 0.
    if (m_OpenByBossGroupId == 0) return GetData(m_OpenByBossId);
    const auto found = std::ranges::find_if(
        m_data, [this](const auto& entry) { return entry.second.m_def->m_groupid == m_OpenByBossGroupId; });
    return found == m_data.end() ? nullptr : &found->second;
}

void WorldBossManager::OpenbossByGroupID(int32_t groupID) {
    // Set before the window opens, as its Show reads AskedFor to pick the boss.
    m_OpenByBossGroupId = groupID;
    UIManager::instance().OpenUI("UIWorldBoss");
}

#pragma once
#include "combat/auto_realize.h"
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"

struct Copy_infoDef;
struct WorldBossDef;
struct WorldBossoldDef;

// One field boss, as the server told it last.
struct WorldBossInfo {
    const WorldBossDef* m_def = nullptr;
    bool m_bAlive = false;
    int32_t m_line = 0;               // where it was last seen alive
    std::optional<DateTime> m_count;  // when it revives; none while it lives, or before the server told

    std::optional<int32_t> MinutesLeft(const DateTime& now) const;  // 0 while it lives; none when nobody knows
    std::string TimeLeft(const DateTime& now) const;                // "3 小时 12 分钟"; empty once it is due
};

// An ancient boss: he appears at one of several places once a world boss has fallen so many times.
struct OldWorldBossInfo {
    const WorldBossoldDef* m_def = nullptr;
    std::string m_worldBossname;  // who has to fall
    bool m_bAlive = false;
    int32_t m_line = 0;     // where he is
    int32_t percent = 0;    // of those falls
    AutoTarget place;       // without a map before the first one was told
    bool isPlaced = false;  // he is there, or will come there
};

// The bosses of the open maps, which revive on the server's schedule.
class WorldBossManager : public SingleInstance<WorldBossManager> {
public:
    WorldBossManager() { Init(); }
    const OrderedMap<int32_t, WorldBossInfo>& GetList() const { return m_data; }  // as in their table
    const WorldBossInfo* GetData(int32_t id) const;

    void Init();
    void ChangeBossState(int32_t id, int32_t line, bool isAlive, int64_t revivesAt);  // Unix seconds
    void SetOpenTime(int32_t id, std::vector<int32_t> times) { m_BossOpenTime[id] = std::move(times); }

    // Until the next boss comes, by the times of day at which they do; 0 while one lives, none when nobody knows.
    std::optional<int32_t> MinutesToNext() const;
    bool IsDue() const;  // one lives, or revives within ten minutes

    const OrderedMap<int32_t, OldWorldBossInfo>& GetOldList() const { return m_dataOld; }  // as in their table
    const OldWorldBossInfo* GetOldData(int32_t id) const;
    // `place` counts from 1 in the constant of all places; 0 for none as yet.
    void ChangeOldBossState(int32_t id, int32_t line, bool isAlive, int32_t percent, int32_t place);
    OrderedMap<int32_t, int64_t> m_EssenceBossInfo;  // when elite monsters are back, in Unix seconds

    void OpenbossByGroupID(int32_t groupID);              // in the window
    int32_t m_OpenByBossId = 0, m_OpenByBossGroupId = 0;  // whom it shows first; 0 for none
    const WorldBossInfo* AskedFor() const;                // him, or the first of his group

private:
    OrderedMap<int32_t, WorldBossInfo> m_data;
    OrderedMap<int32_t, OldWorldBossInfo> m_dataOld;
    OrderedMap<int32_t, std::vector<int32_t>> m_BossOpenTime;  // seconds after midnight
};

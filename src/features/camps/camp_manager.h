#pragma once
#include <array>

#include "framework/core/singletons.h"
#include "platform/base/math.h"

struct Military_rankDef;

// The player's camp, his rank in it, and what he has done for it.
class CampManager : public SingleInstance<CampManager> {
public:
    void SetMilitary(int32_t level);  // after the camp
    float GetExpPer() const;          // of the way to the next rank; at the top, of the last one
    std::string GetExpString() const;

    int32_t m_campID = 0;  // 0 before the choice
    int32_t m_level = 0;
    int32_t m_feats = 0;
    std::array<int32_t, 4> m_attribute{};                           // what the rank adds
    const Military_rankDef *m_def = nullptr, *m_nextDef = nullptr;  // null when there is none

    std::array<std::string, 6> m_leaderNames;
    int32_t m_todayKill = 0, m_yesterdayKill = 0, m_thisWeekKill = 0, m_lastWeekKill = 0, m_totalKill = 0;
    int32_t m_thisWeekHonor = 0, m_lastWeekHonor = 0, m_honorRank = 0;

private:
    const Military_rankDef* Goal() const;
};

// One of the player's camp is attacked and calls for help.
struct CampKillDataInfo {
    std::string m_str;    // the call
    int32_t m_useId = 0;  // as the server names the place
    Vector3 m_place;
    int32_t m_line = 0, m_mapID = 0;
};

// The calls, newest first; UICampKillTips shows one at a time.
class CampKillData : public SingleInstance<CampKillData> {
public:
    void Add(CampKillDataInfo call) { m_data.push_back(std::make_shared<CampKillDataInfo>(std::move(call))); }
    std::shared_ptr<CampKillDataInfo> PopData();                                // null when there is none
    std::shared_ptr<CampKillDataInfo> GetCurData() const { return m_curData; }  // the one that was taken last
    void Clear() {
        m_data.clear();
        m_curData = nullptr;
    }

private:
    std::vector<std::shared_ptr<CampKillDataInfo>> m_data;
    std::shared_ptr<CampKillDataInfo> m_curData;
};

#pragma once
#include "framework/core/singletons.h"
#include "framework/time/timers.h"

struct BuffDef;

// One buff on the player. The server decides when it ends; until then the time left may fall below 0.
class Buff {
public:
    Buff(int32_t id, float time, float totalTime);  // seconds left, and in all

    int32_t GetID() const { return m_id; }
    const BuffDef& GetBuffDef() const { return *m_def; }  // an empty row when the table has none
    float GetTime() const { return m_keepTime - m_timeCounter.GetPassTime(); }
    bool HasEnded() const { return m_totalTime > 0 && GetTime() <= 0; }
    float GetPre() const { return m_totalTime > 0 ? 1 - GetTime() / m_totalTime : 0; }  // the share that has passed

private:
    int32_t m_id;
    const BuffDef* m_def;
    float m_keepTime, m_totalTime;
    TimeCounter m_timeCounter;
};

// The player's own buffs, one of each id.
class MainCharacterBuffs : public SingleInstance<MainCharacterBuffs> {
public:
    void Add(int32_t id, float time, float totalTime) { Add({Buff(id, time, totalTime)}); }
    void Add(const std::vector<Buff>& list);  // in place of those with the same ids
    void Remove(int32_t id);
    void RemoveEnded();  // by their own time
    void Clear() { m_buffs.clear(); }

    bool HaveBuff(int32_t id) const { return m_buffs.contains(id); }
    std::vector<Buff> GetBuffList() const;  // the longest first
    bool IsStuckBuf() const;                // neither moves nor casts

private:
    OrderedMap<int32_t, Buff> m_buffs;
};

#pragma once
#include "framework/time/time_task.h"

struct SkillDef;

// One skill of the player or of an opponent that fights like one. All levels of a skill share its key.
class Skill : public Tracked, public std::enable_shared_from_this<Skill> {
public:
    Skill() = default;
    Skill(int32_t id, bool learn) { SetInfo(id, learn); }
    static int32_t KeyOf(int32_t id) { return id / 100; }

    void SetInfo(int32_t id, bool learn);  // gathered proficiency starts anew
    void Reset();                          // unknown, ready and in no slot

    // Asks the player's character to cast, unless the skill is unknown or cools down.
    void Use(int32_t index);
    // Starts the cool-down, which the attack speed shortens.
    void UseSucceed(float attackSpeedPer);
    void SetCDToOver();
    float GetCD() const { return m_time ? m_time->GetPassTime() : 0; }  // seconds that have passed
    float GetRemaining() const { return m_time ? m_time->GetRemainingTime() : 0; }
    float GetPer() const { return m_time ? m_time->GetToGetherPer() : 0; }  // and their share

    bool CanLevelUp() const;
    bool IsCurrentMaxLevel() const;  // at the player's sublimation
    bool IsMaxLevel() const;         // at any

    bool IsPassivitySkill() const;
    bool IsOnlyPassivitySkill() const;
    bool IsSpecialAddSkill() const;  // passive, but strikes in a fight
    bool IsFaBaoSkill() const;       // of a magic treasure
    bool IsFaBaoAttackSkill() const;

    const SkillDef* m_info = nullptr;  // of the current level; null when the table has none
    int32_t exp = 0;                   // proficiency towards the next level
    bool m_isLearn = false;
    int32_t m_slotIndex = -1;

private:
    int32_t LevelLimit() const;
    void CDOver() { m_time = nullptr; }

    TimeTaskManager::Task m_time;  // while the skill cools down
};

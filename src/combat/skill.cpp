/*
 * Keeps one skill's row, learned state, proficiency and cool-down. The timer task doubles as the
 * state: while m_time is set the skill cannot be cast, and CDOver or SetCDToOver clears it.
 * Casting takes two steps, as Use only raises an event, and UseSucceed has to be called separately
 * to start the cool-down.
 */
#include "combat/skill.h"

#include "config/skill_tables.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "framework/core/debug_helper.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"

namespace {
constexpr int32_t kShortestCD = 1000;  // ms, for skills without one
}

void Skill::SetInfo(int32_t id, bool learn) {
    m_info = SkillDefManager::instance().GetDataByID(id);
    if (!m_info) DebugHelper::LogError(DebugTypeEnum::GameLogicLog, "skill id is not find = " + ToText(id));
    m_isLearn = learn;
    exp = 0;
}

void Skill::Reset() {
    TimeTaskManager::instance().RemoveTask(m_time);
    m_time = nullptr;
    m_info = nullptr;
    exp = 0;
    m_isLearn = false;
    m_slotIndex = -1;
}

void Skill::Use(int32_t index) {
    // shared_from_this requires that a shared_ptr owns the skill.
    if (m_isLearn && !m_time) Raise(GameEventEnum::Use_Skill, shared_from_this(), index);
}

void Skill::UseSucceed(float attackSpeedPer) {
    TimeTaskManager& timers = TimeTaskManager::instance();
    // A task left from before would call CDOver and end the new cool-down too early.
    timers.RemoveTask(m_time);
    const int32_t cd = Need(m_info).m_cd;
    // A factor below 1 shortens: 8000 ms at 0.5 gives 4 s, and a row with 0 is taken as 1000 ms,
    // so 0.5 s.
    const float seconds = static_cast<float>(cd == 0 ? kShortestCD : cd) / 1000 * attackSpeedPer;
    m_time = timers.AddTask(Callback(this, &Skill::CDOver), seconds);
}

void Skill::SetCDToOver() {
    TimeTaskManager::instance().RemoveTask(m_time);
    m_time = nullptr;
    Raise(UIEventEnum::SkillCDToOver, m_slotIndex);
}

// Callers check m_info first. The bonus replaces the row's limit and is not added to it: with
// m_max_lv 10 and a bonus of 12 the limit is 12, but with m_max_lv 1 it stays 1.
int32_t Skill::LevelLimit() const {
    const int32_t bonus = QuenchingBoneMgr::instance().GetSkillAddLv();
    return bonus != 0 && m_info->m_max_lv != 1 ? bonus : m_info->m_max_lv;
}
bool Skill::CanLevelUp() const { return m_info && m_info->m_level < LevelLimit(); }
bool Skill::IsCurrentMaxLevel() const { return m_info && (m_info->m_max_lv == 1 || m_info->m_level >= LevelLimit()); }
bool Skill::IsMaxLevel() const { return m_info && m_info->m_level == QuenchingBoneMgr::instance().GetSkillMaxLevel(); }

bool Skill::IsPassivitySkill() const { return m_info && m_info->m_passitive == 1 && m_info->m_fabao_type == 0; }
bool Skill::IsOnlyPassivitySkill() const { return IsPassivitySkill() && m_info->m_trigger_type == 0; }
bool Skill::IsSpecialAddSkill() const { return m_info && m_info->m_passitive == 1 && m_info->m_trigger_type != 0; }
bool Skill::IsFaBaoSkill() const { return m_info && m_info->m_fabao_type != 0; }
bool Skill::IsFaBaoAttackSkill() const { return m_info && m_info->m_fabao_type == 1; }

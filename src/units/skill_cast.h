#pragma once
#include <string>

#include "framework/time/timers.h"

class CharacterBase;
struct SkillDef;

// Slides to a place, fast at first.
class Glide {
public:
    Glide(const Vector3& from, const Vector3& to) : m_from(from), m_to(to) {}
    const Vector3& From() const { return m_from; }
    const Vector3& To() const { return m_to; }
    bool IsOver() const { return m_counter.GetPassTime() >= kLasts; }
    Vector3 Now() const { return Lerp(m_from, m_to, std::sqrt(m_counter.GetPassTime() / kLasts)); }
    // One step of it. False when it is over, or when somebody else has placed the unit meanwhile.
    bool Carry(CharacterBase& unit);
    bool Holds(const CharacterBase& unit) const;  // it still is where this put it

private:
    static constexpr float kLasts = 0.4f;
    Vector3 m_from, m_to, m_last = m_from;
    TimeCounter m_counter;
};

// One blow from its first movement to the last, whoever strikes it: pose, sound, effects, and the word that it lands.
class SkillCast {
public:
    SkillCast(const SkillDef& skill, int64_t target, int64_t time) : m_skill(&skill), m_target(target), m_time(time) {}

    void Begin(CharacterBase& unit);
    void Pose(CharacterBase& unit) const;  // a new model takes it up
    void Step(CharacterBase& unit);
    void OnEvent(CharacterBase& unit, const std::string& text);
    void End(CharacterBase& unit) const;

    void MoveTo(const CharacterBase& unit, const Vector3& place);  // the blow carries its striker there
    void AimAt(const Vector3& place) { m_aim = place; }            // in place of a target
    bool IsOver() const { return m_counter.GetPassTime() >= m_lasts; }

private:
    void Fly(const CharacterBase& unit) const;
    void Land(const CharacterBase& unit) const;

    const SkillDef* m_skill;
    int64_t m_target, m_time;
    bool m_isCast = false;
    float m_lasts = 1;
    TimeCounter m_counter;
    std::optional<Glide> m_dash;
    std::optional<Vector3> m_aim;
};

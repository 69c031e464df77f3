#pragma once
#include "framework/time/timers.h"
#include "scene/effect_manager.h"

// Flies after a unit or to a place; the blow lands when it is there.
class TargetEffect : public ParticleSystemBase {
public:
    void Init(const Vector3& startPos, int64_t target, float speed, int64_t casterID, int64_t skillTime);
    void Init(const Vector3& startPos, const Vector3& endPos, float speed, int64_t casterID, int64_t skillTime);
    void Frame() override;
    void Remove() override { Free(this); }

private:
    void Begin(const Vector3& startPos, float speed, int64_t casterID, int64_t skillTime);

    Vector3 m_pos;
    std::optional<Vector3> m_endpos;  // in place of a target
    int64_t m_target = 0, m_casterID = 0, m_skillTime = 0;
    float m_speed = 0;
    TimeCounter m_counter;
};

// Flies straight on for some seconds, or stays where it is.
class DirEffect : public ParticleSystemBase {
public:
    void Init(const Vector3& startPos, const Vector3& dir, float speed, float lifeTime);
    void Frame() override;
    void Remove() override { Free(this); }

private:
    Vector3 m_pos, m_way;  // in a second
    TimeCounter m_counter;
};
class PosEffect : public DirEffect {
public:
    void Remove() override { Free(this); }
};

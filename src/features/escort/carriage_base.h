#pragma once
#include "units/character_states.h"

struct MonsterPropertyDef;

// Goes straight to the newest place that the server names, and turns there slowly.
class CarriageMoveState : public OtherMoveState {
public:
    void Update(MessageCharacterController& unit) override;
};

// A carriage on its road, the player's own or another's.
class CarriageBase : public MessageCharacterController {
public:
    void Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    void Stop(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;

    void Started() override;
    void SetClothesOver(bool complete, SceneObject* model) override;

    const MonsterPropertyDef* m_def = nullptr;
};

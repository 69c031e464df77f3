/*
 * Declares the monster, which adds looks from a table, queued walking and a boss's low-life buff
 * to the common controller.
 */
#pragma once
#include "units/message_character_controller.h"

struct BuffDef;

class MonsterBase : public MessageCharacterController {
public:
    void Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    void Stop(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    bool CanBeStruck() const override;
    // What a boss does when its life runs low, shown once.
    void SetBuff();

    void Started() override;
    void SetClothesOver(bool complete, SceneObject* model) override;

    // Stays null when the table has no such row, so test it before use.
    const MonsterPropertyDef* m_def = nullptr;

private:
    void ReadBossBuff();

    int32_t bloodLowThanPercent = 0;
    const BuffDef* bloodLowThanPercentGetBuff = nullptr;
    // Rows are compared by address, not by content.
    std::vector<const BuffDef*> mBuffList;  // shown already
};

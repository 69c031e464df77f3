/*
 * Declares the pet, whose master decides who may strike it and whether it is seen.
 */
#pragma once
#include "units/message_character_controller.h"

// A pet or companion.
class PetBase : public MessageCharacterController {
public:
    void Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    void Stop(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    void SetGrow();  // just summoned: shown once the model is there
    virtual void PetGrow();
    void ShowMesh(bool show);
    // Both conditions must hold, so ShowMesh(true) does not reveal an invisible pet.
    bool IsShown() const override { return m_bShowMesh && !m_isInvisible; }
    bool CanBeStruck() const override;

    int64_t masterId() const { return m_masterId; }
    int32_t petType() const { return m_petType; }

    void Started() override;
    void SetClothesOver(bool complete, SceneObject* model) override;

    // Filled in by PetManager::Create, like the type below.
    int64_t m_masterId = 0;
    int32_t m_petType = 0;

private:
    void ShowGrowth();
    void EndGrowth();

    // The first remembers a SetGrow that came before the model, and PetGrow clears it.
    bool m_grow = false, m_bShowMesh = true;
};

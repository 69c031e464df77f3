/*
 * Declares a figure that moves, stops and mines on calls from outside and can be left undrawn.
 */
#pragma once
#include "units/message_character_controller.h"

class CharacterHalo;

// Another player.
class PlayerBase : public MessageCharacterController {
public:
    void Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    void Stop(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) override;
    void Mine(CharacterBase* npc);
    void CreateRing();
    // Shows the ring only while IsShown agrees, and does nothing before CreateRing.
    void ShowHideRing(bool show);
    void ShowMesh(bool show);  // only so many are drawn
    bool IsShown() const override;
    bool CanBeStruck() const override;

    void Started() override;
    void SetClothesOver(bool complete, SceneObject* model) override;

    // The manager's wish alone; IsShown has the last word.
    bool m_bShowMesh = true;
    Ref<CharacterHalo> mRing;
};

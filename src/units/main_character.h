#pragma once
#include "framework/core/singletons.h"
#include "units/main_character_controller.h"

enum class Currency_Type : int32_t;

enum class RecoverType : int32_t {
    UseRecoverRing = 1,
    UseRecoverToken,
    NormalGold,
    ComebackHome,
    Arena,
    ContestField,
    StrongRevocer,
    SkillAuto
};

// The way to the player's own unit: absent until the first map has made it, and another one on each map.
//     if (MainCharacter* self = MainCharacter::instance()) self->m_control->Stop();
class MainCharacter : public SceneSingleInstanceNoCreate<MainCharacter> {
public:
    static constexpr const char* kName = "MainCharacter";

    static bool IsDead();
    static bool RequestRecoverLife(RecoverType type);  // one way at a time
    void RequestReducePKValue();                       // after a question with its price

    void Created() override;

    Ref<MainCharacterController> m_control;
    Currency_Type mPKValueCurrency{};
    int32_t mPKValueCost = 0;  // of one point
};

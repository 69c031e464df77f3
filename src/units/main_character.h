#pragma once
#include "framework/core/singletons.h"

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

// The player's own unit: absent until the first map has made it.
class MainCharacter : public SceneSingleInstanceNoCreate<MainCharacter> {
public:
    static constexpr const char* kName = "MainCharacter";

    static bool IsDead();
    static void RequestRecoverLife(RecoverType type);

    bool m_isDead = false;  // follows the server's word on the player's state
};

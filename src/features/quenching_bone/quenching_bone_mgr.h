#pragma once
#include "framework/core/singletons.h"

// Bones quenched over and over, and the sublimations that crown them.
class QuenchingBoneMgr : public SingleInstance<QuenchingBoneMgr> {
public:
    // Opens some days after the server did; with `show` the player is told the day.
    bool GetIsUnLock(bool show) const;

    // The player's name behind the title of his sublimation, which none has yet.
    static std::string GetSublimationName(int32_t /*sublimation*/, const std::string& name, const std::string& color) {
        return color + name + "[-]";
    }

    // How far skills may be raised at the player's sublimation; 0 leaves it to the skill.
    int32_t GetSkillAddLv() const;
    int32_t GetSkillMaxLevel() const;  // and at the highest one
};

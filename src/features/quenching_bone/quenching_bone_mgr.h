#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"
#include "items/step_cost.h"

struct Quenchingbone_qualityDef;
struct QuenchingboneDef;

// Bones quenched point by point, picture after picture, and the sublimations that crown them.
class QuenchingBoneMgr : public SingleInstance<QuenchingBoneMgr> {
public:
    // Opens some days after the server did; with `show` the player is told the day.
    bool GetIsUnLock(bool show) const;

    // The state that has been reached and what follows it; null for none.
    const QuenchingboneDef* Now() const;
    const QuenchingboneDef* Next() const;
    static std::string NameOf(const QuenchingboneDef& def);  // its picture and its point
    std::vector<const QuenchingboneDef*> Points() const;     // of the picture that is being worked on
    static StepCost CostOf(const QuenchingboneDef& def);
    bool GetQuenchingBoneCanLevelUp(bool show) const;

    const Quenchingbone_qualityDef* Rank() const;
    const Quenchingbone_qualityDef* NextRank() const;
    static StepCost CostOf(const Quenchingbone_qualityDef& rank);
    const QuenchingboneDef* NeededForNext() const;  // the state that the next rank waits for; null once it is reached
    bool GetSIsUnlock(bool show) const;             // the first rank may be looked at
    bool GetQuenchingBoneCanSublimationUp(bool show) const;

    // The player's name behind the title of his sublimation, if that has one.
    static std::string GetSublimationName(int32_t sublimation, const std::string& name, const std::string& color);
    static std::string TitleOf(int32_t sublimation);  // "[…]" in its colour

    // How far skills may be raised at the player's sublimation; 0 leaves it to the skill.
    int32_t GetSkillAddLv() const;
    int32_t GetSkillMaxLevel() const;  // and at the highest one

    static void RequestGetQuenchingBoneInfo();
    void RequestQuenchingBoneLevelUp();
    void RequestSublimationUp();
    void RequestResolve(const ItemList& pieces);
    void SetLevel(int32_t level) { mQuenchingBoneLevel = level; }

private:
    int32_t mQuenchingBoneLevel = 0;
};

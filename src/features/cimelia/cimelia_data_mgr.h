#pragma once
#include "config/codes.h"
#include "config/gem_tables.h"
#include "framework/core/singletons.h"
#include "items/attribute_lines.h"
#include "items/request_pause.h"
#include "items/step_cost.h"

enum class Function_Type : int32_t;
namespace ProtoNetWorkMessage {
class gs2c_cimelia_cur_status;
}

// The player's five treasures: raised star by star with what each of them asks for, and purified.
class UICimeliaDataMgr : public SingleInstance<UICimeliaDataMgr> {
public:
    static constexpr int32_t m_StepsStar = 10;  // levels in each step
    static constexpr CimeliaType kTypes[] = {CimeliaType::BloodJade, CimeliaType::Aegis, CimeliaType::Office,
                                             CimeliaType::DragonSpirit, CimeliaType::GoldBook};
    static int32_t StepOf(int32_t level) { return std::max(level - 1, 0) / m_StepsStar; }
    static int32_t StarsOf(int32_t level);
    static bool IsOwned(const CimeliaDef& def) { return def.m_level >= m_StepsStar; }
    static std::string StepSprite(int32_t step);  // none for step 0

    static std::string GetName(CimeliaType type);
    static int32_t RulesOf(CimeliaType type);  // a text; 0 for none
    // The item whose name stands for what raises a treasure; 0 for none.
    static int32_t CimeliaId(CimeliaType type);
    static int64_t GetMyCimeliaOwn(CimeliaType type) { return StepCost::Held(CimeliaId(type)); }
    static bool IsUnlocked(CimeliaType type, bool show);

    // The level that each treasure has reached.
    const OrderedMap<CimeliaType, const CimeliaDef*>& CurCimeliaData() const { return curCimeliaData; }
    const CimeliaDef* Find(CimeliaType type) const;
    void SetCurCimeliaData(CimeliaType type, const CimeliaDef* def) {
        if (def) curCimeliaData[type] = def;
    }
    static std::vector<const CimeliaDef*> StepsOf(const CimeliaDef& def);  // the end of each step, for its career

    struct Purity {
        const Cimelia_purityDef* def = nullptr;
        int32_t unlockLevel = 0;  // of the treasure
    };
    const Purity* PurityOf(CimeliaType type) const;
    bool IsPure(CimeliaType type) const;  // has reached the level for it
    // What it adds to its owner, with what its purity adds to that.
    AttributeValues ValuesOf(const CimeliaDef& def) const;
    static AttributeValues Purified(AttributeValues values, int32_t tenThousandths);
    // Without it.
    static AttributeLines::List GetListBaseAttribute(const CimeliaDef& def) {
        return AttributeLines::Of(AttributesOf(def, def.m_career));
    }

    static StepCost CostOf(const CimeliaDef& def);
    bool CanRise(CimeliaType type) const;
    bool HasReminder() const;

    static void ReqMyCimeliaData();
    void InitData(const ProtoNetWorkMessage::gs2c_cimelia_cur_status& message);
    void RequestLevelUp(CimeliaType type);
    void RequestPureCimelia(CimeliaType type);
    void SetPurity(const Cimelia_purityDef& def);

private:
    bool Check(CimeliaType type, const StepCost& cost) const;

    OrderedMap<CimeliaType, const CimeliaDef*> curCimeliaData;
    OrderedMap<CimeliaType, Purity> m_purity;
    RequestPause m_pause;
};

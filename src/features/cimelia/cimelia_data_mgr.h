#pragma once
#include "config/codes.h"
#include "config/gem_tables.h"
#include "framework/core/singletons.h"
#include "items/attribute_lines.h"

// The player's five treasures, and what he owns to raise them.
class UICimeliaDataMgr : public SingleInstance<UICimeliaDataMgr> {
public:
    int64_t GetMyCimeliaOwn(CimeliaType type) const {
        const auto found = myCimeliaOwn.find(type);
        return found == myCimeliaOwn.end() ? 0 : found->second;
    }
    // The item whose name stands for what raises a treasure; 0 for none.
    static int32_t CimeliaId(CimeliaType type) {
        if (type == CimeliaType::GoldBook) return 80000012;
        return type >= CimeliaType::BloodJade && type <= CimeliaType::DragonSpirit
                   ? 80000016 + static_cast<int32_t>(type)
                   : 0;
    }
    static constexpr int32_t m_StepsStar = 10;  // levels in each step
    // The step that each treasure has reached.
    const OrderedMap<CimeliaType, const CimeliaDef*>& CurCimeliaData() const { return curCimeliaData; }
    void SetCurCimeliaData(CimeliaType type, const CimeliaDef* def) {
        if (def) curCimeliaData[type] = def;
    }
    // What it adds to its owner.
    static AttributeLines::List GetListBaseAttribute(const CimeliaDef& def) {
        return AttributeLines::Of(AttributesOf(def));
    }

    using Owned = OrderedMap<CimeliaType, int64_t>;
    void SetMyCimeliaOwn(CimeliaType type, int64_t value) { myCimeliaOwn[type] = value; }
    void SetMyCimeliaOwn(Owned all) { myCimeliaOwn = std::move(all); }  // when the role enters

private:
    Owned myCimeliaOwn;
    OrderedMap<CimeliaType, const CimeliaDef*> curCimeliaData;
};

#pragma once
#include "config/codes.h"
#include "framework/core/singletons.h"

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
    using Owned = OrderedMap<CimeliaType, int64_t>;
    void SetMyCimeliaOwn(CimeliaType type, int64_t value) { myCimeliaOwn[type] = value; }
    void SetMyCimeliaOwn(Owned all) { myCimeliaOwn = std::move(all); }  // when the role enters

private:
    Owned myCimeliaOwn;
};

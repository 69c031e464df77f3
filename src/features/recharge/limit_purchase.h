#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

// Bundles that are sold in a server's first days, each some days long and some times only.
class LimitPurchaseMgr : public SingleInstance<LimitPurchaseMgr> {
public:
    struct Price {
        int32_t currency = 0, amount = 0;  // a Currency_Type; 0 for none
    };
    struct LimitPurchaseInfo {
        int32_t mid = 0;
        int32_t openDay = 1, days = 0;  // the first day of the server is 1
        Price initial, now;
        PropList mrewardList;
        int32_t mLimit = 0, mLeftNum = 0;
        std::string mDes;

        int64_t Start() const, End() const;  // Unix seconds
        bool IsOpen() const;
    };
    std::vector<LimitPurchaseInfo> mLimitPurchaseList;  // as the server has them

    std::vector<const LimitPurchaseInfo*> Open() const;  // what is still there before what is sold out
    bool GetShowOnTime() const;                          // something is on sale
    bool GetShowReminder() const;                        // and the player hasn't looked yet
    void HasLooked();

    static void RequestGetLimitPurchaseReward(const LimitPurchaseInfo& info);

private:
    bool m_hasLooked = false;
};

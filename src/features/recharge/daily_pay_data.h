#pragma once
#include "features/recharge/first_pay_manager.h"

// What the recharges of a day give, tier by tier, and those of several days.
class DailyPayData : public SingleInstance<DailyPayData> {
public:
    struct Tier {
        int32_t id = 0, total = 0;  // gold of today
        PropList rewards;
    };
    struct Days {
        int32_t id = 0;
        int32_t day = 0, money = 0;  // so many days with so much each
        PropList rewards;
        bool isClaimed = false;
    };
    std::vector<Tier> m_dailyData;              // by id
    std::vector<Days> mDailyTotalRechargeList;  // as the server has them
    int32_t CurrentPayTotal = 0;                // today
    int32_t CurrentLevel = 0;                   // the tier that was claimed last
    int32_t mTotalRechargeDay = 0;

    PayPrizeState_Type StateOf(const Tier& tier) const;  // they are claimed one after the other
    PayPrizeState_Type StateOf(const Days& days) const;
    std::vector<Days> GetDailyTotalRechargeList() const;  // what waits first, what was taken last

    bool GetCanGetReward() const;  // something waits
    bool MyTurn() const;           // something waits, or today's tiers aren't through

    static void GetRechargeReward(int32_t tier);
    static void GetDailyTotalPayReward(int32_t days);
};

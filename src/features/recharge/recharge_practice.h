#pragma once
#include <cstdint>

class PracticeLink;
struct PracticeRole;

// What the role has paid in all, and the VIP level that this gives.
int32_t PaidBy(PracticeRole& role);
int32_t VipLevelOf(PracticeRole& role);
int32_t PaidToday(PracticeLink& link);

// After each recharge, beside the feature that has something for it:
//     const PracticeRecharge kPacks{&TellPacks};
struct PracticeRecharge {
    explicit PracticeRecharge(void (*after)(PracticeLink&));
};

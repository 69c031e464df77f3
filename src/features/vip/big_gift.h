#pragma once
#include "features/activities/reward_records.h"
#include "framework/core/singletons.h"

enum class BigGiftState : int32_t { None = -1, Can, Have, Tomorrow };

// Two pairs of large gifts: for a recharge, the second one a day later, and for levels. The activities know what is in
// them; what the player may take, the server tells.
class BigGiftMgr : public SingleInstance<BigGiftMgr> {
public:
    static std::shared_ptr<BigGiftActivityData> GiftsOf(Activity_Type type);  // null before the server told them
    BigGiftState StateOf(const PrizeData& gift) const;
    bool Waits(Activity_Type type) const;      // one can be claimed
    bool IsOffered(Activity_Type type) const;  // one hasn't been claimed yet

    static void BigGiftInfoReq();
    static void BigGiftGetRewardReq(int32_t activityId, int32_t giftId);

    void SetState(int32_t giftId, BigGiftState state);
    void HasChanged() const;

private:
    std::unordered_map<int32_t, BigGiftState> m_states;  // by prize
};

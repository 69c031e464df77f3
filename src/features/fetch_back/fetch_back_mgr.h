#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

struct Back_rewardDef;
namespace ProtoNetWorkMessage {
class back_reward;
class gs2c_back_reward_infos;
}  // namespace ProtoNetWorkMessage
enum class FetchBackState : int32_t { None, Have };  // fetched today

// Something that the player could have done more often.
struct FetchBackItem {
    explicit FetchBackItem(const Back_rewardDef& def);
    void SetData(const ProtoNetWorkMessage::back_reward& told);
    void SetLeftTime(int32_t times);
    bool IsOpen() const { return mDoneState == FetchBackState::None && mLeftTime > 0; }

    const Back_rewardDef* mdef;
    FetchBackState mDoneState = FetchBackState::None;
    int32_t mLeftTime = 0;                             // runs that were missed
    int32_t mHalfFinishCost = 0, mFullFinishCost = 0;  // of them all, in bound and in plain ingots
    PropList mPropDataList;                            // what they give; number0 is for one
};

// What was missed can be had afterwards: for bound ingots, or for plain ones.
class FetchBackMgr : public SingleInstance<FetchBackMgr> {
public:
    enum Kind : int32_t { One = 1, All, OneHalf, AllHalf };

    FetchBackMgr();
    const std::vector<FetchBackItem>& GetFetchBackItems() const { return mFetchBackRewardList; }
    int32_t GetHalfCost() const;  // of all that is left
    int32_t GetFullCost() const;

    static void RequestGetFetchBackRewardInfo();
    void RequestGetFetchBackReward(Kind kind, int32_t id = 0) const;  // offers what lacks

    // By the server's word.
    void ReceiveFetchBackInfo(const ProtoNetWorkMessage::gs2c_back_reward_infos& message);
    void ReceiveGetFetchBackReward(int32_t result);

private:
    FetchBackItem* Find(int32_t id);

    std::vector<FetchBackItem> mFetchBackRewardList;
};

#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"

// The trial of the magic treasures, in which all strike one target together, and the heaven box that opens after it.
class FaBaoTrialMgr : public SingleInstance<FaBaoTrialMgr> {
public:
    struct Damage {
        int64_t player = 0;
        std::string name;
        int32_t damage = 0;
    };
    // One opening of the box: how many times its reward came.
    struct Record {
        int32_t rank = 0;  // 0: the player has none
        std::string name;
        int32_t times = 0;
    };

    FaBaoTrialMgr();

    static void RequestGetFaBaoGoldTimes();
    static void RequestGetFaBaoReward(bool isPaidWithGold);  // one opening; the server chooses the payment
    void RequestFaBaoTrialRecord(bool force);                // every ten seconds at most, unless forced

    std::vector<Damage> GetFaBaoDamageList() const;  // the highest first
    const std::vector<Record>& Records() const { return mRecordList; }
    const Record& OwnRecord() const { return m_own; }
    std::string GetItemsStr(int32_t times) const;  // the reward so many times over
    int32_t GetRewardGoldTimes() const { return mGetRewardGoldTimes; }

    void InitInfo(std::vector<Damage> list);
    void UpdateInfo(const Damage& entry);
    void ReceiveFaBaoTrialGoldTimes(int32_t times) { mGetRewardGoldTimes = times; }
    void ReceiveFaBaoTrialReward(bool isPaidWithGold, int32_t times);
    void ReceiveFaBaoTrialRecord(std::vector<Record> records);

private:
    std::vector<Damage> mDamageList;
    std::vector<Record> mRecordList;
    Record m_own;
    int32_t mGetRewardGoldTimes = 0;
    ItemList mRewardList;
    std::optional<double> mLastRequestTime;
};

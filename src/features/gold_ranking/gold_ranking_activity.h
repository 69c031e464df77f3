#pragma once
#include "features/activities/ranking_activity.h"

namespace ProtoNetWorkMessage {
class gs2c_get_activity_rank_info;
}

// Who has charged or spent most. On its last day everybody takes the one prize that fits his place.
class GoldRankingActivityData : public RankingActivityDataBase {
public:
    struct Holder {
        int32_t rank = 0;
        std::string name;
        int32_t num = 0;  // ingots
    };

    using RankingActivityDataBase::RankingActivityDataBase;
    void Read() override;
    std::string content() const override;
    std::string Note(const PrizeData& prize) const override;  // who holds the place, or who gets this one

    bool IsForCharging() const { return type() == Activity_Type::TotalPayRanking; }
    int32_t rank() const { return mRank; }  // the player's; 0 for none
    int32_t count() const { return mCount; }
    bool IsTaken() const { return mIsTaken; }
    int64_t ClaimTime() const;  // from when on, in Unix seconds
    bool IsDecided() const;     // it has come
    bool IsHis(const PrizeData& prize) const;

    void RequestData() override;  // every ten seconds at most
    void RequestGetActivityRankInfo() const;
    bool Claim(const PrizeData& prize) override;
    bool IsAsked(const PrizeData& prize) const override;

    // By the server's word.
    void ReceiveRankingInfo(const ProtoNetWorkMessage::gs2c_get_activity_rank_info& message);
    void ReceiveRankingReward(int32_t result);

private:
    int32_t mCondition = 0;  // the least that places anybody
    int32_t mMaxRank = 0;    // the last place with a prize
    int32_t mRank = 0, mCount = 0;
    bool mIsTaken = false;
    std::vector<Holder> m_holders;
    std::optional<double> m_asked;
};

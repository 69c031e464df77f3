#pragma once
#include "features/activities/activity_data.h"

// Bought once; from then on it pays some of it back at each level of its prizes.
class GrowthFundActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    void Read() override;

    int32_t vipLevel() const { return m_vipLevel; }  // from which it can be bought
    int32_t price() const { return m_price; }        // in ingots
    bool isBuy() const { return m_isBuy; }
    bool IsOffered() const { return isShow() && !m_isBuy && m_price > 0; }
    void Buy() const;  // asks the server

    std::string content() const override;
    std::optional<int32_t> Reached() const override;  // the player's level
    std::string Note(const PrizeData& prize) const override;

    void Look();  // the player has changed
    void Open() override;

    // By the server's word.
    void SetIsBuy(bool isBuy);
    void SetClaimed(int32_t mask);

protected:
    void LookAtPrizes() override;

private:
    int32_t m_vipLevel = 0, m_price = 0;
    int32_t m_gold = 0;  // that it pays in all
    bool m_isBuy = false;
};

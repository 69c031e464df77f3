#pragma once
#include "features/activities/reward_records.h"
#include "items/step_cost.h"

namespace ProtoNetWorkMessage {
class gs2c_limit_exchange_info;
}

// A prize that is paid for with things, and can be had so many times.
class ExchangePrizeData : public PrizeData {
public:
    ExchangePrizeData(int32_t id, int32_t prizeIndex);

    const StepCost& exchange() const { return m_exchange; }  // what one takes
    bool isCanGet() const { return !m_exchange.IsFree() && m_exchange.IsCovered(); }
    int32_t count() const;  // how many times in all

private:
    StepCost m_exchange;
};

// Things for things, until the activity ends.
class ExchangeActivityData : public TimedActivityData {
public:
    using TimedActivityData::TimedActivityData;

    void Look();  // what the player has, or what he had, has changed
    void RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state, bool isRefreshPanel) override;
    void Open() override;
    void RequestData() override;  // its page opens: only now what is used up goes to the end
    virtual void Ask() {}         // the server, for what only it knows

protected:
    std::shared_ptr<PrizeData> MakePrize(int32_t id, int32_t prizeIndex) const override;
    void Sort() override {}
};

// And for a few days each log-in and each recharge brings a gift.
class LimitExchangeActivityData : public ExchangeActivityData {
public:
    enum class LimitExchange_Type : int32_t { Not, Can, Yet };
    enum Gift : int32_t { LogIn = 1, Recharge };
    struct DayGift {
        std::shared_ptr<PropData> prop;  // null where the settings name none
        LimitExchange_Type state{};
    };

    explicit LimitExchangeActivityData(const ActivityDef& def);
    const DayGift& GiftOf(Gift gift) const { return m_gifts[gift - 1]; }
    bool IsOnActivityTime() const;
    void Take(Gift gift) const;  // or tells why not

    void SetItemData(const ProtoNetWorkMessage::gs2c_limit_exchange_info& info);
    void RequestData() override;
    void Ask() override;

protected:
    void LookAtPrizes() override;

private:
    DayGift m_gifts[2];
};

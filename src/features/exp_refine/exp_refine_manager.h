#pragma once
#include <vector>

#include "framework/core/singletons.h"
#include "net/next_price.h"

enum class ActivityPrizeState_Type : int32_t;

// In a server's first days the player may buy experience, so many times a day, each time dearer; later he gets a share
// of what he paid back.
class ExpRefineManager : public SingleInstance<ExpRefineManager> {
public:
    struct Claim {
        int32_t day = 0;       // the fourth and the seventh: so the server knows them
        int32_t shownDay = 0;  // as the table calls it
        int32_t share = 0;     // in ten-thousandths
        ActivityPrizeState_Type state{};
        int32_t Ingots(int32_t spent) const;
    };
    struct Preview {
        int32_t level = 0;  // that the next purchase leads to
        int64_t exp = 0;    // that it gives
    };

    int32_t LeftBuyTimes() const { return m_timesADay - m_boughtToday; }
    int32_t BoughtToday() const { return m_boughtToday; }
    int32_t Spent() const { return m_spent; }  // ingots, in all
    int32_t Day() const { return m_day; }
    int64_t EndTime() const;                   // Unix seconds
    int32_t Price() const { return Next(0); }  // of the next purchase; 0 for none
    const std::vector<Claim>& Claims() const { return m_claims; }
    Preview GetExpGetAndLevel() const;
    bool IsOffered() const;

    static void Request();
    void Buy();
    static void GetReward(int32_t day);

    // By the server's word.
    void SetState(int32_t boughtToday, int32_t spent, int32_t claimed, int32_t day);
    NextPrice& NextPurchase() { return m_next; }

private:
    void ReadOffer();
    int32_t Next(std::size_t column) const;

    int32_t m_timesADay = 0, m_days = 0;
    std::vector<std::vector<int32_t>> m_prices;  // ingots and experience, by purchase of the day
    std::vector<Claim> m_claims;
    int32_t m_boughtToday = 0, m_spent = 0, m_day = 0;
    NextPrice m_next{&ExpRefineManager::Request};
};

#pragma once
#include <set>

#include "framework/core/singletons.h"
#include "net/pending_requests.h"
#include "platform/base/callback.h"
#include "platform/base/ordered_map.h"

// The home of bosses, where they come back one by one. The player buys a stay, so many times a day.
class BossHomeData : public SingleInstance<BossHomeData> {
public:
    static void RequestBossHomeInfo();  // when they come back
    static void RequestMonsterState();  // who is there, and how long the player may stay

    // The server's words; times are seconds from now.
    void UpdateData(const OrderedMap<int32_t, int32_t>& backIn);  // 0 for those who live
    void UpdateStatus(int32_t restTime, std::set<int32_t> alive);
    void RemoveLiveMonster(int32_t monster);  // he fell
    void BuySuccess();
    void BuyFailed() { m_buys.reset(); }

    bool IsAlive(int32_t monster) const;
    std::string getRefreshTime(int32_t monster) const;  // "01:02:05"; empty for one who is there, or due

    int32_t Buynum() const;  // today
    int32_t BuyLimit() const;
    int64_t BossHomeTime() const;          // seconds left of the stay
    std::optional<int32_t> Price() const;  // of the next one; none after the last
    bool IsTimeUseOut() const { return BossHomeTime() <= 0 && Buynum() >= BuyLimit(); }
    bool IsOffered() const { return BossHomeTime() <= 0 && Buynum() < BuyLimit(); }  // one has to be bought first

    // As the ways there say it.
    std::string CountText() const;  // "剩余次数：2/3"
    std::string TimeText() const;   // in red when little is left
    std::string GoText() const;     // on the button

    // In, with a stay; where little is left of it or none, another is offered first. `leaving` runs before the player
    // goes.
    void Go(Callback<void()> leaving = {});

private:
    void BuyBossHome();
    void OnBuy(int32_t price);
    void CountStay();
    void Enter();

    std::set<int32_t> liveMonsterList;
    OrderedMap<int32_t, int64_t> boss_time;  // when they are back, in Unix seconds
    std::optional<int64_t> m_stayEnds;       // likewise; the server is asked first
    std::optional<PendingTime> m_goes;       // once it has answered
    std::optional<PendingTime> m_buys;       // a stay was paid for; not known yet whether it was sold
    Callback<void()> m_leaving;
};

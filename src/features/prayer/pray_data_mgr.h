#pragma once
#include <map>

#include "framework/core/singletons.h"
#include "net/next_price.h"

enum class PrayType : int32_t { PrayFun, CoinPray, GoldPray, ExpPray };  // all of them, and the kinds

// The next prayer of a kind.
struct PrayData {
    int32_t times = 0;  // its number today; 0: there is none left
    int32_t cost = 0;   // ingots; 0: free
    int32_t itemId = 0, number = 0;
    int32_t needTimes = 0;  // below 2 it brings a multiple, else that many are left until one does
    int32_t multiple = 0;
};

// The prayers as the server counts them.
class UIPrayDataMgr : public SingleInstance<UIPrayDataMgr> {
public:
    const PrayData* Find(PrayType type) const;  // null for none
    bool CheckShow() const;                     // a free one waits

    static void Request();
    bool Pray(PrayType type);  // false before the next price is told
    NextPrice& Next(PrayType type) { return m_next.try_emplace(type, &UIPrayDataMgr::Request).first->second; }

    void ShowAmongRewards() const;
    void Set(PrayType type, const PrayData& data) { m_data[type] = data; }

private:
    std::map<PrayType, PrayData> m_data;
    std::map<PrayType, NextPrice> m_next;
};

#pragma once
#include "framework/core/singletons.h"
#include "items/item_manager.h"
#include "ui/prop_data.h"

// How often one request draws, as the server numbers it.
enum class Lottery_Type : int32_t { None, Free, Once, TenTime, FiftyTime };

// The treasure hunt: keys draw things, which wait in a store until the player fetches them.
class LotteryManager : public SingleInstance<LotteryManager> {
public:
    static constexpr int32_t kRoom = 200;  // of the store

    struct Draw {
        Lottery_Type type = Lottery_Type::None;
        int32_t keys = 0;     // that it takes
        float discount = 10;  // in tenths of the price: 10 is the full one
        friend bool operator==(const Draw&, const Draw&) = default;
    };
    static Draw PriceOf(Lottery_Type type);  // for the player's VIP level
    static int32_t KeyId();
    static int32_t Keys();  // that he has
    // Ingots for the keys that he lacks; 0 where nobody sells them.
    static int64_t PriceOfMissing(const Draw& draw);

    // False when he lacks keys and may not pay ingots for them; without them he is told. What he pays is counted under
    // that name, without one not at all.
    bool Request(const Draw& draw, bool paysMissing, const std::string& purchase = "寻龙宝藏");

    // What there is to find, for a player like him: around, and in the middle.
    struct Shown {
        std::vector<int32_t> around, middle;
    };
    static Shown ShownTo(int32_t level, int32_t sex, int32_t career);

    const ItemManager::Container& Store() const { return m_store; }  // in the server's order
    const PropList& Prizes() const { return m_prizes; }              // of the last draw
    const Draw& Last() const { return m_last; }                      // that draw
    int32_t bigAwardRestTimes() const { return m_restTimes; }

    static void RequestInfo();
    static void RequestStore();
    static void SortStore();
    static void TakeAll();

    // By the server's word.
    void SetStore(ItemManager::Container store);
    void SetPrizes(Draw draw, PropList prizes);
    void SetRestTimes(int32_t times);

private:
    ItemManager::Container m_store;
    PropList m_prizes;
    Draw m_last;
    int32_t m_restTimes = 0;
};

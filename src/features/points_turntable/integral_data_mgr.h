#pragma once
#include <vector>

#include "framework/core/singletons.h"
#include "net/next_price.h"
#include "platform/base/ordered_map.h"

enum class Currency_Type : int32_t;
enum class IntegralType : int32_t { vip = 1, level, pay, use };  // what a wheel measures

// What the shop of the points wheels takes.
inline constexpr auto kWheelPoints = static_cast<Currency_Type>(110);

// One of the wheels. It shows values that follow what it measures.
struct IntegralData {
    int32_t ID = 0;
    IntegralType Type{};
    int32_t Data = 0;  // the measure
    std::vector<int32_t> Score;
    int32_t cost = 0;       // ingots for a turn; the first one is free
    int32_t use_num = 0;    // turns made
    int32_t get_score = 0;  // points that it gave; 0 for none yet

    void Bind(int32_t id);  // to another row of values
    int32_t GetScoreIndex(int32_t score) const;
    int32_t Best() const;
};

struct ShopingData {
    int32_t Index = 0, ItemID = 0, Num = 1;
    int32_t buy_Item = 0, limit_buy_Item = 0;
    int32_t Score = 0;  // the price of one purchase
};

// Four wheels give points for what the player is and pays; they multiply each other, and a shop takes them.
class IntegralDataMgr : public SingleInstance<IntegralDataMgr> {
public:
    const IntegralData* GetData(IntegralType type) const;  // null for none
    const std::vector<ShopingData>& Goods() const { return m_goods; }
    int32_t shopingAllScore() const { return m_points; }
    bool CanScore() const;  // a free turn waits

    int64_t Product(bool withEmpty) const;  // of the points; without the wheels that gave none yet, 0 for none at all
    int32_t Share() const;                  // of yesterday's points that count, in percent
    int32_t Yesterday() const { return m_yesterday; }
    int64_t Total() const { return int64_t{Share()} * m_yesterday / 100 + Product(true); }
    static int32_t EndTime();      // Unix seconds
    static int64_t ShopEndTime();  // a day more
    static bool IsShopOpen();

    static void SendScoreOpen();
    bool SendScoreRotate(IntegralType type, int32_t paid);  // false while another turn is on its way
    NextPrice& NextTurn() { return m_next; }
    static void SendScoreShopOpen();
    static void SendScoreShopBuy(int32_t index, int32_t number);

    // By the server's word.
    void SetWheels(std::vector<IntegralData> wheels, int32_t yesterday);
    void HasTurned(IntegralType type, int32_t score, int32_t turns, int32_t spent);
    void Change(IntegralType type, int32_t id, int32_t value);
    void SetGoods(int32_t points, std::vector<ShopingData> goods);
    void HasBought(int32_t index, int32_t times, int32_t points);

private:
    IntegralData* Find(IntegralType type);
    static void Changed();

    std::vector<IntegralData> m_wheels;
    std::vector<ShopingData> m_goods;
    int32_t m_points = 0, m_yesterday = 0;
    NextPrice m_next{&IntegralDataMgr::SendScoreOpen};
};

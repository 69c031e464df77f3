#pragma once
#include <array>
#include <optional>

#include "framework/core/singletons.h"
#include "ui/prop_data.h"

struct VipDef;

enum class VipAwardState_Type : int32_t {
    CantGet,  // the player's level is too low
    CanGet,
    IsGet
};

// One VIP level: what it gives once, and what every day.
struct VIP {
    const VipDef* m_info = nullptr;  // null without a row
    VipAwardState_Type state = VipAwardState_Type::CantGet, dailyState = VipAwardState_Type::CantGet;

    PropList vipReward() const;
    PropList DailyReward() const;
    bool IsFree() const;  // the award that it gives once
};

// The player's VIP levels and awards. The server alone decides what was claimed.
class VIPHelper : public SingleInstance<VIPHelper> {
public:
    static constexpr int32_t kLevels = 16;  // from 0, which gives no awards

    VIPHelper() { VIPHelper::OnInit(); }

    const VipDef* GetDef(int32_t vipLv) const;  // null for no such level
    int32_t GetID(int32_t vipLv) const;         // the row's key, which is the money that leads to the level; else 0
    int32_t BuyMoney(int32_t level) const;

    const std::array<VIP, kLevels>& Datas() const { return m_datas; }
    std::vector<const VIP*> GetVipListByLevel(int32_t vipLevel) const;  // up to three above it
    bool DailyGet() const { return m_dailyGet; }                        // today's award is taken
    bool PerVipGet() const;  // the award of some level waits and costs nothing
    bool DailyWaits() const;

    enum class Award : int32_t { OfLevel = 1, OfDay };
    static void Claim(Award award, int32_t level);

    void VipChange();
    void InitGetAward(int32_t state);  // a bit for each level whose award was claimed
    void InitGetDailyAward(int32_t state);

protected:
    void OnInit() override;

private:
    void Reckon();

    std::array<VIP, kLevels> m_datas;
    std::optional<int32_t> m_claimed;  // none until the server told it
    OrderedMap<uint8_t, int32_t> m_moneyValueInterval;
    bool m_dailyGet = false;
};

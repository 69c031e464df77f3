#pragma once
#include "combat/buffs.h"
#include "items/item.h"

struct OfflineExpDef;

// Idle farming: the role rests in a safe place and earns by the minute. The server counts the time and pays; this is
// what the player sees of it.
class UIOnhookRewardDataMgr : public SingleInstance<UIOnhookRewardDataMgr> {
public:
    // As the server reports it: at entering, where a rest counts once it has earned something, or when asked.
    void Init(int32_t time, int32_t level, bool wasAsked);
    void HasBegun(bool isAllowed);
    void HasPaid();

    static void SendBegin(int32_t level);
    static void SendCollect();

    bool IsOnhook() const { return m_IsOnhook; }
    int32_t OnhookTime() const;  // in seconds; it stays at the limit until the earnings are collected
    bool IsWorthCollecting() const { return m_IsOnhook && OnhookTime() >= EarningsInterval(); }
    static int32_t EarningsInterval();  // in seconds
    static int32_t LimitHours();

    int32_t m_OnhookLevel = 0;  // the chosen row of OfflineExpDef
    bool m_isUnsure = false;    // a request has had no answer yet

    // What the time until now is worth.
    struct Gain {
        std::string icon;
        int64_t number = 0;
    };
    std::vector<Gain> Earnings() const;
    static double VipTimes();

    // Books that raise the experience for a while.
    static ItemList Books();  // in the bag, then the others
    static std::optional<Buff> CurBuff();
    static const ItemDef* GetBuffItem();  // the book whose buff runs

private:
    bool m_IsOnhook = false;
    int32_t m_counted = 0;
    int64_t m_countedAt = 0;  // server time
};

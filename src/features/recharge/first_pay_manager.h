#pragma once
#include <optional>

#include "framework/core/singletons.h"
#include "ui/prop_data.h"

enum class PayPrizeState_Type : int32_t { Cant, Can, Yet };  // not earned yet, to be claimed, claimed

// What a first recharge gives.
struct FirstPayData {
    int32_t price = 0, gold_num = 0;
    PropList props;
    int32_t weaponModel = 0;  // the item that is shown; 0 for none
};

// The gifts for the player's first recharge of all, and for the first of each day.
class FirstPayManager : public SingleInstance<FirstPayManager> {
public:
    struct Gift {
        int32_t id = 0;                    // in the claim
        std::optional<FirstPayData> data;  // none until the server told it
        PayPrizeState_Type prizeState = PayPrizeState_Type::Cant;
        bool IsOffered() const { return data && prizeState != PayPrizeState_Type::Yet; }
    };
    Gift first{.id = 1}, daily{.id = 3};

    static void Claim(const Gift& gift);

    // Who wants to recharge sees first what that gives him: the window with the first gift, with today's, or with the
    // VIP levels. The server may have switched off some.
    static const char* WindowToOffer(bool heedsSwitches);
};

#pragma once
#include "features/activities/activity_data.h"
#include "features/activities/prize_claims.h"

struct PayDef;

// Cards that are bought once and then give ingots each day. What is bought, and for how long, the player's own data
// know.
class PointCardActivityDataBase : public RewardActivityDataBase {
public:
    struct TimeCard {
        int32_t type = 0;             // month, season, year: 1 to 3
        const PayDef* def = nullptr;  // null where the table lacks it
        bool isReceive = false;       // today's ingots were taken

        bool isBuy() const;
        int32_t surplusDays() const;
        bool waits() const { return isBuy() && !isReceive; }
    };

    using RewardActivityDataBase::RewardActivityDataBase;
    void Read() override;
    const std::vector<TimeCard>& Cards() const { return m_cards; }

    bool IsBuy(int32_t type) const;

    void SetReceiveState(int32_t type, bool isCanReceive);
    void LookAtCards();                 // does one of them give something now?
    static void Receive(int32_t type);  // asks for today's
    static bool IsAsked(int32_t type);  // for them, without an answer yet
    void Answered(int32_t type, bool isTaken);

private:
    std::vector<TimeCard> m_cards;
    PrizeClaims<int32_t> m_asked;  // cards
};

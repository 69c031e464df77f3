#pragma once
#include "features/activities/prize_claims.h"
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

struct SignInActivityDef;

enum class SignInState_Type : int32_t { NotCanSignIn, CanSignIn, YetSignIn };

// A day of the sign-in month and its award.
struct SIID {
    int32_t order = 0;  // from 1
    const SignInActivityDef* data = nullptr;
    std::shared_ptr<PropData> prop;  // null for none
};
// What the server gives besides, once so many days are signed.
struct SSID {
    int32_t serialDays = 0;
    std::shared_ptr<PropData> prop;
};

// The daily sign-in, in months of 28 days. One day can be signed at a time; the next follows when it was.
class SIDM : public SingleInstance<SIDM> {
public:
    SIDM();

    const std::vector<SIID>& days() const { return m_days; }
    const std::vector<SSID>& serial() const { return m_serial; }
    int32_t order() const { return m_order; }  // today's day; 0 until the server told it
    SignInState_Type StateOf(const SIID& day) const;
    bool IsGranted(const SSID& award) const { return HasBit(m_granted, award.serialDays); }
    int32_t serialSignIn() const { return m_serialSignIn; }  // signed days that count for those
    int32_t SignInDay() const;                               // signed days of this month
    bool reminder() const;                                   // today can be signed

    void SignIn();  // asks the server, with room for the award in the bag
    bool IsSigning() const { return m_asked.IsWaiting(m_order); }
    void Answered(int32_t order, bool isSigned);

    // By the server's word. Bit i of a mask belongs to day i.
    void InitSignIn(int32_t mask);
    void SetOrder(int32_t order);
    void SetSerialDays(int32_t days);
    void InitSerialState(int32_t mask);
    void SignInSuccess(int32_t order);
    void SerialSignInSuccess(int32_t days);
    void ResetByDay();
    void ResetByMonth();
    void Changed() const;  // the page and its dots look again

private:
    static bool HasBit(uint32_t mask, int32_t day) { return day > 0 && day < 32 && (mask >> day & 1) != 0; }

    PrizeClaims<int32_t> m_asked;  // days
    std::vector<SIID> m_days;
    std::vector<SSID> m_serial;
    uint32_t m_signed = 0, m_granted = 0;
    int32_t m_order = 0, m_serialSignIn = 0;
};

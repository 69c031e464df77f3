#pragma once
#include <string_view>

#include "framework/core/singletons.h"

struct SpecialRingDef;

enum class SpecialRingType : int32_t { NoLvUp = 1, CanLvUp, Transmit };

// The special rings of the player's career: activated once, some raised level by level.
class SpecialRingMgr : public SingleInstance<SpecialRingMgr> {
public:
    struct Ring {
        const SpecialRingDef* def = nullptr;
        int32_t level = 0;     // 0 until it is activated
        bool canRise = false;  // can be activated or raised now
    };
    const OrderedMap<int32_t, Ring>& Rings() const { return m_rings; }  // by id, in the table's order
    bool HaveTransmit() const;                                          // the ring that opens teleports is active
    bool HasReminder() const;

    void ReqSRActivateData();  // the career's rings anew, and their levels from the server
    void SetLevel(int32_t id, int32_t level);

    // Looks at all rings again after a change of what they cost or need.
    void SetSpecialRingRed();
    void RefSpecialRingRed(int32_t id);

    static bool CanOpen(std::string_view unlock);  // one of the conditions holds
    static bool CanLvUp(std::string_view cost);    // everything can be paid

private:
    void InitSpecialRingDef();

    OrderedMap<int32_t, Ring> m_rings;
};

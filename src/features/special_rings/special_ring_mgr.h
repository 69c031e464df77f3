#pragma once
#include <string_view>

#include "framework/core/singletons.h"
#include "items/request_pause.h"
#include "items/step_cost.h"

struct SkillDef;
struct SpecialRingDef;

enum class SpecialRingType : int32_t { NoLvUp = 1, CanLvUp, Transmit };

// The special rings of the player's career: activated once, some raised level by level.
class SpecialRingMgr : public SingleInstance<SpecialRingMgr> {
public:
    struct Ring {
        const SpecialRingDef* def = nullptr;
        int32_t level = 0;  // 0 until it is activated

        bool CanRise() const;  // can be activated or raised now
        SpecialRingType Type() const;
        int32_t MostLevels() const;
        const SkillDef* SkillAt(int32_t level) const;  // null beyond its levels
    };
    const OrderedMap<int32_t, Ring>& Rings() const { return m_rings; }  // by id, in the table's order
    const Ring* Find(int32_t id) const;
    bool HaveTransmit() const;  // the ring that opens teleports is active
    bool HasReminder() const;
    int32_t FirstToRise() const;   // 0 for none
    int32_t FirstToLevel() const;  // of those with levels: one that can be raised now, else one that isn't at its end

    void ReqSRActivateData();  // the career's rings anew, and their levels from the server
    static void LookAgain();   // an answer may have been lost
    void SetLevel(int32_t id, int32_t level);
    bool RequestActivate(int32_t id);  // false when it is too soon
    void RequestLevelUp(int32_t id);

    // One of several ways to activate a ring.
    struct Way {
        enum Kind : int32_t { Free = 1, Days, Vip, Gold };
        int32_t kind = 0, value = 0;

        int64_t Reached() const;
        bool IsMet() const;
        std::string Text() const;  // empty for a free one
    };
    static std::vector<Way> Ways(std::string_view unlock);
    static bool CanOpen(std::string_view unlock);
    static StepCost CostOf(std::string_view cost);  // as skills write it
    static bool CanLvUp(std::string_view cost);     // everything can be paid

private:
    void InitSpecialRingDef();

    OrderedMap<int32_t, Ring> m_rings;
    RequestPause m_pause;
};

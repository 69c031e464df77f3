#pragma once
#include "config/attributes.h"
#include "framework/core/singletons.h"
#include "items/step_cost.h"

enum class rune_slot_type : int32_t;
struct Soul_infoDef;
struct Soul_unlockDef;
namespace ProtoNetWorkMessage {
class gs2c_get_all_runes;
}

// The runes of four kinds of equipment, some in each slot, raised one by one.
class RuneStoneManager : public SingleInstance<RuneStoneManager> {
public:
    using Runes = std::map<int32_t, int32_t>;  // by type, the row of the level that each has reached
    const std::map<rune_slot_type, Runes>& MyRunes() const { return m_runes; }
    const Soul_infoDef* Find(rune_slot_type slot, int32_t type) const;  // null for none
    const Soul_infoDef* Lowest(rune_slot_type slot) const;              // the first of them; null for an empty slot

    static const Soul_unlockDef* SlotOf(rune_slot_type slot);
    static bool GetIsUnLock(rune_slot_type slot, bool show);
    static std::string WhenOpen(const Soul_unlockDef& slot);
    static bool IsOpen();  // for the player's level, else he is told

    static constexpr int32_t kNormalEssence = 80000021, kSuperiorEssence = 80000022;
    static StepCost CostOf(const Soul_infoDef& rune);  // of its next level
    static bool Check(const StepCost& cost);           // else tells what lacks, and where it is to be had
    static void OfferEssence(int32_t item);
    static std::string NameOf(const Soul_infoDef& rune);
    struct Bonus {
        int32_t level = 0;
        AttributeValues gives;
    };
    // What a slot gives besides once each of its runes has a level, in its rows' order.
    static std::vector<Bonus> BonusesOf(const Soul_unlockDef& slot, int32_t career);
    AttributeValues Sum() const;  // of all runes in open slots
    int32_t Fight() const;

    bool CanRise(rune_slot_type slot) const;  // its lowest rune
    bool HasReminder() const;

    void InitRequest();
    void GetAllRunes(const ProtoNetWorkMessage::gs2c_get_all_runes& message);
    void RequestUpgrade(rune_slot_type slot, int32_t type);
    void UpdateRune(rune_slot_type slot, int32_t type);  // it has been raised

private:
    std::map<rune_slot_type, Runes> m_runes;
};

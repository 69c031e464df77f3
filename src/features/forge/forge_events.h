#pragma once
#include "framework/core/event_bus.h"
#include "items/item.h"

class UIEventManager;

// What a recast made of a gem hole.
struct RecastProp {
    int32_t id = 0, value = 0;
};

// What the smith has done to a piece, told by its id once the piece has changed. Whatever shows pieces in general
// follows PlayerChanges.
namespace ForgeEvents {
template <class... Forms>
using Key = EventKey<UIEventManager, Forms...>;

inline constexpr Key<void(int64_t)> Strengthened{98, "EquipIntensifyResult"};
inline constexpr Key<void(int64_t)> Reverted{103, "EquipRevertResult"};
inline constexpr Key<void(int64_t)> Consolidated{110, "EquipConsolidateResult"};
inline constexpr Key<void(int64_t)> Starred{414, "EquipUpStartRef"};

// Offered for a piece, or given to it: what was rolled, the piece's id, and whether it is bound now.
inline constexpr Key<void(std::vector<Properity>, int64_t, int32_t)> Baptized{162, "EquipBaptizeResult"};
}  // namespace ForgeEvents

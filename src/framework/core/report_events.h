/*
 * Declares the typed keys of the events raised for analytics. A sender passes a key to Raise with
 * the arguments its type lists, as Helpers::SendUseItemMsg does with UseItem.
 */
#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// What the analytics service is told.
class ReportEventManager : public EventControler<ReportEventManager> {};
using ReportEM = SingleInstance<ReportEventManager>;

namespace ReportEventEnum {
template <class... Forms>
using Key = EventKey<ReportEventManager, Forms...>;

// Same arguments as BindGoldPurchurse, so the compiler doesn't notice a mix-up of the two.
inline constexpr Key<void(std::string, int32_t, double)> GoldPurchurse{0, "GoldPurchurse"};
inline constexpr Key<void(std::string, int32_t, double)> BindGoldPurchurse{1, "BindGoldPurchurse"};
inline constexpr Key<void(std::string, std::string, int32_t, double)> SpecialPurchurse{2, "SpecialPurchurse"};
inline constexpr Key<void(std::string)> TaskBegin{3, "TaskBegin"};
inline constexpr Key<void(std::string)> TaskComplete{4, "TaskComplete"};
inline constexpr Key<void(std::string)> TaskFailed{5, "TaskFailed"};
inline constexpr Key<void(int32_t)> LevelChange{6, "LevelChange"};
// The numbers jump from 6 to 9; they are written out, so moving a line changes no key.
inline constexpr Key<void(double, std::string)> GetFreeGold{9, "GetFreeGold"};
// The item's name, then how many are used.
inline constexpr Key<void(std::string, int32_t)> UseItem{10, "UseItem"};
// GACustomEvent2 takes the same three types with the number first, not last.
inline constexpr Key<void(std::string, std::string, int64_t)> GACustomEvent1{11, "GACustomEvent1"};
inline constexpr Key<void(int64_t, std::string, std::string)> GACustomEvent2{12, "GACustomEvent2"};
inline constexpr Key<void(int64_t, int32_t, int32_t, std::string)> QuickEquip{13, "QuickEquip"};
inline constexpr Key<void(int64_t, int32_t, int32_t, std::string)> QuickSkill{14, "QuickSkill"};
inline constexpr Key<void(int64_t, std::string, std::string, int32_t)> EquipTitle{15, "EquipTitle"};
inline constexpr Key<void(std::string)> OnClickGuide{16, "OnClickGuide"};
inline constexpr Key<void(std::string, std::string, int64_t)> FirstPay{17, "FirstPay"};
inline constexpr Key<void(std::string, std::string, int64_t, int32_t)> DailyPay{18, "DailyPay"};
}  // namespace ReportEventEnum

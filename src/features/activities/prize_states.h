#pragma once
#include <cstdint>

class PrizeData;
enum class Activity_Type : int32_t;

// How the server's numbers tell the states of an activity's prizes, for the lines of Variants. Bit i of a mask belongs
// to prize i, counted from 1.
//     static const Variants s_gift{Variants::OfRole, {{61, &PrizeStates::Count<Activity_Type::LoginGift>},
//                                                     {62, &PrizeStates::Claimed<Activity_Type::LoginGift>}}};
namespace PrizeStates {
void SetCount(Activity_Type type, int32_t count);
void SetReached(Activity_Type type, int32_t mask);
void SetReachedAnew(Activity_Type type, int32_t mask);
void SetClaimed(Activity_Type type, int32_t mask);
void SetOnlyClaimed(Activity_Type type, int32_t mask);
bool HasBit(int32_t mask, const PrizeData& prize);
bool IsOpen(Activity_Type type);

// Reaches the prizes whose condition it meets.
template <Activity_Type kType>
void Count(int32_t count) {
    SetCount(kType, count);
}
// These can be claimed and no others, whatever they were.
template <Activity_Type kType>
void Reached(int32_t mask) {
    SetReached(kType, mask);
}
// The same, but what was claimed stays so.
template <Activity_Type kType>
void ReachedAnew(int32_t mask) {
    SetReachedAnew(kType, mask);
}
// These were claimed; the others stay.
template <Activity_Type kType>
void Claimed(int32_t mask) {
    SetClaimed(kType, mask);
}
// These were claimed and no others: each day or round has its own.
template <Activity_Type kType>
void OnlyClaimed(int32_t mask) {
    SetOnlyClaimed(kType, mask);
}
template <Activity_Type kType>
void CountWhileOpen(int32_t count) {
    if (IsOpen(kType)) SetCount(kType, count);
}
template <Activity_Type kType>
void ClaimedWhileOpen(int32_t mask) {
    if (IsOpen(kType)) SetClaimed(kType, mask);
}
}  // namespace PrizeStates

/*
 * Counts and bit masks from the server become prize states here. Each setter finds the activity by
 * its type and gives ChangeStates a rule that maps one prize to its new state; without such an
 * activity the number is dropped. The rules differ in what they keep, so order matters: SetReached
 * wipes an earlier Yet, and a SetClaimed after it puts that back.
 */
#include "features/activities/prize_states.h"

#include "features/activities/activity_manager.h"

namespace {
using enum ActivityPrizeState_Type;
template <class Data = RewardActivityDataBase>
auto Rewards(Activity_Type type) {
    return ActivityManager::instance().Get<Data>(type);
}
}  // namespace

bool PrizeStates::HasBit(int32_t mask, const PrizeData& prize) {
    // Mask 6 names prizes 1 and 2. An index of 32 or more is turned away before the shift, which
    // would be undefined.
    return prize.prizeIndex() < 32 && (static_cast<uint32_t>(mask) >> prize.prizeIndex() & 1) != 0;
}
bool PrizeStates::IsOpen(Activity_Type type) {
    const auto activity = ActivityManager::instance().GetActivity(type);
    return activity && activity->state() == ActivityState_Type::Open;
}

void PrizeStates::SetCount(Activity_Type type, int32_t count) {
    const auto activity = Rewards<RewardUsualActivityDataBase>(type);
    if (!activity) return;
    // Read before SetTotal replaces the old count. A fall from 5 to 1 makes even claimed prizes
    // start from Not, and those with condition 1 become Can at once.
    const bool isAnew = count < activity->Reached().value_or(0);  // another day or round has begun
    activity->SetTotal(count);
    activity->ChangeStates([&](const PrizeData& prize) {
        const ActivityPrizeState_Type before = isAnew ? Not : prize.prizeState();
        return before == Not && prize.condition() <= count ? Can : before;
    });
    activity->ShowChange();  // how far he is
}
void PrizeStates::SetReached(Activity_Type type, int32_t mask) {
    if (const auto activity = Rewards(type)) {
        activity->ChangeStates([&](const PrizeData& prize) { return HasBit(mask, prize) ? Can : Not; });
    }
}
void PrizeStates::SetReachedAnew(Activity_Type type, int32_t mask) {
    if (const auto activity = Rewards(type)) {
        activity->ChangeStates([&](const PrizeData& prize) {
            return prize.prizeState() == Yet ? Yet : HasBit(mask, prize) ? Can : Not;
        });
    }
}
void PrizeStates::SetClaimed(Activity_Type type, int32_t mask) {
    if (const auto activity = Rewards(type)) {
        activity->ChangeStates([&](const PrizeData& prize) { return HasBit(mask, prize) ? Yet : prize.prizeState(); });
    }
}
void PrizeStates::SetOnlyClaimed(Activity_Type type, int32_t mask) {
    if (const auto activity = Rewards(type)) {
        activity->ChangeStates([&](const PrizeData& prize) {
            // A claim whose bit is gone falls back to Not, while a prize that can be claimed stays
            // so.
            return HasBit(mask, prize) ? Yet : prize.prizeState() == Yet ? Not : prize.prizeState();
        });
    }
}

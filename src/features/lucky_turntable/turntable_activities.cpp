/*
 * Defines the wheel's activity and the two that depend on it, for the number of turns and for the
 * place in the ranking, along with their red dots. The message handlers pass new figures to
 * SetExpend and SetRanking, which store them as the total and have the prizes looked at again. The
 * ranking also follows the wheel's end time: before it, its prizes can be earned but not claimed.
 */
#include "features/lucky_turntable/turntable_activities.h"

#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"

namespace {
using enum Activity_Type;
const ActivityRecord<LuckyTurntableActivityData> kTurntable{LuckyTurntable};
const ActivityRecord<LuckyTurntableCountActivityData> kTurns{LuckyTurntableCount};
const ActivityRecord<LuckyTurntableRankingActivityData> kPlaces{LuckyTurntableRanking};

// Something to claim, or to turn for.
template <Activity_Type kType>
bool Reminds() {
    const auto activity = ActivityManager::instance().GetActivity(kType);
    return activity && activity->reminder();
}
const RedDotRule kTurnsDot{XRedDotEnum::LuckyTurntableCount, &Reminds<LuckyTurntableCount>};
const RedDotRule kPlacesDot{XRedDotEnum::LuckyTurntableRanking, &Reminds<LuckyTurntableRanking>};
const RedDotRule kDot{XRedDotEnum::LuckyTurntable, [] {
                          const auto wheel = ActivityManager::instance().GetActivity(LuckyTurntable);
                          return wheel && wheel->state() == ActivityState_Type::Open &&
                                 LuckyTurntableActivityData::surplus() > 0;
                      }};

template <class Data>
std::shared_ptr<Data> Self(Data& activity) {
    // Shares ownership with the pointer that already holds the activity, so it must be owned by a
    // shared_ptr before Open or Close raises its event.
    return std::static_pointer_cast<Data>(activity.shared_from_this());
}
}  // namespace

// Needs no activity object, so the window can show the tickets even when the wheel is absent.
// Without settings the count is 0.
int32_t LuckyTurntableActivityData::surplus() {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    return settings ? Helpers::GetPileNumber(settings->m_raffle_ticket) : 0;
}
// The wheel is asked for again only if prizes are already loaded. Otherwise nothing is out of
// date, and the window asks when it is shown.
void LuckyTurntableActivityData::Open() {
    TimedActivityData::Open();
    // Weeks later it has other prizes, and counts anew.
    if (!LuckyTurntableManager::instance().items().empty()) LuckyTurntableManager::RequestWheel();
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntable);
    Raise(UIEventEnum::LuckyTurntableOpen, Self(*this));
}
void LuckyTurntableActivityData::Close() {
    TimedActivityData::Close();
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntable);
    Raise(UIEventEnum::LuckyTurntableClose, Self(*this));
    const auto places = ActivityManager::instance().Get<LuckyTurntableRankingActivityData>(LuckyTurntableRanking);
    if (places) places->WheelHasClosed();
}

LuckyTurntableCountActivityData::LuckyTurntableCountActivityData(const ActivityDef& def) : OwnGoalActivityData(def) {
    m_isHaveCountdown = true;
    m_total = 0;
}
void LuckyTurntableCountActivityData::SetExpend(int32_t count) {
    SetTotal(count);
    Look();
}
void LuckyTurntableCountActivityData::LookAtPrizes() {
    OwnGoalActivityData::LookAtPrizes();
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntableCount);
}

LuckyTurntableRankingActivityData::LuckyTurntableRankingActivityData(const ActivityDef& def)
    : OwnGoalActivityData(def) {
    m_isHaveCountdown = true;
}
// The total of this activity is a place, where less is better and 0 means none. That is why IsMet
// is overridden with a span instead of a goal to reach.
void LuckyTurntableRankingActivityData::SetRanking(int32_t ranking) {
    SetTotal(ranking);
    Look();
}
std::string LuckyTurntableRankingActivityData::Note(const PrizeData&) const {
    return ranking() > 0 ? Format("你现在第 {0} 名", ranking()) : "你还没有名次";
}
void LuckyTurntableRankingActivityData::RequestData() { LuckyTurntableManager::RequestWheel(); }
// The race goes on as long as the wheel turns; what it brings can be claimed for some days more.
bool LuckyTurntableRankingActivityData::IsDecided() const {
    // The wheel's end counts, and this activity's own only if there is no wheel. If the wheel ends
    // at 1000 and the ranking at 1500, the race is decided from 1000 on.
    const auto wheel = ActivityManager::instance().GetActivity(LuckyTurntable);
    return (wheel ? wheel->endTime() : endTime()) <= Helpers::serverTime();
}
std::string LuckyTurntableRankingActivityData::Lacking(const PrizeData& prize) const {
    // Such a prize lacks nothing but the end of the race, so the text says that instead of a
    // missing amount.
    const bool isHis = prize.prizeState() == ActivityPrizeState_Type::Can;
    return isHis ? "结束后领取" : OwnGoalActivityData::Lacking(prize);
}
bool LuckyTurntableRankingActivityData::MayClaim(const PrizeData& prize) const {
    return IsDecided() && OwnGoalActivityData::MayClaim(prize);
}
bool LuckyTurntableRankingActivityData::Claim(const PrizeData& prize) {
    constexpr int32_t kNotYet = 904064;
    // MayClaim makes the same check silently; here the player is told why nothing happens.
    if (IsDecided()) return OwnGoalActivityData::Claim(prize);
    Helpers::Say(kNotYet);
    return false;
}
bool LuckyTurntableRankingActivityData::IsMet(const PrizeData& prize) const {
    // Both ends belong to the span: with 4 and 10, places 4 to 10 win the prize, 3 and 11 do not.
    // Place 0 stays outside as long as the span starts at 1 or later.
    return prize.param1() <= m_total && m_total <= prize.condition();
}
void LuckyTurntableRankingActivityData::LookAtPrizes() {
    OwnGoalActivityData::LookAtPrizes();
    // A prize can be met before it may be claimed, so the reminder is withdrawn until the race is
    // decided. This comes before the update, because the red dot's rule reads the reminder.
    if (!IsDecided()) SetReminder(false);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntableRanking);
}

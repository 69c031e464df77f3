/*
 * Reward activities are tied here to their data classes and to the source of their progress. In
 * the first half the server's numbers go through kStates into PrizeStates, which changes the
 * prizes. In the second half the client compares the player's own level, wings, titles, power or
 * online time with the conditions in Look, and the server only adds what was claimed. Both ways
 * end in the prize states; LookAtPrizes is overridden where an event must be raised or the
 * activity must hide.
 */
#include "features/activities/reward_records.h"

#include "config/activity_tables.h"
#include "config/appearance_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activities/prize_states.h"
#include "features/titles/title_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/variants.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "units/unit_records.h"

// ---- What the server counts

namespace {
using enum Activity_Type;
using namespace PrizeStates;

class LoginGiftActivityData : public CountingActivityData {
public:
    using CountingActivityData::CountingActivityData;

protected:
    void LookAtPrizes() override {
        // The base goes first, so that listeners to the event find its work done.
        CountingActivityData::LookAtPrizes();
        Raise(UIEventEnum::LoginGiftStateChange);
    }
};

const ActivityRecord<RewardUsualActivityDataBase> kPlain{RoundTask};
const ActivityRecord<LoginGiftActivityData> kLoginGift{LoginGift};
const ActivityRecord<SinglePaycheckActivityData> kSinglePaycheck{SinglePaycheck};
const ActivityRecord<TimedActivityData> kTimed{DailyPaycheck, TurntableRanking, HappyReward};
const ActivityRecord<CountingActivityData> kCounting{TotalPaycheck,  TotalExpend, DailyExpend,   DailyTotalPaycheck,
                                                     PeriodTotalPay, PeriodSpend, TurntableCount};
const ActivityRecord<BigGiftActivityData> kBigGifts{OnceRechargeGift, LevelBigGift};

// Values 66 and 71 count only while TotalPaycheck is open; one that comes earlier is dropped, not
// kept for later. For DailyPaycheck, 73 leaves claimed prizes alone and only 74 takes a claim
// back, so it needs both.
const Variants kStates{Variants::OfRole,
                       {{24, &Claimed<UpgradeLevel>},
                        {25, &Claimed<Fighting>},
                        {26, &Claimed<Wing>},
                        {44, &Claimed<Title>},
                        {51, [](int32_t seconds) { ActivityManager::instance().SetOnlineTime(seconds); }},
                        {52, &Claimed<Online>},
                        {61, &Count<LoginGift>},
                        {62, &Claimed<LoginGift>},
                        {63, &Reached<SinglePaycheck>},
                        {64, &Count<TotalExpend>},
                        {65, &Claimed<SinglePaycheck>},
                        {66, &ClaimedWhileOpen<TotalPaycheck>},
                        {67, &Claimed<TotalExpend>},
                        {71, &CountWhileOpen<TotalPaycheck>},
                        {72, &Claimed<TurntableCount>},
                        {73, &ReachedAnew<DailyPaycheck>},
                        {74, &OnlyClaimed<DailyPaycheck>},
                        {122, &Count<DailyTotalPaycheck>},
                        {123, &Claimed<DailyTotalPaycheck>}}};
}  // namespace

// Money charged or spent may be counted in rounds of so many days; then the text says how many are left.
std::string CountingActivityData::content() const {
    const bool hasRounds = type() == TotalPaycheck || type() == TotalExpend;
    // Arguments that hold no number give 0, which means no rounds and the plain text.
    const int32_t round = hasRounds ? ReadInt(m_def.m_args).value_or(0) : 0;
    // Before the start the difference is negative and counts as day 0.
    const int64_t days = std::max<int64_t>(Helpers::serverTime() - m_startTime, 0) / 86400;
    // With rounds of 7 days and 9 days gone, 9 % 7 is 2 and 5 are left. The first day of a round
    // shows 7, and the number never gets down to 0.
    const std::string text = round > 0 ? Format(m_content, round - days % round) : m_content;
    return m_def.m_details == 0 ? text : text + "\n" + Format(details(), m_total.value_or(0));
}

// A row that came from the server has no plain name.
std::string BigGiftActivityData::name() const { return m_def.m_des.empty() ? m_name : m_def.m_des; }
void BigGiftActivityData::WillOpen(int32_t startTime, int32_t endTime) {
    RewardActivityDataBase::WillOpen(startTime, endTime);
    // The gift opens as soon as it is announced, without waiting for startTime.
    Open();
}

void SinglePaycheckActivityData::RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state,
                                                   bool isRefreshPanel) {
    // A claim passes through the base twice: first as Yet, so that it is handled like any other
    // claim, then as Not, from which the next payment can make it Can again. Other states pass
    // once.
    TimedActivityData::RewardStateChange(prizeIndex, state, isRefreshPanel);
    if (state != ActivityPrizeState_Type::Yet) return;
    TimedActivityData::RewardStateChange(prizeIndex, ActivityPrizeState_Type::Not, isRefreshPanel);
}

// ---- What the player has by himself

namespace {
// The watches below are given a plain function, so the type is bound as a template argument.
template <Activity_Type kType>
void LookAt() {
    OwnGoalActivityData::Look(kType);
}
const ActivityRecord<UpgradeLevelActivityData> kLevel{UpgradeLevel};
const ActivityRecord<WingActivityData> kWings{Wing};
const ActivityRecord<TitleActivityData> kTitles{Title};
const ActivityRecord<FightingActivityData> kPower{Fighting};
const ActivityRecord<OnlineActivityData> kOnline{Online};

// Level and rebirths both lead to the same activity, because its prizes may ask for either.
const PlayerWatch kUpgrade{Property_Type::Level, &LookAt<UpgradeLevel>};
const PlayerWatch kRebirth{Property_Type::ZSLevel, &LookAt<UpgradeLevel>};
const PlayerWatch kNewWings{Property_Type::Wing, &LookAt<Wing>};
const PlayerWatch kNewPower{Property_Type::FightPower, &LookAt<Fighting>};
}  // namespace

void OwnGoalActivityData::Look() {
    using enum ActivityPrizeState_Type;
    const bool isChanged = ChangeStates([this](const PrizeData& prize) {
        // What was claimed is never undone here. Otherwise a prize that is no longer met falls
        // back only if CanBeLost: with a condition of 4500, power falling from 5000 to 4000 turns
        // Can into Not, while a level prize would stay Can.
        if (prize.prizeState() == Yet) return Yet;
        return IsMet(prize) ? Can : CanBeLost() ? Not : prize.prizeState();
    });
    if (!isChanged) ShowChange();  // how far he is
}
void OwnGoalActivityData::Open() {
    RewardUsualActivityDataBase::Open();
    // Prizes that are already met at the opening can so be claimed at once, before the player's
    // values next change.
    Look();
}
void OwnGoalActivityData::Look(Activity_Type type) {
    const auto goals = ActivityManager::instance().Get<OwnGoalActivityData>(type);
    // An activity that is absent or hidden, as a lasting one is once all is claimed, is passed
    // over.
    if (goals && goals->isShow()) goals->Look();
}
void LastingGoalActivityData::Read() {
    OwnGoalActivityData::Read();
    // These are shown from their construction on, so they are looked at after reading and don't
    // wait for Open.
    if (isShow()) Look();
}
void LastingGoalActivityData::LookAtPrizes() {
    OwnGoalActivityData::LookAtPrizes();
    // An activity without prizes hides too, since all_of is true for an empty list. The flag is
    // worked out anew each time, so a prize that leaves Yet brings the activity back.
    m_isShow = !std::ranges::all_of(
        m_prize, [](const auto& prize) { return prize->prizeState() == ActivityPrizeState_Type::Yet; });
}

std::optional<int32_t> UpgradeLevelActivityData::Reached() const { return Helpers::level(); }
bool UpgradeLevelActivityData::IsMet(const PrizeData& prize) const {
    // Both are compared on their own: a prize for level 80 and 2 rebirths isn't met at level 90
    // with 1.
    return prize.condition() <= Helpers::level() && prize.param1() <= Helpers::playerData().m_zsLevel;
}
std::optional<int32_t> WingActivityData::Reached() const {
    const WingDef* wings = WingDefManager::instance().GetDataByID(Helpers::playerInfo().m_wings);
    // Wings that aren't in the table count as 0.
    return wings ? wings->m_quality : 0;
}
bool TitleActivityData::IsMet(const PrizeData& prize) const {
    const auto& titles = UTitleData::instance().HaveTitleList();
    const auto title = titles.find(prize.condition());
    // Being in the list isn't enough: the title's value must be -1 or its state 1. The base's rule
    // can't serve here, as the condition is a title's id and Reached has no number to compare with
    // it.
    return title != titles.end() && (title->second.value == -1 || title->second.state == 1);
}
std::optional<int32_t> FightingActivityData::Reached() const { return Helpers::playerInfo().m_fightingCapacity; }

OnlineActivityData::OnlineActivityData(const ActivityDef& def) : OwnGoalActivityData(def) {
    const auto look = [this] {
        // The timer runs from construction to destruction, so the state is asked each time.
        if (state() == ActivityState_Type::Open) Look();
    };
    m_timer = TimeTaskManager::instance().AddTask({this, look}, 0, 1);
}
// The task calls back into this object and must not outlive it.
OnlineActivityData::~OnlineActivityData() { TimeTaskManager::instance().RemoveTask(m_timer); }
std::optional<int32_t> OnlineActivityData::Reached() const { return ActivityManager::instance().onlineTime(); }
std::string OnlineActivityData::Lacking(const PrizeData& prize) const {
    constexpr int32_t kLeft = 80035;
    // With a condition of 1800 and 754 seconds reached, 1046 are left, shown as 17 and 26. Once
    // the time is reached it stays at 0.
    const int32_t left = std::max(prize.condition() - Reached().value_or(0), 0);
    return Helpers::Language(kLeft, left / 60, left % 60);
}
void OnlineActivityData::LookAtPrizes() {
    OwnGoalActivityData::LookAtPrizes();
    Raise(UIEventEnum::OnlineStateChange);
}

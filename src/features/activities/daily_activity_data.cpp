/*
 * Runs the day's timed events from announcement to end and registers which record class serves
 * which kinds. WillOpen takes the hours, a timer leads to Open, and Open may set another timer
 * that leads to Close. Both change the state first and then raise events and reminders that read
 * it. The usual events also share one notice in the activity manager, where the latest to claim it
 * wins.
 */
#include "features/activities/daily_activity_data.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/tasks/task_award.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "player/player_watch.h"

namespace {
using enum Activity_Type;
// Opens as soon as it is announced.
class HeavenChestActivityData : public DailyActivityDataBase {
public:
    explicit HeavenChestActivityData(const ActivityDef& def) : DailyActivityDataBase(def) { m_isHaveCountdown = true; }
    void WillOpen(int32_t startTime, int32_t endTime) override {
        DailyActivityDataBase::WillOpen(startTime, endTime);
        // Comes after the base has taken the times, and does not wait for the start.
        Open();
    }
};

const ActivityRecord<DailyActivityDataBase> kPlain{Dreamland, BossHome};
const ActivityRecord<HeavenChestActivityData> kChest{HeavenChest};
const ActivityRecord<DailyUsualActivityDataBase> kUsual{MonsterSiege, CarriageDoubleReward, EatChicken};
const ActivityRecord<FeastActivityData> kFeast{Feast};
const ActivityRecord<KungFuActivityData> kKungFu{KungFu};
const ActivityRecord<ExorciseDemonsActivityData> kDemons{ExorciseDemons};
const ActivityRecord<BraveTrialsActivityData> kTrials{BraveTrials, FaBaoTrial};
const ActivityRecord<FamTreasureActivityData> kTreasures{FamTreasure, RuneStoneActivity};

// Reads the state and the player's level, so it has to run again after either changes.
void Remind(DailyActivityDataBase& event) {
    event.SetReminder(event.state() == ActivityState_Type::Open && Helpers::level() >= event.level());
}
// An event that opened while the player's level was too low begins to remind as soon as he reaches
// it, without opening again.
const PlayerWatch kLevel{Property_Type::Level, [] {
                             for (const auto& [id, activity] : ActivityManager::instance().data()) {
                                 if (auto* event = dynamic_cast<DailyActivityDataBase*>(activity.get())) Remind(*event);
                             }
                         }};
}  // namespace

void DailyActivityDataBase::Read() {
    ActivityDataBase::Read();
    const std::vector<std::string> hours = Split(Replace(m_def.m_times, ";", ","), ',');  // "19,30,20,0;21,0,21,30"
    // The text from the table serves as a pattern for the hours. One span gives 4 numbers and two
    // spans give 8; with any other count the text stays as it was.
    if (hours.size() == 4 || hours.size() == 8) m_activityTime = FormatList(m_activityTime, hours);
    // Without this a second Read would list the rewards twice.
    m_props.clear();
    for (const int32_t id : Helpers::NormalDecodeToInt(m_def.m_reward)) {
        const ActivityPrizeDef* prize = ActivityPrizeDefManager::instance().GetDataByID(id);
        if (!prize) continue;
        const PropList rewards = TaskAwards::Of(prize->m_awardItems, prize->m_zhanShiAwardItems,
                                                prize->m_faShiAwardItems, prize->m_daoShiAwardItems);
        m_props.insert(m_props.end(), rewards.begin(), rewards.end());
    }
}

void DailyActivityDataBase::Open() {
    m_state = ActivityState_Type::Open;
    Raise(UIEventEnum::ActivityDailyOpen, id());
    Remind(*this);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::AllPlayActivity);
}
void DailyActivityDataBase::Close() {
    m_state = ActivityState_Type::Close;
    Raise(UIEventEnum::ActivityDailyClose, id());
    Remind(*this);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::AllPlayActivity);
}

DailyUsualActivityDataBase::DailyUsualActivityDataBase(const ActivityDef& def) : DailyActivityDataBase(def) {
    // For these two kinds Open sets no closing timer, so their end is left to a call of Close from
    // elsewhere.
    m_isHaveCountdown = type() != SandCityWar && type() != NewBastion;  // whose windows have more to say
}
void DailyUsualActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    DailyActivityDataBase::WillOpen(startTime, endTime);
    // May open the event at once if its start has passed. Open has then set the notice itself,
    // which is why the next line returns.
    Check();
    if (m_startTime <= Helpers::serverTime()) return;
    ActivityManager::instance().notice = shared_from_this();
    Raise(UIEventEnum::ActivityWillOpenNotice);
}
// Again and again: while the machine sleeps the hours go on, but no timer does.
void DailyUsualActivityDataBase::Check() {
    constexpr int64_t kLooks = 5;
    // Clears the handle along with the task, so that m_timer never names a look that is already
    // done.
    TimeTaskManager::instance().RemoveTask(std::exchange(m_timer, nullptr));
    // With 12 seconds to go it looks again after 5, 5 and 2 seconds, then opens.
    const int64_t wait = m_startTime - Helpers::serverTime();
    if (wait <= 0) return Open();
    m_timer = TimeTaskManager::instance().AddTask({this, &DailyUsualActivityDataBase::Check},
                                                  static_cast<float>(std::min(wait, kLooks)));
}
void DailyUsualActivityDataBase::Open() {
    DailyActivityDataBase::Open();
    // Otherwise a look still waiting from Check would open the event a second time.
    TimeTaskManager::instance().RemoveTask(std::exchange(m_timer, nullptr));  // the server may be early
    // The server ends it; should its word be lost, it is over a little later all the same.
    constexpr int64_t kGrace = 30;
    // With 600 seconds left the timer closes it after 630. If the end has already passed, no timer
    // is set.
    const int64_t left = m_endTime - Helpers::serverTime();
    if (left > 0 && m_isHaveCountdown)
        m_timer = TimeTaskManager::instance().AddTask({this, &DailyUsualActivityDataBase::Close},
                                                      static_cast<float>(left + kGrace));
    ActivityManager::instance().notice = shared_from_this();
    Raise(UIEventEnum::ActivityWillOpenNotice);  // shown where there is room for it
}
void DailyUsualActivityDataBase::Close() {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_timer, nullptr));
    DailyActivityDataBase::Close();
    // Another event may have put itself in the notice since, and that one must stay.
    if (ActivityManager::instance().notice.get() != this) return;
    ActivityManager::instance().notice.reset();
    Raise(UIEventEnum::ActivityWillOpenNotice);
}

void FamTreasureActivityData::WillOpen(int32_t startTime, int32_t endTime) {
    DailyUsualActivityDataBase::WillOpen(startTime, endTime);
    // The amounts start from zero and then show what UpdateAwardNumber reports as won.
    for (const auto& prop : m_props) prop->UpdateNumber(0);
}
void FamTreasureActivityData::UpdateAwardNumber(int32_t itemId, int32_t number) {
    const auto found =
        std::find_if(m_props.begin(), m_props.end(), [&](const auto& prop) { return prop->id() == itemId; });
    // Items that are not among the listed rewards are ignored.
    if (found != m_props.end()) (*found)->UpdateNumber(number);
}

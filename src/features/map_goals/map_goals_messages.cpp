/*
 * Carries the server's numbers for goal maps into the shared activity objects and tells the
 * panels. A handler finds the activity, writes the new values and raises its event last, so a
 * listener reads the fresh state. Without a matching activity a message in kGoals is dropped,
 * whereas the two feast variants in kFeast still raise their event. Full reports come through
 * kGoals; a variant changes only one sum in between.
 */
#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "net/variants.h"
#include "proto/activity.pb.h"
#include "proto/activity_map.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

// What the server counts for the player on a map with a goal.
namespace {
template <class Data>
std::shared_ptr<Data> Event(Activity_Type type) {
    // Null covers both cases, no such activity and one of another class, so callers need a single
    // check.
    return std::dynamic_pointer_cast<Data>(ActivityManager::instance().GetActivity(type));
}

// What was bought isn't offered any longer.
void SetTimes(FeastActivityData& feast, int32_t times) {
    feast.DoubleTimes = times;
    IUIPanel* choice = UIManager::instance().GetUI("UIFeastRewardChoose");
    // Zero means nothing has been bought, so an open choice stays; any other value closes it.
    if (choice && times != 0) UIManager::instance().CloseUI(*choice);
}

void OnFeast(const gs2c_enter_map_activity& message) {
    const auto feast = Event<FeastActivityData>(Activity_Type::Feast);
    if (!feast) return;
    feast->exp = message.exp();
    feast->gold = message.coin();
    SetTimes(*feast, message.times());
    Raise(UIEventEnum::FeastOpen, feast);
}
void OnFeastBought(const gs2c_buy_map_exp& message) {
    const auto feast = Event<FeastActivityData>(Activity_Type::Feast);
    // A refused purchase leaves the data and the open choice as they were, and no event goes out.
    if (!feast || message.ret_code() != 0) return;
    SetTimes(*feast, message.times());
    Raise(UIEventEnum::FeastBuy);
}

void OnContest(const gs2c_contest_field_info& message) {
    const auto contest = Event<KungFuActivityData>(Activity_Type::KungFu);
    if (!contest) return;
    contest->score = message.kill_score();
    contest->killNumber = message.kill_num();
    contest->ranking = message.kill_rank();
    Raise(UIEventEnum::KungFuOpen, contest);
}

template <class Message>
void Count(const Message& message, const UIEventEnum::Key<void(std::shared_ptr<ExorciseDemonsActivityData>)>& demons,
           const UIEventEnum::Key<void(std::shared_ptr<BraveTrialsActivityData>)>& trials) {
    // kTrials follows as 2. A message of another type passes both branches without effect.
    enum : int32_t { kDemons = 1, kTrials };
    if (message.type() == kDemons) {
        const auto event = Event<ExorciseDemonsActivityData>(Activity_Type::ExorciseDemons);
        if (!event) return;
        event->number = message.value();
        Raise(demons, event);
    }
    if (message.type() == kTrials) {
        const auto event = Event<BraveTrialsActivityData>(Activity_Type::BraveTrials);
        if (!event) return;
        event->number = message.value();
        Raise(trials, event);
    }
}

template <class Message>
void Award(const Message& message, const UIEventEnum::Key<void(std::shared_ptr<DailyActivityDataBase>)>& told) {
    // Looked up by the id in the message and not by a fixed type, so one handler serves whichever
    // activity has data derived from DailyActivityDataBase.
    const auto event = std::dynamic_pointer_cast<DailyActivityDataBase>(
        ActivityManager::instance().GetActivity(message.activity_id()));
    if (!event) return;
    // The items are written before the single event, so the panel isn't told of half an update.
    for (const activity_map_award& item : message.items()) event->UpdateAwardNumber(item.item_id(), item.item_number());
    Raise(told, event);
}

const Processers kGoals{
    {GameCode::cmd_gs2c_enter_map_activity, OnFeast},
    {GameCode::cmd_gs2c_buy_map_exp, OnFeastBought},
    {GameCode::cmd_gs2c_contest_field_info, OnContest},
    {GameCode::cmd_gs2c_exp_coin_map,
     [](const gs2c_exp_coin_map& message) {
         Count(message, UIEventEnum::ExorciseDemonsOpen, UIEventEnum::BraveTrialsOpen);
     }},
    {GameCode::cmd_gs2c_update_exp_coin_map,
     [](const gs2c_update_exp_coin_map& message) {
         Count(message, UIEventEnum::ExorciseDemonsUpdate, UIEventEnum::BraveTrialsUpdate);
     }},
    {GameCode::cmd_gs2c_activity_map_award,
     [](const gs2c_activity_map_award& message) { Award(message, UIEventEnum::ActivityAwardOpen); }},
    {GameCode::cmd_gs2c_activity_map_award_update,
     [](const gs2c_activity_map_award_update& message) { Award(message, UIEventEnum::ActivityAwardUpdate); }},
};

const Variants kFeast{Variants::OfRole,
                      {{27,
                        [](int32_t exp) {
                            const auto feast = Event<FeastActivityData>(Activity_Type::Feast);
                            if (feast) feast->exp = exp;
                            // Raised outside the check: listeners hear it even when there is no
                            // feast to write to.
                            Raise(UIEventEnum::FeastExpUpdate);
                        }},
                       {28, [](int32_t gold) {
                            const auto feast = Event<FeastActivityData>(Activity_Type::Feast);
                            if (feast) feast->gold = gold;
                            Raise(UIEventEnum::FeastGoldUpdate);
                        }}}};
}  // namespace

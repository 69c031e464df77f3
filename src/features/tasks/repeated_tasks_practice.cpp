/*
 * Plays the server's part for daily and resident tasks in practice. The handlers registered below
 * answer the client's requests, and the progress behind them sits in the role's PracticeRepeated,
 * which is reached through RepeatedOf so that a new day is noticed on the first access. Finishing
 * a task goes through FinishRepeated, which gives the reward, moves the index on and tells the
 * client what comes next.
 */
#include "config/task_tables.h"
#include "features/activities/activities_practice.h"
#include "features/daily_goals/daily_goals_practice.h"
#include "features/tasks/task.h"
#include "features/tasks/tasks_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/money_practice.h"
#include "player/player_practice.h"
#include "proto/task.pb.h"
#include "support/practice_server.h"
#include "units/deeds_practice.h"

using namespace ProtoNetWorkMessage;

// The daily tasks, one after the other, and the ridge patrol, three times a day.
namespace {
// Get refuses a daily task once the index reaches kFree plus those bought. The client counts with
// a free number from its own table, so the two have to agree.
constexpr int32_t kFree = 10, kMostStars = 10, kRounds = 3;

// The index runs past the end of the table and wraps: with 25 rows, index 27 gives the row at 2.
// Gives null when the table is empty, the task's row is missing or the role's level is too low.
const Daily_taskDef* TodaysTask(PracticeRole& role) {
    const auto all = Daily_taskDefManager::instance().data();
    if (all.empty()) return nullptr;
    const Daily_taskDef& def = all[static_cast<std::size_t>(RepeatedOf(role).index) % all.size()];
    const TaskDef* task = TaskDefManager::instance().GetDataByID(def.m_task_id);
    return task && role.level >= task->m_minLevel ? &def : nullptr;
}

void TellDaily(PracticeLink& link) {
    const auto& daily = RepeatedOf(*link.role);
    const Daily_taskDef* def = TodaysTask(*link.role);
    gs2c_daily_task_info info;
    info.set_index(daily.index);
    // Id 0 tells the client that there is no daily task for this role now.
    info.set_task_id(def ? def->m_task_id : 0);
    info.set_task_star(daily.star);
    info.set_buy_count(daily.bought);
    link.Send(info);
}

// The caller hands in how to append an entry, so that the entries land directly in its own
// message. A task not yet done today gets a count of 0 from the map.
template <class Add>
void EachResident(PracticeLink& link, const Add& add) {
    for (const TaskDef& def : TaskDefManager::instance().data()) {
        if (static_cast<Task_Type>(def.m_type) != Task_Type::ResidentDaily || link.role->level < def.m_minLevel)
            continue;
        resident_task_info& info = add();
        info.set_task_id(def.m_id);
        info.set_finish_count(RepeatedOf(*link.role).rounds[def.m_id]);
        info.set_max_count(kRounds);
    }
}

void Welcome(PracticeLink& link) {
    TellDaily(link);
    gs2c_all_resident_task_info all;
    EachResident(link, [&]() -> resident_task_info& { return *all.add_all_resident_list(); });
    link.Send(all);
}

void Get(PracticeLink& link, const c2gs_get_daily_task& request) {
    enum : int32_t { kDone = 1, kRefused, kNoToken };
    if (!link.role) return;
    const auto& daily = RepeatedOf(*link.role);
    const Daily_taskDef* def = TodaysTask(*link.role);
    const std::vector<int32_t> token = TableHelper::GetIntArray(def ? def->m_fuzi : "", ",");
    const bool isAtOnce = request.isonekeyfinish() == 1;
    gs2c_get_daily_task reply;
    reply.set_code(def && daily.index < kFree + daily.bought ? kDone : kRefused);
    // The token list is read just when the code is kDone, which requires a row; without a row the
    // list is built from an empty text.
    if (reply.code() == kDone && isAtOnce && CountItems(*link.role, token[0]) < token[1]) reply.set_code(kNoToken);
    if (reply.code() == kDone) TasksOf(link).accepted[def->m_task_id] = 0;
    link.Send(reply);
    if (reply.code() != kDone || !isAtOnce) return;
    TakeItems(link, token[0], token[1]);
    // Finishing at once accepts and completes in one go, so the entry made above is removed again.
    // The completion is sent before FinishRepeated announces the following task.
    TasksOf(link).accepted.erase(def->m_task_id);
    gs2c_complete_task done;
    done.set_task_data_id(def->m_task_id);
    done.set_ret_code(0);
    link.Send(done);
    FinishRepeated(link, *TaskDefManager::instance().GetDataByID(def->m_task_id), 1);
}

const PracticeWelcome kWelcome{5, Welcome, true};
// The counters need no reset here, since RepeatedOf does that on its first call of the day; the
// client just has to be told.
const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    TellOffers(link);
    Welcome(link);
}};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_daily_task_info,
     [](PracticeLink& link, const c2gs_daily_task_info&) {
         if (link.role) Welcome(link);
     }},
    {GameCode::cmd_c2gs_get_daily_task, Get},
    {GameCode::cmd_c2gs_refresh_daily_task_star,
     [](PracticeLink& link, const c2gs_refresh_daily_task_star&) {
         if (!link.role) return;
         auto& daily = RepeatedOf(*link.role);
         // Each refresh adds two stars up to the cap, so 9 becomes 10 and not 11.
         daily.star = std::min(daily.star + 2, kMostStars);
         GiveCoins(link, -TodaysTask(*link.role)->mrefreshCostMoney);
         gs2c_refresh_daily_task_star reply;
         reply.set_star(daily.star);
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_buy_daily_task_count,
     [](PracticeLink& link, const c2gs_buy_daily_task_count&) {
         enum : int32_t { kBought = 1, kNoGold };
         const Daily_taskDef* def = link.role ? TodaysTask(*link.role) : nullptr;
         const std::vector<int32_t> price = TableHelper::GetIntArray(def ? def->m_buy_count_consume : "", ",");
         // Without a task or a full price there is no answer at all. Otherwise a reply and the
         // daily state follow, and the bought count grows only if the payment went through.
         if (price.size() < 2) return;
         gs2c_buy_daily_task_count reply;
         reply.set_code(Pay(link, price[0], price[1]) ? kBought : kNoGold);
         if (reply.code() == kBought) ++RepeatedOf(*link.role).bought;
         link.Send(reply);
         TellDaily(link);
     }},
};
}  // namespace

// The daily task that he is at stays his on the next day.
PracticeRepeated& RepeatedOf(PracticeRole& role) {
    auto& repeated = role.Of<PracticeRepeated>();
    // The exchange stores today and hands back the day stored before, so the reset below runs on
    // the first call of a day and later calls return here.
    if (std::exchange(repeated.day, PracticeRole::Today()) == PracticeRole::Today()) return repeated;
    const auto all = static_cast<int32_t>(Daily_taskDefManager::instance().data().size());
    // Dropping whole turns leaves TodaysTask on the same row: with 10 rows, 13 becomes 3. The
    // lower bound of 1 avoids dividing by zero on an empty table.
    repeated.index %= std::max(all, 1);
    repeated.bought = 0;
    repeated.rounds.clear();
    return repeated;
}

bool IsRepeated(const TaskDef& def) {
    const auto type = static_cast<Task_Type>(def.m_type);
    return type == Task_Type::Daily || type == Task_Type::ResidentDaily;
}

// The comma belongs to what is searched for, so star 1 does not match an entry of star 10. Behind
// it one character and its comma are skipped: for star 1, "1,0,0,2,0012" gives "0,2,0012".
std::optional<std::string> DailyTarget(PracticeRole& role, const TaskDef& def) {
    const Daily_taskDef* daily = Daily_taskDefManager::instance().GetDataByID(def.m_id);
    if (!daily) return std::nullopt;
    const std::string star = ToText(RepeatedOf(role).star) + ",";
    for (const std::string& entry : Split(daily->m_daily_target, ';')) {
        if (entry.starts_with(star)) return entry.substr(star.size() + 2);
    }
    return std::nullopt;
}

// Each offer holds the number of times, then the two values for Pay. A number of times without an
// offer is refused, except that once or less is free.
bool PayForTimes(PracticeLink& link, const TaskDef& def, int32_t times) {
    const Daily_taskDef* daily = Daily_taskDefManager::instance().GetDataByID(def.m_id);
    for (const auto& offer : TableHelper::GetListIntArray(daily ? daily->m_multiple_reward : "")) {
        if (offer[0] == times) return Pay(link, offer[1], offer[2]);
    }
    return times <= 1;
}

// A resident task just counts its round and returns early; the rest is for daily tasks.
void FinishRepeated(PracticeLink& link, const TaskDef& def, int32_t times) {
    auto& repeated = RepeatedOf(*link.role);
    if (static_cast<Task_Type>(def.m_type) == Task_Type::ResidentDaily) {
        gs2c_update_resident_task_info update;
        resident_task_info& info = *update.mutable_resident_info();
        info.set_task_id(def.m_id);
        info.set_finish_count(++repeated.rounds[def.m_id]);
        info.set_max_count(kRounds);
        return link.Send(update);
    }
    CountGoal(link, PracticeGoalId::DailyTask);
    PracticeDeed::Tell(PracticeDeed::DailyTask, link, def.m_id, 1);
    const Daily_taskDef* daily = Daily_taskDefManager::instance().GetDataByID(def.m_id);
    const std::vector<int32_t> rewards = TableHelper::GetIntArray(daily->m_award_exp);
    // Stars count from 1 and the list from 0, so star 3 takes the third number. Zero times still
    // pays once, and the product is taken in 64 bits.
    GiveExperience(link, int64_t{rewards[static_cast<std::size_t>(repeated.star - 1)]} * std::max(times, 1));
    ++repeated.index;
    // The next star follows from the raised index and stays within 1 to 4: index 5 gives 2, index
    // 8 gives 1.
    repeated.star = 1 + repeated.index % 4;
    TellDaily(link);
}

/*
 * Plays the server's side of the ring tasks: deals them, counts deeds towards them, pays for
 * finished ones and sells goods for the points earned. Its state hangs on the role and is made at
 * the first use, so handlers reach it through one accessor. Requests come in through the table of
 * answers, while deeds, ticks and new days move the progress unasked. A task goes from None to Can
 * by counting or dealing, from Can to Have by a claim, and back to the start with the next deal.
 */
#include "config/settings.h"
#include "config/task_tables.h"
#include "features/activities/activities_practice.h"
#include "features/chat/sms_data.h"
#include "features/ring_tasks/round_task.h"
#include "features/world_boss/world_boss_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/round_task.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// All ring tasks of the table are dealt; the rich role has done some of them already.
namespace {
struct Goods {
    int32_t item, price, limit, career, sex;
};
// The id of an entry is its position counted from 1, both when listed and when bought. Moving
// entries would therefore change what stored purchases and records mean. Career 0 stands for
// everyone.
constexpr Goods kGoods[] = {{45000001, 20, 10, 0, 2}, {46000000, 15, 5, 0, 2},  {41000010, 30, 5, 0, 2},
                            {41000102, 60, 1, 1, 2},  {41000202, 60, 1, 2, 2},  {41000302, 60, 1, 3, 2},
                            {44000001, 10, 20, 0, 2}, {47100008, 120, 2, 0, 2}, {40000201, 5, 0, 0, 2}};

// The map keeps the tasks in order of their ids. They are sent in that order and the client keeps
// it, so tests can pick a task by its position.
struct PracticeRing {
    std::map<int32_t, std::pair<int32_t, RoundTaskState>> tasks;  // progress and state
    int32_t refreshed = 0, credit = 0;
    std::map<int32_t, int32_t> bought;
    std::vector<round_shop_record> records;
    float online = 0;  // seconds that no task has counted yet
};

// What is done and waits for its reward stays.
void Deal(PracticeLink& link, PracticeRing& ring) {
    for (const Round_taskDef& def : Round_taskDefManager::instance().data()) {
        // The lookup creates a missing entry with progress 0 and state None, so a first deal
        // passes this line. Tasks whose reward was taken are dealt again.
        if (ring.tasks[def.m_id].second == RoundTaskState::Can) continue;
        // With no refresh yet, task 3 has share 3: of 1800 seconds it starts with 1800 * 3 / 4 =
        // 1350. Task 4 has share 0 and is done. Each refresh moves the shares on by one.
        // Multiplying before dividing keeps the fraction: 10 * 3 / 4 is 7.
        const int32_t share = link.role->isRich ? (def.m_id + ring.refreshed) % 4 : 0;
        const bool isDone = link.role->isRich && share == 0;  // a quarter of them
        ring.tasks[def.m_id] = {isDone ? def.m_condition1 : def.m_condition1 * share / 4,
                                isDone ? RoundTaskState::Can : RoundTaskState::None};
    }
}
PracticeRing& RingOf(PracticeLink& link) {
    auto& ring = link.role->Of<PracticeRing>();
    // No tasks means a first visit. The role has to be there, as it is read without a check;
    // request handlers test it before they come here.
    if (ring.tasks.empty()) {
        Deal(link, ring);
        ring.credit = link.role->isRich ? 250 : 0;
        for (const auto& [name, goods] : {std::pair("云中客", 3), std::pair("陆小满", 1)}) {
            round_shop_record& record = ring.records.emplace_back();
            record.set_name(name);
            record.set_shop_id(goods);
            record.set_num(2);
        }
    }
    return ring;
}

void Fill(accept_round_task& info, int32_t id, const std::pair<int32_t, RoundTaskState>& task) {
    info.set_task_data_id(id);
    info.set_task_progress(task.first);
    info.set_task_state(static_cast<int32_t>(task.second));
}

void TellTasks(PracticeLink& link) {
    const PracticeRing& ring = RingOf(link);
    gs2c_round_task_info info;
    info.set_round_task_refresh_times(ring.refreshed);
    for (const auto& [id, task] : ring.tasks) Fill(*info.add_accept_task_list(), id, task);
    link.Send(info);
}

void Finish(PracticeLink& link, const c2gs_round_task_finish& request) {
    // The values are the codes on the wire, 0 to 3, so the order of the names matters. An id that
    // was never dealt stays kInvalid.
    enum : int32_t { kDone, kInvalid, kNotYet, kTaken };
    if (!link.role) return;
    PracticeRing& ring = RingOf(link);
    const auto task = ring.tasks.find(request.task_id());
    int32_t code = kInvalid;
    if (task != ring.tasks.end()) {
        code = task->second.second == RoundTaskState::Can    ? kDone
               : task->second.second == RoundTaskState::None ? kNotYet
                                                             : kTaken;
    }
    if (code == kDone) {
        const Round_taskDef& def = *Round_taskDefManager::instance().GetDataByID(request.task_id());
        // The state changes before anything is given, so a second claim gets kTaken. Points are
        // added before the reply goes out, because the client asks for its credit as soon as it
        // reads a success.
        task->second.second = RoundTaskState::Have;
        ring.credit += def.m_award_integral;
        GiveRewards(link, def.m_awardItems);
        GiveExperience(link, def.m_awardexp);
    }
    // The reply names no task. The client pairs replies with its claims by their order, so a
    // refused claim has to be answered as well.
    gs2c_round_task_finish reply;
    reply.set_ret_code(code);
    link.Send(reply);
}

void Refresh(PracticeLink& link, const c2gs_round_task_refresh&) {
    if (!link.role) return;
    PracticeRing& ring = RingOf(link);
    const auto prices = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::RoundTaskRefreshCost);
    // A price is a pair of currency and amount. Past the end the last one holds: with three
    // prices, the sixth refresh takes index min(5, 2) = 2. An empty table makes at() throw.
    const auto& price = prices.at(std::min(static_cast<std::size_t>(ring.refreshed), prices.size() - 1));
    gs2c_round_task_refresh reply;
    // A payment that succeeds gives code 0, one that fails gives 1.
    reply.set_ret_code(!Pay(link, price[0], price[1]));
    if (reply.ret_code() == 0) {
        // Counted before dealing, since the shares depend on the count; the other way round a rich
        // role would get the same shares again.
        ++ring.refreshed;
        Deal(link, ring);
    }
    link.Send(reply);
    // The list follows a refused refresh too, so the client ends up with the true state either
    // way.
    TellTasks(link);
}

void ListGoods(PracticeLink& link, const c2gs_round_task_shop_cfg&) {
    gs2c_round_task_shop_cfg list;
    for (int32_t id = 1; const Goods& goods : kGoods) {
        round_task_shop_item& each = *list.add_shop_item_list();
        each.set_id(id++);
        each.set_itemid(goods.item);
        each.set_price(goods.price);
        each.set_limit(goods.limit);
        each.set_career(goods.career);
        each.set_sex(goods.sex);
    }
    link.Send(list);
}

void Buy(PracticeLink& link, const c2gs_round_task_shop_buy& request) {
    // The limit has code 3, not 2, to match the texts that the client has for these codes.
    enum : int32_t { kDone, kTooFewPoints, kLimit = 3 };
    // An id outside the goods gets no reply at all; the check also guards the index below.
    if (!link.role || request.id() < 1 || request.id() > static_cast<int32_t>(std::size(kGoods))) return;
    PracticeRing& ring = RingOf(link);
    const Goods& goods = kGoods[request.id() - 1];
    const int32_t price = goods.price * request.num();
    gs2c_round_task_shop_buy reply;
    // Points are looked at before the limit, so a purchase that fails on both counts reports the
    // points. Two of the first goods cost 20 * 2 = 40.
    reply.set_ret_code(ring.credit < price                                       ? kTooFewPoints
                       : ring.bought[request.id()] + request.num() > goods.limit ? kLimit
                                                                                 : kDone);
    if (reply.ret_code() == kDone) {
        ring.credit -= price;
        ring.bought[request.id()] += request.num();
        GiveItem(link, goods.item, request.num(), 1);
        round_shop_record& record = ring.records.emplace_back();
        record.set_name(link.role->name);
        record.set_shop_id(request.id());
        record.set_num(request.num());
    }
    link.Send(reply);
}

const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    PracticeRing& ring = RingOf(link);
    // Set back before dealing, which reads it. Finished tasks keep waiting for their reward
    // overnight.
    ring.refreshed = 0;
    Deal(link, ring);
    TellTasks(link);
}};

// Of one thing alone, where it is named. The client goes on with the time online itself.
void Count(PracticeLink& link, RoundTaskConditionType kind, int32_t count, int32_t thing = 0) {
    gs2c_round_task_update update;
    for (auto& [id, task] : RingOf(link).tasks) {
        // These names refer into the map, so the assignments below change the stored task and Fill
        // sees the new values.
        auto& [progress, state] = task;
        const Round_taskDef& def = *Round_taskDefManager::instance().GetDataByID(id);
        if (static_cast<RoundTaskConditionType>(def.m_conditionType) != kind || state != RoundTaskState::None) continue;
        if (thing != 0 && thing != def.m_condition2) continue;
        // Held at the target, so that the equality below can't be missed: 8 and 5 more of 10 gives
        // 10, not 13.
        progress = std::min(progress + count, def.m_condition1);
        if (progress == def.m_condition1) state = RoundTaskState::Can;
        // Time online is told only when it completes a task; otherwise there would be a message
        // for every second that passes.
        if (kind != RoundTaskConditionType::OnLineTime || state == RoundTaskState::Can)
            Fill(*update.add_progess(), id, task);
    }
    if (update.progess_size() > 0) link.Send(update);
}
const PracticeTick kOnline{[](PracticeLink& link, float seconds) {
    float& online = RingOf(link).online;
    online += seconds;
    const auto whole = static_cast<int32_t>(online);
    // The fraction is kept for the next tick: 0.4 and then 0.7 seconds make 1.1, of which 1 is
    // counted and about 0.1 stays. Dropping it would lose all time when ticks are shorter than a
    // second.
    online -= static_cast<float>(whole);
    Count(link, RoundTaskConditionType::OnLineTime, whole);
}};
const PracticeDeed kDeeds[] = {
    {PracticeDeed::Kill,
     [](PracticeLink& link, int32_t monster, int32_t count) {
         Count(link, RoundTaskConditionType::KillMonster, count);
         // Such a kill counts twice, for the monster tasks and for the boss tasks, and can send
         // two updates.
         if (IsWorldBoss(link, monster)) Count(link, RoundTaskConditionType::KillBoss, count);
     }},
    {PracticeDeed::Gather, [](PracticeLink& link, int32_t plant,
                              int32_t count) { Count(link, RoundTaskConditionType::CollectionProp, count, plant); }},
    {PracticeDeed::DailyTask,
     [](PracticeLink& link, int32_t, int32_t count) { Count(link, RoundTaskConditionType::FinishDailyTask, count); }},
    {PracticeDeed::Practise,
     [](PracticeLink& link, int32_t, int32_t count) { Count(link, RoundTaskConditionType::GetSkillExp, count); }},
    {PracticeDeed::Speak, [](PracticeLink& link, int32_t channel, int32_t count) {
         if (channel == static_cast<int32_t>(ChatChannel_Type::World))
             Count(link, RoundTaskConditionType::ChatTimes, count);
     }}};

// Without a role, the questions for credit, purchases and records get a zero or empty reply, while
// tasks, claims, refreshes and purchases stay unanswered. The list of goods needs no role.
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_round_task_info,
     [](PracticeLink& link, const c2gs_round_task_info&) {
         if (link.role) TellTasks(link);
     }},
    {GameCode::cmd_c2gs_round_task_finish, Finish},
    {GameCode::cmd_c2gs_round_task_credit,
     [](PracticeLink& link, const c2gs_round_task_credit&) {
         gs2c_round_task_credit reply;
         reply.set_credit(link.role ? RingOf(link).credit : 0);
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_round_task_refresh, Refresh},
    {GameCode::cmd_c2gs_round_task_shop_cfg, ListGoods},
    {GameCode::cmd_c2gs_round_task_shop_info,
     [](PracticeLink& link, const c2gs_round_task_shop_info&) {
         gs2c_round_task_shop_info reply;
         if (link.role) {
             for (const auto& [id, count] : RingOf(link).bought) {
                 round_task_shop_buy_times& each = *reply.add_shop_item_buy_list();
                 each.set_id(id);
                 each.set_buy_times(count);
             }
         }
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_round_task_shop_buy, Buy},
    {GameCode::cmd_c2gs_get_round_shop_record,
     [](PracticeLink& link, const c2gs_get_round_shop_record&) {
         gs2c_get_round_shop_record reply;
         if (link.role) {
             // Oldest first, as they were appended; the client turns the order round when it
             // writes them out.
             for (const round_shop_record& record : RingOf(link).records) *reply.add_record_list() = record;
         }
         link.Send(reply);
     }},
};
}  // namespace

/*
 * Plays the server's side of the tasks for a practice link. TasksOf() gives the role's state: the
 * accepted tasks with their counts, and the set of completed ones. Welcome() sends that state, and
 * the handlers in kAnswers accept, complete, give up and gather, each changing it and replying.
 * Counts grow through Progress(), which CountKill(), Gather() and kOrdeal call and which tells the
 * client each new total. Complete() then checks the count, level or bag through IsDone() before it
 * takes payment and gives the rewards.
 */
#include "features/tasks/tasks_practice.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/task_tables.h"
#include "features/daily_goals/daily_goals_practice.h"
#include "features/guild/guild_practice.h"
#include "features/tasks/task.h"
#include "features/tasks/task_target.h"
#include "framework/helpers/helpers.h"
#include "framework/time/date_time.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/task.pb.h"
#include "support/practice_server.h"
#include "units/deeds_practice.h"

using namespace ProtoNetWorkMessage;

// The story as the server keeps it for each role.
namespace {
constexpr int32_t kFirst = 10001;
constexpr int32_t kRefused = 1;

}  // namespace

// Needs link.role, which is why the handlers test it first. The exchange clears isNew, so the
// starting state is set only once: a rich role has 10001 to 10005 completed and 10006 accepted,
// others have just 10001 accepted.
PracticeTasks& TasksOf(PracticeLink& link) {
    auto& tasks = link.role->Of<PracticeTasks>();
    if (std::exchange(tasks.isNew, false)) {
        if (link.role->isRich) {  // has played half of the story
            for (int32_t id = kFirst; id < kFirst + 5; ++id) tasks.completed.insert(id);
            tasks.accepted[kFirst + 5] = 0;
        } else {
            tasks.accepted[kFirst] = 0;
        }
    }
    return tasks;
}

namespace {
bool CanBeHad(const PracticeLink& link, const PracticeTasks& tasks, const TaskDef& def) {
    if (link.role->level < def.m_minLevel || tasks.completed.contains(def.m_id) || tasks.accepted.contains(def.m_id))
        return false;
    // A cell without a number means that no task has to come before. Complete() leaves repeated
    // tasks out of the completed set, so they can be had again.
    const int32_t before = ReadInt(def.m_prevId).value_or(0);
    return before == 0 || tasks.completed.contains(before);
}

// A template because the first list and the reset list are different messages with the same two
// fields. Neither level nor predecessor is looked at here, so the list also names tasks that
// Accept() would still refuse.
template <class List>
void ListOffers(const PracticeTasks& tasks, List& list) {
    for (const TaskDef& def : TaskDefManager::instance().data()) {
        const bool isAhead = !tasks.completed.contains(def.m_id) && !tasks.accepted.contains(def.m_id);
        if (isAhead && def.m_useItemId == 0 && !IsRepeated(def)) list.add_can_accepted_list(def.m_id);
    }
    for (const int32_t id : tasks.completed) list.add_completed_list(id);
}

void Welcome(PracticeLink& link) {
    const PracticeTasks& tasks = TasksOf(link);
    gs2c_init_task_list list;
    for (const auto& [id, count] : tasks.accepted) {
        accept_task& each = *list.add_accepted_list();
        each.set_task_data_id(id);
        each.mutable_progress_list()->set_cur_count(count);
    }
    ListOffers(tasks, list);
    link.Send(list);
}

void Accept(PracticeLink& link, const c2gs_accept_task& request) {
    if (!link.role) return;
    PracticeTasks& tasks = TasksOf(link);
    const TaskDef* def = TaskDefManager::instance().GetDataByID(request.task_data_id());
    // Whoever missed the answer hears it again; so with what is done, and with the last of the kills.
    const bool isRight = def && (tasks.accepted.contains(def->m_id) || CanBeHad(link, tasks, *def));
    // emplace() leaves an existing entry alone, so a request sent twice doesn't set the count back
    // to 0.
    if (isRight) tasks.accepted.emplace(def->m_id, 0);
    gs2c_accept_task reply;
    reply.set_task_data_id(request.task_data_id());
    reply.set_ret_code(isRight ? 0 : kRefused);
    link.Send(reply);
}

void Progress(PracticeLink& link, int32_t task, int32_t count) {
    TasksOf(link).accepted[task] = count;
    gs2c_player_task_progress_changed message;
    message.set_task_data_id(task);
    message.mutable_progress_list()->set_cur_count(count);
    link.Send(message);
}

// Fields count from 0: field 2 of "0,5,12" is 12. A missing or unreadable field gives 0.
int32_t Field(const std::string& cell, std::size_t field) {
    const std::vector<std::string> fields = Split(cell, ',');
    return field < fields.size() ? ReadInt(fields[field]).value_or(0) : 0;
}

// How many it asks for.
int32_t Needed(PracticeRole& role, const TaskDef& def) {
    // Every kind but MultiKillTask has one number, taken from the daily target if there is one.
    // MultiKillTask adds up its entries: "0,5,3;0,6,4" needs 7, whichever of its monsters are
    // killed.
    if (static_cast<Task_Detai_Type>(def.m_detailType) != Task_Detai_Type::MultiKillTask)
        return Field(DailyTarget(role, def).value_or(def.m_target), 2);
    int32_t all = 0;
    for (const std::string& entry : Split(def.m_target, ';')) all += Field(entry, 2);
    return all;
}

bool IsDone(const PracticeLink& link, const TaskDef& def, int32_t count) {
    // Only the first group goes by the stored count. GatherTask looks into the bag and Upgrade at
    // the level, both at the moment of the request; any other kind is taken as done once the
    // client says so.
    switch (static_cast<Task_Detai_Type>(def.m_detailType)) {
        case Task_Detai_Type::Kill:
        case Task_Detai_Type::Collection:
        case Task_Detai_Type::Pick:
        case Task_Detai_Type::OrdealTask:
        case Task_Detai_Type::MultiKillTask: return count >= Needed(*link.role, def);
        case Task_Detai_Type::GatherTask:
            return CountItems(*link.role, Field(def.m_target, 1)) >= Field(def.m_target, 2);
        case Task_Detai_Type::Upgrade: return link.role->level >= Field(def.m_target, 1);
        default: return true;
    }
}

void Complete(PracticeLink& link, const c2gs_complete_task& request) {
    if (!link.role) return;
    PracticeTasks& tasks = TasksOf(link);
    const TaskDef* def = TaskDefManager::instance().GetDataByID(request.task_data_id());
    const auto accepted = tasks.accepted.find(request.task_data_id());
    const bool isTaken = def && accepted != tasks.accepted.end();
    const bool pays = request.completed_type() == 1;
    // The order of these tests matters, because paying is part of them. isTaken guards def and the
    // iterator; Gold is asked for only if the task isn't done, and the price for a multiplied
    // reward comes last, so a refusal before it costs nothing there.
    const bool isRight =
        isTaken &&
        (IsDone(link, *def, accepted->second) || (pays && Pay(link, PriceType::Gold, PracticeGuild::kTaskPrice))) &&
        PayForTimes(link, *def, request.completed_double_type());
    const bool isOfGuild = def && def->m_type == static_cast<int32_t>(Task_Type::Guild);
    const int32_t times = isOfGuild ? std::max(Helpers::globalVariable()->m_guildtaskdoubile, 1) : 1;
    if (isRight) {
        tasks.accepted.erase(accepted);
        if (!IsRepeated(*def)) tasks.completed.insert(def->m_id);
        if (static_cast<Task_Detai_Type>(def->m_detailType) == Task_Detai_Type::GatherTask) {
            TakeItems(link, Field(def->m_target, 1), Field(def->m_target, 2));
        }
        // The clamp maps careers 1 to 3 onto indexes 0 to 2, so a career outside that range gets
        // the nearest list and never reads past the array.
        const std::string* own[] = {&def->m_zhanShiAwardItems, &def->m_faShiAwardItems, &def->m_daoShiAwardItems};
        GiveRewards(link, *own[std::clamp(link.role->career, 1, 3) - 1], times);
        GiveRewards(link, def->m_awardItems, times);
        if (def->m_awardCoin > 0) GiveCoins(link, def->m_awardCoin * times);
        if (isOfGuild) ++GuildOf(*link.role).tasksDone;
    }
    gs2c_complete_task reply;
    reply.set_task_data_id(request.task_data_id());
    // A task completed earlier is answered with success again, but isRight is false then, so
    // nothing is paid out twice.
    reply.set_ret_code(isRight || tasks.completed.contains(request.task_data_id()) ? 0 : kRefused);
    link.Send(reply);
    if (isRight) GiveExperience(link, def->m_awardExp * times);
    if (isRight && IsRepeated(*def)) FinishRepeated(link, *def, request.completed_double_type());
}

void GiveUp(PracticeLink& link, const c2gs_give_up_task& request) {
    if (!link.role) return;
    gs2c_give_up_task reply;
    reply.set_task_data_id(request.task_data_id());
    reply.set_ret_code(TasksOf(link).accepted.erase(request.task_data_id()) ? 0 : kRefused);
    link.Send(reply);
}

// The first of those that stand for it.
int32_t PlantOf(int32_t task) {
    // The fourth field may list several plants: "0,5,3,71-72" gives 71. The row is read unchecked;
    // Gather() passes only ids that were accepted.
    const std::vector<std::string> target = Split(TaskDefManager::instance().GetDataByID(task)->m_target, ',');
    return target.size() > 3 ? ReadInt(Split(target[3], '-').front()).value_or(0) : 0;
}

// The request names the task that wants the plant; without one, the plant itself.
void Gather(PracticeLink& link, const c2gs_do_gather_task& request) {
    if (!link.role) return;
    const auto& accepted = TasksOf(link).accepted;
    const auto found = accepted.find(request.task_data_id());
    int32_t plant = request.task_data_id();
    // An id that isn't an accepted task counts for no task, yet the deed is still told below with
    // that id as the plant.
    if (found != accepted.end()) {
        plant = PlantOf(found->first);
        Progress(link, found->first, found->second + 1);
    }
    PracticeDeed::Tell(PracticeDeed::Gather, link, plant, 1);
}

// Raises accepted ordeals that name this dungeon, up to what they need: with 2 of 3 done, a count
// of 2 gives 3 and not 4.
const PracticeDeed kOrdeal{PracticeDeed::Dungeon, [](PracticeLink& link, int32_t dungeon, int32_t count) {
                               for (const auto& [id, done] : std::map(TasksOf(link).accepted)) {
                                   const TaskDef* def = TaskDefManager::instance().GetDataByID(id);
                                   const auto kind = static_cast<Task_Detai_Type>(def->m_detailType);
                                   if (kind == Task_Detai_Type::OrdealTask && Field(def->m_target, 1) == dungeon)
                                       Progress(link, id, std::min(done + count, Needed(*link.role, *def)));
                               }
                           }};
const PracticeWelcome kWelcome{2, Welcome, true};
const PracticeGoods kGoods{{47100006, 99, false}, {47100007, 99, true}, {47100008, 99, false}};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_accept_task, Accept},
    {GameCode::cmd_c2gs_complete_task, Complete},
    {GameCode::cmd_c2gs_give_up_task, GiveUp},
    {GameCode::cmd_c2gs_do_gather_task, Gather},
};
}  // namespace

void TellOffers(PracticeLink& link) {
    gs2c_reset_task_list list;
    ListOffers(TasksOf(link), list);
    link.Send(list);
}

// Each one killed may also carry what is to be found.
void CountKill(PracticeLink& link, int32_t monster) {
    CountGoal(link, PracticeGoalId::Kills);
    if (DateTime::FromUnixMilliseconds(PracticeServer::Now()).Hour() == 23) CountGoal(link, PracticeGoalId::NightWatch);
    const MonsterPropertyDef* killed = MonsterPropertyDefManager::instance().GetDataByID(monster);
    if (!killed || !link.role) return;
    ++link.role->Of<PracticeDeeds>().kills;
    // Runs over a copy of the map, so changes made to the original while Progress() sends can't
    // upset the loop.
    for (const auto& [id, count] : std::map(TasksOf(link).accepted)) {
        const TaskDef* def = TaskDefManager::instance().GetDataByID(id);
        const auto kind = static_cast<Task_Detai_Type>(def->m_detailType);
        // The commas on both sides make the id match as a whole field: monster 210 isn't found in
        // "0,2101,3".
        const bool isListed =
            kind == Task_Detai_Type::MultiKillTask && def->m_target.find(Format(",{0},", monster)) != std::string::npos;
        const bool isMeant = (kind == Task_Detai_Type::Kill && Field(def->m_target, 1) == killed->m_species_type) ||
                             (kind == Task_Detai_Type::Collection && Field(def->m_target, 4) == monster) || isListed;
        // At the limit the same total is sent once more, so a client that missed the last count
        // gets it with the next kill.
        if (isMeant) Progress(link, id, std::min(count + 1, Needed(*link.role, *def)));
    }
}

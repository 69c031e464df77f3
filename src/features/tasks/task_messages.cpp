/*
 * Carries task traffic both ways between TaskManager and the map server. The TaskMsg functions
 * build requests and send them; the table of handlers takes the replies and notices and hands them
 * to the manager or the interface. Sending changes none of the manager's lists, which move when
 * the server's message arrives. Requests whose outcome matters are noted in PendingRequests and
 * taken out again by their reply, so noting and answering must stay paired, or IsAccepting and
 * IsHandingIn give wrong answers.
 */
#include "config/codes.h"
#include "config/task_tables.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/resources/audio_play_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/character.pb.h"
#include "proto/task.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
TaskManager& Manager() { return TaskManager::instance(); }

// What was paid is told once the server has agreed.
PendingRequests<int32_t> s_daily;   // bound ingots for finishing it at once
// The id is noted at sending, so the price comes from that task's row even if m_dailyId has moved
// on when the reply arrives.
PendingRequests<int32_t> s_bought;  // the daily task to which one more was bought
PendingRequests<int32_t> s_accepted, s_completed;

// Two currencies are reported, each under its own event. A price in other money passes without a
// report.
void Report(int32_t money, int32_t amount, const char* what) {
    if (static_cast<Currency_Type>(money) == Currency_Type::BindGold_Type)
        Raise(ReportEventEnum::BindGoldPurchurse, what, 1, amount);
    if (static_cast<Currency_Type>(money) == Currency_Type::Shoe_Type)
        Raise(ReportEventEnum::GoldPurchurse, what, 1, amount);
}

void OnCompleted(const gs2c_complete_task& reply) {
    // Taken out before the code is looked at, so a refused hand-in doesn't go on counting as
    // waiting.
    s_completed.Answered();
    constexpr int32_t kNotEnough = 304505043, kOfIt = 40007, kHandedIn = 4022;
    const bool isPaid = reply.task_data_id() == Manager().m_paidTask;
    // Cleared whatever the code is. Otherwise a refused payment would be reported when the same
    // task is later handed in without paying.
    if (isPaid) Manager().m_paidTask = 0;
    if (isPaid && reply.ret_code() == 0) Raise(ReportEventEnum::GoldPurchurse, "日常任务", 1, Manager().m_dailyPay);
    if (reply.ret_code() == -9) return Helpers::Say(kNotEnough, Helpers::Language(kOfIt));
    // This refusal is passed over without a word or a log entry, unlike the other codes.
    if (reply.ret_code() == -6) return;
    if (reply.ret_code() != 0) {
        return DebugHelper::LogError(DebugTypeEnum::MsgLog,
                                     Format("task {0} was refused with {1}", reply.task_data_id(), reply.ret_code()));
    }
    // The manager comes first, so whoever refreshes on the event below already finds the change.
    Manager().CompleteTask(reply.task_data_id());
    Raise(UIEventEnum::OnForceRefreshForecastSys);
    AudioPlayHelper::PlaySFX(kHandedIn);
}

void OnDaily(int32_t code) {
    constexpr int32_t kNoneLeft = 304801005;
    // Answered on each code, since SendGetDailyTaskMsg sends nothing while a request waits. Zero
    // means that nothing was paid.
    const int32_t paid = s_daily.Answered().value_or(0);
    if (code == 1) {
        if (paid > 0) Raise(ReportEventEnum::BindGoldPurchurse, "日常任务一键完成", 1, paid);
        // The reply is read for its code alone, so the task that begins is the one the manager
        // holds as the daily one.
        Manager().AcceptTask(Manager().m_dailyId);
        if (IUIPanel* window = UIManager::instance().GetUI("UIDailyTaskAccept")) UIManager::instance().CloseUI(*window);
    } else if (code == 3) {
        Helpers::Say(kNoneLeft);
    } else {
        Helpers::Say("领取任务失败");
    }
}

void OnBought(int32_t code) {
    constexpr int32_t kNotEnough = 304505043, kGold = 27028, kNoMore = 304505042;
    // The note is used up on refusals too, so that the player can try to buy again. Without a note
    // the id is 0, and a missing row is allowed for below.
    const Daily_taskDef* row = Daily_taskDefManager::instance().GetDataByID(s_bought.Answered().value_or(0));
    if (code == 1) {
        // The cell reads "money,amount": "2,50" reports 50 of currency 2. A missing row or a
        // shorter cell skips the report, but the purchase still counts.
        const std::vector<int32_t> price = TableHelper::GetIntArray(row ? row->m_buy_count_consume : "", ",");
        if (price.size() > 1) Report(price[0], price[1], "日常任务购买次数");
        Manager().BoughtDaily();
    }
    if (code == 2) Helpers::Say(kNotEnough, Helpers::Language(kGold));
    if (code == 3) Helpers::Say(kNoMore);
}

// No more experience fits in: a rebirth would help.
void OnFull(const gs2c_notice_full_exp&) {
    constexpr int32_t kFull = 303502000;
    UIHelper::Ask(Helpers::Language(kFull), [] {
        UIManager::instance().OpenAlone("UITask", ToText(static_cast<int32_t>(Task_Type::Transmigration)));
    });
}

const Processers kTasks{
    {GameCode::cmd_gs2c_init_task_list, [](const gs2c_init_task_list& message) { Manager().InitTaskData(message); }},
    {GameCode::cmd_gs2c_reset_task_list,
     [](const gs2c_reset_task_list& message) { Manager().ReInitTaskData(message); }},
    {GameCode::cmd_gs2c_accept_task,
     [](const gs2c_accept_task& reply) {
         // A refusal settles the request as well, else IsAccepting would stay true for a task that
         // was turned down.
         s_accepted.Answered();
         if (reply.ret_code() == 0) Manager().AcceptTask(reply.task_data_id());
     }},
    {GameCode::cmd_gs2c_player_task_progress_changed,
     [](const gs2c_player_task_progress_changed& message) {
         // The current count alone is handed on; TaskTarget has its goal from its own cell.
         Manager().ProgressUpdate(message.task_data_id(), message.progress_list().cur_count());
     }},
    {GameCode::cmd_gs2c_complete_task, OnCompleted},
    {GameCode::cmd_gs2c_give_up_task,
     [](const gs2c_give_up_task& reply) {
         // A refused request leaves the task where it is and tells no listener.
         if (reply.ret_code() != 0) return;
         Manager().GiveUpTask(reply.task_data_id());
         // Raised after the manager has dropped the task, so listeners read the new list.
         Raise(TaskBroadcast::TaskListChange, reply.task_data_id());
     }},
    {GameCode::cmd_gs2c_notice_full_exp, OnFull},
    {GameCode::cmd_gs2c_daily_task_info, [](const gs2c_daily_task_info& message) { Manager().InitDailyTask(message); }},
    {GameCode::cmd_gs2c_get_daily_task, [](const gs2c_get_daily_task& reply) { OnDaily(reply.code()); }},
    {GameCode::cmd_gs2c_refresh_daily_task_star,
     [](const gs2c_refresh_daily_task_star& reply) { Manager().SetDailyStar(reply.star()); }},
    {GameCode::cmd_gs2c_buy_daily_task_count, [](const gs2c_buy_daily_task_count& reply) { OnBought(reply.code()); }},
    {GameCode::cmd_gs2c_all_resident_task_info,
     [](const gs2c_all_resident_task_info& message) { Manager().InitResidentTask(message); }},
    {GameCode::cmd_gs2c_update_resident_task_info,
     [](const gs2c_update_resident_task_info& message) { Manager().UpdateResidentTask(message.resident_info()); }},
    {GameCode::cmd_gs2c_guild_task, [](const gs2c_guild_task& message) { Manager().InitGuildTask(message); }},
};

// The default argument lets a request without fields be sent by its type alone, as in
// Send<c2gs_daily_task_info>().
template <class Request>
void Send(const Request& request = {}) {
    MapServer::instance().Send(request);
}
}  // namespace

void TaskMsg::SendAcceptTaskMsg(int32_t task, int64_t npcUid, int32_t npcId, bool isBound) {
    c2gs_accept_task request;
    // The names cross over here: npc_id carries the unique id of the NPC, npc_data_id the id
    // npcId.
    request.set_task_data_id(task);
    request.set_npc_id(npcUid);
    request.set_npc_data_id(npcId);
    request.set_is_bind(isBound);
    // Noted but not checked: a second call sends a second request, so callers who want one at a
    // time ask IsAccepting first.
    s_accepted.Ask(task);
    Send(request);
}
bool TaskMsg::IsAccepting(int32_t task) { return s_accepted.IsWaiting(task); }
void TaskMsg::SendCompleteTaskMsg(int32_t task, int64_t npcUid, int32_t npcId, int32_t way) {
    c2gs_complete_task request;
    request.set_task_data_id(task);
    request.set_npc_id(npcUid);
    request.set_npc_data_id(npcId);
    request.set_completed_type(way);
    // Noted only if SendOnce let it go out. A note without a request would have no reply to take
    // it away.
    if (SendOnce(request, {GameCode::cmd_gs2c_complete_task})) s_completed.Ask(task);
}
bool TaskMsg::IsHandingIn(int32_t task) { return s_completed.IsWaiting(task); }
// Uses the same message and reply as the hand-in at an NPC, but gives the multiple of the reward
// and names no NPC.
void TaskMsg::SendCompleteDailyTaskMsg(int32_t task, int32_t completedType) {
    c2gs_complete_task request;
    request.set_task_data_id(task);
    request.set_completed_double_type(completedType);
    if (SendOnce(request, {GameCode::cmd_gs2c_complete_task})) s_completed.Ask(task);
}
void TaskMsg::SendGiveUpTaskMsg(int32_t task) {
    c2gs_give_up_task request;
    request.set_task_data_id(task);
    Send(request);
}
void TaskMsg::SendGetDailyTaskMsg(int32_t isOneKey) {
    // One request at a time, so that the reply is matched with the price noted for it.
    if (s_daily.IsWaiting()) return;
    c2gs_get_daily_task request;
    request.set_isonekeyfinish(isOneKey);
    const Daily_taskDef* row = Daily_taskDefManager::instance().GetDataByID(Manager().m_dailyId);
    const std::vector<int32_t> price = TableHelper::GetIntArray(row ? row->m_fuzi : "", ",");
    // With a cell "3,20" and 50 bound ingots, a one-key request notes 20; with 10 ingots it notes
    // 0. The request goes out either way, and the note serves the report in OnDaily.
    const bool isPaid = isOneKey == 1 && price.size() > 1 && UIHelper::GetBindGold() >= price[1];
    s_daily.Ask(isPaid ? price[1] : 0);
    Send(request);
}
void TaskMsg::SendBuyDailytaskMsg() {
    // AskOnce both notes the task and tells whether to send, so a double press buys once.
    if (s_bought.AskOnce(Manager().m_dailyId)) Send<c2gs_buy_daily_task_count>();
}
void TaskMsg::SendRefreshStarMsg() {
    SendOnce(c2gs_refresh_daily_task_star(), {GameCode::cmd_gs2c_refresh_daily_task_star});
}
void TaskMsg::RequestDailyTaskInfo() { Send<c2gs_daily_task_info>(); }
void TaskMsg::Gather(int32_t task) {
    c2gs_do_gather_task request;
    request.set_task_data_id(task);
    Send(request);
}

/*
 * Carries the ring tasks' traffic with the map server. The kMessages table hands incoming messages
 * to the manager, and the functions of RoundTaskRequests send the outgoing ones. The handlers for
 * a finished task and a purchase read only a return code from the reply, so what was asked is
 * noted in s_claimed or s_bought before sending and fetched back when the answer arrives. Asking
 * and answering therefore have to go through the same pending list.
 */
#include "features/ring_tasks/round_task_manager.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "proto/round_task.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
// What a buy request asked for. Equality compares both fields, so 2 of an item and 3 of the same
// item are different purchases.
struct Purchase {
    int32_t shopId, count;
    bool operator==(const Purchase&) const = default;
};
PendingRequests<int32_t> s_claimed;
PendingRequests<Purchase> s_bought;

RoundTaskManager& Manager() { return RoundTaskManager::instance(); }

// What a late answer belongs to is forgotten: then the server tells everything anew.
void OnFinish(const gs2c_round_task_finish& reply) {
    const auto task = s_claimed.Answered();
    if (!task) return RoundTaskRequests::GetAll();
    Manager().ReceiveRoundTaskFinish(*task, reply.ret_code());
}
void OnBought(const gs2c_round_task_shop_buy& reply) {
    const auto purchase = s_bought.Answered();
    if (!purchase) return RoundTaskRequests::GetAll();
    Manager().ReceiveRoundTaskShopBuy(purchase->shopId, purchase->count, reply.ret_code());
}
void OnRefresh(const gs2c_round_task_refresh& reply) {
    constexpr int32_t kRefused = 606700110;
    // Only code 1 tells the player something. The manager isn't touched here, whatever the code.
    if (reply.ret_code() == 1) Helpers::Say(kRefused);
}

const Processers kMessages{
    {GameCode::cmd_gs2c_round_task_info,
     [](const gs2c_round_task_info& message) { Manager().ReceiveRoundTaskInfo(message); }},
    {GameCode::cmd_gs2c_round_task_update,
     [](const gs2c_round_task_update& message) { Manager().ReceiveRoundTaskUpdate(message); }},
    {GameCode::cmd_gs2c_round_task_finish, OnFinish},
    {GameCode::cmd_gs2c_round_task_credit,
     [](const gs2c_round_task_credit& message) { Manager().ReceiveRoundTaskCredit(message.credit()); }},
    {GameCode::cmd_gs2c_round_task_refresh, OnRefresh},
    {GameCode::cmd_gs2c_round_task_shop_cfg,
     [](const gs2c_round_task_shop_cfg& message) { Manager().ReceiveRoundTaskShopConfig(message); }},
    {GameCode::cmd_gs2c_round_task_shop_info,
     [](const gs2c_round_task_shop_info& message) { Manager().ReceiveRoundTaskShopInfo(message); }},
    {GameCode::cmd_gs2c_round_task_shop_buy, OnBought},
    {GameCode::cmd_gs2c_get_round_shop_record,
     [](const gs2c_get_round_shop_record& message) { Manager().ReceiveRoundTaskShopBuyRecord(message); }},
};

template <class Request>
void Send(const Request& request = {}) {
    MapServer::instance().Send(request);
}

const Inquiry s_enter{EnterRole::RoundTaskManager, &RoundTaskRequests::GetAll};
}  // namespace

void RoundTaskRequests::GetAll() {
    if (!RoundTaskManager::RoundTaskIsOpen()) return;
    Send<c2gs_round_task_info>();
    Send<c2gs_round_task_credit>();
    Send<c2gs_round_task_shop_cfg>();
}

void RoundTaskRequests::GetRoundTaskReward(int32_t taskId) {
    // The id noted here is the one OnFinish gets back. If AskOnce declines, nothing is sent.
    if (!s_claimed.AskOnce(taskId)) return;
    c2gs_round_task_finish request;
    request.set_task_id(taskId);
    Send(request);
}
void RoundTaskRequests::BuyRoundShopItem(int32_t shopId, int32_t count) {
    if (!s_bought.AskOnce({shopId, count})) return;
    c2gs_round_task_shop_buy request;
    request.set_id(shopId);
    request.set_num(count);
    Send(request);
}
void RoundTaskRequests::GetRoundTaskCredit() { Send<c2gs_round_task_credit>(); }
void RoundTaskRequests::GetRoundShopInfo() { Send<c2gs_round_task_shop_info>(); }
void RoundTaskRequests::RefreshRoundTask() {
    SendOnce(c2gs_round_task_refresh(), {GameCode::cmd_gs2c_round_task_refresh});
}
void RoundTaskRequests::GetRoundShopBuyRecord(bool force) {
    constexpr double kRests = 10;
    static double last = -kRests;
    const double now = Clock::RealTime();
    // With last at 100, an unforced call at 104 is dropped and one at 110 goes out. A forced call
    // goes out regardless and starts the ten seconds again. Should the clock read less than last,
    // the request passes instead of waiting for the clock to catch up. Starting last at -10 lets a
    // first call at time 0 through.
    if (!force && now >= last && now - last < kRests) return;
    last = now;
    Send<c2gs_get_round_shop_record>();
}

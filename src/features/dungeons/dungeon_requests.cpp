/*
 * Sends what the player asks of the server about dungeons: entering, leaving, buying entries,
 * finishing at once and claiming. Enter, BuyEntry and FinishAtOnce first put the question into a
 * PendingRequests and send nothing when it is refused there. When the reply comes, its handler
 * takes the question out again, which ends the wait and tells which dungeon was meant.
 */
#include "features/dungeons/dungeon_requests.h"

#include <variant>

#include "config/boss_tables.h"
#include "config/codes.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/boss.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/scene.pb.h"
#include "proto/transmigrate.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
// What was asked for. OnFinished takes the dungeon and the type from here, not from the reply.
struct Finish {
    int32_t dungeon, type;
    bool operator==(const Finish&) const = default;
};
PendingRequests<Finish> s_finished;

void OnFinished(const gs2c_onekey_finish_single_copy& reply) {
    enum : int32_t { kDone = 1, kRefused, kNoCharm };
    constexpr int32_t kRefusal = 70159, kNeedsCharm = 304801005, kTwice = 2;
    // Taken out before the code is looked at, so that a refusal ends the wait as well and the
    // player can ask again.
    const std::optional<Finish> asked = s_finished.Answered();
    if (reply.code() == kRefused) Helpers::Say(kRefusal);
    if (reply.code() == kNoCharm) Helpers::Say(kNeedsCharm);
    if (reply.code() != kDone) return;
    Raise(UIEventEnum::CopyMaterialsOneKeyRefresh);
    // Without a remembered question the id is 0. The lines below read asked->type, so they count
    // on the table having no row 0.
    const auto* dungeon = Copy_infoDefManager::instance().GetDataByID(asked ? asked->dungeon : 0);
    if (!dungeon) return;
    // The second number of m_fuzi is the amount to report: "501,20" reports 20, and a row with
    // fewer than two numbers reports 0.
    const std::vector<int32_t> charm = TableHelper::GetIntArray(dungeon->m_fuzi, ",");
    const bool isTwice = asked->type == kTwice;
    // Twice the reward is reported in two parts, the gold for doubling here and the charm's price
    // below. Finishing plainly reports the charm alone.
    if (isTwice) Raise(ReportEventEnum::GoldPurchurse, "材料副本双倍领取", 1, dungeon->m_double_reward_cost);
    Raise(ReportEventEnum::BindGoldPurchurse, isTwice ? "材料副本双倍领取" : "材料副本一键完成", 1,
          charm.size() > 1 ? charm[1] : 0);
}

PendingRequests<int32_t> s_bought;

// The reply doesn't say for which dungeon; only the tower counts by itself.
void OnBought(const gs2c_buy_copy_map_cd& reply) {
    // The question is taken out for every dungeon, though only the tower goes on from here. With
    // none remembered the id is 0.
    const auto* dungeon = Copy_infoDefManager::instance().GetDataByID(s_bought.Answered().value_or(0));
    if (!dungeon || static_cast<Map_Type>(dungeon->m_mapType) != Map_Type::Tower) return;
    if (reply.ret_code() != 0) return Raise(UIEventEnum::PurgatoryBuyTimeFail);
    EndlessPurgatoryManager::instance().SurplusSuccess();
    Raise(UIEventEnum::PurgatoryBuyTimeSuccess);
}

// One at a time, whichever it is: the client loads the first that is allowed, the server remembers the last.
PendingRequests<std::monostate> s_entered;
// The answer's content isn't used here; its arrival ends the wait, so IsEntering turns false and
// the next Enter can be sent.
const MessageWatch kEntered{
    {GameCode::cmd_gs2c_pre_enter_copy_map, [](const gs2c_pre_enter_copy_map&) { s_entered.Answered(); }}};

// When one's own bosses are back may have been told to the lost link.
const WhenLinkIsBack kBack{&DungeonRequests::AskBossTimes};

const Processers kReplies{
    {GameCode::cmd_gs2c_onekey_finish_single_copy, OnFinished},
    {GameCode::cmd_gs2c_buy_copy_map_cd, OnBought},
};
}  // namespace

void DungeonRequests::Enter(int32_t copyId, int32_t enterType, int64_t npcId, int32_t npcDataId) {
    // The question carries no dungeon, so while one entry waits, a second is dropped without a
    // word, even for another dungeon.
    if (!s_entered.AskOnce({})) return;
    c2gs_pre_enter_copy_map request;
    request.set_copy_id(copyId);
    request.set_enter_type(enterType);
    request.set_npc_id(npcId);
    request.set_npc_data_id(npcDataId);
    MapServer::instance().Send(request);
}

bool DungeonRequests::IsEntering() { return s_entered.IsWaiting(); }

void DungeonRequests::BuyEntry(int32_t copyId) {
    // The id is remembered for OnBought, which has no other way to know the dungeon.
    if (!s_bought.AskOnce(copyId)) return;
    c2gs_buy_copy_map_cd request;
    request.set_copy_id(copyId);
    MapServer::instance().Send(request);
}
void DungeonRequests::ClaimTwice(const Copy_infoDef& dungeon) {
    constexpr int32_t kTwice = 2;
    c2gs_get_single_boss_award request;
    request.set_type(kTwice);
    request.set_copy_id(dungeon.m_mapID);
    // The claim has to go out before Leave, because leaving takes the plain reward and ends the
    // stay. If it isn't sent, the player neither leaves nor is the gold reported.
    if (!SendOnce(request, {GameCode::cmd_gs2c_pre_leave_copy_map})) return;
    Leave();
    Raise(ReportEventEnum::GoldPurchurse, "材料副本双倍领取", 1, dungeon.m_double_reward_cost);
}
void DungeonRequests::AskBossTimes() { MapServer::instance().Send(c2gs_get_privateboss_cd()); }
void DungeonRequests::Leave() { MapServer::instance().Send(c2gs_pre_leave_copy_map()); }
void DungeonRequests::StartTransmigration() {
    SendOnce(c2gs_start_to_transmigrate(), {GameCode::cmd_gs2c_transmigrate_progress});
}
void DungeonRequests::FinishAtOnce(int32_t copyId, int32_t type) {
    // The type is remembered with the id, since OnFinished needs it to tell what was paid.
    if (!s_finished.AskOnce({copyId, type})) return;
    c2gs_onekey_finish_single_copy request;
    request.set_copy_id(copyId);
    request.set_type(type);
    MapServer::instance().Send(request);
}
void DungeonRequests::ClaimGuardExp(int32_t type) {
    c2gs_receive_guard_exp request;
    request.set_type(type);
    SendOnce(request, {GameCode::cmd_gs2c_guard_exp});
}

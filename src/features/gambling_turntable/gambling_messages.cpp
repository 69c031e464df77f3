/*
 * Ties the wheel's manager to the server. The steps come first, the manager then asks for the
 * progress, and the progress asks for the records. A turn takes two exchanges: the first decides
 * the prize, the second has it paid and is followed by fresh progress and records.
 */
#include "config/item_tables.h"
#include "features/gambling_turntable/gambling_turntable_mgr.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/widgets/markup.h"
#include "proto/gambling.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
// While a request for a turn waits here, Start refuses another.
PendingRequests<int32_t> s_turns;

GamblingTurnTableMgr& Wheel() { return GamblingTurnTableMgr::instance(); }

void OnRecords(const gs2c_get_gambling_all& message) {
    constexpr int32_t kWon = 305400011;
    std::vector<std::string> records;
    for (const gambling_reward_all& each : message.reward_all()) {
        const ItemDef* item = ItemDefManager::instance().GetDataByID(each.item_id());
        // A record whose item is not in the table is left out.
        if (item)
            records.push_back(Literal(each.name()) + Helpers::Language(kWon) + "\n" +
                              Helpers::GetStringByQuality(item->m_name, item->m_quality) + " ×" + ToText(each.num()));
    }
    Wheel().SetRecords(std::move(records));
}

const Processers kGambling{
    {GameCode::cmd_gs2c_get_gambling_cfg,
     [](const gs2c_get_gambling_cfg& message) {
         std::map<int32_t, GamblingRewardInfo> steps;
         for (const gamblingCfgs2c& each : message.cfginfo()) {
             GamblingRewardInfo step;
             step.InitData(each.id(), each.cost(), each.reward(), each.isgold());
             // The map sorts the steps by id, and a repeated id replaces the earlier step.
             steps[each.id()] = std::move(step);
         }
         Wheel().SetSteps(std::move(steps));
     }},
    {GameCode::cmd_gs2c_get_gambling_info,
     [](const gs2c_get_gambling_info& message) {
         const int32_t turned = message.reward_size();
         // The last reward tells the step that was turned last, and 0 stands for none. After steps
         // 1 and 2 the wheel stands at 3.
         Wheel().SetProgress(message.all_gold(), turned > 0 ? message.reward(turned - 1).id() : 0);
         // Progress is also asked for when the player's gold changes, so the records asked for
         // here keep to the limit in RequestRecords.
         Wheel().RequestRecords(false);
     }},
    {GameCode::cmd_gs2c_get_gambling_get1,
     [](const gs2c_get_gambling_get1& message) {
         // A refusal is an answer too, so the waiting ends whatever the error code is.
         s_turns.Answered();
         Wheel().HasTurned(message.errorcode(), message.reward_id());
     }},
    {GameCode::cmd_gs2c_get_gambling_get2,
     [](const gs2c_get_gambling_get2&) {
         Wheel().Turn().WasPaid();
         GamblingTurnTableMgr::RequestInfo();
         // Forced, as the list may have been asked for less than ten seconds ago.
         Wheel().RequestRecords(true);
     }},
    {GameCode::cmd_gs2c_get_gambling_all, OnRecords},
};
const WhenLinkIsBack kBack{[] { Wheel().Turn().LinkIsBack(); }};
}  // namespace

void GamblingTurnTableMgr::RequestSteps() { MapServer::instance().Send(c2gs_get_gambling_cfg()); }
void GamblingTurnTableMgr::RequestInfo() { MapServer::instance().Send(c2gs_get_gambling_info()); }
void GamblingTurnTableMgr::RequestRecords(bool isForced) {
    constexpr double kEvery = 10;
    // Asked at second 100, an unforced request at 105 is dropped and one at 110 goes out. Forced
    // ones start the ten seconds anew as well.
    if (!isForced && Helpers::time() - m_recordsAsked < kEvery) return;
    m_recordsAsked = Helpers::time();
    MapServer::instance().Send(c2gs_get_gambling_all());
}
bool GamblingTurnTableMgr::Start() {
    // Neither an unfinished turn nor an unanswered request may be followed by a second one. False
    // means that nothing was sent.
    if (m_turn.IsOpen() || s_turns.IsWaiting()) return false;
    // Both marks are set before sending, so that the answer meets an open turn.
    s_turns.Ask(m_now);
    m_turn.Begin();
    MapServer::instance().Send(c2gs_get_gambling_get1());
    return true;
}
void GamblingTurnTableMgr::TellEnd() { MapServer::instance().Send(c2gs_get_gambling_get2()); }

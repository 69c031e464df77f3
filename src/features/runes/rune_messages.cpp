/*
 * Exchanges the runes with the map server and keeps RuneStoneManager's m_runes in step. Entering
 * asks for the full list, which GetAllRunes writes into the map. RequestUpgrade notes slot and
 * type in s_asked before sending, and OnUpgraded takes them back to move that one rune on, or
 * tells the player why it was refused. Both ways of changing the map end with PlayerChanges::Note.
 */
#include "config/codes.h"
#include "config/gem_tables.h"
#include "features/runes/rune_stone_manager.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/rune.pb.h"

using namespace ProtoNetWorkMessage;

static const Inquiry s_enter{EnterRole::RuneStoneManager, [] { RuneStoneManager::instance().InitRequest(); }};
static const Step s_leave{LeaveRole::RuneStoneManager, &RuneStoneManager::Renew};

namespace {
RuneStoneManager& Runes() { return RuneStoneManager::instance(); }

// The answers don't say which rune they are about.
PendingRequests<std::pair<rune_slot_type, int32_t>> s_asked;

void OnUpgraded(const gs2c_upgrade_rune& reply) {
    // Counts from 0 to 6 in the order of the server's codes, so a new name belongs at the end.
    enum : int32_t { kDone, kNoSuperior, kNoNormal, kNoCoins, kClosed, kNotYet, kHighest };
    constexpr int32_t kTooFewCoins = 70052;
    // Fetched for each answer, refusals included, and not just in the case that uses it, so that a
    // refused request doesn't stay pending.
    const auto asked = s_asked.Answered();
    switch (reply.errorcode()) {
        case kDone:
            // Success, but for an unknown rune: the whole list is asked for instead of guessing
            // which one rose.
            if (!asked) return Runes().InitRequest();
            return Runes().UpdateRune(asked->first, asked->second);
        case kNoSuperior: return RuneStoneManager::OfferEssence(RuneStoneManager::kSuperiorEssence);
        case kNoNormal: return RuneStoneManager::OfferEssence(RuneStoneManager::kNormalEssence);
        case kNoCoins: return Helpers::Say(kTooFewCoins);
        case kClosed: return Helpers::Say("解锁等级不足");
        case kNotYet: return Helpers::Say("前置未完成");
        case kHighest: return Helpers::Say("该符文已满级");
        default: Helpers::IsRefused(reply.errorcode(), {}); return;
    }
}

const Processers kRunes{
    {GameCode::cmd_gs2c_get_all_runes, [](const gs2c_get_all_runes& message) { Runes().GetAllRunes(message); }},
    {GameCode::cmd_gs2c_upgrade_rune, OnUpgraded},
};
}  // namespace

void RuneStoneManager::InitRequest() { MapServer::instance().Send(c2gs_get_all_runes()); }

void RuneStoneManager::GetAllRunes(const gs2c_get_all_runes& message) {
    for (const runes_slot_info& slot : message.runes()) {
        // Creates the slot if it is new. Entries are overwritten type by type, so slots and types
        // that the message doesn't name keep what they had.
        Runes& runes = m_runes[static_cast<rune_slot_type>(slot.slot())];
        for (const rune_info& rune : slot.data()) runes[rune.type()] = rune.runeid();
    }
    PlayerChanges::Note();
}

void RuneStoneManager::UpdateRune(rune_slot_type slot, int32_t type) {
    const Soul_infoDef* rune = Find(slot, type);
    // A next id of 0 marks the last rune of its line, and that entry stays as it is. So does one
    // that Find doesn't know.
    if (!rune || rune->m_next_id == 0) return;
    // The handler reads no new id from the answer, so the step is taken from the table: a rune
    // whose m_next_id is 102 becomes 102.
    m_runes[slot][type] = rune->m_next_id;
    PlayerChanges::Note();
}

void RuneStoneManager::RequestUpgrade(rune_slot_type slot, int32_t type) {
    if (!s_asked.AskOnce({slot, type})) return;
    c2gs_upgrade_rune request;
    request.set_slot(static_cast<int32_t>(slot));
    request.set_type(type);
    MapServer::instance().Send(request);
}

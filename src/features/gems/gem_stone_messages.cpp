/*
 * Keeps the slots in step with the server. The list is requested on entering and again after each
 * answer to an action, and ReceiveGemStoneInfo then rebuilds m_slots as a whole instead of
 * changing one slot. Actions and composing have separate waits, which their answers clear. Both
 * are also held back while the bag is being sorted, because they name gems by their place in it.
 */
#include "config/gem_tables.h"
#include "features/gems/gem_stone_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/gem.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Inquiry s_enter{EnterRole::GemStoneManager, [] { GemStoneManager::instance().RequestGemStoneInfo(); }};
static const Step s_leave{LeaveRole::GemStoneManager, &GemStoneManager::Renew};

namespace {
PendingRequests<int32_t> s_worked, s_composed;

constexpr int32_t kNotFound = 305900015;

void OnWorked(const gs2c_jingpo_action& reply) {
    constexpr int32_t kLocked = 305900016;
    s_worked.Answered();
    if (reply.errcode() == 1) Helpers::Say(kNotFound);
    if (reply.errcode() == 2) Helpers::Say(kLocked);
    if (reply.errcode() == 3) Helpers::openEquipResloveHint();
    // Asked again after errors too, so the slots follow what the server holds and not what was
    // requested.
    GemStoneManager::instance().RequestGemStoneInfo();
}
void OnComposed(const gs2c_jingpo_compose& reply) {
    constexpr int32_t kTooFew = 305900012;
    s_composed.Answered();
    if (reply.errcode() == 1) Helpers::Say(kNotFound);
    if (reply.errcode() == 2) Helpers::Say(kTooFew);
    // Unlike an action, composing doesn't ask for the slots anew.
    PlayerChanges::Note();
}

const Processers kApertures{
    {GameCode::cmd_gs2c_jingpo_info,
     [](const gs2c_jingpo_info& message) { GemStoneManager::instance().ReceiveGemStoneInfo(message); }},
    {GameCode::cmd_gs2c_jingpo_action, OnWorked},
    {GameCode::cmd_gs2c_jingpo_compose, OnComposed},
};
}  // namespace

// An empty one keeps its first row; so does one whose gem has none.
void GemStoneManager::ReceiveGemStoneInfo(const gs2c_jingpo_info& message) {
    const XianQiaoDefManager& rows = XianQiaoDefManager::instance();
    const int32_t career = Helpers::playerInfo().m_career;
    // Pointers from GetInfoByIndex and references into Slots end here, so callers must look a slot
    // up again after each answer.
    m_slots.clear();
    for (int32_t index = 1; index <= rows.GetGemStoneCount(); ++index) {
        GemStoneInfo& slot = m_slots.emplace_back(GemStoneInfo{index, nullptr, rows.GetStartDefByIndex(index)});
        // The start row may belong to another career. The row of the player's own at the same
        // level replaces it, if there is one.
        if (slot.mDef && slot.mDef->m_usecareer != 0) {
            if (const auto* own = rows.GetDataByID(index, slot.mDef->m_level, career)) slot.mDef = own;
        }
        // Gems are matched by their index, so their order in the message doesn't matter, and one
        // with an index beyond the table is ignored.
        for (const item_info& gem : message.jingpos()) {
            if (gem.index() != index) continue;
            slot.mItem = std::make_shared<Item>(gem.item_id());
            // DefWith reads m_usecareer from the row set above, so that row has to be in place
            // first.
            if (const XianQiaoDef* def = DefWith(slot, *slot.mItem))
                slot.mDef = def;
            else
                DebugHelper::LogError(DebugTypeEnum::ResourseLog,
                                      Format("no row of aperture {0} for gem {1}", index, gem.item_id()));
        }
    }
    PlayerChanges::Note();
}

// ---- Requests

void GemStoneManager::RequestGemStoneInfo() { MapServer::instance().Send(c2gs_jingpo_info()); }

// The gem is named by its place in the bag, not by its id.
void GemStoneManager::Inlay(int32_t slot, const Item& gem) { Ask(1, slot, gem.PackagePos()); }
// Nothing is taken from the bag here, so its place is sent as 0.
void GemStoneManager::TakeOff(int32_t slot) { Ask(2, slot, 0); }
void GemStoneManager::Ask(int32_t action, int32_t slot, int32_t bagSlot) {
    // A sort under way could put another gem at the place that is sent. The wait covers all slots:
    // an action on slot 1 also holds back one on slot 2.
    if (s_worked.IsWaiting() || ItemRequests::IsSorting()) return SayTooFast();
    s_worked.Ask(slot);
    c2gs_jingpo_action request;
    request.set_action(action);
    request.set_pos(slot);
    request.set_index(bagSlot);
    MapServer::instance().Send(request);
}

void GemStoneManager::RequestGemStoneCompose(Compose how, std::vector<int32_t> bagSlots) {
    if (s_composed.IsWaiting() || ItemRequests::IsSorting()) return SayTooFast();
    // Kept under the way of composing, but a wait for one way blocks the others as well.
    s_composed.Ask(static_cast<int32_t>(how));
    c2gs_jingpo_compose request;
    request.set_act_type(static_cast<int32_t>(how));
    for (const int32_t slot : bagSlots) request.add_source_indexs(slot);
    MapServer::instance().Send(request);
}

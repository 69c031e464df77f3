/*
 * Sends the requests about gem holes and composing, and handles their answers. A request marks its
 * kind as waiting and the answer clears the mark, which holds back a second one in between.
 * Nothing changes when a request is sent: the hole is written into the piece only from the answer,
 * and PlayerChanges is told afterwards, after a refusal too.
 */
#include "features/forge/forge_list.h"
#include "features/gems/gem_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/gem.pb.h"

using namespace ProtoNetWorkMessage;

// What the server did to the gem holes of a piece, worn or in the bag.
namespace {
constexpr int32_t kComposed = 4011;  // sound
constexpr int32_t kInlay = 1, kTakeOut = 2;

// Pieces that are being worked on; and gems.
PendingRequests<int64_t> s_opened, s_inlaid;
// The three waits are independent: opening a hole doesn't hold up composing. Filling and emptying
// share s_inlaid.
PendingRequests<int32_t> s_composed;

// A template, because both answers carry a hole under the same accessors but are different message
// types.
template <class Message>
void Record(Item& piece, const Message& message) {
    // Without a hole in the answer the piece keeps its record.
    if (!message.has_hole()) return;
    const stone_item_info& hole = message.hole();
    piece.AnalysisItemStone({hole.hole_id(), hole.type(), hole.stone_data_id(), hole.bind()});
}

void OnHole(const gs2c_stone_hole& message) {
    s_opened.Answered();
    // A ret_code other than 0 means success here. On 0, or when the piece is no longer found,
    // nothing is recorded.
    const std::shared_ptr<Item> piece = message.ret_code() != 0 ? ForgeList::Find(message.equip_id()) : nullptr;
    if (piece) Record(*piece, message);
    PlayerChanges::Note();
}

void OnInlay(const gs2c_stone_inlay& message) {
    s_inlaid.Answered();
    // This answer has no code of its own: an equip_id of 0 stands for refusal.
    const bool isDone = message.equip_id() != 0;
    if (const std::shared_ptr<Item> piece = isDone ? ForgeList::Find(message.equip_id()) : nullptr) {
        Record(*piece, message);
        // Only filling takes over the binding from the answer; after taking out the piece keeps
        // its own.
        if (message.op_type() == kInlay) piece->SetBind(message.bind());
    }
    PlayerChanges::Note();
    // Depends on the answer alone, so it is raised even if the piece wasn't found above.
    if (isDone && message.op_type() == kTakeOut) Raise(UIEventEnum::EquipRecostRefInlay_Op);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::EquipIntensify);
}

const Processers kGems{
    {GameCode::cmd_gs2c_stone_compose,
     [](const gs2c_stone_compose& message) {
         s_composed.Answered();
         if (message.ret() != 0) AudioPlayHelper::PlaySFX(kComposed);
         PlayerChanges::Note();
     }},
    {GameCode::cmd_gs2c_stone_hole, OnHole},
    {GameCode::cmd_gs2c_stone_inlay, OnInlay},
};
}  // namespace

// ---- Requests

namespace {
int32_t PlaceOf(const Item& piece) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    return Helpers::playerData().m_equips->WearEquipContains(piece.ID()) ? kWorn : kInBag;
}
// Inlay and TakeOut both pass through here and share one wait, so neither can overtake the other,
// even on different pieces.
void Ask(int32_t work, const Item& piece, int32_t hole, int32_t gem, int32_t bind) {
    if (s_inlaid.IsWaiting()) return SayTooFast();
    s_inlaid.Ask(piece.ID());
    c2gs_stone_inlay request;
    request.set_op_type(work);
    request.set_pos(PlaceOf(piece));
    request.set_equip_id(piece.ID());
    request.set_hole_id(hole);
    request.set_stone_data_id(gem);
    request.set_bind(bind);
    MapServer::instance().Send(request);
}
}  // namespace

void GemRequests::OpenHole(const Item& piece, int32_t hole, const Item& tool) {
    if (!s_opened.AskOnce(piece.ID())) return;
    c2gs_stone_hole request;
    request.set_pos(PlaceOf(piece));
    request.set_equip_id(piece.ID());
    request.set_hole_id(hole);
    request.set_item_data_id(tool.ItemID());
    MapServer::instance().Send(request);
}
void GemRequests::Inlay(const Item& piece, int32_t hole, const Item& gem) {
    Ask(kInlay, piece, hole, gem.ItemID(), gem.Bind());
}
void GemRequests::TakeOut(const Item& piece, const Stone_Item_Info& hole) {
    // The binding sent here is that of the piece, whereas Inlay sends that of the gem.
    Ask(kTakeOut, piece, hole.hole_id, hole.strone_data_id, piece.Bind());
}

// The wait is kept under the item id of the gem. With Three, a bound of 2 asks for two bound gems
// and one unbound.
void GemRequests::ComposeGems(int32_t gem, int32_t bound, Compose how) {
    if (s_composed.IsWaiting()) return SayTooFast();
    s_composed.Ask(gem);
    c2gs_stone_compose request;
    request.set_item_data_id(gem);
    request.set_binded_num(bound);
    request.set_compose_type(static_cast<int32_t>(how));
    MapServer::instance().Send(request);
}
bool GemRequests::IsComposing() { return s_composed.IsWaiting(); }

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
#include "player/player_data.h"
#include "proto/gem.pb.h"

using namespace ProtoNetWorkMessage;

// What the server did to the gem holes of a piece, worn or in the bag.
namespace {
constexpr int32_t kComposed = 4011;  // sound
constexpr int32_t kInlay = 1, kTakeOut = 2;

template <class Message>
void Record(Item& piece, const Message& message) {
    if (!message.has_hole()) return;
    const stone_item_info& hole = message.hole();
    piece.AnalysisItemStone({hole.hole_id(), hole.type(), hole.stone_data_id(), hole.bind()});
}

void OnHole(const gs2c_stone_hole& message) {
    const std::shared_ptr<Item> piece = message.ret_code() != 0 ? ForgeList::Find(message.equip_id()) : nullptr;
    if (piece) Record(*piece, message);
    Raise(UIEventEnum::GemInlayRefresh);
}

void OnInlay(const gs2c_stone_inlay& message) {
    if (const std::shared_ptr<Item> piece = message.equip_id() != 0 ? ForgeList::Find(message.equip_id()) : nullptr) {
        Record(*piece, message);
        if (message.op_type() == kInlay) piece->SetBind(message.bind());
    }
    if (message.op_type() == kTakeOut) Raise(UIEventEnum::EquipRecostRefInlay_Op);
    Raise(UIEventEnum::GemInlayRefresh);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::EquipIntensify);
}

const Processers kGems{
    {GameCode::cmd_gs2c_stone_compose,
     [](const gs2c_stone_compose& message) {
         if (message.ret() != 0) AudioPlayHelper::PlaySFX(kComposed);
         Raise(UIEventEnum::GemCompoundRecaver, false);
     }},
    {GameCode::cmd_gs2c_stone_hole, OnHole},
    {GameCode::cmd_gs2c_stone_inlay, OnInlay},
};
}  // namespace

void GemRequests::TakeOut(const Item& piece, const Stone_Item_Info& hole) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    c2gs_stone_inlay request;
    request.set_op_type(kTakeOut);
    request.set_pos(Helpers::playerData().m_equips->WearEquipContains(piece.ID()) ? kWorn : kInBag);
    request.set_equip_id(piece.ID());
    request.set_hole_id(hole.hole_id);
    request.set_stone_data_id(hole.strone_data_id);
    request.set_bind(piece.Bind());
    SendOnce(request, {GameCode::cmd_gs2c_stone_inlay});
}

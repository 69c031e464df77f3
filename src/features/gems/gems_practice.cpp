#include "config/gem_tables.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/gem.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Gems go into a piece of equipment, and out again for a price.
namespace {
void Inlay(PracticeLink& link, const c2gs_stone_inlay& request) {
    constexpr int32_t kTakeOut = 2;
    item_info* piece = link.role ? FindPiece(*link.role, request.equip_id()) : nullptr;
    if (!piece || request.op_type() != kTakeOut) return;
    for (stone_item_info& hole : *piece->mutable_stones()) {
        const StoneDef* gem = StoneDefManager::instance().GetDataByID(hole.stone_data_id());
        if (hole.hole_id() != request.hole_id() || !gem) continue;
        if (!Pay(link, PriceType::BindCoin, gem->m_unload_coin)) return;
        GiveItem(link, gem->m_id, 1, hole.bind());
        hole.set_stone_data_id(0);
        gs2c_stone_inlay reply;
        reply.set_equip_id(piece->id());
        reply.set_op_type(kTakeOut);
        *reply.mutable_hole() = hole;
        reply.set_bind(piece->bind());
        link.Send(reply);
        TellFight(link);
    }
}

const PracticeAnswers kGems{{GameCode::cmd_c2gs_stone_inlay, Inlay}};
}  // namespace

/*
 * Plays the server's part for both kinds of reroll in the practice world. Each handler finds the
 * piece and its table entry, checks the material, takes the lock money and then the material,
 * changes the piece and sends the reply. A request that fails a check ends without a reply and
 * without a change to the piece. The random numbers come from a PracticeDice kept with the role,
 * so the same requests in the same order give the same results.
 */
#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/forging.pb.h"
#include "proto/gem.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
struct PracticeDice {
    int32_t last = 7;
    // From 7 the first step gives 7 * 37 + 11 = 270, the next 10001 % 1009 = 920. With six sides
    // these are 0 and 2.
    int32_t Next(int32_t sides) { return (last = (last * 37 + 11) % 1009) % sides; }
};

// What so many locks cost.
int32_t LockCost(const std::string& cell, int32_t locks) {
    const auto costs = Split(cell, ';');
    return locks == 0
               ? 0
               : Cells::Place(costs[std::min<std::size_t>(static_cast<std::size_t>(locks), costs.size()) - 1], 1);
}

// What cannot be done has no answer.
void Baptize(PracticeLink& link, const c2gs_equip_xilian& request) {
    item_info* piece = link.role ? FindPiece(*link.role, request.equip_id()) : nullptr;
    const XilianDef* def = piece ? XilianDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    if (!def || request.fix_props_size() > def->m_fix_num) return;
    const int32_t item = Cells::Place(def->m_coin, 0), number = Cells::Place(def->m_coin, 1);
    if (CountItems(*link.role, item) < number) return;
    // Pay comes after the count, so no gold is spent when the material is short, and before
    // TakeItems, so no material goes when the gold is short.
    if (!Pay(link, PriceType::Gold, LockCost(def->m_fix_cost, request.fix_props_size()))) return;
    TakeItems(link, item, number);
    RollValues(*piece, {request.fix_props().begin(), request.fix_props().end()},
               link.role->Of<PracticeDice>().Next(997));
    gs2c_equip_xilian reply;
    *reply.mutable_show_rand() = piece->rand();
    reply.set_equip_id(piece->id());
    reply.set_binded(piece->bind());
    link.Send(reply);
    TellFight(link);
}

void Recast(PracticeLink& link, const c2gs_equip_recast& request) {
    constexpr int32_t kKinds = 6;
    item_info* piece = link.role ? FindPiece(*link.role, request.equip_id()) : nullptr;
    const RecastDef* def = piece ? RecastDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    if (!def) return;
    const auto money = static_cast<PriceType>(request.cost_type());
    const std::string& costs = money == PriceType::Gold ? def->m_cost : def->m_cost2;
    const int32_t item = Cells::Place(def->m_item, 0), number = Cells::Place(def->m_item, 1);
    if (CountItems(*link.role, item) < number || !Pay(link, money, LockCost(costs, request.locks_size()))) return;
    TakeItems(link, item, number);
    gs2c_equip_recast reply;
    reply.set_equip_id(piece->id());
    reply.set_pos(request.pos());
    for (stone_item_info& hole : *piece->mutable_stones()) {
        // A locked hole keeps its kind and gem and is left out of the reply, so the page doesn't
        // mark it as new.
        if (std::ranges::find(request.locks(), hole.hole_id()) != request.locks().end()) continue;
        // Kinds run from 1 to 6: dice values of 270 and 920 give 1 and 3.
        hole.set_type(1 + link.role->Of<PracticeDice>().Next(kKinds));
        hole.set_stone_data_id(0);
        recast_prop& each = *reply.add_props();
        each.set_id(hole.hole_id());
        each.set_value(hole.type());
    }
    link.Send(reply);
}

const PracticeAnswers kReroll{
    {GameCode::cmd_c2gs_equip_xilian, Baptize},
    {GameCode::cmd_c2gs_equip_recast, Recast},
};
}  // namespace

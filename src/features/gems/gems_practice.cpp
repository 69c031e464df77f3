/*
 * Plays the server's part for gem requests. A handler looks up the piece or the gem, checks the
 * conditions, takes the payment, changes the role's data and then replies, so a refused request
 * leaves holes and gems as they were. The replies mark success the way the client reads it: a
 * ret_code or ret other than 0, or for an inlay an equip_id other than 0.
 */
#include "config/gem_tables.h"
#include "framework/helpers/table_helper.h"
#include "items/item.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/gem.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Holes open with a tool, gems go into them and out again, three make a better one.
namespace {
// Points into the piece itself, so that callers can change the hole in place. Null means that it
// is still closed.
stone_item_info* HoleOf(item_info& piece, int32_t number) {
    for (stone_item_info& hole : *piece.mutable_stones()) {
        if (hole.hole_id() == number) return &hole;
    }
    return nullptr;
}

void OpenHole(PracticeLink& link, const c2gs_stone_hole& request) {
    constexpr int32_t kKinds = 6;
    item_info* piece = link.role ? FindPiece(*link.role, request.equip_id()) : nullptr;
    const EquipmentDef* def = piece ? EquipmentDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    gs2c_stone_hole reply;
    // Stays -1 when the table names no price for this hole, which refuses the request; a price of
    // 0 is allowed.
    int32_t coins = -1;
    for (const auto& pair : TableHelper::GetListIntArray(def ? def->m_hole_coin : "")) {
        if (pair.size() == 2 && pair[0] == request.hole_id()) coins = pair[1];
    }
    const bool isClosed = def && request.hole_id() <= def->m_max_hole && !HoleOf(*piece, request.hole_id());
    // The order matters, as evaluation stops at the first failure: the tool is counted before
    // coins are taken, so a missing tool costs nothing.
    const bool isPaid = isClosed && coins >= 0 && CountItems(*link.role, request.item_data_id()) > 0 &&
                        Pay(link, PriceType::Coin, coins) && PayItems(link, request.item_data_id(), 1);
    reply.set_ret_code(isPaid);
    reply.set_equip_id(request.equip_id());
    if (isPaid) {
        stone_item_info& hole = *piece->add_stones();
        hole.set_hole_id(request.hole_id());
        // The type follows from hole and piece, so it is the same on every run and lies within 1
        // to 6. An item id of 100 and hole 3 give 1 + 103 % 6 = 2.
        hole.set_type(1 + (request.hole_id() + piece->item_id()) % kKinds);
        hole.set_stone_data_id(0);
        hole.set_bind(0);
        *reply.mutable_hole() = hole;
    }
    link.Send(reply);
}

// A gem that goes into a filled hole takes the other one's place.
void Inlay(PracticeLink& link, const c2gs_stone_inlay& request) {
    constexpr int32_t kTakeOut = 2;
    item_info* piece = link.role ? FindPiece(*link.role, request.equip_id()) : nullptr;
    stone_item_info* hole = piece ? HoleOf(*piece, request.hole_id()) : nullptr;
    // Null for a closed hole and for one whose gem id has no row. Taking out is refused then,
    // while filling an open hole can go on.
    const StoneDef* former = hole ? StoneDefManager::instance().GetDataByID(hole->stone_data_id()) : nullptr;
    const StoneDef* gem = StoneDefManager::instance().GetDataByID(request.stone_data_id());
    const bool takesOut = request.op_type() == kTakeOut;
    const Binding binding = request.bind() == 1 ? Binding::Bound : Binding::Free;
    bool isDone = false;
    if (takesOut)
        isDone = former && Pay(link, PriceType::Coin, former->m_unload_coin);
    else
        isDone = hole && gem && gem->m_type == hole->type() && PayItems(link, gem->m_id, 1, binding);
    gs2c_stone_inlay reply;
    reply.set_equip_id(isDone ? piece->id() : 0);
    reply.set_op_type(request.op_type());
    if (isDone) {
        // Must come before the hole is overwritten, since its bind still belongs to the former
        // gem. This serves taking out and replacing alike.
        if (former) GiveItem(link, former->m_id, 1, hole->bind());
        hole->set_stone_data_id(takesOut ? 0 : gem->m_id);
        hole->set_bind(takesOut ? 0 : request.bind());
        // A bound gem binds the piece, and taking the gem out later doesn't undo that.
        if (!takesOut && request.bind() == 1) piece->set_bind(1);
        *reply.mutable_hole() = *hole;
        reply.set_bind(piece->bind());
    }
    link.Send(reply);
    if (isDone) TellFight(link);
}

void Compose(PracticeLink& link, const c2gs_stone_compose& request) {
    enum : int32_t { kThree, kAllFree, kAllBound };
    constexpr int32_t kNeeded = 3;
    const StoneDef* gem = StoneDefManager::instance().GetDataByID(request.item_data_id());
    if (!link.role) return;
    const auto count = [&](Binding binding) { return CountItems(*link.role, request.item_data_id(), binding); };
    int32_t bound = request.binded_num(), times = 1;
    // Ten unbound gems give three rounds: nine are used and one stays. The number of bound ones in
    // the request is ignored for both ways of composing all.
    if (request.compose_type() == kAllFree) times = count(Binding::Free) / kNeeded, bound = 0;
    if (request.compose_type() == kAllBound) times = count(Binding::Bound) / kNeeded, bound = kNeeded;
    const int32_t free = kNeeded - bound;
    // Refuses fewer than three gems when all are asked for, as times is 0 then. Paying comes last,
    // so no coins go when gems are missing.
    const bool isDone = gem && gem->m_compose_id != 0 && times > 0 && count(Binding::Bound) >= bound * times &&
                        count(Binding::Free) >= free * times && Pay(link, PriceType::Coin, gem->m_compose_coin * times);
    if (isDone) {
        if (bound > 0) TakeItems(link, gem->m_id, bound * times, Binding::Bound);
        if (free > 0) TakeItems(link, gem->m_id, free * times, Binding::Free);
        // One bound gem among the three is enough to bind the new one.
        GiveItem(link, gem->m_compose_id, times, bound > 0);
    }
    gs2c_stone_compose reply;
    reply.set_ret(isDone);
    link.Send(reply);
}

const PracticeGoods kTools{{40000006, 20}, {40000007, 5}, {30010001, 7}, {30020001, 2}};
const PracticeAnswers kGems{
    {GameCode::cmd_c2gs_stone_hole, OpenHole},
    {GameCode::cmd_c2gs_stone_inlay, Inlay},
    {GameCode::cmd_c2gs_stone_compose, Compose},
};
}  // namespace

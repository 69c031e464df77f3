/*
 * Turns the two reroll calls of the pages into messages for the map server. Nothing is checked or
 * awaited here; the answers reach the pages as events.
 */
#include "features/reroll/reroll_requests.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/forging.pb.h"

using namespace ProtoNetWorkMessage;

// A piece is looked up by id among the worn ones, and whatever isn't found there counts as in the
// bag.
static int32_t PlaceOf(const Item& piece) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    return Helpers::playerData().m_equips->WearEquipContains(piece.ID()) ? kWorn : kInBag;
}

void RerollRequests::Baptize(const Item& piece, const std::vector<int32_t>& lockedLines) {
    c2gs_equip_xilian request;
    request.set_index(PlaceOf(piece));
    request.set_equip_id(piece.ID());
    request.set_type(1);
    // These are line numbers from 1, already shifted by the page, whereas Recast passes hole ids
    // unchanged.
    for (const int32_t line : lockedLines) request.add_fix_props(line);
    MapServer::instance().Send(request);
}

void RerollRequests::Recast(const Item& piece, const std::vector<int32_t>& lockedHoles, Currency_Type money) {
    c2gs_equip_recast request;
    request.set_equip_id(piece.ID());
    for (const int32_t hole : lockedHoles) request.add_locks(hole);
    request.set_cost_type(static_cast<int32_t>(money));
    request.set_pos(PlaceOf(piece));
    MapServer::instance().Send(request);
}

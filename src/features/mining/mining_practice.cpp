/*
 * Plays the server's part of digging for ore. A stroke, or the request for one, is first judged by
 * WhyNot. A stroke that passes wears the vein, tires the player and may bring rare ore, which
 * waits in the role's record until it is asked into the bag. Grow runs on the tick and refills
 * emptied veins.
 */
#include "features/mining/mine_manager.h"
#include "items/items_practice.h"
#include "proto/mine.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Veins of ore: ten strokes each, then they need a minute.
namespace {
constexpr int32_t kOre = 43000101, kRareOre = 43000102;
constexpr int32_t kStrokes = 10;

// Rises by 2 a stroke and refuses at 100, so from 0 there are 50 strokes.
struct PracticeWeariness {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    int32_t value = 0;
};
struct PracticeMining {
    std::map<int64_t, float> empty;  // veins, with the seconds until they have grown again
    std::map<int64_t, int32_t> carried;
};
// The values go out as ret_code, so their order is fixed: the client reads its refusal texts from
// 1 on, and its own kEmpty is 2 as well.
enum Refusal : int32_t { kNone, kTooFar, kEmpty, kTooTired };

PracticeUnit* VeinOf(PracticeLink& link, int32_t row) {
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (unit.kind == PracticeUnit::Kind::Npc && unit.row == row) return &unit;
    }
    return nullptr;
}
Refusal WhyNot(PracticeLink& link, const PracticeUnit* vein) {
    constexpr float kReach = 4;
    constexpr int32_t kMostTired = 100;
    // The first reason wins: an unknown vein counts as too far, and an empty one is reported
    // before weariness. The limit of 4 is wider than the client's 3.
    if (!vein || Distance(vein->place, PracticeTravel::Place(link)) > kReach) return kTooFar;
    if (vein->hp < 1) return kEmpty;
    return link.role->Of<PracticeWeariness>().value >= kMostTired ? kTooTired : kNone;
}

void Strike(PracticeLink& link, const c2gs_mine& request) {
    if (!link.role) return;
    auto& mining = link.role->Of<PracticeMining>();
    PracticeUnit* vein = VeinOf(link, request.npc_id());
    gs2c_mine reply;
    reply.set_ret_code(WhyNot(link, vein));
    if (reply.ret_code() == kNone) {
        constexpr float kGrows = 60;
        constexpr int32_t kRareEvery = 4;
        if (--vein->hp == 0) mining.empty[vein->id] = kGrows;
        link.role->Of<PracticeWeariness>().value += 2;
        GiveItem(link, kOre, 1, 0);
        // Counted after the stroke: from 10 down, rare ore comes at 8, 4 and 0.
        if (vein->hp % kRareEvery == 0) {
            mine& ore = *reply.add_mines();
            ore.set_item_id(link.server.NewId());
            ore.set_item_data_id(kRareOre);
            mining.carried[ore.item_id()] = kRareOre;
        }
        reply.set_mine_tired(link.role->Of<PracticeWeariness>().value);
        reply.set_npc_id(vein->row);
        reply.set_npc_hp(vein->hp);
    }
    link.Send(reply);
}

void PutIntoBag(PracticeLink& link, const c2gs_mine_into_bag& request) {
    constexpr int32_t kTakes = 2;
    if (!link.role) return;
    auto& carried = link.role->Of<PracticeMining>().carried;
    const auto place = carried.find(request.item_id());
    // Without room there is no answer and the ore stays in carried, so a later request can
    // succeed.
    if (place == carried.end() || !HasRoom(link, place->second, 1, 0)) return;
    const auto ore = carried.extract(place);
    GiveItem(link, ore.mapped(), 1, 0);
    gs2c_mine_change change;
    change.set_player_id(link.role->id);
    change.set_op_type(kTakes);
    mine& gone = *change.add_mines();
    gone.set_item_id(ore.key());
    gone.set_item_data_id(ore.mapped());
    link.Send(change);
}

void Grow(PracticeLink& link, float seconds) {
    auto& empty = link.role->Of<PracticeMining>().empty;
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        const auto vein = empty.find(unit.id);
        // The test also counts down: with 0.5 left, a tick of 1 gives -0.5 and the vein grows.
        // Veins that aren't among the link's units keep their time.
        if (vein == empty.end() || (vein->second -= seconds) > 0) continue;
        empty.erase(vein);
        unit.hp = kStrokes;
        gs2c_mine_hp full;
        full.set_npc_id(unit.row);
        full.set_hp(unit.hp);
        link.Send(full);
    }
}

const PracticeTick kTick{&Grow};
const PracticeGoods kGoods{{40000022, 1, false}, {43000101, 99, true}};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_pre_mine,
     [](PracticeLink& link, const c2gs_pre_mine& request) {
         if (!link.role) return;
         gs2c_pre_mine reply;
         reply.set_ret_code(WhyNot(link, VeinOf(link, request.npc_id())));
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_mine, Strike},
    {GameCode::cmd_c2gs_mine_into_bag, PutIntoBag},
};
}  // namespace

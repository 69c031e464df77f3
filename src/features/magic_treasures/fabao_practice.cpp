/*
 * Plays the server's part for magic treasures: checks each request against the tables, changes the
 * role's bag and worn treasures in memory, and replies with an error code. Worn treasures are
 * keyed by kind, which is the item's detail type, and bag items by slot; an item moves between the
 * two maps when it is worn or taken off. Those two moves reply first and then send the event on
 * which the client acts. The worn treasures also count towards the role's fight through WorthOf,
 * so most changes end by telling the fight anew.
 */
#include "config/cells.h"
#include "config/fabao_tables.h"
#include "config/task_tables.h"
#include "features/magic_treasures/fabao_item.h"
#include "framework/helpers/table_helper.h"
#include "game/unlock_functions.h"
#include "items/items_practice.h"
#include "items/step_cost.h"
#include "player/player_practice.h"
#include "proto/fabao.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Magic treasures: worn by kind. Everything that costs materials succeeds.
namespace {
// One for each role. The flag lets the starting treasures be handed out once, so that one taken
// off does not come back.
struct PracticeTreasures {
    std::map<int32_t, item_info> worn;
    bool isNew = true;
};

// The rich one wears three, and has others for every place.
PracticeTreasures& TreasuresOf(PracticeLink& link) {
    PracticeTreasures& treasures = link.role->Of<PracticeTreasures>();
    // The exchange stands first so that the flag is cleared for every role; one that is not rich
    // on the first call gets no starting treasures later.
    if (!std::exchange(treasures.isNew, false) || !link.role->isRich) return treasures;
    constexpr struct {
        int32_t item, level, quality;
    } kWorn[] = {{49000011, 28, 5}, {49000021, 16, 4}, {49000031, 39, 6}};
    for (const auto& [id, level, quality] : kWorn) {
        item_info& worn = treasures.worn[Item(id).detailtype()] = NewPracticeItem(link, id);
        worn.set_strong_level(level);
        worn.set_rise_star(quality);
    }
    return treasures;
}

// Adds up the attributes of all worn treasures, by item, level and career. Quality is not asked
// for, so advancing a treasure leaves this sum as it was.
AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    for (const auto& [kind, worn] : role.Of<PracticeTreasures>().worn) {
        for (const auto& [type, value] : FaBaoItem::AttributesAt(worn.item_id(), worn.strong_level(), role.career))
            sum[type] += value;
    }
    return sum;
}

// The slot is the one the treasure has left when it is put on, and the one it has landed in when
// it is taken off. Call it after the maps have changed, since it also tells the fight.
void TellMoved(PracticeLink& link, int32_t kind, int32_t slot, const item_info& item, bool isWorn) {
    gs2c_sync_fabao_event event;
    event.set_player_id(link.role->id);
    event.set_is_equip(isWorn);
    event.set_part(kind);
    event.set_index(slot);
    event.set_equip_data_id(item.item_id());
    event.set_strong_level(item.strong_level());
    link.Send(event);
    TellFight(link);
}

bool IsPlaceOpen(const PracticeRole& role, int32_t kind) {
    // Indexed by kind. Kinds begin at 1, so the first entry only fills index 0; kind 3 needs
    // FaBao_Defense and kind 4 FaBao_Recovery.
    constexpr Function_Type kFeatures[] = {Function_Type::FaBao_Fun, Function_Type::FaBao_Fun, Function_Type::FaBao_Fun,
                                           Function_Type::FaBao_Defense, Function_Type::FaBao_Recovery};
    if (kind < 1 || kind >= std::ssize(kFeatures)) return false;
    const auto* def = UnlockDefManager::instance().GetDataByID(static_cast<int32_t>(kFeatures[kind]));
    // A feature without a row in the table counts as open.
    return !def || role.level >= def->m_level;
}

// ---- Worn

void Wear(PracticeLink& link, const c2gs_fabao_wear& request) {
    // The order gives the numbers the client reads: 1 is not found and 2 is no place. A new entry
    // in between would shift the texts shown there.
    enum : int32_t { kDone, kNotFound, kNoPlace };
    if (!link.role) return;
    auto& bag = BagSlots(*link.role);
    auto& worn = TreasuresOf(link).worn;
    const int32_t slot = request.bag_index(), kind = request.fabao_index();
    const auto found = bag.find(slot);
    // A treasure of another kind than the place asked for is answered as not found. The bag is
    // tested first, because the later parts read the item.
    const bool fits = found != bag.end() && Item(found->second.item_id()).GetItemType() == ITEM_TYPE::FABAO_ITEM &&
                      Item(found->second.item_id()).detailtype() == kind;
    gs2c_fabao_wear reply;
    reply.set_errcode(!fits ? kNotFound : IsPlaceOpen(*link.role, kind) ? kDone : kNoPlace);
    link.Send(reply);
    if (reply.errcode() != kDone) return;
    // Copied before the erase, which ends the life of what the iterator points to.
    const item_info item = found->second;
    bag.erase(found);
    if (const auto former = worn.find(kind); former != worn.end()) {
        bag[slot] = former->second;
        // The stored index must agree with the key it now lies under, the slot that has just
        // become free.
        bag[slot].set_index(slot);
    }
    worn[kind] = item;
    TellMoved(link, kind, slot, item, true);
}

void TakeOff(PracticeLink& link, const c2gs_fabao_down& request) {
    enum : int32_t { kDone, kNotFound, kNoPlace, kBagIsFull };
    if (!link.role) return;
    // Taken out before anything is decided. An empty node means that nothing was worn there, which
    // goes before a full bag.
    auto item = TreasuresOf(link).worn.extract(request.fabao_index());
    gs2c_fabao_down reply;
    reply.set_errcode(item.empty() ? kNotFound : FreeCells(*link.role) > 0 ? kDone : kBagIsFull);
    link.Send(reply);
    if (item.empty()) return;
    // With a full bag the node goes back, so a refusal leaves the treasure worn.
    if (reply.errcode() != kDone) return void(TreasuresOf(link).worn.insert(std::move(item)));
    const int32_t slot = FreeSlotOf(*link.role);
    item_info& free = BagSlots(*link.role)[slot] = item.mapped();
    free.set_index(slot);
    TellMoved(link, request.fabao_index(), slot, free, false);
}

// ---- Raised

// By its place among the worn ones, or in the bag.
item_info* FindTreasure(PracticeLink& link, int32_t position, int32_t index) {
    constexpr int32_t kIsWorn = 2;
    // Any position other than 2 means the bag. Both are maps of the same type, so the pointer
    // returned stays good while Pay removes other entries, but not once this item is erased or
    // moved.
    auto& from = position == kIsWorn ? TreasuresOf(link).worn : BagSlots(*link.role);
    const auto found = from.find(index);
    return found != from.end() && Item(found->second.item_id()).GetItemType() == ITEM_TYPE::FABAO_ITEM ? &found->second
                                                                                                       : nullptr;
}

// At one go as far as the materials last, but not beyond the rank.
void Upgrade(PracticeLink& link, const c2gs_fabao_upgrade& request) {
    enum : int32_t { kDone, kNotFound, kHighest, kTooFew };
    constexpr int32_t kAtOneGo = 2;
    if (!link.role) return;
    item_info* item = FindTreasure(link, request.target_pos(), request.target_index());
    // One step up. A missing item and a level without a row both end as not found. The highest
    // level is recognised before Pay, so nothing is spent there.
    const auto rise = [&]() -> int32_t {
        const auto* def = item ? FaBao_levelDefManager::instance().GetDataByID(item->strong_level()) : nullptr;
        if (!def) return kNotFound;
        if (def->m_next_level == 0) return kHighest;
        if (!Pay(link, StepCost::Read(def->m_consume))) return kTooFew;
        item->set_strong_level(def->m_next_level);
        return kDone;
    };
    gs2c_fabao_upgrade reply;
    reply.set_errcode(rise());
    // Goes on until the level is a multiple of ten: with steps of one, 27 rises to 30, and 30 goes
    // on to 40 because the first step has already left it. If the materials run out on the way,
    // the reply remains a success with the level reached.
    while (reply.errcode() == kDone && request.up_type() == kAtOneGo && item->strong_level() % 10 != 0) {
        if (rise() != kDone) break;
    }
    if (reply.errcode() == kDone) reply.set_level(item->strong_level());
    link.Send(reply);
    TellFight(link);
}

void Advance(PracticeLink& link, const c2gs_fabao_advanced& request) {
    enum : int32_t { kDone, kNotFound, kHighest, kTooFew };
    if (!link.role) return;
    item_info* item = FindTreasure(link, request.target_pos(), request.target_index());
    // The row is found by quality times 1000 plus the item's first parameter: quality 2 and
    // parameter 1 make 2001.
    const auto key = item ? static_cast<int32_t>(item->rise_star()) * 1000 + Item(item->item_id()).Param1() : 0;
    const auto* def = FaBao_qualityDefManager::instance().GetDataByID(key);
    gs2c_fabao_advanced reply;
    // The order matters, because Pay takes the materials as it answers. It is reached only if
    // there is a row and a next quality.
    reply.set_errcode(!def                                         ? kNotFound
                      : def->m_next_id == 0                        ? kHighest
                      : !Pay(link, StepCost::Read(def->m_consume)) ? kTooFew
                                                                   : kDone);
    if (reply.errcode() == kDone) item->set_rise_star(item->rise_star() + 1);
    link.Send(reply);
}

// ---- Made, and given back

void Compose(PracticeLink& link, const c2gs_fabao_synthesis& request) {
    constexpr int32_t kTooFew = 1;
    const auto* def = FaBao_composeDefManager::instance().GetDataByID(request.target_id());
    // An unknown target gets no reply at all, unlike missing materials.
    if (!link.role || !def) return;
    gs2c_fabao_synthesis reply;
    reply.set_errcode(Pay(link, StepCost::Read(def->m_consume)) ? 0 : kTooFew);
    const std::vector<int32_t> awards = Cells::Places(def->m_award, ';');
    // The new id chooses among the awards by remainder: id 7 with three awards takes index 1. The
    // test for an empty list also keeps the remainder from dividing by zero.
    if (reply.errcode() == 0 && !awards.empty())
        GiveItem(link, awards[static_cast<std::size_t>(link.server.NewId()) % awards.size()], 1, 0);
    link.Send(reply);
}

void Recover(PracticeLink& link, const c2gs_fabao_recovery& request) {
    constexpr int32_t kInBag = 1, kNotFound = 1;
    if (!link.role) return;
    const item_info* item = FindTreasure(link, kInBag, request.target_index());
    // Level times ten plus quality is the key: level 12 with quality 3 makes 123.
    const auto* def = item ? FaBao_recoverDefManager::instance().GetDataByID(item->strong_level() * 10 +
                                                                             static_cast<int32_t>(item->rise_star()))
                           : nullptr;
    gs2c_fabao_recovery reply;
    reply.set_errcode(def ? 0 : kNotFound);
    if (def) {
        // From here on the item pointer must not be used. The row belongs to the table and can
        // still be read.
        TakeFromBag(link, request.target_index());
        // An even id adds the extra items; the semicolon joins both lists so that they are read as
        // one.
        const bool isLucky = link.server.NewId() % 2 == 0;
        for (const auto& each : TableHelper::GetListIntArray(def->m_item + (isLucky ? ";" + def->m_randItems : "")))
            GiveItem(link, each[0], each[1], 0);
    }
    link.Send(reply);
}

gs2c_get_fabao_info WornBy(PracticeRole& role) {
    gs2c_get_fabao_info list;
    for (const auto& [kind, worn] : role.Of<PracticeTreasures>().worn) *list.add_fabaos() = worn;
    return list;
}
// Two of each kind, what they grow by, and keys of the heaven box.
const PracticeGoods kTreasures{{48000021, 99, true}, {48000022, 99}, {48000031, 99}, {48000032, 99}, {48000033, 99},
                               {49000011, 1},        {49000012, 1},  {49000021, 1},  {49000022, 1},  {49000031, 1},
                               {49000032, 1},        {49000041, 1},  {49000042, 1}};
const PracticeWorth kWorth{&WorthOf};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_get_fabao_info,
     [](PracticeLink& link, const c2gs_get_fabao_info&) {
         if (!link.role) return;
         // Called for its effect: WornBy reads the stored state directly and would find a new role
         // without its starting treasures.
         TreasuresOf(link);
         link.Send(WornBy(*link.role));
         TellFight(link);
     }},
    {GameCode::cmd_c2gs_fabao_wear, Wear},
    {GameCode::cmd_c2gs_fabao_down, TakeOff},
    {GameCode::cmd_c2gs_fabao_upgrade, Upgrade},
    {GameCode::cmd_c2gs_fabao_advanced, Advance},
    {GameCode::cmd_c2gs_fabao_synthesis, Compose},
    {GameCode::cmd_c2gs_fabao_recovery, Recover},
};
}  // namespace

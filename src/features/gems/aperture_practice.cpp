/*
 * Plays the server's part for aperture gems in practice: it lists the inlaid gems, sets or takes
 * off one, and composes gems from the bag. Inlaid gems live in a map of slot to item for each
 * role, loose ones in the role's bag, and Work moves them between the two. WorthOf adds up what
 * the inlaid gems give. The tables at the end tie these functions to their messages.
 */
#include "config/gem_tables.h"
#include "items/item.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/gem.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Gems of the apertures, by slot.
namespace {
struct PracticeApertures {
    std::map<int32_t, int32_t> gems;  // items
    bool isNew = true;
};
PracticeApertures& AperturesOf(PracticeRole& role) {
    PracticeApertures& apertures = role.Of<PracticeApertures>();
    // The flag falls at the first access, rich or not, so the starting gems are given once and a
    // role that takes them all off doesn't get them back.
    if (std::exchange(apertures.isNew, false) && role.isRich)
        apertures.gems = {{1, 59000003}, {2, 59000002}, {4, 59000001}};
    return apertures;
}

void TellAll(PracticeLink& link, const c2gs_jingpo_info&) {
    if (!link.role) return;
    gs2c_jingpo_info reply;
    for (const auto& [slot, gem] : AperturesOf(*link.role).gems) {
        item_info& info = *reply.add_jingpos();
        info = NewPracticeItem(link, gem);
        info.set_index(slot);
    }
    link.Send(reply);
}

const XianQiaoDef* RowOf(const PracticeRole& role, int32_t slot, int32_t gem) {
    const XianQiaoDefManager& rows = XianQiaoDefManager::instance();
    // A row for the role's own career wins over the common one under career 0. With neither, the
    // result is null and the gem doesn't fit the slot.
    const XianQiaoDef* own = rows.GetDataByID(slot, Item(gem).Param3(), role.career);
    return own ? own : rows.GetDataByID(slot, Item(gem).Param3(), 0);
}

void Work(PracticeLink& link, const c2gs_jingpo_action& request) {
    enum : int32_t { kDone, kNotFound, kLocked, kFull };
    constexpr int32_t kInlay = 1;
    if (!link.role) return;
    auto& gems = AperturesOf(*link.role).gems;
    const auto& bag = BagSlots(*link.role);
    const auto found = bag.find(request.index());
    // Stays 0 when a gem is taken off, and also when the named bag slot is empty.
    const int32_t gem = request.action() == kInlay && found != bag.end() ? found->second.item_id() : 0;
    // Asking contains first keeps the index operator from adding an empty entry for the slot.
    const int32_t former = gems.contains(request.pos()) ? gems[request.pos()] : 0;
    const bool isOpen =
        XianQiaoDefManager::instance().GetUnlockZSLevelByIndex(request.pos()) <= RebirthOf(*link.role).level;
    gs2c_jingpo_action reply;
    // The first reason that applies is told, and nothing has changed by then. A former gem needs a
    // free cell even in an exchange, as the new gem's cell isn't counted as free.
    reply.set_errcode(!isOpen                                                                ? kLocked
                      : request.action() == kInlay && !RowOf(*link.role, request.pos(), gem) ? kNotFound
                      : former != 0 && FreeCells(*link.role) == 0                            ? kFull
                                                                                             : kDone);
    if (reply.errcode() == kDone) {
        // Erasing first means that taking off leaves no entry with a gem of 0 behind.
        gems.erase(request.pos());
        if (gem != 0) {
            gems[request.pos()] = gem;
            PayItems(link, gem, 1);
        }
        if (former != 0) GiveItem(link, former, 1, 0);
    }
    link.Send(reply);
    if (reply.errcode() == kDone) TellFight(link);
}

void Compose(PracticeLink& link, const c2gs_jingpo_compose& request) {
    enum : int32_t { kDone, kNotFound, kTooFew };
    constexpr int32_t kAll = 3;
    if (!link.role) return;
    // A set, so a kind lying in several stacks is composed once. The slots sent merely name kinds;
    // the count below covers the whole bag.
    std::set<int32_t> kinds;
    for (const auto& [slot, item] : BagSlots(*link.role)) {
        const bool isMeant = request.act_type() == kAll || std::ranges::count(request.source_indexs(), slot) > 0;
        if (isMeant && Item(item.item_id()).GetItemType() == ITEM_TYPE::GEMSTONE_ITEM) kinds.insert(item.item_id());
    }
    bool isDone = false;
    for (const int32_t kind : kinds) {
        const Item gem(kind);
        // Param1 is how many gems one composing takes, Param2 what it makes. Seven gems at 3 each
        // allow 2 times, but action type 1 makes just one. A Param1 of 0 gives 0 times instead of
        // a division by zero.
        const int32_t times = gem.Param1() > 0 ? CountItems(*link.role, kind) / gem.Param1() : 0;
        const int32_t made = request.act_type() == 1 ? std::min(times, 1) : times;
        if (gem.Param2() == 0 || made < 1) continue;
        PayItems(link, kind, made * gem.Param1());
        GiveItem(link, gem.Param2(), made, 0);
        isDone = true;
    }
    gs2c_jingpo_compose reply;
    // Too few is also the answer when the gems found have nothing further to become.
    reply.set_errcode(kinds.empty() ? kNotFound : isDone ? kDone : kTooFew);
    link.Send(reply);
}

AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    for (const auto& [slot, gem] : AperturesOf(role).gems) {
        // A gem without a row adds nothing to the sum.
        const XianQiaoDef* def = RowOf(role, slot, gem);
        for (const auto& [type, value] : def ? AttributesOf(*def) : AttributeValues()) sum[type] += value;
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeGoods kGems{{59000001, 8}, {59000002, 2}, {59000004, 1}};
const PracticeAnswers kApertures{
    {GameCode::cmd_c2gs_jingpo_info, TellAll},
    {GameCode::cmd_c2gs_jingpo_action, Work},
    {GameCode::cmd_c2gs_jingpo_compose, Compose},
};
}  // namespace

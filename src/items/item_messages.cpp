/*
 * Carries the server's item messages into the bag, the warehouse and the worn equipment, and sends
 * the player's requests about them. A request moves no item itself: it leaves at most a note of
 * what was asked, and the items change when the handlers in the table at the end, or EquipMents,
 * take in a message. Requests that name a slot of the bag or the warehouse are refused while a
 * sort is under way, since the slot may soon hold something else. Where an answer can't be
 * recognised by its message, the request counts as answered once the watched slot or part looks
 * different.
 */
#include "config/item_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/equip_ments.h"
#include "items/item_count_watch.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/assets/prepare.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/forging.pb.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// The servers' names of what holds items. A feature with a store of its own hears the same messages by a MessageWatch.
enum Container : int32_t { InBag = 1, InWarehouse = 2, FromWarehouse = 6 };

// Asked by Sort and answered by a full list of the bag or of the warehouse. IsSorting names no
// container, so a sort of the warehouse holds back requests about the bag too.
PendingRequests<int32_t> s_sorted;  // containers
// Parts for which a piece is on its way. Only a sync that puts something on answers it, not one
// that takes something off.
PendingRequests<EquipPart> s_putOn;
// The last piece that Equip asked for, by its ID, because slots no longer identify it once the bag
// is listed anew. It stays 0 when the slot was empty.
struct PutOn {
    int64_t piece = 0;
    EquipPart part{};
} s_lastPutOn;  // until it is answered

// Keeps the order and any repeated ids, unlike the base attributes, which are stored by id.
std::vector<Properity> Copy(const google::protobuf::RepeatedPtrField<properity>& list) {
    std::vector<Properity> copy;
    for (const properity& each : list) copy.push_back({each.id(), each.value()});
    return copy;
}
}  // namespace

// ---- Items

void Item::Init(const item_info& message) {
    // Also refills an item that is already in use, as EquipMents::Init does with worn ones. The
    // reset therefore comes before any field is read, or stones and attributes of the former piece
    // would remain. Whoever shares the pointer sees the new contents.
    PlayerChanges::Note();
    *this = Item();
    m_ID = message.id();
    m_ItemID = message.item_id();
    m_ItemType = static_cast<ITEM_TYPE>(message.type());
    m_count = message.count();
    m_packagePos = message.index();
    m_bind = message.bind();
    m_strongLevel = message.strong_level();
    mConsolidate = message.endure();
    m_lucky = message.lucky();
    m_expire_time = message.expire_time();
    m_EquipStartID = message.rise_star();
    m_currentStarsLimit = message.stars_limit();
    AnalysisItemInfo(m_ItemID);
    // A medal gets its attributes by its item id. The stones and attribute lists of the message
    // are not read for it.
    if (m_ItemType == ITEM_TYPE::HONOR_ITEM) {
        AssemblyMedalAttribute(m_ItemID);
        return;
    }
    for (const stone_item_info& stone : message.stones()) {
        m_stones.emplace_back(stone.hole_id(), stone.type(), stone.stone_data_id(), stone.bind());
    }
    // Called once after the loop, when m_stones is complete.
    AssemblyStoneAttribute();
    // When an id is repeated, the later value wins.
    for (const properity& each : message.base()) m_baseAttribute[static_cast<Attribute_Type>(each.id())] = each.value();
    m_RandomAttribute = Copy(message.rand());
    ChangeBaseStrongAttribute(Copy(message.base_strong()), m_strongLevel);
    // What follows is derived for equipment only, from the fields filled above.
    if (m_ItemType != ITEM_TYPE::EQUIP_ITEM) return;
    AnalysisItemConsolidateAttribute();
    AnalysisHotItemQualityAttribute();
    AnalysisStar();
}

// ---- The bag and the warehouse

// With a lost link goes the word of what was put on or taken off last. Then the bag tells it.
static void WearWhatLeftTheBag(const ItemManager::Container& before) {
    // Compares the bag before and after a full list, so the new list must already be in place. Say
    // piece 77 was asked for part 3: if the old bag had it and the new one doesn't, part 3 now
    // wears it. If 77 is still in the bag, it was not put on.
    const PlayerData& player = Helpers::playerData();
    // The note is used up here. Otherwise the next list, such as that of a sort, would be judged
    // by it again.
    const auto last = std::exchange(s_lastPutOn, {});
    const auto isCarried = [&](const Item& item) { return player.m_items->GetPackageItemByID(item.ID()) != nullptr; };
    std::shared_ptr<Item> putOn;
    for (const auto& [slot, item] : before) {
        if (item->ID() == last.piece && !isCarried(*item)) putOn = item;
    }
    for (int32_t part = 0; part < static_cast<int32_t>(EquipPart::Length); ++part) {
        EquipMent& place = *player.m_equips->GetEquipMent(static_cast<EquipPart>(part));
        // A worn piece stays unless the new bag contains it, which means that it was taken off or
        // exchanged.
        if (place.m_Item && !isCarried(*place.m_Item)) continue;
        // Only the part that was asked for can receive the piece; another part whose item is back
        // in the bag becomes empty.
        const std::shared_ptr<Item> worn = part == static_cast<int32_t>(last.part) ? putOn : nullptr;
        if (worn == place.m_Item) continue;
        place.EquipChange(worn);
        // A worn item has its part as its position, no longer its bag slot.
        if (worn) worn->SetPackagePos(part);
        Raise(UIEventEnum::MainPlayerEquipChange, part);
        player.m_equips->CheakIsNeedChangeModel(part);
    }
}

// Replaces the whole container. The sort is marked as answered first, because ResolveSpoils at the
// end puts its work off while one is under way. The old contents are kept until WearWhatLeftTheBag
// has compared them, and the panels are told only after that, so that they see bag and equipment
// in agreement.
void ItemManager::PackageListInit(const gs2c_bag_items& message) {
    if (message.type() != InBag && message.type() != InWarehouse) return;
    Container& container = message.type() == InBag ? m_items : m_warehouseItems;
    s_sorted.Answered();
    const Container before = std::exchange(container, {});
    PlayerChanges::Note();
    for (const item_info& info : message.items()) {
        // A repeated slot is only logged: the later item replaces the earlier one.
        if (container.contains(info.index())) {
            DebugHelper::LogError(DebugTypeEnum::MsgLog, Format("two items in slot {0}", info.index()));
        }
        const auto item = std::make_shared<Item>(info);
        container[info.index()] = item;
        // An item without info() stays in the container; there is just no icon to prepare.
        if (item->info()) PrepareSprite(item->info()->m_bagicon);
    }
    if (message.type() == InBag) WearWhatLeftTheBag(before);
    Raise(message.type() == InBag ? UIEventEnum::MainPlayerBagList : UIEventEnum::WHouseBagList);
    ResolveSpoils();
}

// The type says where the item comes from or goes to. InBag and FromWarehouse both end in the bag,
// but only the first counts as new. A message without an item, or of another type, changes
// nothing.
void ItemManager::CheckAddItem(const gs2c_bag_add_item& message) {
    if (!message.has_add_item()) return;
    const item_info& info = message.add_item();
    switch (message.type()) {
        case InBag:
        case FromWarehouse: Arrive(std::make_shared<Item>(info), message.type() == InBag); break;
        case InWarehouse:
            AddWhouseItem(std::make_shared<Item>(info));
            Raise(UIEventEnum::WHouseBagList);
            break;
        default: break;
    }
}

// ---- What is worn

void EquipMents::Init(const gs2c_player_property& message) {
    // Parts that the message doesn't list keep what they wear, and an index that is no part is
    // skipped.
    for (const item_info& info : message.equips()) {
        EquipMent* place = GetEquipMent(static_cast<EquipPart>(info.index()));
        if (!place) continue;
        // The item that is there is filled again rather than exchanged, so pointers to it stay
        // good.
        if (!place->m_Item) place->m_Item = std::make_shared<Item>();
        place->m_Item->Init(info);
        if (info.index() == static_cast<int32_t>(EquipPart::Clothe)) m_PlayerData.m_info->m_configID = info.item_id();
        if (info.index() == static_cast<int32_t>(EquipPart::Weapon)) {
            m_PlayerData.m_info->m_weaponConfigID = info.item_id();
        }
    }
}

// Here 1 puts on and 0 takes off. With any other value the part stays as it is, and only the red
// dots and the bag panel are refreshed.
void EquipMents::SetEquipMent(const gs2c_sync_equip_event& message) {
    const int32_t part = message.part();
    EquipMent* found = GetEquipMent(static_cast<EquipPart>(part));
    if (!found) return;
    EquipMent& place = *found;
    PlayerChanges::Note();
    if (message.is_equip() == 1) s_putOn.Answered();
    if (message.is_equip() == 0 || message.is_equip() == 1) {
        // The server has spoken for this part, so a later bag list has nothing left to work out. A
        // note about another part is kept.
        if (part == static_cast<int32_t>(s_lastPutOn.part)) s_lastPutOn = {};
        if (message.is_equip() == 1)
            place.EquipPutON(message.index());
        else
            place.EquipGetOFF(message.index());
        // The place may be empty after taking off.
        if (place.m_Item) place.m_Item->SetPackagePos(part);
        Raise(UIEventEnum::MainPlayerEquipChange, part);
        CheakIsNeedChangeModel(part);
    }
    XRedDotMgr::instance().UpdateRedDot(
        {XRedDotEnum::EquipIntensify, XRedDotEnum::EquipSmrit, XRedDotEnum::EquipConsolidate});
    Raise(UIEventEnum::RefreshPackage);
}

// ---- Requests

// The bag's changes don't say what they answer.
static auto HasChanged(const ItemManager::Container& (ItemManager::*items)() const, int32_t slot) {
    // A slot is summed up as ID and number, an empty one as 0 and 0. With 10 of item 77, using one
    // turns (77, 10) into (77, 9), and removing the stack gives (0, 0): both count as a change. A
    // change of other properties, such as the strengthen level, does not.
    const auto state = [=] {
        const ItemManager::Container& all = (*Helpers::playerData().m_items.*items)();
        const auto found = all.find(slot);
        return found == all.end() ? std::pair(int64_t{0}, 0) : std::pair(found->second->ID(), found->second->number());
    };
    // The state is taken now, before the request goes out. The player's data is looked up again at
    // each test, so a container that was listed anew is seen.
    return [=, before = state()] { return state() != before; };
}

void ItemRequests::Equip(int32_t slot, EquipPart part) {
    if (IsSorting()) return SayTooFast();
    c2gs_equip_item request;
    request.set_index(slot);
    request.set_part(static_cast<int32_t>(part));
    // Others' changes come by the same message.
    if (!SendOnceUntil(HasChanged(&ItemManager::PackageItems, slot), request)) return;
    // Reached only if the request was sent; otherwise the notes of the earlier one stand.
    s_putOn.Ask(part);
    // The ID has to be read now, while the piece is still in its slot.
    const std::shared_ptr<Item> piece = Helpers::playerData().m_items->GetItem(slot);
    s_lastPutOn = {piece ? piece->ID() : 0, part};
}
bool ItemRequests::IsPuttingOn(EquipPart part) { return s_putOn.IsWaiting(part); }
// Names a part and no slot, so a sort doesn't stop it. It is answered when the part gives another
// item or none.
void ItemRequests::Unequip(EquipPart part) {
    c2gs_unequip_item request;
    request.set_part(static_cast<int32_t>(part));
    const auto worn = [part] { return Helpers::playerData().m_equips->GetEquipMentItem(part); };
    SendOnceUntil([worn, before = worn()] { return worn() != before; }, request);
}
void ItemRequests::Use(int32_t slot, int32_t number, int32_t type) {
    if (IsSorting()) return SayTooFast();
    c2gs_use_item request;
    request.set_index(slot);
    request.set_num(number);
    request.set_type(type);
    // A potion is drunk again at once, whatever became of the last one.
    const std::shared_ptr<Item> item = Helpers::playerData().m_items->GetItem(slot);
    if (item && item->GetItemType() == ITEM_TYPE::DRUG_ITEM) return MapServer::instance().Send(request);
    SendOnceUntil(HasChanged(&ItemManager::PackageItems, slot), request);
}
void ItemRequests::PickUp(int64_t dropId) {
    c2gs_pick_up_item request;
    request.set_item_id(dropId);
    MapServer::instance().Send(request);
}
void ItemRequests::Sell(int32_t slot, int32_t number) { Sell({{slot, number}}); }
// All stacks go in one message, and its own answer ends the wait, so no slot has to be watched.
void ItemRequests::Sell(const std::vector<std::pair<int32_t, int32_t>>& stacks) {
    if (IsSorting()) return SayTooFast();
    c2gs_bag_sell_items request;
    for (const auto& [slot, number] : stacks) {
        sell_item_info& item = *request.add_sell_infos();
        item.set_index(slot);
        item.set_num(number);
    }
    SendOnce(request, {GameCode::cmd_gs2c_bag_sell_items});
}
void ItemRequests::Decompose(const std::vector<int32_t>& slots) {
    if (IsSorting()) return SayTooFast();
    c2gs_equip_decompose request;
    for (const int32_t slot : slots) request.add_index(slot);
    SendOnce(request, {GameCode::cmd_gs2c_equip_decompose});
}
// Noted before sending, so that IsSorting holds from the moment of the request.
void ItemRequests::Sort(int32_t container) {
    c2gs_bag_sort request;
    request.set_type(container);
    s_sorted.Ask(container);
    MapServer::instance().Send(request);
}
bool ItemRequests::IsSorting() { return s_sorted.IsWaiting(); }
void ItemRequests::OpenCells() { SendOnce(c2gs_open_bag(), {GameCode::cmd_gs2c_open_bag}); }
void ItemRequests::ToWarehouse(int32_t slot) {
    if (IsSorting()) return SayTooFast();
    c2gs_bag_to_warehouse request;
    request.set_index(slot);
    SendOnceUntil(HasChanged(&ItemManager::PackageItems, slot), request);
}
// Watches the warehouse slot that the item leaves, since the server chooses where in the bag it
// goes.
void ItemRequests::ToBag(int32_t slot) {
    if (IsSorting()) return SayTooFast();
    c2gs_warehouse_to_bag request;
    request.set_index(slot);
    SendOnceUntil(HasChanged(&ItemManager::WarehouseItems, slot), request);
}
// Quick items and drink lines share this message and its index, so the values of the two enums
// must not overlap. The value is an item id for one and a percentage for the other.
static void ChangeChoice(int32_t index, int32_t value) {
    c2gs_quick_item_change request;
    request.set_index(index);
    request.set_value(value);
    MapServer::instance().Send(request);
}
void ItemRequests::SetQuickItem(QuickIndex_Type index, int32_t itemId) {
    ChangeChoice(static_cast<int32_t>(index), itemId);
}
void ItemRequests::SetDrinkLine(DrinkLine line, int32_t percent) { ChangeChoice(static_cast<int32_t>(line), percent); }
void ItemRequests::ChooseFromBox(int32_t slot, int32_t chosenItemId) {
    if (IsSorting()) return SayTooFast();
    c2gs_use_optional_box request;
    request.set_index(slot);
    request.set_itemid(chosenItemId);
    SendOnceUntil(HasChanged(&ItemManager::PackageItems, slot), request);
}

// ---- Handlers

namespace {
ItemManager& Bag() { return *Helpers::playerData().m_items; }

// The item is fetched before the removal because the notices below need its id and number. The
// experience and money panels are told even if the slot was empty, the others only if something
// was removed.
void DeleteFromBag(int32_t slot) {
    const std::shared_ptr<Item> item = Bag().GetItem(slot);
    if (item) Bag().RemoveItem(slot);
    Raise(UIEventEnum::UpdateExpBtn);
    Raise(UIEventEnum::UpdateMoneyInfo);
    if (!item) return;
    for (const auto place : {ItemCountWatch::Tasks, ItemCountWatch::SpecialRings, ItemCountWatch::Activities}) {
        // A removed stack is a loss of its whole number: 5 pieces are told as -5.
        ItemCountWatch::Tell(place, item->ItemID(), -item->number());
    }
    Raise(UIEventEnum::BLL_UI_UpdateQuickItemNumber, item->ItemID());
    XRedDotMgr& dots = XRedDotMgr::instance();
    constexpr int32_t kConsolidateSand = 40000001, kGoldLeaf = 40000034;
    if (item->ItemID() == kConsolidateSand) dots.UpdateRedDot(XRedDotEnum::EquipConsolidate);
    if (item->ItemID() == kGoldLeaf) dots.UpdateRedDot({XRedDotEnum::TurnIntoGold});
    if (item->detailtype() == ITEM_DETAIL_TYPE::SKILL_BOOK && item->UseCareer() == Helpers::playerInfo().m_career) {
        dots.UpdateRedDot(XRedDotEnum::Skill);
    }
}

// Slots are removed one by one, each with its own notices. A type other than these two removes
// nothing.
void OnDeleted(const gs2c_bag_delete_items& message) {
    for (const int32_t slot : message.indexs()) {
        if (message.type() == InBag) DeleteFromBag(slot);
        if (message.type() == InWarehouse) Bag().RemoveWhouseItem(slot);
    }
}

// Here temp() names the container. The warehouse's list is refreshed from here, while for the bag
// nothing more is raised at this point.
void OnChanged(const gs2c_item_change& message) {
    std::vector<ItemChange> changes;
    for (const change_value& change : message.changes()) changes.push_back({change.type(), change.value()});
    switch (message.temp()) {
        case InBag: Bag().ChangeItem(message.index(), changes); break;
        case InWarehouse:
            Bag().ChangeItemInWarehouse(message.index(), changes);
            Raise(UIEventEnum::WHouseBagList);
            break;
        case FromWarehouse: Bag().ChangeItemFromWharehouse(message.index(), changes); break;
        default: break;
    }
}

void OnMoney(const gs2c_money_changed& message) {
    Helpers::playerData().MoneyChange(message);
    Raise(UIEventEnum::UpdateCreditInfo);
    Raise(UIEventEnum::UpdateMoneyInfo);
}

// The message gives the increase, not the total: with 40 cells and 5 added, CurGridNum becomes 45.
void OnOpened(const gs2c_open_bag& message) {
    if (message.add_grids() == 0) return;
    Bag().CurGridNum += message.add_grids();
    Raise(UIEventEnum::UnlockPackage, message.add_grids());
}

// Built at start-up, but Bag() is called only when a message arrives, so the player's data need
// not exist yet.
const Processers kItems{
    {GameCode::cmd_gs2c_bag_items, [](const gs2c_bag_items& message) { Bag().PackageListInit(message); }},
    {GameCode::cmd_gs2c_bag_add_item, [](const gs2c_bag_add_item& message) { Bag().CheckAddItem(message); }},
    {GameCode::cmd_gs2c_bag_delete_items, OnDeleted},
    {GameCode::cmd_gs2c_item_change, OnChanged},
    // The bag's changes come by themselves. Who was refused sees again what is there.
    {GameCode::cmd_gs2c_bag_sell_items, [](const gs2c_bag_sell_items&) { PlayerChanges::Note(); }},
    {GameCode::cmd_gs2c_equip_decompose, [](const gs2c_equip_decompose&) { PlayerChanges::Note(); }},
    {GameCode::cmd_gs2c_money_changed, OnMoney},
    {GameCode::cmd_gs2c_open_bag, OnOpened},
};
}  // namespace

/*
 * Sends the requests for making, raising and giving back equipment, and applies the answers to the
 * worn pieces and the bag. Which piece an answer is for comes from a queue of what was asked, not
 * from the answer; each kind of request has its own queue, which the matching handler reads. A
 * premium or hot answer that carries a new piece goes through Replace, while a raised grade is
 * changed on the item itself. A refusal changes no item, and a success ends in
 * PlayerChanges::Note.
 */
#include "config/forging_tables.h"
#include "features/compose/equip_compose_manager.h"
#include "features/compose/rmb_equip_compose.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/forging.pb.h"
#include "ui/ui_message.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kTooFew = 306500001;

struct HotRequest {
    int32_t recipe = 0;
    int64_t piece = 0;  // 0: from items alone
    bool operator==(const HotRequest&) const = default;
};
PendingRequests<int64_t> s_premium, s_premiumBack, s_hotBack, s_hotRaised;  // pieces
PendingRequests<HotRequest> s_hot;
PendingRequests<int32_t> s_composed;  // recipes

EquipMents& Worn() { return *Helpers::playerData().m_equips; }
ItemManager& Bag() { return *Helpers::playerData().m_items; }

// Anything not worn counts as in the bag; the bag itself is not searched.
int32_t PlaceOf(int64_t piece) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    return Worn().WearEquipContains(piece) ? kWorn : kInBag;
}

// The bag's messages say nothing of this.
void Replace(int64_t old, const item_info& info) {
    constexpr int32_t kGained = 302102024;
    // The piece may have been put on, or have gone, since the request was sent, so it is looked up
    // by id only now.
    const std::shared_ptr<Item> before = ForgeList::Find(old);
    if (!before) return;
    const auto made = std::make_shared<Item>(info);
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(kGained, made->ColoredName(), 1), mMessageType::Left);
    for (int32_t i = 0; i < static_cast<int32_t>(EquipPart::Length); ++i) {
        const auto part = static_cast<EquipPart>(i);
        const std::shared_ptr<Item> worn = Worn().GetEquipMentItem(part);
        if (!worn || worn->ID() != old) continue;
        // The slot gets the new piece before the model check and the event, so whoever listens
        // already sees it. The return keeps the bag branch for pieces that are not worn.
        Worn().GetEquipMent(part)->EquipChange(made);
        Worn().CheakIsNeedChangeModel(i);
        Raise(UIEventEnum::MainPlayerEquipChange, i);
        return;
    }
    // The old piece leaves first, because the new one may name the same cell.
    Bag().RemoveItem(before->PackagePos());
    Bag().AddItem(made);
}

bool IsPremiumRefused(int32_t result) {
    return Helpers::IsRefused(result, {{1, 606806005}, {2, 606806006}, {3, 606806007}});
}

void OnPremium(const gs2c_rmb_equip_compose& message) {
    // Taken from the queue before the code is looked at: a refused answer must use up its request
    // too, or the next answer would change the wrong piece.
    const auto piece = s_premium.AnsweredAtLast();
    if (IsPremiumRefused(message.ret_code())) return;
    if (piece && message.has_compose_equip()) Replace(*piece, message.compose_equip());
    PlayerChanges::Note();
}

void OnPremiumBack(const gs2c_rmb_equip_recovery& message) {
    s_premiumBack.Answered();
    if (!IsPremiumRefused(message.ret_code())) PlayerChanges::Note();
}

void OnHot(const gs2c_hot_equip_compose& message) {
    constexpr int32_t kBagIsFull = 4;
    const auto request = s_hot.AnsweredAtLast();
    // A full bag opens its own hint, so it is caught before the codes that show a text.
    if (message.ret_code() == kBagIsFull) return Helpers::openEquipResloveHint();
    if (Helpers::IsRefused(message.ret_code(), {{1, 606807605}, {2, 606807605}, {3, 606807606}})) return;
    // Piece 0 means made from items alone: there is no old piece to swap.
    if (request && request->piece != 0 && message.has_compose_equip()) Replace(request->piece, message.compose_equip());
    PlayerChanges::Note();
}

void OnHotBack(const gs2c_hot_equip_recovery& message) {
    s_hotBack.Answered();
    if (Helpers::IsRefused(message.ret_code(), {{1, 606807607}, {2, 606807608}})) return;
    PlayerChanges::Note();
}

void OnHotRaised(const gs2c_hotequip_upgrade& message) {
    const auto id = s_hotRaised.AnsweredAtLast();
    if (Helpers::IsRefused(message.ret_code(), {{1, 606807605}, {2, 606807605}, {3, 606807607}})) return;
    // No new grade is read from the answer; the client counts one up itself, as from 500 to 501.
    // This must stay in step with the server.
    if (const std::shared_ptr<Item> piece = id ? ForgeList::Find(*id) : nullptr)
        piece->HotEquipQualityChange(piece->EquipStartID() + 1);
    PlayerChanges::Note();
}

// Unlike the others this one says 1 for yes.
void OnComposed(const gs2c_get_compose_item& message) {
    s_composed.Answered();
    switch (message.ret_code()) {
        case 1: PlayerChanges::Note(); break;
        case 0: Helpers::Say(kTooFew); break;
        case 2: Helpers::Say(306500002); break;
        case 3: Helpers::Say(306500003); break;
        default: break;
    }
}

const Processers kCompose{
    {GameCode::cmd_gs2c_receive_compose_data,
     [](const gs2c_receive_compose_data& message) {
         std::vector<int32_t> usable;
         for (const compose_data& each : message.ids()) usable.push_back(each.sid());
         EquipComposeManager::instance().ReceiveComposeData(usable);
         PlayerChanges::Note();  // he may be looking at them
     }},
    {GameCode::cmd_gs2c_get_compose_item, OnComposed},
    {GameCode::cmd_gs2c_rmb_equip_compose, OnPremium},
    {GameCode::cmd_gs2c_rmb_equip_recovery, OnPremiumBack},
    {GameCode::cmd_gs2c_hot_equip_compose, OnHot},
    {GameCode::cmd_gs2c_hot_equip_recovery, OnHotBack},
    {GameCode::cmd_gs2c_hotequip_upgrade, OnHotRaised},
};

template <class Request>
Request ForPiece(const Item& piece) {
    Request request;
    request.set_equip_id(piece.ID());
    // Only messages that have an index field are told whether the piece is worn or in the bag.
    if constexpr (requires { request.set_index(0); }) request.set_index(PlaceOf(piece.ID()));
    return request;
}
}  // namespace

void EquipComposeManager::RequestEquipComposeData() { MapServer::instance().Send(c2gs_receive_compose_data()); }

void EquipComposeManager::SendGetComposeItem(const Equip_composeDef& def, const ItemList& needList, int32_t needNum,
                                             const ItemList& needItemList, int32_t needItemNum) {
    // What the last recipe makes may lie in a cell that this one would name.
    if (ItemRequests::IsSorting() || s_composed.IsWaiting()) return SayTooFast();
    // Counts the items in the stacks, not the cells: two stacks of 5 make 10.
    const auto total = [](const ItemList& items) {
        int32_t number = 0;
        for (const auto& item : items) number += item->number();
        return number;
    };
    c2gs_get_compose_item request;
    request.set_id(def.m_id);
    // Types 1 and 3 name one cell for each item needed and stop at needNum; types 2 and 4 name
    // every cell of needList. Other types go out unchecked and with no cells.
    const bool isOneForOne = def.m_tab_type == 1 || def.m_tab_type == 3;
    if (def.m_tab_type >= 1 && def.m_tab_type <= 4) {
        if (total(needList) < needNum) return Helpers::Say(kTooFew);
        if (isOneForOne && total(needItemList) < needItemNum) return Helpers::Say(kTooFew);
        for (const auto& item : needList) {
            // With needNum 1 and cells 4 and 6 given, only 4 is sent, so the caller's order
            // decides what is used up.
            if (isOneForOne && request.itemid_size() >= needNum) break;
            request.add_itemid(item->PackagePos());
        }
    }
    s_composed.Ask(def.m_id);
    MapServer::instance().Send(request);
}

void EquipComposeManager::RequestRMBEquipCompose(const Item& piece) {
    // AskOnce turns down a second press for a piece whose answer is still to come, while other
    // pieces may be asked for meanwhile.
    if (s_premium.AskOnce(piece.ID())) MapServer::instance().Send(ForPiece<c2gs_rmb_equip_compose>(piece));
}
void EquipComposeManager::RequestRMBEquipRecovery(const Item& piece) {
    if (s_premiumBack.AskOnce(piece.ID())) MapServer::instance().Send(ForPiece<c2gs_rmb_equip_recovery>(piece));
}
void EquipComposeManager::RequestHotEquipCompose(const HotEquip_composeDef& recipe, const Item* piece) {
    // Without a piece the id is 0, so here the recipe alone tells two requests apart.
    if (!s_hot.AskOnce({recipe.m_id, piece ? piece->ID() : 0})) return;
    c2gs_hot_equip_compose request;
    request.set_id(recipe.m_id);
    request.set_index(PlaceOf(piece ? piece->ID() : 0));
    request.set_equip_id(piece ? piece->ID() : 0);
    MapServer::instance().Send(request);
}
void EquipComposeManager::RequestHotEquipRecovery(const Item& piece) {
    if (s_hotBack.AskOnce(piece.ID())) MapServer::instance().Send(ForPiece<c2gs_hot_equip_recovery>(piece));
}
void EquipComposeManager::RequestHotEquipUpGrade(const Item& piece) {
    if (s_hotRaised.AskOnce(piece.ID())) MapServer::instance().Send(ForPiece<c2gs_hotequip_upgrade>(piece));
}

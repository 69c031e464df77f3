/*
 * Keeps the equipment suits the server has reported and works out what they give. Both the full
 * list and the answer to an activation pass through Take, which joins each message with its table
 * row and hands the suit to SetEquipSuit. List, sum and red dot are all derived from Shown, so a
 * suit above the player's level affects none of them. The suits are asked for on entering a role
 * and given up on leaving it.
 */
#include "features/handbook/equip_handbook_data.h"

#include "config/item_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/equip_suit.pb.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::UIEquipHandbookDataMgr, &UIEquipHandbookDataMgr::Renew};
static const Inquiry s_enterRole{EnterRole::UIEquipHandbookDataMgr, &UIEquipHandbookDataMgr::ReqEquipSuitData};
static const RedDotRule s_ready{XRedDotEnum::EquipHandbookFun,
                                [] { return UIEquipHandbookDataMgr::instance().IsRed(); }};

// The table's text holds pairs of type and value: "2,30;12,5" gives 30 for type 2 and 5 for type
// 12. Incomplete pairs are skipped, and a type listed twice keeps its last value. Only def is
// needed for this, and it must not be null.
AttributeValues EquipSuit::Bonus() const {
    AttributeValues values;
    for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(def->m_attributes_points)) {
        if (pair.size() >= 2) values[static_cast<Attribute_Type>(pair[0])] = pair[1];
    }
    return values;
}
int32_t EquipSuit::PieceOn(int32_t equipSlot) const {
    for (const Piece& piece : pieces) {
        const ItemDef* item = ItemDefManager::instance().GetDataByID(piece.id);
        // Pieces without a row in the item table are passed over, and of several for the same slot
        // the first one wins.
        if (item && item->m_equipment == equipSlot) return piece.id;
    }
    return 0;
}

// Looks among all reported suits whatever the player's level, unlike Shown. The pointer leads into
// the manager's own map, so it must not be kept after the role is left.
const EquipSuit* UIEquipHandbookDataMgr::Find(int32_t id) const {
    const auto found = m_suits.find(id);
    return found == m_suits.end() ? nullptr : &found->second;
}

std::vector<const EquipSuit*> UIEquipHandbookDataMgr::Shown() const {
    std::vector<const EquipSuit*> suits;
    for (const auto& [id, suit] : m_suits) {
        if (Helpers::level() >= suit.def->m_minlevle) suits.push_back(&suit);
    }
    // Ready suits come first, then incomplete ones, then active ones, each group by id. If suit 1
    // is active, 2 incomplete and 3 ready, the order is 3, 2, 1.
    std::ranges::stable_sort(suits, {}, [](const EquipSuit* suit) {
        const int32_t order = suit->state == EquipSuitState::CanActivate ? 0
                              : suit->state == EquipSuitState::Select    ? 1
                                                                         : 2;
        return std::pair(order, suit->def->m_id);
    });
    return suits;
}

AttributeValues UIEquipHandbookDataMgr::Sum() const {
    AttributeValues sum;
    for (const EquipSuit* suit : Shown()) {
        for (const auto& [type, value] : suit->Bonus())
            sum[type] += suit->state == EquipSuitState::HaveActivate ? value : 0;
    }
    return sum;
}

bool UIEquipHandbookDataMgr::IsRed() const {
    const auto suits = Shown();
    return std::ranges::find(suits, EquipSuitState::CanActivate, &EquipSuit::state) != suits.end();
}

void UIEquipHandbookDataMgr::SetEquipSuit(EquipSuit suit) {
    // The suit's def supplies the key, so it must be set. A suit reported again replaces the
    // former one as a whole.
    m_suits[suit.def->m_id] = std::move(suit);
    PlayerChanges::Note();
}

// ---- Messages

namespace {
void Take(const equip_suit_infos& message) {
    EquipSuit suit;
    suit.def = EquipCollectionDefManager::instance().GetDataByID(message.id());
    // A suit the client's table does not know is dropped, so every stored suit has a def and the
    // other methods can use it unchecked.
    if (!suit.def) return;
    suit.state = static_cast<EquipSuitState>(message.state());
    for (const suit_equip_info& piece : message.data()) {
        suit.pieces.push_back({piece.id(), piece.have_select() != 0});
        suit.collected += piece.have_select() == 1;
    }
    UIEquipHandbookDataMgr::instance().SetEquipSuit(std::move(suit));
}

const Processers kSuits{
    {GameCode::cmd_gs2c_equip_suit_infos,
     [](const gs2c_equip_suit_infos& message) {
         for (const equip_suit_infos& suit : message.data()) Take(suit);
     }},
    {GameCode::cmd_gs2c_equip_suit_activate,
     [](const gs2c_equip_suit_activate& message) {
         constexpr int32_t kDone = 304102001;
         if (message.ret_code() != 1) return UIEquipHandbookDataMgr::ReqEquipSuitData();  // it may be active already
         // Without the suit there is nothing to store, so the old state stays and no success is
         // announced.
         if (!message.has_data()) return DebugHelper::LogError(DebugTypeEnum::MsgLog, "an activated suit is missing");
         Take(message.data());
         Helpers::Say(kDone);
     }},
};
}  // namespace

void UIEquipHandbookDataMgr::ReqEquipSuitData() { MapServer::instance().Send(c2gs_equip_suit_infos()); }
// Changes nothing by itself; the suit becomes active only when the answer brings its new state.
void UIEquipHandbookDataMgr::Activate(int32_t suit) {
    c2gs_equip_suit_activate request;
    request.set_id(suit);
    SendOnce(request, {GameCode::cmd_gs2c_equip_suit_activate});
}

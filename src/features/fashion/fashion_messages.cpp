/*
 * Joins the player's costumes to the server. Handlers take in the full state and the essence, and
 * the request methods ask for stars, levels, breaking up and wearing. A costume put on or taken
 * off shows at once through Wear, ahead of the answer; s_worn knows whether such requests are
 * open, and once none is, the full state decides the look through ShowWorn.
 */
#include "config/appearance_tables.h"
#include "features/fashion/shi_zhuang_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/fashion.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static PendingRequests<int32_t> s_worn;  // costumes put on or taken off, which shows at once

static const Processers s_costumes{
    {GameCode::cmd_gs2c_all_fashion_info,
     [](const gs2c_all_fashion_info& message) {
         std::vector<std::pair<int32_t, bool>> owned;
         std::vector<std::pair<int32_t, int32_t>> levels;
         for (const fashion_star_info& costume : message.mfashions())
             owned.emplace_back(costume.id(), costume.isequip() == 1);
         for (const fashion_level_info& kind : message.infos()) levels.emplace_back(kind.id(), kind.exp());
         ShiZhuangManager::instance().InitData(std::move(owned), std::move(levels));
         s_worn.Answered();
         // While a request still waits, this state may be older than the player's last choice, and
         // showing it would make the look jump back for a moment.
         if (!s_worn.IsWaiting()) ShiZhuangManager::instance().ShowWorn();
     }},
    {GameCode::cmd_gs2c_fashion_jinghua,
     [](const gs2c_fashion_jinghua& message) { ShiZhuangManager::instance().ReceiveJingHua(message.num()); }},
    {GameCode::cmd_gs2c_fashion_decompose,
     [](const gs2c_fashion_decompose& message) {
         if (message.ret_code() == 0) PlayerChanges::Note();
     }},
};

void ShiZhuangManager::AskServer() { MapServer::instance().Send(c2gs_all_fashion_info()); }

// Other requests bring the full state, too: only a changed costume ends the waiting.
void ShiZhuangManager::RequestStarUp(const ShiZhuangInfo& costume) {
    // Takes copies of the table row and the flag, since the costume referred to may be gone once
    // the list is replaced.
    const auto isAsItWas = [def = costume.mDef, wasOwned = costume.isOwned](const ShiZhuangInfo& each) {
        return each.mDef == def && each.isOwned == wasOwned;
    };
    const auto type = static_cast<ShiZhuang_Type>(costume.mDef->m_type);
    c2gs_fashion_starup request;
    request.set_id(costume.mDef->m_id);
    // The wait ends when no costume of this type has both the old row and the old ownership. A new
    // star changes the row and a first activation changes the flag, so either one is noticed.
    SendOnceUntil([=] { return std::ranges::none_of(instance().GetShowEquipListWithType(type), isAsItWas); }, request);
}
// The full state or the essence that follows is the answer.
void ShiZhuangManager::RequestLevelUp(ShiZhuang_Type type) const {
    constexpr int32_t kNoEssence = 305101034;
    if (m_prime < 1) return Helpers::Say(kNoEssence);
    c2gs_fashion_levelup request;
    request.set_type(static_cast<int32_t>(type));
    SendOnce(request, {GameCode::cmd_gs2c_all_fashion_info, GameCode::cmd_gs2c_fashion_jinghua});
}
void ShiZhuangManager::RequestReslove(const ItemList& items) {
    // Pieces are named by their place in the bag, which sorting changes: a request sent meanwhile
    // could name other items.
    if (ItemRequests::IsSorting()) return SayTooFast();
    c2gs_fashion_decompose request;
    for (const auto& item : items) request.add_index(item->PackagePos());
    SendOnce(request, {GameCode::cmd_gs2c_fashion_decompose});
}

void ShiZhuangManager::RequestEquipFashion(const FashionableDef& def, bool wears) {
    c2gs_fashion_equip request;
    request.set_id(def.m_id);
    request.set_isequip(wears ? 1 : 0);
    MapServer::instance().Send(request);
    s_worn.Ask(def.m_id);
    // Shown without waiting for the answer. If the server's state turns out different, ShowWorn
    // puts that on later.
    Wear(static_cast<ShiZhuang_Type>(def.m_type), wears ? &def : nullptr);
}

// A costume may never have reached the server.
void ShiZhuangManager::ShowWorn() const {
    for (const auto& [type, costumes] : m_costumes) {
        const auto worn = std::ranges::find(costumes, true, &ShiZhuangInfo::isWorn);
        // A type with nothing worn is passed on as well, as null. That takes off a costume which
        // was shown ahead but which the server doesn't report as worn.
        Wear(type, worn == costumes.end() ? nullptr : worn->mDef);
    }
}

void ShiZhuangManager::Wear(ShiZhuang_Type type, const FashionableDef* costume) {
    using enum ShiZhuang_Type;
    GamePlayerInfo& look = Helpers::playerInfo();
    // A reference to the player's own field, so that the exchange below writes straight into it.
    // Whatever is neither ring nor weapon uses the clothes' field.
    int32_t& worn = type == Ring     ? look.m_FashionRingID
                    : type == Weapon ? look.m_FashionWeaponID
                                     : look.m_fashionEquipId;
    const int32_t id = costume ? costume->m_id : 0;
    // Leaves when the id is the same as before, so ShowWorn can run after each full state without
    // raising events for an unchanged look.
    if (std::exchange(worn, id) == id) return;
    if (type == Ring) return Raise(UIEventEnum::MainPlayerRingChange);
    // Without a costume there is no mesh of its own to show, so the equipment worn in that part is
    // asked to settle the model.
    if (!costume) {
        const EquipPart part = type == Weapon ? EquipPart::Weapon : EquipPart::Clothe;
        return Helpers::playerData().m_equips->CheakIsNeedChangeModel(static_cast<int32_t>(part));
    }
    if (type == Weapon) return Raise(UIEventEnum::MainPlayerWeaponChange);
    // Set before the event, so that listeners find the new mesh. Rings and weapons have left by
    // now and don't touch the model's name.
    look.m_modelName = costume->m_fashionableMesh;
    Raise(UIEventEnum::MainPlayerClotheChange);
}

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

static const Processers s_costumes{
    {GameCode::cmd_gs2c_all_fashion_info,
     [](const gs2c_all_fashion_info& message) {
         std::vector<std::pair<int32_t, bool>> owned;
         std::vector<std::pair<int32_t, int32_t>> levels;
         for (const fashion_star_info& costume : message.mfashions())
             owned.emplace_back(costume.id(), costume.isequip() == 1);
         for (const fashion_level_info& kind : message.infos()) levels.emplace_back(kind.id(), kind.exp());
         ShiZhuangManager::instance().InitData(std::move(owned), std::move(levels));
     }},
    {GameCode::cmd_gs2c_fashion_jinghua,
     [](const gs2c_fashion_jinghua& message) { ShiZhuangManager::instance().ReceiveJingHua(message.num()); }},
    {GameCode::cmd_gs2c_fashion_decompose,
     [](const gs2c_fashion_decompose& message) {
         if (message.ret_code() == 0) PlayerChanges::Note();
     }},
};

void ShiZhuangManager::AskServer() { MapServer::instance().Send(c2gs_all_fashion_info()); }

// The full state or the essence that follows is the answer.
void ShiZhuangManager::RequestStarUp(int32_t id) {
    c2gs_fashion_starup request;
    request.set_id(id);
    SendOnce(request, {GameCode::cmd_gs2c_all_fashion_info});
}
void ShiZhuangManager::RequestLevelUp(ShiZhuang_Type type) const {
    constexpr int32_t kNoEssence = 305101034;
    if (m_prime < 1) return Helpers::Say(kNoEssence);
    c2gs_fashion_levelup request;
    request.set_type(static_cast<int32_t>(type));
    SendOnce(request, {GameCode::cmd_gs2c_all_fashion_info, GameCode::cmd_gs2c_fashion_jinghua});
}
void ShiZhuangManager::RequestReslove(const ItemList& items) {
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

    GamePlayerInfo& look = Helpers::playerInfo();
    EquipMents& worn = *Helpers::playerData().m_equips;
    const int32_t shown = wears ? def.m_id : 0;
    switch (static_cast<ShiZhuang_Type>(def.m_type)) {
        case ShiZhuang_Type::Ring:
            look.m_FashionRingID = shown;
            Raise(UIEventEnum::MainPlayerRingChange);
            break;
        case ShiZhuang_Type::Weapon:
            look.m_FashionWeaponID = shown;
            if (wears)
                Raise(UIEventEnum::MainPlayerWeaponChange);
            else
                worn.CheakIsNeedChangeModel(static_cast<int32_t>(EquipPart::Weapon));
            break;
        case ShiZhuang_Type::Equip:
            look.m_fashionEquipId = shown;
            if (wears) {
                look.m_modelName = def.m_fashionableMesh;
                Raise(UIEventEnum::MainPlayerClotheChange);
            } else {
                worn.CheakIsNeedChangeModel(static_cast<int32_t>(EquipPart::Clothe));
            }
            break;
    }
}

/*
 * Plays the server's part when something is bought from an NPC: a request that fails a check
 * changes nothing, otherwise the price is taken and the goods are given.
 */
#include "config/item_tables.h"
#include "config/map_tables.h"
#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "proto/shop.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// People sell what their row names, and nothing to who can't pay or carry it.
static void Buy(PracticeLink& link, const c2gs_npc_buy& request) {
    const int32_t kMost = ConstDefineDefManager::instance().GetConstInt(ConstDefine::MaxNumInMall);
    const NpcDef* keeper = NpcDefManager::instance().GetDataByID(request.npc_data_id());
    const ItemDef* def = ItemDefManager::instance().GetDataByID(request.item_data_id());
    // The number is bounded before it is multiplied by the price: with -1 the sum to pay would be
    // negative.
    if (!link.role || !keeper || !def || request.num() < 1 || request.num() > kMost) return;
    const std::vector<int32_t> goods = Helpers::NormalDecodeToInt(keeper->m_sell);
    // Room is checked before Pay, because nothing below would return the money if the goods didn't
    // fit.
    if (std::ranges::find(goods, def->m_id) == goods.end() || !HasRoom(link, def->m_id, request.num(), 0)) return;
    if (Pay(link, static_cast<PriceType>(def->m_buytype), def->m_buyprice * request.num()))
        GiveItem(link, def->m_id, request.num(), 0);
}

static const PracticeAnswers kShop{{GameCode::cmd_c2gs_npc_buy, Buy}};

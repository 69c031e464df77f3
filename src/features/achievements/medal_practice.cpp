/*
 * Answers a medal's level-up as the practice server. It checks that there is a next level and that
 * honour, role level, material and coins suffice, takes the costs and replies with 0 and the new
 * id, or with 1 and 0.
 */
#include "config/cells.h"
#include "config/item_tables.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/forging.pb.h"
#include "support/practice_server.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
void LevelUp(PracticeLink& link, const c2gs_medal_level_up& request) {
    if (!link.role) return;
    item_info* medal = FindPiece(*link.role, request.item_id());
    const MedalDef* def = medal ? MedalDefManager::instance().GetDataByID(medal->item_id()) : nullptr;
    gs2c_medal_level_up reply;
    reply.set_ret_code(1);
    reply.set_new_item_data_id(0);
    // Pay stands last because it already takes the coins: if an earlier condition fails, nothing
    // has been spent.
    if (def && def->m_next_id != 0 && MoneyOf(*link.role, Currency_Type::Honour) >= def->m_cost_honor &&
        link.role->level >= def->m_level &&
        CountItems(*link.role, Cells::Place(def->m_cost_item, 0)) >= Cells::Place(def->m_cost_item, 1) &&
        Pay(link, PriceType::BindCoin, def->m_cost_coin)) {
        TakeItems(link, Cells::Place(def->m_cost_item, 0), Cells::Place(def->m_cost_item, 1));
        Pay(link, Currency_Type::Honour, def->m_cost_honor);
        // The piece is changed in place, so it remains the same entry and only its kind rises.
        medal->set_item_id(def->m_next_id);
        reply.set_ret_code(0);
        reply.set_new_item_data_id(def->m_next_id);
    }
    link.Send(reply);
    if (reply.ret_code() == 0) TellFight(link);
}

const PracticeGoods kGoods{{10102101, 1, true}, {10102201, 1, true}};
const PracticeAnswers kMedal{{GameCode::cmd_c2gs_medal_level_up, LevelUp}};
}  // namespace

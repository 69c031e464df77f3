/*
 * Gives typed access to the named constants and registers the columns of the constants and the
 * global settings. Each getter looks its record up through Get, takes one column and, for lists,
 * parses the cell anew on every call, so callers that need a list often should keep the result.
 * Text getters return references into the record instead of copies.
 */
#include "config/settings.h"

#include "framework/helpers/table_helper.h"

FIELDS(ConstDefineDef, m_id, m_value_string, m_value_int, m_value_list, m_desc)
FIELDS(GlobalVariableDef, m_id, m_recoverLifeGold, m_openGridGold, m_openGridlevel, m_copy, m_copyBuy, m_pk, m_pkMax,
       m_pkDecTime, m_onLineActivityLevel, m_signInActivityLevel, m_randCampGiftItemId, m_hornId, m_campBoss,
       m_guildItem, m_auctionPutawayHorn, m_money, m_kilo_tower, m_loadingStringLength, m_kilo_tower_buyprice,
       m_kilo_tower_vipbuycount, m_arenaReward, m_arena_free_cnt, m_arena_buyprice, m_arena_vipbuycount,
       m_kilo_tower_limit, m_arena_limit, m_map_exp_gold, m_guild_max_level, m_timeZone, m_gemInlayLevel,
       m_newProtectLevel, m_kungFu, m_contestAwardTopLimit, m_auctionHouseOpen, m_kilo_tower_sweep, m_bastionwaritem,
       m_scroll, m_max_add_dream_time, m_repairLogin, m_vip_fund, m_social_number, m_shopself_viplevel, m_arenatime,
       m_maxLevel, m_flyshoe, m_teamExp, m_refresh_shop, m_raffle_ticket, m_score_rotate, m_guildtask, m_guildtaskglod,
       m_guildtaskdoubile, m_area_exp_coin, m_bosshome_limit, m_bosshome_cost, m_bosshome_warn_time,
       m_bosshome_per_time, m_world_chatCD, m_team_chatCD, m_self_buy_medicine, m_server_compare_during,
       m_people_boss_during, m_arrow_valid_time, m_arrow_respond_max, m_pVE_wait_time, m_kilo_tower_success_wait_time,
       m_kilo_tower_fail_wait_time, m_self_buy_special_medicine)

namespace {

// The text getters return references, so a missing record needs an object that outlives the call.
const std::string kNone;

// Both separators are treated alike and the pieces are then taken in pairs: "5,2;7,1" becomes 5,
// 2, 7, 1 and yields item 5 twice and item 7 once.
std::vector<ItemStack> Stacks(const std::string& cell, bool countFirst) {
    std::vector<ItemStack> stacks;
    const auto pieces = Split(Replace(cell, ";", ","), ',');
    // The bound drops a last piece that has no partner.
    for (std::size_t i = 0; i + 1 < pieces.size(); i += 2) {
        // The flag counts as 0 or 1: with countFirst, "2,5" takes the id from the second piece and
        // so means two of item 5.
        const auto id = ReadInt(pieces[i + countFirst]), number = ReadInt(pieces[i + !countFirst]);
        // A pair with an unreadable half is skipped while the others are kept.
        if (id && number) stacks.push_back({*id, *number});
    }
    return stacks;
}

}  // namespace

int32_t ConstDefineDefManager::GetConstInt(ConstDefine key) const {
    const auto* def = Get(key);
    // A result of 0 may be a stored 0 or a missing record; Get tells them apart.
    return def ? def->m_value_int : 0;
}

const std::string& ConstDefineDefManager::GetConstString(ConstDefine key) const {
    const auto* def = Get(key);
    return def ? def->m_value_string : kNone;
}

const std::string& ConstDefineDefManager::GetConstDesc(ConstDefine key) const {
    const auto* def = Get(key);
    return def ? def->m_desc : kNone;
}

auto ConstDefineDefManager::GetConstStringList(ConstDefine key) const -> List<std::string> {
    const auto* def = Get(key);
    // nullopt means there is no record; an existing one always gives a list.
    return def ? List<std::string>(Split(def->m_value_list, ';')) : std::nullopt;
}

auto ConstDefineDefManager::GetConstIntList(ConstDefine key, char separator) const -> List<int32_t> {
    const auto* def = Get(key);
    // A lone char has no terminator, so its length of 1 is passed along.
    return def ? List<int32_t>(TableHelper::GetIntArray(def->m_value_list, {&separator, 1})) : std::nullopt;
}

std::vector<std::vector<int32_t>> ConstDefineDefManager::GetConstListIntArray(ConstDefine key) const {
    const auto* def = Get(key);
    return def ? TableHelper::GetListIntArray(def->m_value_list) : std::vector<std::vector<int32_t>>{};
}

auto ConstDefineDefManager::GetPropList(ConstDefine key) const -> List<ItemStack> {
    const auto* def = Get(key);
    return def ? List<ItemStack>(Stacks(def->m_value_list, false)) : std::nullopt;
}

auto ConstDefineDefManager::GetPropListEx(ConstDefine key) const -> List<ItemStack> {
    const auto* def = Get(key);
    return def ? List<ItemStack>(Stacks(def->m_value_list, true)) : std::nullopt;
}

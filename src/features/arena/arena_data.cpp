/*
 * Holds what the client knows of the arena. The Analysis methods turn the server's messages into
 * plain records, and the getters read rewards and prices from the global settings row instead. An
 * opening replaces the whole state, a change replaces just the opponents, and a finished fight is
 * added to the list, so the three can follow each other in any order.
 */
#include "features/arena/arena_data.h"

#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "proto/arena.pb.h"
#include "units/npc_service.h"

using namespace ProtoNetWorkMessage;

static const Step s_leave{LeaveRole::UArenaData, &UArenaData::Renew};
static const NpcService s_people{NpcServices_Type::Npc_Arena, "UIArena", Function_Type::Fight_Fun};

Challenge_Player::Challenge_Player(const challenge_player& message)
    : m_rank(message.rank()),
      m_id(message.player_id()),
      m_name(message.name()),
      m_level(message.level()),
      m_fight(message.fight()),
      m_career(message.career()),
      m_sex(message.sex()),
      m_weapon(message.weapon()),
      m_weapon_strong(message.weapon_strong()),
      m_coat(message.coat()),
      m_wing(message.wing()),
      m_wingView(message.wing_view_id()) {}

Challenge_Msg::Challenge_Msg(const challenge_msg& message)
    : m_name(message.name()), m_mirrorname(message.mirror_name()), m_win(message.win()), m_rank(message.rank()) {}

namespace {
// The caller names the column by a pointer to member, so the check for a missing settings row
// stands in one place.
std::vector<int32_t> Numbers(std::string GlobalVariableDef::*column) {
    const GlobalVariableDef* global = Helpers::globalVariable();
    return TableHelper::GetIntArray(global ? global->*column : "");
}
// The range constructor builds each Record straight from a message element, which works although
// the records' constructors are explicit.
template <class Record, class List>
std::vector<Record> Copy(const List& list) {
    return {list.begin(), list.end()};
}
}  // namespace

PropList UArenaData::Rewards() const {
    PropList rewards;
    for (const int32_t item : Numbers(&GlobalVariableDef::m_arenaReward)) {
        rewards.push_back(std::make_shared<PropData>(item, 1));
    }
    return rewards;
}
std::vector<int32_t> UArenaData::VipCanBuyNum() const { return Numbers(&GlobalVariableDef::m_arena_vipbuycount); }
// BuyNum is the index of the next price: with three prices, 2 bought gives the third one, and 3
// bought gives -1.
int32_t UArenaData::GetCoinNum() const {
    const std::vector<int32_t> prices = Numbers(&GlobalVariableDef::m_arena_buyprice);
    return BuyNum >= 0 && BuyNum < std::ssize(prices) ? prices[static_cast<std::size_t>(BuyNum)] : -1;
}

void UArenaData::AnalysisArenaOpen(const gs2c_open_arena& message) {
    Degree = message.challenges();
    Rank = message.my_rank();
    BuyNum = message.buy_challenges();
    Challenge_Players = Copy<Challenge_Player>(message.players());
    Challenge_Msgs = Copy<Challenge_Msg>(message.msg());
}
void UArenaData::AnalysisArenaChange(const gs2c_change_arena& message) {
    Challenge_Players = Copy<Challenge_Player>(message.players());
}
// Added at the end, because the outcome of a fight is read from the last entry.
void UArenaData::AnalysisArenaMsg(const gs2c_end_arena& message) { Challenge_Msgs.emplace_back(message.msg()); }

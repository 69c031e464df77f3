/*
 * Plays the server's side of the forge for practice runs. The table at the end ties each request
 * code to a handler, which finds the piece in the role's records, checks, takes the payment,
 * changes the record and replies. Conditions are tested before anything is taken, because no
 * handler gives anything back. Result codes are numbered separately for each request, so the same
 * name can stand for different numbers. Without a role on the link a handler does nothing.
 */
#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/item_tables.h"
#include "features/daily_goals/daily_goals_practice.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/forging.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The smith: looks at the piece, rolls, takes the price, and then answers.
namespace {
// The piece's item_id must have an entry in the item table.
const ItemDef& DefOf(const item_info& piece) { return *ItemDefManager::instance().GetDataByID(piece.item_id()); }
// Null when the table has no row for this quality, use level and strengthening level. Intensify
// takes that for the limit, PassOn for a transfer without a price.
const Strength_costDef* StrengthOf(const item_info& piece, int32_t level) {
    const ItemDef& def = DefOf(piece);
    return Strength_costDefManager::instance().GetDataByID(JoinedKey({def.m_quality, def.m_uselevel, level}));
}

// Out of ten thousand; the same in every run.
bool Succeeds(PracticeLink& link, int32_t chance) {
    struct Luck {
        int32_t value = 4321;
    };
    int32_t& luck = link.role->Of<Luck>().value;
    // The sequence is kept with the role: 4321 * 37 + 5003 = 164880 gives 4880, and the next roll
    // is 5563. A first chance of 5000 thus succeeds and one of 4000 fails. Values run from 0 to
    // 9999, so 10000 always succeeds and 0 never does. An extra call would shift the results of
    // all later rolls.
    luck = (luck * 37 + 5003) % 10000;
    return luck < chance;
}

void Intensify(PracticeLink& link, const c2gs_equip_intensify& request) {
    enum : int32_t { kDone, kFailed, kNotFound, kAtLimit, kNoMoney, kTooManyCharms, kNoItems };
    if (!link.role) return;
    item_info* piece = FindPiece(*link.role, request.equip_id());
    // The row of the level to be reached holds the price: a piece at 4 pays by row 5.
    const Strength_costDef* next = piece ? StrengthOf(*piece, piece->strong_level() + 1) : nullptr;
    const int32_t charms = request.rate_item_num();
    gs2c_equip_intensify reply;
    const auto work = [&]() -> int32_t {
        if (!piece) return kNotFound;
        if (!next || piece->strong_level() >= piece->stars_limit()) return kAtLimit;
        if (charms > next->m_rate_item_limit) return kTooManyCharms;
        if (CountItems(*link.role, next->m_itemid) < next->m_num ||
            CountItems(*link.role, next->m_rate_item_id) < charms) {
            return kNoItems;
        }
        if (!Pay(link, PriceType::BindCoin, next->m_coin)) return kNoMoney;
        TakeItems(link, next->m_itemid, next->m_num);
        TakeItems(link, next->m_rate_item_id, charms);
        // The price is already gone here, and a failed roll keeps it while the level stays. Charms
        // add to the chance: a rate of 3000 with two charms of 1000 each rolls against 5000.
        if (!Succeeds(link, next->m_rate + charms * next->m_rate_item_add)) return kFailed;
        Strengthen(*piece, piece->strong_level() + 1);
        return kDone;
    };
    // This call changes the piece, so it has to run before the level and the limit are copied into
    // the reply.
    reply.set_ret_code(work());
    if (piece) {
        reply.set_strong_level(piece->strong_level());
        reply.set_stars_limit(piece->stars_limit());
        *reply.mutable_base_strong() = piece->base_strong();
    }
    link.Send(reply);
    if (reply.ret_code() != kDone) return;
    TellFight(link);
    CountGoal(link, PracticeGoalId::Strengthening);
}

void RaiseLimit(PracticeLink& link, const c2gs_equip_stars_up& request) {
    enum : int32_t { kDone, kNoCoins, kAtLimit, kNotFound, kNoGold, kNoBoundGold };
    if (!link.role) return;
    item_info* piece = FindPiece(*link.role, request.equip_id());
    const auto* cost = piece ? StrengthStar_costDefManager::instance().GetDataByID(piece->stars_limit() + 1) : nullptr;
    const auto work = [&]() -> int32_t {
        if (!piece) return kNotFound;
        if (!cost || piece->stars_limit() >= DefOf(*piece).m_starLimit) return kAtLimit;
        const auto money = static_cast<PriceType>(cost->m_addOn_costType);
        if (!Pay(link, money, cost->m_addOn_cost)) {
            // The table decides the currency, so the refusal has to follow it; whatever is neither
            // Gold nor BindGold is reported as missing coins.
            return money == PriceType::Gold ? kNoGold : money == PriceType::BindGold ? kNoBoundGold : kNoCoins;
        }
        piece->set_stars_limit(piece->stars_limit() + 1);
        return kDone;
    };
    gs2c_equip_stars_up reply;
    reply.set_ret_code(work());
    if (piece) reply.set_stars_limit(piece->stars_limit());
    link.Send(reply);
}

// Without an answer to what cannot be done.
void AddStar(PracticeLink& link, const c2gs_equip_star& request) {
    item_info* piece = link.role ? FindPiece(*link.role, request.equip_id()) : nullptr;
    const auto* star = piece ? Equip_starDefManager::instance().GetDataByID(piece->rise_star()) : nullptr;
    // A row whose m_next_id is 0 is the last star.
    if (!star || star->m_next_id == 0) return;
    const auto materials = Split(star->m_cost_item, ';');
    // Every material is counted before coins or items are taken, so a shortage in the last cell
    // does not cost the player the first.
    for (const std::string& cell : materials) {
        if (CountItems(*link.role, Cells::Place(cell, 0)) < Cells::Place(cell, 1)) return;
    }
    if (!Pay(link, PriceType::BindCoin, star->m_coin)) return;
    for (const std::string& cell : materials) TakeItems(link, Cells::Place(cell, 0), Cells::Place(cell, 1));
    piece->set_rise_star(star->m_next_id);
    // Binding goes one way here: a request without it leaves the piece as it was.
    if (request.bind() == 1) piece->set_bind(1);
    gs2c_equip_star reply;
    reply.set_equip_id(piece->id());
    reply.set_star_id(piece->rise_star());
    reply.set_bind(piece->bind());
    link.Send(reply);
    TellFight(link);
}

void Revert(PracticeLink& link, const c2gs_equip_revert& request) {
    if (!link.role) return;
    item_info* piece = FindPiece(*link.role, request.equip_id());
    const Strength_costDef* cost =
        piece && piece->strong_level() > 0 ? StrengthOf(*piece, piece->strong_level()) : nullptr;
    // A piece at level 0 has no cost row, so it ends with code 1, the same as a missing piece or a
    // payment that fails.
    const bool isPaid = cost && Pay(link, static_cast<PriceType>(cost->m_release_costType), cost->m_release_cost);
    if (isPaid) {
        Strengthen(*piece, 0);
        piece->set_stars_limit(DefOf(*piece).m_starLimit);
    }
    gs2c_equip_revert reply;
    reply.set_ret_code(isPaid ? 0 : 1);
    link.Send(reply);
    if (isPaid) TellFight(link);
}

template <class Reply>
void Consolidate(PracticeLink& link, int64_t id, bool isRevert) {
    enum : int32_t { kDone, kNotFound, kNoItems, kNotPossible };
    if (!link.role) return;
    item_info* piece = FindPiece(*link.role, id);
    const auto work = [&]() -> int32_t {
        if (!piece) return kNotFound;
        const ItemDef& def = DefOf(*piece);
        const auto* firm = ConsolidateDefManager::instance().GetDataByID(
            JoinedKey({{def.m_uselevel, 2}, {def.m_zhuanshengLv, 2}, {piece->endure(), 2}}));
        // One row serves both directions, and item 0 means that this direction is not offered. An
        // m_next_id of 0 ends only the way up; such a piece can still be taken back if its row
        // names a recovery item.
        const int32_t item = !firm ? 0 : isRevert ? firm->mRecoverItemID : firm->mStrengthItemID;
        if (item == 0 || (!isRevert && firm->m_next_id == 0)) return kNotPossible;
        if (!PayItems(link, item, isRevert ? firm->mRecoverItemNum : firm->mStrengthItemNum)) return kNoItems;
        // Taking back goes to 0 in one step: from 3, consolidating gives 4 and reverting gives 0.
        piece->set_endure(isRevert ? 0 : piece->endure() + 1);
        return kDone;
    };
    Reply reply;
    reply.set_ret_code(work());
    if (piece) reply.set_consolidate_level(piece->endure());
    link.Send(reply);
    if (reply.ret_code() == kDone) TellFight(link);
}

void PassOn(PracticeLink& link, const c2gs_equip_smriti& request) {
    enum : int32_t { kDone, kNoGiver, kNoReceiver, kSame, kPlainGiver, kUsedReceiver, kLevelTooLow, kNoMoney = 9 };
    if (!link.role) return;
    item_info *from = FindPiece(*link.role, request.src_equip_id()),
              *to = FindPiece(*link.role, request.dest_equip_id());
    const auto work = [&]() -> int32_t {
        if (!from) return kNoGiver;
        if (!to) return kNoReceiver;
        if (from == to) return kSame;
        if (from->strong_level() == 0) return kPlainGiver;
        if (to->strong_level() != 0) return kUsedReceiver;
        if (DefOf(*to).m_uselevel < DefOf(*from).m_uselevel) return kLevelTooLow;
        const Strength_costDef* cost = StrengthOf(*from, from->strong_level());
        if (cost && !Pay(link, PriceType::BindCoin, cost->m_gold_coin)) return kNoMoney;
        // The receiver comes first, since a giver already reset would have only 0 to pass on:
        // levels 8 and 0 become 0 and 8.
        Strengthen(*to, from->strong_level());
        Strengthen(*from, 0);
        return kDone;
    };
    gs2c_equip_smriti reply;
    reply.set_ret_code(work());
    if (reply.ret_code() == kDone) {
        for (item_info* piece : {from, to}) {
            piece->set_bind(0);
            smriti_change& change = *reply.add_change_infos();
            change.set_index(piece == from ? request.src_index() : request.dest_index());
            change.set_equip_id(piece->id());
            change.set_strong_level(piece->strong_level());
            *change.mutable_base_strong() = piece->base_strong();
        }
    }
    link.Send(reply);
    if (reply.ret_code() == kDone) TellFight(link);
}

const PracticeAnswers kForge{
    {GameCode::cmd_c2gs_equip_intensify, Intensify},
    {GameCode::cmd_c2gs_equip_stars_up, RaiseLimit},
    {GameCode::cmd_c2gs_equip_star, AddStar},
    {GameCode::cmd_c2gs_equip_revert, Revert},
    {GameCode::cmd_c2gs_equip_smriti, PassOn},
    {GameCode::cmd_c2gs_equip_consolidate,
     [](PracticeLink& link, const c2gs_equip_consolidate& request) {
         Consolidate<gs2c_equip_consolidate>(link, request.equip_id(), false);
     }},
    {GameCode::cmd_c2gs_equip_consolidate_revert,
     [](PracticeLink& link, const c2gs_equip_consolidate_revert& request) {
         Consolidate<gs2c_equip_consolidate_revert>(link, request.equip_id(), true);
     }},
};
}  // namespace

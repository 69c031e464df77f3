/*
 * Answers the compose requests in the server's place, so the client can be run without one. A
 * handler finds the recipe or piece in the tables, checks the cost, changes the role and replies
 * with a code; on a refusal nothing is taken or given. Premium and Hot can change a piece in place
 * and send it back whole, while Raise sends only the code and the client adds the grade itself.
 * The codes must match those the client's handlers read, and they differ from message to message.
 */
#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/item_tables.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/forging.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The old master who makes one thing from several. The client itself puts a new piece in the place of the old one.
namespace {
void TellRecipes(PracticeLink& link, const c2gs_receive_compose_data&) {
    // Recipes that open later than this day are left out of the list.
    constexpr int32_t kDay = 1;  // of the server
    gs2c_receive_compose_data reply;
    for (const Equip_composeDef& def : Equip_composeDefManager::instance().data()) {
        if (def.m_open_time > kDay) continue;
        compose_data& each = *reply.add_ids();
        each.set_bid(def.m_tab_type);
        each.set_sid(def.m_id);
    }
    link.Send(reply);
}

// An award common to all comes first. Otherwise careers 1 and 2 have their own and any other
// career gets the third; an id of 0 here makes Compose answer kNotYet.
ItemStack AwardOf(const Equip_composeDef& def, const PracticeRole& role) {
    if (def.mAwardItemID != 0) return {def.mAwardItemID, def.mAwardItemNum, false};
    if (role.career == 1) return {def.mZSAwardItemID, def.mZSAwardItemNum, false};
    if (role.career == 2) return {def.mFSAwardItemID, def.mFSAwardItemNum, false};
    return {def.mDSAwardItemID, def.mDSAwardItemNum, false};
}

void Compose(PracticeLink& link, const c2gs_get_compose_item& request) {
    enum : int32_t { kTooFew, kDone, kNotYet, kFull };
    const Equip_composeDef* def = Equip_composeDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def) return;
    PracticeRole& role = *link.role;
    // All refusals come before anything is taken, and Pay is last among them because it takes the
    // currency when it succeeds.
    const auto work = [&]() -> int32_t {
        const ItemStack award = AwardOf(*def, role);
        // By item, the materials are counted and taken by id; otherwise the cells named in the
        // request are used up.
        const bool isByItem = def->mConditionType == 0 || def->mConditionType == ComposeConditionType::CareerAndSex;
        if (award.m_id == 0) return kNotYet;
        // A free cell is needed beforehand, even if the materials would empty one.
        if (FreeCells(role) == 0) return kFull;
        if (isByItem && CountItems(role, def->mConsumeItemID) < def->mConsumeItemNum) return kTooFew;
        if (!isByItem && request.itemid_size() < def->mConditionParam2) return kTooFew;
        if (CountItems(role, def->mConsumeItemID2) < def->mConsumeItemNum2) return kTooFew;
        if (!Pay(link, static_cast<PriceType>(def->mCurrencyType), def->mCurrencyNum)) return kTooFew;
        if (isByItem) TakeItems(link, def->mConsumeItemID, def->mConsumeItemNum);
        for (const int32_t slot : request.itemid()) {
            if (!isByItem) TakeFromBag(link, slot);
        }
        TakeItems(link, def->mConsumeItemID2, def->mConsumeItemNum2);
        GiveItem(link, award.m_id, award.m_number, 0);
        return kDone;
    };
    gs2c_get_compose_item reply;
    reply.set_ret_code(work());
    link.Send(reply);
}

// Keeps all that was done to it.
void Become(PracticeLink& link, item_info& piece, int32_t itemId) {
    // Only the id and base of this fresh piece are used; gems, grade and cell stay as they were.
    const item_info next = NewPracticeItem(link, itemId);
    piece.set_id(next.id());
    piece.set_item_id(itemId);
    *piece.mutable_base() = next.base();
    // The base has just been replaced, so the same strong level must be worked in again, after the
    // copy.
    Strengthen(piece, piece.strong_level());
}

void Premium(PracticeLink& link, const c2gs_rmb_equip_compose& request) {
    enum : int32_t { kDone, kNotFound, kTooFew };
    if (!link.role) return;
    item_info* piece = FindPiece(*link.role, request.equip_id());
    const auto* step = piece ? Rmb_equip_composeDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    gs2c_rmb_equip_compose reply;
    // A row without a cost item ends the line: its piece cannot be raised, but PremiumBack can
    // still give it back.
    if (!step || step->mConsumeItemID == 0) {
        reply.set_ret_code(kNotFound);
    } else if (!PayItems(link, step->mConsumeItemID, step->mConsumeItemNum)) {
        reply.set_ret_code(kTooFew);
    } else {
        Become(link, *piece, step->m_next_id);
        reply.set_ret_code(kDone);
        *reply.mutable_compose_equip() = *piece;
    }
    link.Send(reply);
    TellFight(link);
}

void PremiumBack(PracticeLink& link, const c2gs_rmb_equip_recovery& request) {
    if (!link.role) return;
    const item_info* piece = FindPiece(*link.role, request.equip_id());
    const auto* step = piece ? Rmb_equip_composeDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    // step points into the tables, not into the piece, so it can still be read after RemovePiece.
    if (step) {
        RemovePiece(link, request.equip_id());
        GiveItem(link, step->mRecoveryItemID, step->mRecoveryItemNum, 0);
    }
    gs2c_rmb_equip_recovery reply;
    reply.set_ret_code(step ? 0 : 1);
    link.Send(reply);
}

void Hot(PracticeLink& link, const c2gs_hot_equip_compose& request) {
    enum : int32_t { kDone, kTooFew, kFull = 4 };
    const HotEquip_composeDef* recipe = HotEquip_composeDefManager::instance().GetDataByID(request.id());
    if (!link.role || !recipe) return;
    item_info* piece = FindPiece(*link.role, request.equip_id());
    gs2c_hot_equip_compose reply;
    const int32_t award = recipe->GetComposeItemIDByCareer(link.role->career);
    const bool needsPiece = recipe->m_type == HotComposeType::HotItemAndHotEquipComposeEquip;
    const auto work = [&]() -> int32_t {
        if (needsPiece && (!piece || piece->item_id() != recipe->mNeedEquipID)) return kTooFew;
        // A changed piece keeps its cell; only one made from items alone needs a free one.
        if (!needsPiece && FreeCells(*link.role) == 0) return kFull;
        if (!PayItems(link, recipe->mNeedItemID, recipe->mNeedItemNum)) return kTooFew;
        // The whole piece goes into the reply only when it was changed in place, since the client
        // then swaps it itself.
        if (needsPiece) {
            Become(link, *piece, award);
            *reply.mutable_compose_equip() = *piece;
        } else {
            GiveItem(link, award, 1, 0);
        }
        return kDone;
    };
    reply.set_ret_code(work());
    link.Send(reply);
    TellFight(link);
}

void HotBack(PracticeLink& link, const c2gs_hot_equip_recovery& request) {
    enum : int32_t { kDone, kNotFound, kNotPossible };
    if (!link.role) return;
    const item_info* piece = FindPiece(*link.role, request.equip_id());
    const ItemDef* def = piece ? ItemDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    const int32_t key =
        def ? JoinedKey(
                  {{def->m_equipment, 2}, {static_cast<int32_t>(piece->rise_star()), 2}, {def->m_zhuanshengLv, 3}})
            : 0;
    const HotEquip_recoverDef* back = HotEquip_recoverDefManager::instance().GetDataByID(key);
    gs2c_hot_equip_recovery reply;
    // A missing piece is told apart from one that has no row here; only with a row is anything
    // removed or given.
    reply.set_ret_code(!piece ? kNotFound : !back ? kNotPossible : kDone);
    if (back) {
        RemovePiece(link, request.equip_id());
        GiveRewards(link, back->m_item);
    }
    link.Send(reply);
}

void Raise(PracticeLink& link, const c2gs_hotequip_upgrade& request) {
    enum : int32_t { kDone, kTooFew, kNotFound = 3 };
    if (!link.role) return;
    item_info* piece = FindPiece(*link.role, request.equip_id());
    const ItemDef* def = piece ? ItemDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    // The key is the grade times 1000 plus m_param1: grade 500 and parameter 7 look up row 500007.
    const auto* grade = def ? HotEquip_qualityDefManager::instance().GetDataByID(
                                  static_cast<int32_t>(piece->rise_star()) * 1000 + def->m_param1)
                            : nullptr;
    gs2c_hotequip_upgrade reply;
    // A row with m_next_id 0 is the last grade and cannot be raised.
    if (!grade || grade->m_next_id == 0) {
        reply.set_ret_code(kNotFound);
    } else if (!PayItems(link, Cells::Place(grade->m_consume, 0), Cells::Place(grade->m_consume, 1))) {
        reply.set_ret_code(kTooFew);
    } else {
        // One step, as the client's OnHotRaised also adds one; in the example above the next raise
        // looks up 501007.
        piece->set_rise_star(piece->rise_star() + 1);
        reply.set_ret_code(kDone);
    }
    link.Send(reply);
    TellFight(link);
}

const PracticeGoods kGoods{
    {48000001, 99, true}, {48000002, 99, false}, {48000003, 99, true}, {48000011, 99, true}, {10042680, 1}};
const PracticeAnswers kCompose{
    {GameCode::cmd_c2gs_receive_compose_data, TellRecipes},
    {GameCode::cmd_c2gs_get_compose_item, Compose},
    {GameCode::cmd_c2gs_rmb_equip_compose, Premium},
    {GameCode::cmd_c2gs_rmb_equip_recovery, PremiumBack},
    {GameCode::cmd_c2gs_hot_equip_compose, Hot},
    {GameCode::cmd_c2gs_hot_equip_recovery, HotBack},
    {GameCode::cmd_c2gs_hotequip_upgrade, Raise},
};
}  // namespace

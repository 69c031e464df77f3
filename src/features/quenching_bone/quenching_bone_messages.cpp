/*
 * Sends the requests about bones and sublimations and takes in the replies. The level is kept in
 * the manager, the rank in the player's record and on the character. A request is first checked
 * locally, then marked as pending, then sent; its reply ends the wait and either stores the new
 * state or tells why it was refused.
 */
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/quenchingbone.pb.h"
#include "units/main_character.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Inquiry s_enter{EnterRole::QuenchingBoneMgr, &QuenchingBoneMgr::RequestGetQuenchingBoneInfo};
static const Step s_leave{LeaveRole::QuenchingBoneMgr, &QuenchingBoneMgr::Renew};

namespace {
QuenchingBoneMgr& Bones() { return QuenchingBoneMgr::instance(); }

constexpr int32_t kFailed = 606807405, kNoMaterial = 606807406, kNoCoins = 606807407, kTooEarly = 606807408;
// One for each kind of request, so waiting for one does not hold up the others.
PendingRequests<bool> s_raised, s_sublimated, s_refined;

// What the skills, the plates and the chat read.
void SetRank(int32_t rank) {
    const int32_t property = static_cast<int32_t>(Property_Type::Sublimation);
    // The character may not be there yet; the rank then goes into the player's record alone.
    if (const MainCharacter* self = MainCharacter::instance(); self && self->m_control)
        self->m_control->ChangeStates(property, rank, true);
    Helpers::playerInfo().mSublimation = rank;
    PlayerChanges::Note();
    Raise(UIEventEnum::RefreshPlayerName);
}

void OnRaised(const gs2c_quenchingbone_levelup& reply) {
    // Comes before the code is looked at, so that a refusal ends the wait as well and the player
    // can try again.
    s_raised.Answered();
    if (reply.retcode() != 0) {
        Helpers::IsRefused(reply.retcode(), {{1, kFailed}, {2, kNoMaterial}, {3, kFailed}, {4, kNoCoins}});
        return;
    }
    // Stored before the event, so whoever shows the movie reads the new level.
    Bones().SetLevel(reply.level());
    PlayerChanges::Note();
    Raise(UIEventEnum::ShowQuenchingMovie);
}

const Processers kBones{
    {GameCode::cmd_gs2c_get_quenchingbone_info,
     [](const gs2c_get_quenchingbone_info& message) {
         // The level goes first because SetRank raises a refresh, and its listeners should find
         // both values new.
         Bones().SetLevel(message.level());
         SetRank(message.rank());
     }},
    {GameCode::cmd_gs2c_quenchingbone_levelup, OnRaised},
    {GameCode::cmd_gs2c_sublimation_up,
     [](const gs2c_sublimation_up& reply) {
         s_sublimated.Answered();
         if (reply.retcode() == 0) return SetRank(reply.rank());
         Helpers::IsRefused(reply.retcode(),
                            {{1, kFailed}, {2, kNoMaterial}, {3, kFailed}, {4, kNoCoins}, {5, kTooEarly}});
     }},
    {GameCode::cmd_gs2c_quenchingbone_recover,
     [](const gs2c_quenchingbone_recover& reply) {
         constexpr int32_t kNotFound = 606806005, kNotPossible = 606807608, kFull = 3;
         s_refined.Answered();
         // Here 3 stands for a full bag and opens a hint, unlike the 3 of the other two replies,
         // which is a plain failure.
         if (reply.retcode() == kFull) return Helpers::openEquipResloveHint();
         if (reply.retcode() != 0) Helpers::IsRefused(reply.retcode(), {{1, kNotFound}, {2, kNotPossible}});
     }},
};
}  // namespace

void QuenchingBoneMgr::RequestGetQuenchingBoneInfo() { MapServer::instance().Send(c2gs_get_quenchingbone_info()); }
void QuenchingBoneMgr::RequestQuenchingBoneLevelUp() {
    // The check tells the player what is missing. It stands first so that a failed one leaves no
    // request pending that was never sent.
    if (GetQuenchingBoneCanLevelUp(true) && s_raised.AskOnce(true))
        MapServer::instance().Send(c2gs_quenchingbone_levelup());
}
void QuenchingBoneMgr::RequestSublimationUp() {
    if (GetQuenchingBoneCanSublimationUp(true) && s_sublimated.AskOnce(true))
        MapServer::instance().Send(c2gs_sublimation_up());
}
void QuenchingBoneMgr::RequestResolve(const ItemList& pieces) {
    // Pieces are named by their place in the bag, and sorting could put others there.
    if (ItemRequests::IsSorting()) return SayTooFast();
    // An empty choice must return before AskOnce, or a wait would begin that no reply ends.
    if (pieces.empty() || !s_refined.AskOnce(true)) return;
    c2gs_quenchingbone_recover request;
    for (const auto& piece : pieces) request.add_index(piece->PackagePos());
    MapServer::instance().Send(request);
}

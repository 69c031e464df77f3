/*
 * Plays the server's part in blessing: finds the weapon, takes the price, changes the luck and
 * replies.
 */
#include "config/forging_tables.h"
#include "items/items_practice.h"
#include "items/step_cost.h"
#include "proto/forging.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Luck rises three times and then falls once.
namespace {
struct PracticeLuck {
    int32_t blessings = 0;
};

void Bless(PracticeLink& link, const c2gs_item_lucky& request) {
    // kTooFew follows kHighest and so is 4. A reason travels in the lucky field, and item_id 0
    // tells it from a new luck value.
    enum : int32_t { kNotFound = 1, kHighest = 3, kTooFew };
    if (!link.role) return;
    item_info* weapon = FindPiece(*link.role, request.id());
    const LuckupgradeDef* step = weapon ? LuckupgradeDefManager::instance().GetDataByID(weapon->lucky()) : nullptr;
    gs2c_item_lucky reply;
    const auto refuse = [&](int32_t reason) {
        reply.set_item_id(0);
        reply.set_lucky(reason);
        link.Send(reply);
    };
    if (!step) return refuse(kNotFound);
    if (step->m_can == 0) return refuse(kHighest);
    if (!Pay(link, StepCost::Read(step->m_item))) return refuse(kTooFew);
    // Refusals return earlier, so paid blessings alone are counted. From luck 0 the values run 1,
    // 2, 3, 2; a fourth blessing that finds luck 0 raises it, as luck must not go below zero.
    const bool falls = ++link.role->Of<PracticeLuck>().blessings % 4 == 0 && weapon->lucky() > 0;
    weapon->set_lucky(weapon->lucky() + (falls ? -1 : 1));
    reply.set_item_id(weapon->id());
    reply.set_lucky(weapon->lucky());
    link.Send(reply);
}

const PracticeAnswers kBlessing{{GameCode::cmd_c2gs_item_lucky, Bless}};
}  // namespace

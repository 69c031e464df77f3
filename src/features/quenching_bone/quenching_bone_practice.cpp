/*
 * Plays the server for bones and sublimations: it keeps the level and rank of a practice role,
 * charges the costs the client reckons with, and replies with a code and the resulting state. The
 * level also feeds the role's attributes. Requests from a link without a role get no reply.
 */
#include "config/fabao_tables.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/quenchingbone.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Bones are quenched without fail. The rich role stands before the end of the first picture.
namespace {
struct PracticeBones {
    int32_t level = 0;
    bool isNew = true;
};
PracticeBones& BonesOf(PracticeRole& role) {
    constexpr int32_t kFirst = 1000, kNearEnd = 1011;
    PracticeBones& bones = role.Of<PracticeBones>();
    // The starting level is set on first use, when it is known whether the role is rich; later
    // calls keep what has been reached.
    if (std::exchange(bones.isNew, false)) bones.level = role.isRich ? kNearEnd : kFirst;
    return bones;
}
int32_t& RankOf(PracticeRole& role) { return role.Of<PracticeStanding>().sublimation; }

void TellAll(PracticeLink& link, const c2gs_get_quenchingbone_info&) {
    if (!link.role) return;
    gs2c_get_quenchingbone_info reply;
    reply.set_level(BonesOf(*link.role).level);
    reply.set_rank(RankOf(*link.role));
    link.Send(reply);
}

// The values have to match the codes the client reads: 0, 1, 2, then 4 and 5. The skipped 3 is not
// sent from here.
enum : int32_t { kDone, kFailed, kNoMaterial, kNoCoins = 4, kTooEarly };

template <class Def>
int32_t Take(PracticeLink& link, const Def& def) {
    // Coins are looked at first because Pay just says yes or no. After this test a failed payment
    // means that material is missing, though the cost it takes includes the coins.
    if (MoneyOf(*link.role, Currency_Type::BindGold_Type) < def.m_cost_coin) return kNoCoins;
    return Pay(link, QuenchingBoneMgr::CostOf(def)) ? kDone : kNoMaterial;
}

void LevelUp(PracticeLink& link, const c2gs_quenchingbone_levelup&) {
    if (!link.role) return;
    // A reference into the role's record, so assigning to it below is what saves the step.
    int32_t& level = BonesOf(*link.role).level;
    const QuenchingboneDef* def = QuenchingboneDefManager::instance().GetDataByID(level);
    gs2c_quenchingbone_levelup reply;
    // The end of the chain is tested before Take, so a role with nothing left to reach pays
    // nothing.
    reply.set_retcode(!def || def->m_next_id == 0 ? kFailed : Take(link, *def));
    if (reply.retcode() == kDone) level = def->m_next_id;
    reply.set_level(level);
    link.Send(reply);
    // Follows the change of level, since WorthOf reads the attributes from it.
    TellFight(link);
}

void Sublimate(PracticeLink& link, const c2gs_sublimation_up&) {
    if (!link.role) return;
    int32_t& rank = RankOf(*link.role);
    const Quenchingbone_qualityDef* def = Quenchingbone_qualityDefManager::instance().GetDataByID(rank);
    gs2c_sublimation_up reply;
    // The order matters: Take really pays, so it comes last, after the end of the chain and the
    // needed bones have been ruled out.
    reply.set_retcode(!def || def->m_next_id == 0                             ? kFailed
                      : BonesOf(*link.role).level < def->m_need_quenchingbone ? kTooEarly
                                                                              : Take(link, *def));
    if (reply.retcode() == kDone) rank = def->m_next_id;
    reply.set_rank(rank);
    link.Send(reply);
}

void Refine(PracticeLink& link, const c2gs_quenchingbone_recover& request) {
    enum : int32_t { kNotFound = 1, kNotPossible };
    if (!link.role) return;
    gs2c_quenchingbone_recover reply;
    // A request without pieces is answered with 1.
    reply.set_retcode(request.index_size() > 0 ? 0 : static_cast<int32_t>(kNotFound));
    for (const int32_t slot : request.index()) {
        const auto& bag = BagSlots(*link.role);
        const auto found = bag.find(slot);
        const auto* yield = found == bag.end()
                                ? nullptr
                                : Quenchingbone_recoverDefManager::instance().GetDataByID(found->second.item_id());
        if (!yield) {
            // One bad slot does not stop the rest. If slots 3 and 9 are asked for and 9 is empty,
            // 3 is still refined and the reply says 2.
            reply.set_retcode(kNotPossible);
            continue;
        }
        // The entry found in the bag may be gone after this; the reward is read from the table
        // row, which stays. Taking first also makes room for what is given.
        TakeFromBag(link, slot);
        GiveRewards(link, yield->m_item);
    }
    link.Send(reply);
}

AttributeValues WorthOf(PracticeRole& role) {
    const auto* def = QuenchingboneDefManager::instance().GetDataByID(BonesOf(role).level);
    // A level without a row adds no attributes.
    return def ? AttributesOf(*def, role.career) : AttributeValues();
}

const PracticeWorth kWorth{&WorthOf};
const PracticeGoods kMarrow{{59200001, 200}, {59200002, 20}, {10042781, 1},
                            {10052581, 1},   {10062681, 1},  {10082481, 1}};
const PracticeAnswers kBones{
    {GameCode::cmd_c2gs_get_quenchingbone_info, TellAll},
    {GameCode::cmd_c2gs_quenchingbone_levelup, LevelUp},
    {GameCode::cmd_c2gs_sublimation_up, Sublimate},
    {GameCode::cmd_c2gs_quenchingbone_recover, Refine},
};
}  // namespace

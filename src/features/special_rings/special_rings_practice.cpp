/*
 * Plays the server for the special rings in practice worlds. Each role carries its ring levels,
 * which the three answers read and change and from which WorthOf sums the attributes. Conditions
 * and prices are read with the same Ways and CostOf that the client uses, but they are judged by
 * the role and not by the client's data.
 */
#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "features/special_rings/special_ring_mgr.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/special_ring.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The rich role may fly, and has rings to wake and to raise.
namespace {
struct PracticeRings {
    std::map<int32_t, int32_t> levels;
    bool isNew = true;
};
PracticeRings& RingsOf(PracticeRole& role) {
    PracticeRings& rings = role.Of<PracticeRings>();
    // The exchange comes first, so the first look ends the newness for every role, but only a rich
    // one gets rings 1 and 3 at level 1.
    if (std::exchange(rings.isNew, false) && role.isRich) rings.levels = {{1, 1}, {3, 1}};
    return rings;
}

void TellAll(PracticeLink& link, const c2gs_special_ring_infos&) {
    if (!link.role) return;
    gs2c_special_ring_infos reply;
    // An id that was merely asked about may be here with level 0, which the client takes as not
    // activated.
    for (const auto& [id, level] : RingsOf(*link.role).levels) {
        special_ring_info& ring = *reply.add_data();
        ring.set_id(id);
        ring.set_level(level);
    }
    link.Send(reply);
}

// Success raises the level by one for both requests: activating goes from 0 to 1, raising for
// example from 1 to 2. The fight is told only then, as a refusal changes nothing.
template <class Reply>
void Answer(PracticeLink& link, int32_t code, int32_t id) {
    Reply reply;
    reply.set_ret_code(code);
    if (code == 0) {
        reply.mutable_data()->set_id(id);
        reply.mutable_data()->set_level(++RingsOf(*link.role).levels[id]);
    }
    link.Send(reply);
    if (code == 0) TellFight(link);
}

void Activate(PracticeLink& link, const c2gs_special_ring_activate& request) {
    // The numbers are the places of the client's refusal texts, counted from 1.
    enum : int32_t { kDone, kNotFound, kNotYet = 3 };
    using Way = SpecialRingMgr::Way;
    const SpecialRingDef* def = SpecialRingDefManager::instance().GetDataByID(request.id());
    if (!link.role) return;
    // An unknown ring is turned down before the lookup, which would enter its id in the levels.
    // One that is already active gets the same code.
    if (!def || RingsOf(*link.role).levels[request.id()] > 0)
        return Answer<gs2c_special_ring_activate>(link, kNotFound, request.id());
    const int32_t days = link.role->isRich ? 30 : 1, vip = link.role->isRich ? 6 : 0;
    const auto ways = SpecialRingMgr::Ways(def->m_unlock);
    // Way::IsMet would ask the client's own records, so the role's days and VIP level are compared
    // here. Gold is left out, since it has to be paid.
    bool isOpen = std::ranges::any_of(ways, [&](const Way& way) {
        return way.kind == Way::Free || (way.kind == Way::Days && days >= way.value) ||
               (way.kind == Way::Vip && vip >= way.value);
    });
    for (const Way& way : ways) {
        // Once the ring is open no further way is charged, so gold is taken at most once and never
        // when another way was met.
        if (!isOpen && way.kind == Way::Gold) isOpen = Pay(link, Currency_Type::Shoe_Type, way.value);
    }
    Answer<gs2c_special_ring_activate>(link, isOpen ? kDone : kNotYet, request.id());
}

void LevelUp(PracticeLink& link, const c2gs_special_ring_level_up& request) {
    enum : int32_t { kDone, kNotFound, kHighest, kTooFew };
    const SpecialRingDef* def = SpecialRingDefManager::instance().GetDataByID(request.id());
    if (!link.role) return;
    const int32_t level = RingsOf(*link.role).levels[request.id()];
    const SpecialRingMgr::Ring ring{def, level};
    // SkillAt reads the ring's definition, so an unknown id must be sorted out before it is
    // called.
    const SkillDef* skill = def && level > 0 ? ring.SkillAt(level) : nullptr;
    // Pay stands last because it takes the goods. An empty price marks the highest level and must
    // not pass as a free step.
    const bool isPaid = skill && !skill->m_level_up.empty() && Pay(link, SpecialRingMgr::CostOf(skill->m_level_up));
    Answer<gs2c_special_ring_level_up>(link,
                                       isPaid                      ? kDone
                                       : !skill                    ? kNotFound
                                       : skill->m_level_up.empty() ? kHighest
                                                                   : kTooFew,
                                       request.id());
}

AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    for (const auto& [id, level] : RingsOf(role).levels) {
        // Sleeping rings and ids without a definition give nothing.
        const SpecialRingDef* def = level > 0 ? SpecialRingDefManager::instance().GetDataByID(id) : nullptr;
        for (const auto& [type, value] : def ? AttributesOf(*def, role.career) : AttributeValues()) sum[type] += value;
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeGoods kEssence{{50040006, 99}};
const PracticeAnswers kRings{
    {GameCode::cmd_c2gs_special_ring_infos, TellAll},
    {GameCode::cmd_c2gs_special_ring_activate, Activate},
    {GameCode::cmd_c2gs_special_ring_level_up, LevelUp},
};
}  // namespace

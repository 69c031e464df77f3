/*
 * Plays the server's part for costumes. A role's state holds one costume id for each suit owned, a
 * level and experience for each kind, and one store of essence; what is worn is kept apart, in the
 * role's looks. Breaking up costumes gives essence, and levelling turns it into a kind's
 * experience. Star, wearing and level requests are answered with the full state as it then stands,
 * and WorthOf reckons the attributes from stars and levels.
 */
#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "features/fashion/shi_zhuang_manager.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/common.pb.h"
#include "proto/fashion.pb.h"
#include "support/practice_server.h"
#include "units/looks_practice.h"

using namespace ProtoNetWorkMessage;

// Of the rich role's one is finished, a weapon lacks material for its next star, and another is ready to be his.
namespace {
struct PracticeCostumes {
    std::map<int32_t, int32_t> stars;   // by suit: the costume at its star
    std::map<int32_t, int32_t> levels;  // by kind
    std::map<int32_t, int32_t> exp;     // likewise
    int32_t essence = 0;
    bool isNew = true;
};
PracticeCostumes& CostumesOf(PracticeRole& role) {
    constexpr int32_t kFirstLevel = 1, kKinds = 3;
    PracticeCostumes& costumes = role.Of<PracticeCostumes>();
    // Adds the levels 101, 201 and 301 where a kind has none and leaves a level already reached
    // alone, so it can run on each access.
    for (int32_t kind = 1; kind <= kKinds; ++kind) costumes.levels.try_emplace(kind, kind * 100 + kFirstLevel);
    return costumes;
}
const FashionableDef* Find(int32_t id) { return FashionableDefManager::instance().GetDataByID(id); }

// Gives a reference into the role's looks, through which StarUp and Wear write. Kinds other than
// weapon and ring share the clothes' place.
int32_t& WornPlace(PracticeRole& role, int32_t kind) {
    PracticeLooks& looks = role.Of<PracticeLooks>();
    switch (static_cast<ShiZhuang_Type>(kind)) {
        case ShiZhuang_Type::Weapon: return looks.costumeWeapon;
        case ShiZhuang_Type::Ring: return looks.costumeRing;
        default: return looks.costume;
    }
}

void Begin(PracticeLink& link) {
    constexpr int32_t kClothes = 1000, kWeapons = 2000, kFullStar = 3, kEssence = 60;
    PracticeRole& role = *link.role;
    PracticeCostumes& costumes = CostumesOf(role);
    // The flag is cleared for a role that isn't rich, too, so the question is settled at the first
    // welcome.
    if (!std::exchange(costumes.isNew, false) || !role.isRich) return;
    // With career 1 and sex 1 the suit is 1111 and its finished costume 11113; the weapon's suit
    // is 2101 and its costume at the first star 21011.
    const int32_t suit = kClothes + role.career * 100 + role.sex * 10 + 1, weapon = kWeapons + role.career * 100 + 1;
    costumes.stars = {{suit, suit * 10 + kFullStar}, {weapon, weapon * 10 + 1}};
    costumes.essence = kEssence;
    costumes.levels[static_cast<int32_t>(ShiZhuang_Type::Weapon)] = 206;  // the highest
}

void TellEssence(PracticeLink& link) {
    gs2c_fashion_jinghua message;
    message.set_num(CostumesOf(*link.role).essence);
    link.Send(message);
}
void TellAll(PracticeLink& link) {
    PracticeCostumes& costumes = CostumesOf(*link.role);
    gs2c_all_fashion_info message;
    for (const auto& [kind, id] : costumes.levels) {
        const Fashion_levelDef* def = Fashion_levelDefManager::instance().GetDataByID(id);
        // An id without a table row is left out of the message but stays in the role's state.
        if (!def) continue;
        fashion_level_info& level = *message.add_infos();
        level.set_id(id);
        level.set_level(def->m_level);
        // Indexing adds a zero for a kind that has gained nothing yet.
        level.set_exp(costumes.exp[kind]);
        level.set_type(kind);
    }
    for (const auto& [suit, id] : costumes.stars) {
        const FashionableDef* def = Find(id);
        if (!def) continue;
        fashion_star_info& costume = *message.add_mfashions();
        costume.set_id(id);
        // Worn is told by comparing ids, so the looks must hold the id of the present star and not
        // just of the suit.
        costume.set_isequip(WornPlace(*link.role, def->m_type) == id);
    }
    link.Send(message);
}

// The next star, or the first.
void StarUp(PracticeLink& link, const c2gs_fashion_starup& request) {
    const FashionableDef* def = Find(request.id());
    if (!link.role || !def) return;
    PracticeCostumes& costumes = CostumesOf(*link.role);
    const auto owned = costumes.stars.find(def->m_suit_id);
    const Fashion_activeateDef* first = Fashion_activeateDefManager::instance().GetDataByID(def->m_id);
    // A suit not owned yet starts with the costume asked for, if that has an activation row. An
    // owned one moves on only if the request names the star held now, so a repeated request with
    // the old id takes nothing. PayItems stands last in both conditions, because it takes the
    // material and no later test may fail.
    if (owned == costumes.stars.end()) {
        if (first && PayItems(link, first->m_consumeID, first->m_consumeNum))
            costumes.stars[def->m_suit_id] = def->m_id;
    } else if (owned->second == def->m_id && def->m_next_id != 0 &&
               PayItems(link, def->m_consumeID, def->m_consumeNum)) {
        int32_t& worn = WornPlace(*link.role, def->m_type);
        // A worn costume takes its new id along into the looks; otherwise TellAll would report it
        // as not worn after the star.
        if (worn == def->m_id) worn = def->m_next_id;
        owned->second = def->m_next_id;
    }
    // Sent even when nothing was changed, so that the client sees how things stand.
    TellAll(link);
    TellFight(link);
}

void Wear(PracticeLink& link, const c2gs_fashion_equip& request) {
    const FashionableDef* def = Find(request.id());
    if (!link.role || !def) return;
    const std::map<int32_t, int32_t>& owned = CostumesOf(*link.role).stars;
    const auto costume = owned.find(def->m_suit_id);
    int32_t& worn = WornPlace(*link.role, def->m_type);
    // Only the very costume that is worn can be taken off, so a request for another one of its
    // kind leaves the look alone. Putting on needs the costume at the star held now: an earlier or
    // later star of the same suit is ignored.
    if (request.isequip() == 0 && worn == def->m_id) worn = 0;
    if (request.isequip() == 1 && costume != owned.end() && costume->second == def->m_id) worn = def->m_id;
    TellAll(link);
}

// All essence goes in, as far as there are levels.
void LevelUp(PracticeLink& link, const c2gs_fashion_levelup& request) {
    if (!link.role) return;
    PracticeCostumes& costumes = CostumesOf(*link.role);
    const auto level = costumes.levels.find(request.type());
    // An unknown kind leaves before the essence is touched.
    if (level == costumes.levels.end()) return;
    int32_t& exp = costumes.exp[request.type()];
    exp += std::exchange(costumes.essence, 0);
    const Fashion_levelDef* def = Fashion_levelDefManager::instance().GetDataByID(level->second);
    // Pays level by level: 250 experience with levels that cost 100 and 120 goes up twice and
    // leaves 30 towards the next. The last level has no next id and is never charged.
    while (def && def->m_next_id != 0 && exp >= def->m_exp) {
        exp -= def->m_exp;
        level->second = def->m_next_id;
        def = Fashion_levelDefManager::instance().GetDataByID(level->second);
    }
    // At the last level the rest goes back into the store, which was emptied above, so the
    // assignment overwrites nothing. Essence put into a kind that is already at its highest is
    // thus returned.
    if (def && def->m_next_id == 0) costumes.essence = std::exchange(exp, 0);
    TellEssence(link);
    TellAll(link);
    TellFight(link);
}

void Decompose(PracticeLink& link, const c2gs_fashion_decompose& request) {
    if (!link.role) return;
    PracticeCostumes& costumes = CostumesOf(*link.role);
    for (const int32_t slot : request.index()) {
        const auto stack = BagSlots(*link.role).find(slot);
        const ItemDef* def = stack == BagSlots(*link.role).end()
                                 ? nullptr
                                 : ItemDefManager::instance().GetDataByID(stack->second.item_id());
        // Empty places, unknown items and whatever isn't a costume are passed over one by one, and
        // the other pieces are still broken up.
        if (!def || def->m_type != static_cast<int32_t>(ITEM_TYPE::FASHION_ITEM)) continue;
        // Reckoned before the piece is removed, since the stack may not outlive that. The essence
        // counts the whole stack: three pieces worth 10 each give 30.
        costumes.essence += def->m_param1 * stack->second.count();
        RemovePiece(link, int64_t{stack->second.id()});
    }
    TellEssence(link);
    gs2c_fashion_decompose reply;
    reply.set_ret_code(0);
    link.Send(reply);
}

// Each kind's costumes, and some more by its level.
AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    PracticeCostumes& costumes = CostumesOf(role);
    for (const auto& [suit, id] : costumes.stars) {
        const FashionableDef* def = Find(id);
        // The level comes from the costume's own kind. If the costume or the level has no table
        // row, that costume adds nothing to the sum.
        const Fashion_levelDef* level =
            def ? Fashion_levelDefManager::instance().GetDataByID(costumes.levels[def->m_type]) : nullptr;
        if (!level) continue;
        // The level's extra is in ten-thousandths on top of the full value: 300 with an extra of
        // 500 becomes 315. Fractions are dropped for each value before adding, not once for the
        // sum.
        for (const auto& [type, value] : AttributesOf(*def))
            sum[type] += static_cast<int32_t>(int64_t{value} * (10000 + level->m_attribute_add) / 10000);
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeWelcome kBefore{-2, &Begin};                 // its look shows them
const PracticeGoods kSilk{{49100011, 6}, {49100012, 12}};  // for a finished costume, and for one that is ready
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_all_fashion_info,
     [](PracticeLink& link, const c2gs_all_fashion_info&) {
         if (!link.role) return;
         TellEssence(link);
         TellAll(link);
     }},
    {GameCode::cmd_c2gs_fashion_starup, StarUp},
    {GameCode::cmd_c2gs_fashion_equip, Wear},
    {GameCode::cmd_c2gs_fashion_levelup, LevelUp},
    {GameCode::cmd_c2gs_fashion_decompose, Decompose},
};
}  // namespace

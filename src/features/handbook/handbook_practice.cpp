/*
 * Plays the server's side of the equipment suits for practice. Collect adds the items now worn to
 * a set that only grows, InfoOf derives each suit's state from that set and the active ones, and
 * TellAll sends the result. This happens when the client asks and also from the regular Look, if
 * something new was found. Active suits count towards the role's strength through WorthOf.
 */
#include <set>

#include "config/item_tables.h"
#include "features/handbook/equip_handbook_data.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/common.pb.h"
#include "proto/equip_suit.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Whatever the role has once worn counts for its suits. Of the rich one's the first is active, the second ready.
namespace {
struct PracticeSuits {
    std::set<int32_t> collected, active;  // items, suits
    float sinceLook = 0;
    bool isNew = true;
};

// The pointers lead into the table itself. Only suits for the role's own career and sex are
// considered.
std::vector<const EquipCollectionDef*> SuitsOf(const PracticeRole& role) {
    std::vector<const EquipCollectionDef*> suits;
    for (const EquipCollectionDef& def : EquipCollectionDefManager::instance().data()) {
        if (def.m_usecareer == role.career && def.m_usesex == role.sex) suits.push_back(&def);
    }
    return suits;
}

// Whether there was something new.
bool Collect(PracticeLink& link) {
    PracticeRole& role = *link.role;
    PracticeSuits& suits = role.Of<PracticeSuits>();
    gs2c_player_property worn;
    ListWorn(link, worn);
    std::set<int32_t> known;
    for (const item_info& item : worn.equips()) known.insert(item.item_id());
    // Nothing is ever taken out of the set, so comparing its size before and after is enough to
    // notice a new piece.
    const std::size_t before = suits.collected.size();
    int32_t number = 0;
    for (const EquipCollectionDef* suit : SuitsOf(role)) {
        // The number only rises for a rich role on its first call. Its first suit gets number 1
        // and is made active with all pieces, the second gets 2 and has only the pieces, which
        // leaves it ready. From the third on, only worn items count.
        const bool isGiven = suits.isNew && role.isRich && ++number <= 2;
        if (isGiven && number == 1) suits.active.insert(suit->m_id);
        for (const int32_t piece : TableHelper::GetIntArray(suit->m_content)) {
            if (isGiven || known.contains(piece)) suits.collected.insert(piece);
        }
    }
    // Cleared after the loop, because the loop still reads it for each suit.
    suits.isNew = false;
    return suits.collected.size() != before;
}

equip_suit_infos InfoOf(PracticeRole& role, const EquipCollectionDef& def) {
    const PracticeSuits& suits = role.Of<PracticeSuits>();
    equip_suit_infos info;
    info.set_id(def.m_id);
    int32_t count = 0;
    for (const int32_t id : TableHelper::GetIntArray(def.m_content)) {
        suit_equip_info& piece = *info.add_data();
        piece.set_id(id);
        piece.set_have_select(suits.collected.contains(id));
        count += piece.have_select();
    }
    // Being active is tested first, since an active suit normally has all its pieces too and would
    // otherwise be reported as ready again.
    const auto state = suits.active.contains(def.m_id) ? EquipSuitState::HaveActivate
                       : count >= def.m_totalnum       ? EquipSuitState::CanActivate
                                                       : EquipSuitState::Select;
    info.set_state(static_cast<int32_t>(state));
    return info;
}

void TellAll(PracticeLink& link) {
    gs2c_equip_suit_infos reply;
    for (const EquipCollectionDef* suit : SuitsOf(*link.role)) *reply.add_data() = InfoOf(*link.role, *suit);
    link.Send(reply);
}

void Activate(PracticeLink& link, const c2gs_equip_suit_activate& request) {
    const EquipCollectionDef* suit = EquipCollectionDefManager::instance().GetDataByID(request.id());
    if (!link.role || !suit) return;
    gs2c_equip_suit_activate reply;
    // The state is worked out anew from the server's own data, so an incomplete or already active
    // suit is refused with 0. The client then asks for the whole list again.
    const bool isReady = InfoOf(*link.role, *suit).state() == static_cast<int32_t>(EquipSuitState::CanActivate);
    if (isReady) {
        // Must precede the second InfoOf, so that the answer already shows the suit as active.
        link.role->Of<PracticeSuits>().active.insert(suit->m_id);
        *reply.mutable_data() = InfoOf(*link.role, *suit);
    }
    reply.set_ret_code(isReady ? 1 : 0);
    link.Send(reply);
    if (isReady) TellFight(link);
}

void Look(PracticeLink& link, float seconds) {
    constexpr float kEvery = 2;
    float& since = link.role->Of<PracticeSuits>().sinceLook;
    // Time adds up until two seconds are reached: with steps of 0.5 the fourth call goes on.
    // Looking at the worn items needs a role on the link.
    if ((since += seconds) < kEvery) return;
    since = 0;
    if (Collect(link)) TellAll(link);
}

AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    for (const int32_t id : role.Of<PracticeSuits>().active) {
        const EquipCollectionDef* def = EquipCollectionDefManager::instance().GetDataByID(id);
        if (!def) continue;
        // A suit with nothing but its def is enough, as Bonus reads only that. The values are
        // returned by value and so outlive the temporary suit.
        for (const auto& [type, value] : EquipSuit{def}.Bonus()) sum[type] += value;
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeTick kTick{&Look};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_equip_suit_infos,
     [](PracticeLink& link, const c2gs_equip_suit_infos&) {
         if (!link.role) return;
         // Runs before the answer is built, so that it includes what is worn right now. Whether
         // anything was new does not matter here, because the list is sent in either case.
         Collect(link);
         TellAll(link);
     }},
    {GameCode::cmd_c2gs_equip_suit_activate, Activate},
};
}  // namespace

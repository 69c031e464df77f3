/*
 * Plays the server's part for rebirths, for clearing the PK value and for looking at another
 * player. The table kCharacter ties each message code to its handler, which works on the role of
 * the given link and sends the answer back over the same link. Exchange turns uses into rebirth
 * experience, Rise spends that experience on a level, and kWorth turns the level into attributes.
 * The handlers send nothing while the link has no role.
 */
#include "config/gem_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/ranking/ranking_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/equip_ments.h"
#include "items/items_practice.h"
#include "items/values_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/ranking.pb.h"
#include "proto/rebirth.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// Rebirths, evil deeds, and looks at other players.
namespace {
constexpr int32_t kMost = 10;  // exchanges

// Carries the new total, not the difference, so callers change the role first and then pass the
// result.
void TellProperty(PracticeLink& link, Property_Type type, int64_t value) {
    gs2c_player_single_property change;
    change.set_type(static_cast<int32_t>(type));
    change.set_value(value);
    link.Send(change);
}

void TellExchanges(PracticeLink& link, const c2gs_zs_info&) {
    if (!link.role) return;
    const PracticeRebirth& rebirth = RebirthOf(*link.role);
    gs2c_zs_info reply;
    reply.set_cur_lv_times(rebirth.atLevel);
    reply.set_total_times(rebirth.total);
    link.Send(reply);
}

void Exchange(PracticeLink& link, const c2gs_zs_exchange&) {
    if (!link.role) return;
    PracticeRebirth& rebirth = RebirthOf(*link.role);
    // The key joins the role's level with the number of the coming exchange. At level 80 with 2
    // exchanges done it is 100000 + 8000 + 3 = 108003.
    const auto* row =
        ZhuanshengExpDefManager::instance().GetDataByID(100000 + link.role->level * 100 + rebirth.atLevel + 1);
    gs2c_zs_exchange reply;
    // A missing row is tested first and gives 3; the limit of kMost counts all exchanges, not
    // those at one level, and gives 2. Code 0 thus guarantees that row is not null below.
    reply.set_ret_code(!row ? 3 : rebirth.total >= kMost ? 2 : 0);
    if (reply.ret_code() == 0) {
        ++rebirth.atLevel;
        ++rebirth.total;
        rebirth.experience += row->m_getXiuwei;
        TellProperty(link, Property_Type::ZSExp, rebirth.experience);
    }
    link.Send(reply);
}

void Rise(PracticeLink& link, const c2gs_zs_level_up&) {
    if (!link.role) return;
    PracticeRebirth& rebirth = RebirthOf(*link.role);
    const auto* next = ZhuanshengAttDefManager::instance().GetDataByID(rebirth.level + 1);
    gs2c_zs_level_up reply;
    // No further row means that the highest level is reached, code 2; too little experience gives
    // 1. Only code 0 changes the role.
    reply.set_ret_code(!next ? 2 : rebirth.experience < next->m_useZSExp ? 1 : 0);
    if (reply.ret_code() == 0) {
        // What is left over is kept: 1500 with a price of 1200 leaves 300.
        rebirth.experience -= next->m_useZSExp;
        TellProperty(link, Property_Type::ZSLevel, ++rebirth.level);
        TellProperty(link, Property_Type::ZSExp, rebirth.experience);
        // Must come after the level has been raised, since kWorth reads the level from the role.
        TellFight(link);
    }
    link.Send(reply);
}

const PracticeWorth kWorth{[](PracticeRole& role) {
    AttributeValues values;
    const auto* def = ZhuanshengAttDefManager::instance().GetDataByID(RebirthOf(role).level);
    // Each pair is an attribute type and an amount, and amounts of the same type add up. Entries
    // of another length are skipped, and a level without a row is worth nothing.
    for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(def ? def->m_prop : "")) {
        if (pair.size() == 2) values[static_cast<Attribute_Type>(pair[0])] += pair[1];
    }
    return values;
}};

// A guest wears what one sees, and some more of its level.
void Look(PracticeLink& link, const c2gs_rank_look& request) {
    auto look = link.role ? PracticeTravel::Look(request.player_id()) : std::nullopt;
    // Asked only when PracticeTravel knows no such player. If neither does, no answer is sent.
    if (!look && link.role) look = LookAtStranger(request.player_id());
    if (!look) return;
    role_attr& attr = *look->mutable_attr();
    // Both ids must be read before the list is cleared below. The look has to bring at least two
    // pieces, the clothes first and the weapon second.
    const int32_t coat = look->equips(0).item_id(), weapon = look->equips(1).item_id();
    look->clear_equips();
    const auto wear = [&](EquipPart part, int32_t itemId) {
        // An id without a row in the item table leaves that place empty.
        if (!ItemDefManager::instance().GetDataByID(itemId)) return;
        item_info& piece = *look->add_equips() = NewPracticeItem(link, itemId);
        piece.set_index(static_cast<int32_t>(part));
        // Gives a fixed level from 0 to 8 for each id, so the same guest looks the same every
        // time: 10042430 gives 5.
        piece.set_strong_level(itemId % 9);
    };
    wear(EquipPart::Clothe, coat);
    wear(EquipPart::Weapon, weapon);
    wear(EquipPart::Head, 10042430);
    wear(EquipPart::Belt, 10052440);
    wear(EquipPart::Boot, 10062440);
    wear(EquipPart::LeftBracelet, 10082301);
    // Career 2 at level 45 reads row 2045. Without such a row the attributes stay as they came.
    const auto* def = PlayerPropertyDefManager::instance().GetDataByID(attr.career() * 1000 + look->level());
    if (def) {
        attr.set_hp(def->m_hp);
        attr.set_mp(def->m_mp);
        attr.set_phy_attack_bottom(def->m_phy_attack_bottom);
        attr.set_phy_attack_top(def->m_phy_attack_top);
        attr.set_magic_attack_bottom(def->m_magic_attack_bottom);
        attr.set_magic_attack_top(def->m_magic_attack_top);
        attr.set_dow_attack_bottom(def->m_dow_attack_bottom);
        attr.set_dow_attack_top(def->m_dow_attack_top);
        attr.set_phy_defence(def->m_phy_defence);
        attr.set_magic_defence(def->m_magic_defence);
        attr.set_speed(def->m_speed);
        attr.set_hit(def->m_hit);
        attr.set_dodge(def->m_dodge);
    }
    look->set_medal(1001 + attr.career() * 100);
    for (int32_t type = 1; type <= 3; ++type) {
        cimelia_info& treasure = *look->add_cimelia_list();
        treasure.set_type(type);
        // Built from type and career: type 3 for career 2 gives 3000 + 100 + 25 = 3125.
        treasure.set_id(type * 1000 + (attr.career() - 1) * 100 + 25);
    }
    link.Send(*look);
}

const PracticeAnswers kCharacter{
    {GameCode::cmd_c2gs_zs_info, TellExchanges},
    {GameCode::cmd_c2gs_zs_exchange, Exchange},
    {GameCode::cmd_c2gs_zs_level_up, Rise},
    {GameCode::cmd_c2gs_rank_look, Look},
    {GameCode::cmd_c2gs_reduce_pk_value,
     [](PracticeLink& link, const c2gs_reduce_pk_value&) {
         if (!link.role) return;
         // The new value goes out before the reply, so it is already known when the reply is
         // handled.
         TellProperty(link, Property_Type::Pk, 0);
         link.Send(gs2c_reduce_pk_value());
     }},
};
}  // namespace

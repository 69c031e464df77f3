/*
 * Plays the server's part for the practice role as a fighter: it works out his values from the row
 * of his level and what he wears, and sends them in the messages a client expects. FighterOf is
 * the centre, keeping the computed values with his life and mana and renewing them when the level
 * no longer matches. TellFight forces that renewal after a change, and GiveExperience goes through
 * it when a level is gained. Potions, welcomes and listeners for deeds are registered by static
 * objects.
 */
#include "player/player_practice.h"

#include "combat/skills_practice.h"
#include "config/item_tables.h"
#include "config/skill_tables.h"
#include "features/recharge/recharge_practice.h"
#include "items/attribute_lines.h"
#include "items/items_practice.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "support/practice_server.h"
#include "units/looks_practice.h"
#include "units/title_practice.h"

using namespace ProtoNetWorkMessage;

// A role as it starts out: the values of its level.
namespace {
constexpr int32_t kSalve = 230201;  // eases the arrival and is gone when the map stands

// Holds what is left towards the next level, not a lifetime sum: GiveExperience takes off the cost
// of each level gained.
struct PracticeExperience {
    int64_t value = 0;
};

// All that strengthens him; his greatest life, for which not every message has a field, comes back. What everybody is
// born with of the rarer values weighs nothing.
template <class Message>
int32_t SetAttributes(Message& message, const PlayerPropertyDef& def, PracticeRole& role) {
    using enum Attribute_Type;
    // Begins with what the worn things give; the row of the level is added on top, so both count
    // for the fighting power.
    AttributeValues all = WornAttributes(role);
    for (const auto& [type, value] : {std::pair{Min_PhyAttack, def.m_phy_attack_bottom},
                                      {Max_PhyAttack, def.m_phy_attack_top},
                                      {Min_MagAttack, def.m_magic_attack_bottom},
                                      {Max_MagAttack, def.m_magic_attack_top},
                                      {Min_TasAttack, def.m_dow_attack_bottom},
                                      {Max_TasAttack, def.m_dow_attack_top},
                                      {Phy_Defen, def.m_phy_defence},
                                      {Mag_Defen, def.m_magic_defence},
                                      {Max_HP, def.m_hp}})
        all[type] += value;
    message.set_phy_attack_bottom(all[Min_PhyAttack]);
    message.set_phy_attack_top(all[Max_PhyAttack]);
    message.set_magic_attack_bottom(all[Min_MagAttack]);
    message.set_magic_attack_top(all[Max_MagAttack]);
    message.set_dow_attack_bottom(all[Min_TasAttack]);
    message.set_dow_attack_top(all[Max_TasAttack]);
    message.set_phy_defence(all[Phy_Defen]);
    message.set_magic_defence(all[Mag_Defen]);
    // The row's share of these rarer values is added in the message alone and not in all. With 10
    // in the row and 5 from equipment the client gets 15, while PowerOf sees 5.
    message.set_hit(def.m_hit + all[Hit_Rate]);
    message.set_dodge(def.m_dodge + all[Lose_Rata]);
    message.set_crit(def.m_critrate + all[CRI]);
    message.set_crit_damage(def.m_critdamage + all[CriticalHit]);
    message.set_attack_speed(def.m_attack_speed);
    message.set_fight(AttributeLines::PowerOf(all, role.career));
    return all[Max_HP];
}

// On the client this arrives at OnOwnChange, which takes the value as the new total and not as a
// difference.
void Tell(PracticeLink& link, Property_Type property, int64_t value) {
    gs2c_player_single_property message;
    message.set_type(static_cast<int32_t>(property));
    message.set_value(value);
    link.Send(message);
}

// Rows are found by career * 1000 + level, so career 2 at level 35 reads row 2035. Without a row
// nothing is sent.
void TellLook(PracticeLink& link) {
    PracticeRole& role = *link.role;
    const PlayerPropertyDef* def = PlayerPropertyDefManager::instance().GetDataByID(role.career * 1000 + role.level);
    if (!def) return;
    gs2c_player_property property;
    property.set_player_id(role.id);
    property.set_name(role.name);
    property.set_level(role.level);
    property.set_career(role.career);
    property.set_sex(role.sex);
    property.set_speed(def->m_speed);
    ListWorn(link, property);
    // Asked through FighterOf so that stale values are renewed first; read directly, life could
    // still be the -1 that stands for unhurt.
    const PracticeFighter& fighter = FighterOf(role);
    property.set_hp(fighter.hp);
    property.set_hp_total(fighter.mostHp);
    property.set_mp(fighter.mp);
    property.set_mp_total(fighter.mostMp);
    for (const auto& [id, left] : fighter.buffs) {
        const BuffDef* buff = BuffDefManager::instance().GetDataByID(id);
        player_buff_info& told = *property.add_buffs();
        told.set_buff_id(id);
        // The fighter keeps seconds and the message wants milliseconds, so 2.5 becomes 2500. The
        // total comes from the buff's row in milliseconds already, or is 0 when there is no such
        // row.
        told.set_duration(ToInt(left * 1000));
        told.set_total_time(buff ? buff->m_duration : 0);
    }
    property.set_pk_state(1);
    property.set_title(role.Of<PracticeTitle>().worn);
    property.set_vip_level(VipLevelOf(role));
    property.set_total_gold(PaidBy(role));
    ListSkills(role, property);
    property.set_zs_level(RebirthOf(role).level);
    property.set_zs_exp(RebirthOf(role).experience);
    if (role.isRich) property.set_login_days(30);
    const auto& looks = role.Of<PracticeLooks>();
    property.set_wing(looks.wing);
    property.set_wing_value(looks.wingProgress);
    property.set_wing_view_id(looks.wingView);
    property.set_medal_id(looks.medal);
    property.set_fashion_equip_id(looks.costume);
    property.set_fashion_weapon_id(looks.costumeWeapon);
    property.set_fashion_ring_id(looks.costumeRing);
    const auto& standing = role.Of<PracticeStanding>();
    property.set_camp_id(standing.camp);
    property.set_sublimation(standing.sublimation);
    property.set_military_rank(standing.rank);
    property.set_feats(standing.feats);
    property.set_league_id(standing.guild);
    property.set_league_name(standing.guildName);
    property.set_exp(role.Of<PracticeExperience>().value);
    ListMoney(role, property);
    // The returned greatest life is not needed here, since hp_total has been set from the fighter
    // above.
    SetAttributes(property, *def, role);
    link.Send(property);
}

// The salve is sent for 10000 milliseconds, but EndSalve can take it away earlier. It is not
// entered in the fighter's buffs, so TellLook does not list it.
void TellRole(PracticeLink& link) {
    TellFight(link);

    gs2c_buffer_attach salve;
    salve.set_buff_id(kSalve);
    salve.set_duration(10000);
    salve.set_total_time(10000);
    link.Send(salve);
}

// Potions that heal, and what strengthens for a while.
bool Strengthens(const ItemDef& def) {
    return def.m_detailtype == ITEM_DETAIL_TYPE::Buff && def.m_usetype == static_cast<int32_t>(ITEM_USE_TYPE::Buff);
}
bool IsPotion(const ItemDef& def) { return def.m_type == static_cast<int32_t>(ITEM_TYPE::DRUG_ITEM); }
// The id decides what is healed: 50010000 gives life, 50010001 to 50020000 give mana, and from
// 50020001 on both. StrengthenRole ignores a parameter that names no buff, so a plain potion just
// heals.
const PracticeUse kPotions{&IsPotion, [](PracticeLink& link, const PracticeUse::Used& used) {
                               constexpr int32_t kForMana = 50010001, kForBoth = 50020001;  // and all after them
                               const int32_t id = used.def.m_id;
                               HealRole(link, id < kForMana || id >= kForBoth, id >= kForMana);
                               StrengthenRole(link, used.def.m_param1);
                           }};
// Potions are left out because kPotions strengthens as well; an item must not fit both entries.
const PracticeUse kStrengtheners{
    [](const ItemDef& def) { return !IsPotion(def) && Strengthens(def); },
    [](PracticeLink& link, const PracticeUse::Used& used) { StrengthenRole(link, used.def.m_param1); }};

// The -1 makes the next FighterOf compute anew and fill both up to their maximum.
void Rest(PracticeLink& link) {
    auto& fighter = link.role->Of<PracticeFighter>();
    fighter.hp = fighter.mp = -1;
}

const PracticeWelcome kRested{-2, Rest}, kLook{-1, TellLook, true}, kWelcome{0, TellRole};
}  // namespace

// One gift can bring several levels. If levels 1 and 2 cost 100 and 200, a role of level 1 with 50
// that gets 280 has 330, then 230 at level 2, then 30 at level 3. A missing row or a cost of 0
// ends the climb, and what is left stays with the role; without the test for 0 such a level would
// be passed for nothing.
void GiveExperience(PracticeLink& link, int64_t amount) {
    PracticeRole& role = *link.role;
    int64_t& owned = role.Of<PracticeExperience>().value;
    owned += amount;
    const int32_t before = role.level;
    for (const PlayerExpDef* def;
         (def = PlayerExpDefManager::instance().GetDataByID(role.level)) && def->m_exp > 0 && owned >= def->m_exp;) {
        owned -= def->m_exp;
        ++role.level;
    }
    // Rest comes before TellFight, so the new level starts with full life and mana and those are
    // what the client is told. Saving is asked for here just when a level was gained.
    if (role.level != before) {
        Tell(link, Property_Type::Level, role.level);
        Rest(link);
        TellFight(link);
        link.server.Save();
    }
    // Sent last and in every case, as the remainder after the levels have been paid.
    Tell(link, Property_Type::Exp, owned);
}

// The message serves as a container for the result and is not sent. Without a row for the level
// the power is 0.
int32_t FightingPowerOf(PracticeRole& role) {
    const PlayerPropertyDef* def = PlayerPropertyDefManager::instance().GetDataByID(role.career * 1000 + role.level);
    gs2c_player_fight_property values;
    if (def) SetAttributes(values, *def, role);
    return values.fight();
}

void TellFight(PracticeLink& link) {
    PracticeRole& role = *link.role;
    const PlayerPropertyDef* def = PlayerPropertyDefManager::instance().GetDataByID(role.career * 1000 + role.level);
    if (!def) return;
    // Other clothes do not change the level, so FighterOf would take its stored values for
    // current. The 0 makes them stale.
    role.Of<PracticeFighter>().level = 0;
    gs2c_player_fight_property fight;
    SetAttributes(fight, *def, role);
    link.Send(fight);
    const PracticeFighter& fighter = FighterOf(role);
    // The maximums go out before life and mana, so the client does not get a life above the
    // maximum it knows.
    Tell(link, Property_Type::HpMax, fighter.mostHp);
    Tell(link, Property_Type::MpMax, fighter.mostMp);
    TellLife(link);
}

PracticeRebirth& RebirthOf(PracticeRole& role) {
    auto& rebirth = role.Of<PracticeRebirth>();
    // The exchange lets the starting level be set once, on the first request; later requests leave
    // a level that has been earned alone.
    if (std::exchange(rebirth.isNew, false)) rebirth.level = role.isRich ? 1 : 0;
    return rebirth;
}

PracticeFighter& FighterOf(PracticeRole& role) {
    auto& fighter = role.Of<PracticeFighter>();
    // The stored values hold while the level matches and neither life nor mana is -1. After a
    // change of equipment the level must be reset, as TellFight does.
    if (fighter.level == role.level && fighter.hp >= 0 && fighter.mp >= 0) return fighter;
    const PlayerPropertyDef* def = PlayerPropertyDefManager::instance().GetDataByID(role.career * 1000 + role.level);
    // Without a row the fighter comes back as he was, so his life may still be -1.
    if (!def) return fighter;
    fighter.level = role.level;
    gs2c_player_fight_property values;
    const int32_t mostHp = SetAttributes(values, *def, role);
    const int32_t bottoms[] = {values.phy_attack_bottom(), values.magic_attack_bottom(), values.dow_attack_bottom()};
    const int32_t tops[] = {values.phy_attack_top(), values.magic_attack_top(), values.dow_attack_top()};
    // Careers 1 to 3 become places 0 to 2: career 2 takes the magic attack. The clamp keeps
    // another number inside the arrays.
    const std::size_t career = static_cast<std::size_t>(std::clamp(role.career, 1, 3) - 1);
    fighter.attackBottom = bottoms[career];
    fighter.attackTop = tops[career];
    fighter.defence = values.phy_defence();
    fighter.fight = values.fight();
    // Who was whole stays so.
    const auto set = [](int32_t& value, int32_t& most, int32_t now) {
        // With 100 of 100 and a new maximum of 120 he gets 120; with 80 of 100 he keeps 80, or
        // drops to 60 if that is the new maximum. A dead role stays at 0. The old maximum is
        // needed for this, so it is replaced afterwards.
        value = value < 0 || value == most ? now : std::min(value, now);
        most = now;
    };
    set(fighter.hp, fighter.mostHp, mostHp);
    set(fighter.mp, fighter.mostMp, def->m_mp);
    return fighter;
}

void TellLife(PracticeLink& link) {
    const PracticeFighter& fighter = FighterOf(*link.role);
    Tell(link, Property_Type::Hp, fighter.hp);
    Tell(link, Property_Type::Mp, fighter.mp);
}

// A dead role is not healed and nothing is sent. The third is of the maximum: with 50 of 100 he
// gets 83, with 80 the sum of 113 is cut to 100.
void HealRole(PracticeLink& link, bool life, bool mana) {
    PracticeFighter& fighter = FighterOf(*link.role);
    if (fighter.hp == 0) return;
    if (life) fighter.hp = std::min(fighter.hp + fighter.mostHp / 3, fighter.mostHp);
    if (mana) fighter.mp = std::min(fighter.mp + fighter.mostMp / 3, fighter.mostMp);
    TellLife(link);
}

void EndSalve(PracticeLink& link) {
    gs2c_buffer_remove salve;
    salve.set_buff_id(kSalve);
    link.Send(salve);
}

// An id without a row is ignored. Using the same buff again sets its time afresh instead of adding
// to it.
void StrengthenRole(PracticeLink& link, int32_t buff) {
    const BuffDef* def = BuffDefManager::instance().GetDataByID(buff);
    if (!def) return;
    gs2c_buffer_attach message;
    message.set_buff_id(buff);
    message.set_duration(def->m_duration);
    message.set_total_time(def->m_duration);
    link.Send(message);
    // The row's milliseconds are kept as seconds, so 5000 becomes 5; TellLook turns them back.
    FighterOf(*link.role).buffs[buff] = static_cast<float>(def->m_duration) / 1000;
}

// PracticeDeed objects are made during static initialisation, in no fixed order between source
// files, so the map is created at first use. It is not deleted, and so stays valid while other
// statics are destroyed at exit.
static std::vector<PracticeDeed::Hear>& Hearers(PracticeDeed::Kind kind) {
    static auto* all = new std::map<PracticeDeed::Kind, std::vector<PracticeDeed::Hear>>;
    return (*all)[kind];
}
PracticeDeed::PracticeDeed(Kind kind, Hear hear) { Hearers(kind).push_back(hear); }
// Hearers are called in the order of their entry, and a kind without any does nothing. A hearer
// must not enter another one for the same kind while this runs, as the list may move in memory
// under the loop.
void PracticeDeed::Tell(Kind kind, PracticeLink& link, int32_t id, int32_t count) {
    for (const Hear hear : Hearers(kind)) hear(link, id, count);
}

/*
 * Answers the client's fight messages as a server would and, tick by tick, carries on what takes
 * time in a fight. A skill goes from UseSkill to Strike and Wound, and a kill goes on to Fall and
 * Drop; monsters answer through Chase, StrikeBack and StrikeRole. Poison and the blows of helpers
 * join the same path at Wound. What must last between messages is kept in the role's
 * PracticeFight, while the units come from PracticeTravel. The helpers use link.role without
 * asking, so a handler that needs it must check it first.
 */
#include "combat/fight_practice.h"

#include "combat/skills_practice.h"
#include "config/map_config.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/exp_ball/exp_ball_practice.h"
#include "features/heroes/heroes_practice.h"
#include "features/tasks/tasks_practice.h"
#include "framework/helpers/table_helper.h"
#include "framework/helpers/vector3_sc_change.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The fight as the server decides it: the role's blows, monsters that strike back, spoils, death and revival.
namespace {
constexpr int32_t kElude = 1, kHit = 2, kStagger = 3, kRecovery = 4, kDead = 5,
                  kCritical = 10;   // what befalls somebody
constexpr int32_t kQuake = 900801;  // throws its victims back
// Kinds of skills: for oneself; a servant; fire on the blade for the next blow.
constexpr int32_t kStrengthens = 2, kSummons = 4, kLights = 29;
constexpr int32_t kSpoils[] = {50000000, 50010001};

struct Later {
    float seconds = 0;
    int64_t id = 0;
};
// One entry for each poisoning, so two on the same monster bite side by side. It names its victim
// by id: a monster that returns gets a new one and is rid of the poison.
struct Poison {
    int64_t id = 0;
    int32_t times = 0, damage = 0;
    float next = 1;
};
struct Spoil {
    gs2c_look_info_item look;
    float seconds = 0;  // until it is gone
};
struct PracticeFight {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    std::vector<Later> bodies;  // are seen for a while
    std::vector<Poison> poisons;
    bool burns = false;  // the next blow
    std::map<int64_t, Spoil> drops;
    // Seconds until Recover may heal again. It goes on falling below zero while the role is
    // unhurt, so the first heal after a wound can come at the next tick.
    float heals = 0;
    int64_t visit = 0;
    int32_t map = 0;
};

// Both ends can come up: 10 to 14 gives 10 + rand % 5. If to lies below from, the divisor is held
// at 1 and from comes back, as a divisor of zero would be undefined.
int32_t Between(int32_t from, int32_t to) { return from + std::rand() % std::max(to - from + 1, 1); }
bool Chance(int32_t percent) { return std::rand() % 100 < percent; }
float OnMap(const Vector3& a, const Vector3& b) { return Distance({a.x, 0, a.z}, {b.x, 0, b.z}); }

void Add(skill_effect& target, int32_t type, int32_t data = 0) {
    role_effect_info& effect = *target.add_effects();
    effect.set_effect_type(type);
    effect.set_data(data);
}

void TellHp(PracticeLink& link, const PracticeUnit& monster) {
    constexpr int32_t kHp = 6;
    gs2c_player_single_property_sync life;
    life.set_player_id(monster.id);
    life.set_type(kHp);
    life.set_value(monster.hp);
    link.Send(life);
}

void Lay(PracticeLink& link, const PracticeUnit& monster, int32_t item) {
    constexpr int64_t kKind = int64_t{6} << 47;
    constexpr float kLies = 60;
    gs2c_look_info_item look;
    look.set_id(kKind | link.server.NewId());
    look.set_item_data_id(item);
    look.add_owner_id(link.role->id);
    int32_t x, y, z;
    Vector3SCChange::C2S(monster.place, x, y, z);
    look.set_x(x);
    look.set_y(y);
    look.set_number(1);
    link.role->Of<PracticeFight>().drops[look.id()] = {look, kLies};
    link.Send(look);
}

// Potions, and what the monster's row holds: its coins, which nobody has to pick up, and "item,count,chance in 1000;…"
// in order, until so many have fallen. What is found for a task alone is counted, and never lies there.
void Drop(PracticeLink& link, const PracticeUnit& monster) {
    constexpr int32_t kTaskGoods = 42;
    // True and false serve as indices 1 and 0: in 40 of 100 kills nothing falls here, in 45 the
    // first of kSpoils, in 15 the second.
    if (Chance(60)) Lay(link, monster, kSpoils[static_cast<std::size_t>(Chance(25))]);
    const MonsterdropDef* row = MonsterdropDefManager::instance().GetDataByID(monster.row);
    if (row) GiveRewards(link, row->m_item);
    int32_t left = row ? ReadInt(row->m_num).value_or(0) : 0;
    for (const auto& spoil : TableHelper::GetListIntArray(row ? row->m_randItems : "")) {
        if (left == 0) return;
        // Ids from 42000000 to 42999999 are the task goods. A chance of 250 lets 0 to 249 through,
        // a quarter of the rolls; an entry that fails does not use up one of those left.
        if (spoil.size() < 3 || spoil[0] / 1'000'000 == kTaskGoods || std::rand() % 1000 >= spoil[2]) continue;
        Lay(link, monster, spoil[0]);
        --left;
    }
}

// Players lie where they fell.
void Fall(PracticeLink& link, PracticeUnit& monster) {
    constexpr float kIsSeen = 3.5f, kForGood = 1e6f;
    if (monster.kind == PracticeUnit::Kind::Player) {
        monster.returns = kForGood;
        return;
    }
    const MonsterPropertyDef& def = *MonsterPropertyDefManager::instance().GetDataByID(monster.row);
    // The wait is at least 4.5 seconds, one more than the body is seen, so the old figure is gone
    // before the monster stands at home again: an interval of 2 becomes 4.5, one of 10 stays.
    monster.returns = std::max(static_cast<float>(def.m_interval), kIsSeen + 1);
    monster.isAngry = false;
    monster.target = monster.place;
    link.role->Of<PracticeFight>().bodies.push_back({kIsSeen, monster.id});
    GiveExperience(link, def.m_exp);
    FillExpBall(link, def.m_exp);
    CountKill(link, monster.row);
    PracticeDeed::Tell(PracticeDeed::Kill, link, monster.row, 1);
    Drop(link, monster);
}

// The monster must be alive, or Fall would reward the same kill twice. The effects go into the
// caller's message, which the caller sends afterwards; the new hp and any spoils go out ahead of
// it. The effect tells the full damage, even past what was left: 45 against 30 hp is told as 45,
// and hp stops at 0.
void Wound(PracticeLink& link, PracticeUnit& monster, int32_t damage, int32_t kind, skill_effect& suffered) {
    suffered.set_targetid(monster.id);
    monster.hp = std::max(monster.hp - damage, 0);
    Add(suffered, kind, damage);
    if (monster.hp > 0) Add(suffered, kStagger);
    if (monster.hp == 0) Add(suffered, kDead);
    TellHp(link, monster);
    if (monster.hp == 0) Fall(link, monster);
}

void Strike(PracticeLink& link, const SkillDef& skill, PracticeUnit& monster, skill_effect& suffered) {
    const PracticeFighter& role = FighterOf(*link.role);
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster.row);
    const int32_t defence = def ? def->m_phy_defence_bottom : 0;
    suffered.set_targetid(monster.id);
    monster.isAngry = true;
    if (Chance(5)) return Add(suffered, kElude);
    const bool isCritical = Chance(12);
    const int32_t share = skill.m_powerPercent != 0 ? skill.m_powerPercent : 100;
    // Asked after the dodge, so a blow that misses keeps the fire; of a skill's many victims only
    // the first one hit burns.
    const bool burns = std::exchange(link.role->Of<PracticeFight>().burns, false);
    const int32_t times = (isCritical ? 2 : 1) * (burns ? 2 : 1);
    // A roll of 110 with a share of 150 is 165, a critical one 330, and 660 with fire as well.
    // Defence comes off after the doubling, and at least 1 is left.
    const int32_t power = Between(role.attackBottom, role.attackTop) * share / 100 * times;
    Wound(link, monster, std::max(power - defence, 1), isCritical ? kCritical : kHit, suffered);
    const BuffDef* after = BuffDefManager::instance().GetDataByID(skill.m_id);
    if (!after || monster.hp == 0) return;
    if (after->m_interval == 0) {
        // Milliseconds become seconds: 3000 holds back its blows for 3. Chase counts this down and
        // still lets it walk.
        monster.strikes = static_cast<float>(after->m_duration) / 1000;  // frozen
    } else {
        // A duration of 5000 with an interval of 1000 makes 5 bites.
        link.role->Of<PracticeFight>().poisons.push_back(
            {monster.id, after->m_duration / after->m_interval, ReadInt(after->m_power).value_or(1)});
    }
}

// The victim is looked up by id at each bite, and a poison whose victim is gone, dead or without a
// row ends at once. Its damage goes straight to Wound, so neither defence nor a dodge lessens it.
void LetPoisonWork(PracticeLink& link, float seconds) {
    auto& poisons = link.role->Of<PracticeFight>().poisons;
    for (Poison& poison : poisons) {
        if ((poison.next -= seconds) > 0) continue;
        poison.next = 1;
        --poison.times;
        auto& units = PracticeTravel::Units(link);
        const auto victim = std::ranges::find(units, poison.id, &PracticeUnit::id);
        const auto* def =
            victim == units.end() ? nullptr : MonsterPropertyDefManager::instance().GetDataByID(victim->row);
        if (!def || victim->IsDead()) {
            poison.times = 0;
            continue;
        }
        gs2c_role_effect outcome;
        outcome.set_time(PracticeServer::Now());
        Wound(link, *victim, poison.damage, kHit, *outcome.add_effectlist());
        link.Send(outcome);
    }
    std::erase_if(poisons, [](const Poison& poison) { return poison.times <= 0; });
}

// What the role guards, and what fights on its side or out of its reach.
bool IsFriend(const PracticeUnit& unit) {
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(unit.row);
    const auto type = static_cast<Monster_Type>(def ? def->m_monster_type : 0);
    return type == Monster_Type::TransmigrateFlage || type == Monster_Type::TowerMonster ||
           type == Monster_Type::TowerDefense;
}

// Mana and practice are settled first, then the skill's type decides: a summons leaves early, help
// for oneself or a mate is answered with one effect, and whatever remains is a blow at foes.
void UseSkill(PracticeLink& link, const c2gs_use_skill& request) {
    constexpr int32_t kByUse = 5;
    const SkillDef* skill = SkillDefManager::instance().GetDataByID(request.skill_id());
    if (!link.role || !skill) return;
    PracticeFighter& role = FighterOf(*link.role);
    if (role.hp == 0) return;
    role.mp = std::max(role.mp - skill->m_mp, 0);
    TellLife(link);
    Practise(link, skill->m_id, kByUse);
    auto& units = PracticeTravel::Units(link);
    const auto aim = std::ranges::find(units, request.targetid(), &PracticeUnit::id);
    const bool isForMate = aim != units.end() && aim->kind == PracticeUnit::Kind::Player && !aim->isAngry;
    if (skill->m_type == kStrengthens && !isForMate) StrengthenRole(link, skill->m_id);  // its buff has the same number
    if (skill->m_type == kLights) link.role->Of<PracticeFight>().burns = true;
    if (skill->m_type == kSummons) return SummonServant(link, skill->m_powerPercent);
    gs2c_skill_effect outcome;
    outcome.set_casterid(link.role->id);
    outcome.set_time(request.time());
    outcome.set_skillid(skill->m_id);
    if (skill->m_type == kStrengthens || skill->m_type == kLights) {
        skill_effect& helped = *outcome.add_effectlist();
        helped.set_targetid(skill->m_type == kStrengthens && isForMate ? aim->id : link.role->id);
        Add(helped, kRecovery);
        return link.Send(outcome);
    }
    const Vector3 self = PracticeTravel::Place(link);
    int32_t left = std::max(skill->m_maxTarget, 1);
    const auto strike = [&](PracticeUnit& unit) {
        --left;
        Strike(link, *skill, unit, *outcome.add_effectlist());
    };
    const auto isFoe = [](const PracticeUnit& unit) {
        const bool isOpponent = unit.kind == PracticeUnit::Kind::Player && unit.isAngry;
        const bool isMonster = unit.kind == PracticeUnit::Kind::Monster && !IsFriend(unit);
        return (isMonster || isOpponent) && !unit.IsDead();
    };
    const bool isAimed = aim != units.end() && isFoe(*aim);
    // The aimed foe goes first so that others can't use up the places. With 3 in all, two are left
    // for those within range of it, taken in the order of units and not by distance; without a foe
    // aimed at, the range is measured from the role.
    if (isAimed) strike(*aim);
    const Vector3 middle = isAimed ? aim->place : self;
    for (PracticeUnit& unit : units) {
        // A range of 0 strikes nobody but the aimed foe, whose id is passed over here lest it be
        // struck twice.
        const bool isNear = skill->m_range > 0 && OnMap(unit.place, middle) <= static_cast<float>(skill->m_range);
        if (left > 0 && isNear && isFoe(unit) && unit.id != request.targetid()) strike(unit);
    }
    if (outcome.effectlist_size() > 0) link.Send(outcome);
}

// Each kind strikes in its own way; the horned king also shakes the ground.
int32_t BlowOf(const MonsterPropertyDef& def) {
    constexpr int32_t kFirst = 900001, kKing = 2107;
    // The last two digits choose the blow: 2102 gives 900001 + 2 * 100 = 900201.
    return def.m_id == kKing && Chance(25) ? kQuake : kFirst + def.m_id % 100 * 100;
}

// Not so far from its home that it would give up, and begin anew.
void ThrowBack(PracticeLink& link, const PracticeUnit& monster) {
    constexpr float kFlies = 3, kNearHome = 12;
    Vector3& self = PracticeTravel::Place(link);
    // Thrown 3 from at most 12, the role ends within 15 of the monster's home, well inside the 22
    // at which Chase gives up.
    if (OnMap(self, monster.home) > kNearHome) return;
    const Vector3 way = self - monster.place;
    // self is a reference, so the place that the next ticks reckon with moves too, not just the
    // figure on the client.
    self = self + Vector3{way.x, 0, way.z}.Normalized() * kFlies;
    gs2c_skill_push_role_list message;
    message.set_castid(monster.id);
    message.set_skill_id(kQuake);
    push_role_info& role = *message.add_affect_roles();
    role.set_id(link.role->id);
    role.set_type(1);
    int32_t x, y, z;
    Vector3SCChange::C2S(self, x, y, z);
    role.set_target_x(x);
    role.set_target_y(y);
    link.Send(message);
}

// A monster's blow. In a crowd they get in each other's way.
void StrikeBack(PracticeLink& link, PracticeUnit& monster, const MonsterPropertyDef& def) {
    constexpr float kEvery = 1.8f, kFindRoom = 2;
    const auto crowd = std::ranges::count_if(PracticeTravel::Units(link), &PracticeUnit::isAngry);
    // Up to two angry ones strike every 1.8 seconds, four every 3.6, so a bigger pack lands no
    // more blows in all.
    monster.strikes = kEvery * std::max(static_cast<float>(crowd) / kFindRoom, 1.0f);
    const int32_t blow = BlowOf(def);
    StrikeRole(link, monster, blow, def.m_phy_attack_bottom, def.m_phy_attack_top);
    if (FighterOf(*link.role).hp > 0 && blow == kQuake) ThrowBack(link, monster);
}

bool IsSafe(PracticeLink& link) {
    const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(PracticeTravel::Map(link));
    const auto* areas = map ? map->Get<SafeAreaXmlConfig>() : nullptr;
    const Vector3 self = PracticeTravel::Place(link);
    return areas && std::ranges::any_of(areas->m_data, [&](const SafeAreaInfo& area) {
               return area.m_areaType != AreaInfo_Type::RedVillage && area.m_rect.Contains({self.x, self.z});
           });
}

// One tick of an angry monster: it gives up, strikes or comes nearer. Giving up takes just one
// pass, since without anger Tick calls this no more; that is why the walk home is ordered at once.
void Chase(PracticeLink& link, PracticeUnit& monster, float seconds) {
    constexpr float kGivesUp = 22;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster.row);
    const Vector3 self = PracticeTravel::Place(link);
    const bool isSafe = IsSafe(link);
    if (!def || FighterOf(*link.role).hp == 0 || OnMap(self, monster.home) > kGivesUp || isSafe) {
        monster.isAngry = false;
        if (def && !isSafe) monster.hp = def->m_hp;  // else who strikes from a safe place would never be done
        TellHp(link, monster);
        const bool isHome = OnMap(monster.place, monster.home) < 0.1f;
        return isHome ? PracticeTravel::Stop(link, monster) : PracticeTravel::Walk(link, monster, monster.home);
    }
    monster.strikes -= seconds;
    // With a radius of 0.5 it halts at 1.6 but strikes up to 2.2; the gap of 0.6 lets the role
    // shift a little without setting it walking again.
    const float stopsBefore = 1.1f + def->m_radius, reach = stopsBefore + 0.6f;
    if (OnMap(self, monster.place) <= reach) {
        PracticeTravel::Stop(link, monster);
        if (monster.strikes <= 0) StrikeBack(link, monster, *def);
    } else if (OnMap(monster.target, self) > reach) {
        // From its own side, so that a pack surrounds the role.
        const Vector3 way = (monster.place - self).Normalized();
        // The remainder gives -2 to 2, thus turns of -1.2 to 1.2 radians: id 14 turns by 1.2, id
        // 12 comes straight.
        const float side = static_cast<float>(monster.id % 5 - 2) * 0.6f;
        const Vector3 turned{way.x * std::cos(side) - way.z * std::sin(side), 0,
                             way.x * std::sin(side) + way.z * std::cos(side)};
        // Reached only when the old goal lies out of reach of the role, so a walk isn't ordered at
        // each tick.
        PracticeTravel::Walk(link, monster, self + turned * stopsBefore);
    }
}

void LetBuffsPass(PracticeLink& link, float seconds) {
    auto& buffs = FighterOf(*link.role).buffs;
    for (auto& [id, left] : buffs) {
        const BuffDef* def = BuffDefManager::instance().GetDataByID(id);
        // Whole intervals still left. With an interval of 2000, going from 6 seconds to 5.9 drops
        // 3 to 2, and that is a beat; however long the tick, it heals once. It reads def unasked,
        // so it may be called only behind the check of def.
        const auto beats = [&](float time) { return def->m_interval > 0 ? ToInt(time * 1000) / def->m_interval : 0; };
        if (def && def->m_type.empty() && beats(left) != beats(left - seconds)) {  // each beat heals
            PracticeFighter& role = FighterOf(*link.role);
            if (role.hp > 0) role.hp = std::min(role.hp + ReadInt(def->m_power).value_or(0), role.mostHp);
            TellLife(link);
        }
        left -= seconds;
        if (left > 0) continue;
        gs2c_buffer_remove message;
        message.set_buff_id(id);
        link.Send(message);
    }
    std::erase_if(buffs, [](const auto& buff) { return buff.second <= 0; });
}

// Those on guard come by themselves, one after the other: the role is their match, not that of a crowd.
void Watch(PracticeLink& link, PracticeUnit& monster) {
    if (IsSafe(link) || std::ranges::any_of(PracticeTravel::Units(link), &PracticeUnit::isAngry)) return;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster.row);
    const float distance = OnMap(monster.place, PracticeTravel::Place(link));
    // The first in the order of units wins, not the nearest, and a watch radius of 0 leaves a
    // monster calm until it is struck.
    monster.isAngry = def && distance < static_cast<float>(def->m_watch_radius) && FighterOf(*link.role).hp > 0;
}

void Recover(PracticeLink& link, float seconds) {
    constexpr float kEvery = 3;
    float& next = link.role->Of<PracticeFight>().heals;
    PracticeFighter& role = FighterOf(*link.role);
    next -= seconds;
    if (next > 0 || role.hp == 0 || (role.hp == role.mostHp && role.mp == role.mostMp)) return;
    next = kEvery;
    // With 500 hp at most this gives 11 each time; the 1 keeps a role of fewer than 50 from
    // healing nothing.
    role.hp = std::min(role.hp + role.mostHp / 50 + 1, role.mostHp);
    role.mp = std::min(role.mp + role.mostMp / 15 + 1, role.mostMp);
    TellLife(link);
}

// Whether the role lies dead, for a client that may have missed it.
void TellState(PracticeLink& link) {
    constexpr int32_t kState = 9, kDeadRole = 128;
    gs2c_player_single_property message;
    message.set_type(kState);
    message.set_value(FighterOf(*link.role).hp == 0 ? kDeadRole : 0);
    link.Send(message);
}

void Tick(PracticeLink& link, float seconds) {
    auto& fight = link.role->Of<PracticeFight>();
    // Each arrival sends the drops and the state again, and only another map throws the drops
    // away. The revival comes before TellState, so that one tells of a living role.
    if (const int64_t visit = PracticeTravel::Visit(link); std::exchange(fight.visit, visit) != visit) {
        PracticeFighter& role = FighterOf(*link.role);
        const int32_t map = PracticeTravel::Map(link);
        if (std::exchange(fight.map, map) != map) {
            fight.drops.clear();
            if (role.hp == 0) ReviveRole(link);  // nobody travels dead
        }
        for (const auto& [id, spoil] : fight.drops) link.Send(spoil.look);
        TellState(link);
    }
    gs2c_actor_disapearlist gone;
    std::erase_if(fight.bodies, [&](Later& body) {
        body.seconds -= seconds;
        if (body.seconds <= 0) gone.add_id_list(body.id);
        return body.seconds <= 0;
    });
    for (auto& [id, spoil] : fight.drops) {
        spoil.seconds -= seconds;
        if (spoil.seconds <= 0) gone.add_id_list(id);
    }
    std::erase_if(fight.drops, [](const auto& drop) { return drop.second.seconds <= 0; });
    if (gone.id_list_size() > 0) link.Send(gone);
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (unit.kind != PracticeUnit::Kind::Monster) continue;
        if (unit.IsDead()) {
            unit.returns -= seconds;
            if (unit.IsDead()) continue;
            const auto* def = MonsterPropertyDefManager::instance().GetDataByID(unit.row);
            // Under a new id it is another monster to the client, and what still names the old
            // one, a poison or a body, can't touch it.
            unit.id = link.server.NewId();
            unit.hp = def ? def->m_hp : 1;
            unit.place = unit.target = unit.home;
            unit.returns = 0;
            unit.isSeen = false;
        } else if (unit.isAngry) {
            Chase(link, unit, seconds);
        } else if (unit.isSeen) {
            Watch(link, unit);
        }
    }
    LetPoisonWork(link, seconds);
    LetBuffsPass(link, seconds);
    Recover(link, seconds);
}

void Revive(PracticeLink& link, const c2gs_recover_life& request) {
    constexpr int32_t kWithToken = 2, kAtHome = 4, kToken = 46000000;
    if (!link.role) return;
    if (request.recover_type() == kWithToken) TakeItems(link, kToken, 1);
    ReviveRole(link);
    gs2c_recover_life reply;
    reply.set_ret_code(0);
    link.Send(reply);
    if (request.recover_type() == kAtHome) PracticeTravel::ComeBack(link);
}

void PickUp(PracticeLink& link, const c2gs_pick_up_item& request) {
    if (!link.role) return;
    auto& drops = link.role->Of<PracticeFight>().drops;
    const auto drop = drops.find(request.item_id());
    gs2c_pick_up_item reply;
    reply.set_item_id(request.item_id());
    const bool fits = drop != drops.end() && HasRoomFor(*link.role, drop->second.look.item_data_id(), 1, 1);
    // 0 stands for success, 1 for an item that is gone, unknown or finds no room.
    reply.set_ret_code(!fits);
    if (fits) {
        // The iterator is read before the erase ends it; a second request for the same item then
        // finds nothing.
        GiveItem(link, drop->second.look.item_data_id(), 1, 1);
        drops.erase(drop);
    }
    link.Send(reply);
}

const PracticeTick kTick{&Tick};
const PracticeAnswers kFight{
    {GameCode::cmd_c2gs_use_skill, UseSkill},
    {GameCode::cmd_c2gs_recover_life, Revive},
    {GameCode::cmd_c2gs_pick_up_item, PickUp},
    {GameCode::cmd_c2gs_change_pk_state,
     [](PracticeLink& link, const c2gs_change_pk_state& request) {
         constexpr int32_t kPkState = 15;
         gs2c_player_single_property message;
         message.set_type(kPkState);
         message.set_value(request.pk_state());
         link.Send(message);
     }},
};
}  // namespace

void ReviveRole(PracticeLink& link) {
    PracticeFighter& role = FighterOf(*link.role);
    role.hp = role.mostHp;
    role.mp = role.mostMp;
    TellLife(link);
    TellState(link);
}

// The cast goes first, and the outcome repeats its caster and time, by which the two can be
// matched.
void StrikeRole(PracticeLink& link, const PracticeUnit& striker, int32_t skill, int32_t from, int32_t to) {
    PracticeFighter& role = FighterOf(*link.role);
    if (role.hp == 0) return;
    gs2c_use_skill cast;
    cast.set_casterid(striker.id);
    cast.set_skillid(skill);
    cast.set_targetid(link.role->id);
    cast.set_time(PracticeServer::Now());
    link.Send(cast);
    gs2c_skill_effect outcome;
    outcome.set_casterid(striker.id);
    outcome.set_time(cast.time());
    outcome.set_skillid(skill);
    skill_effect& suffered = *outcome.add_effectlist();
    suffered.set_targetid(link.role->id);
    if (Chance(10)) {
        Add(suffered, kElude);
    } else {
        const int32_t damage = std::max(Between(from, to) - role.defence, 1);
        role.hp = std::max(role.hp - damage, 0);
        Add(suffered, kHit, damage);
        if (role.hp == 0) Add(suffered, kDead);
        // The quake throws its victim back, so it never staggers it too.
        if (role.hp > 0 && skill != kQuake && Chance(15)) Add(suffered, kStagger);
        TellLife(link);
    }
    link.Send(outcome);
}

// Unlike Strike it knows no dodge or critical blow and leaves isAngry alone, so the monster does
// not turn on the role for it.
void StrikeForRole(PracticeLink& link, int64_t caster, int32_t skill, PracticeUnit& monster, int32_t damage) {
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster.row);
    if (!def || monster.IsDead()) return;
    gs2c_use_skill cast;
    cast.set_casterid(caster);
    cast.set_skillid(skill);
    cast.set_targetid(monster.id);
    cast.set_time(PracticeServer::Now());
    link.Send(cast);
    gs2c_skill_effect outcome;
    outcome.set_casterid(caster);
    outcome.set_time(cast.time());
    outcome.set_skillid(skill);
    Wound(link, monster, std::max(damage - def->m_phy_defence_bottom, 1), kHit, *outcome.add_effectlist());
    link.Send(outcome);
}

/*
 * Plays the server's side of the companions and of the plan for practice. Messages come in through
 * kAnswers, a role's arrival through kWelcome and time through kTick, while SummonServant is
 * called from outside. PracticeHeroes holds the state of each hero and PracticeCompany those who
 * are out now; Send, CallBack and Settle keep the two in step. A companion whose number is 0 is a
 * summoned servant, with a place in the company but no state. Tick moves, fights and heals the
 * company, and drops the fallen at its end.
 */
#include "features/heroes/heroes_practice.h"

#include "combat/fight_practice.h"
#include "config/monster_tables.h"
#include "features/activities/activities_practice.h"
#include "features/heroes/hero_manager.h"
#include "framework/helpers/vector3_sc_change.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/hero.pb.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;
using PracticeTravel::SetPlace, PracticeTravel::SetStart;

// Companions: one of each kind walks beside the role, fights what fights the role, and can fall.
namespace {
constexpr int32_t kPet = 1, kCompanion = 2;  // among pets
constexpr int32_t kServant = 1;              // its row
constexpr int32_t kMostFree = 3;             // revivals

struct Companion {
    int64_t id = 0, visit = 0;  // of the unit in view, and the map it was shown on
    HeroDef def;                // of a summoned servant without a number
    int32_t hp = 0;
    Vector3 place, target;
    // strikes and suffers count down the seconds to the next blow given or taken; heals counts up
    // to the next bit of life.
    float strikes = 0, suffers = 0, heals = 0;
};
// Unlike the two below, it sets no kLasts; kWelcome counts on the states outliving a run.
struct PracticeHeroes {
    std::map<int32_t, HeroState> states;
    int64_t bought = 0;  // the plan's hero, in Unix seconds
    std::set<int32_t> claimed;
};
struct PracticeCompany {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    std::vector<Companion> out;
    std::vector<std::pair<int64_t, float>> bodies;  // lie there for a while
};
struct PracticeRevivals {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    int32_t count = 0;
};
PracticeCompany& CompanyOf(PracticeLink& link) { return link.role->Of<PracticeCompany>(); }
int32_t& RevivalsOf(PracticeLink& link) { return link.role->Of<PracticeRevivals>().count; }

// The rich one has woken some.
PracticeHeroes& HeroesOf(PracticeRole& role) {
    PracticeHeroes& heroes = role.Of<PracticeHeroes>();
    if (!heroes.states.empty()) return heroes;
    for (const HeroDef& def : HeroDefManager::instance().data()) {
        heroes.states[def.m_id] = role.isRich && def.m_cost == 0 ? HeroState::OutOfCombat : HeroState::Inactive;
    }
    return heroes;
}

float OnMap(const Vector3& a, const Vector3& b) { return Distance({a.x, 0, a.z}, {b.x, 0, b.z}); }

void TellHeroes(PracticeLink& link, int32_t only = 0) {
    const PracticeHeroes& heroes = HeroesOf(*link.role);
    gs2c_hero_info list;
    // What goes out here is how many revivals were used today, free or paid, not how many are
    // left.
    list.set_free_times(RevivalsOf(link));
    // Type 1 carries the whole list, type 2 the one hero that was asked for.
    list.set_type(only == 0 ? 1 : 2);
    for (const auto& [id, state] : heroes.states) {
        if (only != 0 && id != only) continue;
        hero_info& each = *list.add_data();
        each.set_hero_data_id(id);
        each.set_type(HeroDefManager::instance().GetDataByID(id)->m_type);
        each.set_state(static_cast<int32_t>(state));
    }
    link.Send(list);
}

Vector3 Beside(PracticeLink& link, const Companion& companion) {
    // Offsets along the map's axes, which do not turn with the role: kinds 1 and 2 stand to either
    // side and a little back, about 1.8 from him.
    const Vector3 sides[] = {{0, 0, 1.6f}, {-1.6f, 0, -0.8f}, {1.6f, 0, -0.8f}};
    return PracticeTravel::Place(link) + sides[std::clamp(companion.def.m_type, 0, 2)];
}

void Show(PracticeLink& link, Companion& companion, bool isNew) {
    const HeroDef& def = companion.def;
    // Marks him as shown on this map; without it Tick would remove and show him again each time.
    companion.visit = PracticeTravel::Visit(link);
    companion.place = companion.target = Beside(link, companion);
    gs2c_look_info_pet look;
    look.set_id(companion.id);
    look.set_objtype(def.m_id == 0 ? kPet : kCompanion);
    look.set_master_id(link.role->id);
    look.set_data_id(def.m_id == 0 ? kServant : def.m_id);
    look.set_name(def.m_id == 0 ? Need(PetDefManager::instance().GetDataByID(kServant)).m_name
                                : HeroData(def.m_id).Name());
    look.set_hp(companion.hp);
    look.set_hp_max(def.m_hp);
    look.set_move_speed(def.m_speed);
    look.set_level(link.role->level);
    look.set_first(isNew);
    SetPlace(look, companion.place);
    link.Send(look);
    gs2c_pet_info owned;
    owned.set_id(companion.id);
    owned.set_objtype(look.objtype());
    owned.set_data_id(look.data_id());
    owned.set_speed(def.m_speed);
    owned.set_hp(companion.hp);
    owned.set_hp_max(def.m_hp);
    link.Send(owned);
}

// Only tells the client. The company itself is changed by the callers, so Tick can take someone
// from view and show him again under the same id.
void Remove(PracticeLink& link, int64_t id) {
    gs2c_remove_pet gone;
    gone.set_id(id);
    link.Send(gone);
}

void Settle(PracticeLink& link, const Companion& companion, HeroState state) {
    // A number of 0 would also make TellHeroes send the whole list instead of one entry.
    if (companion.def.m_id == 0) return;
    HeroesOf(*link.role).states[companion.def.m_id] = state;
    TellHeroes(link, companion.def.m_id);
}

void CallBack(PracticeLink& link, int32_t kind) {
    std::erase_if(CompanyOf(link).out, [&](const Companion& each) {
        if (each.def.m_type != kind) return false;
        Remove(link, each.id);
        Settle(link, each, HeroState::OutOfCombat);
        return true;
    });
}
void Send(PracticeLink& link, const HeroDef& def) {
    // Whoever of this kind is out goes first. The state is set after that, or calling back the
    // same hero would leave him as OutOfCombat while he walks.
    CallBack(link, def.m_type);
    if (def.m_id != 0) HeroesOf(*link.role).states[def.m_id] = HeroState::Combat;
    Companion& companion = CompanyOf(link).out.emplace_back();
    companion.id = link.server.NewId();
    companion.def = def;
    companion.hp = def.m_hp;
    Show(link, companion, true);
}

void Act(PracticeLink& link, const c2gs_hero_action& request) {
    enum : int32_t { kFails, kDone, kVipTooLow, kNoGold };
    const HeroDef* def = HeroDefManager::instance().GetDataByID(request.hero_data_id());
    if (!link.role || !def) return;
    PracticeHeroes& heroes = HeroesOf(*link.role);
    HeroState& state = heroes.states[def->m_id];
    gs2c_hero_action reply;
    reply.set_hero_data_id(def->m_id);
    reply.set_code(request.code());
    // The client names the state it acted on, plus 1. A second press that still names the old
    // state therefore fails.
    reply.set_ret_code(request.code() == static_cast<int32_t>(state) + 1 ? kDone : kFails);
    if (reply.ret_code() == kDone && state == HeroState::Inactive) {
        constexpr int32_t kVip = 6, kLoginDays = 30;  // of the rich one
        const HeroData hero(def->m_id);
        // Enough login days spare both the VIP level and the price. The rich one counts as having
        // 30: a need of 7 is met, one of 31 is not, and 0 means there is no such way.
        const bool isEarned = hero.needLoginDays > 0 && link.role->isRich && hero.needLoginDays <= kLoginDays;
        if (!isEarned && hero.needVip > (link.role->isRich ? kVip : 0)) {
            reply.set_ret_code(kVipTooLow);
        } else if (!isEarned && !Pay(link, PriceType::Gold, def->m_cost)) {
            reply.set_ret_code(kNoGold);
        } else {
            state = HeroState::OutOfCombat;
            if (def->m_cost > 0) heroes.bought = PracticeServer::Now() / 1000;
        }
    } else if (reply.ret_code() == kDone && state == HeroState::OutOfCombat) {
        Send(link, *def);
    } else if (reply.ret_code() == kDone && state == HeroState::Combat) {
        CallBack(link, def->m_type);
    } else if (reply.ret_code() == kDone) {
        constexpr int32_t kPrices[] = {5, 10, 20};
        // With 0 to 2 revivals behind him the number is negative and the next is free. The fourth
        // of the day costs 5, the fifth 10, the sixth and those after it 20.
        const int32_t paid = RevivalsOf(link) - kMostFree;
        if (paid < 0 || Pay(link, PriceType::BindGold, kPrices[std::min(paid, 2)]))
            Send(link, *def);
        else
            reply.set_ret_code(kFails);
    }
    link.Send(reply);
    // The code is asked, not the state, which Send has turned to Combat by now. Counting before
    // TellHeroes lets the list carry the new number.
    if (reply.ret_code() == kDone && request.code() == static_cast<int32_t>(HeroState::Dead) + 1) ++RevivalsOf(link);
    TellHeroes(link, def->m_id);
}

// ---- On the way

void Walk(PracticeLink& link, Companion& companion, const Vector3& target, float seconds) {
    constexpr float kIsThere = 1.5f;
    const float step = static_cast<float>(companion.def.m_speed) * seconds;
    const float left = OnMap(companion.place, companion.target);
    if (left > 0) {
        // The last step lands exactly on the target. That lets the test below compare for equality
        // and leaves nothing to walk afterwards, so the stop is sent once.
        companion.place = step >= left ? companion.target
                                       : companion.place + (companion.target - companion.place).Normalized() * step;
        if (companion.place == companion.target && OnMap(companion.target, target) < kIsThere) {
            gs2c_pet_stop_move stop;
            stop.set_id(companion.id);
            SetStart(stop, companion.place);
            link.Send(stop);
        }
    }
    // A target that shifted by less than 1.5 is not worth a message. It is measured from the one
    // last sent, so small shifts add up until a move is due.
    if (OnMap(companion.target, target) < kIsThere) return;
    companion.target = target;
    gs2c_pet_move_info move;
    move.set_id(companion.id);
    SetStart(move, companion.place);
    SetPlace(*move.mutable_pos_infos(), target);
    link.Send(move);
}

void TellLife(PracticeLink& link, const Companion& companion) {
    constexpr int32_t kHp = 6;
    gs2c_player_single_property_sync life;
    life.set_player_id(companion.id);
    life.set_type(kHp);
    life.set_value(companion.hp);
    link.Send(life);
}
void Rest(PracticeLink& link, Companion& companion, float seconds) {
    constexpr float kEvery = 2;
    const int32_t most = companion.def.m_hp;
    if (companion.hp == most || (companion.heals += seconds) < kEvery) return;
    companion.heals = 0;
    // A twentieth at a time: of 1000 he gains 50 every 2 seconds, and 970 becomes 1000, not 1020.
    companion.hp = std::min(companion.hp + most / 20, most);
    TellLife(link, companion);
}

// A monster in reach answers his blows.
void Suffer(PracticeLink& link, Companion& companion, const PracticeUnit& monster) {
    constexpr int32_t kHit = 2, kDead = 5;
    constexpr float kEvery = 2.2f, kIsSeen = 3.5f;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster.row);
    if (!def) return;
    companion.suffers = kEvery;
    const int32_t power = (def->m_phy_attack_bottom + def->m_phy_attack_top) / 2;
    // The middle of the monster's attack less the defence, but at least 1: 40 to 60 against 20
    // does 30, against 70 does 1.
    const int32_t damage = std::max(power - companion.def.m_phy_defence_bottom, 1);
    companion.hp = std::max(companion.hp - damage, 0);
    gs2c_role_effect outcome;
    outcome.set_time(PracticeServer::Now());
    skill_effect& suffered = *outcome.add_effectlist();
    suffered.set_targetid(companion.id);
    role_effect_info& hit = *suffered.add_effects();
    hit.set_effect_type(kHit);
    hit.set_data(damage);
    if (companion.hp == 0) suffered.add_effects()->set_effect_type(kDead);
    link.Send(outcome);
    TellLife(link, companion);
    if (companion.hp > 0) return;
    // He is still in the company here, because Tick is walking through it; a life of 0 is the mark
    // by which it drops him afterwards. The body stays for 3.5 seconds.
    CompanyOf(link).bodies.emplace_back(companion.id, kIsSeen);
    Settle(link, companion, HeroState::Dead);
}

void Fight(PracticeLink& link, Companion& companion, PracticeUnit& monster, float seconds) {
    constexpr float kEvery = 1.6f;
    const HeroDef& def = companion.def;
    const bool isWarrior = def.m_type != static_cast<int32_t>(Hero_Type::Master);
    const float reach = isWarrior ? 2.0f : 6.0f, distance = OnMap(companion.place, monster.place);
    const Vector3 way = (companion.place - monster.place).Normalized();
    // Out of reach he heads for a point on his own side of the monster, half a unit inside his
    // reach: 1.5 from it for a warrior, 5.5 for a master. Within reach he keeps his old target.
    Walk(link, companion, distance > reach ? monster.place + way * (reach - 0.5f) : companion.target, seconds);
    companion.strikes -= seconds;
    companion.suffers -= seconds;
    if (distance > reach + 0.3f) return;
    const int32_t bottom = isWarrior ? def.m_phy_attack_bottom : def.m_magic_attack_bottom;
    const int32_t top = isWarrior ? def.m_phy_attack_top : def.m_magic_attack_top;
    if (companion.strikes <= 0) {
        companion.strikes = kEvery;
        StrikeForRole(link, companion.id, def.m_skillid, monster, (bottom + top) / 2);
    }
    // The strike may have just killed it, and the dead do not answer.
    if (!monster.IsDead() && companion.suffers <= 0) Suffer(link, companion, monster);
}

void Tick(PracticeLink& link, float seconds) {
    constexpr float kWatches = 10, kStaysWithin = 12;
    PracticeCompany& company = CompanyOf(link);
    std::erase_if(company.bodies, [&](auto& body) {
        if ((body.second -= seconds) > 0) return false;
        Remove(link, body.first);
        return true;
    });
    for (Companion& companion : company.out) {
        const Vector3 self = PracticeTravel::Place(link);
        // On another map, or more than 24 away, he is put beside the role again with the same id
        // and life, not walked there.
        if (companion.visit != PracticeTravel::Visit(link) || OnMap(companion.place, self) > 2 * kStaysWithin) {
            Remove(link, companion.id);
            Show(link, companion, false);
        }
        PracticeUnit* foe = nullptr;
        for (PracticeUnit& unit : PracticeTravel::Units(link)) {
            const bool isFoe = unit.kind == PracticeUnit::Kind::Monster && unit.isAngry && !unit.IsDead();
            const float distance = OnMap(unit.place, companion.place);
            if (isFoe && distance < kWatches && (!foe || distance < OnMap(foe->place, companion.place))) foe = &unit;
        }
        // From 12 away from the role he turns back, so a chase cannot draw him off for good, and
        // he heals on the way.
        if (foe && OnMap(companion.place, self) < kStaysWithin) {
            Fight(link, companion, *foe, seconds);
        } else {
            Walk(link, companion, Beside(link, companion), seconds);
            Rest(link, companion, seconds);
        }
    }
    // Only now, as taking them out inside the loop would upset the walk through the vector.
    std::erase_if(company.out, [](const Companion& each) { return each.hp == 0; });
}

// ---- The plan around the dearest one

constexpr int32_t kThird = 3333;  // of the price, in ten-thousandths

const HeroDef* PlanHero() {
    const auto& all = HeroDefManager::instance().data();
    // Of several equally dear ones the first in the table is taken, so each handler here arrives
    // at the same hero.
    const auto dearest = std::ranges::max_element(all, {}, &HeroDef::m_cost);
    return dearest == all.end() ? nullptr : &*dearest;
}
void TellPlan(PracticeLink& link) {
    const PracticeHeroes& heroes = HeroesOf(*link.role);
    const HeroDef* hero = PlanHero();
    const bool isBought = hero && heroes.states.at(hero->m_id) != HeroState::Inactive;
    gs2c_fashen_plan_info info;
    const int64_t ends = OpenedAt(*link.role) + HeroManager::GetActivityTotalDays() * int64_t{86400};
    // Once he is bought the plan no longer runs out; the end only closes the sale.
    const bool isOver = !isBought && PracticeServer::Now() / 1000 >= ends;
    info.set_state(static_cast<int32_t>(isBought ? HeroManager::HeroPlanState::AlreadyBuy
                                        : isOver ? HeroManager::HeroPlanState::TimeOut
                                                 : HeroManager::HeroPlanState::CanBuy));
    info.set_time(static_cast<int32_t>(isBought ? heroes.bought : PracticeServer::Now() / 1000));
    for (const int32_t day : heroes.claimed) info.add_got_reward(day);
    link.Send(info);
}

// Who walked beside him in the last run of the server does so again.
const PracticeWelcome kWelcome{
    5, [](PracticeLink& link) {
        TellHeroes(link);
        // Walks through a copy, as Send writes to the states while the loop runs.
        for (const auto& [id, state] : std::map(HeroesOf(*link.role).states)) {
            const auto isHe = [id = id](const Companion& each) { return each.def.m_id == id; };
            // After a restart the company is empty though the state says Combat; someone still out
            // from this run is not sent twice.
            if (state == HeroState::Combat && std::ranges::none_of(CompanyOf(link).out, isHe))
                Send(link, Need(HeroDefManager::instance().GetDataByID(id)));
        }
    }};
const PracticeTick kTick{&Tick};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_hero_info,
     [](PracticeLink& link, const c2gs_hero_info&) {
         if (link.role) TellHeroes(link);
     }},
    {GameCode::cmd_c2gs_hero_action, Act},
    {GameCode::cmd_c2gs_fashen_plan_cfg,
     [](PracticeLink& link, const c2gs_fashen_plan_cfg&) {
         const HeroDef* hero = PlanHero();
         if (!link.role || !hero) return;
         gs2c_fashen_plan_cfg plan;
         plan.set_fashen_id(hero->m_id);
         // Three shares of 3333 come to 9999 ten-thousandths, a hair below the full price.
         for (const int32_t day : {1, 3, 7}) {
             fashen_cfg& each = *plan.add_return_list();
             each.set_day(day);
             each.set_prop(kThird);
         }
         link.Send(plan);
     }},
    {GameCode::cmd_c2gs_fashen_plan_info,
     [](PracticeLink& link, const c2gs_fashen_plan_info&) {
         if (link.role) TellPlan(link);
     }},
    {GameCode::cmd_c2gs_fashen_reward,
     [](PracticeLink& link, const c2gs_fashen_reward& request) {
         constexpr int32_t kNotBought = 1, kClaimed = 2, kTooEarly = 3;
         const HeroDef* hero = PlanHero();
         if (!link.role || !hero) return;
         PracticeHeroes& heroes = HeroesOf(*link.role);
         // The day of the purchase is day 1: up to 86399 seconds after it gives 1, and 172800
         // gives 3.
         const int64_t day = (PracticeServer::Now() / 1000 - heroes.bought) / 86400 + 1;
         gs2c_fashen_reward reply;
         // The order matters: without a purchase the day means nothing, and insert records the
         // claim at once, so it may be tried only when the day has come.
         reply.set_errcode(heroes.states[hero->m_id] == HeroState::Inactive ? kNotBought
                           : day < request.day()                            ? kTooEarly
                           : !heroes.claimed.insert(request.day()).second   ? kClaimed
                                                                            : 0);
         if (reply.errcode() == 0) GiveCoins(link, HeroManager::ShareOf(kThird, hero->m_cost), PriceType::Gold);
         link.Send(reply);
     }},
};
}  // namespace

void SummonServant(PracticeLink& link, int32_t percent) {
    constexpr int32_t kClaws = 900501;
    const PetDef* pet = PetDefManager::instance().GetDataByID(kServant);
    if (!pet) return;
    const PracticeFighter& master = FighterOf(*link.role);
    // Made up on the spot from the role's own strength: with 2000 life and 30 percent it gets 600.
    // Its number is not set here, and 0 is what marks a servant elsewhere.
    HeroDef def;
    def.m_skillid = kClaws;
    def.m_speed = ReadInt(pet->m_speed).value_or(0);
    def.m_hp = master.mostHp * percent / 100;
    def.m_phy_attack_bottom = master.attackBottom * percent / 100;
    def.m_phy_attack_top = master.attackTop * percent / 100;
    def.m_phy_defence_bottom = master.defence * percent / 100;
    Send(link, def);
}

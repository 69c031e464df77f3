/*
 * Plays the server's side of the cave. Here finds the state that belongs to the player's present
 * stay, and Tick moves it on: first the time to get ready, then towers shoot, the dead and the
 * passed are counted, and Send brings the next demon. Requests put towers or begin the fight
 * early, and they work on the same state. The set of walking demons ties the steps together:
 * towers aim at it, counting empties it, and a new wave waits until it is empty.
 */
#include "combat/fight_practice.h"
#include "config/boss_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/devilcave.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The devil cave: demons walk in from the far end, towers strike whoever comes near, and what reaches the near end has
// passed. After the time to get ready the fight begins by itself.
namespace {
constexpr Vector3 kFrom{22, 0, 32}, kTo{22, 0, 10};

struct Tower {
    int64_t unit = 0;
    int32_t row = 0;
    Vector3 place;
    float rests = 0;
};
struct PracticeCave {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // Another stay begins a new cave; another visit within the same stay has the counts told
    // again.
    int64_t stay = 0, visit = 0;
    std::map<int32_t, Tower> towers;  // by place
    float untilStart = 0;
    // -1 once begun but before the first wave, then the id of the wave's row. toCome counts the
    // demons of that wave that have not appeared yet.
    int32_t round = 0, toCome = 0;  // 0: not begun
    float untilNext = 0;
    // Ids of demons sent in and not yet counted as killed or passed.
    std::set<int64_t> walking;
    int32_t killed = 0, passed = 0;
    bool isOver = false;
};

PracticeCave* Here(PracticeLink& link) {
    const MapDef* map = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    if (!map || static_cast<Map_Type>(map->m_type) != Map_Type::Devilcave) return nullptr;
    auto& cave = link.role->Of<PracticeCave>();
    const int64_t stay = PracticeTravel::Stay(link);
    if (cave.stay != stay) {
        const auto times = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::DevilcaveTime);
        // Fields not named here go back to their defaults, so towers, counts and waves of an
        // earlier stay are dropped. The first number of the setting is the time to get ready, in
        // seconds.
        cave = {.stay = stay, .untilStart = static_cast<float>((*times)[0])};
    }
    return &cave;
}

void Begin(PracticeLink& link, PracticeCave& cave) {
    // The player's request and the end of the countdown both lead here; once a wave has come, a
    // further start does nothing.
    if (cave.round > 0) return;
    cave.untilStart = 0;
    cave.round = -1;  // the first wave is on its way
    gs2c_devilcave_start reply;
    reply.set_errcode(0);
    link.Send(reply);
}

bool PayFor(PracticeLink& link, int32_t monster) {
    for (const auto& tower : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::DevilcaveTowerInfo)) {
        // A row holds the monster, an item, a kind of money and an amount. One of the item is
        // tried first, and money is asked for if that fails.
        if (tower[0] == monster)
            return PayItems(link, tower[1], 1) || Pay(link, static_cast<PriceType>(tower[2]), tower[3]);
    }
    return false;
}

void PutTower(PracticeLink& link, const c2gs_devilcave_put_tower& request) {
    // The order gives the codes of the answer: 0 for done up to 4 for failed.
    enum : int32_t { kDone, kTaken, kCannotPay, kFull, kFailed };
    PracticeCave* cave = link.role ? Here(link) : nullptr;
    if (!cave) return;
    const auto* place = Tower_defense_towerDefManager::instance().GetDataByID(request.pos_id());
    const int32_t most = ConstDefineDefManager::instance().GetConstInt(ConstDefine::DevilcaveTowerCount);
    gs2c_devilcave_put_tower reply;
    // PayFor must stay the last test, because it takes the payment: an unknown or taken place or a
    // full cave has to be refused before that. A taken place is reported as such even if the cave
    // is full.
    reply.set_errcode(!place                                    ? kFailed
                      : cave->towers.contains(request.pos_id()) ? kTaken
                      : std::ssize(cave->towers) >= most        ? kFull
                      : !PayFor(link, request.monster_id())     ? kCannotPay
                                                                : kDone);
    if (reply.errcode() == kDone) {
        // Coordinates are in tenths: "170,0,150" stands for 17, 0, 15. The middle one is not used;
        // towers stand at height 0.
        const auto tenths = TableHelper::GetIntArray(place->m_coordinates, ",");
        const Vector3 at{static_cast<float>(tenths[0]) / 10, 0, static_cast<float>(tenths[2]) / 10};
        cave->towers[request.pos_id()] = {PracticeTravel::Put(link, request.monster_id(), at).id, request.monster_id(),
                                          at};
    }
    // A refusal tells the present number of towers too.
    reply.set_num(static_cast<int32_t>(cave->towers.size()));
    link.Send(reply);
}

void TellCounts(PracticeLink& link, const PracticeCave& cave) {
    gs2c_devilcave_monster counts;
    counts.set_num_kill(cave.killed);
    counts.set_num_pass(cave.passed);
    link.Send(counts);
}
void TellRound(PracticeLink& link, const PracticeCave& cave) {
    gs2c_devilcave_progress progress;
    progress.set_round(cave.round);
    link.Send(progress);
}

// The next demon of the wave, or the next wave once the last one is through.
void Send(PracticeLink& link, PracticeCave& cave, float seconds) {
    // Brings at most one demon a call. While a wave is still walking the time stays run out, so
    // the next wave is tried again at each tick.
    if ((cave.untilNext -= seconds) > 0) return;
    const auto next = [&](int32_t round) { return Tower_defenseDefManager::instance().GetDataByID(round); };
    if (cave.toCome == 0) {
        if (!cave.walking.empty()) return;
        // From -1 this asks for row 1, from wave 3 for row 4.
        const Tower_defenseDef* wave = next(std::max(cave.round, 0) + 1);
        if (!wave) {
            cave.isOver = true;
            // The first item in the award of wave 1, as many as demons were killed; 12 kills give
            // 12 of it.
            if (cave.killed > 0) GiveItem(link, TableHelper::GetListIntArray(next(1)->m_award)[0][0], cave.killed, 0);
            return link.Send(gs2c_devilcave_finish());
        }
        cave.round = wave->m_id;
        cave.toCome = wave->m_moster_num;
        TellRound(link, cave);
    }
    const Tower_defenseDef& wave = *next(cave.round);
    --cave.toCome;
    // In a wave of three, the first two demons are followed by the short wait between demons, the
    // third by the wait of the whole wave.
    cave.untilNext = static_cast<float>(cave.toCome > 0 ? wave.m_monster_time : wave.m_id_time);
    PracticeUnit& demon = PracticeTravel::Put(link, wave.m_monster_id, kFrom);
    cave.walking.insert(demon.id);
    PracticeTravel::Walk(link, demon, kTo);
}

void Shoot(PracticeLink& link, Tower& tower, const std::set<int64_t>& targets, float seconds) {
    constexpr float kReach = 8, kEvery = 1;
    // The rest goes on running down below zero without a target, so an idle tower strikes as soon
    // as a demon comes near.
    if ((tower.rests -= seconds) > 0) return;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(tower.row);
    // Takes the first living demon in reach in the order of the units, not the nearest, and
    // strikes once.
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (!targets.contains(unit.id) || unit.IsDead() || Distance(unit.place, tower.place) > kReach) continue;
        constexpr int32_t kBlow = 900001;
        tower.rests = kEvery;
        return StrikeForRole(link, tower.unit, kBlow, unit, def->m_phy_attack_bottom);
    }
}

void Tick(PracticeLink& link, float seconds) {
    PracticeCave* cave = Here(link);
    if (!cave) return;
    const int64_t visit = PracticeTravel::Visit(link);
    // The new visit is stored in the same step, so the repeat happens once for each visit.
    if (std::exchange(cave->visit, visit) != visit && cave->round > 0) {  // may have been told to a lost link
        TellRound(link, *cave);
        TellCounts(link, *cave);
        if (cave->isOver) link.Send(gs2c_devilcave_finish());
    }
    if (cave->isOver) return;
    if (cave->round == 0) {
        // The fight itself starts with the next tick, as this one returns either way.
        if ((cave->untilStart -= seconds) <= 0) Begin(link, *cave);
        return;
    }
    // Shooting comes before counting, so a demon felled now is counted in this same tick.
    for (auto& [place, tower] : cave->towers) Shoot(link, tower, cave->walking, seconds);
    auto& units = PracticeTravel::Units(link);
    const int32_t before = cave->killed + cave->passed;
    std::erase_if(cave->walking, [&](int64_t id) {
        const auto unit = std::ranges::find(units, id, &PracticeUnit::id);
        // A demon that is no longer among the units counts as killed.
        const bool isDead = unit == units.end() || unit->IsDead();
        const bool isThrough = !isDead && Distance(unit->place, kTo) < 0.5f;
        cave->killed += isDead;
        cave->passed += isThrough;
        // One that got through is still alive, so it has to be taken off both the client's screen
        // and the list of units.
        if (isThrough) {
            gs2c_actor_disapearlist gone;
            gone.add_id_list(id);
            link.Send(gone);
            units.erase(unit);
        }
        return isDead || isThrough;
    });
    // One message for the tick, however many demons were counted.
    if (cave->killed + cave->passed != before) TellCounts(link, *cave);
    // Last, so that it sees the set after counting: the wave can be over in the very tick its last
    // demon falls.
    Send(link, *cave, seconds);
}

const PracticeTick kTick{&Tick};
const PracticeAnswers kCave{
    {GameCode::cmd_c2gs_devilcave_put_tower, PutTower},
    {GameCode::cmd_c2gs_devilcave_start,
     [](PracticeLink& link, const c2gs_devilcave_start&) {
         // Without a role, or outside the cave, the request is passed over without an answer.
         if (PracticeCave* cave = link.role ? Here(link) : nullptr) Begin(link, *cave);
     }},
};
}  // namespace

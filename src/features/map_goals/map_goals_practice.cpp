/*
 * Plays the server's part on goal maps for the tests to run against. Tick drives it: it first
 * squares the role's PracticeGoal with the current stay and visit, then counts the newly dead,
 * moves the trial on and pays the feast's guest. Buy and the start request change the same
 * PracticeGoal from the client's side. That state hangs on the role and not on the link, so a new
 * link finds the counts again and Arrive can repeat them.
 */
#include "config/activity_tables.h"
#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/daily_goals/daily_goals_practice.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/activity.pb.h"
#include "proto/activity_map.pb.h"
#include "proto/character.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/transmigrate.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Maps with a goal: what falls there counts, and the feast pays for staying.
namespace {
constexpr int64_t kGoddess = 300000;
enum Counted : int32_t { kDemons = 1, kTrial };

// A new stay wipes this except for feast, which lasts until kNewDay clears it.
struct PracticeGoal {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // A changed stay starts the counting afresh; a changed visit only has the present state told
    // again.
    int64_t stay = 0, visit = 0;
    // Ids already counted. A dead unit can lie in the list for many ticks and must count once.
    std::set<int64_t> fallen;
    int32_t exp = 0;     // for them
    int32_t round = -1;  // of the trial; -1 before it and after
    float untilRound = 0;
    float hurt = 0;  // that the goddess has suffered since it was told
    // Kept after the end so that Arrive can repeat the result.
    std::optional<int32_t> outcome;
    struct Feast {
        int32_t times = 0;  // bought
        int32_t exp = 0, coins = 0;
        float untilPay = 0;
    } feast;
};

Map_Type KindOf(PracticeLink& link) {
    // A map without a row counts as type 0.
    const MapDef* def = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    return static_cast<Map_Type>(def ? def->m_type : 0);
}
const ActivityDef* EventOf(Activity_Type type) {
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        if (def.m_detailType == static_cast<int32_t>(type)) return &def;
    }
    return nullptr;
}

template <class Message>
void TellCount(PracticeLink& link, int32_t kind, int32_t value) {
    Message message;
    message.set_type(kind);
    message.set_value(value);
    link.Send(message);
}
template <class Message>
void TellTreasures(PracticeLink& link, int32_t found) {
    const ActivityDef* event = EventOf(Activity_Type::FamTreasure);
    const ActivityPrizeDef* prize =
        event ? ActivityPrizeDefManager::instance().GetDataByID(ReadInt(event->m_reward).value_or(0)) : nullptr;
    // Without an event there is no prize either, so event can be used freely below this check.
    if (!prize) return;
    Message message;
    message.set_activity_id(event->m_iD);
    for (const std::string& cell : Split(prize->m_awardItems, ';')) {
        activity_map_award& item = *message.add_items();
        item.set_item_id(ReadInt(Split(cell, ',').front()).value_or(0));
        // The size already includes the item just added. With three kinds and 4 found, the shares
        // are (4+2)/3 = 2, (4+1)/3 = 1 and 4/3 = 1.
        item.set_item_number((found + 2 - message.items_size() + 1) / 3);  // one kind after the other
    }
    link.Send(message);
}
void TellContest(PracticeLink& link, int32_t kills) {
    gs2c_contest_field_info info;
    info.set_kill_score(kills * 10);
    info.set_kill_num(kills);
    // No kills means no rank. One kill gives rank 9, nine give rank 1, and more can't go below 1.
    info.set_kill_rank(kills == 0 ? 0 : std::max(10 - kills, 1));
    link.Send(info);
}

void TellOutcome(PracticeLink& link, int32_t outcome) {
    gs2c_transmigrate_result result;
    result.set_ret_code(outcome);
    link.Send(result);
}

// Also whoever comes back on another link, and may have missed the last news.
void Arrive(PracticeLink& link, const PracticeGoal& goal) {
    const auto count = static_cast<int32_t>(goal.fallen.size());
    switch (KindOf(link)) {
        case Map_Type::Feast: {
            gs2c_enter_map_activity feast;
            feast.set_exp(goal.feast.exp);
            feast.set_coin(goal.feast.coins);
            feast.set_times(goal.feast.times);
            return link.Send(feast);
        }
        case Map_Type::KungFu: return TellContest(link, count);
        case Map_Type::ExorciseDemons: return TellCount<gs2c_exp_coin_map>(link, kDemons, goal.exp);
        case Map_Type::BraveTrials: return TellCount<gs2c_exp_coin_map>(link, kTrial, count);
        case Map_Type::FamTreasure: return TellTreasures<gs2c_activity_map_award>(link, count);
        case Map_Type::Transmigration_Map:
            // A trial that hasn't ended has nothing to repeat here.
            if (goal.outcome) TellOutcome(link, *goal.outcome);
            return;
        default: return;
    }
}

// Tick has put the victim into fallen before this call, so the count includes it. Experience is
// summed whatever the map, though only the demons' map reports it.
void Fell(PracticeLink& link, PracticeGoal& goal, const PracticeUnit& victim) {
    const MonsterPropertyDef* monster = MonsterPropertyDefManager::instance().GetDataByID(victim.row);
    goal.exp += monster ? monster->m_exp : 0;
    const auto count = static_cast<int32_t>(goal.fallen.size());
    switch (KindOf(link)) {
        case Map_Type::KungFu: return TellContest(link, count);
        case Map_Type::ExorciseDemons: return TellCount<gs2c_update_exp_coin_map>(link, kDemons, goal.exp);
        case Map_Type::BraveTrials: return TellCount<gs2c_update_exp_coin_map>(link, kTrial, count);
        case Map_Type::FamTreasure: return TellTreasures<gs2c_activity_map_award_update>(link, count);
        case Map_Type::Transmigration_Map: {
            gs2c_transcopy_monster_count left;
            left.set_monster_data_id(victim.row);
            // Tells how many of the victim's row still live, not how many fell: with three of a
            // kind, the first death sends 2.
            left.set_count(
                static_cast<int32_t>(std::ranges::count_if(PracticeTravel::Units(link), [&](const auto& unit) {
                    return unit.row == victim.row && !unit.IsDead();
                })));
            return link.Send(left);
        }
        default: return;
    }
}

bool IsEnemy(const PracticeUnit& unit) {
    // The goddess stands in the same list of units and would otherwise be counted as hurting
    // herself.
    return unit.kind == PracticeUnit::Kind::Monster && unit.row != kGoddess && !unit.IsDead();
}
void SendEnemies(PracticeLink& link, int32_t round, Vector3 goddess) {
    constexpr Vector3 kGates[] = {{13.2f, 0, 25.6f}, {30.8f, 0, 25.6f}, {18.4f, 0, 30.8f}};
    constexpr float kStopsBefore = 2;
    const TransmigrateDef* def = TransmigrateDefManager::instance().GetDataByID(round);
    std::size_t gate = 0;
    for (const auto& entry : TableHelper::GetListIntArray(def ? def->m_monster_info : "")) {
        // The entries take the gates in turn, so a fourth one starts at the first gate again.
        const Vector3 from = kGates[gate++ % std::size(kGates)];
        // The goal is a point 2 short of the goddess on the line back to the gate, so the enemies
        // stop in front of her and not on her spot.
        PracticeTravel::Walk(link, PracticeTravel::Put(link, entry[0], from),
                             goddess + (from - goddess).Normalized() * kStopsBefore);
    }
}

// Five rounds of ten seconds. Whoever of the enemies lives hurts the goddess; she and the role have to outlast them.
void Try(PracticeLink& link, PracticeGoal& goal, float seconds) {
    constexpr int32_t kRounds = 5, kLost = 0, kWon = 1, kHp = 6, kTrialOfGoddess = 22;
    constexpr float kLasts = 10, kHurts = 60;  // a second, from each
    // No run is on: either none was started or the last one has ended.
    if (goal.round < 0) return;
    auto& units = PracticeTravel::Units(link);
    const auto goddess = std::ranges::find(units, kGoddess, &PracticeUnit::row);
    if (goddess == units.end()) return;
    // Gathers from tick to tick. Three living enemies over half a second add 60 * 0.5 * 3 = 90.
    goal.hurt += kHurts * seconds * static_cast<float>(std::ranges::count_if(units, IsEnemy));
    // Setting round to -1 keeps the next tick from ending the trial a second time.
    const auto end = [&](int32_t outcome) {
        goal.round = -1;
        goal.outcome = outcome;
        TellOutcome(link, outcome);
        if (outcome == kWon) PracticeDeed::Tell(PracticeDeed::Dungeon, link, kTrialOfGoddess, 1);
    };
    // Her hp drops only when a round changes, so the pending hurt is compared with it on each
    // tick. The test stands before the round timer: a loss on the last tick goes before a win.
    if (goal.hurt >= static_cast<float>(goddess->hp) || FighterOf(*link.role).hp == 0) return end(kLost);
    // The start request leaves untilRound at 0, so the first tick after it opens round 1 without a
    // wait.
    if ((goal.untilRound -= seconds) > 0) return;
    goal.untilRound = kLasts;
    // Rounds 1 to 5 are played; the step to 6 means the fifth was outlasted.
    if (++goal.round > kRounds) return end(kWon);
    // Takes the gathered hurt over and empties it in one go. It was below her hp a few lines up,
    // so she keeps some life here.
    goddess->hp -= static_cast<int32_t>(std::exchange(goal.hurt, 0.0f));
    gs2c_player_single_property_sync life;
    life.set_player_id(goddess->id);
    life.set_type(kHp);
    life.set_value(goddess->hp);
    link.Send(life);
    gs2c_transmigrate_progress progress;
    progress.set_round(goal.round);
    link.Send(progress);
    // Comes last and takes the place by value, so goddess isn't read any more once new units are
    // put on the map.
    SendEnemies(link, goal.round, goddess->place);
}

// Whoever sits there is paid by his level, as long as it lasts.
void PayGuest(PracticeLink& link, PracticeGoal::Feast& feast, float seconds) {
    constexpr float kEvery = 3;
    const ActivityDef* event = EventOf(Activity_Type::Feast);
    const PracticeHours* hours = event ? HoursOfEvent(link, event->m_iD) : nullptr;
    const PlayerExpDef* level = PlayerExpDefManager::instance().GetDataByID(link.role->level);
    // Now() is in milliseconds and end in seconds, hence the division. Returning before the timer
    // also means that time away from the feast doesn't shorten the wait for the next payment.
    if (KindOf(link) != Map_Type::Feast || !hours || hours->end <= PracticeServer::Now() / 1000 || !level) return;
    // untilPay starts at 0, so the first payment comes on the guest's first tick, and the
    // following ones at least three seconds apart.
    if ((feast.untilPay -= seconds) > 0) return;
    feast.untilPay = kEvery;
    CountGoal(link, PracticeGoalId::Feast);
    // Nothing bought is 0 and still pays once; a purchase of 3 pays threefold.
    const int32_t times = std::max(feast.times, 1);
    GiveExperience(link, level->m_easyExp * times);
    GiveCoins(link, level->m_easycoin * times);
    feast.exp += level->m_easyExp * times;
    feast.coins += level->m_easycoin * times;
    // Sends the running totals, not the last payment, because the client's handlers for 27 and 28
    // overwrite their sums with what arrives.
    TellOfRole(link, {{27, feast.exp}, {28, feast.coins}});
}

void Tick(PracticeLink& link, float seconds) {
    auto& goal = link.role->Of<PracticeGoal>();
    // Must come before the dead are counted, or those of the new stay would be added to the old
    // one. The purchase and sums of the feast are carried over.
    if (const int64_t stay = PracticeTravel::Stay(link); goal.stay != stay) goal = {.stay = stay, .feast = goal.feast};
    if (const int64_t visit = PracticeTravel::Visit(link); std::exchange(goal.visit, visit) != visit)
        Arrive(link, goal);
    if (KindOf(link) == Map_Type::World_Map) return;  // nothing counts there, for hours
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        // insert reports whether the id is new, so Fell runs once for each unit, even if it comes
        // back and dies again under the same id.
        if (unit.IsDead() && goal.fallen.insert(unit.id).second) Fell(link, goal, unit);
    }
    Try(link, goal, seconds);
    PayGuest(link, goal.feast, seconds);
}

void Buy(PracticeLink& link, const c2gs_buy_map_exp& request) {
    if (!link.role) return;
    auto& feast = link.role->Of<PracticeGoal>().feast;
    const auto prices = TableHelper::GetListIntArray(Helpers::globalVariable()->m_map_exp_gold);
    // Each entry holds the multiplier first and its price second.
    const auto price = std::ranges::find_if(prices, [&](const auto& each) { return each[0] == request.times(); });
    gs2c_buy_map_exp reply;
    // Pay stands last in the condition: gold is asked for only if nothing was bought yet and the
    // wanted multiplier has a price.
    if (feast.times == 0 && price != prices.end() && Pay(link, PriceType::Gold, price->at(1)))
        feast.times = request.times();
    // The comparison gives 0 for success and 1 for failure. A second request after a purchase
    // costs nothing and gets 0 with the multiplier already held.
    reply.set_ret_code(feast.times == 0);  // who has bought it, and asks again, has missed the answer
    reply.set_times(feast.times);
    link.Send(reply);
}

const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (hasPassed) link.role->Of<PracticeGoal>().feast = {};
}};
const PracticeTick kTick{&Tick};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_buy_map_exp, Buy},
    {GameCode::cmd_c2gs_start_to_transmigrate,
     [](PracticeLink& link, const c2gs_start_to_transmigrate&) {
         if (!link.role || KindOf(link) != Map_Type::Transmigration_Map) return;
         auto& goal = link.role->Of<PracticeGoal>();
         // A start repeated during a run is answered like the first but doesn't set the rounds
         // back.
         if (goal.round < 0) {
             goal.round = 0;
             goal.hurt = 0;
             goal.untilRound = 0;
         }
         g2cs_start_to_transmigrate reply;
         reply.set_ret_code(0);
         link.Send(reply);
     }},
};
}  // namespace

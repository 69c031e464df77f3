/*
 * Plays the server's part for the wheels and their shop. PracticeScores keeps a role's turns,
 * scores, points and purchases. Open tells all wheels and notes which row the client knows; on
 * later ticks TellChanges compares that note with the row now reached and sends the difference.
 * Turn sets scores, the new day makes points of them and clears the wheels, and Buy spends the
 * points.
 */
#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/points_turntable/integral_data_mgr.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/score_turntable.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Each wheel has the values that its measure has reached. Its first turn of a day is free; at midnight the day's score
// buys things.
namespace {
using enum IntegralType;
constexpr IntegralType kAll[] = {vip, level, pay, use};

struct PracticeScores {
    struct Wheel {
        int32_t turns = 0, score = 0, told = 0;  // the row that the client knows
    };
    std::map<IntegralType, Wheel> wheels;
    int32_t points = 0, yesterday = 0, spent = 0;
    std::map<int32_t, int32_t> bought;
    bool isNew = true;
};
PracticeScores& ScoresOf(PracticeRole& role) {
    auto& scores = role.Of<PracticeScores>();
    // exchange clears isNew on the first call whoever the role is, so the rich one gets his start
    // values once and later changes aren't overwritten.
    if (!std::exchange(scores.isNew, false) || !role.isRich) return scores;
    scores.points = 4200;
    scores.yesterday = 1500;
    scores.spent = 300;
    // One turn made, 8 points, and no row told yet.
    scores.wheels[vip] = {1, 8, 0};
    scores.wheels[level] = {2, 10, 0};
    return scores;
}

int32_t MeasureOf(PracticeRole& role, IntegralType type) {
    switch (type) {
        case vip: return role.isRich ? 6 : 0;
        case level: return role.level;
        case pay: return role.isRich ? 980 : 0;
        default: return ScoresOf(role).spent;
    }
}
// Takes the row with the highest threshold that the measure reaches: of 0, 100 and 500 a measure
// of 300 gets 100. Callers use the result without a check, so the table needs a row for each type
// that even the lowest measure reaches.
const IntegralturntableDef* RowOf(PracticeRole& role, IntegralType type) {
    const IntegralturntableDef* best = nullptr;
    for (const IntegralturntableDef& def : IntegralturntableDefManager::instance().data()) {
        if (def.m_type == static_cast<int32_t>(type) && def.m_data <= MeasureOf(role, type) &&
            (!best || def.m_data > best->m_data))
            best = &def;
    }
    return best;
}

void Open(PracticeLink& link, const c2gs_score_open&) {
    if (!link.role) return;
    PracticeScores& scores = ScoresOf(*link.role);
    gs2c_score_open reply;
    for (const IntegralType type : kAll) {
        PracticeScores::Wheel& wheel = scores.wheels[type];
        wheel.told = RowOf(*link.role, type)->m_id;
        score_info& told = *reply.add_info();
        told.set_type(static_cast<int32_t>(type));
        told.set_id(wheel.told);
        told.set_value(MeasureOf(*link.role, type));
        told.set_use_time(wheel.turns);
        told.set_score(wheel.score);
    }
    reply.set_yesterday_score(scores.yesterday);
    link.Send(reply);
}

// Another level, or more that was spent, brings other values.
void TellChanges(PracticeLink& link, float) {
    // Open sets told for all four wheels at once, so one of them shows whether the client has
    // asked yet. Before that it has nothing to update.
    if (!link.role || ScoresOf(*link.role).wheels[vip].told == 0) return;
    for (auto& [type, wheel] : ScoresOf(*link.role).wheels) {
        const IntegralturntableDef* row = RowOf(*link.role, type);
        // Stores the new row and compares the old one in one step, so a change is told once. A
        // measure that grows within the same row sends nothing.
        if (std::exchange(wheel.told, row->m_id) == row->m_id) continue;
        gs2c_score_update message;
        message.set_type(static_cast<int32_t>(type));
        message.set_id(row->m_id);
        message.set_value(MeasureOf(*link.role, type));
        link.Send(message);
    }
}

void Turn(PracticeLink& link, const c2gs_score_rotate& request) {
    const auto type = static_cast<IntegralType>(request.type());
    // The type comes from the request; an unknown one must stop here, before wheels[type] would
    // create an entry for it.
    if (!link.role || std::ranges::count(kAll, type) == 0) return;
    PracticeScores& scores = ScoresOf(*link.role);
    PracticeScores::Wheel& wheel = scores.wheels[type];
    // Chosen before the payment, so this turn still uses the old row even if spending reaches the
    // next one.
    const IntegralturntableDef* row = RowOf(*link.role, type);
    if (wheel.turns > 0) {
        // Without enough gold it ends before anything is changed, and no answer goes out.
        if (!Pay(link, PriceType::Gold, row->m_cost)) return;
        scores.spent += row->m_cost;
    }
    const auto values = TableHelper::GetListIntArray(row->m_score);
    // The turn is counted first, then picks the sector by a fixed rule. With eight values the
    // first turn of the vip wheel gives (1 * 3 + 1) % 8 = 4, the fifth value, and the second gives
    // 7.
    wheel.score = values[static_cast<std::size_t>(++wheel.turns * 3 + request.type()) % values.size()][0];
    gs2c_score_rotate reply;
    reply.set_type(request.type());
    reply.set_value(wheel.score);
    reply.set_use_time(wheel.turns);
    reply.set_cost(scores.spent);
    link.Send(reply);
}

// Some of the day before counts again: "charged,percent;…".
int32_t ScoreOfDay(PracticeRole& role) {
    PracticeScores& scores = ScoresOf(role);
    int32_t share = 0, product = 1;
    for (const auto& entry : TableHelper::GetListIntArray(Helpers::globalVariable()->m_score_rotate)) {
        // The last entry reached wins, so they have to be in rising order.
        if (entry[0] <= MeasureOf(role, pay)) share = entry[1];
    }
    // One wheel that wasn't turned makes the product 0. With a share of 20 and 1500 from
    // yesterday, 300 are then left; scores of 8, 10, 3 and 2 would add 480.
    for (const IntegralType type : kAll) product *= scores.wheels[type].score;
    return share * scores.yesterday / 100 + product;
}
const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    PracticeScores& scores = ScoresOf(*link.role);
    // Works from right to left: ScoreOfDay still reads the old yesterday, its result replaces that
    // and is then added to the points. The wheels are cleared only afterwards, because the product
    // needs their scores.
    scores.points += scores.yesterday = ScoreOfDay(*link.role);
    for (auto& [type, wheel] : scores.wheels) wheel.turns = wheel.score = 0;
}};

struct Offer {
    int32_t item, count, most, price;
};
constexpr Offer kShop[] = {{43000006, 1, 10, 120}, {45000001, 5, 5, 200}, {70000022, 1, 3, 600},
                           {47100008, 1, 5, 300},  {30020002, 1, 4, 450}, {40000301, 5, 10, 100},
                           {41000011, 3, 0, 80},   {40000034, 2, 20, 150}};

void OpenShop(PracticeLink& link, const c2gs_score_shop_open&) {
    if (!link.role) return;
    PracticeScores& scores = ScoresOf(*link.role);
    gs2c_score_shop_open reply;
    reply.set_total_score(scores.points);
    for (const Offer& offer : kShop) {
        score_shop_item_info& told = *reply.add_infos();
        // The size already includes the new entry, so slots count from 1. Buy relies on this when
        // it takes 1 off for the place in kShop.
        told.set_index(reply.infos_size());
        told.set_item_data_id(offer.item);
        told.set_binded(0);
        told.set_num(offer.count);
        told.set_buy_times(scores.bought[told.index()]);
        told.set_limit_buy_times(offer.most);
        told.set_score(offer.price);
    }
    link.Send(reply);
}
void Buy(PracticeLink& link, const c2gs_score_shop_buy& request) {
    if (!link.role || request.index() < 1 || request.index() > static_cast<int32_t>(std::size(kShop)) ||
        request.times() < 1)
        return;
    PracticeScores& scores = ScoresOf(*link.role);
    const Offer& offer = kShop[request.index() - 1];
    int32_t& bought = scores.bought[request.index()];
    // In 64 bits, since 600 points times 4000000 would exceed an int32_t. Once the price is known
    // not to exceed the points, it fits again and can be cast below.
    const int64_t price = int64_t{offer.price} * request.times();
    if (bought + request.times() > offer.most || price > scores.points) return;
    // The last check before anything changes: a refused purchase costs no points and doesn't count
    // towards the limit.
    if (!HasRoom(link, offer.item, offer.count * request.times(), 0)) return;
    bought += request.times();
    scores.points -= static_cast<int32_t>(price);
    GiveItem(link, offer.item, offer.count * request.times(), 0);
    gs2c_score_shop_buy reply;
    reply.set_index(request.index());
    // Sends totals, as HasBought stores them without adding.
    reply.set_buy_times(bought);
    reply.set_score(scores.points);
    link.Send(reply);
}

const PracticeTick kTick{&TellChanges};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_score_open, Open},
    {GameCode::cmd_c2gs_score_rotate, Turn},
    {GameCode::cmd_c2gs_score_shop_open, OpenShop},
    {GameCode::cmd_c2gs_score_shop_buy, Buy},
};
}  // namespace

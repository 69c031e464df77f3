/*
 * Plays the server of the wheel for a practice world. A turn checks what was charged, takes the
 * price and keeps the prize waiting; the client's second message pays it and adds it to the won
 * ones. Their number is the index of the next step, so the wheel moves on only with the payment.
 * The other answers tell the steps, the progress and some made-up records.
 */
#include "features/recharge/recharge_practice.h"
#include "items/items_practice.h"
#include "proto/gambling.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// Three steps: one of gold, one of things, and one for which more has to be charged. What was won is paid once the
// client has shown it; a turn that never ended is told again.
namespace {
// In a step of gold the value is in ten-thousandths of the step's cost, so 12000 of 100 gives 120.
// In a step of things the key is the item and the value its number.
struct Prize {
    int32_t key, value;
};
// The cost counts twice: as the sum that must have been charged, and as the gold that the turn
// takes.
struct Stage {
    int32_t cost;
    bool isGold;
    std::vector<Prize> prizes;
};
// The order matters: a step's index is its id less one, and the place of a prize decides whether
// it is won.
const Stage kSteps[] = {{100,
                         true,
                         {{3, 12000},
                          {4, 13000},
                          {5, 15000},
                          {6, 18000},
                          {7, 20000},
                          {8, 25000},
                          {9, 30000},
                          {10, 50000},
                          {2, 11000},
                          {1, 10000}}},
                        {500,
                         false,
                         {{70000022, 3},
                          {43000006, 5},
                          {45000001, 10},
                          {47100008, 3},
                          {30020002, 2},
                          {40000034, 5},
                          {45000002, 5},
                          {41000011, 10},
                          {50020003, 30},
                          {43000007, 50}}},
                        {2000,
                         true,
                         {{3, 12000},
                          {4, 13000},
                          {5, 15000},
                          {6, 18000},
                          {7, 20000},
                          {8, 25000},
                          {9, 30000},
                          {10, 80000},
                          {2, 11000},
                          {1, 10000}}}};

struct PracticeRiches {
    std::vector<int32_t> won;  // by step, the keys
    // The key of the prize that is decided but not yet paid. 0 means none, so no prize may have
    // the key 0.
    int32_t waiting = 0;
    // Below 0 until ChargedBy is first called, then what had been paid by that time.
    int32_t paidBefore = -1;
};

// Since the wheel stands there.
int32_t ChargedBy(PracticeRole& role) {
    constexpr int32_t kOfRich = 980;
    auto& riches = role.Of<PracticeRiches>();
    if (riches.paidBefore < 0) riches.paidBefore = PaidBy(role);
    // A rich role with 300 paid before and 1100 by now has 980 + 1100 - 300 = 1780. The 980 alone
    // is enough for the first two steps but not for the third.
    return (role.isRich ? kOfRich : 0) + PaidBy(role) - riches.paidBefore;
}

void Turn(PracticeLink& link, const c2gs_get_gambling_get1&) {
    // The client takes 0 for a won turn and has a text for each of 1 to 3, so the order is fixed.
    enum : int32_t { kDone, kNoGold, kNotCharged, kNoneLeft };
    if (!link.role) return;
    auto& riches = link.role->Of<PracticeRiches>();
    const std::size_t next = riches.won.size();
    gs2c_get_gambling_get1 reply;
    // A prize still waiting is told again and no second price is taken. The end of the steps is
    // checked before kSteps[next] is read, and Pay comes last because it takes the gold.
    if (riches.waiting != 0)
        reply.set_errorcode(kDone);
    else if (next >= std::size(kSteps))
        reply.set_errorcode(kNoneLeft);
    else if (ChargedBy(*link.role) < kSteps[next].cost)
        reply.set_errorcode(kNotCharged);
    else if (!Pay(link, PriceType::Gold, kSteps[next].cost))
        reply.set_errorcode(kNoGold);
    else {
        reply.set_errorcode(kDone);
        // The prize follows from the step, not from chance, so tests can rely on it. The first
        // step gives place 4, which is key 7; the second gives (5 + 4) % 10 = 9, the last prize.
        riches.waiting = kSteps[next].prizes[(next * 5 + 4) % kSteps[next].prizes.size()].key;
    }
    // After a refusal this is 0, because those branches are reached only with nothing waiting.
    reply.set_reward_id(riches.waiting);
    link.Send(reply);
}

// The caller has made sure that the link has a role.
void PayWon(PracticeLink& link) {
    auto& riches = link.role->Of<PracticeRiches>();
    // Taking the key also clears it, so a repeated message pays nothing.
    const int32_t key = std::exchange(riches.waiting, 0);
    if (key == 0) return;
    // The step has to be looked up before the key is added to won, which moves the index on.
    const Stage& step = kSteps[riches.won.size()];
    const auto prize = std::ranges::find(step.prizes, key, &Prize::key);
    riches.won.push_back(key);
    // Key 7 of the first step pays 100 * 20000 / 10000 = 200 gold.
    if (step.isGold)
        GiveCoins(link, int64_t{step.cost} * prize->value / 10000, PriceType::Gold);
    else
        GiveItem(link, prize->key, prize->value, 0);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_get_gambling_cfg,
     [](PracticeLink& link, const c2gs_get_gambling_cfg&) {
         gs2c_get_gambling_cfg reply;
         int32_t id = 0;
         for (const Stage& step : kSteps) {
             gamblingCfgs2c& told = *reply.add_cfginfo();
             told.set_id(++id);
             told.set_condition(Format("1,{0}", step.cost));
             // The client reads the price from the second number.
             told.set_cost(Format("2,{0}", step.cost));
             std::string cell;
             // An entry needs six numbers to be read by the client. For gold it takes the first
             // and the last, for things the second and the third.
             for (const Prize& prize : step.prizes)
                 cell += step.isGold ? Format("{0},0,0,0,0,{1};", prize.key, prize.value)
                                     : Format("0,{0},{1},0,2,0;", prize.key, prize.value);
             told.set_reward(cell);
             // The client takes 3 for a step of things and other values for gold.
             told.set_isgold(step.isGold ? 1 : 3);
         }
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_get_gambling_info,
     [](PracticeLink& link, const c2gs_get_gambling_info&) {
         if (!link.role) return;
         gs2c_get_gambling_info reply;
         reply.set_all_gold(ChargedBy(*link.role));
         for (const int32_t key : link.role->Of<PracticeRiches>().won) {
             gambling_reward& told = *reply.add_reward();
             // The size already includes the new entry, so the ids run from 1 like those of the
             // steps.
             told.set_id(reply.reward_size());
             told.set_reawrd_id(key);
         }
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_get_gambling_get1, Turn},
    {GameCode::cmd_c2gs_get_gambling_get2,
     [](PracticeLink& link, const c2gs_get_gambling_get2&) {
         if (!link.role) return;
         // Paid before the answer goes out, since the client then asks for its progress, which
         // must include this step.
         PayWon(link);
         link.Send(gs2c_get_gambling_get2());
     }},
    {GameCode::cmd_c2gs_get_gambling_all,
     [](PracticeLink& link, const c2gs_get_gambling_all&) {
         gs2c_get_gambling_all reply;
         std::size_t next = 0;
         for (const PracticePlayer& player : PracticePlayers()) {
             // One prize of the step of things for each player, so there may be no more players
             // than prizes.
             const Prize& prize = kSteps[1].prizes[next++];
             gambling_reward_all& told = *reply.add_reward_all();
             told.set_name(std::string(player.name));
             told.set_item_id(prize.key);
             told.set_num(prize.value);
         }
         link.Send(reply);
     }},
};
}  // namespace

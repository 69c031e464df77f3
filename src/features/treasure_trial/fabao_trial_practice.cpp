/*
 * Plays the server's side of the treasure box for practice. Three requests arrive through kAnswers
 * and share one PracticeTrial per role: Open takes payment, chooses how many times over the box
 * pays and raises the counters, while the other two only read them back. A link without a role
 * gets no answer.
 */
#include "config/codes.h"
#include "config/settings.h"
#include "items/items_practice.h"
#include "proto/fabao.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The box pays up to five times over.
namespace {
struct PracticeTrial {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    int32_t paid = 0;  // openings with ingots
    int32_t openings = 0, best = 0;
};

void Open(PracticeLink& link, const c2gs_fabao_trail_reward&) {
    // The factors run in a circle that moves on only with a successful opening: the first gives 1,
    // the fifth 5, the eighth 1 again.
    constexpr int32_t kNoGold = 1, kTimes[] = {1, 2, 1, 1, 5, 1, 3};
    if (!link.role) return;
    const ConstDefineDefManager& constants = ConstDefineDefManager::instance();
    const auto prices = constants.GetConstListIntArray(ConstDefine::FaBaoTrialCostItem);
    PracticeTrial& trial = link.role->Of<PracticeTrial>();
    const auto pay = [&] {
        // A key goes first and leaves paid alone. Otherwise paid picks the price row and stays on
        // the last: with three rows, 0, 1, 2, 3 give rows 0, 1, 2, 2.
        if (PayItems(link, constants.GetConstInt(ConstDefine::FaBaoTrialCostItem), 1)) return true;
        const auto next = std::min(static_cast<std::size_t>(trial.paid), prices.size() - 1);
        if (!Pay(link, PriceType::Gold, prices[next][1])) return false;
        ++trial.paid;
        return true;
    };
    gs2c_fabao_trail_reward reply;
    reply.set_errcode(pay() ? 0 : kNoGold);
    // A refused payment leaves 0, so neither best nor the items change.
    reply.set_times(reply.errcode() == 0 ? kTimes[trial.openings++ % std::size(kTimes)] : 0);
    trial.best = std::max(trial.best, reply.times());
    for (const auto& item : constants.GetConstListIntArray(ConstDefine::FaBaoTrialRewardItem)) {
        if (reply.times() > 0) GiveItem(link, item[0], item[1] * reply.times(), 0);
    }
    link.Send(reply);
}

void TellRecords(PracticeLink& link, const c2gs_get_fabao_trail_record&) {
    if (!link.role) return;
    gs2c_get_fabao_trail_record reply;
    const auto add = [&](const std::string& name, int32_t times) {
        fabao_trail_record& record = *reply.add_record_list();
        record.set_name(name);
        record.set_times(times);
    };
    // The others get 1 to 4 times: id 7 gives 7 % 4 + 1 = 4.
    for (const PracticePlayer& player : PracticePlayers()) add(player.name, static_cast<int32_t>(player.id % 4) + 1);
    if (const int32_t best = link.role->Of<PracticeTrial>().best; best > 0) add(link.role->name, best);
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_fabao_trail_gold_times,
     [](PracticeLink& link, const c2gs_fabao_trail_gold_times&) {
         if (!link.role) return;
         gs2c_fabao_trail_gold_times reply;
         reply.set_times(link.role->Of<PracticeTrial>().paid);
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_fabao_trail_reward, Open},
    {GameCode::cmd_c2gs_get_fabao_trail_record, TellRecords},
};
}  // namespace

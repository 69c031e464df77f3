/*
 * Plays the server's part in idle farming. Each role keeps a PracticeRest with two separate
 * accounts: since and level for the rest begun in the town, away for the time nobody played. Tick
 * keeps role.seen fresh, so that the next Welcome can measure the absence; Begin, Collect and
 * Claim answer the client's requests.
 */
#include "config/skill_tables.h"
#include "features/idle_farming/onhook_data.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/onhook.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Rest that pays: what the role earns while it sits in the town, and while nobody plays it.
namespace {
struct PracticeRest {
    int64_t since = 0;  // Unix seconds
    int32_t level = 0;  // 0: it doesn't rest
    int32_t away = 0;   // seconds, not paid yet
    float sinceSave = 0;
};

int64_t Now() { return PracticeServer::Now() / 1000; }
// At level 0 the start is stale and doesn't count. Time beyond the limit is lost: with 12 hours
// allowed, 13 still give 43200 s.
int32_t RestedFor(const PracticeRest& rest) {
    const int64_t most = int64_t{UIOnhookRewardDataMgr::LimitHours()} * 3600;
    return rest.level == 0 ? 0 : static_cast<int32_t>(std::min(Now() - rest.since, most));
}
// Only full minutes count, as the division comes first: 7384 s at level 10 are 123 × 10 = 1230.
int32_t WorthOf(const PracticeRole& role, int32_t away) { return away / 60 * role.level; }

void TellRest(PracticeLink& link) {
    const auto& rest = link.role->Of<PracticeRest>();
    gs2c_onhook_exp resting;
    resting.set_onhook_time(RestedFor(rest));
    resting.set_onhook_level(rest.level);
    link.Send(resting);
}

void Welcome(PracticeLink& link) {
    constexpr int64_t kIsLong = 600, kMost = 24 * 3600;
    PracticeRole& role = *link.role;
    auto& rest = role.Of<PracticeRest>();
    TellRest(link);
    // A role never seen has 0 here and was not away. An absence under 600 s changes nothing, so an
    // older unpaid one is told again; a longer one replaces it, up to a day. This must run before
    // seen is set anew.
    if (role.seen > 0 && Now() - role.seen >= kIsLong)
        rest.away = static_cast<int32_t>(std::min(Now() - role.seen, kMost));
    role.seen = Now();
    if (rest.away == 0) return;
    gs2c_offline_exp earned;
    earned.set_offline_time(rest.away);
    earned.set_offline_exp(WorthOf(role, rest.away));
    link.Send(earned);
}

void Tick(PracticeLink& link, float) { link.role->seen = Now(); }

void Begin(PracticeLink& link, const c2gs_onhook_req& request) {
    if (!link.role) return;
    gs2c_onhook_req reply;
    // A level without a row is refused, and a rest already under way goes on untouched.
    reply.set_ret_code(OfflineExpDefManager::instance().GetDataByID(request.onhook_level()) ? 0 : 1);
    if (reply.ret_code() == 0) {
        auto& rest = link.role->Of<PracticeRest>();
        rest.since = Now();
        rest.level = request.onhook_level();
    }
    link.Send(reply);
}

void Collect(PracticeLink& link, const c2gs_get_onhook_exp&) {
    if (!link.role) return;
    auto& rest = link.role->Of<PracticeRest>();
    const OfflineExpDef* level = OfflineExpDefManager::instance().GetDataByID(rest.level);
    gs2c_get_onhook_exp reply;
    reply.set_ret_code(!level);
    if (level) {
        // Taken before the level is cleared, since RestedFor gives 0 afterwards.
        const int32_t seconds = RestedFor(rest);
        rest.level = 0;
        GiveExperience(link, static_cast<int64_t>(seconds * 0.03 * level->m_expreward));
        GiveCoins(link, level->m_coinreward * (seconds / UIOnhookRewardDataMgr::EarningsInterval()));
    }
    link.Send(reply);
}

void Claim(PracticeLink& link, const c2gs_get_offline_exp& request) {
    constexpr int32_t kDouble = 2, kPrice = 100, kFivefoldPrice = 400;
    if (!link.role) return;
    int32_t& away = link.role->Of<PracticeRest>().away;
    const int32_t times = std::clamp(request.type(), 1, 5);
    // 1 is free, 2 costs 100, and 3 to 5 cost 400.
    const int32_t price = times < kDouble ? 0 : times == kDouble ? kPrice : kFivefoldPrice;
    // Who can't pay gets no answer, and his time away stays to be claimed.
    if (!Pay(link, PriceType::Gold, price)) return;
    // The time is cleared as it is paid. A second claim is still answered, but is worth 0.
    GiveExperience(link, int64_t{WorthOf(*link.role, std::exchange(away, 0))} * times);
    link.Send(gs2c_get_offline_exp());
}

const PracticeWelcome kWelcome{6, Welcome};
const PracticeTick kTick{&Tick};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_onhook_exp,
     [](PracticeLink& link, const c2gs_onhook_exp&) {
         if (link.role) TellRest(link);
     }},
    {GameCode::cmd_c2gs_onhook_req, Begin},
    {GameCode::cmd_c2gs_get_onhook_exp, Collect},
    {GameCode::cmd_c2gs_get_offline_exp, Claim},
};
}  // namespace

/*
 * Runs the client's side of the guild's purgatory: the tries, the bought strength, the wave and
 * the time of the fight. Requests go out through static functions, and the handlers at the end
 * pass the server's messages to the manager, which changes its fields and often raises an event
 * for the pages. The fight's clock starts on arrival or with a wave message, whichever is first,
 * and ends with victory, failure or arrival on another map. IsSuccess and SuccessStr outlive the
 * fight, because the map's outcome is made from them.
 */
#include "features/guild_boss/purgatory.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "features/dungeons/challenge_result.h"
#include "features/guild/guild_info.h"
#include "features/team/team_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "player/money.h"
#include "proto/guild_activity.pb.h"
#include "proto/scene.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// Ties the manager's contents to the role, so that tries, strength and a running clock do not pass
// to the next one.
static const Step s_leaveRole{LeaveRole::GuildPurgatoryManager, &GuildPurgatoryManager::Renew};

namespace {
GuildPurgatoryManager& Manager() { return GuildPurgatoryManager::instance(); }
// All settings are in row 1. It may be null, so each caller tests it.
const Guild_purgatory_infoDef* Settings() { return Guild_purgatory_infoDefManager::instance().GetDataByID(1); }

std::string Duration(int32_t seconds) {
    constexpr int32_t kMinutes = 30053, kSeconds = 303503002;
    // 125 seconds give 2 minutes and 5 seconds; 45 give the seconds alone; 120 give 2 minutes and
    // 0 seconds.
    return (seconds >= 60 ? Helpers::Language(kMinutes, seconds / 60) : "") + Helpers::Language(kSeconds, seconds % 60);
}
}  // namespace

GuildPurgatoryManager::GuildPurgatoryManager() {
    Listen(SceneEventEnum::SceneChangeOver, this, &GuildPurgatoryManager::Arrive);
}

int32_t GuildPurgatoryManager::maxWave() {
    // Counts rows, while Get looks for ids, so the table must number its waves from 1 without
    // gaps.
    return static_cast<int32_t>(std::ranges::size(Guild_purgatoryDefManager::instance().data()));
}
const Guild_purgatoryDef* GuildPurgatoryManager::Get(int32_t wave) {
    return Guild_purgatoryDefManager::instance().GetDataByID(wave);
}

// An entry of another shape than "cost,bonus,…" costs and brings nothing.
std::vector<GuildPurgatoryManager::Spend> GuildPurgatoryManager::Spends() {
    std::vector<Spend> spends;
    const Guild_purgatory_infoDef* settings = Settings();
    // An entry of the wrong shape still takes its place in the list; left out, it would shift the
    // prices of all later levels.
    for (const std::vector<int32_t>& entry :
         TableHelper::GetListIntArray(settings ? settings->m_guild_purgatory_spend : ""))
        spends.push_back(entry.size() == 3 ? Spend{entry[0], entry[1]} : Spend{});
    return spends;
}
GuildPurgatoryManager::Spend GuildPurgatoryManager::GetSpend(int32_t level) {
    const std::vector<Spend> spends = Spends();
    // Level 1 is at place 0. Level 0 becomes -1, which without a sign is a huge number, so the one
    // test below rejects it as well as levels past the end.
    const auto place = static_cast<std::size_t>(level - 1);
    return place < spends.size() ? spends[place] : Spend{};
}

const Guild_purgatory_special_awardDef* GuildPurgatoryManager::GetSpecialAwardWithEndTime(int32_t seconds) {
    for (const Guild_purgatory_special_awardDef& def : Guild_purgatory_special_awardDefManager::instance().data()) {
        // The table counts minutes: a row of 10 serves up to 600 seconds, and 601 goes on to a
        // later row. Rows must therefore rise in time, or a slower award would be found first.
        // Null means slower than all of them.
        if (def.m_time * 60 >= seconds) return &def;
    }
    return nullptr;
}

// ---- Requests

void GuildPurgatoryManager::RequestGuildPurgatoryInfo() {
    const int64_t guild = GuildInfo::instance().Leagueid();
    if (guild == 0 || !Settings()) return;
    c2gs_league_guild_purgatory_info request;
    request.set_copy_id(Settings()->m_copyId);
    request.set_guildid(guild);
    MapServer::instance().Send(request);
}

bool GuildPurgatoryManager::RequestFightUp() {
    constexpr int32_t kNeedsTeam = 400004015, kLeaderPays = 400004017;
    const TeamManager& team = TeamManager::instance();
    const bool isLeader = team.m_leaderID == Helpers::playerInfo().m_ID;
    // Having no team is told first, as only members of one can be sent to their leader.
    if (team.m_teamID < 1 || !isLeader) {
        Helpers::Say(team.m_teamID < 1 ? kNeedsTeam : kLeaderPays);
        return false;
    }
    // The price is that of the next purchase: with 2 bought, level 3. Nothing is counted here;
    // PlusSuccess does that once the server agrees.
    if (!Money::CanPay(Currency_Type::Shoe_Type, GetSpend(instance().m_spendPromote + 1).cost)) return false;
    return SendOnce(c2gs_league_guild_purgatory_promote(), {GameCode::cmd_gs2c_league_guild_purgatory_promote});
}

void GuildPurgatoryManager::RequestBeginGuildPrugatory() {
    if (!Settings()) return;
    c2gs_pre_enter_copy_map request;
    request.set_copy_id(Settings()->m_copyId);
    request.set_enter_type(static_cast<int32_t>(Map_Type::GuildPurgatory));
    MapServer::instance().Send(request);
}

// ---- The server's words

void GuildPurgatoryManager::Init(int32_t triesLeft, int32_t strength) {
    // The message can also come during a fight, whose wave must not fall back to 1.
    if (!m_began) m_currentWave = 1;
    m_surplus = triesLeft;
    m_spendPromote = strength;
    m_isInit = true;
    Raise(UIEventEnum::Guild_Purgatory_Reflush);
}
void GuildPurgatoryManager::PlusSuccess() {
    // Counted first, so that the report names the level just bought and its price: from 2 to 3, it
    // is GetSpend(3), the same that RequestFightUp tested.
    ++m_spendPromote;
    Raise(ReportEventEnum::GoldPurchurse, Format("帮派炼狱buff档次：{0}", m_spendPromote), 1,
          GetSpend(m_spendPromote).cost);
    Raise(UIEventEnum::Guild_Purgatory_Reflush);
}
void GuildPurgatoryManager::ResetSuccess() {
    // A try is used up, but the count stops at 0.
    m_surplus = std::max(m_surplus - 1, 0);
    m_currentWave = 1;
    m_spendPromote = 0;
}
// A link that comes back arrives a second time.
void GuildPurgatoryManager::Arrive() {
    if (SceneHelper::s_currentMapType() == Map_Type::GuildPurgatory) return Begin();
    // On any other map no fight goes on, so the next arrival starts a new clock.
    m_began.reset();
}
void GuildPurgatoryManager::Begin() {
    // Only the first call sets the start: arrival at 100, a wave at 130 and victory at 400 make
    // 300 seconds, not 270.
    if (!m_began) m_began = Clock::RealTime();
}
void GuildPurgatoryManager::SetGuildPurgatoryCopyWave(int32_t wave) {
    // Covers a wave that is told before the change of scene is over.
    Begin();
    m_currentWave = wave;
    Raise(UIEventEnum::CopyMap_RefreshNumber);
}
void GuildPurgatoryManager::CompleteGuildPurgatoryCopy() {
    constexpr int32_t kDone = 400004012, kReward = 10036;
    // Takes the start and clears it in one step. If there was none, the start counts as now and
    // the duration is 0.
    const double now = Clock::RealTime(), began = std::exchange(m_began, std::nullopt).value_or(now);
    SuccessStr = Helpers::Language(kDone, Duration(static_cast<int32_t>(now - began)), Helpers::Language(kReward));
    IsSuccess = true;
    // Opened last, when the text and the success are already in place.
    UIManager::instance().OpenUI("UIChallengeResult");
}

void GuildPurgatoryManager::ChallengeFail() {
    m_began.reset();
    IsSuccess = false;
}

// The lambda reads the manager when the outcome is wanted. SuccessStr may still hold the words of
// an earlier victory, since ChallengeFail leaves it, so it is used only for a win.
static const MapOutcome s_outcome{Map_Type::GuildPurgatory, [] {
                                      constexpr int32_t kLeaves = 30119;
                                      const bool isWon = Manager().IsSuccess;
                                      return ChallengeOutcome{
                                          {.isWon = isWon, .text = isWon ? Manager().SuccessStr : ""},
                                          Helpers::Language(kLeaves)};
                                  }};
static const Processers s_purgatory{
    {GameCode::cmd_gs2c_league_guild_purgatory_info,
     [](const gs2c_league_guild_purgatory_info& message) {
         Manager().Init(message.purgatory_count(), message.promote_num());
     }},
    {GameCode::cmd_gs2c_league_guild_purgatory_promote,
     [](const gs2c_league_guild_purgatory_promote& message) {
         // The one reply brings both a purchase, 0, and a reset, 3; other codes change nothing.
         enum : int32_t { kBought, kReset = 3 };
         if (message.ret_code() == kBought) Manager().PlusSuccess();
         if (message.ret_code() == kReset) Manager().ResetSuccess();
     }},
    {GameCode::cmd_gs2c_league_guild_purgatory_copy_wave,
     [](const gs2c_league_guild_purgatory_copy_wave& message) { Manager().SetGuildPurgatoryCopyWave(message.wave()); }},
    {GameCode::cmd_gs2c_league_guild_purgatory_copy_award,
     [](const gs2c_league_guild_purgatory_copy_award&) { Manager().CompleteGuildPurgatoryCopy(); }},
    {GameCode::cmd_gs2c_league_guild_purgatory_fail,
     [](const gs2c_league_guild_purgatory_fail&) { Manager().ChallengeFail(); }},
};

/*
 * Keeps the client's view of the day: rounds and counts for each goal, points and claimed chests.
 * The constructor takes the goals from the table; the server's messages and the role's numbers 68
 * and 69 then fill them in, and these changes end in HasChanged, which updates the red dot and has
 * the lists refilled. DailyInfoData judges a single goal, and IsWaiting joins its tests for the
 * dot. Claim changes nothing here: a chest counts as claimed once the server sends the new mask.
 */
#include "features/daily_goals/daily_manager.h"

#include "config/task_tables.h"
#include "features/guild/guild_info.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/variants.h"
#include "proto/goal.pb.h"
#include "scene/red_village.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// ---- A goal

namespace {
int32_t SecondOf(const std::string& clock) {
    const std::vector<int32_t> parts = Helpers::NormalDecodeToInt(clock, ':');
    // "23:30" gives 84600; a text without a colon gives 0.
    return parts.size() < 2 ? 0 : parts[0] * 3600 + parts[1] * 60;
}
}  // namespace

DailyInfoData::DailyInfoData(const Daily_goalDef& def) : m_def(&def) {
    const std::string text = def.m_time == 0 ? "0" : Helpers::Language(def.m_time);
    // A goal without hours keeps timeStr and m_hours empty, which GetIsOnTime takes as open all
    // day.
    if (text == "0") return;
    timeStr = text;
    // "10:00-12:00;20:00-21:00" becomes the pairs 36000, 43200 and 72000, 75600.
    for (const std::string& hours : Split(text, ';')) {
        const std::vector<std::string> ends = Split(hours, '-');
        m_hours.emplace_back(SecondOf(ends[0]), ends.size() > 1 ? SecondOf(ends[1]) : 0);
    }
}

bool DailyInfoData::IsDone() const { return DoneCount >= m_def->m_goal_max_cnt; }
bool DailyInfoData::GetIsUseYuanBao() const {
    // Goals with these ids don't light the dot, as IsWaiting leaves them out.
    constexpr int32_t kPaid[] = {10, 21, 33};
    return std::ranges::find(kPaid, m_def->m_id) != std::end(kPaid);
}
bool DailyInfoData::GetIsOnTime(const DateTime& now) const {
    const int64_t second = (now - now.Date()).count() / DateTime::kSecond;
    return m_hours.empty() || std::ranges::any_of(m_hours, [&](const auto& hours) {
               // Both ends are excluded, so 23:00-24:00 holds from second 82801 to 86399.
               // UIDailyList::Frame times its refresh by this strict start; change the two
               // together.
               return hours.first < second && second < hours.second;
           });
}

bool DailyInfoData::IsUnlock() const {
    enum : int32_t { kWindow = 1, kJump };
    if (!UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(m_def->m_taskID), false))
        return false;
    const GamePlayerInfo& player = Helpers::playerInfo();
    if (m_def->m_openType == kJump) {
        // Jump goals are settled here and skip the guild test: the player needs the transmit ring
        // power, and a red player inside the red village can't leave this way.
        return SpecialRingMgr::instance().HaveTransmit() &&
               !(player.IsRedPlayer() && RedVillageHelper::IsInRedVillage(player.m_pos));
    }
    // GoToGoal leads these ids elsewhere before it uses their window's name, so that name must not
    // ask for a guild. Keep the ids in step with the ones there.
    constexpr int32_t kLedThere[] = {6, 19, 20};
    const bool isLed = std::ranges::find(kLedThere, m_def->m_id) != std::end(kLedThere);
    const bool needsGuild = m_def->m_openType == kWindow && m_def->m_uiName == "UIGuild" && !isLed;
    return !needsGuild || GuildInfo::instance().GetIsUnLock(false);
}
bool DailyInfoData::IsWaiting() const {
    return !IsDone() && !GetIsUseYuanBao() && IsUnlock() && GetIsOnTime(Helpers::DTServerTime());
}

// ---- All of them

namespace {
void HasChanged() {
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::AllPlayActivity);
    Raise(UIEventEnum::Ref_DailyList);
}
// The shift stays below 32, so ids 32 apart would share a bit. The practice server builds its mask
// in the same way, and both have to agree: chest 2 is the value 4.
uint32_t BitOf(const Liveness_awardDef& chest) { return 1U << (chest.m_id & 31); }

const Step s_newSession{NewSession::DailyManager, &DailyManager::Renew};
// The dot is lit by a chest that can be claimed or by a goal that can be done right now.
const RedDotRule s_waits{
    XRedDotEnum::AllPlayActivity, [] {
        const DailyManager& day = DailyManager::instance();
        const auto chests = Liveness_awardDefManager::instance().data();
        return std::ranges::any_of(chests, [&](const auto& chest) { return day.CanClaim(chest); }) ||
               std::ranges::any_of(day.Goals(), [](const auto& goal) { return goal.second.IsWaiting(); });
    }};
const Variants s_points{Variants::OfRole,
                        {{68, [](int32_t points) { DailyManager::instance().SetLiveness(points); }},
                         {69, [](int32_t mask) { DailyManager::instance().SetLivenessAward(mask); }}}};
const Processers s_goals{
    {GameCode::cmd_gs2c_all_daily_goal_info,
     [](const gs2c_all_daily_goal_info& message) { DailyManager::instance().InitNetMsg(message); }},
    {GameCode::cmd_gs2c_daily_goal_info_update,
     [](const gs2c_daily_goal_info_update& message) { DailyManager::instance().InitNetMsg(message.goal_info()); }},
    {GameCode::cmd_gs2c_get_liveness_award, [](const gs2c_get_liveness_award&) {}},  // the role's numbers tell
};
}  // namespace

DailyManager::DailyManager() {
    for (const Daily_goalDef& def : Daily_goalDefManager::instance().data()) {
        // Goals that aren't open never enter the map, so news about them is dropped in InitNetMsg.
        if (def.m_is_open != 0) m_goals.emplace(def.m_id, DailyInfoData(def));
    }
}

int32_t DailyManager::MostLiveness() const {
    // The highest points a chest asks for, or 0 if the table is empty.
    int32_t most = 0;
    for (const Liveness_awardDef& chest : Liveness_awardDefManager::instance().data())
        most = std::max(most, chest.m_liveness);
    return most;
}
bool DailyManager::IsClaimed(const Liveness_awardDef& chest) const { return (m_claimed & BitOf(chest)) != 0; }
bool DailyManager::CanClaim(const Liveness_awardDef& chest) const {
    // Points are compared, not spent: one total can open several chests, and the mask alone stops
    // a second claim.
    return !IsClaimed(chest) && m_points >= chest.m_liveness;
}
void DailyManager::Claim(const Liveness_awardDef& chest) {
    c2gs_get_liveness_award request;
    request.set_liveness_id(chest.m_id);
    SendOnce(request, {GameCode::cmd_gs2c_get_liveness_award});
}

void DailyManager::InitNetMsg(const gs2c_all_daily_goal_info& message) {
    // The message may leave out goals without any count, as the practice server does, so
    // yesterday's numbers have to be cleared first.
    for (auto goal = m_goals.begin(); goal != m_goals.end(); ++goal)
        goal.value().DoneCount = goal.value().m_hasConditionNum = 0;
    for (const daily_goal_info& goal : message.goal_infos()) InitNetMsg(goal);
    // Each goal above has raised this already, but a message without goals, as on a new day, still
    // has to show the cleared counts.
    HasChanged();
}
void DailyManager::InitNetMsg(const daily_goal_info& told) {
    auto goal = m_goals.find(told.goal_id());
    if (goal == m_goals.end()) return;
    goal.value().DoneCount = told.done_goal_cnt();
    goal.value().m_hasConditionNum = told.has_condition_cnt();
    HasChanged();
}
void DailyManager::SetLiveness(int32_t points) {
    m_points = points;
    HasChanged();
}
void DailyManager::SetLivenessAward(int32_t mask) {
    // The number arrives signed; as unsigned, bit 31 is tested like the others.
    m_claimed = static_cast<uint32_t>(mask);
    HasChanged();
}

/*
 * Holds the goals of two series, one counted from the server's opening and one from a merger, and
 * works out which goal runs now. The configuration fills a series and asks for its progress; that
 * answer fills in each goal, raises GoalRefresh and updates the series' red dot. The answer to a
 * claim leads back to the same progress request, so the server's word decides what was taken. The
 * configuration has to come first, since progress is neither asked for nor kept without goals to
 * hold it.
 */
#include "features/goals/final_goal.h"

#include "config/codes.h"
#include "features/activities/activity_manager.h"
#include "features/activities/reward_records.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/goal.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum FinalGoalMgr::FinalOrMerge;
using Series = FinalGoalMgr::FinalOrMerge;

FinalGoalMgr& Manager() { return FinalGoalMgr::instance(); }
constexpr XRedDotEnum DotOf(Series type) { return type == FinalGoal ? XRedDotEnum::FianlGoal : XRedDotEnum::MergeGoal; }

const Step s_leaveRole{LeaveRole::FinalGoalMgr, &FinalGoalMgr::Empty};
const Inquiry s_final{EnterRole::FinalGoal, &FinalGoalMgr::RequestFinalGoalcfg};
const Inquiry s_merge{EnterRole::MergeGoal, &FinalGoalMgr::RequestMergeGoalcfg};
const RedDotRule s_finalDot{DotOf(FinalGoal), [] { return Manager().GetCanGetReward(FinalGoal); }};
const RedDotRule s_mergeDot{DotOf(MergeGoal), [] { return Manager().GetCanGetReward(MergeGoal); }};

const Processers kMessages{
    {GameCode::cmd_gs2c_final_goal_cfg,
     [](const gs2c_final_goal_cfg& message) { Manager().ReceiveCfg(message, FinalGoal); }},
    {GameCode::cmd_gs2c_merge_goal_cfg,
     [](const gs2c_merge_goal_cfg& message) { Manager().ReceiveCfg(message, MergeGoal); }},
    {GameCode::cmd_gs2c_final_goal_info,
     [](const gs2c_final_goal_info& message) { Manager().ReceiveInfo(message, FinalGoal); }},
    {GameCode::cmd_gs2c_merge_goal_info,
     [](const gs2c_merge_goal_info& message) { Manager().ReceiveInfo(message, MergeGoal); }},
    {GameCode::cmd_gs2c_final_goal_reward,
     [](const gs2c_final_goal_reward& reply) { FinalGoalMgr::ReceiveGetReward(reply.errcode(), FinalGoal); }},
    {GameCode::cmd_gs2c_merge_goal_reward,
     [](const gs2c_merge_goal_reward& reply) { FinalGoalMgr::ReceiveGetReward(reply.errcode(), MergeGoal); }},
};

// Two servers were joined: its goals count from there.
class MergeGoalActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    // On entering, the inquiry for the merge series sends nothing if the activity isn't known or
    // running yet, so the list is asked for again when it opens.
    void Open() override {
        RewardUsualActivityDataBase::Open();
        FinalGoalMgr::RequestMergeGoalcfg();
    }
};
const ActivityRecord<MergeGoalActivityData> kRecord{Activity_Type::MergeGoal};
auto MergeEvent() { return ActivityManager::instance().Get<MergeGoalActivityData>(Activity_Type::MergeGoal); }

// Day 1 of a series starts here: the server's opening, or the merge activity's start. Zero stands
// for a merge activity that isn't there, and IsRunning() then lets no goal run.
int64_t Beginning(Series type) {
    const auto merge = MergeEvent();
    return type == FinalGoal ? ActivityManager::instance().openServerTime() : merge ? merge->startTime() : 0;
}

// The first of each list.
PropList RewardsOf(const std::string& forAll, const std::string& forClass) {
    PropList rewards;
    for (const std::string* cell : {&forAll, &forClass}) {
        const PropList all = Rewards::OfPairs(*cell);
        if (!all.empty()) rewards.push_back(all[0]);
    }
    return rewards;
}
// "woman;man" for each class.
std::string ModelFor(const GamePlayerInfo& player, const std::string& cell) {
    const std::vector<std::string> models = Split(cell, ';');
    // Careers count from 1 and women come first: career 2 with sex 0 gives (2 - 1) * 2 + 0 = 2,
    // the third name. A list shorter than six gives no model, and a negative place turns into a
    // huge one that fails the range check.
    const auto place = static_cast<std::size_t>((player.m_career - 1) * 2 + player.m_sex);
    return models.size() > 5 && place < models.size() ? models[place] : "";
}
// The string is returned by reference into the message, so it lives no longer than that. Any
// career but the two named gets zsaward.
template <class Config>
const std::string& ForClass(int32_t career, const Config& config) {
    return career == Career_Type::Master   ? config.fsaward()
           : career == Career_Type::Taoist ? config.dsaward()
                                           : config.zsaward();
}
}  // namespace

int32_t FinalGoalInfo::Reached() const { return type == Fight ? Helpers::playerInfo().m_fightingCapacity : progress; }
FinalGoalInfo::State FinalGoalInfo::state() const {
    // The server's state counts unless it is None; then a goal of a known type becomes Can as soon
    // as its target is met, without a message. With a target of 100, a power of 99 gives None and
    // 100 gives Can.
    const bool isCounted = type >= Fight && type <= BastionWin;
    return told == None && isCounted && Reached() >= target ? Can : static_cast<State>(told);
}

// ---- Messages

void FinalGoalMgr::RequestFinalGoalcfg() { MapServer::instance().Send(c2gs_final_goal_cfg()); }
void FinalGoalMgr::RequestMergeGoalcfg() {
    const auto merge = MergeEvent();
    const int64_t now = Helpers::serverTime();
    if (merge && merge->startTime() <= now && now < merge->endTime()) MapServer::instance().Send(c2gs_merge_goal_cfg());
}
void FinalGoalMgr::RequestInfo(FinalOrMerge type) {
    // ReceiveInfo() only fills goals already in the list, so an empty series has nothing to ask
    // for.
    if (Manager().Of(type).goals.empty()) return;
    if (type == FinalGoal) return MapServer::instance().Send(c2gs_final_goal_info());
    MapServer::instance().Send(c2gs_merge_goal_info());
}
void FinalGoalMgr::RequestGetReward(int32_t id, FinalOrMerge type) {
    const auto ask = [id](auto request, GameCode answer) {
        request.set_reward_id(id);
        SendOnce(request, {answer});
    };
    if (type == FinalGoal) return ask(c2gs_final_goal_reward(), GameCode::cmd_gs2c_final_goal_reward);
    ask(c2gs_merge_goal_reward(), GameCode::cmd_gs2c_merge_goal_reward);
}

template <class Message>
void FinalGoalMgr::ReceiveCfg(const Message& message, FinalOrMerge type) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    std::vector<FinalGoalInfo>& goals = Of(type).goals;
    // The rebuild makes pointers from GetCurrent() invalid, and progress starts at zero again
    // until the answer to RequestInfo() arrives.
    goals.clear();
    for (const auto& each : message.cfgs()) {
        FinalGoalInfo& goal = goals.emplace_back();
        goal.id = each.id();
        goal.type = each.type();
        goal.openDay = each.open_day();
        goal.days = each.dur_day();
        goal.target = each.condition1();
        goal.group = each.condition2();
        goal.rewards = RewardsOf(each.award(), ForClass(player.m_career, each));
        goal.title = each.title_des();
        goal.condition = each.condition_des();
        goal.award = each.award_des();
        goal.modelType = each.mode_type();
        goal.model = ModelFor(player, each.show());
        goal.power = each.fight();
    }
    // GetCurrent() takes the goals in list order, so the ids set which one comes first.
    std::ranges::stable_sort(goals, {}, &FinalGoalInfo::id);
    RequestInfo(type);
}

template <class Message>
void FinalGoalMgr::ReceiveInfo(const Message& message, FinalOrMerge type) {
    for (const auto& each : message.infos()) {
        const auto goal = std::ranges::find(Of(type).goals, each.id(), &FinalGoalInfo::id);
        if (goal == Of(type).goals.end()) continue;
        goal->progress = each.finish();
        goal->told = each.state();
    }
    Raise(UIEventEnum::GoalRefresh);
    XRedDotMgr::instance().UpdateRedDot(DotOf(type));
}

void FinalGoalMgr::ReceiveGetReward(int32_t errcode, FinalOrMerge type) {
    // The result isn't used: progress is asked for in either case, and its answer is what marks a
    // goal as Have.
    Helpers::IsRefused(errcode, {{1, 306000004}, {2, 306000005}, {3, 306000006}});
    RequestInfo(type);
}

// ---- Which one

int64_t FinalGoalMgr::EndOf(const FinalGoalInfo& goal, FinalOrMerge type) const {
    constexpr int64_t kDay = 86400;
    // A goal that opens on day 3 for 5 days ends 3 - 1 + 5 = 7 days after the beginning.
    return Beginning(type) + (goal.openDay - 1 + goal.days) * kDay;
}
bool FinalGoalMgr::IsRunning(const FinalGoalInfo& goal, FinalOrMerge type) const {
    constexpr int64_t kDay = 86400;
    const int64_t now = Helpers::serverTime(), end = EndOf(goal, type);
    // Taking the days off the end gives the start, openDay - 1 days after the beginning. Both
    // bounds are exclusive.
    return Beginning(type) != 0 && end - goal.days * kDay < now && now < end;
}

const FinalGoalInfo* FinalGoalMgr::GetCurrent(FinalOrMerge type) const {
    const FinalGoalInfo* current = nullptr;
    for (const FinalGoalInfo& goal : Of(type).goals) {
        // A goal already taken gives way to the next running one, and one not yet taken keeps its
        // place. If all running ones are taken, the last of them remains.
        if (IsRunning(goal, type) && (!current || current->state() == FinalGoalInfo::Have)) current = &goal;
    }
    return current;
}
bool FinalGoalMgr::GetCanGetReward(FinalOrMerge type) const {
    return std::ranges::any_of(Of(type).goals, [&](const FinalGoalInfo& goal) {
        // An unreached goal lights the dot until the series has been looked at; a reached one
        // lights it regardless of isSeen.
        const bool isNew = goal.state() == FinalGoalInfo::None && !Of(type).isSeen;
        return IsRunning(goal, type) && (goal.state() == FinalGoalInfo::Can || isNew);
    });
}
void FinalGoalMgr::SetReminder(FinalOrMerge type) {
    Of(type).isSeen = true;
    XRedDotMgr::instance().UpdateRedDot(DotOf(type));
}

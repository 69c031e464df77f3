/*
 * Plays the server's side of both goal series for practice. kRows is the whole configuration, and
 * a row's place plus one is its goal id in the messages. Progress is kept by role and series:
 * kills raise it, claims mark it, and TellInfo() reports it. Requests are answered through
 * kAnswers, while a counted kill sends the progress unasked.
 */
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/goals/final_goal.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/goal.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// A goal of each type, with each kind of model, in both series. Several run at a time: the next shows when one is done.
namespace {
using Goal = FinalGoalInfo;

struct Row {
    int32_t type, openDay, days, target, group;
    const char *award, *warrior, *mage, *taoist;
    const char *title, *condition, *note;
    int32_t model;
    const char* show;
    int32_t power;
};
// Six names, woman and man for each of three classes, as ModelFor() returns nothing for fewer.
constexpr const char* kClothes =
    "ZS02_LV30_NvZhanJia;ZS02_LV30_ZhanJia;FS03_LV30_XingPao;FS03_LV30_NanXingPao;DSYF_LV30_NvYunPao;"
    "DSYF_LV30_NanYunPao";
constexpr const char* kWeapons =
    "WQ_LV30_YanRen;WQ_LV30_YanRen;WQ_LV30_XingZhang;WQ_LV30_XingZhang;WQ_LV30_YuShan;WQ_LV30_YuShan";
constexpr const char* kWings =
    "Wing_LV30_YanYi;Wing_LV30_YanYi;Wing_LV30_YanYi;Wing_LV30_YanYi;Wing_LV30_YanYi;Wing_LV30_YanYi";
// The ids follow the order here, so a row put in the middle shifts the ids after it, and with them
// the order in which goals are shown. Rewards are split into one list for all and one for each
// class; the client keeps the first prop of each.
constexpr Row kRows[] = {
    {Goal::Fight, 1, 7, 4000, 0, "45000001,5,1,2", "41000102,1,1,2", "41000202,1,1,2", "41000302,1,1,2", "站稳脚跟",
     "战力达到 4000（现在 {0}）", "穿上它，镇上的人会记住你。", Goal::Clothe, kClothes, 3200},
    {Goal::Boss, 1, 8, 2, 2, "43000006,5,1,2", "41000101,1,1,2", "41000201,1,1,2", "41000301,1,1,2", "猎王之人",
     "击败两岭狼王 2 次（已 {0} 次）", "狼王咬断过它，又吐了出来。", Goal::Weapon, kWeapons, 5600},
    {Goal::GetGold, 2, 8, 100000, 0, "47100008,1,1,2", "45000002,3,1,2", "45000002,3,1,2", "45000002,3,1,2", "腰缠万贯",
     "攒下 100000 金币（已 {0}）", "羽毛不值钱，轻才值钱。", Goal::Wing, kWings, 7800},
    {Goal::Purgatory, 3, 8, 10, 0, "43000006,8,1,2", "41000102,1,1,2", "41000202,1,1,2", "41000302,1,1,2", "登高十层",
     "登上高塔 10 层（已 {0} 层）", "塔顶风大，抓牢。", Goal::Weapon, kWeapons, 9900},
    {Goal::BastionWin, 4, 8, 1, 0, "70000022,1,1,2", "43000006,9,1,2", "43000006,9,1,2", "43000006,9,1,2", "沙城之主",
     "在沙城取胜 1 次（已 {0} 次）", "城是大家的，袍子是你的。", Goal::Clothe, kClothes, 16800},
};

struct Progress {
    // The count rises only for boss goals; a fight goal is measured by the role's power instead.
    int32_t count = 0;
    bool isClaimed = false;
};
struct PracticeGoals {
    std::map<int32_t, Progress> all;  // by series and goal
};
Progress& Of(PracticeRole& role, FinalGoalMgr::FinalOrMerge type, int32_t id) {
    // Goal 2 is kept under 102 in the first series and under 202 in the merge one, so ids have to
    // stay below 100. A missing entry is created with a zero count, unclaimed.
    return role.Of<PracticeGoals>().all[type * 100 + id];
}

template <class Message, FinalGoalMgr::FinalOrMerge kType>
void TellRows(PracticeLink& link) {
    Message reply;
    int32_t id = 0;
    for (const Row& row : kRows) {
        auto& goal = *reply.add_cfgs();
        goal.set_id(++id);
        goal.set_type(row.type);
        // In the merge series all goals begin on day 1, so they run side by side from the start
        // and differ only in when they end.
        goal.set_open_day(kType == FinalGoalMgr::FinalGoal ? row.openDay : 1);
        goal.set_dur_day(row.days);
        goal.set_condition1(row.target);
        goal.set_condition2(row.group);
        goal.set_award(row.award);
        goal.set_zsaward(row.warrior);
        goal.set_fsaward(row.mage);
        goal.set_dsaward(row.taoist);
        goal.set_title_des(row.title);
        goal.set_condition_des(row.condition);
        goal.set_award_des(row.note);
        goal.set_mode_type(row.model);
        goal.set_show(row.show);
        goal.set_fight(row.power);
    }
    link.Send(reply);
}

bool IsReached(PracticeRole& role, FinalGoalMgr::FinalOrMerge type, int32_t id) {
    // The id indexes the table directly, so the caller must have checked that it lies between 1
    // and the number of rows.
    const Row& row = kRows[id - 1];
    return (row.type == Goal::Fight ? FightingPowerOf(role) : Of(role, type, id).count) >= row.target;
}

template <class Message, FinalGoalMgr::FinalOrMerge kType>
void TellInfo(PracticeLink& link) {
    if (!link.role) return;
    Message reply;
    for (int32_t id = 1; id <= std::ssize(kRows); ++id) {
        const Progress& progress = Of(*link.role, kType, id);
        auto& goal = *reply.add_infos();
        goal.set_id(id);
        goal.set_finish(progress.count);
        // Can isn't sent: the client works it out from the target and the count or the power.
        goal.set_state(progress.isClaimed ? Goal::Have : Goal::None);
    }
    link.Send(reply);
}

template <class Reply, FinalGoalMgr::FinalOrMerge kType>
void Reward(PracticeLink& link, int32_t id) {
    enum : int32_t { kDone, kNotReached, kTaken, kOver };
    if (!link.role) return;
    const bool isKnown = id >= 1 && id <= std::ssize(kRows);
    Reply reply;
    // The order of the tests matters: an unknown id is answered first, so Of() makes no entry for
    // it and IsReached() doesn't read outside the table. The refusals 1 to 3 are the numbers
    // ReceiveGetReward() has texts for.
    reply.set_errcode(!isKnown                              ? kOver
                      : Of(*link.role, kType, id).isClaimed ? kTaken
                      : !IsReached(*link.role, kType, id)   ? kNotReached
                                                            : kDone);
    if (reply.errcode() == kDone) {
        const Row& row = kRows[id - 1];
        // The reply carries no state; the client asks for progress after it and finds Have there.
        Of(*link.role, kType, id).isClaimed = true;
        GiveRewards(link, row.award);
        GiveRewards(link, link.role->career == 2 ? row.mage : link.role->career == 3 ? row.taoist : row.warrior);
    }
    link.Send(reply);
}

constexpr auto kFinal = FinalGoalMgr::FinalGoal, kMerge = FinalGoalMgr::MergeGoal;
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_final_goal_cfg,
     [](PracticeLink& link, const c2gs_final_goal_cfg&) { TellRows<gs2c_final_goal_cfg, kFinal>(link); }},
    {GameCode::cmd_c2gs_merge_goal_cfg,
     [](PracticeLink& link, const c2gs_merge_goal_cfg&) { TellRows<gs2c_merge_goal_cfg, kMerge>(link); }},
    {GameCode::cmd_c2gs_final_goal_info,
     [](PracticeLink& link, const c2gs_final_goal_info&) { TellInfo<gs2c_final_goal_info, kFinal>(link); }},
    {GameCode::cmd_c2gs_merge_goal_info,
     [](PracticeLink& link, const c2gs_merge_goal_info&) { TellInfo<gs2c_merge_goal_info, kMerge>(link); }},
    {GameCode::cmd_c2gs_final_goal_reward,
     [](PracticeLink& link, const c2gs_final_goal_reward& request) {
         Reward<gs2c_final_goal_reward, kFinal>(link, request.reward_id());
     }},
    {GameCode::cmd_c2gs_merge_goal_reward,
     [](PracticeLink& link, const c2gs_merge_goal_reward& request) {
         Reward<gs2c_merge_goal_reward, kMerge>(link, request.reward_id());
     }},
};

// The wolf kings count for the hunters, in both series.
const PracticeDeed kKills{PracticeDeed::Kill, [](PracticeLink& link, int32_t monster, int32_t) {
                              constexpr int32_t kKings[] = {2131, 2132};
                              if (std::ranges::find(kKings, monster) == std::end(kKings)) return;
                              // One kill counts in both series, which keep separate counts. Every
                              // row of type Boss gains, whatever its group.
                              for (int32_t id = 1; id <= std::ssize(kRows); ++id) {
                                  if (kRows[id - 1].type != Goal::Boss) continue;
                                  ++Of(*link.role, kFinal, id).count;
                                  ++Of(*link.role, kMerge, id).count;
                              }
                              // Both are sent even if the client has only one series, as it skips
                              // ids it doesn't hold.
                              TellInfo<gs2c_final_goal_info, kFinal>(link);
                              TellInfo<gs2c_merge_goal_info, kMerge>(link);
                          }};
}  // namespace

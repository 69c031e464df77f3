/*
 * Sends the arena's requests and carries the answers into UArenaData, then raises the UI event
 * that belongs to them. A challenge is first accepted, then started, which stores the mirror's
 * skills and wakes its ArenaRobot, and at last ended with result and rewards. Challenge and Buy
 * share one timer, which asks for the ladder again if no answer has cancelled it.
 */
#include "features/arena/arena_data.h"
#include "features/arena/arena_robot.h"
#include "framework/core/ui_events.h"
#include "framework/time/time_task.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/arena.pb.h"
#include "proto/unit.pb.h"
#include "scene/scene_helper.h"
#include "ui/window_inquiry.h"
#include "units/player_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
UArenaData& Arena() { return UArenaData::instance(); }

const WindowInquiry s_window{"UIArena", &ArenaRequests::Open};

// Where no answer comes, the ladder itself tells what has become of a request: a challenge may be paid for already.
TimeTaskManager::Task s_doubt;
// The handle is emptied in the same step, so a second call doesn't hand over the same task again.
void EndDoubt() { TimeTaskManager::instance().RemoveTask(std::exchange(s_doubt, nullptr)); }
void BeginDoubt() {
    constexpr float kPatience = 5;
    // At most one wait is kept: without this the handle of an earlier one would be overwritten and
    // could no longer be cancelled.
    EndDoubt();
    s_doubt = TimeTaskManager::instance().AddTask(&ArenaRequests::Open, kPatience);
}

// Mirror and word of the fight come in any order.
void Rouse(int64_t mirror) {
    PlayerBase* player = PlayerManager::instance().Find(mirror);
    // If the start comes before the player exists, this returns and the player's info calls again.
    // If the info comes first, the start calls again with the new skills, which is why
    // InitFightData runs for an existing robot too.
    if (!player || SceneHelper::s_currentMapType() != Map_Type::FightLand) return;
    ArenaRobot* robot = player->Object().Get<ArenaRobot>();
    if (!robot) robot = player->Object().Add<ArenaRobot>();
    robot->InitFightData();
    Arena().m_currentplayername = player->Info()->m_name;
}

void OnBegin(const gs2c_start_arena& message) {
    Arena().Degree = message.challenges();
    // Must be stored before Rouse, since the robot builds its skills from this list.
    Arena().RobotSkill.assign(message.mirror_skills().begin(), message.mirror_skills().end());
    Arena().m_curPlayerId = message.mirror_id();
    Arena().m_currentValue = false;
    Rouse(message.mirror_id());
    Raise(UIEventEnum::CopyMap_RefreshNumber);
}

void OnEnd(const gs2c_end_arena& message) {
    constexpr float kSeen = 2;
    if (message.has_msg()) Arena().AnalysisArenaMsg(message);
    const auto& fights = Arena().Challenge_Msgs;
    // An end without a fight record is judged by the last one already listed, so a new record has
    // to be added before this.
    Arena().m_currentValue = !fights.empty() && fights.back().m_win >= 1;
    Arena().MsgReward.clear();
    const auto give = [](int32_t item, int32_t count) {
        // A reward of 0 isn't shown: 5000 coins and 0 experience leave one entry.
        if (count > 0) Arena().MsgReward.push_back(std::make_shared<PropData>(item, count));
    };
    give(message.coin_id(), message.coin());
    give(message.exp_id(), message.exp());
    Raise(UIEventEnum::CopyMap_RefreshNumber);
    TimeTaskManager::instance().AddTask({&Arena(), [] { Raise(UIEventEnum::CopyMap_Over); }}, kSeen);
}

const Processers kArena{
    {GameCode::cmd_gs2c_open_arena,
     [](const gs2c_open_arena& message) {
         Arena().AnalysisArenaOpen(message);
         Raise(UIEventEnum::ArenaOpen);
     }},
    {GameCode::cmd_gs2c_change_arena,
     [](const gs2c_change_arena& message) {
         Arena().AnalysisArenaChange(message);
         Raise(UIEventEnum::ArenaChangePlayer);
     }},
    {GameCode::cmd_gs2c_buy_challenge_arena,
     [](const gs2c_buy_challenge_arena& message) {
         EndDoubt();
         // The answer tells only how many were bought, so the new challenge is counted here, even
         // where BuyNum stays the same.
         ++Arena().Degree;
         Arena().BuyNum = message.buy_challenges();
         Raise(UIEventEnum::ArenaMsg);
     }},
    {GameCode::cmd_gs2c_start_arena, OnBegin},
    {GameCode::cmd_gs2c_end_arena, OnEnd},
};
const MessageWatch s_mirror{
    {GameCode::cmd_gs2c_look_info_player, [](const gs2c_look_info_player& message) { Rouse(message.id()); }}};

PendingRequests<std::monostate> s_challenges;  // one at a time, whoever the opponent is
const MessageWatch s_accepted{{GameCode::cmd_gs2c_begin_start_arena, [](const gs2c_begin_start_arena&) {
                                   s_challenges.Answered();
                                   EndDoubt();
                               }}};
}  // namespace

void ArenaRequests::Open() { MapServer::instance().Send(c2gs_open_arena()); }
void ArenaRequests::Challenge(int32_t rank) {
    if (!s_challenges.AskOnce({})) return;
    c2gs_begin_start_arena request;
    request.set_rank(rank);
    MapServer::instance().Send(request);
    // Begun only after a request has gone out: a refused second press doesn't prolong the first
    // one's wait.
    BeginDoubt();
}
// True means that the request was sent, not that the challenge is bought.
bool ArenaRequests::Buy() {
    if (!SendOnce(c2gs_buy_challenge_arena(), {GameCode::cmd_gs2c_buy_challenge_arena})) return false;
    BeginDoubt();
    return true;
}
void ArenaRequests::Change() { MapServer::instance().Send(c2gs_change_arena()); }

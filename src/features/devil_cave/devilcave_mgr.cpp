/*
 * Keeps the client's picture of one tower defence run and passes the player's wishes to the
 * server. The constructor reads limits, tower kinds, rounds and places from the tables;
 * ClearTowerPos puts a run back to Prepare, and the first good start reply or round message moves
 * it to Start. A request leaves the counts alone: they follow the server's messages, which the
 * processers at the end hand to the Reveice methods. Those raise DevilCaveRefreshUI, so that the
 * panel draws itself from the new values.
 */
#include "features/devil_cave/devilcave_mgr.h"

#include "combat/auto_realize.h"
#include "config/boss_tables.h"
#include "config/map_tables.h"
#include "config/settings.h"
#include "features/dungeons/challenge_result.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "items/item.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/devilcave.pb.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::DevilcaveMgr, &DevilcaveMgr::Empty};

namespace {
DevilcaveMgr& Cave() { return DevilcaveMgr::instance(); }
// The reply to a tower request carries an error code and a count but no place, so the place asked
// for waits here until the reply comes.
PendingRequests<int32_t> s_placed;  // places
}  // namespace

DevilcaveMgr::DevilcaveMgr() {
    const ConstDefineDefManager& constants = ConstDefineDefManager::instance();
    const auto times = constants.GetConstIntList(ConstDefine::DevilcaveTime);
    // With fewer than two values both times stay 0, and the countdown then stands at 0 from the
    // beginning.
    if (times && times->size() >= 2) {
        mPrepareTime = (*times)[0];
        mTotalTime = (*times)[1];
    }
    mTotalCount = constants.GetConstInt(ConstDefine::DevilcaveTowerCount);
    for (const auto& tower : constants.GetConstListIntArray(ConstDefine::DevilcaveTowerInfo)) {
        if (tower.size() < 4) continue;
        constexpr std::size_t kKinds = 2;
        // The list holds two kinds at most, and each further row takes the place of the second:
        // rows A, B and C leave A and C.
        if (towers.size() == kKinds) towers.pop_back();
        towers.push_back({tower[0], tower[1], static_cast<Currency_Type>(tower[2]), tower[3]});
    }
    for (const Tower_defenseDef& round : Tower_defenseDefManager::instance().data()) {
        const auto award = TableHelper::GetListIntArray(round.m_award);
        // The increment stands first in the condition, so every round is counted whatever its
        // award looks like. Only the first round sees 0 there, and the first number of its first
        // award becomes the reward.
        if (mMonsterTotalRound++ == 0 && !award.empty() && !award[0].empty()) rewardItem = award[0][0];
        mTotalMonsterCount += round.m_moster_num;
    }
    for (const Tower_defense_towerDef& def : Tower_defense_towerDefManager::instance().data()) {
        const auto tenths = TableHelper::GetIntArray(def.m_coordinates, ",");
        Vector3 place;
        // The division is between whole numbers, so 127 becomes 12. A row with fewer than three
        // numbers is still listed, at the default place.
        if (tenths.size() >= 3)
            place = {static_cast<float>(tenths[0] / 10), static_cast<float>(tenths[1] / 10),
                     static_cast<float>(tenths[2] / 10)};
        mTowerPosList.push_back({def.m_id, place});
    }
}

void DevilcaveMgr::SetDevilNpcInfo(const NpcDef& npc) {
    const auto offer = TableHelper::GetIntArray(npc.m_sell, ",");
    // An offer that is too short leaves both ids as they were.
    if (offer.size() < 2) return;
    mCopyMapID = offer[0];
    mDesLanguage = offer[1];
}

// State and m_since change together, because TimeLeft adds the length of the state to the moment
// it began. The event comes last, so that listeners read the cleared counts.
void DevilcaveMgr::ClearTowerPos() {
    mAlreadyHaveTowerPosIDList.clear();
    mState = DevilcaveActState::Prepare;
    m_since = Helpers::serverTime();
    mPutTowerCount = mMonsterRound = mKillMonster = mPassMonster = 0;
    Raise(UIEventEnum::DevilCaveRefreshUI);
}

int32_t DevilcaveMgr::TimeLeft() const {
    const int32_t lasts = mState == DevilcaveActState::Start ? mTotalTime : mPrepareTime;
    // With 60 seconds to prepare, 45 seconds after m_since this gives 15, and after 70 seconds 0
    // instead of -10.
    return static_cast<int32_t>(std::max<int64_t>(m_since + lasts - Helpers::serverTime(), 0));
}

// ---- Towers

const DevilcaveMgr::TowerPos* DevilcaveMgr::NearestFree(const Vector3& from) const {
    const TowerPos* nearest = nullptr;
    for (const TowerPos& each : mTowerPosList) {
        const bool isFree = !mAlreadyHaveTowerPosIDList.contains(each.id);
        // The comparison is strict, so of two places equally far away the one listed first wins.
        if (isFree && (!nearest || Distance(each.place, from) < Distance(nearest->place, from))) nearest = &each;
    }
    return nearest;
}

// The place is chosen from where the player stands now, before the walk. The second step keeps the
// id by value and sends the request only when its turn comes; until the reply, the place still
// counts as free for NearestFree.
void DevilcaveMgr::RequestDevilcavePutTower(int32_t monster) {
    constexpr int32_t kFull = 606803012;
    if (IsFull()) return Helpers::Say(kFull);
    const TowerPos* place = NearestFree(Helpers::playerInfo().m_pos);
    if (!place) return;
    const auto put = [monster, id = place->id] {
        if (!s_placed.AskOnce(id)) return;
        c2gs_devilcave_put_tower request;
        request.set_pos_id(id);
        request.set_monster_id(monster);
        MapServer::instance().Send(request);
    };
    AutoRealize::instance().Send({{0, place->place}, {this, put}});
}
void DevilcaveMgr::RequestDevilcaveStart() { SendOnce(c2gs_devilcave_start(), {GameCode::cmd_gs2c_devilcave_start}); }

void DevilcaveMgr::ReveiceDevilcavePutTower(int32_t errorCode, int32_t placed) {
    // The refusals lie in a row behind this number: code 1 says 606803010 and code 3 says
    // 606803012, the same text that a full cave gives without asking.
    constexpr int32_t kRefusals = 606803009, kKnown = 4;
    // Taken before the error check, so that a refused request doesn't leave its place behind for
    // the next reply.
    const std::optional<int32_t> place = s_placed.AnsweredAtLast();
    if (errorCode >= 1 && errorCode <= kKnown) Helpers::Say(kRefusals + errorCode);
    if (errorCode != 0) return;
    if (place) mAlreadyHaveTowerPosIDList.insert(*place);
    mPutTowerCount = placed;
    Raise(UIEventEnum::DevilCaveRefreshUI);
}

// ---- The fight

void DevilcaveMgr::Begin() {
    // Only the step out of Prepare starts the clock. A round message that comes later finds Start
    // already there and leaves m_since alone, or the fight's countdown would jump back with each
    // round.
    if (std::exchange(mState, DevilcaveActState::Start) == DevilcaveActState::Prepare) m_since = Helpers::serverTime();
}
void DevilcaveMgr::ReveiceDevilcaveStart(int32_t errorCode) {
    if (errorCode == 0) Begin();
    // Raised after a refusal too: the panel hides its start button on the touch, and this brings
    // it back while the state is still Prepare.
    Raise(UIEventEnum::DevilCaveRefreshUI);
}
void DevilcaveMgr::ReveiceDevilcaveRoundChange(int32_t round) {
    Begin();  // which may have been told to a lost link
    mMonsterRound = round;
    Raise(UIEventEnum::DevilCaveRefreshUI);
}
// Both numbers are totals that replace the old ones, so the same message twice does no harm.
void DevilcaveMgr::ReveiceDevilcaveKillMonster(int32_t killed, int32_t passed) {
    mKillMonster = killed;
    mPassMonster = passed;
    Raise(UIEventEnum::DevilCaveRefreshUI);
}

// One kill is enough to win, and it pays one reward item for each: 12 kills give 12. The text is
// formatted with "{0}" as its own third value, so a placeholder for the seconds is still in it
// afterwards.
static const MapOutcome s_outcome{
    Map_Type::Devilcave, [] {
        const DevilcaveMgr& cave = Cave();
        const Item reward(cave.rewardItem);
        const int32_t kills = cave.mKillMonster;
        return ChallengeOutcome{
            {.isWon = kills > 0,
             .facts = {{"击退", Format("{0}/{1}", kills, cave.mTotalMonsterCount)},
                       {"漏过", ToText(cave.mPassMonster)},
                       {"轮次", Format("{0}/{1}", cave.mMonsterRound, cave.mMonsterTotalRound)}},
             .spoils = kills > 0 ? PropList{std::make_shared<PropData>(cave.rewardItem, kills)} : PropList{}},
            Format("获得{0}x{1},{2}s后自动退出。", Helpers::GetStringByQuality(reward.Name(), reward.Quality()), kills,
                   "{0}")};
    }};

static const Processers s_cave{
    {GameCode::cmd_gs2c_devilcave_put_tower,
     [](const gs2c_devilcave_put_tower& reply) { Cave().ReveiceDevilcavePutTower(reply.errcode(), reply.num()); }},
    {GameCode::cmd_gs2c_devilcave_start,
     [](const gs2c_devilcave_start& reply) { Cave().ReveiceDevilcaveStart(reply.errcode()); }},
    {GameCode::cmd_gs2c_devilcave_progress,
     [](const gs2c_devilcave_progress& message) { Cave().ReveiceDevilcaveRoundChange(message.round()); }},
    {GameCode::cmd_gs2c_devilcave_monster,
     [](const gs2c_devilcave_monster& message) {
         Cave().ReveiceDevilcaveKillMonster(message.num_kill(), message.num_pass());
     }},
    {GameCode::cmd_gs2c_devilcave_finish,
     [](const gs2c_devilcave_finish&) { UIManager::instance().OpenUI("UIChallengeResult"); }},
};

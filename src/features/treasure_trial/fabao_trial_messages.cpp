/*
 * Carries the messages of the trial and its heaven box between the server and the two objects that
 * hold their state. Damage goes to the TrialRanking of this activity, either as a whole list or as
 * one changed entry. Openings, paid times and records go to FaBaoTrialMgr. An opening first has to
 * pass m_next, and its answer is reported back there before the result is used.
 */
#include "features/activities/activity_types.h"
#include "features/brave_trial/trial_ranking.h"
#include "features/treasure_trial/fabao_trial_mgr.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "proto/fabao.pb.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

namespace {
FaBaoTrialMgr& Trial() { return FaBaoTrialMgr::instance(); }
TrialRanking& Ranking() { return TrialRanking::Of(Activity_Type::FaBaoTrial); }

TrialRanking::Damage Read(const fabao_trail_damage& info) {
    return {info.player_id(), info.player_name(), info.damage()};
}

void OnRanking(const gs2c_fabao_trail_damage_infos& message) {
    std::vector<TrialRanking::Damage> list;
    for (const fabao_trail_damage& info : message.fabao_trail_damage_infos()) list.push_back(Read(info));
    Ranking().Init(std::move(list));
}
void OnOpened(const gs2c_fabao_trail_reward& message) {
    enum : int32_t { kDone, kNoGold };
    // Taken before the error code is looked at, so that a refused opening counts as answered too.
    const bool isPaidWithGold = Trial().Next().Answered(true) > 0;
    if (message.errcode() == kNoGold) UIHelper::ShowNoGold();
    if (message.errcode() == kDone) Trial().ReceiveFaBaoTrialReward(isPaidWithGold, message.times());
}
void OnRecords(const gs2c_get_fabao_trail_record& message) {
    std::vector<FaBaoTrialMgr::Record> records;
    // The rank is 0 for now; the manager sets it after sorting.
    for (const fabao_trail_record& record : message.record_list())
        records.push_back({0, record.name(), record.times()});
    Trial().ReceiveFaBaoTrialRecord(std::move(records));
}

const Processers kTrial{
    {GameCode::cmd_gs2c_fabao_trail_damage_infos, OnRanking},
    {GameCode::cmd_gs2c_fabao_trail_update_damage,
     [](const gs2c_fabao_trail_update_damage& message) { Ranking().Update(Read(message.fabao_trail_damage_info())); }},
    {GameCode::cmd_gs2c_fabao_trail_gold_times,
     [](const gs2c_fabao_trail_gold_times& message) { Trial().ReceiveFaBaoTrialGoldTimes(message.times()); }},
    {GameCode::cmd_gs2c_fabao_trail_reward, OnOpened},
    {GameCode::cmd_gs2c_get_fabao_trail_record, OnRecords},
};
}  // namespace

void FaBaoTrialMgr::RequestGetFaBaoGoldTimes() { MapServer::instance().Send(c2gs_fabao_trail_gold_times()); }
bool FaBaoTrialMgr::RequestGetFaBaoReward(bool isPaidWithGold) {
    if (!m_next.Pay(isPaidWithGold)) return SayTooFast(), false;
    MapServer::instance().Send(c2gs_fabao_trail_reward());
    return true;
}
void FaBaoTrialMgr::RequestFaBaoTrialRecord(bool force) {
    constexpr double kEvery = 10;
    const double now = Clock::Time();
    // The first request finds no earlier time and goes out. After one at second 100, an unforced
    // one at 105 is dropped and one at 110 is sent. A forced one passes the limit but starts the
    // ten seconds anew.
    if (!force && mLastRequestTime && now - *mLastRequestTime < kEvery) return;
    mLastRequestTime = now;
    MapServer::instance().Send(c2gs_get_fabao_trail_record());
}

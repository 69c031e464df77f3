/*
 * Sends the two requests about the blood boss to the map server and passes the fields of its two
 * answers on to the manager. The throttled request goes through the plain one, so either kind
 * starts the wait anew.
 */
#include "features/bosses/blood_boss.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "proto/boss.pb.h"

using namespace ProtoNetWorkMessage;

void BloodBossMgr::RequestBloodBossInfo() { MapServer::instance().Send(c2gs_bloodboss_info()); }

void BloodBossMgr::RequestBloodBossOpen() {
    // With a request sent at 100, one at 114 is dropped and one at 115 goes out.
    constexpr float kHolds = 15;
    if (!m_lastReqTime || Clock::Time() - *m_lastReqTime >= kHolds) AskBloodBossOpen();
}
void BloodBossMgr::AskBloodBossOpen() {
    m_lastReqTime = Clock::Time();
    MapServer::instance().Send(c2gs_bloodboss_open());
}

static const Processers s_bloodBoss{
    {GameCode::cmd_gs2c_bloodboss_info,
     [](const gs2c_bloodboss_info& message) {
         BloodBossMgr::instance().ReceiveBloodBossInfo(message.active_time(), message.score());
     }},
    {GameCode::cmd_gs2c_bloodboss_open,
     [](const gs2c_bloodboss_open& message) {
         BloodBossMgr::instance().ReceiveBloodBossOpenInfo(message.now_score(), message.is_open() == 1);
     }},
};

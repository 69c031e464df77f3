#include "net/link_messages.h"

#include "framework/time/server_clock.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/login.pb.h"
#include "proto/role.pb.h"

using namespace ProtoNetWorkMessage;

void LinkMessages::AskForAnnouncements(SocketClientConnection& link) {
    link.Send(c2ls_announcement(), GameCode::CMD_C2LS_Announcement);
}

void LinkMessages::SendHeartBeat(SocketClientConnection& link, int64_t serverTime) {
    c2gs_heart_beat beat;
    beat.set_servertime(serverTime / 1000);
    link.Send(beat, GameCode::cmd_c2gs_heart_beat);
}

void MapServer::SendHeart() {
    if (m_worker) LinkMessages::SendHeartBeat(*m_worker, ServerClock::Milliseconds());
}

static const Processers kLinks{
    {GameCode::cmd_gs2c_servertime, [](const gs2c_servertime& message) { ServerClock::Set(message.servertime()); }},
};

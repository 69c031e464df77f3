/*
 * Sends the links' own requests and handles the answers that keep a session going. Heart beats go
 * out on the link they are given, and the server's time in reply sets ServerClock and is noted by
 * NetworkCheck. After a lost link ResumeRole presents a player id and key, and OnReconnect either
 * resumes the game or reports the refusal. The handlers are matched to their message ids in
 * kLinks.
 */
#include "net/link_messages.h"

#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "game/game_states.h"
#include "game/session_order.h"
#include "net/network_check.h"
#include "net/network_helper.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/login.pb.h"
#include "proto/role.pb.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

void LinkMessages::AskForAnnouncements(SocketClientConnection& link) {
    link.Send(c2ls_announcement(), GameCode::CMD_C2LS_Announcement);
}

void LinkMessages::SendHeartBeat(SocketClientConnection& link, int64_t serverTime) {
    c2gs_heart_beat beat;
    // From milliseconds to whole seconds: 5999 is sent as 5.
    beat.set_servertime(serverTime / 1000);
    link.Send(beat, GameCode::cmd_c2gs_heart_beat);
}

void MapServer::SendHeart() {
    if (m_worker) LinkMessages::SendHeartBeat(*m_worker, ServerClock::Milliseconds());
}

void LinkMessages::ResumeRole(int64_t playerId, int64_t key) {
    c2gs_reconnect request;
    request.set_player_id(playerId);
    request.set_key(key);
    MapServer::instance().Send(request);
}

namespace {
void OnServerTime(const gs2c_servertime& message) {
    ServerClock::Set(message.servertime());
    NetworkCheck::instance()->ReceiveHeartbeat();
}

void OnReconnect(const gs2c_reconnect& message) {
    if (message.ret_code() == 0) {
        UICommonHint::Close();
        ::Run<Resume>();
        // What waits for the link runs only in play, and after the Resume event has gone out.
        if (GSM::instance().IsIn(GameStateEnum::Game_Play)) WhenLinkIsBack::Run();
        NetworkCheck::instance()->StartSendHearttime();
    } else {
        NetworkHelper::NotResumed();
    }
    // Needed after success and refusal alike.
    NetworkHelper::CloseTimeTask();
}

void OnKickOut(const gs2c_kick_out& message) {
    // Stays for types not listed below; the type itself is passed along as the text's argument.
    int32_t text = 760041;
    switch (message.type()) {
        case 1: text = 760038; break;  // logged in elsewhere
        case 2: text = 902411; break;  // the connection was lost
        case 4: text = 760040; break;  // maintenance
        default: break;
    }
    NetworkHelper::ThrownOut(Helpers::Language(text, message.type()));
}

const Processers kLinks{
    {GameCode::cmd_gs2c_servertime, OnServerTime},
    {GameCode::cmd_gs2c_reconnect_key,
     [](const gs2c_reconnect_key& message) { NetworkHelper::Targets().key = message.key(); }},
    {GameCode::cmd_gs2c_reconnect, OnReconnect},
    {GameCode::cmd_gs2c_kick_out, OnKickOut},
};
}  // namespace

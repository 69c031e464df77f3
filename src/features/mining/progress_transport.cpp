/*
 * Runs the ride from a transport point as an exchange with the map server. Pre sends the request,
 * a granted reply leads to BeginProgress, and the progress bar ends in Complete or Interrupt,
 * which report the outcome. npc, m_asked and m_isRiding carry the state from one step to the next,
 * and npc is checked before each use because it can vanish midway.
 */
#include "features/mining/progress_transport.h"

#include "features/main_screen/progress.h"
#include "features/mining/npc_mine.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/character.pb.h"
#include "proto/siege.pb.h"
#include "units/main_character.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
const Step s_resume{Resume::ProgressTransport, [] { ProgressTransport::instance().LoseLink(); }};
const Processers kTransport{{GameCode::cmd_gs2c_newcitadel_start_trans, [](const gs2c_newcitadel_start_trans& message) {
                                 constexpr int32_t kGranted = 1;
                                 constexpr float kTakes = 3;
                                 if (message.ret_code() == kGranted)
                                     ProgressTransport::instance().BeginProgress(kTakes);
                             }}};
}  // namespace

ProgressTransport::ProgressTransport() { Listen(UIEventEnum::ProgressClose, this, &ProgressTransport::Stop); }

void ProgressTransport::Pre(NPCTransport& point) {
    // The point calls this on every fixed step while the player idles beside it, so without this
    // check one stop would send a stream of requests. Once npc has gone, the old flags no longer
    // hold back a new point.
    if (npc && (m_isRiding || m_asked.IsWaiting())) return;
    npc = &point;
    m_asked.Ask(true);
    c2gs_newcitadel_start_trans request;
    request.set_npc_data_id(point.Info()->m_configID);
    request.set_npc_id(point.Info()->m_ID);
    MapServer::instance().Send(request);
}

// Where something else is on its way already, or he has gone, the ride is off.
void ProgressTransport::BeginProgress(float seconds) {
    constexpr int32_t kRides = 303000009;
    if (!npc || m_isRiding || Progress::progress()) return;
    m_asked.Answered();
    // He may have walked off between request and reply. The server has granted the ride by then,
    // so it is told, though no bar was started.
    if (!npc->IsBeside()) return Interrupt();
    m_isRiding = true;
    // Health at the start is the mark: from 500, a drop to 499 ends the ride, while 500 or more
    // lets it go on.
    m_life = Helpers::playerInfo().m_HP;
    Raise(
        UIEventEnum::ProgressPlay, {this, &ProgressTransport::Complete}, [] { return instance().IsInterrupted(); },
        seconds, Helpers::Language(kRides));
}

// The progress bar is given this as its test, but it also acts: before it answers true, the
// interruption has been sent and m_isRiding cleared.
bool ProgressTransport::IsInterrupted() {
    const MainCharacter* self = MainCharacter::instance();
    const bool isStanding = self && self->m_control && self->m_control->Machine().Is(CharacterStateType::IDLE_STATE);
    if (isStanding && Helpers::playerInfo().m_HP >= m_life) return false;
    Interrupt();
    return true;
}
void ProgressTransport::Interrupt() {
    m_isRiding = false;
    if (!npc) return;
    c2gs_newcitadel_trans_interrput message;
    message.set_npc_id(npc->Info()->m_ID);
    MapServer::instance().Send(message);
}
void ProgressTransport::Complete() {
    // Cleared first, so that a ProgressClose coming afterwards finds no ride and Stop sends no
    // interruption on top of the completion.
    m_isRiding = false;
    if (!npc) return;
    c2gs_newcitadel_trans_complete message;
    message.set_npc_data_id(npc->Info()->m_configID);
    message.set_npc_id(npc->Info()->m_ID);
    MapServer::instance().Send(message);
}
void ProgressTransport::Stop() {
    if (m_isRiding) Interrupt();
}

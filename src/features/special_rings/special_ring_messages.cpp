/*
 * Carries the rings' messages between SpecialRingMgr and the map server. Entering with a role sets
 * up the rings and asks for their levels, and a restored link asks for the levels again. Requests
 * go out only when the shared pause is over and no equal one is pending; the handlers write the
 * levels from the replies into the manager.
 */
#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/special_ring.pb.h"
#include "ui/ui_message.h"

using namespace ProtoNetWorkMessage;

static const Step s_enterRole{EnterRole::SpecialRingMgr, [] { SpecialRingMgr::instance().ReqSRActivateData(); }};
// He may fly on meanwhile.
static const WhenLinkIsBack s_back{&SpecialRingMgr::LookAgain};

// The rings must be there before the levels arrive, because SetLevel drops an id it doesn't know.
void SpecialRingMgr::ReqSRActivateData() {
    InitSpecialRingDef();
    PlayerChanges::Note();
    LookAgain();
}
void SpecialRingMgr::LookAgain() { MapServer::instance().Send(c2gs_special_ring_infos()); }

namespace {
SpecialRingMgr& Rings() { return SpecialRingMgr::instance(); }

// Only rings named in the message are touched; the others keep the level they had.
void OnInfos(const gs2c_special_ring_infos& message) {
    for (const special_ring_info& ring : message.data()) Rings().SetLevel(ring.id(), ring.level());
}

void TellRefusal(int32_t code, std::initializer_list<int32_t> texts) {
    // Codes count from 1, so code 2 says the second text. A code without a text is passed over
    // silently.
    if (code < 1 || code > std::ssize(texts)) return;
    Helpers::Say(texts.begin()[code - 1]);
}

PendingRequests<int32_t> s_activated, s_raised;

// A success may come without what has become of the ring.
template <class Reply>
bool HasRing(const Reply& reply) {
    // Without data the id and level would only be defaults, so all levels are asked for instead
    // and the caller stops.
    if (!reply.has_data()) SpecialRingMgr::LookAgain();
    return reply.has_data();
}

void OnActivated(const gs2c_special_ring_activate& reply) {
    // Comes before every return, so that a refusal counts as an answer too.
    s_activated.Answered();
    if (reply.ret_code() != 0) return TellRefusal(reply.ret_code(), {300003006, 300003008, 300003010});
    if (!HasRing(reply)) return;
    Rings().SetLevel(reply.data().id(), reply.data().level());
    Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(302702010)});
}

void OnRaised(const gs2c_special_ring_level_up& reply) {
    s_raised.Answered();
    if (reply.ret_code() != 0) return TellRefusal(reply.ret_code(), {300003007, 300003009, 300003010});
    if (!HasRing(reply)) return;
    const int32_t id = reply.data().id();
    Rings().SetLevel(id, reply.data().level());
    Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(302702011)});
}

const Processers kRings{
    {GameCode::cmd_gs2c_special_ring_infos, OnInfos},
    {GameCode::cmd_gs2c_special_ring_activate, OnActivated},
    {GameCode::cmd_gs2c_special_ring_level_up, OnRaised},
};
}  // namespace

bool SpecialRingMgr::RequestActivate(int32_t id) {
    // The pause is checked first, so AskOnce doesn't note a request that is then not sent.
    // Activating and raising share this pause, and each holds up the other.
    if (!m_pause.IsOver() || !s_activated.AskOnce(id)) return false;
    c2gs_special_ring_activate request;
    request.set_id(id);
    MapServer::instance().Send(request);
    m_pause.Begin();
    return true;
}
void SpecialRingMgr::RequestLevelUp(int32_t id) {
    if (!m_pause.IsOver() || !s_raised.AskOnce(id)) return;
    c2gs_special_ring_level_up request;
    request.set_id(id);
    MapServer::instance().Send(request);
    m_pause.Begin();
}

#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/special_ring.pb.h"
#include "ui/ui_message.h"

using namespace ProtoNetWorkMessage;

static const Step s_enterRole{EnterRole::SpecialRingMgr, [] { SpecialRingMgr::instance().ReqSRActivateData(); }};

void SpecialRingMgr::ReqSRActivateData() {
    InitSpecialRingDef();
    SetSpecialRingRed();
    MapServer::instance().Send(c2gs_special_ring_infos());
}

namespace {
SpecialRingMgr& Rings() { return SpecialRingMgr::instance(); }

void OnInfos(const gs2c_special_ring_infos& message) {
    for (const special_ring_info& ring : message.data()) Rings().SetLevel(ring.id(), ring.level());
    Rings().SetSpecialRingRed();
}

void TellRefusal(int32_t code, std::initializer_list<int32_t> texts) {
    if (code < 1 || code > std::ssize(texts)) return;
    Helpers::Say(texts.begin()[code - 1]);
}

void OnActivated(const gs2c_special_ring_activate& reply) {
    if (reply.ret_code() != 0) return TellRefusal(reply.ret_code(), {300003006, 300003008, 300003010});
    Rings().SetLevel(reply.data().id(), reply.data().level());
    Rings().RefSpecialRingRed(reply.data().id());
    Raise(UIEventEnum::SpecialRingWnd);
    Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(302702010)});
}

void OnRaised(const gs2c_special_ring_level_up& reply) {
    if (reply.ret_code() != 0) return TellRefusal(reply.ret_code(), {300003007, 300003009, 300003010});
    const int32_t id = reply.data().id();
    Rings().SetLevel(id, reply.data().level());
    Rings().SetSpecialRingRed();
    Raise(UIEventEnum::SpecialRingLvUpShow, true, id);
    Raise(UIEventEnum::SpecialRingLvUpRef, id);
    Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(302702011)});
}

const Processers kRings{
    {GameCode::cmd_gs2c_special_ring_infos, OnInfos},
    {GameCode::cmd_gs2c_special_ring_activate, OnActivated},
    {GameCode::cmd_gs2c_special_ring_level_up, OnRaised},
};
}  // namespace

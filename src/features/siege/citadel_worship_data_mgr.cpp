/*
 * Asks the server for the state of the worship, stores the answers in the manager and raises
 * CitadelWorshipData for whoever shows them. Each question is remembered until it is answered,
 * because the answer alone doesn't say whether a window should open. A worship has its own
 * request, whose reply updates just the way it was done in.
 */
#include "features/siege/citadel_worship_data_mgr.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "proto/siege.pb.h"
#include "scene/map_data.h"
#include "ui/ui_manager.h"
#include "ui/window_inquiry.h"
#include "units/npc_service.h"

using namespace ProtoNetWorkMessage;

namespace {
CitadelWorshipDataMgr& Worship() { return CitadelWorshipDataMgr::instance(); }
int32_t CurrentMap() { return GameGlobalData::instance().mapData().m_mapID; }
// What a question leaves behind for its answer. The map is filled in as the object is made, so
// ReqCitadelOpen gives only the first two values.
struct Asked {
    bool opens = true;
    double when = 0;
    int32_t map = CurrentMap();
};
PendingRequests<Asked> s_asked;

const Step s_leaveRole{LeaveRole::CitadelWorshipDataMgr, &CitadelWorshipDataMgr::Renew};
// The type is set before the request, which copies it from CurCitadelType.
const NpcService s_statues{101513, 101515, [](int32_t) {
                               Worship().CurCitadelType = CitadelType::Citadel;
                               Worship().ReqCitadelOpen();
                           }};

// Asks without opening, since the inquiry belongs to the window itself.
const WindowInquiry s_window{"UINewCitadelWorship", [] { Worship().ReqCitadelOpen(false); }};

void Store(const citadel_worship_infos& info) {
    Worship().MyCitadelWorship[static_cast<CitadelWorshipType>(info.type())] = {info.times(), info.id()};
}

// Who asked from the open window may have closed it since. Who had to wait may be in another one, or on another map.
void OnInfos(const gs2c_citadel_worship_infos& message) {
    constexpr double kPrompt = 1;
    // An answer to no known question gets the defaults: it may open the window, but with a time of
    // 0 it is hardly prompt, so any other window prevents that.
    const Asked asked = s_asked.AnsweredAtLast().value_or(Asked());
    // Asked at 10.0 and answered at 10.6, the window opens even over another one; answered at
    // 12.5, only if there is none. The map must be the same in both cases.
    const bool isPrompt = Clock::RealTime() - asked.when < kPrompt;
    if (asked.opens && asked.map == CurrentMap() && (isPrompt || !UIManager::instance().HasWindow()))
        UIManager::instance().OpenUI("UINewCitadelWorship", PanelShowStyle::CenterScaleBigNomal);
    Worship().WorshipHeroId = message.citadel_hero_id();
    for (const citadel_worship_infos& info : message.worship_infos()) Store(info);
    // Without hero_info the former castellan's data stay, while WorshipHeroId is overwritten by
    // every answer.
    if (message.has_hero_info()) Worship().CurCastellanInfos = HostInfo(message.hero_info());
    // Raised after everything is stored, so that listeners, the window just opened among them,
    // read the new state.
    Raise(UIEventEnum::CitadelWorshipData);
}

void OnWorshipped(const gs2c_citadel_worshiped& reply) {
    constexpr int32_t kDone = 1, kThanks = 303902007;
    if (reply.ret_code() != kDone) {
        Worship().ReqCitadelOpen(false);  // he may have done it before, and the answer was lost
        // Each pair ties a reply code to the id of its text: code 4 leads to 70062.
        return void(Helpers::IsRefused(reply.ret_code(), {{2, 70063}, {3, 70143}, {4, 70062}, {5, 303902011}}));
    }
    Store(reply.worship_infos());
    Raise(UIEventEnum::CitadelWorshipData);
    Helpers::Say(kThanks);
}

const Processers kWorship{
    {GameCode::cmd_gs2c_citadel_worship_infos, OnInfos},
    {GameCode::cmd_gs2c_citadel_worshiped, OnWorshipped},
};
}  // namespace

void CitadelWorshipDataMgr::ReqCitadelOpen(bool opens) const {
    s_asked.Ask({opens, Clock::RealTime()});
    c2gs_citadel_worship_infos request;
    request.set_citadel_type(static_cast<int32_t>(CurCitadelType));
    MapServer::instance().Send(request);
}
void CitadelWorshipDataMgr::ReqWorship(CitadelWorshipType type) const {
    c2gs_citadel_worshiped request;
    request.set_citadel_type(static_cast<int32_t>(CurCitadelType));
    request.set_citadel_worshiped_type(static_cast<int32_t>(type));
    // OnWorshipped handles the reply named here, which is what settles this request.
    SendOnce(request, {GameCode::cmd_gs2c_citadel_worshiped});
}

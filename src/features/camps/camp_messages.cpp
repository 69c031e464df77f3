/*
 * Feeds CampManager and CampKillData from the server's messages and sends the player's choice of a
 * camp. Entering the game stores camp, rank and feats together; later changes arrive one property
 * or counter at a time and overwrite single fields. The windows read those fields themselves: new
 * leaders raise Camp_Ref, and a call for help opens its tip.
 */
#include "config/map_tables.h"
#include "features/camps/camp_manager.h"
#include "features/camps/camp_windows.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "net/variants.h"
#include "platform/widgets/markup.h"
#include "player/player_watch.h"
#include "proto/camp.pb.h"
#include "proto/character.pb.h"
#include "proto/chat.pb.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
CampManager& Camp() { return CampManager::instance(); }
// The choice waits under the one key 0, so a second press is refused whichever camp it names.
PendingRequests<int32_t> s_choice;

const MessageWatch s_entered{{GameCode::cmd_gs2c_player_property, [](const gs2c_player_property& message) {
                                  Camp().m_campID = message.camp_id();  // the rank's row depends on it
                                  Camp().SetMilitary(message.military_rank());
                                  Camp().m_feats = message.feats();
                              }}};
const PlayerWatch s_camp{Property_Type::CampID, [](int64_t camp) {
                             s_choice.Answered();
                             Camp().m_campID = static_cast<int32_t>(camp);
                             // The level stays but its row moves with the camp: level 5 goes from
                             // row 5 to row 17 when camp 1 becomes camp 2.
                             Camp().SetMilitary(Camp().m_level);
                             UIManager::instance().CloseUI<UISeleteCamp>(PanelShowStyle::CenterScaleBigNomal);
                         }};
const PlayerWatch s_feats{Property_Type::Feats, [](int64_t feats) { Camp().m_feats = static_cast<int32_t>(feats); }};
// Looked up in the camp stored at this moment; if the camp changes afterwards, its own watch
// repeats the lookup.
const PlayerWatch s_rank{Property_Type::MilitaryRank,
                         [](int64_t rank) { Camp().SetMilitary(static_cast<int32_t>(rank)); }};

// A value replaces the stored count and isn't added to it.
const Variants s_counters{Variants::OfRole,
                          {{13, [](int32_t value) { Camp().m_todayKill = value; }},
                           {14, [](int32_t value) { Camp().m_thisWeekKill = value; }},
                           {15, [](int32_t value) { Camp().m_totalKill = value; }},
                           {16, [](int32_t value) { Camp().m_thisWeekHonor = value; }},
                           {55, [](int32_t value) { Camp().m_yesterdayKill = value; }},
                           {56, [](int32_t value) { Camp().m_lastWeekKill = value; }},
                           {57, [](int32_t value) { Camp().m_lastWeekHonor = value; }},
                           {58, [](int32_t value) { Camp().m_honorRank = value; }}}};

// The call must be stored before the tip opens, because CampKillTips::Show takes it from there at
// once and closes if it finds none.
void OnRescue(const gs2c_chat_rescue& call) {
    constexpr int32_t kCall = 900212;
    const MapDef* map = MapDefManager::instance().GetDataByID(call.map_data_id());
    // The server's y becomes z here: x 4000000 and y 2025000 give x 40 and z 20.25, so the text
    // says 40,20.
    const Vector3 place = Vector3SCChange::S2C(call.x(), call.y(), 0);
    CampKillData::instance().Add(
        {.m_str = Helpers::Language(kCall, Literal(call.name()), call.line_id(),
                                    map ? Helpers::Language(map->m_mapName) : "",
                                    Format("{0},{1}", ToInt(place.x), ToInt(place.z)), Literal(call.kill_name())),
         .m_useId = call.triangle_index(),
         .m_place = place,
         .m_line = call.line_id(),
         .m_mapID = call.map_data_id()});
    UIManager::instance().OpenUI<UICampKillTips>();
}

const Processers kCamps{
    {GameCode::cmd_gs2c_camp_leader,
     [](const gs2c_camp_leader& message) {
         // All six seats are replaced together; an empty name keeps its seat and is shown as
         // vacant.
         Camp().m_leaderNames = {message.leader_name_1(), message.leader_name_2(), message.leader_name_3(),
                                 message.leader_name_4(), message.leader_name_5(), message.leader_name_6()};
         Raise(UIEventEnum::Camp_Ref);
     }},
    {GameCode::cmd_gs2c_chat_rescue, OnRescue},
};
}  // namespace

// One choice until the server has answered.
void SeleteCamp::SendSeleteMessage(int32_t index) {
    constexpr int32_t kMost = 3;
    // The range is checked first, so that a refused index doesn't leave a choice pending and block
    // the next press.
    if (index < 0 || index > kMost || !s_choice.AskOnce(0)) return;
    c2gs_choose_camp request;
    request.set_camp_id(index);
    MapServer::instance().Send(request);
    Raise(ReportEventEnum::GACustomEvent1, "Onclick", "SelectCamp", Helpers::playerInfo().m_ID);
}

/*
 * Turns a step into a portal into a request to the map server. Frame finds the portal around the
 * character, tells entering from standing by comparing its id with m_in, checks whether the player
 * may go and starts BeginTransport, which closes the panels, marks the map as changing and sends
 * the request. CreatePorClickPos must have filled the list first.
 */
#include "scene/map_click.h"

#include "combat/auto_realize.h"
#include "config/map_tables.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "player/player_data.h"
#include "proto/scene.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/main_character.h"

namespace {
constexpr float kInner = 1;      // so far within its radius a portal begins
constexpr float kAsksAgain = 3;  // for a walk that leads through: a lost answer must not hold it for ever
constexpr float kClosesFirst = 0.15f;

// Whoever may not is told why, and walks no further.
bool MayEnter(int32_t mapID) {
    if (Helpers::CanTransportToMap(mapID, Helpers::level(), Helpers::playerData().m_zsLevel)) return true;
    AutoRealize::instance().StopFindWay();
    MainCharacter::instance()->m_control->Stop();
    return false;
}
}  // namespace

void MapClick::CreatePorClickPos(const PortalXmlConfig& config) {
    m_info.clear();
    for (const auto& [id, portal] : config.m_data) m_info.push_back(portal);
    const PortalInfo* around = CheckInfo();
    m_in = around ? around->id : 0;
}

const PortalInfo* MapClick::CheckInfo() const {
    const MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control) return nullptr;
    const Vector3& at = self->m_control->Info()->m_pos;
    const auto found = std::find_if(m_info.begin(), m_info.end(), [&](const PortalInfo& portal) {
        // Height is left out. With a radius of 3 the portal begins 2 from its middle, and one with
        // a radius below 1 is never entered.
        return Distance({portal.position.x, 0, portal.position.z}, {at.x, 0, at.z}) + kInner <= portal.radius;
    });
    return found == m_info.end() ? nullptr : &*found;
}

// The next map would close the window that the player is using.
void MapClick::Frame() {
    // Leaving before m_in is written keeps an entry made behind a panel new until a frame gets
    // past here.
    if (SceneHelper::IsChanging() || UIManager::instance().IsShielding()) return;
    const PortalInfo* portal = CheckInfo();
    const int32_t id = portal ? portal->id : 0;
    const bool isNew = std::exchange(m_in, id) != id;
    if (!portal) return;
    const bool isOnWay = AutoRealize::instance().LeadsThrough(portal->position);
    // A walk that leads through asks again after 3 s. The mark set 0.15 s after the last request
    // counts for 2 s, so it has lapsed at 2.15 s and doesn't stop the next BeginTransport.
    if (!isNew && !(isOnWay && Clock::Time() - m_askedAt > kAsksAgain)) return;
    if (isNew) Raise(SceneEventEnum::MoveInPortal, portal);
    const TransdoorsDef* door = TransdoorsDefManager::instance().GetDataByID(id);
    if (!door || !MayEnter(door->m_desMapId)) return;
    m_askedAt = Clock::Time();
    StartRoutine(BeginTransport(door->m_desMapId));
}

Routine MapClick::BeginTransport(int32_t nextMapID) {
    UIRootInstrance::instance()->ShieldAllUI(true);
    UIRootInstrance::instance()->bIsBottomFlag = false;
    UIManager::instance().CloseAllUI();
    co_await Seconds(kClosesFirst);
    MapData& map = GameGlobalData::instance().mapData();
    // Another change may have begun during the wait.
    if (map.m_isChangingMap()) co_return;
    map.SetChangingMap(true);
    ProtoNetWorkMessage::c2gs_pre_changemap_at_transport request;
    request.set_map_data_id(map.m_mapID);
    MapServer::instance().Send(request);
    map.m_nextMapID = nextMapID;
}

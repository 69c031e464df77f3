#include "features/maps/map_window.h"

#include <numeric>

#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/task_tables.h"
#include "features/function_bar/flight.h"
#include "features/tasks/task_auto_route.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/player_data.h"
#include "units/unit_records.h"

SCRIPT(MapPin, (m_icon, m_name), ())
SCRIPT(MapPlaceRow, (m_icon, m_name, m_note), (Go))
SCRIPT(MapCurrent, (m_picture, m_mapName, m_pos, m_empty, m_self, m_pins, m_places, m_dots),
       (ShowPeople, ShowMonsters, ShowPortals))
SCRIPT(MapMaxBehaviour, (m_picture, m_name, m_label), (SendMapMsg))
SCRIPT(UIMapControl, (m_current, m_world, m_maps), ())
SCRIPT(UIMap, (), ())

namespace {
MapData& Map() { return GameGlobalData::instance().mapData(); }
MainCharacterController* Self() {
    const MainCharacter* self = MainCharacter::instance();
    return self ? self->m_control.Get() : nullptr;
}
// Without the trade before it: "铁匠・老孟".
std::string ShortName(const std::string& name) {
    for (const std::string_view dot : {"・", "·"}) {
        if (const std::size_t at = name.find(dot); at != std::string::npos) return name.substr(at + dot.size());
    }
    return name;
}
std::string PlaceText(const Vector3& place) { return Format("{0},{1}", ToInt(place.x), ToInt(place.z)); }
}  // namespace

// ---- The player's map

void MapCurrent::Created() {
    Listen(UIEventEnum::FindWayShow, this, &MapCurrent::WalkChanged);
    Listen(UIEventEnum::MapCurrentMenusClick, this, &MapCurrent::PlaceChosen);
}

void MapCurrent::Enabled() {
    const MapconfigDef* map = MapconfigDefManager::instance().GetDataByID(Map().m_mapID);
    if (!map)
        return DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("mapconfig is null id:{0}", Map().m_mapID));
    m_picture->SetPicture("Texture/NewMapSpriteBg/" + SceneGroup::instance().Get(Map().m_mapID));
    m_mapName->SetText(Helpers::Language(map->m_mapName));
    Collect();
    Helpers::ShowRows(m_pins, m_all, [this](MapPin& pin, const MapPlace& place) {
        pin.m_icon->SetSprite(place.icon);
        pin.m_name->SetText(place.kind == ShoesUse_Type::Monster ? "" : ShortName(place.name));
        pin.Object().SetLocalPosition(GetMapPoint(place.position));
    });
    ShowList(m_kind);
    m_isDrawPath = true;
}

void MapCurrent::Collect() {
    m_all.clear();
    const XmlConfigMap* file = Map().m_mapData;
    if (!file) return;
    if (const auto* people = file->Get<NpcXmlConfig>()) {
        for (const auto& [id, npc] : people->m_data) {
            const NpcDef* def = NpcDefManager::instance().GetDataByID(id);
            if (def && def->m_notshowinminmap != 1)
                m_all.push_back({ShoesUse_Type::NPC, id, def->m_name, "", "character#F5ECDC", npc.position});
        }
    }
    if (const auto* monsters = file->Get<MonsterXmlConfig>()) {
        for (const MonsterInfo& monster : monsters->m_data) {
            const MonsterPropertyDef* def = MonsterPropertyDefManager::instance().GetDataByID(monster.id);
            if (!def || static_cast<Monster_Type>(def->m_monster_type) == Monster_Type::Carriage) continue;
            const bool isBoss = Helpers::instance().GetIsMapOrDropItmeShowBoss(*def);
            m_all.push_back({ShoesUse_Type::Monster, monster.id, def->m_name, Format("{0}级", def->m_level),
                             isBoss ? "horned-skull#FF6A5A" : "beast-eye#F0A045", monster.position});
        }
    }
    if (const auto* portals = file->Get<PortalXmlConfig>()) {
        for (const auto& [id, portal] : portals->m_data) {
            const TransdoorsDef* door = TransdoorsDefManager::instance().GetDataByID(id);
            if (door && portal.radius != 0)
                m_all.push_back({ShoesUse_Type::TransferDoor, id, Helpers::Language(door->m_desLanguage), "",
                                 "magic-portal#5FE0B8", portal.position});
        }
    }
}

void MapCurrent::ShowList(ShoesUse_Type kind) {
    m_kind = kind;
    std::vector<MapPlace> places;
    for (const MapPlace& place : m_all) {
        if (place.kind == kind) places.push_back(place);
    }
    m_empty->Object().SetActive(places.empty());
    Helpers::ShowRows(m_places, places, [](MapPlaceRow& row, const MapPlace& place) {
        row.place = place;
        row.m_icon->SetSprite(place.icon);
        row.m_name->SetText(place.name);
        row.m_note->SetText(place.note);
    });
}

// From the picture's middle; the world's origin is its lower left corner.
Vector3 MapCurrent::GetMapPoint(const Vector3& position) const {
    const auto width = static_cast<float>(m_picture->Width()), height = static_cast<float>(m_picture->Height());
    return {(position.x / static_cast<float>(std::max(Map().SceneWidth, 1)) - 0.5f) * width,
            (position.z / static_cast<float>(std::max(Map().SceneHeight, 1)) - 0.5f) * height, 0};
}

void MapCurrent::FixedStep() {
    const MainCharacterController* self = Self();
    if (!self) return;
    const Vector3 place = self->Object().Position(), way = self->Object().Rotation() * Vector3{0, 0, 1};
    m_self->SetLocalPosition(GetMapPoint(place));
    m_self->SetLocalEuler({0, 0, std::atan2(way.z, way.x) * 180 / std::numbers::pi_v<float> - 90});
    m_pos->SetText("(" + PlaceText(place) + ")");
    if (std::exchange(m_isDrawPath, false)) DrawPath();
}

// A dot every few steps.
void MapCurrent::DrawPath() {
    constexpr float kApart = 20;
    std::vector<Vector3> dots;
    const std::vector<Vector3>& corners = AutoRealize::instance().NavPath();
    for (std::size_t i = 1; i < corners.size(); ++i) {
        const Vector3 from = GetMapPoint(corners[i - 1]), to = GetMapPoint(corners[i]);
        const float length = Distance(from, to);
        for (float at = 0; at < length; at += kApart) dots.push_back(from + (to - from) * (at / length));
    }
    Helpers::ShowRows(m_dots, dots, [](Sprite& dot, const Vector3& place) { dot.Object().SetLocalPosition(place); });
}

void MapPlaceRow::Go() {
    constexpr float kFightRange = 15;
    AutoRealize& walker = AutoRealize::instance();
    const int32_t map = Map().m_mapID;
    if (walker.AutoFightState()) walker.BeginAutoFight(false, kFightRange);
    if (place.kind == ShoesUse_Type::NPC) {
        NpcManager::instance().mFindWaySelectNpcID = place.id;
        TaskAutoRoute::AutoRouteBreak({map, place.position}, [id = place.id] {
            if (const auto npc = NpcManager::instance().Find(id)) npc->AutoOpenNpcUI();
        });
    } else if (place.kind == ShoesUse_Type::Monster) {
        walker.BeginFindWayAndReachTargetAutoFight({map, place.position});
    } else {
        walker.BeginFindWay({map, place.position});
    }
    walker.m_useType = place.kind;
    walker.m_useId = place.id;
    Raise(UIEventEnum::MapCurrentMenusClick, place.position);
}

// ---- The world

void UIMapControl::Show() {
    UIPanelControl::Show();
    const auto rows = static_cast<int32_t>(MapiconConfigureDefManager::instance().data().size());
    std::vector<int32_t> ids(static_cast<std::size_t>(rows));
    std::iota(ids.begin(), ids.end(), 1);
    Helpers::ShowRows(m_maps, ids, [](MapMaxBehaviour& map, int32_t id) { map.Set(id); });
    m_current->SetValue(true);
}
void UIMapControl::SetCommand(const std::string& command) {
    if (command == "0") m_current->SetValue(true);
    if (command == "1") m_world->SetValue(true);
}

void MapMaxBehaviour::Set(int32_t row) {
    m_id = row;
    TargetMapID = -1;
    const MapiconConfigureDef* icon = MapiconConfigureDefManager::instance().GetDataByID(row);
    const MapDef* map = icon ? MapDefManager::instance().GetDataByID(icon->m_target_id) : nullptr;
    if (icon) TargetMapID = icon->m_target_id;
    if (!map) return;
    std::string range;
    if (map->m_minLevel != 0) range = Format("({0}-{1})级", map->m_minLevel, map->m_maxshowLevel);
    if (map->m_minZhuansheng != 0) range += Format("({0}-{1})转", map->m_minZhuansheng, map->m_maxshowZhuansheng);
    const bool isLocked = Helpers::level() < map->m_minLevel || Helpers::playerData().m_zsLevel < map->m_minZhuansheng;
    m_label->SetText((isLocked ? "[EC3244]" : "[5BC436]") + range);
    m_picture->SetPicture("Texture/NewMapSpriteBg/" + SceneGroup::instance().Get(TargetMapID));
    m_name->SetText(Split(icon->m_front, ';').front());
    Object().SetLocalPosition({static_cast<float>(icon->m_pos_x) / 10, static_cast<float>(icon->m_pos_y) / 10, 0});
}

void MapMaxBehaviour::SendMapMsg() {
    constexpr int32_t kNowhere = 901501, kSure = 302702009;
    if (Helpers::RestrictTeleport() || TargetMapID == 0) return;
    if (TargetMapID == -1) return Helpers::Say(kNowhere);
    if (!Flight::HasRing()) return;
    UIHelper::Ask(Helpers::Language(kSure), {this, [this] {
                                                 if (Flight::MayLeave()) Fly();
                                             }});
}

void MapMaxBehaviour::Fly() const {
    constexpr int32_t kLeadsToSomebody = 8, kWhom = 101512;
    if (Map().m_isChangingMap() ||
        !Helpers::CanTransferToMap(TargetMapID, Helpers::level(), Helpers::playerData().m_zsLevel))
        return;
    AutoRealize::instance().m_useType = ShoesUse_Type::None;
    Map().SetChangingMap(true);
    const bool isToSomebody = m_id == kLeadsToSomebody;
    SceneRequests::TransferShoes(TargetMapID, {}, isToSomebody ? ShoesUse_Type::NPC : ShoesUse_Type::WorldMap,
                                 isToSomebody ? kWhom : 0);
    UIManager::instance().CloseUI<UIMap>();
}

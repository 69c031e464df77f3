/*
 * Fills the map window: the player's present map on one page, the maps of the world to travel to
 * on the other. On the first, Enabled gathers people, monsters and portals into m_all, from which
 * pins and lists are made; FixedStep then moves the arrow and, when flagged or when he has gone
 * far enough, redraws the way, which also names the pins. A touch or a list row ends in
 * MapPlace::Go, whose event sets that flag again. On the second, each MapMaxBehaviour asks first
 * and then requests a transfer.
 */
#include "features/maps/map_window.h"

#include <numeric>

#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/task_tables.h"
#include "features/dungeons/trans_manager.h"
#include "features/function_bar/flight.h"
#include "features/tasks/task_manager.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "platform/world/navigation.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/npc_services.h"
#include "units/unit_records.h"

SCRIPT(MapPin, (m_pin, m_ground, m_icon, m_name), ())
SCRIPT(MapPlaceRow, (m_icon, m_name, m_note), (Go))
SCRIPT(MapCurrent,
       (m_picture, m_mapName, m_pos, m_empty, m_roadName, m_way, m_self, m_fly, m_pins, m_places, m_dots, m_road),
       (ShowPeople, ShowMonsters, ShowPortals, GoThere, Fly))
SCRIPT(MapMaxBehaviour, (m_icon, m_name, m_label), (SendMapMsg))
SCRIPT(UIMapControl, (m_current, m_world, m_maps), ())
SCRIPT(UIMap, (), ())

namespace {
MapData& Map() { return GameGlobalData::instance().mapData(); }
// Null while there is no main character; callers then skip what needs his place.
MainCharacterController* Self() {
    const MainCharacter* self = MainCharacter::instance();
    return self ? self->m_control.Get() : nullptr;
}
// Without the trade before it: "铁匠・老孟".
std::string ShortName(const std::string& name) {
    for (const std::string_view dot : {"・", "·"}) {
        // Both dots take several bytes in UTF-8, so the cut goes by the dot's own length: in 铁匠・老孟
        // it is found at byte 6, is 3 bytes long, and the name starts at byte 9.
        if (const std::size_t at = name.find(dot); at != std::string::npos) return name.substr(at + dot.size());
    }
    return name;
}
// What somebody offers, in a word and a picture.
struct Trade {
    NpcServices_Type service;
    const char *word, *icon;
};
// The first service in m_function decides; one that is no number or not in the table falls back to
// the first row, whose empty word tells Collect that this person offers nothing. The reference
// outlives the call because the table is static.
const Trade& TradeOf(const NpcDef& npc) {
    using enum NpcServices_Type;
    static constexpr Trade kTrades[] = {{NONE, "", "character"},
                                        {Npc_Weapon, "兵器", "anvil"},
                                        {Npc_Equip, "防具", "leather-armor"},
                                        {Npc_Accessories, "首饰", "diamond-ring"},
                                        {Npc_Groceries, "杂货", "shop"},
                                        {Npc_Drug, "药铺", "health-potion"},
                                        {Npc_Book, "书籍", "open-book"},
                                        {Npc_Warehouse, "仓库", "locked-chest"},
                                        {Npc_Transfer, "传送", "horse-head"},
                                        {Npc_NewTransport, "车马", "cartwheel"},
                                        {Npc_DailyTask, "差事", "notebook"},
                                        {Npc_UnknownPlace, "秘境", "dungeon-gate"},
                                        {Npc_Mat, "地宫", "key"},
                                        {Npc_Guard, "守护", "lotus"},
                                        {Npc_BraveTrails, "试炼", "swords-emblem"},
                                        {Npc_Gather, "采集", "herbs-bundle"}};
    const int32_t service = ReadInt(Split(npc.m_function, ',').front()).value_or(0);
    const auto found = std::ranges::find(kTrades, static_cast<NpcServices_Type>(service),
                                         [](const Trade& each) { return each.service; });
    return found == std::end(kTrades) ? kTrades[0] : *found;
}

std::string PlaceText(const Vector3& place) { return Format("{0},{1}", ToInt(place.x), ToInt(place.z)); }

// Where one has to go for whom the list names: the master of the escorts is met where the carriages start.
Vector3 WayTo(const MapPlace& place) {
    constexpr float kAboveGround = 5;
    const auto& constants = ConstDefineDefManager::instance();
    const std::vector<int32_t> masters = TableHelper::GetIntArray(constants.GetConstString(ConstDefine::CarriageNpc));
    // Only the first id of the setting counts as the master; everybody else is met where he
    // stands.
    if (masters.empty() || masters.front() != place.id) return place.position;
    // The first entry gives x and z, in this order. Without such a pair the master, too, is met
    // where he stands.
    const auto ends = TableHelper::GetListIntArray(constants.GetConstString(ConstDefine::CarriageStartEndPos));
    if (ends.empty() || ends.front().size() < 2) return place.position;
    return {static_cast<float>(ends.front()[0]), kAboveGround, static_cast<float>(ends.front()[1])};
}

// Its name, and how long it takes to revive.
std::string BossCaption(const MonsterPropertyDef& def) {
    constexpr int32_t kWithCountdown = 305300005;
    const WorldBossInfo* boss = WorldBossManager::instance().GetData(def.m_id);
    // A monster without a record, or with no time left to wait, keeps its bare name.
    const std::string left = boss ? boss->TimeLeft(Helpers::DTServerTime()) : "";
    return left.empty() ? def.m_name : Helpers::Language(kWithCountdown, def.m_name, left);
}
bool IsOpen(const PortalInfo& portal) {
    // In the trial success alone decides, whatever the radius; elsewhere a radius of 0 means a
    // closed portal.
    if (SceneHelper::s_currentMapType() == Map_Type::Transmigration_Map) return TransManager::instance().IsSuccess;
    return portal.radius != 0;
}
}  // namespace

// ---- The player's map

void MapCurrent::Created() {
    Listen(UIEventEnum::MinMapChange, this, &MapCurrent::MapChanged);
    Listen(UIEventEnum::FindWayShow, this, &MapCurrent::WalkChanged);
    Listen(UIEventEnum::MapCurrentMenusClick, this, &MapCurrent::PlaceChosen);
}

// MapChanged calls this too while the page is open, so it has to rebuild everything. Names and
// sizes of the pins are not set here but in NamePins, on the first FixedStep after m_isDrawPath is
// set.
void MapCurrent::Enabled() {
    const MapconfigDef* map = MapconfigDefManager::instance().GetDataByID(Map().m_mapID);
    if (!map)
        return DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("mapconfig is null id:{0}", Map().m_mapID));
    m_picture->SetPicture("Texture/NewMapSpriteBg/" + SceneGroup::instance().Get(Map().m_mapID));
    m_mapName->SetText(Helpers::Language(map->m_mapName));
    Collect();
    std::vector<MapPlace> pins = m_all;  // those in front cover those behind
    // A larger z lies higher on the picture, so the upper pins come first and the lower ones after
    // them. Only this copy is sorted; the lists keep the order of m_all.
    std::ranges::stable_sort(pins, std::greater(), [](const MapPlace& place) { return place.position.z; });
    Helpers::ShowRows(m_pins, pins, [this](MapPin& pin, const MapPlace& place) {
        pin.m_icon->SetSprite(place.icon);
        // The pin keeps a copy, since pins ends with this method while touches come later.
        pin.place = place;
        pin.Object().SetLocalPosition(GetMapPoint(place.position));
    });
    DrawRoad();
    ShowList(m_kind);
    m_isDrawPath = true;
}

void MapCurrent::Collect() {
    // Emptied before the check, so that a map without a file does not show the places of the map
    // before it.
    m_all.clear();
    const XmlConfigMap* file = Map().m_mapData;
    if (!file) return;
    if (const auto* people = file->Get<NpcXmlConfig>()) {
        for (const auto& [id, npc] : people->m_data) {
            const NpcDef* def = NpcDefManager::instance().GetDataByID(id);
            if (!def) continue;
            const Trade& trade = TradeOf(*def);
            // Somebody a task leads to gets a pin even without a trade. m_notshowinminmap takes a
            // person off the list only, not off the picture.
            const bool isAwaited = TaskManager::instance().GetNpcState(id) != NPC_State_Type::None;
            m_all.push_back({ShoesUse_Type::NPC, id, def->m_name, trade.word, trade.icon + std::string("#F5ECDC"),
                             npc.position, ShortName(def->m_name), def->m_notshowinminmap != 1,
                             isAwaited || *trade.word != 0, isAwaited});
        }
    }
    if (const auto* monsters = file->Get<MonsterXmlConfig>()) {
        for (const MonsterInfo& monster : monsters->m_data) {
            const MonsterPropertyDef* def = MonsterPropertyDefManager::instance().GetDataByID(monster.id);
            if (!def || static_cast<Monster_Type>(def->m_monster_type) == Monster_Type::Carriage) continue;
            // Only a boss gets a caption, and by it NamePins tells him from common monsters, which
            // stay small and unnamed.
            const bool isBoss = Helpers::instance().GetIsMapOrDropItmeShowBoss(*def);
            m_all.push_back({ShoesUse_Type::Monster, monster.id, def->m_name, Format("{0}级", def->m_level),
                             isBoss ? "horned-skull#FF6A5A" : "beast-eye#F0A045", monster.position,
                             isBoss ? BossCaption(*def) : ""});
        }
    }
    if (const auto* portals = file->Get<PortalXmlConfig>()) {
        for (const auto& [id, portal] : portals->m_data) {
            const TransdoorsDef* door = TransdoorsDefManager::instance().GetDataByID(id);
            // Tested only while collecting, so a portal that opens later appears once Enabled has
            // run again.
            if (!door || !IsOpen(portal)) continue;
            const std::string leadsTo = Helpers::Language(door->m_desLanguage);
            m_all.push_back(
                {ShoesUse_Type::TransferDoor, id, leadsTo, "", "magic-portal#5FE0B8", portal.position, leadsTo});
        }
    }
}

void MapCurrent::ShowList(ShoesUse_Type kind) {
    // Remembered so that Enabled shows the same kind again after a change of map.
    m_kind = kind;
    std::vector<MapPlace> places;
    for (const MapPlace& place : m_all) {
        if (place.kind == kind && place.isListed) places.push_back(place);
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
    // World z becomes the picture's y. With a scene 100 wide and a picture 400 wide, x = 25 gives
    // (0.25 - 0.5) * 400 = -100. A scene size of 0 counts as 1, so nothing is divided by zero.
    const auto width = static_cast<float>(m_picture->Width()), height = static_cast<float>(m_picture->Height());
    return {(position.x / static_cast<float>(std::max(Map().SceneWidth, 1)) - 0.5f) * width,
            (position.z / static_cast<float>(std::max(Map().SceneHeight, 1)) - 0.5f) * height, 0};
}

void MapCurrent::FixedStep() {
    const MainCharacterController* self = Self();
    if (!self) return;
    const Vector3 place = self->Object().Position(), way = self->Object().Rotation() * Vector3{0, 0, 1};
    m_self->SetLocalPosition(GetMapPoint(place));
    // atan2 measures from the right, whereas an unturned arrow points up, hence the 90: facing +z
    // gives 90 - 90 = 0, facing +x gives -90, a quarter turn clockwise.
    m_self->SetLocalEuler({0, 0, std::atan2(way.z, way.x) * 180 / std::numbers::pi_v<float> - 90});
    m_pos->SetText("(" + PlaceText(place) + ")");
    constexpr float kShorter = 2;
    // The exchange stands first, so the flag is used up whatever the distance. Without the flag a
    // path is sought again only after more than 2 units, not on every step.
    if (std::exchange(m_isDrawPath, false) || Distance(place, m_drawnFrom) > kShorter) DrawPath(place);
}

// What is left of his way, a dot every few steps.
void MapCurrent::DrawPath(const Vector3& self) {
    constexpr float kApart = 20;
    m_drawnFrom = self;
    std::vector<Vector3> dots;
    const std::vector<Vector3>& walk = AutoRealize::instance().NavPath();
    // Sought afresh from where he is now, so that stretches behind him drop out. Without a walk
    // there are no corners, and both the dots and the text below follow from that.
    const std::vector<Vector3> corners = walk.empty() ? walk : Navigation::FindPath(self, walk.back()).corners;
    for (std::size_t i = 1; i < corners.size(); ++i) {
        const Vector3 from = GetMapPoint(corners[i - 1]), to = GetMapPoint(corners[i]);
        const float length = Distance(from, to);
        // Each stretch starts its own count: one of 50 gets dots at 0, 20 and 40. One of length 0
        // never enters the loop, so nothing is divided by zero.
        for (float at = 0; at < length; at += kApart) dots.push_back(from + (to - from) * (at / length));
    }
    Helpers::ShowRows(m_dots, dots, [](Sprite& dot, const Vector3& place) { dot.Object().SetLocalPosition(place); });
    ShowWay(corners);
}

// The reverse of GetMapPoint: -100 on a picture 400 wide is 0.25 of the scene, or 25 of 100. A
// picture tells no height, so it is left at 0 for the caller to fill in.
Vector3 MapCurrent::WorldPoint(const Vector3& point) const {
    const auto width = static_cast<float>(m_picture->Width()), height = static_cast<float>(m_picture->Height());
    return {(point.x / width + 0.5f) * static_cast<float>(Map().SceneWidth), 0,
            (point.y / height + 0.5f) * static_cast<float>(Map().SceneHeight)};
}

// Pins crowd in a town. Whom he walks to stands large with his name; the others say what they offer where there is
// room.
void MapCurrent::NamePins(const MapPlace* aim) {
    constexpr float kSmall = 0.62f;
    // Areas already in use, each with the pin it belongs to. First the shown pins and the large
    // names claim theirs, then the small names take what is left, so a large name never gives way
    // to a small one.
    std::vector<std::pair<const MapPin*, Bounds>> taken;
    // Its own pin is no obstacle to a name, and areas that merely touch do not count as
    // overlapping.
    const auto isFree = [&](const MapPin* of, const Bounds& name) {
        return std::ranges::none_of(taken, [&](const auto& each) {
            const auto& [pin, other] = each;
            return pin != of && other.min.x < name.max.x && name.min.x < other.max.x && other.min.y < name.max.y &&
                   name.min.y < other.max.y;
        });
    };
    const auto sizeOf = [&](const SceneObject& part) { return WidgetBounds(part, m_picture->Object()); };
    std::vector<MapPin*> unnamed;
    for (const auto& pin : ShownRows(m_pins)) {
        const MapPlace& place = pin->place;
        const bool isAim = aim && aim->kind == place.kind && aim->id == place.id;
        // Bosses and portals carry captions and stand large at any time, people only while he
        // walks to them.
        const bool isLarge = isAim || (place.kind != ShoesUse_Type::NPC && !place.caption.empty());
        // Somebody without a pin gets one for as long as he is the aim.
        pin->m_pin->SetActive(place.hasPin || isAim);
        pin->m_pin->SetLocalScale(isLarge ? Vector3{1, 1, 1} : Vector3{kSmall, kSmall, 1});
        pin->m_ground->SetSprite(isAim || place.isAwaited ? "pin_on" : "pin");
        pin->m_name->SetText(isLarge || place.note.empty() ? place.caption : place.note);
        pin->m_name->Object().SetActive(isLarge);
        // Measured only now, because the scale and the text set above change the area.
        if (pin->m_pin->IsActiveSelf()) taken.emplace_back(pin.Get(), sizeOf(*pin->m_pin));
        if (isLarge) taken.emplace_back(pin.Get(), sizeOf(pin->m_name->Object()));
        if (!isLarge && place.hasPin && place.kind == ShoesUse_Type::NPC) unnamed.push_back(pin.Get());
    }
    // false sorts before true, so people a task leads to choose their room first; the others keep
    // the order of the pins.
    std::ranges::stable_sort(unnamed, {}, [](const MapPin* pin) { return !pin->place.isAwaited; });
    for (MapPin* pin : unnamed) {
        SceneObject& name = pin->m_name->Object();
        // Switched on to be measured; it stays on only if no other pin or name lies there.
        name.SetActive(true);
        const Bounds area = sizeOf(name);
        name.SetActive(isFree(pin, area));
        if (name.IsActiveSelf()) taken.emplace_back(pin, area);
    }
}

// Whom or what he walks to, and how far it is.
void MapCurrent::ShowWay(const std::vector<Vector3>& corners) {
    constexpr float kBeside = 3;
    m_fly->SetActive(!corners.empty() && Flight::IsOffered());
    if (corners.empty()) {
        NamePins(nullptr);
        return m_way->SetText("点一个地方就走过去");
    }
    float length = 0;
    for (std::size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
    // Measured to WayTo and not to the place itself, or a walk to the escorts' master would not be
    // recognised as one to him.
    const auto away = [&](const MapPlace& place) { return Distance(WayTo(place), corners.back()); };
    const auto nearest = std::ranges::min_element(m_all, {}, away);
    // With no places at all min_element gives end(), which has to be ruled out before it is read.
    const bool isThere = nearest != m_all.end() && away(*nearest) < kBeside;
    NamePins(isThere ? &*nearest : nullptr);
    // The length is rounded up, so 12.3 is told as 13. Ground with nothing near it is named by its
    // coordinates.
    m_way->SetText(Format("到 [#paper]{0}[-] 约 {1} 步",
                          isThere ? nearest->name : "(" + PlaceText(corners.back()) + ")", ToInt(std::ceil(length))));
}
void MapCurrent::Fly() {
    // The windows stay open if no flight came about.
    if (Flight::ToWhereHeWalks()) UIManager::instance().CloseAllUI();
}

// The escorts' road, with its name along the second stretch.
void MapCurrent::DrawRoad() {
    constexpr float kBeside = 24;
    const auto* file = Map().m_mapData ? Map().m_mapData->Get<CarriagePathXmlConfig>() : nullptr;
    std::vector<std::pair<Vector3, Vector3>> stretches;
    // n points make n - 1 stretches. Without a file there are none, and ShowRows still runs, so
    // that the former map's road does not stay.
    for (std::size_t i = 1; file && i < file->m_data.size(); ++i)
        stretches.emplace_back(GetMapPoint(file->m_data[i - 1].position), GetMapPoint(file->m_data[i].position));
    const auto angle = [](const Vector3& way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; };
    Helpers::ShowRows(m_road, stretches, [&](Sprite& line, const auto& ends) {
        const Vector3 way = ends.second - ends.first;
        line.Object().SetLocalPosition((ends.first + ends.second) / 2);
        line.Object().SetLocalEuler({0, 0, angle(way)});
        line.SetSize(ToInt(Distance(ends.first, ends.second)), line.Height());
    });
    m_roadName->Object().SetActive(stretches.size() > 1);
    if (stretches.size() < 2) return;
    Vector3 way = stretches[1].second - stretches[1].first;
    if (way.x < 0) way = way * -1;  // never upside down
    // {-y, x} is way turned a quarter to the left and just as long, so the factor makes it 24.
    // Since x is not negative by now, the name lies above a slanting road. For way = (30, -40),
    // which is 50 long, it moves by (40, 30) * 0.48 = (19.2, 14.4).
    m_roadName->Object().SetLocalPosition((stretches[1].first + stretches[1].second) / 2 +
                                          Vector3{-way.y, way.x, 0} * (kBeside / Distance(way, {})));
    m_roadName->Object().SetLocalEuler({0, 0, angle(way)});
}

void MapPlace::Go() const {
    constexpr float kFightRange = 15;
    AutoRealize& walker = AutoRealize::instance();
    const Vector3 way = WayTo(*this);
    Errand errand{{0, way}, {}, kind, id};
    // The id is copied into the callback: this place belongs to a row or pin that may be refilled,
    // or be gone, before he arrives.
    if (kind == ShoesUse_Type::NPC) errand.then = [id = id] { NpcManager::TalkTo(id); };
    errand.isPatient = kind == ShoesUse_Type::NPC;
    if (kind == ShoesUse_Type::Monster) errand.then = [] { AutoRealize::instance().BeginAutoFight(true, kFightRange); };
    if (walker.AutoFightState()) walker.BeginAutoFight(false, kFightRange);  // nor beside a portal
    walker.Send(std::move(errand));
    // PlaceChosen ignores the position and only has the way redrawn on the next FixedStep.
    Raise(UIEventEnum::MapCurrentMenusClick, way);
}

// A pin stands above its place; of several under the finger it is the nearest.
void MapCurrent::GoThere() {
    constexpr float kFinger = 40, kPinsMiddle = 22, kBesideWalls = 6;
    // Into the picture's own space, the one in which GetMapPoint places the pins.
    const Vector3 at = m_picture->Object().World().Inverse().Point(Pointer::LastHit());
    const MapPlace* touched = nullptr;
    float nearest = kFinger;
    for (const auto& pin : ShownRows(m_pins)) {
        // nearest shrinks with each hit: of pins 30 and 12 away the second is taken. At equal
        // distance the earlier one stays.
        const float away = Distance(pin->Object().LocalPosition() + Vector3{0, kPinsMiddle, 0}, {at.x, at.y, 0});
        if (!pin->m_pin->IsActiveSelf() || away >= nearest) continue;
        nearest = away;
        touched = &pin->place;
    }
    if (touched) return touched->Go();
    const MainCharacterController* self = Self();
    Vector3 place = WorldPoint(at);
    // WorldPoint leaves the height at 0; the player's own is a better start for the search for
    // ground.
    if (self) place.y = self->Object().Position().y;
    // If no ground is found within 6 units, the touch has no effect.
    if (const auto ground = Navigation::Nearest(place, kBesideWalls)) MapPlace{.position = *ground}.Go();
}

// ---- The world

void UIMapControl::Show() {
    UIPanelControl::Show();
    // The ids are taken to run from 1 without a gap: three rows give 1, 2 and 3. For an id that is
    // missing Set returns early and fills in no texts.
    const auto rows = static_cast<int32_t>(MapiconConfigureDefManager::instance().data().size());
    std::vector<int32_t> ids(static_cast<std::size_t>(rows));
    std::iota(ids.begin(), ids.end(), 1);
    Helpers::ShowRows(m_maps, ids, [](MapMaxBehaviour& map, int32_t id) { map.Set(id); });
    m_current->SetValue(true);
}
// Any text but 0 or 1 leaves the page as it is.
void UIMapControl::SetCommand(const std::string& command) {
    if (command == "0") m_current->SetValue(true);
    if (command == "1") m_world->SetValue(true);
}

void MapMaxBehaviour::Set(int32_t row) {
    m_id = row;
    // -1 stays for a row without an entry, and SendMapMsg answers a touch on it with a message. An
    // entry whose map is not defined keeps its target id but gets no texts.
    TargetMapID = -1;
    const MapiconConfigureDef* icon = MapiconConfigureDefManager::instance().GetDataByID(row);
    const MapDef* map = icon ? MapDefManager::instance().GetDataByID(icon->m_target_id) : nullptr;
    if (icon) TargetMapID = icon->m_target_id;
    if (!map) return;
    // A lower bound of 0 drops its part: levels 10 to 40 with an m_minZhuansheng of 0 give just
    // (10-40)级.
    std::string range;
    if (map->m_minLevel != 0) range = Format("({0}-{1})级", map->m_minLevel, map->m_maxshowLevel);
    if (map->m_minZhuansheng != 0) range += Format("({0}-{1})转", map->m_minZhuansheng, map->m_maxshowZhuansheng);
    // This only colours the text. Whether he may go is decided again in Fly, by then with his
    // level of that moment.
    const bool isLocked = Helpers::level() < map->m_minLevel || Helpers::playerData().m_zsLevel < map->m_minZhuansheng;
    m_label->SetText((isLocked ? "[#worse]" : "[#better]") + range);
    m_name->SetText(Split(icon->m_front, ';').front());
    m_name->SetColor(Look::Named(TargetMapID == Map().m_mapID ? "jade" : "gold"));  // he is there
    m_icon->SetSprite(icon->m_icon_name == "empty" ? "" : icon->m_icon_name);
    // The table holds tenths: 1234 stands for 123.4.
    Object().SetLocalPosition({static_cast<float>(icon->m_pos_x) / 10, static_cast<float>(icon->m_pos_y) / 10, 0});
}

void MapMaxBehaviour::SendMapMsg() {
    constexpr int32_t kNowhere = 901501, kSure = 302702009;
    // A target of 0 stays silent, unlike the -1 below.
    if (Helpers::RestrictTeleport() || TargetMapID == 0) return;
    if (TargetMapID == -1) return Helpers::Say(kNowhere);
    if (!Flight::HasRing()) return;
    UIHelper::Ask(Helpers::Language(kSure), {this, [this] {
                                                 // Tested after the answer, as things may have
                                                 // changed while the question stood open.
                                                 if (Flight::MayLeave()) Fly();
                                             }});
}

void MapMaxBehaviour::Fly() const {
    constexpr int32_t kLeadsToSomebody = 8, kWhom = 101512;
    if (Map().m_isChangingMap() ||
        !Helpers::CanTransferToMap(TargetMapID, Helpers::level(), Helpers::playerData().m_zsLevel))
        return;
    // Set before the request goes out, so that another touch ends at the check above while the
    // change is under way.
    Map().SetChangingMap(true);
    // Entry 8 leads to a person, so its request names him; the others send id 0.
    const bool isToSomebody = m_id == kLeadsToSomebody;
    SceneRequests::TransferShoes(TargetMapID, {}, isToSomebody ? ShoesUse_Type::NPC : ShoesUse_Type::WorldMap,
                                 isToSomebody ? kWhom : 0);
    UIManager::instance().CloseAllUI();
}

/*
 * Fills a corner panel with the map's name, the player's place, the link, the battery and the
 * server's clock. Events refill it through InitMinMap, two repeating tasks refresh the texts, and
 * FixedStep moves the picture under the player's mark. Choosing a line leaves its number in the
 * shared Helpers state and then starts a scene change. The rows of the list and the states in
 * Helpers must keep the same order, since a touched row is turned into a line by its position.
 */
#include "features/maps/min_map.h"

#include "config/map_config.h"
#include "config/map_tables.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/debug_helper.h"
#include "framework/core/network_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "net/network_check.h"
#include "platform/device/host.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/tween.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

SCRIPT(MinMap,
       (m_mapname, m_pos, m_mapflag, m_TimeLab, m_PingMs, m_lineLab, m_battery, m_picture, m_corner, m_lines, m_self,
        m_arrow, m_lineRows),
       (ShowMapUI, OpenLineCallBack, ChooseLine, Turn))
static const MainScreenPart s_part{"Map", UIAnchorEnum::TopRight};

namespace {
constexpr int32_t kSafe = 300701001;  // the other follows
constexpr int32_t kNotFromHere = 70347;

// Why nobody changes his line here; empty where one can.
std::string WhyNoLine() {
    // The map's type alone decides. Tower, for example, gives text 70347; a type that isn't listed
    // gives an empty string, which OpenLineCallBack takes as leave to go on.
    switch (SceneHelper::s_currentMapType()) {
        case Map_Type::Copy_Map:
        case Map_Type::PersonBoss:
        case Map_Type::GuildPurgatory:
        case Map_Type::BloodBoss: return "副本内无法进行此操作";
        case Map_Type::Dreamland_Map: return "幻境内无法进行此操作";
        case Map_Type::FightLand: return "竞技场内无法进行此操作";
        case Map_Type::Tower:
        case Map_Type::Feast:
        case Map_Type::KungFu:
        case Map_Type::SandCityWar:
        case Map_Type::ExorciseDemons:
        case Map_Type::BraveTrials:
        case Map_Type::FamTreasure:
        case Map_Type::RuneStone: return Helpers::Language(kNotFromHere);
        default: return {};
    }
}
std::string ClockTime(const DateTime& time) {
    const auto two = [](int32_t number) { return (number < 10 ? "0" : "") + ToText(number); };
    return two(time.Hour()) + ":" + two(time.Minute());
}
std::string LineName(int32_t line) { return Helpers::GetNumChinese(line) + "线"; }
}  // namespace

void MinMap::Created() {
    Listen(UIEventEnum::EnableSeleteLineButton, this, &MinMap::EnableSeleteLine);
    Listen(UIEventEnum::MinMapChange, this, &MinMap::InitMinMap);
    Listen(UIEventEnum::MapFlag, this, &MinMap::ChangeMapFlag);
    Listen(NetWorkEventEnum::Lines_MessageGet, this, &MinMap::ShowLines);
}

void MinMap::Started() {
    constexpr float kPlaceEvery = 0.5f, kLinkEvery = 1;
    InitMinMap(GameGlobalData::instance().mapData().m_mapID, {});
    TimeTaskManager& tasks = TimeTaskManager::instance();
    m_place = tasks.AddTask({this, &MinMap::ShowPlace}, 0, kPlaceEvery);
    m_link = tasks.AddTask({this, &MinMap::ShowLink}, 0, kLinkEvery);
    ShowPlace();
    ShowLink();
}
void MinMap::Destroyed() {
    TimeTaskManager::instance().RemoveTask(m_place);
    TimeTaskManager::instance().RemoveTask(m_link);
}

void MinMap::InitMinMap(int32_t mapId, std::string) {
    m_lines->SetActive(false);  // it is that of the last map
    ChangeMapFlag(Helpers::playerInfo().m_bInSafeArea);
    m_lineLab->SetText(LineName(std::max(Helpers::instance().CurrentLines, 1)));
    m_picture->SetPicture("Texture/NewMapSpriteBg/" + SceneGroup::instance().Get(mapId));
    // Without a row the error is logged and the name label keeps its former text.
    if (const MapconfigDef* map = MapconfigDefManager::instance().GetDataByID(mapId)) {
        m_mapname->SetText(Helpers::Language(map->m_mapName));
    } else {
        DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("mapconfig is null id:{0}", mapId));
    }
}
void MinMap::ChangeMapFlag(bool isSafe) {
    m_mapflag->SetText(Helpers::Language(isSafe ? kSafe : kSafe + 1));
    m_mapflag->SetColor(Look::Named(isSafe ? "better" : "worse"));
}

void MinMap::EnableSeleteLine(bool isShown) {
    m_lineLab->Object().SetActive(isShown);
    // The list closes together with the label that opens it; showing the label again leaves it
    // closed.
    if (!isShown) m_lines->SetActive(false);
}

void MinMap::ShowPlace() {
    const MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control) return;
    const Vector3 place = self->m_control->Object().Position();
    m_pos->SetText(Format("({0},{1})", ToInt(place.x), ToInt(place.z)));
}

// Green for a fast link, towards red for a slow one.
void MinMap::ShowLink() {
    constexpr int32_t kSlow = 600;
    m_TimeLab->SetText(ClockTime(Helpers::DTServerTime()));
    m_battery->SetQuietly(static_cast<float>(Host::BatteryPercent()) / 100);
    // Three cases: no value gives an empty text, kUnanswered a grey ">999ms", and a number is
    // shown as it is.
    const std::optional<int32_t> delay = NetworkCheck::instance()->Delay();
    const bool isLost = delay == NetworkCheck::kUnanswered;
    // Runs from 0 to 1: 150 ms give 0.25, and from 600 on it stays 1, the full "worse" colour.
    const float share = static_cast<float>(std::min(delay.value_or(0), kSlow)) / kSlow;
    m_PingMs->SetText(!delay ? "" : isLost ? ">999ms" : Format("{0}ms", *delay));
    m_PingMs->SetColor(isLost ? Color{0.5f, 0.5f, 0.5f, 1} : Lerp(Look::Named("better"), Look::Named("worse"), share));
}

// The ground around the player, who stands in its middle and looks where he looks. It ends with the map's picture:
// there he walks out of the middle, as far as the disc reaches.
void MinMap::FixedStep() {
    constexpr float kPictureWidth = 932, kPictureHeight = 692, kShown = 300, kReach = 84;
    const MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control) return;
    const MapData& map = GameGlobalData::instance().mapData();
    const Vector3 place = self->m_control->Object().Position();
    // The window as shares of the picture: 300 / 932 is about 0.32, 300 / 692 about 0.43.
    const float width = kShown / kPictureWidth, height = kShown / kPictureHeight;
    // His share of the scene less half the window puts him in its middle: halfway across, x is 0.5
    // - 0.16 = 0.34. A scene size of 0 is raised to 1, so nothing is divided by zero.
    const float x = place.x / static_cast<float>(std::max(map.SceneWidth, 1)) - width / 2;
    const float y = place.z / static_cast<float>(std::max(map.SceneHeight, 1)) - height / 2;
    // Keeps the window inside the picture; its x can't pass 1 - 0.32 = 0.68.
    const Rect shown{std::clamp(x, 0.0f, 1 - width), std::clamp(y, 0.0f, 1 - height), width, height};
    m_picture->SetPart(shown);
    // What the clamp cut off is his distance from the middle. At place.x = 0, x is -0.16 and the
    // window starts at 0, so he moves by -0.5 of the width; away from the edges the offset is
    // zero.
    const Vector3 off = Vector3{(x - shown.x) / width, (y - shown.y) / height, 0} * m_picture->Width();
    // Shortens the offset to 84 and keeps its direction: a length of 168 is halved, one of 50
    // stays. The inner max keeps 0 out of the division.
    m_self->SetLocalPosition(off * std::min(1.0f, kReach / std::max(off.Length(), 1.0f)));
    const Vector3 way = self->m_control->Object().Rotation() * Vector3{0, 0, 1};
    // Facing along z gives 90 - 90 = 0, facing along x gives -90.
    m_self->SetLocalEuler({0, 0, std::atan2(way.z, way.x) * 180 / std::numbers::pi_v<float> - 90});
}

void MinMap::Turn() {
    m_corner->Turn();
    m_arrow->SetLocalEuler({0, 0, m_corner->IsAway() ? 180.0f : 0});
}

void MinMap::ShowMapUI() {
    if (Helpers::GetMapTypeCanHandle(true)) UIManager::instance().OpenUI("UIMap");
}

void MinMap::OpenLineCallBack() {
    if (m_lines->IsActiveSelf()) return m_lines->SetActive(false);
    if (const std::string refusal = WhyNoLine(); !refusal.empty()) return Helpers::Say(refusal);
    // While the number of lines isn't known it is asked for. The list opens at once with what is
    // there, and the answer calls ShowLines again.
    if (Helpers::instance().LinesMax == 0) SceneRequests::GetLines();
    m_lines->SetActive(true);
    ShowLines();
}
void MinMap::ShowLines() {
    const Helpers& helpers = Helpers::instance();
    const auto number = [](const auto& line) { return line.first; };
    Helpers::ShowRows(m_lineRows, helpers.m_lineStates, number, [&](Label& row, const auto& line) {
        constexpr const char* kStates[] = {"", "流畅", "繁忙", "爆满"};
        // Keeps the index within the four words: a state of 7 reads as 3, and 0 shows no word.
        const auto state = static_cast<std::size_t>(std::clamp(line.second, 0, 3));
        row.SetText(Format("{0}  {1}", LineName(line.first), kStates[state]));
        row.SetColor(line.first == helpers.CurrentLines ? Color::Hex(0x5FE0B8) : Color::Hex(0xF5ECDC));
    });
}

void MinMap::ChooseLine(SceneObject* row) {
    Helpers& helpers = Helpers::instance();
    // The touched row's position among the rows, used below as a position in m_lineStates.
    const auto place = std::find_if(m_lineRows.begin(), m_lineRows.end(),
                                    [&](const Ref<Label>& each) { return &each->Object() == row; }) -
                       m_lineRows.begin();
    m_lines->SetActive(false);
    if (place >= std::ssize(helpers.m_lineStates)) return;
    const int32_t line = std::next(helpers.m_lineStates.begin(), place)->first;
    // His own line needs no change, and a change that is under way mustn't be given another goal.
    if (line == helpers.CurrentLines || SceneHelper::IsChanging()) return;
    // ChangeScene is told only the kind of change, so the number has to be in place before the
    // call.
    helpers.NextLines = line;
    SceneHelper::ChangeScene(ChangeMapTypeEnum::Line_Map);
}

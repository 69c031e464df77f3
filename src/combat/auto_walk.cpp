#include "combat/auto_realize.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "features/escort/carriage_manager.h"
#include "features/tasks/task_auto_process.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/objects/clock.h"
#include "platform/world/navigation.h"
#include "scene/map_data.h"
#include "units/main_character.h"

// Walks to a place: corner by corner over the ground, and through portals to other maps.
namespace {
constexpr float kAtCorner = 0.2f;
constexpr float kLookEvery = 0.3f, kHardlyMoved = 0.3f;  // seconds; whoever came no further is stuck
constexpr float kFightRange = 15;

int32_t CurrentMap() { return GameGlobalData::instance().mapData().m_mapID; }
MainCharacterController* Walker() {
    const MainCharacter* self = MainCharacter::instance();
    return self ? self->m_control.Get() : nullptr;
}
float OnMap(const Vector3& a, const Vector3& b) { return Distance({a.x, 0, a.z}, {b.x, 0, b.z}); }

// Through a crack between two rocks that is narrower than he is.
void Squeeze(MainCharacterController& self, const Vector3& towards) {
    const Vector3 at = self.Object().Position(), way{towards.x - at.x, 0, towards.z - at.z};
    if (const auto ground = Navigation::Nearest(at + way.Normalized() * 0.5f, 0.5f)) self.PlaceAt(*ground);
}

using Way = std::vector<std::pair<int32_t, Vector3>>;
// The first chain of portals in the order of the maps' files. A map is looked at once.
bool FindWay(int32_t from, int32_t to, std::vector<int32_t>& visited, Way& way) {
    const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(from);
    const auto* portals = map ? map->Get<PortalXmlConfig>() : nullptr;
    if (!portals) return false;
    for (const auto& [id, portal] : portals->m_data) {
        const TransdoorsDef* door = TransdoorsDefManager::instance().GetDataByID(id);
        if (!door || std::find(visited.begin(), visited.end(), door->m_desMapId) != visited.end()) continue;
        visited.push_back(door->m_desMapId);
        way.emplace_back(door->m_desMapId, portal.position);
        if (door->m_desMapId == to || FindWay(door->m_desMapId, to, visited, way)) return true;
        way.pop_back();
    }
    return false;
}
}  // namespace

void AutoRealize::Send(Errand errand) {
    ChangeMind();
    SetAutoMoveToCarriageState(false);
    if (errand.then && m_bAutoFight) BeginAutoFight(false, m_tourRange);
    Go(std::move(errand));
}

void AutoRealize::Go(Errand errand) {
    m_errand = std::move(errand);
    AutoTarget& place = m_errand->place;
    if (place.targetUUID == 0) place.targetUUID = CurrentMap();
    SelectWay.clear();
    m_bAutoMove = m_findMap = false;
    if (place.targetUUID == CurrentMap())
        SetAutoMoveEndPos(place.targetPos);
    else
        SearchMap();
    if (!m_bAutoMove && m_errand && !m_errand->now) StopFindWay();  // what moves may come where a way leads
}

void AutoRealize::ChangeMind() {
    TaskAutoProcess::Stop();
    AutoPick::Stop();
    m_useType = ShoesUse_Type::None;
    m_afterFlight = {};
    if (m_errand) StopFindWay();
}

void AutoRealize::BeginFindWayAndReachTargetAutoFight(const AutoTarget& target) {
    Send({target, {this, [this] { BeginAutoFight(true, kFightRange); }}});
}

void AutoRealize::SearchMap() {
    std::vector<int32_t> visited{CurrentMap()};
    if (!FindWay(CurrentMap(), m_errand->place.targetUUID, visited, SelectWay)) return StopFindWay();
    m_findMap = true;
    SetAutoMoveEndPos(SelectWay.front().second);
}

bool AutoRealize::SetAutoMoveEndPos(const Vector3& v) {
    MainCharacterController* self = Walker();
    if (!self) return false;
    const Vector3 from = self->Object().Position();
    Navigation::Path path = Navigation::FindPath(from, v);
    if (!path.isFound) path = Navigation::FindPath(from, {v.x, from.y, v.z});
    m_navPath = std::move(path.corners);
    if (!path.isFound) {
        DebugHelper::LogError(DebugTypeEnum::GameLogicLog,
                              Format("no way from {0},{1} to {2},{3}", from.x, from.z, v.x, v.z));
        self->Stop();
        return false;
    }
    m_bAutoMove = true;
    m_nextPos = 0;
    m_endPos = v;
    m_currentPos = m_navPath.empty() ? v : m_navPath[0];
    if (!AutoPickup && !m_bAutoMoveToCarriage && !m_errand->now) Raise(UIEventEnum::FindWayShow, true);
    return true;
}

void AutoRealize::FindNextWay() {
    const int32_t map = CurrentMap();
    if (!SelectWay.empty() && SelectWay.front().first == map) SelectWay.erase(SelectWay.begin());
    if (!m_errand || (SelectWay.empty() && !m_bAutoMove)) return StopFindWay();
    m_findMap = !SelectWay.empty();
    if (!m_findMap && m_errand->place.targetUUID != map) return StopFindWay();  // brought elsewhere on the way
    SetAutoMoveEndPos(m_findMap ? SelectWay.front().second : m_errand->place.targetPos);
}

void AutoRealize::StopFindWay() {
    m_errand.reset();
    m_bAutoMove = m_findMap = false;
    SelectWay.clear();
    m_navPath.clear();
    m_currentPos = {};
    Raise(UIEventEnum::FindWayShow, false);
}

void AutoRealize::FinishJump(float settles) {
    m_useId = 0;
    m_useType = ShoesUse_Type::None;
    if (m_afterFlight) TimeTaskManager::instance().AddTask({this, &AutoRealize::AfterFlight}, settles);
}

void AutoRealize::SetAutoMoveToCarriageState(bool on) {
    if (on) SetAutoFightState(false);
    m_bAutoMoveToCarriage = on;
    Raise(UIEventEnum::EscortCarriageBtnBlack, !on);
}

// Looks once a second whether the own carriage has gone on, and stays a few steps beside it.
void AutoRealize::FollowCarriage() {
    constexpr float kLooksEvery = 1;
    if (!m_bAutoMoveToCarriage || Helpers::instance().m_isJoykeyPress) return;
    m_sinceCarriage += Clock::Delta();
    if (m_sinceCarriage <= kLooksEvery || !SelectWay.empty()) return;
    m_sinceCarriage = 0;
    MainCharacterController* self = Walker();
    if (!self) return;
    const AutoTarget carriage{CarriageManager::GetCarriageMapID(), CarriageManager::instance().FindMyCarriagePos()};
    const float distance = OnMap(self->Object().Position(), carriage.targetPos);
    if (carriage.targetUUID != CurrentMap() || distance > Define::DisCarriageMaxPlayer) return Go({carriage});
    if (distance >= Define::DisCarriageMinPlayer) return;
    StopFindWay();
    self->Stop();
}

// Somebody whom he is after, or a thing that another may take.
void AutoRealize::FollowTarget() {
    constexpr float kLooksEvery = 0.2f;
    MainCharacterController* self = Walker();
    if (!self || !m_errand || !m_errand->now) return;
    const std::optional<Vector3> now = m_errand->now();
    if (!now) {
        StopFindWay();
        return self->Stop();
    }
    m_errand->place.targetPos = *now;
    if ((m_sinceNow += Clock::Delta()) <= kLooksEvery) return;
    m_sinceNow = 0;
    if (!m_bAutoMove || *now != m_endPos) SetAutoMoveEndPos(*now);
}

// Whoever staggers or strikes arrives a moment later.
void AutoRealize::CheckArrival() {
    MainCharacterController* self = Walker();
    if (!self || !m_bAutoMove || Helpers::instance().m_isJoykeyPress) return;
    const AutoTarget& place = m_errand->place;
    const auto state = self->Machine().GetState();
    if (place.targetUUID != CurrentMap() || !state || !state->IsCanMove()) return;
    if (OnMap(self->Object().Position(), place.targetPos) > m_errand->reach) return;
    const Callback<void()> then = m_errand->then;
    StopFindWay();
    self->Stop();
    Raise(UIEventEnum::TaskFindWayFinish);
    then();
}

void AutoRealize::FollowCorners() {
    MainCharacterController* self = Walker();
    if (!self || !m_bAutoMove || Helpers::instance().m_isJoykeyPress) return;
    const Vector3 at = self->Object().Position();
    const auto state = self->Machine().GetState();
    if (!state || !state->IsCanMove()) return;
    if ((m_sinceLook += Clock::Delta()) > kLookEvery) {
        m_sinceLook = 0;
        const bool isStuck = OnMap(at, std::exchange(m_lastPos, at)) < kHardlyMoved;
        if (isStuck && m_isStuck) Squeeze(*self, m_currentPos);
        if (isStuck && !SetAutoMoveEndPos(m_endPos)) return;
        m_isStuck = isStuck;
    }
    if (OnMap(at, m_currentPos) < kAtCorner) {
        ++m_nextPos;
        m_currentPos = m_nextPos < m_navPath.size() ? m_navPath[m_nextPos] : m_endPos;
    }
    const Vector3 way = m_currentPos - at;
    self->MoveTo(Vector3{way.x, 0, way.z}.Normalized());
}

#include "combat/auto_realize.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "features/escort/carriage_manager.h"
#include "features/mining/mine_manager.h"
#include "features/tasks/task.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/objects/clock.h"
#include "platform/world/navigation.h"
#include "scene/map_data.h"
#include "units/drop_item.h"
#include "units/main_character.h"
#include "units/npc_manager.h"

// Walks to a place: corner by corner over the ground, and through portals to other maps.
namespace {
constexpr float kAtCorner = 0.2f;
constexpr float kLookEvery = 0.3f, kHardlyMoved = 0.3f;   // seconds; whoever came no further is stuck
constexpr float kReached = 1.5f, kReachedExactly = 0.5f;  // the second where the player or a drop named the place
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

void AutoRealize::BeginFindWay(const AutoTarget& target) {
    SetAutoMoveToCarriageState(false);
    SetTarget(target);
}

void AutoRealize::SetTarget(const AutoTarget& target) {
    if (MainCharacterController* self = Walker()) self->SetAutoMove();
    m_autoTarget = target;
    if (target.targetUUID == 0) m_autoTarget.targetUUID = CurrentMap();
    SelectWay.clear();
    m_findMap = false;
    if (m_autoTarget.targetUUID == CurrentMap())
        SetAutoMoveEndPos(target.targetPos);
    else
        SearchMap();
}

void AutoRealize::BeginFindWayAndReachTargetAutoFight(const AutoTarget& target) {
    bReachTargetAutoFight = true;
    BeginFindWay(target);
}

void AutoRealize::SearchMap() {
    std::vector<int32_t> visited{CurrentMap()};
    if (!FindWay(CurrentMap(), m_autoTarget.targetUUID, visited, SelectWay)) return StopFindWay();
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
        self->Stop();
        DebugHelper::LogError(DebugTypeEnum::GameLogicLog,
                              Format("no way from {0},{1} to {2},{3}", from.x, from.z, v.x, v.z));
        return false;
    }
    m_bAutoMove = true;
    m_nextPos = 0;
    m_endPos = v;
    m_currentPos = m_navPath.empty() ? v : m_navPath[0];
    if (!AutoPickup && !m_bAutoMoveToCarriage) Raise(UIEventEnum::FindWayShow, true);
    return true;
}

void AutoRealize::FindNextWay() {
    const int32_t map = CurrentMap();
    if (!SelectWay.empty() && SelectWay.front().first == map) SelectWay.erase(SelectWay.begin());
    if (SelectWay.empty() && !m_bAutoMove) return StopFindWay();
    m_findMap = !SelectWay.empty();
    if (!m_findMap && m_autoTarget.targetUUID != map) return StopFindWay();  // brought elsewhere on the way
    SetAutoMoveEndPos(m_findMap ? SelectWay.front().second : m_autoTarget.targetPos);
}

void AutoRealize::StopFindWay() {
    Raise(UIEventEnum::FindWayShow, false);
    m_bAutoMove = DigMine = bClickMove = m_findMap = m_chases = false;
    SelectWay.clear();
    m_navPath.clear();
    m_currentPos = {};
    m_useId = 0;
    Raise(UIEventEnum::TaskFindWayBreakOff);
    if (std::exchange(bReachTargetAutoFight, false)) BeginAutoFight(true, kFightRange);
}

void AutoRealize::FinishJump(float settles) {
    m_useId = 0;
    auto& timers = TimeTaskManager::instance();
    switch (std::exchange(m_useType, ShoesUse_Type::None)) {
        case ShoesUse_Type::NPC: timers.AddTask(&NpcManager::AutoFindWayEndNpc, settles); break;
        case ShoesUse_Type::Task: Task::m_taskKeepTime() = timers.AddTask(&Task::Keep, settles); break;
        default: break;
    }
}

void AutoRealize::SetClickMove(bool on) {
    StopFindWay();
    bClickMove = on;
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
    if (carriage.targetUUID != CurrentMap() || distance > Define::DisCarriageMaxPlayer) return SetTarget(carriage);
    if (distance >= Define::DisCarriageMinPlayer) return;
    StopFindWay();
    self->Stop();
}

void AutoRealize::CheckArrival() {
    MainCharacterController* self = Walker();
    if (!self || !m_bAutoMove || Helpers::instance().m_isJoykeyPress || m_autoTarget.targetUUID != CurrentMap()) return;
    const float distance = OnMap(self->Object().Position(), m_autoTarget.targetPos);
    if (!bClickMove && m_chases && distance <= static_cast<float>(m_reach) - kReached) {
        m_chases = false;
        return Raise(GameEventEnum::Auto_Attack);
    }
    const bool isForOre = DigMine;
    const float reached = isForOre ? MineManager::AutoMineDis : AutoPickup || bClickMove ? kReachedExactly : kReached;
    if (distance > reached) return;
    if (m_drop) m_drop->PickOver = true;
    Raise(UIEventEnum::TaskFindWayFinish);
    StopFindWay();
    self->Stop();
    if (isForOre) MineManager::instance().PreMine();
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

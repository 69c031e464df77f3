/*
 * Turns an errand into a path over the ground and leads the hero along it until he is near enough.
 * Go starts an errand, and for another map FindWay first lists the portals, of which he walks to
 * one at a time; FindNextWay takes up the walk again after a change of map. In each step
 * FollowTarget, CheckArrival and FollowCorners share m_errand and m_navPath: the errand says what
 * he wants, the path how he gets there. Flights wait in m_flight instead, until FinishJump and
 * AfterFlight turn them into an action or a last short walk.
 */
#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "platform/world/navigation.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"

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
// Height is left out, so a place noted a little above or below the ground can still be reached.
float OnMap(const Vector3& a, const Vector3& b) { return Distance({a.x, 0, a.z}, {b.x, 0, b.z}); }

// Through a crack between two rocks that is narrower than he is.
void Squeeze(MainCharacterController& self, const Vector3& towards) {
    const Vector3 at = self.Object().Position(), way{towards.x - at.x, 0, towards.z - at.z};
    // Looks for ground half a unit ahead and sets him there directly, past what blocks his walk.
    // If there is none within 0.5 of that point, he stays.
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
        // Marked before going deeper, so portals that lead back and forth can't keep the search
        // running in circles.
        visited.push_back(door->m_desMapId);
        way.emplace_back(from, portal.position);
        if (door->m_desMapId == to || FindWay(door->m_desMapId, to, visited, way)) return true;
        way.pop_back();
    }
    return false;
}
}  // namespace

void AutoRealize::Send(Errand errand) {
    if (errand.then)
        StandDown();
    else
        EndAll();
    Go(std::move(errand));
}

void AutoRealize::Go(Errand errand) {
    m_errand = std::move(errand);
    AutoTarget& place = m_errand->place;
    if (place.targetUUID == 0) place.targetUUID = CurrentMap();
    SelectWay.clear();
    m_navPath.clear();
    // Either call may already end the errand when no way is found, so `place` must not be used
    // after this line.
    const bool leadsThere = place.targetUUID == CurrentMap() ? SetAutoMoveEndPos(place.targetPos) : SearchMap();
    if (!leadsThere && IsOnJourney()) StopFindWay();  // what moves may come to where a way leads
}

void AutoRealize::ChangeMind() {
    Meet(Pursuit::Change::Hand);
    // The flight itself goes on; only what he meant to do there is dropped.
    if (m_flight) m_flight->then = {};
    if (m_errand) StopFindWay();
}
void AutoRealize::EndAll() {
    EndPursuit();
    ChangeMind();
}
void AutoRealize::StandDown() {
    EndAll();
    if (m_bAutoFight) BeginAutoFight(false, m_tourRange);
}

// ---- What takes many errands

void AutoRealize::Pursue(std::shared_ptr<Pursuit> pursuit) {
    EndPursuit();
    if (MainCharacterController* self = Walker(); self && m_errand) {
        StopFindWay();
        self->Stop();
    }
    m_pursuit = std::move(pursuit);
}
void AutoRealize::EndPursuit() {
    // The member is emptied before Ended runs, so a pursuit that is ended from within Ended isn't
    // told twice.
    if (const auto last = std::exchange(m_pursuit, nullptr)) last->Ended();
}
void AutoRealize::Meet(Pursuit::Change change) {
    if (m_pursuit && !m_pursuit->Outlasts(change)) EndPursuit();
}
void AutoRealize::GoOn() {
    // This copy keeps the pursuit alive if its own GoOn replaces or ends it. The comparison below
    // keeps a successor, begun meanwhile, from being ended in its place.
    const auto current = m_pursuit;
    if (!current || m_errand || Helpers::instance().m_isJoykeyPress) return;
    if (!current->GoOn() && m_pursuit == current) EndPursuit();
}

// ---- The way

void AutoRealize::BeginFindWayAndReachTargetAutoFight(const AutoTarget& target) {
    Send({target, {this, [this] { BeginAutoFight(true, kFightRange); }}});
}

bool AutoRealize::SearchMap() {
    std::vector<int32_t> visited{CurrentMap()};
    return FindWay(CurrentMap(), m_errand->place.targetUUID, visited, SelectWay) &&
           SetAutoMoveEndPos(SelectWay.front().second);
}

bool AutoRealize::SetAutoMoveEndPos(const Vector3& v) {
    MainCharacterController* self = Walker();
    if (!self) return false;
    const Vector3 from = self->Object().Position();
    Navigation::Path path = Navigation::FindPath(from, v);
    // The second try takes his own height, for a goal whose height doesn't fit the ground there.
    if (!path.isFound) path = Navigation::FindPath(from, {v.x, from.y, v.z});
    m_navPath = std::move(path.corners);
    if (!path.isFound) {
        DebugHelper::LogError(DebugTypeEnum::GameLogicLog,
                              Format("no way from {0},{1} to {2},{3}", from.x, from.z, v.x, v.z));
        self->Idle();
        // Ends the errand, which may own the place `v` refers to, so the message above has to come
        // first. With portals still listed the caller decides, and an errand with `now` is kept,
        // since its goal may move to where a way leads.
        if (IsOnJourney() && !FindMapState()) StopFindWay();
        return false;
    }
    m_nextPos = 0;
    m_endPos = v;
    // A way without corners leads straight to the goal.
    m_currentPos = m_navPath.empty() ? v : m_navPath[0];
    if (!AutoPickup && IsOnJourney()) Raise(UIEventEnum::FindWayShow, true);
    return true;
}

void AutoRealize::FindNextWay() {
    // Maps already behind him are dropped from the front. With 1, 2, 3 listed and him on 3, only 3
    // remains; on a map that isn't listed nothing remains, and the goal's map decides below.
    const int32_t map = CurrentMap();
    while (FindMapState() && SelectWay.front().first != map) SelectWay.erase(SelectWay.begin());
    if (!m_errand) return StopFindWay();
    if (!FindMapState() && m_errand->place.targetUUID != map) return StopFindWay();  // brought elsewhere on the way
    SetAutoMoveEndPos(FindMapState() ? SelectWay.front().second : m_errand->place.targetPos);
}

void AutoRealize::StopFindWay() {
    // This forgets the walk but doesn't halt the character; callers that want him to stand call
    // Stop or Idle as well. The errand's callbacks go with it, so whoever still needs one copies
    // it first.
    m_errand.reset();
    SelectWay.clear();
    m_navPath.clear();
    m_currentPos = {};
    Raise(UIEventEnum::FindWayShow, false);
}

// ---- Flights

namespace {
// Without an answer he stays, and what he wanted there must not wait for some other jump.
void GiveUpFlight() {
    // While the scene is changing the flight is kept, for FinishJump is still to come.
    if (!SceneHelper::IsChanging()) AutoRealize::instance().m_flight.reset();
}
const WhenLinkIsBack s_back{&GiveUpFlight};
}  // namespace

void AutoRealize::TakeOff(Errand errand) {
    constexpr float kPatience = 10;
    // Must come before the new flight is stored, because ChangeMind inside it clears the `then` of
    // whatever flight it finds.
    EndAll();
    m_flight = std::move(errand);
    TimeTaskManager& timers = TimeTaskManager::instance();
    // The new timer is added before the old one is handed out for removal, so one is left.
    // FinishJump uses the same member, and thereby its settling time replaces the ten seconds of
    // patience.
    timers.RemoveTask(std::exchange(m_landing, timers.AddTask({this, &GiveUpFlight}, kPatience)));
}
void AutoRealize::FinishJump(float settles) {
    Meet(Pursuit::Change::Place);
    if (!m_flight) return;
    TimeTaskManager& timers = TimeTaskManager::instance();
    timers.RemoveTask(std::exchange(m_landing, timers.AddTask({this, &AutoRealize::AfterFlight}, settles)));
}

// Whoever flew to a person has come down where that one stands.
void AutoRealize::AfterFlight() {
    constexpr float kInside = 1, kBeside = 2, kExactly = 0.5f;
    m_landing = nullptr;
    // Taken out before anything is run, so `then` may begin another flight without its being
    // cleared here.
    const auto flight = std::exchange(m_flight, {});
    MainCharacterController* self = Walker();
    if (!flight || !self) return;
    const Vector3 at = self->Object().Position();
    const auto isHere = [&](const auto& each) {
        return each.second && OnMap(each.second->Object().Position(), at) < kInside;
    };
    const auto& people = NpcManager::instance().dic();
    const bool isTaken = std::ranges::any_of(people, isHere);
    // Nobody stands within 1 of him and no window has to be waited for, so he acts on the spot,
    // without a walk.
    if (!isTaken && !flight->isPatient) return flight->then();
    const Vector3 towardsCamera = GameDefaultSet::s_controlKeyRotoation * Vector3{0, 0, -kBeside};
    // Two units from where he landed, turned by the control rotation and put on the nearest
    // ground; where there is none he stays.
    const Vector3 aside = isTaken ? Navigation::Nearest(at + towardsCamera, kBeside).value_or(at) : at;
    Go({.place = {0, aside},
        .then = flight->then,
        .reach = kExactly,
        .now = [aside] { return std::optional(aside); },
        .isPatient = flight->isPatient});
}

// ---- Each step

// Somebody whom he is after, or a thing that another may take.
void AutoRealize::FollowTarget() {
    constexpr float kLooksEvery = 0.2f;
    MainCharacterController* self = Walker();
    if (!self || !m_errand || !m_errand->now) return;
    const std::optional<Vector3> now = m_errand->now();
    // What he was after is gone, so the errand ends without its `then`.
    if (!now) {
        StopFindWay();
        return self->Stop();
    }
    m_errand->place.targetPos = *now;
    // The goal is renewed in each step for CheckArrival, but the costly search for a way runs only
    // after 0.2 s, on the right map, and if the goal has moved or no way is known.
    if ((m_sinceNow += Clock::Delta()) <= kLooksEvery || m_errand->place.targetUUID != CurrentMap()) return;
    m_sinceNow = 0;
    if (m_navPath.empty() || *now != m_endPos) SetAutoMoveEndPos(*now);
}

// Whoever staggers or strikes arrives a moment later.
void AutoRealize::CheckArrival() {
    MainCharacterController* self = Walker();
    if (!self || !m_errand || Helpers::instance().m_isJoykeyPress) return;
    const AutoTarget& place = m_errand->place;
    const auto state = self->Machine().GetState();
    if (place.targetUUID != CurrentMap() || !state || !state->IsCanMove()) return;
    if (OnMap(self->Object().Position(), place.targetPos) > m_errand->reach) return;
    // The errand stays and only the path goes, so he stands still and this is asked again in each
    // step until the window is closed.
    if (m_errand->isPatient && UIManager::instance().HasWindow()) {
        m_navPath.clear();
        return self->Idle();
    }
    // Copied because StopFindWay destroys the errand. The call comes last, since `then` may begin
    // a new errand that the clean-up would otherwise wipe out.
    const Callback<void()> then = m_errand->then;
    StopFindWay();
    self->Stop();
    Raise(UIEventEnum::TaskFindWayFinish);
    then();
}

void AutoRealize::FollowCorners() {
    MainCharacterController* self = Walker();
    if (!self || m_navPath.empty() || Helpers::instance().m_isJoykeyPress) return;
    if (MainCharacterBuffs::instance().IsStuckBuf()) return;
    const Vector3 at = self->Object().Position();
    const auto state = self->Machine().GetState();
    if (!state || !state->IsCanMove()) return;
    // Less than 0.3 gained in 0.3 s counts as stuck. The first such look only searches a new way
    // from where he stands; a second in a row first squeezes him towards the corner. One good look
    // in between starts the count anew.
    if ((m_sinceLook += Clock::Delta()) > kLookEvery) {
        m_sinceLook = 0;
        const bool isStuck = OnMap(at, std::exchange(m_lastPos, at)) < kHardlyMoved;
        if (isStuck && m_isStuck) Squeeze(*self, m_currentPos);
        if (isStuck && !SetAutoMoveEndPos(m_endPos)) return;
        m_isStuck = isStuck;
    }
    if (OnMap(at, m_currentPos) < kAtCorner) {
        ++m_nextPos;
        // Behind the last corner he heads for the goal itself, until CheckArrival finds him near
        // enough.
        m_currentPos = m_nextPos < m_navPath.size() ? m_navPath[m_nextPos] : m_endPos;
    }
    const Vector3 way = m_currentPos - at;
    // Only the direction counts: height is taken out before the length becomes 1, so a slope or a
    // distant corner changes nothing about it.
    self->MoveTo(Vector3{way.x, 0, way.z}.Normalized());
}

/*
 * Builds a Detour navigation mesh straight from a mesh's triangles and answers questions about it:
 * heights, slopes, edges and ways. The static lookups work on the one ground set by Use and find
 * nothing without it. A point is first snapped to a triangle with Find, since Detour starts from a
 * triangle and not from a place. FindPath searches over triangles, takes the corners of that way,
 * then straightens them and moves them off the walls. NavigationAgent uses Height to set its
 * object down after it has moved.
 */
#include "platform/world/navigation.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <cstring>

#include "platform/objects/scene_object.h"
#include "platform/world/mesh.h"

SCRIPT(NavigationAgent, (), ())

namespace {
// 65535 steps of 1/512 reach just under 128 units, the limit that the constructor checks. A corner
// 2.5 units from the smallest one is kept as 1280.
constexpr float kGrain = 1.0f / 512;  // corners are kept as multiples of it
constexpr uint16_t kNone = 0xffff;

std::shared_ptr<Navigation>& Ground() {
    static auto* ground = new std::shared_ptr<Navigation>;
    return *ground;
}

const dtQueryFilter kEverywhere;
}  // namespace

struct Navigation::Place {
    dtPolyRef ground = 0;
    Vector3 point;
};

Navigation::Navigation(const Mesh& walk) {
    const std::size_t triangles = walk.indices.size() / 3;
    if (triangles == 0 || triangles >= kNone || walk.vertices.size() >= kNone) {
        throw std::runtime_error("the ground to walk on has no triangles, or more than 65534");
    }
    Bounds bounds;
    for (const MeshVertex& vertex : walk.vertices) bounds.Add(vertex.position);
    if (std::max({bounds.Size().x, bounds.Size().y, bounds.Size().z}) >= kNone * kGrain) {
        throw std::runtime_error("the ground to walk on is wider than 127 units");
    }

    std::vector<uint16_t> corners;
    for (const MeshVertex& vertex : walk.vertices) {
        const Vector3 at = (vertex.position - bounds.min) / kGrain;
        for (const float part : {at.x, at.y, at.z}) corners.push_back(static_cast<uint16_t>(std::lround(part)));
    }
    // Three corners of each triangle, then the triangle across each of its edges.
    std::vector<uint16_t> polygons(triangles * 6, kNone);
    std::unordered_map<uint32_t, std::pair<std::size_t, int>> open;  // edges with one triangle so far
    for (std::size_t i = 0; i < triangles; ++i) {
        std::array<uint32_t, 3> t{walk.indices[i * 3], walk.indices[i * 3 + 1], walk.indices[i * 3 + 2]};
        // Detour wants them clockwise, seen from above.
        const Vector3 &a = walk.vertices[t[0]].position, &b = walk.vertices[t[1]].position,
                      &c = walk.vertices[t[2]].position;
        // A positive result is the wrong way round: a (0, 0), b (1, 0), c (0, 1) in x and z gives
        // 1, so b and c are swapped. This comes before the edges are walked, as polygons and
        // neighbours follow the order in t.
        if ((b.x - a.x) * (c.z - a.z) - (c.x - a.x) * (b.z - a.z) > 0) std::swap(t[1], t[2]);
        for (int edge = 0; edge < 3; ++edge) {
            const uint32_t from = t[static_cast<std::size_t>(edge)], to = t[static_cast<std::size_t>((edge + 1) % 3)];
            polygons[i * 6 + static_cast<std::size_t>(edge)] = static_cast<uint16_t>(from);
            // Both triangles of an edge get the same key, with the smaller corner in the upper 16
            // bits: corners 1 and 2 give 65538 either way round. The second triangle links both
            // and takes the edge out. An edge that stays alone keeps kNone and is a border.
            const auto [other, isNew] = open.try_emplace(std::min(from, to) << 16 | std::max(from, to), i, edge);
            if (isNew) continue;
            const auto [neighbour, side] = other->second;
            polygons[i * 6 + 3 + static_cast<std::size_t>(edge)] = static_cast<uint16_t>(neighbour);
            polygons[neighbour * 6 + 3 + static_cast<std::size_t>(side)] = static_cast<uint16_t>(i);
            open.erase(other);
        }
    }
    // The default filter passes only triangles with a flag set, so 0 here would close the whole
    // ground.
    const std::vector<uint16_t> flags(triangles, 1);
    const std::vector<uint8_t> areas(triangles, 0);

    dtNavMeshCreateParams made{};
    made.verts = corners.data();
    made.vertCount = static_cast<int>(walk.vertices.size());
    made.polys = polygons.data();
    made.polyFlags = flags.data();
    made.polyAreas = areas.data();
    made.polyCount = static_cast<int>(triangles);
    made.nvp = 3;
    made.walkableHeight = 2;
    made.walkableClimb = 0.5f;
    std::memcpy(made.bmin, &bounds.min, sizeof(made.bmin));
    std::memcpy(made.bmax, &bounds.max, sizeof(made.bmax));
    made.cs = made.ch = kGrain;
    made.buildBvTree = true;
    unsigned char* data = nullptr;
    int size = 0;
    // The throws come before the Detour objects are allocated, as a constructor that throws runs
    // no destructor to free them.
    if (!dtCreateNavMeshData(&made, &data, &size)) throw std::runtime_error("the ground to walk on can't be used");
    m_mesh = dtAllocNavMesh();
    if (dtStatusFailed(m_mesh->init(data, size, DT_TILE_FREE_DATA))) dtFree(data);
    m_query = dtAllocNavMeshQuery();
    m_query->init(m_mesh, std::min(static_cast<int>(triangles) + 16, 65535));
}

Navigation::~Navigation() {
    // The query points to the mesh, so it goes first.
    dtFreeNavMeshQuery(m_query);
    dtFreeNavMesh(m_mesh);
}

void Navigation::Use(std::shared_ptr<Navigation> ground) { Ground() = std::move(ground); }
const std::shared_ptr<Navigation>& Navigation::Current() { return Ground(); }

Navigation::Place Navigation::Find(const Vector3& point, float sideways, float upwards) const {
    const float reach[] = {sideways, upwards, sideways};
    Place place;
    // reach is half the size of the box searched. ground stays 0 when no triangle lies in it, so
    // callers check that before they use the point.
    m_query->findNearestPoly(&point.x, reach, &kEverywhere, &place.ground, &place.point.x);
    return place;
}

std::optional<Vector3> Navigation::Nearest(const Vector3& point, float radius) {
    if (!Ground()) return {};
    const Place place = Ground()->Find(point, radius, radius);
    // The box reaches beyond the radius at its corners, with 2 up to 3.46 away, so the distance is
    // checked too.
    if (!place.ground || Distance(place.point, point) > radius) return {};
    return place.point;
}

std::optional<float> Navigation::Height(const Vector3& point) {
    if (!Ground()) return {};
    const Place place = Ground()->Find(point, 0.5f, 16);
    if (!place.ground) return {};
    float height = place.point.y;  // stays where the point lies beside the triangle
    Ground()->m_query->getPolyHeight(place.ground, &point.x, &height);
    return height;
}

Quaternion Navigation::Lean(const Vector3& point) {
    constexpr float kReach = 0.5f, kSteepest = 1;
    const auto middle = Height(point);
    if (!middle || std::fabs(*middle - point.y) > 1) return {};
    const auto rise = [&](const Vector3& way) {
        // Where one side has no ground the middle height stands in, which makes the slope gentler
        // there instead of giving none.
        const float from = Height(point - way * kReach).value_or(*middle);
        const float to = Height(point + way * kReach).value_or(*middle);
        return std::clamp((to - from) / (2 * kReach), -kSteepest, kSteepest);
    };
    // Ground that rises by 0.5 a unit along x gives (-0.5, 1, 0) before scaling, 26.6 degrees from
    // upright. Level ground has no axis to turn about and stays upright.
    const Vector3 up = Vector3{-rise({1, 0, 0}), 1, -rise({0, 0, 1})}.Normalized();
    const Vector3 axis = Cross({0, 1, 0}, up).Normalized();
    return axis.SquareLength() == 0 ? Quaternion{} : Quaternion::AngleAxis(std::acos(up.y) / kToRadians, axis);
}

void NavigationAgent::FixedStep() {
    Vector3 at = Object().Position();
    if (at == m_last) return;
    if (const auto height = Navigation::Height(at)) at.y = *height;
    m_last = at;
    Object().SetPosition(at);
}

std::optional<Navigation::Edge> Navigation::Ray(const Vector3& from, const Vector3& to) {
    if (!Ground()) return {};
    const Place start = Ground()->Find(from, 0.5f, 4);
    if (!start.ground) return {};
    dtRaycastHit hit{};
    // Detour sets t to the largest float when the way is free to its end. An empty result can also
    // mean no ground or no start, and callers can't tell these apart.
    if (dtStatusFailed(Ground()->m_query->raycast(start.ground, &start.point.x, &to.x, &kEverywhere, 0, &hit)) ||
        hit.t > 1) {
        return {};
    }
    const Vector3 at = start.point + (to - start.point) * hit.t;
    return Edge{at, Vector3{hit.hitNormal[0], 0, hit.hitNormal[2]}.Normalized(), Distance(at, from)};
}

std::optional<Navigation::Edge> Navigation::ClosestEdge(const Vector3& point, float within) {
    if (!Ground()) return {};
    const Place start = Ground()->Find(point, 0.5f, 4);
    if (!start.ground) return {};
    Edge edge;
    Vector3 normal;
    // With no wall in reach Detour gives the radius itself as the distance, which therefore counts
    // as none.
    if (dtStatusFailed(Ground()->m_query->findDistanceToWall(start.ground, &start.point.x, within, &kEverywhere,
                                                             &edge.distance, &edge.position.x, &normal.x)) ||
        edge.distance >= within) {
        return {};
    }
    edge.normal = Vector3{normal.x, 0, normal.z}.Normalized();
    return edge;
}

namespace {
// The search goes from triangle to triangle and bends on open ground: from each corner walks straight to the furthest
// of the next ones that can be reached so.
void Straighten(std::vector<Vector3>& corners) {
    std::size_t kept = 0;
    for (std::size_t at = 0; at + 1 < corners.size();) {
        // Tries up to 12 corners ahead and steps back until one can be reached; the very next one
        // is taken unasked, so the loop always moves on. With 5 corners, where 0 sees 3 but not 4,
        // corners 0, 3 and 4 remain. They are written over the front of the same list, as kept
        // never passes at.
        std::size_t next = std::min(at + 12, corners.size() - 1);
        while (next > at + 1 && Navigation::Ray(corners[at], corners[next])) --next;
        corners[++kept] = corners[at = next];
    }
    corners.resize(std::min(kept + 1, corners.size()));
}

// The shortest way touches each wall that it goes round. Whoever walks it needs a little room there.
void KeepOffWalls(std::vector<Vector3>& corners) {
    constexpr float kRoom = 0.35f;
    std::vector<Vector3> moved = corners;
    for (std::size_t i = 1; i + 1 < corners.size(); ++i) {
        const Vector3 inwards = (corners[i - 1] - corners[i]).Normalized() + (corners[i + 1] - corners[i]).Normalized();
        // The wall lies inside the bend, so the corner moves the other way: coming from (-1, 0)
        // and going on to (0, 1), it moves by about (0.25, -0.25). In a narrow gap it goes to the
        // middle: an opposite wall 0.2 away moves it by 0.1.
        const Vector3 away = Vector3{-inwards.x, 0, -inwards.z}.Normalized() * kRoom;
        const auto opposite = Navigation::Ray(corners[i], corners[i] + away);
        moved[i] = corners[i] + (opposite ? away * (opposite->distance / kRoom * 0.5f) : away);
    }
    corners = std::move(moved);
}
}  // namespace

Navigation::Path Navigation::FindPath(const Vector3& from, const Vector3& to) {
    if (!Ground()) return {};
    const dtNavMeshQuery& query = *Ground()->m_query;
    Place start, end;
    for (const float reach : {1.0f, 4.0f, 16.0f}) {  // a target inside a house leads to its wall
        // The search widens only for an end not found yet, so the nearer find stays.
        if (!start.ground) start = Ground()->Find(from, reach, std::max(reach, 4.0f));
        if (!end.ground) end = Ground()->Find(to, reach, std::max(reach, 4.0f));
    }
    if (!start.ground || !end.ground) return {};

    // Kept between calls to spare the allocation, so two searches must not overlap.
    static std::vector<dtPolyRef> way(4096);
    int steps = 0;
    const dtStatus status = query.findPath(start.ground, end.ground, &start.point.x, &end.point.x, &kEverywhere,
                                           way.data(), &steps, static_cast<int>(way.size()));
    if (dtStatusFailed(status) || steps == 0) return {};
    const dtPolyRef last = way[static_cast<std::size_t>(steps - 1)];
    // When the target can't be reached, Detour gives the way to the triangle nearest to it. The
    // end then moves onto that triangle, and the path still counts as found; Leads tells whether
    // it gets close enough.
    if (last != end.ground) query.closestPointOnPoly(last, &end.point.x, &end.point.x, nullptr);

    Path path{true, std::vector<Vector3>(512)};
    int corners = 0;
    query.findStraightPath(&start.point.x, &end.point.x, way.data(), steps, &path.corners[0].x, nullptr, nullptr,
                           &corners, static_cast<int>(path.corners.size()));
    path.corners.resize(static_cast<std::size_t>(corners));
    // Straightened first, so that each corner that remains is moved by its final neighbours.
    Straighten(path.corners);
    KeepOffWalls(path.corners);
    return path;
}
bool Navigation::Leads(const std::vector<Vector3>& corners, const Vector3& to, float within) {
    return !corners.empty() && std::hypot(corners.back().x - to.x, corners.back().z - to.z) < within;
}

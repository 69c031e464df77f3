#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "platform/base/math.h"
#include "platform/objects/component.h"

class Mesh;
class dtNavMesh;
class dtNavMeshQuery;

// The ground that can be walked on. A scene brings it along; without one, nothing is found.
class Navigation {
public:
    struct Edge {
        Vector3 position, normal;  // away from the edge, onto the ground
        float distance = 0;
    };
    struct Path {
        bool isFound = false;
        std::vector<Vector3> corners;  // from the start to the last point that can be reached
    };

    // Exactly the mesh's triangles; throws when there are none.
    explicit Navigation(const Mesh& walk);
    ~Navigation();

    static std::optional<Vector3> Nearest(const Vector3& point, float radius);
    // Of the ground below or above a point; the nearest one beside it where there is none.
    static std::optional<float> Height(const Vector3& point);
    // From upright to how the ground lies round a point; none for what hangs in the air.
    static Quaternion Lean(const Vector3& point);
    // The edge that a straight walk runs into, if any.
    static std::optional<Edge> Ray(const Vector3& from, const Vector3& to);
    static std::optional<Edge> ClosestEdge(const Vector3& point, float within = 2);
    static Path FindPath(const Vector3& from, const Vector3& to);
    static bool Leads(const std::vector<Vector3>& corners, const Vector3& to, float within);  // or ends before it

    static void Use(std::shared_ptr<Navigation> ground);
    static const std::shared_ptr<Navigation>& Current();

private:
    struct Place;
    Place Find(const Vector3& point, float sideways, float upwards) const;

    dtNavMesh* m_mesh = nullptr;
    dtNavMeshQuery* m_query = nullptr;
};

// Keeps its object on the ground, also on hills. Units are moved by their own rules, in the same fixed step before it.
class NavigationAgent : public Component {
public:
    static constexpr int32_t kOrder = 100;
    void FixedStep() override;

private:
    Vector3 m_last;
};

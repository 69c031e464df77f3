#pragma once
#include <vector>

#include "platform/base/math.h"
#include "platform/objects/component.h"

// A shape in the world that rays meet: a box, or an upright capsule. Nothing pushes it and it pushes nothing.
class Body : public Component {
public:
    Vector3 center, size{1, 1, 1};  // of the box, in the object's space; a capsule is as wide as x and as high as y
    bool isCapsule = false;
    bool isTrigger = false;  // tells its object's components which moving bodies enter and leave it, and tells those
    bool moves = false;

    void SetBox(const Vector3& newCenter, const Vector3& newSize);
    void SetCapsule(const Vector3& newCenter, float radius, float height);
    // How far along the ray, or below 0.
    float Meets(const Ray& ray) const;

    void Enabled() override;
    void Disabled() override;
};

struct RayHit {
    SceneObject* object = nullptr;
    Vector3 position;
    float distance = 0;
};

// Casts a ray against all bodies whose layer is in the mask (bit n = layer n), and against what other rooms enter here.
std::vector<RayHit> CastRayForAll(const Ray& ray, float length = 500, int32_t layerMask = -1);  // the nearest first
RayHit CastRay(const Ray& ray, float length = 500, int32_t layerMask = -1);  // without an object when nothing is met

// More that rays meet: the interface's colliders enter themselves with this, before main starts.
struct RaySource {
    using Cast = void (*)(const Ray& ray, float length, int32_t layerMask, std::vector<RayHit>& hits);
    explicit RaySource(Cast cast);
};
// For a box in the space of an object: how far along the ray, or below 0.
float MeetsBox(const Ray& ray, const SceneObject& object, const Vector3& center, const Vector3& size);

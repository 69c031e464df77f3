/*
 * Finds what a ray meets and tells objects when moving bodies enter or leave triggers. Enabled
 * bodies stand in one shared list, which the ray casts and the trigger check both walk; other code
 * adds its own ray targets as functions. Rays are carried into a body's space, where its shape is
 * upright and centred. The trigger check runs from a frame hook and compares the present overlaps
 * with those of its last run, so news goes out when something changes.
 */
#include "platform/world/bodies.h"

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

SCRIPT(Body, (center, size, isCapsule, isTrigger, moves), ())

namespace {
std::vector<Body*>& Bodies() {
    static auto* bodies = new std::vector<Body*>;
    return *bodies;
}
// Sources enter themselves from static objects in other files, whose order of construction is not
// fixed. A list made on first use is there for whichever comes first.
std::vector<RaySource::Cast>& Sources() {
    static auto* sources = new std::vector<RaySource::Cast>;
    return *sources;
}
}  // namespace

RaySource::RaySource(Cast cast) { Sources().push_back(cast); }

void Body::Enabled() { Bodies().push_back(this); }
// The list holds plain pointers, so a body must leave it before it is gone.
void Body::Disabled() { std::erase(Bodies(), this); }

void Body::SetBox(const Vector3& newCenter, const Vector3& newSize) {
    center = newCenter;
    size = newSize;
    isCapsule = false;
}

void Body::SetCapsule(const Vector3& newCenter, float radius, float height) {
    center = newCenter;
    // The height is at least the width: radius 0.5 and height 2 give {1, 2, 1}, while height 0.4
    // gives {1, 1, 1}, a ball.
    size = {radius * 2, std::max(height, radius * 2), radius * 2};
    isCapsule = true;
}

// ---- Rays

float MeetsBox(const Ray& ray, const SceneObject& object, const Vector3& center, const Vector3& size) {
    // Narrows the stretch of the ray that lies between the two faces of an axis, one axis after
    // another. The direction is not made unit length again: for a unit box scaled by 2 at z = 10,
    // a ray from 0 starts at -5 and goes 0.5 per unit, so it enters at 4.5 / 0.5 = 9, as in the
    // world.
    const Matrix4 inside = object.World().Inverse();
    const Vector3 from = inside.Point(ray.origin) - center, way = inside.Direction(ray.direction);
    // Starting at 0 makes a ray from inside the box answer 0, and a box behind the ray ends with
    // leave below enter.
    float enter = 0, leave = std::numeric_limits<float>::max();
    const float starts[] = {from.x, from.y, from.z}, ways[] = {way.x, way.y, way.z}, sizes[] = {size.x, size.y, size.z};
    for (int axis = 0; axis < 3; ++axis) {
        const float half = std::fabs(sizes[axis]) * 0.5f;
        // The ray runs along these faces, so dividing would give no useful number. It either
        // misses the box or this axis sets no limit.
        if (std::fabs(ways[axis]) < 1e-9f) {
            if (std::fabs(starts[axis]) > half) return -1;
            continue;
        }
        const float a = (-half - starts[axis]) / ways[axis], b = (half - starts[axis]) / ways[axis];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    return enter <= leave ? enter : -1;  // the ray's own length, whatever the object's scale
}

namespace {
// How far along the ray a ball lies, or below 0.
float MeetsBall(const Vector3& from, const Vector3& way, float radius) {
    // Solves a*t*t + 2*b*t + c = 0. The factor a stays in because way need not have unit length,
    // and c is at most 0 when the ray starts in the ball.
    const float a = way.SquareLength(), b = Dot(from, way), c = from.SquareLength() - radius * radius;
    const float root = b * b - a * c;
    // a is 0 when way has no length, as in the wall test of a capsule for a ray straight up or
    // down. The end balls answer then.
    if (root < 0 || a <= 0) return -1;
    const float t = (-b - std::sqrt(root)) / a;
    return t >= 0 ? t : c <= 0 ? 0 : -1;  // starts inside
}
}  // namespace

float Body::Meets(const Ray& ray) const {
    if (!isCapsule) return MeetsBox(ray, Object(), center, size);
    const Matrix4 inside = Object().World().Inverse();
    const Vector3 from = inside.Point(ray.origin) - center, way = inside.Direction(ray.direction);
    // half is half the straight part: size {1, 2, 1} gives radius 0.5 and half 0.5, so the balls
    // sit at -0.5 and 0.5.
    const float radius = size.x * 0.5f, half = std::max(size.y * 0.5f - radius, 0.0f);
    // The round wall first, then the balls at both ends.
    float nearest = -1;
    // Leaving out y turns the ball into an endless upright pipe, and the result still counts along
    // the full ray. It holds only where the ray's height there is within the straight part.
    const float wall = MeetsBall({from.x, 0, from.z}, {way.x, 0, way.z}, radius);
    if (wall >= 0 && std::fabs(from.y + way.y * wall) <= half) nearest = wall;
    for (const float end : {-half, half}) {
        const float ball = MeetsBall(from - Vector3{0, end, 0}, way, radius);
        if (ball >= 0 && (nearest < 0 || ball < nearest)) nearest = ball;
    }
    return nearest;
}

std::vector<RayHit> CastRayForAll(const Ray& ray, float length, int32_t layerMask) {
    std::vector<RayHit> hits;
    for (const Body* body : Bodies()) {
        // The & 31 keeps the shift within the 32 bits of the mask.
        if (!(layerMask >> (body->Object().Layer() & 31) & 1)) continue;
        // Counts in lengths of ray.direction, so it is a distance in the world only for a unit
        // direction.
        const float distance = body->Meets(ray);
        if (distance >= 0 && distance <= length) {
            hits.push_back({&body->Object(), ray.origin + ray.direction * distance, distance});
        }
    }
    // Nothing is filtered afterwards, so a source has to heed the length and the mask itself.
    for (const auto cast : Sources()) cast(ray, length, layerMask, hits);
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

RayHit CastRay(const Ray& ray, float length, int32_t layerMask) {
    const auto hits = CastRayForAll(ray, length, layerMask);
    return hits.empty() ? RayHit{} : hits.front();
}

// ---- Triggers

namespace {
bool Overlap(const Body& trigger, const Body& mover) {
    // The mover's corners as the trigger sees them: exact when both stand upright side by side.
    const Matrix4 inside = trigger.Object().World().Inverse() * mover.Object().World();
    Bounds box;
    for (int corner = 0; corner < 8; ++corner) {
        // The lowest three bits of corner pick the sides: 5 is +x, -y, +z.
        const Vector3 half{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
        box.Add(inside.Point(mover.center + Scale(mover.size, half)));
    }
    const Vector3 low = trigger.center - trigger.size * 0.5f, high = trigger.center + trigger.size * 0.5f;
    return box.min.x <= high.x && box.max.x >= low.x && box.min.y <= high.y && box.max.y >= low.y &&
           box.min.z <= high.z && box.max.z >= low.z;
}

// Holds Refs because a body may be destroyed between two checks; it then reads as null and no news
// is sent.
struct Meeting {
    Ref<Body> trigger, mover;
    bool operator==(const Meeting& other) const {
        return trigger.Get() == other.trigger.Get() && mover.Get() == other.mover.Get();
    }
};

void Tell(SceneObject& to, SceneObject& about, void (Component::*notice)(SceneObject*)) {
    // Works on a copy, since a notice may add or remove components, and tests a component just
    // before its call, since an earlier notice may have destroyed it.
    std::vector<Ref<Component>> all(to.Components().begin(), to.Components().end());
    for (const auto& component : all) {
        if (component && component->IsActive()) Guard("trigger", [&] { (component->*notice)(&about); });
    }
}

void CheckTriggers() {
    static auto* before = new std::vector<Meeting>;
    std::vector<Meeting> now;
    // Gathers the pairs before telling anyone, because a notice may enable or disable bodies and
    // so change the list being walked. Two triggers that both move meet twice, once in either
    // role.
    for (Body* trigger : Bodies()) {
        if (!trigger->isTrigger) continue;
        for (Body* mover : Bodies()) {
            if (!mover->moves || &mover->Object() == &trigger->Object() || !Overlap(*trigger, *mover)) continue;
            now.push_back({trigger, mover});
        }
    }
    if (now.empty() && before->empty()) return;
    const std::vector<Meeting> old = std::exchange(*before, now);
    // Tells the meetings that are in the first list but not in the second. Old without now are
    // those that ended, now without old those that began.
    const auto tell = [](const std::vector<Meeting>& those, const std::vector<Meeting>& butNot, auto notice) {
        for (const Meeting& meeting : those) {
            if (std::find(butNot.begin(), butNot.end(), meeting) != butNot.end()) continue;
            const Ref<SceneObject> trigger(meeting.trigger ? &meeting.trigger->Object() : nullptr);
            const Ref<SceneObject> mover(meeting.mover ? &meeting.mover->Object() : nullptr);
            if (trigger && mover) Tell(*trigger, *mover, notice);
            // Tests both again, as the first notice may have destroyed one of them.
            if (trigger && mover) Tell(*mover, *trigger, notice);
        }
    };
    tell(old, now, &Component::TriggerLeft);
    tell(now, old, &Component::TriggerEntered);
}
const FrameHook kTriggers(FrameMoment::Triggers, &CheckTriggers);
}  // namespace

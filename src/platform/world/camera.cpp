/*
 * Carries points between the world, a camera's viewport and the screen, orders the cameras, and
 * tests boxes against what a camera sees. Cameras stand in a shared list from creation to
 * destruction, so the searches skip inactive ones. Screen points go through viewport points in
 * both directions, with the picture's size kept here for all cameras. The matrices for drawing use
 * the same fields and the same aspect as the point functions, and a change to one side must be
 * made to the other.
 */
#include "platform/world/camera.h"

#include "platform/objects/scene_object.h"

template <>
struct FieldKindOf<Rect> {
    static constexpr FieldKind kind{
        [](void* field, std::string_view text) {
            Vector4 parts;
            // A text that cannot be read leaves the field as it was.
            if (!FieldKindOf<Vector4>::kind.read(&parts, text)) return false;
            *static_cast<Rect*>(field) = {parts.x, parts.y, parts.z, parts.w};
            return true;
        },
        nullptr,
        [](void* to, const void* from, const CloneMap&) { *static_cast<Rect*>(to) = *static_cast<const Rect*>(from); }};
};

SCRIPT(Camera,
       (depth, layerMask, clearFlags, background, nearPlane, farPlane, orthographic, orthographicSize, fieldOfView,
        viewport, grey, mask),
       ())

namespace {
std::vector<Camera*>& Cameras() {
    static auto* cameras = new std::vector<Camera*>;
    return *cameras;
}
int32_t g_width = 1280;
int32_t g_height = 720;
}  // namespace

int32_t Screen::Width() { return g_width; }
int32_t Screen::Height() { return g_height; }
void Screen::SetSize(int32_t width, int32_t height) {
    // At least one pixel, so a window of no size cannot bring a division by 0.
    g_width = std::max(width, 1);
    g_height = std::max(height, 1);
}

void Camera::Created() { Cameras().push_back(this); }
void Camera::Destroyed() { std::erase(Cameras(), this); }

// An active camera with the name wins wherever it stands in the list; otherwise it is the active
// one created first, or null if there is none.
Camera* Camera::Main() {
    Camera* first = nullptr;
    for (Camera* camera : Cameras()) {
        if (!camera->IsActive()) continue;
        if (camera->Object().Name() == "Main Camera") return camera;
        if (!first) first = camera;
    }
    return first;
}

std::vector<Camera*> Camera::InDrawingOrder() {
    std::vector<Camera*> active;
    std::copy_if(Cameras().begin(), Cameras().end(), std::back_inserter(active),
                 [](const Camera* camera) { return camera->IsActive(); });
    // Stable, so cameras of equal depth keep their order of creation from frame to frame.
    std::stable_sort(active.begin(), active.end(),
                     [](const Camera* a, const Camera* b) { return a->depth < b->depth; });
    return active;
}

// Takes over the same fields that the SCRIPT list above names, so a new setting belongs in both.
// The stage stays as it is.
void Camera::CopyFrom(const Camera& other) {
    depth = other.depth;
    layerMask = other.layerMask;
    clearFlags = other.clearFlags;
    background = other.background;
    nearPlane = other.nearPlane;
    farPlane = other.farPlane;
    orthographic = other.orthographic;
    orthographicSize = other.orthographicSize;
    fieldOfView = other.fieldOfView;
    viewport = other.viewport;
    grey = other.grey;
    mask = other.mask;
}

namespace {
float Aspect(const Camera& camera) {
    // A full viewport on 1280 by 720 gives 1.78, one of half the width 0.89. Without a height the
    // answer is 1, so nothing is divided by 0.
    const float height = camera.viewport.height * static_cast<float>(g_height);
    return height > 0 ? camera.viewport.width * static_cast<float>(g_width) / height : 1;
}

// Half the picture's size at this depth.
Vector2 HalfSize(const Camera& camera, float z) {
    // With 60 degrees and z = 10 this is tan(30) * 10, about 5.77. An orthographic picture has the
    // same size at any depth.
    const float half =
        camera.orthographic ? camera.orthographicSize : std::tan(camera.fieldOfView * kToRadians * 0.5f) * z;
    return {half * Aspect(camera), half};
}
}  // namespace

Matrix4 Camera::View() const {
    // The inverse of the camera's place: it turns back and moves the camera to the origin. The
    // object's scale is left out, so a scaled parent does not distort the picture.
    const Quaternion back = Object().Rotation().Inverse();
    return Matrix4::Place(-(back * Object().Position()), back, {1, 1, 1});
}

Matrix4 Camera::Projection() const {
    return orthographic ? Matrix4::Orthographic(orthographicSize, Aspect(*this), nearPlane, farPlane)
                        : Matrix4::Perspective(fieldOfView, Aspect(*this), nearPlane, farPlane);
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
    const Vector3 seen = Object().Rotation().Inverse() * (point - Object().Position());
    // A point beside the camera has no place in the picture; keep the answer finite.
    const float z = std::fabs(seen.z) < 1e-5f ? 1e-5f : seen.z;
    // In perspective a point behind the camera gives a negative half and comes out mirrored, so
    // callers have to look at z before they use x and y.
    const Vector2 half = HalfSize(*this, z);
    return {0.5f + 0.5f * seen.x / half.x, 0.5f + 0.5f * seen.y / half.y, seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
    const Vector2 half = HalfSize(*this, point.z);
    const Vector3 seen{(point.x * 2 - 1) * half.x, (point.y * 2 - 1) * half.y, point.z};
    return Object().Position() + Object().Rotation() * seen;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    const Vector3 part = WorldToViewport(point);
    // A viewport from x = 0.5 with width 0.5 puts its middle at (0.5 + 0.5 * 0.5) * 1280 = 960.
    return {(viewport.x + part.x * viewport.width) * static_cast<float>(g_width),
            (viewport.y + part.y * viewport.height) * static_cast<float>(g_height), part.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
    const float width = viewport.width * static_cast<float>(g_width);
    const float height = viewport.height * static_cast<float>(g_height);
    // An empty viewport has no points to divide by, so the camera's own place is the answer.
    if (width <= 0 || height <= 0) return Object().Position();
    return ViewportToWorld({(point.x - viewport.x * static_cast<float>(g_width)) / width,
                            (point.y - viewport.y * static_cast<float>(g_height)) / height, point.z});
}

Ray Camera::ScreenRay(Vector2 point) const {
    // Two points at different depths give the ray for both projections; orthographic rays run side
    // by side and differ in origin. The ray starts on the near plane, so distances along it count
    // from there and not from the camera.
    const Vector3 near = ScreenToWorld({point.x, point.y, nearPlane});
    const Vector3 far = ScreenToWorld({point.x, point.y, farPlane});
    return {near, (far - near).Normalized()};
}

Frustum::Frustum(const Camera& camera) {
    const Matrix4 all = camera.Projection() * camera.View();
    // The matrix is stored column by column, so the numbers of a row lie four apart.
    const auto row = [&](int i) { return Vector4{all.m[i], all.m[i + 4], all.m[i + 8], all.m[i + 12]}; };
    const Vector4 w = row(3);
    for (int i = 0; i < 3; ++i) {
        const Vector4 r = row(i);
        // A point is in the picture when -w <= r <= w for the three rows. Each side of that gives
        // one plane, w + r and w - r.
        m_planes[2 * i] = {w.x + r.x, w.y + r.y, w.z + r.z, w.w + r.w};
        m_planes[2 * i + 1] = {w.x - r.x, w.y - r.y, w.z - r.z, w.w - r.w};
    }
}

// A box is refused only if it lies wholly outside one plane. One near an edge may pass without
// being seen, which costs drawing time but loses nothing. The planes are not unit length, as only
// the sign counts.
bool Frustum::Touches(const Bounds& bounds) const {
    if (bounds.empty) return false;
    return std::all_of(m_planes.begin(), m_planes.end(), [&](const Vector4& plane) {
        // The corner that lies furthest inside.
        return plane.x * (plane.x > 0 ? bounds.max.x : bounds.min.x) +
                   plane.y * (plane.y > 0 ? bounds.max.y : bounds.min.y) +
                   plane.z * (plane.z > 0 ? bounds.max.z : bounds.min.z) + plane.w >=
               0;
    });
}

/*
 * Tests at intervals whether a tall thing crosses one of four lines from the character's body to
 * the camera, and fades what does. Started gathers the things once, so their renderers must exist
 * by then. Frame stamps those that hide him, derives from the stamp whether each should be open,
 * and tells its BuildTransparency when that changes.
 */
#include "scene/clear_view.h"

#include "platform/objects/clock.h"
#include "platform/world/mesh.h"
#include "platform/world/scene.h"
#include "scene/screen_effects.h"
#include "units/main_character.h"

namespace {
constexpr float kFade = 0.25f;
constexpr double kBetweenLooks = 0.05, kStaysOpen = 0.3;  // so that nothing flickers as he walks along an edge
constexpr float kChest = 1.1f, kHead = 1.7f, kAside = 0.35f;

// Solves from + t * way = a + u * ab + v * ac; way is the whole line, so t between 0 and 1 lies on
// it. From the origin along {0, 0, 2}, the triangle {-1, -1, 1}, {3, -1, 1}, {-1, 3, 1} gives size
// -32, u = v = 0.25 and t = 0.5. The sign of size is not looked at, so both faces count.
bool Meets(const Vector3& from, const Vector3& way, const Vector3& a, const Vector3& b, const Vector3& c) {
    const Vector3 ab = b - a, ac = c - a, across = Cross(way, ac);
    const float size = Dot(ab, across);
    // The line is parallel to the triangle, or the triangle has no area.
    if (std::fabs(size) < 1e-9f) return false;
    const Vector3 to = from - a, turned = Cross(to, ab);
    const float u = Dot(to, across) / size, v = Dot(way, turned) / size, t = Dot(ac, turned) / size;
    return u >= 0 && v >= 0 && u + v <= 1 && t > 0 && t < 1;
}

bool StandsBetween(const MeshRenderer& renderer, const Vector3& eye, const std::array<Vector3, 4>& body) {
    Bounds sight;
    sight.Add(eye);
    for (const Vector3& point : body) sight.Add(point);
    const Bounds& box = renderer.WorldBounds();
    if (box.min.x > sight.max.x || box.max.x < sight.min.x || box.min.z > sight.max.z || box.max.z < sight.min.z ||
        box.max.y < sight.min.y) {
        return false;
    }
    const Mesh& mesh = Need(renderer.mesh.get());
    // No transform is applied, so the vertices must be world positions.
    const auto at = [&](std::size_t i) -> const Vector3& { return mesh.vertices[mesh.indices[i]].position; };
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        for (const Vector3& point : body) {
            if (Meets(point, eye - point, at(i), at(i + 1), at(i + 2))) return true;
        }
    }
    return false;
}
}  // namespace

void ClearView::Started() {
    for (MeshRenderer* renderer : MeshRenderer::All()) {
        if (renderer->Object().Name() == kTallThing) m_things.push_back({renderer});
    }
}

void ClearView::Frame() {
    const MainCharacter* self = MainCharacter::instance();
    if (!self || Clock::Time() < m_nextLook) return;
    m_nextLook = Clock::Time() + kBetweenLooks;
    const Vector3 eye = Object().Position(), feet = self->Object().Position(), aside = Object().Right() * kAside;
    const Vector3 chest = feet + Vector3{0, kChest, 0};
    const std::array body{chest, chest - aside, chest + aside, feet + Vector3{0, kHead, 0}};
    for (Thing& thing : m_things) {
        if (!thing.renderer) continue;
        if (StandsBetween(*thing.renderer, eye, body)) thing.hidLast = Clock::Time();
        // Hidden last at 10.0, it stays open until 10.3.
        const bool isWanted = thing.hidLast >= 0 && Clock::Time() - thing.hidLast < kStaysOpen;
        // A running fade is left to finish; the next look after it catches up.
        if (isWanted == thing.isSeenThrough || (thing.fade && thing.fade->IsFading())) continue;
        if (!thing.fade) {
            thing.fade = thing.renderer->Object().Add<BuildTransparency>();
            thing.fade->m_seconds = kFade;
        }
        thing.fade->SeeThrough(thing.isSeenThrough = isWanted);
    }
}

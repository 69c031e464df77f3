/*
 * Three components that change what the camera shows. Two write a value into the camera on their
 * own node in each late frame and set it back to 0 when disabled. The third fades a building's
 * materials: a trigger event or an outside call picks a step, Frame runs that step against the
 * time passed, and drops it when the share reaches 1.
 */
#include "scene/screen_effects.h"

#include "platform/world/bodies.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "units/main_character.h"

SCRIPT(AfterDraw, (), ())
SCRIPT(ScreenMask, (m_Alpha), ())
SCRIPT(BuildTransparency, (m_collider, m_seconds), ())

namespace {
constexpr float kSeenThrough = 0.3f;
bool IsOwnCharacter(const SceneObject* object) {
    const MainCharacter* self = MainCharacter::instance();
    return self && object == &self->Object();
}
}  // namespace

void AfterDraw::Enabled() { m_count.ResetCounter(); }
void AfterDraw::LateFrame() { Need(Object().Get<Camera>()).grey = Clamp01(m_count.GetPassTime()); }
void AfterDraw::Disabled() {
    if (auto* camera = Object().Get<Camera>()) camera->grey = 0;
}

void ScreenMask::LateFrame() { Need(Object().Get<Camera>()).mask = m_Alpha; }
void ScreenMask::Disabled() {
    if (auto* camera = Object().Get<Camera>()) camera->mask = 0;
}

// Zero without a renderer or mesh, so the loops over parts then do nothing.
std::size_t BuildTransparency::Parts() const { return renders && renders->mesh ? renders->mesh->parts.size() : 0; }

void BuildTransparency::Created() { renders = Object().Get<MeshRenderer>(); }

void BuildTransparency::Started() {
    for (const auto& zone : m_collider) {
        if (zone) zone->isTrigger = true;
    }
}

void BuildTransparency::TriggerEntered(SceneObject* other) {
    if (IsOwnCharacter(other)) SeeThrough(true);
}

void BuildTransparency::TriggerLeft(SceneObject* other) {
    if (IsOwnCharacter(other)) SeeThrough(false);
}

void BuildTransparency::SeeThrough(bool on) {
    if (!renders) return;
    if (!on) return Begin(&BuildTransparency::AlphaUp);
    // Saved only the first time. On a later entry the parts may already wear the see-through
    // shader, and saving that would lose the original.
    if (m_oldShader.empty()) {
        for (std::size_t part = 0; part < Parts(); ++part) m_oldShader.push_back(renders->OwnMaterial(part)->shader);
    }
    for (std::size_t part = 0; part < Parts(); ++part) renders->OwnMaterial(part)->shader = "AlphaTexture";
    Begin(&BuildTransparency::AlphaDown);
}

void BuildTransparency::Begin(void (BuildTransparency::*step)()) {
    m_count.ResetCounter();
    m_action = step;
}

void BuildTransparency::Frame() {
    if (!m_action) return;
    (this->*m_action)();
    if (Share() >= 1) m_action = nullptr;
}

// Half a second into a fade of one second the share is 0.5, and the alpha is 0.65 in either
// direction.
float BuildTransparency::Share() const { return Clamp01(m_count.GetPassTime() / m_seconds); }
void BuildTransparency::AlphaDown() { SetAlpha(Lerp(1, kSeenThrough, Share())); }
void BuildTransparency::AlphaUp() {
    SetAlpha(Lerp(kSeenThrough, 1, Share()));
    // The old shaders return only when the fade is over. If none were ever saved, the loop below
    // has nothing to put back.
    if (Share() < 1) return;
    for (std::size_t part = 0; part < m_oldShader.size(); ++part)
        renders->OwnMaterial(part)->shader = m_oldShader[part];
}
void BuildTransparency::SetAlpha(float alpha) {
    for (std::size_t part = 0; part < Parts(); ++part) renders->OwnMaterial(part)->values["_Alpha"] = alpha;
}

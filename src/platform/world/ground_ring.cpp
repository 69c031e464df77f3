/*
 * Turns a ring about the upright axis each frame and, except on the stage layer, tilts it to the
 * ground beneath it.
 */
#include "platform/world/ground_ring.h"

#include "platform/objects/clock.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/model.h"
#include "platform/world/navigation.h"

SCRIPT(GroundRing, (speed), ())

namespace {
const AssetScript kRings("guangquan_*", "GroundRing", {{"speed", "24"}});
const AssetScript kTarget("xuanzhong_red", "GroundRing", {{"speed", "50"}});
}  // namespace

void GroundRing::LateFrame() {
    m_angle = std::fmod(m_angle + speed * Clock::Delta(), 360.0f);
    Object().SetLocalRotation(Quaternion::AngleAxis(m_angle, {0, 1, 0}));
    if (Object().Layer() == Camera::kStageLayer) return;
    // The line that sets the local rotation starts afresh each frame, so the lean doesn't add up.
    Object().SetRotation(Navigation::Lean(Object().Position()) * Object().Rotation());
}

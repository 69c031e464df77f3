#include "units/walking.h"

#include "framework/resources/audio_play_helper.h"
#include "platform/objects/clock.h"
#include "platform/world/navigation.h"
#include "units/character_base.h"

namespace {
constexpr float kFromEdge = 0.1f;
constexpr int32_t kStepSound = 2310;

// Along the edges of the ground that can be walked on.
Vector3 KeepOnGround(const Vector3& from, Vector3 to) {
    const Vector3 step = to - from;
    if (const auto wall = Navigation::Ray(from, to)) to = wall->position + wall->normal * kFromEdge;
    if (const auto edge = Navigation::ClosestEdge(to); edge && edge->distance < kFromEdge) {
        const Vector3 aside = to + edge->normal * (kFromEdge - edge->distance);
        // Between two rocks, or before the tip of one, keeping away would hold him for ever.
        if (Dot(aside - from, step) > 0.2f * step.SquareLength()) return aside;
    }
    return to;
}
}  // namespace

void WalkOn(CharacterBase& unit) {
    const GamePlayerInfo& info = *unit.Info();
    const Vector3 from = unit.Object().Position();
    const Vector3 step = info.m_dir * info.m_speed * Clock::Delta();
    if (step == Vector3{}) return;
    unit.Object().SetRotation(Quaternion::Slerp(unit.Object().Rotation(), Quaternion::Look(step), 10 * Clock::Delta()));
    unit.PlaceAt(KeepOnGround(from, from + step));
}

void HearSteps(const std::string& text) {
    if (text.find("Sound") != std::string::npos) AudioPlayHelper::PlaySFX(kStepSound);
}

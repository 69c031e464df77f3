/*
 * Shows objects moved in fixed steps at a blend of their places before and after the latest step.
 * Step hooks record both places for each enabled mover; the outermost DrawnPlaces writes the blend
 * into the objects themselves, and its end puts them back.
 */
#include "platform/objects/smooth_move.h"

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

namespace {
constexpr float kJump = 2;  // no walk covers that in a step

std::vector<SmoothMove*>& Movers() {
    static auto* movers = new std::vector<SmoothMove*>;
    return *movers;
}
int g_held = 0;
// Refs, since a mover may be destroyed while it stands shifted.
std::vector<Ref<SmoothMove>> g_shifted;
}  // namespace

SmoothMove::Place SmoothMove::Now() const { return {Object().LocalPosition(), Object().LocalRotation()}; }
void SmoothMove::Take(const Place& place) const {
    Object().SetLocalPosition(place.position);
    Object().SetLocalRotation(place.rotation);
}

void SmoothMove::Enabled() {
    Movers().push_back(this);
    // Equal places mean no movement, so nothing is blended until a step has moved the object.
    m_before = m_after = Now();
}
void SmoothMove::Disabled() { std::erase(Movers(), this); }

void SmoothMove::BeforeStep() {
    for (SmoothMove* mover : Movers()) mover->m_before = mover->Now();
}
void SmoothMove::AfterStep() {
    for (SmoothMove* mover : Movers()) mover->m_after = mover->Now();
}

const FrameHook SmoothMove::kBefore(FrameMoment::StepBegins, &SmoothMove::BeforeStep);
const FrameHook SmoothMove::kAfter(FrameMoment::StepEnds, &SmoothMove::AfterStep);

DrawnPlaces::DrawnPlaces() {
    if (g_held++ > 0) return;
    const float share = Loop::Get().ShareOfStep();
    for (SmoothMove* mover : Movers()) {
        const SmoothMove::Place &from = mover->m_before, &to = mover->m_after;
        const SceneObject& object = mover->Object();
        const bool hasMoved = !(from.position == to.position) || !(from.rotation == to.rotation);
        const bool standsThere = object.LocalPosition() == to.position && object.LocalRotation() == to.rotation;
        // With a share of 0.25, a move from 0 to 1 is drawn at 0.25, while one from 0 to 3 is
        // drawn at 3.
        if (!hasMoved || !standsThere || Distance(from.position, to.position) > kJump) continue;
        g_shifted.emplace_back(mover);
        mover->Take({Lerp(from.position, to.position, share), Quaternion::Slerp(from.rotation, to.rotation, share)});
    }
    // Told only after the loop, when all movers stand where they are drawn.
    Loop::Get().TellDrawing();
}

DrawnPlaces::~DrawnPlaces() {
    if (--g_held > 0) return;
    for (const auto& mover : std::exchange(g_shifted, {})) {
        if (mover) mover->Take(mover->m_after);
    }
}

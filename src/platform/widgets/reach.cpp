/*
 * Judges whether a touch reaches a control and whether it was meant for what lies there now. The
 * last tap and the rectangles where something vanished unasked are shared by the functions here;
 * IsTap weighs a new tap against them and against the Newcomer marks that HasOpened leaves on
 * panels, while HasTapped stores a tap for the next one to be compared with. Meaning does the like
 * for an object that stays but comes to stand for another value.
 */
#include "platform/widgets/reach.h"

#include "platform/device/input.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/widgets/button.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/panel_drawing.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"

SCRIPT(Meaning, (), ())

static std::optional<Vector2> PixelOf(const SceneObject& object, const Vector3& place) {
    // The first camera in drawing order that has a PointerCamera and sees the object's layer
    // decides. With none there is no pixel, which IsFree takes as not reachable.
    for (const Camera* camera : Camera::InDrawingOrder()) {
        if (!camera->Object().Get<PointerCamera>() || !camera->Sees(UiLayer(object))) continue;
        const Vector3 pixels = camera->WorldToScreen(place);
        return Vector2{pixels.x, pixels.y};
    }
    return std::nullopt;
}
std::optional<Vector2> Reach::PixelOf(const BoxCollider& collider) {
    return ::PixelOf(collider.Object(), collider.Object().World().Point(collider.Center()));
}

bool Reach::IsFree(const BoxCollider& collider) {
    const std::optional<Vector2> pixels = PixelOf(collider);
    // The walk goes up from what the pointer finds, so a hit on a child of the collider's object
    // counts as well. Without a pixel it starts at null and the answer is false.
    for (const SceneObject* at = pixels ? Pointer::Find(*pixels) : nullptr; at; at = at->Parent()) {
        if (at == &collider.Object()) return true;
    }
    return false;
}

// ---- Whether a tap is meant

namespace {
constexpr double kSeen = 0.4;  // what is new isn't noticed before

struct Tap {
    // Ten seconds before zero, so that a tap at clock time 0 isn't taken for the second of two.
    double time = -10;
    Vector2 place;
    Ref<SceneObject> object;
    // Kept apart from an empty object, since a tap that IsTap notes as missed leaves this false
    // even when it met none.
    bool isWorld = false;
};
Tap s_last;

// Where something has gone by itself, in pixels.
struct Gap {
    double since = 0;
    Vector2 from, to;
    bool Has(Vector2 at) const { return at.x >= from.x && at.x <= to.x && at.y >= from.y && at.y <= to.y; }
};
std::vector<Gap> s_gaps;

const FrameHook s_end{FrameMoment::End, [] {
                          s_last = {};
                          s_gaps.clear();
                      }};

// On a panel that has come by itself.
struct Newcomer : Component {
    double came = 0;
};

bool IsMissed(Vector2 pixels) {
    // Old gaps go first, so one that opened 0.5 s ago swallows no tap.
    std::erase_if(s_gaps, [](const Gap& gap) { return Clock::Time() - gap.since > kSeen; });
    return std::ranges::any_of(s_gaps, [=](const Gap& gap) { return gap.Has(pixels); });
}
bool IsUnseen(const SceneObject* object) {
    for (const SceneObject* at = object; at; at = at->Parent()) {
        const auto* newcomer = at->Get<Newcomer>();
        if (newcomer && Clock::Time() - newcomer->came < kSeen) return true;
    }
    return false;
}
}  // namespace

bool Reach::IsTap(SceneObject* object, Vector2 pixels) {
    constexpr double kDoubleTap = 0.4;
    constexpr float kSamePlace = 40;
    if (IsMissed(pixels)) {
        s_last = {Clock::Time(), pixels, object};  // nor is the second tap of two meant for what is there now
        return false;
    }
    if (IsUnseen(object)) return false;
    // Compared in UI units and not in pixels: at 0.5 units a pixel, two taps 60 pixels apart are
    // 30 units apart and so in one place.
    const float way = (pixels - s_last.place).Length() * UiRoot::UnitsPerPixel();
    if (Clock::Time() - s_last.time > kDoubleTap || way > kSamePlace) return true;
    const Button* button = object ? object->Get<Button>() : nullptr;
    // A quick second tap must meet the same object, or none both times. On a Button it also needs
    // m_repeats; other objects take it.
    const bool isSame = object ? s_last.object == object : s_last.isWorld;
    return isSame && (!button || button->m_repeats);
}
void Reach::HasTapped(SceneObject* object, Vector2 pixels) { s_last = {Clock::Time(), pixels, object, !object}; }

void Reach::HasOpened(SceneObject& panel) {
    const bool isAskedFor = Input::HasActed() || Pointer::HasJustTouched();
    if (!isAskedFor) panel.GetOrAdd<Newcomer>()->came = Clock::Time();
}

void Reach::HasGone(const SceneObject& object) {
    if (!object.IsActive() || Input::HasActed() || Pointer::HasJustTouched()) return;
    // It starts inside out, so that the first corner sets all four sides. If no corner shows, Has
    // is false everywhere.
    Gap gap{Clock::Time(), {1e9f, 1e9f}, {-1e9f, -1e9f}};
    for (const BoxCollider* collider : object.AllBelow<BoxCollider>(false)) {
        const DrawPanel* panel = collider->Object().GetAbove<DrawPanel>();
        // Two opposite corners of each collider widen one common rectangle, which so covers the
        // space between colliders too. Corners that no camera shows to fingers or that the panel
        // clips away are left out.
        for (const float side : {-0.5f, 0.5f}) {
            const Vector3 corner = collider->Object().World().Point(collider->Center() + collider->Size() * side);
            const auto pixel = ::PixelOf(collider->Object(), corner);
            if (!pixel || (panel && !panel->IsVisible(corner))) continue;
            gap.from = {std::min(gap.from.x, pixel->x), std::min(gap.from.y, pixel->y)};
            gap.to = {std::max(gap.to.x, pixel->x), std::max(gap.to.y, pixel->y)};
        }
    }
    s_gaps.push_back(gap);
}

// ---- What a touch means

void Meaning::Enabled() { m_shownIn = Clock::FrameCount(); }

void Meaning::Set(SceneObject& object, int64_t what) {
    Meaning& self = *object.GetOrAdd<Meaning>();
    // An object enabled in this very frame hasn't been seen with its old value, so a new one then
    // is no change.
    const bool wasSeen = object.IsActive() && self.m_shownIn < Clock::FrameCount();
    // What a tap on it brings at once is what the player expects: on an upgrade each of two taps a second counts.
    constexpr double kAtOnce = 0.35;
    const bool isExpected = s_last.object == &object && Clock::Time() - s_last.time < kAtOnce && !Pointer::IsTouching();
    if (self.m_what && *self.m_what != what && wasSeen && !isExpected) self.m_changed = Clock::Time();
    self.m_what = what;
}

bool Meaning::IsNew(const SceneObject& object, double touched) {
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        const auto* meaning = at->Get<Meaning>();
        // With m_changed at 5.0, touches before 5.4 count as meant for the old value, also those
        // from before the change. A negative m_changed stands for no change.
        if (meaning && meaning->m_changed >= 0 && touched < meaning->m_changed + kSeen) return true;
    }
    return false;
}

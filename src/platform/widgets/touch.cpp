/*
 * Turns finger and mouse positions into notices for the objects under them. Pointer::Touch finds
 * the topmost collider through the pointer cameras, then runs Begin, Move or End on that finger's
 * slot; these work out presses, drags and clicks and pass them on with Tell, which calls the
 * Touchables of an object in their TouchOrder. Fingers, selection, hover and hooks live in one
 * shared State, and enabled colliders in one shared list. Handlers can destroy objects at any
 * moment, so what must outlast a call is mostly held in a Ref and tested again. DragItem and
 * ClickGuests build on these notices.
 */
#include "platform/widgets/touch.h"

#include "platform/objects/clock.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/panel_drawing.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/bodies.h"
#include "platform/world/camera.h"

SCRIPT(BoxCollider, (followsWidget, center, size, least), ())
SCRIPT(Listener, (), ())
SCRIPT(DragItem, (clones, root), ())
SCRIPT(SpinByDrag, (target, speed), ())
SCRIPT(PointerCamera, (), ())

// ---- Colliders

namespace {
// Allocated once and not freed, so a collider disabled while the program shuts down still finds
// the list. Its order is the order of enabling, which settles ties in Find.
std::vector<BoxCollider*>& Colliders() {
    static auto* colliders = new std::vector<BoxCollider*>;
    return *colliders;
}
}  // namespace

void BoxCollider::Enabled() { Colliders().push_back(this); }
void BoxCollider::Disabled() { std::erase(Colliders(), this); }

void BoxCollider::SetBox(const Vector3& center_, const Vector3& size_) {
    followsWidget = false;
    center = center_;
    size = size_;
}
// A list's box is what its panel shows, wherever that has scrolled to.
Vector3 BoxCollider::Center() const {
    // A widget goes before a draw panel, and the box's own numbers serve when neither is there.
    // Size chooses in the same way, so the two must change together.
    const Widget* widget = followsWidget ? Object().Get<Widget>() : nullptr;
    const DrawPanel* panel = followsWidget && !widget ? Object().Get<DrawPanel>() : nullptr;
    if (panel) return {panel->ClipCenter().x + panel->ClipOffset().x, panel->ClipCenter().y + panel->ClipOffset().y, 0};
    if (!widget) return center;
    const Vector4 edges = widget->Edges();
    return {(edges.x + edges.z) * 0.5f, (edges.y + edges.w) * 0.5f, 0};
}
Vector3 BoxCollider::Size() const {
    const Widget* widget = followsWidget ? Object().Get<Widget>() : nullptr;
    const DrawPanel* panel = followsWidget && !widget ? Object().Get<DrawPanel>() : nullptr;
    if (panel) return {panel->ClipSize().x, panel->ClipSize().y, 0};
    if (!widget) return size;
    return {static_cast<float>(widget->Width()), static_cast<float>(widget->Height()), 0};
}

namespace {
// Rays of the world meet the interface as well: a tap on a window is none on the ground behind it.
void MeetColliders(const Ray& ray, float length, int32_t layerMask, std::vector<RayHit>& hits) {
    for (const BoxCollider* collider : Colliders()) {
        SceneObject& object = collider->Object();
        // The mask holds one bit per layer: layer 5 with mask 0x20 gives 0x20 >> 5 & 1 = 1 and is
        // tested. The & 31 keeps the shift within the width of the mask.
        if (!(layerMask >> (UiLayer(object) & 31) & 1)) continue;
        const float distance = MeetsBox(ray, object, collider->Center(), collider->Size());
        if (distance < 0 || distance > length) continue;
        const Vector3 point = ray.origin + ray.direction * distance;
        const DrawPanel* panel = object.GetAbove<DrawPanel>();
        // What a panel clips away at this point doesn't stop the ray either.
        if (!panel || panel->IsVisible(point)) hits.push_back({&object, point, distance});
    }
}
const RaySource kColliders(&MeetColliders);
}  // namespace

// ---- Telling an object

namespace {
// All that reacts on an object, as it is now: handlers may remove themselves or destroy the window.
std::vector<Ref<Touchable>> TouchablesOf(SceneObject& object) {
    std::vector<Touchable*> found;
    for (Component* component : object.Components()) {
        auto* touchable = dynamic_cast<Touchable*>(component);
        if (touchable && touchable->IsEnabled()) found.push_back(touchable);
    }
    // Stable, so components of equal order keep their order on the object.
    std::stable_sort(found.begin(), found.end(),
                     [](const Touchable* a, const Touchable* b) { return a->TouchOrder() < b->TouchOrder(); });
    return {found.begin(), found.end()};
}

constexpr int32_t kListeners = 10;

// The layout's reaction fits between orders below 10 and those from 10 up: with orders 0, 10 and
// 20 it runs second. Without a listener or guest it runs after the loop. Each step may destroy the
// next touchable or the object itself, so both are checked right before use.
template <class Call>
void Tell(SceneObject* object, const Call& call, const std::function<void(SceneObject&)>& layout = nullptr) {
    if (!object) return;
    const Ref<SceneObject> live(object);
    bool layoutHeard = !layout;
    for (const Ref<Touchable>& touchable : TouchablesOf(*object)) {
        if (!touchable) continue;
        if (!layoutHeard && touchable->TouchOrder() >= kListeners) {
            layoutHeard = true;
            if (live) layout(*live);
        }
        if (touchable) Guard("touch", [&] { call(*touchable); });
    }
    if (!layoutHeard && live) layout(*live);
}

// A disabled button gets no press and no click, and neither does anybody else on its object.
bool IsBarred(const SceneObject* object) {
    // Unlike TouchablesOf, this doesn't ask whether a component is enabled: a disabled one still
    // bars the object as long as BarsTouches says so.
    if (!object) return false;
    for (const Component* component : object->Components()) {
        const auto* touchable = dynamic_cast<const Touchable*>(component);
        if (touchable && touchable->BarsTouches()) return true;
    }
    return false;
}

ScrollView* ViewAround(SceneObject* object) {
    for (SceneObject* at = object; at; at = at->Parent()) {
        ScrollView* view = at->Get<ScrollView>();
        if (view && view->IsEnabled()) return view;
    }
    return nullptr;
}

// Picks who gets the whole drag. The longer axis counts: a way of (8, 3) asks HasMoreX. Only a
// DragItem gives way to the list; any other touchable that takes drags keeps them in both
// directions. If nobody takes them they go to the view, or without one to the pressed object.
SceneObject* DragTarget(SceneObject* pressed, Vector2 way) {
    if (!pressed) return nullptr;
    const ScrollView* view = ViewAround(pressed);
    // Along its list a thing that can be dragged moves the list, out of it the thing. A list that shows all stays.
    const bool isAlong = view && (std::fabs(way.x) > std::fabs(way.y) ? view->HasMoreX() : view->HasMoreY());
    for (const Ref<Touchable>& touchable : TouchablesOf(*pressed)) {
        if (touchable->TakesDrags() && !(isAlong && dynamic_cast<DragItem*>(touchable.Get()))) return pressed;
    }
    return view ? &view->Object() : pressed;
}

// ---- Fingers

struct Finger {
    double touched = 0;
    // hasLeft limits OnDragOut to one per press. isAway rules out the click and stays set even
    // when the finger comes back.
    bool isDown = false, isDragging = false, hasLeft = false, isAway = false;
    bool tellsRelease = false;  // also to what was switched off meanwhile
    bool isMeant = true;
    Vector2 start, last;
    Ref<SceneObject> pressed, target;
};

struct State {
    Finger fingers[10];
    Ref<SceneObject> under, selected, hovered;
    Vector3 hit;
    Vector2 position;
    // Starts far enough back that HasJustTouched is false in frame 0, where the age is 10.
    int64_t touched = -10;  // the frame
    std::vector<Callback<void(SceneObject*)>> hooks;
};
State& TheState() {
    static auto* state = new State;
    return *state;
}

constexpr float kDragAfter = 10;  // UI units; less is a finger's tremble
// Between the two limits a press can be drag and click at once: 15 units start a drag, and the
// click still counts if the pressed object is itself the target. Past 40 it is lost.
constexpr float kNoClickAfter = 40;

void TellPress(SceneObject* object, bool pressed) {
    Tell(
        object, [=](Touchable& touchable) { touchable.OnPress(pressed); },
        [=](SceneObject& sender) { sender.Notify(WidgetNotice::Press, pressed); });
}

void Begin(Finger& finger, Vector2 pixels) {
    State& state = TheState();
    // Asked before this finger is marked as down, or it would count itself and no touch would be
    // the first.
    const bool isFirst = !Pointer::IsTouching();
    finger = {};
    finger.isDown = true;
    finger.touched = Clock::Time();
    finger.start = finger.last = pixels;
    // The question has to come before HasTapped reports this same tap, and a press that isn't
    // meant isn't reported.
    finger.isMeant = Reach::IsTap(state.under, pixels);
    if (finger.isMeant) Reach::HasTapped(state.under, pixels);
    finger.pressed = state.under.Get();
    if (isFirst) state.touched = Clock::FrameCount();
    Pointer::Select(finger.pressed);
    // Kept from the press, so an object that becomes barred while held still gets the release that
    // belongs to its press.
    finger.tellsRelease = !IsBarred(finger.pressed);
    if (finger.tellsRelease) TellPress(finger.pressed, true);
    // A list that still glides stops under the finger.
    if (ScrollView* view = ViewAround(finger.pressed)) view->OnPress(true);
}

void Move(Finger& finger, Vector2 pixels) {
    // A release passes through here too, mostly at an unchanged position, and then causes no empty
    // drag.
    if (pixels == finger.last) return;
    const float scale = UiRoot::UnitsPerPixel();
    const float way = (pixels - finger.start).Length() * scale;
    if (way > kNoClickAfter) finger.isAway = true;
    if (!finger.hasLeft && finger.pressed && TheState().under != finger.pressed) {
        finger.hasLeft = true;
        Tell(
            finger.pressed, [](Touchable& touchable) { touchable.OnDragOut(); },
            [](SceneObject& sender) { sender.Notify(WidgetNotice::DragOut); });
    }
    // The last position moves on even below the drag limit, so the first OnDrag carries just its
    // own event: after two steps of 6 units the drag starts with 6, not 12.
    const Vector2 delta = (pixels - std::exchange(finger.last, pixels)) * scale;
    if (!finger.isDragging) {
        if (way < kDragAfter) return;
        finger.isDragging = true;
        // Chosen once for the drag; a finger that turns later doesn't switch between the list and
        // the thing.
        finger.target = DragTarget(finger.pressed, pixels - finger.start);
        if (finger.target != finger.pressed) finger.isAway = true;  // the list moves, its row isn't clicked
        Tell(finger.target, [](Touchable& touchable) { touchable.OnDragStart(); });
    }
    Tell(
        finger.target, [=](Touchable& touchable) { touchable.OnDrag(delta); },
        [=](SceneObject& sender) { sender.Notify(WidgetNotice::Drag, delta); });
}

void End(Finger& finger, bool isCancelled) {
    State& state = TheState();
    // Cleared before anybody is told, so IsTouching no longer counts this finger in handlers, and
    // a Cancel from one of them can't end it twice.
    finger.isDown = false;
    // A handler may bring in a new touch that refills this slot; the rest works on the copy.
    const Finger was = finger;
    SceneObject* under = state.under;
    if (was.isDragging) Tell(was.target, [](Touchable& touchable) { touchable.OnDragEnd(); });
    if (was.tellsRelease) TellPress(was.pressed, false);
    if (isCancelled) return;
    // A press on nothing has no meaning that could have changed, so only the tap itself is asked.
    const bool isMeant = was.isMeant && (!was.pressed || !Meaning::IsNew(*was.pressed, was.touched));
    const bool isClick = !was.isAway && was.pressed == under && isMeant;
    // Copied before the click handlers run, since they may add or remove hooks.
    const auto hooks = state.hooks;
    if (isClick && IsBarred(was.pressed)) {
        Tell(was.pressed, [](Touchable& touchable) { touchable.OnBarredClick(); });
    } else if (isClick && was.pressed) {
        Tell(
            was.pressed, [](Touchable& touchable) { touchable.OnClick(); },
            [](SceneObject& sender) { sender.Notify(WidgetNotice::Click); });
    }
    // Hooks don't depend on isClick: they also hear taps on barred objects, and on empty ground
    // with null. Only isAway or a cancel keeps them quiet.
    if (!was.isAway) {
        for (const auto& hook : hooks) Guard("click hook", [&] { hook(under); });
    }
}
}  // namespace

void Pointer::Touch(int32_t index, Vector2 pixels, bool isDown) {
    if (index < 0 || index >= 10) return;
    State& state = TheState();
    Finger& finger = state.fingers[index];
    // A release without a press is dropped, for example one that follows a Cancel.
    if (!isDown && !finger.isDown) return;
    state.position = pixels;
    Vector3 hit;
    // Begin, Move and End read what lies under the finger from the state, so this has to come
    // first.
    state.under = Find(pixels, &hit);
    // A miss leaves the last point that met something.
    if (state.under) state.hit = hit;
    if (!finger.isDown) return Begin(finger, pixels);
    // The release position counts as movement as well, so a last jump can still start a drag or
    // spoil the click before End looks.
    Move(finger, pixels);
    if (!isDown) End(finger, false);
}

void Pointer::Cancel(int32_t index) {
    if (index >= 0 && index < 10 && TheState().fingers[index].isDown) End(TheState().fingers[index], true);
}

void Pointer::Hover(Vector2 pixels) {
    State& state = TheState();
    // While finger 0, the mouse, is down, what is hovered stays as it was.
    if (state.fingers[0].isDown) return;
    state.position = pixels;
    SceneObject* under = Find(pixels);
    state.under = under;
    if (state.hovered == under) return;
    SceneObject* before = state.hovered;
    state.hovered = under;
    if (!IsBarred(before)) Tell(before, [](Touchable& touchable) { touchable.OnHover(false); });
    // Read again from the state, as the handlers just told may have destroyed the object or moved
    // the hover on.
    if (!IsBarred(state.hovered)) Tell(state.hovered, [](Touchable& touchable) { touchable.OnHover(true); });
}

SceneObject* Pointer::Under() { return TheState().under; }
SceneObject* Pointer::Selected() { return TheState().selected; }
Vector3 Pointer::LastHit() { return TheState().hit; }
Vector2 Pointer::Position() { return TheState().position; }

void Pointer::Select(SceneObject* object) {
    State& state = TheState();
    if (state.selected == object) return;
    SceneObject* before = state.selected;
    // Set before the notices, so a handler that asks for the selection sees the new one, and
    // selecting the same object again ends at the check above.
    state.selected = object;
    Tell(before, [](Touchable& touchable) { touchable.OnSelect(false); });
    Tell(object, [](Touchable& touchable) { touchable.OnSelect(true); });
}

bool Pointer::IsTouching() {
    const State& state = TheState();
    return std::any_of(std::begin(state.fingers), std::end(state.fingers),
                       [](const Finger& finger) { return finger.isDown; });
}

bool Pointer::IsMeant(int32_t finger) { return finger >= 0 && finger < 10 && TheState().fingers[finger].isMeant; }

bool Pointer::HasJustTouched() {
    // Touches come before the clock begins the frame that sees them.
    const int64_t age = Clock::FrameCount() - TheState().touched;
    // A touch noted in frame 7 holds for frames 7 and 8.
    return age == 0 || age == 1;
}

void Pointer::AddClickHook(Callback<void(SceneObject*)> hook) { TheState().hooks.push_back(std::move(hook)); }
void Pointer::RemoveClickHook(const Callback<void(SceneObject*)>& hook) {
    // Also sweeps out hooks that are no longer alive.
    std::erase_if(TheState().hooks, [&](const auto& known) { return known == hook || !known.IsAlive(); });
}

// ---- What lies under a point

namespace {
struct Hit {
    SceneObject* object = nullptr;
    Vector3 point;
    int32_t depth = 0;
    uint32_t panel = 0, rank = 0;
    bool isBeside = false;  // only within reach of a small one

    // Compared from left to right: depth 1 in panel 3 lies above depth 50 in panel 2, and rank
    // decides only within equal depth. Outside of panels the first number is 0.
    auto Height() const { return std::tuple(panel, depth, rank); }
};

// Works in the object's own space, where the box is a flat rectangle at center.z; the depth of its
// size plays no part. Fills hit for good only when it returns true.
bool Meet(const BoxCollider& collider, const Ray& ray, Hit& hit) {
    SceneObject& object = collider.Object();
    const Matrix4 toLocal = object.World().Inverse();
    const Vector3 from = toLocal.Point(ray.origin), way = toLocal.Direction(ray.direction);
    const Vector3 center = collider.Center(), size = collider.Size();
    // A ray along the rectangle's plane would divide by about zero below.
    if (std::fabs(way.z) < 1e-9f) return false;
    const Vector3 local = from + way * ((center.z - from.z) / way.z);
    // Twice the distance from the centre, to compare with full sizes. For a width of 40, a point
    // 25 off the centre gives 50: outside, but met beside the box if least is 60.
    const float x = std::fabs(local.x - center.x) * 2, y = std::fabs(local.y - center.y) * 2;
    if (x > std::max(size.x, collider.least) || y > std::max(size.y, collider.least)) return false;
    hit.point = object.World().Point(local);
    if (const DrawPanel* panel = object.GetAbove<DrawPanel>()) {
        if (!panel->IsVisible(hit.point)) return false;
        hit.panel = panel->Place();
    }
    // A collider without a widget takes the depth of the nearest element above it.
    const UiElement* element = object.Get<Widget>();
    if (!element) element = object.GetAbove<UiElement>();
    hit.depth = element ? element->DepthInPanel() : 0;
    hit.rank = object.Rank();
    hit.object = &object;
    hit.isBeside = x > size.x || y > size.y;
    return true;
}
}  // namespace

SceneObject* Pointer::Find(Vector2 pixels, Vector3* point) {
    Canvas::SortPanels();
    auto cameras = Camera::InDrawingOrder();
    std::reverse(cameras.begin(), cameras.end());
    for (const Camera* camera : cameras) {
        const PointerCamera* eyes = camera->Object().Get<PointerCamera>();
        if (!eyes || !eyes->IsEnabled()) continue;
        const Ray ray = camera->ScreenRay(pixels);
        // A small button is met beside its edge too, unless a neighbour lies there.
        Hit top, exact;
        for (const BoxCollider* collider : Colliders()) {
            Hit hit;
            if (!camera->Sees(UiLayer(collider->Object())) || !Meet(*collider, ray, hit)) continue;
            // With >= the collider enabled later wins among equals.
            if (!top.object || hit.Height() >= top.Height()) top = hit;
            if (!hit.isBeside && hit.object->Get<Touchable>() && (!exact.object || hit.Height() >= exact.Height())) {
                exact = hit;
            }
        }
        if (!top.object) continue;
        // A neighbour met within its real box wins over one met only beside its edge, even at a
        // lower depth, but just within the same panel and if it has a Touchable.
        const bool isNeighbour = top.isBeside && exact.object && exact.panel == top.panel;
        const Hit& met = isNeighbour ? exact : top;
        if (point) *point = met.point;
        // The first camera with a hit ends the search; those drawn before it aren't asked.
        return met.object;
    }
    return nullptr;
}

// ---- Listeners, guests

Listener* Listener::Of(SceneObject* object) { return object ? object->GetOrAdd<Listener>() : nullptr; }

void ClickGuests::Add(SceneObject* object, Callback<void(SceneObject*)> guest) {
    if (object) object->GetOrAdd<ClickGuests>()->m_guests.push_back(std::move(guest));
}
void ClickGuests::Remove(SceneObject* object, const Callback<void(SceneObject*)>& guest) {
    if (auto* guests = object ? object->Get<ClickGuests>() : nullptr) std::erase(guests->m_guests, guest);
}
void ClickGuests::OnClick() {
    const Ref<SceneObject> self(&Object());
    // Runs over a copy, as a guest may add or remove guests or destroy this component. After the
    // object is gone the remaining guests get null.
    for (const auto& guest : std::vector(m_guests)) Guard("click guest", [&] { guest(self); });
}

// ---- Dragging things

void DragItem::StartDragging() {
    DragItem* dragged = this;
    if (clones) {
        SceneObject* copy = Object().Clone(Object().Parent());
        copy->SetLocalPosition(Object().LocalPosition());
        dragged = copy->Get<DragItem>();
    }
    // The original keeps receiving the finger's notices and hands them on through this; the copy
    // gets only the OnDragDrop calls.
    m_dragged = dragged;
    SceneObject* above = root;
    if (!above) {
        // Out of the list that clips it.
        for (SceneObject* at = &Object(); at; at = at->Parent()) {
            const DrawPanel* panel = at->Get<DrawPanel>();
            // The first panel that doesn't clip is kept, though the walk goes on to the top. If
            // there is none, the parent stays as it is.
            if (panel && !panel->IsClipped() && !above) above = at;
        }
    }
    if (above) dragged->Object().SetParent(above, true);
    // Over the window's lists, too.
    if (dragged != this) dragged->Object().GetOrAdd<DrawPanel>()->SetDepth(INT32_MAX);
    // What lies under the finger is asked for at its release.
    for (BoxCollider* collider : dragged->Object().AllBelow<BoxCollider>()) collider->SetEnabled(false);
    dragged->OnDragDropStart();
}

void DragItem::OnDrag(Vector2 delta) {
    if (m_dragged) m_dragged->OnDragDropMove(delta);
}
void DragItem::OnDragDropMove(Vector2 delta) {
    Object().SetLocalPosition(Object().LocalPosition() + Vector3{delta.x, delta.y, 0});
}

void DragItem::OnDragEnd() {
    // Emptied first, so a second end finds nothing to drop.
    const Ref<DragItem> dragged = std::exchange(m_dragged, nullptr);
    if (!dragged) return;
    // An object that was moved itself can be touched again; a copy stays untouchable until it is
    // destroyed. The surface passed on was found before this, so it isn't the object just switched
    // on.
    for (BoxCollider* collider : dragged->Object().AllBelow<BoxCollider>()) collider->SetEnabled(dragged == this);
    // With a window that has closed under the finger it falls nowhere.
    if (dragged->Object().IsActive()) dragged->OnDragDropRelease(Pointer::Under());
    // The release may already have destroyed the copy, hence the second check.
    if (dragged && dragged != this) dragged->Object().Destroy();
}
void DragItem::OnDragDropRelease(SceneObject* /*surface*/) {}

void SpinByDrag::OnDrag(Vector2 delta) {
    SceneObject* turned = target ? target.Get() : &Object();
    // Only sideways movement turns it: a delta.x of 10 at speed 1 gives an angle of -5.
    turned->SetLocalRotation(Quaternion::AngleAxis(-0.5f * delta.x * speed, {0, 1, 0}) * turned->LocalRotation());
}

/*
 * Scrolls a clipped panel by moving its object one way and its clip offset the other, so that the
 * window stays in place while the content slides beneath it. Each axis is reckoned as a pair of
 * ranges, view and content, in the panel's space, and scrolling goes through MoveBy, also when
 * SpringPosition pulls. A drag gathers speed; its end hands over to a CenterOnChild, to a spring
 * back into bounds or to a glide, in this order. A press ends both glide and spring.
 */
#include "platform/widgets/scroll_view.h"

#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/motion.h"

SCRIPT(ScrollView, (movement, horizontalBar, verticalBar), ())
SCRIPT(DragScroll, (view), ())
SCRIPT(SpringPosition, (target, strength), ())
SCRIPT(CenterOnChild, (strength), ())

DrawPanel& ScrollView::Panel() const { return Need(Object().Get<DrawPanel>()); }

namespace {
// A widget with a width stands for all that lies below it. Only where there is none does the
// search go on into the children, leaving out those switched off.
void AddOwnSizes(Bounds& bounds, const SceneObject& object, const Matrix4& toView) {
    const Widget* widget = object.Get<Widget>();
    if (widget && widget->Width() > 0) {
        const Vector4 edges = widget->Edges();
        const Matrix4 matrix = toView * object.World();
        bounds.Add(matrix.Point({edges.x, edges.y, 0}));
        bounds.Add(matrix.Point({edges.z, edges.w, 0}));
        return;
    }
    for (const SceneObject* child : object.Children()) {
        if (child->IsActiveSelf()) AddOwnSizes(bounds, *child, toView);
    }
}

// It begins with the things themselves, so that a dot at a cell's corner or the frame of a chosen one moves no list,
// and ends with all that they show, such as a name below.
void AddContent(Bounds& bounds, const SceneObject& object, const SceneObject& view) {
    Bounds content;
    AddOwnSizes(content, object, view.World().Inverse());
    // An object without any sized widget adds nothing, whatever WidgetBounds would say of it.
    if (content.empty) return;
    const Bounds all = WidgetBounds(object, view);
    // Only the right and the lower edge may grow. The left and upper ones, where a list starts,
    // stay with the things themselves.
    content.max.x = std::max(content.max.x, all.max.x);
    content.min.y = std::min(content.min.y, all.min.y);
    bounds.Add(content);
}
}  // namespace

Bounds ScrollView::ContentBounds() const {
    Bounds bounds;
    for (const SceneObject* child : Object().Children()) {
        if (child->IsActiveSelf()) AddContent(bounds, *child, Object());
    }
    return bounds;
}

namespace {
struct Range {
    float viewLow, viewHigh, low, high;  // of the view and of the content
};
Range RangeX(const DrawPanel& panel, const Bounds& content) {
    // Clip centre plus clip offset is the middle of the view in panel space: with a centre of 0,
    // an offset of 100 and a width of 400 the view reaches from -100 to 300.
    const float middle = panel.ClipCenter().x + panel.ClipOffset().x, half = panel.ClipSize().x * 0.5f;
    return {middle - half, middle + half, content.min.x, content.max.x};
}
Range RangeY(const DrawPanel& panel, const Bounds& content) {
    const float middle = panel.ClipCenter().y + panel.ClipOffset().y, half = panel.ClipSize().y * 0.5f;
    return {middle - half, middle + half, content.min.y, content.max.y};
}
constexpr float kSlack = 0.01f;
// The slack keeps a rounding error from making content that just fits scrollable.
bool Fits(const Range& range) { return range.high - range.low <= range.viewHigh - range.viewLow + kSlack; }
}  // namespace

bool ScrollView::HasMoreX() const { return CanMoveX() && !Fits(RangeX(Panel(), ContentBounds())); }
bool ScrollView::HasMoreY() const { return CanMoveY() && !Fits(RangeY(Panel(), ContentBounds())); }

Vector2 ScrollView::Overshoot() const {
    const Bounds content = ContentBounds();
    if (content.empty) return {};
    Vector2 way;
    const Range x = RangeX(Panel(), content), y = RangeY(Panel(), content);
    // The start is at the left and at the top; content that has room enough stays there.
    if (Fits(x) || x.low > x.viewLow)
        way.x = x.viewLow - x.low;
    else if (x.high < x.viewHigh)
        way.x = x.viewHigh - x.high;
    // Up is positive, so here the start is the high end and the tests change places. With a view
    // from -400 to 0 and content from -900 to -50, the top hangs 50 too low and way.y is 50.
    if (Fits(y) || y.high < y.viewHigh)
        way.y = y.viewHigh - y.high;
    else if (y.low > y.viewLow)
        way.y = y.viewLow - y.low;
    // A fixed axis reports 0, or KeepInBounds would try to mend what MoveBy isn't meant to move.
    return {CanMoveX() ? way.x : 0, CanMoveY() ? way.y : 0};
}

void ScrollView::MoveBy(Vector2 distance) {
    if (distance == Vector2{}) return;
    // Both steps belong together: moving only one of them would shift the window itself. When the
    // object goes up by 30, the offset falls by 30, and what lay 30 below the view comes into it.
    Object().SetLocalPosition(Object().LocalPosition() + Vector3{distance.x, distance.y, 0});
    DrawPanel& panel = Panel();
    panel.SetClipOffset(panel.ClipOffset() - distance);
    UpdateBars();
}

void ScrollView::SetHeight(float height) {
    const Vector2 middle = Panel().ClipCenter(), size = Panel().ClipSize();
    // The centre shifts by half the difference, which holds the upper edge: going from 400 to 300
    // around 0, the centre becomes 50 and the top stays at 200.
    Panel().SetClip({middle.x, middle.y + (size.y - height) / 2}, {size.x, height});
}

void ScrollView::ResetPosition() {
    // Glide and spring end first, as either would pull the content away from the start again in
    // the next frames.
    m_isGliding = false;
    m_speed = {};
    if (auto* spring = Object().Get<SpringPosition>()) spring->SetEnabled(false);
    SetDragAmount(0, 0);
}

void ScrollView::GoToEnd() {
    OnPress(true);  // it stands
    SetDragAmount(1, 1);
}

float ScrollView::Below() const {
    const Bounds content = ContentBounds();
    if (content.empty) return 0;
    const Range y = RangeY(Panel(), content);
    return std::max(y.viewLow - y.low, 0.0f);
}

void ScrollView::Reveal(const SceneObject& object) {
    Bounds bounds;
    AddContent(bounds, object, Object());
    if (bounds.empty) return;
    const auto way = [](const Range& range, bool startsHigh) {
        const float toLow = range.viewLow - range.low, toHigh = range.viewHigh - range.high;
        // Low edge not below the view and high edge not above it: the thing is wholly visible and
        // nothing moves.
        if (toLow <= 0 && toHigh >= 0) return 0.0f;
        // What is larger than the view shows its start.
        if (range.high - range.low > range.viewHigh - range.viewLow) return startsHigh ? toHigh : toLow;
        // With a view from 0 to 100 and a thing from 80 to 130, toLow is -80 and toHigh is -30. It
        // moves by -30 and ends at the view's edge.
        return toLow > 0 ? toLow : toHigh;
    };
    OnPress(true);
    MoveBy({CanMoveX() ? way(RangeX(Panel(), bounds), false) : 0, CanMoveY() ? way(RangeY(Panel(), bounds), true) : 0});
    // Showing a thing at its start may pull the content past its own end, which is taken back
    // here.
    KeepInBounds(true);
}

void ScrollView::SetDragAmount(float x, float y, bool updateBars) {
    const Bounds content = ContentBounds();
    if (content.empty) return;
    const Range across = RangeX(Panel(), content), up = RangeY(Panel(), content);
    const float spareX = std::max(0.0f, across.high - across.low - (across.viewHigh - across.viewLow));
    const float spareY = std::max(0.0f, up.high - up.low - (up.viewHigh - up.viewLow));
    // The first part brings the start into line, the second goes on from there by a share of what
    // doesn't fit. Content 1000 high in a view of 400 has 600 to spare, so y = 0.5 puts its top
    // 300 above the view's.
    MoveBy({CanMoveX() ? across.viewLow - across.low - spareX * Clamp01(x) : 0,
            CanMoveY() ? up.viewHigh - up.high + spareY * Clamp01(y) : 0});
    if (updateBars) UpdateBars();
}

void ScrollView::UpdateBars() {
    // ContentBounds walks through the content anew, and MoveBy comes here at each step, so a view
    // without bars leaves at once.
    if (!horizontalBar && !verticalBar) return;
    const Bounds content = ContentBounds();
    if (content.empty) return;
    const auto amount = [](float done, float spare) { return spare > kSlack ? Clamp01(done / spare) : 0; };
    const Range x = RangeX(Panel(), content), y = RangeY(Panel(), content);
    // Set quietly, so that a listener on the bar's onChange doesn't scroll the view in turn.
    if (horizontalBar) horizontalBar->SetQuietly(amount(x.viewLow - x.low, x.high - x.low - x.viewHigh + x.viewLow));
    // A vertical bar has its 1 at the top, so the start of the list is 1 and its end 0. Content
    // that fits gives 1 too.
    if (verticalBar) verticalBar->SetQuietly(1 - amount(y.high - y.viewHigh, y.high - y.low - y.viewHigh + y.viewLow));
}

bool ScrollView::KeepInBounds(bool atOnce) {
    const Vector2 way = Overshoot();
    // Less than half a unit counts as being in bounds, so tiny remainders start no spring.
    if (way.Length() < 0.5f) return false;
    if (atOnce) {
        // A spring still running would go on to its old target after this jump.
        if (auto* spring = Object().Get<SpringPosition>()) spring->SetEnabled(false);
        MoveBy(way);
    } else {
        SpringPosition::Begin(&Object(), Object().LocalPosition() + Vector3{way.x, way.y, 0}, 10);
    }
    return true;
}

// ---- Under the finger

void ScrollView::OnPress(bool pressed) {
    // Only the press matters, and it holds the list where it is. GoToEnd, Reveal and OnWheel call
    // this for the same effect before they move it.
    if (!pressed) return;
    m_isGliding = false;
    m_speed = {};
    if (auto* spring = Object().Get<SpringPosition>()) spring->SetEnabled(false);
}

void ScrollView::OnDragStart() {
    m_isDragging = true;
    onDragStarted();
}

void ScrollView::OnDrag(Vector2 delta) {
    if (!CanMoveX()) delta.x = 0;
    if (!CanMoveY()) delta.y = 0;
    // Overshoot points back into the bounds, so a product below zero means that the finger pulls
    // further out. Dragging back goes at full speed.
    const Vector2 over = Overshoot();
    // It gives way slowly beyond its ends.
    if (over.x * delta.x < 0) delta.x *= 0.4f;
    if (over.y * delta.y < 0) delta.y *= 0.4f;
    MoveBy(delta);
    constexpr float kFrame = 1.0f / 30;
    // Half of the old speed and half of the new, with drags taken as 1/30 s apart: 10 units each
    // time give 150 a second at first and come close to 300.
    m_speed = m_speed * 0.5f + delta * (0.5f / kFrame);
}

void ScrollView::OnDragEnd() {
    // The listener may destroy this view or switch it off, so both are asked before its members
    // are used again.
    const Ref<ScrollView> self(this);
    m_isDragging = false;
    onDragFinished();
    if (!self || !IsActive()) return;
    // A CenterOnChild that is switched on decides alone where the list comes to rest, without
    // spring into bounds or glide.
    if (auto* center = Object().GetBelow<CenterOnChild>(); center && center->IsEnabled()) return center->Recenter();
    if (KeepInBounds(false)) return;
    m_isGliding = true;
    Motion::Run(*this, [](Component& owner, float seconds) { return static_cast<ScrollView&>(owner).Glide(seconds); });
}

void ScrollView::OnWheel(float steps) {
    constexpr float kStep = 96;  // a row
    OnPress(true);
    // Positive steps lead to the start, which means down for a vertical list and right for a
    // horizontal one. With Both the wheel moves it vertically.
    MoveBy(CanMoveY() ? Vector2{0, -steps * kStep} : Vector2{steps * kStep, 0});
    KeepInBounds(true);
}

bool ScrollView::Glide(float seconds) {
    if (!m_isGliding) return false;
    MoveBy(m_speed * seconds);
    // The decay depends on time and not on the number of frames. From 1000 units a second it takes
    // about 1.15 s to fall to 10, over a way of about 250.
    m_speed = m_speed * std::exp(-4 * seconds);
    const bool hasLeft = KeepInBounds(false);
    if (!hasLeft && m_speed.Length() > 10) return true;
    m_isGliding = false;
    // If the glide ran past an end, KeepInBounds has begun a spring, and that calls onStopped when
    // it arrives. Calling it here as well would tell of one stop twice.
    if (!hasLeft) onStopped();
    return false;
}

void ScrollView::Disabled() { m_isDragging = m_isGliding = false; }

// ---- Springs

SpringPosition* SpringPosition::Begin(SceneObject* object, const Vector3& target, float strength) {
    // An object has one spring: beginning again gives the present one a new goal, and its
    // onFinished stays.
    auto* spring = Need(object).GetOrAdd<SpringPosition>();
    spring->target = target;
    spring->strength = strength;
    spring->SetEnabled(true);
    return spring;
}

void SpringPosition::Frame() {
    const Vector3 place = Object().LocalPosition();
    // Covers the same share of the way in the same time at any frame rate: at strength 8 and 1/60
    // s about an eighth of what is left.
    Vector3 next = Lerp(place, target, 1 - std::exp(-strength * Clock::Delta()));
    const bool isThere = Distance(next, target) < 0.5f;
    // Such steps only come nearer and nearer, so the last half unit is jumped.
    if (isThere) next = target;
    // A scroll view has to go through MoveBy, or its clip offset would fall behind its place.
    if (auto* view = Object().Get<ScrollView>()) {
        view->MoveBy({next.x - place.x, next.y - place.y});
    } else {
        Object().SetLocalPosition(next);
    }
    if (!isThere) return;
    // Switched off before the callback, so that a new Begin from within onFinished stays in force.
    SetEnabled(false);
    const Ref<SpringPosition> self(this);
    onFinished();
    if (!self) return;
    if (auto* view = Object().Get<ScrollView>()) view->onStopped();
}

void CenterOnChild::Recenter() {
    const auto* view = Object().GetAbove<ScrollView>();
    if (!view) return;
    const DrawPanel& panel = view->Panel();
    const Vector2 middle = panel.ClipCenter() + panel.ClipOffset();
    const Matrix4 toPanel = panel.Object().World().Inverse();
    SceneObject* nearest = nullptr;
    float least = 0;
    for (SceneObject* child : Object().Children()) {
        if (!child->IsActiveSelf()) continue;
        const Vector3 place = toPanel.Point(child->Position());
        const float way = Vector2{place.x - middle.x, place.y - middle.y}.Length();
        // Of two cards equally near, the earlier child wins.
        if (!nearest || way < least) nearest = child, least = way;
    }
    if (nearest) CenterOn(nearest);
}

void CenterOnChild::CenterOn(SceneObject* child) {
    auto* view = Object().GetAbove<ScrollView>();
    if (!view || !child) return;
    const DrawPanel& panel = view->Panel();
    const Vector2 middle = panel.ClipCenter() + panel.ClipOffset();
    const Vector3 place = panel.Object().World().Inverse().Point(child->Position());
    const Vector3 from = view->Object().LocalPosition();
    // The object moves by what the card lacks to the middle: with the middle at 200 and the card
    // at 500 it goes 300 to the left. Bounds aren't asked, so the first and the last card can
    // reach the middle too.
    SpringPosition::Begin(&view->Object(),
                          {from.x + (view->CanMoveX() ? middle.x - place.x : 0),
                           from.y + (view->CanMoveY() ? middle.y - place.y : 0), from.z},
                          strength);
    m_centered = child;
    onCentered(child);
}

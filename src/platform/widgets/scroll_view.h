#pragma once
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/touch.h"

class Slider;

// Moves the clipped panel of its object by drags. Scrolling by d moves the object by d and the clip offset by -d.
class ScrollView : public Touchable {
public:
    enum class Movement : int32_t { Horizontal, Vertical, Both };

    // One slot each: setting replaces.
    Callback<void()> onDragStarted, onDragFinished, onStopped;

    void SetHeight(float height);                                  // from the upper edge on
    void ResetPosition();                                          // back to the start
    void SetDragAmount(float x, float y, bool updateBars = true);  // 0 = start, 1 = end; axes that cannot scroll stay
    void MoveBy(Vector2 distance);
    bool KeepInBounds(bool atOnce);  // true when it had left them
    void GoToEnd();
    float Below() const;                     // how much of the content lies below the view; 0 = the reader sees the end
    void Reveal(const SceneObject& object);  // the shortest way until it is wholly in view
    void UpdateBars();
    bool IsDragging() const { return m_isDragging; }
    bool CanMoveX() const { return movement != Movement::Vertical; }
    bool CanMoveY() const { return movement != Movement::Horizontal; }
    bool HasMoreX() const;  // than fits into it
    bool HasMoreY() const;
    DrawPanel& Panel() const;
    Bounds ContentBounds() const;  // in the panel's space

    void OnPress(bool pressed) override;
    void OnDragStart() override;
    void OnDrag(Vector2 delta) override;
    void OnDragEnd() override;
    bool TakesDrags() const override { return true; }
    void OnWheel(float steps);  // away from the player: back to the start
    void Disabled() override;

    Movement movement = Movement::Vertical;
    Ref<Slider> horizontalBar, verticalBar;

private:
    bool Glide(float seconds);
    Vector2 Overshoot() const;  // how far it must move to stand in its bounds again
    Vector2 m_speed;
    bool m_isDragging = false, m_isGliding = false;
};
template <>
struct EnumNames<ScrollView::Movement> {
    using T = ScrollView::Movement;
    static constexpr std::pair<const char*, T> names[] = {
        {"Horizontal", T::Horizontal}, {"Vertical", T::Vertical}, {"Both", T::Both}};
};

// Passes the drags on its object on to a scroll view that does not lie above it.
class DragScroll : public Touchable {
public:
    Ref<ScrollView> view;

    void OnPress(bool pressed) override {
        if (view) view->OnPress(pressed);
    }
    void OnDragStart() override {
        if (view) view->OnDragStart();
    }
    void OnDrag(Vector2 delta) override {
        if (view) view->OnDrag(delta);
    }
    void OnDragEnd() override {
        if (view) view->OnDragEnd();
    }
    bool TakesDrags() const override { return view.Get() != nullptr; }
};

// Pulls its object to a place and switches itself off there. On a scroll view it scrolls.
class SpringPosition : public Component {
public:
    static SpringPosition* Begin(SceneObject* object, const Vector3& target, float strength = 8);

    void Frame() override;

    Vector3 target;
    float strength = 8;
    Callback<void()> onFinished;
};

// On the parent of a scroll view's cards: after a drag the nearest card comes to the middle.
class CenterOnChild : public Component {
public:
    void CenterOn(SceneObject* child);
    void Recenter();  // on the nearest
    SceneObject* Centered() const { return m_centered; }

    float strength = 8;
    Callback<void(SceneObject*)> onCentered;  // as soon as it is chosen

private:
    Ref<SceneObject> m_centered;
};

#pragma once
#include "platform/objects/scene_object.h"

// Where touches meet an object. Without an enabled collider they pass through.
class BoxCollider : public Component {
public:
    Vector3 Center() const;
    Vector3 Size() const;
    void SetBox(const Vector3& center, const Vector3& size);

    void Enabled() override;
    void Disabled() override;

    bool followsWidget = true;  // takes the place and size of the widget on its object, if there is one
    Vector3 center, size{100, 100, 0};
    float least = 0;  // touches beside a smaller box count too, unless they meet something else
};

// What reacts to touches on its object. On release: press(false), the widget's own reaction, what the layout bound, the
// code's listener, guests.
class Touchable : public Component {
public:
    virtual void OnPress(bool /*pressed*/) {}
    virtual void OnClick() {}        // released on the same object and not dragged away
    virtual void OnBarredClick() {}  // in place of it, while BarsTouches
    virtual void OnDragStart() {}
    virtual void OnDrag(Vector2 /*delta*/) {}  // UI units of this one event, y up
    virtual void OnDragEnd() {}
    virtual void OnDragOut() {}  // the finger left the object
    virtual void OnHover(bool /*over*/) {}
    virtual void OnSelect(bool /*selected*/) {}         // the last object touched is the selected one
    virtual bool TakesDrags() const { return false; }   // else they go to the scroll view around the object
    virtual bool BarsTouches() const { return false; }  // no press and no click for anybody on its object
    virtual int32_t TouchOrder() const { return 0; }    // toggles flip first, listeners come last
};

// What an object stands for just now, as a number: the thing in a list's row, the next step of a button. Once that has
// changed in view, nothing on it or below it hears a click for a moment, so that a press never acts on what has just
// come under the finger. The rows of lists with ids have it by themselves.
//     Meaning::Set(m_button->Object(), next->id);
class Meaning : public Component {
public:
    static void Set(SceneObject& object, int64_t what);
    static bool IsNew(const SceneObject& object, double touched);  // to a finger that came down at that time

    void Enabled() override;

private:
    std::optional<int64_t> m_what;
    int64_t m_shownIn = 0;  // the frame
    double m_changed = -1;
};

// One code slot for each notice of an object: setting it replaces the last, and leaves layout and guests alone.
//     Listener::Of(row)->onClick = Callback(this, &UIArena::OnRow);   void UIArena::OnRow(SceneObject* row)
class Listener : public Touchable {
public:
    static Listener* Of(SceneObject* object);  // made where there is none

    Callback<void(SceneObject*)> onClick, onDragStart, onDragEnd, onDragOut;
    Callback<void(SceneObject*, bool)> onPress, onHover;
    Callback<void(SceneObject*, Vector2)> onDrag;

    void OnPress(bool pressed) override { onPress(&Object(), pressed); }
    void OnClick() override { onClick(&Object()); }
    void OnDragStart() override { onDragStart(&Object()); }
    void OnDrag(Vector2 delta) override { onDrag(&Object(), delta); }
    void OnDragEnd() override { onDragEnd(&Object()); }
    void OnDragOut() override { onDragOut(&Object()); }
    void OnHover(bool over) override { onHover(&Object(), over); }
    bool TakesDrags() const override { return static_cast<bool>(onDrag); }
    int32_t TouchOrder() const override { return 10; }
};

// Hears clicks on an object without touching anybody's handler.
class ClickGuests : public Touchable {
public:
    static void Add(SceneObject* object, Callback<void(SceneObject*)> guest);
    static void Remove(SceneObject* object, const Callback<void(SceneObject*)>& guest);

    void OnClick() override;
    int32_t TouchOrder() const override { return 20; }

private:
    std::vector<Callback<void(SceneObject*)>> m_guests;
};

// An object that can be dragged onto another: a copy follows the finger.
class DragItem : public Touchable {
public:
    bool clones = true;     // else the object itself moves
    Ref<SceneObject> root;  // where the dragged one travels; none = the nearest draw panel

    void OnDragStart() override { StartDragging(); }
    void OnDrag(Vector2 delta) override;
    void OnDragEnd() override;
    bool TakesDrags() const override { return true; }

protected:
    virtual void StartDragging();
    // These run on the dragged one, which is the copy when there is one.
    virtual void OnDragDropStart() {}
    virtual void OnDragDropMove(Vector2 delta);
    virtual void OnDragDropRelease(SceneObject* surface);  // what lies under the finger, or null; ends the copy

private:
    Ref<DragItem> m_dragged;
};

// Turns its target about the upright axis while it is dragged across.
class SpinByDrag : public Touchable {
public:
    Ref<SceneObject> target;  // none = its own object
    float speed = 1;

    void OnDrag(Vector2 delta) override;
    bool TakesDrags() const override { return true; }
};

// On a camera: its picture takes touches. Of several cameras the one drawn last is asked first.
class PointerCamera : public Component {};

// Brings touches to the objects under them.
class Pointer {
public:
    // One finger (0 to 9; the mouse is 0) at a position in pixels from the lower left. Called by the window for every
    // change, and by tests.
    static void Touch(int32_t finger, Vector2 pixels, bool isDown);
    static void Hover(Vector2 pixels);   // a mouse without a pressed button
    static void Cancel(int32_t finger);  // a release without a click

    static SceneObject* Under();     // the object under the latest touch, or null
    static SceneObject* Selected();  // the object touched last
    static void Select(SceneObject* object);
    static Vector3 LastHit();   // where the latest touch met a collider, in the world
    static Vector2 Position();  // of the latest touch, in pixels
    static bool IsTouching();
    static bool IsMeant(int32_t finger);                               // not as the second tap of two
    static bool HasJustTouched();                                      // the first finger came down in this frame
    static SceneObject* Find(Vector2 pixels, Vector3* hit = nullptr);  // the topmost collider there, or null

    // Hears of every click, with the object or null. One added during a click hears only later ones.
    static void AddClickHook(Callback<void(SceneObject*)> hook);
    static void RemoveClickHook(const Callback<void(SceneObject*)>& hook);
};

#pragma once
#include "platform/base/math.h"
#include "platform/objects/component.h"

struct FrameHook;

// A frame holds one fixed step or two, so what they move would jerk. This object is drawn between its places in the
// last two steps; the game only ever sees where it stands. What was moved since, or far at once, is drawn where it
// stands.
class SmoothMove : public Component {
public:
    void Enabled() override;
    void Disabled() override;

private:
    friend class DrawnPlaces;
    struct Place {
        Vector3 position;
        Quaternion rotation;
    };
    Place Now() const;
    void Take(const Place& place) const;
    static void BeforeStep();
    static void AfterStep();
    static const FrameHook kBefore, kAfter;

    Place m_before, m_after;
};

// While one of these exists, everything stands where it is drawn. Whoever follows it is told: Component::Drawing.
class DrawnPlaces {
public:
    DrawnPlaces();
    DrawnPlaces(const DrawnPlaces&) = delete;
    ~DrawnPlaces();
};

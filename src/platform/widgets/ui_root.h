#pragma once
#include "platform/widgets/widget.h"

// Scales the interface: 1920 × 1080 units always fit the screen. A wider one is 1080 high, a narrower one 1920 wide.
class UiRoot : public Component {
public:
    static constexpr float kWidth = 1920, kHeight = 1080;
    static Vector2 Size();  // of the screen, in units
    static float UnitsPerPixel();

    // Makes "UI Root" with its cameras and anchors, or gives the one that is there.
    static SceneObject* Make();

    void Created() override { Fit(); }
    void Frame() override { Fit(); }
    void Fit();
};

// Makes the widget on its object as wide as the screen, or as high, and puts it there. A picture that does both covers
// the screen and never becomes slimmer than it was.
class SpansScreen : public Component {
public:
    bool width = true, height = false;

    void Created() override;
    void Enabled() override { Fit(); }
    void Frame() override { Fit(); }

private:
    void Fit();
    float m_shape = 1;  // width for each unit of height
};

// Keeps its object at a corner, an edge or the middle of the screen.
class Anchor : public Component {
public:
    Pivot side = Pivot::Center;

    void Created() override { Fit(); }
    void Frame() override { Fit(); }
    void Fit();
};

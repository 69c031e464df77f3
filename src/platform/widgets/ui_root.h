#pragma once
#include "platform/widgets/widget.h"

// Scales the interface: so many units are as high as the screen, whatever its size.
class UiRoot : public Component {
public:
    static constexpr float kHeight = 1080;

    // Makes "UI Root" with its cameras and anchors, or gives the one that is there.
    static SceneObject* Make();

    void Created() override { Fit(); }
    void Frame() override { Fit(); }
    void Fit();

    float height = kHeight;
};

// Keeps its object at a corner, an edge or the middle of the screen.
class Anchor : public Component {
public:
    Pivot side = Pivot::Center;

    void Created() override { Fit(); }
    void Frame() override { Fit(); }
    void Fit();
};

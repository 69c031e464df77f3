#pragma once
#include "platform/draw/graphics.h"
#include "platform/world/camera.h"

class DrawPanel;

// Draws what a camera sees of the world: sky, solid things, shadows, blended things.
class WorldPainter {
public:
    enum class Layer : uint8_t { BelowInterface, AboveInterface };
    // Looks for what the camera sees; then Draw puts it into the picture.
    static void Begin(const Camera& camera);
    static bool UsesDepth();  // whether it sees anything: then widgets may lie behind that
    // Effects in the interface lie directly above the widgets of their panel; without one, all that are left are drawn.
    static bool HasEffects(const DrawPanel& panel);
    static void Draw(const Camera& camera, Layer layer, FrameCost& cost, const DrawPanel* panel = nullptr);
};

#pragma once
#include <memory>
#include <string>

#include "platform/draw/graphics.h"

class Texture;

// The finished picture of the scene as it stands, as large as Screen says.
namespace Picture {
// Draws a frame: every camera in its order. Does nothing on a machine that can't draw.
void Draw();
const FrameCost& LastCost();
// Draws, and gives what a player would see; none on a machine that can't draw. Needs no window.
// A cut-out keeps clear what nothing was drawn on.
std::shared_ptr<Texture> Take(bool isCutOut = false);
bool Save(const std::string& file, bool isCutOut = false);  // as PNG; a failure is logged
// Without a window: draws only what is taken, not each frame.
void SkipFrames();
// Smooths the world's edges with so many samples a pixel; 1 = not at all, 0 = as the machine can.
void SetSamples(int32_t samples);
}  // namespace Picture

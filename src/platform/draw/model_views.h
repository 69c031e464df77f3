#pragma once
#include "platform/draw/graphics.h"

// Draws what stands in windows, each stage into the picture that its widget shows.
namespace ModelViews {
void Draw(int32_t samples, FrameCost& cost);
}

#pragma once
#include <string>

// Draws a picture of the main atlas soon, in a frame of its own, so that the window that shows it first doesn't wait.
void PrepareSprite(std::string name);
// Likewise reads a layout, and keeps it.
void PrepareLayout(std::string name);

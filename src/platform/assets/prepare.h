#pragma once
#include <functional>
#include <string>

// Draws a picture of the main atlas soon, in a frame of its own, so that the window that shows it first doesn't wait.
void PrepareSprite(std::string name);
// Likewise reads a layout, keeps it, and goes on with the pictures that it names.
void PrepareLayout(std::string name);

// Anything else of that kind. False: it had been done before, and the next takes the frame.
void Prepare(std::function<bool()> work);

#pragma once
#include <cstdint>
#include <string>

// The window on a desktop: it shows what the drawing room draws, and tells Input what the player does. Everything works
// without one.
namespace Window {
// False, and a log line, where there is no display or it can't show the client; then nothing else here does anything.
bool Open(const std::string& title, int32_t width, int32_t height);
void Close();
bool IsOpen();
// Waits until the next frame is due, so many in a second, and gives the time since the last one. Paces the loop:
//     Loop::Get().Run(Window::NextFrame);
float NextFrame();
void SetFrameRate(int32_t framesPerSecond);
// Brings the finished picture to the screen; the drawing room calls it with the frame buffer that holds it.
void Show(uint32_t frameBuffer, int32_t width, int32_t height);
}  // namespace Window

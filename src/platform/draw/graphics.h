#pragma once
#include <GLES3/gl3.h>

#include <cstdint>
#include <string>

// The graphics interface, OpenGL ES 3: in the window's context, or without any window, where Mesa draws in memory.
namespace Graphics {
// Makes the context without a window, when there is none yet. False when the machine offers none; told once.
bool Open();
bool IsOpen();
// The window's own context is current; or gone, and nothing can be drawn any more.
void Adopt();
void Leave();

// Compiles and links; what a program gets wrong stops its tests, not the client.
GLuint MakeProgram(const char* name, const std::string& vertexCode, const std::string& fragmentCode);
}  // namespace Graphics

// What the last frame cost.
struct FrameCost {
    int32_t calls = 0;           // draw calls
    int32_t interfaceCalls = 0;  // those of them for widgets
    int32_t triangles = 0;
};

/*
 * Keeps track of whether there is an OpenGL ES context to draw in, and builds shader programs for
 * it. Open makes a context without a window on its first call, unless Adopt has already announced
 * the window's. The single state moves from Closed to Open or Failed, and Open never tries again
 * after a failure or after Leave. MakeProgram needs a current context, so one of the two ways has
 * to come first.
 */
#include "platform/draw/graphics.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

namespace {

enum class State : uint8_t { Closed, Open, Failed };
State g_state = State::Closed;

// Returns an empty string on success, otherwise the step that failed.
std::string OpenWithoutWindow() {
    const auto display =
        reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
    EGLDisplay screen = display ? display(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr) : EGL_NO_DISPLAY;
    if (screen == EGL_NO_DISPLAY || !eglInitialize(screen, nullptr, nullptr)) return "no display in memory";
    if (!eglBindAPI(EGL_OPENGL_ES_API)) return "no OpenGL ES";
    // The surface type has to be named: EGL's default asks for window support, which a display
    // without windows may not have.
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_DONT_CARE, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint count = 0;
    if (!eglChooseConfig(screen, wanted, &config, 1, &count)) return "no configuration";
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    // eglChooseConfig also succeeds when nothing matches; count is 0 then, and the context is made
    // without a configuration.
    EGLContext context = eglCreateContext(screen, count ? config : EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, version);
    if (context == EGL_NO_CONTEXT) return "no OpenGL ES 3";
    if (!eglMakeCurrent(screen, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) return "no drawing without a window";
    return {};
}

GLuint Compile(const char* name, GLenum kind, const std::string& code) {
    // The version must stand on the very first line, so callers pass code without one. Fragment
    // shaders in ES have no default precision for floats.
    const std::string all = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + code;
    const char* text = all.c_str();
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char log[2000] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        PlatformLog(LogKind::Error, Format("shader {0}: {1}", name, log));
    }
    return shader;
}

}  // namespace

bool Graphics::Open() {
    if (g_state == State::Closed) {
        const std::string error = OpenWithoutWindow();
        g_state = error.empty() ? State::Open : State::Failed;
        if (!error.empty()) PlatformLog(LogKind::Error, "nothing can be drawn here: " + error);
    }
    return g_state == State::Open;
}

bool Graphics::IsOpen() { return g_state == State::Open; }
void Graphics::Adopt() { g_state = State::Open; }
// Failed rather than Closed, so that a later Open doesn't make a context without a window.
void Graphics::Leave() { g_state = State::Failed; }

GLuint Graphics::MakeProgram(const char* name, const std::string& vertexCode, const std::string& fragmentCode) {
    const GLuint program = glCreateProgram();
    for (const GLuint shader :
         {Compile(name, GL_VERTEX_SHADER, vertexCode), Compile(name, GL_FRAGMENT_SHADER, fragmentCode)}) {
        glAttachShader(program, shader);
        // Only marks the shader: it lives on as long as the program that it is attached to.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    GLint isGood = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isGood);
    if (!isGood) {
        char log[2000] = "";
        glGetProgramInfoLog(program, sizeof log, nullptr, log);
        PlatformLog(LogKind::Error, Format("shaders {0}: {1}", name, log));
    }
    // The name is returned even when linking failed; the log is the only sign of it.
    return program;
}

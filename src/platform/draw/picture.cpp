/*
 * Draws whole frames into a framebuffer of its own, which is then shown in the window or read back
 * as a texture. The frame hook and Take both end in DrawWith: it fits the target to the screen,
 * draws the model views, then the cameras in their order, and brings the samples down to one. Each
 * camera's part is filled with the world, the widgets and what lies above them. The target, the
 * cost and the ground's opacity are shared by these steps and hold for the latest frame.
 */
#include "platform/draw/picture.h"

#include <SDL_image.h>

#include <filesystem>

#include "platform/assets/sheet.h"
#include "platform/device/window.h"
#include "platform/draw/copies.h"
#include "platform/draw/interface_painter.h"
#include "platform/draw/model_views.h"
#include "platform/draw/world_painter.h"
#include "platform/objects/loop.h"
#include "platform/objects/smooth_move.h"
#include "platform/widgets/ui_root.h"

namespace {

// Where a frame is drawn: with several samples a pixel, then brought down to one.
struct Target {
    GLuint manySamples = 0, finished = 0;
    GLuint buffers[3] = {};
    int32_t width = 0, height = 0, samples = 0;

    // Makes new storage whenever the size or the sample count differs, smaller sizes included,
    // because the finished framebuffer is shown and read at exactly this size.
    void Fit(int32_t newWidth, int32_t newHeight, int32_t newSamples) {
        if (width == newWidth && height == newHeight && samples == newSamples) return;
        width = newWidth, height = newHeight, samples = newSamples;
        if (!finished) {
            glGenFramebuffers(1, &finished);
            glGenFramebuffers(1, &manySamples);
        }
        glDeleteRenderbuffers(3, buffers);
        glGenRenderbuffers(3, buffers);
        const auto attach = [&](GLuint frame, GLenum point, GLuint buffer, GLenum format, GLsizei count) {
            glBindFramebuffer(GL_FRAMEBUFFER, frame);
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, count, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, point, GL_RENDERBUFFER, buffer);
        };
        attach(finished, GL_COLOR_ATTACHMENT0, buffers[0], GL_RGBA8, 0);
        // With one sample the finished framebuffer is drawn into directly and needs the depth
        // itself; with several, depth and the third buffer belong to the other one.
        attach(samples > 1 ? manySamples : finished, GL_DEPTH_ATTACHMENT, buffers[1], GL_DEPTH_COMPONENT24,
               samples > 1 ? samples : 0);
        if (samples > 1) attach(manySamples, GL_COLOR_ATTACHMENT0, buffers[2], GL_RGBA8, samples);
    }
    GLuint Drawn() const { return samples > 1 ? manySamples : finished; }
    // The window and glReadPixels take the finished framebuffer, so this has to run after the last
    // camera.
    void Finish() const {
        if (samples <= 1) return;
        glBindFramebuffer(GL_READ_FRAMEBUFFER, manySamples);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
};
Target g_target;
FrameCost g_cost;
float g_ground = 1;     // how opaque an empty picture is
int32_t g_samples = 0;  // as the machine can
bool g_skipsFrames = false;

bool ClearsColor(const Camera& camera) {
    return camera.clearFlags == ClearFlags::Sky || camera.clearFlags == ClearFlags::Color;
}

// Without things of the world nothing tests depth, and its clear is saved. The background is
// multiplied by the ground's opacity because the frame holds premultiplied colours: a ground of 0
// clears to transparent black whatever the background is.
void Clear(const Camera& camera, bool usesDepth) {
    GLbitfield what = camera.clearFlags == ClearFlags::Nothing || !usesDepth ? 0 : GL_DEPTH_BUFFER_BIT;
    if (ClearsColor(camera)) what |= GL_COLOR_BUFFER_BIT;
    if (!what) return;
    const Color& color = camera.background;
    glClearColor(color.r * g_ground, color.g * g_ground, color.b * g_ground, g_ground);
    // glClear leaves depth alone while its mask is off, and the camera before may have left it
    // off.
    glDepthMask(GL_TRUE);
    glClear(what);
}

// One triangle with the corners (-1, -1), (3, -1) and (-1, 3) covers the whole viewport and needs
// no vertex buffer.
constexpr char kMaskVertexCode[] = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(at, 0.0, 1.0);
}
)";
// The squared distance is 0 in the middle and 2 in the corners. A strength of 1.15 therefore gives
// 1 in the middle, after the clamp, and 0.55 in the corners.
constexpr char kMaskFragmentCode[] = R"(
uniform float strength;
in vec2 at;
out vec4 pixel;
void main() { pixel = vec4(vec3(clamp(strength - 0.3 * dot(at, at), 0.0, 1.0)), 1.0); }
)";
void DrawMask(float strength) {
    static const GLuint program = Graphics::MakeProgram("mask", kMaskVertexCode, kMaskFragmentCode);
    static const GLuint corners = [] {
        GLuint array = 0;
        glGenVertexArrays(1, &array);
        return array;
    }();
    glUseProgram(program);
    glUniform1f(glGetUniformLocation(program, "strength"), strength);
    glBindVertexArray(corners);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Multiplies what is already there by the mask's grey; the mask's alpha is 1, so the frame's
    // alpha stays.
    glBlendFunc(GL_ZERO, GL_SRC_COLOR);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    ++g_cost.calls;
}

void DrawCamera(Camera& camera) {
    const auto pixels = [](float part, int32_t all) {
        return static_cast<GLint>(std::lround(part * static_cast<float>(all)));
    };
    const Rect& part = camera.viewport;
    const GLint x = pixels(part.x, g_target.width), y = pixels(part.y, g_target.height);
    const GLint width = pixels(part.width, g_target.width), height = pixels(part.height, g_target.height);
    // A viewport that rounds to no pixels is skipped before any list is built.
    if (width <= 0 || height <= 0) return;
    glViewport(x, y, width, height);
    glScissor(x, y, width, height);
    // Begin fills the lists that UsesDepth and both Draw calls read, so it must come first. The
    // widgets go between the two layers, and the mask darkens everything before it.
    WorldPainter::Begin(camera);
    Clear(camera, WorldPainter::UsesDepth());
    WorldPainter::Draw(camera, WorldPainter::Layer::BelowInterface, g_cost);
    InterfacePainter::Draw(camera, WorldPainter::UsesDepth(), g_cost);
    WorldPainter::Draw(camera, WorldPainter::Layer::AboveInterface, g_cost);
    if (camera.mask > 0) DrawMask(camera.mask);
}

// Without a graphics card every sample costs the processor's time, which a picture that is kept may take.
int32_t Samples(bool isKept) {
    if (g_samples > 0) return g_samples;
    // Mesa's software renderers have names such as llvmpipe. For them a running frame gets one
    // sample, a kept picture four.
    static const bool isSoftware = [] {
        const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        return name && std::string_view(name).find("pipe") != std::string_view::npos;
    }();
    return isSoftware && !isKept ? 1 : 4;
}

void DrawWith(int32_t samples) {
    const DrawnPlaces places;
    // Density is pixels per interface unit: half a unit per pixel gives 2.
    Sheet::SetDensity(1 / UiRoot::UnitsPerPixel());
    g_cost = {};
    g_target.Fit(Screen::Width(), Screen::Height(), samples);
    glEnable(GL_SCISSOR_TEST);
    // The widgets of the cameras below show these pictures, so they have to be ready first. They
    // also bind other framebuffers and change the scissor, hence the two lines that follow.
    ModelViews::Draw(samples, g_cost);
    glBindFramebuffer(GL_FRAMEBUFFER, g_target.Drawn());
    glScissor(0, 0, g_target.width, g_target.height);
    const std::vector<Camera*> cameras = Camera::InDrawingOrder();
    // A first camera that clears the colour of the whole screen makes this clear needless.
    // Otherwise parts that no camera covers would keep the last frame.
    if (cameras.empty() || !ClearsColor(*cameras[0]) || cameras[0]->viewport != Rect{0, 0, 1, 1}) {
        glClearColor(0, 0, 0, g_ground);
        glDepthMask(GL_TRUE);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    for (Camera* camera : cameras) Guard("drawing a camera", [&] { DrawCamera(*camera); });
    glDisable(GL_SCISSOR_TEST);
    g_target.Finish();
    DropUnusedCopies();
}

void DrawWhenOpen() {
    // A running frame doesn't open the graphics by itself; it waits until something else has done
    // so.
    if (!Graphics::IsOpen() || (g_skipsFrames && !Window::IsOpen())) return;
    Picture::Draw();
    if (Window::IsOpen())
        Window::Show(g_target.finished, g_target.width, g_target.height);
    else
        glFinish();  // frames that nobody takes would pile up
}
const FrameHook kDraw(FrameMoment::Draw, DrawWhenOpen);

}  // namespace

void Picture::SetSamples(int32_t samples) { g_samples = std::clamp(samples, 0, 8); }
void Picture::SkipFrames() { g_skipsFrames = true; }
const FrameCost& Picture::LastCost() { return g_cost; }

void Picture::Draw() {
    if (Graphics::Open()) DrawWith(Samples(false));
}

std::shared_ptr<Texture> Picture::Take(bool isCutOut) {
    if (!Graphics::Open()) return nullptr;
    // Holds for this one frame and is set back right after it, so that running frames keep an
    // opaque ground.
    g_ground = isCutOut ? 0 : 1;
    DrawWith(Samples(true));
    g_ground = 1;
    const int32_t width = g_target.width, height = g_target.height;
    // glReadPixels gives the lowest row first, a Texture starts with the top one, so the rows are
    // copied from the last to the first.
    std::vector<Color32> upsideDown(static_cast<std::size_t>(width) * height), pixels;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, g_target.finished);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
    pixels.reserve(upsideDown.size());
    for (auto row = upsideDown.end(); row != upsideDown.begin();) {
        row -= width;
        pixels.insert(pixels.end(), row, row + width);
    }
    for (Color32& pixel : pixels) {
        if (!isCutOut) pixel.a = 255;
        // Turns premultiplied colours back: a part of 64 at alpha 128 becomes 64 * 255 / 128 =
        // 127. The next line calls it only for alphas from 1 to 254, which keeps the division from
        // meeting zero.
        const auto whole = [&](uint8_t part) { return static_cast<uint8_t>(std::min(part * 255 / pixel.a, 255)); };
        if (pixel.a > 0 && pixel.a < 255) pixel = {whole(pixel.r), whole(pixel.g), whole(pixel.b), pixel.a};
    }
    return std::make_shared<Texture>(width, height, std::move(pixels));
}

bool Picture::Save(const std::string& file, bool isCutOut) {
    const std::shared_ptr<Texture> picture = Take(isCutOut);
    if (!picture) return false;
    std::error_code error;
    // The error is not looked at here: a folder that can't be made shows when the file is written.
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), error);
    // The surface borrows the pixels, so the picture must outlive it.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(picture->pixels.data(), picture->width, picture->height,
                                                              32, picture->width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool isSaved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    if (!isSaved) PlatformLog(LogKind::Error, Format("{0}: the picture can't be saved: {1}", file, IMG_GetError()));
    return isSaved;
}

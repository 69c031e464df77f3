/*
 * Renders the scenes behind the shown model views, each into the texture its widget displays. Draw
 * asks each view for a camera and passes it on to DrawStage, which attaches the texture, clears it
 * and lets WorldPainter collect and draw what that camera sees. WorldPainter holds the lists of
 * one camera at a time, so a view is finished before the next begins. The framebuffers are shared
 * by the views, and a caller has to bind its own again afterwards.
 */
#include "platform/draw/model_views.h"

#include "platform/assets/texture.h"
#include "platform/draw/copies.h"
#include "platform/draw/world_painter.h"
#include "platform/widgets/model_view.h"

namespace {

// Shared by all: as large as the largest of them, which draw in its lower left corner.
struct Frames {
    GLuint drawn = 0, finished = 0, colors = 0, depths = 0;
    int32_t width = 0, height = 0, samples = 0;

    // Sizes only grow: after pictures of 300x200 and 200x400 the buffers measure 300x400 and hold
    // either without new storage. Another sample count makes the storage anew.
    void Fit(int32_t newWidth, int32_t newHeight, int32_t newSamples) {
        if (!drawn) {
            glGenFramebuffers(1, &drawn);
            glGenFramebuffers(1, &finished);
        }
        if (newWidth <= width && newHeight <= height && newSamples == samples) return;
        width = std::max(width, newWidth), height = std::max(height, newHeight), samples = newSamples;
        const auto make = [&](GLuint& buffer, GLenum point, GLenum format) {
            glDeleteRenderbuffers(1, &buffer);
            glGenRenderbuffers(1, &buffer);
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, point, GL_RENDERBUFFER, buffer);
        };
        glBindFramebuffer(GL_FRAMEBUFFER, drawn);
        make(depths, GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24);
        if (samples > 1) make(colors, GL_COLOR_ATTACHMENT0, GL_RGBA8);
    }
};

void DrawStage(const Camera& camera, const std::shared_ptr<Texture>& picture, int32_t samples, FrameCost& cost) {
    static Frames frames;
    const GLint width = picture->width, height = picture->height;
    frames.Fit(width, height, samples);
    const GLuint texture = DrawnCopyOf(picture);
    // Attachments of one framebuffer must agree in their samples, so with several the texture goes
    // to the second framebuffer and receives the blit below.
    glBindFramebuffer(GL_FRAMEBUFFER, samples > 1 ? frames.finished : frames.drawn);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, frames.drawn);
    glViewport(0, 0, width, height);
    // The buffers may be larger than this picture, and glClear heeds the scissor but not the
    // viewport.
    glScissor(0, 0, width, height);
    glClearColor(0, 0, 0, 0);
    glDepthMask(GL_TRUE);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    WorldPainter::Begin(camera);
    WorldPainter::Draw(camera, WorldPainter::Layer::BelowInterface, cost);
    WorldPainter::Draw(camera, WorldPainter::Layer::AboveInterface, cost);
    if (samples <= 1) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frames.drawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frames.finished);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace

void ModelViews::Draw(int32_t samples, FrameCost& cost) {
    // Walks a copy, so a change to the list of shown views during the loop doesn't disturb it.
    for (ModelView* view : std::vector(ModelView::Shown())) {
        Guard("drawing a figure", [&] {
            if (const Camera* camera = view->Prepare()) DrawStage(*camera, view->MainTexture(), samples, cost);
        });
    }
}

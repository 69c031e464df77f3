/*
 * Draws a camera's widgets from the list that BuildUiDrawList makes, four vertices to a quad. Draw
 * uploads the vertices when the list's version has changed, then walks through the panels and
 * stops after each one with effects, so that WorldPainter can put these between its widgets and
 * those of later panels. DrawQuads draws a range of quads batch by batch, with a plain or a full
 * shader. The vertex arrays are kept per camera, while one index buffer serves them all.
 */
#include "platform/draw/interface_painter.h"

#include "platform/draw/copies.h"
#include "platform/draw/world_painter.h"
#include "platform/widgets/draw_list.h"

namespace {

// Built twice: PLAIN for most widgets; the other one also cuts, tints and takes out the colour.
constexpr char kVertexCode[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
uniform mat4 toClip;
uniform mat4 toArea;     // the clip rectangle's space
uniform vec2 uvScale;
uniform vec2 halfScreen; // pixels; 0 = don't move to whole ones
out vec4 paint;
out vec2 at;
#if !PLAIN
out vec2 area;
#endif
void main() {
    gl_Position = toClip * vec4(position, 1.0);
    if (halfScreen.x > 0.0) {
        // Pictures and characters were drawn for whole pixels. The small shift keeps halves from wavering.
        gl_Position.xy = (floor((gl_Position.xy + 1.0) * halfScreen + 0.51) / halfScreen) - 1.0;
    }
    paint = vec4(color.rgb * color.a, color.a);
    at = uv * uvScale;
#if !PLAIN
    area = (toArea * vec4(position, 1.0)).xy;
#endif
}
)";
// The clip rectangle reaches from -1 to 1 in area. With a softness of 0.1 the sharpness is 10, so
// a pixel at 0.95 keeps half of its strength and one at 1 or beyond keeps none. Colours are
// already multiplied by alpha here, so fading scales all four channels.
constexpr char kFragmentCode[] = R"(
uniform sampler2D picture;
uniform vec2 sharpness;  // of the clip rectangle's edges; 0 = no rectangle
uniform float grey;
uniform vec4 tint;
in vec4 paint;
in vec2 at;
#if !PLAIN
in vec2 area;
#endif
out vec4 pixel;
void main() {
    pixel = texture(picture, at) * paint;
#if !PLAIN
    pixel *= tint;
    if (sharpness.x > 0.0) {
        vec2 inside = clamp((1.0 - abs(area)) * sharpness, 0.0, 1.0);
        pixel *= inside.x * inside.y;
    }
    pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114))), grey);
#endif
}
)";

struct Shader {
    explicit Shader(bool isPlain)
        : program(Graphics::MakeProgram("interface", Format("#define PLAIN {0}\n", int{isPlain}) + kVertexCode,
                                        Format("#define PLAIN {0}\n", int{isPlain}) + kFragmentCode)) {}
    GLint At(const char* uniform) const { return glGetUniformLocation(program, uniform); }

    // Must stay above the locations: members are initialised in the order of declaration, and At
    // needs the program.
    GLuint program;
    GLint toClip = At("toClip"), toArea = At("toArea"), uvScale = At("uvScale"), halfScreen = At("halfScreen"),
          sharpness = At("sharpness"), grey = At("grey"), tint = At("tint");
};

// A camera's widgets as the graphics interface holds them.
struct Copy {
    GLuint vertexArray = 0, vertices = 0;
    uint32_t version = 0;
    // Version 0 alone couldn't tell a copy that was never filled from a list whose version is 0.
    bool isNew = true;
};

// Two triangles for every four vertices, shared by all.
GLuint QuadIndices(std::size_t quads) {
    // Expects the camera's vertex array to be bound, as that is what remembers the index buffer.
    // Growing replaces the contents but keeps the buffer's name, so other vertex arrays stay
    // valid. 100 quads make room for 4096, and 5000 for 10000, so that a slowly growing interface
    // seldom fills it again.
    static GLuint buffer = 0;
    static std::size_t made = 0;
    if (!buffer) glGenBuffers(1, &buffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
    if (quads > made) {
        made = std::max<std::size_t>(quads * 2, 4096);
        std::vector<uint32_t> indices;
        indices.reserve(made * 6);
        for (uint32_t first = 0; first < made * 4; first += 4) {
            for (const uint32_t corner : {0, 1, 2, 2, 3, 0}) indices.push_back(first + corner);
        }
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)),
                     indices.data(), GL_STATIC_DRAW);
    }
    return buffer;
}

std::unordered_map<const Camera*, Copy> g_copies;

void Upload(Copy& copy, const UiDrawList& list) {
    if (!copy.vertexArray) {
        glGenVertexArrays(1, &copy.vertexArray);
        glGenBuffers(1, &copy.vertices);
    }
    glBindVertexArray(copy.vertexArray);
    // Has to be bound before the pointers are set: each glVertexAttribPointer records the buffer
    // bound at that moment.
    glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.vertices.size() * sizeof(UiVertex)),
                 list.vertices.data(), GL_STREAM_DRAW);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    // The numbers 0, 1 and 2 are the locations in kVertexCode. Colour bytes are normalised, so 255
    // arrives as 1.
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(UiVertex), at(offsetof(UiVertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(UiVertex), at(offsetof(UiVertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(UiVertex), at(offsetof(UiVertex, color)));
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    copy.version = list.version;
    copy.isNew = false;
}

void SetLook(const Shader& shader, const UiBatch& batch, float grey) {
    // This toClip leads into the clip rectangle's space, unlike the shader's toClip, which is the
    // camera's. An unclipped batch can leave the old matrix in place, because a sharpness of 0
    // makes the shader ignore it.
    if (batch.isClipped) glUniformMatrix4fv(shader.toArea, 1, GL_FALSE, batch.toClip.m);
    const auto sharpness = [&](float soft) { return batch.isClipped ? 1 / std::max(soft, 1e-4f) : 0.0f; };
    // Uniforms stay in the program from one batch to the next, so sharpness, tint and grey are set
    // even when the batch has no use for them.
    glUniform2f(shader.sharpness, sharpness(batch.softness.x), sharpness(batch.softness.y));
    const Material* material = batch.shader == UiShader::Material ? batch.material.get() : nullptr;
    const Color color = material ? material->Get<Color>("_Color") : Color{};
    // Both alphas count: 0.5 in _Color and 0.5 in _Alpha give 0.25. The tint's colour is
    // multiplied by it too, to fit the blending in DrawQuads.
    const float alpha = color.a * (material ? material->Get<float>("_Alpha", 1) : 1);
    glUniform4f(shader.tint, color.r * alpha, color.g * alpha, color.b * alpha, alpha);
    const bool isGrey = batch.shader == UiShader::Gray || (material && material->shader == "Gray");
    glUniform1f(shader.grey, isGrey ? 1 : Clamp01(grey));
}

void DrawQuads(const Camera& camera, const UiDrawList& list, uint32_t from, uint32_t to, bool amongThings,
               FrameCost& cost) {
    // Indexed by isPlain, so the full shader comes first. They are compiled on the first call,
    // which needs a current context.
    static const Shader shaders[] = {Shader(false), Shader(true)};
    glBindVertexArray(g_copies[&camera].vertexArray);
    const Matrix4 toClip = camera.Projection() * camera.View();
    // Zero switches off the move to whole pixels in the vertex shader, which suits a flat view but
    // not one in perspective.
    const float half = camera.orthographic ? 0.5f : 0.0f;
    glActiveTexture(GL_TEXTURE0);
    glEnable(GL_BLEND);
    // The colours already contain their alpha, so the source is added as it is.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (amongThings)
        glEnable(GL_DEPTH_TEST);
    else
        glDisable(GL_DEPTH_TEST);
    // Widgets may be hidden by things in the world but leave no depth themselves; overlapping ones
    // are layered by their order in the list.
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    // Empty at the start of each call, since WorldPainter may have set another program in between.
    const Shader* used = nullptr;
    for (const UiBatch& batch : list.batches) {
        // A batch can reach across the end of a range. One with quads 20 to 29 draws 20 to 24 in
        // the range 0 to 25, and the rest in the next call.
        const uint32_t first = std::max(batch.firstQuad, from), end = std::min(batch.firstQuad + batch.quadCount, to);
        if (first >= end) continue;
        const bool isPlain = !batch.isClipped && batch.shader == UiShader::Plain && camera.grey <= 0;
        const Shader& shader = shaders[isPlain];
        if (&shader != used) {
            glUseProgram((used = &shader)->program);
            glUniformMatrix4fv(shader.toClip, 1, GL_FALSE, toClip.m);
            glUniform2f(shader.halfScreen, half * camera.viewport.width * static_cast<float>(Screen::Width()),
                        half * camera.viewport.height * static_cast<float>(Screen::Height()));
        }
        const TextureCopy& texture = CopyOf(batch.texture);
        glBindTexture(GL_TEXTURE_2D, texture.name);
        glUniform2f(shader.uvScale, texture.scale.x, texture.scale.y);
        if (!isPlain) SetLook(shader, batch, camera.grey);
        // Six indices of four bytes for each quad: starting at quad 20 means an offset of 480
        // bytes.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((end - first) * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t{first} * 6 * sizeof(uint32_t)));
        ++cost.calls;
        ++cost.interfaceCalls;
        cost.triangles += static_cast<int32_t>((end - first) * 2);
    }
}

}  // namespace

void InterfacePainter::Draw(Camera& camera, bool amongThings, FrameCost& cost) {
    const UiDrawList& list = BuildUiDrawList(camera);
    if (list.batches.empty()) return;
    Copy& copy = g_copies[&camera];
    if (copy.isNew || copy.version != list.version) Upload(copy, list);
    // Comes before QuadIndices, which ties the index buffer to the vertex array bound at that
    // time.
    glBindVertexArray(copy.vertexArray);
    const auto quads = static_cast<uint32_t>(list.vertices.size() / 4);
    QuadIndices(quads);

    uint32_t drawn = 0;
    for (const auto& [panel, end] : list.panels) {
        // Panels that are passed over aren't lost: drawn stays where it is, and their quads go
        // with the next call. With ends at 10, 25 and 40 and effects in the second panel alone, 0
        // to 25 is drawn, then the effects, then 25 to 40.
        if (!camera.orthographic || !panel || !WorldPainter::HasEffects(*panel)) continue;
        DrawQuads(camera, list, std::exchange(drawn, end), end, amongThings, cost);
        WorldPainter::Draw(camera, WorldPainter::Layer::AboveInterface, cost, panel);
    }
    // Draws what is left after the last panel with effects, or everything if there was none. An
    // empty range draws nothing.
    DrawQuads(camera, list, drawn, quads, amongThings, cost);
}

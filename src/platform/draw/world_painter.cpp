/*
 * Collects what one camera sees of the world and draws it in layers around the interface. Begin
 * sorts the visible parts into sky, solid and blended lists and sends particle vertices and joint
 * matrices to the graphics card; Draw then reads these lists, first for what lies below the
 * widgets and later for what lies above. DrawThings carries out the calls and joins figures that
 * look alike. The lists are shared state that belongs to the latest Begin, so Begin and the Draw
 * calls of one camera must not be mixed with another's. Colours are blended premultiplied
 * throughout.
 */
#include "platform/draw/world_painter.h"

#include "platform/draw/copies.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/draw_panel.h"
#include "platform/world/particles.h"

namespace {

// A row is 1536 texels wide, three for each joint. Joint 600 lies in row 1 and starts at texel 88
// * 3 = 264.
constexpr int kJointsInRow = 512;  // of the texture that brings them to the shader
// Things in queues up to the first number are drawn as solid; from the second on, an orthographic
// camera draws them above the interface.
constexpr int32_t kLastSolidQueue = 2500, kInterfaceQueue = 3000;

// Faces are flat and each has one colour: light is worked out once for each, at its last corner, and nothing is left
// for the pixels. Built in variants: FLAT for solid things, else smooth ones that shine by themselves; SKINNED.
constexpr char kVertexCode[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in uint joint;
layout(location = 3) in vec4 color;
layout(location = 4) in float shade;
uniform mat4 toClip;
uniform mat4 place;
uniform highp sampler2D joints;  // three texels each
uniform ivec2 figures;           // their first joint, and how many each of them has
uniform vec4 eye;        // w = 0: the same direction for all
uniform vec3 sunFrom, sun, skyLight, groundLight;
uniform vec2 fogRange;   // start, 1 / length
uniform vec4 tint;
uniform vec4 rim;        // colour, power; power 0 = none
uniform float grey;
#if FLAT
flat out vec4 paint;
#else
out vec4 paint;
#endif
out vec2 smoothed;       // fog, shade

// Very near to the exact curve, without its powers.
vec3 Encode(vec3 c) {
    vec3 a = sqrt(c), b = sqrt(a), d = sqrt(b);
    return clamp(0.662002687 * a + 0.684122060 * b - 0.323583601 * d - 0.0225411470 * c, 0.0, 1.0);
}

void main() {
    vec4 at = vec4(position, 1.0);
#if SKINNED
    int index = figures.x + gl_InstanceID * figures.y + int(joint);
    ivec2 texel = ivec2(index % JOINTS_IN_ROW * 3, index / JOINTS_IN_ROW);
    vec4 x = texelFetch(joints, texel, 0), y = texelFetch(joints, texel + ivec2(1, 0), 0),
         z = texelFetch(joints, texel + ivec2(2, 0), 0);
    at = vec4(dot(x, at), dot(y, at), dot(z, at), 1.0);
    vec3 n = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
#else
    at = place * at;
    vec3 n = mat3(place) * normal;
#endif
    gl_Position = toClip * at;
    vec3 toEye = eye.xyz - at.xyz * eye.w;
    smoothed = vec2((gl_Position.w - fogRange.x) * fogRange.y, shade);  // w is how far ahead it lies
    vec3 base = color.rgb * color.rgb * tint.rgb;
#if FLAT
    n = normalize(n);
    float facing = dot(n, toEye);
    if (facing < 0.0) n = -n;  // both sides are drawn
    vec3 light = sun * max(dot(n, sunFrom), 0.0) + mix(groundLight, skyLight, n.y * 0.5 + 0.5);
    base = mix(base, base * light, color.a);
    if (rim.w > 0.0) base += rim.rgb * pow(1.0 - min(abs(facing) / length(toEye), 1.0), rim.w);
    float alpha = tint.a;
#else
    float alpha = color.a * tint.a;
#endif
    base = Encode(min(base, 1.0));
    base = mix(base, vec3(dot(base, vec3(0.299, 0.587, 0.114))), grey);
    paint = vec4(base * alpha, alpha);
}
)";
// The paint is premultiplied, so the fog's colour is multiplied by the same alpha; otherwise fog
// would shine where a thing is nearly clear. Fog and shade run smoothly over a face even where its
// paint is flat.
constexpr char kFragmentCode[] = R"(
uniform vec3 fogColor;
#if FLAT
flat in vec4 paint;
#else
in vec4 paint;
#endif
in vec2 smoothed;
out vec4 pixel;
void main() {
    pixel = vec4(mix(paint.rgb * smoothed.y, fogColor * paint.a, clamp(smoothed.x, 0.0, 1.0)), paint.a);
}
)";

// A depth of 1 is the far plane: under GL_LEQUAL the sky fills just the pixels whose depth is
// still as cleared.
constexpr char kSkyVertexCode[] = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(at, 1.0, 1.0);
}
)";
// Blends from stop to stop by the height of the direction. Between stops at 0 and 0.4 a height of
// 0.2 takes half of each. The heights must rise from stop to stop, as smoothstep is undefined
// otherwise.
constexpr char kSkyFragmentCode[] = R"(
uniform vec3 middle, right, up;  // directions: through the picture's middle and to its edges
uniform vec4 stops[8];           // colour, height
uniform int count;
in vec2 at;
out vec4 pixel;
void main() {
    vec3 direction = normalize(middle + at.x * right + at.y * up);
    vec3 color = stops[0].rgb;
    for (int i = 1; i < count; ++i) {
        color = mix(color, stops[i].rgb, smoothstep(stops[i - 1].w, stops[i].w, direction.y));
    }
    pixel = vec4(color, 1.0);
}
)";

// Soft discs on the ground; nearer to the eye than they lie, so that uneven ground doesn't cut them.
constexpr char kShadowVertexCode[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 corner;
uniform mat4 toClip;
uniform vec3 eye;
out vec2 at;
void main() {
    at = corner;
    gl_Position = toClip * vec4(position + normalize(eye - position) * 0.35, 1.0);
}
)";
// The opacity is 0.62 in the middle, falls to 0.75 of that at radius 0.55 and reaches 0 at radius
// 1, so the corners of the square stay clear.
constexpr char kShadowFragmentCode[] = R"(
in vec2 at;
out vec4 pixel;
void main() {
    float r = length(at);
    float alpha = 0.62 * (r < 0.55 ? mix(1.0, 0.75, r / 0.55) : 0.75 * max(0.0, 1.0 - (r - 0.55) / 0.45));
    pixel = vec4(vec3(0.102, 0.063, 0.125) * alpha, alpha);
}
)";

// One variant of the world's shader.
struct WorldShader {
    WorldShader(const char* name, bool isFlat, bool isSkinned)
        : program(Graphics::MakeProgram(name, Variant(kVertexCode, isFlat, isSkinned),
                                        Variant(kFragmentCode, isFlat, isSkinned))) {}
    // The defines stand before the code because its #if lines test them. The row length comes from
    // the same constant that SendJoints uses, so the shader finds each joint where it was put.
    static std::string Variant(const char* code, bool isFlat, bool isSkinned) {
        return Format("#define FLAT {0}\n#define SKINNED {1}\n#define JOINTS_IN_ROW {2}\n", int{isFlat}, int{isSkinned},
                      kJointsInRow) +
               code;
    }
    GLint At(const char* uniform) const { return glGetUniformLocation(program, uniform); }

    // Must stay declared before the locations: members are initialised in this order, and At needs
    // the finished program.
    GLuint program;
    GLint toClip = At("toClip"), place = At("place"), figures = At("figures"), eye = At("eye"), sunFrom = At("sunFrom"),
          sun = At("sun"), skyLight = At("skyLight"), groundLight = At("groundLight"), fogRange = At("fogRange"),
          fogColor = At("fogColor"), tint = At("tint"), rim = At("rim"), grey = At("grey");
    // What was set in this shader for the present camera and draw list.
    mutable int64_t view = -1;
    // Counts only together with the pass above: in a new pass the material is set again even if
    // the pointer is the same.
    mutable const Material* material = nullptr;
};

constexpr char kParticleVertexCode[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 band;  // inner edge, softness
uniform mat4 toClip;
uniform float grey;
out vec4 paint;
out vec4 at;
void main() {
    gl_Position = toClip * vec4(position, 1.0);
    paint = vec4(mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), grey), color.a);
    at = vec4(uv, band);
}
)";
constexpr char kParticleFragmentCode[] = R"(
in vec4 paint;
in vec4 at;
out vec4 pixel;
void main() {
    float r = length(at.xy), soft = 1.0 / at.w;
    float share = clamp((1.0 - r) * soft, 0.0, 1.0) * clamp((r - at.z) * soft + 1.0, 0.0, 1.0);
    pixel = paint * (share * share);
}
)";

// Vertices that are made anew for each frame.
struct FreshVertices {
    GLuint array = 0, buffer = 0;
    // Leaves its array and buffer bound, which the constructor of Shaders counts on.
    FreshVertices() {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &buffer);
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
    }
    // Describes an attribute of whichever array and buffer are bound at the moment. Bytes are
    // scaled to the range 0 to 1, floats are taken as they are.
    static void Add(GLuint index, GLint parts, GLenum kind, std::size_t size, std::size_t offset) {
        glVertexAttribPointer(index, parts, kind, kind == GL_UNSIGNED_BYTE, static_cast<GLsizei>(size),
                              reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(index);
    }
    // Replaces the whole content, so offsets into an earlier one no longer hold. The attributes
    // needn't be set again, since the buffer object stays the same.
    template <class Vertex>
    void Send(const std::vector<Vertex>& vertices) const {
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                     GL_STREAM_DRAW);
    }
};

struct ShadowCorner {
    Vector3 position;
    // Runs from -1 to 1 on both axes; the pixel shader takes its length as the radius.
    Vector2 corner;
};

struct Shaders {
    // The first index is 1 for solid surfaces, the second 1 for meshes with joints; DrawThings
    // picks the variant that way.
    WorldShader world[2][2] = {{{"smooth", false, false}, {"smooth figure", false, true}},
                               {{"solid", true, false}, {"solid figure", true, true}}};
    GLuint sky = Graphics::MakeProgram("sky", kSkyVertexCode, kSkyFragmentCode);
    GLuint shadow = Graphics::MakeProgram("shadow", kShadowVertexCode, kShadowFragmentCode);
    GLuint particles = Graphics::MakeProgram("particles", kParticleVertexCode, kParticleFragmentCode);
    // An array without attributes, for draws that make their corners from gl_VertexID; a core
    // context still wants one bound.
    GLuint noArray = 0, joints = 0;
    FreshVertices shadowCorners, particleCorners;

    Shaders() {
        glGenVertexArrays(1, &noArray);
        glGenTextures(1, &joints);
        glBindTexture(GL_TEXTURE_2D, joints);
        // The default filter asks for smaller levels that are not made here, and the texture would
        // be incomplete without this.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        // particleCorners is the member constructed last, so its array and buffer are still bound
        // and receive these attributes. A FreshVertices declared after it would take them instead.
        constexpr std::size_t kSize = sizeof(ParticleVertex);
        FreshVertices::Add(0, 3, GL_FLOAT, kSize, offsetof(ParticleVertex, position));
        FreshVertices::Add(1, 4, GL_UNSIGNED_BYTE, kSize, offsetof(ParticleVertex, color));
        FreshVertices::Add(2, 2, GL_FLOAT, kSize, offsetof(ParticleVertex, uv));
        FreshVertices::Add(3, 2, GL_FLOAT, kSize, offsetof(ParticleVertex, inner));
        glBindVertexArray(shadowCorners.array);
        glBindBuffer(GL_ARRAY_BUFFER, shadowCorners.buffer);
        FreshVertices::Add(0, 3, GL_FLOAT, sizeof(ShadowCorner), offsetof(ShadowCorner, position));
        FreshVertices::Add(1, 2, GL_FLOAT, sizeof(ShadowCorner), offsetof(ShadowCorner, corner));
    }
};
// Built at the first call, when a graphics context must already be current.
const Shaders& TheShaders() {
    static const Shaders shaders;
    return shaders;
}

// A part of a mesh, then first is the figure's first joint; or particles, then first and count are their vertices.
struct Thing {
    const Renderer* renderer;
    // The same object as the renderer, or null for particles; the drawing code tells the two kinds
    // apart by this.
    const MeshRenderer* mesh;
    // Null when the renderer has no material for this part.
    const Material* material;
    uint32_t part = 0;
    float distance = 0;
    int32_t queue = 0;
    GLint first = 0;
    GLsizei count = 0;
    const DrawPanel* panel = nullptr;  // that it shines above
};
// Filled by Begin. They hold plain pointers into the scene, so nothing they point to may go away
// before the camera is drawn.
std::vector<Thing> g_sky, g_solid, g_blended;
std::vector<const MeshRenderer*> g_shadows;
std::vector<ParticleVertex> g_particles;
std::vector<Vector4> g_joints;  // of all figures in sight: three rows of a matrix each

// Undoes the sRGB curve, since light is added up in linear values: 0.5 becomes about 0.214. The
// strength is applied after the curve.
Vector3 ToLinear(const Color& color, float strength = 1) {
    const auto one = [&](float c) {
        return strength * (c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f));
    };
    return {one(color.r), one(color.g), one(color.b)};
}

// Mixes towards the brightness of the encoded colour with the same weights as the shaders, so fog
// and sky turn grey in step with the things before them.
Color WithGrey(const Color& c, float share) {
    const float grey = c.r * 0.299f + c.g * 0.587f + c.b * 0.114f;
    return Lerp(c, {grey, grey, grey, c.a}, share);
}

void Set(GLint at, const Vector3& value) { glUniform3f(at, value.x, value.y, value.z); }

// What stays the same for one camera, and for one pass of its things.
void SetView(const WorldShader& shader, const Camera& camera, bool hasFog) {
    // Models in the interface stand in an even light of their own, from the viewer's side.
    static const Surroundings kStage = [] {
        Surroundings stage;
        stage.sunFrom = {-5, 8, -9};
        return stage;
    }();
    // An orthographic camera takes the fixed light, so the scene's sun and fog don't reach what it
    // shows.
    const Surroundings& scene = camera.orthographic ? kStage : Surroundings::Current();
    const SceneObject& object = camera.Object();
    // Without a perspective there is no single eye point, so the direction back to the viewer is
    // sent, and a w of 0 keeps the shader from subtracting the position.
    const Vector3 eye = camera.orthographic ? -object.Forward() : object.Position();
    glUniformMatrix4fv(shader.toClip, 1, GL_FALSE, (camera.Projection() * camera.View()).m);
    glUniform4f(shader.eye, eye.x, eye.y, eye.z, camera.orthographic ? 0 : 1);
    Set(shader.sunFrom, scene.sunFrom.Normalized());
    Set(shader.sun, ToLinear(scene.sun, scene.sunStrength));
    Set(shader.skyLight, ToLinear(scene.skyLight, scene.ambientStrength));
    Set(shader.groundLight, ToLinear(scene.groundLight, scene.ambientStrength));
    const Color fog = WithGrey(scene.fog, camera.grey);
    Set(shader.fogColor, {fog.r, fog.g, fog.b});
    glUniform1f(shader.grey, Clamp01(camera.grey));
    // Kept above 0 for the division below. Fog from 10 to 60 has a length of 50, so a thing 35
    // ahead gets (35 - 10) / 50 = half of it. Without fog both numbers are 0, and so is the
    // result.
    const float length = std::max(scene.fogTo - scene.fogFrom, 0.01f);
    hasFog = hasFog && !camera.orthographic;
    glUniform2f(shader.fogRange, hasFog ? scene.fogFrom : 0, hasFog ? 1 / length : 0);
}

// What the shader sees of a material.
struct Look {
    // Stands for a missing material: white, fully opaque and without a rim.
    Vector4 tint{1, 1, 1, 1}, rim{0, 0, 0, 0};

    explicit Look(const Material* material) {
        if (!material) return;
        const Color color = material->Get<Color>("_Color");
        const Vector3 t = ToLinear(color);
        tint = {t.x, t.y, t.z, color.a * material->Get<float>("_Alpha", 1)};
        const float intensity = material->Get<float>("_RimIntensity", 1);
        const Vector3 r = ToLinear(material->Get<Color>("_RimColor", {0, 0, 0, 1}), intensity);
        // A power of 0 tells the shader that there is no rim, so a rim that has a colour keeps at
        // least 0.01, and a black one stays off.
        if (r != Vector3{}) rim = {r.x, r.y, r.z, std::max(material->Get<float>("_RimPower", 3), 0.01f)};
    }
    // Lets IsDrawnWith join figures whose materials are different objects but look the same to the
    // shader.
    friend bool operator==(const Look&, const Look&) = default;
};

void SetMaterial(const WorldShader& shader, const Material* material) {
    const Look look(material);
    glUniform4fv(shader.tint, 1, &look.tint.x);
    glUniform4fv(shader.rim, 1, &look.rim.x);
}

// The sign of the triple product of the three axes tells whether the matrix turns left into right.
// A scale of (-1, 1, 1) gives -1 and thus true; two negative axes cancel out.
bool IsMirrored(const Matrix4& place) {
    const auto axis = [&](int i) { return Vector3{place.m[i * 4], place.m[i * 4 + 1], place.m[i * 4 + 2]}; };
    return Dot(Cross(axis(0), axis(1)), axis(2)) < 0;
}

// The joints of all figures come in one texture, each with its figure's place worked in.
void AddJoints(Thing& thing) {
    // Counted in joints, not vectors: with 120 vectors in the list the figure starts at joint 40.
    thing.first = static_cast<GLint>(g_joints.size() / 3);
    const Matrix4& place = thing.mesh->Object().World();
    const std::vector<Matrix4>& joints = thing.mesh->JointMatrices();
    // Goes by the mesh's own joint count, because the shader steps from figure to figure by
    // exactly that number.
    for (std::size_t i = 0; i < thing.mesh->mesh->inverseBind.size(); ++i) {
        // A joint without a matrix falls back to the figure's place, which leaves its vertices
        // unposed.
        const Matrix4 joint = i < joints.size() ? place * joints[i] : place;
        for (int row = 0; row < 3; ++row) {
            // The matrix is stored by columns, the shader wants rows for its dot products. The
            // fourth row is left out, as the shader sets w to 1 itself.
            g_joints.push_back({joint.m[row], joint.m[4 + row], joint.m[8 + row], joint.m[12 + row]});
        }
    }
}

void SendJoints() {
    constexpr std::size_t kRow = std::size_t{kJointsInRow} * 3;
    // Rounds up to whole rows and pads the list, since glTexImage2D reads full rows: 600 joints
    // are 1800 vectors, which need 2 rows and thus 3072 vectors.
    const std::size_t rows = (g_joints.size() + kRow - 1) / kRow;
    g_joints.resize(rows * kRow);
    glBindTexture(GL_TEXTURE_2D, TheShaders().joints);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, kRow, static_cast<GLsizei>(rows), 0, GL_RGBA, GL_FLOAT, g_joints.data());
}

// Neighbours that differ in nothing but place and pose take one call.
bool IsDrawnWith(const Thing& a, const Thing& b, const Camera& camera) {
    // The first thing must have a mesh; the second may be particles, which never match.
    if (!b.mesh || a.mesh->mesh != b.mesh->mesh || a.part != b.part) return false;
    // Under an orthographic camera a material may also carry a clipping rectangle that Look
    // doesn't compare, so there it has to be the same object.
    const bool isAlike = a.material == b.material || (!camera.orthographic && Look(a.material) == Look(b.material));
    // One call has one setting for which winding is the front, so mirrored figures can't join the
    // others.
    return isAlike && IsMirrored(a.mesh->Object().World()) == IsMirrored(b.mesh->Object().World());
}

// Things inside a scrolled list end at its edge: their materials tell the rectangle in the world, upright as the
// camera. The rest of the camera's picture stays open; false when nothing is left to draw.
bool ClipTo(const Camera& camera, const Material* material) {
    const auto pixels = [](float part, int32_t all) {
        return static_cast<GLint>(std::lround(part * static_cast<float>(all)));
    };
    const Rect& all = camera.viewport;
    GLint left = pixels(all.x, Screen::Width()), bottom = pixels(all.y, Screen::Height());
    GLint right = left + pixels(all.width, Screen::Width()), top = bottom + pixels(all.height, Screen::Height());
    // The four numbers are the middle and half the size: (0, 0.25, 1, 0.25) reaches from 0 to 0.5
    // in height. The result is cut with the camera's own part, so a list can't draw beyond it.
    if (material && camera.orthographic && material->Get<int32_t>("_NeedClip") == 1) {
        const Vector4 area = material->Get<Vector4>("_ClipArgs");
        const Vector3 from = camera.WorldToScreen({area.x - area.z, area.y - area.w, 0});
        const Vector3 to = camera.WorldToScreen({area.x + area.z, area.y + area.w, 0});
        // Cut before rounding, so that a far-off edge still fits into an integer.
        const auto edge = [](float value) { return static_cast<GLint>(std::lround(std::clamp(value, -1e6f, 1e6f))); };
        left = std::max(left, edge(from.x)), bottom = std::max(bottom, edge(from.y));
        right = std::min(right, edge(to.x)), top = std::min(top, edge(to.y));
    }
    // glScissor rejects negative sizes, which arise when the rectangle lies wholly outside the
    // camera's part.
    glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
    return right > left && top > bottom;
}

// Draws a range of the vertices that Begin has sent for this camera; first and count are in
// vertices, three to a triangle.
void DrawParticles(const Camera& camera, GLint first, GLsizei count, FrameCost& cost) {
    const GLuint program = TheShaders().particles;
    glUseProgram(program);
    glUniformMatrix4fv(glGetUniformLocation(program, "toClip"), 1, GL_FALSE, (camera.Projection() * camera.View()).m);
    glUniform1f(glGetUniformLocation(program, "grey"), Clamp01(camera.grey));
    glBindVertexArray(TheShaders().particleCorners.array);
    glDrawArrays(GL_TRIANGLES, first, count);
    ++cost.calls;
    cost.triangles += count / 3;
}

void DrawThings(const Camera& camera, std::span<const Thing> things, bool hasFog, FrameCost& cost) {
    static int64_t pass = 0;
    // Each call gets a number of its own. A shader remembers the number it was last set up for, so
    // the camera's values are sent once to each variant in use, however often the programs
    // alternate.
    ++pass;
    const WorldShader* used = nullptr;
    // Null stands for the open scissor that the caller has left, so things without a material need
    // no change at the start.
    const Material* clippedBy = nullptr;
    bool isOpen = true;
    glBindTexture(GL_TEXTURE_2D, TheShaders().joints);
    for (std::size_t i = 0; i < things.size(); ++i) {
        const Thing& thing = things[i];
        // The scissor changes only along with the material. When nothing of the rectangle is left,
        // the things of that material are passed over until another one comes.
        if (thing.material != clippedBy) isOpen = ClipTo(camera, clippedBy = thing.material);
        if (!isOpen) continue;
        if (!thing.mesh) {
            GLsizei count = thing.count;  // with those that follow directly
            while (i + 1 < things.size() && !things[i + 1].mesh && things[i + 1].material == thing.material) {
                count += things[++i].count;
            }
            DrawParticles(camera, thing.first, count, cost);
            // The particles have switched to their own program, so the next mesh must switch back,
            // even to the variant used before.
            used = nullptr;
            continue;
        }
        const Mesh& mesh = *thing.mesh->mesh;
        const MeshPart& part = mesh.parts[thing.part];
        const MeshCopy& copy = CopyOf(thing.mesh->mesh);
        const WorldShader& shader = TheShaders().world[part.surface == Surface::Solid][copy.isSkinned];
        if (&shader != used) glUseProgram((used = &shader)->program);
        // Takes the number over and tells in the same step whether this is the first use in this
        // pass.
        const bool isNew = std::exchange(shader.view, pass) != pass;
        if (isNew) SetView(shader, camera, hasFog);
        if (isNew || thing.material != shader.material) SetMaterial(shader, shader.material = thing.material);
        const Matrix4& place = thing.mesh->Object().World();
        GLsizei figures = 1;
        if (copy.isSkinned) {
            while (i + 1 < things.size() && IsDrawnWith(thing, things[i + 1], camera)) ++i, ++figures;
            // Instance n reads its joints from first + n * count: with 30 joints and a first of 60
            // the third figure starts at 120.
            glUniform2i(shader.figures, thing.first, static_cast<GLint>(mesh.inverseBind.size()));
        } else {
            glUniformMatrix4fv(shader.place, 1, GL_FALSE, place.m);
        }
        // Backs are left out just for solid parts of meshes whose copy allows it; elsewhere both
        // sides are drawn and the shader turns the normal.
        if (copy.hidesBacks && part.surface == Surface::Solid) {
            glEnable(GL_CULL_FACE);
            // Mirroring reverses the order of the corners on the screen, so the front has to be
            // told the other way round.
            glFrontFace(IsMirrored(place) ? GL_CW : GL_CCW);
        } else {
            glDisable(GL_CULL_FACE);
        }
        const MeshCopy::Part& range = copy.parts[thing.part];
        glBindVertexArray(copy.vertexArray);
        // Kept as a function because a fading solid thing is drawn twice, and both calls count in
        // the cost.
        const auto draw = [&] {
            glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(range.indexCount), GL_UNSIGNED_INT,
                                    reinterpret_cast<const void*>(std::size_t{range.firstIndex} * sizeof(uint32_t)),
                                    figures);
            ++cost.calls;
            cost.triangles += static_cast<int32_t>(range.indexCount / 3) * figures;
        };
        // A solid surface gets into so late a queue through its fading or through a queue set in
        // its material. It first writes its depth without any colour.
        if (part.surface == Surface::Solid && thing.queue > kLastSolidQueue) {
            // Through a solid thing that fades one sees what is behind it, not its own inside.
            glDepthMask(GL_TRUE);
            glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
            draw();
            glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
            glDepthMask(GL_FALSE);
        }
        // After a pass for depth alone the same faces lie at equal depth and still pass, because
        // Draw has set GL_LEQUAL.
        draw();
    }
    glDisable(GL_CULL_FACE);
    // Opens the scissor to the camera's whole part again; shadows, widgets and the mask that
    // follow would otherwise be cut at the last list's edge.
    if (clippedBy) ClipTo(camera, nullptr);
}

void DrawSky(const Camera& camera, FrameCost& cost) {
    const auto& sky = Surroundings::Current().sky;
    // A gradient needs two stops, and an orthographic camera has no directions that spread from an
    // eye.
    if (camera.orthographic || sky.size() < 2) return;
    const GLuint program = TheShaders().sky;
    const auto at = [&](const char* name) { return glGetUniformLocation(program, name); };
    const SceneObject& object = camera.Object();
    const float half = std::tan(camera.fieldOfView * kToRadians * 0.5f);
    // For a perspective matrix this quotient is width divided by height, whatever the size of the
    // picture.
    const float aspect = camera.Projection().m[5] / camera.Projection().m[0];
    float stops[8 * 4];
    // The shader's array has room for eight stops; further ones are dropped.
    const std::size_t count = std::min<std::size_t>(sky.size(), 8);
    for (std::size_t i = 0; i < count; ++i) {
        const Color c = WithGrey(sky[i].second, camera.grey);
        const float parts[] = {c.r, c.g, c.b, sky[i].first};
        std::copy(parts, parts + 4, stops + i * 4);
    }
    glUseProgram(program);
    Set(at("middle"), object.Forward());
    // The edge vectors are as long as the picture's half size at distance 1: with 90 degrees the
    // upper one has length 1, and the right one has the aspect ratio.
    Set(at("right"), object.Right() * (half * aspect));
    Set(at("up"), object.Up() * half);
    glUniform4fv(at("stops"), static_cast<GLsizei>(count), stops);
    glUniform1i(at("count"), static_cast<GLint>(count));
    glBindVertexArray(TheShaders().noArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    ++cost.calls;
}

void DrawShadows(const Camera& camera, FrameCost& cost) {
    if (g_shadows.empty() || camera.orthographic) return;
    // Static to keep its memory from frame to frame; it is emptied on each use.
    static std::vector<ShadowCorner> corners;
    corners.clear();
    const Vector3 sun = Surroundings::Current().sunFrom;
    // Moves the disc along the ground, away from the sun, by 0.2 units for a figure of scale 1.
    const Vector3 shift = Vector3{-sun.x, 0, -sun.z}.Normalized() * 0.2f;
    for (const MeshRenderer* renderer : g_shadows) {
        const SceneObject& object = renderer->Object();
        const float half = CopyOf(renderer->mesh).width * object.WorldScale().x;  // the disc is twice as wide as they
        // The small lift keeps the disc from lying in the same plane as flat ground.
        const Vector3 middle = object.Position() + shift * object.WorldScale().x + Vector3{0, 0.03f, 0};
        const auto corner = [&](float x, float z) {
            return ShadowCorner{middle + Vector3{x * half, 0, z * half}, {x, z}};
        };
        const ShadowCorner square[] = {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)};
        // Two triangles from four corners, so that the shadows of all figures go out in a single
        // call.
        for (const int i : {0, 1, 2, 2, 3, 0}) corners.push_back(square[i]);
    }
    const GLuint program = TheShaders().shadow;
    glUseProgram(program);
    glUniformMatrix4fv(glGetUniformLocation(program, "toClip"), 1, GL_FALSE, (camera.Projection() * camera.View()).m);
    Set(glGetUniformLocation(program, "eye"), camera.Object().Position());
    TheShaders().shadowCorners.Send(corners);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(corners.size()));
    ++cost.calls;
    cost.triangles += static_cast<int32_t>(corners.size() / 3);
}

}  // namespace

// Prepares one camera. Things are picked by layer and frustum, sorted into the lists and then
// sorted within them; vertices and joints are gathered last, because they are stored in the order
// of the sorted lists.
void WorldPainter::Begin(const Camera& camera) {
    for (auto* list : {&g_sky, &g_solid, &g_blended}) list->clear();
    g_shadows.clear();
    g_particles.clear();
    const Frustum frustum(camera);
    const Vector3 eye = camera.Object().Position(), forward = camera.Object().Forward();
    // A camera without a stage sees the layers of its mask except the stage layer. One with a
    // stage sees what is on the stage layer and hangs below that stage, or is the stage itself, so
    // that several stages don't show up in each other's pictures.
    const auto isMeant = [&](const SceneObject& object) {
        if (!camera.stage) return object.Layer() != Camera::kStageLayer && camera.Sees(object.Layer());
        const SceneObject* at = object.Layer() == Camera::kStageLayer ? &object : nullptr;
        while (at && at != camera.stage.Get()) at = at->Parent();
        return at != nullptr;
    };
    const auto isSeen = [&](const Renderer& renderer) {
        return isMeant(renderer.Object()) && frustum.Touches(renderer.WorldBounds());
    };
    const auto materialOf = [](const Renderer& renderer, std::size_t part) {
        return part < renderer.materials.size() ? renderer.materials[part].get() : nullptr;
    };
    const auto distanceOf = [&](const Renderer& renderer) {
        // Measured along the view direction rather than straight to the eye, so things side by
        // side count as equally far.
        return Dot(renderer.WorldBounds().Center() - eye, forward);
    };
    // A material with this queue counts as having made no choice, and the surface decides instead.
    constexpr int32_t kUsual = 2000;
    for (const MeshRenderer* renderer : MeshRenderer::All()) {
        if (!renderer->mesh || !isSeen(*renderer)) continue;
        const float distance = distanceOf(*renderer);
        for (std::size_t i = 0; i < renderer->mesh->parts.size(); ++i) {
            const Surface surface = renderer->mesh->parts[i].surface;
            const Material* material = materialOf(*renderer, i);
            const bool isFaded =
                material && (material->Get<float>("_Alpha", 1) < 1 || material->Get<Color>("_Color").a < 1);
            int32_t queue = surface == Surface::Blend || isFaded ? kInterfaceQueue : kUsual;
            const bool isForced = material && material->queue != kUsual;
            // A queue set in the material wins, except that a blended or faded part can't be put
            // among the solid ones. A solid part with queue 2450 stays solid at 2450; the same
            // part at an alpha of 0.4 stays at 3000; with 3100 it moves to 3100 either way.
            if (isForced && !(queue == kInterfaceQueue && material->queue <= kLastSolidQueue)) queue = material->queue;
            const Thing thing{renderer, renderer, material, static_cast<uint32_t>(i), distance, queue};
            // Sky parts go into their own list whatever their queue says.
            if (surface == Surface::Sky)
                g_sky.push_back(thing);
            else
                (queue <= kLastSolidQueue ? g_solid : g_blended).push_back(thing);
        }
        if (renderer->castsShadow) g_shadows.push_back(renderer);
    }
    for (const ParticleSystem* system : ParticleSystem::All()) {
        if (!isSeen(*system)) continue;
        const Material* material = materialOf(*system, 0);
        // Particles go to the blended list in any case; their queue only settles the order there
        // and whether they lie above the interface.
        const int32_t queue = material && material->queue != kUsual ? material->queue : kInterfaceQueue;
        g_blended.push_back({system, nullptr, material, 0, distanceOf(*system), queue});
    }
    // The widest piece of the sky lies behind the others.
    std::sort(g_sky.begin(), g_sky.end(), [](const Thing& a, const Thing& b) {
        return a.mesh->WorldBounds().Size().x > b.mesh->WorldBounds().Size().x;
    });
    // Figures, then near things first: what they hide costs nothing. Among figures that are about as far away equal
    // ones stand side by side, to be drawn together.
    std::sort(g_solid.begin(), g_solid.end(), [](const Thing& a, const Thing& b) {
        // Distances of 10 and 11 fall into the same strip, as both give 3 when divided and rounded
        // down, so there the mesh decides the order before the distance does.
        constexpr float kStrip = 3;
        const auto rank = [](const Thing& thing) {
            // Casting a shadow is what marks a figure here. False sorts before true, so the
            // figures come first, and the rest go by part and then by distance.
            const bool isFigure = thing.mesh->castsShadow;
            return std::tuple(!isFigure, isFigure ? std::floor(thing.distance / kStrip) : 0,
                              isFigure ? thing.mesh->mesh.get() : nullptr, thing.part, thing.distance);
        };
        return rank(a) < rank(b);
    });
    std::sort(g_blended.begin(), g_blended.end(), [](const Thing& a, const Thing& b) {
        // Queue first, then the renderer's order, and far before near within both, since blending
        // needs what lies behind to be there already.
        if (a.queue != b.queue) return a.queue < b.queue;
        return a.renderer->order != b.renderer->order ? a.renderer->order < b.renderer->order : a.distance > b.distance;
    });
    for (Thing& thing : g_blended) {
        // Panels matter only where widgets come in between, so other things keep a null panel and
        // are left to the final call without one.
        if (camera.orthographic && thing.queue >= kInterfaceQueue)
            thing.panel = thing.renderer->Object().GetAbove<DrawPanel>();
        if (thing.mesh) continue;
        // The list is already sorted, so the vertices lie in drawing order, and one buffer serves
        // all systems of this camera.
        thing.first = static_cast<GLint>(g_particles.size());
        static_cast<const ParticleSystem*>(thing.renderer)->AppendTo(camera, g_particles);
        thing.count = static_cast<GLsizei>(g_particles.size()) - thing.first;
    }
    if (!g_particles.empty()) TheShaders().particleCorners.Send(g_particles);
    g_joints.clear();
    // Runs after the sorts, because figures that share a call read their joints one behind the
    // other.
    for (auto* list : {&g_sky, &g_solid, &g_blended}) {
        for (Thing& thing : *list) {
            if (thing.mesh && !thing.mesh->mesh->inverseBind.empty()) AddJoints(thing);
        }
    }
    if (!g_joints.empty()) SendJoints();
}

// True when anything is left to draw after Begin. Blended things count too, as they are tested
// against the depth even where they don't write it.
bool WorldPainter::UsesDepth() { return !g_sky.empty() || !g_solid.empty() || !g_blended.empty(); }

// Looks at what is still waiting: once Draw has been called for the panel, its things are gone
// from the list and this gives false.
bool WorldPainter::HasEffects(const DrawPanel& panel) {
    return std::any_of(g_blended.begin(), g_blended.end(), [&](const Thing& thing) { return thing.panel == &panel; });
}

// Draws one of the two layers from the lists of the latest Begin. The blended list is split at the
// interface's queue, which a binary search can find because Begin sorted by queue first. With a
// perspective camera the upper share is empty, and the second layer draws nothing.
void WorldPainter::Draw(const Camera& camera, Layer layer, FrameCost& cost, const DrawPanel* panel) {
    // Without widgets between them all blended things come together.
    const auto above = camera.orthographic
                           ? std::partition_point(g_blended.begin(), g_blended.end(),
                                                  [](const Thing& thing) { return thing.queue < kInterfaceQueue; })
                           : g_blended.end();
    // Widgets, masks and clears change these states between the calls, so each layer sets them
    // anew.
    glDisable(GL_CULL_FACE);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_FALSE);
    // The colours come already multiplied by their alpha, so the source is added as it is.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (layer == Layer::BelowInterface) {
        // The sky lies behind all and comes last, where something is left of it; not when the scene has more to put on
        // it.
        const bool hasSky = camera.clearFlags == ClearFlags::Sky;
        glDisable(GL_BLEND);
        // Pieces of the sky blend with the gradient, so here it must be drawn before them, without
        // a depth test.
        if (!g_sky.empty()) {
            glDisable(GL_DEPTH_TEST);
            if (hasSky) DrawSky(camera, cost);
        }
        glEnable(GL_DEPTH_TEST);
        glDepthMask(GL_TRUE);
        glEnable(GL_BLEND);
        DrawThings(camera, g_sky, false, cost);  // the moon covers its halo
        glDisable(GL_BLEND);
        DrawThings(camera, g_solid, true, cost);
        glDepthMask(GL_FALSE);
        // Without such pieces the gradient can wait until now, and the depth test spares the
        // pixels that solid things have covered.
        if (hasSky && g_sky.empty()) DrawSky(camera, cost);
        glEnable(GL_BLEND);
        // Shadows need the finished ground below them, and blended things must come over them.
        // Depth is tested but no longer written from here on.
        DrawShadows(camera, cost);
        DrawThings(camera, {g_blended.begin(), above}, true, cost);
    } else {
        glEnable(GL_DEPTH_TEST);
        glEnable(GL_BLEND);
        // Moves the things of the given panel behind those of the others and keeps the order
        // within both groups; without a panel everything that is left counts as chosen.
        const auto drawn = std::stable_partition(above, g_blended.end(),
                                                 [&](const Thing& thing) { return panel && thing.panel != panel; });
        DrawThings(camera, {drawn, g_blended.end()}, true, cost);
        // What has been drawn leaves the list, so the last call without a panel draws just the
        // things that no earlier call has taken.
        g_blended.erase(drawn, g_blended.end());
    }
}

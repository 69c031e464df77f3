#include "platform/draw/world_painter.h"

#include "platform/draw/copies.h"
#include "platform/objects/scene_object.h"

namespace {

constexpr int kJoints = 60;  // that the shader has room for
constexpr int32_t kBlendedQueue = 2500, kInterfaceQueue = 3000;

// Faces are flat and each has one colour, so light is worked out at the corners and nothing is left for the pixels.
constexpr char kVertexCode[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in uint joint;
layout(location = 3) in vec4 color;
uniform mat4 toClip;
uniform mat4 place;
uniform vec4 joints[JOINTS * 3];
uniform bool isSkinned;
uniform vec4 eye;        // w = 0: the same direction for all
uniform vec3 sunFrom, sun, skyLight, groundLight;
uniform vec2 fogRange;   // start, 1 / length
uniform vec4 tint;
uniform vec4 rim;        // colour, power
uniform bool isLit;
uniform float grey;
out vec4 paint;
out float fog;

vec3 Encode(vec3 c) { return mix(c * 12.92, 1.055 * pow(c, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, c)); }

void main() {
    vec4 at = vec4(position, 1.0);
    vec3 n = normal;
    if (isSkinned) {
        int first = int(joint) * 3;
        vec4 x = joints[first], y = joints[first + 1], z = joints[first + 2];
        at = vec4(dot(x, at), dot(y, at), dot(z, at), 1.0);
        n = vec3(dot(x.xyz, n), dot(y.xyz, n), dot(z.xyz, n));
    }
    at = place * at;
    gl_Position = toClip * at;
    vec3 base = color.rgb * color.rgb * tint.rgb;
    float alpha = isLit ? tint.a : color.a * tint.a;
    vec3 toEye = eye.xyz - at.xyz * eye.w;
    if (isLit) {
        n = normalize(mat3(place) * n);
        if (dot(n, toEye) < 0.0) n = -n;  // both sides are drawn
        vec3 light = sun * max(dot(n, sunFrom), 0.0) + mix(groundLight, skyLight, n.y * 0.5 + 0.5);
        base = mix(base, base * light, color.a);
        base += rim.rgb * pow(1.0 - max(dot(n, normalize(toEye)), 0.0), rim.w);
    }
    base = Encode(clamp(base, 0.0, 1.0));
    base = mix(base, vec3(dot(base, vec3(0.299, 0.587, 0.114))), grey);
    paint = vec4(base * alpha, alpha);
    fog = (length(toEye) - fogRange.x) * fogRange.y;
}
)";
constexpr char kFragmentCode[] = R"(
uniform vec3 fogColor;
in vec4 paint;
in float fog;
out vec4 pixel;
void main() { pixel = vec4(mix(paint.rgb, fogColor * paint.a, clamp(fog, 0.0, 1.0)), paint.a); }
)";

constexpr char kSkyVertexCode[] = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(at, 1.0, 1.0);
}
)";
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
constexpr char kShadowFragmentCode[] = R"(
in vec2 at;
out vec4 pixel;
void main() {
    float r = length(at);
    float alpha = 0.62 * (r < 0.55 ? mix(1.0, 0.75, r / 0.55) : 0.75 * max(0.0, 1.0 - (r - 0.55) / 0.45));
    pixel = vec4(vec3(0.102, 0.063, 0.125) * alpha, alpha);
}
)";

struct Shaders {
    GLuint world = Graphics::MakeProgram("world", Replace(kVertexCode, "JOINTS", ToText(kJoints)), kFragmentCode);
    GLuint sky = Graphics::MakeProgram("sky", kSkyVertexCode, kSkyFragmentCode);
    GLuint shadow = Graphics::MakeProgram("shadow", kShadowVertexCode, kShadowFragmentCode);
    GLint toClip = At("toClip"), place = At("place"), joints = At("joints"), isSkinned = At("isSkinned"),
          eye = At("eye"), sunFrom = At("sunFrom"), sun = At("sun"), skyLight = At("skyLight"),
          groundLight = At("groundLight"), fogRange = At("fogRange"), fogColor = At("fogColor"), tint = At("tint"),
          rim = At("rim"), isLit = At("isLit"), grey = At("grey");
    GLuint shadowArray = 0, shadowBuffer = 0, noArray = 0;

    Shaders() {
        glGenVertexArrays(1, &noArray);
        glGenVertexArrays(1, &shadowArray);
        glGenBuffers(1, &shadowBuffer);
        glBindVertexArray(shadowArray);
        glBindBuffer(GL_ARRAY_BUFFER, shadowBuffer);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, 20, nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, 20, reinterpret_cast<const void*>(12));
        glEnableVertexAttribArray(0);
        glEnableVertexAttribArray(1);
    }
    GLint At(const char* uniform) const { return glGetUniformLocation(world, uniform); }
};
const Shaders& TheShaders() {
    static const Shaders shaders;
    return shaders;
}

struct Thing {
    MeshRenderer* renderer;
    const Material* material;
    const MeshPart* part;
    float distance;
    int32_t queue;
};
std::vector<Thing> g_sky, g_solid, g_blended;
std::vector<MeshRenderer*> g_shadows;

Vector3 ToLinear(const Color& color, float strength = 1) {
    const auto one = [&](float c) {
        return strength * (c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f));
    };
    return {one(color.r), one(color.g), one(color.b)};
}

void Set(GLint at, const Vector3& value) { glUniform3f(at, value.x, value.y, value.z); }

// What stays the same for all that one camera sees.
void SetView(const Camera& camera) {
    const Shaders& shaders = TheShaders();
    // Models in the interface stand in an even light of their own, from the viewer's side.
    static const Surroundings kStage = [] {
        Surroundings stage;
        stage.sunFrom = {-5, 8, -9};
        return stage;
    }();
    const Surroundings& scene = camera.orthographic ? kStage : Surroundings::Current();
    const SceneObject& object = camera.Object();
    const Vector3 eye = camera.orthographic ? -object.Forward() : object.Position();
    const float isPoint = camera.orthographic ? 0 : 1;
    glUseProgram(shaders.world);
    glUniformMatrix4fv(shaders.toClip, 1, GL_FALSE, (camera.Projection() * camera.View()).m);
    glUniform4f(shaders.eye, eye.x, eye.y, eye.z, isPoint);
    Set(shaders.sunFrom, scene.sunFrom.Normalized());
    Set(shaders.sun, ToLinear(scene.sun, scene.sunStrength));
    Set(shaders.skyLight, ToLinear(scene.skyLight, scene.ambientStrength));
    Set(shaders.groundLight, ToLinear(scene.groundLight, scene.ambientStrength));
    const Color& fog = scene.fog;
    const float fogGrey = fog.r * 0.299f + fog.g * 0.587f + fog.b * 0.114f;
    Set(shaders.fogColor,
        {Lerp(fog.r, fogGrey, camera.grey), Lerp(fog.g, fogGrey, camera.grey), Lerp(fog.b, fogGrey, camera.grey)});
    glUniform1f(shaders.grey, Clamp01(camera.grey));
}

void SetFog(const Camera& camera, bool isOn) {
    const Surroundings& scene = Surroundings::Current();
    const float length = std::max(scene.fogTo - scene.fogFrom, 0.01f);
    isOn = isOn && !camera.orthographic;
    glUniform2f(TheShaders().fogRange, isOn ? scene.fogFrom : 0, isOn ? 1 / length : 0);
}

void SetMaterial(const Material* material) {
    const Shaders& shaders = TheShaders();
    if (!material) {
        glUniform4f(shaders.tint, 1, 1, 1, 1);
        glUniform4f(shaders.rim, 0, 0, 0, 1);
        return;
    }
    const Color color = material->Get<Color>("_Color", {});
    const Vector3 tint = ToLinear(color);
    glUniform4f(shaders.tint, tint.x, tint.y, tint.z, color.a * material->Get<float>("_Alpha", 1));
    const Vector3 rim =
        ToLinear(material->Get<Color>("_RimColor", {0, 0, 0, 1}), material->Get<float>("_RimIntensity", 1));
    glUniform4f(shaders.rim, rim.x, rim.y, rim.z, std::max(material->Get<float>("_RimPower", 3), 0.01f));
}

void DrawThings(const std::vector<Thing>& things, std::size_t from, std::size_t to, FrameCost& cost) {
    const Shaders& shaders = TheShaders();
    const Material* material = nullptr;
    SetMaterial(nullptr);
    bool isSkinned = false, isLit = true;
    glUniform1i(shaders.isSkinned, isSkinned);
    glUniform1i(shaders.isLit, isLit);
    for (std::size_t i = from; i < to; ++i) {
        const Thing& thing = things[i];
        const MeshCopy& copy = CopyOf(thing.renderer->mesh);
        if (thing.material != material) SetMaterial(material = thing.material);
        const bool lit = thing.part->surface == Surface::Solid;
        if (lit != isLit) glUniform1i(shaders.isLit, isLit = lit);
        if (copy.isSkinned != isSkinned) glUniform1i(shaders.isSkinned, isSkinned = copy.isSkinned);
        if (isSkinned) {
            const std::vector<Matrix4>& joints = thing.renderer->JointMatrices();
            const std::size_t count = std::min<std::size_t>(joints.size(), kJoints);
            if (count == 0) continue;
            float rows[kJoints * 12];
            for (std::size_t joint = 0; joint < count; ++joint) {
                for (int row = 0; row < 3; ++row) {
                    for (int column = 0; column < 4; ++column) {
                        rows[joint * 12 + row * 4 + column] = joints[joint].m[column * 4 + row];
                    }
                }
            }
            glUniform4fv(shaders.joints, static_cast<GLsizei>(count * 3), rows);
        }
        glUniformMatrix4fv(shaders.place, 1, GL_FALSE, thing.renderer->Object().World().m);
        glBindVertexArray(copy.vertexArray);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(thing.part->indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t{thing.part->firstIndex} * sizeof(uint32_t)));
        ++cost.calls;
        cost.triangles += static_cast<int32_t>(thing.part->indexCount / 3);
    }
}

void DrawSky(const Camera& camera, FrameCost& cost) {
    const auto& sky = Surroundings::Current().sky;
    if (camera.orthographic || sky.size() < 2) return;
    const GLuint program = TheShaders().sky;
    const auto at = [&](const char* name) { return glGetUniformLocation(program, name); };
    const SceneObject& object = camera.Object();
    const float half = std::tan(camera.fieldOfView * kToRadians * 0.5f);
    const float aspect = camera.Projection().m[5] / camera.Projection().m[0];
    float stops[8 * 4];
    const std::size_t count = std::min<std::size_t>(sky.size(), 8);
    for (std::size_t i = 0; i < count; ++i) {
        const Color& c = sky[i].second;
        const float grey = c.r * 0.299f + c.g * 0.587f + c.b * 0.114f;
        const float parts[] = {Lerp(c.r, grey, camera.grey), Lerp(c.g, grey, camera.grey), Lerp(c.b, grey, camera.grey),
                               sky[i].first};
        std::copy(parts, parts + 4, stops + i * 4);
    }
    glUseProgram(program);
    Set(at("middle"), object.Forward());
    Set(at("right"), object.Right() * (half * aspect));
    Set(at("up"), object.Up() * half);
    glUniform4fv(at("stops"), static_cast<GLsizei>(count), stops);
    glUniform1i(at("count"), static_cast<GLint>(count));
    glDisable(GL_DEPTH_TEST);
    glBindVertexArray(TheShaders().noArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    ++cost.calls;
}

void DrawShadows(const Camera& camera, FrameCost& cost) {
    if (g_shadows.empty() || camera.orthographic) return;
    struct Corner {
        Vector3 position;
        Vector2 corner;
    };
    static std::vector<Corner> corners;
    corners.clear();
    const Vector3 sun = Surroundings::Current().sunFrom;
    const Vector3 shift = Vector3{-sun.x, 0, -sun.z}.Normalized() * 0.2f;
    for (const MeshRenderer* renderer : g_shadows) {
        const SceneObject& object = renderer->Object();
        const float half = CopyOf(renderer->mesh).width * object.WorldScale().x;  // the disc is twice as wide as they
        const Vector3 middle = object.Position() + shift * object.WorldScale().x + Vector3{0, 0.03f, 0};
        const auto corner = [&](float x, float z) { return Corner{middle + Vector3{x * half, 0, z * half}, {x, z}}; };
        const Corner square[] = {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)};
        for (const int i : {0, 1, 2, 2, 3, 0}) corners.push_back(square[i]);
    }
    const GLuint program = TheShaders().shadow;
    glUseProgram(program);
    glUniformMatrix4fv(glGetUniformLocation(program, "toClip"), 1, GL_FALSE, (camera.Projection() * camera.View()).m);
    Set(glGetUniformLocation(program, "eye"), camera.Object().Position());
    glBindVertexArray(TheShaders().shadowArray);
    glBindBuffer(GL_ARRAY_BUFFER, TheShaders().shadowBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
                 GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(corners.size()));
    ++cost.calls;
    cost.triangles += static_cast<int32_t>(corners.size() / 3);
}

}  // namespace

void WorldPainter::Begin(const Camera& camera) {
    for (auto* list : {&g_sky, &g_solid, &g_blended}) list->clear();
    g_shadows.clear();
    const Frustum frustum(camera);
    const Vector3 eye = camera.Object().Position(), forward = camera.Object().Forward();
    for (MeshRenderer* renderer : MeshRenderer::All()) {
        if (!renderer->mesh || !camera.Sees(renderer->Object().Layer()) || !frustum.Touches(renderer->WorldBounds()))
            continue;
        const float distance = Dot(renderer->WorldBounds().Center() - eye, forward);
        for (std::size_t i = 0; i < renderer->mesh->parts.size(); ++i) {
            const MeshPart& part = renderer->mesh->parts[i];
            const Material* material = i < renderer->materials.size() ? renderer->materials[i].get() : nullptr;
            const bool isFaded =
                material && (material->Get<float>("_Alpha", 1) < 1 || material->Get<Color>("_Color").a < 1);
            const bool isBlended = part.surface == Surface::Blend || isFaded;
            int32_t queue = isBlended ? kInterfaceQueue : 2000;
            if (material && (material->queue != 2000)) queue = material->queue;
            const Thing thing{renderer, material, &part, distance, queue};
            if (part.surface == Surface::Sky)
                g_sky.push_back(thing);
            else
                (queue < kBlendedQueue ? g_solid : g_blended).push_back(thing);
        }
        if (renderer->castsShadow) g_shadows.push_back(renderer);
    }
    // Near things first: what they hide costs nothing.
    std::sort(g_solid.begin(), g_solid.end(), [](const Thing& a, const Thing& b) { return a.distance < b.distance; });
    std::sort(g_blended.begin(), g_blended.end(), [](const Thing& a, const Thing& b) {
        return a.queue != b.queue ? a.queue < b.queue : a.distance > b.distance;
    });
}

void WorldPainter::Draw(const Camera& camera, Layer layer, FrameCost& cost) {
    const auto above = std::partition_point(g_blended.begin(), g_blended.end(),
                                            [](const Thing& thing) { return thing.queue < kInterfaceQueue; });
    // Without widgets between them all blended things come together.
    const auto split = camera.orthographic ? static_cast<std::size_t>(above - g_blended.begin()) : g_blended.size();
    glDisable(GL_CULL_FACE);
    glDepthFunc(GL_LEQUAL);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (layer == Layer::BelowInterface) {
        glDepthMask(GL_FALSE);
        glDisable(GL_BLEND);
        if (camera.clearFlags == ClearFlags::Sky) DrawSky(camera, cost);
        SetView(camera);
        if (!g_sky.empty()) {
            glDisable(GL_DEPTH_TEST);
            glEnable(GL_BLEND);
            SetFog(camera, false);
            DrawThings(g_sky, 0, g_sky.size(), cost);
        }
        glEnable(GL_DEPTH_TEST);
        if (!g_solid.empty()) {
            glDisable(GL_BLEND);
            glDepthMask(GL_TRUE);
            SetFog(camera, true);
            DrawThings(g_solid, 0, g_solid.size(), cost);
            glDepthMask(GL_FALSE);
        }
        glEnable(GL_BLEND);
        DrawShadows(camera, cost);
        if (split == 0) return;
        SetView(camera);
        SetFog(camera, true);
        DrawThings(g_blended, 0, split, cost);
    } else if (split < g_blended.size()) {
        glEnable(GL_DEPTH_TEST);
        glDepthMask(GL_FALSE);
        glEnable(GL_BLEND);
        SetView(camera);
        SetFog(camera, false);
        DrawThings(g_blended, split, g_blended.size(), cost);
    }
}

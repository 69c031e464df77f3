#pragma once
#include <memory>
#include <unordered_map>
#include <variant>
#include <vector>

#include "platform/assets/assets.h"
#include "platform/base/math.h"
#include "platform/objects/component.h"

class Texture;

struct MeshVertex {
    Vector3 position, normal;
    Vector4 color{1, 1, 1, 1};  // linear; on lit materials a is the share of light from outside, else opacity
    uint8_t joint = 0;          // each vertex hangs on one joint
    Vector2 uv;
};

// Blended parts come after the solid ones and write no depth. Sky comes before all others: blended too, unlit, without
// fog and depth.
enum class Surface : uint8_t { Solid, Blend, Sky };

struct MeshPart {
    Surface surface = Surface::Solid;
    uint32_t firstIndex = 0, indexCount = 0;
};

// Triangles in the client's axes. The drawing room keeps its own copy for each mesh.
class Mesh : public Asset {
public:
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<MeshPart> parts;
    std::vector<Matrix4> inverseBind;  // per joint; empty = not skinned
    Bounds bounds;                     // of the rest pose, widened for clips
};

// Named values that the game changes, "_Color", "_RimPower", "_Alpha" …; shared, or an object's own copy.
class Material {
public:
    using Value = std::variant<float, int32_t, Vector4, Color, std::shared_ptr<Texture>>;
    std::string shader;    // "" = the usual look
    int32_t queue = 2000;  // above 2500 drawn after the solid things, from far to near
    bool isOwn = false;    // belongs to one renderer; a copy of that gets its own
    std::unordered_map<std::string, Value> values;
    std::unordered_map<std::string, Vector4> textureScale;  // x, y scale; z, w offset

    template <class T>
    T Get(const std::string& name, T otherwise = {}) const {
        const auto found = values.find(name);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : otherwise;
    }
};

template <>
struct FieldKindOf<std::vector<std::shared_ptr<Material>>> {
    static const FieldKind kind;
};

// What shows something in the world, in its object's layer.
class Renderer : public Component {
public:
    std::vector<std::shared_ptr<Material>> materials;  // missing ones use the usual look
    int32_t order = 0;                                 // among blended things of one queue: higher ones lie above

    std::shared_ptr<Material> OwnMaterial(std::size_t index = 0);  // copied from the shared one on first use
    virtual const Bounds& WorldBounds() const = 0;
};

class Animator;

// Shows a mesh at its object's place, bent by the animator's joints when it is skinned.
class MeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;  // with one material for each part
    Ref<Animator> animator;
    bool castsShadow = false;  // a soft disc on the ground below

    void Enabled() override;
    void Disabled() override;

    const Bounds& WorldBounds() const override;
    // For drawing, one for each joint: from the mesh at rest to the object's space; Object().World() comes after them.
    // Empty when not skinned. The pose is worked out here, so ask only for what is drawn.
    const std::vector<Matrix4>& JointMatrices() const;

    static const std::vector<MeshRenderer*>& All();  // the enabled ones

private:
    std::size_t m_index = 0;
    mutable Bounds m_bounds;
    mutable uint32_t m_boundsVersion = 0;
};

// A scene's light, fog and sky, taken from its file.
struct Surroundings {
    Vector3 sunFrom{-7, 10, 6};
    Color sun = Color::Hex(0xFFE2B0), skyLight = Color::Hex(0xC9DCEB), groundLight = Color::Hex(0x7A6A52);
    float sunStrength = 0.92f, ambientStrength = 0.48f;
    Color fog = Color::Hex(0xC9DDDA);
    float fogFrom = 30, fogTo = 62;
    std::vector<std::pair<float, Color>> sky;  // from the horizon (0) up to the zenith (1)

    static Surroundings& Current();
};

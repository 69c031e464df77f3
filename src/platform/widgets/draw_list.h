#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "platform/base/math.h"

class Texture;
class Camera;
class DrawPanel;
class Material;

struct UiVertex {
    Vector3 position;  // world space
    Vector2 uv;        // from the top left
    Color32 color;
};

enum class UiShader : uint8_t { Plain, Gray, Material };

// One draw call of the interface: four vertices a quad, triangles 0-1-2 and 2-3-0.
struct UiBatch {
    std::shared_ptr<Texture> texture;    // none = white
    std::shared_ptr<Material> material;  // only with UiShader::Material
    UiShader shader = UiShader::Plain;
    bool isClipped = false;
    Matrix4 toClip;        // world to the clip rectangle's space, where it spans -1 to 1
    Vector2 softness;      // of the clip's edges, as a part of its half size
    int32_t queue = 3000;  // models between widgets sort by this, then by z
    uint32_t firstQuad = 0, quadCount = 0;
};

// What the widgets of one camera look like now. Kept between frames: the version moves only when something changed.
struct UiDrawList {
    std::vector<UiVertex> vertices;
    std::vector<UiBatch> batches;
    std::vector<std::pair<const DrawPanel*, uint32_t>> panels;  // in drawing order; how many quads end with it
    uint32_t version = 0;
};

// Built by the widgets' room for every camera that sees any; asked for by the drawing room in each frame.
const UiDrawList& BuildUiDrawList(Camera& camera);

#pragma once
#include "platform/draw/graphics.h"
#include "platform/world/mesh.h"

class Texture;

// The graphics interface's copies of what the game holds in memory. Made on first use, dropped when the game let go.
struct TextureCopy {
    GLuint name = 0;
    Vector2 scale{1, 1};  // from the texture's uv to the copy's: a sheet that still grows fills a part of its height
};
const TextureCopy& CopyOf(const std::shared_ptr<Texture>& texture);  // none = white
// For a texture without pixels: the graphics interface draws into the copy.
GLuint DrawnCopyOf(const std::shared_ptr<Texture>& texture);

struct MeshCopy {
    GLuint vertexArray = 0;
    struct Part {
        uint32_t firstIndex, indexCount;
    };
    std::vector<Part> parts;  // as the mesh has them
    bool isSkinned = false;
    bool hidesBacks = false;  // triangles that face away are not to be drawn
    float width = 0;          // of a figure where it stands, for its shadow
};
const MeshCopy& CopyOf(const std::shared_ptr<Mesh>& mesh);

void DropUnusedCopies();

#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/world/mesh.h"
#include "platform/world/rig.h"

// What a glTF file holds, already in the client's axes. Throws an error that names the fault.
struct GltfFile {
    struct Part {
        int32_t joint = 0;           // its node
        std::shared_ptr<Mesh> mesh;  // unskinned ones stand at their node's place already
    };
    struct Lens {
        int32_t joint = 0;
        float fieldOfView = 60, nearPlane = 0.3f, farPlane = 1000;
    };

    std::vector<Part> parts;
    std::shared_ptr<Rig> rig;  // all nodes
    std::optional<Lens> camera;
    std::optional<Surroundings> surroundings;

    explicit GltfFile(const std::string& bytes);
};

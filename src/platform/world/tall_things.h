#pragma once
#include <memory>
#include <vector>

#include "platform/world/mesh.h"

// A scene's scenery comes as a few wide meshes. Takes out of them what is tall enough to hide somebody on the ground:
// each tree, house and piece of a wall becomes a mesh of its own.
std::vector<std::shared_ptr<Mesh>> TakeTallThings(const std::vector<std::shared_ptr<Mesh>>& scenery,
                                                  const Bounds& ground);

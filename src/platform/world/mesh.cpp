/*
 * Keeps the list of enabled mesh renderers and works out what drawing needs of each: its box in
 * the world and its joint matrices. Enabled and Disabled keep the shared list and each renderer's
 * index in step. Materials are shared until OwnMaterial copies one, and cloning the materials
 * field duplicates just those own ones.
 */
#include "platform/world/mesh.h"

#include "platform/objects/scene_object.h"
#include "platform/world/animator.h"

const FieldKind FieldKindOf<std::vector<std::shared_ptr<Material>>>::kind{
    nullptr, nullptr, [](void* to, const void* from, const CloneMap&) {
        using Field = std::vector<std::shared_ptr<Material>>;
        Field& copies = *static_cast<Field*>(to);
        copies = *static_cast<const Field*>(from);
        for (auto& material : copies) {
            if (material && material->isOwn) material = std::make_shared<Material>(*material);
        }
    }};

SCRIPT(MeshRenderer, (mesh, materials, order, animator, castsShadow), ())

namespace {
std::vector<MeshRenderer*>& Renderers() {
    static auto* renderers = new std::vector<MeshRenderer*>;
    return *renderers;
}
}  // namespace

const std::vector<MeshRenderer*>& MeshRenderer::All() { return Renderers(); }

void MeshRenderer::Enabled() {
    m_index = Renderers().size();
    Renderers().push_back(this);
}

void MeshRenderer::Disabled() {
    auto& all = Renderers();
    // The last renderer moves into the gap, so its index must follow: taking out 1 of 0 to 3 puts
    // 3 at 1. Taking out the last one writes it over itself, then drops it.
    all[m_index] = all.back();
    all[m_index]->m_index = m_index;
    all.pop_back();
}

std::shared_ptr<Material> Renderer::OwnMaterial(std::size_t index) {
    if (materials.size() <= index) materials.resize(index + 1);
    auto& material = materials[index];
    if (!material || !material->isOwn) {
        material = material ? std::make_shared<Material>(*material) : std::make_shared<Material>();
        material->isOwn = true;
    }
    return material;
}

const Bounds& MeshRenderer::WorldBounds() const {
    const uint32_t version = Object().WorldVersion();
    if (version == m_boundsVersion) return m_bounds;
    m_boundsVersion = version;
    m_bounds = {};
    if (!mesh || mesh->bounds.empty) return m_bounds;
    const Bounds& box = mesh->bounds;
    // All eight corners are needed: once the object is turned, min and max alone no longer span
    // the box.
    for (int corner = 0; corner < 8; ++corner) {
        m_bounds.Add(Object().World().Point({corner & 1 ? box.max.x : box.min.x, corner & 2 ? box.max.y : box.min.y,
                                             corner & 4 ? box.max.z : box.min.z}));
    }
    return m_bounds;
}

const std::vector<Matrix4>& MeshRenderer::JointMatrices() const {
    static const std::vector<Matrix4> kNone;
    if (!mesh || mesh->inverseBind.empty() || !animator) return kNone;
    return animator->JointMatrices(*mesh);
}

Surroundings& Surroundings::Current() {
    static Surroundings current;
    return current;
}

#include "platform/world/model.h"

#include "platform/objects/scene_object.h"
#include "platform/world/animator.h"
#include "platform/world/mesh.h"
#include "platform/world/rig.h"

namespace {
constexpr const char* kPlaces[] = {"hit", "weapon", "wing", "head"};

template <class T>
T& AddAsleep(SceneObject& object) {
    return static_cast<T&>(*object.AddAsleep(ComponentMaker::Make<T>()));
}
}  // namespace

Model::Model(std::vector<std::shared_ptr<Mesh>> meshes, std::shared_ptr<Rig> rig)
    : m_meshes(std::move(meshes)), m_rig(std::move(rig)) {
    if (m_rig && m_rig->skin.empty() && m_rig->clips.empty()) m_rig = nullptr;
    if (m_rig && m_rig->FindJoint("hit") >= 0) m_rig->Complete();
}

void Model::Build(SceneObject& root) const {
    Animator* animator = nullptr;
    if (m_rig) {
        animator = &AddAsleep<Animator>(root);
        animator->rig = m_rig;
        for (const char* name : kPlaces) {
            const int32_t joint = m_rig->FindJoint(name);
            if (joint >= 0) animator->AddPlace(joint, *SceneObject::Create(name, &root));
        }
    }
    for (const auto& mesh : m_meshes) {
        auto& renderer = AddAsleep<MeshRenderer>(root);
        renderer.mesh = mesh;
        if (!mesh->inverseBind.empty()) renderer.animator = animator;
        renderer.castsShadow = animator && m_rig->FindJoint("hit") >= 0;
    }
    AssetScript::Apply(Name(), root);
}

std::shared_ptr<Model> Model::Placeholder() {
    static const std::shared_ptr<Model> kModel = [] {
        auto mesh = std::make_shared<Mesh>();
        // A slim column with a point on top, as high as a human.
        const Vector4 color{0.35f, 0.42f, 0.4f, 1};
        constexpr int kSides = 6;
        for (int i = 0; i < kSides; ++i) {
            const auto at = [](int side, float radius, float y) {
                const float angle = static_cast<float>(side) * 2 * kPi / kSides;
                return Vector3{std::sin(angle) * radius, y, std::cos(angle) * radius};
            };
            const Vector3 corners[] = {at(i, 0.3f, 0),        at(i, 0.4f, 1.5f),  at(i + 1, 0.4f, 1.5f), at(i, 0.3f, 0),
                                       at(i + 1, 0.4f, 1.5f), at(i + 1, 0.3f, 0), at(i, 0.4f, 1.5f),     {0, 2, 0},
                                       at(i + 1, 0.4f, 1.5f)};
            for (int corner = 0; corner < 9; ++corner) {
                const int face = corner / 3 * 3;
                mesh->indices.push_back(static_cast<uint32_t>(mesh->vertices.size()));
                mesh->vertices.push_back(
                    {corners[corner],
                     Cross(corners[face + 1] - corners[face], corners[face + 2] - corners[face]).Normalized(), color});
                mesh->bounds.Add(corners[corner]);
            }
        }
        mesh->parts.push_back({Surface::Solid, 0, static_cast<uint32_t>(mesh->indices.size())});
        auto rig = std::make_shared<Rig>();
        rig->joints = {{"root"},
                       {"hit", 0, {0, 1, 0}},
                       {"weapon", 0, {0.4f, 1, 0.1f}},
                       {"wing", 0, {0, 1.3f, -0.3f}},
                       {"head", 0, {0, 1.7f, 0}}};
        rig->Complete();
        return std::make_shared<Model>(std::vector{mesh}, rig);
    }();
    return kModel;
}

namespace {
struct KnownScript {
    std::string asset, script, object;
    AssetScript::Fields fields;
};
std::vector<KnownScript>& KnownScripts() {
    static auto* scripts = new std::vector<KnownScript>;
    return *scripts;
}

bool Matches(std::string_view pattern, std::string_view name) {
    const std::size_t star = pattern.find('*');
    if (star == std::string_view::npos) return pattern == name;
    const std::string_view before = pattern.substr(0, star), after = pattern.substr(star + 1);
    return name.size() >= before.size() + after.size() && name.starts_with(before) && name.ends_with(after);
}
}  // namespace

AssetScript::AssetScript(std::string asset, std::string script, Fields fields, std::string object) {
    KnownScripts().push_back({std::move(asset), std::move(script), std::move(object), std::move(fields)});
}

void AssetScript::Apply(const std::string& asset, SceneObject& root) {
    for (const KnownScript& known : KnownScripts()) {
        if (!Matches(known.asset, asset)) continue;
        const auto fail = [&](const std::string& what) {
            PlatformLog(LogKind::Error, asset + ", script " + known.script + ": " + what);
        };
        const ScriptClass* script = ScriptClass::Find(known.script);
        SceneObject* object = known.object.empty() ? &root : root.FindBelow(known.object);
        if (!script || !object) {
            fail(script ? "no object " + known.object : "no such class");
            continue;
        }
        Component* component = object->AddAsleep(script->make());
        for (const auto& [name, value] : known.fields) {
            const auto [field, kind] = FindField(*component, name);
            if (!field) {
                fail("no field " + name);
            } else if (kind->kind->bind) {
                SceneObject* target = root.FindBelow(value);  // optional: not every model has all places
                if (target) kind->kind->bind(field, *target);
            } else if (!kind->kind->read(field, value)) {
                fail("field " + name + " can't be " + value);
            }
        }
    }
}

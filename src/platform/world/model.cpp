/*
 * Turns meshes and a rig into a template whose copies carry a renderer for each mesh and, when a
 * rig is kept, an animator with objects at the places where things hang. Build then goes through
 * two lists by asset name, first parts, then scripts. The constructors of AssetPart and
 * AssetScript fill these lists, so an entry has to exist before a copy is built to have an effect
 * on it.
 */
#include "platform/world/model.h"

#include "platform/objects/scene_object.h"
#include "platform/world/animator.h"
#include "platform/world/mesh.h"
#include "platform/world/rig.h"

namespace {
// The joints that things hang on. The game turns wings forward by a right angle when it hangs them up.
constexpr const char* kWingJoint = "wing, turned back";
constexpr std::pair<const char*, const char*> kPlaces[] = {
    {"hit", "hit"}, {"weapon", "weapon"}, {"wing", kWingJoint}, {"head", "head"}};

template <class T>
T& AddAsleep(SceneObject& object) {
    return static_cast<T&>(*object.AddAsleep(ComponentMaker::Make<T>()));
}
}  // namespace

Model::Model(std::vector<std::shared_ptr<Mesh>> meshes, std::shared_ptr<Rig> rig)
    : m_meshes(std::move(meshes)), m_rig(std::move(rig)) {
    if (const int32_t wing = m_rig ? m_rig->FindJoint("wing") : -1; wing >= 0) {
        // The added joint hangs on "wing" and turns back by 90 degrees about x, to make up for the
        // right angle that the game adds. kPlaces then shows it under the plain name "wing".
        m_rig->joints.push_back({kWingJoint, wing, {}, Quaternion::FromEuler({-90, 0, 0})});
    }
    // A joint "hit" marks a figure, whose rig is kept even without clips. Any other rig without
    // clips is dropped, so Build adds no animator for it.
    const bool isFigure = m_rig && m_rig->FindJoint("hit") >= 0;
    if (isFigure)
        m_rig->Complete();
    else if (m_rig && m_rig->clips.empty())
        m_rig = nullptr;
}

void Model::Build(SceneObject& root) const {
    Animator* animator = nullptr;
    if (m_rig) {
        animator = &AddAsleep<Animator>(root);
        animator->rig = m_rig;
        for (const auto& [name, place] : kPlaces) {
            const int32_t joint = m_rig->FindJoint(place);
            if (joint >= 0) animator->AddPlace(joint, *SceneObject::Create(name, &root));
        }
    }
    for (const auto& mesh : m_meshes) {
        auto& renderer = AddAsleep<MeshRenderer>(root);
        renderer.mesh = mesh;
        // A skinned mesh whose rig was dropped gets null here, and its JointMatrices then come
        // back empty.
        if (!mesh->inverseBind.empty()) renderer.animator = animator;
        renderer.castsShadow = animator && m_rig->FindJoint("hit") >= 0;
    }
    // Parts come first, so that the fields of a script can refer to them by the names they get
    // there.
    AssetPart::Apply(Name(), root);
    AssetScript::Apply(Name(), root);
}

namespace {
struct KnownScript {
    std::string asset, script, object;
    AssetScript::Fields fields;
};
std::vector<KnownScript>& KnownScripts() {
    // Made on first use, since entries can come from static objects in other files, whose order of
    // construction is open.
    static auto* scripts = new std::vector<KnownScript>;
    return *scripts;
}

bool Matches(std::string_view pattern, std::string_view name) {
    const std::size_t star = pattern.find('*');
    if (star == std::string_view::npos) return pattern == name;
    const std::string_view before = pattern.substr(0, star), after = pattern.substr(star + 1);
    // The length check keeps the two ends from sharing letters: "ab*ba" must not match "aba",
    // which starts and ends right but has fewer than 4.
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
            // A field whose kind has bind takes an object's name, looked up from the root even
            // when the script sits on an object further down. Other fields are read from the text
            // itself.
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

namespace {
struct KnownPart {
    std::string asset, part, object;
};
std::vector<KnownPart>& KnownParts() {
    static auto* parts = new std::vector<KnownPart>;
    return *parts;
}
}  // namespace

AssetPart::AssetPart(std::string asset, std::string part, std::string object) {
    KnownParts().push_back({std::move(asset), std::move(part), std::move(object)});
}

void AssetPart::Apply(const std::string& asset, SceneObject& root) {
    for (const KnownPart& known : KnownParts()) {
        if (!Matches(known.asset, asset)) continue;
        const auto part = AssetStore::Get().Load<Template>(known.part);
        SceneObject* object = part ? part->Instantiate(&root) : nullptr;
        if (!object) continue;
        object->SetName(known.object);
        object->SetActive(false);
    }
}

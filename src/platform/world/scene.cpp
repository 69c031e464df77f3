/*
 * Turns .glb files into scenes or models and changes from one scene to the next. A file with
 * surroundings becomes a template that builds objects, ground, camera and portals; without them it
 * becomes a model. LoadScene only notes what is wanted. A step in each frame waits for the
 * request, clears the old scene and then builds the new one, and there is a single place for what
 * is pending.
 */
#include "platform/world/scene.h"

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/clip_player.h"
#include "platform/world/gltf.h"
#include "platform/world/mesh.h"
#include "platform/world/model.h"
#include "platform/world/navigation.h"
#include "platform/world/tall_things.h"

namespace {
// Adds a component without waking it, so that its fields can be filled in before Created reads
// them, as SceneFrame needs.
template <class T>
T& AddAsleep(SceneObject& object) {
    return static_cast<T&>(*object.AddAsleep(ComponentMaker::Make<T>()));
}

// What holds for the whole scene while it stands.
class SceneFrame : public Component {
public:
    Surroundings surroundings;
    std::shared_ptr<Navigation> ground;

    void Created() override {
        Surroundings::Current() = surroundings;
        Navigation::Use(ground);
    }
    void Destroyed() override {
        // If another scene's ground is in use by now, that one stays.
        if (Navigation::Current() == ground) Navigation::Use(nullptr);
    }
};

Camera& AddMainCamera(SceneObject& root) {
    SceneObject* object = SceneObject::Create("Main Camera", &root);
    auto& camera = AddAsleep<Camera>(*object);
    camera.nearPlane = 1;
    camera.farPlane = 300;
    camera.fieldOfView = 29;  // a figure is a seventh of the picture high
    camera.background = Surroundings().fog;
    return camera;
}

class SceneTemplate : public Template {
public:
    // Takes the mesh of the first part named "walk" as the ground to walk on. This is done once at
    // loading, and all builds share the result.
    explicit SceneTemplate(GltfFile file) : m_file(std::move(file)) {
        for (auto part = m_file.parts.begin(); part != m_file.parts.end(); ++part) {
            if (Name(part->joint) != "walk") continue;
            m_ground = std::make_shared<Navigation>(*part->mesh);
            // Taken out of the part, so that it neither counts as scenery below nor gets drawn by
            // Build. Its bounds are copied before the mesh can go.
            const Bounds ground = std::exchange(part->mesh, nullptr)->bounds;
            std::vector<std::shared_ptr<Mesh>> scenery;
            for (const GltfFile::Part& other : m_file.parts) {
                if (other.mesh && IsSolid(*other.mesh)) scenery.push_back(other.mesh);
            }
            m_tallThings = TakeTallThings(scenery, ground);
            break;
        }
    }

protected:
    // Meshes come first, then the other joints and the camera, and last what needs finished
    // objects: clips, portals and the script.
    void Build(SceneObject& root) const override {
        root.SetName(Template::Name());
        auto& frame = AddAsleep<SceneFrame>(root);
        frame.surroundings = *m_file.surroundings;
        frame.ground = m_ground;

        const auto& joints = m_file.rig->joints;
        // Numbered like the joints, so that parents and the clip player's targets are found by the
        // joint's number. The place of "walk" can stay empty.
        std::vector<Ref<SceneObject>> objects(joints.size());
        for (const GltfFile::Part& part : m_file.parts) {
            if (!part.mesh) continue;
            SceneObject* object = SceneObject::Create(Name(part.joint), &root);
            auto& renderer = AddAsleep<MeshRenderer>(*object);
            renderer.mesh = part.mesh;
            renderer.order = IsSolid(*part.mesh) ? 0 : -1;  // shadows and light lie on the ground
            objects[static_cast<std::size_t>(part.joint)] = object;
        }
        for (const auto& mesh : m_tallThings) {
            AddAsleep<MeshRenderer>(*SceneObject::Create(kTallThing, &root)).mesh = mesh;
        }
        Camera* camera = nullptr;
        for (std::size_t i = 0; i < joints.size(); ++i) {
            const bool isCamera = m_file.camera && static_cast<std::size_t>(m_file.camera->joint) == i;
            if (isCamera) {
                camera = &AddMainCamera(root);
                camera->fieldOfView = m_file.camera->fieldOfView;
                camera->nearPlane = m_file.camera->nearPlane;
                camera->farPlane = m_file.camera->farPlane;
                objects[i] = &camera->Object();
            } else if (!objects[i]) {
                // Its mesh went into the navigation, so there is nothing to stand here.
                if (joints[i].name == "walk") continue;
                objects[i] = SceneObject::Create(joints[i].name, &root);
            } else {
                continue;  // a mesh stands at its place already
            }
            const int32_t parent = joints[i].parent;
            // Joints stand after their parents, so the parent's object has been made by now. The
            // local place is set after this, as it counts from the parent.
            if (parent >= 0) objects[i]->SetParent(objects[static_cast<std::size_t>(parent)]);
            objects[i]->SetLocalPosition(joints[i].position);
            objects[i]->SetLocalRotation(joints[i].rotation);
            objects[i]->SetLocalScale(joints[i].scale);
        }
        if (!camera) {
            // The game's view, until its own camera follows somebody.
            camera = &AddMainCamera(root);
            const SceneObject* spawn = root.Find("spawn_player");
            const Vector3 middle = spawn ? spawn->Position() : Vector3{};
            // A spawn at (10, 0, 5) puts the camera at (27, 17, -12), about 28 units from the
            // point it looks at and some 32 degrees above it. Without a spawn the origin is the
            // middle.
            camera->Object().SetPosition(middle + Vector3{17, 17, -17});
            camera->Object().LookAt(middle + Vector3{0, 2, 0});
        }
        camera->background = m_file.surroundings->fog;
        if (!m_file.rig->clips.empty()) {
            auto& player = AddAsleep<ClipPlayer>(camera->Object());
            player.rig = m_file.rig;
            player.targets = objects;
        }
        for (const auto& object : objects) {
            // "portal_town" leads to the scene of that name; a portal that leads nowhere yet is not shown.
            const std::string_view name = object ? std::string_view(object->Name()) : "";
            // The prefix is tested first, as substr(7) throws for a name shorter than that.
            if (!name.starts_with("portal_") || !AssetStore::Get().Has(name.substr(7))) continue;
            if (const auto portal = AssetStore::Get().Load<Template>("chuansongzhen")) portal->Instantiate(object);
        }
        // Comes last, so that the script meets the whole scene.
        AssetScript::Apply(Template::Name(), root);
    }

private:
    // One part of another surface is enough to make the whole mesh not solid. A mesh without parts
    // counts as solid.
    static bool IsSolid(const Mesh& mesh) {
        return std::all_of(mesh.parts.begin(), mesh.parts.end(),
                           [](const MeshPart& part) { return part.surface == Surface::Solid; });
    }
    const std::string& Name(int32_t joint) const { return m_file.rig->joints[static_cast<std::size_t>(joint)].name; }

    GltfFile m_file;
    // Null when the file has no "walk" part.
    std::shared_ptr<Navigation> m_ground;
    std::vector<std::shared_ptr<Mesh>> m_tallThings;
};

// Scenes tell their fog and light, models don't.
std::shared_ptr<Asset> LoadGltf(const std::string&, std::string bytes) {
    GltfFile file(bytes);
    if (file.surroundings) return std::make_shared<SceneTemplate>(std::move(file));
    std::vector<std::shared_ptr<Mesh>> meshes;
    for (auto& part : file.parts) meshes.push_back(std::move(part.mesh));
    return std::make_shared<Model>(std::move(meshes), file.rig);
}
const AssetKind kGltf(".glb", &LoadGltf);
}  // namespace

struct SceneLoading {
    std::string name;
    std::shared_ptr<LoadRequest> request;
    std::shared_ptr<SceneLoad> load;

    static SceneLoading& Pending() {
        // Never deleted, so it can still be used while other static objects are destroyed at exit.
        static auto* pending = new SceneLoading;
        return *pending;
    }

    // Does nothing until the request is done, then takes two calls: the first sets the progress to
    // a half, the next one changes the scene.
    static void Step() {
        // A copy, because the pending entry is emptied below while its request and load are still
        // needed.
        const SceneLoading now = Pending();
        if (!now.request || !now.request->IsDone()) return;
        if (now.load->m_progress < 0.5f) {  // one frame to draw the bar in
            now.load->m_progress = 0.5f;
            return;
        }
        // Emptied before anything is built: a LoadScene called while the new scene wakes up is
        // then kept for later frames.
        Pending() = {};
        Scene::Clear();
        // Null as well when the name belongs to something else than a scene, such as a model. The
        // old scene is gone by then, so an empty one with a camera takes its place.
        const auto scene = std::dynamic_pointer_cast<SceneTemplate>(now.request->Result());
        if (!scene || !scene->Instantiate()) {
            PlatformLog(LogKind::Error, "there is no scene \"" + now.name + "\"");
            SceneObject* root = SceneObject::Create(now.name);
            AddMainCamera(*root);
            root->Wake();
        }
        // Also after a failure, so that whoever waits for the end of the loading gets there.
        now.load->m_progress = 1;
    }
};

namespace {
const FrameHook kStep(FrameMoment::Answers, &SceneLoading::Step);
// What was on its way when a run ended doesn't clear the next one's scene.
const FrameHook kEnd(FrameMoment::End, [] { SceneLoading::Pending() = {}; });
}  // namespace

// Returns at once, and the result tells the progress. A call while another scene is pending takes
// its place, and the earlier result then moves no further.
std::shared_ptr<SceneLoad> LoadScene(std::string name) {
    auto load = std::make_shared<SceneLoad>();
    // Has to come before the next line, which moves the name away.
    auto request = AssetStore::Get().Request(name);
    SceneLoading::Pending() = {std::move(name), std::move(request), load};
    return load;
}

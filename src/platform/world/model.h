#pragma once
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

#include "platform/assets/assets.h"

class Mesh;
class Rig;

// A figure, weapon or thing. Its copy carries a MeshRenderer and, when it has clips, an Animator; of the joints only
// the places that things hang on are objects below it: "hit", "weapon", "wing", "head". The model "Placeholder" stands
// in for a missing figure; like each of them it has all the clips and events that the game waits for.
class Model : public Template {
public:
    Model(std::vector<std::shared_ptr<Mesh>> meshes, std::shared_ptr<Rig> rig);

    const std::vector<std::shared_ptr<Mesh>>& Meshes() const { return m_meshes; }
    const std::shared_ptr<Rig>& GetRig() const { return m_rig; }  // null when nothing moves

protected:
    void Build(SceneObject& root) const override;

private:
    std::vector<std::shared_ptr<Mesh>> m_meshes;
    std::shared_ptr<Rig> m_rig;
};

// Puts a component of the game on models or scenes, with its fields set before its first call. A "*" in the name
// stands for any text; a field that refers takes the name of an object below:
//     static const AssetScript kBody("ZS*", "PlayerMeshControl", {{"m_hitBone", "hit"}, {"m_weaponBone", "weapon"}});
struct AssetScript {
    using Fields = std::vector<std::pair<std::string, std::string>>;
    AssetScript(std::string asset, std::string script, Fields fields = {}, std::string object = {});

    static void Apply(const std::string& asset, SceneObject& root);  // called by the templates
};

// Hangs another model or effect below each copy of a model, hidden until the game shows it.
struct AssetPart {
    AssetPart(std::string asset, std::string part, std::string object);
    static void Apply(const std::string& asset, SceneObject& root);
};

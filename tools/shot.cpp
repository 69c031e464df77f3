// Saves what a layout, a model or a scene looks like:
//     shot UIArena out.png
//     shot town out.png
//     shot town out.png --from 30,20,-10 --at 34,0,34
//     shot ZS01_LV01_BuYi out.png --clip move --time 0.3
//     shot fx_slash_gold out.png --time 0.2
//     shot UIArena out.png --size 1920x1080 --scene town
#include <cstdio>
#include <filesystem>

#include "platform/device/files.h"
#include "platform/draw/picture.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/animator.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/scene.h"

namespace {

void Step(float seconds) {
    for (float left = seconds; left > 0; left -= 0.02f) Loop::Get().Step(0.02f);
}

Vector3 ReadPoint(const std::string& text, const Vector3& otherwise) {
    const std::vector<std::string> parts = Split(text, ',');
    if (parts.size() != 3) return otherwise;
    return {ReadFloat(parts[0]).value_or(0), ReadFloat(parts[1]).value_or(0), ReadFloat(parts[2]).value_or(0)};
}

bool OpenScene(const std::string& name) {
    const auto load = LoadScene(name);
    for (int frame = 0; frame < 600 && !load->IsDone(); ++frame) Step(0.02f);
    return load->IsDone();
}

bool IsScene(const std::string& name) {
    return std::filesystem::exists(Files::ProjectFolder() + "/data/scenes/" + name + ".glb");
}

// A figure or an effect alone, seen from the front.
void Show(const Template& thing, std::map<std::string, std::string>& options) {
    Surroundings::Current().sky.clear();
    SceneObject* figure = thing.Instantiate();
    if (auto* animator = figure->Get<Animator>(); animator && !options["clip"].empty()) animator->Play(options["clip"]);
    Step(ReadFloat(options["time"]).value_or(0));
    Bounds bounds;
    for (const Renderer* renderer : figure->AllBelow<Renderer>()) bounds.Add(renderer->WorldBounds());
    auto* camera = SceneObject::Create("Main Camera")->Add<Camera>();
    camera->clearFlags = ClearFlags::Color;
    camera->background = Color::Hex(0x8C9C86);
    camera->fieldOfView = 30;
    const Vector3 middle = bounds.Center();
    const float away = bounds.Size().Length() * 1.15f;
    camera->Object().SetPosition(middle + Vector3{-0.35f, 0.4f, 1}.Normalized() * away);
    camera->Object().LookAt(middle);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr,
                     "shot NAME out.png [--size WxH] [--scene NAME] [--clip NAME] [--time SECONDS]"
                     " [--from x,y,z --at x,y,z --angle DEGREES] [--samples N]\n");
        return 2;
    }
    const std::string name = arguments[1], file = arguments[2];
    std::map<std::string, std::string> options;
    for (int i = 3; i + 1 < count; i += 2) {
        const std::string_view option = arguments[i];
        options[std::string(option.substr(std::min<std::size_t>(2, option.size())))] = arguments[i + 1];
    }
    if (const std::vector<std::string> size = Split(options["size"], 'x'); size.size() == 2) {
        Screen::SetSize(ReadInt(size[0]).value_or(1280), ReadInt(size[1]).value_or(720));
    }
    if (const auto samples = ReadInt(options["samples"])) Picture::SetSamples(*samples);

    const std::shared_ptr<Asset> asset = AssetStore::Get().Load(name);
    if (!asset) return 1;
    if (!options["scene"].empty() && !OpenScene(options["scene"])) return 1;
    const auto thing = std::dynamic_pointer_cast<Template>(asset);
    if (!thing) return std::fprintf(stderr, "%s is nothing that can be shown\n", name.c_str()), 1;
    if (IsScene(name))
        OpenScene(name);
    else
        Show(*thing, options);
    if (const auto angle = ReadFloat(options["angle"])) Need(Camera::Main()).fieldOfView = *angle;
    if (!options["from"].empty()) {
        SceneObject& camera = Need(Camera::Main()).Object();
        camera.SetPosition(ReadPoint(options["from"], camera.Position()));
        camera.LookAt(ReadPoint(options["at"], {}));
    }
    return Picture::Save(file) ? 0 : 1;
}

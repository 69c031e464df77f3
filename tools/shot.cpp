// Saves what a layout, a scene, a figure or an effect looks like:
//     shot --all out/                                     every window and tab, for two roles: out/index.html
//     shot --all out/ UIFaBao                             those whose names begin so
//     shot UIArena out.png                                in play, with a rich role; --command selects a page
//     shot UIArena out.png --role new                     or with one that has just begun, its "first" moment, "none"
//     shot UISkill out.png --career 2                     a mage; 3 is a taoist
//     shot UIArena out.png --scene field_autumn --size 1920x1080
//     shot UIArena out.png --click "RankTab;2;Quality"    after these were touched with 2 seconds between them,
//                                                         and --wait SECONDS
//     shot UIChat out.png --type "Input=你好" --click Send --drag "Lines=0,200"      one after the other
//     shot UINpcTalk out.png --npc 100105                 with somebody in view
//     shot town out.png --model ZS01_LV01_BuYi --clip move
//     shot town out.png --from 48,17,20 --at 34,0,34 --angle 30      the model stands where --stand says
//     shot ZS01_LV01_BuYi out.png --clip move --time 0.3  alone, from the front
//     shot fx_slash_gold out.png --time 0.2
//     shot UIMain out.png --walk 40,0,20 --row 8          motion: eight pictures, a thirtieth of a second apart
//     shot UIMain out.png --hunt 1004 --walk 40,0,20      fights there, for --time SECONDS
//     shot NPC_Elder out.png --portrait 1.2,0.1 --size 512x512       cut out: so many metres of it, the middle above
//                                                         the head joint
#include <cstdio>
#include <filesystem>

#include "combat/auto_realize.h"
#include "game/game_global_data.h"
#include "platform/device/files.h"
#include "platform/draw/picture.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/layout.h"
#include "platform/world/animator.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/scene.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "support/test_player.h"
#include "support/window_sheets.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/npc_manager.h"

namespace {

std::unique_ptr<PracticeWorld> g_world;  // absent for pictures of assets

void Step(float seconds) {
    if (g_world) return g_world->Advance(seconds);
    for (float left = seconds; left > 0; left -= 0.02f) Loop::Get().Step(0.02f);
}

// What the player does before the picture: --click, --type and --drag, in their order.
struct Deed {
    std::string kind, what;

    void Do() const {
        TestPlayer player;
        const auto [path, detail] = SplitAt(what);
        if (kind == "click") {
            for (const std::string& each : Split(what, ';')) {
                const std::optional<float> pause = ReadFloat(each);
                if (!each.empty() && !pause) player.Click(each);
                Step(pause.value_or(0.2f));
            }
        } else if (kind == "type") {
            player.Type(path, detail);
        } else if (const std::vector<std::string> way = Split(detail, ','); way.size() == 2) {
            player.Drag(path, {ReadFloat(way[0]).value_or(0), ReadFloat(way[1]).value_or(0)});
        }
        Step(0.2f);
    }
    static std::pair<std::string, std::string> SplitAt(const std::string& text) {
        const std::size_t at = std::min(text.rfind('='), text.size());
        return {text.substr(0, at), at < text.size() ? text.substr(at + 1) : ""};
    }
};

struct Options : std::map<std::string, std::string, std::less<>> {
    const std::string& operator[](std::string_view name) const {
        static const std::string none;
        const auto found = find(name);
        return found == end() ? none : found->second;
    }
    Vector3 Point(std::string_view name, const Vector3& otherwise) const {
        const std::vector<std::string> parts = Split((*this)[name], ',');
        if (parts.size() != 3) return otherwise;
        return {ReadFloat(parts[0]).value_or(0), ReadFloat(parts[1]).value_or(0), ReadFloat(parts[2]).value_or(0)};
    }
};

bool LiesIn(const char* folder, const std::string& name) {
    for (const char* ending : {".glb", ".effect"}) {
        if (std::filesystem::exists(Files::ProjectFolder() + "/data/" + folder + "/" + name + ending)) return true;
    }
    return false;
}

SceneObject* Make(const std::string& name, SceneObject* parent = nullptr) {
    const auto thing = AssetStore::Get().Load<Template>(name);
    return thing ? thing->Instantiate(parent) : nullptr;
}

SceneObject* MakeFigure(const std::string& name, const Options& options) {
    SceneObject* figure = Make(name);
    auto* animator = figure ? figure->Get<Animator>() : nullptr;
    if (animator && !options["clip"].empty()) animator->Play(options["clip"]);
    return figure;
}

// Looks at the only thing there is.
void AddCamera(SceneObject& figure, const std::vector<std::string>& portrait) {
    const float size = portrait.empty() ? 0 : ReadFloat(portrait[0]).value_or(0);
    Bounds bounds;
    for (MeshRenderer* renderer : figure.AllBelow<MeshRenderer>()) {
        bounds.Add(renderer->WorldBounds());
        renderer->castsShadow = renderer->castsShadow && size <= 0;
    }
    for (const Renderer* renderer : figure.AllBelow<Renderer>()) bounds.Add(renderer->WorldBounds());
    auto* camera = SceneObject::Create("Main Camera")->Add<Camera>();
    camera->clearFlags = ClearFlags::Color;
    camera->background = Color::Hex(0x8C9C86);
    camera->fieldOfView = 30;
    Vector3 middle = bounds.Center(), from{-0.35f, 0.4f, 1};
    float away = bounds.Size().Length() * 1.15f;
    if (const SceneObject* head = figure.FindBelow("head"); head && size > 0) {
        middle = head->Position() +
                 Vector3{0, portrait.size() > 1 ? ReadFloat(portrait[1]).value_or(0) : 0.72f - size / 2, 0};
        from = {-0.3f, 0.08f, 1};
        away = size * 1.87f;
    }
    camera->Object().SetPosition(middle + from.Normalized() * away);
    camera->Object().LookAt(middle);
}

bool Show(const std::string& name, const Options& options) {
    const auto written = AssetStore::Get().Has(name) ? AssetStore::Get().Load<Layout>(name) : nullptr;
    if (written) written->Faults();  // are logged
    const bool isScene = LiesIn("scenes", name), isFigure = LiesIn("models", name) || LiesIn("effects", name);
    std::string scene = isScene ? name : options["scene"];
    const std::string& role = options["role"];
    if (!isScene && !isFigure && scene.empty() && role != "none") {
        using Who = PracticeWorld::Who;
        g_world = std::make_unique<PracticeWorld>(role == "new"     ? Who::New
                                                  : role == "first" ? Who::FirstTimer
                                                                    : Who::Rich,
                                                  ReadInt(options["career"]).value_or(1));
    } else if (scene.empty() && !isFigure) {
        scene = "town";
    }
    if (!scene.empty()) {
        const auto load = LoadScene(scene);
        while (!load->IsDone()) Step(0.02f);
    }
    const float time = std::max(ReadFloat(options["time"]).value_or(0), 0.04f);
    if (const std::string& model = isFigure ? name : options["model"]; !model.empty()) {
        SceneObject* figure = MakeFigure(model, options);
        if (!figure) return false;
        const SceneObject* place = Scene::Find("spawn_player");
        if (place) figure->SetPosition(options.Point("stand", place->Position()));
        if (place) figure->SetEuler({0, 135, 0});  // towards the game's camera
        Step(time);
        if (scene.empty()) AddCamera(*figure, Split(options["portrait"], ','));
    }
    if (isScene || isFigure) return true;
    if (const auto npc = ReadInt(options["npc"])) NpcManager::instance().CurrentNpc = NpcManager::instance().Find(*npc);
    if (ScriptClass::Find(name)) {
        if (g_world && options["npc"].empty())
            OpenWindow(name, *g_world);
        else
            UIManager::instance().OpenUI(name);
    }
    if (IUIPanel* panel = UIManager::instance().GetUI(name)) {
        if (!options["command"].empty()) panel->SetCommand(options["command"]);
        Step(std::max(time, 0.5f));
        return UIManager::instance().GetUI(name) != nullptr;
    }
    SceneObject* layout = Make(name, UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
    Step(std::max(time, 0.3f));  // windows open in 0.18
    return layout != nullptr;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr,
                     "shot --all FOLDER\n"
                     "shot NAME out.png [--scene NAME] [--model NAME] [--clip NAME] [--time SECONDS] [--size WxH]\n"
                     "     [--command TEXT] [--click PATHS] [--type PATH=TEXT] [--drag PATH=x,y]\n"
                     "     [--from x,y,z --at x,y,z] [--angle DEGREES] [--portrait "
                     "METRES[,UP]] [--walk x,y,z] [--stand x,y,z] [--row COUNT]\n");
        return 2;
    }
    Picture::SkipFrames();
    if (arguments[1] == std::string_view("--all"))
        return SaveWindowSheets(arguments[2], count > 3 ? arguments[3] : "") ? 0 : 1;
    Options options;
    std::vector<Deed> deeds;
    for (int i = 3; i + 1 < count; i += 2) {
        const std::string_view option = arguments[i];
        const std::string name(option.substr(std::min<std::size_t>(2, option.size())));
        if (name == "click" || name == "type" || name == "drag")
            deeds.push_back({name, arguments[i + 1]});
        else
            options.emplace(name, arguments[i + 1]);
    }
    if (const std::vector<std::string> size = Split(options["size"], 'x'); size.size() == 2) {
        Screen::SetSize(ReadInt(size[0]).value_or(1280), ReadInt(size[1]).value_or(720));
    }
    Clock::SetNow(
        Clock::NowMicroseconds());  // from here on the steps advance it, so that waits pass as they do in play
    LoadSampleWorld();
    if (!Show(arguments[1], options)) return 1;
    for (const Deed& deed : deeds) deed.Do();
    Step(ReadFloat(options["wait"]).value_or(0));
    const float time = ReadFloat(options["time"]).value_or(0);
    if (Camera* camera = Camera::Main()) {
        camera->fieldOfView = ReadFloat(options["angle"]).value_or(camera->fieldOfView);
        if (!options["from"].empty()) {
            camera->Object().SetPosition(options.Point("from", {}));
            camera->Object().LookAt(options.Point("at", {}));
        }
    }
    if (!options["hunt"].empty()) {
        AutoRealize& engine = AutoRealize::instance();
        engine.BeginFindWayAndReachTargetAutoFight({ReadInt(options["hunt"]).value_or(0), options.Point("walk", {})});
        for (int32_t i = 0; i < 240 && !engine.AutoFightState(); ++i) Step(0.5f);
        Step(std::max(time, 2.0f));
    } else if (!options["walk"].empty()) {
        AutoRealize::instance().BeginFindWay({GameGlobalData::instance().mapData().m_mapID, options.Point("walk", {})});
        Step(0.5f);
    }
    if (g_world) {  // names give way to what covered them in the last picture
        Picture::Draw();
        Step(0.4f);
    }
    bool isSaved = Picture::Save(arguments[2], !options["portrait"].empty());
    for (int32_t i = 2; i <= ReadInt(options["row"]).value_or(0); ++i) {
        Step(1 / 30.0f);
        const std::string file = arguments[2];
        isSaved = Picture::Save(Format("{0}_{1}.png", file.substr(0, file.rfind('.')), i)) && isSaved;
    }
    g_world = nullptr;
    return isSaved ? 0 : 1;
}

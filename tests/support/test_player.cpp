#include "support/test_player.h"

#include "platform/device/input.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/panel_drawing.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"

namespace {
constexpr float kFrame = 1.0f / 30.0f;

// The highest object of that name below one of these; shown ones come first.
SceneObject* Nearest(std::vector<SceneObject*> level, std::string_view name) {
    const std::string copied = std::string(name) + "(Clone)";
    SceneObject* hidden = nullptr;
    while (!level.empty()) {
        std::vector<SceneObject*> next;
        for (SceneObject* object : level) {
            if (object->Name() == name || object->Name() == copied) {
                if (object->IsActive()) return object;
                if (!hidden) hidden = object;
            }
            next.insert(next.end(), object->Children().begin(), object->Children().end());
        }
        level.swap(next);
    }
    return hidden;
}

SceneObject* FindOrNull(std::string_view path) {
    SceneObject* at = nullptr;
    for (const std::string& name : Split(path, '/')) {
        at = Nearest(at ? at->Children() : Scene::Roots(), name);
        if (!at) return nullptr;
    }
    return at;
}

[[noreturn]] void Fail(std::string_view path, const std::string& why) {
    throw std::runtime_error(std::string(path) + " " + why);
}

// Where a finger meets the object, in pixels.
Vector2 PointOf(std::string_view path, SceneObject& object) {
    if (!object.IsActive()) Fail(path, "is hidden");
    const BoxCollider* collider = nullptr;
    for (const BoxCollider* each : object.AllBelow<BoxCollider>(false)) {
        if (each->IsEnabled() && !collider) collider = each;
    }
    if (!collider) Fail(path, "has nothing to touch");
    const SceneObject& touched = collider->Object();
    const Vector3 place = touched.World().Point(collider->Center());
    for (const Camera* camera : Camera::InDrawingOrder()) {
        if (!camera->Object().Get<PointerCamera>() || !camera->Sees(UiLayer(touched))) continue;
        const Vector3 pixels = camera->WorldToScreen(place);
        if (pixels.x < 0 || pixels.y < 0 || pixels.x > static_cast<float>(Screen::Width()) ||
            pixels.y > static_cast<float>(Screen::Height())) {
            Fail(path, "lies beside the screen");
        }
        const SceneObject* met = Pointer::Find({pixels.x, pixels.y});
        for (const SceneObject* at = met; at; at = at->Parent()) {
            if (at == &touched) return {pixels.x, pixels.y};
        }
        Fail(path, met ? "is covered by " + met->Path() : "lies outside of what can be touched");
    }
    Fail(path, "is seen by no camera");
}
}  // namespace

SceneObject* TestPlayer::Find(std::string_view path) {
    SceneObject* found = FindOrNull(path);
    if (!found) Fail(path, "is not there");
    return found;
}

bool TestPlayer::IsShown(std::string_view path) {
    const SceneObject* found = FindOrNull(path);
    return found && found->IsActive();
}

std::string TestPlayer::Text(std::string_view path) {
    const Label* label = Find(path)->GetBelow<Label>();
    if (!label) Fail(path, "has no label");
    return label->Text();
}

void TestPlayer::Click(std::string_view path) { Drag(path, {}); }

void TestPlayer::Drag(std::string_view path, Vector2 units) {
    const Vector2 from = PointOf(path, *Find(path));
    const Vector2 way = units * (1 / UiRoot::UnitsPerPixel());
    Input::Put(0, from, true);
    Loop::Get().Step(kFrame);
    constexpr int kSteps = 5;
    for (int i = 1; i <= kSteps && way != Vector2{}; ++i) {
        Input::Put(0, from + way * (static_cast<float>(i) / kSteps), true);
        Loop::Get().Step(kFrame);
    }
    Input::Put(0, from + way, false);
    Loop::Get().Step(kFrame);
}

void TestPlayer::Type(std::string_view path, std::string_view text) {
    Click(path);
    if (!InputField::Selected()) Fail(path, "takes no text");
    Input::Type(text);
    Loop::Get().Step(kFrame);
}

void TestPlayer::Erase(std::string_view path) {
    Click(path);
    InputField* field = InputField::Selected();
    if (!field) Fail(path, "takes no text");
    const auto press = [](Key key) {
        Input::Press(key, true);
        Input::Press(key, false);
    };
    press(Key::End);
    for (std::size_t left = field->Value().size(); left > 0; --left) press(Key::Backspace);
    Loop::Get().Step(kFrame);
}

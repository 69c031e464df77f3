/*
 * Turns a test's paths and gestures into touches and keys, and steps the frame loop so that the
 * game reacts to them. A path is resolved name by name, then PointOf() finds the pixel to touch or
 * throws with the reason why a player couldn't. Hold(), Move() and Lift() make up a gesture and
 * share m_finger, the finger's place in pixels; clicks and drags are built from them. Each of
 * these steps runs at least one frame, since the game sees input only when the loop runs.
 */
#include "support/test_player.h"

#include "platform/device/input.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/panel_drawing.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"

namespace {
constexpr float kFrame = 1.0f / 30.0f;

// The highest object of that name below one of these; shown ones come first.
SceneObject* Nearest(std::vector<SceneObject*> level, std::string_view name) {
    // An object made as a copy is found under its plain name too.
    const std::string copied = std::string(name) + "(Clone)";
    SceneObject* hidden = nullptr;
    // Searches level by level, so the nearest shown object wins. A hidden one is only remembered:
    // with a hidden button on the first level and a shown one of that name on the third, the shown
    // one is returned.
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
        // Goes on below the object found last and never turns back: if the nearest UIArena has no
        // ChangeBtn, a farther UIArena isn't tried.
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
        // The first enabled collider counts, which may belong to a child of the object.
        if (each->IsEnabled() && !collider) collider = each;
    }
    if (!collider) Fail(path, "has nothing to touch");
    const std::optional<Vector2> pixels = Reach::PixelOf(*collider);
    if (!pixels) Fail(path, "is seen by no camera");
    if (pixels->x < 0 || pixels->y < 0 || pixels->x > static_cast<float>(Screen::Width()) ||
        pixels->y > static_cast<float>(Screen::Height())) {
        Fail(path, "lies beside the screen");
    }
    if (Reach::IsFree(*collider)) return *pixels;
    // Only for the message: names what a finger would meet there instead.
    const SceneObject* met = Pointer::Find(*pixels);
    Fail(path, met ? "is covered by " + met->Path() : "lies outside of what can be touched");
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

// A click is a drag of no length.
void TestPlayer::Click(std::string_view path) { Drag(path, {}); }
void TestPlayer::ClickAgain() {
    // No path is looked up and nothing is waited for; m_finger still holds the place of the last
    // touch, so there has to have been one.
    Move({});
    Lift();
}

void TestPlayer::Drag(std::string_view path, Vector2 units) {
    Hold(path);
    constexpr int kSteps = 5;
    // Five equal moves with a frame each: 100 units become five times 20. Without a distance there
    // is no move, and the finger lifts where it came down.
    for (int i = 0; i < kSteps && units != Vector2{}; ++i) Move(units * (1.0f / kSteps));
    Lift();
}

void TestPlayer::Hold(std::string_view path) {
    const auto isTooSoon = [&] {
        // Looked up afresh in each round, since the object may move or be replaced while frames
        // pass. If it goes away or gets covered, the exception ends the wait.
        const Vector2 point = PointOf(path, *Find(path));
        return Meaning::IsNew(*Find(path), Clock::Time()) || !Reach::IsTap(Pointer::Find(point), point);
    };
    while (isTooSoon()) Loop::Get().Step(kFrame);
    m_finger = PointOf(path, *Find(path));
    Move({});
}
void TestPlayer::Move(Vector2 units) {
    // Tests think in units of the interface: at 2 units per pixel, 100 units move the finger by 50
    // pixels. A move of nothing puts the finger down or keeps it there for a frame.
    m_finger = m_finger + units * (1 / UiRoot::UnitsPerPixel());
    Input::Put(0, m_finger, true);
    Loop::Get().Step(kFrame);
}
void TestPlayer::Lift() {
    Input::Put(0, m_finger, false);
    Loop::Get().Step(kFrame);
}

void TestPlayer::ClickLink(std::string_view path, std::string_view target) {
    SceneObject* object = Find(path);
    const Label* label = object->GetBelow<Label>();
    // Called for its exceptions alone; the point itself isn't needed.
    PointOf(path, *object);  // it can be touched
    // Looks for it line by line, as eyes do.
    const Vector4 edges = label->Edges();
    // Tries points 8 units apart from the top left, starting 4 inside the edges, so a link
    // narrower than that grid may slip through.
    for (float y = edges.w - 4; y > edges.y; y -= 8) {
        for (float x = edges.x + 4; x < edges.z; x += 8) {
            const Vector3 point = label->Object().World().Point({x, y, 0});
            if (label->LinkAt(point) != target) continue;
            for (const Camera* camera : Camera::InDrawingOrder()) {
                // Only a camera that both handles touches and draws the label's layer gives the
                // right pixel.
                if (!camera->Object().Get<PointerCamera>() || !camera->Sees(UiLayer(label->Object()))) continue;
                const Vector3 pixels = camera->WorldToScreen(point);
                m_finger = {pixels.x, pixels.y};
                Move({});
                return Lift();
            }
        }
    }
    Fail(path, "has no link to " + std::string(target));
}

void TestPlayer::Type(std::string_view path, std::string_view text) {
    Click(path);
    // The click should have selected the field; without one the text would reach nobody.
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
    // Backspace takes what stands before the cursor, hence the End key first. The number of
    // presses is fixed before the first one.
    for (std::size_t left = field->Value().size(); left > 0; --left) press(Key::Backspace);
    Loop::Get().Step(kFrame);
}

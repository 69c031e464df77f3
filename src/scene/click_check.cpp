/*
 * Turns the touches that begin in a frame into a chosen unit or a walk. Frame hands them to
 * Touched, which asks in a fixed order: widgets, skill layer, units, control keys, ground. The
 * first that matches decides, and a false ends the frame for the remaining fingers as well. WalkTo
 * shows a ring from the pool and sends AutoRealize to the place.
 */
#include "scene/click_check.h"

#include "combat/auto_realize.h"
#include "features/guide/guide_data.h"
#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/resources/pool.h"
#include "framework/time/time_task.h"
#include "game/game_global_data.h"
#include "platform/device/input.h"
#include "platform/widgets/touch.h"
#include "platform/world/bodies.h"
#include "platform/world/camera.h"
#include "platform/world/navigation.h"
#include "scene/scene_helper.h"
#include "ui/ui_root.h"
#include "units/main_character.h"
#include "units/message_character_controller.h"

namespace {
constexpr float kReach = 500;
constexpr float kGroundFrom = 23, kGroundRadius = 1;
constexpr int32_t kGroundTries = 20;
constexpr const char* kMarker = "dianjiquan";

// A ring where one goes.
class GroundMarker : public GameUnitBase<> {
public:
    void Started() override { InitResource(kMarker); }
    // Taken out of its parent so that the ring stays put in the world; after 1 s it goes back to
    // the pool.
    void Show(const Vector3& place) {
        Object().SetParent(nullptr);
        Object().SetPosition(place);
        TimeTaskManager::instance().AddTask(Callback(this, &GroundMarker::GiveBack), 1);
    }

private:
    void GiveBack() { PoolManager::instance().Free(kMarker, this); }
};

// Of several units under the finger the last one met; people before all others.
MessageCharacterController* UnitUnder(const Ray& ray) {
    MessageCharacterController *last = nullptr, *person = nullptr;
    for (const RayHit& hit : CastRayForAll(ray, kReach, LayerDefault::CharacterLayerID)) {
        auto* unit = hit.object->Get<MessageCharacterController>();
        if (!unit) continue;
        last = unit;
        if (unit->Info()->m_objType == OBJECT_TYPE::NTYPE_NPC) person = unit;
    }
    return person ? person : last;
}
}  // namespace

void ClickCheck::Frame() {
    if (!m_bNeedCheck || !MainCharacter::instance() || SceneHelper::IsChanging()) return;
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase != TouchPhase::Began || !Pointer::IsMeant(touch.finger)) continue;
        if (!Touched(touch)) return;
    }
}

bool ClickCheck::Touched(const Touch& touch) {
    const SceneObject* widget = Pointer::Find(touch.position);
    if (widget && widget->Name() != "Control") return false;
    const Camera *world = Camera::Main(), *screen = UIRootInstrance::instance()->UICamera;
    // The touch is used up without effect, but the other fingers are still looked at.
    if (UGuideData::instance().IsGuideIng || !world || !screen) return true;
    const Ray onScreen = screen->ScreenRay(touch.position), ray = world->ScreenRay(touch.position);
    if (CastRay(onScreen, kReach, LayerDefault::SkillLayerID).object) return true;
    if (MessageCharacterController* unit = UnitUnder(ray)) {
        // A dead unit swallows the touch: it is not chosen, nor does he walk to the ground behind
        // it.
        if (unit->Machine().Is(CharacterStateType::DEAD_STATE)) return true;
        GameGlobalData::instance().m_seleteChatacter = unit;
        GameGlobalData::instance().CheckSelectChar = true;
        unit->OnClick();
        return true;
    }
    // Comes after the units, so one that is seen behind a control key can still be chosen.
    if (CastRay(onScreen, kReach, LayerDefault::ControlKeyLayerID).object) return false;
    if (const auto place = NavMeshRaycast(ray, kGroundFrom, kGroundTries, kGroundRadius)) WalkTo(*place);
    return true;
}

void ClickCheck::WalkTo(const Vector3& place) {
    UIRootInstrance::instance()->bIsBottomFlag = false;
    Raise(UIEventEnum::BottomBtns, false, Callback<void()>());
    if (auto* marker = PoolManager::instance().Spawn<GroundMarker>(kMarker)) marker->Show(place);
    constexpr float kExactly = 0.5f;
    AutoRealize::instance().Send({.place = {0, place}, .reach = kExactly});
}

// Tries balls of this radius that touch one another along the ray, near ones first. With 23, 20
// and 1 their centres lie at 23, 25 and so on up to 23 + 2 * 19 = 61; when none finds ground the
// result is empty.
std::optional<Vector3> ClickCheck::NavMeshRaycast(const Ray& ray, float start, int32_t tries, float radius) {
    for (int32_t i = 0; i < tries; ++i) {
        const Vector3 at = ray.origin + ray.direction * (start + 2 * radius * static_cast<float>(i));
        if (const auto ground = Navigation::Nearest(at, radius)) return ground;
    }
    return {};
}

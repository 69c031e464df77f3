// Where plates crowd, the names of the nearest stand, and the rest fade: nothing lies over another's name or shines
// through the interface.
#include "game/game_global_data.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/ui_root.h"
#include "ui/ui_root.h"
#include "units/message_character_controller.h"
#include "units/unit_heads.h"

namespace {
constexpr float kLooksEvery = 0.2f;
constexpr float kFar = 13;        // metres; beyond them only those whom the player looks for have names
constexpr float kKeeps = 0.8f;    // who has his name gives it up only to somebody clearly nearer
constexpr int32_t kHonoured = 3;  // other players whose guilds and titles show

// What is still free on the plates' panel.
class Room {
public:
    explicit Room(const SceneObject& plates) : m_plates(plates), m_taken(Need(plates.Get<DrawPanel>()).CoveredAreas()) {
        constexpr float kBeyond = 10'000;  // the screen's edges
        const float x = UiRoot::Size().x / 2, y = UiRoot::Size().y / 2;
        m_taken.insert(m_taken.end(), {{-kBeyond, -kBeyond, -x, kBeyond},
                                       {x, -kBeyond, kBeyond, kBeyond},
                                       {-kBeyond, -kBeyond, kBeyond, -y},
                                       {-kBeyond, y, kBeyond, kBeyond}});
    }

    // For what stands in any case there is always room.
    bool Take(const Widget* part, bool isSure) {
        if (!part) return true;
        const Bounds area = WidgetBounds(part->Object(), m_plates);
        const auto touches = [&](const Vector4& other) {
            return other.x < area.max.x && area.min.x < other.z && other.y < area.max.y && area.min.y < other.w;
        };
        if (area.empty || (!isSure && std::ranges::any_of(m_taken, touches))) return area.empty;
        m_taken.push_back({area.min.x, area.min.y, area.max.x, area.max.y});
        return true;
    }

private:
    const SceneObject& m_plates;
    std::vector<Vector4> m_taken;  // left, bottom, right, top
};
}  // namespace

void MainCharacterHead::Started() { CallLater(0, Callback(this, &MainCharacterHead::MakeRoom), kLooksEvery); }

void MainCharacterHead::MakeRoom() {
    if (!m_bind || !m_info) return;
    constexpr float kOwn = -2, kTarget = -1, kAwaited = 0;  // before all others, who stand as far as they are away
    const auto& target = GameGlobalData::instance().m_seleteChatacter;
    const auto placeOf = [&](const ObjectHead& plate) {
        if (&plate == this) return kOwn;
        const bool isOfTown = dynamic_cast<const NPCHead*>(&plate) != nullptr;  // whom he meets gives way to him
        if (target && target->Info() == plate.HeadInfo()) return isOfTown ? kAwaited : kTarget;
        if (plate.IsAwaited()) return kAwaited;
        const SceneObject* object = plate.m_bind->Parent();
        const auto* unit = object ? object->Get<MessageCharacterController>() : nullptr;
        if (unit && !unit->IsShown()) return kFar;  // no name without a figure
        return Distance(plate.m_bind->Position(), m_bind->Position()) * (plate.hasRoom ? kKeeps : 1);
    };
    std::vector<std::pair<float, ObjectHead*>> plates;
    for (const SceneObject* object : Object().Parent()->Children()) {
        auto* plate = object->Get<ObjectHead>();
        if (plate && plate->m_bind && plate->HeadInfo() && object->IsActiveSelf())
            plates.emplace_back(placeOf(*plate), plate);
    }
    std::ranges::stable_sort(plates, {}, &std::pair<float, ObjectHead*>::first);

    Room room(*Object().Parent());
    for (const auto& [place, plate] : plates) {
        plate->hasRoom = place < kFar && room.Take(plate->m_names, place < kAwaited);
        plate->hasHonours = place < kAwaited && room.Take(plate->m_honours, place == kOwn);
    }
    int32_t honoured = 0;  // guilds and titles of the others, where all names have left room
    for (const auto& [place, plate] : plates) {
        if (place < kAwaited || !plate->hasRoom || !plate->m_honours) continue;
        if (++honoured > kHonoured) break;
        plate->hasHonours = room.Take(plate->m_honours, false);
    }
}

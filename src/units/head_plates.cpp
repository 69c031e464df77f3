/*
 * Moves the plates over units across the screen and fades their names. Each time a plate is drawn
 * it first finds its unit's place through the world camera and the interface camera, then shifts
 * its alpha towards what hasRoom and hasHonours ask for. Those two flags are set from outside, by
 * whatever compares the plates. Derived plates add a task mark, an item icon or floating hit
 * numbers.
 */
#include "units/head_plates.h"

#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/camera.h"
#include "ui/ui_root.h"
#include "units/character_manager.h"

SCRIPT(NPCHead, (m_name, m_names, m_state), ())
SCRIPT(DropHead, (m_name, m_names, m_icon), ())

namespace {
constexpr Vector3 kParked{10000, 1000, 1000};  // out of sight
constexpr int32_t kOfRank = 3;                 // people whose names are larger
constexpr int32_t kFirstMark = 4;              // SpriteDef of the first state
}  // namespace

void ObjectHead::SetHead(const std::shared_ptr<GameCharacterInfo>& info) {
    m_info = info;
    hasRoom = hasHonours = false;  // until the next look at all plates
    for (Widget* part : {m_names.Get(), m_honours.Get()}) {
        // Starts from nothing, so a reused plate does not show the new unit at the alpha left by
        // the last one.
        if (part) part->SetAlpha(0);
    }
}
void ObjectHead::SetName(const std::string& name) {
    if (m_name) m_name->SetText(name);
}
void ObjectHead::ClearName() {
    if (m_name) m_name->SetText("");
}

void ObjectHead::SetVisible(bool visible) {
    m_isVisible = visible;
    // Two independent switches, the unit's and the settings'. Each setter stores its own and
    // combines both, so neither can bring back a plate that the other has hidden.
    Object().SetActive(m_isVisible && m_isWanted);
}
void ObjectHead::SetWanted(bool wanted) {
    m_isWanted = wanted;
    Object().SetActive(m_isVisible && m_isWanted);
}

void ObjectHead::Drawing() {
    constexpr float kFades = 0.2f;
    Move();
    // Honours need room for the name as well: without hasRoom they fade out even if hasHonours is
    // set.
    for (const auto& [part, isShown] : {std::pair(m_names.Get(), hasRoom), {m_honours.Get(), hasRoom && hasHonours}}) {
        // A full fade takes 0.2, so a delta of 0.05 changes the alpha by 0.25 and four such steps
        // complete it. Clamp01 holds the ends.
        const float change = Clock::Delta() / kFades;
        if (part) part->SetAlpha(Clamp01(part->Alpha() + (isShown ? change : -change)));
    }
}

void ObjectHead::Move() {
    const Camera *world = Camera::Main(), *screen = UIRootInstrance::instance()->UICamera;
    if (!world || !screen || !m_bind || !m_info) return;
    const SceneObject* unit = m_bind->Parent();
    // Takes the unit's live position, or the one in the record if the binder has no parent, and
    // adds the binder's height.
    const Vector3 place = (unit ? unit->Position() : m_info->m_pos) + Vector3{0, m_bind->LocalPosition().y, 0};
    const Vector3 view = world->WorldToViewport(place);
    // The middle of the view is 0 here and its edges are -1 and 1. A point behind a perspective
    // camera could still fall within them, so depth is checked too.
    const bool isSeen = (world->orthographic || view.z > 0) && view.x > -1 && view.x < 1 && view.y > -1 && view.y < 1;
    if (!isSeen) {
        // Parked once and then left alone, so a plate out of view is not moved again on every
        // draw.
        if (Object().LocalPosition() != kParked) Object().SetLocalPosition(kParked);
        return;
    }
    Object().SetPosition(screen->ViewportToWorld(view));
    const Vector3 at = Object().LocalPosition();
    // Rounds down to whole units, 12.7 to 12 and -3.2 to -4, and flattens the depth to 0.
    Object().SetLocalPosition({std::floor(at.x), std::floor(at.y), 0});
}

void NPCHead::SetName(const std::string& name) {
    ObjectHead::SetName(name);
    const bool isOfRank = m_info && m_info->m_camp == kOfRank;
    // Size and gradient are set in both cases, because the plate may have served somebody of the
    // other kind before.
    m_name->SetFontSize(isOfRank ? 38 : 30);
    if (isOfRank)
        m_name->SetGradient(Color::Hex(0xFFF3C4), Color::Hex(0xE8B84B));
    else
        m_name->ClearGradient();
}

void NPCHead::SetState(NPC_State_Type state) {
    const auto number = static_cast<int32_t>(state);
    const bool hasMark = number >= 1 && number <= 4;
    m_state->Object().SetActive(hasMark);
    // States 1 to 4 map to sprites 4 to 7: state 2 gives 4 + 2 - 1 = 5. Any other state hides the
    // mark.
    if (hasMark) m_state->SetSprite(Helpers::SpriteName(kFirstMark + number - 1));
}
// Reads the mark itself, so the answer follows the last SetState without a flag of its own.
bool NPCHead::IsAwaited() const { return m_state->Object().IsActiveSelf(); }
void DropHead::SetHead(const std::shared_ptr<GameCharacterInfo>& info) {
    ObjectHead::SetHead(info);
    // For dropped items DropItem::Show puts the icon's name into m_modelName.
    m_icon->SetSprite(info ? info->m_modelName : "");
}

// Hides the mark, so the next unit does not begin with a task that is not its own.
void NPCHead::Reset() { SetState(NPC_State_Type::None); }

ShowHUDType AttackableObjHead::GetCharacterShowType(int64_t casterID) {
    const Camera* camera = Camera::Main();
    const auto caster = CharacterManager::instance().GetCharacter(casterID);
    // Without a record, caster or camera there is no direction to work out; TOP is returned and
    // the stored one is left as it was.
    if (!m_info || !caster || !camera) return ShowHUDType::TOP;
    // Points from the caster to the struck unit on the screen, so the text flies away from whoever
    // struck.
    const Vector3 way = camera->WorldToScreen(m_info->m_pos) - camera->WorldToScreen(caster->Object().Position());
    // Angles to the right and to the upward axis. A way of (10, 10) gives 45 and 45, hence
    // TOPRIGHT; (-10, 10) gives 135 and 45, hence TOPLEFT.
    const float x = Angle({1, 0, 0}, {way.x, way.y, 0}), y = Angle({0, 1, 0}, {way.x, way.y, 0});
    const auto set = [&](ShowHUDType type) { return charShowType = type; };
    // Near the vertical x is about 90 both upwards and downwards, so the sign of way.y decides.
    if (x >= 89 && x <= 91) return set(way.y < 0 ? ShowHUDType::BOTTOM : ShowHUDType::TOP);
    if (x >= 179) return set(ShowHUDType::LEFT);
    if (x <= 1) return set(ShowHUDType::RIGHT);
    if (y < 89) return set(x < 89 ? ShowHUDType::TOPRIGHT : ShowHUDType::TOPLEFT);
    if (y > 91) return set(x < 89 ? ShowHUDType::BOTTOMRIGHT : ShowHUDType::BOTTOMLEFT);
    // Whatever falls between the ranges keeps the direction stored last.
    return charShowType;
}

void AttackableObjHead::ShowHurt(int32_t effectType, int32_t num, int64_t casterID) {
    constexpr int32_t kCritical = 300002002, kReflected = 300002003, kDodged = 300002004;
    constexpr int32_t kElude = 1, kRebound = 9, kBoomHit = 10;
    const ShowHUDType way = GetCharacterShowType(casterID);
    // Comes before the check for zero, so a dodge is shown even when it carries no number.
    if (effectType == kElude) return m_Behit->Add(Helpers::Language(kDodged), FloatStyle::Hit, way);
    if (num == 0) return;
    if (effectType == kBoomHit) m_Behit->Add(Helpers::Language(kCritical, num), FloatStyle::Critical, way);
    if (effectType == kRebound) m_Behit->Add(Helpers::Language(kReflected, num), FloatStyle::Injury, way);
}
void AttackableObjHead::ShowHurt(int32_t num, bool isMainCharacter, int64_t casterID) {
    if (num == 0) return;
    // A loss of 25 reads "-25"; the style tells the player's own losses from those of others.
    m_Behit->Add(Format("-{0}", num), isMainCharacter ? FloatStyle::BeHit : FloatStyle::Hit,
                 GetCharacterShowType(casterID));
}
// Drops the texts still floating, so they do not appear over the next unit.
void AttackableObjHead::Reset() { m_Behit->ClearAll(); }

/*
 * Holds the looks of a hand-held weapon and of a pair of wings, settled when their meshes arrive
 * and again when level or stars change. Weapon keeps the numbers and compares them with the two
 * thresholds; the controller on its model switches the glow object and writes the rim light into
 * the materials. Mesh and controller may be absent when a change comes in, so calls from Weapon
 * and Wing check for the controller first, and MeshSetOver applies the kept level and stars to a
 * newly set model.
 */
#include "units/weapon.h"

#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item.h"
#include "platform/world/mesh.h"
#include "player/player_data.h"

namespace {
constexpr int32_t kGlowLevel = 8, kShimmerStars = 10;
constexpr Color kShimmer{1, 0.72f, 0.3f, 1};
}  // namespace

void WeaponControll::Created() {
    if (!m_effect) m_effect = Object().FindBelow("effect");
}

void WeaponControll::Started() {
    isEffect = m_effect && m_effect->IsActive();
    m_isStarted = true;
    if (m_isUpgraded) ChangeWeaponTexture(false);
}

// The weapons have no pictures that could change: a rim of light tells a starred one.
void WeaponControll::ChangeWeaponTexture(bool isSelf) {
    // Noted before the early return, so that Started can catch up on a wish that came too soon.
    m_isUpgraded = !isSelf;
    if (!m_isStarted) return;
    for (MeshRenderer* renderer : Object().AllBelow<MeshRenderer>()) {
        if (isSelf && renderer->materials.empty()) continue;
        for (std::size_t part = 0; part < Need(renderer->mesh).parts.size(); ++part) {
            auto& values = renderer->OwnMaterial(part)->values;
            values["_RimColor"] = kShimmer;
            values["_RimPower"] = 3.0f;
            // Colour and power are written either way; the intensity alone decides, and 0 puts the
            // rim out.
            values["_RimIntensity"] = isSelf ? 0.0f : 1.6f;
        }
    }
}

void Weapon::Started() {
    if (!m_resourceName.empty()) InitResource(m_resourceName);
    Listen(UIEventEnum::WeaponChangeTexture, this, &Weapon::ChangeTexture);
}

void Weapon::MeshSetOver() {
    GameUnitBase::MeshSetOver();
    SceneObject& model = MeshController()->Object();
    model.SetLocalRotation({});
    model.SetLocalScale({1, 1, 1});
    // Reads the flag and clears it in one go, so one change of weapon raises the event once,
    // however many meshes follow.
    if (std::exchange(Helpers::instance().IsChangeWeapon, false)) Raise(UIEventEnum::MainPlayerPanelModelChange);
    ShowEffect(m_level >= kGlowLevel);
    if (m_start >= kShimmerStars) MeshController()->ChangeWeaponTexture(false);
    if (const SceneObject* hand = Object().Parent()) SetLayer(hand->Layer(), true);
}

void Weapon::CheckStrong(int32_t lv) {
    m_level = lv;
    ShowEffect(lv >= kGlowLevel);
    if (lv >= kGlowLevel) Raise(UIEventEnum::MainPlayerPanelModelChange);
}

void Weapon::ChangeTexture() {
    if (IsMainPlayer) {
        const auto worn = Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::Weapon);
        if (!worn) return;
        // Quality counts as tens: quality 1 without stars gives 10 and shimmers, quality 0 with
        // nine stars gives 9 and doesn't.
        m_start = worn->EquipStart() + 10 * worn->EquipQuality();
    }
    if (MeshController()) MeshController()->ChangeWeaponTexture(m_start < kShimmerStars);
}

void Weapon::ShowEffect(bool show) {
    if (MeshController() && MeshController()->m_effect) MeshController()->m_effect->SetActive(show);
}
void Weapon::SetLayer(int32_t layer, bool isIncludeChild) { Object().SetLayer(layer, isIncludeChild); }

void WingMeshControll::Started() { Object().SetLocalScale({1, 1, 1}); }

void Wing::Started() { InitResource(m_resourceName); }

void Wing::MeshSetOver() {
    GameUnitBase::MeshSetOver();
    const SceneObject* back = Object().Parent();
    SetLayer(back ? back->Layer() : LayerDefault::CharacterLayer, true);
    Object().SetLocalEuler({90, 0, 0});
    // Comes last, so that whoever is told finds the wings already layered and turned.
    Loaded();
}

void Wing::SetSpeed(float f) {
    if (MeshController()) MeshController()->SetSpeed(f);
}
void Wing::SetLayer(int32_t layer, bool isIncludeChild) { Object().SetLayer(layer, isIncludeChild); }

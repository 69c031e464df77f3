/*
 * Passes clip settings on to a model's animator and hangs a weapon on its bone. Created looks up
 * the animator and the bones, and calls that need a missing one do nothing. The weapon is an
 * object of its own under the bone; m_weapon refers to it, and a change of mesh replaces it whole.
 */
#include "units/player_mesh_control.h"

#include "framework/core/ui_events.h"
#include "platform/world/animator.h"
#include "units/weapon.h"

SCRIPT(CharacterMeshController, (m_hitBone), ())
SCRIPT(PlayerMeshControl, (m_weaponBone, m_wingBone), ())

void CharacterMeshController::Created() {
    m_animator = Object().Get<Animator>();
    // A bone that is already set is kept; the search by name is for an empty one.
    if (!m_hitBone) m_hitBone = Object().FindBelow("hit");
}

void CharacterMeshController::SetBool(const std::string& name, bool value) {
    if (m_animator) m_animator->SetBool(name, value);
}
void CharacterMeshController::SetInt(const std::string& name, int32_t value) {
    if (m_animator) m_animator->SetInt(name, value);
}
void CharacterMeshController::SetSpeed(float speed) {
    if (m_animator) m_animator->SetSpeed(speed);
}
void CharacterMeshController::Play(const std::string& name, int32_t layer, float time) {
    if (m_animator) m_animator->Play(name, layer, time);
}
// Without an animator the answer is false, as for an unknown name.
bool CharacterMeshController::Has(const std::string& name) const { return m_animator && m_animator->Has(name); }

void PlayerMeshControl::Created() {
    // The base finds the animator, which AddEventListener needs later.
    CharacterMeshController::Created();
    if (!m_weaponBone) m_weaponBone = Object().FindBelow("weapon");
    if (!m_wingBone) m_wingBone = Object().FindBelow("wing");
}

void PlayerMeshControl::AddEventListener(Callback<void(std::string)> listener) {
    if (m_animator) m_animator->SetListener(std::move(listener));
}

// Takes nothing away. A weapon already in place must be destroyed first, as ChangeWeaponMesh does,
// since m_weapon refers to the latest one only.
void PlayerMeshControl::SetWeapon(const std::string& name, int32_t strongLevel, int32_t start, bool IsMainPlayer) {
    if (!m_weaponBone) return;
    auto* weapon = SceneObject::Create("Weapon", m_weaponBone)->Add<Weapon>();
    weapon->m_level = strongLevel;
    weapon->m_start = start;
    weapon->m_resourceName = name;
    weapon->IsMainPlayer = IsMainPlayer;
    m_weapon = weapon;
}

void PlayerMeshControl::ChangeWeaponMesh(const std::string& name, int32_t type, int32_t weaponStrong,
                                         int32_t weaponStart, bool IsMainPlayer) {
    if (m_weapon) m_weapon->Destroy();
    if (!name.empty()) SetWeapon(name, weaponStrong, weaponStart, IsMainPlayer);
    // Raised also when an empty name has just taken the weapon away, so the windows follow that
    // too.
    if (type == 1) Raise(UIEventEnum::MainPlayerPanelModelChange);
}

void PlayerMeshControl::CheckWeaponStrong(int32_t strongLv) {
    if (m_weapon) m_weapon->CheckStrong(strongLv);
}
void PlayerMeshControl::ChangeWeaponTexture() {
    if (m_weapon) m_weapon->ChangeTexture();
}
void PlayerMeshControl::SetWeaponRotation(float x, float y, float z) {
    if (m_weapon) m_weapon->Object().SetLocalEuler({x, y, z});
}

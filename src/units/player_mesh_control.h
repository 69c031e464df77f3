#pragma once
#include "framework/resources/game_unit.h"

class Animator;
class Weapon;

// Sits on a figure's model: its clips, and where it is hit.
class CharacterMeshController : public MeshControllerBase {
public:
    Animator* animator() const { return m_animator; }
    // Nothing happens on a model that doesn't move.
    void SetBool(const std::string& name, bool value);
    void SetInt(const std::string& name, int32_t value);
    void SetSpeed(float speed);
    void Play(const std::string& name, int32_t layer, float time);
    bool Has(const std::string& name) const;

    void Created() override;

    Ref<SceneObject> m_hitBone;

protected:
    Ref<Animator> m_animator;
};

// The model of any unit, with what it carries.
class PlayerMeshControl : public CharacterMeshController {
public:
    // Who hears the texts of the model's clips.
    void AddEventListener(Callback<void(std::string)> listener);

    void SetWeapon(const std::string& name, int32_t strongLevel, int32_t start, bool IsMainPlayer);
    // In place of the last one; an empty name takes it away. Type 1 is the own character's: windows show it too.
    void ChangeWeaponMesh(const std::string& name, int32_t type, int32_t weaponStrong, int32_t weaponStart,
                          bool IsMainPlayer);
    void CheckWeaponStrong(int32_t strongLv);
    void ChangeWeaponTexture();
    void SetWeaponRotation(float x, float y, float z);

    void Created() override;

    Ref<SceneObject> m_weaponBone, m_wingBone;
    Ref<Weapon> m_weapon;
};

#pragma once
#include "units/player_mesh_control.h"

class Material;

// Sits on a weapon's model: what makes a good one glow.
class WeaponControll : public MeshControllerBase {
public:
    void Created() override;
    void Started() override;
    // To the look of a starred weapon, or back to its own. Asked for before the model has started, it waits for that.
    void ChangeWeaponTexture(bool isSelf);

    Ref<SceneObject> m_effect;
    bool isEffect = false;  // it glowed when the model started

private:
    bool m_isStarted = false, m_isUpgraded = false;
};

// A weapon in a figure's hand. It glows from level 8 and shimmers from ten stars on.
class Weapon : public GameUnitBase<WeaponControll, GameUnitBaseInfo> {
public:
    void CheckStrong(int32_t lv);
    void ChangeTexture();  // by the stars of the own character's worn weapon; other weapons keep their own
    void OpenEffect() { ShowEffect(true); }
    void CloseEffect() { ShowEffect(false); }
    void SetLayer(int32_t layer, bool isIncludeChild);

    void Started() override;
    void MeshSetOver() override;

    int32_t m_level = 0;
    int32_t m_start = 0;  // stars, and ten times their quality
    bool IsMainPlayer = false;

private:
    void ShowEffect(bool show);
};

class WingMeshControll : public CharacterMeshController {
public:
    void Started() override;
};

// The wings on a figure's back.
class Wing : public GameUnitBase<WingMeshControll> {
public:
    void SetSpeed(float f);  // they beat in step with a blow
    void SetLayer(int32_t layer, bool isIncludeChild);

    void Started() override;
    void MeshSetOver() override;

    Callback<void()> Loaded;
    bool IsMainPlayer = false;
};

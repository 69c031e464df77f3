#pragma once
#include "framework/core/define.h"
#include "framework/resources/pool.h"
#include "units/player_mesh_control.h"
#include "units/unit_records.h"

namespace ProtoNetWorkMessage {
class role_effect_info;
}
struct SkillDef;
class CharacterHalo;
class NavigationAgent;
class UIObjectBind;
class Wing;

// Everybody who stands in the world: the own character, other players, monsters, people, pets, carriages. Loads the
// model, hangs up plate and wings, and turns the server's state word into calls.
class CharacterBase : public GameUnitBase<PlayerMeshControl, GamePlayerInfo> {
public:
    static constexpr int32_t kOrder = 0;  // in a fixed step units go first, then the ground, the camera and the plates

    // The model, by its name; SetClothesOver follows when it is there.
    void SetClothes(const std::string& name);
    virtual void SetClothesOver(bool complete, SceneObject* model);
    virtual void OnEvent(std::string /*text*/) {}  // of the model's clips
    virtual void OnClick() {}

    // The model's clips. Without a model, nothing.
    void SetAnimator(const std::string& name, bool value);
    void SetAnimator(const std::string& name, int32_t value);
    void SetSpeed(float speed);
    void Play(const std::string& name, int32_t layer = 0, float time = 0);
    bool HasAnimator(const std::string& name) const;

    // One synced property, and what follows from it in each kind of unit.
    void ChangeStates(int32_t type, int64_t data, bool isMainCharacter);
    virtual void OnChangeState(int32_t /*property*/, int64_t /*data*/) {}

    // The state word: one call for each of its flags that has changed.
    virtual void SwitchState(int32_t state);
    virtual void Paralysis(bool /*on*/) {}
    virtual void Shield(bool on);
    virtual void VIP(bool /*on*/) {}
    virtual void PK(bool /*on*/) {}
    virtual void Posion(bool on);
    virtual void TeamLeader(bool /*on*/) {}
    virtual void Invisible(bool /*on*/) {}
    virtual void AttackColorChange(bool on);
    virtual void SkillCrazy(bool on);
    void CloseAllStateEffect();  // with the unit's life

    // What a fight does to it.
    virtual void OnHit(int64_t casterID) = 0;
    virtual void OnPushMove(int64_t casterID, const Vector3& target, int32_t skillID) = 0;
    virtual void OnSkillMove(const Vector3& target, int32_t skillID) = 0;
    virtual void OnDead(int64_t casterID) = 0;           // the server's word
    virtual void OnAnimationDead(int64_t casterID) = 0;  // the moment in which it falls
    virtual void Alive() = 0;
    virtual void OnShowHitEffect(const SkillDef* skill);
    virtual void OtherEffect(const ProtoNetWorkMessage::role_effect_info& effect, int64_t casterID, int32_t skillID);
    virtual void OnShowDamage(int32_t damage, bool isMainCharacter, int64_t casterID);
    void PlayHurt();   // blood
    void ShowDeath();  // the effect in which it vanishes
    void ShowRage();   // a boss strikes back from now on

    virtual void Teleport(const Vector3& position) = 0;
    void SetAgentState(bool enable);
    // Takes the place, on the scene's ground and in the record.
    void PlaceAt(const Vector3& position);
    void FaceTo(const Vector3& point);  // turns upright

    // Plate, wings, ring.
    void CreateBindHead();
    void CreateOtherPlayerHead();
    void CreateWing();
    void ShowHideWing(bool show);

    void ShowColor();  // of the model, by the state word: poisoned, or hardly to be seen

    void Created() override;
    void MeshSetOver() override;
    void Destroy() override;  // the plate goes back to its pool

    bool mMainCharacter = false;
    Ref<UIObjectBind> m_bind;
    Callback<void()> m_meshSetOver;
    Ref<NavigationAgent> m_agent;
    Ref<Wing> m_wing;
    bool m_showWing = true;
    bool m_isParalysis = false, m_isPosion = false, m_isPK = false, m_isShield = false, m_isVIP = false,
         m_isInvisible = false, m_isTeamLeader = false, m_isAttackChange = false, m_isCrazy = false;
    Ref<SceneObject> m_shieldEffect, m_skillCrazyEffect;

    // For the bar of the selected target.
    bool IsShowDropItem = true;
    std::vector<int32_t> DropItemList;
    bool IsBossMonster = false;
    int32_t BloodIdx = 1;

protected:
    // The weapon that the record names: its model, and how it shines.
    struct WeaponLook {
        std::string mesh;
        int32_t strong = 0, start = 0;
    };
    WeaponLook GetWeaponLook() const;
    // A plate of this class, from the pool of this name.
    template <class T>
    void CreateBind(const std::string& pool) {
        SetBind(PoolManager::instance().Spawn<T>(pool));
    }
    void HangWing();                // on the model's back
    SceneObject* Model() const;     // absent until it has loaded
    SceneObject* HitPlace() const;  // where effects of blows appear

private:
    void ShowOnPlate(Property_Type property, int32_t number);
    void SetBind(UIObjectBind* bind);
    void StateClick(int32_t state, int32_t bit, bool& flag, void (CharacterBase::*call)(bool));
    void SwitchEffect(Ref<SceneObject>& effect, const char* name, bool on);
};

// Hangs a fresh ring under a player, out of sight.
CharacterHalo* CreateHalo(CharacterBase& player, const Ref<CharacterHalo>& old);

#pragma once
#include "framework/time/time_task.h"
#include "units/character_base.h"
#include "units/character_state.h"

class CharacterHalo;
class CharacterRelive;
class MainCharacterController;
class MessageCharacterController;
class Skill;

using MainCharacterState = CharacterState<MainCharacterController>;
class MainCharacterMachine : public CharacterMachine<MainCharacterController> {
public:
    MainCharacterMachine();  // begins idle
};

// The player's own unit. The joystick, the buttons, automatic play and the server ask it for states; what its present
// one forbids is refused without a word. Its record is the player's own.
class MainCharacterController : public CharacterBase {
public:
    // Standing and walking.
    void Move(const Vector3& joystick);
    void MoveTo(const Vector3& direction);
    void Stop();
    void Idle();
    void Mine();
    void FindNextWay();  // on a route over several maps
    void Teleport(const Vector3& position) override;
    void CheckInSafe(bool isInit);
    void SwitchStateWhenStart(int32_t state);  // when the loading screen goes
    void SwitchState(int32_t state) override;

    // The fight: main_character_fight.cpp.
    void FightIdle();
    void PushMove(const Vector3& position);
    void OnPushMove(int64_t casterID, const Vector3& target, int32_t skillID) override;
    void OnSkillMove(const Vector3& target, int32_t skillID) override;
    void OnHit(int64_t casterID) override;
    void OnDead(int64_t casterID) override;
    void OnAnimationDead(int64_t casterID) override;
    void Alive() override;
    bool CanUseSkill() const;

    // Blows: main_character_skill_use.cpp.
    void Skill(const std::shared_ptr<class Skill>& skill, int32_t index);
    std::vector<Ref<MessageCharacterController>> GetAutoAttackList(float range) const;  // what a task asks for first
    MessageCharacterController* GetNearest(float range) const;

    // What it wears, from its record.
    void ChangeModelMesh();
    void ChangeWeaponMesh();
    void ChangeRingMesh();
    void ShowHideRing(bool show);

    void OnChangeState(int32_t property, int64_t data) override;
    void Invisible(bool on) override;
    void SetClothesOver(bool complete, SceneObject* model) override;
    void OnEvent(std::string text) override { m_fsmMachine.OnEvent(*this, text); }

    const MainCharacterMachine& Machine() const { return m_fsmMachine; }
    MainCharacterMachine& Machine() { return m_fsmMachine; }

    void Created() override;
    void Started() override;
    void FixedStep() override;
    void MeshSetOver() override;
    void Destroy() override;

    Vector3 m_dir;  // of the joystick
    bool m_dead = false;
    bool m_fightsOn = false;  // by itself, once it is revived
    Ref<CharacterRelive> reliveEffect;
    Ref<CharacterHalo> mRing;

private:
    void ChangeModelMeshOver(bool complete, SceneObject* model);

    struct Aim {
        bool isReady = false;
        Ref<CharacterBase> target = {};  // none for blows that need none
        bool isFar = false;
    };
    Aim FindTarget(const SkillDef& skill);
    void Approach(const std::shared_ptr<class Skill>& skill, int32_t index, int32_t reach);  // then it strikes
    bool UseFileSword(const SkillDef& skill) const;
    void CoolDown(class Skill& skill, int32_t index, bool isPublic) const;

    MainCharacterMachine m_fsmMachine;
    std::shared_ptr<class Skill> m_sword;  // whose fire is on the blade
    TimeTaskManager::Task m_deadTask, m_throw;
};

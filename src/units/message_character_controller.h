#pragma once
#include <list>

#include "framework/time/time_task.h"
#include "units/character_base.h"
#include "units/character_state.h"

namespace ProtoNetWorkMessage {
class gs2c_use_skill;
}
class Body;
class MessageCharacterController;
class OtherMoveState;

using MessageCharacterState = CharacterState<MessageCharacterController>;
class MessageCharacterMachine : public CharacterMachine<MessageCharacterController> {
public:
    MessageCharacterMachine();  // begins idle
};

// A state to enter once the server's clock has passed the time.
struct ActionNode {
    std::shared_ptr<MessageCharacterState> m_state;
    int64_t m_time = 0;
};

// A unit that the server drives: it moves, strikes and falls as messages tell.
class MessageCharacterController : public CharacterBase {
public:
    // The server's word on walking. Each kind of unit opens and closes its move in its own way.
    virtual void Move(const Vector3& /*start*/, const Vector3& /*end*/, int64_t /*startTime*/, int64_t /*endTime*/) {}
    virtual void Stop(const Vector3& /*start*/, const Vector3& /*end*/, int64_t /*startTime*/, int64_t /*endTime*/) {}

    void Idle();
    void ShowIdle();  // in a window
    void Grow();
    void Teleport(const Vector3& position) override;

    // What a fight brings: message_character_fight.cpp.
    virtual void Skill(const ProtoNetWorkMessage::gs2c_use_skill& message);
    void FightIdle();
    void OnHit(int64_t casterID) override;
    void OnPushMove(int64_t casterID, const Vector3& target, int32_t skillID) override;
    void OnSkillMove(const Vector3& target, int32_t skillID) override;
    void OnDead(int64_t casterID) override;
    void OnAnimationDead(int64_t casterID) override;
    void Alive() override;

    void SwitchState(int32_t state) override;
    void SwitchStateWhenStart(int32_t state);  // of a unit that has just arrived: one that is dead lies there
    void Invisible(bool on) override;
    void OnClick() override;  // selects it
    void OnEvent(std::string text) override { m_machine.OnEvent(*this, text); }

    // The model.
    void SetClothesOver(bool complete, SceneObject* model) override;
    void SetClothesOverWithOutMonster(bool complete, SceneObject* model);  // of monsters that look like players
    void ChangeModelMesh();
    void ChangeWeaponMesh();
    void ShowMesh(bool show);
    virtual bool IsShown() const { return !m_isInvisible; }  // while it has a model
    void SetCharacterBoxCollider(float radius, float hight);

    const MessageCharacterMachine& Machine() const { return m_machine; }
    MessageCharacterMachine& Machine() { return m_machine; }
    std::shared_ptr<OtherMoveState> FindMoveState() const;
    void ClearActions();  // with the one that runs
    void DropCollider();  // nobody touches it any more
    void StandUp();       // all that its death took: it can be touched, and bears its name
    void DestroySelf();   // out of the registry and the world

    void Created() override;
    void FixedStep() override;
    void Frame() override;
    void MeshSetOver() override;
    void Destroyed() override;

    virtual bool CanBeStruck() const { return !m_bDead; }  // by the player

    bool m_bDead = false;
    bool isHaveCollider = true;

protected:
    void AddAction(std::shared_ptr<MessageCharacterState> state, int64_t time);
    // For players and pets: the walk begins and ends at once. False while the unit is dead, or has no open move.
    bool MoveAtOnce(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime);
    bool StopAt(const Vector3& point, int64_t time);
    void ClearSelection();  // when it is this unit

    MessageCharacterMachine m_machine;
    std::list<ActionNode> m_actionQueue;
    bool m_hasCurAction = false;                  // the queue's first one runs
    std::shared_ptr<OtherMoveState> m_moveState;  // the open move
    Ref<Body> m_collider;

private:
    void AddCollider();
    void ChangeModelMeshOver(bool complete, SceneObject* model);
    TimeTaskManager::Task m_deadTimeTask, m_removeTask;
};

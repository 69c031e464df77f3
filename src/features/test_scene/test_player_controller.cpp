/*
 * Runs the figure of the test scene as a machine of four states: standing, walking, being hit and
 * casting. Key events arrive at Move, Stop, Skill and OnHitSkill, which hand a new state to
 * m_fsmMachine. The states act back on the controller: they switch the model's poses, walk, or
 * drive a SkillCast, and return to standing when they are over. Idle leaves a cast alone and
 * FightIdle does not, so which of the two is called decides what may be interrupted.
 */
#include "features/test_scene/test_player_controller.h"

#include "config/skill_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/test_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/world/bodies.h"
#include "units/skill_cast.h"
#include "units/walking.h"

namespace {
// Switches on a movement of the model's while it lasts.
class PosedState : public TestPlayerState {
public:
    // Keeps the pointer and not the text, so the pose has to outlive the state. The literals
    // passed below do.
    PosedState(CharacterStateType type, const char* pose) : TestPlayerState(type), m_pose(pose) {}
    void Enter(TestPlayerController& self) override { self.SetAnimator(m_pose, true); }
    void Release(TestPlayerController& self) override { self.SetAnimator(m_pose, false); }
    void ResetAnimat(TestPlayerController& self) override { self.SetAnimator(m_pose, true); }

private:
    const char* m_pose;
};

class TestPlayerIdleState : public PosedState {
public:
    TestPlayerIdleState() : PosedState(CharacterStateType::IDLE_STATE, "idle") {}
};

class TestPlayerMoveState : public PosedState {
public:
    TestPlayerMoveState() : PosedState(CharacterStateType::MOVE_STATE, "move") {}
    void Update(TestPlayerController& self) override { WalkOn(self); }
    void OnEvent(TestPlayerController&, const std::string& text) override { HearSteps(text); }
};

// Lasts until the model's animation reports HitOver; no clock ends it. It leaves through Idle, so
// a skill already waiting to follow is not replaced by standing.
class TestPlayerHitState : public PosedState {
public:
    TestPlayerHitState() : PosedState(CharacterStateType::HIT_STATE, "hit") {}
    void Enter(TestPlayerController& self) override {
        PosedState::Enter(self);
        AudioPlayHelper::PlaySFX(Helpers::GetStateSoundID(GetType(), self.Info()->m_sex));
    }
    void OnEvent(TestPlayerController& self, const std::string& text) override {
        if (text == "HitOver") self.Idle();
    }
};

class TestPlayerSkillState : public TestPlayerState {
public:
    explicit TestPlayerSkillState(SkillDef skill)
        : TestPlayerState(CharacterStateType::SKILL_STATE), m_sd(std::move(skill)) {}
    void Enter(TestPlayerController& self) override {
        // Aims before the cast begins, at the point straight ahead at the skill's full distance.
        // With a distance of 5 that is five units along the figure's forward direction.
        m_cast.AimAt(self.Object().Position() + self.Object().Forward() * static_cast<float>(m_sd.m_distance));
        m_cast.Begin(self);
    }
    void Update(TestPlayerController& self) override {
        // Idle would refuse here, because the machine is still in the skill state.
        if (m_cast.IsOver()) self.FightIdle();
    }
    void Release(TestPlayerController& self) override { m_cast.End(self); }
    void OnEvent(TestPlayerController& self, const std::string& text) override { m_cast.OnEvent(self, text); }
    void ResetAnimat(TestPlayerController& self) override { m_cast.Pose(self); }

private:
    // Must stay above m_cast: members are initialised in the order they are declared, and the cast
    // is built from this skill.
    const SkillDef m_sd;
    SkillCast m_cast{m_sd, 0, 0};
};
}  // namespace

void TestPlayerController::Created() {
    DebugHelper::Log(DebugTypeEnum::RunningLog, "创建测试角色");
    CharacterBase::Created();
    Object().SetName("TestPlayerController");
    m_info->SetInfo(Helpers::playerInfo());
    // Set after SetInfo, so the figure starts out facing the way its object does and not by
    // whatever the copied info holds.
    m_info->m_dir = Object().Forward();
    Body* body = Object().Add<Body>();
    body->SetBox({0, 1, 0}, {1, 2, 1});
    body->moves = true;
    FightIdle();
    Listen(UIEventEnum::ControlKey_Move, this, &TestPlayerController::Move);
    Listen(UIEventEnum::ControlKey_Stop, this, &TestPlayerController::Stop);
    Listen(UIEventEnum::ControlKey_Skill, this, &TestPlayerController::Skill);
    Listen(UIEventEnum::ControlKey_HitSkill, this, &TestPlayerController::OnHitSkill);
}

void TestPlayerController::Started() {
    SetClothes(m_info->m_modelName.empty() ? Helpers::SelectModels(m_info->m_career, m_info->m_sex)
                                           : m_info->m_modelName);
}

void TestPlayerController::MeshSetOver() {
    CharacterBase::MeshSetOver();
    // The pose was given to the model before. A new one knows nothing of it, so the current state
    // sets it again, be it a walk or a cast.
    if (const auto current = m_fsmMachine.GetState()) current->ResetAnimat(*this);
}

// Starts a walk from any other state but does not restart one that is running. The direction is
// taken at each call, so the figure can turn while walking. The stick's y becomes z on the ground:
// a push of (0, 1) is {0, 0, 1} before the rotation is applied.
void TestPlayerController::Move(const Vector3& joystick) {
    if (!m_fsmMachine.Is(CharacterStateType::MOVE_STATE)) {
        m_fsmMachine.NextState(std::make_shared<TestPlayerMoveState>());
    }
    m_info->m_dir = GameDefaultSet::s_controlKeyRotoation * Vector3{joystick.x, 0, joystick.y};
}

// Said in every frame without a key: it ends a walk, and no blow.
void TestPlayerController::Stop() {
    // A state that is already waiting, such as a blow, must not be overwritten by standing.
    if (m_fsmMachine.Is(CharacterStateType::MOVE_STATE) && !m_fsmMachine.GetNextState()) Idle();
}

// Does nothing while the figure stands, casts or is about to cast.
void TestPlayerController::Idle() {
    if (!m_fsmMachine.Is(CharacterStateType::IDLE_STATE) && !m_fsmMachine.IsOrWillBe(CharacterStateType::SKILL_STATE)) {
        FightIdle();
    }
}
void TestPlayerController::FightIdle() { m_fsmMachine.NextState(std::make_shared<TestPlayerIdleState>()); }

// Takes the skill's id, its animation and how long it lasts, in that order; a length of 0 keeps
// the one from the table. The changes go into a copy that the state then owns, so the shared row
// stays as it is. An unknown id is ignored.
void TestPlayerController::Skill(const std::vector<int32_t>& cast) {
    const SkillDef* row = SkillDefManager::instance().GetDataByID(At(cast, 0));
    if (!row) return;
    SkillDef skill = *row;
    skill.m_animationID = At(cast, 1);
    if (const int32_t lasts = At(cast, 2); lasts != 0) skill.m_animatingCD = lasts;
    m_fsmMachine.NextState(std::make_shared<TestPlayerSkillState>(std::move(skill)));
}

void TestPlayerController::OnHit(int64_t /*casterID*/) {
    m_fsmMachine.NextState(std::make_shared<TestPlayerHitState>());
}
// Looks the skill up first, so an unknown id causes neither the hit state nor an effect. The 0
// stands in for a caster, which OnHit does not use.
void TestPlayerController::OnHitSkill(const std::vector<int32_t>& blow) {
    const SkillDef* skill = SkillDefManager::instance().GetDataByID(At(blow, 0));
    if (!skill) return;
    OnHit(0);
    OnShowHitEffect(skill);
}

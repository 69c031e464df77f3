/*
 * Takes a skill from the press of its button to the state that plays it, and finds foes for a
 * character that fights by itself. Skill runs its refusals in order, then asks FindTarget, and
 * enters the skill state only when that answers ready. A target too far away goes to Approach,
 * whose walk is given a callback into Skill, so every check runs again before the blow. The unit
 * selected in GameGlobalData links the steps: FindTarget may set or clear it, and PlaceOfTarget
 * reads it for the walk.
 */
#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "combat/main_character_skills.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/escort/carriage_manager.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_manager.h"
#include "features/team/team_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "net/servers.h"
#include "platform/world/navigation.h"
#include "proto/skill.pb.h"
#include "ui/ui_message.h"
#include "units/main_character_fight_states.h"
#include "units/monster_manager.h"
#include "units/pet_manager.h"
#include "units/player_manager.h"

// A blow from the button to the first movement: may it be, whom does it meet, is he near enough.
namespace {
constexpr int32_t kNotYourOwn = 301900025, kBurns = 302303001;
constexpr const char *kSpared = "当前模式下不可攻击该玩家", *kNoMana = "MP不足";
constexpr int32_t kFireOnBlade = 36000;  // a buff
constexpr int32_t kSword = 29;           // the kind of skill that lights it
// Both are taken off a skill's distance, and the walk must end closer than FindTarget demands.
// With a distance of 6 a target counts as near up to 5, and Approach asks for 4.5, so the second
// pass does not call a standing target far again.
constexpr float kComesWithin = 1.5f, kReachesFrom = 1;

enum Target : int32_t { kNone, kSelfOrEnemy, kEnemy, kEnemyToo, kTeamMate };

// A kSelfOrEnemy skill with range type 1 is aimed at the character himself by FindTarget, so a
// protected player who happens to be selected must not block it.
bool IsForFriends(const SkillDef& skill) {
    return skill.m_targetType == kTeamMate || skill.m_targetType == kNone ||
           (skill.m_targetType == kSelfOrEnemy && skill.m_rangeType == 1);
}
bool NeedsNoTarget(const SkillDef& skill) { return skill.m_effectType == 2 || skill.m_effectType == 4; }

// Reads the selection anew at each call, so a walk that holds this function gets the place where
// the target is now, or nothing once it can no longer be struck.
std::optional<Vector3> PlaceOfTarget() {
    const auto& target = GameGlobalData::instance().m_seleteChatacter;
    if (!target || !target->CanBeStruck()) return {};
    return target->Object().Position();
}

}  // namespace

void MainCharacterController::CoolDown(class Skill& skill, int32_t index, bool isPublic) const {
    skill.UseSucceed(m_info->m_attackSpeedPer);
    Raise(UIEventEnum::SkillUse, index, static_cast<float>(skill.m_info->m_cd) * m_info->m_attackSpeedPer, isPublic);
}

void MainCharacterController::Skill(const std::shared_ptr<class Skill>& skill, int32_t index) {
    if (!skill || !skill->m_info) return;
    const SkillDef& def = *skill->m_info;
    AutoRealize& engine = AutoRealize::instance();
    const auto& selected = GameGlobalData::instance().m_seleteChatacter;
    const auto* player = dynamic_cast<PlayerBase*>(selected.Get());
    if (player && !IsForFriends(def) && !PlayerManager::instance().CanKill(*player)) {
        if (!engine.AutoFightState()) Helpers::Say(kSpared);
        return;
    }
    if (def.m_mp > m_info->m_MP) return Helpers::Say(kNoMana);
    if (!CanUseSkill()) {
        if (skill->IsFaBaoAttackSkill()) engine.AutoUseFaBaoSkill();
        return;
    }
    if (UseFileSword(def)) {
        // Lighting the blade needs no target and enters no state. The skill is kept because a
        // burning blow is later aimed and played by its definition.
        m_sword = skill;
        CoolDown(*skill, index, false);
        return engine.StopFindWay();
    }

    const auto burning =
        ConstDefineDefManager::instance().GetConstIntList(ConstDefine::FileSwordIncompatibleSkillList, ';');
    const bool isBurning = m_sword && m_sword->m_info && MainCharacterBuffs::instance().HaveBuff(kFireOnBlade) &&
                           burning && std::ranges::find(*burning, def.m_id) != burning->end();
    // While the blade burns, range and target rules come from the sword skill, though mana was
    // checked for the pressed one.
    const SkillDef& played = isBurning ? *m_sword->m_info : def;
    const Aim aim = FindTarget(played);
    // The pressed skill is handed on, not the sword's, so the next pass judges afresh whether the
    // blade still burns.
    if (aim.isFar) return Approach(skill, index, played.m_distance);
    if (!aim.isReady) return;

    const int64_t target = aim.target ? aim.target->Info()->m_ID : 0;
    if (aim.target && !aim.target.Points(this)) {
        const Vector3 way = aim.target->Object().Position() - Object().Position();
        if (way.x != 0 || way.z != 0) m_info->m_dir = Vector3{way.x, 0, way.z}.Normalized();
    }
    // Without anybody to hit, the pressed skill is played as itself and the fire is not used up.
    const bool strikesWithFire = isBurning && target != 0;
    if (strikesWithFire) MainCharacterBuffs::instance().Remove(kFireOnBlade);
    m_fsmMachine.NextState(std::make_shared<MainCharacterSkillState>(def, strikesWithFire ? played : def, target));
    CoolDown(*skill, index, true);
    engine.StopFindWay();

    // Two kinds share their time.
    const int32_t partner = def.m_type == 5 ? 9 : def.m_type == 9 ? 5 : 0;
    int32_t slot = -1;
    const auto other = partner != 0 ? MainCharacterSkills::instance().GetSkillWithType(partner, slot) : nullptr;
    if (other && slot >= 0) CoolDown(*other, slot, true);
    if (skill->IsFaBaoAttackSkill()) engine.CloseUseFaBaoSkill();
}

// True means that the press is used up. The buff is put up at once, without waiting for the
// server's answer; a constant of 10000 makes it last 10.
bool MainCharacterController::UseFileSword(const SkillDef& skill) const {
    if (skill.m_type != kSword || !BuffDefManager::instance().GetDataByID(kFireOnBlade)) return false;
    const float lasts =
        static_cast<float>(ConstDefineDefManager::instance().GetConstInt(ConstDefine::FileSwordBuf)) / 1000;
    MainCharacterBuffs::instance().Add(kFireOnBlade, lasts, lasts);
    ProtoNetWorkMessage::c2gs_use_skill request;
    request.set_skill_id(skill.m_id);
    request.set_targetid(0);
    request.set_time(0);
    MapServer::instance().Send(request);
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(kBurns), mMessageType::Left);
    return true;
}

MainCharacterController::Aim MainCharacterController::FindTarget(const SkillDef& skill) {
    const auto& selected = GameGlobalData::instance().m_seleteChatacter;
    const float reach = static_cast<float>(skill.m_distance) - kReachesFrom;
    if (skill.m_targetType < kNone || skill.m_targetType > kTeamMate) return {};
    if (skill.m_targetType == kNone) return {true, nullptr};
    if (skill.m_targetType == kSelfOrEnemy && skill.m_rangeType == 1) return {true, this};
    if (skill.m_targetType == kTeamMate) {
        const bool isMate = selected && TeamManager::instance().HaveID(selected->Info()->m_ID);
        return {true, isMate ? static_cast<CharacterBase*>(selected.Get()) : this};
    }
    if (!selected || !selected->CanBeStruck()) {
        // Nobody was chosen, so only a monster already in reach will do; it becomes the selection,
        // and later presses keep to it.
        MonsterBase* monster = MonsterManager::instance().GetNear(Object().Position(), reach);
        if (!monster) return {NeedsNoTarget(skill), nullptr};
        GameGlobalData::instance().Select(monster);
        return {true, monster};
    }
    const Vector3 way = selected->Object().Position() - Object().Position();
    // Exactly at the limit is near enough: 3 along x and 4 along z make 5, which passes for a
    // skill with distance 6.
    if (std::hypot(way.x, way.z) > reach) return {.isFar = true};
    if (selected->Info()->m_objType == OBJECT_TYPE::NTYPE_CARRIAGE && selected->Info()->m_ismine) {
        // With the selection gone, the next press looks for a monster instead of meeting the same
        // refusal.
        GameGlobalData::instance().Select(nullptr);
        Helpers::Say(kNotYourOwn);
        return {};
    }
    return {true, selected.Get()};
}

void MainCharacterController::Approach(const std::shared_ptr<class Skill>& skill, int32_t index, int32_t reach) {
    const auto place = PlaceOfTarget();
    if (!place) return;
    // The lambda copies the shared pointer, so the skill stays alive as long as the walk holds it.
    AutoRealize::instance().Go({.place = {0, *place},
                                .then = {this, [=, this] { Skill(skill, index); }},
                                .reach = static_cast<float>(reach) - kComesWithin,
                                .now = &PlaceOfTarget});
}

std::vector<Ref<MessageCharacterController>> MainCharacterController::GetAutoAttackList(float range) const {
    const Vector3 at = Object().Position();
    UnitDistances<MessageCharacterController> near;
    MonsterManager::instance().GetNearList(near, at, range);
    PlayerManager::instance().GetNearList(near, at, range);
    PetManager::instance().GetNearList(near, at, range);
    CarriageManager::instance().GetNearList(near, at, range);
    const auto task = TaskAutoProcess::AutoTask();
    const bool isHunt = task && task->m_taskTarget && !task->m_taskTarget->Monsters().empty();
    const std::vector<int32_t> wanted =
        isHunt ? task->m_taskTarget->Monsters() : TaskManager::instance().GetTaskTargetMonster();
    const auto order = [&](const auto& each) {
        // False sorts before true, so a wanted monster at 9 comes before a stranger at 2; with no
        // ids wanted, distance alone decides.
        return std::pair(std::ranges::find(wanted, each.first->Info()->m_configID) == wanted.end(), each.second);
    };
    std::ranges::stable_sort(near, {}, order);
    std::vector<Ref<MessageCharacterController>> list;
    for (const auto& [unit, distance] : near) list.push_back(unit);
    return list;
}
// One to whom no way leads only where there is no other.
MessageCharacterController* MainCharacterController::GetNearest(float range) const {
    constexpr float kBeside = 2;
    const auto list = GetAutoAttackList(range);
    // Goes down the sorted list and stops at the first unit a path leads to, so no more paths are
    // sought than needed.
    const auto reached = std::ranges::find_if(list, [&](const auto& unit) {
        const Vector3 place = unit->Object().Position();
        return Navigation::Leads(Navigation::FindPath(Object().Position(), place).corners, place, kBeside);
    });
    if (reached != list.end()) return reached->Get();
    return list.empty() ? nullptr : list.front().Get();
}

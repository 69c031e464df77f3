/*
 * Decides in each fixed step whether the hero fetches something, goes looking, turns to another
 * target or strikes. Fight is the way in, and an errand under way holds it back: fetching and
 * searching are errands themselves, so blows wait until they are over. Those errands start with Go
 * and not with Send, because Send would end the pursuit, and with a `then` the fight too. The
 * target is shared with the rest of the game through GameGlobalData, whose CheckSelectChar asks
 * for a fresh look at whether it may be struck.
 */
#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "combat/main_character_skills.h"
#include "combat/skill_use_check.h"
#include "config/map_config.h"
#include "config/skill_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_manager.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/world/navigation.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "units/drop_item.h"
#include "units/main_character.h"
#include "units/message_character_controller.h"
#include "units/npc_base.h"
#include "units/npc_manager.h"
#include "units/pet_manager.h"
#include "units/player_manager.h"

// Fights for the player: takes what lies there, finds the next target, strikes with one skill after the other.
namespace {
constexpr float kSeesInDungeons = 20, kSeesForCertain = 18, kFetches = 10, kTakenAt = 0.8f;
constexpr int32_t kNotYourOwn = 301900025;
constexpr const char* kSpared = "当前模式下不可攻击该玩家";
constexpr const char* kNoSkill = "还没有布置技能，点空的技能按钮放上一招";

// Null while there is no own character. Fight asks once, and the helpers it calls then use the
// pointer unasked, so they belong after that check.
MainCharacterController* Fighter() {
    const MainCharacter* self = MainCharacter::instance();
    return self ? self->m_control.Get() : nullptr;
}
bool IsArena() { return SceneHelper::s_currentMapType() == Map_Type::FightLand; }

// Also where the errand isn't after him.
bool LeadsTo(const std::vector<Vector3>& way, const MessageCharacterController& target, const Errand& errand) {
    constexpr float kBeside = 2;
    const Vector3 place = target.Object().Position();
    // FollowTarget has copied the place from the errand's `now` earlier in the same step, so an
    // exact comparison tells whether this target is the one he runs after.
    if (errand.place.targetPos != place) return true;
    // The way may end a little short of the target: within 2, or within the errand's reach where
    // that is more. A reach of 1.5 counts as 2, a reach of 4 stays 4.
    return Navigation::Leads(way, place, std::max(errand.reach, kBeside));
}

// Whom he passed by in a dungeon is out of sight: he looks at one place of its monsters after the other.
void LookForTheRest() {
    const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(GameGlobalData::instance().mapData().m_mapID);
    const auto* monsters = map ? map->Get<MonsterXmlConfig>() : nullptr;
    using enum Map_Type;
    constexpr Map_Type kSearched[] = {Copy_Map, PersonBoss, BloodBoss, SandCityWar, NewBastion};
    const bool isSearched = std::ranges::find(kSearched, SceneHelper::s_currentMapType()) != std::end(kSearched);
    if (!isSearched || CopyMapManager::instance().m_isOver || !monsters || monsters->m_data.empty()) return;
    const std::vector<MonsterInfo>& places = monsters->m_data;
    const Vector3 at = Fighter()->Object().Position();
    const auto away = [&](const MonsterInfo& each) {
        return std::hypot(each.position.x - at.x, each.position.z - at.z);
    };
    // The place nearest to him is taken as the one he is at, and the round starts behind it. With
    // five places and `here` 3 the order is 4, 0, 1, 2, 3, so each is considered once and his own
    // comes last.
    const auto here = static_cast<std::size_t>(std::ranges::min_element(places, {}, away) - places.begin());
    for (std::size_t i = 1; i <= places.size(); ++i) {
        const MonsterInfo& next = places[(here + i) % places.size()];
        // A place so near needs no visit. The limit lies 2 below the sight of 20 used for targets,
        // so monsters standing a little beyond the place are still within sight.
        if (away(next) <= kSeesForCertain) continue;
        return AutoRealize::instance().Go(
            {.place = {0, next.position}, .now = [place = next.position]() -> std::optional<Vector3> {
                 // Once something can be struck, `now` yields nothing. FollowTarget then ends the
                 // errand and halts him, and Fight can choose a target. Until then the place stays
                 // the same.
                 if (!Fighter()->GetAutoAttackList(kSeesInDungeons).empty()) return {};
                 return place;
             }});
    }
}
}  // namespace

void AutoRealize::Fight() {
    MainCharacterController* self = Fighter();
    if (!self || !m_bAutoFight || Helpers::instance().m_isJoykeyPress) return;
    const auto& machine = self->Machine();
    if (machine.Is(CharacterStateType::DEAD_STATE)) return;
    // A change of state is still pending; a skill begun now would come in between.
    if (machine.GetNextState() && !machine.WillBe(CharacterStateType::DEAD_STATE)) return;
    GameGlobalData& game = GameGlobalData::instance();
    const auto& target = game.m_seleteChatacter;
    if (m_errand) {
        // Whom he runs after may stand where no way leads: then he turns to another, once there is one.
        const bool isInVain = m_sinceNow == 0 && target && m_errand->now && !LeadsTo(m_navPath, *target, *m_errand);
        MessageCharacterController* other = isInVain ? ChooseTarget() : nullptr;
        if (other && !target.Points(other)) game.Select(other);
        return;
    }
    const auto* player = dynamic_cast<PlayerBase*>(target.Get());
    // Whether a player may be killed can change after he was chosen. The flag sends him through
    // CheckTarget below, where another is found.
    if (player && !PlayerManager::instance().CanKill(*player)) game.CheckSelectChar = true;
    if (!target || target->m_bDead || target->Info()->m_HP < 1) {
        // Spoils come before the next target. A true from PickUp ends this step, and its errand,
        // if one was begun, holds back the following ones.
        if (AutoPickup && (PickUp() || HandIn())) return;
        const bool isLeaving = m_pursuit && m_pursuit->IsLeaving();
        // On his way out he turns only to the one who struck him. Without such a one the step ends
        // here, with no search for further monsters.
        MessageCharacterController* next = isLeaving ? SkillUseCheckManager::instance().HeroStriker() : ChooseTarget();
        if (!next && isLeaving) return;
        // Assigned before the null check, so that a dead target is let go even when there is no
        // next one.
        game.m_seleteChatacter = next;
        if (!next) return LookForTheRest();
        GameGlobalData::instance().Select(next);
    } else if (!IsArena() && game.CheckSelectChar && !CheckTarget()) {
        return;
    }
    if (self->CanUseSkill()) AutoUseSkill();
}

// ---- Targets

MessageCharacterController* AutoRealize::ChooseTarget() const {
    const MainCharacterController* self = Fighter();
    if (IsArena()) return PlayerManager::instance().GetNear(self->Object().Position(), kSeesInDungeons);
    const bool isOutside = SceneHelper::s_currentMapType() == Map_Type::World_Map;
    // In the open he keeps to the range the fight was begun with; elsewhere he looks 20 far
    // whatever that range is.
    return self->GetNearest(isOutside ? m_tourRange : kSeesInDungeons);
}

// The player, or a blow, chose one that may not be struck: then another.
bool AutoRealize::CheckTarget() {
    GameGlobalData& game = GameGlobalData::instance();
    const auto list = Fighter()->GetAutoAttackList(m_tourRange);
    const auto isTarget = [&](const auto& unit) { return unit.Points(game.m_seleteChatacter.Get()); };
    // The list reaches only as far as m_tourRange, so a target that is too far away is replaced
    // just like one that may not be struck.
    if (std::ranges::none_of(list, isTarget)) {
        const GamePlayerInfo& spared = *game.m_seleteChatacter->Info();
        const bool isOwnCarriage = spared.m_objType == OBJECT_TYPE::NTYPE_CARRIAGE && spared.m_ismine;
        if (isOwnCarriage) BeginAutoFight(false, m_tourRange);
        Helpers::Say(isOwnCarriage ? Helpers::Language(kNotYourOwn) : kSpared);
        MessageCharacterController* next = ChooseTarget();
        GameGlobalData::instance().Select(next);
        // CheckSelectChar stays set here, so the question remains open for a later step.
        if (!next) return false;
    }
    game.CheckSelectChar = false;
    return true;
}

// ---- Blows

void AutoRealize::AutoUseSkill() {
    // A treasure blow that is let off takes the whole step and leaves m_useSkillIndex alone, so no
    // ordinary slot loses its turn.
    if (m_treasureSkill && UseSkill(m_treasureSkill, GameDefaultSet::s_fabaoSlot)) return;
    const MainCharacterSkills& skills = MainCharacterSkills::instance();
    const bool hasNone = std::ranges::all_of(skills.Slots(), [](int32_t id) { return id == 0; });
    if (hasNone && !m_isTold) Helpers::Say(kNoSkill);
    // The hint is given once and not in each step. Filling a slot makes it possible again, and so
    // does switching the fight after some input.
    m_isTold = hasNone;
    const auto skill = skills.GetSlotSkill(m_useSkillIndex);
    if (skill) UseSkill(skill, m_useSkillIndex);
    // The turn passes on even if the slot was empty or its skill refused, so one long cooldown
    // can't hold up the others. After the last slot comes slot 0.
    m_useSkillIndex = (m_useSkillIndex + 1) % GameDefaultSet::s_skillSlotNumber;
}

bool AutoRealize::UseSkill(const std::shared_ptr<Skill>& skill, int32_t slot) {
    constexpr int32_t kStrengthens = 2, kSummons = 4;
    const SkillDef* def = skill->m_info;
    if (!def || Helpers::playerInfo().m_MP < def->m_mp || skill->GetCD() != 0) return false;
    // A strengthening skill waits until its buff has run out, and a summoning one, below, until
    // the pet is gone; otherwise both would be spent again with each round of the slots.
    if (def->m_type == kStrengthens && MainCharacterBuffs::instance().HaveBuff(def->m_autoJudge)) return false;
    if (def->m_type == kSummons && PetManager::instance().HavePetOfObjType(1)) return false;
    Fighter()->Skill(skill, slot);
    return true;
}

void AutoRealize::AutoUseFaBaoSkill() {
    // The skill itself is kept, not the slot, so a later change of the slot takes effect only when
    // this is called again.
    m_treasureSkill = MainCharacterSkills::instance().GetSlotSkill(GameDefaultSet::s_fabaoSlot);
}

// ---- Spoils

namespace {
DropItem* NearestDrop() {
    const Vector3 at = Fighter()->Object().Position();
    DropItem* nearest = nullptr;
    float best = kFetches;
    for (const auto& [id, drop] : DropItemManager::instance().Dic()) {
        // A drop that is gone gets 11, more than the starting limit of 10, and so falls out in the
        // next line before it is used.
        const float distance = drop ? Distance(drop->Pos(), at) : kFetches + 1;
        if (distance > best || distance < kTakenAt || drop->IsSend() || drop->PickOver) continue;
        if (!drop->CanPick() || !drop->CanAutoPick() || !Helpers::CanItemPickUp(drop->ItemID())) continue;
        // The limit shrinks with each find: of drops 6, 4 and 7 away the second replaces the
        // first, and the third is passed over.
        best = distance;
        nearest = drop.Get();
    }
    return nearest;
}
}  // namespace

// Of the one whom the player spoke to last.
bool AutoRealize::HandIn() {
    SceneHelper::State& scene = SceneHelper::Current();
    const Ref<NPCBase> npc = NpcManager::instance().CurrentNpc;
    if (scene.mapType != Map_Type::Demonstration || !scene.isFinishDemon || !npc) return false;
    const auto tasks = TaskManager::instance().GetTaskListByNpc(npc->Info()->m_configID);
    if (tasks.empty() || tasks.front()->taskState() != TaskState::TaskCanComplete) return false;
    // Cleared before the task starts, so one finished stay hands in once.
    scene.isFinishDemon = false;
    TaskAutoProcess::Start(tasks.front());
    return true;
}

bool AutoRealize::PickUp() {
    constexpr float kExactly = 0.5f, kReaches = 0.65f;
    DropItem* drop = NearestDrop();
    if (!drop) return false;
    // Whoever is there while it still falls comes again.
    Go({.place = {0, drop->Pos()},
        .then =
            [kept = Ref(drop)] {
                // Marks the drop as dealt with, so NearestDrop doesn't choose it again. The Ref is
                // asked first, because the drop may have vanished on the way.
                if (kept && kept->IsEnabled()) kept->PickOver = true;
            },
        .reach = kExactly,
        .now = [kept = Ref(drop)]() -> std::optional<Vector3> {
            // Ends the walk as soon as the drop is gone, asked for or given up. Otherwise its
            // present place is followed, which matters while it moves.
            if (!kept || kept->IsSend() || kept->PickOver) return {};
            return kept->Pos();
        }});
    // Go has already searched the way, so its end can be judged at once. True is returned in
    // either case: if this drop was given up, the next step looks for another.
    if (Navigation::Leads(m_navPath, drop->Pos(), kReaches)) return true;
    drop->PickOver = true;  // the way to what lies behind a wall ends at the wall
    StopFindWay();
    return true;
}

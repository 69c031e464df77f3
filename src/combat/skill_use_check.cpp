/*
 * Holds back what a cast does to its targets until the blow lands. Use notes a cast under its
 * caster and time, Effect adds the outcomes the server sends for it, and Show hands them to Apply,
 * which plays them on the units and lets the player react; caster and time tie the three together
 * in m_dic. Use has to come first, as outcomes for an unknown cast are dropped. Deaths are told at
 * once through OnDead, while their animation waits for Apply, which also remembers who struck the
 * player.
 */
#include "combat/skill_use_check.h"

#include "combat/auto_realize.h"
#include "config/codes.h"
#include "config/skill_tables.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "framework/time/time_task.h"
#include "game/game_global_data.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "player/player_data.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "scene/scene_helper.h"
#include "units/character_manager.h"
#include "units/message_character_controller.h"

using namespace ProtoNetWorkMessage;

namespace {
enum class Effect_Type : int32_t {
    Elude = 1,
    Hit,
    HitAni,
    Recovery,
    Dead,
    SkillTransferComplete,
    RecoverLife,
    Suck_Blood,
    Rebound,
    Boom_Hit,
    EffectLength
};

// Empty when the effect did not occur; an amount of 0 still means that it did.
std::optional<int32_t> Amount(const SkillOutcome& outcome, Effect_Type type) {
    return outcome.effects[static_cast<std::size_t>(type)];
}

// Of several effects of a kind the last counts.
template <class Message>
SkillUseCheckManager::Effects ReadEffects(const Message& message) {
    SkillUseCheckManager::Effects outcomes;
    for (const skill_effect& target : message.effectlist()) {
        SkillOutcome& outcome = outcomes.emplace_back();
        outcome.target = target.targetid();
        for (const role_effect_info& each : target.effects()) {
            const auto type = static_cast<std::size_t>(each.effect_type());
            // Kinds beyond the array are dropped; a negative one turns into a huge std::size_t and
            // fails the same test.
            if (type < SkillOutcome::kKinds) outcome.effects[type] = each.data();
        }
    }
    return outcomes;
}

bool IsPlayer(const CharacterBase& unit) { return unit.Info()->m_objType == OBJECT_TYPE::NTYPE_PLAYER; }

// Whoever strikes the player becomes his target, and a player who can be struck before all monsters.
void FightBack(MessageCharacterController& caster) {
    constexpr int32_t kPeace = 1, kAttacksEvil = 5;
    GameGlobalData& game = GameGlobalData::instance();
    const AutoRealize& engine = AutoRealize::instance();
    const auto& target = game.m_seleteChatacter;
    // A target that is a player is kept even while he cannot be struck; a monster in that state
    // makes room for the striker.
    const bool isAtPlayer = target && IsPlayer(*target), isFree = !target || (!isAtPlayer && !target->CanBeStruck());
    const bool goesFirst = !isAtPlayer && IsPlayer(caster) && caster.CanBeStruck();
    if (!engine.AutoFightState()) {
        if (isFree || goesFirst) game.Select(&caster);
        return;
    }
    // While fighting automatically he turns only on players, and only if AutoFightBack is set.
    if (!engine.AutoFightBack || !IsPlayer(caster)) return;
    if (SceneHelper::s_currentMapType() != Map_Type::FightLand && Helpers::playerData().m_pkState == kPeace) {
        c2gs_change_pk_state request;
        request.set_pk_state(kAttacksEvil);
        MapServer::instance().Send(request);
    }
    if (!goesFirst) return;
    game.CheckSelectChar = true;
    game.Select(&caster);
}

void Suffer(CharacterBase& unit, const SkillOutcome& outcome, int64_t casterID, const SkillDef* skill) {
    using enum Effect_Type;
    const auto has = [&](Effect_Type type) { return Amount(outcome, type).has_value(); };
    // Death goes before the hit animation, so a unit that gets both only falls.
    if (has(Dead)) {
        unit.OnAnimationDead(casterID);
    } else if (has(HitAni)) {
        unit.OnHit(casterID);
    }
    if (has(Hit)) unit.OnShowDamage(*Amount(outcome, Hit), unit.mMainCharacter, casterID);
    if (has(RecoverLife)) unit.Alive();
    // A drain, a rebound or a dodge goes through OtherEffect below and gets no hit effect.
    if (!has(Suck_Blood) && !has(Rebound) && !has(Elude)) unit.OnShowHitEffect(skill);
    for (const Effect_Type type : {Boom_Hit, Suck_Blood, Elude, Rebound}) {
        if (!has(type)) continue;
        role_effect_info effect;
        effect.set_effect_type(static_cast<int32_t>(type));
        effect.set_data(*Amount(outcome, type));
        unit.OtherEffect(effect, casterID, skill ? skill->m_id : 0);
    }
    if (has(Boom_Hit)) unit.PlayHurt();
    SkillUseCheckManager::TellLife(unit);
}

// The hero tells himself when his blow lands.
bool IsStriking(int64_t casterID) {
    const auto caster = CharacterManager::instance().GetCharacter(casterID);
    const auto* unit = dynamic_cast<MessageCharacterController*>(caster.Get());
    // A unit that is gone is not striking, so its outcomes need not wait for a blow. A unit of
    // another class counts as striking as long as it exists.
    return unit ? unit->Machine().IsOrWillBe(CharacterStateType::SKILL_STATE) : caster.Get() != nullptr;
}

void TellDeaths(const SkillUseCheckManager::Effects& effects, int64_t casterID) {
    for (const SkillOutcome& outcome : effects) {
        const auto unit = CharacterManager::instance().GetCharacter(outcome.target);
        if (unit && Amount(outcome, Effect_Type::Dead)) unit->OnDead(casterID);
    }
}
}  // namespace

void SkillUseCheckManager::Use(int64_t casterID, int32_t skillID, int64_t time) {
    constexpr std::size_t kMost = 20;  // of many the server never speaks
    auto& casts = m_dic[casterID];
    // Makes room before adding, so a caster never has more than 20 casts here.
    if (casts.size() >= kMost) casts.erase(casts.begin());
    // An existing cast is left alone: OnEffects calls Use again for a cast that is already noted,
    // and the outcomes gathered so far must not be lost.
    casts.try_emplace(time, Cast{.skillID = skillID});
}

void SkillUseCheckManager::Effect(int64_t casterID, int64_t time, const Effects& effects) {
    constexpr float kHasBegun = 0.2f, kAtTheLatest = 3;
    const auto casts = m_dic.find(casterID);
    if (casts == m_dic.end() || !casts->second.contains(time)) return;
    Cast& cast = casts->second[time];
    cast.effects.insert(cast.effects.end(), effects.begin(), effects.end());
    TellDeaths(effects, casterID);
    // lands is set when Show came before the outcomes; then there is nothing left to wait for.
    if (cast.lands) return Show(casterID, time);
    const auto show = [=] { instance().Show(casterID, time); };
    // Outcomes that arrive at 0 s are looked at after 0.2 s: if the caster is not striking they
    // are shown then, else they wait for a call of Show, with 3 s as the limit. A timer that comes
    // after the showing finds no cast and does nothing. The tasks carry caster and time instead of
    // a reference, as the cast may be erased meanwhile.
    TimeTaskManager::instance().AddTask(
        [=] {
            if (!IsStriking(casterID)) show();  // out of sight, or he was kept from it
        },
        kHasBegun);
    TimeTaskManager::instance().AddTask(show, kAtTheLatest);
}

// Casts of the same unit before this one that the server never spoke of go with it.
void SkillUseCheckManager::Show(int64_t casterID, int64_t time) {
    const auto casts = m_dic.find(casterID);
    if (casts == m_dic.end() || !casts->second.contains(time)) return;
    Cast& cast = casts->second[time];
    // Set before the test below, so that Effect shows outcomes that arrive after the blow at once.
    cast.lands = true;
    if (cast.effects.empty()) return;
    // Moved out because the entry is erased before Apply runs; whatever Apply sets off then finds
    // the cast gone and cannot show it twice.
    const Cast shown = std::move(cast);
    // Showing time 9 with casts at 5 (no outcomes), 7 (outcomes) and 9 erases 5 and 9, while 7
    // still waits for its own turn.
    std::erase_if(casts->second, [&](const auto& each) {
        return each.first == time || (each.first < time && each.second.effects.empty());
    });
    if (casts->second.empty()) m_dic.erase(casts);
    Apply(shown, casterID);
}

void SkillUseCheckManager::ShowNow(const Effects& effects) {
    // No cast stands behind these outcomes, so there is no blow to wait for, and the caster is
    // given as 0.
    TellDeaths(effects, 0);
    Apply({.effects = effects}, 0);
}

bool SkillUseCheckManager::IsHeroStruck() const {
    constexpr double kGivesUp = 8;  // whom he has angered runs after him so long
    // The limit itself is excluded: 7.9 after the last blow still counts, 8 does not.
    return m_heroStruck && Clock::Time() - *m_heroStruck < kGivesUp;
}

MessageCharacterController* SkillUseCheckManager::HeroStriker() const {
    const auto unit = CharacterManager::instance().GetCharacter(m_heroStriker);
    auto* striker = IsHeroStruck() ? dynamic_cast<MessageCharacterController*>(unit.Get()) : nullptr;
    // Null once the time is over, and also when the striker is no longer among the characters, is
    // dead or is of another class.
    return striker && !striker->m_bDead ? striker : nullptr;
}

void SkillUseCheckManager::TellLife(const CharacterBase& unit) {
    const GamePlayerInfo& info = *unit.Info();
    if (unit.mMainCharacter) return Raise(UIEventEnum::MainHeadHpInfoChange, info.m_HP, info.m_maxHP);
    const auto& selected = GameGlobalData::instance().m_seleteChatacter;
    if (selected && selected->Info()->m_ID == info.m_ID) {
        Raise(UIEventEnum::OtherHeadHpInfoChange, info.m_HP, info.m_maxHP);
    }
}

void SkillUseCheckManager::Apply(const Cast& cast, int64_t casterID) {
    constexpr int32_t kAttacks[] = {1, 6, 8, 9};
    const SkillDef* skill = SkillDefManager::instance().GetDataByID(cast.skillID);
    if (skill && skill->m_shake == 1) Raise(SceneEventEnum::Camera_Shake, skill->m_shakeTime, skill->m_shakeRange);
    const bool isAttack = skill && std::ranges::find(kAttacks, skill->m_type) != std::end(kAttacks);
    for (const SkillOutcome& outcome : cast.effects) {
        const auto unit = CharacterManager::instance().GetCharacter(outcome.target);
        const auto caster = CharacterManager::instance().GetCharacter(casterID);
        if (!unit) continue;
        auto* attacker = dynamic_cast<MessageCharacterController*>(caster.Get());
        // What he does to himself does not count. A striker who is not present is still noted by
        // his id, though HeroStriker then returns null.
        if (isAttack && unit->mMainCharacter && caster.Get() != unit.Get()) {
            m_heroStruck = Clock::Time();
            m_heroStriker = casterID;
        }
        if (isAttack && attacker && unit->mMainCharacter) FightBack(*attacker);
        Suffer(*unit, outcome, casterID, skill);
    }
}

namespace {
// A hidden player strikes without a figure: what he does is seen at once.
void OnEffects(const gs2c_skill_effect& message) {
    SkillUseCheckManager& check = SkillUseCheckManager::instance();
    const int64_t caster = message.casterid();
    // The player's own cast is not noted here and has to be known already, or Effect drops the
    // outcomes. For others this makes up for a cast message that was skipped because the unit was
    // not present.
    if (caster != Helpers::playerInfo().m_ID) check.Use(caster, message.skillid(), message.time());
    check.Effect(caster, message.time(), ReadEffects(message));
    const auto unit = CharacterManager::instance().GetCharacter(caster);
    const bool isHidden = !GameGlobalData::instance().m_isShowPlayerMesh;
    // Has to follow Effect: with no outcomes gathered, Show would only mark the cast as landed.
    if (unit && !unit->mMainCharacter && IsPlayer(*unit) && isHidden) check.Show(caster, message.time());
}

// Who is thrown about, and who springs there himself.
void OnPushed(const gs2c_skill_push_role_list& message) {
    for (const push_role_info& each : message.affect_roles()) {
        const auto unit = CharacterManager::instance().GetCharacter(each.id());
        const Vector3 place = Vector3SCChange::S2C(each.target_x(), each.target_y(), 0);
        if (!unit) continue;
        if (each.id() == message.castid()) {
            unit->OnSkillMove(place, message.skill_id());
        } else {
            unit->OnPushMove(message.castid(), place, message.skill_id());
        }
    }
}

const Processers kEffects{
    {GameCode::cmd_gs2c_skill_push_role_list, OnPushed},
    {GameCode::cmd_gs2c_skill_effect, OnEffects},
    {GameCode::cmd_gs2c_role_effect,
     [](const gs2c_role_effect& message) { SkillUseCheckManager::instance().ShowNow(ReadEffects(message)); }},
    {GameCode::cmd_gs2c_use_skill,
     [](const gs2c_use_skill& message) {
         const auto caster = CharacterManager::instance().GetCharacter(message.casterid());
         auto* unit = dynamic_cast<MessageCharacterController*>(caster.Get());
         if (!unit) return;
         // Noted before the unit begins to strike, so that a blow that lands at once finds its
         // cast.
         SkillUseCheckManager::instance().Use(message.casterid(), message.skillid(), message.time());
         unit->Skill(message);
     }},
};
}  // namespace

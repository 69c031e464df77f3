/*
 * Carries one changed property through a unit. ChangeStates copies the record, writes the new
 * value with Set, then brings it to the state machine, wings, weapon and plate. After that it
 * tells the player's own data or, if the unit is the selected one, raises the events of the
 * target's head. OnChangeState comes last and so finds record and plate already changed.
 */
#include "combat/skill_use_check.h"
#include "features/guild/guild_info.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/time_task.h"
#include "game/game_global_data.h"
#include "player/player_data.h"
#include "units/head_binders.h"
#include "units/message_character_controller.h"
#include "units/weapon.h"

// What one property that the server tells changes in a unit.
namespace {
// Of another one, while it is the target.
void ChangeSelected(Property_Type property, const std::shared_ptr<GamePlayerInfo>& info, const GamePlayerInfo& before) {
    using P = Property_Type;
    if (property == P::Level)
        Raise(UIEventEnum::OtherHeadLevelInfoChange, info->m_level, std::shared_ptr<GameCharacterInfo>(info));
    // Strictly greater, so the same value again raises nothing. A fall from 110 to 50 is left to
    // the timer in ChangeStates, while a new HpMax is told whichever way it goes.
    const bool isHealed = property == P::Hp && info->m_HP > before.m_HP;  // a wound shows with the blow
    if (isHealed || property == P::HpMax) Raise(UIEventEnum::OtherHeadHpInfoChange, info->m_HP, info->m_maxHP);
    if (property == P::Mp || property == P::MpMax) Raise(UIEventEnum::OtherHeadMpInfoChange, info->m_MP, info->m_maxMP);
    if (property == P::VipLevel) Raise(UIEventEnum::OtherHeadVipLvChange, info->m_vipLevel);
}
}  // namespace

void GamePlayerInfo::Set(Property_Type property, int64_t data) {
    using P = Property_Type;
    // The cases below store this 32-bit value, except LeagueId, which looks the name up with the
    // unshortened data.
    const auto number = static_cast<int32_t>(data);
    switch (property) {
        case P::Level:
            m_level = number;
            // The level is part of the attack speed formula, so the derived factors would be stale
            // without this.
            if (m_objType == OBJECT_TYPE::NTYPE_PLAYER) RefreshAttackSpeed();
            break;
        case P::Hp: m_HP = number; break;
        case P::HpMax: m_maxHP = number; break;
        case P::Mp: m_MP = number; break;
        case P::MpMax: m_maxMP = number; break;
        case P::StateFlag: m_state = number; break;
        case P::Pk: m_pkValue = number; break;
        case P::PkState: m_pkState = number; break;
        case P::VipLevel: m_vipLevel = number; break;
        case P::TitleId: m_titleID = number; break;
        case P::LeagueId: m_leagueName = GuildInfo::instance().GetLeagueName(data); break;
        case P::CampID: m_camp = number; break;
        case P::Honor: m_honor = number; break;
        case P::Wing: m_wings = number; break;
        case P::WingView: m_wingview = number; break;
        case P::EquipStart: m_weaponStart = number; break;
        case P::Sublimation: mSublimation = number; break;
        default: break;
    }
}
void CharacterBase::ChangeStates(int32_t type, int64_t data, bool /*isMainCharacter*/) {
    using P = Property_Type;
    const auto property = static_cast<P>(type);
    const auto number = static_cast<int32_t>(data);
    const bool isOwn = m_info->m_ID == Helpers::playerInfo().m_ID;  // also when the message speaks of any unit
    // A copy and not a reference, because Set overwrites the record in place and the comparisons
    // below need the old values.
    const GamePlayerInfo before = *m_info;
    m_info->Set(property, data);
    if (property == P::StateFlag) SwitchState(number);
    if (property == P::Wing || property == P::WingView) CreateWing();
    // The weapon keeps a number of its own beside the record's, and it has to be set before the
    // texture is changed.
    if (property == P::EquipStart && m_meshController && m_meshController->m_weapon) {
        m_meshController->m_weapon->m_start = number;
        m_meshController->ChangeWeaponTexture();
    }
    if (property == P::Hp && number < before.m_HP) {  // in case that no blow shows it
        constexpr float kAtTheLatest = 3;
        TimeTaskManager::instance().AddTask(Callback<void()>(this, [this] { SkillUseCheckManager::TellLife(*this); }),
                                            kAtTheLatest);
    }
    // Must follow Set: the pk colour and the guild's name are read from the record, not from
    // number.
    if (m_bind) ShowOnPlate(property, number);
    // The own unit is handled here even when it is also the selected one, so the target's events
    // are not raised for it.
    if (isOwn) {
        Helpers::playerData().PropertyChanged(property, data, before);
    } else if (const auto& selected = GameGlobalData::instance().m_seleteChatacter;
               selected && selected->Info() == m_info) {
        ChangeSelected(property, m_info, before);
    }
    OnChangeState(type, data);
}

void CharacterBase::ShowOnPlate(Property_Type property, int32_t number) {
    switch (property) {
        case Property_Type::Pk: return m_bind->ChangeNameColorByPkValue(m_info);
        case Property_Type::VipLevel: return m_bind->ChangeVipLV(number);
        case Property_Type::TitleId: return m_bind->SetTitle(number);
        case Property_Type::LeagueId: return m_bind->ChangeLeague(m_info->m_leagueName);
        case Property_Type::CampID: return m_bind->SetCamp(number);
        case Property_Type::Sublimation: return m_bind->ChangeNameColorByPkValue(m_info);  // its title leads the name
        default: return;
    }
}

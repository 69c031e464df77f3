/*
 * Hands effects and damage to the binder of the unit's plate, which shows the numbers; a unit
 * without a binder drops them without a word.
 */
#include "proto/skill.pb.h"
#include "units/character_base.h"
#include "units/head_binders.h"

// What a unit's plate shows of blows.

void CharacterBase::OtherEffect(const ProtoNetWorkMessage::role_effect_info& effect, int64_t casterID,
                                int32_t /*skillID*/) {
    if (m_bind) m_bind->ShowHitNum(effect.effect_type(), effect.data(), casterID);
}
void CharacterBase::OnShowDamage(int32_t damage, bool isMainCharacter, int64_t casterID) {
    if (m_bind) m_bind->ShowHitNum(damage, isMainCharacter, casterID);
}

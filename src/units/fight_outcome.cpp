#include "units/fight_outcome.h"

#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/label.h"
#include "platform/world/animator.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(FightOutcome, (m_won, m_lost, m_rays, m_note, m_hero), ())

void FightOutcome::Show(bool isWon, const std::string& note) {
    constexpr int32_t kWon = 3401, kLost = 3402;
    constexpr float kFacesUs = 180, kFromTheSide = -40;
    m_won->SetActive(isWon);
    m_rays->SetActive(isWon);
    m_lost->SetActive(!isWon);
    m_note->SetText(note);
    m_hero->Stage().SetLocalEuler({0, isWon ? kFacesUs : kFromTheSide, 0});
    m_hero->m_clip = isWon ? "show" : "deadOver";
    PlayerLook look = PlayerLook::Of(Helpers::playerInfo());
    if (!isWon) look.m_wingId = 0;  // they would reach through the ground
    m_hero->SetEquipment(look);
    if (Animator* figure = m_hero->Stage().GetBelow<Animator>()) figure->Play(m_hero->m_clip);
    AudioPlayHelper::PlaySFX(isWon ? kWon : kLost);
}

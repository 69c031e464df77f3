/*
 * Fills the result of a fight from one Told record: word, note, score, facts, spoils, sound and
 * the hero's pose. Show sets every part anew, on or off, so nothing from an earlier result stays
 * visible. When the scene changes, End closes the panel around it.
 */
#include "units/fight_outcome.h"

#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/label.h"
#include "platform/world/animator.h"
#include "ui/prop.h"
#include "ui/ui_panel.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(OutcomeFact, (m_name, m_value), ())
SCRIPT(FightOutcome, (m_won, m_lost, m_rays, m_ways, m_spoils, m_note, m_scoreLabel, m_facts, m_props, m_hero), ())

void FightOutcome::Created() { Listen(SceneEventEnum::SceneChange, this, &FightOutcome::End); }
void FightOutcome::End() {
    // The listener is set up on creation, so the event can also arrive while nothing is shown;
    // then there is nothing to close.
    if (IsActive()) Need(Object().GetAbove<UIPanelControl>()).Close();
}

void FightOutcome::Show(const Told& told) {
    constexpr int32_t kWon = 3401, kLost = 3402;
    m_won->SetActive(told.isWon);
    m_rays->SetActive(told.isWon);
    m_lost->SetActive(!told.isWon);
    m_ways->SetActive(!told.isWon);
    m_note->SetText(told.note);
    m_scoreLabel->Object().SetActive(!told.text.empty());
    m_scoreLabel->SetText(told.text);
    for (std::size_t i = 0; i < m_facts.size(); ++i) {
        m_facts[i]->Object().SetActive(i < told.facts.size());
        // Slots without a fact are hidden and must not read the list. With two facts and three
        // slots the third is switched off; facts beyond the last slot are not shown.
        if (i >= told.facts.size()) continue;
        m_facts[i]->m_name->SetText(told.facts[i].first);
        m_facts[i]->m_value->SetText(told.facts[i].second);
    }
    constexpr std::size_t kMost = 6;
    PropList spoils = told.spoils;
    // Trims the local copy to six, so the caller's list stays whole.
    if (spoils.size() > kMost) spoils.resize(kMost);
    m_spoils->SetActive(!spoils.empty());
    Prop::ShowAll(m_props, spoils);
    ShowHero(told.isWon);
    AudioPlayHelper::PlaySFX(told.isWon ? kWon : kLost);
}

void FightOutcome::ShowHero(bool isWon) {
    constexpr float kFacesUs = 180, kFromTheSide = -40;
    m_hero->Stage().SetLocalEuler({0, isWon ? kFacesUs : kFromTheSide, 0});
    m_hero->m_clip = isWon ? "show" : "deadOver";
    PlayerLook look = PlayerLook::Of(Helpers::playerInfo());
    if (!isWon) look.m_wingId = 0;  // they would reach through the ground
    m_hero->SetEquipment(look);
    // The stage may have no figure yet, hence the check; the clip's name is kept in m_clip either
    // way.
    if (Animator* figure = m_hero->Stage().GetBelow<Animator>()) figure->Play(m_hero->m_clip);
}

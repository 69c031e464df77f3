/*
 * Shows one kind of companion on the main screen and turns a touch into a revival or into opening
 * their window. CheckBtnState reduces HeroManager's list to one of four states, which ShowState
 * draws and OnClick acts upon. Nothing is stored between calls, so each event simply reads the
 * manager again.
 */
#include "features/heroes/hero_buttons.h"

#include "config/monster_tables.h"
#include "features/heroes/hero_manager.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "framework/resources/audio_play_helper.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "ui/ui_manager.h"
#include "units/pet_manager.h"
#include "units/unit_records.h"

SCRIPT(HeroButtonItem, (m_kind, m_head, m_deadMask, m_healthBar), (OnClick))
static const MainScreenPart s_part{"HeroButtons", UIAnchorEnum::BottomRight};

void HeroButtonItem::Created() {
    Listen(UIEventEnum::ShowHeroButtons, this, &HeroButtonItem::ShowBtns);
    Listen(UIEventEnum::OpenHeroPanel, this, &HeroButtonItem::ShowState);
    Listen(UIEventEnum::UpdateHeroHPBar, this, &HeroButtonItem::UpdateHealthBar);
    ShowBtns();
    ShowState();
}
void HeroButtonItem::ShowBtns() {
    Object().SetActive(UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Hero_Fun, false));
}

HeroButtonItem::HeroBtnState HeroButtonItem::CheckBtnState() const {
    const HeroManager& heroes = HeroManager::instance();
    // The order decides: a companion in combat hides the death of another. Only the one the player
    // last dealt with can ask for a revival. A kind without any entries also counts as all
    // inactive.
    if (heroes.IsAllInactive(m_kind)) return HeroBtnState::ToActivate;
    if (heroes.Last(m_kind, HeroState::Combat)) return HeroBtnState::ToSelect;
    const auto last = heroes.Find(heroes.CurrentOpHero(m_kind));
    return last && last->state == HeroState::Dead ? HeroBtnState::ToRevive : HeroBtnState::ToUI;
}

void HeroButtonItem::ShowState() {
    const HeroManager& heroes = HeroManager::instance();
    const HeroBtnState state = CheckBtnState();
    const bool isOut = state == HeroBtnState::ToSelect, isDead = state == HeroBtnState::ToRevive;
    const auto hero = isOut    ? heroes.Last(m_kind, HeroState::Combat)
                      : isDead ? heroes.Last(m_kind, HeroState::Dead)
                               : nullptr;
    const Heroes& all = heroes.GetHeroDataByType(m_kind);
    // With nobody out or fallen, the first of the kind lends his picture, faded below; an empty
    // list gives no sprite name.
    m_head->SetSprite(hero ? hero->NameSpr() : all.empty() ? "" : all.front()->NameSpr());
    Meaning::Set(Object(), isDead);  // then a touch costs money
    m_healthBar->Object().SetActive(isOut);
    m_deadMask->SetActive(isDead);
    m_head->SetAlpha(isOut ? 1 : 0.4f);
    if (isOut) UpdateHealthBar();
}

void HeroButtonItem::UpdateHealthBar() {
    for (const auto& [heroId, unitId] : HeroManager::instance().CurrentHeroInCombat()) {
        const HeroDef* def = HeroDefManager::instance().GetDataByID(heroId);
        const auto unit = PetManager::instance().Find(unitId);
        // The map holds units of all kinds, and a unit may no longer be found, so both are checked
        // before its health is read.
        if (!def || def->m_type != m_kind || !unit) continue;
        // 150 of 600 gives 0.25. The lower bound of 1 prevents a division by zero.
        m_healthBar->SetValue(static_cast<float>(unit->Info()->m_HP) /
                              static_cast<float>(std::max(unit->Info()->m_maxHP, 1)));
    }
}

void HeroButtonItem::OnClick() {
    const HeroManager& heroes = HeroManager::instance();
    // ToRevive means that a dead one of this kind is in the list, so Last finds somebody here.
    if (CheckBtnState() == HeroBtnState::ToRevive)
        return HeroManager::SendRevive(heroes.Last(m_kind, HeroState::Dead)->ConfigId());
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    UIManager::instance().OpenAlone("UIHero", ToText(m_kind));
}

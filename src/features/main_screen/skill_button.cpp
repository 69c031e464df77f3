/*
 * Draws the skill buttons, turns their dial and passes casts on as events. Each SkillItem reads
 * its slot's skill in Refresh, which SkillDial repeats for all of them when slots change. A cover
 * shows either the skill's own cool-down or the short public one that SkillDial starts on the
 * other buttons after a cast. Cast only raises SkillButton with the slot; holding a button for a
 * second opens the skill page instead.
 */
#include "features/main_screen/skill_button.h"

#include "combat/main_character_skills.h"
#include "config/skill_tables.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "game/unlock_functions.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "platform/widgets/tween.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(SkillItem, (m_slot, m_icon, m_cd, m_seconds, m_plus, m_ready), (Cast))
SCRIPT(SkillDial, (m_skills, m_rota), (OnClickChange))
static const MainScreenPart s_part{"SkillButtons", UIAnchorEnum::BottomRight};

namespace {
constexpr float kHold = 1;  // seconds until the page for the slots opens
}

// ---- One button

void SkillItem::Created() {
    Listener::Of(&Object())->onPress = {this, &SkillItem::Press};
    Refresh();
}

void SkillItem::Refresh() {
    m_skill = MainCharacterSkills::instance().GetSlotSkill(m_slot);
    const bool isTreasure = m_slot == GameDefaultSet::s_fabaoSlot;
    m_icon->SetSprite(m_skill && m_skill->m_info ? m_skill->m_info->m_icon : "");
    m_plus->SetActive(!m_skill && !isTreasure);
    // An empty treasure slot hides its whole button, while any other empty slot stays visible with
    // its plus.
    Object().SetActive(m_skill || !isTreasure);
    FixedStep();
}

void SkillItem::BeginPublicCoolDown(float seconds) {
    // With 1.5 seconds left a new rest of 1 changes nothing; with 0.4 left it takes over, and the
    // length is set with it so that the cover starts full.
    if (!m_skill || m_publicLeft > seconds) return;
    m_publicLeft = m_publicLength = seconds;
}

void SkillItem::FixedStep() {
    const float own = m_skill ? m_skill->GetRemaining() : 0;
    m_publicLeft = std::max(m_publicLeft - Clock::Delta(), 0.0f);
    // The skill's own cool-down comes before the public one. A positive own also proves that
    // m_skill isn't null, and m_publicLength stays above 0, so neither branch needs a further
    // check.
    const float share = own > 0 ? 1 - m_skill->GetPer() : m_publicLeft / m_publicLength;
    m_cd->SetFillAmount(share);
    m_ready->SetActive(m_slot == GameDefaultSet::s_fabaoSlot && m_skill && share <= 0);
    // Only the own cool-down is written out, rounded up: 1.2 seconds reads 2, and below one second
    // the number goes.
    m_seconds->SetText(own >= 1 ? ToText(static_cast<int32_t>(std::ceil(own))) : "");
}

void SkillItem::Cast() {
    // Only the public rest is checked here, not the skill's own.
    if (m_publicLeft <= 0) Raise(UIEventEnum::SkillButton, m_slot);
}

void SkillItem::Press(SceneObject*, bool isPressed) {
    TimeTaskManager& tasks = TimeTaskManager::instance();
    // Press and release both drop the pending task, so at most one waits and a short touch never
    // opens the page.
    tasks.RemoveTask(std::exchange(m_hold, nullptr));
    if (isPressed) m_hold = tasks.AddTask({this, &SkillItem::OpenSkill}, kHold);
}
void SkillItem::OpenSkill() {
    // The task has run, so its handle is dropped before any return; the release that follows then
    // has nothing to remove.
    m_hold = nullptr;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Skill_Fun, true)) return;
    MainCharacterSkills::instance().m_currentPage = SkillType::Set;
    UIManager::instance().OpenAlone("UISkill", "2");
}

// ---- The dial

void SkillDial::Created() {
    Listen(UIEventEnum::SkillUse, this, &SkillDial::SkillUse);
    Listen(UIEventEnum::SkillSlotData, this, &SkillDial::SlotsChanged);
    Listen(UIEventEnum::Skill_Clean_Button, this, &SkillDial::Refresh);
    Listen(UIEventEnum::SkillType_Click, this, &SkillDial::ShowFront);
}
void SkillDial::Refresh() {
    for (const Ref<SkillItem>& each : m_skills) each->Refresh();
}

void SkillDial::SkillUse(int32_t index, float, bool isPublic) {
    const auto skill = MainCharacterSkills::instance().GetSlotSkill(index);
    if (!isPublic || !skill || !skill->m_info) return;
    const int32_t cast = skill->m_info->m_animatingCD;
    for (const Ref<SkillItem>& each : m_skills) {
        // The button just used and the treasure's are left out of the public rest.
        const bool isFree = each->m_slot == index || each->m_slot == GameDefaultSet::s_fabaoSlot;
        // The table holds milliseconds: 800 becomes 0.8 seconds, and 0 or less falls back to a
        // full second.
        if (!isFree) each->BeginPublicCoolDown(static_cast<float>(cast > 0 ? cast : 1000) / 1000);
    }
}

// The page that fills the buttons shows them so.
void SkillDial::ShowFront(SkillType page) {
    // OnClickChange toggles, so it may be called only while the dial is turned, or it would turn
    // the front away.
    if (page == SkillType::Set && m_isTurned) OnClickChange();
}

void SkillDial::OnClickChange() {
    constexpr float kTurns = 0.5f;
    // Flips at once, not when the turn ends, so a second touch in mid-turn sends the dial back.
    m_isTurned = !m_isTurned;
    TweenRotation::Begin(m_rota, kTurns, {0, 0, m_isTurned ? -180.0f : 0.0f})->ease = Ease::InOut;
}

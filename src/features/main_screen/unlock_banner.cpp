/*
 * Shows a banner for the function that a finished task unlocks. Announce drops tasks that unlock
 * nothing, raises the event for other listeners and hands the task to the instance that Created
 * stored in s_shown. Ref sets the name and arms m_work; from then on Frame drives the scale by the
 * time passed and hides the banner at the end. Apart from that, a new level updates the red dots
 * of two functions.
 */
#include "features/main_screen/unlock_banner.h"

#include "config/task_tables.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "platform/objects/scene_object.h"
#include "platform/objects/script.h"
#include "platform/widgets/label.h"
#include "scene/effect_manager.h"

SCRIPT(UIUnlockFunctionShow, (m_text, m_go), ())
static const MainScreenPart s_part{"UnlockBanner", UIAnchorEnum::Top};

namespace {
// The scale climbs to 1 within 0.1 s, holds until 3 s and falls to 0 at 3.5 s: 0.05 s gives 0.5,
// and 3.25 s gives (3.5 - 3.25) / 0.5 = 0.5.
constexpr float kGrown = 0.1f, kShrinks = 3, kGone = 3.5f;  // seconds
}

void UIUnlockFunctionShow::Announce(int32_t taskId) {
    if (!UnlockFunctionManager::IsUnlockByTaskID(taskId)) return;
    Raise(UIEventEnum::UnLock_FunctionTask);
    if (s_shown) s_shown->Ref(taskId);
}

void UIUnlockFunctionShow::Created() {
    s_shown = this;
    Listen(UIEventEnum::UnLock_FunctionLevel, this, &UIUnlockFunctionShow::RefLevel);
}

void UIUnlockFunctionShow::RefLevel(int32_t level) {
    for (const UnlockDef* def : UnlockFunctionManager::GetUnLockByLevel(level)) {
        const auto opened = static_cast<Function_Type>(def->m_id);
        if (opened == Function_Type::Specialring_Fun) XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::SpecialRingFun);
        if (opened == Function_Type::Hero_Fun) XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Hero);
    }
}

void UIUnlockFunctionShow::Ref(int32_t taskId) {
    if (!UnlockFunctionManager::IsUnlockByTaskID(taskId)) return;
    m_work = true;
    // A second task while the banner is up starts it afresh, as the next Frame then resets the
    // counter.
    m_isSeen = false;
    m_text->SetText(UnlockFunctionManager::GetName(taskId));
    // It goes active at scale 0, so nothing shows before Frame has started the clock.
    SetScale(0);
    m_go->SetActive(true);
}

void UIUnlockFunctionShow::SetScale(float scale) { m_go->SetLocalScale({scale, scale, scale}); }

// It waits below a window: its time begins once it can be seen.
void UIUnlockFunctionShow::Frame() {
    if (!m_work) return;
    if (!std::exchange(m_isSeen, true)) {
        m_counter.ResetCounter();
        const ::Ref<ParticleSystemBase> effect = EffectManager::instance().Play("ui_jinjiechenggong");
        if (effect) {
            effect->Object().SetParent(m_go);
            effect->Object().SetLocalPosition({});
            effect->AutoRemoveActive();
        }
    }
    const float time = m_counter.GetPassTime();
    if (time < kShrinks) return SetScale(std::min(time / kGrown, 1.0f));
    if (time <= kGone) return SetScale((kGone - time) / (kGone - kShrinks));
    m_work = false;
    m_go->SetActive(false);
}

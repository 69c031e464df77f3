/*
 * Shows a banner for a feature that a finished task opens, and refreshes red dots when a level
 * opens one. Ref fills the banner and sets m_work; from then on Frame derives the scale from the
 * time passed and hides the banner at the end. The level event takes a path of its own and doesn't
 * show the banner.
 */
#include "game/unlock_banner.h"

#include "config/task_tables.h"
#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "platform/objects/scene_object.h"
#include "platform/objects/script.h"
#include "platform/widgets/label.h"
#include "scene/particle_scale_control.h"

SCRIPT(UIUnlockFunctionShow, (m_text, m_control, m_go), ())

namespace {
constexpr float kGrown = 0.1f, kShrinks = 3, kGone = 3.5f;  // seconds
}

void UIUnlockFunctionShow::Created() {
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
    // Rows that open by level can carry a task id too; they get no banner.
    if (!UnlockFunctionManager::IsUnlockByTaskID(taskId)) return;
    m_work = true;
    // A second task while the banner is up restarts it with the new name.
    m_counter.ResetCounter();
    m_text->SetText(UnlockFunctionManager::GetName(taskId));
    SetScale(0);
    m_go->SetActive(true);
    m_control->Object().SetActive(true);
    m_control->SetSize(1);
    m_control->Clear();
}

void UIUnlockFunctionShow::SetScale(float scale) { m_go->SetLocalScale({scale, scale, scale}); }

void UIUnlockFunctionShow::Frame() {
    if (!m_work) return;
    const float time = m_counter.GetPassTime();
    // At 0.05 s the scale is 0.5; from 0.1 s it stays 1.
    if (time < kShrinks) return SetScale(std::min(time / kGrown, 1.0f));
    if (time <= kGone) {
        // Falls from 1 to 0: at 3.3 s it is 0.2 / 0.5 = 0.4.
        const float left = (kGone - time) / (kGone - kShrinks);
        m_control->SetSize(left);
        return SetScale(left);
    }
    m_work = false;
    m_go->SetActive(false);
    m_control->Object().SetActive(false);
}

/*
 * Keeps a padlock and a faded icon in step with whether a feature is open to the player. Level,
 * VIP and task events and each enabling lead to the same fresh look.
 */
#include "game/feature_lock.h"

#include "framework/core/ui_events.h"
#include "game/unlock_functions.h"
#include "platform/widgets/widget.h"

SCRIPT(FeatureLock, (m_feature, m_otherwise, m_lock, m_icon), ())

void FeatureLock::Created() {
    Listen(UIEventEnum::MainHeadLevelInfoChange, this, &FeatureLock::LookAtLevel);
    Listen(UIEventEnum::MainHeadVipLvChange, this, &FeatureLock::LookAtLevel);
    Listen(UIEventEnum::UnLock_FunctionTask, this, &FeatureLock::Look);
    Look();
}

void FeatureLock::Look() {
    constexpr float kFaint = 0.35f;
    const auto isOpen = [](int32_t feature) {
        return UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(feature), false);
    };
    // Either feature is enough to open it; 0 means there is no second one.
    m_isLocked = !isOpen(m_feature) && (m_otherwise == 0 || !isOpen(m_otherwise));
    if (m_lock) m_lock->Object().SetActive(m_isLocked);
    if (m_icon) m_icon->SetAlpha(m_isLocked ? kFaint : 1);
}

void FeatureLock::OnBarredClick() {
    // Asked for the message that true brings, not for the answer.
    UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(m_feature), true);
}

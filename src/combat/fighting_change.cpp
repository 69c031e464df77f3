/*
 * ShowFight sets the values and starts a repeating timer, Roll takes one step at each call, and
 * UIFightingChange keeps the last values until its layout has loaded.
 */
#include "combat/fighting_change.h"

#include "platform/widgets/label.h"

SCRIPT(FightingChange, (mFight, mAdd, mFightTitle), ())
SCRIPT(UIFightingChange, (), ())

namespace {
constexpr int32_t kSteps = 15;
constexpr float kStepTime = 0.1f, kStay = 1.1f;  // seconds
}  // namespace

void FightingChange::ShowFight(int32_t fight, int32_t old) {
    Object().SetActive(true);
    m_old = old;
    m_new = fight;
    m_step = 0;
    mFightTitle->SetActive(false);
    mFight->SetText("");
    mAdd->SetText((fight > old ? "+" : "") + ToText(fight - old));
    // Also drops the hiding still due from an earlier roll, which would cut this one short.
    StopAllCalls();
    CallLater(kStepTime, Callback(this, &FightingChange::Roll), kStepTime);
}

void FightingChange::Roll() {
    ++m_step;
    mFightTitle->SetActive(true);
    // From 100 to 400, step 5 shows 100 + 300 * 5 / 15 = 200. The product is taken in 64 bits lest
    // it overflow, and the last step shows m_new itself, free of rounding.
    const auto passed = static_cast<float>((int64_t{m_new} - m_old) * m_step) / kSteps;
    mFight->SetText(ToText(m_step < kSteps ? ToInt(static_cast<float>(m_old) + passed) : m_new));
    if (m_step < kSteps) return;
    StopAllCalls();
    CallLater(kStay, [this] { Object().SetActive(false); });
}

void UIFightingChange::ShowFighting(int32_t fight, int32_t old) {
    mCurrent = fight;
    mOld = old;
    if (FightingChange* display = MeshController()) display->ShowFight(fight, old);
}

void UIFightingChange::Loaded(bool success, SceneObject*) {
    if (success) ShowFighting(mCurrent, mOld);
}

/*
 * Lays prizes and numbers round a circle and turns a hand or a disc to a sector that is known
 * beforehand. TurnTo fixes the final angle and starts a tween, Frame ticks at each line that
 * passes, HasStopped marks the prize, and End, a moment later, calls back. m_isTurning is true
 * from TurnTo to End, so it covers the time in which the prize is shown too.
 */
#include "ui/wheel.h"

#include "framework/core/define.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/label.h"
#include "platform/widgets/tween.h"
#include "ui/prop.h"

SCRIPT(Wheel, (m_prizes, m_numbers, m_hand, m_radius), ())

int32_t Wheel::Sectors() const { return static_cast<int32_t>(std::max(m_prizes.size(), m_numbers.size())); }
float Wheel::Middle(int32_t sector) const {
    // With 8 sectors of 45 degrees, sector 0 has its middle at 22.5 and sector 3 at 157.5.
    return 360.0f / static_cast<float>(Sectors()) * (static_cast<float>(sector) + 0.5f);
}

void Wheel::Created() {
    constexpr float kRadians = 0.017453292f;
    const auto place = [this](SceneObject& thing, int32_t sector) {
        // Middle counts from the top, but cosine and sine count from the right, hence the 90
        // degrees.
        const float angle = (Middle(sector) + 90) * kRadians;
        thing.SetLocalPosition({m_radius * std::cos(angle), m_radius * std::sin(angle), 0});
    };
    for (int32_t i = 0; i < static_cast<int32_t>(m_prizes.size()); ++i) place(At(m_prizes, i)->Object(), i);
    for (int32_t i = 0; i < static_cast<int32_t>(m_numbers.size()); ++i) {
        SceneObject& number = At(m_numbers, i)->Object();
        place(number, i);
        number.SetLocalEuler({0, 0, Middle(i)});
    }
}

void Wheel::Show(const PropList& prizes) {
    Mark(-1);
    // Sectors beyond the end of the list are given nullptr, so no prize of an earlier call stays
    // on them.
    for (std::size_t i = 0; i < m_prizes.size(); ++i) m_prizes[i]->Set(i < prizes.size() ? prizes[i] : nullptr);
}
void Wheel::Mark(int32_t sector) {
    for (int32_t i = 0; i < static_cast<int32_t>(m_prizes.size()); ++i) At(m_prizes, i)->SetPicked(i == sector);
}

// A disc turns the sector to the mark, a hand turns to the sector. Its tip is broad: it keeps clear of the lines.
float Wheel::Rest(int32_t sector) const {
    constexpr float kMargin = 8;
    // With 8 sectors this leaves 22.5 - 8 = 14.5 degrees to either side of the middle.
    const float room = 180.0f / static_cast<float>(Sectors()) - kMargin;
    const float rest = Middle(sector) + Random::Range(-room, room);
    return m_numbers.empty() ? rest : -rest;
}
void Wheel::RestAt(int32_t sector) {
    // While it turns, the angle belongs to the tween and to m_end.
    if (!m_isTurning) m_hand->SetLocalEuler({0, 0, Rest(sector)});
}

void Wheel::TurnTo(int32_t sector, Callback<void()> over) {
    constexpr float kSeconds = 5, kTurns = 5;
    // Ends a turn that is still running, with its own callback, before the new one takes its place
    // in m_over.
    End();
    m_over = std::move(over);
    m_sector = sector;
    m_isTurning = true;
    // Five full turns with the clock, then the rest: 157.5 becomes 157.5 - 1800 = -1642.5. Sector
    // -1 ends at -1800, which is the top.
    m_end = (sector < 0 ? 0 : Rest(sector)) - 360 * kTurns;
    Mark(-1);
    // m_end and m_isTurning are set by now, so End puts the hand in its place and calls back at
    // once.
    if (!IsActive()) return End();
    const float now = m_hand->LocalEuler().z;
    TweenRotation* turn = TweenRotation::Begin(m_hand, kSeconds, {0, 0, m_end});
    turn->from = {0, 0, now < 0 ? now + 360 : now};
    turn->ease = Ease::Out;
    turn->SetOnFinished(Callback(this, &Wheel::HasStopped));
}
void Wheel::Frame() {
    if (!m_isTurning) return;
    const float sector = 360.0f / static_cast<float>(Sectors());
    // Rounds down, not towards zero, so that the line at 0 degrees counts as well: with sectors of
    // 45 degrees, 10 gives 0 and -10 gives -1.
    const auto passed = static_cast<int32_t>(std::floor(m_hand->LocalEuler().z / sector));
    if (std::exchange(m_passed, passed) != passed) AudioPlayHelper::PlaySFX(Define::ID_Music_TurntableGoing);
}
void Wheel::HasStopped() {
    constexpr float kSeen = 1.5f;
    if (!m_isTurning) return;
    AudioPlayHelper::PlaySFX(Define::ID_Music_TurntableFinish);
    Mark(m_sector);
    CallLater(kSeen, Callback(this, &Wheel::End), 0, "end");
}

// A window that is deleted never hears the end of a tween.
void Wheel::Disabled() { End(); }
void Wheel::End() {
    // Whoever comes first, the delayed call, Disabled or a new TurnTo, clears the flag, and later
    // calls do nothing. So the callback runs once for each turn, and since the flag is already
    // down it may start the next one.
    if (!std::exchange(m_isTurning, false)) return;
    StopCall("end");
    if (m_hand) {
        if (auto* turn = m_hand->Get<TweenRotation>()) turn->Stop();
        m_hand->SetLocalEuler({0, 0, m_end});
    }
    std::exchange(m_over, {})();
}

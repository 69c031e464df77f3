#pragma once
#include "platform/objects/component.h"
#include "ui/prop_data.h"

class Label;
class Prop;

// A wheel of fortune: a hand that runs round over its sectors (the part Wheel), or a disc with numbers below a mark
// that stands still (WheelDisc). It starts with the answer, slows down softly and rests well inside the sector of what
// was won, which stays to be seen for a moment.
//     <Wheel name="Wheel"/>      m_wheel->Show(prizes);      m_wheel->TurnTo(3, {this, &LuckyTurntable::TurnIsOver});
class Wheel : public Component {
public:
    void Show(const PropList& prizes);  // in the order of the sectors, which is against the clock
    // The end comes once, and at once when the wheel can't be seen, or no more. What isn't on the wheel has the sector
    // -1: then it rests on the line at the top.
    void TurnTo(int32_t sector, Callback<void()> over);
    void RestAt(int32_t sector);
    bool IsTurning() const { return m_isTurning; }

    void Created() override;
    void Frame() override;  // a tick for each sector that passes
    void Disabled() override;

    std::vector<Ref<Prop>> m_prizes;
    std::vector<Ref<Label>> m_numbers;
    Ref<SceneObject> m_hand;  // what turns
    float m_radius = 232;     // of the circle on which the prizes stand

private:
    int32_t Sectors() const;
    float Middle(int32_t sector) const;  // in degrees, against the clock from the top
    float Rest(int32_t sector) const;
    void Mark(int32_t sector);
    void HasStopped();
    void End();

    Callback<void()> m_over;
    int32_t m_sector = -1, m_passed = 0;
    float m_end = 0;
    bool m_isTurning = false;
};

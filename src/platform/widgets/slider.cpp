/*
 * Shows a value from 0 to 1 by a fill, a thumb and a trail that lags behind a fall, and lets a
 * finger set it. New values go through Change, which brings them into range, redraws and, unless
 * set quietly, tells onChange.
 */
#include "platform/widgets/button.h"
#include "platform/widgets/motion.h"

SCRIPT(Slider, (m_value, m_steps, m_vertical, m_fill, m_trail, m_thumb, m_length), ())

void Slider::Created() {
    // The full length has to be read before Show shortens the fill. One that is already set is
    // kept.
    if (m_length == 0 && m_fill) m_length = m_vertical ? m_fill->Height() : m_fill->Width();
    m_trailValue = m_value;
    Show();
}

void Slider::SetValue(float value) { Change(value, true); }
void Slider::SetQuietly(float value) { Change(value, false); }

void Slider::Change(float value, bool tells) {
    value = std::isnan(value) ? 0 : Clamp01(value);
    // m_steps counts the stops and not the gaps between them: with 5, a value of 0.3 becomes
    // round(1.2) / 4 = 0.25. Comparing comes after, so a move within one stop tells nobody.
    if (m_steps > 1) value = std::round(value * static_cast<float>(m_steps - 1)) / static_cast<float>(m_steps - 1);
    if (value == m_value) return;
    m_value = value;
    Show();
    if (m_trail) {
        // The trail rises with the value at once, but waits half a second before it follows a
        // fall.
        if (m_value >= m_trailValue) m_trailValue = m_value;
        SetReach(*m_trail, m_trailValue);
        m_trailWait = 0.5f;
        Motion::Run(*this,
                    [](Component& owner, float seconds) { return static_cast<Slider&>(owner).MoveTrail(seconds); });
    }
    if (tells) onChange.Tell(this);
}

bool Slider::MoveTrail(float seconds) {
    if (!m_trail || m_trailValue <= m_value) return false;
    if ((m_trailWait -= seconds) > 0) return true;
    // It sinks by 2 a second, so from 1 to 0.4 in 0.3 s, and never below the value.
    m_trailValue = std::max(m_value, m_trailValue - seconds * 2);
    SetReach(*m_trail, m_trailValue);
    return m_trailValue > m_value;
}

void Slider::SetReach(Widget& widget, float value) const {
    auto* sprite = dynamic_cast<UISpriteBase*>(&widget);
    if (sprite && sprite->GetType() == UISpriteBase::Type::Filled) return sprite->SetFillAmount(value);
    // What rounds to nothing is hidden instead of resized: a length of 100 at 0.004 gives 0.
    const int32_t reach = ToInt(std::round(static_cast<float>(m_length) * value));
    widget.Object().SetActive(reach > 0);
    if (reach > 0) m_vertical ? widget.SetSize(widget.Width(), reach) : widget.SetSize(reach, widget.Height());
}

void Slider::Show() {
    if (m_fill) SetReach(*m_fill, m_value);
    if (!m_thumb) return;
    const Widget* area = Object().Get<Widget>();
    if (!area) return;
    const Vector4 edges = area->Edges();
    Vector3 place = m_thumb->LocalPosition();
    if (m_vertical)
        place.y = edges.y + (edges.w - edges.y) * m_value;
    else
        place.x = edges.x + (edges.z - edges.x) * m_value;
    m_thumb->SetLocalPosition(place);
}

void Slider::FollowFinger() {
    const Widget* area = Object().Get<Widget>();
    if (!area || area->Width() == 0 || area->Height() == 0) return;
    const Vector2 point = area->FromTopLeft(Pointer::LastHit());
    // Counted from the top, so a vertical slider is turned round: 30 down in a height of 120 is
    // 0.75.
    SetValue(m_vertical ? 1 - point.y / static_cast<float>(area->Height())
                        : point.x / static_cast<float>(area->Width()));
}
void Slider::OnPress(bool pressed) {
    if (pressed) FollowFinger();
}
void Slider::OnDrag(Vector2 delta) {
    const Widget* area = Object().Get<Widget>();
    // Off the slider the last hit isn't on it, so the value moves on by the drag's share of the
    // length.
    if (Pointer::Under() == &Object()) return FollowFinger();
    const int32_t length = !area ? 0 : m_vertical ? area->Height() : area->Width();
    if (length > 0) SetValue(m_value + (m_vertical ? delta.y : delta.x) / static_cast<float>(length));
}

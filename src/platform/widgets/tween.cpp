/*
 * Moves one value of an object over time. Play sets the direction, the delay and the jump flag and
 * hands a step to Motion; each step calls Advance, which moves m_at between 0 and 1, and ApplyNow
 * turns that place into a share by curve or ease for the class's Apply. A play that comes to its
 * end does so in Advance, where the finish action runs. Slide builds on this: it works out a
 * target and lets a TweenPosition on its own object carry it there.
 */
#include "platform/widgets/tween.h"

#include "platform/objects/clock.h"
#include "platform/widgets/motion.h"
#include "platform/widgets/widget.h"

#define TWEEN_FIELDS duration, delay, style, ease, curve, playsWhenShown, usesRealTime, from, to
// The parentheses around the fields keep their commas from splitting them into several macro
// arguments.
#define TWEEN_SCRIPT(Class) SCRIPT(Class, (TWEEN_FIELDS), (PlayForward, PlayReverse))
TWEEN_SCRIPT(TweenPosition)
TWEEN_SCRIPT(TweenRotation)
TWEEN_SCRIPT(TweenScale)
TWEEN_SCRIPT(TweenAlpha)
TWEEN_SCRIPT(TweenColor)
SCRIPT(Slide, (away, duration, m_isAway, hides), (Leave, Return, Turn))

void Tween::Enabled() {
    if (!playsWhenShown) return;
    ResetToStart();
    PlayForward();
}

void Tween::Play(bool forward) {
    // Comes first, since Enabled may reset the place and start a forward play; the lines below
    // then overrule its direction.
    SetEnabled(true);  // may begin a play of its own
    m_isForward = forward;
    m_isPlaying = true;
    m_wait = delay;
    // A duration of 0 has to jump in every style, or Advance would divide by it.
    m_jumps = duration <= 0 || (style == TweenStyle::Once && !Object().IsActive());
    if (m_jumps) {
        m_at = forward ? 1 : 0;
        ApplyNow();
    }
    Motion::Run(*this, [](Component& owner, float) {
        auto& tween = static_cast<Tween&>(owner);
        return tween.Advance(tween.usesRealTime ? Clock::UnscaledDelta() : Clock::Delta());
    });
}

void Tween::Stop() { m_isPlaying = false; }

void Tween::ResetToStart() {
    m_at = 0;
    m_jumps = false;
    ApplyNow();
}

void Tween::BeginAnew(float seconds) {
    duration = seconds;
    style = TweenStyle::Once;
    m_at = 0;
    PlayForward();
}

bool Tween::Advance(float seconds) {
    if (!m_isPlaying) return false;
    if (!m_jumps && style == TweenStyle::Once && !Object().IsActive()) {
        m_jumps = true;
        m_at = m_isForward ? 1 : 0;
        ApplyNow();
    }
    if (!m_jumps) {
        if (!IsActive()) return true;
        if ((m_wait -= seconds) > 0) return true;
        m_at += (m_isForward ? seconds : -seconds) / duration;
        if (style == TweenStyle::Loop) {
            // 1.1 becomes 0.1, and in reverse -0.1 becomes 0.9.
            m_at -= std::floor(m_at);
        } else if (style == TweenStyle::PingPong && (m_at < 0 || m_at > 1)) {
            // Folds the overshoot back: 1.2 becomes 0.8 and the direction turns. The limits catch
            // a step longer than a whole way.
            m_at = m_at < 0 ? std::min(-m_at, 1.0f) : std::max(2 - m_at, 0.0f);
            m_isForward = !m_isForward;
        }
        const bool isThere = m_isForward ? m_at >= 1 : m_at <= 0;
        m_at = Clamp01(m_at);
        ApplyNow();
        if (style != TweenStyle::Once || !isThere) return true;
    }
    // Cleared before the action, so that a play begun inside it sets the flag again and the return
    // value keeps the steps coming.
    m_isPlaying = false;
    const Callback<void()> action = m_onFinished;  // it may set the next one, or destroy the tween
    const Ref<Tween> self(this);
    Guard("tween finished", [&] { action(); });
    if (self) Object().Notify(WidgetNotice::Finished);
    return self && m_isPlaying;
}

void Tween::ApplyNow() {
    float share = m_at;
    if (!curve.empty()) {
        // The first key later than m_at; the key before it is not later, so the division below
        // doesn't meet 0. With keys (0, 0) and (0.5, 1.2), a place of 0.25 gives 0.6.
        const auto next = std::find_if(curve.begin(), curve.end(), [&](Vector2 key) { return key.x > m_at; });
        if (next == curve.begin()) {
            share = curve.front().y;
        } else if (next == curve.end()) {
            share = curve.back().y;
        } else {
            const Vector2 before = *std::prev(next);
            share = before.y + (next->y - before.y) * (m_at - before.x) / (next->x - before.x);
        }
    } else if (ease == Ease::InOut) {
        share = 0.5f - 0.5f * std::cos(m_at * kPi);
    } else if (ease == Ease::In) {
        share = 1 - std::cos(m_at * kPi * 0.5f);
    } else if (ease == Ease::Out) {
        share = std::sin(m_at * kPi * 0.5f);
    }
    Apply(share);
}

// ---- What they move. A curve may lead beyond the ends.

namespace {
Vector3 Between(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * t; }
float Between(float a, float b, float t) { return a + (b - a) * t; }
Color Between(const Color& a, const Color& b, float t) { return Lerp(a, b, t); }

float AlphaOf(SceneObject& object) {
    const UiElement* element = object.Get<UiElement>();
    return element ? element->Alpha() : 1;
}
Color ColorOf(SceneObject& object) {
    const Widget* widget = object.Get<Widget>();
    return widget ? widget->GetColor() : Color{};
}
}  // namespace

// The present value is read before BeginAnew, which on a hidden object applies the end at once. A
// tween that was there already keeps its delay, ease, curve and finish action.
#define TWEEN_BODY(Class, Value, now, set)                                      \
    Class* Class::Begin(SceneObject* object, float duration, const Value& to) { \
        SceneObject& o = Need(object);                                          \
        auto* tween = o.GetOrAdd<Class>();                                      \
        tween->from = now;                                                      \
        tween->to = to;                                                         \
        tween->BeginAnew(duration);                                             \
        return tween;                                                           \
    }                                                                           \
    void Class::Apply(float factor) {                                           \
        SceneObject& o = Object();                                              \
        const Value value = Between(from, to, factor);                          \
        set;                                                                    \
    }
TWEEN_BODY(TweenPosition, Vector3, o.LocalPosition(), o.SetLocalPosition(value))
TWEEN_BODY(TweenRotation, Vector3, o.LocalEuler(), o.SetLocalEuler(value))
TWEEN_BODY(TweenScale, Vector3, o.LocalScale(), o.SetLocalScale(value))
TWEEN_BODY(TweenAlpha, float, AlphaOf(o), if (auto* element = o.Get<UiElement>()) element->SetAlpha(value))
TWEEN_BODY(TweenColor, Color, ColorOf(o), if (auto* widget = o.Get<Widget>()) widget->SetColor(value))

// ---- Sliding away

Vector3 Slide::Place() const { return m_isAway ? m_home + Vector3{away.x, -away.y, 0} : m_home; }

void Slide::Created() {
    // Read before the move, as Place counts from it.
    m_home = Object().LocalPosition();
    if (m_isAway) Object().SetLocalPosition(Place());
    Arrive();
}

void Slide::Go(bool isAway) {
    if (m_isAway == isAway) return;
    const auto* tween = Object().Get<TweenPosition>();
    // Who stands at home may have been put elsewhere since.
    if (!m_isAway && !(tween && tween->IsPlaying())) m_home = Object().LocalPosition();
    m_isAway = isAway;
    // Shown before the play begins; on a hidden object the way back would be a jump. On leaving,
    // Arrive waits for the finish.
    if (!isAway) Arrive();
    // Starts from the present place, so a turn halfway doesn't leap.
    auto* way = TweenPosition::Begin(&Object(), duration, Place());
    way->ease = Ease::Out;
    way->SetOnFinished({this, &Slide::Arrive});
}

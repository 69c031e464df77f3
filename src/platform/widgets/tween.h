#pragma once
#include "platform/objects/scene_object.h"

enum class TweenStyle : int32_t { Once, Loop, PingPong };
enum class Ease : int32_t { Linear, InOut, In, Out };
template <>
struct EnumNames<TweenStyle> {
    static constexpr std::pair<const char*, TweenStyle> names[] = {
        {"Once", TweenStyle::Once}, {"Loop", TweenStyle::Loop}, {"PingPong", TweenStyle::PingPong}};
};
template <>
struct EnumNames<Ease> {
    static constexpr std::pair<const char*, Ease> names[] = {
        {"Linear", Ease::Linear}, {"InOut", Ease::InOut}, {"In", Ease::In}, {"Out", Ease::Out}};
};

// Moves one value of its object between two ends.
//     TweenScale::Begin(panel, 0.2f, {1, 1, 1})->SetOnFinished(Callback(this, &UIArena::OnOpen));
class Tween : public Component {
public:
    // From where it stands. The finish action comes after every play, once, also when nothing was left to move. On a
    // hidden object a play jumps to its end, also one that is hidden on its way; a disabled one waits.
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);
    void Stop();
    void ResetToStart();
    bool IsPlaying() const { return m_isPlaying; }
    void SetOnFinished(Callback<void()> action) { m_onFinished = std::move(action); }  // in place of the last

    void Enabled() override;

    float duration = 1;  // 0 = at once
    float delay = 0;     // before each play
    TweenStyle style = TweenStyle::Once;
    Ease ease = Ease::Linear;
    std::vector<Vector2> curve;   // (time, value) from 0 to 1 in place of the ease; its ends hold
    bool playsWhenShown = false;  // from its start, each time
    bool usesRealTime = false;

protected:
    virtual void Apply(float factor) = 0;
    void BeginAnew(float seconds);

private:
    bool Advance(float seconds);  // false when it ended
    void ApplyNow();
    void Finish();

    Callback<void()> m_onFinished;
    float m_at = 0, m_wait = 0;
    bool m_isForward = true, m_isPlaying = false, m_jumps = false;
};

// From the value that the object has now; the tween is added where there is none.
#define TWEEN(Class, Value)                                                        \
    class Class : public Tween {                                                   \
    public:                                                                        \
        static Class* Begin(SceneObject* object, float duration, const Value& to); \
        Value from{}, to{};                                                        \
                                                                                   \
    protected:                                                                     \
        void Apply(float factor) override;                                         \
    };
TWEEN(TweenPosition, Vector3)  // local
TWEEN(TweenRotation, Vector3)  // local, degrees; each angle as a plain number, no shortest way
TWEEN(TweenScale, Vector3)
TWEEN(TweenAlpha, float)  // of the widget or draw panel on its object
TWEEN(TweenColor, Color)
#undef TWEEN

// Stands where its layout says, and slides away and back: <Slide away="0,330"/> leaves downwards.
class Slide : public Component {
public:
    void Leave() { Go(true); }
    void Return() { Go(false); }
    void Turn() { Go(!m_isAway); }
    bool IsAway() const { return m_isAway; }

    void Created() override;

    Vector2 away;  // to the right and down, as in layouts
    float duration = 0.25f;
    bool m_isAway = false;  // also in layouts: it begins there
    bool hides = false;     // once it is away

private:
    Vector3 Place() const;
    void Go(bool isAway);
    void Arrive() { Object().SetActive(!hides || !m_isAway); }
    Vector3 m_home;
};

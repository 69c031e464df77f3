#pragma once
#include "framework/time/timers.h"
#include "platform/objects/component.h"

class Body;
class MeshRenderer;

// Takes the colour out of its camera's picture within a second, for as long as it is enabled.
class AfterDraw : public Component {
public:
    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;

private:
    TimeCounter m_count;
};

// Darkens the corners of its camera's picture.
class ScreenMask : public Component {
public:
    float m_Alpha = 1.15f;
    void LateFrame() override;
    void Disabled() override;
};

// A building that one can see through while the own character is behind it: in one of its zones, or when told so.
class BuildTransparency : public Component {
public:
    std::vector<Ref<Body>> m_collider;
    float m_seconds = 1;  // that a fade takes

    void SeeThrough(bool on);
    bool IsFading() const { return m_action != nullptr; }

    void Created() override;
    void Started() override;
    void TriggerEntered(SceneObject* other) override;
    void TriggerLeft(SceneObject* other) override;
    void Frame() override;

private:
    void Begin(void (BuildTransparency::*step)());
    void AlphaDown();
    void AlphaUp();
    float Share() const;  // of the fade that is over
    void SetAlpha(float alpha);
    std::size_t Parts() const;

    Ref<MeshRenderer> renders;
    std::vector<std::string> m_oldShader;
    TimeCounter m_count;
    void (BuildTransparency::*m_action)() = nullptr;  // none when no fade runs
};

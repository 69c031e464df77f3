#pragma once
#include "features/activities/activity_panel_base.h"
#include "ui/prop.h"

class Button;
class Slider;
struct SIID;
struct SSID;

// Today's is signed by a touch; the others show their tip.
class SignInItem : public Prop {
public:
    void Init(const SIID& day);
    void ButtonOnClick() override;

    Ref<Label> m_day, m_vip;
    Ref<SceneObject> m_signed;

private:
    int32_t m_order = 0;
};
class SerialSignInItem : public Prop {
public:
    void Init(const SSID& award);

    Ref<Label> m_days;
    Ref<SceneObject> m_granted;
};

// The month's days with their awards, and what more come with many of them.
class SignInPanel : public ActivityPanelBase {
public:
    void Refresh() override;
    void SignInOnClick();

    Ref<Button> m_button;
    Ref<Label> m_day;
    std::vector<Ref<SignInItem>> m_items;
    std::vector<Ref<SerialSignInItem>> m_serialSignIns;
    Ref<Slider> m_serial;

private:
    static float SerialShare();
};

#pragma once
#include "platform/objects/component.h"

class HeroData;
class SceneObject;
class Slider;
class Sprite;

// The main screen's button for one kind of companions: who is out and how he fares. A touch opens their window, or
// revives the one who fell.
class HeroButtonItem : public Component {
public:
    void Created() override;
    void Enabled() override { ShowState(); }
    void OnClick();

    int32_t m_kind = 0;  // a Hero_Type
    Ref<Sprite> m_head;
    Ref<SceneObject> m_deadMask;
    Ref<Slider> m_healthBar;

private:
    enum class HeroBtnState { ToActivate, ToRevive, ToSelect, ToUI };
    HeroBtnState CheckBtnState() const;
    void ShowState();
    void UpdateHealthBar();
    void ShowBtns();
};

#pragma once
#include "ui/ui_panel.h"

class Label;
class PlayerModel;

// How the rebirth trial ended. After a few seconds, or a touch, the player leaves the place.
class TransResult : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;
    void Leave();

    Ref<SceneObject> m_resultBanner, m_resultloseBanner;
    Ref<Label> m_countdown;
    Ref<PlayerModel> m_hero;

private:
    void ShowResult(bool isWin);

    float m_left = 0;
    int32_t m_shown = -1;
};

class UITransResult : public UIWindowBase<TransResult> {};

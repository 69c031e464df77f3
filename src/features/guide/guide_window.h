#pragma once
#include "platform/widgets/touch.h"
#include "ui/ui_panel.h"

class Label;
class Sprite;
class Widget;
struct GuideDef;

// Hears of the touch that a step waits for, on whatever control that is.
class GuideTouch : public Touchable {
public:
    void OnClick() override;
    void OnDragEnd() override;
    int32_t TouchOrder() const override { return 30; }  // the control has done its work

    Callback<void()> touched;
    bool m_waitsForDrag = false;
};

// A step of the guide: everything lies in the dark but one control, with a hand that points at it and a word about it.
class Guide : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void Frame() override;
    void LateFrame() override;

    void OnBegin();
    void UseBtnCallBack();
    void OverGuide();  // the player skips it

    Ref<Sprite> m_blackBox, m_squareBox, m_roundBox, m_bubble;
    Ref<Label> m_desc, m_goodsLabel, m_goodsName;
    Ref<Sprite> m_goodsIcon;
    Ref<SceneObject> m_birth, m_newGoods, m_finger, m_overBtn;

private:
    void ShowGuide();
    void ShowGoods();
    Routine WaitTrans(std::string path);
    void Lift(SceneObject* control);
    void PutBack();
    bool MustWait() const;
    void PassOver();
    void OnPress();
    void OnPressTrue(bool isPlaced);
    void Unfold(const std::string& path);

    const GuideDef* m_step = nullptr;
    bool m_isAside = false;  // until a dialog or a window has closed
    Ref<SceneObject> m_target;
    std::vector<Ref<SceneObject>> m_lifted;
};

class UIGuide : public UIPanelBase<Guide> {
public:
    bool IsIgnoreClose() const override { return true; }
};

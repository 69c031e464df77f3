#pragma once
#include "framework/core/define.h"
#include "framework/core/singletons.h"
#include "ui/ui_panel.h"

class Camera;
class Widget;

// The top of the interface: its anchors and cameras. It survives scene changes, and with it every panel.
class UIRootInstrance : public SceneSingleInstanceDontDestroy<UIRootInstrance> {
public:
    static constexpr const char* kName = "UIRootInstrance";
    static constexpr int32_t kLayer = LayerDefault::UILayer, kHighLayer = LayerDefault::UI2Layer, kGuideLayer = 11;

    // Puts an object under an anchor.
    void JoinPanel(SceneObject& object, UIAnchorEnum anchor, bool Scale = true, bool Position = false);
    // Puts a panel under its anchor, or under the second camera.
    void JoinPanel(IUIPanel& panel, UIAnchorEnum anchor, EUICameraType cameraType);
    SceneObject* AnchorOf(UIAnchorEnum anchor) const;

    // Shows a panel through a camera; the second one runs while such a panel is open.
    void SetCamera(IUIPanel& panel, EUICameraType cameraType);
    void LeaveCamera2(const IUIPanel& panel);  // when it closes

    // Shows or hides the eight edge anchors with the main screen's controls.
    void ShieldAllUI(bool show);

    // "Anchor(Center)/UISkill/UISkill(Clone)/SkillSlots"; null when there is nothing.
    SceneObject* CheakPos(const std::string& pos) const;
    // While the guide's camera is there, it alone takes touches, on what lies on its layer.
    void CheakGuideCamera(bool b);

    // An area over which a drag turns the target.
    void UseMouse(float x, float y, float z, SceneObject* target);
    void UnUseMouse();

    Ref<SceneObject> m_UIRoot;
    Ref<Camera> UICamera, UICamera2, GuideCamera;
    bool bIsBottomFlag = false;  // the main screen's function buttons are out

    void Created() override;

private:
    void RunCamera2();

    std::array<Ref<SceneObject>, 10> m_anchors;
    std::vector<Ref<IUIPanel>> mCamera2PanelList;
    Ref<SceneObject> m_mouse;
};

// Where the latest touch met a widget: its pixels from the top left corner, y down.
Vector2 GetTouchPoint(const Widget& widget);

/*
 * Builds the interface's root with its anchors and cameras and hangs panels and other objects
 * below it. Created looks up the nodes once; AnchorOf then serves them by enum value, so the order
 * of the paths has to match UIAnchorEnum. The second camera runs only while the list of panels on
 * it has entries. The guide's camera takes over touches from the main one while it exists. Two
 * session steps reset this state when a role is entered or left, since the root outlives both.
 */
#include "ui/ui_root.h"

#include "framework/core/debug_helper.h"
#include "game/session_order.h"
#include "platform/widgets/touch.h"
#include "platform/widgets/ui_root.h"
#include "platform/widgets/widget.h"
#include "platform/world/camera.h"

namespace {
// By UIAnchorEnum.
constexpr std::array kAnchorPaths{"Camera/Anchor/Panel/Anchor(BottomRight)", "Camera/Anchor/Panel/Anchor(Bottom)",
                                  "Camera/Anchor/Panel/Anchor(BottomLeft)",  "Camera/Anchor/Panel/Anchor(Left)",
                                  "Camera/Anchor/Panel/Anchor(TopLeft)",     "Camera/Anchor/Panel/Anchor(Top)",
                                  "Camera/Anchor/Panel/Anchor(TopRight)",    "Camera/Anchor/Panel/Anchor(Right)",
                                  "Camera/Anchor/Panel/Anchor(Center)",      "Camera/Anchor/HUDPanel"};

// After a lost link in the middle of the tutorial touches must arrive again.
const Step s_endGuide{LeaveRole::UIRootInstrance, [] { UIRootInstrance::instance()->CheakGuideCamera(false); }};
// The root keeps its state between roles, so edge controls that were hidden before must be shown
// again for the next one.
const Step s_showControls{EnterRole::UIRootInstrance, [] {
                              UIRootInstrance* root = UIRootInstrance::instance();
                              root->bIsBottomFlag = false;
                              root->ShieldAllUI(true);
                          }};
}  // namespace

void UIRootInstrance::Created() {
    SceneSingleInstanceDontDestroy::Created();
    m_UIRoot = UiRoot::Make();
    m_UIRoot->SetParent(&Object());
    for (std::size_t i = 0; i < kAnchorPaths.size(); ++i) {
        // A path that isn't found leaves an empty entry and a log line; JoinPanel then falls back
        // to the root's own object.
        m_anchors[i] = m_UIRoot->Find(kAnchorPaths[i]);
        if (!m_anchors[i]) {
            DebugHelper::LogError(DebugTypeEnum::OtherLog, std::string("the UI root lacks ") + kAnchorPaths[i]);
        }
    }
    const auto camera = [&](const char* name) {
        SceneObject* object = m_UIRoot->Find(name);
        return object ? object->Get<Camera>() : nullptr;
    };
    UICamera = camera("Camera");
    UICamera2 = camera("Camera2");
    // The list is still empty here, so this switches the second camera off at the start.
    RunCamera2();
}

SceneObject* UIRootInstrance::AnchorOf(UIAnchorEnum anchor) const {
    const auto place = static_cast<std::size_t>(anchor);
    return place < m_anchors.size() ? m_anchors[place].Get() : nullptr;
}

void UIRootInstrance::JoinPanel(SceneObject& object, UIAnchorEnum anchor, bool Scale, bool Position) {
    SceneObject* parent = AnchorOf(anchor);
    object.SetParent(parent ? parent : &Object());
    // Without an anchor the scale is reset even when the caller didn't ask for it, while the
    // position is left alone.
    if (Scale || !parent) object.SetLocalScale({1, 1, 1});
    if (Position && parent) object.SetLocalPosition({});
}

void UIRootInstrance::JoinPanel(IUIPanel& panel, UIAnchorEnum anchor, EUICameraType cameraType) {
    SceneObject* parent = cameraType == EUICameraType::High ? &UICamera2->Object() : AnchorOf(anchor);
    panel.Object().SetParent(parent ? parent : &Object());
    panel.Object().SetLocalScale({1, 1, 1});
}

void UIRootInstrance::SetCamera(IUIPanel& panel, EUICameraType cameraType) {
    panel.SetCamera(cameraType);
    panel.SetLayer();
    // Erased first, so a panel that is set to the second camera twice still stands in the list
    // once, and one going back to the normal camera leaves it.
    std::erase(mCamera2PanelList, &panel);
    if (cameraType == EUICameraType::High) mCamera2PanelList.push_back(&panel);
    RunCamera2();
}

void UIRootInstrance::LeaveCamera2(const IUIPanel& panel) {
    // Entries whose panel has vanished are removed too; left in, they would keep the second camera
    // running.
    std::erase_if(mCamera2PanelList, [&](const Ref<IUIPanel>& each) { return !each || each.Points(&panel); });
    RunCamera2();
}

void UIRootInstrance::RunCamera2() {
    if (UICamera2) UICamera2->Object().SetActive(!mCamera2PanelList.empty());
}

void UIRootInstrance::ShieldAllUI(bool show) {
    // Walks the values 0 to 7. Center and HUDPanel come after them in the enum and stay as they
    // are, so windows remain visible.
    for (auto i = UIAnchorEnum::BottomRight; i < UIAnchorEnum::Center;
         i = static_cast<UIAnchorEnum>(static_cast<int32_t>(i) + 1)) {
        if (SceneObject* anchor = AnchorOf(i)) anchor->SetActive(show);
    }
}

SceneObject* UIRootInstrance::CheakPos(const std::string& pos) const {
    // The path starts below Panel, so what hangs under HUDPanel, which stands beside it, can't be
    // reached this way.
    return pos.empty() ? nullptr : m_UIRoot->Find("Camera/Anchor/Panel/" + pos);
}

void UIRootInstrance::CheakGuideCamera(bool b) {
    if (b == static_cast<bool>(GuideCamera)) return;
    if (b) {
        SceneObject* object = SceneObject::Create("GuideCamera", &Object());
        object->SetLayer(kGuideLayer);
        GuideCamera = object->Add<Camera>();
        GuideCamera->CopyFrom(*UICamera);
        // Must follow CopyFrom, which would overwrite it. The mask 1 << 11 lets this camera see
        // the guide's layer alone.
        GuideCamera->layerMask = 1 << kGuideLayer;
        GuideCamera->depth = 1;
        object->Add<PointerCamera>();
    } else {
        // Destroyed at once rather than later, because the check at the top reads GuideCamera and
        // the next call may want a new one.
        GuideCamera->Object().DestroyNow();
    }
    if (auto* touches = UICamera->Object().Get<PointerCamera>()) touches->SetEnabled(!b);
}

void UIRootInstrance::UseMouse(float x, float y, float z, SceneObject* target) {
    // The marker is made at the first use and only hidden afterwards; later calls give it a new
    // target and place.
    if (!m_mouse) {
        const auto marker = AssetStore::Get().Load<Template>("UI/SpinMouse");
        m_mouse = Need(marker).Instantiate(AnchorOf(UIAnchorEnum::Center));
    }
    m_mouse->GetOrAdd<SpinByDrag>()->target = target;
    m_mouse->SetLocalPosition({x, y, z});
    m_mouse->SetActive(true);
}

void UIRootInstrance::UnUseMouse() {
    if (m_mouse) m_mouse->SetActive(false);
}

Vector2 GetTouchPoint(const Widget& widget) {
    // Brings the hit into the widget's own space, with its origin in the middle and y up. On a
    // widget of 200 by 100, the local point (-100, 50) becomes (0, 0) and the middle becomes (100,
    // 50).
    const Vector3 hit = widget.Object().World().Inverse().Point(Pointer::LastHit());
    return {hit.x + static_cast<float>(widget.Width() / 2), static_cast<float>(widget.Height() / 2) - hit.y};
}

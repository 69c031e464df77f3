/*
 * Carries a panel from creation to its layout and through each opening and closing. Created hangs
 * it under its anchor, Started asks for the layout, TakeCopy finds the control on the loaded copy,
 * and HasLoaded runs the wishes that waited for it. The first Show comes before there is a
 * control, so MeshSetOver repeats it once the layout has arrived. Show and Hide also enter the
 * layout into the manager's window stack and take it out again.
 */
#include "ui/ui_panel.h"

#include <cxxabi.h>

#include "platform/widgets/draw_panel.h"
#include "platform/widgets/touch.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"

// ---- The layout's side

void UIPanelControl::Created() { m_panel = Object().Get<DrawPanel>(); }

void UIPanelControl::Started() { Object().SetLocalScale({1, 1, 1}); }

void UIPanelControl::Show() {
    // Show runs at every opening, so a collider that is already there ends it and no second one is
    // added.
    if (!IsJoinPanel || m_box == PanelBoxStyle::NONE || Object().Get<BoxCollider>()) return;
    Object().Add<BoxCollider>()->SetBox(m_box == PanelBoxStyle::NormalBox ? boxC : Vector3{}, boxV);
}

void UIPanelControl::Hide() {}

void UIPanelControl::Close() {
    if (auto* panel = Object().GetAbove<IUIPanel>()) UIManager::instance().CloseUI(*panel);
}

SCRIPT(UIPanelControl, (m_box, IsJoinPanel, boxV, boxC), (Close))
SCRIPT(BaseControlUnit, (), (Enable, Disable))

// ---- The panel

std::string PanelName(const std::type_info& panelClass) {
    // The demangled text is allocated with malloc and must go back through free. If demangling
    // fails, the raw name is used. From "game::UIArena" the part after the last colon stays:
    // "UIArena".
    const std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(panelClass.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string_view name = text ? text.get() : panelClass.name();
    const auto colon = name.rfind(':');
    return std::string(colon == std::string_view::npos ? name : name.substr(colon + 1));
}

std::string IUIPanel::ResourceName() const { return PanelName(typeid(*this)); }

void IUIPanel::Created() {
    UIRootInstrance::instance()->JoinPanel(Object(), SetAnchor());
    Object().SetLocalPosition({});
    SetLayer();
}

void IUIPanel::Started() {
    const std::string name = ResourceName();
    Object().SetName(name);
    if (ResourcePathHelper::GetPath(name))
        InitResource(name, Callback(this, &IUIPanel::HasLoaded));
    else
        HasLoaded(false, nullptr);
}

void IUIPanel::HasLoaded(bool success, SceneObject* layout) {
    Loaded(success, layout);
    // An empty one would keep the main controls hidden. The next opening tries anew.
    if (!success) return UIManager::instance().DelUI(PanelName(typeid(*this)));
    // The list is emptied before the first wish runs, so a wish that adds another or closes the
    // panel doesn't change the vector being walked.
    for (const Callback<void()>& wish : std::exchange(m_wishes, {})) wish();
}

void IUIPanel::WhenLoaded(Callback<void()> wish) {
    if (m_control)
        wish();
    else
        m_wishes.push_back(std::move(wish));
}
void IUIPanel::SetCommand(const std::string& command) {
    WhenLoaded([this, command] { m_control->SetCommand(command); });
}

void IUIPanel::TakeCopy(SceneObject& copy) {
    UIPanelControl* control = ControlOn(copy);
    // A layout that arrives again replaces the earlier copy.
    if (m_control) m_control->Object().Destroy();
    m_control = control;
    // What lies above all windows also stands in front of the figures in them.
    const auto* panel = copy.Get<DrawPanel>();
    if (panel && panel->Depth() > WindowStack::kHighestDepth) {
        copy.SetLocalPosition({0, 0, -static_cast<float>(panel->Depth())});
    }
    MeshSetOver();
}

void IUIPanel::MeshSetOver() {
    LoadableUnit::MeshSetOver();
    // One that was closed meanwhile takes its place among the windows when it opens again.
    if (m_isShow) IUIPanel::Show();
}

void IUIPanel::Show() {
    m_isShow = true;
    if (!m_control) return;
    m_control->Show();
    if (misJoinDepthManage()) UIManager::instance().JoinPanel(m_control->Object());
}

void IUIPanel::Hide() {
    // Set even without a control, so a layout that arrives after closing stays out of the window
    // stack.
    m_isShow = false;
    m_wishes.clear();
    if (!m_control) return;
    m_control->Hide();
    if (misJoinDepthManage()) UIManager::instance().LeavePanel(m_control->Object());
}

void IUIPanel::SetLayer() {
    // Reads m_camera, so SetCamera has to come first for a change to take effect.
    const int32_t layer = m_camera == EUICameraType::High ? UIRootInstrance::kHighLayer : UIRootInstrance::kLayer;
    if (Object().Layer() != layer) Object().SetLayer(layer, true);
}

void IUIPanel::Destroyed() {
    // At the end of the run the root may be gone already; it isn't made anew then.
    if (UIRootInstrance* root = SceneSingleInstanceNoCreate<UIRootInstrance>::GetInstance()) root->LeaveCamera2(*this);
}

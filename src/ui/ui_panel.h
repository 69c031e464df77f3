#pragma once
#include "framework/resources/game_unit.h"

class DrawPanel;

// Where a panel stands: at an edge with the main screen's controls, in the middle with the windows, or over units.
enum class UIAnchorEnum : int32_t {
    BottomRight,
    Bottom,
    BottomLeft,
    Left,
    TopLeft,
    Top,
    TopRight,
    Right,
    Center,
    HUDPanel
};
// High ones are drawn over everything else.
enum class EUICameraType : int32_t { Normal, High };

enum class PanelBoxStyle : int32_t { NONE, NormalBox, BlackBox };
template <>
struct EnumNames<PanelBoxStyle> {
    static constexpr std::pair<const char*, PanelBoxStyle> names[] = {
        {"NONE", PanelBoxStyle::NONE}, {"NormalBox", PanelBoxStyle::NormalBox}, {"BlackBox", PanelBoxStyle::BlackBox}};
};

// Sits on a panel's layout. A derived one holds the widgets and operations that the layout names.
class UIPanelControl : public MeshControllerBase {
public:
    // At every opening and closing of the panel: the place to fill the widgets. Overriders call the base.
    virtual void Show();
    virtual void Hide();
    virtual void SetCommand(const std::string& /*command*/) {}  // a page or tab to select, after Show
    DrawPanel* GetUIPanel() const { return m_panel; }

    // For layouts: click="Close" closes the panel, and what it pushed away comes back.
    void Close();

    void Created() override;
    void Started() override;

    // The layout may ask for a box that keeps touches from what lies behind the panel.
    PanelBoxStyle m_box = PanelBoxStyle::NONE;
    bool IsJoinPanel = false;
    Vector3 boxV{1920, 1080, 0}, boxC;

protected:
    Ref<DrawPanel> m_panel;
};

// For layouts: click="Page.Enable" shows the node named Page.
class BaseControlUnit : public Component {
public:
    void Enable() { Object().SetActive(true); }
    void Disable() { Object().SetActive(false); }
};

class UIDataInfoBase : public GameUnitBaseInfo {};

// A panel as UIManager opens, stacks and closes it. Its object and its layout are named after its class; the layout
// loads after the first opening and stands below as "<name>(Clone)". Write one from UIPanelBase or UIWindowBase.
class IUIPanel : public LoadableUnit {
public:
    // Loading is over. False when there is no such layout; then the panel ends.
    virtual void Loaded(bool /*success*/, SceneObject* /*layout*/) {}
    bool IsLoaded() const { return m_setOver; }

    // Called at every opening and closing; the first Show comes before the layout is there. Overriders call the base.
    virtual void Show();
    virtual void Hide();
    bool IsShow() const { return m_isShow; }

    // A page or tab for the control to select; waits for the layout, like Tell.
    void SetCommand(const std::string& command);

    // What kind of panel it is.
    virtual bool IsShield() const { return false; }            // hides the main controls, stops touches on the world
    virtual bool misJoinDepthManage() const { return false; }  // lies above the windows that were shown before it
    virtual bool IsIgnoreClose() const { return false; }       // stays when all panels are closed
    virtual bool StepsAside() const { return false; }          // all the same for one that opens instead
    virtual UIAnchorEnum SetAnchor() const { return UIAnchorEnum::Center; }

    EUICameraType CameraType() const { return m_camera; }
    void SetCamera(EUICameraType type) { m_camera = type; }
    // Puts the panel, with all below, on its camera's drawing layer.
    virtual void SetLayer();

    // Overriders call the base first.
    void Created() override;
    void Started() override;
    void Destroyed() override;
    void MeshSetOver() override;

protected:
    // The layout's name, and the object's.
    virtual std::string ResourceName() const;
    virtual UIPanelControl* ControlOn(SceneObject& layout) = 0;
    void TakeCopy(SceneObject& copy) override;
    void WhenLoaded(Callback<void()> wish);  // now, or as soon as the control is there; a closed panel forgets it

    Ref<UIPanelControl> m_control;

private:
    void HasLoaded(bool success, SceneObject* layout);

    std::vector<Callback<void()>> m_wishes;
    bool m_isShow = true;
    EUICameraType m_camera = EUICameraType::Normal;
};

// A panel whose layout carries a T, with a record about it. All that a panel needs:
//     class UIArena : public UIWindowBase<UIArenaControl> {};      // arena_panel.h
//     SCRIPT(UIArena, (), ())                                      // arena_panel.cpp, so that it opens by name
//     <Panel name="UIArena" script="UIArenaControl"> … </Panel>    // UIArena.xml
//     UIManager::instance().OpenUI<UIArena>();
template <class T = UIPanelControl, class U = UIDataInfoBase>
class UIPanelBase : public IUIPanel {
public:
    Ref<T> MeshController() const { return static_cast<T*>(m_control.Get()); }  // absent until the layout has loaded
    const std::shared_ptr<U>& Info() const { return m_info; }

    // What the control shall show, said at once; it waits for the layout:
    //     UIManager::instance().OpenUI<UIArena>()->Tell(&Arena::ShowRival, id);
    template <class C, class... P>
    void Tell(void (C::*operation)(P...), std::type_identity_t<std::decay_t<P>>... with) {
        this->WhenLoaded([this, operation, ... with = std::move(with)] {
            C& control = *MeshController();
            (control.*operation)(with...);
        });
    }

protected:
    UIPanelControl* ControlOn(SceneObject& layout) override { return layout.GetOrAdd<T>(); }
    std::shared_ptr<U> m_info = std::make_shared<U>();
};

// A window over the screen, as most panels are.
template <class T = UIPanelControl, class U = UIDataInfoBase>
class UIWindowBase : public UIPanelBase<T, U> {
public:
    bool IsShield() const override { return true; }
    bool misJoinDepthManage() const override { return true; }
};

// The name of a panel's class: its key in UIManager, its layout and its object.
std::string PanelName(const std::type_info& panelClass);
template <class T>
const std::string& PanelName() {
    static const std::string name = PanelName(typeid(T));
    return name;
}

#pragma once
#include "framework/core/singletons.h"
#include "ui/ui_panel.h"
#include "ui/window_stack.h"

enum class PanelShowStyle : int32_t { Nomal, CenterScaleBigNomal, UpToSlide, DownToSlide, LeftToSlide, RightToSlide };

// Opens and closes every panel. One of each class is made at its first use and kept, hidden, afterwards.
//     UIManager::instance().OpenUI<UIArena>()->ShowRank(3);
class UIManager : public SingleInstance<UIManager> {
public:
    template <class T>
    Ref<T> OpenUI(PanelShowStyle style = PanelShowStyle::Nomal, EUICameraType camera = EUICameraType::Normal) {
        const Ref<T> panel = &static_cast<T&>(Take<T>());
        OpenUI(*panel, style, camera);
        return panel;
    }
    template <class T>
    void CloseUI(PanelShowStyle style = PanelShowStyle::Nomal) {
        CloseUI(Take<T>(), style);
    }
    // Absent when the class was never opened, or its panel destroyed.
    template <class T>
    Ref<T> GetUI() {
        return dynamic_cast<T*>(GetUI(PanelName<T>()).Get());
    }

    // The same by class name, as tables give it. A class needs its SCRIPT line for that; an unknown name gives none and
    // a log line.
    Ref<IUIPanel> OpenUI(const std::string& panelName, PanelShowStyle style = PanelShowStyle::Nomal);
    Ref<IUIPanel> GetUI(const std::string& panelName);
    void OpenUI(IUIPanel& panel, PanelShowStyle style = PanelShowStyle::Nomal,
                EUICameraType camera = EUICameraType::Normal);
    void CloseUI(IUIPanel& panel, PanelShowStyle style = PanelShowStyle::Nomal);

    // As the main screen's buttons do: closes what is open and folds them first.
    template <class T>
    Ref<T> OpenAlone() {
        CloseAllAndFold();
        return OpenUI<T>();
    }
    Ref<IUIPanel> OpenAlone(const std::string& panelName, const std::string& command = "");

    // Opens a panel alone on the screen; closing it this way brings back what was shown. One level only.
    template <class T>
    Ref<T> OpenUIPushState(PanelShowStyle style = PanelShowStyle::Nomal) {
        PushState();
        const Ref<T> panel = OpenUI<T>(style);
        StandAlone(*panel);
        return panel;
    }
    template <class T>
    void CloseUIPopState(PanelShowStyle style = PanelShowStyle::Nomal) {
        CloseUI<T>(style);
        RevertState();
    }
    void Exit(IUIPanel& panel);  // as its exit button does: brings back only what the panel itself pushed away
    void PushState();
    void RevertState();
    void ClearState() { m_state.reset(); }  // nothing comes back

    // W comes back when T closes. False when one of them is not there, or T has its partner already.
    template <class T, class W>
    bool PushRelevan() {
        return PushRelevan(PanelName<T>(), PanelName<W>());
    }
    bool PushRelevan(const std::string& panelName, const std::string& partnerName);

    void CloseAllUI();
    void CloseAllUINoClearRelevan();
    void ResetMainUI(bool coseall);  // back to the main screen

    template <class T>
    void DelUI() {
        DelUI(PanelName<T>());
    }
    void DelUI(const std::string& panelName);
    void DelAllUI();

    // Called by the panels: their layout joins the stack of shown windows, or leaves it.
    void JoinPanel(SceneObject& window) { m_windows.Join(window); }
    void LeavePanel(SceneObject& window) { m_windows.Leave(window); }
    void ClearDepth();

private:
    void CloseAllAndFold();
    template <class T>
    IUIPanel& Take() {
        IUIPanel* panel = GetUI(PanelName<T>());
        return panel ? *panel : Keep(PanelName<T>(), *GameUnitCreater::CreateGameUnit<T>());
    }
    IUIPanel& Keep(const std::string& name, IUIPanel& panel);
    void CloseWithScale(IUIPanel& panel);
    void Slide(IUIPanel& panel, PanelShowStyle style, bool isOpen);
    void HasClosed(IUIPanel& panel);
    void StandAlone(IUIPanel& panel);
    void HideAll();
    void CheakRecaver(const IUIPanel& closed);
    void RefreshShield(bool always = false, const IUIPanel* opening = nullptr);
    std::vector<Ref<IUIPanel>> Panels() const;

    OrderedMap<std::string, Ref<IUIPanel>> m_table;
    struct PushedState {
        std::vector<Ref<IUIPanel>> shown;
        Ref<IUIPanel> by;
    };
    std::optional<PushedState> m_state;
    std::vector<std::pair<Ref<IUIPanel>, Ref<IUIPanel>>> m_relevan;  // the second comes back when the first closes
    WindowStack m_windows;
    bool m_isShielding = false;
};

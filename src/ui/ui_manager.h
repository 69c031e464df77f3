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
        if (const Ref<T> panel = GetUI<T>()) CloseUI(*panel, style);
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
    Ref<IUIPanel> OpenAlone(const std::string& panelName, const std::string& command = "");
    // The same for the function bar: it comes back when that window closes, or the one to which it led.
    Ref<IUIPanel> OpenFromBar(const std::string& panelName, const std::string& command = "");

    // In place of what is shown: that steps aside and comes back as it was when the panel closes, whoever closes it.
    // From there the way may lead on. Closing all panels ends it.
    template <class T>
    Ref<T> OpenInstead(PanelShowStyle style = PanelShowStyle::Nomal) {
        const Ref<T> panel = OpenUI<T>(style);
        StepAsideFor(*panel);
        return panel;
    }
    Ref<IUIPanel> OpenInstead(const std::string& panelName, PanelShowStyle style = PanelShowStyle::Nomal);

    void CloseAllUI();
    void ResetMainUI(bool coseall);  // back to the main screen
    // The player is using one, maybe beside the game. What comes by itself waits until he has closed it.
    bool HasWindow() const;
    bool IsShielding() const { return m_isShielding; }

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
    template <class T>
    IUIPanel& Take() {
        IUIPanel* panel = GetUI(PanelName<T>());
        return panel ? *panel : Keep(PanelName<T>(), *GameUnitCreater::CreateGameUnit<T>());
    }
    IUIPanel& Keep(const std::string& name, IUIPanel& panel);
    void CloseWithScale(IUIPanel& panel);
    void Slide(IUIPanel& panel, PanelShowStyle style, bool isOpen);
    void HasClosed(IUIPanel& panel);
    void StepAsideFor(IUIPanel& panel);
    void StopWaiting(const IUIPanel& panel);
    void LeadBack(const IUIPanel& closed);
    void RefreshShield(bool always = false, const IUIPanel* opening = nullptr);
    std::vector<Ref<IUIPanel>> Panels() const;

    OrderedMap<std::string, Ref<IUIPanel>> m_table;
    std::vector<std::pair<Ref<IUIPanel>, Ref<IUIPanel>>> m_waiting;  // the first comes back when the second closes
    Ref<IUIPanel> m_fromBar;
    WindowStack m_windows;
    bool m_isShielding = false;
};

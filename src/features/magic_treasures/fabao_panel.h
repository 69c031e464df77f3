#pragma once
#include "ui/ui_panel.h"

class Toggle;
enum class FaBaoType : int32_t;

// The pages of the window, as its commands number them.
enum class FaBaoPanelType : int32_t { None, Wear, Compose, UpGrade, Advanced, Recovery, Preview, HeavenBox };

// Magic treasures: worn, made, raised and given back. Each page shows itself.
class FaBaoPanel : public UIPanelControl {
public:
    void Started() override;
    void Show() override;
    void SetCommand(const std::string& command) override;
    void Compose(FaBaoType type);  // turns to the page where one is made

    std::vector<Ref<Toggle>> m_tabs;  // in the order of the pages

private:
    void Open(FaBaoPanelType type);

    FaBaoPanelType mPanelType{};
    bool m_isReady = false;
};
class UIFaBao : public UIWindowBase<FaBaoPanel> {};

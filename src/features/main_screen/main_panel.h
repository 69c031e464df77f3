#pragma once
#include "ui/ui_panel.h"

// A part of the main screen: a layout that stands at an edge of the screen. It enters itself beside its code and knows
// nothing of the others:
//     static const MainScreenPart s_head{"HeadInfo", UIAnchorEnum::TopLeft};
class MainScreenPart {
public:
    MainScreenPart(const char* layout, UIAnchorEnum anchor);
};

// What surrounds the player on a map. Closing all panels leaves it.
class UIMain : public UIPanelBase<> {
public:
    SceneObject* Part(std::string_view layout) const;  // null when it isn't there

    bool IsIgnoreClose() const override { return true; }
    void Show() override;
    void Hide() override;
    void Destroyed() override;
    void Loaded(bool success, SceneObject* layout) override;

private:
    std::vector<std::pair<std::string, Ref<SceneObject>>> m_parts;
    std::vector<Ref<SceneObject>> m_hidden;  // with the panel
};

#pragma once
#include "ui/ui_panel.h"

class Button;
class Widget;

class UIButtonListControl : public UIPanelControl {
public:
    using Entry = std::pair<std::string, Callback<void()>>;
    void SetButtons(const std::vector<Entry>& entries, const Vector3& place);

    void Created() override;
    void Frame() override;

    Ref<Widget> m_back;
    std::vector<Ref<Button>> m_buttons;

private:
    std::vector<Entry> m_entries;
    Ref<SceneObject> m_origin;  // the window, or the part of the main screen, that was touched for it
};

// A few things that can be done with somebody; a touch elsewhere closes it, and it leaves with their window.
//     UIManager::instance().OpenUI<UIButtonList>()->SetButtons({{"查看", {this, &Head::Look}}, …}, *row);
class UIButtonList : public UIPanelBase<UIButtonListControl> {
public:
    using Entry = UIButtonListControl::Entry;
    void SetButtons(std::vector<Entry> entries, const Vector3& place);  // its upper left corner, from the middle
    void SetButtons(std::vector<Entry> entries, const SceneObject& beside);

    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
};

#pragma once
#include "ui/ui_panel.h"

class Toggle;

// The forge: every work on a piece of equipment is a page of its own.
class ForgeCurrent : public UIPanelControl {
public:
    void Show() override;
    void Hide() override;
    void SetCommand(const std::string& command) override;  // the number of a page; the first one for any other text
    void OpenThisPanel(int32_t index);

    void EventCallBack();  // a tab that opens with a sound
    void OnClickOpenEquipCompose();

    std::vector<Ref<Toggle>> m_tabs, m_kinds;  // pages; and the kinds of work on some of them
};
class UIForge : public UIWindowBase<ForgeCurrent> {};

#pragma once
#include "ui/ui_panel.h"

class Label;
class ScrollView;
class Widget;

class IntroduceControl : public UIPanelControl {
public:
    void Tell(const std::string& text, const std::string& title);

    Ref<Label> m_title, m_content;
    Ref<ScrollView> m_scroll;
    Ref<Widget> m_window;  // as high as the text needs
};

// Explains a feature's rules; a touch closes it.
//     UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules));
class UICommonIntroduce : public UIWindowBase<IntroduceControl> {
public:
    void SetLabelIntro(const std::string& text, const std::string& title = "");
};

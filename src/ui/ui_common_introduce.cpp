#include "ui/ui_common_introduce.h"

#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"

SCRIPT(IntroduceControl, (m_title, m_content, m_scroll), ())
SCRIPT(UICommonIntroduce, (), ())

void IntroduceControl::Tell(const std::string& text, const std::string& title) {
    constexpr int32_t kRules = 900221;
    m_title->SetText(title.empty() ? Helpers::Language(kRules) : title);
    m_content->SetText(Replace(text, "/n", "\n"));
    m_scroll->ResetPosition();
}

void UICommonIntroduce::SetLabelIntro(const std::string& text, const std::string& title) {
    Tell(&IntroduceControl::Tell, text, title);
}

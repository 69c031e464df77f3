#include "ui/ui_common_introduce.h"

#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"

SCRIPT(IntroduceControl, (m_title, m_content, m_scroll), ())
SCRIPT(UICommonIntroduce, (), ())

void UICommonIntroduce::SetLabelIntro(const std::string& text, const std::string& title) {
    constexpr int32_t kRules = 900221;
    m_text = text;
    m_titleText = title.empty() ? Helpers::Language(kRules) : title;
    ShowTexts();
}

void UICommonIntroduce::Loaded(bool success, SceneObject*) {
    if (success) ShowTexts();
}

void UICommonIntroduce::ShowTexts() {
    const auto control = MeshController();
    if (!control) return;
    control->m_title->SetText(m_titleText);
    control->m_content->SetText(Replace(m_text, "/n", "\n"));
    control->m_scroll->ResetPosition();
}

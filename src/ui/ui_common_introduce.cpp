/*
 * Fills a rules window with a title and a text and fits its height to that text, within limits.
 */
#include "ui/ui_common_introduce.h"

#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"

SCRIPT(IntroduceControl, (m_title, m_content, m_scroll, m_window), ())
SCRIPT(UICommonIntroduce, (), ())

void IntroduceControl::Tell(const std::string& text, const std::string& title) {
    constexpr int32_t kRules = 900221;
    constexpr int32_t kHead = 136, kLeast = 120, kMost = 464, kFoot = 40;  // UI units
    m_title->SetText(title.empty() ? Helpers::Language(kRules) : title);
    m_content->SetText(Replace(text, "/n", "\n"));
    // Height is read after SetText, as it depends on the new text. A text 300 high gives 136 + 300
    // + 40 = 476; the window stays between 296 and 640.
    const int32_t body = std::clamp(m_content->Height(), kLeast, kMost), height = kHead + body + kFoot;
    m_scroll->SetHeight(static_cast<float>(body));
    m_scroll->ResetPosition();
    m_window->SetSize(m_window->Width(), height);
    m_window->Object().SetLocalPosition({0, static_cast<float>(height) / 2, 0});
}

void UICommonIntroduce::SetLabelIntro(const std::string& text, const std::string& title) {
    Tell(&IntroduceControl::Tell, text, title);
}

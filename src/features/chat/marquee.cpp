#include "features/chat/marquee.h"

#include "framework/core/ui_events.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/ui_root.h"
#include "ui/ui_manager.h"

SCRIPT(Marquee, (m_background, m_label, m_isOther), ())
SCRIPT(UIMarquee, (), ())
SCRIPT(UIMarqueeOther, (), ())

void MarqueeData::Push(const std::string& text, int32_t times) {
    for (int32_t i = 0; i < times; ++i) m_data.push_back(text);
    if (!UIManager::instance().GetUI<UIMarquee>()) UIManager::instance().OpenUI<UIMarquee>();
    Raise(UIEventEnum::BLL_UI_MarqueeFlush);
}
void MarqueeData::PushOther(const std::string& text, int32_t times) {
    for (int32_t i = 0; i < times; ++i) m_otherData.push_back(text);
    if (!UIManager::instance().GetUI<UIMarqueeOther>()) UIManager::instance().OpenUI<UIMarqueeOther>();
    Raise(UIEventEnum::BLL_UI_MarqueeOtherFlush);
}
std::optional<std::string> MarqueeData::Pop(bool isOther) {
    auto& queue = isOther ? m_otherData : m_data;
    if (queue.empty()) return std::nullopt;
    std::string first = std::move(queue.front());
    queue.pop_front();
    return first;
}

void Marquee::Created() {
    UIPanelControl::Created();
    if (m_isOther) {
        Listen(UIEventEnum::BLL_UI_MarqueeOtherFlush, this, &Marquee::Flush);
    } else {
        Listen(UIEventEnum::BLL_UI_MarqueeFlush, this, &Marquee::Flush);
    }
    m_background->SetAlpha(0);
    m_label->SetText("");
    Flush();
}

// One after the other: what is shown is read to its end.
void Marquee::Flush() {
    constexpr float kStands = 2, kForEach = 0.25f, kAtLeast = 8, kStrip = 0.6f;
    if (m_left > 0) return;
    const auto text = MarqueeData::instance().Pop(m_isOther);
    if (!text) return;
    m_label->SetText(*text);
    m_length = m_left = m_isOther ? kStands : std::max(kAtLeast, kForEach * static_cast<float>(Utf16Length(*text)));
    m_fades = 1;
    m_background->SetAlpha(kStrip);
    m_label->SetAlpha(1);
}

void Marquee::Frame() {
    if (m_left > 0) {
        m_left -= Clock::Delta();
        const float way = UiRoot::Size().x + static_cast<float>(m_label->Width());
        if (!m_isOther) m_label->Object().SetLocalPosition({way * (m_left / m_length - 0.5f), 0, 0});
        if (m_left <= 0) Flush();
    } else if (m_fades > 0) {
        m_fades = std::max(m_fades - Clock::Delta(), 0.0f);
        m_label->SetAlpha(m_fades);
        m_background->SetAlpha(std::max(m_fades - 0.4f, 0.0f));
    }
}

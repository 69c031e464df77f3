/*
 * Queues announcements by kind and shows them on banners that time, move and fade their text. Push
 * and PushOther store the text, open their banner if there is none and raise its event, on which
 * Flush takes the oldest text of its own kind. Frame counts the time down, asks Flush for the next
 * text and fades the banner when none is left.
 */
#include "features/chat/marquee.h"

#include "framework/core/ui_events.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"

SCRIPT(Marquee, (m_background, m_label, m_kind), ())
SCRIPT(UIMarquee, (), ())
SCRIPT(UIMarqueeOther, (), ())
SCRIPT(UIHorn, (), ())

void MarqueeData::Push(const std::string& text, int32_t times) {
    for (int32_t i = 0; i < times; ++i) m_waiting[BannerKind::Runs].push_back(text);
    if (!UIManager::instance().GetUI<UIMarquee>()) UIManager::instance().OpenUI<UIMarquee>();
    Raise(UIEventEnum::BLL_UI_MarqueeFlush);
}
void MarqueeData::PushOther(const std::string& text, int32_t times) {
    for (int32_t i = 0; i < times; ++i) m_waiting[BannerKind::Stands].push_back(text);
    if (!UIManager::instance().GetUI<UIMarqueeOther>()) UIManager::instance().OpenUI<UIMarqueeOther>();
    Raise(UIEventEnum::BLL_UI_MarqueeOtherFlush);
}
std::optional<std::string> MarqueeData::Pop(BannerKind kind) {
    std::deque<std::string>& queue = m_waiting[kind];
    if (queue.empty()) return std::nullopt;
    std::string first = std::move(queue.front());
    queue.pop_front();
    return first;
}

void Marquee::Created() {
    UIPanelControl::Created();
    const std::array flushes{UIEventEnum::BLL_UI_MarqueeFlush, UIEventEnum::BLL_UI_MarqueeOtherFlush,
                             UIEventEnum::BLL_UI_HornFlush};
    Listen(At(flushes, static_cast<int32_t>(m_kind)), this, &Marquee::Flush);
    m_background->SetAlpha(0);
    m_label->SetText("");
    // Shows what was queued before the banner existed; a horn text raises no event and relies on
    // this.
    Flush();
}

float Marquee::Strip() const { return m_kind == BannerKind::Horn ? 1 : 0.4f; }

void Marquee::Flush() {
    constexpr float kStands = 2, kHorn = 3, kForEach = 0.6f;
    // A standing text is not cut short; Frame fetches the next one when its time is up.
    if (m_kind != BannerKind::Runs && m_left > 0) return;
    const auto text = MarqueeData::instance().Pop(m_kind);
    // An empty queue changes nothing, so a running text goes on and a finished one begins to fade.
    if (!text) return;
    m_label->SetText(*text);
    // A running text gets 0.6 s for each UTF-16 unit: 6 s for ten.
    m_length = m_kind == BannerKind::Horn     ? kHorn
               : m_kind == BannerKind::Stands ? kStands
                                              : kForEach * static_cast<float>(Utf16Length(*text));
    m_left = m_length;
    m_fades = 1;
    m_background->SetAlpha(Strip());
    m_label->SetAlpha(1);
}

void Marquee::Frame() {
    if (m_left > 0) {
        m_left -= Clock::Delta();
        if (m_kind == BannerKind::Runs) {
            const float way = static_cast<float>(m_background->Width() + m_label->Width());
            // Goes from way / 2 to -way / 2: with widths of 600 and 200, from 400 through 0 to
            // -400.
            m_label->Object().SetLocalPosition({(m_left / m_length - 0.5f) * way, 0, 0});
        }
        if (m_left <= 0) Flush();
    } else if (m_fades > 0) {
        m_fades = std::max(m_fades - Clock::Delta(), 0.0f);
        m_label->SetAlpha(m_fades);
        // The ground fades at the text's pace from its own alpha: 0.4 is gone after 0.4 s, a
        // horn's after 1 s.
        m_background->SetAlpha(std::max(m_fades + Strip() - 1, 0.0f));
    }
}

/*
 * Fills a list of announcement toggles and shows the text of the chosen one. The window raises the
 * flush event once its layout has loaded and again at later shows; the control answers by copying
 * the shared list, filling its rows and opening the first entry. Clicks are resolved against that
 * copy.
 */
#include "features/login/notice_panel.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"

void Notice::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::BLL_UI_NoticeFlush, this, &Notice::Flush);
}

void Notice::Flush() {
    m_listed = NoticeDataManager::instance().notice;
    Helpers::ShowRows(m_items, m_listed, [](Toggle& row, const NoticeData& notice) {
        const SceneObject& item = row.Object();
        item.Find("Name")->Get<Label>()->SetText(notice.title);
        item.Find("Hot")->SetActive(notice.state == NoticeState_Type::HOT);
        item.Find("New")->SetActive(notice.state == NoticeState_Type::NEW);
    });
    // At least one row must exist, even with nothing to list.
    Helpers::ShowFromStart(m_items[0]->Object());
    m_title->SetText("");
    m_content->SetText("");
    m_none->SetActive(m_listed.empty());
    if (!m_listed.empty()) ShowNotice(0);
}

void Notice::NotickClick(SceneObject* entry) {
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        // Row i stands for m_listed[i], so the clicked object's position picks the announcement.
        if (&m_items[i]->Object() == entry) ShowNotice(i);
    }
}

void Notice::ShowNotice(std::size_t index) {
    const NoticeData& notice = At(m_listed, static_cast<std::ptrdiff_t>(index));
    At(m_items, static_cast<std::ptrdiff_t>(index))->SetQuietly(true);
    m_title->SetText(notice.title);
    // Line breaks arrive as a slash and an n: "a/nb" becomes two lines.
    m_content->SetText(Replace(notice.content, "/n", "\n"));
    m_panel->ResetPosition();
}

void UINotice::Show() {
    UIPanelBase::Show();
    // While the layout is still loading, the flush is left to Loaded.
    if (IsLoaded()) Raise(UIEventEnum::BLL_UI_NoticeFlush);
}
void UINotice::Loaded(bool success, SceneObject*) {
    if (success) Raise(UIEventEnum::BLL_UI_NoticeFlush);
}

SCRIPT(Notice, (m_items, m_title, m_content, m_panel, m_none), (NotickClick))
SCRIPT(UINotice, (), ())

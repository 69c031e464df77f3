/*
 * Shows the list of mails and, next to it, the chosen one with its goods. Events of MailManager
 * lead to a later Refresh, which fills the rows and the details from the stored mails. Choosing an
 * unread mail sends a request first; the reply marks it as read, and the Refresh that follows
 * shows its text. The buttons send requests too, and the page changes when the manager does.
 */
#include "features/mail/mail_page.h"

#include <ranges>

#include "features/mail/mail_manager.h"
#include "features/mail/mail_requests.h"
#include "features/prompts/new_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "ui/choice_list.h"
#include "ui/prop.h"

SCRIPT(MailItem, (m_mailState, m_attachment, m_mailName, m_sender, m_date), ())
SCRIPT(Mail,
       (m_list, m_goods, m_mailNumber, m_mailTitle, m_from, m_text, m_information, m_attachment, m_receive, m_delete,
        m_receives),
       (ReceiveOnClick, DeleteOnClick, ReceivesOnClick))

namespace {
const std::vector<MailItemData>& Mails() { return MailManager::instance().data(); }
}  // namespace

// ---- A row

void MailItem::Init(const MailItemData& mail) {
    // Kept so that Frame can renew the remaining time without looking for the mail again.
    m_expires = mail.expireTime;
    m_mailState->SetSprite(mail.m_isOpen ? "Mail_Spr_2" : "Mail_Spr_1");
    m_attachment->SetActive(!mail.m_attachment.empty());
    m_mailName->SetText(Literal(mail.title));
    m_sender->SetText(Literal(mail.sender));
    m_date->SetText(ExpireTime(m_expires));
    m_time = Helpers::time();
}

std::string MailItem::ExpireTime(int64_t expires) {
    constexpr int32_t kMinutes = 80037, kHours = 80038, kDays = 80039;
    constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;
    // A mail past its end counts as having 0 seconds left, never a negative time.
    const int64_t left = std::max<int64_t>(expires - Helpers::serverTime(), 0);
    // Rounds up, so a unit that has begun counts in full: 90000 seconds give (90000 + 86399) /
    // 86400 = 2 days, and 59 seconds give 1 minute.
    const auto begun = [&](int64_t unit) { return (left + unit - 1) / unit; };
    // The unit is chosen before rounding, so 86399 seconds are still told in hours, as 24.
    if (left >= kDay) return Helpers::Language(kDays, begun(kDay));
    if (left >= kHour) return Helpers::Language(kHours, begun(kHour));
    return Helpers::Language(kMinutes, begun(kMinute));
}

void MailItem::Frame() {
    // Once a second is enough for a text whose smallest unit is a minute.
    if (Helpers::time() < m_time + 1) return;
    m_time = Helpers::time();
    m_date->SetText(ExpireTime(m_expires));
}

// ---- The page

void Mail::Created() {
    m_list->onChosen = Callback(this, &Mail::ShowChosen);
    Listen(UIEventEnum::MailAdd, this, &Mail::Later);
    Listen(UIEventEnum::MailOpen, this, &Mail::HasChanged);
    Listen(UIEventEnum::MailDelete, this, &Mail::HasChanged);
}

void Mail::Show() {
    PanelBase::Show();
    Refresh();
    Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Mall);
}
void Mail::Hide() {
    PanelBase::Hide();
    m_list->Forget();
    // With 0 the next mail counts as a new one, even the same as before, and starts at its top.
    m_shown = 0;
}

// What is being read stays chosen, whatever comes or goes.
void Mail::Refresh() {
    m_list->Show<MailItem>(Mails(), &MailItemData::mailId,
                           [](MailItem& row, const MailItemData& mail) { row.Init(mail); });
    m_mailNumber->SetText(ToText(Mails().size()));
    m_receives->SetActive(
        std::ranges::any_of(Mails(), [](const MailItemData& mail) { return !mail.m_attachment.empty(); }));
    ShowChosen();
}

// A new one is shown once the server knows that it is read.
void Mail::ShowChosen() {
    // Null when nothing is chosen or the mail is gone; the details are then hidden.
    const MailItemData* mail = MailManager::instance().Find(m_list->Chosen());
    m_information->SetActive(mail && mail->m_isOpen);
    if (!mail) return;
    if (mail->m_isOpen) return MailInformation(*mail);
    // Refresh can come by here several times before the reply, and the request shouldn't go out
    // each time. Once the waiting is over without a reply, the next pass asks again.
    if (m_asked.IsWaiting(mail->mailId)) return;
    m_asked.Ask(mail->mailId);
    MailRequests::Read(mail->mailId);
}

void Mail::MailInformation(const MailItemData& mail) {
    Meaning::Set(*m_information, mail.mailId);  // whose button takes the next one's goods
    m_mailTitle->SetText(Literal(mail.title));
    m_from->SetText(Literal(mail.sender));
    m_text->SetText(mail.content);
    // Scrolls to the top just when another mail appears; a Refresh of the same one leaves the
    // reader where he is.
    if (std::exchange(m_shown, mail.mailId) != mail.mailId) Helpers::ShowFromStart(m_text->Object());
    const bool hasGoods = !mail.m_attachment.empty();
    m_attachment->SetActive(hasGoods);
    if (hasGoods) Prop::ShowAll(m_goods, mail.m_attachment);
    // One of the two buttons shows at a time, so a mail with goods can't be deleted here before
    // they are taken.
    m_receive->SetActive(hasGoods);
    m_delete->SetActive(!hasGoods);
}

void Mail::ReceiveOnClick() {
    if (m_list->Chosen() != 0) MailRequests::TakeGoods({m_list->Chosen()});
}
void Mail::DeleteOnClick() {
    // After a deletion the list goes on to another mail by itself. A quick second press would
    // delete that one unseen, so the player must choose it first.
    if (m_list->HasMovedOn()) return Helpers::Say("请先选择邮件");
    if (m_list->Chosen() != 0) MailRequests::Delete(m_list->Chosen());
}
// The oldest first.
void Mail::ReceivesOnClick() {
    std::vector<int64_t> ids;
    // The stored mails run from the newest, so the reversed walk sends the oldest ids first.
    for (const MailItemData& mail : std::views::reverse(Mails())) {
        if (!mail.m_attachment.empty()) ids.push_back(mail.mailId);
    }
    if (!ids.empty()) MailRequests::TakeGoods(ids);
}

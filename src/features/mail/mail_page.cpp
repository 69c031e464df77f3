#include "features/mail/mail_page.h"

#include <ranges>

#include "features/mail/mail_manager.h"
#include "features/mail/mail_requests.h"
#include "features/prompts/new_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "ui/prop.h"

SCRIPT(MailItem, (m_mailState, m_attachment, m_mailName, m_sender, m_date, m_select), ())
SCRIPT(Mail,
       (m_items, m_goods, m_mailNumber, m_none, m_mailTitle, m_from, m_text, m_information, m_attachment, m_receive,
        m_delete, m_receives),
       (MailOnClick, ReceiveOnClick, DeleteOnClick, ReceivesOnClick))

namespace {
const std::vector<MailItemData>& Mails() { return MailManager::instance().data(); }
}  // namespace

// ---- A row

void MailItem::Init(const MailItemData& mail) {
    m_id = mail.mailId;
    m_expires = mail.expireTime;
    m_mailState->SetSprite(mail.m_isOpen ? "Mail_Spr_2" : "Mail_Spr_1");
    m_attachment->SetActive(!mail.m_attachment.empty());
    m_mailName->SetText(Literal(mail.title));
    m_sender->SetText(Literal(mail.sender));
    m_date->SetText(ExpireTime(m_expires));
    m_time = Helpers::time();
}
void MailItem::OpenMail() { m_mailState->SetSprite("Mail_Spr_2"); }

std::string MailItem::ExpireTime(int64_t expires) {
    constexpr int32_t kMinutes = 80037, kHours = 80038, kDays = 80039;
    constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;
    const int64_t left = std::max<int64_t>(expires - Helpers::serverTime(), 0);
    const auto begun = [&](int64_t unit) { return (left + unit - 1) / unit; };
    if (left >= kDay) return Helpers::Language(kDays, begun(kDay));
    if (left >= kHour) return Helpers::Language(kHours, begun(kHour));
    return Helpers::Language(kMinutes, begun(kMinute));
}

void MailItem::Frame() {
    if (Helpers::time() < m_time + 1) return;
    m_time = Helpers::time();
    m_date->SetText(ExpireTime(m_expires));
}

// ---- The page

void Mail::Created() {
    Listen(UIEventEnum::MailAdd, this, &Mail::ShowMailPanel);
    Listen(UIEventEnum::MailOpen, this, &Mail::OpenMail);
    Listen(UIEventEnum::MailDelete, this, &Mail::DeleteMail);
}

void Mail::Show() {
    PanelBase::Show();
    ShowMailPanel();
    Helpers::ShowFromStart(m_items[0]->Object());
    Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Mall);
}
void Mail::Hide() {
    PanelBase::Hide();
    m_selected = 0;
}

// What is being read stays chosen, whatever comes or goes.
void Mail::ShowMailPanel() {
    if (!Object().IsActive()) return;
    Helpers::ShowRows(m_items, Mails(), [](MailItem& row, const MailItemData& mail) { row.Init(mail); });
    m_mailNumber->SetText(ToText(Mails().size()));
    m_none->Object().SetActive(Mails().empty());
    m_receives->SetActive(
        std::ranges::any_of(Mails(), [](const MailItemData& mail) { return !mail.m_attachment.empty(); }));
    if (Mails().empty()) {
        m_selected = 0;
        return m_information->SetActive(false);
    }
    Select(MailManager::instance().Find(m_selected) ? m_selected : Mails().front().mailId);
}

void Mail::MailOnClick(SceneObject* row) { Select(row->Get<MailItem>()->MailId()); }

// A new one is shown once the server knows that it is read.
void Mail::Select(int64_t mailId) {
    const MailItemData* mail = MailManager::instance().Find(mailId);
    if (!mail) return;
    const bool isAnother = std::exchange(m_selected, mailId) != mailId;
    for (const Ref<MailItem>& row : m_items) {
        if (row->Object().IsActiveSelf()) row->m_select->SetQuietly(row->MailId() == mailId);
    }
    if (mail->m_isOpen) return MailInformation(*mail);
    m_information->SetActive(false);
    if (isAnother) MailRequests::Read(mailId);
}

void Mail::OpenMail(int64_t mailId) {
    if (!Object().IsActive()) return;
    for (const Ref<MailItem>& row : m_items) {
        if (row->Object().IsActiveSelf() && row->MailId() == mailId) row->OpenMail();
    }
    const MailItemData* mail = mailId == m_selected ? MailManager::instance().Find(mailId) : nullptr;
    if (mail) MailInformation(*mail);
}
void Mail::DeleteMail(int64_t /*mailId*/) { ShowMailPanel(); }

void Mail::MailInformation(const MailItemData& mail) {
    m_information->SetActive(true);
    m_mailTitle->SetText(Literal(mail.title));
    m_from->SetText(Literal(mail.sender));
    m_text->SetText(mail.content);
    const bool hasGoods = !mail.m_attachment.empty();
    m_attachment->SetActive(hasGoods);
    if (hasGoods) Prop::ShowAll(m_goods, mail.m_attachment);
    m_receive->SetActive(hasGoods);
    m_delete->SetActive(!hasGoods);
}

void Mail::ReceiveOnClick() {
    if (m_selected != 0) MailRequests::TakeGoods({m_selected});
}
void Mail::DeleteOnClick() {
    if (m_selected != 0) MailRequests::Delete(m_selected);
}
// The oldest first.
void Mail::ReceivesOnClick() {
    std::vector<int64_t> ids;
    for (const MailItemData& mail : std::views::reverse(Mails())) {
        if (!mail.m_attachment.empty()) ids.push_back(mail.mailId);
    }
    if (!ids.empty()) MailRequests::TakeGoods(ids);
}

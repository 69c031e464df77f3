/*
 * Holds the player's mails in memory and tells the rest of the program when they change. Each
 * change first alters the list, then updates the red dot and raises its event last, so listeners
 * already find the new state.
 */
#include "features/mail/mail_manager.h"

#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "game/session_order.h"

static const Step s_leaveRole{LeaveRole::MailManager, &MailManager::Renew};
// The dot asks for unread mails whenever it is updated; the one of the main screen follows it by
// the second rule.
static const RedDotRule s_mail{XRedDotEnum::Mail, [] { return MailManager::instance().isExistNewMail(); }};
static const RedDotRule s_main{XRedDotEnum::MainMail, {XRedDotEnum::Mail}};

namespace {
void CheckIsExistNewMail() { XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Mail); }
}  // namespace

const MailItemData* MailManager::Find(int64_t mailId) const {
    const auto found = std::ranges::find(m_data, mailId, &MailItemData::mailId);
    // Points into the vector, so it must not be kept beyond the next change of the mails.
    return found == m_data.end() ? nullptr : &*found;
}
bool MailManager::isExistNewMail() const {
    return std::ranges::any_of(m_data, [](const MailItemData& mail) { return !mail.m_isOpen; });
}

void MailManager::Init(std::vector<MailItemData> mails) {
    m_data = std::move(mails);
    // Stable, so mails of the same second stay in the order in which they came.
    std::ranges::stable_sort(m_data, std::greater(), &MailItemData::sendTime);
    CheckIsExistNewMail();
    Raise(UIEventEnum::MailAdd);
}
void MailManager::Add(MailItemData mail) {
    // Put in front without a look at its time: a mail that arrives now is taken for the newest.
    m_data.insert(m_data.begin(), std::move(mail));
    CheckIsExistNewMail();
    Raise(UIEventEnum::MailAdd);
}
void MailManager::SetOpenMail(int64_t mailId) {
    const auto found = std::ranges::find(m_data, mailId, &MailItemData::mailId);
    // An unknown id changes nothing, yet the event is still raised.
    if (found != m_data.end()) found->m_isOpen = true;
    CheckIsExistNewMail();
    Raise(UIEventEnum::MailOpen, mailId);
}
void MailManager::DeleteMail(int64_t mailId) {
    std::erase_if(m_data, [&](const MailItemData& mail) { return mail.mailId == mailId; });
    CheckIsExistNewMail();
    Raise(UIEventEnum::MailDelete, mailId);
}

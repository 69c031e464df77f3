/*
 * Switches the social window between friends and mails. The page is kept in MailManager and the
 * tab in FriendManager, not in the panel, so callers can choose them before it opens. Commands and
 * tab clicks write that state first and then call Select, which reads it back and sets title,
 * toggles and pages.
 */
#include "features/friends/social_window.h"

#include "features/friends/friend_manager.h"
#include "features/mail/mail_manager.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_manager.h"

SCRIPT(SocialPanel, (m_items, m_friends, m_mails, m_title), (TabOnClick, ExitOnClick))
SCRIPT(UISocial, (), ())

void SocialPanel::Show() {
    UIPanelControl::Show();
    Select();
}
void SocialPanel::Hide() {
    UIPanelControl::Hide();
    m_friends->Hide();
    m_mails->Hide();
}

// True only while the window exists, is active and stands on that page; a window put aside does
// not count as read.
bool UISocial::IsReading(Social_Type page) {
    const Ref<UISocial> window = UIManager::instance().GetUI<UISocial>();
    return window && window->IsActive() && MailManager::instance().m_SocialType == page;
}

void SocialPanel::Select() {
    constexpr int32_t kFriends = 80072, kMails = 80019;
    const bool isMail = MailManager::instance().m_SocialType == Social_Type::Mail;
    m_title->SetText(Helpers::Language(isMail ? kMails : kFriends));
    Object().FindBelow("Seal")->GetBelow<Label>()->SetText(isMail ? "信" : "友");
    m_items[0]->SetQuietly(!isMail);
    m_items[1]->SetQuietly(isMail);
    (isMail ? m_friends : m_mails)->Hide();
    (isMail ? m_mails : m_friends)->Show();
}

void SocialPanel::SetCommand(const std::string& command) {
    // Anything but "2" leads to the friends, "Validate" and "Enemy" included. "1" leaves the tab
    // among the friends as it was.
    MailManager::instance().m_SocialType = command == "2" ? Social_Type::Mail : Social_Type::Friend;
    if (command == "Validate") FriendManager::instance().m_FriendOption = Friend_Option_Type::Validate;
    if (command == "Enemy") FriendManager::instance().m_FriendOption = Friend_Option_Type::Enemy;
    Select();
}

void SocialPanel::TabOnClick(SceneObject* tab) {
    MailManager::instance().m_SocialType = tab == &m_items[1]->Object() ? Social_Type::Mail : Social_Type::Friend;
    Select();
}

// Only leaving by this button resets page and tab. Hide does not, so a window that was put aside
// comes back where it stood.
void SocialPanel::ExitOnClick() {
    MailManager::instance().m_SocialType = Social_Type::Friend;
    FriendManager::instance().m_FriendOption = Friend_Option_Type::Friend;
    Close();
}

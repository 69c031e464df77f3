#pragma once
#include "features/friends/social_window.h"
#include "net/pending_requests.h"
#include "ui/fresh_page.h"

class ChoiceList;
class Label;
class Prop;
class Sprite;
struct MailItemData;

class MailItem : public Component {
public:
    void Init(const MailItemData& mail);
    static std::string ExpireTime(int64_t expires);

    void Frame() override;

    Ref<Sprite> m_mailState;
    Ref<SceneObject> m_attachment;
    Ref<Label> m_mailName, m_sender, m_date;

private:
    int64_t m_expires = 0;
    double m_time = 0;  // of the last look at the remaining time
};

// The mails, and the chosen one with what it brings.
class Mail : public Fresh<PanelBase> {
public:
    void Created() override;
    void Show() override;
    void Hide() override;

    void ReceiveOnClick();
    void DeleteOnClick();
    void ReceivesOnClick();

    Ref<ChoiceList> m_list;
    std::vector<Ref<Prop>> m_goods;
    Ref<Label> m_mailNumber, m_mailTitle, m_from, m_text;
    Ref<SceneObject> m_information, m_attachment, m_receive, m_delete, m_receives;

private:
    void Refresh() override;
    void HasChanged(int64_t /*mailId*/) { Later(); }
    void ShowChosen();
    void MailInformation(const MailItemData& mail);

    int64_t m_shown = 0;               // the mail that is read
    PendingRequests<int64_t> m_asked;  // for which the server was told that it is read
};

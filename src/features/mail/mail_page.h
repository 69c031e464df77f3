#pragma once
#include "features/friends/social_window.h"

class Label;
class Prop;
class Sprite;
class Toggle;
struct MailItemData;

class MailItem : public Component {
public:
    void Init(const MailItemData& mail);
    void OpenMail();  // has been read just now
    int64_t MailId() const { return m_id; }
    static std::string ExpireTime(int64_t expires);

    void Frame() override;

    Ref<Sprite> m_mailState;
    Ref<SceneObject> m_attachment;
    Ref<Label> m_mailName, m_sender, m_date;
    Ref<Toggle> m_select;

private:
    int64_t m_id = 0, m_expires = 0;
    double m_time = 0;  // of the last look at the remaining time
};

// The mails, and the chosen one with what it brings.
class Mail : public PanelBase {
public:
    void Created() override;
    void Show() override;
    void Hide() override;

    void MailOnClick(SceneObject* row);
    void ReceiveOnClick();
    void DeleteOnClick();
    void ReceivesOnClick();

    std::vector<Ref<MailItem>> m_items;
    std::vector<Ref<Prop>> m_goods;
    Ref<Label> m_mailNumber, m_none, m_mailTitle, m_from, m_text;
    Ref<SceneObject> m_information, m_attachment, m_receive, m_delete, m_receives;

private:
    void ShowMailPanel();
    void OpenMail(int64_t mailId);
    void DeleteMail(int64_t mailId);
    void Select(int64_t mailId);
    void MailInformation(const MailItemData& mail);

    int64_t m_selected = 0;
};

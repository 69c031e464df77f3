#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

enum class Social_Type : int32_t { None, Friend, Mail };

struct MailItemData {
    int64_t mailId = 0;
    std::string title, content, sender;
    PropList m_attachment;
    int64_t sendTime = 0, expireTime = 0;  // Unix seconds
    bool m_isOpen = false;                 // has been read
};

// The player's mails, newest first. One whose goods were taken is gone.
class MailManager : public SingleInstance<MailManager> {
public:
    const std::vector<MailItemData>& data() const { return m_data; }
    const MailItemData* Find(int64_t mailId) const;  // null when it is gone
    bool isExistNewMail() const;                     // that nobody has read

    // What the server did; each raises the event of its change.
    void Init(std::vector<MailItemData> mails);
    void Add(MailItemData mail);
    void SetOpenMail(int64_t mailId);
    void DeleteMail(int64_t mailId);

    Social_Type m_SocialType = Social_Type::Friend;  // the tab that the social window opens on

private:
    std::vector<MailItemData> m_data;
};

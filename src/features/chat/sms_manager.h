#pragma once
#include <map>

#include "features/chat/sms_data.h"
#include "framework/core/singletons.h"

// What was said on each channel, oldest first.
class SMSManager : public SingleInstance<SMSManager> {
public:
    using Lines = std::vector<std::shared_ptr<const SMSData>>;

    void Add(ChatChannel_Type channel, const std::string& text, SMS_SystemType systemType);
    const Lines& data(ChatChannel_Type channel) const;

    ChatChannel_Type sendChannel = ChatChannel_Type::System, ChatChangeType = ChatChannel_Type::System;
    std::string privateChatName;  // whom the player whispers to

private:
    static constexpr std::size_t kMost = 50;

    std::map<ChatChannel_Type, Lines> m_data;
};

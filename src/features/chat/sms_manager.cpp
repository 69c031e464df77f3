#include "features/chat/sms_manager.h"

#include "game/session_order.h"

static const Step s_leaveRole{LeaveRole::SMSManager, &SMSManager::Renew};

void SMSManager::Add(ChatChannel_Type channel, const std::string& text, SMS_SystemType systemType) {
    Lines& lines = m_data[channel];
    lines.push_back(std::make_shared<SMSData>(SMSData{.channel = channel, .text = text, .systemType = systemType}));
    if (lines.size() > kMost) lines.erase(lines.begin());
}

const SMSManager::Lines& SMSManager::data(ChatChannel_Type channel) const {
    static const Lines none;
    const auto found = m_data.find(channel);
    return found == m_data.end() ? none : found->second;
}

#include "features/chat/sms_manager.h"

#include "config/settings.h"
#include "features/prompts/new_tips.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "ui/ui_manager.h"

static const Step s_leaveRole{LeaveRole::SMSManager, &SMSManager::Renew};
static const RedDotRule s_private{XRedDotEnum::PrivateChat, [] { return SMSManager::instance().IsUnread; }};

void SMSManager::Add(SMSData line) {
    const auto added = std::make_shared<SMSData>(std::move(line));
    const auto append = [&](Lines& lines) {
        lines.push_back(added);
        if (std::ssize(lines) > kMost) lines.erase(lines.begin());
    };
    append(m_data[added->channel]);
    const bool isOwnWhisper = added->self && added->channel == ChatChannel_Type::Private;
    if (!isOwnWhisper && !hiddenInStrip.contains(added->channel)) {
        append(m_newest);
        Raise(ChatBroadcast::Chat_MinChat, added);
    }
    Raise(ChatBroadcast::Chat_Init, added->channel);
}
void SMSManager::Add(ChatChannel_Type channel, const std::string& text, SMS_SystemType systemType) {
    Add({.channel = channel, .text = text, .systemType = systemType});
}
void SMSManager::AddWhisper(SMSData line) {
    const std::string sender = line.name;
    Add(std::move(line));
    IsUnread = true;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::PrivateChat);
    if (ChatChangeType == ChatChannel_Type::Private) return;
    Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_PrivateChat, 1, sender));
}

const SMSManager::Lines& SMSManager::data(ChatChannel_Type channel) const {
    static const Lines none;
    const auto found = m_data.find(channel);
    return found == m_data.end() ? none : found->second;
}

void SMSManager::TalkTo(const std::string& name, const std::string& from) {
    constexpr int32_t kTo = 301402002;
    SMSManager& chat = instance();
    chat.sendChannel = chat.ChatChangeType = ChatChannel_Type::Private;
    chat.privateChatName = Helpers::Language(kTo, name);
    UIManager& panels = UIManager::instance();
    if (const Ref<IUIPanel> panel = from.empty() ? nullptr : panels.GetUI(from)) panels.CloseUI(*panel);
    panels.OpenUI("UIChat");
    Raise(ChatBroadcast::PrivateOnClick);
    if (!from.empty()) panels.PushRelevan("UIChat", from);
}

double SMSManager::Wait(ChatChannel_Type channel) const {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const auto said = saidAt.find(channel);
    if (!settings || said == saidAt.end() || channel == ChatChannel_Type::Camp) return 0;
    const bool isAloud = channel == ChatChannel_Type::World || channel == ChatChannel_Type::Current;
    const int32_t pause = isAloud ? settings->m_world_chatCD : settings->m_team_chatCD;
    return said->second + pause / 1000.0 - Clock::RealTime();
}

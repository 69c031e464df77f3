/*
 * Keeps the chat of the role that is playing: the latest lines of each channel, the newest ones
 * for the strip, and the state that the chat window reads and writes. Typed, system, spoken and
 * whispered lines all end in Add(SMSData), which stores the line and then tells the windows.
 * AddWhisper also marks the whisper unread unless the player is looking at it. Wait and
 * WhatIsMissing tell the window whether he may speak.
 */
#include "features/chat/sms_manager.h"

#include "config/settings.h"
#include "features/camps/camp_manager.h"
#include "features/chat/marquee.h"
#include "features/guild/guild_info.h"
#include "features/prompts/new_tips.h"
#include "features/team/team_manager.h"
#include "features/voice/voice_im_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// Lines, drafts and waiting banners belong to one role, so both stores are renewed when it leaves.
static const Step s_leaveRole{LeaveRole::SMSManager, [] {
                                  SMSManager::Renew();
                                  MarqueeData::Renew();
                              }};
static const RedDotRule s_private{XRedDotEnum::PrivateChat, [] { return SMSManager::instance().IsUnread; }};

void SMSManager::Add(SMSData line) {
    // One object is shared by the channel's list, the strip's list and the event.
    const auto added = std::make_shared<SMSData>(std::move(line));
    const auto append = [&](Lines& lines) {
        lines.push_back(added);
        // Beyond kMost the oldest line goes, in each list by itself.
        if (std::ssize(lines) > kMost) lines.erase(lines.begin());
    };
    append(m_data[added->channel]);
    // The player's own whispers stay out of the strip but do appear in the window.
    const bool isOwnWhisper = added->self && added->channel == ChatChannel_Type::Private;
    if (!isOwnWhisper && !hiddenInStrip.contains(added->channel)) {
        append(m_newest);
        Raise(ChatBroadcast::Chat_MinChat, added);
    }
    // Raised after the line is stored, because Chat::Init reads it from there.
    Raise(ChatBroadcast::Chat_Init, added->channel);
}
void SMSManager::Add(ChatChannel_Type channel, const std::string& text, SMS_SystemType systemType) {
    Add({.channel = channel, .text = text, .systemType = systemType});
}
void SMSManager::AddWhisper(SMSData line) {
    // Copied first, as the line is moved away below and the tip still needs the name.
    const std::string sender = line.name;
    Add(std::move(line));
    const Ref<IUIPanel> window = UIManager::instance().GetUI("UIChat");
    // A window that has stepped aside is not active, so its whispers count as unread.
    if (window && window->IsActive() && ChatChangeType == ChatChannel_Type::Private) return;
    // Set before the update, since the red dot's rule reads this flag.
    IsUnread = true;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::PrivateChat);
    Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_PrivateChat, 1, sender));
}

// The room's number begins with that of its channel.
void SMSManager::AddVoiceMsg(const VoiceMessage& message) {
    // A room "32_7" is on channel 32, Current. A speaker "45_3_1_2_a_b" has level 45, VIP 3, sex
    // 1, career 2 and the name "a_b", put together again because names may contain the separator.
    // A message with a part missing or unreadable is dropped.
    const std::vector<std::string> room = Split(message.room, '_'), speaker = Split(message.speaker, '_');
    if (room.size() < 2 || speaker.size() < 5) return;
    const auto channel = ReadInt(room[0]), level = ReadInt(speaker[0]), vip = ReadInt(speaker[1]),
               sex = ReadInt(speaker[2]), career = ReadInt(speaker[3]);
    const auto id = ReadLong(message.sender);
    if (!channel || !level || !vip || !sex || !career || !id) return;
    std::string name = speaker[4];
    for (std::size_t i = 5; i < speaker.size(); ++i) name += "_" + speaker[i];
    Add({.channel = static_cast<ChatChannel_Type>(*channel),
         .id = *id,
         .name = name,
         .text = message.text,
         .vip = *vip,
         .career = *career,
         .sex = *sex,
         .level = *level,
         .self = *id == Helpers::playerInfo().m_ID,
         .smsType = SMS_Type::voice,
         .duration = message.duration,
         .voicePath = message.path,
         .voiceRequestID = message.requestId});
}

const SMSManager::Lines& SMSManager::data(ChatChannel_Type channel) const {
    // Gives callers a valid reference for a channel without lines, and no entry is made for it.
    static const Lines none;
    const auto found = m_data.find(channel);
    return found == m_data.end() ? none : found->second;
}

void SMSManager::TalkTo(const std::string& name) {
    constexpr int32_t kTo = 301402002;
    SMSManager& chat = instance();
    // Set before the window opens, because Chat::Show reads the channel. The event afterwards
    // turns a window that is already open to the whispers and shows the new name.
    chat.sendChannel = chat.ChatChangeType = ChatChannel_Type::Private;
    chat.privateChatName = Helpers::Language(kTo, name);
    UIManager::instance().OpenInstead("UIChat");
    Raise(ChatBroadcast::PrivateOnClick);
}

double SMSManager::Wait(ChatChannel_Type channel) const {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const auto said = saidAt.find(channel);
    if (!settings || said == saidAt.end() || channel == ChatChannel_Type::Camp) return 0;
    const bool isAloud = channel == ChatChannel_Type::World || channel == ChatChannel_Type::Current ||
                         channel == ChatChannel_Type::Recruit;
    const int32_t pause = isAloud ? settings->m_world_chatCD : settings->m_team_chatCD;
    // Seconds still to wait, zero or less when he may speak. The pause is in milliseconds: said at
    // 100 with a pause of 5000, it gives 2.5 at 102.5.
    return said->second + pause / 1000.0 - Clock::RealTime();
}

// Gives the number of the text to show, or 0; channels other than these three need nothing.
int32_t SMSManager::WhatIsMissing(ChatChannel_Type channel) {
    constexpr int32_t kNoCamp = 760013, kNoGuild = 760014, kNoTeam = 760015;
    if (channel == ChatChannel_Type::Faction && !GuildInfo::instance().HaveGuild()) return kNoGuild;
    if (channel == ChatChannel_Type::Team && !TeamManager::instance().HaveTeam()) return kNoTeam;
    if (channel == ChatChannel_Type::Camp && CampManager::instance().m_campID <= 0) return kNoCamp;
    return 0;
}

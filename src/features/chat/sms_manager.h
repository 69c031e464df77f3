#pragma once
#include <map>
#include <set>

#include "features/chat/chat_links.h"
#include "framework/core/singletons.h"

struct VoiceMessage;

// What was said on each channel, oldest first, and what the chat keeps while its window is closed.
class SMSManager : public SingleInstance<SMSManager> {
public:
    using Lines = std::vector<std::shared_ptr<const SMSData>>;

    void Add(SMSData line);
    void Add(ChatChannel_Type channel, const std::string& text, SMS_SystemType systemType);
    void AddWhisper(SMSData line);  // to the player: one more thing to read
    void AddVoiceMsg(const VoiceMessage& message);
    const Lines& data(ChatChannel_Type channel) const;
    const Lines& Newest() const { return m_newest; }  // of all channels that the main screen shows

    static void TalkTo(const std::string& name);  // opens the chat with a whisper to somebody

    ChatChannel_Type sendChannel = ChatChannel_Type::Current, ChatChangeType = ChatChannel_Type::Current;
    std::string privateChatName;                             // whom the player whispers to
    std::string publicChat, privateChat;                     // not sent yet
    std::optional<ChatLink> publicLink, privateLink;         // waits in the input
    bool IsUnread = false;                                   // a whisper that the player has not seen
    std::set<ChatChannel_Type> hiddenInStrip, silentVoices;  // the latter's spoken messages don't play by themselves
    std::map<ChatChannel_Type, double> saidAt;               // Clock::RealTime; so below
    std::map<std::string, double> heard;                     // what the player said and the others received

    double Wait(ChatChannel_Type channel) const;  // seconds until the player may speak there again
    // A text that says why nobody would hear the player there; 0 when somebody does.
    static int32_t WhatIsMissing(ChatChannel_Type channel);

    static constexpr int32_t kMost = 50;

private:
    std::map<ChatChannel_Type, Lines> m_data;
    Lines m_newest;
};

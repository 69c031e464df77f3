#pragma once
#include <cstdint>
#include <string>

// Masks combine them; a line has exactly one.
enum class ChatChannel_Type : int32_t {
    System = 1,
    World = 2,
    Faction = 4,  // the guild
    Private = 8,
    Team = 16,
    Current = 32,  // those who stand near the speaker
    Camp = 64,
    Recruit = 128
};

enum class SMS_SystemType : int32_t { NONE, SYSTEM, KILL };
enum class SMS_Type : int32_t { none, text, voice };

// One line of chat; its readers never change it.
struct SMSData {
    ChatChannel_Type channel{};
    int64_t id = 0;  // the sender's; 0 for the system and the guild
    std::string name;
    std::string text;
    SMS_SystemType systemType = SMS_SystemType::SYSTEM;
    std::string recver = {};  // of a whisper
    int32_t vip = 0, career = 0, sex = 0, level = 0;
    bool self = false;   // the player wrote it
    int64_t teamId = 0;  // looks for members
    int32_t sublimation = 0;

    // What was said aloud; the text is what the service understood.
    SMS_Type smsType = SMS_Type::text;
    int32_t duration = 0;  // seconds
    std::string voicePath = {};
    uint64_t voiceRequestID = 0;
};

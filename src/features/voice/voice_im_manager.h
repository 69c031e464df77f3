#pragma once
#include "framework/core/singletons.h"

// A spoken message.
struct VoiceMessage {
    std::string room, sender;  // where it was said, and the speaker's id
    std::string speaker;       // "level_vip_sex_career_name"
    std::string text;          // what the service understood
    int32_t duration = 0;      // seconds
    uint64_t requestId = 0;
    std::string path;  // of the sound
};

// Spoken messages travel by a service outside the game, and this platform has none. One that has derives from this,
// hands itself to VoiceIMManager and tells VoiceChatManager what happens. The calls answer 0, or an error.
class VoiceService {
public:
    virtual ~VoiceService() = default;
    virtual int32_t Login(const std::string& user) = 0;
    virtual int32_t Logout() = 0;
    virtual int32_t JoinChatRoom(const std::string& room) = 0;
    virtual int32_t LeaveChatRoom(const std::string& room) = 0;
    // Records from now on, for a room or one listener. Without `isOnlyAudio` it also writes down what it understands.
    virtual int32_t SendAudioMessage(bool isPrivateChat, const std::string& receiver, uint64_t& requestId,
                                     bool isOnlyAudio) = 0;
    virtual int32_t StopAudioMessage(const std::string& speaker) = 0;  // and sends
    virtual int32_t CancleAudioMessage() = 0;
    virtual int32_t StartPlayAudioMessage(const std::string& path) = 0;
    virtual void DownloadAudioFile(uint64_t requestId, const std::string& path) = 0;
};

// The way to that service. Without one every call answers kNoService.
class VoiceIMManager : public SingleInstance<VoiceIMManager> {
public:
    static constexpr int32_t kNoService = 10000;
    void Init(std::shared_ptr<VoiceService> service) { m_service = std::move(service); }

    int32_t Login(const std::string& user);
    int32_t Logout();
    int32_t JoinChatRoom(const std::string& room);
    int32_t LeaveChatRoom(const std::string& room);
    int32_t SendAudioMessage(bool isPrivateChat, const std::string& receiver, uint64_t& requestId, bool isOnlyAudio);
    int32_t StopAudioMessage(const std::string& speaker);
    int32_t CancleAudioMessage();
    int32_t StartPlayAudioMessage(const std::string& path);
    void DownloadAudioFile(uint64_t requestId, const std::string& path);

private:
    template <class... P, class... A>
    int32_t Call(const char* name, int32_t (VoiceService::*call)(P...), A&&... arguments);

    std::shared_ptr<VoiceService> m_service;
};

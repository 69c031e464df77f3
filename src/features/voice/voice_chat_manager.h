#pragma once
#include <map>

#include "features/voice/voice_im_manager.h"

enum class ChatChannel_Type : int32_t;

// What players say aloud: the player's own messages from the press on a button until he lets it go, those that arrive,
// and the rooms in which they are heard. Meanwhile the game is silent.
class VoiceChatManager : public SingleInstance<VoiceChatManager> {
public:
    VoiceChatManager();

    // The service's answer; none where the player may not speak now, which he is told.
    std::optional<int32_t> StartRecording(ChatChannel_Type channel);
    void StopRecording();  // and sends it
    void CancelRecording();
    bool IsSendVoiceAudio() const { return m_isRecording; }
    void Play(const std::string& path);

    void LoginVoiceChatServer();
    static std::string RoomOf(ChatChannel_Type channel);  // empty where nobody would hear the player

    // What the service tells.
    void OnLogin(int32_t code);
    void OnRecvMessage(VoiceMessage message);
    void OnDownload(uint64_t requestId, int32_t code, const std::string& path);
    void OnSendAudioMessageStatus(int32_t code, VoiceMessage message);
    void OnPlayCompletion(int32_t) { SetMusicSound(false); }

private:
    void Refresh(ChatChannel_Type channel);
    void MapChanged();
    void VoiceChatLogout();
    void SetMusicSound(bool isSilent) const;

    bool m_isEnterRoom = false, m_isRecording = false;
    ChatChannel_Type m_channel{};  // of the last recording
    std::map<ChatChannel_Type, std::string> m_joined;
};

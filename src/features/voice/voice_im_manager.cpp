/*
 * Passes each request on to the VoiceService that was handed over by Init. All but the download go
 * through Call, which covers a missing service and logs errors, so callers only have to look at
 * the code.
 */
#include "features/voice/voice_im_manager.h"

#include "framework/core/debug_helper.h"

// The parameters of the method and the given arguments are deduced apart, as their types may
// differ, such as a reference and a plain value.
template <class... P, class... A>
int32_t VoiceIMManager::Call(const char* name, int32_t (VoiceService::*call)(P...), A&&... arguments) {
    // A missing service is an expected state and is not logged as an error.
    if (!m_service) return kNoService;
    const int32_t code = ((*m_service).*call)(std::forward<A>(arguments)...);
    if (code != 0) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("VoiceIM {0} Fail,The ErrorCode is:{1}", name, code));
    }
    return code;
}

int32_t VoiceIMManager::Login(const std::string& user) { return Call("Login", &VoiceService::Login, user); }
int32_t VoiceIMManager::Logout() { return Call("Logout", &VoiceService::Logout); }
int32_t VoiceIMManager::JoinChatRoom(const std::string& room) {
    return Call("JoinChatRoom", &VoiceService::JoinChatRoom, room);
}
int32_t VoiceIMManager::LeaveChatRoom(const std::string& room) {
    return Call("LeaveChatRoom", &VoiceService::LeaveChatRoom, room);
}
int32_t VoiceIMManager::SendAudioMessage(bool isPrivateChat, const std::string& receiver, uint64_t& requestId,
                                         bool isOnlyAudio) {
    // The service writes the id through the reference; without a service it keeps the caller's
    // value.
    return Call("SendAudioMessage", &VoiceService::SendAudioMessage, isPrivateChat, receiver, requestId, isOnlyAudio);
}
int32_t VoiceIMManager::StopAudioMessage(const std::string& speaker) {
    return Call("StopAudioMessage", &VoiceService::StopAudioMessage, speaker);
}
int32_t VoiceIMManager::CancleAudioMessage() { return Call("CancleAudioMessage", &VoiceService::CancleAudioMessage); }
int32_t VoiceIMManager::StartPlayAudioMessage(const std::string& path) {
    return Call("StartPlayAudioMessage", &VoiceService::StartPlayAudioMessage, path);
}
void VoiceIMManager::DownloadAudioFile(uint64_t requestId, const std::string& path) {
    // There is no answer to pass on, so without a service the request is simply dropped.
    if (m_service) m_service->DownloadAudioFile(requestId, path);
}

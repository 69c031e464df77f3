#pragma once
#include <cstdint>
#include <string>

enum class ChatChannel_Type : int32_t;

namespace ChatRequests {
void Say(ChatChannel_Type channel, const std::string& text, int64_t itemId, int64_t teamId = 0);
void Whisper(const std::string& name, const std::string& text, int64_t itemId);
void LookAtItem(int32_t channel, int64_t itemId);  // that somebody has shown
void ConsumeHorn();                                // for what the player has said aloud to the world
}  // namespace ChatRequests

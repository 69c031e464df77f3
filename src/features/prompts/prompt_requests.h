/*
 * Declares how a guild invitation is accepted or declined by guild id.
 */
#pragma once
#include <cstdint>

namespace PromptRequests {
void AnswerInvitation(int64_t guildId, bool joins);
}

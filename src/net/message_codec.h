#pragma once
#include <string>
#include <string_view>

#include "net/game_code.h"

namespace google::protobuf {
class Message;
}

// The body of a frame. The servers want every required field written, unset ones as 0 or empty, and optional fields
// only where they differ from their default.
std::string EncodeMessage(const google::protobuf::Message& message);

// Replaces the message's content. Missing required fields keep their default, unknown fields are kept and written
// again. False when the body is broken; the message then holds what was read so far.
bool DecodeMessage(google::protobuf::Message& message, std::string_view body);

// One line for the log, "c2gs_use_item : index: 3 type: 0 num: 1", with passwords, keys and device ids masked.
std::string MessageText(const google::protobuf::Message& message);

// The id that frames with messages of this class bear; throws where there is none.
GameCode CodeOf(const google::protobuf::Message& message);

#pragma once
#include <string>

// Short notices float over the screen and need no answer. Any code raises them:
//     UIEM::instance().OnEvent(UIEventEnum::NewMessage, Helpers::Language(10117));

// The lane of a line (NewMessageWithType): refusals and results in the middle, gains at the left.
enum class mMessageType : int32_t { None, Left };

// A notice in the middle of the screen (NewPopup).
struct Popup {
    std::string content;
    int32_t bg = 0;
};

#pragma once
#include <cstdint>
#include <string>

// The id of every kind of message, one number space for both servers. Most are named after their message class; frames
// with the id of cmd_gs2c_tower_get_gift carry a gs2c_tower_promote.
enum class GameCode : int32_t {
#define GAME_CODE(name, id) name = id,
#include "net/game_codes.inc"
#undef GAME_CODE
};

// The name for logs; an id that no message has prints as its number.
std::string ToText(GameCode code);

#pragma once
#include <cstdint>
#include <string>

// The id of every kind of message, one number space for both servers.
enum class GameCode : int32_t {
#define GAME_CODE(name, id) name = id,
#include "net/game_codes.inc"
#undef GAME_CODE
};

// The name for logs; an id that no message has prints as its number.
std::string ToText(GameCode code);

/*
 * Expands the code list into switch cases, so a duplicate id would not compile.
 */
#include "net/game_code.h"

std::string ToText(GameCode code) {
    switch (code) {
#define GAME_CODE(name, id) \
    case GameCode::name:    \
        return #name;
#include "net/game_codes.inc"
#undef GAME_CODE
    }
    return std::to_string(static_cast<int32_t>(code));
}

#pragma once
#include <cstdint>

class PracticeLink;

// What a player says in the chat to have something happen on the practice server, "充值 300", in place of being heard:
//     const PracticeWord kRecharge{"充值", &Recharge};
struct PracticeWord {
    using Obey = void (*)(PracticeLink&, int32_t number);
    PracticeWord(const char* word, Obey obey);
};

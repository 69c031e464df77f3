#pragma once
#include <cstdint>

#include "framework/helpers/code.h"

class PracticeLink;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
}

// A kind of money on the practice server. A feature enters its own points beside its answers:
//     const PracticeMoney kPoints{Currency_Type::WheelPoints, 0, 5200, [](PracticeLink& link, int64_t owned) { … }};
struct PracticeMoney {
    using Tell = void (*)(PracticeLink&, int64_t owned);
    PracticeMoney(Code kind, int64_t ofNew, int64_t ofRich, Tell tell);  // what a role begins with

    int32_t kind;
    int64_t ofNew, ofRich;
    Tell tell;
};

int64_t& MoneyOf(PracticeRole& role, Code kind);  // throws for a kind that nobody has entered
// The client is told.
void GiveCoins(PracticeLink& link, int64_t amount, Code kind);
void GiveCoins(PracticeLink& link, int64_t amount);       // bound ones
bool Pay(PracticeLink& link, Code kind, int64_t amount);  // false when there isn't so much, or no such money
void TellMoney(PracticeLink& link, Code kind);
void ListMoney(PracticeRole& role, ProtoNetWorkMessage::gs2c_player_property& property);

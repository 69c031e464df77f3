#pragma once
#include <vector>

#include "config/attributes.h"

class PracticeLink;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class item_info;
}

// What the practice server's things are worth to their wearer.
AttributeValues WornAttributes(PracticeRole& role);
// What a feature's own things add:
//     const PracticeWorth kTreasures{[](PracticeRole& role) { return AttributeValues(…); }};
struct PracticeWorth {
    explicit PracticeWorth(AttributeValues (*of)(PracticeRole& role));
};

ProtoNetWorkMessage::item_info NewPracticeItem(PracticeLink& link, int32_t itemId, int32_t count = 1, int32_t bind = 0);
void Strengthen(ProtoNetWorkMessage::item_info& piece, int32_t level);  // with what that adds
// Its random values anew; the lines that are locked stay, counted from 1.
void RollValues(ProtoNetWorkMessage::item_info& piece, const std::vector<int32_t>& locked, int32_t dice);

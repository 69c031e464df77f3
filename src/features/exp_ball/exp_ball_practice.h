#pragma once
#include <cstdint>

class PracticeLink;
struct ItemDef;
namespace ProtoNetWorkMessage {
class item_info;
}

void FillExpBall(PracticeLink& link, int32_t experience);  // the first in the bag that has room
// One that was just used up; the others of its stack begin anew.
void UseExpBall(PracticeLink& link, const ItemDef& def, bool isWithVip, ProtoNetWorkMessage::item_info* others);

#pragma once
#include <cstdint>
#include <string>

#include "config/attributes.h"
#include "config/codes.h"

class PracticeLink;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
class item_info;
}  // namespace ProtoNetWorkMessage

void ListWorn(PracticeLink& link, ProtoNetWorkMessage::gs2c_player_property& property);  // and cells and money
AttributeValues WornAttributes(PracticeRole& role);
ProtoNetWorkMessage::item_info NewPracticeItem(PracticeLink& link, int32_t itemId);

// For other features' answers; the client is told.
void GiveItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind);
void GiveRewards(PracticeLink& link, const std::string& cell);  // as tables write them: "id,amount,bound,sex;…"
void GiveCoins(PracticeLink& link, int32_t amount, PriceType kind = PriceType::BindCoin);
bool Pay(PracticeLink& link, PriceType kind, int32_t amount);  // false when there isn't so much
int32_t CountItems(PracticeRole& role, int32_t itemId);
void TakeItems(PracticeLink& link, int32_t itemId, int32_t count);
int32_t FreeCells(PracticeRole& role);  // of the bag

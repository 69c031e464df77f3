#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "config/attributes.h"
#include "config/codes.h"

class PracticeLink;
enum class Currency_Type : int32_t;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
class item_info;
}  // namespace ProtoNetWorkMessage

void ListWorn(PracticeLink& link, ProtoNetWorkMessage::gs2c_player_property& property);  // and cells and money
AttributeValues WornAttributes(PracticeRole& role);
// What a feature's own things add to their wearer:
//     const PracticeWorth kTreasures{[](PracticeRole& role) { return AttributeValues(…); }};
struct PracticeWorth {
    explicit PracticeWorth(AttributeValues (*of)(PracticeRole& role));
};
ProtoNetWorkMessage::item_info NewPracticeItem(PracticeLink& link, int32_t itemId);

// For other features' answers; the client is told.
void GiveItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind);
void GiveRewards(PracticeLink& link, const std::string& cell);  // as tables write them: "id,amount,bound,sex;…"
void GiveCoins(PracticeLink& link, int32_t amount, PriceType kind = PriceType::BindCoin);
bool Pay(PracticeLink& link, PriceType kind, int32_t amount);  // false when there isn't so much
int32_t CountItems(PracticeRole& role, int32_t itemId);
void TakeItems(PracticeLink& link, int32_t itemId, int32_t count);
int32_t FreeCells(PracticeRole& role);                             // of the bag
bool PayItems(PracticeLink& link, int32_t itemId, int32_t count);  // false, with nothing taken, when there are fewer

// What the role owns of this id, worn or carried, to be changed in place; the answer tells the client how. Null for
// none.
ProtoNetWorkMessage::item_info* FindPiece(PracticeRole& role, int64_t id);
void RemovePiece(PracticeLink& link, int64_t id);                                 // out of the bag; the client is told
std::map<int32_t, ProtoNetWorkMessage::item_info>& BagSlots(PracticeRole& role);  // likewise
int32_t FreeSlotOf(PracticeRole& role);
// Its random values anew; the lines that are locked stay, counted from 1.
void RollValues(ProtoNetWorkMessage::item_info& piece, const std::vector<int32_t>& locked, int32_t dice);
void Strengthen(ProtoNetWorkMessage::item_info& piece, int32_t level);  // with what that adds

// A piece as it is, for stores of other features.
std::optional<ProtoNetWorkMessage::item_info> TakeFromBag(PracticeLink& link, int32_t slot);
bool PutIntoBag(PracticeLink& link, ProtoNetWorkMessage::item_info item);  // false when it is full

// The first of the bag that fits; null for none.
ProtoNetWorkMessage::item_info* FindItem(PracticeRole& role, bool (*fits)(const ProtoNetWorkMessage::item_info&));

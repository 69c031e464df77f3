#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "config/cells.h"
#include "config/codes.h"
#include "items/values_practice.h"
#include "player/money_practice.h"

class PracticeLink;
struct ItemDef;
class StepCost;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
class item_info;
}  // namespace ProtoNetWorkMessage

// What other features need of the practice server's bag. The client is told of every change.
void GiveItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind);
// As tables write them: "id,amount,bound,sex;…"; also pairs.
void GiveRewards(PracticeLink& link, const std::string& cell, int32_t times = 1);
// What a step of some feature takes, things and money; false, with nothing taken, when anything lacks.
bool Pay(PracticeLink& link, const StepCost& cost);

enum class Binding : int8_t { Any, Bound, Free };
int32_t CountItems(PracticeRole& role, int32_t itemId, Binding binding = Binding::Any);
// Bound ones first; true when there were some among them.
bool TakeItems(PracticeLink& link, int32_t itemId, int32_t count, Binding binding = Binding::Any);
// False, with nothing taken, when there are fewer.
bool PayItems(PracticeLink& link, int32_t itemId, int32_t count, Binding binding = Binding::Any);
int32_t FreeCells(PracticeRole& role);
// Money needs none, nor does what fits on a stack.
bool NeedsCell(PracticeRole& role, int32_t itemId, int32_t count, int32_t bind);
bool HasRoomFor(PracticeRole& role, int32_t itemId, int32_t count, int32_t bind);
bool HasRoom(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind);  // else the player is told

// What the rich role has of a feature's things, whatever else its bag holds:
//     const PracticeGoods kKeys{{kKey, 99}};
struct PracticeGoods {
    PracticeGoods(std::initializer_list<ItemStack> stacks);
};

// What comes of using up a thing, beside the feature that knows it:
//     const PracticeUse kBalls{[](const ItemDef& def) { return … }, [](PracticeLink& link, const PracticeUse::Used&
//     used) { … }};
struct PracticeUse {
    struct Used {
        const ItemDef& def;
        int32_t count, type;  // as the request has it
    };
    using Fits = bool (*)(const ItemDef&);
    using Act = void (*)(PracticeLink&, const Used&);
    PracticeUse(Fits fits, Act act,
                bool (*asksFirst)(PracticeLink&, const Used&) = nullptr);  // true: nothing is used yet

    Fits fits;
    Act act;
    bool (*asksFirst)(PracticeLink&, const Used&);
};

// What the role owns of this id, worn or carried, to be changed in place; the answer tells the client how. Null for
// none.
ProtoNetWorkMessage::item_info* FindPiece(PracticeRole& role, int64_t id);
void RemovePiece(PracticeLink& link, int64_t id);                                 // out of the bag; the client is told
std::map<int32_t, ProtoNetWorkMessage::item_info>& BagSlots(PracticeRole& role);  // likewise
int32_t FreeSlotOf(PracticeRole& role);
// The first of the bag that fits; null for none.
ProtoNetWorkMessage::item_info* FindItem(PracticeRole& role, bool (*fits)(const ProtoNetWorkMessage::item_info&));

// A piece as it is, for stores of other features.
std::optional<ProtoNetWorkMessage::item_info> TakeFromBag(PracticeLink& link, int32_t slot);
bool PutIntoBag(PracticeLink& link, ProtoNetWorkMessage::item_info item);  // onto a stack, too; false when it is full

void ListWorn(PracticeLink& link, ProtoNetWorkMessage::gs2c_player_property& property);  // and cells and money

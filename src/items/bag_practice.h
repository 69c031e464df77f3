#pragma once
#include <array>
#include <cstdint>
#include <map>

class PracticeLink;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class item_info;
}

// The role's containers on the practice server, for the answers about them. Other features find what they need in
// items_practice.h.
struct PracticeBag {
    using Items = std::map<int32_t, ProtoNetWorkMessage::item_info>;
    enum Container : int32_t { kBag = 1, kWarehouse = 2, kFromWarehouse = 6 };
    static constexpr int32_t kMostCells = 100, kFewestCells = 50, kWarehouseCells = 40;

    Items items, worn, stored;  // by slot and by part
    int32_t cells = kFewestCells;
    std::array<int32_t, 2> quick{};
    bool isNew = true;
};
PracticeBag& BagOf(PracticeRole& role);
void MakeRich(PracticeLink& link);  // the best that he can wear, a full bag, and some of the rest in the warehouse

int32_t ItemIdIn(const PracticeBag& bag, int32_t slot);  // 0 for none
int32_t FreeSlot(const PracticeBag::Items& items);
bool TakeFromSlot(PracticeLink& link, int32_t slot, int32_t count);  // false when there aren't so many

void TellAdded(PracticeLink& link, const ProtoNetWorkMessage::item_info& item, int32_t container);
void TellGone(PracticeLink& link, int32_t slot, int32_t container);
void TellAll(PracticeLink& link, int32_t container);

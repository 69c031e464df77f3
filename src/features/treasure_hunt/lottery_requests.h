#pragma once
class Item;

namespace LotteryRequests {
void TakeOut(const Item& item);  // of the store, into the bag
}

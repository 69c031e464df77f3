#pragma once
#include "features/mall/mall_data.h"
#include "framework/core/singletons.h"
#include "game/red_dots.h"

// What the travelling merchant offers this player until he changes his goods; each thing once.
class DiscountManager : public SingleInstance<DiscountManager> {
public:
    static bool IsOpen();
    static int32_t EndTime();  // Unix seconds
    static int32_t money();    // for other goods at once

    MallList m_list;   // numbered from 1
    int32_t time = 0;  // Unix seconds: when the goods change by themselves
    bool isSeen = false;
};

namespace DiscountRequests {
void List();       // its answer opens the window
void ListAgain();  // for the open one
bool Refresh();    // whether it was asked: not while the last answer is still to come
bool Buy(int32_t index);
}  // namespace DiscountRequests

#pragma once
#include "config/shop_tables.h"

// The VIP levels, from 0 on.
class VipPayManager {
public:
    static int32_t GetMaxVipLv() { return static_cast<int32_t>(VipDefManager::instance().data().size()) - 1; }
};

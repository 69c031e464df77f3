#pragma once
#include <string>

#include "config/codes.h"

namespace PriceCheck {
void Report(PriceType type, const std::string& name, int32_t number, int32_t price);  // what was bought, for statistics
}  // namespace PriceCheck

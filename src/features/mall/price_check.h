#pragma once
#include "config/codes.h"

// What the player can pay. The server decides. Bound coins count where plain ones are asked for.
namespace PriceCheck {
int64_t Held(PriceType type);
bool CanPay(PriceType type, int64_t price);  // else tells the player what is missing
void Report(PriceType type, const std::string& name, int32_t number, int32_t price);  // what was bought, for statistics
const char* Icon(PriceType type);
}  // namespace PriceCheck

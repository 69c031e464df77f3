/*
 * Declares the request that changes whom the player attacks.
 */
#pragma once
#include "units/unit_records.h"

namespace MainScreenRequests {
void ChangePkState(PK_Model mode);
}

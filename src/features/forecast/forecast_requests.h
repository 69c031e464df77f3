/*
 * Asks the server for the award of one forecast, by id.
 */
#pragma once
#include <cstdint>

namespace ForecastRequests {
void Take(int32_t id);
}

#pragma once
#include <cstdint>

// The server's clock in milliseconds since 1970 UTC, the device's before the server has told. Any thread may read it.
namespace ServerClock {
int64_t Milliseconds();
int64_t Delayed();  // 300 ms behind it: the stamps of movement and skills
void Set(int64_t milliseconds);
}  // namespace ServerClock

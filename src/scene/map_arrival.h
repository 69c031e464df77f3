#pragma once

// What a map does when the player has arrived: by its kind.
namespace MapArrival {
inline constexpr float kSettles = 2.5f;  // seconds between the two

void Enter();  // the server has confirmed the change; the loading screen still covers all
void Close();  // it goes, and play begins
}  // namespace MapArrival

#pragma once
#include <cstdint>

// The clocks behind the frame loop. Tests set them; nothing reads the machine's time elsewhere.
namespace Clock {
double Time();  // game time since start, scaled, constant within a frame or fixed step
float Delta();  // of this frame; 0.02 in a fixed step
bool InFixedStep();
int64_t FixedStepCount();
float UnscaledDelta();
double RealTime();  // seconds since start; goes on in the background
int64_t FrameCount();
float Scale();
void SetScale(float scale);

inline constexpr float kFixedStep = 0.02f;

// The wall clock: microseconds since 1970 UTC, and the zone's offset in seconds east of UTC at such a moment.
int64_t NowMicroseconds();
int32_t ZoneOffset(int64_t unixSeconds);

// Called by the loop only.
void BeginFrame(float seconds);
void BeginFixedStep();
void EndFixedSteps();
void EndRun();  // the next one begins with whole steps

// For tests: a fixed wall clock that the loop's steps advance, and a fixed zone.
void SetNow(int64_t microseconds);
void SetZoneOffset(int32_t seconds);
void UseMachineTime();
}  // namespace Clock

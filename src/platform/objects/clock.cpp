/*
 * Keeps game time, fixed-step time and real time in one shared state that the frame loop moves on.
 * BeginFrame adds a capped, scaled frame; BeginFixedStep adds a step and makes Time and Delta
 * answer with the fixed values until EndFixedSteps. After SetNow, the wall clock and RealTime
 * advance with BeginFrame instead of the machine, until UseMachineTime.
 */
#include "platform/objects/clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <optional>

namespace {
constexpr float kLongestFrame = 1.0f / 3.0f;  // after a longer one game time lags behind

struct {
    double time = 0, fixedTime = 0, realTime = 0;
    float delta = 0, unscaledDelta = 0, scale = 1;
    int64_t frames = 0, fixedSteps = 0;
    bool inFixedStep = false;
    std::optional<int64_t> now;
    std::optional<int32_t> zone;
} g;

double SteadySeconds() {
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}
}  // namespace

namespace Clock {
double Time() { return g.inFixedStep ? g.fixedTime : g.time; }
float Delta() { return g.inFixedStep ? kFixedStep : g.delta; }
float UnscaledDelta() { return g.unscaledDelta; }
double RealTime() { return g.now ? g.realTime : SteadySeconds(); }
int64_t FrameCount() { return g.frames; }
bool InFixedStep() { return g.inFixedStep; }
int64_t FixedStepCount() { return g.fixedSteps; }
float Scale() { return g.scale; }
void SetScale(float scale) { g.scale = std::max(scale, 0.0f); }

int64_t NowMicroseconds() {
    if (g.now) return *g.now;
    using namespace std::chrono;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

int32_t ZoneOffset(int64_t unixSeconds) {
    if (g.zone) return *g.zone;
    const std::time_t moment = unixSeconds;
    std::tm local{};
    localtime_r(&moment, &local);
    return static_cast<int32_t>(local.tm_gmtoff);
}

void SetNow(int64_t microseconds) {
    // Only the first call takes over the running real time, so RealTime goes on without a jump;
    // later calls move just the wall clock.
    if (!g.now) g.realTime = SteadySeconds();
    g.now = microseconds;
}
void SetZoneOffset(int32_t seconds) { g.zone = seconds; }
void UseMachineTime() {
    g.now.reset();
    g.zone.reset();
}

void BeginFrame(float seconds) {
    ++g.frames;
    g.unscaledDelta = std::max(seconds, 0.0f);
    // The cap comes before the scale: a 0.5 s frame at scale 2 gives about 0.667 s, not 1 s.
    g.delta = std::min(g.unscaledDelta, kLongestFrame) * g.scale;
    g.time += g.delta;
    if (g.now) {
        *g.now += static_cast<int64_t>(static_cast<double>(g.unscaledDelta) * 1e6 + 0.5);
        g.realTime += g.unscaledDelta;
    }
}

void BeginFixedStep() {
    g.inFixedStep = true;
    ++g.fixedSteps;
    // Adds a double, since the float kFixedStep would bring its rounding error into the sum at
    // each step.
    g.fixedTime += 0.02;
}
void EndFixedSteps() { g.inFixedStep = false; }
void EndRun() { g.fixedTime = g.time; }
}  // namespace Clock

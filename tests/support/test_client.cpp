#include "support/test_client.h"

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"

namespace {
constexpr float kFrame = 1.0f / 30.0f;
constexpr int64_t kStart = 1'700'000'000'000'000;  // a Tuesday evening
}  // namespace

TestClient::TestClient() {
    Clock::SetNow(kStart);
    Clock::SetZoneOffset(8 * 3600);
}

TestClient::~TestClient() {
    Loop::Get().Close();
    Clock::UseMachineTime();
}

void TestClient::Advance(float seconds) {
    for (float left = seconds; left > 1e-4f; left -= kFrame) Loop::Get().Step(std::min(left, kFrame));
}

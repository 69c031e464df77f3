#include "support/test_client.h"

#include <stdlib.h>

#include <filesystem>

#include "framework/time/server_clock.h"
#include "platform/device/files.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"

namespace {
constexpr float kFrame = 1.0f / 30.0f;
constexpr int64_t kStart = 1'700'000'000'000'000;  // a Tuesday evening
}  // namespace

TestClient::TestClient() {
    std::string folder = std::filesystem::temp_directory_path() / "client_test_XXXXXX";
    if (mkdtemp(folder.data())) Files::SetPersistentFolder(folder);
    Clock::SetNow(kStart);
    Clock::SetZoneOffset(8 * 3600);
    ServerClock::Set(kStart / 1000);
}

TestClient::~TestClient() {
    Loop::Get().Close();
    Clock::UseMachineTime();
    std::error_code error;
    std::filesystem::remove_all(Files::PersistentFolder(), error);
    Files::SetPersistentFolder({});
}

void TestClient::Advance(float seconds) {
    for (float left = seconds; left > 1e-4f; left -= kFrame) Loop::Get().Step(std::min(left, kFrame));
}

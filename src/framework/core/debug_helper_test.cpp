#include "framework/core/debug_helper.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "framework/core/debug_save_file.h"
#include "platform/device/files.h"
#include "platform/objects/clock.h"
#include "support/test_client.h"

namespace fs = std::filesystem;

namespace {
class Logging : public testing::Test {
protected:
    Logging() {
        fs::remove_all(folder);
        Clock::SetNow(1'700'000'000'000'000);
        Clock::SetZoneOffset(0);
        DebugHelper::SetError(true);
        DebugHelper::SetLogFilePath(DebugLevel::Debug, folder);
        testing::internal::CaptureStderr();
    }
    ~Logging() override {
        testing::internal::GetCapturedStderr();
        DebugHelper::SetError(false);
        DebugHelper::SetShowInWindow(false);
        DebugHelper::SetLogFilePath(DebugLevel::Debug, "");
        SetLogSink(nullptr);
        Clock::UseMachineTime();
        fs::remove_all(folder);
    }
    static void Log(std::string_view text) { DebugHelper::LogError(DebugTypeEnum::UILog, text); }
    std::string Text(const std::string& name) const { return Files::Read(folder + "/logs/" + name).value_or("none"); }

    const std::string folder = fs::temp_directory_path() / ("client_log_test" + ToText(getpid()));
    const std::string first = "20231114221320.txt", later = "20231114221321.txt";
};
}  // namespace

TEST_F(Logging, LinesGoToTheFileThatIsNoted) {
    Log("one");
    Clock::SetNow(1'700'000'001'000'000);
    Log("two");
    PlatformLog(LogKind::Error, "three");
    EXPECT_EQ(Text("lastfile.txt"), folder + "/logs/" + first);
    EXPECT_EQ(Text(first),
              "2023-11-14 22:13:20:UILog log:  one\n2023-11-14 22:13:21:UILog log:  two\n"
              "2023-11-14 22:13:21:RunningLog log:  three\n");
}

TEST_F(Logging, AFullFileIsFollowedByANewOne) {
    Log("one");
    fs::resize_file(folder + "/logs/" + first, 10'485'760);
    Clock::SetNow(1'700'000'001'000'000);
    Log("fits");
    Log("new");
    EXPECT_EQ(Text(later), "2023-11-14 22:13:21:UILog log:  new\n");
}

TEST_F(Logging, AFileElsewhereIsNeverTouched) {
    const std::string secret = folder + "/save.dat";
    for (const std::string& named : {secret, folder + "/logs/../save.dat", folder + "/logs/lastfile.txt"}) {
        fs::create_directories(folder + "/logs");
        Files::Write(secret, "kept");
        Files::Write(folder + "/logs/lastfile.txt", named);
        Log("line");
        EXPECT_EQ(Files::Read(secret), "kept");
        EXPECT_EQ(Text("lastfile.txt"), folder + "/logs/" + first);
    }
}

TEST_F(Logging, AnUnusableFolderStopsNobody) {
    Files::Write(folder, "a file in the folder's place");
    EXPECT_NO_THROW(Log("line"));
}

TEST_F(Logging, TheWindowKeepsTheLast120OfAChannel) {
    DebugHelper::SetShowInWindow(true);
    DebugHelper::LogError(DebugTypeEnum::End, "other");
    for (int32_t i = 0; i <= 120; ++i) Log(ToText(i));
    EXPECT_EQ(DebugHelper::Kept(DebugTypeEnum::UILog).size(), 120u);
    EXPECT_EQ(DebugHelper::Kept(DebugTypeEnum::UILog).front().text, "1");
    EXPECT_EQ(DebugHelper::Kept(DebugTypeEnum::End).size(), 1u);
}

TEST(RunLog, GoesOnInANewFileAfterTheLongLine) {
    TestClient client;
    auto* log = DebugSaveFileManager::instance();
    log->AddLog(std::string(5120, 'x'));
    log->AddLog("next");
    log->Object().DestroyNow();
    std::vector<std::string> names;
    for (const auto& entry : fs::recursive_directory_iterator(Files::PersistentFolder() + "/logs")) {
        if (entry.is_regular_file()) {
            names.push_back(entry.path().filename().string() + " " + ToText(entry.file_size()));
        }
    }
    std::sort(names.begin(), names.end());
    EXPECT_EQ(names, (std::vector<std::string>{"Debug_log0.txt 5121", "Debug_log1.txt 5"}));
}

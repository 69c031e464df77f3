/*
 * Runs preferences, device id and web addresses against real files in the folders a TestClient
 * provides. Most preference tests set values, flush, and call ForgetUnwritten, after which reads
 * must show what the file holds and not what memory held. HeardLog collects the log lines where a
 * test checks them.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "platform/device/files.h"
#include "platform/device/host.h"
#include "platform/device/preferences.h"
#include "platform/objects/loop.h"
#include "support/heard_log.h"
#include "support/test_client.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
std::string SettingsFile() { return Files::PersistentFolder() + "/settings/preferences.json"; }
}  // namespace

TEST(Preferences, KeepTextsAndNumbersForTheNextRun) {
    TestClient client;
    // Letters beyond ASCII, quotes and a line break must all survive the file format.
    Preferences::Set("account", std::string("青岚 \"1\"\n"));
    Preferences::Set("volume", 7);
    ASSERT_TRUE(Preferences::Flush());
    EXPECT_EQ(fs::status(SettingsFile()).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    Preferences::Set("volume", 8);  // not flushed
    TestClient::ForgetUnwritten();
    EXPECT_EQ(Preferences::GetText("account"), "青岚 \"1\"\n");
    EXPECT_EQ(Preferences::GetInt("volume"), 7);
    // A text asked for as a number gives the fallback.
    EXPECT_EQ(Preferences::GetInt("account", -1), -1);
    Preferences::DeleteAll();
    // There is no Flush after DeleteAll, so closing the loop has to write the change.
    Loop::Get().Close();
    TestClient::ForgetUnwritten();
    EXPECT_FALSE(Preferences::Has("volume")) << "what changed is written at the end of a run";
}

TEST(Preferences, DamagedFileCostsOneLine) {
    TestClient client;
    fs::create_directories(fs::path(SettingsFile()).parent_path());
    // The closing brace is missing, so the file doesn't parse.
    Files::Write(SettingsFile(), "{\"volume\": 7");
    const HeardLog log;
    EXPECT_EQ(Preferences::GetInt("volume", 3), 3);
    EXPECT_THAT(HeardLog::Lines(), ElementsAre(HasSubstr("preferences.json can't be read")));
    Preferences::Set("volume", 4);
    EXPECT_TRUE(Preferences::Flush());
    TestClient::ForgetUnwritten();
    EXPECT_EQ(Preferences::GetInt("volume"), 4);
    // The unreadable bytes are kept beside the new file instead of being overwritten.
    EXPECT_EQ(Files::Read(SettingsFile() + ".damaged"), "{\"volume\": 7");
}

TEST(Preferences, KeepWhatAnotherClientWroteAndWhatIsWhole) {
    TestClient client;
    Preferences::Set("own", 1);
    Preferences::Set("both", 1);
    Preferences::Flush();
    // Goes past Preferences, as a second client's write would.
    Files::Write(SettingsFile(), R"({"own": 1, "both": 2, "other": "x", "damaged": [3], "huge": 5000000000})");
    Preferences::Set("own", 4);
    // Setting the value it already had is no change, so the 2 from the file wins, while "own"
    // really changed and beats the file.
    Preferences::Set("both", 1);  // as it was for this client
    const HeardLog log;
    ASSERT_TRUE(Preferences::Flush());
    TestClient::ForgetUnwritten();
    EXPECT_EQ(Preferences::GetInt("own"), 4);
    EXPECT_EQ(Preferences::GetInt("both"), 2);
    // The list and the number too large for 32 bits are gone.
    EXPECT_THAT(Preferences::Keys(), ElementsAre("both", "other", "own"));
}

TEST(Host, DeviceIdOutlivesThePreferences) {
    TestClient client;
    const std::string id = Host::DeviceId();
    EXPECT_EQ(id.size(), 32u);
    Preferences::DeleteAll();
    Preferences::Flush();
    EXPECT_EQ(Host::DeviceId(), id);
    // A fresh folder holds no stored id, so a new one is drawn.
    Files::SetPersistentFolder(Files::PersistentFolder() + "/another");
    EXPECT_NE(Host::DeviceId(), id);

    fs::remove_all(Files::PersistentFolder() + "/settings");
    // A plain file where the folder should be makes every write below it fail, yet the id must
    // stay the same within the run.
    Files::Write(Files::PersistentFolder() + "/settings", "in the way");  // nothing can be stored
    const HeardLog log;
    EXPECT_EQ(Host::DeviceId(), Host::DeviceId());
}

TEST(Host, OpensOnlyWebAddresses) {
    const HeardLog log;
    EXPECT_FALSE(Host::OpenWebAddress("file:///etc/passwd"));
    EXPECT_FALSE(Host::OpenWebAddress("--help"));
}

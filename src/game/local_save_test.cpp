/*
 * These tests write through one LocallySaveFile into Preferences and mostly read back through a
 * second object that shares nothing with the first but that store, so a value that was never saved
 * can't pass unnoticed. Some put records or damage into the store by hand before Load.
 */
#include "game/local_save.h"

#include <gtest/gtest.h>

#include "framework/core/define.h"
#include "platform/device/files.h"
#include "platform/device/preferences.h"
#include "support/test_client.h"

namespace {
struct LocalSave : testing::Test {
    TestClient client;
    LocallySaveFile file;

    // Load clears a store of another client version, so records put in by hand would be gone
    // before they were read.
    LocalSave() { Preferences::Set("m_Version", Define::ClientVersion); }
    LocallySaveFile Again() {
        file.Save();
        LocallySaveFile next;
        next.Load();
        return next;
    }
    // All values are texts here, in either case of "true". Each record says "m_account":"a", even
    // the one stored as b, so the expected names hold only if they come from the list. What is
    // passed as more begins with its own comma.
    static std::string OldRecord(const std::string& more) {
        return R"({"m_sfxOnOff":"True","m_soundOnOff":"true","m_sfxVolume":"0.25","m_soundVolume":"1","m_account":"a",)"
               R"("m_password":"secret","m_screenNumLevel":"4","m_hpDrugId":"0","m_mpDrugId":"0","m_pushOnOff":"False")" +
               more + "}";
    }
};
}  // namespace

TEST_F(LocalSave, ComesBackWhateverAccountsAreCalled) {
    // Two of these are keys of the store itself, one holds the list's separator and its escaped
    // form, and the last is also the role's id below.
    for (const char* name : {"qingzhou", "accList", "SystemData", "a;b%3B", "1001"}) {
        file.SetLoginData(name, std::string("sign of ") + name);
        // Set changes the current account, so SetLoginData has to come first.
        file.Set(&AccountData::m_sfxVolume, 0.5f);
    }
    file.SetTime(1001, DateTime(2026, 12, 22, 23, 50, 5));
    file.SetTime(7, DateTime());
    file.m_downloadFinishResourceList = {"a", "b"};
    const LocallySaveFile next = Again();
    EXPECT_EQ(next.GetNameList(), file.GetNameList());
    EXPECT_EQ(next.data().m_passwordSign, "sign of 1001");
    EXPECT_EQ(next.data().m_sfxVolume, 0.5f);
    EXPECT_EQ(next.GetTime(1001), DateTime(2026, 12, 22, 23, 50, 5));
    EXPECT_EQ(next.GetTime(7), DateTime());
    EXPECT_EQ(next.m_downloadFinishResourceList.size(), 2u);
}

TEST_F(LocalSave, ReadsEarlierRecordsAndDropsTheirClearPasswords) {
    Preferences::Set("accList", "a;broken;b");
    Preferences::Set("a", OldRecord(R"(,"m_qualityLevel":"2","m_bCampKill":"False")"));
    // Without m_qualityLevel this record is left out whole, and its neighbours on both sides still
    // load.
    Preferences::Set("broken", OldRecord(""));
    Preferences::Set("b", OldRecord(R"(,"m_qualityLevel":"3")"));
    Preferences::Set("SystemData", R"({"m_resvec":0,"m_seleteAcc":"b"})");
    Preferences::Set("playerIDList", "12;x");
    Preferences::Set("12", R"({"m_roleLoginTime":"2020-01-02 03:04:05"})");
    SetLogSink([](LogKind, std::string_view) {});
    file.Load();
    EXPECT_EQ(file.GetNameList(), (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(file.data().m_qualityLevel, 3);
    EXPECT_EQ(file.data().m_passwordSign, LocallySaveFile::PasswordSign("secret"));
    // The old record has no m_bShowWing, which reads as false although a new account starts with
    // true. GetAcc also makes a the current account, so the checks of data(), meant for b, stand
    // before it.
    EXPECT_FALSE(file.GetAcc("a").m_bShowWing);
    EXPECT_EQ(file.GetTime(12).Year(), 2020);
    file.Save();
    SetLogSink(nullptr);
    // Saving moves the account from the key "a" to "account/a".
    EXPECT_FALSE(Preferences::Has("a"));
    EXPECT_EQ(Preferences::GetText("account/a").find("secret"), std::string::npos);
}

TEST_F(LocalSave, TwoClientsAndBrokenNamesLoseNothing) {
    file.SetLoginData("first", "s1");
    LocallySaveFile second;
    second.Load();
    file.SetLoginData("third", "s3");
    file.SetTime(3, DateTime(2026, 1, 3));
    file.Save();
    // This object loaded before third existed, so its saves must keep what the other one wrote
    // since.
    second.SetLoginData("second", "s2");
    second.SetLoginData("br\xff", "s");
    second.SetTime(2, DateTime(2026, 1, 2));
    LocallySaveFile all = [&] {
        second.Save();
        LocallySaveFile next;
        next.Load();
        return next;
    }();
    // The count is taken before GetAcc, which would add a missing name. First, second, third and
    // the one with the invalid byte make four.
    EXPECT_EQ(all.GetNameList().size(), 4u);
    EXPECT_EQ(all.GetAcc("third").m_passwordSign, "s3");
    EXPECT_EQ(all.GetTime(3), DateTime(2026, 1, 3));
    EXPECT_EQ(all.GetTime(2), DateTime(2026, 1, 2));
}

TEST_F(LocalSave, ADamagedValueCostsThatValueAlone) {
    file.SetLoginData("a", "s");
    Preferences::Set("account/a",
                     Replace(Preferences::GetText("account/a"), R"("m_sfxVolume":"1")", R"("m_sfxVolume":"?")"));
    SetLogSink([](LogKind, std::string_view) {});
    LocallySaveFile next;
    next.Load();
    SetLogSink(nullptr);
    EXPECT_EQ(next.data().m_passwordSign, "s");
    // The unreadable volume falls back to the default of AccountData, 1.
    EXPECT_EQ(next.data().m_sfxVolume, 1);
}

TEST_F(LocalSave, RolesNeedNoAccount) {
    file.SetTime(7, DateTime(2026, 1, 2));
    EXPECT_EQ(Again().GetTime(7), DateTime(2026, 1, 2));
}

TEST_F(LocalSave, AnotherVersionStartsAfresh) {
    file.SetLoginData("a", "s");
    Files::Write(Files::PersistentFolder() + "/old.txt", "x");
    Preferences::Set("m_Version", "089");
    LocallySaveFile next;
    next.Load();
    EXPECT_TRUE(next.GetNameList().empty());
    EXPECT_FALSE(Files::Read(Files::PersistentFolder() + "/old.txt"));
}

TEST_F(LocalSave, LogsInByItselfOnlyWithAnAccountItsSignAndAServer) {
    EXPECT_FALSE(file.AutoLogin());
    file.SetLastLoginUrl("127.0.0.1:20011");
    EXPECT_FALSE(file.AutoLogin());
    file.SetLoginData("a", "s");
    EXPECT_TRUE(file.AutoLogin());
    file.m_bAgreement = false;
    EXPECT_FALSE(file.AutoLogin());
    // Restored, so that each refusal below is due to the address: none, a host name, no port, a
    // port that is no number.
    file.m_bAgreement = true;
    for (const char* url : {"", "example.org:80", "127.0.0.1", "127.0.0.1:x"}) {
        file.SetLastLoginUrl(url);
        EXPECT_FALSE(file.AutoLogin()) << url;
    }
}

TEST(PasswordSign, IsTheDigestOfTheWideText) {
    EXPECT_EQ(LocallySaveFile::PasswordSign("123456"), "ce619bc0c583f9270870233508ff323f");
}

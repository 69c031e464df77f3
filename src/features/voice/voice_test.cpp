/*
 * Tests voice chat from the buttons down to the service. The first two tests press real buttons in
 * a PracticeWorld and judge by the volume, the hint and the pause. The others hand a TestService
 * to VoiceIMManager, play the service's part by calling VoiceChatManager's On methods, and compare
 * the noted calls.
 */
#include "features/voice/voice_chat_manager.h"

#include <gtest/gtest.h>

#include "features/chat/sms_manager.h"
#include "features/team/team_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_manager.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/device/sound.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
// What a platform with a voice service would bring: notes its calls and answers them as told.
struct TestService : VoiceService {
    std::string calls;
    int32_t playAnswer = 0;

    // The comma appends the call first and then answers 0, which stands for success.
    int32_t Note(const std::string& call) { return calls += call + ";", 0; }
    int32_t Login(const std::string&) override { return Note("login"); }
    int32_t Logout() override { return Note("logout"); }
    // Only the part before the first underscore is noted, which is the channel's number: "32_1"
    // becomes "+32;". A name without one is noted whole.
    int32_t JoinChatRoom(const std::string& room) override { return Note("+" + room.substr(0, room.find('_'))); }
    int32_t LeaveChatRoom(const std::string& room) override { return Note("-" + room.substr(0, room.find('_'))); }
    int32_t SendAudioMessage(bool, const std::string&, uint64_t&, bool) override { return Note("record"); }
    int32_t StopAudioMessage(const std::string&) override { return Note("send"); }
    int32_t CancleAudioMessage() override { return Note("cancel"); }
    // The call is noted even when playAnswer makes it fail.
    int32_t StartPlayAudioMessage(const std::string&) override { return Note("play"), playAnswer; }
    void DownloadAudioFile(uint64_t, const std::string&) override { Note("load"); }
};

struct VoiceTest : testing::Test {
    VoiceTest() {
        world.Advance(0.5f);
        // Music must be playing, or there would be no volume to tell silence by.
        AudioPlayHelper::PlayMusic(std::string("bgm_town"));
    }
    // Hands over the notes and empties them, so each check sees only what happened since the last.
    std::string Calls() { return std::exchange(service->calls, {}); }
    static bool IsSilent() { return AudioManager::instance()->Object().GetBelow<SoundSource>()->volume == 0; }

    PracticeWorld world;
    std::shared_ptr<TestService> service = std::make_shared<TestService>();
};

TEST_F(VoiceTest, TheHeldButtonSilencesTheGameAndBeginsThePause) {
    SMSManager& chat = SMSManager::instance();
    chat.ChatChangeType = ChatChannel_Type::Current;
    UIManager::instance().OpenUI("UIChat");
    world.Advance(0.5f);
    world.Hold("UIChat/Voice");
    world.Advance(0.5f);
    EXPECT_TRUE(IsSilent());
    // No service is handed over here, so the hint says that there is none. The game is silent all
    // the same, and the pause begins on lifting.
    EXPECT_EQ(world.Text("UIChat/Voice/State"), "这里没有语音服务");
    world.Lift();
    world.Advance(0.1f);
    EXPECT_FALSE(IsSilent());
    EXPECT_FALSE(world.IsShown("UIChat/Voice/Hint"));
    EXPECT_GT(chat.Wait(ChatChannel_Type::Current), 0);

    world.Hold("UIChat/Voice");  // too early
    world.Advance(0.5f);
    EXPECT_FALSE(IsSilent());
    world.Lift();
    // Ends the pause by hand, so that the next hold is not refused.
    chat.saidAt.clear();
    world.Hold("UIChat/Voice");
    world.Advance(0.5f);
    // Far beyond the tremble of 5, so it cancels, and the sound is back before the finger lifts.
    world.Move({0, 60});
    EXPECT_FALSE(IsSilent());
    world.Lift();
    EXPECT_LE(chat.Wait(ChatChannel_Type::Current), 0);  // nothing was said
}

TEST_F(VoiceTest, TheMainScreensButtonShowsItsChannelsAtATap) {
    world.Click("MinChat/VoiceChat/Button");
    EXPECT_TRUE(world.IsShown("MinChat/VoiceChat/Menu"));
    world.Hold("MinChat/VoiceChat/Button");
    world.Advance(1.2f);
    // Holding both records and closes the menu that the tap had opened.
    EXPECT_TRUE(IsSilent());
    EXPECT_FALSE(world.IsShown("MinChat/VoiceChat/Menu"));
    world.Lift();
    EXPECT_FALSE(IsSilent());
}

TEST_F(VoiceTest, RoomsFollowTheTeam) {
    VoiceIMManager::instance().Init(service);
    VoiceChatManager& voice = VoiceChatManager::instance();
    // Starts without a team, so that its room is missing from the first list.
    TeamManager::instance().Clear();
    Calls();
    voice.OnLogin(1);
    EXPECT_EQ(Calls(), "");
    voice.OnLogin(0);
    // The rooms come in the order of kRooms: World, Faction and Current, with Team left out.
    EXPECT_EQ(Calls(), "+2;+4;+32;");
    TeamManager::instance().SetTeam(7, 1, {});
    // The other three rooms have kept their names, so they cause no calls.
    EXPECT_EQ(Calls(), "+16;");
    TeamManager::instance().Clear();
    EXPECT_EQ(Calls(), "-16;");
}

TEST_F(VoiceTest, WhatArrivesIsKeptAndPlaysUnlessItsChannelIsSilent) {
    VoiceIMManager::instance().Init(service);
    VoiceChatManager& voice = VoiceChatManager::instance();
    SMSManager& chat = SMSManager::instance();
    voice.OnLogin(0);
    Calls();
    // The speaker splits into level 12, VIP 3, sex 1, career 2 and the rest as the name, which may
    // hold an underscore itself.
    voice.OnRecvMessage({.room = "32_1", .sender = "902", .speaker = "12_3_1_2_A_B", .duration = 6, .requestId = 5});
    const SMSData& line = *chat.data(ChatChannel_Type::Current).back();
    EXPECT_EQ(line.name, "A_B");
    EXPECT_EQ(line.level, 12);
    EXPECT_FALSE(line.self);
    // TestService loads nothing, so the end of the download is told by hand.
    voice.OnDownload(5, 0, line.voicePath);
    EXPECT_EQ(Calls(), "load;play;");
    EXPECT_TRUE(IsSilent());
    voice.OnPlayCompletion(3);
    EXPECT_FALSE(IsSilent());
    // A sound that cannot be played must not leave the game mute.
    service->playAnswer = 3;
    voice.Play(line.voicePath);
    EXPECT_FALSE(IsSilent());

    Calls();
    chat.silentVoices.insert(ChatChannel_Type::Current);
    voice.OnDownload(5, 0, line.voicePath);
    EXPECT_EQ(Calls(), "");

    const std::size_t kept = chat.data(ChatChannel_Type::Current).size();
    // Neither message is kept: the first room has no key after its number, and the second speaker
    // has no name.
    voice.OnRecvMessage({.room = "32", .sender = "902", .speaker = "12_3_1_2_A"});
    voice.OnRecvMessage({.room = "32_1", .sender = "902", .speaker = "12_3_1_2"});
    EXPECT_EQ(chat.data(ChatChannel_Type::Current).size(), kept);
}
}  // namespace

/*
 * Checks which clips start and how many players exist. Started lets time pass for the loads and
 * then takes the record of started sounds, so each call tells only what began since the one
 * before.
 */
#include <gmock/gmock.h>

#include "framework/resources/audio_manager.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/device/sound.h"
#include "support/test_client.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class AudioTest : public testing::Test {
protected:
    // Drops what an earlier test may have started.
    AudioTest() { Sound::TakeStarted(); }
    std::vector<std::string> Started() {
        m_client.Advance(0.3f);
        return Sound::TakeStarted();
    }
    // Players made without an object to hang on become children of the manager, so counting those
    // counts the players.
    std::size_t Players() { return AudioManager::instance()->Object().ChildCount(); }
    TestClient m_client;
};
constexpr int32_t kLogin = 1000, kTown = 1010, kButton = 4001;
}  // namespace

TEST_F(AudioTest, OneMusicPlaysAtATime) {
    AudioPlayHelper::PlayAudio(kLogin, true);
    AudioPlayHelper::PlayAudio(kLogin, false);
    EXPECT_THAT(Started(), ElementsAre("bgm_login"));
    AudioPlayHelper::PlayMusic(kTown);
    EXPECT_THAT(Started(), ElementsAre("bgm_town"));
    EXPECT_EQ(Players(), 1u);
    AudioPlayHelper::PlayAudio(kLogin, false);
    EXPECT_THAT(Started(), IsEmpty()) << "it was the last one of the log-in road";
    AudioPlayHelper::PlayAudio(kLogin, true);
    EXPECT_THAT(Started(), ElementsAre("bgm_login"));

    // Switching off destroys the player; the town's name is then only remembered, until switching
    // on starts it.
    AudioPlayHelper::SetIsPlayMusic(false);
    AudioPlayHelper::PlayMusic(kTown);
    EXPECT_THAT(Started(), IsEmpty());
    EXPECT_EQ(Players(), 0u);
    AudioPlayHelper::SetIsPlayMusic(true);
    EXPECT_THAT(Started(), ElementsAre("bgm_town"));
}

TEST_F(AudioTest, EffectsPlaySideBySideAndEndThemselves) {
    AudioPlayHelper::PlaySFX(kButton);
    AudioPlayHelper::PlaySFX(kButton);
    // No MusicDef row has this id, and the next name has no path, so neither makes a player.
    AudioPlayHelper::PlaySFX(-1);
    AudioPlayHelper::PlaySFX("no such sound");
    EXPECT_EQ(Players(), 2u);
    EXPECT_EQ(Started().size(), 2u);
    m_client.Advance(3);
    EXPECT_EQ(Players(), 0u);

    AudioPlayHelper::PlaySFX("sfx_level_up");
    EXPECT_EQ(Started().size(), 1u);
    // No time passes before ClearSfx, so this clip is still loading and its player goes, while the
    // level-up sound stays.
    AudioPlayHelper::PlaySFX(kButton);
    AudioPlayHelper::ClearSfx();
    EXPECT_EQ(Players(), 1u) << "what is heard plays to its end, what was still loading goes";
    m_client.Advance(3);
    EXPECT_EQ(Players(), 0u);
    AudioPlayHelper::SetIsPlaySFX(false);
    AudioPlayHelper::PlaySFX(kButton);
    EXPECT_THAT(Started(), IsEmpty());
}

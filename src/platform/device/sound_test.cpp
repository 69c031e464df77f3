/*
 * Checks how a SoundSource behaves over time and what Sound::Mix yields from it. Time passes in
 * two ways: m_client.Advance moves the client on, while Hear draws a tenth of a second out of the
 * mixer, as a device would. The fixture gives each test a source with a short clip already set.
 */
#include "platform/device/sound.h"

#include <gmock/gmock.h>

#include "platform/device/files.h"
#include "platform/objects/scene_object.h"
#include "support/heard_log.h"
#include "support/test_client.h"

using testing::ElementsAre;

namespace {
class SoundTest : public testing::Test {
protected:
    SoundTest() {
        // The list of started clips outlives a single test, so names left by an earlier one are
        // thrown away here.
        Sound::TakeStarted();
        source->clip = AssetStore::Get().Load<SoundClip>("sfx_button");
    }
    // How loud the next tenth of a second is.
    static float Hear() {
        std::vector<float> samples(2 * 4410);
        Sound::Mix(samples);
        float loudest = 0;
        for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
    // Built before the source and destroyed after it, as members follow the order of their
    // declaration.
    TestClient m_client;
    SoundSource* source = SceneObject::Create()->Add<SoundSource>();
};
}  // namespace

TEST_F(SoundTest, ClipPlaysForItsLengthWithoutADevice) {
    ASSERT_TRUE(source->clip);
    const float length = source->clip->length;
    EXPECT_GT(length, 0.04f);
    EXPECT_LT(length, 2);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_TRUE(source->IsPlaying());
    m_client.Advance(length / 2);
    source->Pause();
    // The pause must not use up the clip: these 5 seconds are longer than the whole of it, yet
    // half is still to come.
    m_client.Advance(5);
    source->Play();
    EXPECT_TRUE(source->IsPlaying()) << "goes on with what was left";
    m_client.Advance(length / 2 + 0.07f);
    EXPECT_FALSE(source->IsPlaying());
    // One name for two calls of Play: going on after a pause is no new start.
    EXPECT_THAT(Sound::TakeStarted(), ElementsAre("sfx_button"));
}

TEST_F(SoundTest, IsHeardByItsVolumeDistanceAndLoop) {
    source->loop = true;
    source->Play();
    const float full = Hear();
    EXPECT_GT(full, 0.05f);
    // Three seconds, more than the 2 that the clip may last, so without the loop it would be over.
    for (int i = 0; i < 30; ++i) Hear();
    EXPECT_TRUE(source->IsPlaying());

    source->Object().SetActive(false);
    Hear();
    source->Object().SetActive(true);
    SceneObject::Create()->Add<SoundListener>();
    source->minDistance = 2;
    source->maxDistance = 10;
    // Seen from a listener at the origin this lies between the two distances: (10 - 6) / (10 - 2)
    // = 0.5, hence half the loudness.
    source->Object().SetPosition({0, 0, 6});
    source->Play();
    EXPECT_NEAR(Hear(), full / 2, full * 0.02f);
    source->Object().SetPosition({0, 0, 11});
    m_client.Advance(0.03f);
    Hear();  // fades
    EXPECT_EQ(Hear(), 0);
    source->Object().DestroyNow();
    Hear();
    EXPECT_EQ(Hear(), 0);
}

TEST_F(SoundTest, BrokenFileGivesOneLineAndSilence) {
    const std::string folder = Files::PersistentFolder();
    Files::Write(folder + "/torn.ogg", "OggS and no more");
    AssetStore::Get().AddFolder(folder);
    const HeardLog log;
    source->clip = AssetStore::Get().Load<SoundClip>("torn");
    EXPECT_THAT(HeardLog::Lines(), ElementsAre(testing::HasSubstr("torn.ogg: is no Ogg Vorbis sound")));
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, FilesJoinedInOnePlayOnWithOtherChannels) {
    const auto bytes = [](const char* name) {
        return Files::Read(Files::ProjectFolder() + "/data/sounds/" + name).value_or("");
    };
    const std::string folder = Files::PersistentFolder(), music = bytes("bgm_town.ogg");
    // Cut at the first page mark from byte 50,000 on, so that the first piece ends with a whole
    // page.
    Files::Write(folder + "/joined.ogg", music.substr(0, music.find("OggS", 50'000)) + bytes("sfx_button.ogg"));
    AssetStore::Get().AddFolder(folder);
    const float alone = source->clip->length;
    source->clip = AssetStore::Get().Load<SoundClip>("joined");
    ASSERT_TRUE(source->clip);
    EXPECT_GT(source->clip->length, 1 + alone);
    source->Play();
    // Mixes the first piece away in tenths of a second, so that the next Hear falls into the
    // button sound.
    for (float left = source->clip->length - alone; left > 0; left -= 0.1f) Hear();
    EXPECT_GT(Hear(), 0);
}

TEST_F(SoundTest, ManyEqualSoundsAtOnceAreTurnedDownInsteadOfCutOff) {
    for (int i = 0; i < 40; ++i) {
        auto* more = SceneObject::Create()->Add<SoundSource>();
        more->clip = source->clip;
        more->Play();
    }
    std::vector<float> samples(2 * 1024);
    Sound::Mix(samples);
    int cut = 0;
    float loudest = 0;
    for (const float sample : samples) {
        cut += std::abs(sample) > 0.995f;
        loudest = std::max(loudest, std::abs(sample));
    }
    EXPECT_GT(loudest, 0.5f);
    EXPECT_LT(cut, 20);
}

TEST_F(SoundTest, NothingOfASoundStaysWithoutADevice) {
    const auto before = source->clip.use_count();
    source->Play();
    // While it plays, something besides the source holds the clip; once it is over the count must
    // be back.
    EXPECT_GT(source->clip.use_count(), before);
    m_client.Advance(source->clip->length + 0.1f);
    EXPECT_EQ(source->clip.use_count(), before);
}

/*
 * Plays effects in a loop that the tests step by hand, and checks what they draw, when they count
 * as alive, and how pausing, stopping, hiding and trails act on them. Time passes through
 * Loop::Step, so the results don't hang on the real clock. What is drawn is counted over all the
 * enabled systems together, so a test has to remove one effect before it measures the next. One
 * test draws nothing and reads the log for the message about a broken effect file.
 */
#include "platform/world/particles.h"

#include <gtest/gtest.h>

#include "platform/device/files.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "support/heard_log.h"
#include "support/test_client.h"

namespace {
// Shared by the tests below: a loop that is closed after each of them, a clock to step and a count
// of triangles. TearDown runs even when an ASSERT has ended the test early.
class Particles : public testing::Test {
protected:
    void TearDown() override { Loop::Get().Close(); }
    // Steps the loop until the sum of the steps reaches the wanted time, so a wait is rounded up
    // to whole steps: 0.12 takes three of them and lasts 0.15. Zero steps nothing.
    static void Wait(float seconds) {
        for (float t = 0; t < seconds; t += 0.05f) Loop::Get().Step(0.05f);
    }
    // Ten units behind the origin and one above it. No rotation is set, so the effects have to be
    // in view of a camera that looks its default way.
    static Camera& LookAtOrigin() {
        auto* camera = SceneObject::Create("Main Camera")->Add<Camera>();
        camera->Object().SetPosition({0, 1, -10});
        return *camera;
    }
    // Gives the number of triangles, at three vertices each, from every enabled system and not
    // just those of one effect.
    static std::size_t Drawn(const Camera& camera) {
        std::vector<ParticleVertex> triangles;
        for (const ParticleSystem* system : ParticleSystem::All()) system->AppendTo(camera, triangles);
        // A NaN or an infinity in one coordinate carries over into the square length, so one test
        // covers all three.
        for (const ParticleVertex& vertex : triangles) EXPECT_TRUE(std::isfinite(vertex.position.SquareLength()));
        return triangles.size() / 3;
    }
};
}  // namespace

TEST_F(Particles, EveryEffectShowsAndThoseThatPlayOnceEnd) {
    // These stay until the game takes them away.
    const std::vector<std::string> lasting{
        "fs_gyd_l",        "zs_kbsh",         "boss_fanshang",  "chuansongzhen", "fx_bolt_ice",   "fx_slip_jade",
        "fx_wave_ice",     "ui_cuigu_v1",     "ui_qianghua_1",  "ui_qianghua_2", "ui_qianghua_3", "ui_hunshi",
        "UI_k05",          "fabaoeffect",     "fx_bolt_arrow",  "fx_bolt_fire",  "fx_bolt_ghost", "fx_bolt_poison",
        "fx_bolt_thunder", "fx_poison_green", "fx_shield_gold", "fx_slow_ice",   "fx_stun_gold"};
    // These play once. One that is added here must be over by 4.1 seconds, with its delays and its
    // last particles.
    const std::vector<std::string> others{"hurt_blood",
                                          "shenji_buff",
                                          "flyshoeseffect",
                                          "chuansongzhen02",
                                          "dianjiquan",
                                          "ui_wanchengrenwu",
                                          "ui-qianghuachenggong",
                                          "ui_shengxing",
                                          "ui_jinjiechenggong",
                                          "ui_dianjin",
                                          "ui_baoshihecheng",
                                          "ui_cuigu_v2",
                                          "ui_qifu_bao",
                                          "ui-Fireworks",
                                          "ui_zhandoudaojishi",
                                          "ui_zdks",
                                          "fx_slash_gold",
                                          "fx_burst_ice",
                                          "fx_burst_jade",
                                          "fx_buff_gold",
                                          "fx_buff_ice",
                                          "fx_buff_jade",
                                          "fx_orbit_gold",
                                          "fx_quake_gold",
                                          "fx_stars_ice",
                                          "fx_mist_jade",
                                          "fx_heal_jade",
                                          "fx_FaBao_01_Zhong",
                                          "fx_FaBao_02_LianDeng",
                                          "fx_FaBao_03_BaoJing",
                                          "fx_FaBao_04_HuLu",
                                          "fx_FaBao_05_YuXi",
                                          "fx_FaBao_06_BaoSan",
                                          "fx_FaBao_07_JianXia",
                                          "fx_FaBao_08_YaoQin",
                                          "fx_breath_fire",
                                          "fx_buff_red",
                                          "fx_burst_fire",
                                          "fx_burst_ghost",
                                          "fx_burst_poison",
                                          "fx_burst_stone",
                                          "fx_burst_thunder",
                                          "fx_claw_red",
                                          "fx_dead_fire",
                                          "fx_dead_ghost",
                                          "fx_dead_smoke",
                                          "fx_dead_stone",
                                          "fx_dig_spark",
                                          "fx_flag_taken",
                                          "fx_foxfire_rose",
                                          "fx_gather_jade",
                                          "fx_grow_earth",
                                          "fx_grow_pet",
                                          "fx_hit_gold",
                                          "fx_howl_red",
                                          "fx_lava_red",
                                          "fx_mist_poison",
                                          "fx_quake_red",
                                          "fx_slash_ghost",
                                          "fx_spore_gold",
                                          "fx_statue_gold",
                                          "fx_statue_jade",
                                          "fx_statue_rose",
                                          "fx_strike_thunder",
                                          "fx_swing_gold",
                                          "fx_tongue_flame",
                                          "fx_tower_built",
                                          "fx_web_white",
                                          "ui_inherit"};
    const Camera& camera = LookAtOrigin();
    // Goes over the addresses of the lists, so that the check further down can tell by comparing
    // pointers which list a name came from.
    for (const auto* names : {&lasting, &others}) {
        for (const std::string& name : *names) {
            SceneObject* effect = Need(AssetStore::Get().Load<Template>("Effect/" + name)).Instantiate();
            // Plain pointers into the effect, good only until DestroyNow at the end of the round.
            const auto systems = effect->AllBelow<ParticleSystem>();
            const auto alive = [&] {
                // One living system is enough: an effect has ended only when all of its systems
                // have.
                return std::any_of(systems.begin(), systems.end(), [](const auto* one) { return one->IsAlive(); });
            };
            Wait(0.2f);
            EXPECT_GT(Drawn(camera), 0u) << name;
            EXPECT_TRUE(alive()) << name;
            Wait(3.9f);
            // Both ways count: a lasting effect that has died fails here just as one that should
            // have ended and still lives.
            EXPECT_EQ(alive(), names == &lasting) << name;
            // Stop only ends the births, so looping systems need the wait that follows for their
            // last particles to die.
            for (ParticleSystem* system : systems) system->Stop();
            Wait(2.3f);
            EXPECT_EQ(Drawn(camera), 0u) << name;
            // Goes at once, or its systems could still be counted by Drawn when the next effect is
            // measured.
            effect->DestroyNow();
        }
    }
}

// Takes one system through pause, resume, stop and restart, and then through hiding and showing
// its object.
TEST_F(Particles, StoppedOnesPlayAgainFromTheStartAndPausedOnesGoOn) {
    SceneObject* effect = AssetStore::Get().Load<Template>("fx_burst_ice")->Instantiate();
    auto* system = effect->GetBelow<ParticleSystem>();
    Wait(0.1f);
    system->Pause();
    // Kept to compare with: a second of steps must not move the time of a paused system at all,
    // hence the exact comparison.
    const float time = system->Time();
    Wait(1);
    EXPECT_EQ(system->Time(), time);
    system->Play();
    Loop::Get().Step(0.05f);
    // One step further than where it was paused. Had Play begun anew, the time would be just 0.05.
    EXPECT_FLOAT_EQ(system->Time(), time + 0.05f);
    // Without this Stop the system would still be playing, and Play would leave its time alone.
    // With false, both calls concern this system and not its children.
    system->Stop(false);
    system->Play(false);
    EXPECT_EQ(system->Time(), 0);
    // As pools do: hidden, then shown for the next hit.
    Wait(2);
    // The two seconds outlast the burst, so what is alive after the object is shown again must
    // come from a new start.
    EXPECT_FALSE(system->IsAlive());
    effect->SetActive(false);
    effect->SetActive(true);
    // Nobody called Play and no step has run: showing the object starts the system by itself, and
    // it counts as alive right away.
    EXPECT_TRUE(system->IsAlive());
}

// A file that can't be read gives no asset and exactly one message, which holds the file's name,
// the line and the bad value.
TEST_F(Particles, ABrokenEffectFileIsNamedWithItsLine) {
    const TestClient client;
    Files::Write(Files::PersistentFolder() + "/broken_fx.effect", "<Effect>\n  <Glow life=\"soon\"/>\n</Effect>");
    AssetStore::Get().AddFolder(Files::PersistentFolder());
    const HeardLog log;
    EXPECT_EQ(AssetStore::Get().Load("broken_fx"), nullptr);
    // Ends the test when it fails, since the lines below read the first message and there might be
    // none.
    ASSERT_EQ(HeardLog::Lines().size(), 1u);
    EXPECT_NE(HeardLog::Lines()[0].find("broken_fx.effect"), std::string::npos);
    EXPECT_NE(HeardLog::Lines()[0].find("line 2: life can't be \"soon\""), std::string::npos);
}

// A trail has to outlive its bolt, get thinner, and then take itself away.
TEST_F(Particles, ABoltsTrailFadesAfterTheBoltIsGone) {
    const Camera& camera = LookAtOrigin();
    SceneObject* bolt = Need(AssetStore::Get().Load<Template>("fx_bolt_ice")).Instantiate();
    // Twenty steps of a thirtieth of a second carry the bolt from x = -2 to 1.8, about 6 units in
    // a second, so its particles are born along a path and not on one spot.
    for (int i = 0; i < 20; ++i) {
        bolt->SetPosition({static_cast<float>(i) * 0.2f - 2, 0, 0});
        Loop::Get().Step(1 / 30.0f);
    }
    // Has to come before DestroyNow, while the bolt's systems still exist to leave something
    // behind.
    for (const ParticleSystem* system : bolt->AllBelow<ParticleSystem>()) system->LeaveTrail();
    bolt->DestroyNow();
    // Counted with the bolt already gone, so these triangles belong to the trails alone.
    const std::size_t left = Drawn(camera);
    EXPECT_GT(left, 5u);
    Wait(0.15f);
    // Fewer than before, though no step has moved anything else: the particles die one after
    // another.
    EXPECT_LT(Drawn(camera), left);
    Wait(1);
    // Not just invisible: the trail systems themselves must be gone from the list of enabled ones,
    // or they would pile up with each shot.
    EXPECT_TRUE(ParticleSystem::All().empty());
}

/*
 * Plays animated figures frame by frame and checks which texts their clips tell, which clip the
 * flags select, and how joints, held objects and copies follow. A test makes a figure, sets flags
 * on its Animator and then steps the shared Loop, which moves the clip on and brings its texts to
 * the listener. The clip's name and length answer right after a flag changes, while texts need
 * steps. The fixture closes the Loop after a test, so its figures do not live on into the next
 * one.
 */
#include "platform/world/animator.h"

#include <gtest/gtest.h>

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/model.h"

namespace {
class Figures : public testing::Test {
protected:
    void TearDown() override { Loop::Get().Close(); }
    // The texts that a figure tells within so many seconds.
    static std::string Heard(Animator& animator, float seconds) {
        std::string heard;
        animator.SetListener([&](const std::string& text) { heard += text + " "; });
        // Time passes in whole steps, so a time that is no multiple of 0.02 s is overrun by up to
        // one step.
        for (float t = 0; t < seconds; t += 0.02f) Loop::Get().Step(0.02f);
        // The listener holds a reference to the local string, so it has to go before the function
        // returns.
        animator.SetListener(nullptr);
        return heard;
    }
    // Need turns the loaded template, the new object and its Animator into references one after
    // the other. The caller does not own the figure; it stays until it is destroyed or the Loop
    // closes.
    static Animator& Make(const std::string& model) {
        return Need(Need(Need(AssetStore::Get().Load<Template>(model)).Instantiate()).Get<Animator>());
    }
};
}  // namespace

TEST_F(Figures, EveryModelTellsWhatTheGameWaitsFor) {
    int figures = 0;
    for (const std::string& path : AssetStore::Get().Paths()) {
        if (!path.starts_with("ZS") && !path.starts_with("FS") && !path.starts_with("DS") &&
            !path.starts_with("Monster_") && !path.starts_with("NPC_") && !path.starts_with("BB_")) {
            continue;
        }
        ++figures;
        Animator& animator = Make(path);
        // The length is asked after the flag is set, because it is that of the clip now chosen.
        // Two steps more than this length let a text at the very end come through, and clearing
        // the flag gives the next call a fresh start.
        const auto expect = [&](const char* flag, std::initializer_list<const char*> texts) {
            animator.SetBool(flag, true);
            const std::string heard = Heard(animator, animator.ClipLength() + 0.04f);
            // Looks for the texts anywhere in what was heard, so their order and further texts do
            // not matter.
            for (const char* text : texts)
                EXPECT_NE(heard.find(text), heard.npos) << path << " " << flag << " " << text;
            animator.SetBool(flag, false);
        };
        expect("hit", {"HitOver"});
        expect("dead", {"DeadOver"});
        for (int32_t type = 1; type <= 5; ++type) {
            // The number comes before the flag here, so the flag starts the right one of the five
            // clips straight away.
            animator.SetInt("skillType", type);
            expect("skill", {"SkillCast", "Hit", "EnterFightIdle"});
        }
        // Without this, the steps for later figures would also move the earlier ones.
        animator.Object().DestroyNow();
    }
    // A loop that matches no path would pass without checking anything; this makes sure that
    // figures were found.
    EXPECT_GT(figures, 30);
}

// The rig has a single clip and no events, so both texts must come from the Animator itself:
// HitOver at the end of the clip, DeadOver although there is no clip for it.
TEST_F(Figures, AFigureWithoutThoseClipsTellsThemToo) {
    auto rig = std::make_shared<Rig>();
    rig->joints = {{"root"}, {"hit", 0}};
    rig->clips = {{"hit", 0.5f}};  // without its event
    Animator& animator = Need(Model({}, rig).Instantiate()->Get<Animator>());
    animator.SetBool("hit", true);
    EXPECT_EQ(animator.ClipLength(), 0.5f);
    // One step past the clip's 0.5 s. The exact comparison also shows that the text comes just
    // once.
    EXPECT_EQ(Heard(animator, 0.52f), "HitOver ");
    // The hit flag is still set, yet nothing but DeadOver may be heard from here on.
    animator.SetBool("dead", true);
    EXPECT_EQ(Heard(animator, 1.02f), "DeadOver ");
    EXPECT_TRUE(Make("Placeholder").Has("skillType"));
}

// Flags have ranks: skill goes before move, and with neither set the figure is idle. No step lies
// between setting a flag and asking for the clip, so the choice must not wait for the next frame.
TEST_F(Figures, AFlagStartsItsClipAtOnceAndGivesWayToWhatIsLeft) {
    Animator& animator = Make("ZS01_LV01_BuYi");
    EXPECT_EQ(animator.ClipName(), "idle");
    animator.SetBool("move", true);
    EXPECT_FLOAT_EQ(animator.ClipLength(), 0.7f);
    animator.SetBool("skill", true);  // the number often comes after the flag
    animator.SetInt("skillType", 3);
    EXPECT_EQ(animator.ClipName(), "skill3");
    EXPECT_FLOAT_EQ(animator.ClipLength(), 1.0f);
    // Twice the clip's length of 1 s, so it has surely run out while its flag is still set.
    Heard(animator, 2);
    EXPECT_EQ(animator.ClipName(), "skill3");  // holds its end
    EXPECT_GE(animator.NormalizedTime(), 1);
    animator.SetBool("skill", false);
    EXPECT_EQ(animator.ClipName(), "move");
    animator.SetBool("move", false);
    EXPECT_EQ(animator.ClipName(), "idle");
    // Starts near the end of the clip without its flag, so 0.2 s are enough to hear the end.
    animator.Play("dead", 0, 0.9f);
    EXPECT_EQ(Heard(animator, 0.2f), "DeadOver ");
    animator.SetBool("grow", true);  // this model has no such clip
    EXPECT_FALSE(animator.Has("grow"));
    EXPECT_EQ(animator.ClipName(), "dead");
}

TEST_F(Figures, AHiddenFigureIsSilentAndPlaysTheRestWhenShownAgain) {
    Animator& animator = Make("Monster_012_Lang");
    animator.SetBool("hit", true);
    animator.Object().SetActive(false);
    // A whole second passes unheard, and the end of the clip must still come after the figure is
    // shown again.
    EXPECT_EQ(Heard(animator, 1), "");
    animator.Object().SetActive(true);
    EXPECT_NE(Heard(animator, 0.4f).find("HitOver"), std::string::npos);
}

TEST_F(Figures, WeaponsHangInTheRightHandAndStandUpright) {
    Animator& animator = Make("ZS01_LV01_BuYi");
    const SceneObject& weapon = Need(animator.Object().Find("weapon"));
    EXPECT_GT(weapon.Position().x, 0.3f);  // looking along +z, the right hand is at +x
    EXPECT_NEAR(weapon.Up().z, 1, 0.01f);  // held forward at rest

    // Wings stand upright after the right angle by which the game turns them.
    SceneObject* wing = SceneObject::Create("wings", &Need(animator.Object().Find("wing")));
    // The place itself must be turned the other way, so that these 90 degrees about x cancel out
    // and the wing's up is +y again.
    wing->SetLocalEuler({90, 0, 0});
    EXPECT_NEAR(wing->Up().y, 1, 0.01f);
    EXPECT_NEAR(wing->Forward().z, 1, 0.01f);

    // The joints bend the mesh only away from its rest pose.
    auto* renderer = animator.Object().Get<MeshRenderer>();
    EXPECT_EQ(renderer->JointMatrices().size(), 19u);
    // With the same joints and skin but no clips, the figure stays in its rest pose, so a matrix
    // must leave a point where it is.
    Rig still;
    still.joints = animator.rig->joints;
    still.skin = animator.rig->skin;
    animator.rig = std::make_shared<Rig>(still);
    animator.Rebind();
    for (const Matrix4& matrix : renderer->JointMatrices()) {
        EXPECT_NEAR(Distance(matrix.Point({0.3f, 1, 0.2f}), {0.3f, 1, 0.2f}), 0, 1e-4f);
    }
}

TEST_F(Figures, WeaponsBringTheirGlow) {
    for (const char* weapon : {"WQ_LV01_MuJian", "WQ_LV30_YanRen", "WQ_LV01_MuZhang", "WQ_LV30_YuShan"}) {
        const SceneObject* glow = Need(AssetStore::Get().Load<Model>(weapon)).Instantiate()->Find("effect");
        // Stops the test here, as the next line reads through the pointer.
        ASSERT_NE(glow, nullptr) << weapon;
        EXPECT_FALSE(glow->IsActive());
    }
}

TEST_F(Figures, ACopyHasItsOwnPlacesAndMaterial) {
    Animator& animator = Make("ZS01_LV01_BuYi");
    animator.Object().Get<MeshRenderer>()->OwnMaterial()->values["_Alpha"] = 0.5f;
    SceneObject* copy = animator.Object().Clone();
    auto* renderer = copy->Get<MeshRenderer>();
    // Links within the figure must lead to the copy's own parts, not back to those of the
    // original.
    EXPECT_EQ(renderer->animator.Get(), copy->Get<Animator>());
    EXPECT_EQ(copy->Get<Animator>()->places[0].Get(), copy->Find("hit"));
    renderer->OwnMaterial()->values["_Alpha"] = 1.0f;
    // If both shared one material, the 1.0 just written through the copy would show up here.
    EXPECT_EQ(animator.Object().Get<MeshRenderer>()->OwnMaterial()->Get<float>("_Alpha"), 0.5f);
}

TEST_F(Figures, ClipsGoOnFromWhatWasLastSeenAlsoAfterTheirOwnEvent) {
    Animator& animator = Make("ZS01_LV01_BuYi");
    SceneObject::Create("Main Camera")->Add<Camera>()->Object().SetPosition({0, 1, -8});
    SceneObject* held = SceneObject::Create("held", &Need(animator.Object().Find("hit")));
    // Clears the flag from within the clip's own event, so the clip changes while the Animator is
    // still telling.
    animator.SetListener([&](const std::string& text) {
        if (text == "DeadOver") animator.SetBool("dead", false);
    });
    animator.SetBool("dead", true);
    float widest = 0;
    for (int i = 0; i < 90; ++i) {
        const Vector3 before = held->Position();
        Loop::Get().Step(1 / 60.0f);
        if (i > 0) widest = std::max(widest, Distance(before, held->Position()));
    }
    EXPECT_EQ(animator.ClipName(), "idle");
    // The lower bound shows that the held object moves at all. The upper one rules out a hard cut,
    // which would carry it from the end of one clip to the start of the next in a single step.
    EXPECT_GT(widest, 0.02f);
    EXPECT_LT(widest, 0.3f);
}

TEST_F(Figures, WhatAClipTellsIsAnsweredInTheSameFrame) {
    Animator& animator = Make("ZS01_LV01_BuYi");
    int64_t told = -1, stepped = -1;
    class Fighter : public Component {
    public:
        int64_t *told = nullptr, *stepped = nullptr;
        void FixedStep() override {
            // Keeps the first fixed step after the text; -1 stands for not yet.
            if (*told >= 0 && *stepped < 0) *stepped = Clock::FrameCount();
        }
    };
    auto* fighter = SceneObject::Create()->Add<Fighter>();
    fighter->told = &told;
    fighter->stepped = &stepped;
    animator.SetListener([&](const std::string& text) {
        if (text == "Hit") told = Clock::FrameCount();
    });
    animator.SetBool("skill", true);
    for (int i = 0; i < 40; ++i) Loop::Get().Step(1 / 30.0f);
    EXPECT_GE(told, 0);
    // The frames agree only if a fixed step still follows in the frame in which the text was told.
    EXPECT_EQ(stepped, told);
}

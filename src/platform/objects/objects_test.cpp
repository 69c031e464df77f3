/*
 * Tests the object tree, the components and the frame loop by stepping real frames of chosen
 * length. Teller writes its calls to g_told as the object's name, a dot and the call; Took returns
 * that text and empties it, so an expectation covers just what happened since the last Took. The
 * fixture closes the loop after each test, which destroys all objects and leaves an empty scene
 * for the next.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/objects/smooth_move.h"

namespace {
std::string g_told;

class Teller : public Component {
public:
    int32_t number = 0;
    Ref<SceneObject> other;
    std::vector<Ref<Teller>> tellers;

    void Created() override { Tell("created"); }
    void Enabled() override { Tell("enabled"); }
    void Started() override { Tell("started"); }
    void Frame() override { Tell("frame"); }
    void Disabled() override { Tell("disabled"); }
    void Destroyed() override { Tell("destroyed"); }
    void Tell(const std::string& what) { g_told += Object().Name() + "." + what + " "; }
    void Call() { Tell("call"); }
    void Fail() { throw std::runtime_error("no luck"); }

    // Tells when Count runs to its end, and also when the frame of a stopped Count is destroyed
    // while it waits.
    struct CleanUp {
        Teller& teller;
        ~CleanUp() { teller.Tell("cleaned"); }
    };
    Routine Count(int32_t to) {
        const CleanUp cleanUp{*this};
        for (int32_t i = 1; i <= to; ++i) {
            Tell(ToText(i));
            co_await Seconds(0.1f);
        }
    }
};
// The tests need these names: Add finds the class as Teller, FindOperation finds Call, and copies
// carry over the three fields.
SCRIPT(Teller, (number, other, tellers), (Call, Fail))

class Objects : public testing::Test {
protected:
    // Closing the loop after the test before made its tellers tell of their end; that text is
    // dropped here.
    void SetUp() override { Took(); }
    void TearDown() override { Loop::Get().Close(); }
    static std::string Took() { return std::exchange(g_told, {}); }
};
}  // namespace

TEST_F(Objects, CallsComeInTheirOrder) {
    SceneObject* a = SceneObject::Create("a");
    a->Add<Teller>();
    EXPECT_EQ(Took(), "a.created a.enabled ");
    SceneObject* hidden = SceneObject::Create("b", a);
    hidden->SetActive(false);
    hidden->Add("Teller");
    // Created comes even to a hidden object's component, while Enabled is held back until the
    // object shows.
    EXPECT_EQ(Took(), "b.created ");
    Loop::Get().Step(0.01f);
    EXPECT_EQ(Took(), "a.started a.frame ");
    hidden->SetActive(true);
    Loop::Get().Step(0.01f);
    // Showing enables at once, but Started waits for the next frame. b's teller was attached
    // later, so its frame call follows a's.
    EXPECT_EQ(Took(), "b.enabled b.started a.frame b.frame ");
    a->DestroyNow();
    // The whole tree is disabled before the first Destroyed, parents ahead of children, all within
    // DestroyNow.
    EXPECT_EQ(Took(), "a.disabled b.disabled a.destroyed b.destroyed ");
}

TEST_F(Objects, ADestroyedObjectReadsAsAbsentAtOnceAndMayDestroyItselfInItsOwnCall) {
    class Suicidal : public Component {
    public:
        void Frame() override {
            const Ref<SceneObject> self = &Object();
            Object().Destroy();
            // Destroy ends the object's life at once, so the reference reads as null although the
            // object is freed only at the end of the frame.
            EXPECT_FALSE(self);
            EXPECT_THAT([&] { self->Name(); }, testing::ThrowsMessage<AbsentError>(testing::StartsWith(
                                                   "SceneObject is absent (src/platform/objects/objects_test.cpp:")));
            EXPECT_EQ(Object().Name(), "a");  // the memory outlives the running call
        }
    };
    SceneObject* a = SceneObject::Create("a");
    const Ref<SceneObject> ref = a;
    a->Add<Suicidal>();
    Loop::Get().Step(0.01f);
    EXPECT_FALSE(ref);
    EXPECT_EQ(Scene::Find("a"), nullptr);
}

TEST_F(Objects, HiddenObjectsKeepTheirDelayedCallsButLoseTheirRoutines) {
    Teller* teller = SceneObject::Create("a")->Add<Teller>();
    Took();
    const RoutineHandle routine = teller->StartRoutine(teller->Count(9));
    EXPECT_EQ(Took(), "a.1 ");
    teller->CallLater(0.15f, Callback(teller, &Teller::Call), 0, "later");
    teller->Object().SetActive(false);
    EXPECT_FALSE(routine.IsRunning());
    Took();
    for (int i = 0; i < 10; ++i) Loop::Get().Step(0.02f);
    // Hiding only marks the routine; the first step frees its frame, hence cleaned. The call due
    // at 0.15 comes with the eighth step, at 0.16. No frame is told, since a hidden component is
    // in no list.
    EXPECT_EQ(Took(), "a.cleaned a.call ");
    EXPECT_FALSE(teller->IsCallWaiting("later"));
}

TEST_F(Objects, RoutinesWaitInGameTime) {
    Teller* teller = SceneObject::Create("a")->Add<Teller>();
    teller->StartRoutine(teller->Count(2));
    // The routine waits until 0.1, so this step to 0.05 doesn't wake it. The next one reaches 0.1
    // and tells 2, and the last reaches 0.2, where the loop in Count ends.
    Loop::Get().Step(0.05f);
    Took();
    Loop::Get().Step(0.05f);
    EXPECT_EQ(Took(), "a.frame a.2 ");
    Loop::Get().Step(0.1f);
    EXPECT_EQ(Took(), "a.frame a.cleaned ");
}

TEST_F(Objects, RoutinesOfAFrameGoOnInTheNext) {
    class Starter : public Component {
    public:
        void Frame() override {
            // The exchange gives false the first time only, so later frames start no second
            // routine.
            if (!std::exchange(m_hasStarted, true)) StartRoutine(Wait());
        }
        Routine Wait() {
            g_told += "begun ";
            co_await NextFrame();
            g_told += "next ";
        }

    private:
        bool m_hasStarted = false;
    };
    SceneObject::Create("a")->Add<Starter>();
    Loop::Get().Step(0.03f);
    // Routines run after the frame calls of the same step, yet this one must not go on in the
    // frame in which it began to wait.
    EXPECT_EQ(Took(), "begun ");
    Loop::Get().Step(0.03f);
    EXPECT_EQ(Took(), "next ");
}

TEST_F(Objects, CopiesPointAtThemselvesInsideAndAtTheSameThingsOutside) {
    SceneObject* outside = SceneObject::Create("outside");
    SceneObject* row = SceneObject::Create("Row_1");
    SceneObject* inner = SceneObject::Create("inner", row);
    inner->SetActive(false);
    auto* teller = row->Add<Teller>();
    auto* below = inner->Add<Teller>();
    teller->number = 7;
    // These references cover the cases: an object inside the copied tree, components inside it
    // including the teller itself, and, for below, an object outside.
    teller->other = inner;
    teller->tellers = {below, teller};
    below->other = outside;
    inner->Bind(WidgetNotice::Click, teller, FindOperation(*teller, "Call"));

    SceneObject* copy = row->Clone(outside);
    EXPECT_EQ(copy->Name(), "Row_1(Clone)");
    auto* twin = copy->Get<Teller>();
    SceneObject* innerTwin = copy->Find("inner");
    EXPECT_EQ(twin->number, 7);
    EXPECT_EQ(twin->other, innerTwin);
    EXPECT_EQ(twin->tellers.at(0).Get(), innerTwin->Get<Teller>());
    EXPECT_EQ(twin->tellers.at(1).Get(), twin);
    EXPECT_EQ(innerTwin->Get<Teller>()->other, outside);
    EXPECT_FALSE(innerTwin->IsActiveSelf());
    Took();
    innerTwin->Notify(WidgetNotice::Click);
    // The copied binding calls the twin, not the original, which the copy's name shows.
    EXPECT_EQ(Took(), "Row_1(Clone).call ");
}

TEST_F(Objects, PlacesFollowTheParent) {
    SceneObject* parent = SceneObject::Create("parent");
    parent->SetLocalPosition({1, 2, 3});
    parent->SetLocalEuler({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    SceneObject* child = SceneObject::Create("child", parent);
    // Doubled by the parent's scale this is (0, 0, 2), turned by 90 degrees (2, 0, 0), and moved
    // by (1, 2, 3) it comes to (3, 2, 3).
    child->SetLocalPosition({0, 0, 1});
    // A positive yaw turns +z to +x.
    EXPECT_LT(Distance(child->Position(), {3, 2, 3}), 1e-5f);
    EXPECT_NEAR(child->Euler().y, 90, 1e-3f);
    child->SetParent(nullptr, true);
    EXPECT_LT(Distance(child->Position(), {3, 2, 3}), 1e-5f);
    child->SetLocalEuler({0, -10, 0});
    // Angles are read back from 0 to 360, so -10 comes as 350.
    EXPECT_NEAR(child->LocalEuler().y, 350, 1e-3f);
}

TEST_F(Objects, FailingCallsDoNotStopTheOthers) {
    // Static because a local class can't use the function's ordinary variables; set to zero apart
    // from that, so that a repeated run counts afresh.
    static int frames;
    frames = 0;
    class Failing : public Component {
    public:
        void Frame() override {
            ++frames;
            // Counted before it fails, so two frames show that the second component ran after the
            // first one's failure.
            Need(static_cast<int*>(nullptr));
        }
    };
    SceneObject* a = SceneObject::Create("a");
    a->Add<Failing>();
    a->Add<Failing>();
    SetLogSink([](LogKind, std::string_view) {});
    Loop::Get().Step(0.01f);
    SetLogSink(nullptr);
    EXPECT_EQ(frames, 2);
}

TEST_F(Objects, WhatWasDestroyedRunsNoMoreInTheSameFrame) {
    class Killer : public Component {
    public:
        Ref<SceneObject> victim;
        void Frame() override {
            if (victim) victim->Destroy();
        }
    };
    auto* killer = SceneObject::Create("killer")->Add<Killer>();
    SceneObject* victim = SceneObject::Create("b");
    victim->Add<Teller>();
    // Lets both components start first. The killer was attached earlier, so in the next step it
    // destroys b before b's own frame call would come.
    Loop::Get().Step(0.01f);
    killer->victim = victim;
    Took();
    Loop::Get().Step(0.01f);
    EXPECT_EQ(Took(), "b.disabled b.destroyed ");
}

TEST_F(Objects, WhatStepsMoveIsDrawnEvenlyAndTheGameNeverSeesIt) {
    class Walker : public Component {
    public:
        float drawn = 0;
        void FixedStep() override { Object().SetPosition(Object().Position() + Vector3{0.1f, 0, 0}); }
        // Steps move by 0.1, so a remainder near zero means that Frame sees the stepped place and
        // never one drawn in between.
        void Frame() override { EXPECT_NEAR(std::remainder(Object().Position().x, 0.1f), 0, 1e-4f); }
        void Drawing() override { drawn = Object().Position().x; }
    };
    SceneObject* object = SceneObject::Create("walker");
    object->Add<SmoothMove>();
    auto* walker = object->Add<Walker>();
    for (int i = 0; i < 5; ++i) Loop::Get().Step(1 / 30.0f);
    for (int i = 0; i < 20; ++i) {
        const float before = walker->drawn;
        Loop::Get().Step(1 / 30.0f);  // one step or two
        // 0.1 per step of 0.02 is 5 a second, or about 0.167 per frame. Without smoothing the
        // frames would move by 0.1 or 0.2, as they hold one step or two.
        EXPECT_NEAR(walker->drawn - before, 0.1f / 0.02f / 30, 1e-3f);
    }
    object->SetPosition({50, 0, 0});  // a jump is no walk
    Loop::Get().Step(0.001f);
    // Blending from the old place would draw the walker somewhere short of 50.
    EXPECT_GE(walker->drawn, 50);
}

/*
 * Checks when tasks come due, how they end, and what happens when a callback removes, releases or
 * destroys its own task. Most cases drive a manager of their own step by step; the timers use the
 * shared one.
 */
#include "framework/time/time_task.h"

#include <gtest/gtest.h>

#include "framework/time/timers.h"
#include "support/test_client.h"

namespace {
class Scheduler : public testing::Test {
protected:
    TimeTaskManager manager;
    int32_t calls = 0, ends = 0;
    const Callback<void()> count = [this] { ++calls; };
    const Callback<void()> end = [this] { ++ends; };

    // Update takes its step from Clock::Delta, so the clock has to enter a fixed step first. The
    // manager is a parameter so that the shared instance can be driven as well.
    static void Step(TimeTaskManager& tasks, int32_t steps = 1) {
        for (; steps > 0; --steps) {
            Clock::BeginFrame(Clock::kFixedStep);
            Clock::BeginFixedStep();
            tasks.Update();
            Clock::EndFixedSteps();
        }
    }
    void Step(int32_t steps = 1) { Step(manager, steps); }
};
}  // namespace

TEST_F(Scheduler, ADelayRunsOnceInItsStep) {
    // Pairs of a delay and the step in which it runs. The rounded float sum of fifty steps stays
    // short of 1, hence 51.
    const std::pair<float, int32_t> cases[] = {{0.1f, 6}, {0.02f, 1}, {0.005f, 1}, {0, 1}, {-3, 1}, {1, 51}};
    for (const auto& [seconds, step] : cases) {
        calls = 0;
        manager.AddTask(count, seconds);
        Step(step - 1);
        EXPECT_EQ(calls, 0) << seconds;
        Step();
        EXPECT_EQ(calls, 1) << seconds;
        Step(60);
        EXPECT_EQ(calls, 1) << seconds;
    }
}

TEST_F(Scheduler, PeriodsAreMadeUpForAndTheEndComesLast) {
    TimeTask task(count, 5, 2, end);
    // Periods end at 2 and 4, leaving 0.5. The next 1.5 fill a third one and bring the time to 6,
    // past the target of 5.
    EXPECT_FALSE(task.Update(4.5f));
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(task.Update(1.5f));
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(task.GetRemainingTime(), -1);
}

TEST_F(Scheduler, APeriodOfNothingRunsOnceAStep) {
    manager.AddTask(count, 0, 0);
    // Too small to change a float of 0.02 when subtracted, so it has to count as no period.
    manager.AddTask(count, 0, 1e-30f);
    Step(3);
    EXPECT_EQ(calls, 6);
}

TEST_F(Scheduler, NothingRunsAfterRemoval) {
    TimeTaskManager::Task itself, later;
    // The period fits into one step about four times, and the end is due in it too; removal in the
    // first call cancels all of that. Work afterwards must not revive the other task.
    itself = manager.AddTask([&] { ++calls, manager.RemoveTask(itself), manager.RemoveTask(later), later->Work(); },
                             0.02f, 0.005f, end);
    later = manager.AddTask(count, 0, 0.02f);
    Step(3);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(ends, 0);
    manager.RemoveTask(manager.AddTask(count, 0));
    Step();
    EXPECT_EQ(calls, 1);
}

TEST_F(Scheduler, PauseNoUseAndNewTargets) {
    const auto paused = manager.AddTask(count, 1, 0.5f, end);
    Step(10);
    paused->Stop();
    Step(500);
    EXPECT_NEAR(paused->GetRemainingTime(), 0.8f, 1e-5f);
    paused->Work();
    paused->NoUse();
    // About 0.2 seconds have passed, so the new target is already behind and the next step brings
    // the end.
    paused->ChangeTargetTime(0.1f);
    Step();
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(ends, 1);
}

TEST_F(Scheduler, ReleaseInsideACallbackEndsEverything) {
    // The task added after the release belongs to the emptied manager and still runs.
    manager.AddTask([&] { ++calls, manager.Release(), manager.AddTask(end, 0); }, 0, 0.02f);
    manager.AddTask(count, 0, 0.02f);
    Step(3);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(ends, 1);
}

TEST_F(Scheduler, ATimerEndsWithItsOwner) {
    auto& shared = TimeTaskManager::instance();
    std::unique_ptr<Timer> timer;
    // Destroys the timer from within its own callback, with further periods of the same step
    // outstanding.
    timer = std::make_unique<Timer>(0.005f, Timer::kForever, [&] { ++calls, timer.reset(); });
    // An interval of 0 is refused: neither of its callbacks may run, so the single end comes from
    // the other timer.
    Timer refused(0, 10, count, end), once(0.02f, end);
    Step(shared, 3);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(ends, 1);
    shared.Release();
}

// The lowest int is written as a difference because 2147483648 does not fit an int literal.
TEST(Counter, Wraps) { EXPECT_EQ(Counter(2147483647).Add(1), -2147483647 - 1); }

TEST(Delay, ShowsItsObjectLater) {
    TestClient client;
    SceneObject* object = SceneObject::Create();
    object->Add("Delay");
    client.Advance(0.5f);
    EXPECT_FALSE(object->IsActive());
    client.Advance(0.6f);
    EXPECT_TRUE(object->IsActive());
}

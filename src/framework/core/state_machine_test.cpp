/*
 * Drives an FSMMachine with states that write each call into a diary, so that one string shows the
 * order of calls: +a for Enter, a space and a for Update, -a for Release. The hooks let a state
 * ask for another one, or throw, from inside such a call.
 */
#include "framework/core/state_machine.h"

#include <gtest/gtest.h>

#include "support/heard_log.h"

namespace {
struct Diary {
    std::string text;
};
struct Step : IState<Diary> {
    explicit Step(std::string its) : name(std::move(its)) {}
    // The diary is written before the hook runs, so a call that throws still shows.
    void Enter(Diary& diary) override { diary.text += "+" + name, Do(atEnter); }
    void Update(Diary& diary) override { diary.text += " " + name, Do(atUpdate); }
    void Release(Diary& diary) override { diary.text += "-" + name, Do(atRelease); }
    static void Do(const std::function<void()>& what) {
        if (what) what();
    }
    std::string name;
    std::function<void()> atEnter, atUpdate, atRelease;
};
class Machine : public testing::Test {
protected:
    std::string Update(int32_t times = 1) {
        diary.text.clear();
        for (; times > 0; --times) machine.Update(diary);
        return diary.text;
    }
    Diary diary;
    FSMMachine<Diary, Step> machine;
    std::shared_ptr<Step> a = std::make_shared<Step>("a"), b = std::make_shared<Step>("b"),
                          c = std::make_shared<Step>("c");
};
}  // namespace

TEST_F(Machine, TheLastRequestTakesOverInsideTheUpdate) {
    machine.NextState(b);
    machine.NextState(a);
    // Nothing runs yet, so GetState tells the waiting state.
    EXPECT_EQ(machine.GetState(), a);
    EXPECT_EQ(Update(2), "+a a");
    a->atUpdate = [&] { machine.NextState(b); };
    a->atRelease = [&] { machine.NextState(c); };
    // Release replaces b by c before the machine reads whom to enter, so b never starts.
    EXPECT_EQ(Update(2), " a-a+c c");
    machine.NextState(c);
    // Asking for the running state ends it and starts it again.
    EXPECT_EQ(Update(), " c-c+c");
}

TEST_F(Machine, ARequestInsideEnterGetsItsOwnEnter) {
    a->atEnter = [&] { machine.NextState(b); };
    machine.NextState(a);
    EXPECT_EQ(Update(3), "+a a-a+b b");
}

TEST_F(Machine, ARequestTakenBackInReleaseLeavesTheOldState) {
    machine.NextState(a);
    Update();
    a->atRelease = [&] { machine.NextState(nullptr); };
    machine.NextState(b);
    EXPECT_EQ(Update(2), " a-a a");
}

TEST_F(Machine, AnErrorEndsOneCallOnly) {
    const HeardLog log;
    const auto fail = [] { throw std::runtime_error("no luck"); };
    a->atEnter = a->atUpdate = a->atRelease = fail;
    machine.NextState(a);
    EXPECT_EQ(Update(2), "+a a");
    machine.NextState(b);
    EXPECT_EQ(Update(2), " a-a+b b");
    // One line for each failure of a: in Enter, in two updates and in Release.
    EXPECT_EQ(HeardLog::Lines().size(), 4u);
}

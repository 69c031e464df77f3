#include "game/red_dots.h"

#include <gtest/gtest.h>

namespace {
struct Widget : Tracked {
    std::string shown;
    void Show(bool isShown) { shown += isShown ? '1' : '0'; }
};
struct Dot : XRedDot {
    using XRedDot::XRedDot;
    bool CheckDotState() override {
        ++checks;
        if (inside) inside();
        return state;
    }
    bool state = true;
    int32_t checks = 0;
    std::function<void()> inside;
};
std::shared_ptr<Dot> Enter(XRedDotEnum id, Widget* widget) {
    auto dot = std::make_shared<Dot>(id, widget ? Callback(widget, &Widget::Show) : Callback<void(bool)>());
    XRedDotMgr::instance().InitRedDot(dot);
    return dot;
}
}  // namespace

TEST(RedDots, ShowTheStateOfTheOneThatIsEntered) {
    XRedDotMgr& dots = XRedDotMgr::instance();
    Widget first, second;
    Enter(XRedDotEnum::Skill, &first);
    const auto dot = Enter(XRedDotEnum::Skill, &second);
    dot->state = false;
    dots.UpdateRedDot({XRedDotEnum::Guild, XRedDotEnum::Skill});
    dots.UpdateRedDot(XRedDotEnum::Skill, true);
    EXPECT_EQ(first.shown, "1");
    EXPECT_EQ(second.shown, "101");
    EXPECT_EQ(dot->checks, 2);

    dots.RemoveRedDot(XRedDotEnum::Skill);
    dots.UpdateRedDot(XRedDotEnum::Skill);
    EXPECT_EQ(dot->checks, 2);
    EXPECT_EQ(dot->mEdot, XRedDotEnum::NONE);
}

TEST(RedDots, LeaveWithTheirWidget) {
    XRedDotMgr& dots = XRedDotMgr::instance();
    Widget widget;
    EXPECT_EQ(Enter(XRedDotEnum::NONE, &widget)->checks, 0);
    EXPECT_EQ(Enter(XRedDotEnum::Mail, nullptr)->checks, 0);
    EXPECT_EQ(dots.GetRedDot(XRedDotEnum::Mail), nullptr);
    {
        Widget gone;
        Enter(XRedDotEnum::Mail, &gone);
    }
    dots.UpdateRedDot(XRedDotEnum::Mail);
    EXPECT_EQ(dots.GetRedDot(XRedDotEnum::Mail), nullptr);

    const auto dot = Enter(XRedDotEnum::Guild, &widget);
    dot->inside = [&] { dots.RemoveRedDot(XRedDotEnum::Guild); };  // a check may end in its own removal
    dots.UpdateRedDot(XRedDotEnum::Guild);
    EXPECT_EQ(widget.shown, "1");
}

#include "framework/core/event_bus.h"

#include <gtest/gtest.h>

#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/core/game_events.h"
#include "framework/core/network_events.h"
#include "framework/core/report_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"

namespace {
// Notes what reached it, and does something inside a call when a test asks for it.
struct Listener : Tracked {
    std::string heard;
    std::function<void()> inside;

    void Note(std::string_view what) {
        heard += what;
        if (inside) inside();
    }
    void Plain() { Note("p"); }
    void Other() { Note("o"); }
    void Number(int32_t value) { Note(ToText(value)); }
    void Text(const std::string& text) { Note(text); }
};
}  // namespace

TEST(EventBus, RemoveTakesTheLastEqualHandler) {
    UIEventManager bus;
    Listener a, b;
    bus.OnEvent(UIEventEnum::Refresh_Buff);
    bus.AddEvent(UIEventEnum::Refresh_Buff, &a, &Listener::Plain);
    bus.AddEvent(UIEventEnum::Refresh_Buff, &a, &Listener::Other);
    bus.AddEvent(UIEventEnum::Refresh_Buff, &a, &Listener::Plain);
    bus.RemoveEvent(UIEventEnum::Refresh_Buff, &b, &Listener::Plain);
    bus.RemoveEvent(UIEventEnum::Refresh_Buff, &a, &Listener::Plain);
    bus.OnEvent(UIEventEnum::Refresh_Buff);
    EXPECT_EQ(a.heard, "po");
}

TEST(EventBus, ARaiseWalksTheListThatItTook) {
    UIEventManager bus;
    Listener first, second, late;
    first.inside = [&] {
        bus.RemoveEvent(UIEventEnum::Refresh_Buff, &first, &Listener::Plain);
        bus.RemoveEvent(UIEventEnum::Refresh_Buff, &second, &Listener::Plain);
        bus.AddEvent(UIEventEnum::Refresh_Buff, &late, &Listener::Plain);
    };
    bus.AddEvent(UIEventEnum::Refresh_Buff, &first, &Listener::Plain);
    bus.AddEvent(UIEventEnum::Refresh_Buff, &second, &Listener::Plain);
    bus.OnEvent(UIEventEnum::Refresh_Buff);
    EXPECT_EQ(second.heard + "|" + late.heard, "p|");
    bus.OnEvent(UIEventEnum::Refresh_Buff);
    EXPECT_EQ(first.heard + "|" + second.heard + "|" + late.heard, "p|p|p");
}

TEST(EventBus, OneFailingOrGoneHandlerLeavesTheOthers) {
    UIEventManager bus;
    Listener failing, last;
    failing.inside = [] { Need(static_cast<int*>(nullptr)); };
    bus.AddEvent(UIEventEnum::NewMessage, &failing, &Listener::Text);
    {
        Listener gone;
        bus.AddEvent(UIEventEnum::NewMessage, &gone, &Listener::Text);
    }
    bus.AddEvent(UIEventEnum::NewMessage, &last, &Listener::Text);
    DebugHelper::SetError(true);
    testing::internal::CaptureStderr();
    bus.OnEvent(UIEventEnum::NewMessage, "hello");
    const std::string log = testing::internal::GetCapturedStderr();
    DebugHelper::SetError(false);
    EXPECT_EQ(last.heard, "hello");
    EXPECT_NE(log.find("RunningLog log:  action run error, eventName is NewMessageex is "), std::string::npos) << log;
}

// The bag opens its panels in any order: some want the number of new cells, others only the news.
TEST(EventBus, BothFormsOfAKeyStandTogether) {
    UIEventManager bus;
    Listener plain, number;
    bus.AddEvent(UIEventEnum::UnlockPackage, &plain, &Listener::Plain);
    bus.AddEvent(UIEventEnum::UnlockPackage, &number, &Listener::Number);
    bus.OnEvent(UIEventEnum::UnlockPackage, 6);
    bus.OnEvent(UIEventEnum::UnlockPackage);
    EXPECT_EQ(plain.heard + "|" + number.heard, "p|6");
}

TEST(EventBus, EveryBusHasItsOwnSlot) {
    Listener listener;
    Listen(UIEventEnum::NewMessage, &listener, &Listener::Text);
    SingleInstance<UIEventManager>::instance().OnEvent(UIEventEnum::NewMessage, "x");
    Raise(GameEventEnum::Login_GameServer, 111);
    StopListening(UIEventEnum::NewMessage, &listener, &Listener::Text);
    EXPECT_EQ(listener.heard, "x");
}

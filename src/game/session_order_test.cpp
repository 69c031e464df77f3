/*
 * Checks that steps run by their place in the enumeration, past an empty place and a throwing
 * step.
 */
#include "game/session_order.h"

#include <gtest/gtest.h>

namespace {
enum class Order : uint8_t { First, Empty, Failing, Last, Count };
std::string g_ran;
// Entered last to first, so only the enumeration can give the expected order.
const Step last{Order::Last, [] { g_ran += "last "; }};
const Step failing{Order::Failing, [] { throw std::runtime_error("no luck"); }};
const Step first{Order::First, [] { g_ran += "first "; }};
}  // namespace

TEST(SessionOrder, RunsStepsInTheirOrderWhateverFailsOrIsMissing) {
    SetLogSink([](LogKind, std::string_view) {});
    ::Run<Order>();
    SetLogSink(nullptr);
    EXPECT_EQ(g_ran, "first last ");
    EXPECT_DEATH(Steps<Order>::Enter(Order::First, [] {}), "two steps");
}

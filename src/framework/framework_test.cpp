/*
 * Checks four helpers one by one: name search, hourly calls, a thing moving along a curve and the
 * remote log. The middle two pass time with TestClient's Advance, while the log test waits for
 * real threads.
 */
#include <gmock/gmock.h>

#include "framework/core/remote_log.h"
#include "framework/helpers/fuzzy_search.h"
#include "framework/time/whole_hours.h"
#include "platform/objects/scene_object.h"
#include "scene/helper_curve.h"
#include "support/road.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "support/web_server.h"

using testing::ElementsAre;

TEST(FuzzySearch, FindsNamesThatHoldAllCharacters) {
    FuzzySearching<int32_t> search;
    search.AddNode("长刀", 1);
    search.AddNode("刀鞘", 2);
    search.AddNode("", 3);
    EXPECT_THAT(search.SearchItem("刀"), ElementsAre(1, 2));
    // The order of the characters doesn't matter and the space is skipped.
    EXPECT_THAT(search.SearchItem("刀 长"), ElementsAre(1));
    for (const char* none : {"", "  ", "刀剑"}) EXPECT_TRUE(search.SearchItem(none).empty()) << none;
}

TEST(WholeHours, CallFromTheNextOneOn) {
    TestClient client;
    SceneObject::Create("timers")->Add<RunningTimers>();
    auto& hours = WholePointTime::instance();
    int32_t calls = 0;
    hours.Add([&] { calls += 100; });  // before the start: forgotten
    // This is 10:59:50, so 9 seconds stay short of the hour and 2 more pass it.
    hours.Start(10 * 3600 + 3590);
    hours.Add([&] { ++calls; });
    client.Advance(9);
    EXPECT_EQ(calls, 0);
    client.Advance(2);
    EXPECT_EQ(calls, 1);
    client.Advance(3660);  // timers lose a little in an hour
    EXPECT_EQ(calls, 2);
    hours.Stop();
    client.Advance(3600);
    EXPECT_EQ(calls, 2);
}

TEST(BentWays, EndAtTheirTarget) {
    TestClient client;
    // Ref, not a plain pointer, so that the last check can see that the object is gone.
    const Ref<SceneObject> target = SceneObject::Create(), thing = SceneObject::Create();
    target->SetLocalPosition({4, 0, 0});
    auto* curve = thing->Add<HelperCurve>();
    curve->EndPoint = {2, 0, 0};
    curve->axis = HelperCurve::AXIS::Z;
    curve->tragetTran = target;
    client.Advance(0.25f);
    EXPECT_GT(std::fabs(thing->LocalPosition().y), 0.2f);
    client.Advance(0.3f);
    EXPECT_GT(thing->LocalPosition().x, 1.9f);
    client.Advance(1);
    EXPECT_FALSE(thing);
}

TEST(RemoteLog, SendsWhatWaitsOnceSomebodyListens) {
    WebServer console;  // takes any line that a request could begin with
    // Waits in the queue, as nothing has started yet.
    Debuger::LogWarning("开 one");
    // Start wants host:port without the scheme.
    Debuger::instance().Start(console.Url("").substr(std::string("http://").size()));
    // The blank line at the end completes what the server takes for a request.
    Debuger::LogError("GET two HTTP/1.1\r\n\r\n");
    Debuger::instance().Stop();
    ASSERT_TRUE(Road::Until([&] { return !console.Requests().empty(); }));
    // The request begins with the first record, whose text opens with a bracket.
    EXPECT_THAT(console.Requests()[0].method, testing::HasSubstr("["));
}

/*
 * The tests register rules of their own over two flags, hang dots on scene objects and check which
 * are active after an update, after mere time, or behind a locked feature. The flags and the
 * manager outlast a single test, so the tests that use the flags reset them first.
 */
#include "game/red_dots.h"

#include <gtest/gtest.h>

#include "game/feature_lock.h"
#include "platform/objects/scene_object.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
bool g_hasSkill = false, g_hasMail = false;
// Above every number the enum names, so no real rule is replaced.
constexpr auto kSkill = static_cast<XRedDotEnum>(9001), kMail = static_cast<XRedDotEnum>(9002),
               kBar = static_cast<XRedDotEnum>(9003), kServers = static_cast<XRedDotEnum>(9004);
const RedDotRule s_skill{kSkill, [] { return g_hasSkill; }};
const RedDotRule s_mail{kMail, [] { return g_hasMail; }};
// kServers has no rule and can be lit only by being told.
const RedDotRule s_bar{kBar, {kSkill, kMail, kServers}};

SceneObject* Mark(XRedDotEnum kind) {
    SceneObject* mark = SceneObject::Create("dot");
    mark->Add<Reminder>()->SetKind(kind);
    return mark;
}
}  // namespace

TEST(RedDots, TellEveryDotAndWhatLeadsThere) {
    g_hasSkill = g_hasMail = false;
    XRedDotMgr& dots = XRedDotMgr::instance();
    SceneObject *skill = Mark(kSkill), *second = Mark(kSkill), *bar = Mark(kBar);
    EXPECT_FALSE(skill->IsActiveSelf() || bar->IsActiveSelf());
    g_hasSkill = true;
    dots.UpdateRedDot(kSkill);
    EXPECT_TRUE(skill->IsActiveSelf() && second->IsActiveSelf() && bar->IsActiveSelf());
    // The list still holds the destroyed dot, which the next update has to pass over.
    second->Destroy();
    g_hasSkill = false;
    dots.UpdateRedDot({kMail, kSkill});
    EXPECT_FALSE(skill->IsActiveSelf() || bar->IsActiveSelf());
    // No update follows: SetKind asks the rule itself.
    g_hasMail = true;  // seen by a dot that appears only now
    EXPECT_TRUE(Mark(kMail)->IsActiveSelf());
}

TEST(RedDots, BelieveTheServerUntilARuleLooks) {
    g_hasSkill = g_hasMail = false;
    XRedDotMgr& dots = XRedDotMgr::instance();
    SceneObject *server = Mark(kServers), *skill = Mark(kSkill), *bar = Mark(kBar);
    dots.UpdateRedDot(kServers, true);
    dots.UpdateRedDot(kSkill, true);
    EXPECT_TRUE(skill->IsActiveSelf());
    // kServers keeps its told value for want of a rule, and keeps the bar lit; kSkill has one,
    // which says false.
    dots.UpdateRedDot({kServers, kSkill});
    EXPECT_TRUE(server->IsActiveSelf() && bar->IsActiveSelf());
    EXPECT_FALSE(skill->IsActiveSelf());
    // Forget leaves the dots on the screen as they are, so IsShown is asked instead.
    dots.Forget();  // another role
    EXPECT_FALSE(dots.IsShown(kServers));
}

TEST(RedDots, FollowTheClockByThemselves) {
    TestClient client;
    g_hasSkill = false;
    const SceneObject* skill = Mark(kSkill);
    client.Advance(0.1f);
    g_hasSkill = true;
    // Longer than the five after which the frame hook looks again, and nobody calls UpdateRedDot.
    client.Advance(6);
    EXPECT_TRUE(skill->IsActiveSelf());
}

// Also when the server says that something waits there.
TEST(RedDots, AreSilentBehindAPadlock) {
    PracticeWorld world(PracticeWorld::Who::New);
    XRedDotMgr& dots = XRedDotMgr::instance();
    int32_t locked = 0;
    for (const char* place : {"FunctionList", "UIForge", "UIMainCharacter"}) {
        if (place[0] == 'U') UIManager::instance().OpenAlone(place);
        world.Advance(0.5f);
        for (const FeatureLock* lock : world.Find(place)->AllBelow<FeatureLock>()) {
            const auto* mark = lock->Object().GetBelow<Reminder>();
            if (!lock->BarsTouches() || !mark || mark->m_kind == 0) continue;
            const auto kind = static_cast<XRedDotEnum>(mark->m_kind);
            // A told value goes before any rule, so only the lock or a switched-off entry can
            // still make the answer false.
            dots.UpdateRedDot(kind, true);
            EXPECT_FALSE(dots.IsShown(kind)) << place << "/" << lock->Object().Name();
            ++locked;
        }
    }
    // Without this the test would also pass if it found no locked dot at all.
    EXPECT_GT(locked, 10);
}

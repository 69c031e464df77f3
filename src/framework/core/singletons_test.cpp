/*
 * Checks that singletons can be replaced while in use: managers through Destroy and Renew, scene
 * components through the end of their objects.
 */
#include "framework/core/singletons.h"

#include <gtest/gtest.h>

#include "framework/core/game_events.h"
#include "support/test_client.h"

namespace {
struct Manager : SingleInstance<Manager> {
    // Static, so that the count covers the old and the new manager.
    static inline int32_t heard = 0;
    int32_t inits = 0;
    void OnInit() override {
        ++inits;
        Listen(GameEventEnum::Enter_Game, this, &Manager::Hear);
    }
    void Hear() { ++heard; }
    int32_t EndItself() {
        Destroy();
        // Destroy empties the slot but keeps the memory until the frame is over, so inits goes
        // from 1 to 2 here.
        return ++inits;  // still there
    }
};
struct InScene : SceneSingleInstance<InScene> {
    static constexpr const char* kName = "InScene";
};
struct Player : SceneSingleInstanceNoCreate<Player> {};
}  // namespace

TEST(Singletons, AManagerMayEndItselfAndComesBackFresh) {
    TestClient client;
    Manager::instance().Init();
    EXPECT_EQ(Manager::instance().EndItself(), 2);
    EXPECT_EQ(Manager::instance().inits, 0);
}

TEST(Singletons, ARenewedManagerListensInTheOldOnesPlace) {
    TestClient client;
    Manager::instance().Init();
    Manager::Renew();
    EXPECT_EQ(Manager::instance().inits, 1);
    Raise(GameEventEnum::Enter_Game);
    // Both managers subscribed; 2 would mean that the old one still listens.
    EXPECT_EQ(Manager::heard, 1);
}

TEST(Singletons, ComponentsFollowTheirObjects) {
    TestClient client;
    EXPECT_EQ(Player::instance(), nullptr);
    EXPECT_THROW(Player::instance()->Object(), AbsentError) << "ends one handler, not the process";
    auto* player = SceneObject::Create()->Add<Player>();
    auto* newer = SceneObject::Create()->Add<Player>();
    EXPECT_EQ(Player::instance(), newer);
    newer->Object().Destroy();
    // The older player lives on but doesn't get the slot back.
    EXPECT_EQ(Player::instance(), nullptr);
    EXPECT_TRUE(player->IsActive());

    InScene* made = InScene::instance();
    EXPECT_EQ(made->Object().Name(), "InScene");
    made->Object().Destroy();
    client.Advance(0.1f);
    // The slot's object is gone, so this call makes another.
    EXPECT_TRUE(InScene::instance());
}

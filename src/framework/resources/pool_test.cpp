/*
 * Follows two units of one name through spawning, freeing and clearing, and checks that freed
 * units come back, that another class gets nothing and that destroyed units are skipped.
 */
#include "framework/resources/pool.h"

#include <gtest/gtest.h>

#include "support/test_client.h"

namespace {
class Plate : public GameUnitBase<> {};
class Drop : public GameUnitBase<> {};
}  // namespace

TEST(PoolManager, GivesFreedUnitsAgain) {
    TestClient client;
    PoolManager& pools = PoolManager::instance();
    Plate* plate = pools.Spawn<Plate>("NPCBind");
    Plate* other = pools.Spawn<Plate>("NPCBind");
    EXPECT_NE(plate, other);
    EXPECT_EQ(plate->m_resourceName, "NPCBind");
    auto* npc = SceneObject::Create("npc");
    plate->Object().SetParent(npc);
    pools.Free("NPCBind", plate);
    // Were plate stored twice, both of the next two successful spawns would give it out.
    pools.Free("NPCBind", plate);
    EXPECT_FALSE(plate->Object().IsActive());
    EXPECT_EQ(plate->Object().Path(), "PoolManager/Set [NPCBind]/NPCBind");
    EXPECT_EQ(pools.Spawn<Drop>("NPCBind"), nullptr) << "the name belongs to another class";
    EXPECT_EQ(pools.Spawn<Plate>("NPCBind"), plate);
    EXPECT_TRUE(plate->Object().IsActive());
    EXPECT_NE(pools.Spawn<Plate>("NPCBind"), plate);

    pools.Free("NPCBind", plate);
    plate->Destroy();  // behind the pool's back
    EXPECT_TRUE(pools.Spawn<Plate>("NPCBind"));

    const Ref<Plate> late = other;
    // Out of the holder, since Clear destroys that with everything below it.
    other->Object().SetParent(npc);
    pools.Clear();
    EXPECT_TRUE(late) << "units in use are not touched";
    EXPECT_EQ(pools.Root()->ChildCount(), 0u);
    // Its pool is gone, so Free destroys it.
    pools.Free("NPCBind", other);
    EXPECT_FALSE(late) << "nobody else would ever end it";
}

/*
 * Plays one session with Aegis through the real window against the practice server: a raise, a
 * purification, then a raise without money. The steps build on each other, as each starts from the
 * level and page that the last one left.
 */
#include <gtest/gtest.h>

#include "features/cimelia/cimelia_window.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
UICimeliaDataMgr& Treasures() { return UICimeliaDataMgr::instance(); }
}  // namespace

TEST(Cimelia, AreRaisedPurifiedAndOfferWhatLacks) {
    using enum CimeliaType;
    PracticeWorld world;
    // Level 10 still belongs to step 0 with all its stars, and level 11 is the first of step 1.
    EXPECT_EQ(UICimeliaDataMgr::StepOf(10), 0);
    EXPECT_EQ(UICimeliaDataMgr::StarsOf(10), 10);
    EXPECT_EQ(UICimeliaDataMgr::StepOf(11), 1);
    if (const Ref<IUIPanel> window = UIManager::instance().OpenAlone("UICimelia")) window->SetCommand("2");
    world.Advance(1.5f);
    UIManager::instance().OpenInstead("UIMall");  // from there he comes back to the same one
    world.Advance(0.5f);
    world.Click("UIMall/(Exit)Button");
    world.Advance(0.5f);
    const int32_t level = Treasures().Find(Aegis)->m_level;
    const int64_t owned = UICimeliaDataMgr::GetMyCimeliaOwn(Aegis);
    world.Click("UICimelia/LevelUp");
    // Dropped by the request pause, which is why the level below grows by exactly one.
    world.Click("UICimelia/LevelUp");  // too soon
    // Has to outlast the pause as well as the reply, because purifying shares that pause.
    world.Advance(1.5f);
    EXPECT_EQ(Treasures().Find(Aegis)->m_level, level + 1);
    EXPECT_LT(UICimeliaDataMgr::GetMyCimeliaOwn(Aegis), owned);

    // Read after the raise, so the growth in health below can come only from the purity.
    const AttributeValues plain = Treasures().ValuesOf(*Treasures().Find(Aegis));
    world.Click("UICimelia/Pure_");
    world.Advance(0.3f);
    world.Click("UICimelia/Purify");
    world.Advance(1.5f);
    EXPECT_GT(Treasures().ValuesOf(*Treasures().Find(Aegis)).at(Attribute_Type::Max_HP),
              plain.at(Attribute_Type::Max_HP));

    // Spends everything that is left, so the next level can't be covered.
    Pay(world.link, Currency_Type::Aegis, MoneyOf(*world.link.role, Currency_Type::Aegis));
    world.Advance(0.5f);
    EXPECT_FALSE(Treasures().CanRise(Aegis));
    world.Click("UICimelia/Growth_");
    world.Advance(0.3f);
    world.Click("UICimelia/LevelUp");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIQuickBuy"));
    // The offer took the place of the request, so the level is the same as after the first raise.
    EXPECT_EQ(Treasures().Find(Aegis)->m_level, level + 1);
}

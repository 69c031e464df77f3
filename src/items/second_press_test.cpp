/*
 * Runs one scenario for each row of kPresses: a paying button is clicked twice while its answer is
 * under special treatment, then once more after a wait. Wealth condenses what the role owns on the
 * server into one number, so the test needs no knowledge of what a page costs. The number has to
 * change at the first click, stay at the second and change again at the third.
 */
#include <gtest/gtest.h>

#include "features/compose/equip_compose_manager.h"
#include "items/items_practice.h"
#include "proto/bag.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kWater = 43000005;  // for rolling

struct Press {
    const char* window;
    const char* page;  // a command
    const char* button;
    GameCode answer;
    std::vector<const char*> before = {};  // what is touched first
    ComposeType recipes = ComposeType::None;
};
std::ostream& operator<<(std::ostream& out, const Press& press) { return out << press.window << press.page; }

const Press kPresses[] = {
    {"UIForge", "1", "IncreaseBtn", GameCode::cmd_gs2c_equip_intensify},
    {"UIForge", "2", "BaptizePage/RollBtn", GameCode::cmd_gs2c_equip_xilian},
    {"UIForge", "11", "BlessPanel/BlessBtn", GameCode::cmd_gs2c_item_lucky},
    {"UIForge", "12", "ConsolidatePage/ConsolidateBtn", GameCode::cmd_gs2c_equip_consolidate},
    {"UIEquipCompose", "", "Recipe/ComposeBtn", GameCode::cmd_gs2c_get_compose_item, {}, ComposeType::ItemCompose},
    {"UIEquipCompose",
     "",
     "HotEquipCompose/ComposeOrRecoveryBtn",
     GameCode::cmd_gs2c_hot_equip_compose,
     {},
     ComposeType::HotEquip},
    {"UIMall", "2", "Goods/Buy", GameCode::cmd_gs2c_money_changed},
    {"UIActionHouse", "", "BrowsePage/Buy", GameCode::cmd_gs2c_auction_buy, {"BrowsePage/Goods"}},
};

struct SecondPress : testing::TestWithParam<Press> {
    // What the role owns, as the server knows it, in one number.
    std::size_t Wealth() {
        // Only item ids, counts and three moneys go in. A step that merely altered a piece's
        // level, without taking anything, would leave the number as it was.
        std::string wealth;
        for (const auto& [slot, item] : BagSlots(*world.link.role))
            wealth += Format("{0}:{1} ", item.item_id(), item.count());
        for (const auto money : {Currency_Type::Gold_Type, Currency_Type::Shoe_Type, Currency_Type::BindGold_Type})
            wealth += ToText(MoneyOf(*world.link.role, money)) + " ";
        return std::hash<std::string>()(wealth);
    }
    PracticeWorld world;
};
}  // namespace

// Before the answer it does nothing; and when no answer comes, the button works again after a while.
TEST_P(SecondPress, PaysOnce) {
    const Press& press = GetParam();
    const std::string button = Format("{0}/{1}", press.window, press.button);
    GiveItem(world.link, kWater, 99, 0);
    // Set before the window opens, so that it opens on these recipes. The value is static and
    // outlives the case.
    if (press.recipes != ComposeType::None) EquipComposeManager::m_CurrentComposeType = press.recipes;
    UIManager::instance().OpenAlone(press.window, press.page);
    world.Advance(0.5f);
    for (const char* each : press.before) world.Click(Format("{0}/{1}", press.window, each));
    world.Advance(0.5f);
    // Comes after the opening and the first touches, so only the clicks on the button itself fall
    // under it.
    world.server.Treat(press.answer, {.times = 0});
    const std::size_t before = Wealth();
    world.Click(button);
    world.Advance(0.2f);
    const std::size_t paid = Wealth();
    // Proves that the first click was paid for. Without this, a dead button would pass the next
    // comparison too.
    EXPECT_NE(paid, before);
    world.Click(button);
    world.Advance(0.2f);
    EXPECT_EQ(Wealth(), paid);
    world.server.Untreat(press.answer);
    // Must outlast the time for which the button stays blocked; with a longer block the last click
    // would do nothing and the test would fail.
    world.Advance(6);
    world.Click(button);
    world.Advance(0.5f);
    EXPECT_NE(Wealth(), paid);
}
INSTANTIATE_TEST_SUITE_P(Pages, SecondPress, testing::ValuesIn(kPresses));

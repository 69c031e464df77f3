/*
 * Plays the main screen in a practice world: the tests send server messages or raise events, let
 * time pass, click, and then look at texts, windows and events. The waits are part of what is
 * tested, as they are chosen to lie before or after the moment when something should happen. Most
 * tests share a fixture with a ready player; the last one starts with a new player.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/chat/sms_manager.h"
#include "features/recharge/first_pay_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/character_manager.h"
#include "units/message_character_controller.h"

using namespace ProtoNetWorkMessage;

namespace {
struct MainScreenTest : testing::Test {
    // Sends one changed property as the server would and leaves 0.1 seconds for it to arrive.
    void Tell(Property_Type type, int64_t value) {
        gs2c_player_single_property message;
        message.set_type(static_cast<int32_t>(type));
        message.set_value(value);
        world.link.Send(message);
        world.Advance(0.1f);
    }
    PracticeWorld world;
};

TEST_F(MainScreenTest, ABossLosesOneBarAfterTheOther) {
    gs2c_look_info_monster look;
    look.set_id(7);
    look.set_monster_data_id(2106);
    look.set_hp(4500);
    look.set_hpmax(10'000);
    world.link.Send(look);
    world.Advance(0.5f);
    const auto boss = CharacterManager::instance().GetCharacter(7);
    // Five bars share 10000, so each holds 2000. 4500 is then two full bars and 500 in a third,
    // shown as X3.
    boss->BloodIdx = 5;
    Raise(SceneEventEnum::SeleteCharacterChange, dynamic_cast<MessageCharacterController*>(boss.Get()));
    const auto shown = [&] { return world.Text("OtherHeadInfo/HpLabel") + " " + world.Text("OtherHeadInfo/Bars"); };
    EXPECT_EQ(shown(), "500/2000 X3");
    // Exactly two bars: the upper one has to show as full, not as an empty third.
    Raise(UIEventEnum::OtherHeadHpInfoChange, 4000, 10'000);
    EXPECT_EQ(shown(), "2000/2000 X2");
    Raise(UIEventEnum::OtherHeadHpInfoChange, 0, 10'000);
    EXPECT_EQ(shown(), "0/2000 X0");
    Raise(SceneEventEnum::SeleteCharacterChange, nullptr);
    world.Advance(0.2f);
    EXPECT_TRUE(world.IsShown("OtherHeadInfo/HpLabel"));  // until its bar is empty
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("OtherHeadInfo/HpLabel"));
}

TEST_F(MainScreenTest, TheMenuMeansThePlayerForWhomItOpened) {
    std::vector<MessageCharacterController*> players;
    for (const auto& unit : CharacterManager::instance().GetNearCharacters(Helpers::playerInfo().m_pos, 100)) {
        // Other units stand near too; the menu is tested with players only.
        if (unit->Info()->m_objType == OBJECT_TYPE::NTYPE_PLAYER)
            players.push_back(dynamic_cast<MessageCharacterController*>(unit.Get()));
    }
    ASSERT_GE(players.size(), 2u);
    GameGlobalData::instance().Select(players[0]);
    world.Advance(0.5f);
    world.Click("OtherHeadInfo/Menu");
    world.Advance(0.5f);
    // The menu is still open for the first player while the selection passes to the second.
    GameGlobalData::instance().Select(players[1]);  // as a fight does
    world.Advance(0.5f);
    world.Click("UIButtonList/Buttons_4");
    // The private chat must have gone to the first.
    EXPECT_NE(SMSManager::instance().privateChatName.find(players[0]->Info()->m_name), std::string::npos);
}

TEST_F(MainScreenTest, ABuffThatEndedWithoutALinkIsGone) {
    // One buff is entered here directly, the other is asked of the server below.
    MainCharacterBuffs::instance().Add({{20121, 1, 1}});
    StrengthenRole(world.link, 500701);
    world.Advance(2);
    EXPECT_EQ(MainCharacterBuffs::instance().GetBuffList().size(), 2u);  // the server decides
    world.LoseLink();
    world.Advance(1);
    // With the link lost, no word of its end can come, so the buff that ran out goes without it.
    // The one that still runs stays.
    EXPECT_FALSE(MainCharacterBuffs::instance().HaveBuff(20121));
    EXPECT_TRUE(MainCharacterBuffs::instance().HaveBuff(500701));
}

TEST_F(MainScreenTest, RechargingIsOfferedOnceNoWindowIsOpen) {
    // Makes 82 the level for which the offer is due.
    const TestRows<ConstDefineDefManager, ConstDefineDef> levels(
        {{.m_id = static_cast<int32_t>(ConstDefine::ChongZhiPop), .m_value_list = "82"}, {}});
    UIManager::instance().OpenAlone("UIForge");
    Tell(Property_Type::Level, 82);
    // Long enough for two of the looks that come every 2 seconds, so the offer is truly held back
    // and not merely late.
    world.Advance(5);
    const std::string offer = FirstPayManager::WindowToOffer(true);
    EXPECT_FALSE(world.IsShown(offer));
    world.Click("UIForge/(Exit)Button");
    // More than the 2 seconds until the next look.
    world.Advance(3);
    EXPECT_TRUE(world.IsShown(offer));
}

TEST_F(MainScreenTest, ExperienceIsToldOverSeveralLevels) {
    const auto needed = [](int32_t level) {
        return int64_t{PlayerExpDefManager::instance().GetDataByID(level)->m_exp};
    };
    HeardEvents heard;
    // Sets a known value to start from; listening begins only afterwards.
    Tell(Property_Type::Exp, 1000);  // less than there was, so nothing
    heard.On<UIEventEnum::NewMessageWithType>();
    Tell(Property_Type::Exp, 1600);
    EXPECT_NE(heard.Take().find("600"), std::string::npos);
    Tell(Property_Type::Level, 82);
    // Drops whatever the new level itself brought, so that the next Take holds only the experience
    // message.
    heard.Take();
    Tell(Property_Type::Exp, 150);
    // From 80 to 82: what lacked at 80 with 1600 held, all of 81, and the 150 held at 82.
    const int64_t gain = needed(80) - 1600 + needed(81) + 150;
    // Only the whole ten thousands are looked for: a gain of 1234567 would be sought as 123.
    EXPECT_NE(heard.Take().find(ToText(gain / 10'000)), std::string::npos);
    // No check follows, as it is enough that the program goes on. MinExp walks through the rows of
    // the table, not through each level up to this one.
    Tell(Property_Type::Level, INT32_MAX);  // far beyond the table
    Tell(Property_Type::Exp, 200);
}

TEST_F(MainScreenTest, TheButtonsComeOutAndGoAgain) {
    EXPECT_FALSE(world.IsShown("FunctionList/Forge"));
    world.Click("BottomModule/Menu");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("FunctionList/Forge"));
    EXPECT_TRUE(world.IsShown("BottomModule/Menu/Pressed"));
    // Left alone for this long, the buttons go in again and the menu button changes back.
    world.Advance(8);
    EXPECT_FALSE(world.IsShown("FunctionList/Forge"));
    EXPECT_TRUE(world.IsShown("BottomModule/Menu/Normal"));

    // They come back after the window that they opened, or where that led, and after no other.
    const auto areOutAfter = [&](const char* window) {
        world.Click(std::string(window) + "/(Exit)Button");
        world.Advance(0.5f);
        return world.IsShown("FunctionList/Forge");
    };
    UIManager::instance().OpenAlone("UIForge");
    world.Advance(0.5f);
    // This window was opened without the buttons, so closing it doesn't bring them out.
    EXPECT_FALSE(areOutAfter("UIForge"));
    world.Click("BottomModule/Menu");
    world.Advance(0.5f);
    world.Click("FunctionList/Role");
    world.Advance(0.5f);
    // The buttons opened the role window and this one followed it, so they come back when it
    // closes.
    UIManager::instance().OpenAlone("UISkill");
    world.Advance(0.5f);
    EXPECT_TRUE(areOutAfter("UISkill"));
}

// The finger came too late for a button: what lies there by now isn't meant.
TEST_F(MainScreenTest, ATapAtWhatHasJustGoneByItselfMeansNothing) {
    const auto tapsTooLate = [&](const char* button) {
        world.Hold(button);
        world.Move({60, 0});  // no click
        world.Move({-60, 0});
        world.Lift();
        while (world.IsShown(button)) world.Step(0.03f);
        // Two taps, 0.1 and 0.4 seconds after the button has gone.
        for (const float later : {0.1f, 0.3f}) {
            world.Advance(later);
            world.ClickAgain();
        }
        world.Advance(0.5f);
    };
    world.Click("BottomModule/Menu");
    world.Advance(0.5f);
    tapsTooLate("FunctionList/Hero");
    // An open chat would mean that a late tap had reached what lies there now.
    EXPECT_FALSE(world.IsShown("UIChat"));

    world.Click("Mission_Party/Rows/List");
    // Gives the player up to 30 seconds to reach the talk.
    for (int32_t i = 0; i < 60 && !world.IsShown("UINpcTalk/Agree"); ++i) world.Advance(0.5f);
    tapsTooLate("UINpcTalk/Agree");
    const auto& errand = AutoRealize::instance().CurrentErrand();
    EXPECT_TRUE(errand && errand->useId != 0);  // he isn't led away from the story
}

TEST_F(MainScreenTest, AScrollInAQuickSlotLeadsAwayAndIsUsedUp) {
    constexpr int32_t kScroll = 40000005;
    const ItemManager& bag = *Helpers::playerData().m_items;
    // Kept for the comparison at the end, so the test doesn't depend on how many scrolls the
    // player has.
    const int32_t held = bag.GetPackageIDItemNum(kScroll);
    world.Click("RightButtons/Quick_1");  // where the rich one keeps them
    world.Advance(10);
    EXPECT_EQ(SceneHelper::CurrentMapType(), ChangeMapTypeEnum::Reel_Map);
    // The change of map must be over, not just begun.
    EXPECT_FALSE(SceneHelper::IsChanging());
    EXPECT_EQ(bag.GetPackageIDItemNum(kScroll), held - 1);
}

TEST(EmptyQuickSlot, TellsTheWayToFillIt) {
    PracticeWorld world(PracticeWorld::Who::New);
    // An item without content empties the slot, whatever the new player had in it.
    Raise(UIEventEnum::BLL_UI_SetQuickItem, QuickIndex_Type::QuickIndex1, std::make_shared<Item>());
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    world.Click("RightButtons/Quick_1");
    EXPECT_EQ(heard.Take(), "NewMessage(请先设置快捷物品：长按此按钮)");
    world.Hold("RightButtons/Quick_1");
    world.Advance(1.5f);
    world.Lift();
    // Lifting the finger after a long press isn't a click as well, so the hint doesn't come again.
    EXPECT_EQ(heard.Take(), "");
    EXPECT_TRUE(world.IsShown("UISystem/Drinks/Quick_1"));
}
}  // namespace

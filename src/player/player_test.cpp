/*
 * Checks what messages of the server do to the own role's record and to the managers that keep
 * parts of it. Most tests name the events they listen for, let the client receive a message, and
 * then compare the events heard and the fields. The fixture starts each of its tests with fresh
 * game data, since that data lives in singletons that outlast a test. The practice role at work in
 * one test brings a world of its own, and the last two tests fill unit records directly, without a
 * client message.
 */
#include <gtest/gtest.h>

#include "combat/setting_data.h"
#include "config/appearance_tables.h"
#include "config/guild_tables.h"
#include "config/item_tables.h"
#include "config/monster_tables.h"
#include "features/camps/camp_manager.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/guild/guild_info.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/team/team_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "items/bag_practice.h"
#include "items/equip_ments.h"
#include "items/values_practice.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "proto/activity.pb.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// A client whose game data is as new.
struct PlayerTest : testing::Test {
    // Members are built before this body runs, so the client and the listener exist by the time
    // the game data is set up.
    PlayerTest() { GameGlobalData::instance().Init(); }

    // Calls the handler directly instead of going through the client, so a test sees the money
    // change and nothing else of the message's way.
    void Change(int32_t type, int32_t value, int32_t reason = 0) {
        gs2c_money_changed message;
        message.set_money_type(type);
        message.set_money_value(value);
        message.set_change_reason(reason);
        Helpers::playerData().MoneyChange(message);
    }

    TestClient client;
    HeardEvents heard;
};
}  // namespace

TEST_F(PlayerTest, TheServersPictureFillsTheRecordAndWhatBelongsToIt) {
    // The first row yields the attributes 30 and 40; its last entry, "3", has no value and leaves
    // zeros. The second row holds the 500 that the feats are measured against: 125 of 500 is a
    // share of 0.25.
    const TestRows<Military_rankDefManager, Military_rankDef> ranks(
        {{.m_id = 15, .m_camp_type = 2, .m_add_attribute = "1,30;2,40;3"},
         {.m_id = 16, .m_camp_type = 2, .m_feats_value = 500}});
    heard.On<UIEventEnum::Refresh_Buff, UIEventEnum::MainPlayerFightingChange>();
    // New game data starts with 2000. The message below leaves this essence out, and the 0
    // expected afterwards shows that a missing field overwrites the old amount too.
    EXPECT_EQ(Helpers::playerData().m_normalEssence, 2000);

    gs2c_player_property message;
    message.set_player_id(77);
    message.set_level(30);
    message.set_speed(450);
    message.set_career(2);
    // More than 32 bits can hold, so a narrowing anywhere on the way to the record would show.
    message.set_exp(5'000'000'000);
    message.set_fight(1234);
    message.set_attack_speed(200);
    message.set_phy_attack_top(12);
    message.set_ignore_def(3);
    message.set_honor(60);
    message.set_camp_id(2);
    message.set_military_rank(3);
    message.set_feats(125);
    message.set_league_id(9);
    message.set_league_devote(40);
    message.set_aegis(8);
    client.Receive(message);

    const PlayerData& player = Helpers::playerData();
    const GamePlayerInfo& info = *player.m_info;
    EXPECT_EQ(heard.Take(), "Refresh_Buff MainPlayerFightingChange(1234)");
    EXPECT_EQ(info.m_ID, 77);
    EXPECT_EQ(info.m_objType, OBJECT_TYPE::NTYPE_PLAYER);
    EXPECT_FLOAT_EQ(info.m_speed, 4.5f);
    EXPECT_EQ(info.m_exp, 5'000'000'000);
    // 200 / 4300 + 1 is about 1.047. The animation runs faster by that factor, and the time for a
    // blow shrinks by its reciprocal, about 0.956. The divisor is 4300 for this level 30 role and
    // 1600 for the level 10 role further down.
    EXPECT_FLOAT_EQ(info.m_attackSpeedPer, 1 / (200.0f / 4300 + 1));
    EXPECT_FLOAT_EQ(info.m_animationSpeed, 200.0f / 4300 + 1);
    EXPECT_EQ(player.m_maxPhyAttack, 12);
    EXPECT_EQ(player.m_ignoreDef, 3);
    EXPECT_EQ(player.m_goldBook, 60);
    EXPECT_EQ(player.m_normalEssence, 0);
    EXPECT_EQ(UICimeliaDataMgr::instance().GetMyCimeliaOwn(CimeliaType::GoldBook), 60);
    EXPECT_EQ(UICimeliaDataMgr::instance().GetMyCimeliaOwn(CimeliaType::Aegis), 8);
    EXPECT_TRUE(GuildInfo::instance().HaveGuild());
    EXPECT_EQ(PlayerData::m_league_devote(), 40);
    const CampManager& camp = CampManager::instance();
    EXPECT_EQ(camp.m_attribute, (std::array{30, 40, 0, 0}));
    EXPECT_EQ(camp.GetExpString(), "125/500");
    EXPECT_FLOAT_EQ(camp.GetExpPer(), 0.25f);
}

TEST(PracticeRole, WhatIsWornAddsLife) {
    constexpr int32_t kBracer = 10082301;
    PracticeWorld world(PracticeWorld::Who::New);
    const int32_t before = Helpers::playerInfo().m_maxHP;
    // The item is put straight into the worn slot, past the usual request, so TellFight has to be
    // called by hand before the world moves on. The check is on the difference of 40, which keeps
    // it free of the life that a new role starts with.
    BagOf(*world.link.role).worn[static_cast<int32_t>(EquipPart::LeftBracelet)] = NewPracticeItem(world.link, kBracer);
    TellFight(world.link);
    world.Advance(0.2f);
    EXPECT_EQ(Helpers::playerInfo().m_maxHP, before + 40);
}

TEST_F(PlayerTest, FightValuesAreReplacedAndTold) {
    heard.On<UIEventEnum::MainPlayerPropertyChange, UIEventEnum::MainPlayerFightingChange>();
    // The message carries no level, but the attack speed is worked out with it: 100 / 1600 + 1 =
    // 1.0625, and its reciprocal is about 0.941.
    Helpers::playerInfo().m_level = 10;
    gs2c_player_fight_property message;
    message.set_fight(90);
    message.set_crit(7);
    message.set_attack_speed(100);
    client.Receive(message);
    EXPECT_EQ(heard.Take(), "MainPlayerPropertyChange MainPlayerFightingChange(90)");
    EXPECT_EQ(Helpers::playerData().m_crit, 7);
    EXPECT_FLOAT_EQ(Helpers::playerInfo().m_attackSpeedPer, 1 / (100.0f / 1600 + 1));
}

// Follows the panel through its whole life: not opened for a fall, counting up after a rise,
// started again by a second rise, and gone at the end. The times given to Advance add up, so
// changing one moves the later checks.
TEST_F(PlayerTest, ARiseOfTheFightingPowerIsRolledUp) {
    const auto tell = [&](int32_t fight) {
        gs2c_player_fight_property message;
        message.set_fight(fight);
        client.Receive(message);
    };
    // From 1007 to 1000 is a fall, for which no panel may open. It also makes 1000 the start of
    // the next rise, hence +150 and not +143.
    Helpers::playerInfo().m_fightingCapacity = 1007;
    tell(1000);
    client.Advance(0.2f);
    EXPECT_EQ(UIManager::instance().GetUI("UIFightingChange"), nullptr);
    tell(1150);
    client.Advance(0.85f);
    EXPECT_EQ(client.Text("UIFightingChange/mAdd"), "+150");
    const int32_t shown = ReadInt(client.Text("UIFightingChange/mFight")).value_or(0);
    // The count is under way and moves in tens. A range is allowed because the exact number
    // depends on how the 0.85 seconds fall into frames.
    EXPECT_TRUE(shown >= 1060 && shown <= 1090 && shown % 10 == 0) << shown;
    tell(1157);  // starts anew from the value before it
    // Shortly after the restart the label still stands at the old value, 1150; it must not go on
    // from the 1060 to 1090 seen above.
    client.Advance(0.15f);
    EXPECT_EQ(client.Text("UIFightingChange/mFight"), "1150");
    client.Advance(1.5f);
    EXPECT_EQ(client.Text("UIFightingChange/mFight"), "1157");
    client.Advance(1.2f);
    EXPECT_FALSE(client.IsShown("UIFightingChange/mFight"));
}

TEST_F(PlayerTest, MoneyIsStoredAndItsChangesAreTold) {
    heard.On<UIEventEnum::NewMessageWithType, UIEventEnum::MainPlayerMoneyChange, UIEventEnum::WingReminder,
             UIEventEnum::MedalLvUpRef, UIEventEnum::Refresh_Wing, UIEventEnum::UpdateConsumeLabel,
             UIEventEnum::EquipSmritiUI, UIEventEnum::RunestoneSelect, UIEventEnum::RefreshGuildWareHouseDevote>();
    // What follows any change of the bound coins, gain or loss. A gain has RunestoneSelect behind
    // it as well.
    const std::string bindCoin = " WingReminder MedalLvUpRef Refresh_Wing UpdateConsumeLabel EquipSmritiUI";
    // The rows build on each other: 9999 and then 9000 tells a loss of 999, and 12345 sent twice
    // is told once. From 10000 on, amounts are given in 万, so 12345 reads 1.23万. The row with
    // reason 1096 stores its 5 without a message, although 20000 stood before.
    const struct {
        int32_t type, value, reason;
        std::string expected;
    } cases[] = {
        {1, 500, 0, ""},
        {2, 12345, 0, "NewMessageWithType(获得元宝 1.23万,1)"},
        {2, 12345, 0, ""},
        {3, 9999, 0, "NewMessageWithType(获得绑定金币 9999,1)" + bindCoin + " RunestoneSelect"},
        {3, 9000, 0, "NewMessageWithType(消耗绑定金币 999,1)" + bindCoin},
        {4, 1, 0, "NewMessageWithType(获得绑定元宝 1,1)"},
        {5, 1, 0, ""},
        {7, 20000, 0, "NewMessageWithType(获得帮会贡献 2万,1)"},
        {7, 5, 1096, ""},
        {9, 6, 0, "RefreshGuildWareHouseDevote"},
        {14, 3, 0, ""},
    };
    GuildInfo::instance().m_roleDevote = 0;
    for (const auto& each : cases) {
        Change(each.type, each.value, each.reason);
        // MainPlayerMoneyChange comes last in each row, even where nothing was told or the amount
        // stayed the same. Take must give just what was raised since the last round.
        EXPECT_EQ(heard.Take(), each.expected + (each.expected.empty() ? "" : " ") + "MainPlayerMoneyChange");
    }
    const PlayerData& player = Helpers::playerData();
    EXPECT_EQ(player.m_coin, 500);
    EXPECT_EQ(player.m_gold, 12345);
    EXPECT_EQ(player.m_bindCoin, 9000);
    EXPECT_EQ(PlayerData::m_league_devote(), 5);
    EXPECT_EQ(player.m_dragonSpirit, 3);
    // This type reads the bound coins, 9000, and not m_gold, which holds 12345.
    EXPECT_EQ(Helpers::GetNumWithCurrencyType(Currency_Type::Gold_Type), 9000);
}

TEST_F(PlayerTest, ASecondTimeCardOfOneKindIsRefused) {
    gs2c_time_card_info message;
    // The first card of type 1 wins: 30 days stay and the 29 are dropped. The card of type 2
    // behind it must still be taken.
    for (const auto& [type, days] : {std::pair{1, 30}, {1, 29}, {2, 7}}) {
        time_card& card = *message.add_time_card_infos();
        card.set_type(type);
        card.set_left_day(days);
    }
    client.Receive(message);
    EXPECT_EQ(Helpers::playerData().CardInfo().at(1), 30);
    EXPECT_EQ(Helpers::playerData().CardInfo().at(2), 7);
}

TEST_F(PlayerTest, NumbersThatTheServerKeepsReachTheirOwners) {
    // Sends the same three pairs under a given variant type. The 4444 stands before 19 on purpose
    // of order: whatever it leads to, the pair behind it must still arrive.
    const auto receive = [&](int32_t type) {
        gs2c_variant_data_set message;
        message.set_variant_type(type);
        for (const auto& [index, value] : {std::pair{8, 2}, {4444, 1}, {19, 35}}) {
            variant_data& each = *message.add_variant_list();
            each.set_index(index);
            each.set_value(value);
        }
        client.Receive(message);
    };
    const GameGlobalData& data = GameGlobalData::instance();
    // Type 3 has to leave the life line at its 80. With type 1 the same list sets it to 35 through
    // index 19, and index 8 puts 2 into the second counter.
    receive(3);
    EXPECT_EQ(data.settingData().HpLine, 80);
    receive(1);
    EXPECT_EQ(data.settingData().HpLine, 35);
    EXPECT_EQ(data.m_expballUseCount[1], 2);
}

// Puts a value other than the initial one into several owners, runs the steps for leaving a role,
// and expects the initial values back. State added to one of these owners is covered once it gets
// a line before and after the run.
TEST_F(PlayerTest, NothingOfOneRoleReachesTheNext) {
    Helpers::playerInfo().m_modelName = "coat of the first";
    Helpers::playerData().m_gold = 5;
    Helpers::instance().KeepShopIndex = 7;
    TeamManager::instance().m_teamID = 7;
    GuildInfo::instance().SetLeagueid(7);
    CampManager::instance().m_campID = 7;
    GameGlobalData::instance().m_expballUseCount = {7, 7, 7};
    LuckyTurntableManager::instance().AddToDepot(1, 1, false, 0);
    ::Run<LeaveRole>();
    EXPECT_EQ(Helpers::playerInfo().m_modelName, "");
    EXPECT_EQ(Helpers::playerData().m_gold, 0);
    EXPECT_EQ(Helpers::instance().KeepShopIndex, 0);
    EXPECT_EQ(TeamManager::instance().m_teamID, 0);
    EXPECT_FALSE(GuildInfo::instance().HaveGuild());
    EXPECT_EQ(CampManager::instance().m_campID, 0);
    EXPECT_EQ(GameGlobalData::instance().m_expballUseCount[0], 0);
    EXPECT_TRUE(LuckyTurntableManager::instance().depot().empty());
}

TEST_F(PlayerTest, UnitsAreSeenAsTheirMessagesAndRowsSay) {
    GameCharacterInfo monster;
    gs2c_look_info_monster look;
    look.set_x(150000);
    look.set_y(-200000);
    look.set_z(50000);
    look.set_move_speed(3);
    look.set_league_name("A");
    // The league's name is put in brackets behind the name from the row: B and A give B(A). The
    // model comes from the row's body.
    monster.SetInfo(look, OBJECT_TYPE::NTYPE_MONSTER, false, {.m_name = "B", .m_body_id = "boar", .m_show_shadow = 1});
    EXPECT_EQ(monster.m_name, "B(A)");
    // Positions arrive in units of 1/100000 with height as z, while here height is y: 150000,
    // -200000, 50000 becomes 1.5, 0.5, -2. The move speed of 3 is taken as it is.
    EXPECT_EQ(monster.m_pos, (Vector3{1.5f, 0.5f, -2}));
    EXPECT_EQ(monster.m_speed, 3);
    EXPECT_EQ(monster.m_modelName, "boar");

    GameCharacterInfo pet;
    gs2c_look_info_pet unknown;
    unknown.set_objtype(3);
    unknown.set_x(100000);
    unknown.set_y(300000);
    // No row describes this pet, so it gets the radius 0.5 and no model, but its position still
    // counts.
    pet.SetInfo(unknown);
    EXPECT_EQ(pet.m_pos, (Vector3{1, 0, 3}));
    EXPECT_EQ(pet.m_radius, 0.5f);
    EXPECT_EQ(pet.m_modelName, "");
}

TEST_F(PlayerTest, PlayersWearTheirCostumeElseTheirCoat) {
    ItemDef coat{.m_id = 5, .m_equipMesh = "one;two;three"};
    ItemDef mages{.m_id = 6, .m_equipMesh = "robe", .m_usecareer = 2};
    const TestRows<ItemDefManager, ItemDef> items({coat, mages});
    const TestRows<FashionableDefManager, FashionableDef> costumes({{.m_id = 8, .m_fashionableMesh = "feast"}});
    // Costume 8 wins over the coat; 9 has no row, so the coat shows. Coat 5 lists a mesh per
    // career, and career 2 takes the second, "two"; career 0 has none. Coat 6 is for career 2
    // alone and its single mesh is used as it stands. Coat 7 has no row and leaves the model
    // empty.
    const struct {
        int32_t coat, career, costume;
        const char* model;
    } cases[] = {{5, 2, 8, "feast"}, {5, 2, 9, "two"}, {5, 0, 0, ""}, {6, 2, 0, "robe"}, {7, 1, 0, ""}};
    for (const auto& each : cases) {
        gs2c_look_info_player look;
        look.set_coat(each.coat);
        // The career shares this number with other flags: career 2 is sent as 6, and the 4 must
        // not disturb reading it.
        look.set_value_flags(each.career + 4);
        look.set_fashion_equip_id(each.costume);
        GamePlayerInfo player;
        player.SetInfo(look);
        EXPECT_EQ(player.m_modelName, each.model);
    }
}

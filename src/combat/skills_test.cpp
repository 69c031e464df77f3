/*
 * Checks the client's skill book, its buttons, cooldowns and buffs against small tables made up
 * here. Each test starts from a fixture that resets the global data and gives the book three
 * learned skills. Tests then act through the book's methods, through UI events or through server
 * messages handed to the test client. They look at the slots, at what the client sent and at the
 * events heard, written out as text. Take and Sent hand over what has come in since, so the order
 * of the checks matters.
 */
#include <gtest/gtest.h>

#include "combat/buffs.h"
#include "combat/main_character_skills.h"
#include "config/fabao_tables.h"
#include "config/item_tables.h"
#include "config/skill_tables.h"
#include "config/task_tables.h"
#include "features/item_card/equipment_tips.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "support/heard_events.h"
#include "support/running_timers.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// A player with skills 1 to 5 in ten levels, of which he knows the first three; 1 and 2 sit in slots 2 and 5.
struct SkillsTest : testing::Test {
    // The members below are built before this body runs, so the tables are in place when the book
    // reads them.
    SkillsTest() {
        GameGlobalData::instance().Init();
        book.InitSkill(1, {{101, 2}, {201, 5}, {301, -1}});
    }
    // Six skills of two levels each, 101, 102, 201 and so on up to 602; level L of skill K stands
    // at index 2 * (K - 1) + L - 1. Only skill 1 has a cooldown. Skill 6 is not in the career's
    // list and serves as the treasure.
    static std::vector<SkillDef> Rows() {
        std::vector<SkillDef> rows;
        for (int32_t key = 1; key <= 6; ++key) {
            for (int32_t level = 1; level <= 2; ++level) {
                rows.push_back({.m_id = key * 100 + level,
                                .m_type = key,
                                .m_level = level,
                                .m_name = "skill" + ToText(key),
                                .m_cd = key == 1 ? 2500 : 0,
                                .m_max_lv = 2,
                                .m_proficiency = 50,
                                .m_level_up = "3,0,100",
                                .m_study_level = 5,
                                .m_limit_level = 5,
                                .m_study_cost = "3,0,200"});
            }
        }
        return rows;
    }
    std::string Ids(const MainCharacterSkills::SkillList& list) const {
        std::string ids;
        for (const auto& skill : list) ids += ToText(skill->m_info->m_id) + " ";
        return ids;
    }

    // Keep the order: members are built from top to bottom and destroyed from bottom to top, so
    // the rows outlive what is declared after them.
    TestClient client;
    const TestRows<SkillDefManager, SkillDef> skills{Rows()};
    const TestRows<DefaultSkillDefManager, DefaultSkillDef> defaults{
        {{.m_id = 1, .m_actively = "101;201;301;401;501"}}};
    MainCharacterSkills& book = MainCharacterSkills::instance();
    HeardEvents heard;
};

// Writes down each cast as "id@slot ", so that one string shows both how many there were and in
// what order.
struct Caster : Tracked {
    std::string cast;
    Caster() { Listen(GameEventEnum::Use_Skill, this, &Caster::Cast); }
    void Cast(const std::shared_ptr<Skill>& skill, int32_t slot) {
        cast += ToText(skill->m_info->m_id) + "@" + ToText(slot) + " ";
    }
};
}  // namespace

TEST_F(SkillsTest, TheBookListsTheCareersSkillsAndTheSlotsThatTheServerNames) {
    EXPECT_EQ(book.Slots(), (std::vector{0, 0, 101, 0, 0, 201, 0, 0, 0}));
    EXPECT_EQ(book.Myskills().size(), 5u);
    // Find goes by skill and not by level: 399 / 100 is 3, which finds 301.
    EXPECT_TRUE(book.Find(399)->m_isLearn);
    EXPECT_FALSE(book.Find(401)->m_isLearn);

    // Places beyond the slots, and a place or a skill named twice.
    book.InitSkill(1, {{101, 9}, {201, 1'000'000}, {301, -2}, {401, 4}, {501, 4}, {999, 3}});
    // 401 and 501 both name slot 4 and the later one gets it, leaving 401 with -1. 999 is not a
    // skill of this career, so slot 3 stays empty.
    EXPECT_EQ(book.Slots(), (std::vector{0, 0, 0, 0, 501, 0, 0, 0, 0}));
    EXPECT_EQ(book.Find(401)->m_slotIndex, -1);
}

TEST_F(SkillsTest, ANewPictureKeepsWhatPanelsHoldAndNothingOfAnotherCareer) {
    const TestRows<DefaultSkillDefManager, DefaultSkillDef> careers(
        {{.m_id = 1, .m_actively = "101;201"}, {.m_id = 2, .m_actively = "301"}});
    book.InitSkill(1, {{102, 2}});
    // The test holds on to the object as a panel would, and gives it experience and a running
    // cooldown to see whether they are cleared.
    const auto skill = book.m_currentSelect = book.Find(102);
    skill->exp = 40;
    skill->UseSucceed(1);
    book.InitSkill(1, {{101, -1}});  // a lost link came back
    // The same object lives on with the new level, while its slot, experience and cooldown start
    // afresh.
    EXPECT_EQ(book.m_currentSelect, book.Find(101));
    EXPECT_EQ(skill->m_info->m_id, 101);
    EXPECT_EQ(skill->m_slotIndex, -1);
    EXPECT_EQ(skill->exp, 0);
    EXPECT_EQ(skill->GetPer(), 0);
    // Skill 1 does not belong to career 2. The selection becomes an empty skill and not a null
    // pointer, so a panel can still read it.
    book.InitSkill(2, {});
    EXPECT_EQ(book.m_currentSelect->m_info, nullptr);
}

TEST_F(SkillsTest, ASkillSitsInOneSlotWhateverItsLevel) {
    book.SetSlot(5, 101);  // a taken slot: they change places
    EXPECT_EQ(book.Slots(), (std::vector{0, 0, 201, 0, 0, 101, 0, 0, 0}));
    book.SetSlot(5, 301);  // from outside: the holder leaves
    EXPECT_EQ(book.Slots(), (std::vector{0, 0, 201, 0, 0, 301, 0, 0, 0}));
    EXPECT_EQ(book.Find(101)->m_slotIndex, -1);

    // Raising 201 to 202 renews the id in the slot where the skill already sits.
    book.LearnSkill(202);
    EXPECT_EQ(book.Slots()[2], 202);
    book.SetSlot(0, 202);
    EXPECT_EQ(book.Slots(), (std::vector{202, 0, 0, 0, 0, 301, 0, 0, 0}));
    MainCharacterSkills::SendSetSkill(201, 0);  // by an offer made before it rose
    EXPECT_EQ(client.Sent<c2gs_set_skill>()->skill_id(), 202);

    heard.On<UIEventEnum::SkillSlotData>();
    // Skill -1 empties the slot. Slot -5 does not exist, so 202 ends up in none.
    book.SetSlot(0, -1);
    book.SetSlot(-5, 202);
    EXPECT_EQ(book.Slots(), (std::vector{0, 0, 0, 0, 0, 301, 0, 0, 0}));
    EXPECT_EQ(heard.Take(), "SkillSlotData(0) SkillSlotData(0)");
}

TEST_F(SkillsTest, CleaningEmptiesTheSlotsButNotTheTreasures) {
    // The treasure takes slot 9, just after the nine ordinary ones, 0 to 8, that Slots() returns.
    book.InitFaBaoSkill(601, false);
    Raise(UIEventEnum::Skill_Clean_Button);
    for (const int32_t id : {101, 201}) {
        const auto sent = client.Sent<c2gs_set_skill>();
        ASSERT_TRUE(sent);
        EXPECT_EQ(sent->skill_id(), id);
        EXPECT_EQ(sent->position(), -1);
    }
    // Two skills were placed, so two messages are all; none goes out for the treasure.
    EXPECT_FALSE(client.Sent<c2gs_set_skill>());
    // The slots are empty at once, with no answer from the server received.
    EXPECT_EQ(book.Slots(), std::vector<int32_t>(9));
    EXPECT_EQ(book.GetSlotSkill(9)->m_info->m_id, 601);
    book.RemoveFaBaoSkill(601);
    EXPECT_EQ(book.GetSlotSkill(9), nullptr);
    EXPECT_EQ(book.Find(601), nullptr);
}

TEST_F(SkillsTest, ASkillIsCastOnceItHasCooledDown) {
    // Cooldowns end by timer, so the scene needs an object that runs the timers as the client
    // advances.
    SceneObject::Create("timers")->Add<RunningTimers>();
    Caster caster;
    const auto press = [](int32_t slot) { Raise(UIEventEnum::SkillButton, slot); };
    press(2);
    const auto skill = book.Find(101);
    // A press alone starts no cooldown; UseSucceed does, with a factor: 2500 ms times 0.8.
    skill->UseSucceed(0.8f);  // 2 s
    client.Advance(1.5f);
    press(2);
    EXPECT_EQ(caster.cast, "101@2 ");
    // The share already run: 1.5 s of 2 s.
    EXPECT_NEAR(skill->GetPer(), 0.75f, 0.02f);
    skill->UseSucceed(0.8f);  // restarted: the first timer must not end it
    // The restart came at 1.5 s, so the first timer falls due at 2 s and the second at 3.5 s. The
    // press at 2.5 s must fail and the one at 3.6 s succeed.
    client.Advance(1);
    press(2);
    EXPECT_EQ(caster.cast, "101@2 ");
    client.Advance(1.1f);
    press(2);
    EXPECT_EQ(caster.cast, "101@2 101@2 ");

    heard.On<UIEventEnum::SkillCDToOver>();
    skill->UseSucceed(1);
    // Ending the cooldown by hand frees the skill at once and names its slot to the listeners.
    skill->SetCDToOver();
    press(2);
    EXPECT_EQ(caster.cast, "101@2 101@2 101@2 ");
    EXPECT_EQ(heard.Take(), "SkillCDToOver(2)");
}

TEST_F(SkillsTest, AnEmptyButtonAsksForSkillsOnceTheyAreUnlocked) {
    const TestRows<UnlockDefManager, UnlockDef> unlock({{.m_id = 1, .m_unlockType = 2, .m_level = 3}});
    heard.On<UIEventEnum::NewMessage>();
    // Slot 0 is empty. Below level 3 the press brings only a message naming the level needed; from
    // level 3 on it opens the skill panel.
    Raise(UIEventEnum::SkillButton, 0);
    EXPECT_EQ(heard.Take(), "NewMessage(需达到3级)");
    EXPECT_FALSE(UIManager::instance().GetUI("UISkill"));
    Helpers::playerInfo().m_level = 3;
    Raise(UIEventEnum::SkillButton, 0);
    EXPECT_EQ(heard.Take(), "");
    EXPECT_TRUE(UIManager::instance().GetUI("UISkill"));
}

TEST_F(SkillsTest, SublimationRaisesTheLimitOfSkillsWithSeveralLevels) {
    const TestRows<Quenchingbone_qualityDefManager, Quenchingbone_qualityDef> ranks(
        {{.m_id = 1, .m_skill_max = 5}, {.m_id = 2, .m_skill_max = 8}});
    const SkillDef single{.m_level = 1, .m_max_lv = 1}, raised{.m_level = 2, .m_max_lv = 2},
        highest{.m_level = 8, .m_max_lv = 2};
    Skill skill;
    // Before any sublimation the row's own limit of 2 holds. Rank 1 lifts it to 5, so level 2 can
    // rise again.
    skill.m_info = &raised;
    EXPECT_FALSE(skill.CanLevelUp());
    EXPECT_TRUE(skill.IsCurrentMaxLevel());
    Helpers::playerInfo().mSublimation = 1;
    EXPECT_TRUE(skill.CanLevelUp());
    EXPECT_FALSE(skill.IsCurrentMaxLevel());
    // A skill with a single level gains nothing from the rank.
    skill.m_info = &single;
    EXPECT_FALSE(skill.CanLevelUp());
    EXPECT_TRUE(skill.IsCurrentMaxLevel());
    // Level 8 is the limit of the highest rank, so it is final although the player has only rank
    // 1.
    skill.m_info = &highest;
    EXPECT_TRUE(skill.IsMaxLevel());
}

TEST_F(SkillsTest, WhatThePlayerCanLearnOrRaiseComesFirst) {
    PlayerData& player = Helpers::playerData();
    player.m_info->m_level = 5;
    player.m_bindCoin = 199;
    // The requirement is 50, so 201 can be raised for 100 coins. Learning 401 or 501 costs 200,
    // one more than the player has, and so they come last.
    book.SetSkillExp(201, 50);
    MainCharacterSkills::SkillList list = book.GetSkills(SkillType::Actively);
    MainCharacterSkills::SortSkillList(list);
    EXPECT_EQ(Ids(list), "201 101 301 401 501 ");
    EXPECT_TRUE(book.CanSkillOperation());
    EXPECT_TRUE(book.CanUseSkillBook());
    // With 200 coins the skills that can be learned go ahead of the one that can be raised; the
    // rest keep their order by id.
    player.m_bindCoin = 200;
    MainCharacterSkills::SortSkillList(list);
    EXPECT_EQ(Ids(list), "401 501 201 101 301 ");
    // Learning and raising both ask for level 5, so at 4 neither is possible, whatever the coins.
    player.m_info->m_level = 4;
    EXPECT_FALSE(book.CanSkillOperation());
    EXPECT_FALSE(book.CanUseSkillBook());

    // A part that is too short or unreadable spoils the whole cost, even beside one that can be
    // paid; 201 is one coin too many.
    for (const char* cost : {"", "3,0", "3,0,100;x", "3,0,201"})
        EXPECT_FALSE(MainCharacterSkills::SetNeed(cost)) << cost;
    // Exactly 200 is enough, an empty part after a semicolon does no harm, and kind 5 is not held
    // against the player.
    for (const char* cost : {"3,0,200;", ";", "5,1,999"}) EXPECT_TRUE(MainCharacterSkills::SetNeed(cost)) << cost;
}

TEST_F(SkillsTest, ABookInTheBagTeachesItsSkills) {
    std::vector<SkillDef> rows = Rows();
    // Every skill now costs one book 71. Item 72 is a book too, but no cost names it, so its list
    // stays empty.
    for (SkillDef& row : rows) row.m_study_cost = "7,71,1";
    const TestRows<SkillDefManager, SkillDef> taught(rows);
    const TestRows<ItemDefManager, ItemDef> items(
        {{.m_id = 71, .m_type = 4, .m_detailtype = 1}, {.m_id = 72, .m_type = 4, .m_detailtype = 1}});
    Helpers::playerInfo().m_level = 5;
    ItemManager& bag = *Helpers::playerData().m_items;
    const auto put = [&](int32_t slot, int32_t id) {
        const auto item = std::make_shared<Item>(id, 1);
        item->SetPackagePos(slot);
        bag.AddItem(item);
    };
    book.InitSkill(1, {{101, -1}, {201, -1}});
    EXPECT_EQ(Ids(book.CanUseSkillBookList(71)), "");
    put(0, 71);
    EXPECT_EQ(Ids(book.CanUseSkillBookList(71)), "301 401 501 ");
    EXPECT_EQ(Ids(book.CanUseSkillBookList(72)), "");

    // The first skill is learned by the guide's way, unless there are other books too.
    book.InitSkill(1, {{101, -1}});
    // A second copy of the same book does not count as another book; only 72, put in next, opens
    // the list.
    put(1, 71);
    EXPECT_EQ(Ids(book.CanUseSkillBookList(71)), "");
    put(2, 72);
    EXPECT_EQ(Ids(book.CanUseSkillBookList(71)), "201 301 401 501 ");
}

TEST_F(SkillsTest, TheServersAnswersChangeTheBookAndTellThePlayer) {
    heard.On<UIEventEnum::Refresh_Skill, UIEventEnum::NewMessage, UIEventEnum::NewMessageWithType,
             UIEventEnum::Refresh_SkillInfo, UIEventEnum::Refresh_SkillList>();
    gs2c_level_up_skill raised;
    raised.set_new_skill_id(102);
    // No code has been set yet. The level still changes, but the player gets no message.
    client.Receive(raised);  // refused, but the server's word counts
    EXPECT_EQ(heard.Take(), "Refresh_Skill");
    EXPECT_EQ(book.Slots()[2], 102);
    raised.set_ret_code(1);
    raised.set_new_skill_id(401);
    client.Receive(raised);
    EXPECT_EQ(heard.Take(), "Refresh_Skill NewMessage(习得技能：skill4)");
    raised.set_new_skill_id(402);
    client.Receive(raised);
    EXPECT_EQ(heard.Take(), "Refresh_Skill NewMessage(skill4升到2级)");
    raised.clear_new_skill_id();
    // Without a skill id the answer changes nothing and raises none of these events.
    client.Receive(raised);
    EXPECT_EQ(heard.Take(), "");

    gs2c_open_skill proficiencies;
    // The book does not know 909: it is passed over, and one refresh serves the whole message.
    for (const int32_t id : {102, 909}) {
        open_skill_info& each = *proficiencies.add_skill_info();
        each.set_skill_id(id);
        each.set_proficiency(40);
    }
    client.Receive(proficiencies);
    EXPECT_EQ(heard.Take(), "Refresh_SkillInfo");

    gs2c_add_skill_proficiency gained;
    gained.set_ret_code(1);
    gained.set_skill_id(102);
    // The server sends the total and the client shows the difference: 65 - 40 = 25.
    gained.set_proficiency(65);
    client.Receive(gained);
    EXPECT_EQ(heard.Take(), "NewMessageWithType(技能熟练度 +25,1) Refresh_SkillList(0)");
    gained.set_ret_code(2);
    client.Receive(gained);
    EXPECT_EQ(heard.Take(), "NewMessage(使用失败)");
}

TEST_F(SkillsTest, ALearnedSkillIsOfferedForItsButtonOnceThePlayerKnowsTheWay) {
    std::vector<SkillDef> rows = Rows();
    rows[8].m_passitive = 1;  // 501
    const TestRows<SkillDefManager, SkillDef> some(rows);
    // Lets the server teach the skill and returns the id then offered, or 0 if there is no panel
    // or no offer.
    const auto offeredAfter = [&](int32_t id) {
        gs2c_level_up_skill raised;
        raised.set_ret_code(1);
        raised.set_new_skill_id(id);
        client.Receive(raised);
        const auto tips = UIManager::instance().GetUI<UIEquipmentTips>();
        return tips && tips->Offered() ? tips->Offered()->m_SkillId : 0;
    };
    // Starting with nothing learned, the first two skills bring no offer. 501 is passive in these
    // rows and brings none either; 301 does.
    book.InitSkill(1, {});
    EXPECT_EQ(offeredAfter(101), 0);
    EXPECT_EQ(offeredAfter(201), 0);
    EXPECT_EQ(offeredAfter(501), 0);
    EXPECT_EQ(offeredAfter(301), 301);
}

TEST_F(SkillsTest, BuffsFollowTheServerAndRunDown) {
    const TestRows<BuffDefManager, BuffDef> rows({{.m_id = 1, .m_type = "5"}, {.m_id = 2, .m_type = "3;9"}});
    MainCharacterBuffs& buffs = MainCharacterBuffs::instance();
    buffs.Clear();
    gs2c_buffer_attach attach;
    // Buff 1 comes twice, and the second time renews it instead of adding a fourth entry. Buff 3
    // has no row in the table but is listed all the same.
    for (const auto& [id, left] : {std::pair{1, 2500}, {2, 5000}, {3, 30000}, {1, 6000}}) {
        attach.set_buff_id(id);
        attach.set_duration(left);
        attach.set_total_time(10000);
        client.Receive(attach);
    }
    const auto list = buffs.GetBuffList();
    ASSERT_EQ(list.size(), 3u);
    // The longest time left comes first: 30 s, 6 s, 5 s.
    EXPECT_EQ(list[0].GetID(), 3);
    EXPECT_EQ(list[1].GetID(), 1);
    EXPECT_TRUE(buffs.IsStuckBuf());
    client.Advance(1.5f);
    // The list was taken before the clock moved, yet its entries run down: 6 - 1.5 = 4.5 s left.
    // Of the total of 10 s, 5.5 are gone, hence 0.55.
    EXPECT_NEAR(list[1].GetTime(), 4.5f, 0.01f);
    EXPECT_NEAR(list[1].GetPre(), 0.55f, 0.01f);

    heard.On<UIEventEnum::Refresh_Buff>();
    gs2c_buffer_remove remove;
    remove.set_buff_id(2);
    client.Receive(remove);
    EXPECT_EQ(heard.Take(), "Refresh_Buff");
    // It was buff 2, with types 3 and 9, that held the player.
    EXPECT_FALSE(buffs.IsStuckBuf());
}

/*
 * Plays through the NPC window in a practice world: finishing dungeons at once, counts over
 * midnight, refusals, kept experience and the window that opens by itself. Talk clicks an NPC and
 * stores the window, so it must run before a test touches window. The tests then act through rows
 * and buttons and advance the world, which gives answers time to arrive before the results are
 * compared.
 */
#include <gtest/gtest.h>

#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/trans_manager.h"
#include "features/npc_talk/npc_func.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

namespace {
struct NpcFuncTest : testing::Test {
    // A failed ASSERT leaves only this function, not the test that called it, so window may then
    // be null or the one from the Talk before.
    void Talk(int32_t npcId) {
        const Ref<NPCBase> npc = NpcManager::instance().Find(npcId);
        ASSERT_TRUE(npc);
        npc->_OnClick();
        world.Advance(0.5f);
        ASSERT_TRUE(world.IsShown("UINpcFunc"));
        window = UIManager::instance().GetUI<UINpcFunc>()->MeshController();
    }
    std::vector<std::string> Choices() const {
        std::vector<std::string> texts;
        for (const auto& choice : window->m_choices) {
            // Rows that are not in use stay in m_choices but are inactive, so only the active ones
            // count as offered.
            if (choice->Object().IsActive()) texts.push_back(choice->m_text->Text());
        }
        return texts;
    }
    PracticeWorld world;
    Ref<NpcFunc> window;
};

TEST_F(NpcFuncTest, ADungeonIsFinishedAtOnceForACharm) {
    constexpr int32_t kKeeper = 100123, kFirst = 2027;
    Talk(kKeeper);
    ASSERT_EQ(Choices().size(), 6U);
    const int32_t left = CopyMapManager::instance().Get(kFirst)->m_remainCount;
    window->m_choices[0]->Choose();
    world.Click("UINpcFunc/OneKeyBtn");
    // The same index now means something else: the rows have been replaced, and the first is the
    // plain way of finishing rather than the first dungeon.
    window->m_choices[0]->Choose();
    world.Advance(0.5f);
    EXPECT_EQ(CopyMapManager::instance().Get(kFirst)->m_remainCount, left - 1);
    // Six again means that the refresh has put the dungeons back in place of the four rows of
    // OneKeyCopy.
    EXPECT_EQ(Choices().size(), 6U);
}

TEST_F(NpcFuncTest, EntriesComeBackAtMidnightAlsoInView) {
    constexpr int32_t kKeeper = 100123, kFirst = 2027;
    Talk(kKeeper);
    const int32_t free = CopyMapManager::instance().Get(kFirst)->m_remainCount;
    // Uses up every entry, so that entering can succeed below only if the new day has filled the
    // count again. The window stays open throughout and is not shown anew.
    for (int32_t i = 0; i < free; ++i) {
        window->m_choices[0]->Choose();
        window->OneKeyCopy();
        window->m_choices[0]->Choose();
        world.Advance(0.5f);
    }
    world.PassDays(1);
    world.Click("UINpcFunc/EnterBtn");
    world.Advance(0.5f);
    // The window closes only when Enter gets past its checks, so this shows that the player was
    // let in.
    EXPECT_FALSE(world.IsShown("UINpcFunc"));
}

TEST_F(NpcFuncTest, SaysWhyNobodyIsLetIn) {
    constexpr int32_t kDreamer = 100127, kDream = 2201, kKeeper = 100123, kTicket = 40000201;
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    Talk(kDreamer);
    CopyMapManager::instance().Get(kDream)->m_remainCount = 0;
    world.Click("UINpcFunc/EnterBtn");
    EXPECT_EQ(heard.Take(), "NewMessage(剩余次数不足)");
    // Taking every ticket leaves the entry cost unpaid, which is a different refusal from the
    // count used above.
    TakeItems(world.link, kTicket, CountItems(*world.link.role, kTicket));
    Talk(kKeeper);
    window->m_choices[0]->Choose();
    world.Click("UINpcFunc/EnterBtn");
    EXPECT_NE(heard.Take(), "");
    EXPECT_TRUE(world.IsShown("UINpcFunc"));
}

TEST_F(NpcFuncTest, WhatWasKeptStaysUntilItIsPaidOut) {
    constexpr int32_t kGoddess = 100125;
    const int64_t kept = TransManager::instance().guardexp;
    Talk(kGoddess);
    // The first row is the free way, which Ways puts at the front, so no money is involved.
    window->m_choices[0]->Choose();
    window->Enter();
    // The link breaks before any answer can come. The kept amount may therefore not drop on the
    // mere sending of the claim.
    world.LoseLink();  // with the request
    world.Advance(2);
    EXPECT_EQ(TransManager::instance().guardexp, kept);
}

TEST_F(NpcFuncTest, EachOneOffersHisOwn) {
    constexpr int32_t kDriver = 100124, kEnvoy = 100122, kGoddess = 100125;
    Talk(kDriver);
    EXPECT_EQ(Choices(), (std::vector<std::string>{"赤枫岭", "鸣泉竹海"}));
    Talk(kEnvoy);
    EXPECT_EQ(Choices().size(), 3U);
    EXPECT_FALSE(window->m_choices[2]->m_button->IsEnabled());  // not at this level
    Talk(kGoddess);
    EXPECT_EQ(Choices().size(), 3U);
    EXPECT_GT(TransManager::instance().guardexp, 0);
    window->m_choices[0]->Choose();
    world.Click("UINpcFunc/EnterBtn");
    world.Advance(0.3f);
    EXPECT_EQ(TransManager::instance().guardexp, 0);
    Talk(kGoddess);  // who has nothing more for him, but a dungeon
    // Without kept experience she goes through ChooseDungeon, which builds rows only for services
    // with a choice, and hers is not among them.
    EXPECT_TRUE(Choices().empty());
}

TEST_F(NpcFuncTest, SheWhoKeepsARewardWaitsForTheWindow) {
    Helpers::instance().InitHelpers();  // as the start does
    TransManager::instance().IsSuccess = true;
    ASSERT_GT(TransManager::instance().guardexp, 0);
    Raise(SceneEventEnum::SceneChangeOver);
    // The mall is opened right after the scene change, so the NPC's window has to wait; it is
    // expected only once everything has been closed and more time has passed.
    UIManager::instance().OpenUI("UIMall");
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIMall"));
    UIManager::instance().CloseAllUI();
    world.Advance(8);
    EXPECT_TRUE(world.IsShown("UINpcFunc"));
}
}  // namespace

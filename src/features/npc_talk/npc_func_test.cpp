#include <gtest/gtest.h>

#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/trans_manager.h"
#include "features/npc_talk/npc_func.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

namespace {
struct NpcFuncTest : testing::Test {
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
    window->m_choices[0]->Choose();
    world.Advance(0.5f);
    EXPECT_EQ(CopyMapManager::instance().Get(kFirst)->m_remainCount, left - 1);
    EXPECT_EQ(Choices().size(), 6U);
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
    EXPECT_TRUE(Choices().empty());
}

TEST_F(NpcFuncTest, SheWhoKeepsARewardWaitsForTheWindow) {
    Helpers::instance().InitHelpers();  // as the start does
    TransManager::instance().IsSuccess = true;
    ASSERT_GT(TransManager::instance().guardexp, 0);
    Raise(SceneEventEnum::SceneChangeOver);
    UIManager::instance().OpenUI("UIMall");
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIMall"));
    UIManager::instance().CloseAllUI();
    world.Advance(8);
    EXPECT_TRUE(world.IsShown("UINpcFunc"));
}
}  // namespace

/*
 * Plays whole talks in a PracticeWorld, with simulated time and a practice server, and checks what
 * is offered and when the window closes. The tests click widgets by path or call an NPC's click
 * directly, then advance the clock far enough for windows, delayed answers and the automatic
 * countdown. The delays matter as much as the clicks, since several tests are about an answer that
 * comes after the player has moved on.
 */
#include "features/npc_talk/npc_talk.h"

#include <gtest/gtest.h>

#include "config/map_tables.h"
#include "features/escort/carriage_manager.h"
#include "features/npc_talk/talk_choice.h"
#include "features/shop/shop_window.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "proto/scene.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"
#include "units/npc_service.h"

namespace {
// Whoever has something of his own to offer offers that alone, and nothing at all at other times.
TEST(NpcTalkTest, TheLastServiceMayHaveARuleOfItsOwn) {
    constexpr int32_t kSmith = 100102;
    // Declared before the world and so destroyed after it, because the NPC in that world is made
    // to point at it.
    NpcDef def;
    PracticeWorld world;
    const auto offered = [&](const char* services) {
        const Ref<NPCBase> npc = NpcManager::instance().Find(kSmith);
        // The real definition is copied and only its services are replaced, so the shared table
        // stays as it is for other tests.
        def = *npc->m_def;
        def.m_function = services;
        npc->m_def = &def;
        npc->_OnClick();
        world.Advance(0.5f);
        std::vector<std::string> texts;
        for (const auto& choice : UIManager::instance().GetUI<UINpcTalk>()->MeshController()->m_choices) {
            // Only active rows count, since m_choices may also hold rows that are not in use.
            if (choice->Object().IsActive()) texts.push_back(choice->m_text->Text());
        }
        return texts;
    };
    // Service 9 is an ordinary one and yields no row beside the special offer of 31.
    EXPECT_EQ(offered("9,80054;31,80055"), std::vector<std::string>{"膜拜"});
    EXPECT_EQ(offered("30,80055"), std::vector<std::string>{});
    EXPECT_EQ(offered("28,80055"), std::vector<std::string>{});
    // The same services "28,80055" gave no row just before; the ended escort alone makes the
    // difference.
    CarriageManager::instance().m_CarriageState = CarriageState::EscortCarriageEnd;
    EXPECT_EQ(offered("28,80055").size(), 1U);
}

TEST(NpcTalkTest, TellsOnceThatTheBagIsFull) {
    // The first round lets the countdown reach the full bag by itself, the second presses the
    // button before it runs out. Both must end in the same silent wait.
    for (const bool isTouched : {false, true}) {
        PracticeWorld world(PracticeWorld::Who::New);
        world.Click("Mission_Party/Rows/List");
        for (int32_t i = 0; i < 60 && !world.IsShown("UINpcTalk/Agree"); ++i) world.Advance(1);
        Helpers::playerData().m_items->CurGridNum = 0;
        if (isTouched) world.Click("UINpcTalk/Agree");
        // 12 seconds have to outlast the whole countdown, while after a click 1 second is enough
        // for the message.
        world.Advance(isTouched ? 1 : 12);
        ASSERT_TRUE(world.IsShown("UICommonHint"));
        world.Click("UICommonHint/ExitButton");
        // Another full countdown's time passes with the bag still full; a second message here
        // would mean that Agree had been called again.
        world.Advance(12);
        EXPECT_FALSE(world.IsShown("UICommonHint"));
        // With room again FixedStep starts a new count, and at its end the task is handed in
        // without a click.
        Helpers::playerData().m_items->CurGridNum = 40;
        world.Advance(12);
        EXPECT_FALSE(world.IsShown("UINpcTalk"));  // it was handed in
    }
}

// The answer to a task that was agreed to comes late, never or into the talk with somebody else.
TEST(NpcTalkTest, EndsWithItsOwnTaskAlone) {
    constexpr int32_t kHerbalist = 100105, kDriver = 100106;
    const auto talk = [](PracticeWorld& world, int32_t npcId) {
        NpcManager::instance().Find(npcId)->_OnClick();
        world.Advance(0.5f);
    };
    for (const bool isLost : {true, false}) {
        PracticeWorld world;
        // The answer takes 3 seconds, so the link is lost or the other talk begins about half a
        // second after the request, well before it arrives.
        world.server.Treat(GameCode::cmd_gs2c_accept_task, {.delay = 3});
        talk(world, kHerbalist);
        world.Click("UINpcTalk/Choices");
        world.Advance(0.5f);
        world.Click("UINpcTalk/Agree");
        world.Advance(0.5f);
        if (isLost) {
            world.LoseLink();
        } else {
            talk(world, kDriver);
        }
        world.Advance(4);
        // After the lost link the talk about the task must be closed. The driver's talk must still
        // be open, because the late answer belongs to the herbalist's task.
        EXPECT_EQ(world.IsShown("UINpcTalk"), !isLost);
    }
}

// It offers the way to the hunt, too.
TEST(NpcTalkTest, DoesNotBeginAnewOnceItIsLeft) {
    constexpr int32_t kGuard = 100103;
    PracticeWorld world;
    NpcManager::instance().Find(kGuard)->_OnClick();
    world.Advance(0.5f);
    world.Click("UINpcTalk/Choices");
    world.Advance(0.5f);
    world.Click("UINpcTalk/Agree");
    world.Advance(1);
    // This row needs a task in the state TaskGoing, so it proves that the request was answered and
    // that the talk went on with the greeting.
    ASSERT_EQ(world.Text("UINpcTalk/Choices/Text"), "传送");
    UIManager::instance().GetUI<UINpcTalk>()->MeshController()->Leave();
    // Longer than the countdown, so an automatic Agree that was still running would show itself by
    // opening the talk again.
    world.Advance(15);
    EXPECT_FALSE(world.IsShown("UINpcTalk"));
}

// He says yes to an invitation while somebody begins to talk behind it.
TEST(NpcTalkTest, NobodysWindowFollowsHimIntoAnotherMap) {
    constexpr int32_t kHerbalist = 100105, kStatue = 101513, kHills = 1005;
    constexpr Vector3 kThere{42, 0, 16};
    const auto talk = [] { NpcManager::instance().Find(kHerbalist)->_OnClick(); };
    // Each entry opens something behind the question in another way. They look up the NPC only
    // when called, so the list can be built before there is a world.
    const std::function<void()> kBehind[] = {
        talk,
        [&] {
            talk();
            UIShop::Visit(kHerbalist, NpcServices_Type::Npc_Drug);  // the talk would come back
        },
        [] { NpcService::OpenOwn(kStatue); },  // the answer opens it
        [] { NpcManager::instance().Find(kHerbalist)->OnClick(); },
    };
    for (std::size_t i = 0; i < std::size(kBehind); ++i) {
        PracticeWorld world;
        // The request goes out 0.2 seconds before the click on the question, so its answer arrives
        // about 0.6 seconds after the click, when the journey has already begun.
        world.server.Treat(GameCode::cmd_gs2c_citadel_worship_infos, {.delay = 0.8f});
        UIHelper::Ask("?", [&] {
            PracticeTravel::Prepare(world.link, kHills, kThere);
            ProtoNetWorkMessage::gs2c_pre_enter_map_activity way;
            way.set_map_data_id(kHills);
            PracticeTravel::SetPlace(way, kThere);
            world.link.Send(way);
        });
        world.Advance(0.5f);
        kBehind[i]();
        world.Advance(0.2f);
        world.Click("UICommonHint/RightButton");
        world.Advance(9);
        EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, kHills);
        // The index tells which way of opening left a window behind.
        EXPECT_FALSE(UIManager::instance().HasWindow()) << i;
    }
}
}  // namespace

/*
 * Tries the entries a player can touch and expects each to open a window or set him on his way.
 * Try is the common path: it returns to a quiet main screen, notes which windows show, touches the
 * entry and compares after half a second. The three tests differ in how they gather entries: from
 * the button bars, from the table of ways to become stronger, and from the people on the map.
 * Windows are closed between tries, so entries inside a window are looked up again each time.
 */
#include <gtest/gtest.h>

#include <set>

#include "combat/auto_realize.h"
#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/function_bar/bottom_button.h"
#include "features/get_stronger/strong_window.h"
#include "features/npc_talk/npc_talk.h"
#include "features/top_buttons/top_right_buttons.h"
#include "game/game_global_data.h"
#include "platform/widgets/button.h"
#include "scene/map_data.h"
#include "scene/scene_requests.h"
#include "support/heard_log.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

// Whatever the main screen, the ways to become stronger and the town's people offer leads somewhere.
namespace {

struct EntriesTest : testing::Test {
    static std::set<std::string> Shown() {
        std::set<std::string> names;
        for (const std::string& name : AllPanels()) {
            const Ref<IUIPanel> panel = UIManager::instance().GetUI(name);
            if (panel && panel->IsShow()) names.insert(name);
        }
        return names;
    }
    // Walking to a goal and changing the map both count, as an entry may lead to a place instead
    // of a window.
    static bool IsUnderWay() {
        return AutoRealize::instance().AutoMoveState() || GameGlobalData::instance().mapData().m_isChangingMap();
    }

    void GoBack() {
        AutoRealize::instance().StopFindWay();
        while (IsUnderWay()) world.Advance(1);
        UIManager::instance().CloseAllUI();
        // If this one still shows after the sweep, it is closed by name; left open, it would be in
        // the list taken before the touch and couldn't count as newly opened.
        const Ref<IUIPanel> stays = UIManager::instance().GetUI("UIIntegralturntable");
        if (stays && stays->IsShow()) UIManager::instance().CloseUI(*stays);
        UIManager::instance().OpenUI("UIMain");
        world.Advance(0.3f);
    }
    void Try(const std::string& name, const Callback<void()>& touch) {
        GoBack();
        const HeardLog log;  // of windows that aren't there
        const std::set<std::string> before = Shown();
        touch();
        world.Advance(0.5f);
        const std::set<std::string> after = Shown();
        // Both sets are sorted, as includes requires. With only UIMain before, UIMain and UIStrong
        // after counts as opened; the same set again, or a smaller one, doesn't.
        const bool opens = IsUnderWay() || !std::ranges::includes(before, after);
        EXPECT_TRUE(opens) << name << " opens nothing";
    }
    template <class Bar>
    void TryButtons(const std::string& part) {
        auto* bar = world.Find(part)->Get<Bar>();
        // Buttons are handed to the bar's own handler, so no click has to hit them on the screen.
        for (Button* button : bar->Object().template AllBelow<Button>(true)) {
            const std::string& name = button->Object().Name();
            // The arrow only unfolds the others; a cart is led to while there is one.
            if (name == "Fold" || name == "Carriage") continue;
            Try(part + " " + name, [&] { bar->OnButton(&button->Object()); });
        }
    }

    PracticeWorld world;
};

TEST_F(EntriesTest, OfTheMainScreen) {
    TryButtons<BottomButton>("FunctionList");
    TryButtons<TopRightButtons>("TopRightButtons");
    Try("HeadInfo VipBtn", [&] { world.Click("HeadInfo/VipBtn"); });
}

TEST_F(EntriesTest, OfTheWaysToBecomeStronger) {
    // Opens the window at this need and returns the ways whose buttons are active. GoBack closes
    // the window before each try, so the list is fetched anew and not kept.
    const auto ways = [&](int32_t need) {
        UIManager::instance().OpenUI<UIStrong>()->SetType(static_cast<mStrongType>(need));
        world.Advance(0.3f);
        std::vector<Ref<StrongInfoNode>> shown =
            UIManager::instance().GetUI<UIStrong>()->MeshController()->m_strongList;
        std::erase_if(shown, [](const auto& way) { return !way->m_button->IsActive(); });
        return shown;
    };
    // Several rows may share an index; the set leaves each need once.
    std::set<int32_t> needs;
    for (const MakeStrongDef& way : MakeStrongDefManager::instance().data()) needs.insert(way.m_index);
    for (const int32_t need : needs) {
        for (std::size_t i = 0, all = ways(need).size(); i < all; ++i)
            Try(Format("UIStrong {0} {1}", need, i + 1), [&] { ways(need)[i]->Click(); });
    }
}

TEST_F(EntriesTest, OfTheTownsPeople) {
    // Gives an empty list when the talk isn't open, so people without choices add no further
    // tries.
    const auto choices = [] {
        std::vector<Ref<TalkChoice>> shown;
        const Ref<UINpcTalk> talk = UIManager::instance().GetUI<UINpcTalk>();
        if (talk && talk->IsShow()) shown = talk->MeshController()->m_choices;
        std::erase_if(shown, [](const auto& choice) { return !choice->Object().IsActive(); });
        return shown;
    };
    // Ids are kept, not the people themselves, because he may leave the map between tries; each is
    // found again by id before the touch.
    std::vector<int32_t> people;
    for (const auto& [id, npc] : NpcManager::instance().dic()) {
        const bool actsByItself = npc->npcfunc == static_cast<int32_t>(NpcServices_Type::Npc_Transport);
        if (!actsByItself) people.push_back(npc->m_def->m_id);
    }
    // Without anybody to talk to, the loops below would pass without testing a thing.
    ASSERT_FALSE(people.empty());
    const int32_t town = GameGlobalData::instance().mapData().m_mapID;
    for (const int32_t id : people) {
        const auto talk = [&] {
            if (GameGlobalData::instance().mapData().m_mapID != town) {  // somebody carried him off
                SceneRequests::TransferShoes(town, {}, ShoesUse_Type::WorldMap, 0);
                world.Advance(8);
            }
            NpcManager::instance().Find(id)->_OnClick();
            world.Advance(0.5f);
        };
        Try(Format("Npc {0}", id), talk);
        // Counted while the talk from the try above is still open; the next try closes it.
        for (std::size_t i = 0, all = choices().size(); i < all; ++i) {
            Try(Format("Npc {0} {1}", id, i + 1), [&] {
                // The talk was closed on the way back, so it must be opened again before its
                // choice can be taken.
                talk();
                choices()[i]->Choose();
            });
        }
    }
}
}  // namespace

/*
 * Plays the tracker in a PracticeWorld: the height of a row, folding the frame, and the order and
 * touch of its entries. Each test first advances half a second before it uses the tracker.
 */
#include <gtest/gtest.h>

#include "features/dungeons/trans_manager.h"
#include "features/escort/carriage_manager.h"
#include "features/tracker/mission_party.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "units/main_character.h"

TEST(Tracker, ALongGoalTakesASecondLine) {
    PracticeWorld world;
    world.Advance(0.5f);
    MainTaskItem& row = *world.Find("Mission_Party/Task")->Get<MissionInterFace>()->m_list[0];
    const int32_t height = row.Object().Get<Widget>()->Height();
    const auto task = Task::BuildEscort(1, 1);
    task->m_taskDescription = "护送镖车穿过赤枫岭，天黑之前送到鸣泉竹海";
    row.Init(task);
    // A margin of more than one font size shows that the text has wrapped; a few pixels of change
    // wouldn't pass.
    EXPECT_GT(row.Object().Get<Widget>()->Height(), height + row.m_target->FontSize());
}

TEST(Tracker, WhatIsFoldedAwayCanBeHadBack) {
    PracticeWorld world;
    world.Advance(0.5f);
    // Two touches fold the frame and bring it back, each with a second to finish. There is no
    // expectation here, so the result rests on the last click.
    for (int32_t i = 0; i < 2; ++i) {
        world.Click("Mission_Party/Fold");
        world.Advance(1);
    }
    world.Click("Mission_Party/TeamButton");
}

// Behind the tasks stand the dungeons that wait, and whoever leads there is a touch away.
TEST(Tracker, ListsAnEscortAndTheDungeonsThatWait) {
    PracticeWorld world;
    world.Advance(0.5f);
    const auto* list = world.Find("Mission_Party/Task")->Get<MissionInterFace>();
    const auto find = [&](std::string_view name) {
        // Refreshes the list first, so that a state set just before counts. Hidden rows are
        // skipped, as they may hold old text.
        Raise(TaskBroadcast::TaskListChange, 0);
        const auto row = std::ranges::find_if(list->m_list, [&](const Ref<MainTaskItem>& each) {
            return each->Object().IsActiveSelf() && each->m_taskName->Text().find(name) != std::string::npos;
        });
        return row == list->m_list.end() ? std::ptrdiff_t{-1} : row - list->m_list.begin();
    };
    CarriageManager::instance().m_CarriageState = CarriageState::EscortCarriage;
    EXPECT_EQ(find("[镖]"), 1);  // only the story comes before it
    CarriageManager::instance().m_CarriageState = CarriageState::None;
    EXPECT_EQ(find("[镖]"), -1);

    const std::ptrdiff_t vaults = find("地宫寻材");
    // Stops the test before -1 could be turned into a huge index below.
    ASSERT_GT(vaults, 0);
    list->m_list[static_cast<std::size_t>(vaults)]->ButtonOnClick();
    world.Advance(6);
    const Vector3 self = MainCharacter::instance()->m_control->Object().Position();
    EXPECT_LT(Distance(self, {25, 0, 31}), 4);  // the keeper of the keys
}

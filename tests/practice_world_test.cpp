#include "support/practice_world.h"

#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "units/main_character.h"
#include "units/player_data.h"
#include "units/unit_records.h"

namespace {
std::string PlayAWhile() {
    PracticeWorld world;
    world.Advance(60);
    const GamePlayerInfo& player = Helpers::playerInfo();
    const Vector3 place = MainCharacter::instance()->m_control->Object().Position();
    return Format("{0} {1} {2} {3}", player.m_level, Helpers::playerData().m_items->ItemCount(), place.x, place.z);
}
}  // namespace

TEST(PracticeWorld, PlaysTwiceTheSame) {
    const std::string first = PlayAWhile();
    EXPECT_TRUE(first.starts_with("80 ")) << first;
    EXPECT_EQ(first, PlayAWhile());
}

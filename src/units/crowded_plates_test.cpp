/*
 * Checks in a practice world which names over units can be read when many stand close together.
 * The fixture has the interface's draw list built, then lets the world run, and afterwards reads
 * the plates themselves: a name counts when its alpha is above zero and its plate lies on the
 * screen side of the parking place. On that basis the tests cover overlap, selection, the player's
 * own plate, name colour and players who are not drawn.
 */
#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/label.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"
#include "support/practice_world.h"
#include "ui/ui_root.h"
#include "units/character_manager.h"
#include "units/head_plates.h"
#include "units/main_character.h"
#include "units/message_character_controller.h"
#include "units/npc_base.h"
#include "units/npc_manager.h"
#include "units/players_practice.h"

namespace {
struct CrowdedPlatesTest : testing::Test {
    // The names look at what was drawn.
    void Look() {
        // The draw list has to come first: the advance that follows then has areas to compare
        // with, and gives the names time to fade in or out.
        BuildUiDrawList(*UIRootInstrance::instance()->UICamera);
        world.Advance(1);
    }
    std::vector<ObjectHead*> Named() const {
        std::vector<ObjectHead*> named;
        for (ObjectHead* plate : plates.AllBelow<ObjectHead>(false)) {
            // ObjectHead::Move parks unseen plates at x = 10000, and their names may still have
            // alpha, so the bound of 5000 leaves them out.
            if (plate->m_names->Alpha() > 0 && plate->Object().LocalPosition().x < 5000) named.push_back(plate);
        }
        return named;
    }
    bool HasName(const GameCharacterInfo& info) const {
        // Compares addresses, so the caller must pass the very record that the plate holds; an
        // equal copy would not be found.
        return std::ranges::any_of(Named(), [&](const ObjectHead* plate) { return plate->HeadInfo().get() == &info; });
    }
    Vector4 AreaOf(const ObjectHead& plate) const {
        const Bounds area = WidgetBounds(plate.m_names->Object(), plates);
        return {area.min.x, area.min.y, area.max.x, area.max.y};
    }
    // The comparisons are strict, so areas that merely share an edge do not touch: one that ends
    // at x = 10 and one that starts there pass.
    static bool Touch(const Vector4& a, const Vector4& b) { return a.x < b.z && b.x < a.z && a.y < b.w && b.y < a.w; }

    PracticeWorld world;
    const SceneObject& plates = Need(UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::HUDPanel));
};

TEST_F(CrowdedPlatesTest, InTownEachNameCanBeReadAndTheChosenOnesAlways) {
    Look();
    const std::vector<ObjectHead*> named = Named();
    EXPECT_GT(named.size(), 6u);
    const std::vector<Vector4> covered = Need(plates.Get<DrawPanel>()).CoveredAreas();
    EXPECT_GT(covered.size(), 50u);
    // The panel's origin is in the middle, so half the size is the limit on either side: a width
    // of 1000 allows x from -500 to 500.
    const Vector2 screen = UiRoot::Size() * 0.5f;
    for (std::size_t i = 0; i < named.size(); ++i) {
        const Vector4 area = AreaOf(*named[i]);
        EXPECT_TRUE(area.x >= -screen.x && area.z <= screen.x && area.y >= -screen.y && area.w <= screen.y);
        // With j below i each pair is compared once, and no name with itself.
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_FALSE(Touch(area, AreaOf(*named[j]))) << named[i]->m_name->Text() << named[j]->m_name->Text();
        const bool isCovered = std::ranges::any_of(covered, [&](const Vector4& other) { return Touch(area, other); });
        EXPECT_FALSE(isCovered) << named[i]->m_name->Text();
    }

    // Whoever has none gets his as soon as he is chosen.
    for (const PracticePlayer& player : PracticePlayers()) {
        const auto unit = CharacterManager::instance().GetCharacter(player.id);
        auto* other = dynamic_cast<MessageCharacterController*>(unit.Get());
        if (!other || HasName(*other->Info())) continue;
        GameGlobalData::instance().Select(other);
        world.Advance(1);
        EXPECT_TRUE(HasName(*other->Info())) << player.name;
        // One player without a name is enough. If the loop runs out without finding one, the test
        // fails, because choosing somebody was then never tried.
        return;
    }
    FAIL() << "everybody had room";
}

TEST_F(CrowdedPlatesTest, WhoIsMetGivesWayToThePlayersOwnPlate) {
    constexpr int32_t kThrone = 101513;
    NPCBase& throne = Need(NpcManager::instance().Find(kThrone));
    // Puts both units on the same spot so that their plates compete. The NPC is selected as well,
    // which shows that the player's own plate comes before even the chosen one.
    throne.Object().SetPosition(MainCharacter::instance()->m_control->Object().Position());
    GameGlobalData::instance().Select(&throne);
    Look();
    EXPECT_FALSE(HasName(*throne.Info()));
}

TEST_F(CrowdedPlatesTest, AGuildsmansOwnNameIsBlueHoweverHeCame) {
    const auto isBlue = [&] {
        const std::vector<ObjectHead*> all = plates.AllBelow<ObjectHead>(false);
        const auto own = std::ranges::find_if(all, [](const ObjectHead* plate) {
            // A plate can be without a record, hence the check before the id is read.
            return plate->HeadInfo() && plate->HeadInfo()->m_ID == Helpers::playerInfo().m_ID;
        });
        return own != all.end() && (*own)->m_name->Text().starts_with(ObjectHead::blue);
    };
    EXPECT_TRUE(isBlue());
    world.Restart();
    world.Advance(1);
    EXPECT_TRUE(isBlue());
}

TEST_F(CrowdedPlatesTest, WhoIsNotDrawnHasNoName) {
    const auto others = [&] {
        return std::ranges::count_if(Named(), [](const ObjectHead* plate) {
            const GameCharacterInfo& info = *plate->HeadInfo();
            return info.m_objType == OBJECT_TYPE::NTYPE_PLAYER && info.m_ID != Helpers::playerInfo().m_ID;
        });
    };
    Look();
    // Makes sure other players had names to begin with; otherwise the zero expected below would
    // prove nothing.
    EXPECT_GT(others(), 0);
    GameGlobalData::instance().m_isShowPlayerMesh = false;
    world.Advance(1);
    EXPECT_EQ(others(), 0);
}
}  // namespace

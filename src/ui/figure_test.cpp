/*
 * Checks how a figure swaps, fits and turns its model, and how a player model changes its dress.
 * Each test builds its component with Make on a new object below a new UI root, lets time pass
 * with client.Advance and then reads the scene below the stage, so the checks rest on what hangs
 * there.
 */
#include "ui/figure.h"

#include <gtest/gtest.h>

#include "config/appearance_tables.h"
#include "config/item_tables.h"

#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "units/player_mesh_control.h"
#include "units/player_model.h"

namespace {
struct FigureTest : testing::Test {
    template <class T>
    T* Make() {
        return SceneObject::Create("figure", UiRoot::Make()->Find("Camera/Anchor/Panel"))->Add<T>();
    }
    TestClient client;
};
}  // namespace

TEST_F(FigureTest, ANewModelTakesThePlaceOfTheLast) {
    auto* figure = Make<Figure>();
    int told = 0;
    const Figure::Action count = [&](SceneObject*) { ++told; };
    // Three calls with no time between them: only one may report back, so told ends at 1 although
    // the last name is asked for twice.
    for (const char* name : {"WQ_LV01_MuJian", "WQ_LV10_TieJian", "WQ_LV10_TieJian"}) figure->Show(name, count);
    client.Advance(0.3f);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(figure->Stage().ChildCount(), 1);
    EXPECT_EQ(figure->Model()->Name(), "WQ_LV10_TieJian(Clone)");
    EXPECT_EQ(figure->Model()->Layer(), Camera::kStageLayer);
    // No time passes before the next check, so an empty name has to clear the stage within the
    // call itself.
    figure->Show("");
    EXPECT_EQ(figure->Stage().ChildCount(), 0);
}

TEST_F(FigureTest, AnotherModelIsFittedAnew) {
    // Shows the names in turn on one new figure and returns the scale it ends with. Equal results
    // for one name and for two mean that the fit of the first model leaves no trace on the second.
    const auto scaleOf = [&](std::initializer_list<const char*> names) {
        auto* figure = Make<Figure>();
        figure->SetSize(500, 500);
        figure->m_fits = true;
        for (const char* name : names) {
            figure->Show(name);
            client.Advance(0.3f);
            figure->Prepare();
        }
        return figure->Stage().LocalScale().x;
    };
    EXPECT_NEAR(scaleOf({"Monster_101_ChiJiao", "Monster_012_Lang"}), scaleOf({"Monster_012_Lang"}), 0.01f);
}

TEST_F(FigureTest, AFingerTurnsIt) {
    auto* figure = Make<Figure>();
    figure->m_turned = 90;
    figure->Object().Add("TurnFigure");
    // Read from the stage instead of taken as 90, so that only the difference of 30 is tested.
    const float before = figure->Stage().LocalEuler().y;
    figure->Turn(30);
    EXPECT_NEAR(figure->Stage().LocalEuler().y, before + 30, 0.1f);
}

// What the player wears comes all at once; a weapon that nobody knows holds nothing up.
TEST_F(FigureTest, ClothesWeaponAndWingsChangeTogether) {
    const TestRows<ItemDefManager, ItemDef> items({{.m_id = 1, .m_equipMesh = "ZS02_LV30_ZhanJia;FS02_LV01_BuYi"},
                                                   {.m_id = 2, .m_equipMesh = "WQ_LV30_YanRen"},
                                                   {.m_id = 3, .m_equipMesh = "no such weapon"}});
    const TestRows<WingDefManager, WingDef> wings({{.m_id = 5, .m_meshName = "Wing_LV30_YanYi"}});
    auto* hero = Make<PlayerModel>();
    // Lists the clones below the active players, each without its last 7 characters, the length of
    // "(Clone)", and with a space after it.
    const auto shown = [&] {
        std::string text;
        for (SceneObject* player : hero->Stage().Children()) {
            if (!player->IsActiveSelf()) continue;
            player->Visit(true, [&](SceneObject& object) {
                if (object.Name().ends_with("(Clone)")) text += object.Name().substr(0, object.Name().size() - 7) + " ";
                return true;
            });
        }
        return text;
    };
    hero->SetEquipment({.m_clothesId = 1, .m_weaponId = 2, .m_wingId = 5});
    client.Advance(0.5f);
    const std::string dressed = shown();
    for (const char* piece : {"ZS02_LV30_ZhanJia", "WQ_LV30_YanRen", "Wing_LV30_YanYi"}) {
        EXPECT_NE(dressed.find(piece), dressed.npos) << dressed;
    }
    hero->SetEquipment({.m_career = Career_Type::Master, .m_clothesId = 1, .m_weaponId = 3});
    // Looks every 0.02 s, for at most 0.6 s. The bound ends the loop if the change never comes,
    // and the check after it then fails.
    for (int i = 0; i < 30 && shown() != "FS02_LV01_BuYi "; ++i) {
        EXPECT_EQ(shown(), dressed);  // never half of both
        client.Advance(0.02f);
    }
    EXPECT_EQ(shown(), "FS02_LV01_BuYi ");
    hero->Reset();
    EXPECT_EQ(shown(), "");
}

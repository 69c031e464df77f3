#include "ui/sprite_looks.h"

#include <gmock/gmock.h>

#include "framework/core/ui_events.h"
#include "support/test_client.h"
#include "ui/table_layouts.h"

using testing::ElementsAre;

namespace {
// The names that the sprite shows, one after the other.
std::string Shown(TestClient& client, const Sprite& sprite, float seconds) {
    std::string names;
    for (int step = 0; step < static_cast<int>(seconds * 30); ++step) {
        if (names.empty() || names.substr(names.size() - 1) != sprite.SpriteName()) names += sprite.SpriteName();
        client.Advance(1 / 30.0f);
    }
    return names;
}

TEST(SpriteLooksTest, MenuAnimationsRunOnceAndTheNewOneEndsTheOther) {
    TestClient client;
    SceneObject* object = SceneObject::Create("Menu");
    auto* animator = object->Add<UISpriteAnimator>();
    animator->m_sprite = object->Add<Sprite>();
    animator->m_group = {"A", "B", "C", "D"};
    animator->m_time = 0.1f;
    animator->PlayMenu();
    EXPECT_EQ(Shown(client, *animator->m_sprite, 1), "ABC");
    animator->ReverseMenu();
    EXPECT_EQ(Shown(client, *animator->m_sprite, 1), "CBA");
    animator->PlayMenu();
    client.Advance(0.15f);
    animator->ReverseMenu();
    EXPECT_EQ(Shown(client, *animator->m_sprite, 1), "CBA");
}

TEST(SpriteLooksTest, FramesLoopAndEmptyListsStandStill) {
    TestClient client;
    SceneObject* object = SceneObject::Create("Icon");
    auto* loop = object->Add<FrameAni>();
    loop->m_Icon = object->Add<Sprite>();
    SceneObject::Create("Empty")->Add<FrameAni>()->m_Icon = loop->m_Icon;
    SceneObject::Create("None")->Add<UITextureAnimation>()->m_Texture = object->Add<TextureWidget>();
    loop->aniName = {"A", "B", "C"};
    EXPECT_EQ(Shown(client, *loop->m_Icon, 0.65f), "ABCABC");
}

TEST(SpriteLooksTest, TablesPlaceWhatTheyAreGiven) {
    TestClient client;
    const auto add = [](SceneObject& parent, int32_t width) {
        SceneObject* child = SceneObject::Create("Cell", &parent);
        child->SetLocalPosition({0, 7, 0});
        child->Add<Widget>()->SetSize(width, 10);
        return child;
    };
    auto* table = SceneObject::Create("Table")->Add<UITableNoYPos>();
    table->padding = {5, 0};
    SceneObject *wide = add(table->Object(), 100), *narrow = add(table->Object(), 50);
    client.Advance(0.1f);  // lays out by itself once
    EXPECT_EQ(wide->LocalPosition(), (Vector3{55, 7, 0}));
    EXPECT_EQ(narrow->LocalPosition(), (Vector3{140, 7, 0}));

    auto* sorted = SceneObject::Create("Sorted")->Add<UITableSort>();
    sorted->m_count = 3;
    sorted->m_padding = {100, 50};
    std::vector<SceneObject*> entries;
    for (int i = 0; i < 5; ++i) entries.push_back(add(sorted->Object(), 20 * (i + 1)));
    sorted->Reposition();
    EXPECT_EQ(entries[4]->LocalPosition(), (Vector3{100, -50, 0}));
    sorted->m_wrapMode = UITableSort::WrapMode::Relative;
    sorted->m_direction = UITableSort::Direction::ToLeftTop;
    sorted->Reposition();
    EXPECT_EQ(entries[1]->LocalPosition(), (Vector3{-130, 0, 0}));
    EXPECT_EQ(entries[3]->LocalPosition(), (Vector3{0, 50, 0}));
    entries[1]->SetLocalPosition({});
    sorted->Sort();  // it has forgotten them
    EXPECT_EQ(entries[1]->LocalPosition(), Vector3{});

    auto* grid = SceneObject::Create("Grid")->Add<Grid>();
    SceneObject::Create("Cell", &grid->Object());
    SceneObject* second = SceneObject::Create("Cell", &grid->Object());
    grid->Object().Add<UIGridRef>()->m_grid = grid;
    Raise(UIEventEnum::Ref_Grid, 5);
    client.Advance(0.1f);
    EXPECT_EQ(second->LocalPosition().x, grid->cellWidth);
}
}  // namespace

/*
 * Plays a small clip file on two scene objects in fixed steps and checks what moved, when the
 * event came and when the clip ended. The file is written to a folder that the asset store then
 * searches.
 */
#include "platform/world/clip_player.h"

#include <gtest/gtest.h>

#include "platform/device/files.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "support/test_client.h"

namespace {
// Counts how often the clip's event text reaches an operation of that name.
class TreasurePage : public Component {
public:
    int opened = 0;
    void ShowEffectOpen() { ++opened; }
};
SCRIPT(TreasurePage, (), (ShowEffectOpen))
}  // namespace

TEST(ClipPlayers, MoveWhatTheirFileNamesAndCallOperations) {
    TestClient client;
    Files::Write(Files::PersistentFolder() + "/TreasureBox.clips", R"(<Clips><Clip name="open" length="0.4">
        <Move object="Box" what="Scale" keys="0,1,1,1;0.2,2,2,1;0.4,1,1,1"/>
        <Move object="Lid" what="Rotation" keys="0,0,0,0;0.4,0,0,90"/>
        <Event time="0.3" text="ShowEffectOpen"/> </Clip></Clips>)");
    AssetStore::Get().AddFolder(Files::PersistentFolder());

    SceneObject* box = SceneObject::Create("Box");
    const SceneObject* lid = SceneObject::Create("Lid", box);
    auto* page = box->Add<TreasurePage>();
    auto* player = static_cast<ClipPlayer*>(box->AddAsleep(ComponentMaker::Make<ClipPlayer>()));
    // The player was added asleep, so it has its rig before the object wakes.
    player->rig = AssetStore::Get().Load<Rig>("TreasureBox");
    box->Wake();
    player->CrossFade("no such clip");
    EXPECT_FALSE(player->IsPlaying());
    player->Play("open");
    // Ten steps make 0.2 seconds: the middle Scale key, still before the event at 0.3.
    for (int i = 0; i < 10; ++i) Loop::Get().Step(0.02f);
    EXPECT_NEAR(box->LocalScale().x, 2, 1e-3f);
    EXPECT_EQ(page->opened, 0);
    // By now 0.6 seconds have gone, more than the clip's 0.4.
    for (int i = 0; i < 20; ++i) Loop::Get().Step(0.02f);
    EXPECT_EQ(page->opened, 1);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_NEAR(lid->LocalEuler().z, 90, 0.1f);
}

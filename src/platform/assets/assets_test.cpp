/*
 * Runs the asset store against small files that the tests write themselves. A test puts its files
 * down first, then adds their folder and asks by path, through the one store that the whole
 * process shares. A log listener, set up before the loading, counts the lines that failures leave.
 * The ending ".box" and its loader are entered before main, so that templates and broken files can
 * be tried without real layouts.
 */
#include "platform/assets/assets.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "platform/device/files.h"
#include "platform/objects/scene_object.h"
#include "support/heard_log.h"
#include "support/test_client.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// The child "Lid" is the trace by which a test sees that Build has run.
class Box : public Template {
    void Build(SceneObject& root) const override { SceneObject::Create("Lid", &root); }
};
// Takes the bytes "box" and nothing else, so a test breaks a file by writing "fox".
std::shared_ptr<Asset> LoadBox(const std::string&, std::string bytes) {
    if (bytes != "box") throw std::runtime_error("line 1: not a box");
    return std::make_shared<Box>();
}
const AssetKind kBox(".box", &LoadBox);

class AssetsTest : public testing::Test {
protected:
    // The name may hold folders of its own, they are made first. A failed ASSERT_TRUE leaves only
    // this helper, the test itself runs on.
    void Put(const std::string& name, std::string_view bytes) {
        std::filesystem::create_directories(std::filesystem::path(m_folder + name).parent_path());
        ASSERT_TRUE(Files::Write(m_folder + name, bytes));
    }
    TestClient m_client;
    std::string m_folder = Files::PersistentFolder() + "/assets/";
    AssetStore& m_store = AssetStore::Get();
};
}  // namespace

TEST_F(AssetsTest, FindsFilesByTheirPathWithoutFolderAndEnding) {
    Put("deep/below/Shelf.txt", "books");
    Put("pictures/Weapon/Sword01.txt", "iron");
    Put("maps/77.xml", "<map/>");
    // Without a prefix "below" drops out of the path; with "Texture/" the folder "Weapon" stays in
    // it.
    m_store.AddFolder(m_folder + "deep");
    m_store.AddFolder(m_folder + "pictures", "Texture/");
    m_store.AddFolder(m_folder + "maps", "Xml/");
    const HeardLog log;
    const std::tuple<const char*, const char*> cases[] = {
        {"Shelf", "books"}, {"UI/Shelf", "books"}, {"Texture/Weapon/Sword01", "iron"}, {"Xml/77", "<map/>"}};
    for (const auto& [path, bytes] : cases) {
        const auto asset = m_store.Load<BytesAsset>(path);
        ASSERT_TRUE(asset) << path;
        EXPECT_EQ(asset->bytes, bytes);
    }
    // Differs from "Shelf" in case only. The second miss must stay silent.
    EXPECT_FALSE(m_store.Load("shelf"));
    EXPECT_FALSE(m_store.Load("shelf"));
    EXPECT_THAT(HeardLog::Lines(), ElementsAre(HasSubstr("\"shelf\"")));  // once
    EXPECT_TRUE(m_store.Load("Xml/Scenes")) << "the project's own data";
}

TEST_F(AssetsTest, AModelAndAPlateOfOneNameDontHideEachOther) {
    Put("DropItem.box", "box");
    m_store.AddFolder(m_folder);
    // Both paths end in one name. The added folder comes later and so wins the plain one, but must
    // leave "Model/DropItem" to the project's data.
    const auto model = m_store.Load<Template>("Model/DropItem"), plate = m_store.Load<Template>("DropItem");
    ASSERT_TRUE(model && plate);
    EXPECT_TRUE(std::dynamic_pointer_cast<Box>(plate));
    EXPECT_FALSE(std::dynamic_pointer_cast<Box>(model));
}

TEST_F(AssetsTest, AnswersRequestsInLaterFramesInTheirOrder) {
    // 3 << 20 is 3,145,728 bytes, enough that nothing else is answered in the same frame.
    Put("First.txt", std::string(3 << 20, 'a'));
    Put("Second.txt", "b");
    m_store.AddFolder(m_folder);
    const auto first = m_store.Request("First");
    const auto second = m_store.Request("Second");
    // The same path again while the first request for it is still open: both get one shared asset.
    const auto third = m_store.Request("Second");
    EXPECT_FALSE(first->IsDone());
    m_client.Advance(0.01f);
    EXPECT_TRUE(first->IsDone());
    EXPECT_FALSE(second->IsDone()) << "a large file fills its frame";
    m_client.Advance(0.01f);
    EXPECT_TRUE(second->IsDone());
    EXPECT_EQ(second->Result(), third->Result());
}

TEST_F(AssetsTest, BrokenFileGivesOneLineAndNothingElse) {
    Put("Good.box", "box");
    Put("Bad.box", "fox");
    m_store.AddFolder(m_folder);
    const HeardLog log;
    EXPECT_FALSE(m_store.Load("Bad"));
    EXPECT_FALSE(m_store.Load("Bad"));
    EXPECT_THAT(HeardLog::Lines(), ElementsAre(HasSubstr("Bad.box: line 1: not a box")));
    // The broken neighbour must not spoil the folder: the good file still loads and builds.
    SceneObject* copy = m_store.Load<Template>("Good")->Instantiate();
    EXPECT_EQ(copy->Name(), "Good(Clone)");
    EXPECT_TRUE(copy->Find("Lid"));
}

TEST_F(AssetsTest, ReleasesOnlyWhatNobodyHolds) {
    Put("Kept.txt", "k");
    Put("Dropped.txt", "d");
    m_store.AddFolder(m_folder);
    const auto kept = m_store.Load("Kept");
    // The temporary shared_ptr ends with this statement, so from here on nobody but the store can
    // hold the asset.
    const std::weak_ptr<Asset> dropped = m_store.Load("Dropped");
    m_store.ReleaseUnused();
    EXPECT_TRUE(dropped.expired());
    // The same pointer, so it was not loaded a second time.
    EXPECT_EQ(m_store.Load("Kept"), kept);
}

/*
 * Drives resource loading from a file on disk to the callback of whoever asked for it. The fixture
 * writes small layout files into the persistent folder, and the asset kind registered here turns
 * their bytes into a template. Units, layout controllers and request callbacks append a line to
 * one shared list of calls, so the tests can compare the order of events across objects. Requests
 * are answered while the test client advances, so a test first asks, then advances, then looks at
 * the list.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "framework/core/debug_helper.h"
#include "framework/resources/game_unit.h"
#include "platform/device/files.h"
#include "support/heard_log.h"
#include "support/test_client.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
// Shared by the whole process; the fixture's constructor empties it, so each test starts without
// the lines of the one before.
std::vector<std::string> g_calls;

class Control : public MeshControllerBase {
public:
    void Created() override { g_calls.push_back("layout created"); }
    void Enabled() override { g_calls.push_back("layout enabled"); }
    void Started() override { g_calls.push_back("layout started"); }
};

class Layout : public Template {
    void Build(SceneObject& root) const override { root.AddAsleep(ComponentMaker::Make<Control>()); }
};
// The bytes decide the outcome: "fine" gives a template, anything else throws. UITorn therefore
// exists and can be read, but fails as an asset, which is a different case from a name that is not
// there.
const AssetKind kLayout(".layout", [](const std::string&, std::string bytes) -> std::shared_ptr<Asset> {
    if (bytes != "fine") throw std::runtime_error("line 1: torn");
    return std::make_shared<Layout>();
});

class Panel : public GameUnitBase<Control, GameUnitBaseInfo> {
public:
    // The record has to be attached before Created runs; otherwise "no record" lands in the list
    // and the order expected below fails.
    void Created() override { g_calls.push_back(Info() ? "created" : "no record"); }
    void Started() override {
        g_calls.push_back("started");
        InitResource("UIFirst", {this, &Panel::Loaded});
    }
    // The base goes first, then the controller's object is checked to be a direct child of the
    // panel. A copy put anywhere else shows up as "set over elsewhere".
    void MeshSetOver() override {
        GameUnitBase::MeshSetOver();
        g_calls.push_back(MeshController()->Object().Parent() == &Object() ? "set over" : "set over elsewhere");
    }
    void Loaded(bool isLoaded, SceneObject* copy) {
        g_calls.push_back(isLoaded ? "loaded " + copy->Name() : "not loaded");
    }
};

class Picture : public GameUnitBase<> {};

class ResourcesTest : public testing::Test {
protected:
    ResourcesTest() {
        Put("assets/UIFirst.layout", "fine");
        Put("assets/UISecond.layout", "fine");
        Put("assets/UITorn.layout", "to");
        AssetStore::Get().AddFolder(Files::PersistentFolder() + "/assets");
        g_calls.clear();
    }
    // ASSERT_TRUE returns from the function it stands in, so it needs a void one; the constructor
    // could not hold it itself.
    void Put(const std::string& name, std::string_view bytes) {
        const std::string file = Files::PersistentFolder() + "/" + name;
        std::filesystem::create_directories(std::filesystem::path(file).parent_path());
        ASSERT_TRUE(Files::Write(file, bytes));
    }
    // What the caller of a request is told, by a name of its own.
    static CreaterBase::Action Note(const std::string& name) {
        // The name is captured by value because the closure is called long after Note has
        // returned. A failure that still hands over a copy gets a text of its own, so it cannot
        // pass for a plain failure.
        return [name](bool isLoaded, SceneObject* copy) {
            g_calls.push_back(name + (isLoaded ? " " + copy->Name() : copy ? " failed with a copy" : " failed"));
        };
    }
    TestClient m_client;
};
}  // namespace

TEST_F(ResourcesTest, FirstOpeningOfAPanelRunsInItsOrder) {
    auto* panel = GameUnitCreater::CreateGameUnit<Panel>();
    EXPECT_THAT(g_calls, ElementsAre("created"));
    m_client.Advance(0.5f);
    // The copy is created and enabled before the panel hears that its mesh is set, the requester's
    // callback follows, and the controller's Started comes last.
    EXPECT_THAT(g_calls, ElementsAre("created", "started", "layout created", "layout enabled", "set over",
                                     "loaded UIFirst(Clone)", "layout started"));
    EXPECT_TRUE(panel->m_setOver);
    EXPECT_EQ(panel->Object().Child(0)->Name(), "UIFirst(Clone)");

    g_calls.clear();
    // A second request on the same unit replaces its copy, so one child remains and it bears the
    // new name.
    panel->InitResource("UISecond", Note("again"));
    m_client.Advance(0.5f);
    EXPECT_EQ(g_calls.back(), "layout started");
    EXPECT_EQ(panel->Object().ChildCount(), 1u) << "the old copy goes once the new one is there";
    EXPECT_EQ(panel->Object().Child(0)->Name(), "UISecond(Clone)");
}

TEST_F(ResourcesTest, PanelClosedBeforeItsLayoutCameStillGetsIt) {
    auto* panel = GameUnitCreater::CreateGameUnit<Panel>();
    // The request goes out from Started, so the panel needs a short step before it is switched
    // off. Afterwards the layout is still created and attached, but under an inactive parent it is
    // neither enabled nor started.
    m_client.Advance(0.02f);
    panel->Object().SetActive(false);
    m_client.Advance(0.5f);
    EXPECT_THAT(g_calls, ElementsAre("created", "started", "layout created", "set over", "loaded UIFirst(Clone)"));
}

TEST_F(ResourcesTest, EachRequestGetsOneAnswerOrNoneWhenNobodyCanHearIt) {
    const HeardLog quiet;
    auto* pool = SceneObject::Create();
    auto* unit = GameUnitCreater::CreateGameUnit<Picture>();
    auto* lost = GameUnitCreater::CreateGameUnit<Picture>();
    // The next request of the same unit supersedes this one, so "silenced" must not appear, not
    // even as a failure.
    unit->InitResource("UITorn", Note("silenced"));
    unit->InitResource("UISecond", Note("newest"));
    lost->InitResource("UITorn", Note("lost"));
    LoadResource<CreaterBase>("UITorn", pool, Note("torn"));
    LoadResource<CreaterBase>("UINowhere", pool, Note("unknown"));
    LoadResource<CreaterBase>("Xml/Scenes", pool, Note("no template"));
    // The inner request is made while the answers for UIFirst are being given out. It has to queue
    // behind "second", which was asked earlier, instead of being answered on the spot.
    LoadResource<CreaterBase>("UIFirst", pool, [&](bool, SceneObject*) {
        g_calls.push_back("first");
        LoadResource<CreaterBase>("UIFirst", pool, Note("inner"));
    });
    LoadResource<CreaterBase>("UIFirst", pool, Note("second"));
    // Dropping the resource while requests for it are pending must not cost them their answers:
    // "first" and "second" are still expected.
    ResourceSystem::DelResource("UIFirst");
    lost->Destroy();
    EXPECT_THAT(g_calls, IsEmpty()) << "never inside the call";
    m_client.Advance(0.5f);
    // The layout controllers write to the same list; their lines are taken out so that the answers
    // alone are compared.
    std::erase_if(g_calls, [](const std::string& call) { return call.starts_with("layout"); });
    // "silenced", "lost" and "unknown" are absent: the first was superseded, the unit of the
    // second was destroyed, and a name without an entry gets no answer.
    EXPECT_THAT(g_calls, ElementsAre("torn failed", "newest UISecond(Clone)", "no template failed", "first",
                                     "second UIFirst(Clone)", "inner UIFirst(Clone)"));
}

TEST_F(ResourcesTest, KeepsWhatIsUsedOrAskedFor) {
    // Looks the resource up anew at each call, so the count is that of the current entry even
    // after DelResource.
    const auto count = [] { return ResourceSystem::CreateResource("UIFirst")->GetLoader()->GetCount(); };
    auto* unit = GameUnitCreater::CreateGameUnit<Picture>();
    auto* early = GameUnitCreater::CreateGameUnit<Picture>();
    unit->InitResource("UIFirst");
    early->InitResource("UIFirst");
    // Destroyed before its copy came, this unit must not leave a use behind: the count below is 1,
    // not 2.
    early->Destroy();
    ResourceSystem::DelResource();  // a map change while the model is on its way
    ResourceSystem::Init({});
    m_client.Advance(0.5f);
    EXPECT_EQ(unit->Object().ChildCount(), 1u);
    EXPECT_EQ(count(), 1);
    unit->InitResource("UIFirst");
    m_client.Advance(0.5f);
    EXPECT_EQ(count(), 1) << "the copy that was replaced gave its use back";
    unit->Destroy();
    EXPECT_EQ(count(), 0);
}

TEST_F(ResourcesTest, DownloadedListLiesOverWhatIsBuiltIn) {
    Put("new.layout", "fine");
    Put("ResourcePathList.xml",
        "<root>\n"
        "<a head='UIFirst' value='new.layout' type='3'/>\n"
        "<a head='UISecond' value='gone.layout' type='3'/>\n"
        "<a head='UITorn' value='../../etc/passwd' type='2'/>\n"
        "<a head='Other' value='new.layout' type='much'/>\n"
        "</root>");
    // This switch and the two log settings are static and outlive the test, so they are put back
    // at its end.
    ResourceSystem::s_InitSteam = true;
    DebugHelper::SetError(true);
    DebugHelper::SetShowInWindow(true);
    int answers = 0;
    // Adding the bool counts successful reads alone. The callback must not run inside Init, hence
    // the check for 0 right after it.
    EXPECT_TRUE(ResourceSystem::Init([&](bool isRead) { answers += isRead; }));
    EXPECT_EQ(answers, 0);
    m_client.Advance(0.5f);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(ResourcePathHelper::GetPath("UIFirst")->Path(), "file://" + Files::PersistentFolder() + "/new.layout");
    // Its file gone.layout was never written, so the built-in entry stays in force.
    EXPECT_EQ(ResourcePathHelper::GetPath("UISecond")->Type(), ResourceType::Type_Resource);
    EXPECT_EQ(ResourcePathHelper::GetPath("UITorn")->Type(), ResourceType::Type_Resource);
    std::vector<std::string> lines;
    // Other log lines may be kept as well; those that begin with the persistent folder are the
    // ones about the list.
    for (const auto& line : DebugHelper::Kept(DebugTypeEnum::PathLog)) {
        if (line.text.starts_with(Files::PersistentFolder())) lines.push_back(line.text);
    }
    EXPECT_THAT(lines, ElementsAre(HasSubstr("ResourcePathList.xml:4: "), HasSubstr("ResourcePathList.xml:5: ")));

    auto* unit = GameUnitCreater::CreateGameUnit<Picture>();
    unit->InitResource("UIFirst", Note("downloaded"));
    m_client.Advance(0.5f);
    EXPECT_EQ(g_calls.back(), "layout started");
    EXPECT_EQ(unit->Object().Child(0)->Name(), "UIFirst(Clone)");  // as its users know it

    Put("ResourcePathList.xml", "<root><a head='UISecond' value='new.layout' type='3'/></root>");
    ResourceSystem::Init({});
    m_client.Advance(0.5f);
    EXPECT_EQ(ResourcePathHelper::GetPath("UISecond")->Type(), ResourceType::Type_Download) << "after an update";

    ResourceSystem::s_InitSteam = false;
    ResourceSystem::Init([&](bool isRead) { answers += isRead; });
    EXPECT_EQ(answers, 2) << "without downloads the answer comes at once";
    EXPECT_EQ(ResourcePathHelper::GetPath("UIFirst")->Type(), ResourceType::Type_Resource);
    DebugHelper::SetError(false);
    DebugHelper::SetShowInWindow(false);
}

TEST_F(ResourcesTest, TwoUnitsOnOneObjectGetACopyEachInTheFrameThatAskedForWhatIsLoaded) {
    auto* first = GameUnitCreater::CreateGameUnit<Picture>();
    first->InitResource("UIFirst", Note("first"));
    m_client.Advance(0.5f);
    g_calls.clear();
    auto* second = first->Object().Add<Picture>();
    second->InitResource("UIFirst", Note("second"));
    // One single step of a millisecond: UIFirst is already loaded, so the answer may not take a
    // further frame.
    Loop::Get().Step(0.001f);
    EXPECT_EQ(std::count(g_calls.begin(), g_calls.end(), "second UIFirst(Clone)"), 1);
    m_client.Advance(0.1f);
    // Copies belong to the unit, not to the object, so the second request leaves the first unit's
    // child in place.
    EXPECT_EQ(first->Object().ChildCount(), 2u);
}

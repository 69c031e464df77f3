/*
 * Takes the player from one map to the next behind a loading screen. Begin replaces any change
 * still running, closes the interface and starts a chain of steps, which Frame drives: clear the
 * old scene, load the new one, create the character, set the camera, add the portals, then ask the
 * server. A step does its work in Enter and names its successor in Update once it is done. The
 * last one waits for the server's answer and calls Arrived, which lets the map settle before
 * Close. Waiting for the scene or the server is limited by a timer that ends in a notice and a
 * logout.
 */
#include "scene/change_map.h"

#include "combat/auto_realize.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/guide/guide_data.h"
#include "framework/core/debug_helper.h"
#include "framework/core/game_events.h"
#include "framework/core/network_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/pool.h"
#include "framework/resources/resource_system.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "items/item_requests.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "platform/world/scene.h"
#include "player/player_data.h"
#include "scene/camera_follow.h"
#include "scene/effect_manager.h"
#include "scene/map_arrival.h"
#include "scene/map_click.h"
#include "scene/map_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_loading.h"
#include "ui/ui_manager.h"
#include "units/character_manager.h"
#include "units/drop_item.h"
#include "units/main_character.h"

namespace {
constexpr const char* kUnknownMap = "XSC-1001";
constexpr float kPatience = 60;
constexpr const char* kAsks = "asks";

Ref<ChangeMap>& Slot() {
    static auto* slot = new Ref<ChangeMap>;
    return *slot;
}
MapData& Map() { return GameGlobalData::instance().mapData(); }

const Step s_leaveMap{LeaveMap::ChangeMap, &ChangeMap::Cancel};
// A link that comes back may have lost the request, so a running change sends it again.
const Step s_resume{Resume::ChangeMap, [] {
                        if (ChangeMap* running = ChangeMap::Running()) running->AskAgain();
                    }};

// The steps, in the order in which they run. Leaving one moves the bar.
class SceneStep : public SceneState {
public:
    explicit SceneStep(float per) : m_per(per) {}
    // Begin sets 0.1, and leaving the steps gives 0.3, 0.5, 0.6, 0.7 and 0.8. SendMessage has no
    // share of its own; Arrived sets 0.9.
    void Release(ChangeMap& change) override { change.SetPer(m_per); }

private:
    const float m_per;
};

void ClearMap() {
    CharacterManager::instance().ClearX();
    DropItemManager::instance().Clear();
    TrapManager::instance().Clear();
}

class SendMessage : public SceneState {
public:
    void Enter(ChangeMap& change) override {
        // Listens before it asks, so the answer cannot slip by.
        Listen(NetWorkEventEnum::ChangeMap_MessageGet, this, &SendMessage::Over);
        change.Ask();
        Raise(UIEventEnum::MainPlayerCloseStateChoice);
    }
    void Update(ChangeMap& change) override {
        if (!m_isOver) return;
        change.StopWaiting();
        // Arrived empties the state machine that holds this step, so nothing of the step may be
        // used after the call. The event itself just sets a flag, which keeps this out of the
        // event's handling.
        change.Arrived();
    }

private:
    void Over() { m_isOver = true; }
    bool m_isOver = false;
};

class CreateMapThing : public SceneStep {
public:
    CreateMapThing() : SceneStep(0.8f) {}
    void Enter(ChangeMap&) override {
        const auto* portals = Map().m_mapData ? Map().m_mapData->Get<PortalXmlConfig>() : nullptr;
        if (portals) MapClick::instance()->CreatePorClickPos(*portals);
    }
    void Update(ChangeMap& change) override { change.Next(std::make_shared<SendMessage>()); }
};

class CreatFollowCamera : public SceneStep {
public:
    CreatFollowCamera() : SceneStep(0.7f) {}
    void Enter(ChangeMap&) override { CameraFollow::Follow(MainCharacter::instance()->Object()); }
    void Update(ChangeMap& change) override { change.Next(std::make_shared<CreateMapThing>()); }
};

class CreatMainCharacter : public SceneStep {
public:
    CreatMainCharacter() : SceneStep(0.6f) {}
    void Enter(ChangeMap&) override {
        // The arrival point is taken and cleared in one go, so the next change does not use it
        // again. A zero vector means that none was given, and the position in the record stays.
        const Vector3 arrival = std::exchange(Map().m_nextPos, {});
        if (arrival != Vector3{}) Helpers::playerInfo().m_pos = arrival;
        ResourceSystem::DelResource();
        MainCharacter* old = MainCharacter::instance();
        // The character of the old map goes before the new one is created.
        if (old && old->m_control) old->m_control->Destroy();
        GameUnitCreater::CreateGameUnit<MainCharacterController>()->Object().Add<MainCharacter>();
    }
    void Update(ChangeMap& change) override { change.Next(std::make_shared<CreatFollowCamera>()); }
};

class LoadMap : public SceneStep {
public:
    LoadMap() : SceneStep(0.5f) {}
    void Enter(ChangeMap& change) override {
        MapData& map = Map();
        change.WaitFor("the map does not load", "地图没有加载出来，请重新登录");
        const MapDef* def = MapDefManager::instance().GetDataByID(map.m_mapID);
        // An unknown id is logged and the change goes on, with map type 0.
        if (!def) {
            DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("map id {0} is not find in mapdef", map.m_mapID));
        }
        SceneHelper::Current().mapType = static_cast<Map_Type>(def ? def->m_type : 0);
        map.m_mapData = XmlConfigMapData::instance().GetMapXml(map.m_mapID);
        if (const MapconfigDef* size = MapconfigDefManager::instance().GetDataByID(map.m_mapID)) {
            map.SceneHeight = ToInt(size->m_mapHight);
            map.SceneWidth = ToInt(size->m_mapWidth);
        }
        const std::string scene = SceneGroup::instance().Get(map.m_mapID);
        // An id without a scene still gets one, kUnknownMap, so the load has something to finish.
        m_load = LoadScene(scene.empty() ? kUnknownMap : scene);
        PoolManager::instance().Clear();
    }
    void Update(ChangeMap& change) override {
        // Asked again in each update until the scene is there. The 60 seconds from WaitFor run
        // meanwhile.
        if (!m_load->IsDone()) return;
        change.StopWaiting();
        Raise(SceneEventEnum::LoadMapOver);
        CopyMapManager::instance().InitCurCopyMap(Map().m_mapID);
        change.Next(std::make_shared<CreatMainCharacter>());
    }

private:
    std::shared_ptr<SceneLoad> m_load;
};

class ClearSceneStep : public SceneStep {
public:
    ClearSceneStep() : SceneStep(0.3f) {}
    void Enter(ChangeMap&) override {
        ClearMap();
        EffectManager::instance().Remove();
        AutoRealize::instance().SetWork(false);
    }
    void Update(ChangeMap& change) override { change.Next(std::make_shared<LoadMap>()); }
};
}  // namespace

void ChangeMap::Begin(ChangeMapTypeEnum type) {
    Cancel();
    auto* change = SceneObject::Create("ChangeMap")->Add<ChangeMap>();
    // LoadMap replaces the scene while this object is still driving the steps.
    change->Object().SurviveSceneChange();
    change->m_changeMapType = type;
    // Set before the events below, so that whoever hears them finds the change running.
    Slot() = change;
    AutoRealize::instance().SetWork(false);
    AutoRealize::instance().ScenceChangeBeginAutoFight(false, 15);
    UGuideData& guide = UGuideData::instance();  // whoever is shown how to fly has arrived
    if (guide.IsGuideIng && Need(guide.CurrentGuideGroup()).m_index == UGuideData::kFly) guide.OverGuide();
    Raise(SceneEventEnum::SceneChange);
    UIManager::instance().CloseAllUI();  // whoever he talked to stays behind
    if (IUIPanel* main = UIManager::instance().GetUI("UIMain")) UIManager::instance().CloseUI(*main);
    // Opened after the closing above, which would otherwise take the loading screen along.
    change->m_loadingUI = UIManager::instance().OpenUI<UILoading>();
    change->SetPer(0.1f);
    change->Next(std::make_shared<ClearSceneStep>());
}

ChangeMap* ChangeMap::Running() { return Slot(); }
void ChangeMap::Cancel() {
    if (ChangeMap* running = Running()) running->Object().DestroyNow();
}

void ChangeMap::SetPer(float share) {
    if (m_loadingUI) m_loadingUI->SetPer(share);
}

void ChangeMap::Frame() { m_fsm.Update(*this); }
void ChangeMap::Destroyed() { StopWaiting(); }

// Allows one wait at a time: a new one drops the timer of the last and starts the 60 seconds
// afresh. The first text goes to the log, the second to the player.
void ChangeMap::WaitFor(const char* what, const char* told) {
    StopWaiting();
    m_waitsFor = what;
    m_told = told;
    m_timeOut = TimeTaskManager::instance().AddTask(Callback(this, &ChangeMap::TimeOut), kPatience);
}
// Also takes back the notice if the answer came after the time ran out. Both members are emptied
// on the way, so a second call finds nothing left to stop.
void ChangeMap::StopWaiting() {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_timeOut, nullptr));
    UICommonHint::TakeBack(std::exchange(m_asks, 0));
}

void ChangeMap::TimeOut() {
    DebugHelper::LogError(DebugTypeEnum::RunningLog, m_waitsFor);
    CommonHint::m_isUrgent = true;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, m_told, UIHelper::GetOkWord(), [] {
        UICommonHint::Close();
        Raise(GameEventEnum::Game_Logout);
    });
    // The number lets StopWaiting find this notice again. The change itself goes on, so a late
    // answer can still finish it.
    m_asks = UICommonHint::Number();
}

// Sends the request for the new map, or tries again 0.2 seconds later while it is too early. It
// may be called repeatedly, until the server has confirmed.
void ChangeMap::Ask() {
    constexpr float kSoon = 0.2f, kBeats = 5, kTells = 1;
    if (m_isConfirmed) return;
    // The retry and the heartbeat share this key, so a new request ends both and no second chain
    // of calls builds up.
    StopCall(kAsks);
    // Whoever is back after a lost link is told of his bag first, and of the map that he left.
    const bool isTold = Clock::Time() - m_back > kTells;
    // Back at 100.0, the request waits until after 101.0. A change by Reel_Map also waits while
    // the bag is being sorted.
    if (!isTold || (m_changeMapType == ChangeMapTypeEnum::Reel_Map && ItemRequests::IsSorting()))
        return CallLater(kSoon, Callback(this, &ChangeMap::Ask), 0, kAsks);
    // Made once and kept, so asking again repeats the same request.
    if (!m_commit) m_commit = Commit();
    if (m_commit()) ClearMap();  // until now the server went on telling of the old one
    WaitFor("MapChangeOverSendMessage Timeout", "服务器没有回应，请重新登录");
    // A lost link shows once something is sent, and before the first map nothing else is.
    CallLater(
        kBeats, [] { MapServer::instance().SendHeart(); }, kBeats, kAsks);
}
void ChangeMap::AskAgain() {
    // Noted even when nothing has been sent yet: the first Ask then waits its second as well.
    // Without a commit there is nothing to repeat.
    m_back = Clock::Time();
    if (m_commit) Ask();
}

void ChangeMap::Arrived() {
    // Set first, so that a link returning while the map settles does not send the request again.
    m_isConfirmed = true;
    StopCall(kAsks);
    if (SceneHelper::s_currentMapType() == Map_Type::Demonstration) SceneHelper::Current().isFinishDemon = true;
    // Without a step Frame has nothing more to do, while the object lives on until Close.
    m_fsm = {};
    MapArrival::Enter();
    SetPer(0.9f);
    CallLater(MapArrival::kSettles, Callback(this, &ChangeMap::Close));
}

void ChangeMap::Close() {
    // Emptied first, so Running finds no change by the time MapArrival::Close runs.
    Slot() = nullptr;
    Object().Destroy();
    MapArrival::Close();
}

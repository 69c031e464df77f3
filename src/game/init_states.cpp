/*
 * Brings the client to the log-in through a chain of small states, each of which does its work in
 * Enter and queues the next one in Update. They share InitStatesData, which holds the inner
 * machine and the splash, so a step can lead on or send the chain back to its beginning. A step
 * that fails stays current and asks, and its button tries again. InitOver leaves the chain by
 * calling GoTo, which belongs to the outer machine of the phases.
 */
#include "game/init_states.h"

#include <filesystem>

#include "config/configure.h"
#include "config/language.h"
#include "config/map_config.h"
#include "features/login/cache_scene.h"
#include "features/login/login_models.h"
#include "features/updates/version_checks.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/resource_system.h"
#include "game/game_global_data.h"
#include "game/game_states.h"
#include "game/init_state.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "platform/device/files.h"
#include "platform/device/host.h"
#include "platform/device/preferences.h"
#include "platform/world/scene.h"
#include "ui/splash.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_loading.h"
#include "ui/ui_manager.h"

namespace {
// The last step: it prepares what the first map and the log-in need and waits for the log-in's
// background behind the splash.
class InitOver : public InitState {
public:
    void Enter(InitStatesData& data) override {
        data.m_splash->SetPre(1);
        ResourceSystem::CreateResource("Loading");  // there before the first map needs it
        UILoading::PrepareNext();
        m_ao = CacheScene::Load(CacheScene::SceneType::Login);
        LoginModelManager::instance().PreLoadBeforeEnter();
        LoginModelManager::instance().HideAll();
    }
    void Update(InitStatesData& data) override {
        // Goes on when the load is done and its progress is above 0.9, or when there is no load
        // object to wait for.
        if (m_ao && (!m_ao->IsDone() || m_ao->Progress() <= 0.9f)) return;
        GoTo(GameStateEnum::LoginServerList);
        data.m_splash->Object().SetActive(false);
    }

private:
    std::shared_ptr<SceneLoad> m_ao;
};

// Check sets m_bConnect and Update reads it. Without a network the step stays, and each press of
// the hint's button checks again and, if need be, asks again.
class InitNetWork : public InitState {
public:
    void Enter(InitStatesData& data) override {
        data.m_splash->SetPre(0.5f);
        data.m_splash->SetText(Helpers::Language(10100));
        Check();
    }
    void Update(InitStatesData& data) override {
        if (!m_bConnect) return;
        // CheckVersion comes in between only if s_InitSteam is set; otherwise the chain goes
        // straight to its end.
        if (ResourceSystem::s_InitSteam)
            data.Next<CheckVersion>();
        else
            data.Next<InitOver>();
    }

private:
    void Check() {
        m_bConnect = Host::Network() != NetworkKind::None;
        if (m_bConnect) return;
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, "无法连接网络，请检查是否有网络",
                                                              Helpers::Language(70001), {this, [this] {
                                                                                             UICommonHint::Close();
                                                                                             Check();
                                                                                         }});
    }
    bool m_bConnect = false;
};

// The StartUp steps run after the local save has loaded, so they can already read the account's
// settings.
class InitLogic : public InitState {
public:
    void Enter(InitStatesData&) override { ::Run<StartUp>(); }
    void Update(InitStatesData& data) override { data.Next<InitNetWork>(); }
};

// Load empties the store when the client's version has changed, so it has to run before later
// steps write anything there.
class InitSaveFile : public InitState {
public:
    void Enter(InitStatesData&) override { LocallySaveFile::instance().Load(); }
    void Update(InitStatesData& data) override { data.Next<InitLogic>(); }
};

class InitAllConfig : public InitState {
public:
    void Enter(InitStatesData& data) override {
        Configure::LoadConfigure();
        SceneGroup::instance().LoadFile();
        XmlConfigMapData::instance().InitAllXmlConfigMap();
        data.m_splash->SetPre(0.2f);
    }
    void Update(InitStatesData& data) override {
        // While loads are still running, the number of failures isn't final, so nothing is judged
        // before the count is zero.
        if (SteamResourceCreater::m_workingNumber != 0) return data.m_splash->SetPre(Configure::Progress());
        // The dialog stays open over many frames; without this each update would open it again.
        if (m_isAsking) return;
        // Without texts nobody could play.
        if (SteamResourceCreater::m_failedNumber == 0 && !LanguageDefManager::instance().data().empty()) {
            return data.Next<InitSaveFile>();
        }
        m_isAsking = true;
        // The retry starts from the resource system, not from this step, so the list of files is
        // read anew too. The fresh objects also bring a fresh m_isAsking.
        UIHelper::ShowQuitOrRetry("游戏数据加载失败", [&data] {
            UICommonHint::Close();
            data.Start();
        });
    }
    // Also runs when a retry leaves this step. Clearing has to wait until here, because Update
    // takes an empty LanguageDefManager for a failed load.
    void Release(InitStatesData&) override {
        LanguageManager::instance().Load();
        LanguageDefManager::instance().Clear();
    }

private:
    bool m_isAsking = false;
};

class InitResourceSysytem : public InitState {
public:
    void Enter(InitStatesData& data) override {
        data.m_splash->SetPre(0.1f);
        DropOldUpdate();
        Start();
    }
    void Update(InitStatesData& data) override {
        if (m_bSuc) data.Next<InitAllConfig>();
    }

private:
    // What an older client had fetched goes when the local save loads, too late for what is loaded before.
    static void DropOldUpdate() {
        // The version stored is still the one of the last save, since LocallySaveFile::Load runs
        // two steps later.
        if (Preferences::GetText("m_Version") == Define::ClientVersion) return;
        std::error_code error;
        // With the error code a missing file or a failed removal throws nothing, and the start
        // goes on.
        std::filesystem::remove(Files::PersistentFolder() + "/ResourcePathList.xml", error);
    }
    // Kept apart from Enter so that a retry starts the resource system again without going through
    // the rest.
    void Start() { ResourceSystem::Init(Callback(this, &InitResourceSysytem::Suc)); }
    void Suc(bool success) {
        m_bSuc = success;
        if (success) return;
        DebugHelper::LogError(DebugTypeEnum::PathLog, "the resource system did not start");
        // The text stands in the code because the language tables are loaded only in the next
        // step.
        UIHelper::ShowQuitOrRetry("游戏资源加载失败", {this, [this] {
                                                           UICommonHint::Close();
                                                           Start();
                                                       }});
    }
    bool m_bSuc = false;
};
}  // namespace

void InitStatesData::Start() { Next<InitResourceSysytem>(); }
void InitStatesData::Finish() { Next<InitOver>(); }

InitSteps::InitSteps() : m_data(std::make_shared<InitStatesData>()) {}
InitSteps::~InitSteps() = default;

// The splash has to be set before the first step is entered, since the steps use it without a
// check. Start only queues that step; Update enters it.
void InitSteps::Begin() {
    GameGlobalData::instance().Init();
    m_data->m_splash = &UISplash::Find();
    m_data->m_splash->Object().SetActive(true);
    m_data->m_splash->SetPre(0);
    m_data->m_splash->SetText("初始化模块");
    m_data->Start();
}

void InitSteps::Update() { m_data->m_machine.Update(*m_data); }

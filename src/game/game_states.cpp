/*
 * Turns a phase's number into a state object and queues it on the shared machine. GoTo builds a
 * new object for each request, so what a phase keeps in its members, such as a flag or a panel
 * still to open, starts over with each visit. Phases lead on by calling GoTo from Enter, Update or
 * a button's callback, while answers from elsewhere often just set a flag that Update reads.
 * Game_Play ends the chain: once its scene is there, it runs the EnterRole steps, two of which are
 * defined here and pass the news on as events.
 */
#include "game/game_states.h"

#include "features/channel/sdk_manager.h"
#include "features/login/cache_scene.h"
#include "features/login/login_messages.h"
#include "features/login/login_mgr.h"
#include "features/login/server_data.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "framework/resources/pool.h"
#include "game/game_global_data.h"
#include "game/init_states.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "net/action_list.h"
#include "net/network_check.h"
#include "net/network_helper.h"
#include "platform/device/window.h"
#include "platform/world/scene.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
// The start: its steps run in a machine of their own.
class GS_Init : public GameState {
public:
    GS_Init() : GameState(GameStateEnum::Init) {}
    void Enter(GameStateData&) override {
        // A change of step waits for an update of the inner machine, so the length of a frame adds
        // to the length of the start: about 4 ms at 240 frames a second against 33 ms at 30.
        Window::SetFrameRate(240);  // nothing moves yet
        m_steps.Begin();
    }
    void Update(GameStateData&) override { m_steps.Update(); }
    void Release(GameStateData&) override {
        Window::SetFrameRate(30);
        NetworkCheck::instance()->InternetReachability();
    }

private:
    InitSteps m_steps;
};

// Waits for the list of log-in servers.
class GS_ServerList : public GameState {
public:
    GS_ServerList() : GameState(GameStateEnum::LoginServerList) {}
    void Enter(GameStateData&) override {
        // The callback just sets m_dirty, and the change of phase is left to Update. So it doesn't
        // matter when the answer arrives, even if that is while Raise still runs.
        Raise(GameEventEnum::InitLoginServer, Callback<void()>(this, &GS_ServerList::LoginServerGetSuccess));
    }
    void Update(GameStateData&) override {
        // Reading the flag also clears it, so one answer leads to one GoTo.
        if (!std::exchange(m_dirty, false)) return;
        // With no server or one there is nothing to choose. One server and a usable remembered
        // log-in give AutoLogin; three servers give Login even if everything is remembered.
        const bool isOnlyOne = LoginServerMgr::instance().ServerCount() < 2;
        GoTo(isOnlyOne && LocallySaveFile::instance().AutoLogin() ? GameStateEnum::AutoLogin : GameStateEnum::Login);
    }
    void Release(GameStateData&) override { NetworkHelper::CloseHoldOn(); }

private:
    void LoginServerGetSuccess() { m_dirty = true; }
    bool m_dirty = false;
};

// The log-in screen, which also clears away what an earlier session left. With fewer than two
// servers it connects at once, and Update goes on to AutoLogin as soon as the link, the SDK's
// log-in and the remembered data are all there.
class GS_Login : public GameState {
public:
    GS_Login() : GameState(GameStateEnum::Login) {}
    void Enter(GameStateData&) override {
        PoolManager::instance().Clear();
        XSDKManager::instance().Reset();
        // The old panels have to go before UILogin opens, or it would be closed and deleted with
        // them.
        UIManager::instance().CloseAllUI();
        UIManager::instance().DelAllUI();
        UIManager::instance().OpenUI("UILogin");
        CacheScene::Load(CacheScene::SceneType::Login);
        AudioPlayHelper::PlayAudio(Define::ID_Music_Login, true);
        Helpers::SetVol();
        LoginServerMgr& servers = LoginServerMgr::instance();
        // GoTo only queues the change, so the screen opened above stands until the machine's next
        // update. The return keeps the code below from connecting without a server.
        if (!servers.CurrentServer()) return GoTo(GameStateEnum::LoginServerList);  // he gave up waiting for them
        // Has to come after CloseAllUI, which would take away a hint opened earlier.
        NetworkHelper::TellLoss();
        // With a choice of servers nothing connects here. m_isconnect then stays false, and Update
        // doesn't lead on in this visit.
        if (servers.ServerCount() >= 2) return;
        // The handler can outlive this visit, so it holds a Ref and checks it: an answer that
        // comes after the phase is gone changes nothing. It is set before ConnectServer so that no
        // answer is missed.
        ActionList::instance().SetLoginServer([self = Ref<GS_Login>(this)] {
            if (self) self->m_isconnect = true;
        });
        servers.ConnectServer();
    }
    void Update(GameStateData&) override {
        // Without a remembered server the answer to the log-in leads on: it brings the servers to choose from.
        const bool isReady =
            m_isconnect && XSDKManager::instance().IsLogin() && LocallySaveFile::instance().AutoLogin();
        // m_enabled is used up only when all conditions hold, and then just once. Otherwise a
        // further update before the change would queue AutoLogin again.
        if (isReady && std::exchange(m_enabled, false)) GoTo(GameStateEnum::AutoLogin);
    }

private:
    bool m_enabled = true, m_isconnect = false;
};

// Logs the remembered account in without a question.
class GS_AutoLogin : public GameState {
public:
    GS_AutoLogin() : GameState(GameStateEnum::AutoLogin) {}
    void Enter(GameStateData&) override {
        CacheScene::Load(CacheScene::SceneType::Login);
        AudioPlayHelper::PlayAudio(Define::ID_Music_Login, false);
        ActionList::instance().SetLoginServer([self = Ref<GS_AutoLogin>(this)] {
            if (self) self->LoginByAccount();
        });
        LoginServerMgr::instance().ConnectServer();
        Helpers::SetVol();
    }

private:
    // Called when the link to the log-in server stands. With a channel SDK its own log-in data are
    // sent for checking and the stored account isn't read; otherwise both the name and the
    // password's sign are needed.
    void LoginByAccount() const {
        if (XSDKManager::UseSdk()) {
            return Raise(GameEventEnum::VerifyLogin, XSDKManager::instance().LoginInfo(),
                         XSDKManager::instance().Platform(), XSDKManager::instance().channelType());
        }
        const AccountData& account = LocallySaveFile::instance().data();
        AudioPlayHelper::PlaySFX(4001);
        if (!account.m_account.empty() && !account.m_passwordSign.empty()) {
            return LoginMessages::Login(account.m_account, account.m_passwordSign);
        }
        // Here at least one of the two is empty: 10117 is for a missing name, 10118 for a name
        // without a sign. The button leads back to the log-in screen.
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(
            HintType::Notice, Helpers::Language(account.m_account.empty() ? 10117 : 10118), UIHelper::GetOkWord(), [] {
                UICommonHint::Close();
                GoTo(GameStateEnum::Login);
            });
    }
};

// The screens for servers and roles, each with its music and background.
template <GameStateEnum State>
class GS_Screen : public GameState {
public:
    GS_Screen(const char* panel, CacheScene::SceneType scene, int32_t music)
        : GameState(State), m_panel(panel), m_scene(scene), m_music(music) {}
    void Enter(GameStateData&) override {
        m_load = CacheScene::Load(m_scene);
        AudioPlayHelper::PlayAudio(m_music, false);
        UIManager::instance().CloseAllUI();
        // Taking the name leaves null in m_panel, so the panel opens once per visit. Choice_Role
        // keeps the name for Update, which waits for the scene; the other screens open at once.
        if (!WaitsForScene()) UIManager::instance().OpenUI(std::exchange(m_panel, nullptr));
    }
    void Update(GameStateData&) override {
        // No load object counts as a finished load, so the panel isn't held back for ever.
        if (m_panel && (!m_load || m_load->IsDone())) UIManager::instance().OpenUI(std::exchange(m_panel, nullptr));
    }

private:
    static constexpr bool WaitsForScene() { return State == GameStateEnum::Choice_Role; }
    const char* m_panel;
    const CacheScene::SceneType m_scene;
    const int32_t m_music;
    std::shared_ptr<SceneLoad> m_load;
};

// Back into the last role, without its screens.
class GS_AutoSelectRole : public GameState {
public:
    GS_AutoSelectRole() : GameState(GameStateEnum::AutoSelectRole) {}
    void Enter(GameStateData&) override {
        // Without a chosen server only a sentence is said. This phase has no Update of its own, so
        // the next GoTo has to come from outside it.
        if (const auto& server = ServerDataManager::instance().choiceServer())
            return LoginMessages::ChooseServer(server->id);
        Helpers::Say(70804);
    }
};

// It listens before it changes the scene, so that a change that ends at once isn't missed.
class GS_GamePlay : public GameState {
public:
    GS_GamePlay() : GameState(GameStateEnum::Game_Play) {}
    void Enter(GameStateData&) override {
        Listen(SceneEventEnum::SceneChangeOver, this, &GS_GamePlay::Loadcomplete);
        SceneHelper::ChangeScene();
    }
    void Release(GameStateData&) override {
        // Needed when the phase ends while the scene still loads: the listener would otherwise
        // stay behind for a phase that is gone.
        StopListening(SceneEventEnum::SceneChangeOver, this, &GS_GamePlay::Loadcomplete);
    }

private:
    // Once for each entry; later maps don't ask for everything again.
    void Loadcomplete() {
        StopListening(SceneEventEnum::SceneChangeOver, this, &GS_GamePlay::Loadcomplete);
        NetworkCheck::instance()->StartSendHearttime();
        ::Run<EnterRole>();
    }
};

// Reading CreatePlayer also clears it, so Create_Role is raised at the first entry after a
// creation and not at the next one.
const Step kCreated{EnterRole::CreateRoleEvent, [] {
                        if (std::exchange(GameGlobalData::instance().CreatePlayer, false)) {
                            Raise(GameEventEnum::Create_Role);
                        }
                    }};
const Step kEntered{EnterRole::EnterGameEvent, [] { Raise(GameEventEnum::Enter_Game); }};

// Logo and SDKLogin have no class here and end in the exception, as would a number outside the
// enum. It is thrown before GoTo reaches NextState, so no change is queued.
std::shared_ptr<GameState> Make(GameStateEnum state) {
    using Type = CacheScene::SceneType;
    constexpr int32_t kLogin = Define::ID_Music_Login, kRole = Define::ID_Musci_Choice;
    switch (state) {
        case GameStateEnum::Init: return std::make_shared<GS_Init>();
        case GameStateEnum::LoginServerList: return std::make_shared<GS_ServerList>();
        case GameStateEnum::Login: return std::make_shared<GS_Login>();
        case GameStateEnum::AutoLogin: return std::make_shared<GS_AutoLogin>();
        case GameStateEnum::AutoSelectRole: return std::make_shared<GS_AutoSelectRole>();
        case GameStateEnum::Game_Play: return std::make_shared<GS_GamePlay>();
        case GameStateEnum::Recent_Server:
            return std::make_shared<GS_Screen<GameStateEnum::Recent_Server>>("UIRecentServer", Type::Login, kLogin);
        case GameStateEnum::Choice_Server:
            return std::make_shared<GS_Screen<GameStateEnum::Choice_Server>>("UIChoiceServer", Type::Login, kLogin);
        case GameStateEnum::Choice_Role:
            return std::make_shared<GS_Screen<GameStateEnum::Choice_Role>>("UIChoiceRole", Type::Role, kRole);
        case GameStateEnum::Create_Role:
            return std::make_shared<GS_Screen<GameStateEnum::Create_Role>>("UICreateRole", Type::Role, kRole);
        case GameStateEnum::Logo:
        case GameStateEnum::SDKLogin: break;
    }
    throw AbsentError("no phase leads there");
}
}  // namespace

void GoTo(GameStateEnum state) { GSM::instance().NextState(Make(state)); }

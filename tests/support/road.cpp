/*
 * Leads a new player through the real client, from the log-in screen to membership in a guild, as
 * an ordered list of stages. Each stage has a name, a condition that tells when it is reached, and
 * usually an act that brings about the next condition, so the stages have to be run in their
 * order. Waiting steps the game's loop against real time, because the practice server works on a
 * thread of its own.
 */
#include "support/road.h"

#include <chrono>
#include <thread>

#include "combat/auto_realize.h"
#include "features/camps/camp_manager.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/game_main.h"
#include "game/game_state.h"
#include "items/item_manager.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/practice_server.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// A panel that does not exist yet counts as closed, and so does any panel while UIHoldOn is
// active. That keeps a stage from touching a panel that is shown but still has to wait for
// something.
bool Road::IsOpen(const char* panel) {
    const IUIPanel* open = UIManager::instance().GetUI(panel);
    const IUIPanel* waiting = UIManager::instance().GetUI("UIHoldOn");
    return open && open->IsShow() && open->IsLoaded() && !(waiting && waiting->Object().IsActive());
}

namespace {
// The weapon and the bundle are offered in the same panel, so the button is what tells the two
// apart.
bool IsOffered(const std::string& button) {
    return Road::IsOpen("UIEquipmentTips") && TestPlayer().IsShown("UIEquipmentTips/" + button);
}

constexpr int32_t kPotion = 50000000, kPresent = 50020001;
constexpr int32_t kTown = 1003, kHuntingGround = 1004;
// After a walk, with nothing left to do.
bool StandsOn(int32_t map) {
    // The map's number alone is not enough: it could match while the scene is still changing or
    // the automatic walk is still under way, and the next act would come too early.
    return GameGlobalData::instance().mapData().m_mapID == map && !SceneHelper::IsChanging() &&
           !AutoRealize::instance().AutoMoveState();
}
ItemManager& Bag() { return *Helpers::playerData().m_items; }
int32_t Potions() { return Bag().GetPackageIDItemNum(kPotion); }
}  // namespace

// The conditions capture nothing and read the game's singletons, so they can be asked again in
// each frame. A stage without an act, such as the game itself, is only waited for.
const std::vector<Road::Stage> Road::kStages = {
    {"the log-in screen", [] { return IsOpen("UILogin"); },
     [](Road& road) {
         // On a very busy machine the first touch once led nowhere; a player touches again.
         constexpr float kPatience = 5;
         road.Click("UILogin/Register");
         // If the second touch leads nowhere either, nothing is reported here; the wait for the
         // registration stage then runs out.
         if (!road.Until([] { return IsOpen("UIRegister"); }, kPatience)) road.Click("UILogin/Register");
     }},
    {"the registration", [] { return IsOpen("UIRegister"); },
     [](Road& road) {
         road.Type("UIRegister/Name", "qingzhou72");
         road.Type("UIRegister/Password", "secret72");
         road.Type("UIRegister/CheckPassword", "secret72");
         road.Click("UIRegister/Register");
     }},
    {"a new account", [] { return IsOpen("UICommonHint"); },
     [](Road& road) { road.Click("UICommonHint/CenterButton"); }},
    {"the filled form", [] { return !IsOpen("UICommonHint") && IsOpen("UILogin"); },
     [](Road& road) { road.Click("UILogin/LoginButton"); }},
    {"the recent server", [] { return IsOpen("UIRecentServer"); },
     [](Road& road) { road.Click("UIRecentServer/Server"); }},
    {"the list of servers", [] { return IsOpen("UIChoiceServer"); },
     [](Road& road) { road.Click("UIChoiceServer/Server1"); }},
    {"the chosen server", [] { return IsOpen("UIRecentServer"); },
     [](Road& road) { road.Click("UIRecentServer/Enter"); }},
    {"the new role", [] { return IsOpen("UICreateRole"); },
     [](Road& road) {
         road.Type("UICreateRole/Input", "青舟");
         road.Click("UICreateRole/Create");
     }},
    {"the game",
     [] { return GSM::instance().IsIn(GameStateEnum::Game_Play) && !UIManager::instance().GetUI("UILoading"); },
     nullptr},
    {"the guide's beginning", [] { return IsOpen("UIGuide"); }, [](Road& road) { road.Click("UIGuide/BeginBtn"); }},
    {"the lesson in walking", [] { return IsOpen("UIGuide") && TestPlayer().IsShown("UIGuide/OverBtn"); },
     [](Road& road) { road.Click("UIGuide/OverBtn"); }},
    {"the offer of the first weapon", [] { return IsOffered("EquipButton"); },
     [](Road& road) { road.Click("UIEquipmentTips/EquipButton"); }},
    {"the offer of the bundle", [] { return Helpers::playerInfo().m_weaponConfigID != 0 && IsOffered("UseButton"); },
     [](Road& road) { road.Click("UIEquipmentTips/UseButton"); }},
    {"what the bundle holds", [] { return Potions() == 30; },
     [](Road&) { Helpers::SendUseItemMsg(Need(Bag().GetPackageItemByConID(kPotion)), 1); }},
    {"a potion less", [] { return Potions() == 29; },
     [](Road&) {
         // Starts only when the count has gone from 30 to 29, that is, after the use of one potion
         // has taken effect. The call just begins the walk; its end is found by the next stage.
         AutoRealize::instance().BeginFindWay({kHuntingGround, {34, 0, 27}});
     }},
    {"the hunting ground", [] { return StandsOn(kHuntingGround); },
     [](Road&) {
         // The first walk is over by now, since StandsOn asks for that too, so this one does not
         // cut it short.
         AutoRealize::instance().BeginFindWay({kTown, {34, 0, 31}});
     }},
    {"the town again", [] { return StandsOn(kTown); }, [](Road&) { UIManager::instance().OpenAlone("UIChat"); }},
    {"the chat", [] { return IsOpen("UIChat"); },
     [](Road& road) {
         // The channel is chosen before the line is sent, because the next stage looks for it
         // under ChatChannel_Type::Current and nowhere else.
         road.Click("UIChat/Channels_4");
         road.Type("UIChat/Input", "有人吗");
         road.Click("UIChat/Send");
     }},
    {"the own line", [] { return !SMSManager::instance().data(ChatChannel_Type::Current).empty(); },
     [](Road& road) {
         road.Click("UIChat/(Exit)Button");
         UIManager::instance().OpenAlone("UISocial", "1");
     }},
    {"the friends", [] { return IsOpen("UISocial"); }, [](Road& road) { road.Click("UISocial/AddFriendBtn"); }},
    {"the question for a name", [] { return TestPlayer().IsShown("UISocial/AddFriend/Sure"); },
     [](Road& road) {
         // The stage after this waits for exactly one friend, so it relies on an account that
         // starts with none.
         road.Type("UISocial/AddFriend/Input", "听雨眠");
         road.Click("UISocial/AddFriend/Sure");
     }},
    {"a friend", [] { return FriendManager::instance().friends().size() == 1; },
     [](Road& road) { road.Click("UISocial/Items_2"); }},
    {"his mail", [] { return TestPlayer().IsShown("UISocial/Receive"); },
     [](Road& road) { road.Click("UISocial/Receive"); }},
    {"his present", [] { return Bag().GetPackageIDItemNum(kPresent) == 1; },
     [](Road& road) {
         road.Click("UISocial/(Exit)Button");
         UIManager::instance().OpenAlone("UISeleteCamp");
     }},
    {"the camps", [] { return IsOpen("UISeleteCamp"); }, [](Road& road) { road.Click("UISeleteCamp/Choices_1"); }},
    {"a camp", [] { return CampManager::instance().m_campID == 1; },
     [](Road&) { UIManager::instance().OpenAlone("UIGuild"); }},
    {"the guilds", [] { return IsOpen("UIGuild") && TestPlayer().IsShown("UIGuild/Guilds"); },
     [](Road& road) {
         // The stage's condition asks for the list as well as the panel, so there is something to
         // touch here before Join is pressed.
         road.Click("UIGuild/Guilds");
         road.Click("UIGuild/Join");
     }},
    {"a guild", [] { return TestPlayer().IsShown("UIGuild/GuildName"); },
     [](Road& road) { road.Click("UIGuild/(Exit)Button"); }},
};

// Needs a server with a network, not a Local one, as the client is pointed at its address and
// port. Only the log-in side is set here; the game server is picked on the way, in the list of
// servers.
Road::Road(PracticeServer& server) {
    GameMain& game = GameMain::Start();
    game.m_loginIp = PracticeServer::kAddress;
    game.m_loginPort = server.LoginPort();
}

// False means that the time ran out, and then the act has not run. True says only that the stage
// was reached and its act called; whether the act worked shows when the next stage is waited for.
bool Road::Go(const Stage& stage, float seconds) {
    if (!Until(stage.isReached, seconds)) return false;
    if (stage.act) stage.act(*this);
    return true;
}

bool Road::Until(const std::function<bool()>& isReached, float seconds) {
    using Time = std::chrono::steady_clock;
    const auto end = Time::now() + std::chrono::duration<float>(seconds);
    // The condition is asked before the time, so one that already holds succeeds without a step,
    // and the last step still gets its check.
    while (!isReached()) {
        if (Time::now() > end) return false;
        // Each pass is a thirtieth of a second for the game but may take little more than a
        // millisecond in reality. Five real seconds can thus hold up to 5000 passes, about 167
        // seconds of game time.
        Loop::Get().Step(1.0f / 30.0f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the servers answer on their own thread
    }
    return true;
}

/*
 * Handles the game server's answers from the log-in through the choice, creation and deletion of
 * roles up to the entry into a map, and the way back to the choice. The table at the end ties each
 * command to its handler. The handlers share ChoiceRoleData, which holds the account's roles, and
 * move the client on with GoTo; what the next phase needs is written before that call. Answers to
 * a player's request first close the waiting sign. A few messages that also come during play, such
 * as the time left in a dungeon, are handled here too.
 */
#include "features/dungeons/copy_data.h"
#include "features/login/cache_scene.h"
#include "features/login/choice_role_data.h"
#include "features/login/notice_data.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game.h"
#include "game/game_global_data.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "game/system_control.h"
#include "net/network_helper.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/device/host.h"
#include "player/player_data.h"
#include "proto/dungeon.pb.h"
#include "proto/notice.pb.h"
#include "proto/role.pb.h"
#include "proto/scene.pb.h"
#include "scene/map_data.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// The game server's answers between the log-in and the first map.
namespace {
// Code 1 takes the number itself, so a log-in refused with code 3 shows text 760027 and a creation
// refused with code 4 shows 760037.
constexpr int32_t kLoginRefused = 760025, kCreationRefused = 760034;  // the texts of code 1; the others follow

// The values are given by position, so their order has to follow that of RoleData's members.
RoleData ToRole(const user_player_data& role) {
    return {role.player_id(), role.name(), role.level(), role.career(), role.sex()};
}
std::vector<RoleData> ToRoles(const google::protobuf::RepeatedPtrField<user_player_data>& list) {
    std::vector<RoleData> roles;
    for (const user_player_data& role : list) roles.push_back(ToRole(role));
    return roles;
}

void OnLogin(const gs2c_login_ret& reply) {
    NetworkHelper::CloseHoldOn();
    // Raised before the code is looked at, so a refused log-in reports the server's runtime type
    // as well.
    Raise(GameEventEnum::Login_GameServer, reply.runtime_type());
    if (reply.ret_code() != 0) {
        const bool isKnown = reply.ret_code() >= 1 && reply.ret_code() <= 7;
        // Codes 1 to 7 have texts of their own, 760025 to 760031; for others text 760032 gets the
        // code as its argument.
        return NetworkHelper::OpenCommonHint(isKnown ? Helpers::Language(kLoginRefused + reply.ret_code() - 1)
                                                     : Helpers::Language(760032, reply.ret_code()));
    }
    ChoiceRoleData& roles = ChoiceRoleData::instance();
    roles.Init(ToRoles(reply.player_list()));
    const int64_t last = LocallySaveFile::instance().LastPlayerId();
    // The id comes from the local save and may name a role that this list does not hold. Then,
    // even in the automatic state, the player goes on to the choice, or to the creation if the
    // list is empty.
    const bool isThere =
        std::any_of(roles.Roles().begin(), roles.Roles().end(), [&](const RoleData& role) { return role.id == last; });
    if (GSM::instance().IsIn(GameStateEnum::AutoSelectRole) && isThere) return roles.LoginPlayer(last);
    GoTo(roles.Roles().empty() ? GameStateEnum::Create_Role : GameStateEnum::Choice_Role);
}

void OnCreated(const gs2c_create_player_ret& reply) {
    NetworkHelper::CloseHoldOn();
    if (reply.ret_code() == 0 && reply.has_player()) {
        GameGlobalData::instance().CreatePlayer = true;
        // The new role joins the list before it is sent into the game, so the list already holds
        // the id that PlayerIntoGame is given.
        ChoiceRoleData::instance().Add(ToRole(reply.player()));
        ChoiceRoleData::instance().PlayerIntoGame(reply.player().player_id());
    } else if (reply.ret_code() >= 1 && reply.ret_code() <= 4) {
        UIHelper::ShowHintOnlyOK(Helpers::Language(kCreationRefused + reply.ret_code() - 1));
    }
}

void OnDeleted(const gs2c_delete_player_ret& reply) {
    NetworkHelper::CloseHoldOn();
    if (reply.ret_code() != 0) return UIHelper::ShowHintOnlyOK(Helpers::Language(70406));
    ChoiceRoleData& roles = ChoiceRoleData::instance();
    const std::vector<RoleData> left = ToRoles(reply.player_list());
    // The reply lists the roles that remain, so the deleted one is found by comparison: whoever is
    // in the old list but not in the new one loses its saved time. This has to come before Init
    // replaces the old list.
    for (const RoleData& role : roles.Roles()) {
        const bool isLeft =
            std::any_of(left.begin(), left.end(), [&](const RoleData& other) { return other.id == role.id; });
        if (!isLeft) LocallySaveFile::instance().RemoveTime(role.id);
    }
    UILBE::instance().OnEvent(LoginBroadcast::Choie_DeleteSuccess);
    roles.Init(left);
    UILBE::instance().OnEvent(LoginBroadcast::Choie_Init);
}

// State 0 lets the role in and state 1 shows a notice that leads back to the choice of roles; with
// other values just the waiting sign closes.
void OnEntered(const gs2c_enter_game_ret& reply) {
    NetworkHelper::CloseHoldOn();
    if (reply.rolestate() == 1) {
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, Helpers::Language(760043),
                                                              UIHelper::GetOkWord(), [] {
                                                                  UICommonHint::Close();
                                                                  // The player may already be at the choice of roles,
                                                                  // and that state is not entered a second time.
                                                                  if (!GSM::instance().IsIn(GameStateEnum::Choice_Role))
                                                                      GoTo(GameStateEnum::Choice_Role);
                                                              });
    }
    if (reply.rolestate() != 0) return;
    AudioPlayHelper::Clear();
    MapData& map = GameGlobalData::instance().mapData();
    // Map, position and creation time go into the session's records before the state changes to
    // play, and the panels of the choice are gone by then.
    map.SetChangingMap(true);
    map.m_mapID = reply.map_data_id();
    PlayerData& player = Helpers::playerData();
    player.m_info->m_pos = Vector3SCChange::S2C(reply.x(), reply.y(), reply.z());
    player.RoleCreateTime = reply.createtime() * 1000;
    UIManager::instance().CloseAllUI();
    UIManager::instance().DelAllUI();
    GoTo(GameStateEnum::Game_Play);
    CacheScene::Clear();
}

void OnReturned(const gs2c_return_select_role& message) {
    // Unlike a full log-out, this closes neither connection, for the next role enters over the
    // same link. The new list is stored after the steps of leaving have run, so none of them can
    // clear it.
    NetworkHelper::LoggedOut();  // from play: the link stays, without beats
    ::Run<NewSession>();
    ::Run<LeaveMap>();
    ::Run<LeaveRole>();
    UIManager::instance().DelAllUI();
    ChoiceRoleData::instance().Init(ToRoles(message.player_list()));
    GoTo(GameStateEnum::Choice_Role);
}

void OnAnnouncement(const gs2c_announcement& message) {
    auto& notices = NoticeDataManager::instance().notice;
    // Each message replaces the whole list, so an empty one removes the old notices and opens
    // nothing. With the system switched off the notices are still stored, just not shown.
    notices.clear();
    for (const announcement& info : message.announcement_list()) {
        notices.push_back({info.title(), info.content(), static_cast<NoticeState_Type>(info.type())});
    }
    if (notices.empty()) return;  // nothing to read
    if (SystemControlManager::IsOpen(SystemSwitch::DengLuGongGao)) UIManager::instance().OpenUI("UINotice");
}

void OnTimeLeft(const gs2c_copy_left_time& message) {
    // This event goes out while the old time is still stored; whoever shows the time should listen
    // to the second one, raised after the change.
    Raise(UIEventEnum::CopyMap_Refresh);
    GameGlobalData::instance().copyData().m_fairyTime = static_cast<float>(message.time());
    Raise(UIEventEnum::CopyMap_RefreshTime);
}

void OnDownload(const gs2c_get_download& message) {
    const bool isUnderReview = Game::GSRuntimeType == EGSRuntimeType::REVIEW;
    // State 1 says that the download is done with. On Apple devices under review it counts as such
    // whatever the state, and an open offer is closed.
    Helpers::HasDownload = message.state() == 1 || (isUnderReview && Host::platform == PlatformKind::Apple);
    IUIPanel* offer = UIManager::instance().GetUI("UIDownload");
    if (Helpers::HasDownload && offer) UIManager::instance().CloseUI(*offer);
    Raise(UIEventEnum::TopRightButtons);
}

// Asks the map server for its lines as one step of a role's entry.
const Inquiry kLines{EnterRole::Lines, [] { MapServer::instance().Send(c2gs_get_lines()); }};

// A handler's parameter type names the message its command carries, so the two have to be changed
// together.
const Processers kEnter{
    {GameCode::cmd_gs2c_login_ret, OnLogin},
    {GameCode::cmd_gs2c_create_player_ret, OnCreated},
    {GameCode::cmd_gs2c_delete_player_ret, OnDeleted},
    {GameCode::cmd_gs2c_enter_game_ret, OnEntered},
    {GameCode::cmd_gs2c_return_select_role, OnReturned},
    {GameCode::cmd_gs2c_announcement, OnAnnouncement},
    {GameCode::cmd_gs2c_copy_left_time, OnTimeLeft},
    {GameCode::cmd_gs2c_get_download, OnDownload},
    {GameCode::cmd_gs2c_notice,
     [](const gs2c_notice& message) {
         // Type and data are passed on unread; their meaning is up to the listeners.
         Raise(GameEventEnum::AddNewPush, PushNotice{message.type(), message.data()});
     }},
};
}  // namespace

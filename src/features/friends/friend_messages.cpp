/*
 * Connects FriendManager with the server in both directions. Incoming messages are turned into
 * FriendData or FriendChange and handed to the manager, which raises the events that pages listen
 * to; the functions of FriendRequests send the player's wishes. A request changes no list by
 * itself: an entry comes or goes when the server's message about it is handled. Replies with a
 * result code pass through Succeeded first, so a refusal ends in a dialog and leaves the lists
 * alone.
 */
#include "features/friends/friend_manager.h"
#include "features/friends/friend_requests.h"
#include "features/friends/social_window.h"
#include "features/mail/mail_manager.h"
#include "features/prompts/new_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/friend.pb.h"
#include "scene/map_data.h"
#include "scene/scene_requests.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

namespace {
FriendManager& Lists() { return FriendManager::instance(); }

// Works for whatever message type has these getters, such as friend_info and the entries of the
// enemy list. The team is read if the type has one at all, which is settled at compile time;
// otherwise m_teamID stays 0.
template <class Message>
FriendData DataOf(const Message& message) {
    FriendData data{.m_friendId = message.player_id(),
                    .m_name = message.name(),
                    .m_level = message.level(),
                    .m_career = static_cast<Career_Type>(message.career()),
                    .m_sex = static_cast<Sex_Type>(message.sex()),
                    .m_fighting = message.fight(),
                    .m_camp = static_cast<Camp_Type>(message.camp_id()),
                    .m_online = static_cast<Online_State_Type>(message.online())};
    if constexpr (requires { message.team_id(); }) data.m_teamID = message.team_id();
    return data;
}
template <class Messages>
FriendManager::List ListOf(const Messages& messages) {
    FriendManager::List list;
    for (const auto& each : messages) list.push_back(DataOf(each));
    return list;
}
// Differs from DataOf in what a missing team means: change.team stays -1, which Apply takes as no
// news, while 0 would wipe out the team already known.
template <class Message>
FriendChange ChangeOf(const Message& message) {
    FriendChange change{.player = message.player_id(),
                        .level = message.level(),
                        .fighting = message.fight(),
                        .camp = message.camp_id(),
                        .online = message.online()};
    if constexpr (requires { message.team_id(); }) change.team = message.team_id();
    return change;
}

void PostTip(int32_t count, int64_t applicant) {
    Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_Friend, count, applicant));
}

void OnLists(const gs2c_friend_list& message) {
    // Has to be worked out before Init, which overwrites the old applications. If 910 was known
    // and the reply brings 910 and 903, the tip is posted for 903's sake; if it brings 910 alone,
    // as may happen after the link was lost, there is none. On the first load the old list is
    // empty, so one application is enough.
    const bool hasNew = std::ranges::any_of(message.apply_list(), [](const friend_info& each) {
        return !FriendManager::Get(Lists().validate(), each.player_id());
    });
    Lists().Init(ListOf(message.friend_list()), ListOf(message.apply_list()), ListOf(message.army_list()));
    if (hasNew) PostTip(0, 0);
}

void OnApplied(const gs2c_add_friend_to_be_adder& message) {
    Lists().ValidateRefresh(DataOf(message.friend_()));
    // The tab alone doesn't prove that he is reading, since m_FriendOption keeps its value after
    // the page is closed; the window has to be showing friends as well.
    const bool isReading =
        Lists().m_FriendOption == Friend_Option_Type::Validate && UISocial::IsReading(Social_Type::Friend);
    if (!isReading) PostTip(1, message.friend_().player_id());
}

// The entries are team_member_info, whose id getter has another name than DataOf expects, so they
// are copied by hand. They are entered as online, with camp and team at their defaults.
// UpdateNearby raises nothing itself, hence the event at the end.
void OnNearby(const gs2c_team_player_list_nearby& message) {
    FriendManager::List players;
    for (const team_member_info& each : message.player_list()) {
        players.push_back({.m_friendId = each.id(),
                           .m_name = each.name(),
                           .m_level = each.level(),
                           .m_career = static_cast<Career_Type>(each.career()),
                           .m_sex = static_cast<Sex_Type>(each.sex()),
                           .m_fighting = each.fight(),
                           .m_online = Online_State_Type::Online});
    }
    Lists().UpdateNearby(std::move(players));
    Raise(UIEventEnum::FriendAdd, Friend_Option_Type::Nearby);
}

// A dialog says why; true when all went well.
bool Succeeded(int32_t code) {
    constexpr int32_t kFirst = 760001, kLast = 760006, kFailed = 760004;
    if (code == 0) return true;
    // Codes count downwards while the texts count upwards: -1 gives 760001, -3 gives 760003 and -6
    // gives 760006. Whatever falls outside, such as -7 or 5, gets the general text kFailed.
    const int32_t text = kFirst - 1 - code;
    UIHelper::ShowHintOnlyOK(Helpers::Language(text >= kFirst && text <= kLast ? text : kFailed));
    return false;
}

// Success means that the request was accepted, not that there is a new friend; he joins the list
// when gs2c_friend_add arrives.
template <class Reply>
void OnAsked(const Reply& reply) {
    if (Succeeded(reply.ret_code())) Helpers::Say("好友申请已发送");
}

// The shoes carry the player to his enemy, also onto another line of the map.
void OnRevenge(const gs2c_revenge_army& message) {
    MapData& map = GameGlobalData::instance().mapData();
    const int32_t there = message.map_data_id();
    // The reply comes some time after the click, so the state of the map is tested now. A map id
    // of 0 or less leads nowhere and is dropped without a word.
    if (map.m_isChangingMap() || there <= 0) return;
    if (!Helpers::CanTransferToMap(there, Helpers::level(), Helpers::playerData().m_zsLevel)) return;
    map.SetChangingMap(true);
    SceneRequests::TransferShoes(there, Vector3SCChange::S2C(message.x(), message.y(), 0), ShoesUse_Type::EnemyLines,
                                 message.triangle_index(), message.line_id());
}

void OnEnemyDeleted(const gs2c_del_army& reply) {
    constexpr int32_t kRemoved = 301300001;
    if (!Succeeded(reply.ret_code())) return;
    Lists().DeleteEnemyData(reply.player_id());
    Helpers::Say(kRemoved);
}

// Ties each message code to its handler. Changes of friends and enemies go straight to the
// manager, while replies to the player's own requests are tested first.
const Processers kFriends{
    {GameCode::cmd_gs2c_friend_list, OnLists},
    {GameCode::cmd_gs2c_friend_add, [](const gs2c_friend_add& m) { Lists().AddFriend(DataOf(m.friend_())); }},
    {GameCode::cmd_gs2c_friend_update, [](const gs2c_friend_update& m) { Lists().FriendRefresh(ChangeOf(m)); }},
    {GameCode::cmd_gs2c_del_friend,
     [](const gs2c_del_friend& reply) {
         if (Succeeded(reply.ret_code())) Lists().FriendDelete(reply.player_id());
     }},
    {GameCode::cmd_gs2c_add_friend_to_be_adder, OnApplied},
    {GameCode::cmd_gs2c_respond_add_friend,
     [](const gs2c_respond_add_friend& reply) {
         // Removes the application whether he was accepted or refused. An accepted player enters
         // the friends through a message of his own, so nothing is added here.
         if (Succeeded(reply.ret_code())) Lists().ValidateDelete(reply.player_id());
     }},
    {GameCode::cmd_gs2c_add_friend, OnAsked<gs2c_add_friend>},
    {GameCode::cmd_gs2c_add_friend_by_name, OnAsked<gs2c_add_friend_by_name>},
    {GameCode::cmd_gs2c_army_add, [](const gs2c_army_add& m) { Lists().AddEnemyData(DataOf(m.army())); }},
    {GameCode::cmd_gs2c_army_update, [](const gs2c_army_update& m) { Lists().UpdateEnemyData(ChangeOf(m)); }},
    {GameCode::cmd_gs2c_del_army, OnEnemyDeleted},
    {GameCode::cmd_gs2c_team_player_list_nearby, OnNearby},
    {GameCode::cmd_gs2c_revenge_army, OnRevenge},
};

// Some may have come, gone or been answered while the link was lost.
const WhenLinkIsBack kBack{&FriendRequests::List};

// The answer code must be that of the reply belonging to Request, since SendOnce is told by it
// which message to expect.
template <class Request>
void SendFor(int64_t playerId, GameCode answer) {
    Request request;
    request.set_player_id(playerId);
    SendOnce(request, {answer});
}
}  // namespace

void FriendRequests::List() { MapServer::instance().Send(c2gs_friend_list()); }
void FriendRequests::Nearby() { MapServer::instance().Send(c2gs_team_player_list_nearby()); }
void FriendRequests::Add(int64_t playerId) { SendFor<c2gs_add_friend>(playerId, GameCode::cmd_gs2c_add_friend); }
void FriendRequests::AddByName(const std::string& name) {
    c2gs_add_friend_by_name request;
    request.set_name(name);
    MapServer::instance().Send(request);
}
void FriendRequests::Respond(int64_t playerId, Friend_Apply_Respond_Type answer) {
    c2gs_respond_add_friend request;
    request.set_player_id(playerId);
    request.set_respond(static_cast<int32_t>(answer));
    SendOnce(request, {GameCode::cmd_gs2c_respond_add_friend});
}
void FriendRequests::Delete(int64_t playerId) { SendFor<c2gs_del_friend>(playerId, GameCode::cmd_gs2c_del_friend); }
void FriendRequests::DeleteEnemy(int64_t playerId) { SendFor<c2gs_del_army>(playerId, GameCode::cmd_gs2c_del_army); }
void FriendRequests::Revenge(int64_t playerId) {
    SendFor<c2gs_revenge_army>(playerId, GameCode::cmd_gs2c_revenge_army);
}

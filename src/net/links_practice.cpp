/*
 * Answers the client's requests for accounts, servers and roles, playing both the log-in and the
 * game server. A session's progress is kept in the link: LogIn sets the account, ChooseServer the
 * game server, and EnterGame the role. ChooseServer also leaves an entry in the shared server
 * under a fresh sign, and EnterServer uses it to restore account and server on the game link.
 * After a lost link, Resume sets all three from a role id and the key that SendKey last issued.
 */
#include "proto/login.pb.h"
#include "proto/role.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr std::size_t kRolesPerServer = 4;
constexpr int32_t kGrown = 60;  // from this level on a role can't be deleted
constexpr int32_t kScale = 100'000;

// A quiet server, a crowded one that lets nobody in at once, and one that is down.
enum State : int32_t { Quiet = 1, Crowded = 10, Down = 100 };
struct GameServer {
    int32_t id;
    const char* name;
    State state;
    const char* region;
};
constexpr GameServer kServers[] = {{1, "青岚", Quiet, "东部大区"},
                                   {2, "赤枫", Crowded, "东部大区"},
                                   {3, "鸣泉", Quiet, "西部大区"},
                                   {4, "晨钟", Down, "西部大区"}};

// Appends only the account's roles on the link's current server, so gameServer has to be set
// before. The account must not be null here.
void ListRoles(PracticeLink& link, google::protobuf::RepeatedPtrField<user_player_data>& list) {
    for (const auto& role : link.account->roles) {
        if (role->server != link.gameServer) continue;
        user_player_data& each = *list.Add();
        each.set_player_id(role->id);
        each.set_name(role->name);
        each.set_level(role->level);
        each.set_career(role->career);
        each.set_sex(role->sex);
    }
}

// Null without an account, for an unknown id, and for a role on another server. The pointer
// belongs to the account's list and ends with the role's removal.
PracticeRole* OwnRole(const PracticeLink& link, int64_t id) {
    if (!link.account) return nullptr;
    for (const auto& role : link.account->roles) {
        if (role->id == id && role->server == link.gameServer) return role.get();
    }
    return nullptr;
}

void Announce(PracticeLink& link, const c2ls_announcement&) {
    ls2c_announcement reply;
    for (const auto& [title, text] : {std::pair("欢迎来到青岚镇", "南门外的野猪今天脾气不好，请带上药水。"),
                                      std::pair("练习服务器", "账号和角色只保存在这台电脑上。")}) {
        announcement_info& notice = *reply.add_announcement_list();
        notice.set_type(0);
        notice.set_title(title);
        notice.set_announcement(text);
    }
    link.Send(reply);
    ls2c_hide offer;  // quick accounts
    offer.set_hide(1);
    link.Send(offer);
}

void Register(PracticeLink& link, const c2ls_register_test& request) {
    const PracticeAccount* known = link.server.FindAccount(request.account());
    // A device that registers quickly again gets its account back.
    const bool isOwn = known && request.type() == 1 && known->sign == request.sign();
    // A new account needs a free, non-empty name and a sign of exactly 32 bytes. A known name
    // succeeds only through isOwn; with another type or sign the result is 1.
    const bool isNew = !known && !request.account().empty() && request.sign().size() == 32;
    if (isNew) link.server.AddAccount(request.account(), request.sign());
    ls2c_register_ret reply;
    reply.set_result(isNew || isOwn ? 0 : 1);
    reply.set_account(request.account());
    reply.set_sign(request.sign());
    reply.set_type(request.type());
    link.Send(reply);
}

void LogIn(PracticeLink& link, const c2ls_login_test& request) {
    // A channel's accounts come with another sign each time: it has checked them itself.
    const bool isOfChannel = request.account().find("_@") != std::string::npos;
    if (isOfChannel && !link.server.FindAccount(request.account()))
        link.server.AddAccount(request.account(), request.sign());
    // Looked up after the step above, so that a channel's account is found at its very first
    // log-in.
    PracticeAccount* account = link.server.FindAccount(request.account());
    const bool isRight = account && (isOfChannel || account->sign == request.sign());
    ls2c_login_ret reply;
    // 0 lets the player in, -4 means that the account exists but the sign differs, and -2 that
    // there is no such account.
    reply.set_result(isRight ? 0 : account ? -4 : -2);
    if (isRight) {
        link.account = account;
        reply.set_user_id(account->id);
        // lastServer stays 0 until EnterServer has let the account into a server, so earlier
        // log-ins all count as the first.
        reply.set_first_login(account->lastServer == 0);
    }
    link.Send(reply);
}

void ListServers(PracticeLink& link, const c2ls_request_game_server_list&) {
    if (!link.account) return;
    ls2c_gameserverlist_ret reply;
    // Has to agree with the number of different regions in kServers.
    reply.set_region_cnt(2);
    reply.set_last_game_server(link.account->lastServer);
    for (const GameServer& server : kServers) {
        gameserverinfo& info = *reply.add_game_servers();
        info.set_id(server.id);
        info.set_name(server.name);
        info.set_status(server.state);
        info.set_region_name(server.region);
        info.set_is_new(server.id == 3);
        for (const auto& role : link.account->roles) {
            // Shows the highest role on each server. The level in info starts at 0: with roles of
            // 20, 35 and 30 it becomes 20, then 35, and the 30 is passed over. Of equal levels the
            // later role wins.
            if (role->server != server.id || role->level < info.level()) continue;
            info.set_is_exist(1);
            info.set_career(role->career);
            info.set_sex(role->sex);
            info.set_level(role->level);
            info.set_player_name(role->name);
        }
    }
    link.Send(reply);
}

void ChooseServer(PracticeLink& link, const c2ls_request_sel_gameserver& request) {
    if (!link.account) return;
    ls2c_sel_gameserver_ret reply;
    // Remains the answer when the id is unknown or the server is down.
    reply.set_ret_code(2);
    for (const GameServer& server : kServers) {
        if (server.id != request.server_id() || server.state == Down) continue;
        // Who asks the crowded one again has waited.
        if (server.state == Crowded && link.gameServer != server.id) {
            reply.set_ret_code(1);
            reply.set_queue_rank(12);
            reply.set_queue_time(150);
        } else {
            const std::string sign = "entry-" + std::to_string(link.server.NewId());
            // Ties the sign to this account and server; EnterServer reads both back from here.
            link.server.entries[sign] = {link.account->id, server.id};
            reply.set_ret_code(0);
            reply.set_ip(PracticeServer::kAddress);
            reply.set_port(link.server.GamePort());
            reply.set_sign(sign);
        }
        // Set even when the player was told to queue. That is what lets a second request for the
        // same server through, while choosing another in between starts the wait again.
        link.gameServer = server.id;
    }
    link.Send(reply);
}

void EnterServer(PracticeLink& link, const c2gs_login& request) {
    const auto entry = link.server.entries.find(request.sign());
    // The sign has to exist and to have been issued for the very account that now presents it.
    const bool isRight = entry != link.server.entries.end() && entry->second.first == request.account_id();
    gs2c_login_ret reply;
    reply.set_ret_code(isRight ? 0 : 4);
    if (isRight) {
        link.account = link.server.FindAccount(request.account_id());
        // Comes before ListRoles, which filters by this server. The choice is also saved as the
        // one that ListServers reports next time.
        link.gameServer = link.account->lastServer = entry->second.second;
        link.server.Save();
        ListRoles(link, *reply.mutable_player_list());
    }
    link.Send(reply);
}

void CreateRole(PracticeLink& link, const c2gs_create_player& request) {
    if (!link.account) return;
    // Filled only to count the roles on this server; this message is never sent.
    gs2c_login_ret roles;
    ListRoles(link, *roles.mutable_player_list());
    const std::string& name = request.name();
    gs2c_create_player_ret reply;
    // The first check that fails decides the code: 2 for the name's form, 3 for a name in use, 1
    // for no free place or a career outside 1 to 3. A name of 12 UTF-16 units still passes, one of
    // 13 does not.
    if (name.empty() || Utf16Length(name) > 12 || name.find_first_of(" \t\n[]") != std::string::npos) {
        reply.set_ret_code(2);
    } else if (link.server.FindRole(name, link.gameServer)) {
        reply.set_ret_code(3);
    } else if (static_cast<std::size_t>(roles.player_list_size()) >= kRolesPerServer || request.career() < 1 ||
               request.career() > 3) {
        reply.set_ret_code(1);
    } else {
        PracticeRole role;
        role.server = link.gameServer;
        role.name = name;
        role.career = request.career();
        role.sex = request.sex();
        // The reply is filled from the stored role, because the local one has been moved from.
        const PracticeRole& added = link.server.AddRole(*link.account, std::move(role));
        reply.set_ret_code(0);
        user_player_data& player = *reply.mutable_player();
        player.set_player_id(added.id);
        player.set_name(added.name);
        player.set_level(added.level);
        player.set_career(added.career);
        player.set_sex(added.sex);
    }
    link.Send(reply);
}

void DeleteRole(PracticeLink& link, const c2gs_delete_player& request) {
    if (!link.account) return;
    const PracticeRole* role = OwnRole(link, request.player_id());
    // Level 59 can still be deleted, 60 cannot. A refused role is treated from here on like one
    // that was not found.
    if (role && role->level >= kGrown) role = nullptr;
    gs2c_delete_player_ret reply;
    reply.set_ret_code(role ? 0 : 1);
    // With a null role nothing matches and the list stays as it is. After a removal the pointer
    // must not be followed any more.
    std::erase_if(link.account->roles, [&](const auto& each) { return each.get() == role; });
    link.server.Save();
    // Sent after a refusal too, so the client gets the current list in either case.
    ListRoles(link, *reply.mutable_player_list());
    link.Send(reply);
}

// Needs a role on the link. Each call replaces the key, so the one issued before no longer resumes
// anything. It is kept in the role, not in the link, and so outlasts a lost link.
void SendKey(PracticeLink& link) {
    link.role->key = link.server.NewId();
    gs2c_reconnect_key key;
    key.set_key(link.role->key);
    link.Send(key);
}

void EnterGame(PracticeLink& link, const c2gs_enter_game& request) {
    // A failed request also clears a role chosen earlier.
    link.role = OwnRole(link, request.player_id());
    gs2c_enter_game_ret reply;
    reply.set_rolestate(link.role ? 0 : 1);
    if (link.role) {
        // The key and the BeforeEntry messages go out ahead of the reply, the Entry messages after
        // it; keep this order.
        SendKey(link);
        reply.set_server_id(link.gameServer);
        reply.set_map_data_id(1003);
        // Positions are sent multiplied by kScale: 34 becomes 3,400,000.
        reply.set_x(34 * kScale);
        reply.set_y(31 * kScale);
        reply.set_createtime(link.role->created);
        PracticeWelcome::Tell(link, PracticeWelcome::When::BeforeEntry);
    }
    link.Send(reply);
    if (link.role) PracticeWelcome::Tell(link, PracticeWelcome::When::Entry);
}

void LeaveRole(PracticeLink& link, const c2gs_return_select_role&) {
    // Account and server stay set, so the list below shows the same server's roles and another can
    // be entered on this link.
    link.role = nullptr;
    gs2c_return_select_role reply;
    ListRoles(link, *reply.mutable_player_list());
    link.Send(reply);
}

void Resume(PracticeLink& link, const c2gs_reconnect& request) {
    // Searched by id in the whole server, since a fresh link has no account yet to search in.
    const auto [account, role] = link.server.FindRole(request.player_id());
    // A stored key of -1 never matches, even if the request carries -1 too.
    const bool isRight = role && role->key != -1 && role->key == request.key();
    gs2c_reconnect reply;
    reply.set_ret_code(isRight ? 0 : 1);
    link.Send(reply);
    // A refused link keeps whatever state it had.
    if (!isRight) return;
    link.account = account;
    link.role = role;
    link.gameServer = role->server;
    // Uses the role set just above. The key that was presented is replaced, so each one resumes
    // the role once.
    SendKey(link);
    PracticeWelcome::Tell(link, PracticeWelcome::When::AfterLostLink);
}

void AnswerHeartBeat(PracticeLink& link, const c2gs_heart_beat&) {
    gs2c_servertime reply;
    // The time carried by the beat is not looked at; the reply holds this server's own.
    reply.set_servertime(PracticeServer::Now());
    link.Send(reply);
}

// Pairs each id with its function, whose second parameter has to be the message that this id
// carries.
const PracticeAnswers kLinks{
    {GameCode::CMD_C2LS_Announcement, Announce},
    {GameCode::CMD_C2LS_Register_Test, Register},
    {GameCode::CMD_C2LS_Login_Test, LogIn},
    {GameCode::CMD_C2LS_RequestGameServerList, ListServers},
    {GameCode::CMD_C2LS_RequestSelGameServer, ChooseServer},
    {GameCode::cmd_c2gs_login, EnterServer},
    {GameCode::cmd_c2gs_create_player, CreateRole},
    {GameCode::cmd_c2gs_delete_player, DeleteRole},
    {GameCode::cmd_c2gs_enter_game, EnterGame},
    {GameCode::cmd_c2gs_return_select_role, LeaveRole},
    {GameCode::cmd_c2gs_reconnect, Resume},
    {GameCode::cmd_c2gs_heart_beat, AnswerHeartBeat},
};
}  // namespace

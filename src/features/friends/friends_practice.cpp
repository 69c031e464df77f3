/*
 * Plays the server's part for friends, applications and enemies when practising. Each role has its
 * own PracticeFriends, reached through FriendsOf, and the handlers in kAnswers read or change it
 * and send the same messages that the client's handlers expect. Replies go out before the news
 * that follows from them, so the client hears of success first and gets the new friend or
 * application afterwards. Tick adds some life of its own by switching players on and off line.
 */
#include "features/mail/mail_practice.h"
#include "framework/helpers/vector3_sc_change.h"
#include "items/items_practice.h"
#include "proto/friend.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// Whom a role knows. Everybody likes to be asked, and sends a potion.
namespace {
constexpr int32_t kPotion = 50020001, kRevengeOrder = 40000013;
// Has to equal Friend_Apply_Respond_Type::Refuse, which the client sends as a number.
constexpr int32_t kRefused = 0;

struct PracticeFriends {
    // The ids must belong to practice players, since InfoOf looks each of them up. Every role
    // begins with these two enemies, rich or not.
    std::vector<int64_t> friends, applications, enemies{907, 904};
    bool isNew = true;
    float sinceChange = 0;
    std::size_t next = 0;  // who goes off line, or returns

    static bool Has(const std::vector<int64_t>& list, int64_t id) { return std::ranges::find(list, id) != list.end(); }
};
PracticeFriends& FriendsOf(PracticeRole& role) {
    auto& all = role.Of<PracticeFriends>();
    // The exchange clears isNew on the first call, whatever the role, so the lists are filled at
    // most once and friends deleted later don't return by themselves.
    if (std::exchange(all.isNew, false) && role.isRich) {
        all.friends = {901, 902, 905, 908, 909};
        all.applications = {910, 903};
    }
    return all;
}

template <class Info>
Info InfoOf(PracticeRole& role, int64_t id) {
    // Follows the pointer without a test, so id must be one that FindPracticePlayer knows.
    const PracticePlayer& player = *FindPracticePlayer(id);
    Info info;
    info.set_player_id(player.id);
    info.set_name(player.name);
    info.set_level(player.level);
    info.set_career(player.career);
    info.set_sex(player.sex);
    info.set_fight(player.fight);
    info.set_camp_id(player.camp);
    info.set_online(IsOnline(role, player));
    return info;
}

void TellLists(PracticeLink& link, const c2gs_friend_list&) {
    if (!link.role) return;
    const PracticeFriends& all = FriendsOf(*link.role);
    gs2c_friend_list reply;
    for (const int64_t id : all.friends) *reply.add_friend_list() = InfoOf<friend_info>(*link.role, id);
    for (const int64_t id : all.applications) *reply.add_apply_list() = InfoOf<friend_info>(*link.role, id);
    for (const int64_t id : all.enemies) *reply.add_army_list() = InfoOf<army_info>(*link.role, id);
    link.Send(reply);
}

void Befriend(PracticeLink& link, int64_t id) {
    auto& friends = FriendsOf(*link.role).friends;
    // Someone may be asked twice before the delay in Ask is over; the second time he is a friend
    // already and isn't added or announced again.
    if (PracticeFriends::Has(friends, id)) return;
    friends.push_back(id);
    gs2c_friend_add message;
    *message.mutable_friend_() = InfoOf<friend_info>(*link.role, id);
    link.Send(message);
}

int32_t Ask(PracticeLink& link, const PracticePlayer* player) {
    // The client turns these codes into texts by counting from 760000: -2 shows 760002 and -3
    // shows 760003.
    constexpr int32_t kExists = -2, kUnknown = -3;
    if (!player) return kUnknown;
    if (PracticeFriends::Has(FriendsOf(*link.role).friends, player->id)) return kExists;
    // The delay lets the caller send its reply first. Id and name are copied, because the callback
    // runs after this function has returned.
    Later(link, 1, [id = player->id, name = player->name](PracticeLink& later) {
        Befriend(later, id);
        SendPracticeMail(later, {"见面礼", "以后一起走。路上用得着这个。", name, {{kPotion, 1}}});
    });
    return 0;
}

void Add(PracticeLink& link, const c2gs_add_friend& request) {
    if (!link.role) return;
    gs2c_add_friend reply;
    reply.set_player_id(request.player_id());
    reply.set_ret_code(Ask(link, FindPracticePlayer(request.player_id())));
    link.Send(reply);
}
void AddByName(PracticeLink& link, const c2gs_add_friend_by_name& request) {
    if (!link.role) return;
    gs2c_add_friend_by_name reply;
    reply.set_name(request.name());
    reply.set_ret_code(Ask(link, FindPracticePlayer(request.name())));
    link.Send(reply);
}

void Respond(PracticeLink& link, const c2gs_respond_add_friend& request) {
    if (!link.role) return;
    const int64_t id = request.player_id();
    // The number of erased entries tells whether he had applied. A second answer to the same
    // player erases none, so it gets -3 and makes no friend.
    const bool hasApplied = std::erase(FriendsOf(*link.role).applications, id) != 0;
    gs2c_respond_add_friend reply;
    reply.set_player_id(id);
    reply.set_ret_code(hasApplied ? 0 : -3);
    // The reply takes the application off the client's list; after that Befriend adds him to the
    // friends, unless he was refused.
    link.Send(reply);
    if (hasApplied && request.respond() != kRefused) Befriend(link, id);
}

// Who was dropped asks again.
void Delete(PracticeLink& link, const c2gs_del_friend& request) {
    if (!link.role) return;
    const int64_t id = request.player_id();
    // Here too the erased count decides: a player who wasn't a friend gets -3 and doesn't apply
    // afterwards.
    const bool wasFriend = std::erase(FriendsOf(*link.role).friends, id) != 0;
    gs2c_del_friend reply;
    reply.set_player_id(id);
    reply.set_ret_code(wasFriend ? 0 : -3);
    link.Send(reply);
    if (!wasFriend) return;
    Later(link, 3, [id](PracticeLink& later) {
        // Entered in the list before the message goes out, so that Respond finds the application
        // when the player answers it.
        FriendsOf(*later.role).applications.push_back(id);
        gs2c_add_friend_to_be_adder message;
        *message.mutable_friend_() = InfoOf<friend_info>(*later.role, id);
        later.Send(message);
    });
}

void DeleteEnemy(PracticeLink& link, const c2gs_del_army& request) {
    if (!link.role) return;
    std::erase(FriendsOf(*link.role).enemies, request.player_id());
    gs2c_del_army reply;
    reply.set_player_id(request.player_id());
    // Reports success even if he wasn't among the enemies; the client then simply finds nothing to
    // remove.
    reply.set_ret_code(0);
    link.Send(reply);
}

// He takes a walk in town, or is found among the maple trees.
void Revenge(PracticeLink& link, const c2gs_revenge_army& request) {
    constexpr int32_t kTown = 1003, kTrees = 1004;
    const PracticePlayer* enemy = FindPracticePlayer(request.player_id());
    // Without a role, a known enemy or an order there is no reply at all, and nothing is taken.
    if (!link.role || !enemy || CountItems(*link.role, kRevengeOrder) == 0) return;
    TakeItems(link, kRevengeOrder, 1);
    gs2c_revenge_army reply;
    reply.set_player_id(request.player_id());
    reply.set_map_data_id(enemy->IsInTown() ? kTown : kTrees);
    reply.set_line_id(1);
    int32_t x, y, z;
    // Turns the place into the server's coordinates, which OnRevenge turns back with S2C. Only x
    // and y travel; the client puts 0 for the third.
    Vector3SCChange::C2S(enemy->IsInTown() ? enemy->walksAt : Vector3{40, 0, 18}, x, y, z);
    reply.set_x(x);
    reply.set_y(y);
    reply.set_triangle_index(1);
    link.Send(reply);
}

void TellNearby(PracticeLink& link, const c2gs_team_player_list_nearby&) {
    if (!link.role) return;
    gs2c_team_player_list_nearby reply;
    for (const PracticePlayer& player : PracticePlayers()) {
        // The same players whom Tick leaves alone: those in town, provided they are online.
        if (!player.IsInTown() || !IsOnline(*link.role, player)) continue;
        team_member_info& info = *reply.add_player_list();
        info.set_id(player.id);
        info.set_name(player.name);
        info.set_level(player.level);
        info.set_career(player.career);
        info.set_sex(player.sex);
        info.set_hp(1);
        info.set_max_hp(1);
        // These fields are the ones that OnNearby reads, apart from the two for health, which it
        // passes over.
        info.set_fight(player.fight);
    }
    link.Send(reply);
}

// Every minute somebody goes off line, or returns; never who walks about in town.
void Tick(PracticeLink& link, float seconds) {
    constexpr float kEvery = 60;
    PracticeFriends& all = FriendsOf(*link.role);
    all.sinceChange += seconds;
    if (all.sinceChange < kEvery) return;
    // Starts again from 0 and drops what went beyond the minute: after 60.5 seconds the next
    // change is a full 60 away.
    all.sinceChange = 0;
    const auto players = PracticePlayers();
    while (players[all.next % players.size()].IsInTown()) ++all.next;
    // The loop above steps over those in town, so at least one player must live elsewhere or it
    // wouldn't end. next keeps growing and the remainder brings it back into range: with ten
    // players, 12 means the third.
    const PracticePlayer& player = players[all.next++ % players.size()];
    const bool isOnline = !IsOnline(*link.role, player);
    SetOnline(*link.role, player, isOnline);
    // Takes an empty message of either type and fills in the two fields both share. true goes out
    // as 1, which is Online_State_Type::Online. Someone who is both friend and enemy is announced
    // twice, once for each list.
    const auto tell = [&](auto message) {
        message.set_player_id(player.id);
        message.set_online(isOnline);
        link.Send(message);
    };
    if (PracticeFriends::Has(all.friends, player.id)) tell(gs2c_friend_update());
    if (PracticeFriends::Has(all.enemies, player.id)) tell(gs2c_army_update());
}

const PracticeTick kTick{&Tick};
const PracticeGoods kGoods{{kRevengeOrder, 99, true}};
// Has an entry for each kind of request that FriendRequests can send; a new one there needs its
// handler here to be answered in practice.
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_friend_list, TellLists},
    {GameCode::cmd_c2gs_add_friend, Add},
    {GameCode::cmd_c2gs_add_friend_by_name, AddByName},
    {GameCode::cmd_c2gs_respond_add_friend, Respond},
    {GameCode::cmd_c2gs_del_friend, Delete},
    {GameCode::cmd_c2gs_del_army, DeleteEnemy},
    {GameCode::cmd_c2gs_revenge_army, Revenge},
    {GameCode::cmd_c2gs_team_player_list_nearby, TellNearby},
};
}  // namespace

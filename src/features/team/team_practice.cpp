/*
 * Plays the server's part for teams, so that the client's team features can be tried against it.
 * The kTeam table maps each request to a handler, which changes the role's PracticeTeam and sends
 * the messages that the client's own handlers expect. What another player would do is put off with
 * Later, and such steps check the state again when they run, because the role may have joined,
 * left or travelled meanwhile. A team id of 0 means no team throughout. FollowMap runs as a tick
 * beside this and may have a team mate call the role back.
 */
#include "config/codes.h"
#include "config/map_tables.h"
#include "items/equip_ments.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/guild_activity.pb.h"
#include "proto/team.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/looks_practice.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// Teams of the ten others and of the role. Whom one asks says yes; some come by themselves.
namespace {
// TeamManager::kMost holds the same limit for the client, and the two have to change together.
constexpr std::size_t kMost = 5;
constexpr float kAnswers = 2, kComesByItself = 10;
// The first is the removal reason that the client reports as being sent away. The second is the
// bit of autoJoin, setting number 4: 1 << (4 - 1) = 8.
constexpr int32_t kWentAway = 2, kJoinsWhoeverInvites = 8;

// What the role's team looks like now. The members stand in the order of joining; the leader is
// kept apart, since leadership can pass to any of them. map is the one seen at the last tick,
// calledTo the one to which the last call leads, and called holds that call back from coming too
// often.
struct PracticeTeam {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    int64_t id = 0, leader = 0;
    std::vector<int64_t> members, applicants;
    int32_t target = 0;
    int32_t map = 0, calledTo = 0;
    int64_t called = 0;  // Unix seconds
    bool wasInvited = false;
};
// Kept outside PracticeTeam, so leaving a team, which resets that struct, doesn't touch the
// settings. The starting value equals the client's own.
struct PracticeTeamSet {
    int32_t bits = kJoinsWhoeverInvites;
};
// Needs a role on the link; the request handlers therefore test link.role before they come here.
PracticeTeam& TeamOf(PracticeLink& link) { return link.role->Of<PracticeTeam>(); }

// Those whom the role can join. They stay as they are, whoever comes and goes.
struct OtherTeam {
    // The first member is the leader; JoinOther, AnswerInvitation and ListTeams rely on that.
    int64_t id;
    std::vector<int64_t> members;
    bool isNear;
};
const std::vector<OtherTeam>& OtherTeams() {
    // Static, so references to a team stay valid after a handler returns. The order matters too:
    // it gives the age in the lists, and InviteRole takes the second entry. The last team has five
    // members and is therefore full.
    static const std::vector<OtherTeam> teams{
        {8002, {905, 908}, false}, {8001, {901, 902}, true}, {8003, {907, 910, 906, 904, 909}, true}};
    return teams;
}

bool Has(const std::vector<int64_t>& ids, int64_t id) { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

void SetSelf(PracticeLink& link, team_member_info& info) {
    PracticeRole& role = *link.role;
    const PracticeFighter& fighter = FighterOf(role);
    info.set_id(role.id);
    info.set_name(role.name);
    info.set_level(role.level);
    info.set_career(role.career);
    info.set_sex(role.sex);
    info.set_hp(fighter.hp);
    info.set_max_hp(fighter.mostHp);
    info.set_fight(fighter.fight);
    gs2c_player_property worn;
    ListWorn(link, worn);
    // Only clothes and weapon are of interest; without such a piece its fields keep their default
    // of 0.
    for (const item_info& item : worn.equips()) {
        if (item.index() == static_cast<int32_t>(EquipPart::Clothe)) info.set_cloth_id(item.item_id());
        if (item.index() != static_cast<int32_t>(EquipPart::Weapon)) continue;
        info.set_weapon_id(item.item_id());
        info.set_weapon_strong_level(item.strong_level());
    }
    info.set_wing_id(role.Of<PracticeLooks>().wing);
    info.set_wing_view_id(role.Of<PracticeLooks>().wingView);
}
void SetOther(int64_t id, team_member_info& info) {
    // The result is used without a test, so the id must be one of the practice players. Handlers
    // that take an id from a request look it up first.
    const PracticePlayer& player = *FindPracticePlayer(id);
    info.set_id(id);
    info.set_name(player.name);
    info.set_level(player.level);
    info.set_career(player.career);
    info.set_sex(player.sex);
    info.set_hp(900);
    info.set_max_hp(900);
    info.set_fight(player.fight);
    info.set_cloth_id(player.coat);
    info.set_weapon_id(player.weapon);
    info.set_wing_id(player.wings);
}
void SetApplicant(int64_t id, apply_member_info& info) {
    const PracticePlayer& player = *FindPracticePlayer(id);
    info.set_id(id);
    info.set_name(player.name);
    info.set_level(player.level);
    info.set_career(player.career);
    info.set_fight(player.fight);
    // Now() counts milliseconds, the field seconds.
    info.set_applytime(static_cast<int32_t>(PracticeServer::Now() / 1000));
}

// Without members for a role that is in none.
void Tell(PracticeLink& link) {
    // Sends the whole team afresh. In no team, this gives id 0, size 0 and an empty list, which
    // makes the client clear its own.
    const PracticeTeam& team = TeamOf(link);
    gs2c_team_info message;
    message.set_team_id(team.id);
    message.set_leader_id(team.leader);
    message.set_member_size(static_cast<int32_t>(team.members.size()));
    message.set_target_id(team.target);
    int32_t joined = 0;
    for (const int64_t id : team.members) {
        team_member_info& info = *message.add_member_list();
        if (id == link.role->id) {
            SetSelf(link, info);
        } else {
            SetOther(id, info);
        }
        // Not a time but a running number, 1 for the first member, which is enough to keep the
        // order of joining.
        info.set_join_time(++joined);
        if (id == team.leader) message.set_leader_name(info.name());
    }
    for (const int64_t id : team.applicants) SetApplicant(id, *message.add_apply_member_info_list());
    link.Send(message);
}

void Join(PracticeLink& link, int64_t id) {
    PracticeTeam& team = TeamOf(link);
    // He stops being an applicant even when the next line turns him away because there is no team,
    // no room or he is in it already.
    std::erase(team.applicants, id);
    if (team.id == 0 || team.members.size() >= kMost || Has(team.members, id)) return;
    team.members.push_back(id);
    gs2c_add_team_member message;
    SetOther(id, *message.mutable_member());
    // Taken after he was added, so it continues the numbering of Tell: the second member gets 2.
    message.mutable_member()->set_join_time(static_cast<int32_t>(team.members.size()));
    link.Send(message);
}

void ComeToTeam(PracticeLink& link) {
    constexpr int64_t kGuest = 903;
    PracticeTeam& team = TeamOf(link);
    // Runs some time after the team was created. If the role has left or handed over the lead by
    // then, nobody applies, and the guest never stands in the list twice.
    if (team.leader != link.role->id || Has(team.members, kGuest) || Has(team.applicants, kGuest)) return;
    team.applicants.push_back(kGuest);
    gs2c_team_apply_add message;
    SetApplicant(kGuest, *message.mutable_apply_info());
    link.Send(message);
}

void Create(PracticeLink& link) {
    PracticeTeam& team = TeamOf(link);
    // Doing nothing for a role that has a team lets Invite call this without asking first.
    if (team.id != 0) return;
    team.id = link.server.NewId();
    team.leader = link.role->id;
    team.members = {team.leader};
    Tell(link);
    Later(link, kComesByItself, ComeToTeam);
}

void JoinOther(PracticeLink& link, const OtherTeam& other) {
    PracticeTeam& team = TeamOf(link);
    // Copies the fixed team and puts the role at the end: 8001 becomes 901, 902 and the role, led
    // by 901. A full team takes nobody.
    if (team.id != 0 || other.members.size() >= kMost) return;
    team.id = other.id;
    team.leader = other.members.front();
    team.members = other.members;
    team.members.push_back(link.role->id);
    Tell(link);
}

// Once, when he has left a team; who answers every invitation with yes isn't asked.
void InviteRole(PracticeLink& link) {
    PracticeTeam& team = TeamOf(link);
    // The order of the two tests counts. While the role is in a team the flag isn't touched, so
    // the invitation isn't used up; otherwise exchange sets it and lets only the first pass
    // through.
    if (team.id != 0 || std::exchange(team.wasInvited, true)) return;
    const OtherTeam& inviting = OtherTeams()[1];
    if ((link.role->Of<PracticeTeamSet>().bits & kJoinsWhoeverInvites) != 0) return JoinOther(link, inviting);
    const PracticePlayer& inviter = *FindPracticePlayer(inviting.members.front());
    gs2c_team_invite invitation;
    invitation.set_inviter_id(inviter.id);
    invitation.set_inviter_name(inviter.name);
    link.Send(invitation);
}

void Leave(PracticeLink& link, const c2gs_exit_team&) {
    if (!link.role) return;
    PracticeTeam& team = TeamOf(link);
    gs2c_exit_team reply;
    reply.set_team_id(team.id);
    // The reply is filled before the reset below, while the id is still that of the team being
    // left.
    reply.set_ret_code(team.id == 0 ? 1 : 0);
    link.Send(reply);
    if (team.id == 0) return;
    // Every field not named here falls back to its default. The three that are kept belong to the
    // role rather than to the team: the last map, the wait between calls and the single
    // invitation. A new field that should outlive a team must be added.
    team = {.map = team.map, .called = team.called, .wasInvited = team.wasInvited};
    Later(link, kComesByItself, InviteRole);
}

void Invite(PracticeLink& link, const c2gs_invite_team& request) {
    if (!link.role) return;
    const int64_t id = request.invitee_id();
    gs2c_invite_team reply;
    reply.set_invitee_id(id);
    // The reply only confirms that the invitation went out, so it is sent even for an id that
    // nobody has; such an id just never joins.
    link.Send(reply);
    if (!FindPracticePlayer(id)) return;
    Later(link, kAnswers, [id](PracticeLink& later) {
        Create(later);  // a lonely inviter becomes the leader
        Join(later, id);
    });
}

void Apply(PracticeLink& link, const c2gs_team_apply& request) {
    if (!link.role) return;
    const auto& teams = OtherTeams();
    const auto found =
        std::find_if(teams.begin(), teams.end(), [&](const auto& each) { return each.id == request.team_leader_id(); });
    gs2c_team_apply reply;
    reply.set_team_leader_id(request.team_leader_id());
    reply.set_ret_code(found == teams.end() ? 1 : 0);
    link.Send(reply);
    // The lambda holds a reference to the team, which is fine only because the list is static.
    if (found != teams.end()) Later(link, kAnswers, [&team = *found](PracticeLink& later) { JoinOther(later, team); });
}

void AnswerInvitation(PracticeLink& link, const c2gs_team_invite_agree& request) {
    // A refusal needs no reply, and type 0 stands for yes.
    if (!link.role || request.type() != 0) return;
    gs2c_team_invite_agree reply;
    reply.set_team_leader_id(request.team_leader_id());
    for (const OtherTeam& each : OtherTeams()) {
        // The invitation named the leader, not the team, so the team is found by its first member.
        // Joining comes before the reply, because the client refreshes on the reply and should
        // have the new team by then.
        if (each.members.front() == request.team_leader_id()) JoinOther(link, each);
    }
    link.Send(reply);
}

void AnswerApplicant(PracticeLink& link, const c2gs_team_apply_agree& request) {
    if (!link.role) return;
    // Yes or no, he is off the list. Only a yes for a known player leads on to Join, again ahead
    // of the reply.
    std::erase(TeamOf(link).applicants, request.player_id());
    gs2c_team_apply_agree reply;
    reply.set_player_id(request.player_id());
    if (request.type() == 0 && FindPracticePlayer(request.player_id())) Join(link, request.player_id());
    link.Send(reply);
}

void Kick(PracticeLink& link, const c2gs_team_kick_out_member& request) {
    if (!link.role) return;
    // The left side guards the right: nobody is erased unless the role leads. The erased count
    // then tells whether the id was a member at all.
    const bool may = TeamOf(link).leader == link.role->id && std::erase(TeamOf(link).members, request.member_id()) > 0;
    if (may) {
        gs2c_remove_team_member gone;
        gone.set_member_id(request.member_id());
        gone.set_reason(kWentAway);
        link.Send(gone);
    }
    gs2c_team_kick_out_member reply;
    reply.set_member_id(request.member_id());
    reply.set_ret_code(may ? 0 : 1);
    link.Send(reply);
}

template <class Reply>
void ListTeams(PracticeLink& link, bool onlyNear) {
    Reply reply;
    int32_t created = 0;
    for (const OtherTeam& each : OtherTeams()) {
        // Counted before the filter, so a team has the same age in both lists: 8002 is 1, 8001 is
        // 2 and 8003 is 3, also where only the last two are shown.
        ++created;
        if (onlyNear && !each.isNear) continue;
        gs2c_team_info& info = *reply.add_team_info_list();
        info.set_team_id(each.id);
        info.set_leader_id(each.members.front());
        info.set_leader_name(FindPracticePlayer(each.members.front())->name);
        info.set_member_size(static_cast<int32_t>(each.members.size()));
        info.set_create_ts(created);
    }
    link.Send(reply);
}

void SetTarget(PracticeLink& link, const c2gs_team_target_id_change& request) {
    if (!link.role) return;
    TeamOf(link).target = request.target_id();
    gs2c_team_target_id_change reply;
    reply.set_target_id(request.target_id());
    link.Send(reply);
}
void TellSet(PracticeLink& link) {
    gs2c_change_team_set set;
    set.set_team_set(link.role->Of<PracticeTeamSet>().bits);
    link.Send(set);
}
void ChangeSet(PracticeLink& link, const c2gs_change_team_set& request) {
    if (!link.role) return;
    int32_t& bits = link.role->Of<PracticeTeamSet>().bits;
    // Setting 4 gives 1 << 3 = 8. The mask keeps the shift between 0 and 31 for numbers out of
    // range; 0 would otherwise shift by -1.
    const int32_t bit = 1 << ((request.team_set() - 1) & 31);
    bits = request.type() == 1 ? bits | bit : bits & ~bit;
    TellSet(link);
}

bool IsDungeon(int32_t mapId) {
    const MapDef* map = MapDefManager::instance().GetDataByID(mapId);
    // A map without a row in the table doesn't count as a dungeon.
    return map && static_cast<Map_Type>(map->m_type) != Map_Type::World_Map;
}
// Who is left behind in the town, where they all stay, calls the role back, though from no dungeon; not again for a
// while.
void FollowMap(PracticeLink& link, float) {
    constexpr int32_t kTown = 1003;
    constexpr int64_t kSeldom = 1800;
    PracticeTeam& team = TeamOf(link);
    // The current map is stored on every tick and the previous one taken out, so a change of map
    // is seen on one tick only.
    const int32_t before = std::exchange(team.map, PracticeTravel::Map(link));
    const int64_t now = PracticeServer::Now() / 1000;
    // Goes on only if the role has just left the town for a map that is no dungeon and 1800
    // seconds have passed since the last call: after one at 1000, the next can come at 2800.
    if (before != kTown || before == team.map || IsDungeon(team.map) || now < team.called + kSeldom) return;
    // The role's own id can be among the members, hence the test for null.
    const auto other = std::ranges::find_if(team.members, [](int64_t id) {
        const PracticePlayer* mate = FindPracticePlayer(id);
        return mate && mate->IsInTown();
    });
    if (other == team.members.end()) return;
    // Set when the call is planned, not when it is sent, so a second departure during the delay
    // plans no other.
    team.called = now;
    Later(link, kComesByItself, [id = *other, before](PracticeLink& later) {
        // By now the mate may be out of the team or the role back in town; then the call is
        // dropped.
        if (!Has(TeamOf(later).members, id) || PracticeTravel::Map(later) == before) return;
        gs2c_arrow_msg call;
        call.set_player_id(id);
        call.set_player_name(FindPracticePlayer(id)->name);
        call.set_map_data_id(before);
        later.Send(call);
        TeamOf(later).calledTo = before;
    });
}

const PracticeWelcome kWelcome{5, TellSet};
const PracticeTick kFollowMap{FollowMap};
// Requests that touch the role are ignored while the link has none. The two lists go without that
// test, since ListTeams reads nothing of the role.
const PracticeAnswers kTeam{
    {GameCode::cmd_c2gs_team_create,
     [](PracticeLink& link, const c2gs_team_create&) {
         if (link.role) Create(link);
     }},
    {GameCode::cmd_c2gs_team_info,
     [](PracticeLink& link, const c2gs_team_info&) {
         if (link.role) Tell(link);
     }},
    {GameCode::cmd_c2gs_team_leader_change,
     [](PracticeLink& link, const c2gs_team_leader_change& request) {
         // Only a member can be made leader, which also rules out a role without a team, whose
         // list is empty.
         if (!link.role || !Has(TeamOf(link).members, request.player_id())) return;
         TeamOf(link).leader = request.player_id();
         Tell(link);
     }},
    {GameCode::cmd_c2gs_exit_team, Leave},
    {GameCode::cmd_c2gs_invite_team, Invite},
    {GameCode::cmd_c2gs_team_apply, Apply},
    {GameCode::cmd_c2gs_team_invite_agree, AnswerInvitation},
    {GameCode::cmd_c2gs_team_apply_agree, AnswerApplicant},
    {GameCode::cmd_c2gs_team_kick_out_member, Kick},
    {GameCode::cmd_c2gs_team_info_list_all,
     [](PracticeLink& link, const c2gs_team_info_list_all&) { ListTeams<gs2c_team_info_list_all>(link, false); }},
    {GameCode::cmd_c2gs_team_info_list_nearby,
     [](PracticeLink& link, const c2gs_team_info_list_nearby&) { ListTeams<gs2c_team_info_list_nearby>(link, true); }},
    {GameCode::cmd_c2gs_team_target_id_change, SetTarget},
    {GameCode::cmd_c2gs_change_team_set, ChangeSet},
    {GameCode::cmd_c2gs_respond_arrow,
     [](PracticeLink& link, const c2gs_respond_arrow&) {
         // Leads to the map of the last call that was sent; the player id in the request isn't
         // looked at.
         if (link.role) PracticeTravel::Call(link, TeamOf(link).calledTo);
     }},
};
}  // namespace

/*
 * Plays the server's side of travel for a practice role. A journey has two steps: a pre message, a
 * scroll or a caller has LeadOn note the goal, and Arrive makes it the current map once the client
 * reports back. Arrive fills the map through Fill and confirms it; from then on Tick moves the
 * units and reports what comes into sight or leaves it. All this works on the PracticeMap that the
 * role holds, which the PracticeTravel functions open to other code.
 */
#include "scene/map_practice.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "framework/helpers/vector3_sc_change.h"
#include "items/items_practice.h"
#include "proto/ranking.pb.h"
#include "proto/scene.pb.h"
#include "proto/unit.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;
using PracticeTravel::SetPlace, PracticeTravel::SetStart;

// The map around a role: people, monsters that wander about their place, other players who take a walk. The role is
// told of what comes into view, moves and leaves it.
namespace {
constexpr int32_t kTown = 1003;
constexpr int32_t kStrokes = 10;  // that a vein of ore bears
constexpr float kSees = 24, kForgets = 28;

using Walker = PracticeUnit;
using Kind = PracticeUnit::Kind;
struct PracticeMap {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    int32_t id = kTown, next = kTown;
    bool isLedOn = true;  // to the next one, once the client has loaded it
    Vector3 self{34, 0, 31}, arrival{34, 0, 31};
    int32_t before = kTown;  // where a dungeon's way out leads
    Vector3 placeBefore{34, 0, 31};
    std::vector<Walker> all;
    int64_t stay = 0;            // its first visit
    int64_t visit = 0, key = 0;  // a new one: the role came back on a fresh link and sees nothing yet
};

float Between(float from, float to) { return from + (to - from) * static_cast<float>(std::rand()) / RAND_MAX; }
float OnMap(const Vector3& a, const Vector3& b) { return Distance({a.x, 0, a.z}, {b.x, 0, b.z}); }
// The square root spreads the points evenly over the disc. A draw of 0.25 gives half the radius,
// so a quarter of the points fall into the inner quarter of the area; without the root, half of
// them would crowd there.
Vector3 Around(const Vector3& middle, float radius) {
    return middle +
           Quaternion::AngleAxis(Between(0, 360), {0, 1, 0}) * Vector3{0, 0, radius * std::sqrt(Between(0, 1))};
}

void Fill(PracticeServer& server, PracticeMap& map) {
    map.all.clear();
    const XmlConfigMap* file = XmlConfigMapData::instance().GetMapXml(map.id);
    if (!file) return;
    const auto add = [&](Kind kind, int32_t row, const Vector3& home, float radius, float speed) {
        const Vector3 place = Around(home, radius);
        // The place serves as position and as target, so a unit begins standing, and a first rest
        // of 0 to 8 s keeps them from all setting out together.
        map.all.push_back({server.NewId(), kind, row, home, place, place, radius, speed, Between(0, 8)});
        const auto* def = MonsterPropertyDefManager::instance().GetDataByID(row);
        if (kind == Kind::Monster && def) map.all.back().hp = def->m_hp;
    };
    if (const auto* people = file->Get<NpcXmlConfig>()) {
        for (const auto& [id, npc] : people->m_data) {
            add(Kind::Npc, id, npc.position, 0, 0);
            map.all.back().hp = kStrokes;
        }
    }
    if (const auto* monsters = file->Get<MonsterXmlConfig>()) {
        for (const MonsterInfo& group : monsters->m_data) {
            const auto* def = MonsterPropertyDefManager::instance().GetDataByID(group.id);
            // A group whose row is missing from the table is left out whole. Show relies on this,
            // as it reads a monster's row without a check.
            for (int32_t i = 0; def && i < group.number; ++i) {
                add(Kind::Monster, group.id, group.position, group.radius, static_cast<float>(def->m_speed));
            }
        }
    }
    if (map.id != kTown) return;
    for (const PracticePlayer& guest : PracticePlayers()) {
        if (!guest.IsInTown()) continue;
        add(Kind::Player, 0, guest.walksAt, 3, 4);
        // The guest's own id replaces the new one, since Show finds the player's data by it and
        // doesn't check the result.
        map.all.back().id = guest.id;
    }
}

void Show(PracticeLink& link, const Walker& walker) {
    if (walker.kind == Kind::Npc) {
        gs2c_look_info_npc look;
        look.set_id(walker.id);
        look.set_npc_data_id(walker.row);
        look.set_hp(walker.hp);
        SetPlace(look, walker.place);
        return link.Send(look);
    }
    if (walker.kind == Kind::Monster) {
        const auto* def = MonsterPropertyDefManager::instance().GetDataByID(walker.row);
        gs2c_look_info_monster look;
        look.set_id(walker.id);
        look.set_monster_data_id(walker.row);
        look.set_hp(walker.hp);
        look.set_hpmax(def->m_hp);
        look.set_move_speed(def->m_speed);
        look.set_league_name(walker.guild);
        SetPlace(look, walker.place);
        // A monster that comes into sight on its way brings its target along, because Walk sent no
        // TellMove when it set out unseen.
        if (walker.place != walker.target) SetPlace(*look.add_posinfos(), walker.target);
        return link.Send(look);
    }
    const PracticePlayer& guest = *FindPracticePlayer(walker.id);
    gs2c_look_info_player look;
    look.set_id(walker.id);
    look.set_name(guest.name);
    look.set_leaguename(guest.guild);
    look.set_level(guest.level);
    look.set_titleid(guest.level / 10);  // earned by level
    look.set_viplevel(guest.vip);
    look.set_sublimation(guest.vip > 4 ? 2 : guest.vip > 1 ? 1 : 0);
    look.set_camp(guest.camp);
    look.set_fightingcapacity(guest.fight);
    look.set_weapon(guest.weapon);
    look.set_coat(guest.coat);
    constexpr int32_t kLife = 900, kMana = 5000;
    // A player whose mostHp was set shows its own hp; with 0 it shows a full 900 of 900.
    look.set_hp(walker.mostHp > 0 ? walker.hp : kLife);
    look.set_hpmax(walker.mostHp > 0 ? walker.mostHp : kLife);
    look.set_mp(kMana);
    look.set_mpmax(kMana);
    look.set_value_flags(guest.career);
    look.set_sex(guest.sex);
    look.set_wing(guest.wings);
    look.set_fashion_equip_id(guest.costume);
    look.set_move_speed(static_cast<int32_t>(walker.speed * 100));
    SetPlace(look, walker.place);
    if (walker.place != walker.target) SetPlace(*look.add_posinfos(), walker.target);
    link.Send(look);
}

void TellMove(PracticeLink& link, const Walker& walker) {
    if (walker.kind == Kind::Monster) {
        gs2c_monster_move_info move;
        move.set_id(walker.id);
        SetStart(move, walker.place);
        SetPlace(*move.mutable_pos_infos(), walker.target);
        return link.Send(move);
    }
    gs2c_player_move move;
    move.set_player_id(walker.id);
    SetStart(move, walker.place);
    move.set_time(PracticeServer::Now());
    SetPlace(*move.mutable_pos_infos(), walker.target);
    move.mutable_pos_infos()->set_time(move.time() + 1000);
    link.Send(move);
}

void TellStop(PracticeLink& link, const Walker& walker) {
    if (walker.kind == Kind::Monster) {
        gs2c_monster_stop_move stop;
        stop.set_id(walker.id);
        SetStart(stop, walker.place);
        return link.Send(stop);
    }
    gs2c_player_stop_move stop;
    stop.set_player_id(walker.id);
    SetStart(stop, walker.place);
    stop.set_time(PracticeServer::Now());
    link.Send(stop);
}

void Walk(PracticeLink& link, Walker& walker, float seconds) {
    if (walker.speed <= 0) return;
    if (walker.place != walker.target) {
        const float step = walker.speed * seconds, left = OnMap(walker.place, walker.target);
        // With speed 4 and 0.1 s the step is 0.4, so a unit 0.3 away lands on the target itself.
        // That exact copy lets the comparisons of place and target tell walking from standing.
        walker.place = step >= left ? walker.target : walker.place + (walker.target - walker.place).Normalized() * step;
        if (walker.place == walker.target && walker.isSeen) TellStop(link, walker);
        return;
    }
    // Anger is tested first, so an angry unit's rest doesn't run down and it starts no walk of its
    // own.
    if (walker.isAngry || (walker.rests -= seconds) > 0) return;
    walker.rests = Between(2, 9);
    walker.target = Around(walker.home, walker.radius);
    if (walker.isSeen) TellMove(link, walker);
}

void Tick(PracticeLink& link, float seconds) {
    auto& map = link.role->Of<PracticeMap>();
    gs2c_actor_disapearlist gone;
    const bool isBack = std::exchange(map.key, link.role->key) != link.role->key;
    if (isBack) map.visit = link.server.NewId();
    for (Walker& walker : map.all) {
        if (isBack) walker.isSeen = false;
        if (walker.IsDead()) continue;
        Walk(link, walker, seconds);
        const float distance = OnMap(walker.place, map.self);
        // The gap between the two ranges keeps a unit at the border from flickering: at 26, one in
        // sight stays, while one out of sight isn't shown until it is nearer than 24.
        if (!walker.isSeen && distance < kSees) {
            walker.isSeen = true;
            Show(link, walker);
        } else if (walker.isSeen && distance > kForgets) {
            walker.isSeen = false;
            gone.add_id_list(walker.id);
        }
    }
    if (gone.id_list_size() > 0) link.Send(gone);
}

// Only notes the goal. The id, self and the units stay as they are until Arrive, so Tick goes on
// with the old map while the client loads. A second call before that replaces the goal.
void LeadOn(PracticeMap& map, int32_t next, const Vector3& arrival) {
    map.next = next;
    map.arrival = arrival;
    map.isLedOn = true;
}

// The map stands at the client. Who says so again has missed the answer: false.
bool Arrive(PracticeLink& link, void (*cast)(PracticeLink&) = nullptr) {
    if (!link.role) return false;
    auto& map = link.role->Of<PracticeMap>();
    // Taking the flag down makes a journey count once. A repeated message skips the filling, keeps
    // the units with their ids and only has them shown again.
    const bool isNew = std::exchange(map.isLedOn, false);
    if (isNew) {
        map.id = map.next;
        map.self = map.arrival;
        Fill(link.server, map);
        // Runs on the filled map before anything is shown, so units it puts there appear with the
        // others in the Tick below.
        if (cast) cast(link);
    }
    for (Walker& walker : map.all) walker.isSeen = false;
    map.visit = link.server.NewId();
    if (isNew) map.stay = map.visit;
    gs2c_change_map confirmed;
    confirmed.set_map_id(map.id);
    confirmed.set_line_id(1);
    link.Send(confirmed);
    // Comes after the confirmation, so the client hears of the map before its units. Those in
    // range show at once, and with 0 s no time passes for them.
    Tick(link, 0);
    return isNew;
}

// The portal around the role leads to the place before the one that leads back, or to where everybody arrives.
void Pass(PracticeLink& link, const c2gs_pre_changemap_at_transport&) {
    if (!link.role) return;
    auto& map = link.role->Of<PracticeMap>();
    gs2c_pre_changemap_at_transport reply;
    reply.set_ret(0);
    const auto portalsOf = [](int32_t id) {
        const XmlConfigMap* file = XmlConfigMapData::instance().GetMapXml(id);
        return file ? file->Get<PortalXmlConfig>() : nullptr;
    };
    const auto doorOf = [](int32_t id) { return TransdoorsDefManager::instance().GetDataByID(id); };
    if (const auto* portals = portalsOf(map.id)) {
        for (const auto& [id, portal] : portals->m_data) {
            const TransdoorsDef* door = doorOf(id);
            const MapDef* next = door ? MapDefManager::instance().GetDataByID(door->m_desMapId) : nullptr;
            const auto* others = next ? portalsOf(next->m_id) : nullptr;
            // The role's place is as old as the client's last message, so the range has 3 to
            // spare: a portal of radius 4 answers up to 7 away. A door to a map without portals is
            // passed over.
            if (!others || OnMap(portal.position, map.self) > portal.radius + 3) continue;
            LeadOn(map, next->m_id, {static_cast<float>(next->m_bornX), 0, static_cast<float>(next->m_bornY)});
            for (const auto& [backId, back] : others->m_data) {
                // Here map.id is still the map being left, as LeadOn changed only next. A portal
                // over there that leads back to it moves the arrival from the map's general entry
                // to its own bornPosition.
                if (doorOf(backId) && doorOf(backId)->m_desMapId == map.id) map.arrival = back.bornPosition;
            }
            reply.set_ret(1);
            reply.set_map_data_id(map.next);
            SetPlace(reply, map.arrival);
        }
    }
    link.Send(reply);
}

// The shoes carry the role anywhere: on its map at once, to another one where everybody arrives.
void Fly(PracticeLink& link, const c2gs_pre_transfer_shoes& request) {
    const MapDef* def = MapDefManager::instance().GetDataByID(request.map_data_id());
    if (!link.role) return;
    auto& map = link.role->Of<PracticeMap>();
    Vector3 place = Vector3SCChange::S2C(request.x(), request.y(), 0);
    // Zero in both coordinates counts as no place given, so the role lands at the map's general
    // entry.
    if (def && place.x == 0 && place.z == 0)
        place = {static_cast<float>(def->m_bornX), 0, static_cast<float>(def->m_bornY)};
    if (def && def->m_id == map.id) {
        // On its own map the role needs no loading: ComeBack reads arrival and sends a jump.
        // Neither LeadOn nor Arrive runs, so the units stay.
        map.arrival = place;
        return PracticeTravel::ComeBack(link);
    }
    gs2c_pre_transfer_shoes reply;
    // Here 0 is success and 1 an unknown map, the other way round from the reply in Pass.
    reply.set_ret_code(!def);
    reply.set_map_data_id(request.map_data_id());
    reply.set_use_type(request.use_type());
    SetPlace(reply, place);
    if (def) PracticeTravel::Prepare(link, def->m_id, place);
    link.Send(reply);
}

template <class Message>
void Follow(PracticeLink& link, const Message& message) {
    if (link.role) link.role->Of<PracticeMap>().self = Vector3SCChange::S2C(message.pos_x(), message.pos_y(), 0);
}

// A scroll is asked where it leads, and used up once the player is ready to go there.
const PracticeUse kScrolls{[](const ItemDef& def) {
                               return def.m_type == static_cast<int32_t>(ITEM_TYPE::EXPEND_ITEM) &&
                                      def.m_detailtype == ITEM_DETAIL_TYPE::TransferReel;
                           },
                           [](PracticeLink& link, const PracticeUse::Used&) { PracticeTravel::Go(link); },
                           [](PracticeLink& link, const PracticeUse::Used& used) {
                               // Type 0 asks: Offer sets isLedOn, so the next line gives true. Any
                               // other type gives false while the journey is open; once isLedOn is
                               // down, the map is just confirmed again.
                               if (used.type == 0) PracticeTravel::Offer(link, used.def.m_param1);
                               if (link.role->Of<PracticeMap>().isLedOn) return used.type == 0;
                               Arrive(link);  // he is there, and has paid
                               return true;
                           }};

const PracticeTick kTick{&Tick};
const PracticeAnswers kMap{
    {GameCode::cmd_c2gs_enter_map,
     [](PracticeLink& link, const c2gs_enter_map&) {
         // A fresh PracticeMap drops the units and the way back and has isLedOn set, so entering
         // starts in the town each time.
         if (link.role) link.role->Of<PracticeMap>() = {};
         Arrive(link);
     }},
    {GameCode::cmd_c2gs_changemap_at_transport,
     [](PracticeLink& link, const c2gs_changemap_at_transport&) { Arrive(link); }},
    {GameCode::cmd_c2gs_pre_changemap_at_transport, Pass},
    {GameCode::cmd_c2gs_pre_transfer_shoes, Fly},
    {GameCode::cmd_c2gs_transfer_shoes, [](PracticeLink& link, const c2gs_transfer_shoes&) { Arrive(link); }},
    {GameCode::cmd_c2gs_pre_leave_copy_map,
     [](PracticeLink& link, const c2gs_pre_leave_copy_map&) {
         if (link.role) PracticeTravel::LeadOut(link);
     }},
    {GameCode::cmd_c2gs_leave_copy_map, [](PracticeLink& link, const c2gs_leave_copy_map&) { Arrive(link); }},
    {GameCode::cmd_c2gs_change_line,
     [](PracticeLink& link, const c2gs_change_line&) {  // there is one, where all stays as it is
         if (!link.role) return;
         auto& map = link.role->Of<PracticeMap>();
         // Leading the role to where it stands makes Arrive take it for a new journey, so the map
         // is filled again and its monsters get new ids.
         LeadOn(map, map.id, map.self);
         Arrive(link);
     }},
    {GameCode::cmd_c2gs_player_move, Follow<c2gs_player_move>},
    {GameCode::cmd_c2gs_player_stop_move, Follow<c2gs_player_stop_move>},
    {GameCode::cmd_c2gs_get_lines,
     [](PracticeLink& link, const c2gs_get_lines&) {
         gs2c_get_lines reply;
         reply.set_lines(1);
         line_info& line = *reply.add_line_infos();
         line.set_line_id(1);
         line.set_state(1);
         link.Send(reply);
     }},
};
}  // namespace

// Needs a role on the link, like the functions below that read the PracticeMap. The arrival is the
// default (34, 0, 31) for whichever map is offered.
void PracticeTravel::Offer(PracticeLink& link, int32_t mapId) {
    auto& map = link.role->Of<PracticeMap>();
    LeadOn(map, mapId, PracticeMap().arrival);
    gs2c_pre_transfer_item reply;
    reply.set_map_data_id(mapId);
    SetPlace(reply, map.arrival);
    link.Send(reply);
}
void PracticeTravel::Prepare(PracticeLink& link, int32_t mapId, const Vector3& place) {
    auto& map = link.role->Of<PracticeMap>();
    const MapDef* left = MapDefManager::instance().GetDataByID(map.id);
    // Only a world map is kept as the way back. After going from one into a dungeon and on into a
    // second, before still names the world map, so LeadOut ends there.
    if (left && left->m_type == static_cast<int32_t>(Map_Type::World_Map)) {
        map.before = map.id;
        map.placeBefore = map.self;
    }
    LeadOn(map, mapId, place);
}
int32_t PracticeTravel::Map(PracticeLink& link) { return link.role->Of<PracticeMap>().id; }
int64_t PracticeTravel::Stay(PracticeLink& link) { return link.role->Of<PracticeMap>().stay; }
int64_t PracticeTravel::Visit(PracticeLink& link) { return link.role->Of<PracticeMap>().visit; }
// Gives out the vector itself. Fill empties it at the next new arrival and Put may move its
// contents, so a reference to a unit must not be kept across either.
std::vector<PracticeUnit>& PracticeTravel::Units(PracticeLink& link) { return link.role->Of<PracticeMap>().all; }
Vector3& PracticeTravel::Place(PracticeLink& link) { return link.role->Of<PracticeMap>().self; }
PracticeUnit& PracticeTravel::Put(PracticeLink& link, int32_t row, const Vector3& at) {
    constexpr float kForEver = 1e6f;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(row);
    PracticeUnit unit{link.server.NewId(), Kind::Monster, row, at, at, at};
    unit.speed = static_cast<float>(def->m_speed);
    unit.hp = def->m_hp;
    // A million seconds are more than 11 days, so the unit stands until Walk sends it somewhere.
    unit.rests = kForEver;
    return Units(link).emplace_back(unit);
}
void PracticeTravel::Walk(PracticeLink& link, PracticeUnit& unit, const Vector3& target) {
    // The unit moves from the next Tick on, whatever is left of its rest, because a target apart
    // from its place is tested before the rest.
    unit.target = target;
    if (unit.isSeen) TellMove(link, unit);
}
void PracticeTravel::Stop(PracticeLink& link, PracticeUnit& unit) {
    if (unit.place == unit.target) return;
    // Making its place the target is what halts the unit, as it then counts as standing. One that
    // stands already was left alone above, so no second stop goes out.
    unit.target = unit.place;
    if (unit.isSeen) TellStop(link, unit);
}
void PracticeTravel::ComeBack(PracticeLink& link) {
    auto& map = link.role->Of<PracticeMap>();
    map.self = map.arrival;
    gs2c_teleport jump;
    jump.set_id(link.role->id);
    SetStart(jump, map.self);
    link.Send(jump);
}
void PracticeTravel::Call(PracticeLink& link, int32_t mapId) {
    constexpr int32_t kByArrow = 7;
    auto& map = link.role->Of<PracticeMap>();
    LeadOn(map, mapId, PracticeMap().arrival);
    gs2c_pre_transfer_shoes reply;
    reply.set_map_data_id(mapId);
    reply.set_use_type(kByArrow);
    reply.set_line_id(1);
    SetPlace(reply, map.arrival);
    link.Send(reply);
}
// The cast runs on a new arrival only; false tells the caller that nothing was filled.
bool PracticeTravel::Go(PracticeLink& link, void (*cast)(PracticeLink&)) { return Arrive(link, cast); }
void PracticeTravel::LeadOut(PracticeLink& link) {
    const auto& map = link.role->Of<PracticeMap>();
    gs2c_pre_leave_copy_map reply;
    reply.set_copy_id(map.before);
    SetPlace(reply, map.placeBefore);
    Prepare(link, map.before, map.placeBefore);
    link.Send(reply);
}
void PracticeTravel::Head(PracticeLink& link, int32_t mapId, const Vector3& place) {
    // Sends nothing and, unlike Prepare, leaves the way back as it was, so telling the client is
    // up to the caller.
    LeadOn(link.role->Of<PracticeMap>(), mapId, place);
}

std::optional<gs2c_rank_look> PracticeTravel::Look(int64_t id) {
    const PracticePlayer* guest = FindPracticePlayer(id);
    if (!guest) return std::nullopt;
    gs2c_rank_look look;
    look.set_player_id(id);
    look.set_name(guest->name);
    look.set_league_name(guest->guild);
    look.set_level(guest->level);
    look.set_fight(guest->fight);
    for (const int32_t item : {guest->coat, guest->weapon}) look.add_equips()->set_item_id(item);
    role_attr& attr = *look.mutable_attr();
    attr.set_career(guest->career);
    attr.set_sex(guest->sex);
    attr.set_wing_id(guest->wings);
    attr.set_vip(guest->vip);
    return look;
}

/*
 * Plays the server's side of the escort for a practice role. SetOut checks and charges the request
 * and fills the role's PracticeCarriage. Tick then takes its state from None through
 * EscortCarriage to EscortCarriageEnd, and Reward pays and clears it. Tell reports the kind, state
 * and place to the client whenever Tick or Reward changes the state. The statics at the end hook
 * these functions into the practice server.
 */
#include "config/guild_tables.h"
#include "config/map_config.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "features/escort/carriage_manager.h"
#include "items/items_practice.h"
#include "proto/escort.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The role's carriage on its road through the town. It waits where the role can't see it.
namespace {
struct PracticeCarriage {
    int32_t kind = 0;  // 0: no escort
    CarriageState state = CarriageState::None;
    float waits = 0;  // in line, in seconds
    // The visit seen by the last Tick that got that far; a different one means the carriage may
    // have to be put on the map again.
    int64_t id = 0, visit = 0;
    std::size_t next = 0;  // point of the road
    // Copied from the unit while it walks, so that a new unit can start where the old one was.
    Vector3 place;
};
// Kept apart from the carriage, because this count lasts for the day while a carriage goes on over
// midnight.
struct PracticeEscorts {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    int32_t done = 0;
};

const std::vector<CarriagePathInfo>& Road() {
    const int32_t map = ConstDefineDefManager::instance().GetConstInt(ConstDefine::CarriageStartEndPos);
    return Need(Need(XmlConfigMapData::instance().GetMapXml(map)).Get<CarriagePathXmlConfig>()).m_data;
}
const Convoy_rewardDef* RowOf(int32_t kind) { return Convoy_rewardDefManager::instance().GetDataByID(kind); }

// Reads link.role unchecked, so a handler that may run without a role has to test it first.
void Tell(PracticeLink& link) {
    const auto& escort = link.role->Of<PracticeCarriage>();
    gs2c_yabiaoinfo_ret message;
    message.set_finishnum(link.role->Of<PracticeEscorts>().done);
    message.set_state(escort.kind);
    message.set_carid(escort.id);
    message.set_carstate(static_cast<int32_t>(escort.state));
    message.set_posx(ToInt(escort.place.x));
    // The message's y is the scene's z.
    message.set_posy(ToInt(escort.place.z));
    link.Send(message);
}

// The tests run from the cheapest to the one that takes payment. Pay comes last, so a role that is
// under way or has no times left loses nothing. An unknown type has no row, thus no price, and is
// answered with kNoProp.
void SetOut(PracticeLink& link, const c2gs_req_yabiao& request) {
    enum : int32_t { kDone, kNoTimes, kNoProp, kNoGuild = 4, kUnderWay };
    // A role has 3 escorts a day and a rich one 3 + 2 = 5, counted by rewards claimed and not by
    // departures.
    constexpr int32_t kBase = 3, kVip = 2, kWaiting = 1;
    constexpr float kEach = 2;
    if (!link.role) return;
    auto& escort = link.role->Of<PracticeCarriage>();
    const Convoy_rewardDef* row = RowOf(request.type());
    const auto price = Cells::Places(row ? row->m_needItem : "", ',');
    gs2c_req_yabiao_ret reply;
    reply.set_waitnum(kWaiting);
    reply.set_result(kDone);
    if (escort.kind != 0)
        reply.set_result(kUnderWay);
    else if (link.role->Of<PracticeEscorts>().done >= kBase + (link.role->isRich ? kVip : 0))
        reply.set_result(kNoTimes);
    else if (price.size() < 2 || !Pay(link, static_cast<Currency_Type>(price[0]), price[1]))
        reply.set_result(kNoProp);
    link.Send(reply);
    if (reply.result() != kDone) return;
    // Waits 2 * (1 + 1) = 4 seconds. The fields not named go back to their defaults, so the state
    // is None and the road begins at point 0.
    escort = {.kind = request.type(),
              .waits = kEach * (kWaiting + 1),
              .id = link.server.NewId(),
              .place = Road().front().position};
}

void Reward(PracticeLink& link, const c2gs_req_yabiao_prize&) {
    enum : int32_t { kDone, kNoEscort, kNotThere };
    if (!link.role) return;
    auto& escort = link.role->Of<PracticeCarriage>();
    gs2c_req_yabiao_prize_ret reply;
    reply.set_result(escort.kind == 0                                   ? kNoEscort
                     : escort.state == CarriageState::EscortCarriageEnd ? kDone
                                                                        : kNotThere);
    if (reply.result() == kDone) {
        // The row is found by the kind, so the reward has to be given before the carriage is
        // cleared.
        GiveRewards(link, RowOf(escort.kind)->m_reward, CarriageManager::GetDoubleRatio());
        escort = {};
        ++link.role->Of<PracticeEscorts>().done;
        // The cleared state goes out ahead of the reply to the claim.
        Tell(link);
    }
    link.Send(reply);
}

void Tick(PracticeLink& link, float seconds) {
    auto& escort = link.role->Of<PracticeCarriage>();
    // The time runs down only for an escort that has not started, since the earlier conditions cut
    // the subtraction off.
    if (escort.kind != 0 && escort.state == CarriageState::None && (escort.waits -= seconds) <= 0) {
        escort.state = CarriageState::EscortCarriage;
        Tell(link);
    }
    if (escort.state != CarriageState::EscortCarriage) return;
    // While the role is on another map the carriage stands still and keeps its place and next
    // point.
    if (PracticeTravel::Map(link) != ConstDefineDefManager::instance().GetConstInt(ConstDefine::CarriageStartEndPos))
        return;
    auto& units = PracticeTravel::Units(link);
    // The exchange stores the new visit as it compares the old one, so a missing unit is put back
    // once per visit. If it vanishes later in the same visit, Tick stops at the search below.
    if (std::exchange(escort.visit, PracticeTravel::Visit(link)) != PracticeTravel::Visit(link) &&
        std::ranges::find(units, escort.id, &PracticeUnit::id) == units.end()) {
        const auto& def = Need(MonsterPropertyDefManager::instance().GetDataByID(RowOf(escort.kind)->m_monsterId));
        PracticeUnit carriage{.id = escort.id, .kind = PracticeUnit::Kind::Monster, .row = def.m_id};
        carriage.place = escort.place;
        // Point next is within the road here, because reaching the road's size ends the escort.
        carriage.home = carriage.target = Road()[escort.next].position;
        carriage.speed = static_cast<float>(def.m_speed);
        carriage.rests = 1e6f;
        carriage.hp = def.m_hp;
        units.push_back(carriage);
    }
    const auto carriage = std::ranges::find(units, escort.id, &PracticeUnit::id);
    if (carriage == units.end()) return;
    escort.place = carriage->place;
    if (carriage->place != carriage->target) return;
    // On a road of three points next goes 0, 1, 2, and the arrival that makes it 3 ends the
    // escort. The first point is also the starting place, so it counts as reached at once.
    if (++escort.next < Road().size()) {
        carriage->home = Road()[escort.next].position;
        return PracticeTravel::Walk(link, *carriage, carriage->home);
    }
    gs2c_actor_disapearlist gone;
    gone.add_id_list(escort.id);
    // The iterator is dead after this, so the rest works with escort alone.
    units.erase(carriage);
    link.Send(gone);
    escort.state = CarriageState::EscortCarriageEnd;
    Tell(link);
}

const PracticeTick kTick{&Tick};
const PracticeWelcome kWelcome{33, &Tell, true};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_yabiaoinfo,
     [](PracticeLink& link, const c2gs_yabiaoinfo&) {
         if (link.role) Tell(link);
     }},
    {GameCode::cmd_c2gs_req_yabiao, SetOut},
    {GameCode::cmd_c2gs_req_yabiao_prize, Reward},
};
}  // namespace

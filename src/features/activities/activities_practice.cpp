/*
 * Plays the server's side of the activities for a practice role. On entry it sends the tables, the
 * opening time, what runs and which prizes are claimed; at midnight it closes and reopens what is
 * due; in between it answers claims, entries into activity maps and questions about rankings. What
 * a role has claimed lives on the role itself and is handed out by reference, so other practice
 * code reads and changes the same numbers. The constants in the unnamed namespace hook these
 * functions up as the program starts.
 */
#include "features/activities/activities_practice.h"

#include "config/activity_tables.h"
#include "config/map_tables.h"
#include "features/activities/activity_types.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "platform/device/files.h"
#include "player/player_practice.h"
#include "proto/activity.pb.h"
#include "proto/activity_map.pb.h"
#include "proto/character.pb.h"
#include "proto/chat.pb.h"
#include "proto/scene.pb.h"
#include "proto/welfare.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The server opened some days ago. What its table lists runs now, and for some days more; the day's events have hours.
namespace {
constexpr int32_t kDay = 86400;

// Kept on the role. Ordinary prizes are marked in a mask, exchanged ones are counted, because they
// can be had more than once.
struct Claimed {
    std::map<int32_t, int32_t> masks;                      // by activity
    std::map<std::pair<int32_t, int32_t>, int32_t> times;  // by activity and prize
};

// Time in the game, summed up by kOnline and told under index 51. The midnight handler clears the
// claimed mask but not these seconds; their span is given by kLasts.
struct PracticeOnline {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    float seconds = 0;
};

// The server's own rows, which the client only gets from it.
template <class Def>
class ServerRows : public TableManager<ServerRows<Def>, Def> {
public:
    // Each instance reads its file anew, so a function builds one and passes it on where it can. A
    // file that can't be read leaves the table without rows, and nothing is reported.
    ServerRows() {
        const auto bytes = Files::Read(Files::ProgramFolder() + "/tables/" + Def::kType.name + ".bytes");
        if (bytes) this->Load(*bytes);
    }
};

void TellTables(PracticeLink& link, const ServerRows<ActivityDef>& activities) {
    gs2c_activity_data data;
    for (const ActivityDef& def : activities.data()) {
        // Comes before HoursOfEvent, which can only find hours that have been laid.
        LayEvent(link, def);
        const PracticeHours* hours = HoursOfEvent(link, def.m_iD);
        activity_data& told = *data.add_data();
        told.set_id(def.m_iD);
        told.set_name(def.m_name);
        told.set_type(def.m_type);
        told.set_detail_type(def.m_detailType);
        told.set_order(def.m_order);
        told.set_always_show(def.m_alwaysShow);
        told.set_content(def.m_content);
        told.set_level(def.m_level);
        told.set_time(def.m_time);
        // An event with laid hours is told with those instead of the table's, and below with all
        // seven weekdays, so that it can run today whatever day it is.
        told.set_times(hours ? hours->text : def.m_times);
        told.set_reward(def.m_reward);
        told.set_details(def.m_details);
        told.set_mapid(def.m_mapId);
        told.set_args(def.m_args);
        told.set_days(hours ? "1;2;3;4;5;6;7" : def.m_days);
    }
    link.Send(data);

    gs2c_activity_prize prizes;
    const ServerRows<ActivityPrizeDef> rows;
    for (const ActivityPrizeDef& def : rows.data()) {
        constexpr int32_t kBoth = 2;
        activity_prize& told = *prizes.add_prize();
        told.set_id(def.m_id);
        told.set_condition(def.m_condition);
        told.set_condition_des(def.m_conditionDes);
        const auto tell = [](const std::string& cell, google::protobuf::RepeatedPtrField<activity_item>& items) {
            for (const auto& item : TableHelper::GetListIntArray(cell)) {
                // A cell holds lists of id, count, binding and sex, the last two optional. {1001,
                // 5} goes out with binding 0 and sex 2; a list without a count is left out.
                if (item.size() < 2) continue;
                activity_item& each = *items.Add();
                each.set_item_id(item[0]);
                each.set_item_num(item[1]);
                each.set_item_bind(item.size() > 2 ? item[2] : 0);
                each.set_item_sex(item.size() > 3 ? item[3] : kBoth);
            }
        };
        tell(def.m_srcItems, *told.mutable_srcitems());
        tell(def.m_awardItems, *told.mutable_awarditems());
        told.set_total_limit(def.m_totalLimit);
        told.set_total_limit_des(def.m_totalLimitDes);
        told.set_param1(def.m_param1);
        told.set_param2(def.m_param2);
    }
    link.Send(prizes);
}

template <class Value>
void Tell(PracticeLink& link, int32_t owner, std::initializer_list<std::pair<int32_t, Value>> values) {
    // The owner says whose numbers these are: 1 for the role, 2 for the server. The same index may
    // mean different things under each.
    gs2c_variant_data_set message;
    message.set_variant_type(owner);
    for (const auto& [index, value] : values) {
        variant_data& each = *message.add_variant_list();
        each.set_index(index);
        each.set_value(static_cast<int32_t>(value));
    }
    link.Send(message);
}

PracticeHours TimeOf(PracticeLink& link, const ActivityDef& def) {
    // Now() is in milliseconds, while all hours here are Unix seconds.
    const int64_t now = PracticeServer::Now() / 1000;
    // Laid hours go first. Only activities without them get a span by their kind.
    if (const PracticeHours* hours = HoursOfEvent(link, def.m_iD)) return *hours;
    switch (static_cast<Activity_Type>(def.m_detailType)) {
        // Start and end are both 0, so the end lies in the past and TellOpen leaves it out.
        case Activity_Type::TotalExpend: return {};  // not yet
        case Activity_Type::TotalExpendRanking:
            return {now - 2 * kDay, now + kDay / 2};  // its last day, for the prizes
        case Activity_Type::NewServiceLogin:
        case Activity_Type::LoginGift:
        case Activity_Type::HighAward: return {now - 60, OpenedAt(*link.role) + 10 * kDay};  // the role's first seven
        case Activity_Type::LuckyTurntableRanking:
            return {now - 60, OpenedAt(*link.role) + 7 * kDay};  // they are paid once the wheel rests
        // The server opened three days before the role came, so on the role's first day 5 - 3 = 2
        // days are left here, 7 - 3 = 4 for the wheel's ranking and 10 - 3 = 7 for the login
        // gifts.
        default: return {now - 60, OpenedAt(*link.role) + 5 * kDay};
    }
}
void TellOpen(PracticeLink& link, const ServerRows<ActivityDef>& activities, bool onlyEvents = false) {
    constexpr int32_t kOpens = 1;
    gs2c_active_info running;
    running.set_type(kOpens);
    for (const ActivityDef& def : activities.data()) {
        const PracticeHours time = TimeOf(link, def);
        // Only the end is checked: an event that begins in a minute is told already, with its
        // start, and the client has to wait for it. With onlyEvents, activities without laid hours
        // are passed over.
        if (time.end <= PracticeServer::Now() / 1000 || (onlyEvents && !HoursOfEvent(link, def.m_iD))) continue;
        active_info& activity = *running.add_ids();
        activity.set_id(def.m_iD);
        activity.set_start_time(static_cast<int32_t>(time.start));
        activity.set_end_time(static_cast<int32_t>(time.end));
    }
    link.Send(running);
}

// The rich one has claimed some of what he has reached.
void TellPrizes(PracticeLink& link) {
    using enum Activity_Type;
    PracticeRole& role = *link.role;
    const auto claimed = [&](Activity_Type kind, int32_t ofRich) {
        // A reference into the role: the rich one's bits are stored as well as told, so Claim
        // refuses those prizes later. Adding them again at the next entry changes nothing.
        int32_t& mask = ClaimedPrizes(role, static_cast<int32_t>(kind));
        return mask |= role.isRich ? ofRich : 0;
    };
    const auto count = [&](int32_t ofRich, int32_t ofNew) { return role.isRich ? ofRich : ofNew; };
    // Bit i stands for prize i, so 0b110 means that prizes 1 and 2 are claimed. Index 63 differs:
    // it holds what is reached and still unclaimed, so the rich one's 0b100 drops to 0 once prize
    // 2 is taken.
    TellOfRole(link, {{24, claimed(UpgradeLevel, 0b110)},
                      {25, claimed(Fighting, 0b10)},
                      {26, claimed(Wing, 0)},
                      {51, count(1000, 0) + static_cast<int32_t>(role.Of<PracticeOnline>().seconds)},
                      {52, claimed(Online, 0b10)},
                      {62, claimed(LoginGift, 0b110)},
                      {63, count(0b100, 0) & ~claimed(SinglePaycheck, 0)},
                      {71, count(680, 0)},
                      {66, claimed(TotalPaycheck, 0b10)}});
}

// One more day in the game, and its time begins anew. What has had its last day closes.
const PracticeNewDay kDays{[](PracticeLink& link, bool hasPassed) {
    constexpr int32_t kCloses = 2;
    // The first day counts as 1, for the rich one as 4; after one midnight they are 2 and 5.
    TellOfRole(link, {{61, DaysSince(*link.role) + (link.role->isRich ? 4 : 1)}});
    // Also called on entry, when only the day's number is wanted: Welcome tells the rest.
    if (!hasPassed) return;
    // Online prizes are earned anew each day, so their claims go before the client is told to
    // reset its own.
    ClaimedPrizes(*link.role, static_cast<int32_t>(Activity_Type::Online)) = 0;
    link.Send(gs2c_reset_online_award());
    gs2c_active_info over;
    over.set_type(kCloses);
    const ServerRows<ActivityDef> activities;
    for (const ActivityDef& def : activities.data()) {
        // Events with laid hours are spared, since they are repeated just below. No record is kept
        // of what has closed, so an activity that is over is named again at each midnight.
        if (!HoursOfEvent(link, def.m_iD) && TimeOf(link, def).end <= PracticeServer::Now() / 1000)
            over.add_ids()->set_id(def.m_iD);
    }
    if (over.ids_size() > 0) link.Send(over);
    // Must come before TellOpen, which then reads today's hours and not yesterday's.
    RepeatEvents(link);
    TellOpen(link, activities, true);
}};

void Welcome(PracticeLink& link) {
    constexpr int32_t kOfServer = 2, kOpenTime = 10;
    const ServerRows<ActivityDef> activities;
    // Has to be first: it lays the events whose hours TellOpen looks up.
    TellTables(link, activities);
    // The type is spelled out because the compiler can't deduce it from nested braces.
    Tell<int64_t>(link, kOfServer, {{kOpenTime, OpenedAt(*link.role)}});
    TellOpen(link, activities);
    TellPrizes(link);
}
const PracticeWelcome kWelcome{3, Welcome};
const PracticeTick kOnline{
    [](PracticeLink& link, float seconds) { link.role->Of<PracticeOnline>().seconds += seconds; }};

std::map<int32_t, bool (*)(PracticeLink&, int32_t)>& Prices() {
    // Made at first use, since PracticePrice objects in other files may register before this
    // file's own globals are ready. It isn't deleted, so it also outlasts them at exit.
    static auto* prices = new std::map<int32_t, bool (*)(PracticeLink&, int32_t)>;
    return *prices;
}

// Paid for with things, and so many times.
bool Exchange(PracticeLink& link, const ActivityPrizeDef& prize, int32_t& times) {
    const auto sources = TableHelper::GetListIntArray(prize.m_srcItems);
    // Everything is counted before anything is taken, so a refused exchange costs nothing.
    const bool hasAll =
        std::ranges::all_of(sources, [&](const auto& each) { return CountItems(*link.role, each[0]) >= each[1]; });
    // With a limit of 3 it goes through at 0, 1 and 2 times and is refused at 3. The count is a
    // reference into the role, so the increment below is kept.
    if (!hasAll || times >= prize.m_totalLimit) return false;
    for (const auto& each : sources) TakeItems(link, each[0], each[1]);
    GiveRewards(link, prize.m_awardItems);
    ++times;
    return true;
}

void Claim(PracticeLink& link, const c2gs_get_active_award& request) {
    // The client's result codes: 0, 1 and 2. Code 1 also answers an exchange or a price that could
    // not be paid.
    enum : int32_t { kTaken, kNoSuchPrize, kTakenBefore };
    if (!link.role) return;
    gs2c_get_active_award reply;
    reply.set_id(request.id());
    reply.set_order(request.order());
    const ServerRows<ActivityDef> activities;
    const ServerRows<ActivityPrizeDef> prizes;
    const ActivityDef* activity = activities.GetDataByID(request.id());
    const std::vector<std::string> ids = Split(activity ? activity->m_reward : "", ';');
    // Orders count from 1. For 0 the cast turns -1 into a huge number, which the size check below
    // rejects.
    const auto place = static_cast<std::size_t>(request.order() - 1);
    // With "4;7;9" and order 2 the place is 1 and the prize is row 7. An id that isn't a number is
    // looked up as 0.
    const ActivityPrizeDef* prize = place < ids.size() ? prizes.GetDataByID(ReadInt(ids[place]).value_or(0)) : nullptr;
    // A prize with source items is exchanged: it goes by its count and limit, and returns before
    // the mask is touched.
    if (prize && !prize->m_srcItems.empty()) {
        reply.set_ret_code(
            Exchange(link, *prize, TimesTaken(*link.role, request.id(), request.order())) ? kTaken : kNoSuchPrize);
        return link.Send(reply);
    }
    int32_t& claimed = ClaimedPrizes(*link.role, request.id());
    // The remainder is taken before the shift: order 3 gives 0b1000, the same bit that TellPrizes
    // sends.
    const int32_t bit = 1 << request.order() % 32;
    reply.set_ret_code(!prize ? kNoSuchPrize : (claimed & bit) != 0 ? kTakenBefore : kTaken);
    const auto price = Prices().find(request.id());
    // The price comes last in the condition because asking it makes the role pay. A claim that is
    // refused already must not reach it.
    if (reply.ret_code() == kTaken && price != Prices().end() && !price->second(link, request.order()))
        reply.set_ret_code(kNoSuchPrize);
    if (reply.ret_code() == kTaken) {
        GiveRewards(link, prize->m_awardItems);
        claimed |= bit;
    }
    link.Send(reply);
    constexpr int32_t kGifts = static_cast<int32_t>(Activity_Type::HighAward);
    // This index counts bits from 0, so the mask moves down by one: prizes 1 and 2 claimed, 0b110,
    // are told as 0b11. It is sent after a refusal too.
    if (request.id() == kGifts) TellOfRole(link, {{46, claimed >> 1}});
}

// Where an activity has a map of its own, the player is led there while it runs.
void Enter(PracticeLink& link, const c2gs_pre_enter_map_activity& request) {
    const ActivityDef* def = ActivityDefManager::instance().GetDataByID(request.activity_id());
    const MapDef* map = def ? MapDefManager::instance().GetDataByID(def->m_mapId) : nullptr;
    if (!link.role || !map) return;
    const int64_t now = PracticeServer::Now() / 1000;
    const PracticeHours* hours = HoursOfEvent(link, def->m_iD);
    // The end is exclusive: in the second in which the event ends nobody gets in. Without laid
    // hours it counts as open.
    const bool isOpen = !hours || (now >= hours->start && now < hours->end);
    if (!isOpen || link.role->level < def->m_level) {
        constexpr int32_t kNotOpen = 70352, kLevelTooLow = 70062;
        gs2c_chat_system notice;
        notice.set_display_type(1);
        // A closed event is named before a low level, even if both hold.
        notice.add_args()->set_language_id(isOpen ? kLevelTooLow : kNotOpen);
        return link.Send(notice);
    }
    // The table's Y is the depth on the ground, so it becomes the third coordinate, and the height
    // is 0.
    const Vector3 place(static_cast<float>(map->m_bornX), 0, static_cast<float>(map->m_bornY));
    if (hours) PracticeDeed::Tell(PracticeDeed::Event, link, def->m_iD, 1);
    // Only gets the journey ready. The role moves when the client follows up with its enter
    // message, which calls Go.
    PracticeTravel::Prepare(link, map->m_id, place);
    gs2c_pre_enter_map_activity reply;
    reply.set_map_data_id(map->m_id);
    PracticeTravel::SetPlace(reply, place);
    link.Send(reply);
}

// The strongest of those whom everybody meets.
void TellHolders(PracticeLink& link, const c2gs_rank_reward_info& request) {
    const ServerRows<ActivityDef> activities;
    const ActivityDef* activity = activities.GetDataByID(request.id());
    if (!activity) return;
    // A copy, because sorting must not change the order of the shared list.
    std::vector<PracticePlayer> players(PracticePlayers().begin(), PracticePlayers().end());
    // Strongest first; equals keep the order they had.
    std::ranges::stable_sort(players, std::greater(), &PracticePlayer::fight);
    gs2c_rank_reward_info reply;
    reply.set_id(request.id());
    // Neither more places than prizes nor more than players: three prizes and two players give two
    // places.
    const std::size_t places = std::min(Split(activity->m_reward, ';').size(), players.size());
    for (std::size_t i = 0; i < places; ++i) {
        reward_info& place = *reply.add_reward_list();
        place.set_index(static_cast<int32_t>(i) + 1);
        place.set_state(0);
        place.set_name(players[i].name);
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_rank_reward_info, TellHolders},
    {GameCode::cmd_c2gs_get_active_award, Claim},
    {GameCode::cmd_c2gs_pre_enter_map_activity, Enter},
    {GameCode::cmd_c2gs_enter_map_activity,
     [](PracticeLink& link, const c2gs_enter_map_activity&) {
         if (link.role) PracticeTravel::Go(link);
     }},
};
}  // namespace

std::optional<ActivityPrizeDef> PracticePrize(int32_t prizeId) {
    const ServerRows<ActivityPrizeDef> rows;
    const ActivityPrizeDef* prize = rows.GetDataByID(prizeId);
    // Returned as a copy, because the table is local and its rows go with it.
    return prize ? std::optional(*prize) : std::nullopt;
}

// The first question about an activity creates its mask as 0, that is, nothing claimed. Callers
// write through the reference.
int32_t& ClaimedPrizes(PracticeRole& role, int32_t activityId) { return role.Of<Claimed>().masks[activityId]; }

int32_t& TimesTaken(PracticeRole& role, int32_t activityId, int32_t prizeIndex) {
    return role.Of<Claimed>().times[{activityId, prizeIndex}];
}

void TellOfRole(PracticeLink& link, std::initializer_list<std::pair<int32_t, int32_t>> values) {
    constexpr int32_t kOfRole = 1;
    Tell(link, kOfRole, values);
}
PracticePrice::PracticePrice(int32_t activityId, bool (*pay)(PracticeLink& link, int32_t prizeIndex)) {
    // A second price for the same activity replaces the first.
    Prices()[activityId] = pay;
}

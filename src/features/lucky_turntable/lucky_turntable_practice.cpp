/*
 * Plays the server's side of the turntable for practice, with prizes picked by fixed arithmetic
 * instead of chance. Open describes the wheel and its winners, Turn takes tickets and notes the
 * wins, End moves them to the store and brings the next wheel, and Fetch empties the store into
 * the bag. All of it works on the role's PracticeWheel, where unpaid wins wait until End, the next
 * Turn or the welcome pays them.
 */
#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "items/items_practice.h"
#include "proto/bag.pb.h"
#include "proto/turntable.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The wheel has other prizes after each turn. What was won is paid once the client has shown it; a role that left
// before that gets it when it comes back.
namespace {
constexpr int32_t kTicket = 40000301, kStore = 4, kShop = 114, kPrice = 50;

struct Win {
    int32_t item, count;
};
constexpr Win kPrizes[] = {{70000022, 1},  {50000000, 20}, {45000001, 2}, {41000010, 3}, {43000006, 1},
                           {50010001, 20}, {30010002, 1},  {44000001, 5}, {47100008, 1}, {40000001, 10},
                           {43000007, 12}, {45000002, 2},  {50020001, 5}, {40000005, 2}, {30040002, 1}};
constexpr std::size_t kSectors = 10;

struct PracticeWheel {
    std::vector<Win> won;           // not paid yet
    std::map<int32_t, Win> stored;  // by slot
    int32_t turns = 0, wheel = 0;
    bool isNew = true;
};
std::vector<Win> ListOf(const PracticeWheel& wheel) {
    std::vector<Win> list;
    // A wheel shows ten successive entries of the fifteen and starts four further on than the one
    // before. Wheel 0 has entries 0 to 9, wheel 1 has 4 to 13, and wheel 3 starts at 12 and wraps
    // round to 6.
    for (std::size_t i = 0; i < kSectors; ++i)
        list.push_back(kPrizes[(static_cast<std::size_t>(wheel.wheel) * 4 + i) % std::size(kPrizes)]);
    return list;
}

PracticeWheel& WheelOf(PracticeRole& role) {
    constexpr int32_t kStored = 45, kTurns = 86;
    auto& wheel = role.Of<PracticeWheel>();
    // The mark is cleared on the first call, so a rich role is given its 86 turns and 45 filled
    // slots once, and later calls return what has been played since. Other roles start empty.
    if (!std::exchange(wheel.isNew, false) || !role.isRich) return wheel;
    wheel.turns = kTurns;
    for (int32_t slot = 0; slot < kStored; ++slot)
        wheel.stored[slot] = kPrizes[static_cast<std::size_t>(slot) % std::size(kPrizes)];
    return wheel;
}

void Tell(google::protobuf::RepeatedPtrField<lucky_turntable_item>& list, const Win& win) {
    lucky_turntable_item& each = *list.Add();
    each.set_item_data_id(win.item);
    each.set_cnt(win.count);
}

// 0 stands for no place. Otherwise two turns gain one place: 1 turn gives 60, 86 turns give 60 -
// 43 = 17, and from 118 turns on it stays at 1.
int32_t PlaceOf(const PracticeWheel& wheel) { return wheel.turns == 0 ? 0 : std::max(1, 60 - wheel.turns / 2); }

void TellWin(PracticeLink& link, int32_t kind, const std::string& name, const std::vector<Win>& won) {
    gs2c_lucky_turntable_record message;
    message.set_type(kind);
    message.set_player_name(name);
    for (const Win& win : won) Tell(*message.mutable_turntable_records(), win);
    link.Send(message);
}

void Open(PracticeLink& link, const c2gs_lucky_turntable_init&) {
    if (!link.role) return;
    const PracticeWheel& wheel = WheelOf(*link.role);
    gs2c_lucky_turntable_init reply;
    for (const Win& win : ListOf(wheel)) Tell(*reply.mutable_items(), win);
    reply.set_use_reel_num(wheel.turns);
    reply.set_count(wheel.turns);
    reply.set_count_state(ClaimedPrizes(*link.role, static_cast<int32_t>(Activity_Type::LuckyTurntableCount)));
    reply.set_ranking(PlaceOf(wheel));
    reply.set_ranking_state(ClaimedPrizes(*link.role, static_cast<int32_t>(Activity_Type::LuckyTurntableRanking)));
    reply.set_shop_id(kShop);
    reply.set_sell_price(kPrice);
    // The reply has to go before the records, because the client forgets its lines on receiving
    // it.
    link.Send(reply);
    constexpr int32_t kLines = 5;  // of each
    std::size_t next = 0;
    for (const PracticePlayer& player : PracticePlayers()) {
        std::vector<Win> won;
        // The counter runs on from player to player in steps of seven: the first gets entries 0,
        // 7, 14, 6 and 13, the second 5, 12, 4, 11 and 3. As 7 and 15 share no factor, all fifteen
        // come up before one repeats.
        for (int32_t i = 0; i < kLines; ++i) won.push_back(kPrizes[next++ * 7 % std::size(kPrizes)]);
        TellWin(link, 2, std::string(player.name), won);
    }
    if (link.role->isRich) TellWin(link, 1, link.role->name, {kPrizes[0], kPrizes[4], kPrizes[9]});
}

void Store(PracticeLink& link, const Win& win) {
    PracticeWheel& wheel = WheelOf(*link.role);
    // A prize that is already stored joins the lowest slot holding the same item. The message
    // carries the new total, not the amount added: 20 more on 40 sends 60.
    const auto same =
        std::ranges::find_if(wheel.stored, [&](const auto& each) { return each.second.item == win.item; });
    if (same != wheel.stored.end()) {
        same->second.count += win.count;
        gs2c_item_change message;
        message.set_temp(kStore);
        message.set_index(same->first);
        change_value& change = *message.add_changes();
        change.set_type(1);
        change.set_value(same->second.count);
        return link.Send(message);
    }
    // The lowest free slot is used, so gaps left by Fetch are filled first: with 0, 1 and 3 taken
    // it is 2.
    int32_t slot = 0;
    while (wheel.stored.contains(slot)) ++slot;
    wheel.stored[slot] = win;
    gs2c_bag_add_item message;
    message.set_type(kStore);
    item_info info = NewPracticeItem(link, win.item, win.count);
    info.set_index(slot);
    *message.mutable_add_item() = info;
    link.Send(message);
}
void PayWon(PracticeLink& link) {
    // The list is emptied before the first win is stored, so each is paid once, and a call with
    // nothing won sends nothing.
    for (const Win& win : std::exchange(WheelOf(*link.role).won, {})) Store(link, win);
}

void Turn(PracticeLink& link, const c2gs_lucky_turntable_start& request) {
    if (!link.role) return;
    // Wins of an earlier turn that was never reported as shown are paid first. Left in the list,
    // they would mix with the new ones, and the reply would name an old prize.
    PayWon(link);
    PracticeWheel& wheel = WheelOf(*link.role);
    const int32_t times = request.type();
    gs2c_lucky_turntable_start reply;
    // 0 means success. The number of turns is checked first, so PayItems is not even called for
    // anything but 1, 10 or 100.
    reply.set_ret((times != 1 && times != 10 && times != 100) || !PayItems(link, kTicket, times));
    const std::vector<Win> list = ListOf(wheel);
    for (int32_t i = 0; reply.ret() == 0 && i < times; ++i)
        wheel.won.push_back(list[static_cast<std::size_t>(wheel.turns++) * 3 % kSectors]);
    // Only the first win is named, as the client turns to a single sector. After a refusal the
    // list is empty and zeros are sent.
    reply.set_item_id(wheel.won.empty() ? 0 : wheel.won[0].item);
    reply.set_item_num(wheel.won.empty() ? 0 : wheel.won[0].count);
    link.Send(reply);
}

void End(PracticeLink& link, const c2gs_lucky_turntable_end&) {
    if (!link.role) return;
    PracticeWheel& wheel = WheelOf(*link.role);
    // A copy, because PayWon empties the wheel's own list and the records below still need the
    // wins. With nothing won there is no reply and no new wheel, so a repeated end request changes
    // nothing.
    const std::vector<Win> won = wheel.won;
    if (won.empty()) return;
    PayWon(link);
    ++wheel.wheel;
    gs2c_lucky_turntable_end reply;
    reply.set_ret(0);
    for (const Win& win : ListOf(wheel)) Tell(*reply.mutable_items(), win);
    link.Send(reply);
    TellWin(link, 1, link.role->name, won);
    TellWin(link, 2, link.role->name, won);
    const auto players = PracticePlayers();
    TellWin(link, 2, std::string(players[static_cast<std::size_t>(wheel.turns) % players.size()].name),
            {kPrizes[wheel.turns % 15]});
    gs2c_lucky_turntable_rank place;
    place.set_rank(PlaceOf(wheel));
    link.Send(place);
}

void Fetch(PracticeLink& link, const c2gs_luturntablehouse_to_bag& request) {
    if (!link.role) return;
    PracticeWheel& wheel = WheelOf(*link.role);
    gs2c_bag_delete_items gone;
    gone.set_type(kStore);
    // The loop goes over a copy, since it erases from the map itself. Type 0 takes just the slot
    // asked for, other types go through all of them until the bag has no free cell; what is left
    // stays stored.
    for (const auto& [slot, win] : std::map(wheel.stored)) {
        if (request.type() == 0 && slot != request.index()) continue;
        if (FreeCells(*link.role) < 1) break;
        GiveItem(link, win.item, win.count, 0);
        wheel.stored.erase(slot);
        gone.add_indexs(slot);
    }
    link.Send(gone);
}

void TellStore(PracticeLink& link) {
    gs2c_lucky_turntable_depot_init message;
    for (const auto& [slot, win] : WheelOf(*link.role).stored) {
        depot_item& each = *message.add_items();
        each.set_item_id(win.item);
        each.set_item_num(win.count);
        each.set_item_binding(0);
        each.set_item_index(slot);
    }
    link.Send(message);
    // Paid after the store has been sent, so these wins reach the client as additions or changes.
    // Paid earlier, they would already be part of the list above.
    PayWon(link);
}

const PracticeGoods kTickets{{kTicket, 250, false}};
const PracticeWelcome kWelcome{40, TellStore};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_lucky_turntable_init, Open},
    {GameCode::cmd_c2gs_lucky_turntable_start, Turn},
    {GameCode::cmd_c2gs_lucky_turntable_end, End},
    {GameCode::cmd_c2gs_luturntablehouse_to_bag, Fetch},
};
}  // namespace

/*
 * Plays the server's side of the hunt for practice. Each role has a PracticeHunt, with the finds
 * that wait and the number of draws so far, and kAnswers leads the client's requests to the
 * functions that read or change it. Draw takes the payment and adds finds, while Fetch moves them
 * into the bag. After a change the whole store is told again, because the client names a find by
 * its place in that list.
 */
#include "config/settings.h"
#include "config/shop_tables.h"
#include "features/treasure_hunt/lottery_manager.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/lottery.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The treasure hunt: keys are paid first, ingots for those that lack. What was found waits in a store.
namespace {
// What one missing key costs when ingots stand in for it.
constexpr int32_t kKey = 40000311, kOfKey = 2;  // ingots
constexpr int32_t kRichVip = 6, kBigEvery = 50, kPoints = 5;

// The id stays 0 until TellStore first sends the find, and is kept from then on.
struct Find {
    int32_t item, count;
    int64_t id = 0;  // once the client has seen it
};
constexpr Find kFinds[] = {{43000006, 1},  {45000001, 2}, {47100007, 1}, {41000011, 2}, {30010002, 1},  {40000001, 5},
                           {50020001, 10}, {40000301, 1}, {10052440, 1}, {10092560, 1}, {43000007, 20}, {10072550, 1}};
constexpr Find kBig = {70000022, 3};

struct PracticeHunt {
    std::vector<Find> stored;
    int32_t draws = 0;
    bool isNew = true;
};
// Fills the hunt the first time a rich role asks for it; a role that is not rich starts empty. The
// 45 finds go through the 12 kinds in turn, so number 13 is the first kind again.
PracticeHunt& HuntOf(PracticeRole& role) {
    constexpr int32_t kStored = 45;
    auto& hunt = role.Of<PracticeHunt>();
    if (!std::exchange(hunt.isNew, false) || !role.isRich) return hunt;
    for (std::size_t i = 0; i < kStored; ++i) hunt.stored.push_back(kFinds[i % std::size(kFinds)]);
    hunt.draws = 12;
    return hunt;
}

void TellStore(PracticeLink& link) {
    gs2c_get_lottery_bag message;
    for (Find& find : HuntOf(*link.role).stored) {
        item_info info = NewPracticeItem(link, find.item, find.count);
        // A new item is built for every telling, so the first id is kept and put back; otherwise
        // the client would take the same find for another one.
        if (find.id == 0) find.id = info.id();
        info.set_id(find.id);
        // Read before the item is added, so it equals the find's place in the stored list, which
        // Fetch relies on.
        info.set_index(message.temp_items_size());
        *message.add_temp_items() = info;
    }
    link.Send(message);
}
void TellInfo(PracticeLink& link) {
    gs2c_get_lottery_info message;
    // Runs from 50 down to 1 and is never 0: after 12 draws 38 remain, and after 50 it is 50
    // again.
    message.set_big_award_rest_times(kBigEvery - HuntOf(*link.role).draws % kBigEvery);
    link.Send(message);
}

// The discount counts in ten-thousandths, and 10000, the full price, stands in where the VIP table
// has no row. The division comes last and cuts the rest: 10 draws at 1 key and 8500 make 8 keys.
int32_t PriceOf(const PracticeRole& role, Lottery_Type type, int32_t draws) {
    const auto rows = VipDefManager::instance().data();
    const auto vip = std::ranges::find(rows, role.isRich ? kRichVip : 0, &VipDef::m_viplevel);
    const int32_t discount = vip == rows.end()               ? 10000
                             : type == Lottery_Type::Once    ? vip->m_ten_link_pumping_one
                             : type == Lottery_Type::TenTime ? vip->m_ten_link_pumping_ten
                                                             : vip->m_ten_link_pumping_fifty;
    return draws * ConstDefineDefManager::instance().GetConstInt(ConstDefine::IngotOneLottery) * discount / 10000;
}

void Draw(PracticeLink& link, const c2gs_lucky_lottery& request) {
    enum : int32_t { kDone, kFails, kNoGold = 6, kFull };
    if (!link.role) return;
    const auto type = static_cast<Lottery_Type>(request.type());
    // FiftyTime makes 20 draws and is priced for 20. An unknown type makes none and is refused
    // below.
    const int32_t draws = type == Lottery_Type::Once        ? 1
                          : type == Lottery_Type::TenTime   ? 10
                          : type == Lottery_Type::FiftyTime ? 20
                                                            : 0;
    PracticeHunt& hunt = HuntOf(*link.role);
    // Keys go first: at a price of 10 with 7 in the bag, 3 are missing and cost 6 ingots.
    const int32_t price = PriceOf(*link.role, type, draws), keys = std::min(price, CountItems(*link.role, kKey));
    gs2c_lucky_lottery reply;
    // Pay comes last because it takes the ingots, so a refusal for lack of room costs nothing.
    // With 190 stored, 10 more just fit; with 191 they do not.
    if (draws == 0)
        reply.set_ret_code(kFails);
    else if (static_cast<int32_t>(hunt.stored.size()) + draws > LotteryManager::kRoom)
        reply.set_ret_code(kFull);
    else if (!Pay(link, PriceType::Gold, int64_t{price - keys} * kOfKey))
        reply.set_ret_code(kNoGold);
    else
        reply.set_ret_code(kDone);
    if (reply.ret_code() == kDone) {
        TakeItems(link, kKey, keys);
        for (int32_t i = 0; i < draws; ++i) {
            // The count rises before it is used, so draw 50 brings the big find. Steps of 5
            // through 12 kinds meet all of them before one repeats: draw 13 gives index 5, draw 14
            // index 10.
            const Find find = ++hunt.draws % kBigEvery == 0
                                  ? kBig
                                  : kFinds[static_cast<std::size_t>(hunt.draws) * 5 % std::size(kFinds)];
            hunt.stored.push_back(find);
            lucky_turntable_item& told = *reply.add_items();
            told.set_item_data_id(find.item);
            told.set_cnt(find.count);
        }
        GiveCoins(link, draws * kPoints, PriceType::Credit);
        PracticeDeed::Tell(PracticeDeed::Hunt, link, request.type(), draws);
    }
    link.Send(reply);
    if (reply.ret_code() == kDone) TellStore(link);
}

// One, or as many as the bag holds.
void Fetch(PracticeLink& link, int32_t index) {
    if (!link.role) return;
    std::vector<Find>& stored = HuntOf(*link.role).stored;
    std::vector<Find> left;
    for (std::size_t i = 0; i < stored.size(); ++i) {
        // A negative index asks for everything. One past the end matches nothing and leaves the
        // store as it is.
        const bool isAsked = index < 0 || static_cast<std::size_t>(index) == i;
        // The free cells are counted again for each find, as the one before may have filled the
        // last. What does not fit stays, in its old order.
        if (isAsked && FreeCells(*link.role) > 0)
            GiveItem(link, stored[i].item, stored[i].count, 0);
        else
            left.push_back(stored[i]);
    }
    stored = left;
    // Told even if nothing moved, since the client holds back further moves until a store message
    // comes.
    TellStore(link);
}

const PracticeGoods kKeys{{kKey, 260, false}};
// The request for a single find raises a negative index to 0, so that it cannot be taken for the
// -1 that fetches all.
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_get_lottery_info,
     [](PracticeLink& link, const c2gs_get_lottery_info&) {
         if (link.role) TellInfo(link);
     }},
    {GameCode::cmd_c2gs_get_lottery_bag,
     [](PracticeLink& link, const c2gs_get_lottery_bag&) {
         if (link.role) TellStore(link);
     }},
    {GameCode::cmd_c2gs_lucky_lottery, Draw},
    {GameCode::cmd_c2gs_get_lottery_item,
     [](PracticeLink& link, const c2gs_get_lottery_item& request) { Fetch(link, std::max(request.temp_index(), 0)); }},
    {GameCode::cmd_c2gs_get_lottery_items, [](PracticeLink& link, const c2gs_get_lottery_items&) { Fetch(link, -1); }},
    {GameCode::cmd_c2gs_lottery_temp_bag_sort,
     [](PracticeLink& link, const c2gs_lottery_temp_bag_sort&) {
         if (!link.role) return;
         // Higher item numbers come first, and equal ones keep their order. Stacks are not merged.
         std::ranges::stable_sort(HuntOf(*link.role).stored, std::greater(), &Find::item);
         TellStore(link);
     }},
};
}  // namespace

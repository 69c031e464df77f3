/*
 * Plays the server's side of the guild warehouse for practice. The stock lies in the PracticeGuild
 * and the points with the role, so each handler first needs a role on the link. A handler checks
 * the request, changes stock, bag and points, sends the news of that change and then answers.
 * Changing the level is the exception: its answer precedes the news.
 */
#include "config/item_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_practice.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/guild_activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// What the guild has stored. The news of it go out before the answer, which draws the page anew.
namespace {
// Kept for each role. isNew lasts until the role's first look into the warehouse, which fills in
// the first items.
struct PracticePoints {
    int32_t value = 500;
    bool isNew = true;
};

// Dereferences the table's row unchecked, so the item's id must exist in the item table.
const ItemDef& DefOf(const item_info& item) { return *ItemDefManager::instance().GetDataByID(item.item_id()); }

void TellPoints(PracticeLink& link) {
    gs2c_money_changed message;
    message.set_money_type(static_cast<int32_t>(Currency_Type::League_EquipDevote));
    message.set_money_value(link.role->Of<PracticePoints>().value);
    link.Send(message);
}

void Fill(PracticeLink& link, PracticeGuild& guild) {
    constexpr int32_t kFirst[] = {11012410, 12012410, 13012410, 10082450, 10092560, 10072550, 11012660, 10142570};
    for (const int32_t itemId : kFirst) {
        const item_info item = NewPracticeItem(link, itemId);
        guild.stored[item.id()] = item;
    }
}

void List(PracticeLink& link, const c2gs_get_league_items&) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    // The flag is read and cleared in one step, so the items are put in once and a warehouse
    // emptied later stays empty.
    if (std::exchange(link.role->Of<PracticePoints>().isNew, false)) Fill(link, guild);
    gs2c_get_league_items reply;
    for (const auto& [id, item] : guild.stored) *reply.add_items() = item;
    TellPoints(link);
    link.Send(reply);
}

void Store(PracticeLink& link, const c2gs_store_league_item& request) {
    if (!link.role) return;
    gs2c_store_league_item reply;
    // A successful TakeFromBag hands over the item, which from here on belongs to the guild.
    // Otherwise nothing has changed and the answer is 1; the untouched code 0 means success.
    if (const auto item = TakeFromBag(link, request.index())) {
        GuildOf(*link.role).stored[item->id()] = *item;
        link.role->Of<PracticePoints>().value += DefOf(*item).m_leaguepoint_in;
        gs2c_league_item_add news;
        news.set_role_name(link.role->name);
        *news.mutable_item() = *item;
        link.Send(news);
        TellPoints(link);
    } else {
        reply.set_ret_code(1);
    }
    link.Send(reply);
}

// Erasing makes iterators to this entry invalid, so callers must have read what they need from it.
// An empty name is left out of the news, and the client then removes the item silently.
void Delete(PracticeLink& link, int64_t id, const std::string& by) {
    GuildOf(*link.role).stored.erase(id);
    gs2c_league_item_delete news;
    if (!by.empty()) news.set_role_name(by);
    news.add_id(id);
    link.Send(news);
}

void TakeOut(PracticeLink& link, const c2gs_out_league_item& request) {
    enum : int32_t { kDone, kGone, kBagFull, kTooPoor, kMayNot };
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    int32_t& points = link.role->Of<PracticePoints>().value;
    const auto found = guild.stored.find(request.id());
    gs2c_out_league_item reply;
    // The order matters. The item is only looked at once it is known to exist, and PutIntoBag
    // comes last because it acts: when it succeeds, the item is already in the bag. With 500
    // points, a price of 600 gives 3, while a price of exactly 500 passes and leaves 0.
    reply.set_ret_code(found == guild.stored.end()                       ? kGone
                       : RebirthOf(*link.role).level < guild.rebirth     ? kMayNot
                       : points < DefOf(found->second).m_leaguepoint_out ? kTooPoor
                       : !PutIntoBag(link, found->second)                ? kBagFull
                                                                         : kDone);
    if (reply.ret_code() == kDone) {
        // The price is read before Delete, which erases the entry that found points to.
        points -= DefOf(found->second).m_leaguepoint_out;
        Delete(link, request.id(), link.role->name);
        TellPoints(link);
    }
    link.Send(reply);
}

void Destroy(PracticeLink& link, const c2gs_remove_league_item& request) {
    // A role beyond role2 gets no answer at all, and nothing is deleted.
    if (!link.role || GuildOf(*link.role).role > League_Role::role2) return;
    for (const int64_t id : request.id()) Delete(link, id, "");
    link.Send(gs2c_remove_league_item());
}

void SetLevel(PracticeLink& link, const c2gs_change_exchange_equip_level& request) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    gs2c_change_exchange_equip_level reply;
    // The comparison becomes 1 for the leader and 0 for others, matching the client, which takes 1
    // as done.
    reply.set_ret_code(guild.role == League_Role::leader);
    link.Send(reply);
    if (guild.role != League_Role::leader) return;
    guild.rebirth = request.set_limit().equip_zhuansheng_lv();
    // The news carries the limit back just as it was asked for, and the client stores and shows it
    // through ShowLevel.
    gs2c_update_exchange_equip_info news;
    *news.mutable_update_exchange_limit() = request.set_limit();
    link.Send(news);
}

const PracticeAnswers kWareHouse{
    {GameCode::cmd_c2gs_get_league_items, List},
    {GameCode::cmd_c2gs_store_league_item, Store},
    {GameCode::cmd_c2gs_out_league_item, TakeOut},
    {GameCode::cmd_c2gs_remove_league_item, Destroy},
    {GameCode::cmd_c2gs_change_exchange_equip_level, SetLevel},
};
}  // namespace

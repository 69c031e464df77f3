/*
 * Shows what a dungeon gives and asks for, and sells further entries to it. Show fills the lines
 * from a CopyMap, each with what is needed, what the player has and whether that is enough.
 * OfferEntry settles whether a ticket or money would pay and asks the player; on a yes it checks
 * that the terms still hold and calls BuyEntry, which sends the request.
 */
#include "features/dungeons/dungeon_tip.h"

#include "config/boss_tables.h"
#include "config/item_tables.h"
#include "features/bosses/boss_drops.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(DungeonTip, (m_items, m_needsLevel, m_needsFight, m_needsItem, m_needsDay, m_chance), ())

void DungeonTip::Show(const CopyMap& dungeon) {
    constexpr int32_t kRebirths = 4200007;
    const Copy_infoDef& def = *dungeon.m_info;
    Prop::ShowAll(m_items, BossDrops(def.m_items));
    const int32_t fight = Helpers::playerInfo().m_fightingCapacity;
    const int32_t rebirths = Helpers::playerData().m_zsLevel;
    // A row that asks for rebirths shows these in place of the level, in the same line.
    if (def.m_enterZhuansheng > 0) {
        const std::string unit = Helpers::Language(kRebirths);
        m_needsLevel->Set(ToText(def.m_enterZhuansheng) + unit, ToText(rebirths) + unit,
                          rebirths >= def.m_enterZhuansheng);
    } else {
        m_needsLevel->Set(Format("等级 {0}", def.m_enterLevel), ToText(Helpers::level()),
                          Helpers::level() >= def.m_enterLevel);
    }
    m_needsFight->Set("推荐战力 " + TableHelper::GetNumberString(def.m_entering_fight),
                      TableHelper::GetNumberString(fight), fight >= def.m_entering_fight);
    // The line is filled in any case and hidden when the row recommends nothing.
    m_needsFight->Object().SetActive(def.m_entering_fight > 0);
    m_needsItem->Object().SetActive(!dungeon.m_cost.empty());
    if (!dungeon.m_cost.empty()) {
        // Only the first item of the cost is shown. An item that the table doesn't know appears as
        // its id.
        const auto& [id, count] = dungeon.m_cost.front();
        const ItemDef* item = ItemDefManager::instance().GetDataByID(id);
        const int32_t owned = UIHelper::GetItemNumber(id);
        m_needsItem->Set(item ? item->m_name : ToText(id), Format("{0}/{1}", owned, count), owned >= count);
    }
    // One line serves two purposes: while a fallen boss is away it counts down to his return,
    // otherwise it tells whether today is an open day.
    const int64_t comesBack = dungeon.SecondsUntilBack();
    if (comesBack > 0)
        m_needsDay->Set("首领归来", Helpers::ShowNormalTimeDes(static_cast<int32_t>(comesBack), true), false);
    else
        m_needsDay->Set("今日开放", dungeon.IsOpenToday() ? "" : "否", dungeon.IsOpenToday());
    // Hidden when no boss is away and the dungeon is open on every day.
    m_needsDay->Object().SetActive(comesBack > 0 || !dungeon.m_dayList.empty());
    // The whole is the free entries and the bought ones together: with 2 free, 1 bought and 1 left
    // it reads 1/3.
    m_chance->Set("今日次数", Format("{0}/{1}", dungeon.m_remainCount, def.m_free_cd + dungeon.m_buyCount),
                  dungeon.m_remainCount > 0);
}

namespace {
bool HasTicket() {
    constexpr int32_t kTicket = 20000203;
    return UIHelper::GetItemNumber(kTicket) > 0;
}
}  // namespace

bool DungeonTip::BuyEntry(const CopyMap& dungeon) {
    const auto price = dungeon.NextPrice();
    // A ticket is enough by itself, even where no price is left. Without one there must be a next
    // price and the means to pay it. The request names only the dungeon, not how it is paid.
    const bool canPay = HasTicket() || (price && StepCost::Of(price->item, price->number).Check());
    if (canPay) DungeonRequests::BuyEntry(dungeon.m_mapID);
    return canPay;
}

void DungeonTip::OfferEntry(const CopyMap& dungeon) {
    constexpr int32_t kUseTicket = 40045, kNoEntries = 70355, kPay = 300010007, kLevelTooLow = 70062;
    if (Helpers::level() < dungeon.m_info->m_enterLevel) return Helpers::Say(kLevelTooLow);  // he couldn't use it
    // The id is kept for the answer instead of the dungeon, because Init may replace every CopyMap
    // while the question is open.
    const int32_t id = dungeon.m_mapID;
    const auto price = dungeon.NextPrice();
    const bool hasTicket = HasTicket();
    const std::string name = Helpers::Language(dungeon.m_info->m_name) + "\n";
    // The server takes what there is by then: another price is another question.
    const auto buy = [id, price, hasTicket] {
        const std::shared_ptr<CopyMap> now = CopyMapManager::instance().Get(id);
        if (!now) return;
        // Asked at 50 while another entry was bought meanwhile, the next may cost 80. The player
        // then gets a new question with the present terms instead of paying a price he never saw.
        // The same goes for a ticket that was gained or used up.
        if (HasTicket() != hasTicket || now->NextPrice() != price) return OfferEntry(*now);
        BuyEntry(*now);
    };
    // The ticket comes before any look at prices or the VIP allowance, so it also works where
    // entries aren't sold for money.
    if (hasTicket) return UIHelper::Ask(name + Helpers::Language(kUseTicket), buy);
    if (dungeon.m_info->m_buy_price.empty()) return Helpers::Say(kNoEntries);
    // Entries are sold here, but this VIP level allows no more or the price list has ended.
    if (dungeon.BuysLeft() < 1 || !price) return UIHelper::ShowGoVip();
    const ItemDef* money = ItemDefManager::instance().GetDataByID(price->item);
    const std::string question = Helpers::Language(kPay, price->number, money ? money->m_name : "",
                                                   Helpers::playerData().m_vipLevel, dungeon.BuysLeft());
    // The text marks a line break as a slash and an n, which is turned into a real one here.
    UIHelper::Ask(name + Replace(question, "/n", "\n"), buy);
}

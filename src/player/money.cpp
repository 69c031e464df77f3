/*
 * Answers what a kind of money is called, how it looks, how much of it the player holds and
 * whether that covers a price. Each MoneyKind enters itself into one list when constructed, those
 * below as well as any defined beside their features, and the functions of Money search that list.
 * Amounts are read from the player's data at each call, never stored here.
 */
#include "player/money.h"

#include "config/item_tables.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"

namespace {
std::vector<const MoneyKind*>& Kinds() {
    // Made at first use and never freed, so static kinds in other files can enter themselves
    // whatever the order of initialization.
    static auto* kinds = new std::vector<const MoneyKind*>;
    return *kinds;
}
const PlayerData& Player() { return Helpers::playerData(); }

using C = Currency_Type;
// Gold_Type counts bound coins in, BindGold_Type only those: with 100 plain and 50 bound coins
// they hold 150 and 50. Widening before the sum keeps it from overflowing.
const MoneyKind s_kinds[] = {
    {C::Gold_Type, {}, "Gold", [] { return int64_t{Player().m_coin} + Player().m_bindCoin; }, &UIHelper::ShowNoCoin},
    {C::Shoe_Type, {CONST::GoldID}, "Yuanbao", [] { return int64_t{Player().m_gold}; }, [] { UIHelper::ShowNoGold(); }},
    {C::BindGold_Type,
     {CONST::CoinID, CONST::BindCoinID},
     "Gold",
     [] { return int64_t{Player().m_bindCoin}; },
     &UIHelper::ShowNoCoin},
    {C::BindShoe_Type,
     {CONST::BindGoldID},
     "Bangyuan",
     [] { return int64_t{Player().m_bindGold}; },
     &UIHelper::ShowNoBindGold},
    {C::League_Devote,
     {80000016},
     "laurels#DCC08A",
     [] { return int64_t{PlayerData::m_league_devote()}; },
     &UIHelper::ShowNoLeagueDevote},
    {C::Credit,
     {},
     "fra_jifenbi",
     [] { return Player().m_credit; },
     [] { UIHelper::ShowHintOnlyOK("积分不足，不能购买。"); }},
    {C::League_EquipDevote, {}, "laurels#DCC08A", [] { return int64_t{Player().m_WareHouseDevote}; }},
    {C::BloodJade, {80000017}, "", [] { return Player().m_bloodJade; }},
    {C::Aegis, {80000018}, "", [] { return Player().m_aegis; }},
    {C::Office, {80000019}, "", [] { return Player().m_office; }},
    {C::DragonSpirit, {80000020}, "", [] { return Player().m_dragonSpirit; }},
    {C::Honour, {80000012}, "", [] { return int64_t{Player().m_honor}; }},
    {C::NormalEssence, {80000021}, "", [] { return Player().m_normalEssence; }},
    {C::SuperiorEssence, {80000022}, "", [] { return Player().m_superiorEssence; }},
};
const ItemDef* ItemOf(const MoneyKind* kind) {
    return kind && !kind->items.empty() ? ItemDefManager::instance().GetDataByID(kind->items.front()) : nullptr;
}
}  // namespace

MoneyKind::MoneyKind(Currency_Type code, std::vector<int32_t> items, std::string icon, int64_t (*held)(),
                     void (*tellLack)())
    : code(code), items(std::move(items)), icon(std::move(icon)), held(held), tellLack(tellLack) {
    // The list keeps the address, so a kind must live as long as the program; make it static.
    Kinds().push_back(this);
}

// If two kinds share a code, the one entered first wins.
const MoneyKind* Money::Of(Code kind) {
    const auto found = std::ranges::find(Kinds(), static_cast<Currency_Type>(kind.value), &MoneyKind::code);
    return found == Kinds().end() ? nullptr : *found;
}
const MoneyKind* Money::OfItem(int32_t itemId) {
    const auto standsFor = [itemId](const MoneyKind* kind) { return std::ranges::count(kind->items, itemId) > 0; };
    const auto found = std::ranges::find_if(Kinds(), standsFor);
    return found == Kinds().end() ? nullptr : *found;
}

// An unknown kind reads as 0 here; CanPay asks Of itself to tell it from an empty purse.
int64_t Money::Held(Code kind) {
    const MoneyKind* found = Of(kind);
    return found ? found->held() : 0;
}
// In the order of entry, which across files isn't fixed. Don't read a certain kind by its index.
std::vector<int64_t> Money::Purse() {
    std::vector<int64_t> all;
    for (const MoneyKind* kind : Kinds()) all.push_back(kind->held());
    return all;
}
std::string Money::Icon(Code kind) {
    const MoneyKind* found = Of(kind);
    const ItemDef* item = ItemOf(found);
    // The kind's own sprite comes first, then the picture of its first item; without either the
    // name is empty.
    return !found ? "" : found->icon.empty() && item ? item->m_bagicon : found->icon;
}
std::string Money::Name(Code kind) {
    const ItemDef* item = ItemOf(Of(kind));
    return item ? item->m_name : Helpers::GetNameWithCurrencyType(kind);
}

// Exactly enough is payable.
std::string Money::Price(Code kind, int64_t price) { return Price(price, Held(kind) >= price); }
std::string Money::Price(int64_t price, bool isPayable) {
    const std::string number = TableHelper::GetNumberString(price);
    return isPayable ? number : "[#worse]" + number + "[-]";
}

bool Money::CanPay(Code kind, int64_t price) {
    const MoneyKind* found = Of(kind);
    if (!found || found->held() >= price) return true;  // of an unknown kind only the server knows
    if (found->tellLack)
        found->tellLack();
    else
        UIHelper::ShowHintOnlyOK(Name(kind) + "不足");
    return false;
}

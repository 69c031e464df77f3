/*
 * Watches health and mana in each fixed step and uses or orders the potions chosen in the
 * settings. Drink keeps two countdowns, one for the ordinary potions and one for the sun potion,
 * and hands each need to DrinkOne. That one uses a potion from the bag or, if there is none and
 * buying is allowed, turns to Buy. Only a potion really drunk starts the long wait; after an order
 * or a failure he tries again a second later.
 */
#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "combat/setting_data.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/skill_tables.h"
#include "features/shop/shop_requests.h"
#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "items/item.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "platform/objects/clock.h"
#include "player/player_data.h"
#include "units/main_character.h"
#include "units/unit_records.h"

// Drinks what the player has chosen as soon as he falls below his lines, and buys more of it where he allows that.
namespace {
enum class Result : int8_t { None, Drunk, Bought };

bool IsBelow(int32_t now, int32_t most, int32_t percent) {
    // Exactly on the line isn't below it: at 50 percent of 1000 he drinks with 499, not with 500.
    return static_cast<float>(now) < static_cast<float>(percent) * 0.01f * static_cast<float>(most);
}

int64_t Money(int32_t kind) {
    const PlayerData& player = Helpers::playerData();
    switch (kind) {
        case 1: return player.m_coin;
        case 2: return player.m_gold;
        case 3: return player.m_bindCoin;
        default: return player.m_bindGold;
    }
}

// As many as he can pay, and no more than a set number.
int32_t Affordable(int64_t money, int32_t price, int32_t most) {
    // The price is checked first because it divides. With 250 to spend at 60 each and a limit of
    // 10 it gives 4, with a limit of 3 it gives 3. The smaller number is taken in 64 bits, so a
    // great fortune can't overflow the result.
    return price < 1 ? 0 : static_cast<int32_t>(std::min<int64_t>(money / price, most));
}

PendingRequests<int32_t> s_ordered;  // potions

bool Buy(int32_t itemId) {
    enum : int32_t { kShop = 1, kPerson = 2, kSunPotion = 50020003 };
    // Drink comes back every second while he is below his line. Without this it would order the
    // same potion again before the first order is answered.
    if (s_ordered.IsWaiting(itemId)) return false;
    const SupplementDef* source = SupplementDefManager::instance().GetDataByID(itemId);
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const ItemManager& bag = *Helpers::playerData().m_items;
    if (!source || !settings || bag.CurGridNum - bag.ItemCount() < 1) return false;
    if (source->m_type == kShop) {
        const ShopDef* offer = ShopDefManager::instance().GetDataByID(source->m_shopID);
        if (!offer) return false;
        // Kinds 1 and 3 are the two sorts of coins in Money; they have a limit of their own, apart
        // from that for gold.
        const bool isForCoins = offer->m_price_type == 1 || offer->m_price_type == 3;
        const int32_t number =
            Affordable(Money(offer->m_price_type), offer->m_price,
                       isForCoins ? settings->m_self_buy_medicine : settings->m_self_buy_special_medicine);
        if (number < 1 || !ShopRequests::Buy(source->m_shopID, number)) return false;
        // Noted only once the request went out, so a refused one can be tried again at the next
        // turn.
        s_ordered.Ask(itemId);
        if (itemId == kSunPotion) Raise(ReportEventEnum::BindGoldPurchurse, "自动喝药购买大太阳药水", number, 50);
        return true;
    }
    const ItemDef* item = ItemDefManager::instance().GetDataByID(itemId);
    if (source->m_type != kPerson || !item) return false;
    // This seller is paid from both sorts of coins together, so their sum decides how many he can
    // afford.
    const int32_t number = Affordable(Money(1) + Money(3), item->m_buyprice, settings->m_self_buy_medicine);
    if (number < 1 || !ShopRequests::NpcBuy(source->m_shopID, itemId, number)) return false;
    s_ordered.Ask(itemId);
    return true;
}

Result DrinkOne(int32_t itemId, bool mayBuy) {
    const auto potion = Helpers::playerData().m_items->GetPackageItemByConID(itemId);
    if (!potion) return mayBuy && Buy(itemId) ? Result::Bought : Result::None;
    const ItemDef* def = ItemDefManager::instance().GetDataByID(itemId);
    // While the potion's effect still runs, a second one would be wasted. None leaves the short
    // wait in place, so he looks again in a second.
    if (def && MainCharacterBuffs::instance().HaveBuff(def->m_param1)) return Result::None;
    Helpers::SendUseItemMsg(*potion, 1);
    return Result::Drunk;
}
}  // namespace

void AutoRealize::Drink() {
    const GamePlayerInfo& self = Helpers::playerInfo();
    const SettingData& wishes = GameGlobalData::instance().settingData();
    const AccountData& account = LocallySaveFile::instance().data();
    // Both countdowns run on even when he is dead or the bag is being sorted, so no old wait is
    // left over afterwards.
    m_untilDrink -= Clock::Delta();
    m_untilSunDrink -= Clock::Delta();
    if (MainCharacter::IsDead() || ItemRequests::IsSorting()) return;
    if (m_untilDrink <= 0) {
        // The short wait is set first, and `drink` overwrites it on success. Health and mana share
        // this countdown, and both potions may go down in the same step.
        m_untilDrink = 1;
        const auto drink = [&](int32_t item) {
            if (DrinkOne(item, account.m_AutoBuyMedicine) == Result::Drunk) m_untilDrink = Helpers::AutoDrinkCD;
        };
        if (IsBelow(self.m_HP, self.m_maxHP, wishes.HpLine)) drink(wishes.DrinkHpId);
        if (IsBelow(self.m_MP, self.m_maxMP, wishes.MpLine)) drink(wishes.DrinkMpId);
    }
    if (m_untilSunDrink > 0) return;
    m_untilSunDrink = 1;
    // SpLine too is measured against health: it is a second line, with its own potion and its own
    // countdown.
    if (!IsBelow(self.m_HP, self.m_maxHP, wishes.SpLine)) return;
    if (DrinkOne(wishes.DrinkSpId, account.m_SPAutoBuyMedicine) != Result::Drunk) return;
    m_untilSunDrink = Helpers::AutoDrinkCD;
    Helpers::SunDragUseTime = Clock::Time();
}

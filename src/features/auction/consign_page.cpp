/*
 * Holds the form that offers one stack from the bag for sale. An event brings the stack to
 * ItemChange, which fills the form from its AuctionDef and goes on to ChangeCostType for the
 * icons, the lowest price and the proposal; UpdateTotal then works out the sums. Putting up passes
 * HoldPrice first, then shows the player the service fee, and sends the offer only when he agrees.
 * Recaver empties the form, also from Frame when the chosen stack has shrunk or left the bag.
 */
#include "features/auction/consign_page.h"

#include "config/settings.h"
#include "config/shop_tables.h"
#include "features/bag/bag_grid.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"

SCRIPT(ConsignmentPanel,
       (m_bag, m_nothing, m_form, m_item, m_name, m_limitPrize, m_lowPrice, m_storage, m_total, m_expend, m_number,
        m_consigunit, m_spriteType, m_leastSpriteType, m_totalType, m_selectGold, m_12Time, m_24Time, m_48Time,
        m_system),
       (UpdateTotal, ConsigunitChangeValue, LeavePrice, ChangeTime, ChangeCostType, AuctionUpBtnCallBack))

namespace {
constexpr auto kGold = static_cast<int32_t>(PriceType::Gold), kCoins = static_cast<int32_t>(PriceType::BindCoin);

int32_t AnnouncementPrice() {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    return settings ? settings->m_auctionPutawayHorn : 0;
}
}  // namespace

void ConsignmentPanel::Created() {
    constexpr int32_t kAnnounce = 300021;
    Listen(UIEventEnum::Auction_ConsignmentItemChange, this, &ConsignmentPanel::ItemChange);
    Listen(UIEventEnum::Auction_ConsignmentRecaver, this, &ConsignmentPanel::Recaver);
    Listen(UIEventEnum::Auction_LowPrice, this, &ConsignmentPanel::SetLowPrice);
    Listen(UIEventEnum::Auction_Shousuo, this, &ConsignmentPanel::AskLowPrice);
    m_expend->SetText(Helpers::Language(kAnnounce, AnnouncementPrice()));
}
void ConsignmentPanel::Enabled() {
    // Set on every opening, also when the page only comes back, because Disabled has put the other
    // menu in place.
    Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_Auction;
    if (IsComingBack()) return;  // what he was about to put up stands there
    m_bag->OnShow(PackageLeftMenu::Menu_Auction);
    Recaver();
}
void ConsignmentPanel::Disabled() { Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_Character; }

// ---- The thing

// What was put up isn't offered again, though the house's answer was lost.
void ConsignmentPanel::Frame() {
    if (!m_seen.IsOld() || !m_chosen) return;
    const auto piece = Helpers::playerData().m_items->GetPackageItemByID(m_chosen->ID());
    // With 5 owned, a drop to 3 means that some have left the bag, so the form is emptied. A gain
    // only updates m_owned, so that a later drop from the new number is noticed too.
    if (!piece || piece->number() < m_owned) return Recaver();
    m_chosen = piece;
    m_owned = piece->number();
}

void ConsignmentPanel::Recaver() {
    m_chosen = nullptr;
    m_def = nullptr;
    m_nothing->SetActive(true);
    m_form->SetActive(false);
}

void ConsignmentPanel::ItemChange(std::shared_ptr<Item> item) {
    constexpr int32_t kMost = 99;
    if (!IsActive() || item == m_chosen) return;
    if (!item) return Recaver();
    m_chosen = std::move(item);
    m_owned = m_chosen->number();
    m_def = AuctionDefManager::instance().GetDataByID(m_chosen->ItemID());
    m_nothing->SetActive(false);
    m_form->SetActive(true);
    m_item->Set(std::make_shared<PropData>(m_chosen));
    m_name->SetText(m_chosen->ColoredName());
    m_limitPrize->SetText(m_def ? Format("{0}-{1}", m_def->m_price_bottom, m_def->m_price_top) : "");
    m_number->SetBounds(1, std::min(m_chosen->number(), kMost));
    m_number->SetQuietly(1);
    m_selectGold->SetQuietly(true);
    m_12Time->SetQuietly(true);
    m_system->SetQuietly(false);
    // Must be cleared before ChangeCostType, or the price typed for the last thing would be kept
    // for this one.
    m_isOwnPrice = false;
    ChangeCostType();
}

int32_t ConsignmentPanel::CostType() const { return m_selectGold->Value() ? kGold : kCoins; }
// The result is 1, 2 or 3, with twelve hours as the fallback, so UpdateTotal can use it less one
// as an index.
int32_t ConsignmentPanel::Time() const { return m_48Time->Value() ? 3 : m_24Time->Value() ? 2 : 1; }

// ---- Its price

void ConsignmentPanel::ChangeCostType() {
    if (!m_chosen) return;
    for (const auto& icon : {m_spriteType, m_leastSpriteType, m_totalType}) icon->SetSprite(Money::Icon(CostType()));
    // Emptied before asking, so a lost answer leaves a blank and not the lowest price in the other
    // money.
    m_lowPrice->SetText("");
    AskLowPrice();
    if (!m_isOwnPrice) ProposePrice();
    UpdateTotal();
}
// The suggestions differ by money, so one never stands for the other.
void ConsignmentPanel::ProposePrice() {
    // Without rules or advice the field is left blank, and HoldPrice then refuses to put the thing
    // up until a price is typed.
    const int32_t price = !m_def ? 0 : CostType() == kGold ? m_def->m_advice_price : m_def->m_advice_coin_price;
    m_consigunit->SetQuietly(price > 0 ? ToText(price) : "");
}

void ConsignmentPanel::AskLowPrice() {
    if (IsActive() && m_chosen) UAuctionData::AskLowestPrice(m_chosen->ItemID(), CostType());
}
void ConsignmentPanel::SetLowPrice(int32_t price) {
    m_leastSpriteType->Object().SetActive(price > 0);
    m_lowPrice->SetText(price > 0 ? ToText(price) : "无此物品在售");
}

void ConsignmentPanel::ConsigunitChangeValue() {
    // The code's own prices are set quietly, so that they don't mark the price as the player's.
    m_isOwnPrice = true;
    UpdateTotal();
}
void ConsignmentPanel::LeavePrice() { HoldPrice(); }

// False when it had to be changed, or is none.
bool ConsignmentPanel::HoldPrice() {
    constexpr int32_t kLowest = 300001017, kHighest = 300001018, kAtLeastOne = 800004;
    const std::optional<int32_t> price = ReadInt(m_consigunit->Value());
    if (!price) return false;
    // Puts in an allowed price and still returns false, so the player sees it and has to press
    // again. With a lowest price of 2, a typed 1 becomes 2 and nothing is put up yet. The field is
    // changed quietly, so the total is renewed by hand.
    const auto hold = [this](int32_t value, int32_t reason) {
        m_consigunit->SetQuietly(ToText(value));
        Helpers::Say(reason);
        UpdateTotal();
        return false;
    };
    if (*price < 1) return hold(m_def ? std::max(m_def->m_price_bottom, 1) : 1, kAtLeastOne);
    if (m_def && *price < m_def->m_price_bottom) return hold(m_def->m_price_bottom, kLowest);
    if (m_def && *price > m_def->m_price_top) return hold(m_def->m_price_top, kHighest);
    return true;
}

void ConsignmentPanel::ChangeTime() { UpdateTotal(); }

void ConsignmentPanel::UpdateTotal() {
    constexpr int32_t kHalves[] = {2, 3, 4};  // of the fee for twelve hours
    // Counted in halves to stay in whole numbers: one piece at 1 coin for 24 hours is 3 halves,
    // shown as "1.5". For 48 hours the fee is double.
    const int64_t halves = m_def ? int64_t{m_number->Value()} * m_def->m_keep_coin * kHalves[Time() - 1] : 0;
    m_storage->SetText(ToText(halves / 2) + (halves % 2 != 0 ? ".5" : ""));
    m_storage->Object().Parent()->SetActive(m_def != nullptr);
    m_total->SetText(ToText(int64_t{m_number->Value()} * ReadInt(m_consigunit->Value()).value_or(0)));
}

int64_t ConsignmentPanel::ServiceFee(int64_t total) {
    constexpr int32_t kAll = 100;
    const auto& constants = ConstDefineDefManager::instance();
    if (total <= constants.GetConstInt(ConstDefine::CommissionLimit)) return 1;
    // Adding 99 before the division rounds up: at 3 percent, 1001 gives (3003 + 99) / 100 = 31.
    return (total * constants.GetConstInt(ConstDefine::PercentCommission) + kAll - 1) / kAll;
}

// ---- Putting it up

void ConsignmentPanel::AuctionUpBtnCallBack() {
    constexpr int32_t kSound = 4007, kForGold = 300001006, kForCoins = 300001016;
    if (!m_chosen || !HoldPrice()) return;
    AudioPlayHelper::PlaySFX(kSound);
    // Copied before the question, so a form changed or emptied meanwhile can't alter what the
    // player agrees to. HoldPrice has already made sure that the price reads as a number within
    // the range.
    const UAuctionData::Offer offer{.itemId = m_chosen->ID(),
                                    .number = m_number->Value(),
                                    .price = ReadInt(m_consigunit->Value()).value_or(1),
                                    .costType = CostType(),
                                    .time = Time(),
                                    .isAnnounced = m_system->Value()};
    const int64_t fee = ServiceFee(int64_t{offer.number} * offer.price);
    UIHelper::Ask(Helpers::Language(offer.costType == kGold ? kForGold : kForCoins, fee),
                  {this, [offer] {
                       UAuctionData::PutUp(offer);
                       if (offer.isAnnounced && UIHelper::GetGold() >= AnnouncementPrice())
                           Raise(ReportEventEnum::GoldPurchurse, "寄售行系统喊话", 1, AnnouncementPrice());
                   }});
}

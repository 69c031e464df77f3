/*
 * Shows the hunt's pages and its award window from what LotteryManager holds. Pages ask the server
 * when they are enabled, show what is already known meanwhile, and draw themselves again when an
 * event tells of news. A draw button hands its price to LotteryPanel, which either sends the
 * request or offers the missing keys for sale and waits for them to arrive. The award window can
 * repeat the last draw without going back to that page.
 */
#include "features/treasure_hunt/lottery_window.h"

#include "config/item_tables.h"
#include "features/bag/store_page.h"
#include "features/item_card/goods_tips.h"
#include "features/mall/mall_manager.h"
#include "features/mall/offers.h"
#include "features/mall/quick_buy.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(DrawButton, (m_kind, m_icon, m_cost, m_discount), (OnClick))
SCRIPT(LotteryPanel, (m_leftTimes, m_keys, m_credit, m_draws, m_around, m_middle), (CZBtnClick))
SCRIPT(InventoryPanel, (m_store), (SortInventory, PickAll))
SCRIPT(CreditShopPanel, (m_goods, m_credit), (GetCredit))
SCRIPT(NewLottery, (m_lotteryTab, m_creditTab), ())
SCRIPT(UINewLottery, (), ())
SCRIPT(LotteryAward, (m_prizes, m_again, m_icon, m_cost, m_ingots, m_discount), (LotteryAgain))
SCRIPT(UILotteryAward, (), ())

namespace {
LotteryManager& Manager() { return LotteryManager::instance(); }

std::string KeyIcon() {
    const ItemDef* key = ItemDefManager::instance().GetDataByID(LotteryManager::KeyId());
    return key ? key->m_bagicon : "";
}
// The full price gets no text, so the label stays empty at 10; 8 is put into the text as it is.
std::string DiscountText(float tenths) {
    constexpr int32_t kDiscount = 303101003;
    return tenths == 10 ? "" : Helpers::Language(kDiscount, tenths);
}
}  // namespace

// ---- The draws

void DrawButton::Show() {
    // The price is kept in m_draw, and OnClick passes on that one, so the player asks for the
    // price he was shown.
    m_draw = LotteryManager::PriceOf(static_cast<Lottery_Type>(m_kind));
    m_icon->SetSprite(KeyIcon());
    m_cost->SetText(Format(LotteryManager::Keys() < m_draw.keys ? "[#worse]{0}[-]" : "{0}", m_draw.keys));
    m_discount->SetText(DiscountText(m_draw.discount));
}
void DrawButton::OnClick() { onDraw(m_draw); }

void LotteryPanel::Created() {
    Listen(UIEventEnum::SetupLottery, this, &LotteryPanel::ShowRest);
    for (const Ref<DrawButton>& button : m_draws) button->onDraw = Callback(this, &LotteryPanel::Draw);
}
void LotteryPanel::Enabled() {
    FreshPage::Enabled();
    // Shows the last known count at once; the answer to the request below comes later, through the
    // event that Created listens to.
    ShowRest(Manager().bigAwardRestTimes());
    LotteryManager::RequestInfo();
    const GamePlayerInfo& player = Helpers::playerInfo();
    const LotteryManager::Shown shown = LotteryManager::ShownTo(player.m_level, player.m_sex, player.m_career);
    // Cells beyond the list are emptied: with 8 cells and 5 items the last three get null. Items
    // beyond the cells are not shown.
    const auto fill = [](const std::vector<Ref<Prop>>& cells, const std::vector<int32_t>& items) {
        for (std::size_t i = 0; i < cells.size(); ++i) {
            cells[i]->Set(i < items.size() ? std::make_shared<PropData>(items[i]) : nullptr);
            cells[i]->HideNumber();
        }
    };
    fill(m_around, shown.around);
    fill(m_middle, shown.middle);
}
void LotteryPanel::CZBtnClick() { UIHelper::OpenRechargeWnd(); }
void LotteryPanel::ShowRest(int32_t times) { m_leftTimes->SetText(ToText(times)); }
void LotteryPanel::Refresh() {
    m_keys->SetText(ToText(LotteryManager::Keys()));
    m_credit->SetText(ToText(Helpers::playerData().m_credit));
    for (const Ref<DrawButton>& button : m_draws) button->Show();
}

// Any earlier wish is dropped first, so one click leads to one draw at most. With enough keys the
// request goes out at once and may not spend ingots. Otherwise the offer to buy opens, and Frame
// takes over from m_wanted.
void LotteryPanel::Draw(LotteryManager::Draw draw) {
    m_wanted.reset();
    if (LotteryManager::Keys() >= draw.keys) return void(Manager().Request(draw, false));
    UIHelper::QuickToBuy(LotteryManager::KeyId(), draw.keys, LotteryManager::Keys());
    m_wanted = draw;
    m_offered = Helpers::time();
}
void LotteryPanel::Frame() {
    constexpr double kArrive = 3;  // seconds that bought keys may take
    FreshPage::Frame();
    if (!m_wanted) return;
    // Draw clears m_wanted before it uses its argument, so it is handed a copy.
    if (LotteryManager::Keys() >= m_wanted->keys) return Draw(LotteryManager::Draw(*m_wanted));
    const UIQuickBuy* offer = UIManager::instance().GetUI<UIQuickBuy>();
    // Keeps the last frame's state beside the new one, which shows the moment when the offer
    // closes.
    const bool wasOffered = std::exchange(m_isOffered, offer && offer->IsShow());
    // The time starts anew while the offer is open, so kArrive counts from its closing: closed at
    // second 130, the wish lapses after 133 if the keys have not come.
    if (m_isOffered) m_offered = Helpers::time();
    const bool isDeclined = wasOffered && !m_isOffered && !offer->MeshController()->HasBoughtAll();
    if (isDeclined || Helpers::time() - m_offered > kArrive) m_wanted.reset();
}

// ---- The store

void InventoryPanel::Created() { Listen(UIEventEnum::RefreshLotteryWarehouse, this, &InventoryPanel::Show); }
// The old contents are shown until the answer raises the event. The page he was on is kept when he
// is coming back from elsewhere.
void InventoryPanel::Enabled() {
    LotteryManager::RequestStore();
    if (!IsComingBack()) m_store->ToFirstPage();
    Show();
}
void InventoryPanel::Show() {
    // The event can also come while this page is hidden; Enabled then shows the store later.
    if (IsActive()) m_store->Show(Manager().Store(), LotteryManager::kRoom, ShowGoodTipsType::SHOW_LOTTERYWHGET);
}
void InventoryPanel::PickAll() {
    if (!Manager().Store().empty() && !Helpers::BagIsFull(1, true)) LotteryManager::TakeAll();
}

// ---- The points' shop

void CreditShopPanel::Created() { Listen(UIEventEnum::Mall_Open, this, &CreditShopPanel::Later); }
void CreditShopPanel::Enabled() {
    MallManager::instance().CheckMallByType(MallType::Credit);
    FreshPage::Enabled();
}
void CreditShopPanel::Frame() {
    MallManager::instance().KeepFresh(MallType::Credit);
    FreshPage::Frame();
}
void CreditShopPanel::Refresh() {
    MallList offers = MallManager::instance().GetMallItem(MallType::Credit);
    // This list is a copy, so dropping the offers that are not for this player leaves the
    // manager's own list whole.
    std::erase_if(offers, [](const std::shared_ptr<MallData>& offer) { return !offer->IsForPlayer(); });
    m_goods->SetList(offers);
    m_credit->SetText(ToText(Helpers::playerData().m_credit));
}
void CreditShopPanel::GetCredit() { UIManager::instance().OpenUI<UINewLottery>()->SetCommand("lottery"); }

// ---- The windows

void NewLottery::SetCommand(const std::string& command) {
    if (command == "credit") m_creditTab->SetValue(true);
    if (command == "lottery") m_lotteryTab->SetValue(true);
}

void LotteryAward::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::SetupLotteryPrize, this, &LotteryAward::ShowPrizes);
}
void LotteryAward::Show() {
    UIPanelControl::Show();
    ShowPrizes();
}
void LotteryAward::ShowPrizes() {
    Prop::ShowAll(m_prizes, Manager().Prizes());
    // Priced anew from the type of the last draw, since his VIP level, and with it the discount,
    // may have changed. A draw that takes no keys cannot be repeated, and its button is hidden.
    const LotteryManager::Draw draw = LotteryManager::PriceOf(Manager().Last().type);
    m_again->SetActive(draw.keys > 0);
    m_icon->SetSprite(KeyIcon());
    m_cost->SetText(Format("{0}/{1}", TableHelper::GetNumberString(LotteryManager::Keys()), draw.keys));
    const int64_t ingots = LotteryManager::PriceOfMissing(draw);
    Meaning::Set(*m_again, ingots);
    m_ingots->SetText(ingots > 0 ? Format("缺的钥匙以 {0} 元宝抵", ingots) : "");
    m_discount->SetText(DiscountText(draw.discount));
}
void LotteryAward::LotteryAgain() {
    // Here ingots may stand in for missing keys, unlike in LotteryPanel. The window closes only if
    // the request went out; a refused one leaves the prizes in view. A successful answer opens it
    // again with the new prizes.
    if (Manager().Request(LotteryManager::PriceOf(Manager().Last().type), true)) Close();
}

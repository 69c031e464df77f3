/*
 * Draws the wheels and their point shop from what IntegralDataMgr holds, and sends turns and
 * purchases back through it. A press that passes its checks ends in SendScoreRotate; the outcome
 * arrives as the IntegralRotate event, and Truntable::BeginRotate hands its sector to the wheel of
 * that kind. While a wheel turns, Truntable::Refresh leaves the shown numbers alone, and the
 * wheel's onOver asks for the drawing once it is over. The shop goes its own way: it rebuilds its
 * offers on ShopingUpdate and counts down to its own end.
 */
#include "features/points_turntable/integral_window.h"

#include "features/mall/offers.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "ui/wheel.h"

SCRIPT(TruntableItem, (m_kind, m_wheel, m_value, m_score, m_turn), (Press))
SCRIPT(Truntable, (m_wheels, m_allScore, m_rule, m_hint, m_time), (ShowRules))
SCRIPT(Shoping, (m_goods, m_score, m_rule, m_time), ())
SCRIPT(CurrentIntegral, (m_wheelTab), ())
SCRIPT(UIIntegralturntable, (), ())

namespace {
constexpr int32_t kIsOver = 904057;

IntegralDataMgr& Manager() { return IntegralDataMgr::instance(); }

// The texts write a line break as the two characters "/n"; here each becomes a real one.
std::string Lines(int32_t text) { return Replace(Helpers::Language(text), "/n", "\n"); }
// When the moment comes, the countdown's own label changes to the text that Press also says once
// the time is up.
void CountTo(Countdown& label, int64_t moment) {
    label.Until(moment, {&label, [&label] { label.Object().Get<Label>()->SetText(Helpers::Language(kIsOver)); }});
}
// A score of 0 counts as no result, so it shows the same dash as a kind without data.
std::string PointsOf(IntegralType type) {
    const IntegralData* wheel = Manager().GetData(type);
    return wheel && wheel->get_score != 0 ? ToText(wheel->get_score) : "–";
}
}  // namespace

// ---- One wheel

bool TruntableItem::IsTurning() const { return m_wheel->IsTurning(); }
void TruntableItem::Show(const IntegralData& data) {
    // The copy is what Press works from later, so the price it sends is the one last shown.
    m_data = data;
    m_value->SetText(TableHelper::GetNumberString(data.Data));
    m_score->SetText(PointsOf(data.Type));
    // Goes only as far as the shorter list, so extra scores or extra labels are left alone.
    for (std::size_t i = 0; i < std::min(data.Score.size(), m_wheel->m_numbers.size()); ++i)
        m_wheel->m_numbers[i]->SetText(ToText(data.Score[i]));
    m_turn->SetEnabled(true);
    m_turn->m_label->SetText(data.use_num == 0 ? "免费" : Format("{0}元宝", data.cost));
    Meaning::Set(m_turn->Object(), data.use_num == 0 ? 0 : data.cost);
    const int32_t sector = data.GetScoreIndex(data.get_score);
    // The exchange stores the new sector even as it compares. After TurnTo(3) m_sector is already
    // 3, so the next Show with that result doesn't set the wheel again. With a score of 0 the
    // exchange isn't reached and m_sector keeps its value.
    if (data.get_score != 0 && std::exchange(m_sector, sector) != sector) m_wheel->RestAt(sector);
}

void TruntableItem::Press() {
    constexpr int32_t kHasBest = 905119;
    // Before the first Show m_data has no scores, so there is nothing to turn for.
    if (m_data.Score.empty() || IsTurning()) return;
    if (IntegralDataMgr::EndTime() <= Helpers::serverTime()) return Helpers::Say(kIsOver);
    // A free turn goes ahead of the money check and of the question about the best score.
    if (m_data.use_num == 0) return Turn(0);
    if (!Money::CanPay(Currency_Type::Shoe_Type, m_data.cost)) return;
    if (m_data.Best() != m_data.get_score) return Turn(m_data.cost);
    // Asked only when the score held is already the best one, since a paid turn could at most
    // equal it.
    UIHelper::Ask(Format("{0}\n这一转 {1} 元宝", Helpers::Language(kHasBest), m_data.cost),
                  {this, [this, price = m_data.cost] {
                       // The data may be refreshed while the question is open. Asked at 20 and now
                       // costing 30, a yes does nothing rather than spend a price the player never
                       // saw.
                       if (m_data.cost == price) Turn(price);
                   }});
}
void TruntableItem::Turn(int32_t price) {
    constexpr int32_t kTurns = 904056;
    if (!Manager().SendScoreRotate(m_data.Type, price)) Helpers::Say(kTurns);
}
void TruntableItem::TurnTo(int32_t sector) {
    m_sector = sector;
    m_wheel->TurnTo(sector, Callback(this, &TruntableItem::TurnIsOver));
}
void TruntableItem::TurnIsOver() {
    // Read from the manager, because m_data still holds the state from before the turn: Refresh
    // calls no Show while a wheel is turning.
    const IntegralData* data = Manager().GetData(m_data.Type);
    const bool isCounted = data && data->get_score != 0;  // not where a new day has begun meanwhile
    if (isCounted) Helpers::Say("恭喜抽中" + TableHelper::GetNumberString(data->get_score) + "积分!");
    onOver();
}

// ---- All of them

void Truntable::Created() {
    Listen(UIEventEnum::UpdateTruntable, this, &Truntable::Later);
    Listen(UIEventEnum::IntegralRotate, this, &Truntable::BeginRotate);
    for (const Ref<TruntableItem>& wheel : m_wheels) wheel->onOver = Callback(this, &Truntable::Later);
}
void Truntable::Enabled() {
    IntegralDataMgr::SendScoreOpen();
    CountTo(*m_time, IntegralDataMgr::EndTime());
    FreshPage::Enabled();
}
bool Truntable::IsTurning() const {
    return std::ranges::any_of(m_wheels, [](const Ref<TruntableItem>& wheel) { return wheel->IsTurning(); });
}
// Nothing gives a result away before its wheel rests: what changes meanwhile waits.
void Truntable::Refresh() {
    constexpr int32_t kProduct = 905118, kTotal = 905113;
    // Stands before the return, so it is done even while a wheel turns.
    Manager().NextTurn().Look();
    if (IsTurning()) return;
    for (const Ref<TruntableItem>& wheel : m_wheels) {
        if (const IntegralData* data = Manager().GetData(static_cast<IntegralType>(wheel->m_kind))) wheel->Show(*data);
    }
    m_allScore->SetText(Helpers::Language(kProduct, PointsOf(IntegralType::vip), PointsOf(IntegralType::level),
                                          PointsOf(IntegralType::pay), PointsOf(IntegralType::use),
                                          Manager().Product(false)));
    m_rule->SetText(Helpers::Language(kTotal, Manager().Yesterday(), Manager().Share(), Manager().Product(true),
                                      Manager().Total()));
    // With Product(false) at 24 and Product(true) at 0 the hint says that all four wheels must be
    // turned. With both above 0 it only warns that a new turn replaces the score, and with
    // Product(false) at 0 it stays empty.
    const bool isPartial = Manager().Product(false) > 0 && Manager().Product(true) == 0;
    m_hint->SetText(isPartial ? "四个转盘都转过，才有今日积分；再转一次，新积分取代原积分"
                    : Manager().Product(false) > 0 ? "再转一次，新积分取代原积分，也可能更低"
                                                   : "");
}
void Truntable::BeginRotate(float sector, IntegralType type) {
    // A hidden page turns nothing; a later Show can still put the wheel at its sector with RestAt.
    if (!IsActive()) return;
    for (const Ref<TruntableItem>& wheel : m_wheels) {
        // Show enables the button again, and Refresh gets to it only when no wheel is turning.
        wheel->m_turn->SetEnabled(false);  // one at a time
        if (wheel->m_kind == static_cast<int32_t>(type)) wheel->TurnTo(static_cast<int32_t>(sector));
    }
}

// ---- The shop

void Shoping::Created() {
    Listen(UIEventEnum::ShopingUpdate, this, &Shoping::UpdateShoping);
    m_goods->m_info->onBuy = &Shoping::Buy;
    m_rule->SetText(Lines(905115));
}
void Shoping::Enabled() {
    IntegralDataMgr::SendScoreShopOpen();
    CountTo(*m_time, IntegralDataMgr::ShopEndTime());
    UpdateShoping(true);
}
void Shoping::UpdateShoping(bool /*isNew*/) {
    if (!IsActive()) return;
    MallList offers;
    for (const ShopingData& slot : Manager().Goods()) {
        const auto offer = std::make_shared<MallData>(slot.ItemID, static_cast<PriceType>(kWheelPoints), slot.Score);
        // The id is the slot's index, not the item's id; Buy sends it back to name the slot.
        offer->m_id = slot.Index;
        offer->m_pieces = slot.Num;
        offer->m_limit = std::max(slot.limit_buy_Item, 1);  // none left is no "any number"
        // Counts from the unraised limit: 5 with 2 bought leaves 3, and a limit of 0 leaves 0
        // although m_limit says 1.
        offer->mLeftBuyTimes = slot.limit_buy_Item - slot.buy_Item;
        offers.push_back(offer);
    }
    m_goods->SetList(offers);
    m_score->SetText(ToText(Manager().shopingAllScore()));
}
void Shoping::Buy(MallData data, int32_t number) {
    if (data.IsSoldOut()) return Helpers::Say("该物品已售罄");
    if (number < 1) return Helpers::Say("购买数量不能为0");
    // Widened before multiplying: 100,000 pieces at 30,000 make 3,000,000,000, more than 32 signed
    // bits hold.
    if (Money::CanPay(kWheelPoints, int64_t{number} * data.m_sellPrice))
        IntegralDataMgr::SendScoreShopBuy(data.m_id, number);
}

void CurrentIntegral::Show() {
    UIPanelControl::Show();
    m_wheelTab->SetValue(true);
}
void Truntable::ShowRules() {
    constexpr int32_t kTitle = 906201;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Lines(906202) + Lines(906203),
                                                                     Helpers::Language(kTitle));
}

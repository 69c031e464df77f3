/*
 * Runs two pages on the same table of strength costs: one tries for the next level and can raise
 * the limit, the other gives all levels up. Both build the key from quality, use level and
 * strength, but strengthening reads the row one level above the piece and reverting the row of its
 * present level. Each draws a changed copy beside the piece to show the effect. The buttons look
 * the piece up again and check before they send a request, and the result comes back as an event.
 */
#include "features/forge/strength_pages.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "features/forge/forge_events.h"
#include "features/forge/forge_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

SCRIPT(IntensifyPage,
       (m_gain, m_stones, m_coins, m_limitCost, m_odds, m_charmText, m_charms, m_next, m_end, m_raise, m_increaseBtn),
       (IncreaseCallBack, RequestAddStar, SetChoseUseGold))
SCRIPT(RevertPage, (m_gain, m_cost, m_price, m_plain, m_full, m_revertBtn), (RevertCallBack))

namespace {
constexpr int32_t kTooFewCoins = 70052;

int32_t KeyOf(const Item& piece, int32_t level) { return JoinedKey({piece.Quality(), piece.UseLevel(), level}); }
const Strength_costDef* CostOf(const Item& piece, int32_t level) {
    return Strength_costDefManager::instance().GetDataByID(KeyOf(piece, level));
}
// A piece without info does not count as never forged; only a known limit of 0 does.
bool IsNeverForged(const Item& piece) { return piece.info() && piece.info()->m_starLimit == 0; }
// Null when the table has no row for that level, which the page treats as the highest one.
const Strength_costDef* NextOf(const Item& piece) { return CostOf(piece, piece.iStrongLevel() + 1); }
}  // namespace

// ---- Strengthening

void IntensifyPage::Created() {
    ForgePage::Created();
    Listen(ForgeEvents::Strengthened, this, &IntensifyPage::EquipIntensifyResult);
}

bool IntensifyPage::Lists(const Item& piece, bool) const { return piece.CanBeForged(); }
bool IntensifyPage::CanRise(const EquipMent& worn) const {
    // The piece has to be checked first, as IsNeverForged takes it by reference.
    return worn.m_Item && !IsNeverForged(*worn.m_Item) && worn.IsCanIncrease(false);
}

void IntensifyPage::ShowPiece(const std::shared_ptr<Item>& piece) {
    if (!piece) return;
    // Remembers the new id and compares it with the old one in one step. Charms chosen for one
    // piece are thus not spent on another, while a redraw of the same piece keeps the choice.
    if (std::exchange(m_charmsFor, piece->ID()) != piece->ID()) m_charms->SetQuietly(false);
    constexpr int32_t kHighest = 300003009;
    // Strength 8 under a limit of 6 is beyond it, and then 8 stars are drawn. Strength equal to
    // the limit is not: the next level is still shown, and IncreaseCallBack turns the try down.
    const bool isBeyond = piece->iStrongLevel() > piece->CurrentStarsLimit();  // what it was given may be more
    m_piece->ShowStars(piece->iStrongLevel(), std::max(piece->CurrentStarsLimit(), piece->iStrongLevel()));
    const Strength_costDef* next = NextOf(*piece);
    const bool isNeverForged = IsNeverForged(*piece);
    // The order decides which text wins: a piece that can never be forged says so even if its row
    // is missing too.
    m_end->SetText(isNeverForged ? "此物不能强化"
                   : !next       ? Helpers::Language(kHighest)
                   : isBeyond    ? "请先提升星级上限"
                                 : "");
    ShowNext(*piece, isBeyond || isNeverForged ? nullptr : next);
    ShowLimit(*piece);
}

void IntensifyPage::ShowNext(const Item& piece, const Strength_costDef* next) {
    m_next->SetActive(next != nullptr);
    m_charms->Object().SetActive(next && next->m_rate_item_limit > 0);
    m_increaseBtn->Object().SetActive(next != nullptr);
    if (!next) return m_gain->Show(piece, nullptr);
    // Raised on a copy, so the piece itself keeps its strength while both are compared.
    Item then = piece;
    then.PreviewBaseStrongAttribute(next->m_iD, piece.iStrongLevel() + 1);
    m_gain->Show(piece, &then);
    m_stones->Object().SetActive(next->m_itemid != 0);
    if (next->m_itemid != 0) m_stones->Set(next->m_itemid, next->m_num);
    m_coins->Set(Currency_Type::BindGold_Type, next->m_coin);
    const ItemDef* charm = ItemDefManager::instance().GetDataByID(next->m_rate_item_id);
    m_charmText->SetText(
        Format("{0} {1}，成功率 +{2}%", charm ? charm->m_name : "",
               UIHelper::GetCost(UIHelper::GetItemNumber(next->m_rate_item_id), next->m_rate_item_limit),
               next->m_rate_item_add * next->m_rate_item_limit / 100));
    const int32_t charms = m_charms->Value() ? next->m_rate_item_limit : 0;
    // Rates are in hundredths of a percent. With a rate of 6000, 500 more for each charm and 3
    // charms, (6000 + 1500) / 100 gives 75%. The division drops fractions, and many charms cannot
    // push the figure above 100.
    m_odds->SetText(Format("{0}%", std::min(100, (next->m_rate + next->m_rate_item_add * charms) / 100)));
}

void IntensifyPage::ShowLimit(const Item& piece) {
    const int32_t limit = piece.CurrentStarsLimit();
    const int32_t most = piece.info() ? piece.info()->m_starLimit : 0;  // an unknown thing has none
    // With a limit of 6 and a most of 9 the row for 7 is taken. Once the limit has reached the
    // most there is no row, and the offer to raise it disappears.
    const StrengthStar_costDef* cost =
        limit < most ? StrengthStar_costDefManager::instance().GetDataByID(limit + 1) : nullptr;
    m_raise->SetActive(cost != nullptr);
    Meaning::Set(*m_raise, limit);  // the next one costs more
    if (cost) m_limitCost->Set(static_cast<Currency_Type>(cost->m_addOn_costType), cost->m_addOn_cost);
}

void IntensifyPage::SetChoseUseGold() {
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    const Strength_costDef* next = piece ? NextOf(*piece) : nullptr;
    const int32_t have = next ? UIHelper::GetItemNumber(next->m_rate_item_id) : 0;
    // Charms go in as a full set or not at all: with 2 of 3 the toggle jumps back and the player
    // is asked to buy. Without a next level it jumps back too, but nothing is offered.
    if (m_charms->Value() && (!next || have < next->m_rate_item_limit)) {
        constexpr int32_t kBuyQuestion = 300001008;
        m_charms->SetQuietly(false);
        if (const ItemDef* charm = next ? ItemDefManager::instance().GetDataByID(next->m_rate_item_id) : nullptr)
            UIHelper::QuickToBuy(charm->m_id, Helpers::Language(kBuyQuestion, charm->m_name), next->m_rate_item_limit,
                                 have, true);
    }
    Later();
}

void IntensifyPage::IncreaseCallBack() {
    constexpr int32_t kAtLimit = 70044;
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    const Strength_costDef* next = piece ? NextOf(*piece) : nullptr;
    if (!next) return;
    // Equality counts as well, unlike in ShowPiece, because a try from the limit would lead above
    // it.
    if (piece->iStrongLevel() >= piece->CurrentStarsLimit()) return Helpers::Say(kAtLimit);
    const PlayerData& player = Helpers::playerData();
    // One kind of coins must cover the whole price, so it is refused only when both are too few by
    // themselves.
    if (player.m_bindCoin < next->m_coin && player.m_coin < next->m_coin) return Helpers::Say(kTooFewCoins);
    ForgeRequests::Intensify(*piece, m_charms->Value() ? next->m_rate_item_limit : 0);
}

void IntensifyPage::RequestAddStar() {
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    // Raises the limit, not the strength: the row is that of the present limit plus one.
    const StrengthStar_costDef* cost =
        piece ? StrengthStar_costDefManager::instance().GetDataByID(piece->CurrentStarsLimit() + 1) : nullptr;
    if (!cost) return;
    const auto money = static_cast<Currency_Type>(cost->m_addOn_costType);
    if (Money::CanPay(money, cost->m_addOn_cost)) ForgeRequests::RaiseLimit(*piece, money, cost->m_addOn_cost);
}

void IntensifyPage::EquipIntensifyResult(int64_t id) {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    // The player may have chosen another piece or left the page before the result arrived.
    if (IsActive() && piece && piece->ID() == id) m_piece->Celebrate(piece->iStrongLevel());
}

// ---- Taking it back

void RevertPage::Created() {
    ForgePage::Created();
    Listen(ForgeEvents::Reverted, this, &RevertPage::EquipRevertResult);
}

bool RevertPage::Lists(const Item& piece, bool) const { return piece.CanBeForged(); }

void RevertPage::ShowPiece(const std::shared_ptr<Item>& piece) {
    if (!piece) return;
    const int32_t level = piece->iStrongLevel();
    // Level 0 has nothing to take back, so no row is looked up for it.
    const Strength_costDef* cost = level > 0 ? CostOf(*piece, level) : nullptr;
    m_piece->ShowStars(level, std::max(piece->CurrentStarsLimit(), level));
    // Level 0 shows m_plain with the button off; a level with a row shows the price with the
    // button on; a level without a row shows m_full and hides the button.
    m_price->SetActive(cost != nullptr);
    m_plain->SetActive(level == 0);
    m_full->SetActive(level > 0 && !cost);
    m_revertBtn->Object().SetActive(level == 0 || cost);
    m_revertBtn->SetEnabled(level > 0);
    if (!cost) return m_gain->Show(*piece, nullptr);
    Item then = *piece;
    // Strips the copy of its strength, so that the comparison shows what would be left.
    then.ChangeBaseStrongAttribute({}, 0);
    m_gain->Show(*piece, &then);
    m_cost->Set(static_cast<Currency_Type>(cost->m_release_costType), cost->m_release_cost);
}

void RevertPage::RevertCallBack() {
    const std::shared_ptr<Item> piece = PieceToGiveUp();
    // PieceToGiveUp may yield nothing, and then nothing happens. Otherwise TakeBack receives the
    // text for what is given up, such as +7, together with the request to send.
    if (piece) TakeBack(*piece, Format("强化 +{0}", piece->iStrongLevel()), &ForgeRequests::Revert);
}

void RevertPage::EquipRevertResult(int64_t id) {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    if (IsActive() && piece && piece->ID() == id) m_piece->Celebrate();
}

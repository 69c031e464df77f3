/*
 * Lists what can be sold from the bag, by kind, and sells either some of one item or everything
 * ticked. The item on show is kept as m_chosenID and looked up in the bag again at each use, so
 * one that has gone is noticed; the ticks in m_items are independent of it. Refresh and every
 * touch end in Choose, which updates both the details and the sum of the ticks. All sales pass
 * through Sell with a BagLot.
 */
#include "features/selling/sell_page.h"

#include "features/selling/ticked_items.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "items/attribute_lines.h"
#include "items/bag_lot.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"

SCRIPT(SellFilter, (m_kind), ())
SCRIPT(UISellPanel,
       (m_items, m_nothing, m_detail, m_chosen, m_nameR, m_level, m_info, m_price, m_number, m_coin, m_priceIcon,
        m_count, m_batchSell, m_qualityChoice),
       (SetShowData, ShowNumber, NormalCallBack, BatchSellBtnCallBack, OneKeyCallBack))

namespace {
constexpr int32_t kCoins = 4002;  // their sound

const ItemManager& Bag() { return *Helpers::playerData().m_items; }

bool IsListed(const Item& item, ITEM_TYPE filter) {
    const ITEM_TYPE kind = item.GetItemType();
    // Tested before the filter, so these stay out even when all kinds are shown.
    if (!item.CanSell() || kind == ITEM_TYPE::HONOR_ITEM) return false;
    // This filter also takes in drugs and chests, which have kinds of their own.
    if (filter == ITEM_TYPE::EXPEND_ITEM)
        return kind == filter || kind == ITEM_TYPE::DRUG_ITEM || kind == ITEM_TYPE::CHEST_ITEM;
    return filter == ITEM_TYPE::ALL_ITEM || kind == filter;
}

int64_t ValueOf(const ItemList& items) {
    int64_t sum = 0;
    // Widened before multiplying: 100000 pieces at 50000 each make 5000000000, more than 32 bits
    // hold.
    for (const auto& item : items) sum += int64_t{item->number()} * item->SellValue();
    return sum;
}

void Sell(const BagLot& lot) {
    std::vector<std::pair<int32_t, int32_t>> slots;
    int64_t sum = 0;
    // Takes slots and numbers from what the lot still has, not from the list at the time of the
    // question.
    for (const auto& [item, number] : lot.Left()) {
        slots.emplace_back(item->PackagePos(), number);
        sum += int64_t{number} * item->SellValue();
    }
    // The check for overflow gets a 32-bit number. A sum of 5000000000 is cut to 2147483647, where
    // a bare cast could turn it into a small or negative one.
    const auto coins = static_cast<int32_t>(std::min<int64_t>(sum, std::numeric_limits<int32_t>::max()));
    // Nothing is sold, not even a part, when the lot is empty or the check reports that the coins
    // would overflow.
    if (slots.empty() || Helpers::BindCoinOverflowCheck(coins, 1)) return;
    ItemRequests::Sell(slots);
    AudioPlayHelper::PlaySFX(kCoins);
}

std::string DetailsOf(const Item& item) {
    std::string text = Replace(item.Description(), "/n", "\n");
    AttributeLines::List lines = AttributeLines::Of(item.BaseAttribute());
    const AttributeLines::List rolled = AttributeLines::OfRolled(item, item.RandomAttribute());
    lines.insert(lines.end(), rolled.begin(), rolled.end());
    // The description is only for items without attributes; for the others the lines replace it,
    // the base ones before the rolled ones.
    if (!lines.empty()) text.clear();
    for (const AttributeLine& line : lines) text += Format("{0}  [#paper]{1}[-]\n", line.name, line.value);
    return text;
}
}  // namespace

// A touch can change the ticks as well as the item on show, and Choose brings both up to date.
void UISellPanel::Created() { m_items->onTouch = Callback(this, &UISellPanel::Choose); }
void UISellPanel::Enabled() {
    m_qualityChoice->Close();
    // Ticks don't outlast a closing of the page, while the filter and the item on show are kept.
    m_items->Clear();
    FreshPage::Enabled();
}

// What the player no longer sees isn't sold with the rest.
void UISellPanel::SetShowData(SceneObject* filter) {
    m_items->Clear();
    m_filter = filter->Get<SellFilter>()->m_kind;
    Refresh();
}

void UISellPanel::Refresh() {
    ItemList items;
    for (const auto& [slot, item] : Bag().PackageItems()) {
        if (IsListed(*item, m_filter)) items.push_back(item);
    }
    m_items->SetList(items);
    // Looks the item up again, since it may have been sold. If it is gone, Choose gets null, shows
    // the empty page and sets m_chosenID to 0.
    Choose(Bag().GetPackageItemByID(m_chosenID));
}

// ---- One thing

void UISellPanel::Choose(std::shared_ptr<Item> item) {
    // Must be worked out before m_chosenID changes. A redraw of the same item keeps the number the
    // player has set; another item begins at 1.
    const bool isOther = !item || item->ID() != m_chosenID;
    m_chosenID = item ? item->ID() : 0;
    m_nothing->SetActive(!item);
    m_detail->SetActive(item != nullptr);
    // Stands before the return, because the sum of the ticks matters without an item on show too.
    ShowSum();
    if (!item) return;
    m_chosen->Set(std::make_shared<PropData>(item));
    m_chosen->HideNumber();
    m_nameR->SetText(item->ColoredName());
    const std::string level = Helpers::GetTransmigrationEquipLevel(item->UseLevel(), item->ZsLevel());
    m_level->SetText(
        item->GetItemType() == ITEM_TYPE::EQUIP_ITEM
            ? Format("{0} · {1} · 战力 {2}", Helpers::GetOccupationString(item->UseCareer()), level, item->Fighting())
            : Format("有 {0}", item->number()));
    m_info->SetText(DetailsOf(*item));
    m_priceIcon->SetSprite(Money::Icon(static_cast<PriceType>(item->SellType())));
    m_count->SetBounds(1, item->number());
    if (isOther) m_count->SetQuietly(1);
    ShowNumber();
}

void UISellPanel::ShowNumber() {
    const std::shared_ptr<Item> item = Bag().GetPackageItemByID(m_chosenID);
    // The price follows the counter: 3 at 250 each show 750.
    if (item) m_price->SetText(ToText(int64_t{m_count->Value()} * item->SellValue()));
}

void UISellPanel::NormalCallBack() {
    constexpr int32_t kSell = 40022;
    const std::shared_ptr<Item> item = Bag().GetPackageItemByID(m_chosenID);
    if (!item) return;
    const int32_t number = m_count->Value();
    const std::string count = number > 1 ? Format("*{0}", number) : "";
    // Number and item are fixed in the lot as the question names them, so moving the counter
    // afterwards doesn't change the sale.
    UIHelper::Ask(Helpers::Language(kSell) + Format("{0}{1}？", item->ColoredName(), count),
                  [lot = BagLot(*item, number)] { Sell(lot); });
}

// ---- Many

void UISellPanel::ShowSum() {
    const ItemList ticked = m_items->Ticked();
    // Counts ticked entries and not units: a stack of 20 is one here, but all 20 go into the coins
    // below.
    m_number->SetText(Format("已选 {0} 件", ticked.size()));
    m_coin->SetText(ToText(ValueOf(ticked)));
    m_batchSell->SetEnabled(!ticked.empty());
}

void UISellPanel::BatchSellBtnCallBack() {
    const ItemList ticked = m_items->Ticked();
    UIHelper::Ask("是否出售所有已勾选道具?\n" + QualityChoice::Warning(ticked), [lot = BagLot(ticked)] { Sell(lot); });
}

void UISellPanel::OneKeyCallBack() {
    constexpr int32_t kSell = 40003, kQuestion = 30084;
    // Tests only whether an item can be sold; m_filter plays no part in it.
    m_qualityChoice->Ask(
        Helpers::Language(kSell), Helpers::Language(kQuestion), [](const Item& item) { return item.CanSell(); }, &Sell);
}

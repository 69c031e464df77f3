/*
 * Searches listings through UAuctionData, then narrows, sorts and pages the answer locally. A new
 * kind goes through Search to SearchAgain, which sends the request; an event then calls ShowGoods,
 * which redraws the page from AuctionInfoList. Turning the page, sorting and Narrow go straight to
 * ShowGoods without asking the server. These paths share m_page and m_chosen: ShowGoods clamps the
 * one and drops the other when its listing is no longer found. Choose hands a touched listing to
 * the info panel, whose purchase comes back to Buy.
 */
#include "features/auction/browse_page.h"

#include "config/settings.h"
#include "features/mall/offers.h"
#include "features/mall/price_check.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/drop_down.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "units/unit_records.h"

SCRIPT(AuctionRow, (m_item, m_name, m_level, m_time, m_price, m_icon), ())
SCRIPT(AuctionCategory, (m_name), ())
SCRIPT(BrowseGoodItem, (m_row, m_select), (OnClick))
SCRIPT(BrowsePanel,
       (m_categories, m_rarityPop, m_careerPop, m_levelPop, m_name, m_goods, m_goodNum, m_none, m_hint, m_order,
        m_info),
       (Search, Narrow, OnClickNextPage, OnClickPrePage, OnOrderByPriceClick))

namespace {
using T = New_Auction_Type;
using D = New_Auction_Detail_Type;
constexpr int32_t kPerPage = 6;

// The kinds in their order, each with what lies within it.
struct Category {
    T type;
    D detail = D::None;
    // Headings take their type plus one, and the entries below them their detail. The ids must
    // differ from each other, because lookups stop at the first match.
    int64_t Id() const { return detail == D::None ? static_cast<int64_t>(type) + 1 : static_cast<int64_t>(detail); }
};
constexpr Category kCategories[] = {{T::All},
                                    {T::Weapon},
                                    {T::Armor},
                                    {T::Armor, D::Helmet},
                                    {T::Armor, D::Clothes},
                                    {T::Armor, D::Waistband},
                                    {T::Armor, D::Boots},
                                    {T::Decoration},
                                    {T::Decoration, D::Necklace},
                                    {T::Decoration, D::Bracelet},
                                    {T::Decoration, D::Ring},
                                    {T::Book},
                                    {T::Prop},
                                    {T::Prop, D::Consumable},
                                    {T::Prop, D::Material},
                                    {T::Prop, D::Other}};

bool IsWorn(T type) { return type == T::Weapon || type == T::Armor || type == T::Decoration; }
bool IsForOneClass(T type) { return IsWorn(type) || type == T::Book; }

// From the entry "all" on.
template <class NameOf>
std::vector<std::string> EntriesOf(const char* all, int32_t first, int32_t last, const NameOf& nameOf) {
    // The entry for "all" takes index 0, so the index of a drop-down serves directly as a filter
    // value: quality 4 sits at index 4.
    std::vector<std::string> entries{all};
    for (int32_t i = first; i <= last; ++i) entries.push_back(nameOf(i));
    return entries;
}
}  // namespace

// ---- A listing

void AuctionRow::Show(const Auction_Info& listing, int64_t price) {
    const Item& item = *listing.AuctionItem;
    m_item->Set(std::make_shared<PropData>(listing.AuctionItem));
    m_name->SetText(item.ColoredName());
    m_level->SetText(item.UseLevel() > 0 || item.ZsLevel() > 0
                         ? Helpers::GetTransmigrationEquipLevel(item.UseLevel(), item.ZsLevel())
                         : item.GetItemTypeToString());
    m_time->SetText(Helpers::TimeShow(listing.Expire));
    m_price->SetText(ToText(price));
    m_icon->SetSprite(Money::Icon(listing.CostType));
}

// ---- What is looked for

bool BrowsePanel::Filter::Passes(const Item& item, const std::vector<int32_t>& rebirths) const {
    constexpr int32_t kLowest = 60, kBand = 10, kTop = 80, kPlainBands = 4;
    const int32_t needed = item.UseLevel();
    const auto isInBand = [&] {
        if (level < 1) return level == 0;
        if (level == 1) return needed < kLowest;
        // Level 2 covers 60 to 69 and level 3 covers 70 to 79.
        if (level < kPlainBands)
            return needed >= kLowest + (level - 2) * kBand && needed < kLowest + (level - 1) * kBand;
        if (level == kPlainBands) return needed == kTop;
        // Above 4, each band lies between two neighbours in rebirths, without the lower and with
        // the upper one. With {80, 85, 90}, level 6 gives step 2 and takes 86 to 90. A list too
        // short for the step matches nothing, so an empty one is allowed.
        const auto step = static_cast<std::size_t>(level - kPlainBands);
        return step < rebirths.size() && needed > rebirths[step - 1] && needed <= rebirths[step];
    };
    return (quality == 0 || quality == item.Quality()) && (career == 0 || career == item.UseCareer()) &&
           (name.empty() || item.Name().find(name) != std::string::npos) && isInBand();
}

T BrowsePanel::Type() const {
    const auto found = std::ranges::find(kCategories, m_categories->Chosen(), &Category::Id);
    return found == std::end(kCategories) ? T::All : found->type;
}

// What is hidden narrows nothing.
BrowsePanel::Filter BrowsePanel::Narrowed() const {
    // A hidden drop-down may still hold an index, so 0 is put in its place here. After quality 4
    // among weapons, a switch to books searches for any quality.
    const T type = Type();
    return {.quality = IsWorn(type) ? m_rarityPop->Index() : 0,
            .career = IsForOneClass(type) ? m_careerPop->Index() : 0,
            .level = IsWorn(type) ? m_levelPop->Index() : 0,
            .name = std::string(Trim(m_name->Value()))};
}

void BrowsePanel::Created() {
    constexpr int32_t kQualities = 8, kCareers = 3, kLevels = 9;
    Listen(UIEventEnum::Auction_BrowseGoodShow, this, &BrowsePanel::ShowGoods);
    Listen(UIEventEnum::Auction_Shousuo, this, &BrowsePanel::SearchAgain);
    m_rarityPop->SetEntries(
        EntriesOf("全部品质", 1, kQualities, [](int32_t each) { return Helpers::GetStringByQuality(each); }));
    m_careerPop->SetEntries(
        EntriesOf("全部职业", 1, kCareers, [](int32_t each) { return Helpers::GetOccupationString(each); }));
    // GetLevelString counts from 0 but the filter from 1: its string 0 lands at index 1, the band
    // below 60.
    m_levelPop->SetEntries(
        EntriesOf("全部等级", 0, kLevels - 1, [](int32_t each) { return Helpers::GetLevelString(each); }));
    m_categories->onChosen = {this, &BrowsePanel::Search};
    m_info->onBuy = Callback(this, &BrowsePanel::Buy);
}

void BrowsePanel::Enabled() {
    // When the page only comes back, filters, page and choice stay. The search below is still
    // repeated, since the listings may have changed meanwhile.
    if (!IsComingBack()) {
        for (const auto& filter : {m_rarityPop, m_careerPop, m_levelPop}) filter->SetQuietly(filter->Entries().at(0));
        m_name->SetQuietly("");
        m_isCheapestFirst = true;
        m_chosen = 0;
        m_page = 0;
        m_categories->Forget();
    }
    ShowCategories();
    SearchAgain();
}

void BrowsePanel::ShowCategories() {
    m_categories->Show<AuctionCategory>(kCategories, &Category::Id, [](AuctionCategory& row, const Category& category) {
        row.m_name->SetText(category.detail == D::None
                                ? Helpers::GetNewAuctionTypeString(category.type)
                                : "　[#dim]" + Helpers::GetNewAuctionTypeString(category.detail) + "[-]");
    });
}

void BrowsePanel::Search() {
    m_page = 0;
    SearchAgain();
}
void BrowsePanel::SearchAgain() {
    if (!IsActive()) return;
    const auto found = std::ranges::find(kCategories, m_categories->Chosen(), &Category::Id);
    const T type = Type();
    m_rarityPop->Object().SetActive(IsWorn(type));
    m_levelPop->Object().SetActive(IsWorn(type));
    m_careerPop->Object().SetActive(IsForOneClass(type));
    UAuctionData::Search(type, found == std::end(kCategories) ? D::None : found->detail, Narrowed().quality);
}
void BrowsePanel::Narrow() {
    m_page = 0;
    ShowGoods();
}

// ---- What was found

void BrowsePanel::ShowGoods() {
    if (!IsActive()) return;
    const auto rebirths = ConstDefineDefManager::instance()
                              .GetConstIntList(ConstDefine::ZhuanShengNeedLevel)
                              .value_or(std::vector<int32_t>());
    const Filter filter = Narrowed();
    AuctionList found;
    std::ranges::copy_if(UAuctionData::instance().AuctionInfoList, std::back_inserter(found),
                         [&](const Auction_Info& each) { return filter.Passes(*each.AuctionItem, rebirths); });
    // Stable, so listings of equal price keep the order of the server's list, whichever way the
    // prices run.
    std::ranges::stable_sort(found, [this](const Auction_Info& a, const Auction_Info& b) {
        return m_isCheapestFirst ? a.Price < b.Price : a.Price > b.Price;
    });
    // Rounded up, and at least one page even without goods: 13 listings make 3 pages, none makes
    // "1/1". The clamp needs that lower bound, and it lets the page buttons overstep either end.
    const int32_t pages = std::max((static_cast<int32_t>(found.size()) + kPerPage - 1) / kPerPage, 1);
    m_page = std::clamp(m_page, 0, pages - 1);
    m_goodNum->SetText(Format("{0}/{1}", m_page + 1, pages));
    m_none->Object().SetActive(found.empty());
    m_order->SetSprite(m_isCheapestFirst ? "Price_Up" : "Price_Down");

    // Looked up among all that passed, not just on this page. A listing that was sold or filtered
    // away loses the choice for good, even if the filter is widened again.
    const auto chosen = std::ranges::find(found, m_chosen, &Auction_Info::ID);
    Choose(chosen == found.end() ? nullptr : &*chosen);
    const auto first = found.begin() + m_page * kPerPage;
    // The last page may be short: of 13 listings, page 3 starts at index 12 and takes one.
    const AuctionList page(first, first + std::min<int64_t>(kPerPage, found.end() - first));
    Helpers::ShowRows(m_goods, page, &Auction_Info::ID, [this](BrowseGoodItem& row, const Auction_Info& listing) {
        row.m_row->Show(listing, listing.Price);
        row.m_select->SetQuietly(listing.ID == m_chosen);
        // The closure holds its own copy of the listing, for found and page end with this call.
        row.onClick = {this, [this, listing] {
                           constexpr int32_t kIsOwn = 70408;
                           const bool isOwn = listing.OwnerName == Helpers::playerInfo().m_name;
                           if (isOwn) Helpers::Say(kIsOwn);
                           // An own listing clears the choice. ShowGoods then sets the toggles
                           // again, so the touched row doesn't stay marked.
                           Choose(isOwn ? nullptr : &listing);
                           ShowGoods();
                       }};
    });
}

void BrowsePanel::Choose(const Auction_Info* listing) {
    // The pointer is used only during this call, as it may lead into a local list. What stays is
    // the id and a MallData that shares the item.
    m_chosen = listing ? listing->ID : 0;
    m_hint->Object().SetActive(!listing);
    if (!listing) return m_info->Show(nullptr);
    const Item& item = *listing->AuctionItem;
    const auto data =
        std::make_shared<MallData>(item.ItemID(), static_cast<PriceType>(listing->CostType), listing->Price);
    data->m_mallType = MallType::Auction;
    data->m_piece = listing->AuctionItem;
    data->m_ItemlongId = listing->ID;
    data->m_limit = data->mLeftBuyTimes = data->m_InputRange = item.number();
    m_info->Show(data, true);
}

void BrowsePanel::Buy(const MallData& data, int32_t number) {
    // The sum is taken in 64 bits: 3000 pieces at 1000000 each would overflow 32.
    if (number < 1 || !Money::CanPay(data.m_priceType, int64_t{number} * data.m_sellPrice)) return;
    // A purchase that could not be sent is not reported.
    if (!UAuctionData::SendBuyMsg(data.m_ItemlongId, data.m_sellPrice, number)) return;
    PriceCheck::Report(data.m_priceType, Format("寄售行:{0}", data.m_def->m_name), number, data.m_sellPrice);
}

void BrowsePanel::OnClickNextPage() {
    ++m_page;
    // Turning the page drops the choice, so that nothing out of sight can be bought. Going past
    // the end is left to the clamp in ShowGoods.
    m_chosen = 0;
    ShowGoods();
}
void BrowsePanel::OnClickPrePage() {
    --m_page;
    m_chosen = 0;
    ShowGoods();
}
void BrowsePanel::OnOrderByPriceClick() {
    m_isCheapestFirst = !m_isCheapestFirst;
    ShowGoods();
}

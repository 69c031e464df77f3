/*
 * Composes three like gems into one of the next, either once or as often as the stacks allow.
 * Refresh draws the choice, its materials, the result and the prices from the bag. Compose and
 * ComposeAll check the choice and how the gems are bound, then hand over to Begin, which checks
 * the gold, plays the effect and sends the request after a delay. That delayed call has a name, by
 * which a second press is refused and closing the page cancels it.
 */
#include "features/gems/gem_compound_page.h"

#include "config/gem_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "items/item_manager.h"
#include "net/pending_requests.h"
#include "platform/widgets/button.h"
#include "platform/widgets/drop_down.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/figure.h"
#include "ui/picture_row.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

SCRIPT(GemCompoundPage,
       (m_gems, m_kind, m_model, m_materials, m_result, m_name, m_hint, m_price, m_allPrice, m_prices, m_effectPlace,
        m_compose, m_composeAll),
       (ChangeKind, Compose, ComposeAll))

namespace {
// The kinds run from 1 to kKinds and follow the entry for all, so an entry's index in the
// drop-down equals the gem's detailtype.
constexpr int32_t kNeeded = 3, kKinds = 11, kAll = 30015;
constexpr const char* kSending = "compose";
constexpr const char* kModels[] = {"BaoShi_01_Hong",  "BaoShi_02_Cheng", "BaoShi_03_Lan",  "BaoShi_04_Lv",
                                   "BaoShi_05_Huang", "BaoShi_06_Zi",    "BaoShi_07_Qing", "BaoShi_08_Bai"};

const ItemManager& Bag() { return *Helpers::playerData().m_items; }

// How many can be made at once of all stacks like this one.
int32_t TimesOf(const Item& gem) {
    int32_t number = 0;
    // Bound and free gems are counted apart. For a bound gem, bound stacks of 4 and 3 beside 2
    // free ones give 7 / 3, so 2 times.
    for (const auto& each : Bag().GetPackageIDItem(gem.ItemID()))
        number += each->Bind() == gem.Bind() ? each->number() : 0;
    return number / kNeeded;
}
}  // namespace

void GemCompoundPage::Created() {
    m_gems->onChosen = Callback(this, &GemCompoundPage::Now);
    std::vector<std::string> kinds{Helpers::Language(kAll)};
    for (int32_t kind = 1; kind <= kKinds; ++kind) kinds.push_back(Helpers::GetStoneTypeName(kind, true));
    m_kind->SetQuietly(kinds.front());
    m_kind->SetEntries(std::move(kinds));
}
void GemCompoundPage::Enabled() {
    if (!IsComingBack()) {
        m_kind->SetQuietly(Helpers::Language(kAll));
        m_gems->Forget();
    }
    FreshPage::Enabled();
}
// What has not been asked yet never will be.
void GemCompoundPage::Disabled() { StopCall(kSending); }
void GemCompoundPage::ChangeKind() {
    // The chosen gem may not belong to the new kind, so the choice goes before the list is drawn
    // again.
    m_gems->Forget();
    Now();
}

std::shared_ptr<Item> GemCompoundPage::Chosen() const { return Bag().GetPackageItemByID(m_gems->Chosen()); }
std::shared_ptr<Item> GemCompoundPage::GemToWorkOn(const char* hint) const {
    const std::shared_ptr<Item> gem = m_gems->HasMovedOn() ? nullptr : Chosen();
    if (!gem) Helpers::Say(std::string(hint));
    return gem;
}

std::shared_ptr<Item> GemCompoundPage::FillerOf(const Item& gem) {
    // A stack of three or more needs no filler. Otherwise one other stack must supply all that is
    // missing: 2 and 1 work, but three stacks of 1 don't, as the search never joins two others.
    if (gem.number() >= kNeeded) return nullptr;
    ItemList others = Bag().GetPackageIDItem(gem.ItemID());
    // Stacks bound like the gem come first, so bound and free are mixed only when no stack of the
    // same sort is large enough.
    std::ranges::stable_partition(others, [&](const auto& other) { return other->Bind() == gem.Bind(); });
    for (const auto& other : others) {
        if (other->ID() != gem.ID() && other->number() + gem.number() >= kNeeded) return other;
    }
    return nullptr;
}

void GemCompoundPage::Refresh() {
    ItemList gems = Bag().GetPackageTypeItem(ITEM_TYPE::GEM_ITEM);
    const int32_t kind = m_kind->Index();
    // Index 0 is the entry for all kinds and filters nothing.
    std::erase_if(gems, [&](const auto& gem) { return kind > 0 && gem->detailtype() != kind; });
    // Sorted downwards: gems that can be composed first, then by kind, level and number, the
    // greater ahead.
    std::ranges::stable_sort(gems, std::greater<>(), [](const auto& gem) {
        return std::tuple(gem->CanComponentGem(), gem->detailtype(), gem->UseLevel(), gem->number());
    });
    m_gems->Show<PictureRow>(gems, &Item::ID, [](PictureRow& row, const std::shared_ptr<Item>& gem) {
        const char* color = gem->number() < kNeeded ? "#worse" : "#better";
        row.Set(gem, Format("{0}级   [{1}]{2}[-]/{3}", gem->UseLevel(), color, gem->number(), kNeeded));
    });

    const std::shared_ptr<Item> gem = Chosen();
    const StoneDef* def = gem ? StoneDefManager::instance().GetDataByID(gem->ItemID()) : nullptr;
    const std::shared_ptr<Item> filler = gem ? FillerOf(*gem) : nullptr;
    // The chosen stack fills the first cells, the filler the rest. With 2 gems and a filler, cells
    // 0 and 1 show the gem and cell 2 the filler; without a filler, cell 2 is empty.
    const int32_t own = gem ? std::min(gem->number(), kNeeded) : 0;
    for (std::size_t i = 0; i < m_materials.size(); ++i) {
        const auto& from = static_cast<int32_t>(i) < own ? gem : filler;
        m_materials[i]->Set(from ? std::make_shared<PropData>(from->ItemID(), 1, from->Bind() == 1) : nullptr);
        m_materials[i]->SetNumber("");
    }
    const bool isTop = def && def->m_compose_id == 0;
    const bool isEnough = def && !isTop && (own == kNeeded || filler);
    // One bound material is enough to bind the result, which is what Compose asks the player
    // about.
    const bool isBound = gem && (gem->Bind() == 1 || (filler && filler->Bind() == 1));
    // Eight models serve eleven kinds, so the index wraps: kind 1 takes the first model, kind 8
    // the last, and kind 9 the first again.
    m_model->Show(gem ? kModels[static_cast<std::size_t>(std::max(gem->detailtype() - 1, 0)) % std::size(kModels)]
                      : "");
    m_name->SetText(gem ? gem->ColoredName() : "");
    m_result->Object().SetActive(def && !isTop);
    if (def && !isTop) m_result->Set(std::make_shared<PropData>(def->m_compose_id, 1, isBound));
    constexpr int32_t kTop = 800008;
    m_hint->SetText(isTop ? Helpers::Language(kTop) : gem && !isEnough ? "三颗相同的宝石合成一颗" : "");
    m_prices->SetActive(isEnough);
    // TimesOf doesn't mix bound with free, so 2 bound gems and 1 free one show the single price
    // but no price for all.
    const int32_t price = def ? def->m_compose_coin : 0, times = gem ? TimesOf(*gem) : 0;
    m_price->Set(Currency_Type::Gold_Type, price);
    m_allPrice->Object().SetActive(times > 0);
    m_allPrice->Set(Currency_Type::Gold_Type, price * times);
    m_compose->Object().SetActive(!isTop && gem);
    m_composeAll->Object().SetActive(!isTop && gem);
}

// ---- Composing

void GemCompoundPage::Compose() {
    const std::shared_ptr<Item> gem = GemToWorkOn("请放入需要合成的宝石");
    if (!gem) return;
    const int32_t id = gem->ItemID(), own = std::min(gem->number(), kNeeded);
    const std::shared_ptr<Item> filler = FillerOf(*gem);
    if (own < kNeeded && !filler) return Helpers::Say(std::string("宝石数量不足,无法合成"));
    // How many of the three are bound. Two bound gems with a free filler give 2, two free ones
    // with a bound filler give 1, and both lead to the question. At 0 or 3 nothing changes for the
    // player, so it starts at once.
    const int32_t bound = (gem->Bind() == 1 ? own : 0) + (filler && filler->Bind() == 1 ? kNeeded - own : 0);
    if (bound == 0 || bound == kNeeded) return Begin(id, bound, GemRequests::Compose::Three);
    UIHelper::Ask("不绑定宝石与绑定宝石合成将变为绑定宝石,是否合成?",
                  {this, [this, id, bound] { Begin(id, bound, GemRequests::Compose::Three); }});
}
void GemCompoundPage::ComposeAll() {
    const std::shared_ptr<Item> gem = GemToWorkOn("请放入需要一键合成的宝石");
    if (!gem) return;
    if (TimesOf(*gem) == 0) return Helpers::Say(std::string("宝石数量不足,无法合成"));
    // No question is needed, because just stacks bound like the chosen one are used. The mode
    // tells which sort, and the bound count is passed as 0.
    Begin(gem->ItemID(), 0, gem->Bind() == 0 ? GemRequests::Compose::AllFree : GemRequests::Compose::AllBound);
}

// The gems fly together first.
void GemCompoundPage::Begin(int32_t gem, int32_t bound, GemRequests::Compose how) {
    constexpr int32_t kSound = 4003;
    // The answer to the question may come after the page was closed.
    if (!IsActive()) return;
    // Covers both stretches of a composing: the delay before the request is sent and the wait for
    // its answer.
    if (IsCallWaiting(kSending) || GemRequests::IsComposing()) return SayTooFast();
    const StoneDef* def = StoneDefManager::instance().GetDataByID(gem);
    // The choice is read just for composing all, where GemToWorkOn has found it a moment ago. A
    // single composing may start after the question, so it relies on the values passed in.
    const int32_t times = how == GemRequests::Compose::Three ? 1 : TimesOf(Need(Chosen()));
    // Widened before multiplying, so a high price times many composings doesn't overflow 32 bits.
    if (def && !Money::CanPay(Currency_Type::Gold_Type, int64_t{def->m_compose_coin} * times)) return;
    // The effect is an ornament: if none can be played, the request is still sent.
    if (const Ref<ParticleSystemBase> effect = EffectManager::instance().Play("ui_baoshihecheng")) {
        effect->Object().SetParent(m_effectPlace);
        effect->Object().SetLocalPosition({});
        effect->AutoRemoveByTime(2);
    }
    AudioPlayHelper::PlaySFX(kSound);
    // Captures plain values and not the page, so the call doesn't depend on what is chosen by
    // then.
    CallLater(
        1, [gem, bound, how] { GemRequests::ComposeGems(gem, bound, how); }, 0, kSending);
}

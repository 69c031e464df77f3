/*
 * Shows the bundles on sale page by page, with the contents and price of the chosen one, and
 * starts a purchase. Refresh draws everything from the manager's list and two numbers, the page
 * and the chosen id. The clicks only change those numbers and call for a redraw, so correcting
 * them is left to Refresh. A purchase changes nothing here: the page is redrawn when the manager
 * raises its event.
 */
#include "features/bundles/bundles_page.h"

#include "config/activity_tables.h"
#include "config/codes.h"
#include "features/activities/activity_panel_base.h"
#include "features/bundles/special_bundles.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/system_control.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

SCRIPT(BundleItem, (m_name, m_cost, m_icon, m_currency, m_toggle, m_mark), ())
SCRIPT(SpecialBundles,
       (m_head, m_bundles, m_rewards, m_tips, m_before, m_price, m_buy, m_leftArr, m_rightArr, m_bought, m_detail,
        m_none),
       (OnBundle, PurchaseOnClick, AddPage, LosePage))

namespace {
constexpr int32_t kInView = 4, kTitle = 301200002;

const std::vector<SpecialBundle>& All() { return SpecialBundlesManager::instance().BundlesList(); }
// The page is on offer only while its switch is open and the list has something in it. The last
// argument is the request that fetches this list.
const OpenServerPage s_page{"BundlesPage",
                            OpenServerActivity_Type::Type_SpecialBundles,
                            kTitle,
                            XRedDotEnum::NONE,
                            [] { return SystemControlManager::IsOpen(SystemSwitch::TeHuiLiBao) && !All().empty(); },
                            &SpecialBundlesManager::GetBundlesList};
}  // namespace

void BundleItem::SetBundle(const SpecialBundle& bundle) {
    m_id = bundle.id;
    m_name->SetText(bundle.def ? Helpers::Language(bundle.def->m_name_id) : "");
    m_cost->SetText(ToText(bundle.price));
    // The last item serves as the bundle's picture. The test is needed because back must not be
    // called on an empty list.
    if (!bundle.contents.empty()) m_icon->Set(bundle.contents.back());
    m_icon->HideNumber();
    m_currency->SetSprite(Money::Icon(Currency_Type::Shoe_Type));
    m_mark->SetActive(bundle.isBought);
}

void SpecialBundles::Created() { Listen(UIEventEnum::BundleUpdateDone, this, &SpecialBundles::Later); }

void SpecialBundles::Refresh() {
    const auto& all = All();
    // Rounds up: 4 bundles give 7 / 4 = 1 page, 5 give 8 / 4 = 2, none give 0.
    const int32_t pages = (static_cast<int32_t>(all.size()) + kInView - 1) / kInView;
    // The arrows can step outside the range and a new list can be shorter, so the page is
    // corrected here. The inner max keeps the upper bound from falling to -1 when there are no
    // pages, as clamp needs ordered bounds.
    m_page = std::clamp(m_page, 0, std::max(pages - 1, 0));
    const auto first = static_cast<std::size_t>(m_page) * kInView;
    const std::vector<SpecialBundle> shown(
        all.begin() + static_cast<std::ptrdiff_t>(first),
        all.begin() + static_cast<std::ptrdiff_t>(std::min(first + kInView, all.size())));
    // The chosen bundle must be among those in view. If it isn't, as after a turn of the page, the
    // first in view takes its place, or 0 if there is none. With 5 bundles, page 1 starts at 4 and
    // ends at min(8, 5) = 5, so the fifth is chosen.
    const bool isInView = std::ranges::find(shown, m_selected, &SpecialBundle::id) != shown.end();
    if (!isInView) m_selected = shown.empty() ? 0 : shown[0].id;
    m_head->Show(Helpers::Language(kTitle), "每份只卖一次，卖完这阵就收摊。");
    Helpers::ShowRows(m_bundles, shown, &SpecialBundle::id, [this](BundleItem& item, const SpecialBundle& bundle) {
        item.SetBundle(bundle);
        item.m_toggle->SetQuietly(bundle.id == m_selected);
    });
    m_leftArr->Object().SetActive(m_page > 0);
    m_rightArr->Object().SetActive(m_page + 1 < pages);

    // Looked up in the manager and not in the copy above. Null means an empty list, and the detail
    // gives way to the other object.
    const SpecialBundle* chosen = SpecialBundlesManager::instance().Find(m_selected);
    m_detail->SetActive(chosen != nullptr);
    m_none->SetActive(!chosen);
    if (!chosen) return;
    Prop::ShowAll(m_rewards, chosen->contents);
    m_tips->SetText(chosen->def ? Helpers::Language(chosen->def->m_dsid, chosen->def->m_cost) : "");
    m_before->SetText(Format("原价 {0}", chosen->priceBefore));
    m_price->Set(Currency_Type::Shoe_Type, chosen->price);
    m_buy->Object().SetActive(!chosen->isBought);
    // The id goes into the upper 32 bits and the price into the lower: id 3 at 60 gives 3 * 2^32 +
    // 60. The price must not be negative, or its sign would cover the id.
    Meaning::Set(m_buy->Object(), int64_t{chosen->id} << 32 | chosen->price);
    m_bought->SetActive(chosen->isBought);
}

void SpecialBundles::Turn(int32_t pages) {
    m_page += pages;
    // 0 makes Refresh choose the first bundle of the new page.
    m_selected = 0;
    Now();
}
void SpecialBundles::OnBundle(SceneObject* bundle) {
    m_selected = bundle->Get<BundleItem>()->m_id;
    Now();
}

void SpecialBundles::PurchaseOnClick() {
    const SpecialBundle* chosen = SpecialBundlesManager::instance().Find(m_selected);
    if (!chosen) return;
    // Gold equal to the price is enough. This spares a request that would be refused; the server
    // still decides on its own.
    if (UIHelper::GetGold() < chosen->price) return UIHelper::ShowNoGold();
    SpecialBundlesManager::Purchase(m_selected);
}

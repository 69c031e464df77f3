/*
 * Draws the page of looks and the wing panel of the character window. Both read the current state
 * in Refresh and keep no copy: the looks come from WingViewManager, the wing from Wings::Own. The
 * button sends a request and changes nothing itself, so the page shows a look as worn after the
 * server's word has reached the manager.
 */
#include "features/wings/wing_view_page.h"

#include "features/item_card/equip_source_panel.h"
#include "features/wings/wing_view_manager.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "items/stats.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(WingViewListItem, (m_cell, m_name, m_state), ())
SCRIPT(UIWingViewControl, (m_views, m_wing, m_values, m_sum, m_noSum, m_operation, m_sources), (OnOperationClick))
SCRIPT(characterWingPanel, (m_wing, m_rank, m_values, m_content, m_none), (Open))

void WingViewListItem::InitData(const WingView& view) {
    using enum WingViewState;
    m_cell->m_sprite->SetSprite("wings");
    m_cell->m_sprite->SetAlpha(view.HasOwn() ? 1 : 0.35f);
    m_name->SetText(Helpers::Language(view.viewDef->m_name));
    m_state->SetSprite(view.state == Dress ? "Mv_shizhuan_chuangdai"
                       : view.state == Own ? "Mv_shizhuan_yijihuo"
                                           : "Mv_shizhuan_weijihuo");
}

void UIWingViewControl::Created() { m_views->onChosen = Callback(this, &UIWingViewControl::Now); }
void UIWingViewControl::Enabled() {
    WingRequests::AskViews();
    // A fresh visit starts without the old choice, while a return keeps it; this is settled before
    // the base class takes over.
    if (!IsComingBack()) m_views->Forget();
    FreshPage::Enabled();
}

const WingView* UIWingViewControl::Chosen() const {
    const std::vector<WingView>& all = WingViewManager::instance().AllViewList();
    // Searched by id at each call, since the manager reorders its list when looks are gained and a
    // kept pointer could then show another look.
    const auto found =
        std::ranges::find_if(all, [this](const WingView& view) { return view.viewDef->m_id == m_views->Chosen(); });
    return found == all.end() ? nullptr : &*found;
}

void UIWingViewControl::Refresh() {
    constexpr int32_t kWear = 304001003, kTakeOff = 304001004;
    const std::vector<WingView>& all = WingViewManager::instance().AllViewList();
    m_views->Show<WingViewListItem>(
        all, [](const WingView& view) { return view.viewDef->m_id; },
        [](WingViewListItem& row, const WingView& view) { row.InitData(view); });
    const int32_t first = all.empty() ? 0 : all.front().viewDef->m_id;  // the answer puts his own there
    // The list may first be drawn in the order from before the answer. As long as it waits for a
    // touch, the choice follows the look now in front; one picked by hand stays.
    if (m_views->WaitsForTouch() && m_views->Chosen() != first) m_views->Prefer(first);
    const AttributeLines::List sum = AttributeLines::Of(WingViewManager::instance().Sum());
    m_sum->Show(sum, "+");
    m_noSum->SetActive(sum.empty());
    const WingView* view = Chosen();
    // These run without a chosen look too, so that nothing of an earlier one stays on the page.
    m_wing->Object().SetActive(view != nullptr);
    m_operation->Object().SetActive(view && view->HasOwn());
    m_values->Show(view ? AttributeLines::Of(AttributesOf(*view->viewDef)) : AttributeLines::List(), "+");
    m_sources->SetSourceType(view && !view->HasOwn() ? view->viewDef->m_preview : "");
    if (!view) return;
    m_wing->SetView(*view->viewDef);
    m_operation->m_label->SetText(Helpers::Language(view->state == WingViewState::Dress ? kTakeOff : kWear));
    Meaning::Set(m_operation->Object(), view->state == WingViewState::Dress);
}

void UIWingViewControl::OnOperationClick() {
    constexpr int32_t kNotOwn = 304000004;
    const WingView* view = Chosen();
    if (!view) return;
    // Refresh hides the button for such a look. A click that still gets here is answered without
    // the server, with the text that its result 3 would bring.
    if (!view->HasOwn()) return Helpers::Say(kNotOwn);
    view->state == WingViewState::Dress ? WingRequests::TakeOff() : WingRequests::Wear(view->viewDef->m_id);
}

// ---- In the character window

void characterWingPanel::Refresh() {
    const WingDef* own = Wings::Own();
    m_content->SetActive(own != nullptr);
    m_none->SetActive(!own);
    if (!own) return;
    m_wing->SetWing(*own);
    m_rank->SetSprite(Format("beibao_shenyiUp_{0}", own->m_level));
    m_values->Show(Wings::LinesOf(*own));
}

void characterWingPanel::Open() {
    if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Wing_Fun, true))
        UIManager::instance().OpenAlone("UIWing");
}

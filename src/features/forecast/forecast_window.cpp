/*
 * Shows what ForecastDataMgr holds in three places: a button on the main screen, a window with the
 * rows and their rewards, and a frame around the control with which a reward is used. A refresh
 * event redraws the first two. A successful claim closes the window and has the manager open the
 * one for the reward, where the frame looks for its control on every frame until that is touched
 * or gone.
 */
#include "features/forecast/forecast_window.h"

#include "config/task_tables.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "ui/frame_around.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"

SCRIPT(ForecastPanel, (m_forecastBtn, m_particle, m_icon, m_tipText), (Open))
SCRIPT(ForecastItem, (m_heroIcon, m_description, m_state, m_toggle), ())
SCRIPT(ForecastRewardPanel, (m_items, m_awards, m_icon, m_titleText, m_when, m_reciveBtn), (OnSelect, Receive))
SCRIPT(UIForecastRewardPanel, (), ())
SCRIPT(ForecastGuide, (m_box), ())
SCRIPT(UIForecastGuide, (), ())
static const MainScreenPart s_part{"Forecast", UIAnchorEnum::TopRight};

using State = ForecastData::EForecastState;
namespace {
// Indexed by the state's number, so the order must follow EForecastState: e_fs_can_reach is 1 and
// gives the second text.
constexpr const char* kStates[] = {"未达成", "领取", "已领取"};
const char* NameOf(State state) { return kStates[static_cast<int32_t>(state)]; }
}  // namespace

// ---- On the main screen

void ForecastPanel::Created() { Listen(UIEventEnum::OnForceRefreshForecastSys, this, &ForecastPanel::Refresh); }
void ForecastPanel::Open() { UIManager::instance().OpenAlone("UIForecastRewardPanel"); }

void ForecastPanel::Refresh() {
    // The states are renewed first, because the current entry and its state are read right after.
    ForecastDataMgr::instance().UpdateAllForecastState();
    const ForecastData* data = ForecastDataMgr::instance().GetCurrentData();
    m_forecastBtn->SetActive(data != nullptr);
    if (!data) return;
    const bool isReached = data->state == State::e_fs_can_reach;
    m_icon->SetSprite(data->def->m_forecast_icon);
    m_tipText->SetText(isReached ? "[#better]可领取[-]" : data->def->m_forecast_describe);
    m_particle->SetActive(isReached);
}

// ---- The window

void ForecastRewardPanel::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::OnForceRefreshForecastSys, this, &ForecastRewardPanel::Fill);
    Listen(UIEventEnum::OnReceiveForecastRewardSuc, this, &ForecastRewardPanel::Received);
}
void ForecastRewardPanel::Show() {
    UIPanelControl::Show();
    // Every opening drops the earlier selection. Fill then replaces 0 with the id of the entry it
    // shows, and the loop below scrolls to that row.
    m_chosen = 0;
    Fill();
    for (const auto& item : ShownRows(m_items)) {
        if (item->m_id == m_chosen) Need(item->Object().GetAbove<ScrollView>()).Reveal(item->Object());
    }
}

// Runs for each refresh, selection and opening. The selection is kept as an id and looked up anew,
// so it doesn't depend on where the entries lie in the manager's vector.
void ForecastRewardPanel::Fill() {
    const std::vector<ForecastData>& all = ForecastDataMgr::instance().Data();
    Helpers::ShowRows(m_items, all, [](ForecastItem& row, const ForecastData& data) {
        row.m_id = data.def->m_id;
        row.m_heroIcon->SetSprite(data.def->m_forecast_icon);
        row.m_description->SetText(data.def->m_forecast_describe);
        row.m_state->SetText(NameOf(data.state));
        row.m_state->SetColor(data.state == State::e_fs_can_reach ? Look::Named("jade") : Look::Named("dim"));
    });
    // The current entry is the default and the chosen id overrides it: with id 1 current and
    // m_chosen 3, entry 3 is shown. If nothing is current, the first entry steps in, and a match
    // further on still replaces it.
    const ForecastData* shown = ForecastDataMgr::instance().GetCurrentData();
    for (const ForecastData& data : all) {
        if (data.def->m_id == m_chosen || !shown) shown = &data;
    }
    // Only an empty list leaves this null, and then the details stay as they were.
    if (!shown) return;
    m_chosen = shown->def->m_id;
    // OnSelect calls Fill itself, so setting the toggles here must not report a selection.
    for (const auto& row : ShownRows(m_items)) row->m_toggle->SetQuietly(row->m_id == m_chosen);
    const ForecastRewardDef& def = *shown->def;
    m_icon->SetSprite(def.m_forecast_icon);
    m_titleText->SetText(def.m_description);
    m_when->SetText(def.m_forecast_describe);
    Prop::ShowAll(m_awards, Helpers::BuildPropData(def.m_awardItems, def.m_zhanShiRandAwardItems,
                                                   def.m_faShiRandAwardItems, def.m_daoShiRandAwardItems));
    const bool isReached = shown->state == State::e_fs_can_reach;
    m_reciveBtn->SetNormalSprite(isReached ? "btn_main" : "btn_off");  // a touch says why
    m_reciveBtn->m_label->SetColor(Look::Named(isReached ? "jadeInk" : "mute"));
    m_reciveBtn->m_label->SetText(NameOf(shown->state));
}

void ForecastRewardPanel::OnSelect(SceneObject* row) {
    m_chosen = row->Get<ForecastItem>()->m_id;
    Fill();
}
// What is next is taken, whatever the player was looking at; so he sees what he gets.
void ForecastRewardPanel::Receive() {
    m_chosen = 0;
    Fill();
    ForecastDataMgr::instance().Claim();
}

void ForecastRewardPanel::Received(int32_t id) {
    // A claim that succeeds while the window is closed leads nowhere from here: no text, and no
    // window for the reward.
    if (!IsActive()) return;
    Helpers::Say("领取成功");
    // Closed before Use, so that this window is out of the way when the next one opens.
    Close();
    ForecastDataMgr::instance().Use(id);
}

// ---- The frame in the window that it led to

void ForecastGuide::Show() {
    UIPanelControl::Show();
    // Forgets the control and the time of an earlier showing, so LateFrame searches and waits from
    // the start.
    m_control = nullptr;
    m_waited = 0;
}
void ForecastGuide::Hide() {
    UIPanelControl::Hide();
    // Takes back the handler that LateFrame added; if no control was ever framed, there is none to
    // remove.
    if (m_control) ClickGuests::Remove(m_control.Get(), {this, &ForecastGuide::OnUsed});
}

// The window has to load first; with it the frame goes.
void ForecastGuide::LateFrame() {
    constexpr float kPatience = 8;
    const ForecastData* data = ForecastDataMgr::instance().LastData();
    // Looked up by path on every frame, since the window may still be loading or may have closed
    // meanwhile.
    SceneObject* control = data ? UIRootInstrance::instance()->CheakPos(data->effectBtn) : nullptr;
    const bool isShown =
        control && FrameAround(*m_box, control, data->def->m_boxWidthOffset, data->def->m_boxHightOffset);
    m_box->Object().SetActive(isShown);
    m_waited += Clock::Delta();
    // The handler is added once, at the first frame in which the control is framed. From then on
    // m_control is set, so losing the control closes the guide at once. One that never appeared is
    // waited for: at 7.9 the guide stays, past 8 it closes.
    if (isShown && !m_control) {
        m_control = control;
        ClickGuests::Add(control, {this, &ForecastGuide::OnUsed});
    } else if (!isShown && (m_control || m_waited > kPatience)) {
        OnUsed(nullptr);
    }
}
// Serves the touch and the giving up alike, so the argument may be null and isn't read.
void ForecastGuide::OnUsed(SceneObject*) { UIManager::instance().CloseUI<UIForecastGuide>(); }

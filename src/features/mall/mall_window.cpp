/*
 * Keeps the mall window in step with MallManager, which holds the current page. A command, a tab
 * or a new showing of the window leads to Open, which stores the page, has the manager check it
 * and calls Refresh. Refresh draws tabs, goods, money and clock from the manager's data, and a
 * repeating call to ShowTime keeps the clock going in between.
 */
#include "features/mall/mall_window.h"

#include "features/mall/mall_manager.h"
#include "features/mall/offers.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(UIMallTab, (m_page, m_selete), ())
SCRIPT(UIMallControl, (m_pages, m_goods, m_purse, m_credit, m_creditNum, m_time, m_recharge), (OnPage, CZBtnClick))
SCRIPT(UIMall, (), ())

static MallManager& Mall() { return MallManager::instance(); }

void UIMallControl::Created() {
    constexpr float kEvery = 1;
    UIPanelControl::Created();
    Listen(UIEventEnum::Mall_Open, this, &UIMallControl::Later);
    CallLater(kEvery, Callback(this, &UIMallControl::ShowTime), kEvery);
}
void UIMallControl::Show() {
    UIPanelControl::Show();
    Open(Mall().m_MallType);
}
void UIMallControl::SetCommand(const std::string& command) {
    if (const auto page = ReadInt(command)) Open(static_cast<MallType>(*page));
}

void UIMallControl::OnPage(SceneObject* tab) { Open(tab->Get<UIMallTab>()->m_page); }
void UIMallControl::Open(MallType page) {
    // Stored first, because Refresh takes no page and reads it back from the manager.
    Mall().m_MallType = page;
    Mall().CheckMallByType(page);
    Refresh();
}
void UIMallControl::Frame() {
    FreshWindow::Frame();
    Mall().KeepFresh(Mall().m_MallType);
}

void UIMallControl::Refresh() {
    for (const auto& tab : m_pages) {
        tab->Object().SetActive(!Mall().GetMallItem(tab->m_page).empty());
        tab->m_selete->SetQuietly(tab->m_page == Mall().m_MallType);
    }
    m_goods->SetList(Mall().GetMallItem(Mall().m_MallType));
    ShowMoney();
    ShowTime();
}

void UIMallControl::ShowMoney() {
    constexpr int32_t kRecharge = 100006;
    const bool isForCredit = Mall().m_MallType == MallType::Credit;
    m_purse->SetActive(!isForCredit);
    m_credit->SetActive(isForCredit);
    m_creditNum->SetText(ToText(Helpers::playerData().m_credit));
    m_recharge->m_label->SetText(isForCredit ? "获取积分" : Helpers::Language(kRecharge));
}

// Until the day's discounts end.
void UIMallControl::ShowTime() {
    constexpr int32_t kLeft = 70135, kMinute = 60, kHour = 3600, kDay = 86400;
    const int64_t left = Mall().m_time - Helpers::serverTime();
    // Asks once for each end time, since this runs again and again while left stays at or below 0.
    // With m_time 1000 and server time 1000 a request goes out and m_askedAfter becomes 1000, so
    // the next call asks nothing.
    if (IsActive() && Mall().m_time != 0 && left <= 0 && m_askedAfter != Mall().m_time) {
        m_askedAfter = Mall().m_time;
        MallManager::Request(MallType::Discount);
    }
    const bool isShown = Mall().m_MallType == MallType::Discount && left > 0;
    // With 93784 seconds left this gives 1 day, 2 hours and 3 minutes; the last 4 seconds are
    // dropped.
    m_time->SetText(isShown ? Helpers::Language(kLeft, left / kDay, left % kDay / kHour, left % kHour / kMinute) : "");
}

void UIMallControl::CZBtnClick() {
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    // The same test picks the button's text in ShowMoney, so the two have to change together.
    if (Mall().m_MallType == MallType::Credit)
        UIManager::instance().OpenInstead("UINewLottery");
    else
        UIHelper::OpenRechargeWnd();
}

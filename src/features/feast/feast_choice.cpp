/*
 * Sells multiples of what the feast pays. Each Show rebuilds the rows from the price list in the
 * global settings, and a row keeps its multiple and its price. A click reads both from the row
 * above the button, checks the money and sends the order. The window closes when the feast is quit
 * or its activity ends.
 */
#include "features/feast/feast_choice.h"

#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "net/pending_requests.h"
#include "net/servers.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "proto/activity_map.pb.h"

SCRIPT(FeastBtnInfos, (m_times, m_consumeNum), ())
SCRIPT(UIFeastRewardChooseWnd, (m_infos), (BtnOnClick))
SCRIPT(UIFeastRewardChoose, (), ())

void UIFeastRewardChooseWnd::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::FeastQuit, this, &UIFeastRewardChooseWnd::Close);
    Listen(UIEventEnum::ActivityDailyClose, this, &UIFeastRewardChooseWnd::EventIsOver);
}
void UIFeastRewardChooseWnd::EventIsOver(int32_t event) {
    if (ActivityManager::instance().GetActivity(event)->type() == Activity_Type::Feast) Close();
}
void UIFeastRewardChooseWnd::Show() {
    UIPanelControl::Show();
    Refresh();
}

void UIFeastRewardChooseWnd::Refresh() {
    constexpr int32_t kTimes = 301802011;
    const GlobalVariableDef* settings = Helpers::globalVariable();
    OrderedMap<int32_t, int32_t> prices;
    for (const std::vector<int32_t>& entry : TableHelper::GetListIntArray(settings ? settings->m_map_exp_gold : "")) {
        // Shorter entries are passed over. The multiple is the key, so when it occurs twice the
        // later price replaces the earlier one.
        if (entry.size() >= 2) prices[entry[0]] = entry[1];
    }
    Helpers::ShowRows(m_infos, prices, [](FeastBtnInfos& row, const std::pair<int32_t, int32_t>& price) {
        row.times = price.first;
        row.cost = price.second;
        row.m_times->SetText(Helpers::Language(kTimes, row.times));
        row.m_consumeNum->SetText(Money::Price(Currency_Type::Shoe_Type, row.cost));
    });
}

void UIFeastRewardChooseWnd::BtnOnClick(SceneObject* button) {
    const FeastBtnInfos& chosen = *button->GetAbove<FeastBtnInfos>();
    if (!Money::CanPay(Currency_Type::Shoe_Type, chosen.cost)) return;
    ProtoNetWorkMessage::c2gs_buy_map_exp request;
    request.set_times(chosen.times);
    // The purchase is reported only if SendOnce says that the request went out; the report doesn't
    // wait for the server's answer.
    if (SendOnce(request, {GameCode::cmd_gs2c_buy_map_exp}))
        Raise(ReportEventEnum::GoldPurchurse, Format("皇城挂机倍数:{0}", chosen.times), 1, chosen.cost);
}

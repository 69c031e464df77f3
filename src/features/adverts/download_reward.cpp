/*
 * Shows how far the full resources have come down and lets the player claim the gift for them.
 * While it is shown it asks for the progress every three seconds; the answer comes back as an
 * event to GetRate, which moves the bar and frees the button at 100.
 */
#include "features/adverts/download_reward.h"

#include "config/settings.h"
#include "features/adverts/advert_requests.h"
#include "features/updates/resource_download.h"
#include "framework/core/ui_events.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"

SCRIPT(UIDownload, (), ())
SCRIPT(DownloadReward, (m_processSlider, m_processLabel, m_items, m_button), (ButtonClick))

void DownloadReward::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::DownloadRate, this, &DownloadReward::GetRate);
    // Shut until GetRate hears that everything is there; nothing here shuts it again after that.
    m_button->SetEnabled(false);
}

void DownloadReward::Show() {
    constexpr float kEvery = 3;
    UIPanelControl::Show();
    PropList gift;
    for (const ItemStack& each :
         ConstDefineDefManager::instance().GetPropListEx(ConstDefine::Download).value_or(std::vector<ItemStack>())) {
        gift.push_back(std::make_shared<PropData>(each.m_id, each.m_number));
    }
    Prop::ShowAll(m_items, gift);
    // Asks at once, so the bar need not wait three seconds for its first number.
    Send();
    // Ends an earlier round of calls, so that showing the window twice does not leave two running.
    StopCall("ask");
    CallLater(kEvery, {this, &DownloadReward::Send}, kEvery, "ask");
}
void DownloadReward::Hide() {
    StopCall("ask");
    UIPanelControl::Hide();
}
void DownloadReward::Send() { ResourceDownloadMgr::instance().GetDownloadProportion(); }

// 0 is told once all is there.
void DownloadReward::GetRate(int32_t num) {
    if (num == 0) num = 100;
    m_processSlider->SetQuietly(static_cast<float>(num) / 100);
    m_processLabel->SetText(ToText(num) + "%");
    if (num >= 100) m_button->SetEnabled(true);
}

void DownloadReward::ButtonClick() {
    AdvertRequests::TakeDownloadGift();
    Close();
}

/*
 * Draws a card for one kind of prayer and lets the player pray from it. The PrayShow event asks
 * for a redraw, and Refresh fills the card from UIPrayDataMgr. A press checks gold and the daily
 * limit, and once the manager has sent the request the card plays a one-second effect without
 * looking at the reply.
 */
#include "features/prayer/pray_window.h"

#include "config/item_tables.h"
#include "config/shop_tables.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"

SCRIPT(PrayItem,
       (m_kind, m_titleName, m_hint, m_prayGetNum, m_prayCount, m_consumeNum, m_crit, m_effect, m_cost, m_icon,
        m_reward, m_prayBtn),
       (PrayOnClick))
SCRIPT(UIPrayWindow, (), ())
SCRIPT(UIQifu, (), ())

void PrayItem::Created() { Listen(UIEventEnum::PrayShow, this, &PrayItem::Later); }
void PrayItem::Enabled() {
    // PlayEffect leaves the button disabled until its reset, so a card that is shown again starts
    // from rest.
    ResetEffectState();
    FreshPage::Enabled();
}

int32_t PrayItem::MaxCount() const {
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    // Without a VIP row the limit is 0, so any prayer that is left ends at ShowGoVip in
    // PrayOnClick.
    if (!vip) return 0;
    return static_cast<PrayType>(m_kind) == PrayType::GoldPray ? vip->m_pray_b_ingot_times : vip->m_pray_coins_times;
}

void PrayItem::Refresh() {
    constexpr int32_t kCoinName = 301500001, kGoldName = 301500002;
    const bool isGold = static_cast<PrayType>(m_kind) == PrayType::GoldPray;
    const PrayData* data = UIPrayDataMgr::instance().Find(static_cast<PrayType>(m_kind));
    m_titleName->SetText(Helpers::Language(isGold ? kGoldName : kCoinName));
    UIPrayDataMgr::instance().Next(static_cast<PrayType>(m_kind)).Look();
    // A card without data still gets its title; the rest stays as it was.
    if (!data) return;
    const bool isLeft = data->times != 0, isFree = data->cost == 0;
    m_hint->SetText(!isLeft ? ""
                    : data->needTimes < 2
                        ? Format("这次收获 [#gold]{0}[-] 倍", data->multiple)
                        : Format("再祈 [#gold]{0}[-] 次，收获 [#gold]{1}[-] 倍", data->needTimes, data->multiple));
    const ItemDef* item = ItemDefManager::instance().GetDataByID(data->itemId);
    m_reward->SetSprite(item ? item->m_bagicon : "");
    m_prayGetNum->SetText(TableHelper::GetNumberString(data->number));
    // times is the number of the next prayer, so one less is done: 4 with a limit of 10 shows
    // "3/10".
    m_prayCount->SetText(isLeft ? Format("{0}/{1}", data->times - 1, MaxCount()) : "0");
    m_cost->SetActive(!isFree);
    Meaning::Set(m_prayBtn->Object(), data->cost);
    m_consumeNum->SetText(Format(Helpers::playerData().m_gold < data->cost ? "[#worse]{0}[-]" : "{0}", data->cost));
    // A cost of 0 covers two cases, and isLeft tells the free prayer from the used-up day.
    m_prayBtn->m_label->SetText(!isFree ? (isGold ? "绑元祈福" : "金币祈福") : isLeft ? "免费祈福" : "次数已满");
}

void PrayItem::PrayOnClick() {
    const PrayData* data = UIPrayDataMgr::instance().Find(static_cast<PrayType>(m_kind));
    if (!data || data->times == 0) return;
    // Gold comes before the limit, so a player short of both hears about the gold first.
    if (Helpers::playerData().m_gold < data->cost) return UIHelper::ShowNoGold();
    if (data->times > MaxCount()) return UIHelper::ShowGoVip();
    if (UIPrayDataMgr::instance().Pray(static_cast<PrayType>(m_kind))) PlayEffect(*data);
}

void PrayItem::PlayEffect(const PrayData& data) {
    constexpr float kSeconds = 1;
    m_prayBtn->SetEnabled(false);
    m_effect->SetActive(true);
    // The multiple and the plain icon exclude each other: needTimes 1 shows "×3" for a multiple of
    // 3, needTimes 2 the icon.
    m_crit->Object().SetActive(data.needTimes < 2);
    m_crit->SetText(Format("×{0}", data.multiple));
    m_icon->SetActive(data.needTimes >= 2);
    CallLater(kSeconds, Callback(this, &PrayItem::ResetEffectState), 0, "effect");
}
void PrayItem::ResetEffectState() {
    m_prayBtn->SetEnabled(true);
    m_effect->SetActive(false);
    m_crit->Object().SetActive(false);
    m_icon->SetActive(true);
}

void UIPrayWindow::Show() {
    UIPanelControl::Show();
    UIPrayDataMgr::Request();  // a new day brings new ones
}

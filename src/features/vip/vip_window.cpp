/*
 * Fills the VIP window from VIPHelper's level records and the player's own data. Refresh draws the
 * progress towards the next level first, then the list of levels, and last, through ShowLevel, the
 * details of the chosen one; choosing another level repeats only that last part. Both claim
 * buttons go through VIPHelper::Claim after a look at the bag and redraw nothing here, so a new
 * state shows up with the next refresh.
 */
#include "features/vip/vip_window.h"

#include "config/shop_tables.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/choice_list.h"
#include "ui/claim_button.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/main_character.h"
#include "units/revive_hint.h"

SCRIPT(VipInfoItem, (m_name, m_dot), ())
SCRIPT(VipContentItem, (m_text), ())
SCRIPT(VipPrepaidPanel,
       (m_level, m_progressText, m_need, m_chosenTitle, m_condition, m_dailyNote, m_progress, m_levels, m_privileges,
        m_gift, m_daily, m_gifts, m_claimGift, m_claimDaily, m_giftPrice),
       (CloseBtnCallBack))
SCRIPT(UIVipPrepaid, (), ())

namespace {
// Levels count from 0, so the highest is one less than their number.
constexpr int32_t kHighest = VIPHelper::kLevels - 1;

const VIPHelper& Vip() { return VIPHelper::instance(); }
int32_t Reached() { return Helpers::playerData().m_vipLevel; }

ClaimButton::State ButtonOf(VipAwardState_Type state) {
    using S = ClaimButton::State;
    // The three button states follow the award: CantGet shows as Open, CanGet as Reached, and
    // whatever else remains as Taken.
    return state == VipAwardState_Type::CantGet ? S::Open : state == VipAwardState_Type::CanGet ? S::Reached : S::Taken;
}

// "text;text,value".
std::vector<std::string> PrivilegesOf(const VIP& vip) {
    // Each piece names a language text by number, with an optional value to fill in: "501;502,30"
    // gives text 501 as it stands and text 502 with 30. A piece whose number is 0 or cannot be
    // read is left out.
    std::vector<std::string> lines;
    for (const std::string& line : Split(vip.m_info ? vip.m_info->m_vipIntorduce : "", ';')) {
        const std::vector<std::string> parts = Split(line, ',');
        const int32_t text = ReadInt(parts[0]).value_or(0);
        if (text != 0) lines.push_back(parts.size() == 2 ? Helpers::Language(text, parts[1]) : Helpers::Language(text));
    }
    return lines;
}
}  // namespace

void VipPrepaidPanel::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::VipReminder, this, &VipPrepaidPanel::Later);
    m_levels->onChosen = {this, &VipPrepaidPanel::ShowLevel};
    m_claimGift->onClick = {this, &VipPrepaidPanel::ClaimGift};
    m_claimDaily->onClick = {this, &VipPrepaidPanel::ClaimDaily};
}

void VipPrepaidPanel::Show() {
    UIPanelControl::Show();
    // No level equals -1, so the Refresh below turns the list to the player's own level at each
    // opening.
    m_reached = -1;
    Refresh();
}

void VipPrepaidPanel::Refresh() {
    ShowProgress();
    // The number given for a row must be its level, because Chosen hands the list's choice to
    // ShowLevel, which uses it as an index into Datas.
    m_levels->Show<VipInfoItem>(
        Vip().GetVipListByLevel(kHighest), [](const VIP* vip) { return vip->m_info ? vip->m_info->m_viplevel : 0; },
        [](VipInfoItem& row, const VIP* vip) {
            row.m_name->SetText(vip->m_info ? vip->m_info->m_vipName : "");
            // A gift that must be bought gets no dot, even while it can be had.
            row.m_dot->SetActive(vip->IsFree() && vip->state == VipAwardState_Type::CanGet);
        });
    // A refresh while the window is open leaves the player's choice alone unless his level has
    // changed. At VIP 0 the list turns to level 1, the first one worth reaching for.
    if (m_reached != Reached()) m_levels->Prefer(std::max(Reached(), 1));
    m_reached = Reached();
    ShowLevel();
}

void VipPrepaidPanel::ShowProgress() {
    constexpr int32_t kVip = 100003;
    const int32_t reached = Reached(), paid = Helpers::playerData().m_totalGold;
    const VipDef* next = Vip().GetDef(reached + 1);
    // With 300 paid and 500 needed the bar stands at 0.6, the text reads 300/500 and 200 are still
    // to pay. At the top level there is no next record: the bar is full and the text shows the
    // needed sum on both sides, whatever was really paid.
    const int32_t needed = next ? next->m_money : Vip().GetID(reached);
    m_level->SetText(Helpers::Language(kVip, reached));
    m_progress->SetValue(next && needed > 0 ? static_cast<float>(paid) / static_cast<float>(needed) : 1);
    m_progressText->SetText(Format("{0}/{1}", next ? paid : needed, needed));
    m_need->SetText(next ? Format("再充 [#gold]{0}[-] 元宝升至 VIP{1}", std::max(needed - paid, 0), reached + 1)
                         : "已是最高等级");
    // In a REVIEW runtime the bar and the call to pay more are filled but stay hidden.
    m_progress->Object().SetActive(Game::GSRuntimeType != EGSRuntimeType::REVIEW);
    m_need->Object().SetActive(Game::GSRuntimeType != EGSRuntimeType::REVIEW);
}

int32_t VipPrepaidPanel::Chosen() const { return static_cast<int32_t>(m_levels->Chosen()); }

void VipPrepaidPanel::ShowLevel() {
    constexpr int32_t kTitle = 100001, kTotal = 100002;
    const int32_t level = Chosen(), reached = Reached();
    const VIP& vip = Vip().Datas().at(static_cast<std::size_t>(level));
    // A level without a record in the tables has nothing to show, so its whole part is hidden and
    // the lines below can rely on m_info.
    m_gifts->SetActive(vip.m_info != nullptr);
    if (!vip.m_info) return;
    m_chosenTitle->SetText(Helpers::Language(kTitle, level) + (level == reached ? " (当前)" : ""));
    m_condition->SetText(Helpers::Language(kTotal, vip.m_info->m_money));
    Helpers::ShowRows(m_privileges, PrivilegesOf(vip),
                      [](VipContentItem& row, const std::string& text) { row.m_text->SetText(text); });

    Prop::ShowAll(m_gift, vip.vipReward());
    m_claimGift->Show(ButtonOf(vip.state), "不可领取", false);
    const int32_t price = vip.m_info->m_buygold;
    m_claimGift->m_take->m_label->SetText(price > 0 ? "购买" : "可领取");
    m_giftPrice->Set(Currency_Type::Shoe_Type, price);
    // The price vanishes for a free gift and also once a bought one has been taken.
    m_giftPrice->Object().SetActive(price > 0 && ButtonOf(vip.state) != ClaimButton::State::Taken);

    // Only today's gift of the player's own level is there to be taken.
    Prop::ShowAll(m_daily, vip.DailyReward());
    m_claimDaily->m_take->m_label->SetText("可领取");
    // For a player at level 3, level 5 shows its daily gift as out of reach and level 3 shows its
    // real state. Level 2 has no button, and the note points to level 3 instead.
    m_claimDaily->Show(ButtonOf(level > reached ? VipAwardState_Type::CantGet : vip.dailyState), "不可领取", false);
    m_claimDaily->Object().SetActive(level >= reached);
    m_dailyNote->SetText(level < reached ? Format("每日领取 VIP{0} 的", reached) : "");
}

void VipPrepaidPanel::ClaimGift() {
    constexpr int32_t kReallyBuy = 902361;
    const int32_t level = Chosen(), price = Vip().BuyMoney(level);
    // Level and gift are copied into the closure, because the answer to the question below may
    // come after the list has been turned to another level.
    const auto claim = [level, gift = Vip().Datas().at(static_cast<std::size_t>(level)).vipReward()] {
        if (!Helpers::BagIsFull(gift, true)) VIPHelper::Claim(VIPHelper::Award::OfLevel, level);
    };
    if (price == 0) return claim();
    UIHelper::Ask(Helpers::Language(kReallyBuy, price, level), {this, [claim, price] {
                                                                    // The gold is counted when the player agrees and not
                                                                    // when he is asked, since it may change in between.
                                                                    if (UIHelper::GetGold() < price)
                                                                        UIHelper::ShowNoGold();
                                                                    else
                                                                        claim();
                                                                }});
}
void VipPrepaidPanel::ClaimDaily() {
    // The daily gift goes by the level the player has reached, not by the one chosen in the list.
    const PropList gift = Vip().Datas().at(static_cast<std::size_t>(Reached())).DailyReward();
    if (!Helpers::BagIsFull(gift, true)) VIPHelper::Claim(VIPHelper::Award::OfDay, Reached());
}

// Who came here out of need is asked again how he wants to live on.
void VipPrepaidPanel::CloseBtnCallBack() {
    Close();
    if (MainCharacter::IsDead()) UIReviveHint::Ask(ReviveHint::g_killer);
}

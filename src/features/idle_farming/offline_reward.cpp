/*
 * Keeps what the role earned while nobody played it, and runs the window in which it is claimed
 * once, twice or five times. The server's message fills OfflineRewardManager through Init; the
 * window opens at once or on entering the game, and Refresh fills it from there. A button leads to
 * Claim, for the paid ones by way of Buy, which checks the gold first. The window is closed by the
 * server's answer, or by a timer after a free claim.
 */
#include "features/idle_farming/offline_reward.h"

#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/skill_tables.h"
#include "features/vip/vip_helper.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/servers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "player/money.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(OfflineReward,
       (m_title, m_offlineTime, m_offlineTimeTips, m_offlineExp, m_Vip3, m_Vip3Exp, m_Vip6, m_Vip6Exp, m_price2,
        m_price3, m_items),
       (Button1OnClick, Button2OnClick, Button3OnClick))
SCRIPT(UIOfflineReward, (), ())

namespace {
OfflineRewardManager& Rewards() { return OfflineRewardManager::instance(); }
void OpenWindow() {
    if (Rewards().offlineTime() > 0) UIManager::instance().OpenUI<UIOfflineReward>();
}
// Renewed when the role leaves, so that the next one doesn't find this one's reward.
const Step s_leaveRole{LeaveRole::OfflineRewardManager, &OfflineRewardManager::Renew};
const Step s_enterRole{EnterRole::OfflineRewardManager, &OpenWindow};
}  // namespace

// Prices come as "2,100;5,400".
OfflineRewardManager::OfflineRewardManager() {
    // "2,100;5,400" gives m_dic[2] = 100 and m_dic[5] = 400. The keys are the values of
    // Offline_Type. A part without exactly two pieces is skipped, and a number that can't be read
    // counts as 0.
    for (const std::string& part : Split(Helpers::offlineExp()->m_cost, ';')) {
        const std::vector<std::string> pieces = Split(part, ',');
        if (pieces.size() == 2) m_dic[ReadInt(pieces[0]).value_or(0)] = ReadInt(pieces[1]).value_or(0);
    }
}
// A type without a price costs nothing, as Free does when the list starts at 2.
int32_t OfflineRewardManager::Get(Offline_Type type) const {
    const auto found = m_dic.find(static_cast<int32_t>(type));
    return found == m_dic.end() ? 0 : found->second;
}

// Before the first map stands the window waits.
void OfflineRewardManager::Init(int32_t time, int32_t exp, PropList items) {
    m_offlineTime = time;
    m_offlineExp = exp;
    m_data = std::move(items);
    // If it is too early, the data stays here and s_enterRole opens the window later.
    if (!SceneHelper::IsChanging() && UIManager::instance().GetUI("UIMain")) OpenWindow();
}

void OfflineReward::ReadLevels() {
    const ConstDefineDef* row =
        ConstDefineDefManager::instance().GetDataByID(static_cast<int32_t>(ConstDefine::OffLineVip));
    if (!row) return;
    const std::vector<std::string> pieces = Split(row->m_value_list, ';');
    // The first piece goes to vip3, the second to vip6. The first unreadable one ends the loop, so
    // a bad second piece still leaves vip3 set.
    for (std::size_t i = 0; i < 2; ++i) {
        const auto level = i < pieces.size() ? ReadInt(pieces[i]) : std::nullopt;
        if (!level) return DebugHelper::LogError(DebugTypeEnum::OtherLog, "离线经验vip等级配置错误");
        (i == 0 ? vip3 : vip6) = *level;
    }
}

void OfflineReward::Show() {
    UIPanelControl::Show();
    // A timer from an earlier claim may still be running, and would close the window that has just
    // been opened again.
    StopAllCalls();
    // Must come before Refresh, which shows both levels and compares the player's own with them.
    ReadLevels();
    Refresh();
}

void OfflineReward::Refresh() {
    constexpr int32_t kTitle = 900296, kTime = 900288, kWhy = 900327, kExp = 900289;
    constexpr Color kGray{0.5f, 0.5f, 0.5f, 1}, kYellow{1, 0.92157f, 0.01569f, 1};
    const int32_t minutes = Rewards().offlineTime() / 60;
    m_title->SetText(Helpers::Language(kTitle));
    m_offlineTime->SetText(Helpers::Language(kTime, minutes / 60, minutes % 60));
    m_offlineTimeTips->SetText(Helpers::Language(kWhy));
    m_offlineExp->SetText(Helpers::Language(kExp, Rewards().offlineExp()));

    // In percent, and 0 for a level without a row. It is 64 bits wide because the product may
    // outgrow 32: 30 percent of 100000000 passes through 3000000000 before the division.
    const auto share = [](int32_t level) {
        const VipDef* def = VIPHelper::instance().GetDef(level);
        return int64_t{def ? def->m_offline_exp : 0};
    };
    const int64_t exp = Rewards().offlineExp();
    m_Vip3->SetText(Format("(VIP{0}额外奖励)", vip3));
    m_Vip6->SetText(Format("(VIP{0}额外奖励)", vip6));
    m_Vip3Exp->SetText(ToText(share(vip3) * exp / 100));
    // The second line shows what the higher level adds to the first, not its whole share.
    m_Vip6Exp->SetText(ToText(exp * (share(vip6) - share(vip3)) / 100));
    const int32_t own = Helpers::playerData().m_vipLevel;
    m_Vip3->SetColor(own >= vip3 ? kYellow : kGray);
    m_Vip3Exp->SetColor(own >= vip3 ? Look::Named("better") : kGray);
    m_Vip6->SetColor(own >= vip6 ? kYellow : kGray);
    m_Vip6Exp->SetColor(own >= vip6 ? Look::Named("better") : kGray);

    m_price2->SetText(Money::Price(Currency_Type::Shoe_Type, Rewards().Get(Offline_Type::Double)));
    m_price3->SetText(Money::Price(Currency_Type::Shoe_Type, Rewards().Get(Offline_Type::FiveTime)));
    Prop::ShowAll(m_items, Rewards().data());
}

// Nothing else closes the window. A request has arrived where the link still stands: whoever hears nothing has nothing
// left to claim, unless it was his gold that was refused.
void OfflineReward::Claim(Offline_Type type) {
    constexpr float kPatience = 10;
    OfflineRewardManager::RewardReceive(type);
    if (type != Offline_Type::Free) return;
    // The count is taken at the press. If the link was renewed since, the claim itself may have
    // been lost, so the window stays and can be used again.
    CallLater(kPatience, [this, asked = MapServer::instance().ConnectionCount()] {
        if (asked == MapServer::instance().ConnectionCount()) Close();
    });
}
void OfflineReward::Button1OnClick() { Claim(Offline_Type::Free); }
void OfflineReward::Button2OnClick() { Buy(Offline_Type::Double); }
void OfflineReward::Button3OnClick() { Buy(Offline_Type::FiveTime); }

void OfflineReward::Buy(Offline_Type type) {
    constexpr int32_t kNoGold = 100016, kTopUp = 70339;
    // Exactly the price is enough. Short of it nothing is sent, so no claim is left open to block
    // the other buttons.
    if (UIHelper::GetGold() >= Rewards().Get(type)) return Claim(type);
    // The left button only closes the hint; the right one closes it and goes on to the recharge
    // window.
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, Helpers::Language(kNoGold),
                                                          UIHelper::GetCancalWord(), &UICommonHint::Close,
                                                          Helpers::Language(kTopUp), [] {
                                                              UICommonHint::Close();
                                                              UIHelper::OpenRechargeWnd();
                                                          });
}

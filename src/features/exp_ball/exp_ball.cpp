/*
 * Shows the experience ball on the main screen and the window in which it is used, either plainly
 * or with the larger VIP share. The button follows UpdateExpBtn and opens the window. The window
 * remembers its ball by id and looks it up again for each redraw and before use, so changes in the
 * bag do no harm. The VIP level decides which choice is open and what the texts say.
 */
#include "features/exp_ball/exp_ball.h"

#include "config/shop_tables.h"
#include "features/main_screen/main_panel.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"

SCRIPT(ExpBallBtn, (m_button, m_expBtn), (OnClick))
SCRIPT(ExpBallPanel,
       (m_normalSelect, m_vipSelect, m_normalLable, m_vipLabel, m_vipCount, m_name, m_showItem, m_receive),
       (SelectVip, ReceiveExp))
SCRIPT(UIExpBallPanel, (), ())
static const MainScreenPart s_part{"ExpBall", UIAnchorEnum::BottomLeft};

namespace {
constexpr int32_t kNeedsVip = 1012, kNormal = 304503001, kVip = 304503002;

// "1.5,3": how much more it is, and how often a day.
struct VipShare {
    float rate = 0;
    int32_t times = 0;
};
// "1.5,3" gives a rate of 1.5 and 3 times. A level without a row, or a text with fewer than two
// parts, gives zeros, as does a number that can't be read.
VipShare ShareOf(int32_t vipLevel) {
    const VipDef* def = VIPHelper::instance().GetDef(vipLevel);
    const std::vector<std::string> parts = Split(def ? def->m_expball_get : "", ',');
    if (parts.size() < 2) return {};
    return {ReadFloat(parts[0]).value_or(0), ReadInt(parts[1]).value_or(0)};
}
bool IsVip() { return Helpers::playerData().m_vipLevel > 0; }
}  // namespace

// ---- The button

void ExpBallBtn::Created() {
    Listen(UIEventEnum::UpdateExpBtn, this, &ExpBallBtn::UpdateBtn);
    // The event tells only of later changes, so the first look is taken here.
    UpdateBtn();
}
void ExpBallBtn::UpdateBtn() {
    const std::shared_ptr<Item> ball = Helpers::GetCurrentEXPItem();
    // The item is there even when the player has no ball; its missing info is what hides the
    // button.
    m_button->SetActive(ball->info() != nullptr);
    if (ball->info()) m_expBtn->SetSprite(ball->info()->m_bagicon);
}
void ExpBallBtn::OnClick() { UIManager::instance().OpenUI<UIExpBallPanel>()->SetCommand(""); }

// ---- The window

void ExpBallPanel::Show() {
    UIPanelControl::Show();
    // Starts with the current ball; SetCommand may put another in its place afterwards.
    SetPanel(*Helpers::GetCurrentEXPItem());
}
void ExpBallPanel::SetCommand(const std::string& ballId) {
    // An unreadable id is looked up as 0. When nothing is found, the ball from Show stays.
    if (const auto ball = Helpers::playerData().m_items->GetPackageItemByID(ReadLong(ballId).value_or(0)))
        SetPanel(*ball);
}

// Also sets the choice, which ShowBall leaves alone so that a redraw from Frame doesn't undo what
// the player picked.
void ExpBallPanel::SetPanel(const Item& ball) {
    ShowBall(ball);
    (IsVip() ? m_vipSelect : m_normalSelect)->SetValue(true);
}

void ExpBallPanel::Frame() {
    if (!m_seen.IsOld()) return;
    const auto ball = Helpers::playerData().m_items->GetPackageItemByID(m_ball);
    // When the ball is gone from the bag, the current one takes its place.
    ShowBall(ball ? *ball : *Helpers::GetCurrentEXPItem());
}

void ExpBallPanel::ShowBall(const Item& ball) {
    const VipShare share = ShareOf(Helpers::playerData().m_vipLevel);
    // ReceiveExp uses the ball with this id, so it has to be the one the texts describe.
    m_ball = ball.ID();
    Meaning::Set(m_receive->Object(), m_ball);
    m_name->SetText(ball.ColoredName());
    m_showItem->Set(std::make_shared<PropData>(ball.ItemID(), 1));
    m_showItem->SetNumber("X1");
    m_normalLable->SetText(Helpers::Language(kNormal, 1, TableHelper::GetNumberString(ball.Param2())));
    // A ball worth 1000 at a rate of 1.5 is shown as 1500.
    const float more = static_cast<float>(ball.Param2()) * share.rate;
    m_vipLabel->SetText(Helpers::Language(kVip, share.rate, TableHelper::GetNumberString(more)));
    m_vipCount->SetText(IsVip() ? Format("今日 {0}/{1} 次", ExpBallData::instance().m_currentVipCount, share.times)
                                : "");
}

void ExpBallPanel::SelectVip() {
    if (IsVip()) return;
    Helpers::Say(kNeedsVip);
    // Puts the choice back, so that a player without VIP doesn't stay on the one he can't use.
    m_normalSelect->SetValue(true);
}

// The bag may have been sorted meanwhile.
void ExpBallPanel::ReceiveExp() {
    const auto ball = Helpers::playerData().m_items->GetPackageItemByID(m_ball);
    // Leaves before Close, so the window stays open for the other choice.
    if (m_vipSelect->Value() && !IsVip()) return Helpers::Say(kNeedsVip);
    // The plain use is sent as 0, the VIP one as the ball's own use type. If the ball is gone
    // nothing is sent, and the window closes all the same.
    if (ball) Helpers::SendUseItemMsg(*ball, 1, m_vipSelect->Value() ? ball->UseType() : 0);
    Close();
}

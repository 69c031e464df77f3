/*
 * Offers a dead player the ways to revive and asks MainCharacter for the one he picks. Ask stores
 * the killer's name before it opens the panel, because Enabled builds its text from it. Enabled
 * also sets the deadline, and Frame then checks each time whether the player lives again or his
 * time is up. The labels show what Enabled read, but ReviveHere and ReviveStrong read tokens, gold
 * and price again when pressed.
 */
#include "units/revive_hint.h"

#include "config/settings.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/main_character.h"

SCRIPT(ReviveHint, (m_text, m_tips, m_normal, m_strong, m_normalIcon, m_ways, m_contest),
       (ReviveHere, GoHome, ReviveStrong, ReviveInContest))
SCRIPT(UIReviveHint, (), ())

namespace {
constexpr int32_t kToken = 46000000, kStrongCosts = 4, kBeatenBy = 30109;
constexpr const char* kGoldIcon = "Yuanbao";

int32_t Tokens() { return Helpers::playerData().m_items->GetPackageIDItemNum(kToken); }
int32_t Price() {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    return settings ? settings->m_recoverLifeGold : 0;
}
// On its field there is one way, and nobody is sent home.
bool IsContest() { return SceneHelper::s_currentMapType() == Map_Type::KungFu; }
}  // namespace

void UIReviveHint::Ask(const std::string& killer) {
    ReviveHint::g_killer = killer;
    UIManager::instance().CloseAllUI();
    if (const Ref<IUIPanel> card = UIManager::instance().GetUI("UIGoodsTips")) UIManager::instance().CloseUI(*card);
    Raise(UIEventEnum::OverGuide);
    UICommonHint::Close();
    UIRootInstrance::instance()->ShieldAllUI(true);
    UIManager::instance().OpenUI<UIReviveHint>();
}

void ReviveHint::Enabled() {
    constexpr int64_t kWaits = 30;
    // Counted in whole seconds of server time: opened at 1000700 ms, the deadline is 1000 + 30 =
    // 1030. Frame still shows 0 during second 1030 and sends him home at 1031.
    m_until = ServerClock::Milliseconds() / 1000 + kWaits;
    const int32_t tokens = Tokens();
    const bool isContest = IsContest();
    m_ways->SetActive(!isContest);
    m_contest->SetActive(isContest);
    m_text->SetText(g_killer.empty() ? ""
                    : isContest      ? Helpers::Language(kBeatenBy, Literal(g_killer))
                                     : Format("{0} 击杀了你！", "[#worse]" + Literal(g_killer) + "[-]"));
    // Tokens go before gold here as in ReviveHere: with 3 tokens the label shows the lantern and
    // 3, with none the gold icon and the price.
    m_normalIcon->SetSprite(tokens > 0 ? "paper-lantern" : kGoldIcon);
    m_normal->SetText(ToText(tokens > 0 ? tokens : Price()));
    m_strong->SetText(ToText(Price() * kStrongCosts));
    const auto mark = [](Label& label, bool isEnough) { label.SetColor(Look::Named(isEnough ? "paper" : "worse")); };
    mark(*m_normal, tokens > 0 || UIHelper::GetGold() >= Price());
    mark(*m_strong, UIHelper::GetGold() >= Price() * kStrongCosts);
}

void ReviveHint::Frame() {
    constexpr int32_t kCountDown = 901120;
    // ReviveHere and ReviveStrong leave the panel open after their request, so this is what closes
    // it once the character is no longer dead.
    if (!MainCharacter::IsDead()) return Close();
    if (IsContest()) return;
    const int64_t left = m_until - ServerClock::Milliseconds() / 1000;
    if (left < 0) return GoHome();
    m_tips->SetText(Helpers::Language(kCountDown, left));
}

// Requests no revival: he must choose again once he has the gold. Both buttons close the question,
// the second before it offers the recharge.
void ReviveHint::AskForGold() {
    constexpr int32_t kNotEnough = 100016, kTopUp = 100032;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Helpers::Language(kNotEnough), UIHelper::GetCancalWord(), [] { UICommonHint::Close(); },
        Helpers::Language(kTopUp),
        [] {
            UICommonHint::Close();
            UIHelper::OfferRecharge();
        });
}

void ReviveHint::ReviveHere() {
    const bool isFree = Tokens() > 0;
    // Gold matters only when no token is left, so a player with one token and no gold still gets
    // through.
    if (!isFree && UIHelper::GetGold() < Price()) return AskForGold();
    if (!MainCharacter::RequestRecoverLife(isFree ? RecoverType::UseRecoverToken : RecoverType::NormalGold)) return;
    if (!isFree) Raise(ReportEventEnum::GoldPurchurse, "复活", 1, Price());
}
void ReviveHint::GoHome() {
    // Frame calls this too when time runs out. The fighting flag is cleared only if the request
    // went through, but the panel closes either way.
    if (MainCharacter::IsDead() && MainCharacter::RequestRecoverLife(RecoverType::ComebackHome))
        MainCharacter::instance()->m_control->m_fightsOn = false;
    Close();
}
void ReviveHint::ReviveStrong() {
    if (UIHelper::GetGold() < Price() * kStrongCosts) return AskForGold();
    if (!MainCharacter::RequestRecoverLife(RecoverType::StrongRevocer)) return;
    // Set only after the request was accepted, so a refused one leaves neither this mark nor a
    // reported purchase.
    GameGlobalData::instance().BStrongRelive = true;
    Raise(ReportEventEnum::GoldPurchurse, "强力复活", 1, Price() * kStrongCosts);
}
void ReviveHint::ReviveInContest() {
    MainCharacter::RequestRecoverLife(RecoverType::ContestField);
    Close();
}

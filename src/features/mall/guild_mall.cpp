/*
 * Shows the guild's shop beside the player's contribution. Enabled asks for the page if it is
 * missing or outdated and draws the offers already held; the answer comes back as the Guild_Mall
 * event and goes through OnMall.
 */
#include "features/mall/guild_mall.h"

#include "features/mall/mall_manager.h"
#include "features/mall/offers.h"
#include "framework/core/ui_events.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"

SCRIPT(UIGuildMallFace, (m_goods, m_league_devote), ())

void UIGuildMallFace::Created() { Listen(UIEventEnum::Guild_Mall, this, &UIGuildMallFace::OnMall); }
void UIGuildMallFace::Enabled() {
    MallManager::instance().CheckMallByType(MallType::Guild);
    OnMall(MallType::Guild);
    FreshPage::Enabled();
}
void UIGuildMallFace::Frame() {
    MallManager::instance().KeepFresh(MallType::Guild);
    FreshPage::Frame();
}

void UIGuildMallFace::OnMall(MallType type) {
    // The event can arrive while the window is closed; Enabled then fills the list when it opens.
    if (type == MallType::Guild && IsActive()) m_goods->SetList(MallManager::instance().GetMallItem(type));
}
void UIGuildMallFace::Refresh() { m_league_devote->SetText(UIHelper::GetLeagueDevote(false)); }

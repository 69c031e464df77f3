/*
 * Fills the guild's donation page with a row for each entry of the donation table, and sends a
 * donation when a row's button is pressed. Two guild events call Later, and Refresh writes the
 * counts and all rows anew, so colours and buttons follow the present state.
 */
#include "features/guild/donation_page.h"

#include "config/codes.h"
#include "config/guild_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "player/money.h"
#include "ui/ui_helper.h"

SCRIPT(UIDonationNode, (m_name, m_cost, m_get1, m_get2, m_picture, m_type, m_button), (Give))
SCRIPT(UIDonation, (m_node, m_labText, m_lefttime), ())

void UIDonationNode::SetData(const DonationDef& def) {
    constexpr int32_t kForGiver = 300606002, kForGuild = 300606001;
    // Only the pointer is kept for Give, so the entry must stay where it is for as long as the row
    // does.
    m_def = &def;
    m_name->SetText(Helpers::Language(def.m_name));
    m_picture->SetSprite(def.m_icon);
    m_type->SetSprite(Helpers::GetIconWithCurrencyType(def.m_costtype));
    m_cost->SetText(UIHelper::MoneyTransform(def.m_cost, true));
    // At a cost of 100, owning 99 gives "worse" and owning 100 gives "paper".
    m_cost->SetColor(Look::Named(Helpers::GetNumWithCurrencyType(def.m_costtype) < def.m_cost ? "worse" : "paper"));
    m_get1->SetText(Helpers::Language(kForGiver, def.m_get1));
    m_get2->SetText(Helpers::Language(kForGuild, def.m_get2));
    // This depends on the donations left to the player, not on his money, which Give checks when
    // he presses.
    m_button->SetEnabled(GuildInfo::instance().HavCanDonation());
}

void UIDonationNode::Give() {
    if (!m_def) return;
    if (Money::CanPay(m_def->m_costtype, m_def->m_cost)) GuildRequests::Donate(m_def->m_iD);
}

void UIDonation::Created() {
    Listen(UIEventEnum::Guild_Ref_Info, this, &UIDonation::Later);
    Listen(UIEventEnum::Guild_TaskInfo, this, &UIDonation::Later);
}

void UIDonation::Refresh() {
    constexpr int32_t kADay = 304201002, kLeft = 300606003;
    const GuildInfo& guild = GuildInfo::instance();
    m_labText->SetText(Helpers::Language(kADay, guild.GetDonationTimesTotal()));
    m_lefttime->SetText(Helpers::Language(kLeft, guild.DonationsLeft()));
    Helpers::ShowRows(m_node, DonationDefManager::instance().data(),
                      [](UIDonationNode& node, const DonationDef& def) { node.SetData(def); });
}

/*
 * Draws the page of the war for the sand city: who holds it, the time left, the guilds that
 * applied and the awards that can be claimed. Opening it sends two requests and draws at once from
 * what GuildInfo already holds; SetData runs again whenever Guild_BastionOpen is raised. The
 * buttons only send requests or show and hide the panel of applicants, so a new award state
 * appears when SetData next reads it. In between, Frame keeps the time label and the join button
 * current.
 */
#include "features/city_war/sandcastle_page.h"

#include "config/guild_tables.h"
#include "features/city_war/sand_city_manager.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "ui/prop.h"

SCRIPT(SandcastleItem, (m_name, m_rewards, m_drawBtn, m_getOver), (DrawBtnCallBack))
SCRIPT(SandcastleApplicant, (m_guildname, m_guildlevel, m_guildnum, m_guildfight), ())
SCRIPT(UISandcastle,
       (m_now, m_nowguild, m_round, m_labLeftTime, m_rule, m_items, m_applicants, m_showGuildPanel, m_nobody,
        m_appluJoinBtn),
       (ShowGuildCallBack, CloseShowGuild, ApplyJoinCallBack))

namespace {
BastionWar& War() { return GuildInfo::instance().m_bastion; }
bool IsWarmUp() { return War().war_round_type == 1; }
std::string OrNobody(const std::string& name) { return name.empty() ? "无" : Literal(name); }
}  // namespace

// Only the losers' award is for the second side.
void SandcastleItem::SetData(const SandcastleDef& def) {
    enum : int32_t { kLosers = 3 };
    enum : int32_t { kCanBeHad = 1, kTaken };
    constexpr int32_t kNames = 800001750;
    m_award = def.m_id;
    // Award ids count from 1 and awards from 0, so id 1 reads awards[0]. An id of 0 would turn
    // into a huge unsigned number and fail the size check below.
    const auto place = static_cast<std::size_t>(m_award - 1);
    // Award 3 needs host type 2 and the others need 1. An award of the other side gets state 0,
    // which shows neither the button nor the mark.
    const bool isFor = War().m_HostType == (m_award == kLosers ? 2 : 1);
    const int32_t state = isFor && place < War().awards.size() ? War().awards[place] : 0;
    m_name->SetText(Helpers::Language(kNames + m_award));
    // Kept for DrawBtnCallBack, which checks the bag for just these gifts before it asks for the
    // award.
    m_gifts = Helpers::BuildPropData(IsWarmUp() ? def.m_preheat_reward : def.m_reward);
    Prop::ShowAll(m_rewards, m_gifts);
    m_drawBtn->Object().SetActive(state == kCanBeHad);
    m_getOver->SetActive(state == kTaken);
}
void SandcastleItem::DrawBtnCallBack() {
    if (!Helpers::BagIsFull(m_gifts, true)) GuildRequests::TakeBastionAward(m_award);
}

void UISandcastle::Created() { Listen(UIEventEnum::Guild_BastionOpen, this, &UISandcastle::SetData); }
void UISandcastle::Enabled() {
    GuildRequests::BastionWar();
    GuildRequests::BastionApplicants();
    m_showGuildPanel->SetActive(false);
    SetData();
}

void UISandcastle::SetData() {
    constexpr int32_t kRules = 901109, kMoreRules = 901311, kRewards = 906102, kWarmUpRewards = 906103;
    m_now->SetText(OrNobody(War().host_player_name));
    m_nowguild->SetText(OrNobody(War().host_league_name));
    m_round->SetText(Helpers::Language(IsWarmUp() ? kWarmUpRewards : kRewards));
    ShowTimeLeft();
    ShowApplicants();
    // The two texts are joined first, so one pass turns each written /n of either into a line
    // break.
    m_rule->SetText(Replace(Helpers::Language(kRules) + Helpers::Language(kMoreRules), "/n", "\n"));
    Helpers::ShowRows(m_items, SandcastleDefManager::instance().data(),
                      [](SandcastleItem& item, const SandcastleDef& def) { item.SetData(def); });
}

void UISandcastle::Frame() {
    // exchange stores the new second and returns the old one, so the label is rewritten only when
    // the server's second changes.
    if (const int64_t now = Helpers::serverTime(); std::exchange(m_second, now) != now) ShowTimeLeft();
}
void UISandcastle::ShowTimeLeft() {
    constexpr int32_t kNotYet = 70396, kHours = 100501012, kMinutes = 100501010, kOver = 100501011, kBattle = 800001750,
                      kTwoHours = 7200;
    constexpr int32_t kOpen = 2;  // the server lets players in
    const auto data = SandCityManager::m_Data();
    const int64_t start = data ? data->startTime() : 0, left = start - Helpers::serverTime();
    const bool isRunning = SandCityManager::IsRunning(), mayEnter = isRunning && War().m_ActivityState == kOpen;
    m_appluJoinBtn->SetActive(mayEnter);
    // The order matters: without a start time left is far below zero, so that case must come
    // before the tests of left. 7200 seconds still show as 2 whole hours, 7199 as 119 minutes and
    // 59 seconds. A war that is running but not yet open reads as not yet, not as over.
    m_labLeftTime->SetText(mayEnter            ? Helpers::Language(kBattle)
                           : start == 0        ? Helpers::Language(kNotYet)
                           : left >= kTwoHours ? Helpers::Language(kHours, left / 3600)
                           : left > 0          ? Helpers::Language(kMinutes, left / 60, left % 60)
                           : isRunning         ? Helpers::Language(kNotYet)
                                               : Helpers::Language(kOver));
}
void UISandcastle::ApplyJoinCallBack() { SandCityManager::RequestEnterSandCity(); }

void UISandcastle::ShowGuildCallBack() { m_showGuildPanel->SetActive(true); }
// Fills the rows even while the panel is hidden, so ShowGuildCallBack has only to show it.
void UISandcastle::ShowApplicants() {
    m_nobody->SetActive(War().m_BastionApplyList.empty());
    Helpers::ShowRows(m_applicants, War().m_BastionApplyList,
                      [](SandcastleApplicant& row, const BastionWar::Applicant& guild) {
                          row.m_guildname->SetText(Literal(guild.name));
                          row.m_guildlevel->SetText(Format("{0}级", guild.level));
                          row.m_guildnum->SetText(Format("{0}/{1}", guild.count, guild.max_count));
                          row.m_guildfight->SetText(ToText(guild.fight));
                      });
}
void UISandcastle::CloseShowGuild() { m_showGuildPanel->SetActive(false); }

/*
 * Shows the siege in two places: the window with castellans, applicants, history and rewards, and
 * the board that stands on the screen during the siege itself. Both draw from NewBastionManager
 * and NewBastionTime and keep no siege data of their own. They draw what is at hand as soon as
 * they open, send a request for more, and draw again on NewBastionUI. The window's times are also
 * renewed on NewBastionWarTime.
 */
#include "features/siege/new_bastion_window.h"

#include "combat/auto_realize.h"
#include "config/map_config.h"
#include "features/map_goals/target_manager.h"
#include "features/siege/new_bastion_time.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "scene/map_data.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(NewBastionModelInfo, (m_hostName, m_none, m_model), ())
SCRIPT(ApplyItem, (m_rank, m_name, m_leader, m_applyCount), ())
SCRIPT(BastionRewardItem, (m_props), ())
SCRIPT(NewBastion,
       (m_playerList, m_applyItemList, m_rewardItemList, m_activityTime, m_zhanLingLeague, m_zhanlingDay,
        m_historyContent, m_historyObj, m_rewardPreviewObj, m_nobody),
       (OnRule, OnHistory, OnReward, CloseBoards, OnApply, OnEnter))
SCRIPT(UINewBastion, (), ())

namespace {
NewBastionManager& Siege() { return NewBastionManager::instance(); }

std::string Two(int32_t number) { return (number < 10 ? "0" : "") + ToText(number); }
std::string HourOf(const DateTime& time) { return Two(time.Hour()) + ":" + Two(time.Minute()); }
// Month, day, hour and minute are padded, so the third of June at eight in the evening reads
// 2026-06-03 20:00.
std::string Moment(const DateTime& time) {
    return Format("{0}-{1}-{2} {3}", time.Year(), Two(time.Month()), Two(time.Day()), HourOf(time));
}
}  // namespace

// A host without a name counts as vacant. The office keeps its seat that way, and the castellans
// after it don't move up.
void NewBastionModelInfo::Set(const HostInfo* host) {
    if (host && host->name.empty()) host = nullptr;
    m_none->SetActive(!host);
    m_model->Object().SetActive(host != nullptr);
    m_hostName->SetText(host ? Literal(host->name) : "");
    if (!host) return;
    // A copy, so that the wings go from this figure alone and the manager's host keeps them.
    PlayerLook look = host->look;
    look.m_wingId = look.m_wingViewId = 0;  // five pairs of wings would cover each other
    m_model->SetEquipment(look);
}

void NewBastion::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::NewBastionUI, this, &NewBastion::ShowApplyList);
    Listen(UIEventEnum::NewBastionWarTime, this, &NewBastion::ShowTimes);
}
void NewBastion::Show() {
    UIPanelControl::Show();
    // The panel can be shown again after it was left with a board open.
    CloseBoards();
    ShowApplyList();
    NewBastionManager::SendOpenMsg();
}

// Each second: the next siege's day comes with the end of this one, and midnight takes a day from its holder.
void NewBastion::ShowTimes(const std::string& /*left*/) {
    const NewBastionTime& time = NewBastionTime::instance();
    m_activityTime->SetText(Moment(time.StartTime()) + "-" + HourOf(time.EndTime()));
    if (Siege().HostName.empty()) return;
    // Counted from date to date, not in full 24 hours: with the end on Wednesday 20:30, Monday
    // 23:00 still gives 2 days, and Wednesday morning gives 0, which has its own text.
    const auto days =
        std::chrono::duration_cast<std::chrono::days>(time.EndTime().Date() - Helpers::DTServerTime().Date());
    m_zhanlingDay->SetText(days.count() > 0 ? Format("还可占领 {0} 天", days.count()) : "今日再见分晓");
}

void NewBastion::ShowApplyList() {
    // The argument isn't used. The times are drawn here too because the days left depend on
    // whether there is a holder, which new data may change.
    ShowTimes("");
    std::vector<const HostInfo*> hosts;
    // Pointers into CurrentHost, good only while that list isn't changed; they don't outlive this
    // call.
    for (const HostInfo& host : Siege().CurrentHost) hosts.push_back(&host);
    // The lowest league_level takes the first seat, and equal ones keep the order they came in.
    // Sorting the pointers leaves the manager's list alone.
    std::ranges::stable_sort(hosts, {}, &HostInfo::league_level);
    // Seats without a host are set too, or they would go on showing the one before. Hosts beyond
    // the last seat aren't shown.
    for (std::size_t i = 0; i < m_playerList.size(); ++i) m_playerList[i]->Set(i < hosts.size() ? hosts[i] : nullptr);
    const auto& guilds = Siege().ApplyLeagueList;
    m_nobody->SetActive(guilds.empty());
    Helpers::ShowRows(m_applyItemList, guilds, [](ApplyItem& row, const NewCitadelApplyRank& guild, int32_t index) {
        // The rank is the place in the list, counted from 1; the number of applicants doesn't
        // decide it here.
        row.m_rank->SetText(ToText(index + 1));
        row.m_name->SetText(Literal(guild.league_name));
        row.m_leader->SetText(Literal(guild.leader_name));
        row.m_applyCount->SetText(ToText(guild.num));
    });
    ShowHistory();
    if (!Siege().HostName.empty()) m_zhanLingLeague->SetText(Literal(Siege().HostName));
}

void NewBastion::ShowHistory() {
    constexpr int32_t kEntry = 303000005;
    std::string text;
    // One line for each siege in the order of the list, with line breaks between them and none at
    // the end.
    for (const NewCitadelHistory& siege : Siege().HistoryList) {
        if (!text.empty()) text += "\n";
        text += Helpers::Language(kEntry, Moment(DateTime::FromUnixSeconds(siege.time)), Literal(siege.league_name));
    }
    m_historyContent->SetText(text.empty() ? "还没有人占领过王城。" : text);
}

void NewBastion::OnRule() {
    constexpr int32_t kRule = 303000004, kTitle = 303000003;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRule),
                                                                     Helpers::Language(kTitle));
}
void NewBastion::OnHistory() { m_historyObj->SetActive(true); }
void NewBastion::OnReward() {
    m_rewardPreviewObj->SetActive(true);
    const auto rewards = NewBastionManager::RewardDic();
    // Row i takes entry i, so the rows of the layout and the entries of RewardDic have to keep the
    // same order.
    for (std::size_t i = 0; i < m_rewardItemList.size(); ++i) Prop::ShowAll(m_rewardItemList[i]->m_props, rewards[i]);
}
void NewBastion::CloseBoards() {
    m_historyObj->SetActive(false);
    m_rewardPreviewObj->SetActive(false);
}

void NewBastion::OnEnter() {
    constexpr int32_t kTooSoon = 21125000, kNotYet = 70079;
    // Only a request that was sent closes the window. The two refusals say why and leave it open;
    // the second names the level that is needed.
    switch (Siege().EnterMap()) {
        case NewBastionManager::Entry::Asked: return Close();
        case NewBastionManager::Entry::TooSoon: return Helpers::Say(kTooSoon);
        case NewBastionManager::Entry::NotYet: return Helpers::Say(kNotYet, Siege().GetEnterBastionLevel());
    }
}

// ---- In the siege

namespace {
// How long it still lasts, who has the flag, and when that wins.
class NewBastionInfoface : public TargetBase {
public:
    void Created() override { Listen(UIEventEnum::NewBastionUI, this, &NewBastionInfoface::RefreshTimeAndLeague); }
    void Open() override {
        // The base comes first because RefreshTimeAndLeague does nothing while the object is
        // inactive.
        TargetBase::Open();
        RefreshTimeAndLeague();
        NewBastionManager::RequestBastionInfo();
    }

    // Walks to the first monster in the map's configuration and fights it, so the flag has to stay
    // first in that list. Without a map or monsters nothing happens.
    void FindFlag() {
        const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(GameGlobalData::instance().mapData().m_mapID);
        const auto* monsters = map ? map->Get<MonsterXmlConfig>() : nullptr;
        if (monsters && !monsters->m_data.empty())
            AutoRealize::instance().BeginFindWayAndReachTargetAutoFight({0, monsters->m_data.front().position});
    }

    Ref<Countdown> m_countdown, m_leagueCountdown;
    Ref<Label> m_leagueGetFlag, m_vectory, m_des;

private:
    void RefreshTimeAndLeague() {
        constexpr int32_t kNobody = 306400001, kHolder = 306400002, kHold = 306400003, kMore = 306400004;
        // The board listens from its creation on, so the event can also come while it is hidden.
        // Open catches up on what was skipped.
        if (!Object().IsActiveSelf()) return;
        const std::string& holder = Siege().mNowLeagueName;
        // Two clocks: this one runs to the siege's appointed end, the other to the moment when
        // holding the flag wins.
        m_countdown->Until(NewBastionTime::instance().EndTime().ToUnixSeconds());
        m_leagueCountdown->Until(Siege().mWinLeagueEndTime);
        m_leagueGetFlag->SetText(holder.empty() ? Helpers::Language(kNobody)
                                                : Helpers::Language(kHolder, Literal(holder)));
        m_vectory->SetText(holder.empty() ? "" : Helpers::Language(kHold));
        m_des->SetText(holder.empty() ? "" : Helpers::Language(kMore));
    }
};
SCRIPT(NewBastionInfoface, (m_countdown, m_leagueCountdown, m_leagueGetFlag, m_vectory, m_des), (FindFlag))
const MapGoal s_goal{"UINewBastionInfoface", {Map_Type::NewBastion}};
}  // namespace

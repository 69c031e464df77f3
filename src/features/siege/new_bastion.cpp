/*
 * Keeps the client's picture of the siege and turns the server's messages into it. The activity's
 * row supplies level and times, requests go out through the manager, and the handlers in kSiege
 * pass the answers to its methods, which store them and mostly raise NewBastionUI. The end of the
 * siege is told as a window on its map and as a line of text elsewhere.
 */
#include "features/siege/new_bastion.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "features/activity_lobby/invitations.h"
#include "features/dungeons/challenge_result.h"
#include "features/guild/guild_info.h"
#include "features/siege/new_bastion_time.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/widgets/markup.h"
#include "proto/siege.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/window_inquiry.h"

using namespace ProtoNetWorkMessage;

namespace {
// Used by the invitation and by the event EnterMap raises about it, so both carry the same text.
constexpr int32_t kInvitation = 303000008;
NewBastionManager& Siege() { return NewBastionManager::instance(); }

// The row says when and where; it has no page of its own.
class NewBastionActivityData : public DailyUsualActivityDataBase {
public:
    // SetData keeps the address of the row, not a copy, so the row has to outlive its use in the
    // manager. Until this has run, EnterMap answers NotYet.
    explicit NewBastionActivityData(const ActivityDef& def) : DailyUsualActivityDataBase(def) {
        Siege().SetData(def);
        NewBastionTime::instance().SetData(def.DaysNum, def.m_times);
    }
};
const ActivityRecord<NewBastionActivityData> s_record{Activity_Type::NewBastion};

// NewBastionActivityData fills the two together, so they are also renewed together.
const Step s_leaveRole{LeaveRole::NewBastionManager, [] {
                           NewBastionManager::Renew();
                           NewBastionTime::Renew();
                       }};
// The flag may have changed hands meanwhile. It is asked for only on the siege's own map, and the
// answer arrives in ReceiveBastionInfo.
const Step s_resume{Resume::NewBastionManager, [] {
                        if (SceneHelper::s_currentMapType() == Map_Type::NewBastion)
                            NewBastionManager::RequestBastionInfo();
                    }};
// The name is tested first: without one nobody has won, whatever IsWin says. With one, whoever
// isn't in the winning guild reads the text of defeat, players without a guild included.
std::string Result() {
    constexpr int32_t kNobody = 306400001, kWon = 306400005, kLost = 306400006;
    if (Siege().mNowLeagueName.empty()) return Helpers::Language(kNobody);
    return Helpers::Language(Siege().IsWin ? kWon : kLost, Literal(Siege().mNowLeagueName));
}
// The function runs when the outcome is asked for, so ReceiveBastionWinLeague must have stored the
// name and IsWin by then.
const MapOutcome s_outcome{Map_Type::NewBastion,
                           [] { return ChallengeOutcome{{.isWon = Siege().IsWin, .text = Result()}}; }};

const WindowInquiry s_window{"UINewBastion", &NewBastionManager::SendOpenMsg};

void OnBegun(const gs2c_newcitadel_has_open&) {
    // Without a row the level needed is 1000, so a player below that isn't invited before the
    // activity is known.
    if (Helpers::level() < Siege().GetEnterBastionLevel()) return;
    Invitations::Call("NewBastion", Helpers::Language(kInvitation), [] { Siege().EnterMap(); });
}

void OnApplied(const gs2c_apply_newcitadel_war& reply) {
    // Sent whatever the code says, so the list is brought up to date after a refusal too.
    NewBastionManager::SendOpenMsg();  // the player's guild stands there now, or did before
    Helpers::IsRefused(reply.ret_code(),
                       {{1, 303000010}, {2, 303000011}, {3, 303000012}, {4, 303000013}, {5, 303000014}});
}

const Processers kSiege{
    {GameCode::cmd_gs2c_newcitadel_info, [](const gs2c_newcitadel_info& message) { Siege().Refresh(message); }},
    {GameCode::cmd_gs2c_newcitadel_historyinfo,
     [](const gs2c_newcitadel_historyinfo& message) {
         std::vector<NewCitadelHistory> history;
         for (const newcitadel_history& each : message.historys()) history.push_back({each.time(), each.league_name()});
         Siege().SetHistory(std::move(history));
     }},
    {GameCode::cmd_gs2c_newcitadel_has_open, OnBegun},
    {GameCode::cmd_gs2c_apply_newcitadel_war, OnApplied},
    {GameCode::cmd_gs2c_get_bastion_end_time,
     [](const gs2c_get_bastion_end_time& message) { Siege().ReceiveBastionInfo(message); }},
    {GameCode::cmd_gs2c_bastion_end, [](const gs2c_bastion_end& message) { Siege().ReceiveBastionWinLeague(message); }},
};
}  // namespace

std::array<PropList, NewBastionManager::kOutcomes> NewBastionManager::RewardDic() {
    // The order has to follow Outcome, as the index of a key becomes the index of its reward: the
    // third key fills LosersLeader.
    constexpr ConstDefine kKeys[] = {ConstDefine::BastionWinLeaderReward, ConstDefine::BastionWinMemberReward,
                                     ConstDefine::BastionFailLeaderReward, ConstDefine::BastionFailMemberReward};
    std::array<PropList, kOutcomes> rewards;
    for (std::size_t i = 0; i < kOutcomes; ++i) {
        const auto list = ConstDefineDefManager::instance().GetPropList(kKeys[i]);
        // A setting that can't be read leaves its row empty, and the other rows keep their places.
        for (const ItemStack& stack : list.value_or(std::vector<ItemStack>()))
            rewards[i].push_back(std::make_shared<PropData>(stack));
    }
    return rewards;
}

int32_t NewBastionManager::GetEnterBastionLevel() const {
    constexpr int32_t kNever = 1000;
    return data ? data->m_level : kNever;
}

// Only a request that really goes out starts the one-second wait; a refusal for the level doesn't.
// After a request at 5.0, a touch at 5.4 is TooSoon, and one at 6.0 is let through.
NewBastionManager::Entry NewBastionManager::EnterMap() {
    constexpr float kBetween = 1;
    if (m_lastEnterReq && m_lastEnterReq->GetPassTime() < kBetween) return Entry::TooSoon;
    // The pointer is tested first, since the level is read through it.
    if (!data || Helpers::level() < data->m_level) return Entry::NotYet;
    m_lastEnterReq.emplace();
    Raise(UIEventEnum::Judge_Close_Hint, Helpers::Language(kInvitation));
    ActivityManager::ReqPreEnterActivityMap(data->m_iD);
    return Entry::Asked;
}

void NewBastionManager::SendOpenMsg() { MapServer::instance().Send(c2gs_open_newcitadel()); }
void NewBastionManager::RequestBastionInfo() { MapServer::instance().Send(c2gs_get_bastion_end_time()); }
void NewBastionManager::Apply() {
    c2gs_apply_newcitadel_war request;
    request.set_type(1);
    request.set_count(0);
    SendOnce(request, {GameCode::cmd_gs2c_apply_newcitadel_war});
}

// Each message brings the whole state, so both lists are emptied before they are filled; otherwise
// every refresh would append the same hosts and guilds again.
void NewBastionManager::Refresh(const gs2c_newcitadel_info& message) {
    CurrentHost.clear();
    for (const castellan_info& info : message.host_info()) CurrentHost.emplace_back(info);
    ApplyLeagueList.clear();
    for (const newcitadel_apply_rank& guild : message.data())
        ApplyLeagueList.push_back(
            {guild.isdefense(), guild.league_name(), guild.leader_name(), guild.num(), guild.time()});
    // Sorts by isdefense, then the greater num, then the earlier time. Guilds with (0, 5), (1, 40)
    // and (1, 90) come out as (0, 5), (1, 90), (1, 40). Full ties keep the server's order.
    std::ranges::stable_sort(ApplyLeagueList, {}, [](const NewCitadelApplyRank& guild) {
        // Widened before the sign is turned, because the lowest 32-bit value has no positive
        // counterpart in 32 bits.
        return std::tuple(guild.isdefense, -int64_t{guild.num}, guild.time);
    });
    HostName = message.league_name();
    Raise(UIEventEnum::NewBastionUI);
}
void NewBastionManager::SetHistory(std::vector<NewCitadelHistory> history) {
    HistoryList = std::move(history);
    // Sorted here, so HistoryList is in order of time whatever order the server sends.
    std::ranges::stable_sort(HistoryList, {}, &NewCitadelHistory::time);
    Raise(UIEventEnum::NewBastionUI);
}

// Whoever had the flag from the first has to hold it for another time than who took it.
void NewBastionManager::ReceiveBastionInfo(const gs2c_get_bastion_end_time& message) {
    mNowLeagueName = message.league_name();
    const auto holds = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::NewBastionWarTime);
    // Both times are needed, one for each case below. If the setting is missing or too short,
    // nothing is added to the start or to the moment of capture.
    const bool isKnown = holds && holds->size() >= 2;
    // While nobody has the flag there is no end to reckon, and mWinLeagueEndTime keeps its former
    // value.
    if (!mNowLeagueName.empty()) {
        // A time of 0 means the flag hasn't been taken since the start. With holding times of 600
        // and 300 and a start at 1000, the first holder wins at 1600; a guild that took the flag
        // at 1500 wins at 1800.
        mWinLeagueEndTime = message.timeseconds() == 0
                                ? NewBastionTime::instance().StartTime().ToUnixSeconds() + (isKnown ? (*holds)[0] : 0)
                                : message.timeseconds() + (isKnown ? (*holds)[1] : 0);
    }
    Raise(UIEventEnum::NewBastionUI);
}

// Name and IsWin are stored before anything is shown, because Result reads both, for the line of
// text as well as for s_outcome.
void NewBastionManager::ReceiveBastionWinLeague(const gs2c_bastion_end& message) {
    NewBastionTime::instance().Decide();
    mNowLeagueName = message.league_name();
    // Membership is tested first, so that a player without a guild can't win by an id that happens
    // to match.
    IsWin = GuildInfo::instance().HaveGuild() && message.league_id() == GuildInfo::instance().Leagueid();
    // During a change of map the player counts as away, and gets the line of text instead of the
    // window.
    const bool isThere = SceneHelper::s_currentMapType() == Map_Type::NewBastion && !SceneHelper::IsChanging();
    if (!isThere) return Helpers::Say(Result());
    UIManager::instance().OpenUI("UIChallengeResult");
}

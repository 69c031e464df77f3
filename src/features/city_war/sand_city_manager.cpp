/*
 * Keeps the client's picture of the sand city war and the ways into it. Server messages arrive
 * through kWar: InitMsg and UpdateMsg write the statues' holders into the activity's data,
 * UpdateScore replaces ScoreInfo, and each then raises an event for the widgets that show it. The
 * statues live in SandCityWarActivityData, which is built from the tables, so without a planned
 * war the holders have nowhere to go. Entry goes through RequestEnterSandCity, whether from the
 * invitation or from the button of the main screen.
 */
#include "features/city_war/sand_city_manager.h"

#include "config/activity_tables.h"
#include "config/cells.h"
#include "config/guild_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/activity_lobby/invitations.h"
#include "features/chat/marquee.h"
#include "features/dungeons/challenge_result.h"
#include "features/guild/guild_info.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "platform/widgets/markup.h"
#include "proto/siege.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
// Also serves to find the question again: Judge_Close_Hint is raised with this same text, so both
// sides must build it alike.
constexpr int32_t kInvitation = 100501005;

SandCityManager& War() { return SandCityManager::instance(); }

const ActivityRecord<SandCityWarActivityData> s_record{Activity_Type::SandCityWar};
const Step s_leaveRole{LeaveRole::SandCityManager, &SandCityManager::Renew};
const MapOutcome s_outcome{
    Map_Type::SandCityWar, [] {
        constexpr int32_t kScore = 100501031;
        const int64_t own = GuildInfo::instance().Leagueid();
        // A guild that isn't among the scores is shown with 0.
        const auto score = std::ranges::find(War().ScoreInfo, own, &BastionScore::league_id);
        return ChallengeOutcome{{.isWon = War().isWinner(own),
                                 .text = Helpers::Language(kScore, score == War().ScoreInfo.end() ? 0 : score->score)}};
    }};
const Processers kWar{
    {GameCode::cmd_gs2c_bastion_info, [](const gs2c_bastion_info& message) { War().InitMsg(message); }},
    {GameCode::cmd_gs2c_update_bastion_info, [](const gs2c_update_bastion_info& message) { War().UpdateMsg(message); }},
    {GameCode::cmd_gs2c_update_bastion_score,
     [](const gs2c_update_bastion_score& message) { War().UpdateScore(message); }},
};

// A score, and the news when a guild reaches it.
std::vector<std::pair<int32_t, int32_t>> Thresholds() {
    constexpr ConstDefine kKeys[] = {ConstDefine::sandWarScorelow, ConstDefine::sandWarScorenormal,
                                     ConstDefine::sandWarScorehigh, ConstDefine::sandWarScoreAmostWin,
                                     ConstDefine::SandWarWonScore};
    const auto& constants = ConstDefineDefManager::instance();
    std::vector<std::pair<int32_t, int32_t>> all;
    for (const ConstDefine key : kKeys) {
        // One constant holds both halves: its number is the score, its string the id of the text.
        // Where the string is no number, there is no news for that score.
        const auto text = ReadInt(constants.GetConstString(key));
        if (!text) continue;
        const int32_t score = constants.GetConstInt(key);
        // Two constants may hold the same score. The later text then replaces the earlier, so that
        // one step brings one piece of news; the winning score stands last and prevails.
        const auto known = std::ranges::find(all, score, &std::pair<int32_t, int32_t>::first);
        if (known != all.end())
            known->second = *text;
        else
            all.emplace_back(score, *text);
    }
    return all;
}
}  // namespace

SandCityWarActivityData::SandCityWarActivityData(const ActivityDef& def) : DailyUsualActivityDataBase(def) {
    constexpr std::size_t kStatues = 3;
    const BastionDef* city = BastionDefManager::instance().GetDataByID(1);
    if (!city) return;
    const std::vector<std::string> places = Split(city->m_pos, ';');
    for (const int32_t id : Cells::Places(city->m_statues, ';')) {
        // Zeros are skipped and three statues are the limit, which InitMsg relies on.
        if (id == 0 || statues.size() == kStatues) continue;
        SandStatue& statue = statues.emplace_back(SandStatue{.id = id});
        // Counts the statues kept, not the ids read: with the ids 0;7;8, statue 7 takes the first
        // place and 8 the second.
        const std::size_t i = statues.size() - 1;
        const auto parts = i < places.size() ? Split(places[i], ',') : std::vector<std::string>();
        // A place needs three parts, and an unreadable one counts as 0. A statue without a place
        // is logged but kept, so that the later ones keep their index.
        if (parts.size() == 3) {
            statue.pos = {ReadFloat(parts[0]).value_or(0), ReadFloat(parts[1]).value_or(0),
                          ReadFloat(parts[2]).value_or(0)};
        } else {
            DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("statue {0} of the sand city has no place", id));
        }
    }
}
void SandCityWarActivityData::Open() {
    DailyUsualActivityDataBase::Open();
    // Who has no guild or stands in the city already isn't asked.
    if (SandCityManager::IsOpenToHim())
        Invitations::Call(ToText(id()), Helpers::Language(kInvitation), &SandCityManager::RequestEnterSandCity);
}
void SandCityWarActivityData::Close() {
    DailyUsualActivityDataBase::Close();
    Raise(UIEventEnum::Judge_Close_Hint, Helpers::Language(kInvitation));
}

std::shared_ptr<SandCityWarActivityData> SandCityManager::m_Data() {
    return ActivityManager::instance().Get<SandCityWarActivityData>(Activity_Type::SandCityWar);
}
// It may be won before its hour is over.
bool SandCityManager::IsRunning() {
    const auto data = m_Data();
    const int64_t now = Helpers::serverTime();
    // The end is exclusive: in the very second of endTime the war no longer runs.
    return data && data->state() == ActivityState_Type::Open && data->startTime() <= now && now < data->endTime();
}
int32_t SandCityManager::WonScore() {
    return ConstDefineDefManager::instance().GetConstInt(ConstDefine::SandWarWonScore);
}

// ---- The ways there

bool SandCityManager::IsOpenToHim() {
    return IsRunning() && GuildInfo::instance().GetIsUnLock(false) && GuildInfo::instance().HaveGuild() &&
           SceneHelper::s_currentMapType() != Map_Type::SandCityWar;
}

// Leads to the city while the war runs, otherwise to the guild's page, with a word on why there is
// nothing to join. A player without a guild gets the page alone.
void SandCityManager::OnClickMainUI() {
    constexpr int32_t kNoWar = 100501007, kNotYet = 70396;
    enum : int32_t { kNone, kPrepares, kOpen };
    if (!GuildInfo::instance().GetIsUnLock(true)) return;
    if (!GuildInfo::instance().HaveGuild()) return OpenGuildSand();
    const int32_t state = GuildInfo::instance().m_bastion.m_ActivityState;
    if (state == kOpen && IsRunning()) {
        // On the city's map the button does nothing, as the return below skips the page too.
        if (IsOpenToHim()) UIHelper::Ask(Helpers::Language(kInvitation), &SandCityManager::RequestEnterSandCity);
        return;
    }
    const auto data = m_Data();
    const bool hasBegun = data && Helpers::serverTime() > data->startTime();
    OpenGuildSand();
    // Before the start, state 0 is ordinary and the page opens without a word. The hints come
    // after the call that opens the page.
    if (state == kNone && hasBegun) UIHelper::ShowHintOnlyOK(Helpers::Language(kNoWar));
    if (state == kPrepares) UIHelper::ShowHintOnlyOK(Helpers::Language(kNotYet));
}

void SandCityManager::OpenGuildSand() {
    // The guild window is opened in the callback handed over with the event, not here; its command
    // is sent just when the window could be opened.
    Raise(UIEventEnum::BottomBtns, false, [] {
        if (const Ref<IUIPanel> guild = UIManager::instance().OpenUI("UIGuild")) guild->SetCommand("4");
    });
}

void SandCityManager::RequestEnterSandCity() {
    const auto data = m_Data();
    // Checked before the windows are closed, so that without a planned war the screen stays as it
    // is.
    if (!data) return;
    UIManager::instance().CloseAllUI();
    ActivityManager::ReqPreEnterActivityMap(data->id());
}

// ---- The server's words

void SandCityManager::InitMsg(const gs2c_bastion_info& message) {
    const auto data = m_Data();
    if (!data) return DebugHelper::LogError(DebugTypeEnum::GameLogicLog, "沙城数据为空");
    Raise(UIEventEnum::Judge_Close_Hint, Helpers::Language(kInvitation));  // the player is there already
    const std::string names[] = {message.league_name1(), message.league_name2(), message.league_name3()};
    for (std::size_t i = 0; i < data->statues.size(); ++i) {
        // The constructor keeps at most three statues, so the index can't run past the three
        // names. The order of the names is that of the table's statues.
        data->statues[i].league_name = names[i];
        Raise(UIEventEnum::SandCityWarUpdateInfo, data->statues[i].id);
    }
}
void SandCityManager::UpdateMsg(const gs2c_update_bastion_info& message) {
    const auto data = m_Data();
    if (!data) return DebugHelper::LogError(DebugTypeEnum::GameLogicLog, "沙城数据为空");
    const auto statue = std::ranges::find(data->statues, message.id(), &SandStatue::id);
    if (statue != data->statues.end()) statue->league_name = message.league_name();
    // Raised for an unknown id as well; SandCityWar looks the id up itself and ignores it.
    Raise(UIEventEnum::SandCityWarUpdateInfo, message.id());
}

void SandCityManager::UpdateScore(const gs2c_update_bastion_score& message) {
    // The new list is gathered apart, because the loop still compares with the old scores in
    // ScoreInfo.
    std::vector<BastionScore> scores;
    for (const bastion_score& each : message.info()) {
        scores.push_back({each.league_id(), each.rank(), each.rankname(), each.score()});
        const auto before = std::ranges::find(ScoreInfo, each.league_id(), &BastionScore::league_id);
        // The first report of a guild brings no news, or whoever joins late would hear of
        // thresholds passed long ago.
        if (before == ScoreInfo.end()) continue;
        for (const auto& [score, text] : Thresholds()) {
            // News needs a step across the threshold: with one at 300, going from 190 to 500 tells
            // it, from 300 to 500 doesn't. A jump over two thresholds tells both.
            if (before->score >= score || each.score() < score) continue;
            const std::string news = Helpers::Language(text, Literal(before->rankname));
            MarqueeData::instance().Push(news, 1);
            Helpers::SendSystemMsg(news);
        }
    }
    // Must come before the event, whose listeners read ScoreInfo.
    ScoreInfo = std::move(scores);
    Raise(UIEventEnum::SandCityWar);
}
// Goes by the last scores received, so during the war it names the leader, and without scores
// nobody.
bool SandCityManager::isWinner(int64_t leagueId) const {
    return std::ranges::any_of(ScoreInfo,
                               [&](const BastionScore& each) { return each.rank == 1 && each.league_id == leagueId; });
}

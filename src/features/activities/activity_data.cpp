#include "features/activities/activity_data.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"

// ---- Which class

namespace {
using Make = std::shared_ptr<ActivityDataBase> (*)(const ActivityDef&);
std::unordered_map<Activity_Type, Make>& Makers() {
    static auto* makers = new std::unordered_map<Activity_Type, Make>;
    return *makers;
}

std::string Lines(const std::string& text) { return Replace(text, "/n", "\n"); }
std::string TextOf(int32_t id) { return id == 0 ? "" : Helpers::Language(id); }
}  // namespace

ActivityRecords::ActivityRecords(std::initializer_list<Activity_Type> kinds, Make make) {
    for (const Activity_Type kind : kinds) {
        if (Makers().emplace(kind, make).second) continue;
        std::fprintf(stderr, "activities of the kind %d have two record classes\n", static_cast<int>(kind));
        std::abort();
    }
}

std::shared_ptr<ActivityDataBase> ActivityDataBase::Build(const ActivityDef& def) {
    const auto maker = Makers().find(static_cast<Activity_Type>(def.m_detailType));
    if (maker == Makers().end()) return nullptr;
    try {
        return maker->second(def);
    } catch (const std::exception& error) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("活动配置出错:id=={0},name={1}: {2}", def.m_iD,
                                                              Helpers::Language(def.m_name), error.what()));
        return nullptr;
    }
}

// ---- Every activity

ActivityDataBase::ActivityDataBase(const ActivityDef& def)
    : m_def(def),
      m_name(TextOf(def.m_name)),
      m_activityTime(TextOf(def.m_time)),
      m_content(Lines(TextOf(def.m_content))) {}

int32_t ActivityDataBase::id() const { return m_def.m_iD; }
Activity_Type ActivityDataBase::type() const { return static_cast<Activity_Type>(m_def.m_detailType); }
ActivityTab_Type ActivityDataBase::tabType() const { return static_cast<ActivityTab_Type>(m_def.m_type); }
int32_t ActivityDataBase::level() const { return m_def.m_level; }
std::string ActivityDataBase::details() const { return Lines(TextOf(m_def.m_details)); }
bool ActivityDataBase::isShow() const { return m_isShow || m_def.m_alwaysShow == 1; }

void ActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    m_startTime = startTime;
    m_endTime = endTime;
}

// ---- Those with prizes

RewardActivityDataBase::RewardActivityDataBase(const ActivityDef& def) : ActivityDataBase(def) {
    const std::vector<std::string> times = Split(Replace(def.m_times, ";", ","), ',');
    if (times.size() == 6) m_activityTime = FormatList(m_activityTime, times);
    if (def.m_reward.empty()) return;
    for (const std::string& id : Split(def.m_reward, ';')) {
        const std::optional<int32_t> number = ReadInt(id);
        if (!number) throw std::invalid_argument("its rewards read " + def.m_reward);
        m_prize.push_back(std::make_shared<PrizeData>(*number, static_cast<int32_t>(m_prize.size()) + 1));
    }
}

std::shared_ptr<PrizeData> RewardActivityDataBase::GetActivityPrizeData(int32_t prizeIndex) const {
    const auto found = std::ranges::find(m_prize, prizeIndex, [](const auto& prize) { return prize->prizeIndex(); });
    return found == m_prize.end() ? nullptr : *found;
}

void RewardActivityDataBase::RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state, bool isRefreshPanel) {
    const auto prize = GetActivityPrizeData(prizeIndex);
    if (!prize || prize->m_state == state) return;
    prize->m_state = state;
    Sort();
    LookAtPrizes();
    if (isRefreshPanel) ShowChange();
}

void RewardActivityDataBase::LookAtPrizes() {
    const bool isWaiting = std::ranges::any_of(
        m_prize, [](const auto& prize) { return prize->prizeState() == ActivityPrizeState_Type::Can; });
    SetReminder(isWaiting && isShow());
}
void RewardActivityDataBase::ShowChange() const { Raise(UIEventEnum::ActivityRewardStateChange, id()); }

void RewardActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    ActivityDataBase::WillOpen(startTime, endTime);
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const DateTime zone(1970, 1, 1, settings ? settings->m_timeZone : 0);
    const DateTime start = zone.AddSeconds(startTime), end = zone.AddSeconds(endTime);
    m_activityTime =
        Format(TextOf(m_def.m_time), start.Year(), start.Month(), start.Day(), end.Year(), end.Month(), end.Day());
}
void RewardActivityDataBase::Open() {
    m_isShow = true;
    m_state = ActivityState_Type::Open;
    Raise(UIEventEnum::ActivityRewardOpen, id());
}
// The server tells everything anew when it opens again.
void RewardActivityDataBase::Close() {
    for (const auto& prize : m_prize) prize->m_state = ActivityPrizeState_Type::Not;
    Sort();
    SetReminder(false);
    ShowChange();
    m_isShow = false;
    m_state = ActivityState_Type::Close;
    Raise(UIEventEnum::ActivityRewardClose, id());
}

void RewardUsualActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    RewardActivityDataBase::WillOpen(startTime, endTime);
    Open();
}
std::string RewardUsualActivityDataBase::Lacking(const PrizeData&) const {
    constexpr int32_t kNotReached = 730010;
    return Helpers::Language(kNotReached);
}
void RewardUsualActivityDataBase::RefreshPanel() { Raise(UIEventEnum::ActivityRewardPanelRefresh, shared_from_this()); }
void RewardUsualActivityDataBase::Sort() {
    std::ranges::sort(m_prize, {},
                      [](const auto& prize) { return std::pair(prize->prizeState(), prize->prizeIndex()); });
}

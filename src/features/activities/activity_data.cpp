/*
 * Turns rows of the activity table into records and keeps their prizes in step with the server's
 * word. Build finds the maker for a row's kind in a map that static ActivityRecord objects fill,
 * makes a record or keeps the earlier one, and has it read its row. After that WillOpen, Open and
 * Close carry the run, while RewardStateChange carries the state of single prizes, sorts the list
 * again and settles the reminder. Changes that a window has to follow leave here as UI events that
 * carry the activity's id.
 */
#include "features/activities/activity_data.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"

// ---- Which class

namespace {
using Make = std::shared_ptr<ActivityDataBase> (*)(const ActivityDef&);
// The map is made at the first call and never deleted. Static records in other files enter
// themselves before main, in an order the language does not fix, so a plain global might not be
// constructed yet.
std::unordered_map<Activity_Type, Make>& Makers() {
    static auto* makers = new std::unordered_map<Activity_Type, Make>;
    return *makers;
}

// The texts mark a line break with a slash and an n, not with a backslash.
std::string Lines(const std::string& text) { return Replace(text, "/n", "\n"); }
std::string TextOf(int32_t id) { return id == 0 ? "" : Helpers::Language(id); }
}  // namespace

ActivityRecords::ActivityRecords(std::initializer_list<Activity_Type> kinds, Make make) {
    for (const Activity_Type kind : kinds) {
        // emplace leaves an existing entry alone and reports false, so a second class for a kind
        // ends in the abort instead of winning or losing by link order.
        if (Makers().emplace(kind, make).second) continue;
        std::fprintf(stderr, "activities of the kind %d have two record classes\n", static_cast<int>(kind));
        std::abort();
    }
}

std::shared_ptr<ActivityDataBase> ActivityDataBase::Build(const ActivityDef& def,
                                                          const std::shared_ptr<ActivityDataBase>& before) {
    const auto type = static_cast<Activity_Type>(def.m_detailType);
    const auto maker = Makers().find(type);
    if (maker == Makers().end()) return nullptr;
    try {
        // The record refers to its row and its kind is const, so it can stay only if the row has
        // the same address and still names the same kind. A row whose kind was changed in place
        // gets a new record, without the old states.
        const bool isSame = before && &before->m_def == &def && before->m_type == type;
        auto activity = isSame ? before : maker->second(def);
        // A row that can't be read throws from here, for instance over a reward that is no number.
        // The catch makes that null, so the other rows still get their records.
        activity->Read();
        return activity;
    } catch (const std::exception& error) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("活动配置出错:id=={0},name={1}: {2}", def.m_iD,
                                                              Helpers::Language(def.m_name), error.what()));
        return nullptr;
    }
}

// ---- Every activity

ActivityDataBase::ActivityDataBase(const ActivityDef& def)
    : m_def(def), m_type(static_cast<Activity_Type>(def.m_detailType)) {}
void ActivityDataBase::Read() {
    m_name = TextOf(m_def.m_name);
    m_activityTime = TextOf(m_def.m_time);
    m_content = Lines(TextOf(m_def.m_content));
}

int32_t ActivityDataBase::id() const { return m_def.m_iD; }
ActivityTab_Type ActivityDataBase::tabType() const { return static_cast<ActivityTab_Type>(m_def.m_type); }
int32_t ActivityDataBase::level() const { return m_def.m_level; }
std::string ActivityDataBase::details() const { return Lines(TextOf(m_def.m_details)); }
bool ActivityDataBase::isShow() const { return m_isShow || m_def.m_alwaysShow == 1; }
void ActivityDataBase::ShowChange() const { Raise(UIEventEnum::ActivityRewardStateChange, id()); }

void ActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    m_startTime = startTime;
    m_endTime = endTime;
}

// ---- Those with prizes

void RewardActivityDataBase::Read() {
    ActivityDataBase::Read();
    ReadTime();
    // The list is built anew, but states carry over by prize id, not by place. If the rewards go
    // from 11;12 to 12;14, prize 12 moves from index 2 to 1 and keeps its state, while 14 starts
    // fresh.
    const Prizes before = std::exchange(m_prize, {});
    if (m_def.m_reward.empty()) return;
    for (const std::string& id : Split(m_def.m_reward, ';')) {
        const std::optional<int32_t> number = ReadInt(id);
        if (!number) throw std::invalid_argument("its rewards read " + m_def.m_reward);
        // The index is the place in the row, counted from 1, and is what claims send as their
        // order. It is given before Sort, so the order on the page never alters it.
        const auto prize = MakePrize(*number, static_cast<int32_t>(m_prize.size()) + 1);
        m_prize.push_back(prize);
        const auto known = std::ranges::find(before, *number, [](const auto& each) { return each->m_id; });
        if (known == before.end()) continue;
        prize->m_state = (*known)->m_state;
        prize->current = (*known)->current;
    }
    Sort();
}
std::shared_ptr<PrizeData> RewardActivityDataBase::MakePrize(int32_t id, int32_t prizeIndex) const {
    return std::make_shared<PrizeData>(id, prizeIndex);
}
// The days of its run once they are told, else what the row says.
void RewardActivityDataBase::ReadTime() {
    const std::vector<std::string> times = Split(Replace(m_def.m_times, ";", ","), ',');
    // Both separators count alike: a,b,c;d,e,f gives the six parts that fill the text. With
    // another number of parts the text stays as it was.
    if (times.size() == 6) m_activityTime = FormatList(m_activityTime, times);
    if (m_endTime == 0) return;
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const DateTime zone(1970, 1, 1, settings ? settings->m_timeZone : 0);
    const DateTime start = zone.AddSeconds(m_startTime), end = zone.AddSeconds(m_endTime);
    // The pattern is fetched from the row again, because the places in m_activityTime may already
    // be filled with the row's own days.
    m_activityTime =
        Format(TextOf(m_def.m_time), start.Year(), start.Month(), start.Day(), end.Year(), end.Month(), end.Day());
}

std::shared_ptr<PrizeData> RewardActivityDataBase::GetActivityPrizeData(int32_t prizeIndex) const {
    // Sort may have moved the prizes, so the index is searched for and not used as a position.
    const auto found = std::ranges::find(m_prize, prizeIndex, [](const auto& prize) { return prize->prizeIndex(); });
    return found == m_prize.end() ? nullptr : *found;
}

void RewardActivityDataBase::RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state, bool isRefreshPanel) {
    const auto prize = GetActivityPrizeData(prizeIndex);
    if (!prize || prize->m_state == state) return;
    prize->m_state = state;
    // This can reorder m_prize, so a loop that calls RewardStateChange has to walk a copy, as
    // ChangeStates does.
    Sort();
    LookAtPrizes();
    if (isRefreshPanel) ShowChange();
}

void RewardActivityDataBase::LookAtPrizes() {
    const bool isWaiting = std::ranges::any_of(
        m_prize, [](const auto& prize) { return prize->prizeState() == ActivityPrizeState_Type::Can; });
    SetReminder(isWaiting && isShow());
}

void RewardActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    ActivityDataBase::WillOpen(startTime, endTime);
    ReadTime();
}
void RewardActivityDataBase::Open() {
    // Has to come before LookAtPrizes, which gives no reminder to an activity that is not shown.
    m_isShow = true;
    m_state = ActivityState_Type::Open;
    LookAtPrizes();
    Raise(UIEventEnum::ActivityRewardOpen, id());
}
// The server tells everything anew when it opens again.
void RewardActivityDataBase::Close() {
    // Set directly and not through RewardStateChange, so the list is sorted once for all of them.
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
void RewardUsualActivityDataBase::Sort() {
    // The numeric order of the enum's values decides the order on the page. The index breaks ties:
    // of prizes 3 and 1 in the same state, 1 comes first.
    std::ranges::sort(m_prize, {},
                      [](const auto& prize) { return std::pair(prize->prizeState(), prize->prizeIndex()); });
}

/*
 * Holds the wheel's steps by id, the step that is next and the sum charged, and works out price,
 * items and state from them. New steps make it ask for the progress, and new progress refreshes
 * the window and the red dot. A turn is begun by Start, decided by HasTurned and closed by End,
 * which moves the wheel on without waiting for the server.
 */
#include "features/gambling_turntable/gambling_turntable_mgr.h"

#include "features/activities/activity_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "player/player_watch.h"

static const Step s_leaveRole{LeaveRole::GamblingTurnTableMgr, &GamblingTurnTableMgr::Renew};
// Only the steps are asked for here, as SetSteps asks for the progress once they are there.
static const Inquiry s_enterRole{EnterRole::GamblingTurnTableMgr, &GamblingTurnTableMgr::RequestSteps};
static const RedDotRule s_dot{XRedDotEnum::Gambling, [] {
                                  const auto& wheel = GamblingTurnTableMgr::instance();
                                  return GamblingTurnTableMgr::GetIsOpen() &&
                                         wheel.State() == GamblingTurnTableMgr::GamblingState::CanRotate;
                              }};
// Whoever charges money may reach the next step.
static const PlayerWatch s_gold{Currency_Type::Shoe_Type, [] {
                                    if (GamblingTurnTableMgr::GetIsOpen()) GamblingTurnTableMgr::RequestInfo();
                                }};

namespace {
// The entry on the main screen follows it, both ways.
class GamblingActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    void WillOpen(int32_t startTime, int32_t endTime) override {
        // The base class goes first, so that whoever hears the event finds the activity already
        // changed.
        RewardUsualActivityDataBase::WillOpen(startTime, endTime);
        Raise(UIEventEnum::GamblingRefreshUIMain);
    }
    void Close() override {
        RewardUsualActivityDataBase::Close();
        Raise(UIEventEnum::GamblingRefreshUIMain);
    }
};
const ActivityRecord<GamblingActivityData> kRecord{Activity_Type::Gambling};
}  // namespace

// Meant for a fresh object: the rewards are added to those already there.
void GamblingRewardInfo::InitData(int32_t id, const std::string& cost, const std::string& reward, int32_t isGold) {
    constexpr int32_t kItems = 3;
    mId = id;
    mIsGoldItem = isGold != kItems;
    const auto costs = TableHelper::GetListIntArray(cost);
    // "2,100" costs 100. A cell without a second number costs 0.
    mCostNum = !costs.empty() && costs[0].size() > 1 ? costs[0][1] : 0;
    for (const std::vector<int32_t>& entry : TableHelper::GetListIntArray(reward)) {
        // Six numbers are required for things as well, though only gold reads the sixth.
        if (entry.size() < 6) continue;
        // "7,1001,5,0,0,15000" gives key 7 with 15000 for gold, and key 1001 with 5 for things.
        const Reward read = mIsGoldItem ? Reward{entry[0], entry[5]} : Reward{entry[1], entry[2]};
        // A repeated key replaces the value in its old place, so keys stay unique and Find has one
        // answer.
        const auto same = std::ranges::find(mItems, read.key, &Reward::key);
        if (same == mItems.end())
            mItems.push_back(read);
        else
            *same = read;
    }
}
// The pointer leads into mItems and holds only while that list is unchanged; null means that the
// key is not in this step.
const GamblingRewardInfo::Reward* GamblingRewardInfo::Find(int32_t key) const {
    const auto found = std::ranges::find(mItems, key, &Reward::key);
    return found == mItems.end() ? nullptr : &*found;
}

bool GamblingTurnTableMgr::GetIsOpen() {
    const auto activity = ActivityManager::instance().GetActivity(Activity_Type::Gambling);
    return activity && activity->isShow();
}
int32_t GamblingTurnTableMgr::EndTime() {
    const auto activity = ActivityManager::instance().GetActivity(Activity_Type::Gambling);
    return activity ? activity->endTime() : 0;
}

const GamblingRewardInfo* GamblingTurnTableMgr::GetItems() const {
    if (m_steps.empty()) return nullptr;
    const auto now = m_steps.find(m_now);
    // Without a step of that id the last one is shown, be it that the wheel is finished or that
    // the id was left out. Null is returned only when there are no steps, and SetSteps makes
    // earlier pointers invalid.
    return now == m_steps.end() ? &m_steps.rbegin()->second : &now->second;
}
// A step that the server left out costs what the one before it does.
int32_t GamblingTurnTableMgr::GetRechargeStr() const {
    if (m_steps.empty() || m_now > m_steps.rbegin()->first) return 0;
    // The first step after m_now, so the one before it has the largest id up to m_now. With ids 1,
    // 2 and 4 and the wheel at 3, this finds 4 and the price comes from 2.
    const auto after = m_steps.upper_bound(m_now);
    return after == m_steps.begin() ? 0 : std::prev(after)->second.mCostNum;
}
GamblingTurnTableMgr::GamblingState GamblingTurnTableMgr::State() const {
    // Before the steps arrive the wheel counts as complete too, so no red dot shows.
    if (m_steps.empty() || m_now > m_steps.rbegin()->first) return GamblingState::Complete;
    return m_recharged >= GetRechargeStr() ? GamblingState::CanRotate : GamblingState::NotRich;
}

void GamblingTurnTableMgr::SetSteps(std::map<int32_t, GamblingRewardInfo> steps) {
    m_steps = std::move(steps);
    RequestInfo();
}
void GamblingTurnTableMgr::SetProgress(int32_t recharged, int32_t lastTurned) {
    m_recharged = recharged;
    // Both numbers are set before the event and the red dot, which read the state that follows
    // from them.
    m_now = lastTurned + 1;
    Raise(UIEventEnum::GamblingRefresh);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Gambling);
}
void GamblingTurnTableMgr::SetRecords(std::vector<std::string> records) {
    m_records = std::move(records);
    Raise(UIEventEnum::GamblingRecordRefresh);
}

// A result of 0 is a won turn. 1 to 3 are refusals with a text each, so 2 says 305400009; other
// results say nothing.
void GamblingTurnTableMgr::HasTurned(int32_t result, int32_t key) {
    const GamblingRewardInfo* step = GetItems();
    if (result == 0 && !step) DebugHelper::LogError(DebugTypeEnum::MsgLog, "a wheel without any step has turned");
    // Without a step there is neither a cost nor a reward to read, so such a turn is treated as
    // not won.
    const bool isWon = result == 0 && step;
    if (result >= 1 && result <= 3) Helpers::Say(305400007 + result);
    if (isWon) Raise(ReportEventEnum::GoldPurchurse, Format("招财进宝{0}", m_now), 1, step->mCostNum);
    const GamblingRewardInfo::Reward* reward = isWon ? step->Find(key) : nullptr;
    m_turn.Decided(isWon);
    // A lost turn is raised as well, with zeros, so that listeners learn of its end.
    Raise(UIEventEnum::GamblingRotate, isWon ? key : 0, reward ? reward->value : 0, isWon);
    // If the turn is not being shown, it is ended here at once.
    if (!m_turn.IsShown()) End();
}
// Nobody shall pay for the next step what this one cost, while the server's word is on its way.
void GamblingTurnTableMgr::End() {
    // The step at hand is passed as the one turned last, so the wheel goes from 2 to 3 with the
    // same sum charged. The server's next progress overwrites both numbers.
    if (m_turn.End()) SetProgress(m_recharged, m_now);
}

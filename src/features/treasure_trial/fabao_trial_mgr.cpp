/*
 * Holds the heaven box's paid times, records and rewards, and raises an event after each change so
 * that the windows draw themselves again. The server's count of paid times is asked for on
 * entering, after a lost link and at a new day. Between those answers the count is kept up here,
 * opening by opening.
 */
#include "features/treasure_trial/fabao_trial_mgr.h"

#include "config/settings.h"
#include "features/activities/activity_types.h"
#include "features/brave_trial/trial_ranking.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

// Renew comes first, so nothing of the former role remains and the answer fills the new instance.
static const Step s_enterRole{EnterRole::FaBaoTrialMgr, [] {
                                  FaBaoTrialMgr::Renew();
                                  TrialRanking::Of(Activity_Type::FaBaoTrial).Init({});
                                  FaBaoTrialMgr::RequestGetFaBaoGoldTimes();
                              }};
// Each day begins with the lowest price; the ranking goes on.
static const WhenLinkIsBack s_back{&FaBaoTrialMgr::RequestGetFaBaoGoldTimes};
static const WhenDayBegins s_newDay{&FaBaoTrialMgr::RequestGetFaBaoGoldTimes};

FaBaoTrialMgr::FaBaoTrialMgr() {
    for (const auto& each : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::FaBaoTrialRewardItem)) {
        // The two numbers become the item and its amount; shorter entries are passed over.
        if (each.size() >= 2) mRewardList.push_back(std::make_shared<Item>(each[0], each[1]));
    }
}

void FaBaoTrialMgr::ReceiveFaBaoTrialGoldTimes(int32_t times) {
    mGetRewardGoldTimes = times;
    m_next.WasTold();
    Raise(UIEventEnum::RefreshFaBaoHeavenBoxUI);
}
void FaBaoTrialMgr::ReceiveFaBaoTrialReward(bool isPaidWithGold, int32_t times) {
    RequestFaBaoTrialRecord(true);
    // Adds 1 for an opening paid with gold and 0 for another, as the answer itself brings no new
    // count.
    mGetRewardGoldTimes += isPaidWithGold;
    Raise(UIEventEnum::RefreshFaBaoHeavenBoxUI);
    constexpr int32_t kGround = 2;
    if (times > 1) Raise(UIEventEnum::NewPopup, Popup{Format("[#better]暴击 x {0}", times), kGround});
}

void FaBaoTrialMgr::ReceiveFaBaoTrialRecord(std::vector<Record> records) {
    // Equal records keep the order they came in but still get different ranks: times 3, 5, 3
    // become 5, 3, 3 with ranks 1, 2, 3.
    std::ranges::stable_sort(records, std::greater<>(), &Record::times);
    // Starts without a rank, which stays so if no record bears his name.
    m_own = {.name = Helpers::playerInfo().m_name};
    int32_t rank = 0;
    for (Record& record : records) {
        record.rank = ++rank;
        if (record.name == m_own.name) m_own = record;
    }
    mRecordList = std::move(records);
    Raise(UIEventEnum::RefreshFaBaoHeavenBoxRecord);
}

// Multiplies the amounts: an item that comes twice per reward reads x6 for 3 times.
std::string FaBaoTrialMgr::GetItemsStr(int32_t times) const {
    std::vector<std::string> items;
    for (const auto& item : mRewardList)
        items.push_back(Format("{0}x{1}", item->ColoredName(), item->number() * times));
    return Join(items, " ");
}

/*
 * Places the prayers among the rewards as an activity whose definition is written here in code.
 * UIPrayDataMgr::ShowAmongRewards adds it and sets its reminder after prayer data was read.
 * Setting up the panel sends a fresh request, whose answer leads back to that same method.
 */
#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activities/activity_panel_base.h"
#include "features/prayer/pray_data_mgr.h"
#include "framework/core/ui_events.h"

// The prayers among the rewards: the same cards as in their own window.
class PrayPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& activity) override {
        ActivityPanelBase::Init(activity);
        UIPrayDataMgr::Request();
    }
};
SCRIPT(PrayPanel, (), ())

namespace {
constexpr auto kPray = static_cast<Activity_Type>(708);
const ActivityPage kPage{"PrayPage", {kPray}};

// No row of the activity table makes it.
class PrayActivityData : public RewardActivityDataBase {
public:
    using RewardActivityDataBase::RewardActivityDataBase;
    std::string name() const override { return m_def.m_des; }
};
const ActivityDef kActivity{.m_iD = static_cast<int32_t>(kPray),
                            .m_des = "祈福",
                            .m_type = static_cast<int32_t>(ActivityTab_Type::LimitTimeActivity),
                            .m_detailType = static_cast<int32_t>(kPray),
                            .m_order = 1,
                            .m_alwaysShow = 1};
}  // namespace

void UIPrayDataMgr::ShowAmongRewards() const {
    ActivityManager::instance().Add(std::make_shared<PrayActivityData>(kActivity));
    // Goes by the id, not by the object just made, so the reminder lands on the entry the manager
    // holds; it is on while CheckShow finds a free prayer.
    ActivityManager::instance().GetActivity(kActivity.m_iD)->SetReminder(CheckShow());
}

/*
 * Sells fireworks in batches and shows what they brought after they have burnt. A purchase goes
 * from a row's button to the manager, which checks the gold, remembers the price and sends the
 * number. The reply fills m_rewards, starts a timer and raises the event on which the page plays
 * its effect. When the timer ends, the rewards move to the reward window. Further purchases are
 * ignored from the request until then.
 */
#include "features/fireworks/fireworks.h"

#include "config/activity_tables.h"
#include "config/codes.h"
#include "features/activities/activity_manager.h"
#include "features/activities/reward_records.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "proto/activity.pb.h"
#include "scene/effect_manager.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

using namespace ProtoNetWorkMessage;

SCRIPT(FireworksBuy, (m_btn, m_price), (OnClick))
SCRIPT(Fireworks, (m_condition, m_rewards, m_buy), ())

namespace {
// There is nothing to claim: its reminder says that it has begun.
class FireworksActivityData : public TimedActivityData {
public:
    using TimedActivityData::TimedActivityData;
    // The state is read before the base class opens the activity, because afterwards it could no
    // longer tell a new opening from a repeated one. Repeats must not bring back a reminder that
    // the page has cleared.
    void Open() override {
        const bool isNew = state() != ActivityState_Type::Open;
        TimedActivityData::Open();
        if (isNew) SetReminder(true);
    }

protected:
    void LookAtPrizes() override {}
};

const ActivityRecord<FireworksActivityData> kRecord{Activity_Type::Fireworks};
const ActivityPage kPage{"FireworksPage", {Activity_Type::Fireworks}};
const Step s_leaveRole{LeaveRole::FireworksMgr, &FireworksMgr::Empty};
// The reply doesn't repeat the price, and the purchase report needs it.
PendingRequests<int32_t> s_bought;  // prices

// The buttons of the page wait, or may be touched again.
void HasChanged() {
    if (const auto activity = ActivityManager::instance().GetActivity(Activity_Type::Fireworks)) activity->ShowChange();
}

const Processers kMessages{{GameCode::cmd_gs2c_holiday_get_reward, [](const gs2c_holiday_get_reward& message) {
                                FireworksMgr::instance().ReceiveData(message);
                            }}};
}  // namespace

// ---- Buying

// "times,currency,price;…"
std::vector<FireworksMgr::Batch> FireworksMgr::Batches() {
    // Without the activity there is no row to read. An entry needs three numbers: "10,2" is
    // dropped, and numbers after the third are ignored.
    const auto activity = ActivityManager::instance().GetActivity(Activity_Type::Fireworks);
    std::vector<Batch> batches;
    for (const std::vector<int32_t>& each : TableHelper::GetListIntArray(activity ? activity->def()->m_args : "")) {
        if (each.size() > 2) batches.push_back({each[0], each[1], each[2]});
    }
    return batches;
}

// Busy has two stages that follow each other: first the request is unanswered, then the rewards
// wait for the end of the burning.
bool FireworksMgr::IsBusy() { return s_bought.IsWaiting() || !m_rewards.empty(); }

void FireworksMgr::RequestBuy(const Batch& batch) {
    if (IsBusy()) return;
    if (UIHelper::GetGold() < batch.cost) return UIHelper::ShowNoGold();
    s_bought.Ask(batch.cost);
    c2gs_holiday_get_reward request;
    request.set_type(batch.times);
    MapServer::instance().Send(request);
    // Comes after Ask, so that the rows find the manager busy when they are drawn again.
    HasChanged();
}

void FireworksMgr::ReceiveData(const gs2c_holiday_get_reward& message) {
    enum : int32_t { kDone, kIsOver, kNoGold = 3 };
    constexpr int32_t kOver = 306000006;
    constexpr float kBurn = 1.4f;
    // Fetched ahead of the error checks, so a refused purchase doesn't keep the manager waiting.
    // Without a remembered price the report says 0.
    const int32_t cost = s_bought.Answered().value_or(0);
    HasChanged();
    if (message.errcode() == kNoGold) return UIHelper::ShowNoGold();
    if (message.errcode() == kIsOver) return Helpers::Say(kOver);
    if (message.errcode() != kDone) return;
    for (const holiday_award& award : message.award())
        m_rewards.push_back(std::make_shared<PropData>(award.cfg_id(), award.num()));
    // Runs 1.4 seconds later. With no awards no timer starts, and IsBusy isn't held up by an empty
    // list.
    if (!m_rewards.empty()) m_show = TimeTaskManager::instance().AddTask({this, &FireworksMgr::ShowReward}, kBurn);
    Raise(UIEventEnum::ReceiveFireWorks);
    Raise(ReportEventEnum::GoldPurchurse, Format("烟花活动:{0}", message.award_size()), 1, cost);
}
void FireworksMgr::ShowReward() {
    HasChanged();
    // The exchange hands the list over and leaves m_rewards empty, which ends the busy time.
    UIManager::instance().OpenUI<UICommonShowReward>()->SetReward(std::exchange(m_rewards, {}));
}

// ---- The page

void FireworksBuy::Show(const FireworksMgr::Batch& batch) {
    constexpr int32_t kLight = 306000012;
    // The row keeps its own copy, so a click orders the very batch whose number and price it
    // shows.
    m_batch = batch;
    m_btn->m_label->SetText(Helpers::Language(kLight, batch.times));
    m_btn->SetEnabled(!FireworksMgr::instance().IsBusy());
    m_price->Set(static_cast<Currency_Type>(batch.currency), batch.cost);
}

void Fireworks::Created() { Listen(UIEventEnum::ReceiveFireWorks, this, &Fireworks::ReceiveTimes); }

void Fireworks::Init(const std::shared_ptr<ActivityDataBase>& activity) {
    ActivityPanelBase::Init(activity);
    // Seeing the page is enough to settle the reminder, as it only announces the start.
    activity->SetReminder(false);
}
void Fireworks::Refresh() {
    ActivityPanelBase::Refresh();
    const auto& prizes = data<RewardActivityDataBase>().prize();
    m_condition->SetText(data().details());
    // The first prize stands for what the fireworks may bring; with no prizes the row of things
    // stays empty.
    Prop::ShowAll(m_rewards, prizes.empty() ? PropList{} : prizes[0]->props());
    Helpers::ShowRows(m_buy, FireworksMgr::Batches(),
                      [](FireworksBuy& row, const FireworksMgr::Batch& batch) { row.Show(batch); });
}

void Fireworks::ReceiveTimes() {
    // The answer can arrive after the page was left, and then there is nothing to play the effect
    // on.
    if (!IsActive()) return;
    const Ref<ParticleSystemBase> effect = EffectManager::instance().Play("ui-Fireworks");
    if (!effect) return;
    effect->Object().SetParent(&Object());
    effect->Object().SetLocalPosition({0, 0, -5});
    effect->AutoRemoveActive();
}

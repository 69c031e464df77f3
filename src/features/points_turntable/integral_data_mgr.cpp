/*
 * Holds what the server has told about the wheels and their shop, works out scores from it and
 * tells the windows about changes. Wheels are found by their type, and there are none until
 * SetWheels has run. The setters store the new values first and raise their event last, so a
 * listener reads the new state. What touches turns or wheels also updates the red dot, whose rule
 * asks CanScore.
 */
#include "features/points_turntable/integral_data_mgr.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "player/money.h"
#include "ui/window_inquiry.h"

static const Step s_leaveRole{LeaveRole::IntegralDataMgr, &IntegralDataMgr::Renew};
static const Inquiry s_enterRole{EnterRole::IntegralDataMgr, &IntegralDataMgr::SendScoreOpen, Inquiry::Daily};
static const WindowInquiry s_shop{"UIIntegralturntable", &IntegralDataMgr::SendScoreShopOpen};
static const RedDotRule s_dot{
    XRedDotEnum::ScoreTurntable, [] {
        const auto wheels = ActivityManager::instance().GetActivity(Activity_Type::IntegralScore);
        // Both are needed: a free turn alone shows no dot while the activity isn't open.
        return wheels && wheels->state() == ActivityState_Type::Open && IntegralDataMgr::instance().CanScore();
    }};
static const MoneyKind s_points{kWheelPoints,
                                {},
                                "fra_jifenbi",
                                [] { return int64_t{IntegralDataMgr::instance().shopingAllScore()}; },
                                [] { Helpers::Say("积分不足不能兑换"); }};

namespace {
class IntegralTyrntableActivity : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    void Open() override {
        // The base class goes first, because the dot's rule reads the activity's state.
        RewardUsualActivityDataBase::Open();
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::ScoreTurntable);
    }
    void Close() override {
        RewardUsualActivityDataBase::Close();
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::ScoreTurntable);
    }
};
const ActivityRecord<IntegralTyrntableActivity> kRecord{Activity_Type::IntegralScore};
}  // namespace

// Replaces the id, the values and the cost. The measure, the turns and the last score stay, so a
// wheel can change its row in the middle of a day. An unknown id leaves no values.
void IntegralData::Bind(int32_t id) {
    ID = id;
    Score.clear();
    const IntegralturntableDef* def = IntegralturntableDefManager::instance().GetDataByID(id);
    if (!def) return;
    cost = def->m_cost;
    for (const std::string& part : Split(def->m_score, ';')) {
        // Only the first number of a part is a value: "10,5;20,3" gives 10 and 20. A part that
        // can't be read still adds a 0, so that the sectors after it keep their places.
        const auto value = ReadInt(Split(part, ',').front());
        if (!value) DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("no points in \"{0}\"", def->m_score));
        Score.push_back(value.value_or(0));
    }
}
// Of equal values the last one; the first sector where there is none.
int32_t IntegralData::GetScoreIndex(int32_t score) const {
    // Searches from the back. For 5 in {5, 8, 5} found is rbegin, which lies 3 before rend, and 3
    // - 1 gives place 2.
    const auto found = std::find(Score.rbegin(), Score.rend(), score);
    return found == Score.rend() ? 0 : static_cast<int32_t>(Score.rend() - found) - 1;
}
// max needs at least one value, hence the answer for an empty list.
int32_t IntegralData::Best() const { return Score.empty() ? 0 : std::ranges::max(Score); }

// The pointer leads into m_wheels and doesn't outlive the next SetWheels.
const IntegralData* IntegralDataMgr::GetData(IntegralType type) const {
    const auto found = std::ranges::find(m_wheels, type, &IntegralData::Type);
    return found == m_wheels.end() ? nullptr : &*found;
}
IntegralData* IntegralDataMgr::Find(IntegralType type) { return const_cast<IntegralData*>(GetData(type)); }

bool IntegralDataMgr::CanScore() const {
    return std::ranges::any_of(m_wheels, [](const IntegralData& wheel) { return wheel.use_num == 0; });
}
// Scores of 8, 10, 0 and 0 give 80 without the empty wheels and 0 with them. A wheel that is
// missing counts as one with 0.
int64_t IntegralDataMgr::Product(bool withEmpty) const {
    int64_t product = 1;
    bool isAny = false;
    for (const auto type : {IntegralType::vip, IntegralType::level, IntegralType::pay, IntegralType::use}) {
        const IntegralData* wheel = GetData(type);
        const int64_t score = wheel ? wheel->get_score : 0;
        isAny |= score != 0;
        if (score != 0 || withEmpty) product *= score;
    }
    // When every score was skipped, product is still the 1 it began with, which must not pass for
    // a point.
    return isAny ? product : 0;
}
// "threshold,percent;…", by what was charged; the highest threshold that is reached.
int32_t IntegralDataMgr::Share() const {
    const IntegralData* charged = GetData(IntegralType::pay);
    const GlobalVariableDef* settings = Helpers::globalVariable();
    int32_t share = 0;
    if (!charged || !settings) return share;
    for (const std::vector<int32_t>& step : TableHelper::GetListIntArray(settings->m_score_rotate)) {
        // The last step that fits wins, so the setting has to list its thresholds in rising order.
        // With "0,10;100,20;500,30" and 300 charged, the share is 20.
        if (step.size() > 1 && step[0] <= charged->Data) share = step[1];
    }
    return share;
}
int32_t IntegralDataMgr::EndTime() {
    const auto activity = ActivityManager::instance().GetActivity(Activity_Type::IntegralScore);
    return activity ? activity->endTime() : 0;
}
int64_t IntegralDataMgr::ShopEndTime() {
    constexpr int64_t kDay = 86400;
    // Without an activity EndTime is 0, and the sum is a moment long past, so the shop counts as
    // closed.
    return EndTime() + kDay;
}
bool IntegralDataMgr::IsShopOpen() { return Helpers::serverTime() < ShopEndTime(); }

void IntegralDataMgr::Changed() {
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::ScoreTurntable);
    Raise(UIEventEnum::UpdateTruntable);
}
void IntegralDataMgr::SetWheels(std::vector<IntegralData> wheels, int32_t yesterday) {
    m_wheels = std::move(wheels);
    m_yesterday = yesterday;
    m_next.WasTold();
    Changed();
}
void IntegralDataMgr::HasTurned(IntegralType type, int32_t score, int32_t turns, int32_t spent) {
    // The spent sum belongs to the wheel that measures it, whichever wheel was turned, and is
    // stored even if that one isn't found.
    if (IntegralData* use = Find(IntegralType::use)) use->Data = spent;
    IntegralData* wheel = Find(type);
    if (!wheel) return DebugHelper::LogError(DebugTypeEnum::MsgLog, "转盘单次转动数据出错,没找到对应类型的转盘数据");
    wheel->get_score = score;
    wheel->use_num = turns;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::ScoreTurntable);
    // Sends the place of the sector instead of the score. UpdateTruntable isn't raised here; the
    // listener gets the turn as an event of its own.
    Raise(UIEventEnum::IntegralRotate, static_cast<float>(wheel->GetScoreIndex(score)), type);
}
void IntegralDataMgr::Change(IntegralType type, int32_t id, int32_t value) {
    IntegralData* wheel = Find(type);
    if (!wheel) return;
    wheel->Bind(id);
    wheel->Data = value;
    Changed();
}
void IntegralDataMgr::SetGoods(int32_t points, std::vector<ShopingData> goods) {
    m_points = points;
    m_goods = std::move(goods);
    // True stands for a whole new list, false in HasBought for a single purchase.
    Raise(UIEventEnum::ShopingUpdate, true);
}
void IntegralDataMgr::HasBought(int32_t index, int32_t times, int32_t points) {
    const auto found = std::ranges::find(m_goods, index, &ShopingData::Index);
    // times and points are the new totals, not differences. The points are taken over even if the
    // slot isn't in the list.
    if (found != m_goods.end()) found->buy_Item = times;
    m_points = points;
    Raise(UIEventEnum::ShopingUpdate, false);
}

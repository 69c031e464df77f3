/*
 * Draws the page of a box that opens once the day's trial is over, and sends the request to open
 * it. Enabled shows the figure, asks for the records and draws those already held; the two events
 * bring newer data to Refresh and ShowRecord. Frame, Refresh and the click each work out the end
 * of the trial afresh, while m_isOpen only remembers what was last drawn. A held key is spent
 * before gold, and the label, the button and the click all follow that order.
 */
#include "features/heaven_box/heaven_box_page.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "features/treasure_trial/fabao_trial_mgr.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/label.h"
#include "platform/world/animator.h"
#include "player/money.h"
#include "scene/effect_manager.h"
#include "ui/button_parts.h"
#include "ui/figure.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

SCRIPT(HeavenBoxRecord, (m_rank, m_name, m_items), ())
SCRIPT(FaBaoHeavenBox, (mlabelActivityTime, mlabelUseItem, mBtnOpen, mLabelOpen, manim, m_records, m_own),
       (OnClickOpenBox))

namespace {
const ConstDefineDefManager& Constants() { return ConstDefineDefManager::instance(); }
int32_t Key() { return Constants().GetConstInt(ConstDefine::FaBaoTrialCostItem); }

// By how often the player has paid already; the last price stays.
int32_t Price() {
    std::vector<int32_t> prices;
    for (const auto& each : Constants().GetConstListIntArray(ConstDefine::FaBaoTrialCostItem)) {
        // The second number of an entry is its price; shorter entries are left out so that the
        // index below counts only usable prices.
        if (each.size() >= 2) prices.push_back(each[1]);
    }
    // With prices 10, 20 and 50, nobody who has paid twice or more pays other than 50. The lower
    // bound of 0 matters because a negative count would turn into a huge index and select the last
    // price.
    const auto paid = static_cast<std::size_t>(std::max(FaBaoTrialMgr::instance().GetRewardGoldTimes(), 0));
    return prices.empty() ? 0 : prices[std::min(paid, prices.size() - 1)];
}

// When the day's trial is over; none where nobody knows.
std::optional<DateTime> EndOfTrial() {
    const auto trial = ActivityManager::instance().Get<BraveTrialsActivityData>(Activity_Type::FaBaoTrial);
    const auto times = TableHelper::GetIntArray(trial ? trial->def()->m_times : "", ",");
    // The third and fourth numbers are the hour and minute of the end: 21 and 30 give 77400
    // seconds after midnight, which is 21:30 today.
    if (times.size() < 4) return std::nullopt;
    return Helpers::DTServerTime().Date().AddSeconds(times[2] * 3600 + times[3] * 60);
}
// A missing end counts as open. At the exact moment of the end the box is still closed.
bool IsOpen(const std::optional<DateTime>& end) { return !end || *end < Helpers::DTServerTime(); }

std::string ClockText(const DateTime& time) {
    const auto two = [](int32_t number) { return (number < 10 ? "0" : "") + ToText(number); };
    return Format("{0}:{1}:{2}", two(time.Hour()), two(time.Minute()), two(time.Second()));
}
}  // namespace

void FaBaoHeavenBox::Created() {
    Listen(UIEventEnum::RefreshFaBaoHeavenBoxUI, this, &FaBaoHeavenBox::Refresh);
    Listen(UIEventEnum::RefreshFaBaoHeavenBoxRecord, this, &FaBaoHeavenBox::ShowRecord);
}
void FaBaoHeavenBox::Enabled() {
    manim->m_clip = "idle";
    manim->Show("Fabao_xianzi01", {this, &FaBaoHeavenBox::BoxCame});
    FaBaoTrialMgr::instance().RequestFaBaoTrialRecord(false);
    ShowRecord();
    FreshPage::Enabled();
}
// Its hour comes, and midnight, while somebody looks.
void FaBaoHeavenBox::Frame() {
    // The end is tied to the current date, so at midnight it moves a day ahead and an open box is
    // closed again; comparing with the drawn state catches both changes.
    if (IsOpen(EndOfTrial()) != m_isOpen) Later();
    FreshPage::Frame();
}

void FaBaoHeavenBox::Refresh() {
    constexpr int32_t kOpensAt = 606802020, kOpen = 606802021, kClosed = 606802022, kPrice = 606802023,
                      kReduced = 606802027;
    FaBaoTrialMgr::instance().Next().Look();
    const auto end = EndOfTrial();
    // Stored before anything is drawn, because Frame would otherwise see a difference on every
    // frame.
    m_isOpen = IsOpen(end);
    // Without a known end the time, the button and its text stay as they are.
    if (end) {
        mlabelActivityTime->SetText(Helpers::Language(kOpensAt, ClockText(*end)));
        mBtnOpen->Show(m_isOpen);
        mLabelOpen->SetText(Helpers::Language(m_isOpen ? kOpen : kClosed));
    }
    const int32_t keys = UIHelper::GetItemNumber(Key()), price = Price();
    // A held key makes the opening free of gold, so the price is attached only when there is no
    // key.
    Meaning::Set(mBtnOpen->Object(), keys > 0 ? 0 : price);
    const int32_t full = Constants().GetConstInt(ConstDefine::FaBaoTrialRewardCost);
    if (keys >= 1) return mlabelUseItem->SetText(Format("{0}:[#better]{1}[-]/1", Item(Key()).ColoredName(), keys));
    // Tenths of the full price, as shops here speak of it.
    const float share = full > 0 ? std::nearbyint(static_cast<float>(price) * 100 / static_cast<float>(full)) / 10 : 0;
    // The reduced text is used only when the price is really below the full one.
    mlabelUseItem->SetText(full <= price ? Helpers::Language(kPrice, price)
                                         : Helpers::Language(kReduced, full, price, share));
}

void FaBaoHeavenBox::ShowRecord() {
    constexpr std::size_t kShown = 15;
    const FaBaoTrialMgr& trial = FaBaoTrialMgr::instance();
    // This is a copy, so cutting it to the shown rows leaves the manager's list whole.
    std::vector<FaBaoTrialMgr::Record> records = trial.Records();
    records.resize(std::min(records.size(), kShown));
    Helpers::ShowRows(m_records, records, [&](HeavenBoxRecord& row, const FaBaoTrialMgr::Record& record) {
        row.m_rank->SetText(ToText(record.rank));
        row.m_name->SetText(Literal(record.name));
        row.m_items->SetText(trial.GetItemsStr(record.times));
    });
    const FaBaoTrialMgr::Record& own = trial.OwnRecord();
    // A rank of 0 or less means the player is not listed, and dashes stand for rank and items.
    m_own->m_rank->SetText(own.rank > 0 ? ToText(own.rank) : "-");
    m_own->m_name->SetText(Literal(Helpers::playerInfo().m_name));
    m_own->m_items->SetText(own.rank > 0 ? trial.GetItemsStr(own.times) : "-");
}

void FaBaoHeavenBox::OnClickOpenBox() {
    constexpr int32_t kTooEarly = 606802024;
    const auto end = EndOfTrial();
    // IsOpen is true for a missing end, so the end surely has a value here.
    if (!IsOpen(end)) return Helpers::Say(kTooEarly, ClockText(*end));
    const bool isPaidWithGold = UIHelper::GetItemNumber(Key()) < 1;
    if (isPaidWithGold && !Money::CanPay(Currency_Type::Shoe_Type, Price())) return;
    // The payment is reported and the opening played only if the request went out; otherwise the
    // click ends here.
    if (!FaBaoTrialMgr::instance().RequestGetFaBaoReward(isPaidWithGold)) return;
    if (isPaidWithGold) Raise(ReportEventEnum::GoldPurchurse, "法宝开宝箱", 1, Price());
    if (auto* box = manim->Model() ? manim->Model()->GetBelow<Animator>() : nullptr) box->Play("kaibaoxiang");
}

// ---- Its lights

void FaBaoHeavenBox::BoxCame(SceneObject* box) {
    // The animation reports its steps by name to BoxTells, which adds the matching effect at the
    // right moment.
    if (auto* animator = box->GetBelow<Animator>()) animator->SetListener({this, &FaBaoHeavenBox::BoxTells});
}
void FaBaoHeavenBox::BoxTells(std::string what) {
    const bool isDouble = what == "ShowEffectDouble";
    // Other steps of the animation need no effect.
    if (!isDouble && what != "ShowEffectOpen") return;
    const Ref<ParticleSystemBase> effect = EffectManager::instance().Play(isDouble ? "ui_qifu_bao" : "ui-Fireworks");
    if (!effect) return;
    effect->Object().SetParent(&manim->Object());
    effect->Object().SetLocalPosition({0, isDouble ? 0.0f : 80.0f, 0});
    effect->AutoRemoveActive();
}

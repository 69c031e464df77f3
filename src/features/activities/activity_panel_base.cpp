#include "features/activities/activity_panel_base.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/assets/assets.h"
#include "platform/widgets/label.h"

SCRIPT(ActivityPanelBase, (), ())
SCRIPT(ActivityHead, (m_title, m_content, m_time, m_countdown), ())
SCRIPT(ActivityPages, (), ())

// ---- Which page

namespace {
constexpr const char* kPrizeList = "RewardUsualPage";

std::unordered_map<Activity_Type, const char*>& Layouts() {
    static auto* layouts = new std::unordered_map<Activity_Type, const char*>;
    return *layouts;
}
}  // namespace

ActivityPage::ActivityPage(const char* layout, std::initializer_list<Activity_Type> kinds) {
    for (const Activity_Type kind : kinds) Layouts()[kind] = layout;
}

ActivityPanelBase* ActivityPages::PageOf(const ActivityDataBase& activity) {
    const auto own = Layouts().find(activity.type());
    const bool hasList = dynamic_cast<const RewardUsualActivityDataBase*>(&activity) != nullptr;
    if (own == Layouts().end() && !hasList) return nullptr;
    const char* layout = own == Layouts().end() ? kPrizeList : own->second;
    Ref<ActivityPanelBase>& page = m_pages[layout];
    if (page) return page;
    const auto file = AssetStore::Get().Load<Template>(layout);
    if (!file) return nullptr;
    page = Need(file->Instantiate(&Object())).Get<ActivityPanelBase>();
    return page;
}

// ---- Their place

void ActivityPages::Created() {
    using Page = ActivityPanelBase;
    Listen(UIEventEnum::ActivityDailyOpen, this, &ActivityPages::Tell<&Page::Open>);
    Listen(UIEventEnum::ActivityDailyClose, this, &ActivityPages::Tell<&Page::Close>);
    Listen(UIEventEnum::ActivityRewardOpen, this, &ActivityPages::Tell<&Page::Open>);
    Listen(UIEventEnum::ActivityRewardClose, this, &ActivityPages::Tell<&Page::Close>);
    Listen(UIEventEnum::ActivityRewardStateChange, this, &ActivityPages::Tell<&Page::StateChange>);
    Listen(UIEventEnum::ActivityRewardReceiveSuccess, this, &ActivityPages::TellPrize<&Page::ReceivePrizeSuccess>);
    Listen(UIEventEnum::ActivityRewardReceiveFail, this, &ActivityPages::TellPrize<&Page::ReceivePrizeFail>);
    Listen(UIEventEnum::ActivityRewardPanelRefresh, this, &ActivityPages::Renew);
}

void ActivityPages::Show(const std::shared_ptr<ActivityDataBase>& activity) {
    ActivityPanelBase* page = activity ? PageOf(*activity) : nullptr;
    if (m_page && m_page.Get() != page) m_page->UnInit();
    m_page = page;
    if (!page) return;
    page->Init(activity);
    activity->RequestData();
}
void ActivityPages::Renew(std::shared_ptr<ActivityDataBase> activity) {
    if (IsActive() && activity->id() == activityId()) m_page->Init(activity);
}

// ---- What all pages share

void ActivityPanelBase::Init(const std::shared_ptr<ActivityDataBase>& data) {
    m_data = data;
    Object().SetActive(true);
    if (auto* head = Object().GetBelow<ActivityHead>()) head->Show(data);
}
void ActivityPanelBase::UnInit() { Object().SetActive(false); }

void ActivityHead::Show(const std::shared_ptr<ActivityDataBase>& data) {
    m_data = data;
    m_title->SetText(data->name());
    m_content->SetText(data->content());
    m_time->SetText(data->activityTime());
    m_shown = -1;
    ShowCountdown();
}
void ActivityHead::Frame() { ShowCountdown(); }

void ActivityHead::ShowCountdown() {
    constexpr int32_t kEnds = 730004, kNotOpen = 900201;
    if (!m_data) return;
    const bool isOpen = m_data->state() == ActivityState_Type::Open;
    const int64_t left = isOpen ? std::max<int64_t>(m_data->endTime() - Helpers::serverTime(), 0) : 0;
    if (left == std::exchange(m_shown, left)) return;
    std::string text;
    if (m_data->isHaveCountdown()) {
        text = isOpen ? Helpers::Language(kEnds) + ActivityTime::Left(left) : Helpers::Language(kNotOpen);
    }
    m_countdown->SetText(text);
}

std::string ActivityTime::Left(int64_t seconds) {
    constexpr int32_t kDays = 730005, kHours = 730006;
    const int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    return days > 0 ? Helpers::Language(kDays, days, hours, minutes, seconds % 60)
                    : Helpers::Language(kHours, hours, minutes, seconds % 60);
}

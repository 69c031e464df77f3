/*
 * Chooses the page on which an activity is shown, makes it at first use and keeps it current.
 * Static ActivityPage objects enter a layout for each kind; Show gets the page from PageOf, hides
 * the one before, gives the new one its record and lets the activity ask the server for more.
 * Later UI events reach the page through the listeners set in Created. The shared upper part is
 * filled by ActivityHead, which shows either the time in words, a countdown or a sign that the
 * activity is not open.
 */
#include "features/activities/activity_panel_base.h"

#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/assets/assets.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/value_parts.h"

SCRIPT(ActivityPanelBase, (), ())
SCRIPT(ActivityHead, (m_title, m_content, m_time, m_countdown, m_notOpen, m_view), ())
SCRIPT(ActivityPages, (), ())

// ---- Which page

namespace {
constexpr const char* kPrizeList = "RewardUsualPage";

// Made at the first call because ActivityPage objects fill it before main, in no fixed order
// between files.
std::unordered_map<Activity_Type, const char*>& Layouts() {
    static auto* layouts = new std::unordered_map<Activity_Type, const char*>;
    return *layouts;
}
}  // namespace

ActivityPage::ActivityPage(const char* layout, std::initializer_list<Activity_Type> kinds) {
    // Unlike the record classes, a kind entered twice is no error: the later layout replaces the
    // earlier. Only the pointer is kept, so the name has to last, as a literal does.
    for (const Activity_Type kind : kinds) Layouts()[kind] = layout;
}

ActivityPanelBase* ActivityPages::PageOf(const ActivityDataBase& activity) {
    const auto own = Layouts().find(activity.type());
    const bool hasList = dynamic_cast<const RewardUsualActivityDataBase*>(&activity) != nullptr;
    if (own == Layouts().end() && !hasList) return nullptr;
    const char* layout = own == Layouts().end() ? kPrizeList : own->second;
    // Pages are kept by layout and not by kind, so kinds without a layout of their own share one
    // prize list. If the template fails to load the entry stays empty, and the next call tries
    // again.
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
    for (const auto& change :
         {UIEventEnum::ActivityDailyOpen, UIEventEnum::ActivityDailyClose, UIEventEnum::ActivityRewardOpen,
          UIEventEnum::ActivityRewardClose, UIEventEnum::ActivityRewardStateChange})
        Listen(change, this, &ActivityPages::HasChanged);
    Listen(UIEventEnum::ActivityRewardReceiveSuccess, this, &ActivityPages::TellPrize<&Page::ReceivePrizeSuccess>);
    Listen(UIEventEnum::ActivityRewardReceiveFail, this, &ActivityPages::TellPrize<&Page::ReceivePrizeFail>);
}

void ActivityPages::Show(const std::shared_ptr<ActivityDataBase>& activity) {
    ActivityPanelBase* page = activity ? PageOf(*activity) : nullptr;
    // A page that serves the next activity too is not hidden, only given the new record.
    if (m_page && m_page.Get() != page) m_page->UnInit();
    m_page = page;
    if (!page) return;
    // Init comes first because Refresh dereferences the record it stores. The server is asked
    // last, when the page is already in place for the answer.
    page->Init(activity);
    Now();
    activity->RequestData();
}
void ActivityPages::Refresh() {
    if (!m_page) return;
    // Looked up afresh, since SetOpenServerTime may have put another record under the same id. If
    // none is left, the page goes on with the one it holds.
    const auto activity = ActivityManager::instance().GetActivity(activityId());
    if (activity && activity != m_page->activity()) return Show(activity);  // its row has become one of another kind
    m_page->Refresh();
}

// ---- What all pages share

void ActivityPanelBase::Init(const std::shared_ptr<ActivityDataBase>& data) {
    m_data = data;
    Object().SetActive(true);
}
void ActivityPanelBase::Refresh() {
    if (auto* head = Object().GetBelow<ActivityHead>()) head->Show(*m_data);
}
void ActivityPanelBase::SetView(const std::string& picture) {
    Need(Object().GetBelow<ActivityHead>()).m_view->SetPicture(picture);
}
void ActivityPanelBase::UnInit() { Object().SetActive(false); }

void ActivityHead::Show(const ActivityDataBase& data) {
    const bool isOpen = data.state() == ActivityState_Type::Open;
    // This call hides the countdown and the sign, so it has to run before the two lines that may
    // show them again.
    Show(data.name(), data.content(), data.isHaveCountdown() ? "" : data.activityTime());
    if (isOpen && data.isHaveCountdown()) Until(data.endTime());
    m_notOpen->SetActive(!isOpen && data.isHaveCountdown());
}
void ActivityHead::Show(const std::string& title, const std::string& content, const std::string& time) {
    m_title->SetText(title);
    m_content->SetText(content);
    m_time->SetText(time);
    m_countdown->Object().SetActive(false);
    m_notOpen->SetActive(false);
}
void ActivityHead::Until(int64_t moment) {
    constexpr int32_t kOver = 305800014;
    m_time->SetText("");
    m_countdown->Object().SetActive(true);
    // The function given here takes the clock away at the end and writes a text into the label
    // emptied above, so a page left open does not keep a finished countdown.
    m_countdown->Until(moment, {this, [this] {
                                    m_countdown->Object().SetActive(false);
                                    m_time->SetText(Helpers::Language(kOver));
                                }});
}

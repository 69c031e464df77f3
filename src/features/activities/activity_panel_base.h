#pragma once
#include "features/activities/activity_data.h"
#include "ui/fresh_page.h"

class Countdown;
class Label;
class SceneObject;
class TextureWidget;

// What an activity window shows of the chosen activity. A page in a folder of its own is a layout, a class and a line:
//     <Node name="GrowthFundPage" script="GrowthFundActivityPanel"> <ActivityHead picture="…"/> … </Node>
//     static const ActivityPage s_page{"GrowthFundPage", {Activity_Type::GrowthFund}};
// It has the head's place (40, 136) 1360 × 260, and below it, right of the list, (324, 420) 1076 × 492.
class ActivityPanelBase : public Component {
public:
    virtual void Init(const std::shared_ptr<ActivityDataBase>& data);  // its activity was chosen; Refresh follows
    virtual void UnInit();                                             // another one is shown
    // All that may change while it is seen, buttons that wait for an answer too. Overriders call the base.
    virtual void Refresh();
    virtual void ReceivePrizeSuccess(int32_t /*prizeIndex*/) {}
    virtual void ReceivePrizeFail(int32_t /*prizeIndex*/) {}

    const std::shared_ptr<ActivityDataBase>& activity() const { return m_data; }
    int32_t activityId() const { return m_data ? m_data->id() : 0; }

protected:
    void SetView(const std::string& picture);  // of the head
    template <class Data = ActivityDataBase>
    Data& data() const {  // the activity shown
        return Need(dynamic_cast<Data*>(m_data.get()));
    }

private:
    std::shared_ptr<ActivityDataBase> m_data;
};

// The part ActivityHead: a view with the activity's name, what it is about and how long it goes on. Pages of other
// events say these themselves.
class ActivityHead : public Component {
public:
    void Show(const ActivityDataBase& data);
    void Show(const std::string& title, const std::string& content, const std::string& time = "");
    void Until(int64_t moment);  // counts down in place of the time

    Ref<Label> m_title, m_content, m_time;
    Ref<Countdown> m_countdown;
    Ref<SceneObject> m_notOpen;
    Ref<TextureWidget> m_view;
};

// Enters the layout of a page for some kinds of activity, before main starts. Those without one that have a list of
// prizes show that.
struct ActivityPage {
    ActivityPage(const char* layout, std::initializer_list<Activity_Type> kinds);
};

// The pages' place in a window: <Node name="Pages" script="ActivityPages"/>. Each page is made when it is first needed.
// It is refreshed after each change of its activity, of the player, and once he may ask again for what had no answer.
class ActivityPages : public FreshPage {
public:
    void Show(const std::shared_ptr<ActivityDataBase>& activity);  // null for none
    int32_t activityId() const { return m_page ? m_page->activityId() : 0; }

    void Created() override;
    void Enabled() override {}  // the window says what to show

private:
    template <void (ActivityPanelBase::*kCall)(int32_t)>
    void TellPrize(int32_t activityId, int32_t prizeIndex) {
        HasChanged(activityId);
        if (IsActive() && m_page && m_page->activityId() == activityId) (m_page->*kCall)(prizeIndex);
    }
    void HasChanged(int32_t activityId) {
        if (activityId == this->activityId()) Later();
    }
    void Refresh() override;
    ActivityPanelBase* PageOf(const ActivityDataBase& activity);

    std::unordered_map<std::string, Ref<ActivityPanelBase>> m_pages;
    Ref<ActivityPanelBase> m_page;  // the one shown
};

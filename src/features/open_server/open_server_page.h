#pragma once
#include "game/red_dots.h"
#include "ui/fresh_page.h"

// What a button of the open-server window stands for.
enum class OpenServerActivity_Type : int32_t {
    Type_ServerCompetition_None,  // an activity
    Type_Level,                   // the competitions
    Type_Battle,
    Type_Wing,
    Type_Medal,
    Type_EndLess,
    Type_Office,
    Type_Dragon,
    Type_Strength,
    Type_PeopleBossPk = 10,
    Type_HeroPlan,
    Type_FinalGoal,
    Type_LimitPurchase,
    Type_SpecialBundles,
    Type_MergeGoal
};

struct OpenServerButton {
    OpenServerActivity_Type type{};
    std::string name;
    XRedDotEnum reminder{};
    int32_t activityId = 0;
};

// A page of the open-server window that belongs to no activity; it has the places of ActivityPanelBase. Refresh fills
// it whenever it is opened, after each change of what the player owns, and with each GetOpenServerData.
class OpenServerActivity : public FreshPage {
public:
    virtual void Open(OpenServerActivity_Type type) {  // its button was chosen, or the window has opened with it
        m_type = type;
        Now();
    }
    void Enabled() override {}  // it doesn't know its button yet

protected:
    OpenServerActivity_Type m_type{};
};

// Enters the layout of such a page and when its button is there, before main starts:
//     static const OpenServerPage s_page{
//         "LimitPurchasePage", OpenServerActivity_Type::Type_LimitPurchase, 306000011, XRedDotEnum::LimitPurchase,
//         [] { return LimitPurchaseMgr::instance().GetShowOnTime(); }};
// Asked at every opening of the window, and when UIEventEnum::GetOpenServerData is raised. A page may have something to
// request from the server each time the window opens, and at entering, after a lost link and at midnight.
class OpenServerPage {
public:
    OpenServerPage(const char* layout, OpenServerActivity_Type type, int32_t nameId, XRedDotEnum reminder,
                   bool (*isThere)(), void (*request)() = nullptr);
    // With several buttons, which stand at the place of the first kind.
    OpenServerPage(const char* layout, OpenServerActivity_Type first, std::vector<OpenServerButton> (*buttons)());

    static void RequestAll();

    static std::vector<OpenServerButton> Buttons();  // of all that runs now, in the window's order
    static const char* LayoutOf(OpenServerActivity_Type type);
    static std::string Days(int64_t start, int64_t end);  // between two moments of the server, in Unix seconds

private:
    void Enter(OpenServerActivity_Type first);

    const char* m_layout;
    std::function<std::vector<OpenServerButton>()> m_buttons;
    void (*m_request)() = nullptr;
};

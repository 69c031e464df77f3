#pragma once
#include "game/red_dots.h"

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

// A page of the open-server window that belongs to no activity. It has the same places as ActivityPanelBase.
class OpenServerActivity : public Component {
public:
    virtual void Open(OpenServerActivity_Type /*type*/) {}  // its button was chosen, or the window has opened with it
};

// Enters the layout of such a page and when its button is there, before main starts:
//     static const OpenServerPage s_page{
//         "LimitPurchasePage", OpenServerActivity_Type::Type_LimitPurchase, 306000011, XRedDotEnum::LimitPurchase,
//         [] { return LimitPurchaseMgr::instance().GetShowOnTime(); }};
// Asked at every opening of the window, and when UIEventEnum::GetOpenServerData is raised.
class OpenServerPage {
public:
    OpenServerPage(const char* layout, OpenServerActivity_Type type, int32_t nameId, XRedDotEnum reminder,
                   bool (*isThere)());
    // With several buttons, which stand at the place of the first kind.
    OpenServerPage(const char* layout, OpenServerActivity_Type first, std::vector<OpenServerButton> (*buttons)());

    static std::vector<OpenServerButton> Buttons();  // of all that runs now, in the window's order
    static const char* LayoutOf(OpenServerActivity_Type type);

private:
    void Enter(OpenServerActivity_Type first);

    const char* m_layout;
    std::function<std::vector<OpenServerButton>()> m_buttons;
};

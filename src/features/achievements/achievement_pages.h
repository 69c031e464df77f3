#pragma once
#include "features/achievements/cheng_jiu_manager.h"
#include "ui/fresh_page.h"

class Button;
class ChoiceList;
class Condition;
class Gain;
class GoalRow;
class Label;
class Prop;
class Slider;
class Sprite;

// A group of achievements in the list.
class buttoncell : public Component {
public:
    void InitData(const ChengJiuManager::Group& group, mAchieveInfoState state);

    Ref<Label> m_name, m_note;
    Ref<SceneObject> m_redDot, m_done;
};

// The achievements of the chosen group, those with a reward first.
class AchievementWindow : public FreshPage {
public:
    void Created() override;
    void Disabled() override;
    void OneKeyGetReward();  // one after the other, until one is refused

    Ref<ChoiceList> m_groups;
    std::vector<Ref<GoalRow>> m_items;
    Ref<Label> m_point;
    Ref<Button> m_oneKey;

private:
    void Refresh() override;
    void ShowGroup();  // from its start
    void ClaimNext();

    int32_t m_refusals = 0;  // when the claiming began
};

// A grade of the player's medal in the list.
class MedalGradeRow : public Component {
public:
    void Show(const HonourDef& grade);

    Ref<Prop> m_cell;
    Ref<Label> m_name, m_note;
};

// The grades of the player's medal: the one to come, what it asks for and adds. Any other can be looked at.
class MedalWindow : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void OnClickGainBtnCallBack();
    void ShowRules();

    Ref<ChoiceList> m_grades;
    Ref<Sprite> m_picture;
    Ref<Label> m_name, m_state, m_progress;
    Ref<Gain> m_gain;
    Ref<Slider> m_slider;
    Ref<Condition> m_group;
    Ref<SceneObject> m_next, m_top;
    Ref<Button> m_gainBtn;

private:
    void Refresh() override;

    int32_t m_nextGrade = 0;  // the medal that came next when the page was last filled
};

#pragma once
#include "features/open_server/open_server_page.h"
#include "features/people_boss/people_boss.h"

class ActivityHead;
class Button;
class Label;
class Prop;
class Sprite;
class Toggle;

class PeopleBossItem : public Component {
public:
    void Show(const PeopleBossGroup::Boss& boss);

    int32_t m_id = 0;  // of the boss
    Ref<Label> m_name, m_level;
    Ref<Sprite> m_icon;
    Ref<Toggle> m_toggle;
    Ref<SceneObject> m_killed;
};

// A group of bosses, and the way to the chosen one or what the hunt has brought. Arrows and a swipe turn to the others.
class PeopleBossPkUI : public OpenServerActivity {
public:
    void Created() override;
    void Open(OpenServerActivity_Type type) override;
    void OnBoss(SceneObject* boss);
    void Act();
    void NextBtnOnClick() { Turn(1); }
    void LastbtnOnClick() { Turn(-1); }
    void Drag(SceneObject*, Vector2 way);
    void Press(SceneObject*, bool isDown);

    Ref<ActivityHead> m_head;
    Ref<Label> m_titleName, m_rewardsName;
    std::vector<Ref<PeopleBossItem>> m_bosses;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Button> m_pKBtn, m_nextButton, m_lastButton;
    Ref<SceneObject> m_claimed;

protected:
    void Refresh() override;

private:
    const PeopleBossGroup* Group() const;  // the one shown
    void Turn(int32_t groups);
    void SetCurIndex();

    std::size_t m_index = 0;
    int32_t m_boss = 0;  // the chosen one
    float m_swipe = 0;   // of the first move of this touch
};

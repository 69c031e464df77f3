#pragma once
#include "features/activities/activity_panel_base.h"

class Button;
class Label;
class Prop;
class Slider;
class Sprite;
class UseItemActivityData;

// A chest over the bar: what so many uses bring.
class UseItemBox : public Component {
public:
    void Show(const PrizeData& prize, int32_t number, bool isChosen);

    int32_t m_prize = 0;
    Ref<Sprite> m_box;
    Ref<Label> m_condition;
    Ref<SceneObject> m_select, m_effect, m_got;
};

class UseItemRewardActivityPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;
    void ReceivePrizeSuccess(int32_t /*prizeIndex*/) override { m_isTouched = false; }  // then the next to be claimed
    void OnBox(SceneObject* box);
    void OnClickGetReward();

    Ref<Label> m_used, m_condition;
    Ref<Slider> m_slider;
    std::vector<Ref<UseItemBox>> m_boxes;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Button> m_btnGet;
    Ref<SceneObject> m_taken;

private:
    // The first condition lies at a tenth of the bar, the others share what is left.
    static float PlaceOf(std::size_t index, std::size_t count);
    float Progress(const UseItemActivityData& activity) const;

    int32_t m_chosen = 0;
    bool m_isTouched = false;
};

// Nothing to do here but to read what happier days bring.
class HappyRewardActivityPanel : public ActivityPanelBase {
public:
    void Refresh() override;

    Ref<Label> m_condition;
    std::vector<Ref<Prop>> m_rewards;
};

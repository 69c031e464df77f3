#pragma once
#include "features/activities/activity_panel_base.h"

class Button;
class Label;
class Prop;
class Sprite;
class Toggle;

// A gift for each of a role's first seven days, from its day on.
class HighAwardActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    std::string name() const override { return "七日礼包"; }
    // Its row only tells what it gives: the gifts stand among the rewards, for whomever the server tells of them.
    ActivityTab_Type tabType() const override { return ActivityTab_Type::LimitTimeActivity; }
    bool isShow() const override { return m_isTold; }
    int32_t day() const { return m_day; }  // today, from 1
    int32_t FirstToClaim() const;          // today's where there is none
    std::string PictureOf(int32_t day) const;

    // By the server's word, in either order.
    void SetDay(int32_t day);
    void SetClaimed(int32_t mask);  // bit 0 is the first day's

protected:
    void Sort() override {}  // day after day
    void LookAtPrizes() override;

private:
    bool IsReached(const PrizeData& gift) const { return m_day == 0 || gift.prizeIndex() <= m_day; }

    int32_t m_day = 0;      // 0: the server counts none
    bool m_isTold = false;  // what was claimed
};

class HighAwardDay : public Component {
public:
    void Show(const PrizeData& prize, bool isToday);

    int32_t m_number = 0;
    Ref<Label> m_name;
    Ref<Sprite> m_picture;
    Ref<Toggle> m_toggle;
    Ref<SceneObject> m_today, m_taken, m_dot;
};

// The seven days, and the gift of the chosen one.
class HighAwardsPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;
    void ReceivePrizeSuccess(int32_t prizeIndex) override;
    void OnDay(SceneObject* day);
    void OnClickGet();

    std::vector<Ref<HighAwardDay>> m_days;
    Ref<Sprite> m_number, m_rewardPic;
    std::vector<Ref<Prop>> m_awards;
    Ref<Button> m_getDailyBtn;
    Ref<SceneObject> m_gotDailyBtn, m_later;

private:
    int32_t m_chosen = 0;
};

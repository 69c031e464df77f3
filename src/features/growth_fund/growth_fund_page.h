#pragma once
#include "features/activities/prize_rows.h"

class GrowthFundActivityData;
class Price;
class ScaleButton;

// The fund with its price, and what it pays back at which level.
class GrowthFundActivityPanel : public RewardUsualActivityPanel {
public:
    void Refresh() override;
    void ButtonOnClick();

    Ref<Label> m_vipTips;
    Ref<Price> m_price;
    Ref<ScaleButton> m_buy;  // looks off below the VIP level, and then says so
    Ref<SceneObject> m_offer, m_yetBuy;
};

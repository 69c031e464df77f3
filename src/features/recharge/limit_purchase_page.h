#pragma once
#include "features/open_server/open_server_page.h"
#include "features/recharge/limit_purchase.h"

class Button;
class Countdown;
class Label;
class Prop;
class Sprite;

class LimitPurchaseItem : public Component {
public:
    void SetData(const LimitPurchaseMgr::LimitPurchaseInfo& info);
    void OnClickBuy();

    Ref<Label> m_times, m_initial, m_now;
    Ref<Sprite> m_initialIcon, m_nowIcon;
    Ref<Button> m_buy;
    Ref<SceneObject> m_before, m_none;  // the former price; sold out
    std::vector<Ref<Prop>> m_props;

private:
    int32_t m_id = 0;
};

class LimitPurchase : public OpenServerActivity {
public:
    void Created() override;
    void Open(OpenServerActivity_Type type) override;

    Ref<Label> m_des;
    Ref<Countdown> m_time;
    std::vector<Ref<LimitPurchaseItem>> m_items;

private:
    void Refresh();

    std::vector<int32_t> m_order;  // stays while the page is open, so that a second press meets the same offer
};

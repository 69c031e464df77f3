#pragma once
#include "features/open_server/open_server_page.h"

class ActivityHead;
class Button;
class Figure;
class Label;
class Price;

// What comes back on a day.
class HeroPlanShare : public Component {
public:
    Ref<Label> m_day, m_amount;
    Ref<SceneObject> m_taken, m_next;
};

// A hero whose price comes back, share by share.
class HeroPlan : public OpenServerActivity {
public:
    void Created() override;
    void Act();  // to the heroes, to buy him, or takes what is due

    Ref<ActivityHead> m_head;
    Ref<Figure> m_model;
    Ref<Label> m_heroName, m_when, m_next, m_costName;
    Ref<Price> m_cost;
    Ref<Button> m_buyBtn;
    std::vector<Ref<HeroPlanShare>> m_shares;
    Ref<SceneObject> m_dot;

protected:
    void Refresh() override;
};

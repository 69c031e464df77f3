#pragma once
#include "features/fetch_back/fetch_back_mgr.h"
#include "platform/objects/component.h"

class Button;
class Label;
class Price;
class Prop;
class Sprite;

// Something that was missed, with its two prices.
class FetchBackRow : public Component {
public:
    void Set(const FetchBackItem& item);
    void Half() { FetchBackMgr::instance().RequestGetFetchBackReward(FetchBackMgr::OneHalf, m_id); }
    void Full() { FetchBackMgr::instance().RequestGetFetchBackReward(FetchBackMgr::One, m_id); }

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_left;
    std::vector<Ref<Prop>> m_awards;
    Ref<Price> m_halfCost, m_fullCost;
    Ref<SceneObject> m_offer, m_alreadyFetchBack;

private:
    int32_t m_id = 0;
};

// All of it, and the prices for everything at once.
class FetchBack : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Half() { FetchBackMgr::instance().RequestGetFetchBackReward(FetchBackMgr::AllHalf); }
    void Full() { FetchBackMgr::instance().RequestGetFetchBackReward(FetchBackMgr::All); }
    void Help();

    std::vector<Ref<FetchBackRow>> m_rows;
    Ref<Price> m_allHalf, m_allFull;
    Ref<SceneObject> m_none, m_foot;

private:
    void Refresh();

    std::vector<int32_t> m_order;  // of the rows: none slides away under the finger
};

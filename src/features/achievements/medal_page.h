#pragma once
#include "ui/fresh_page.h"

class Button;
class Change;
class Cost;
class GridItem;
class Item;
class Label;
class Price;

// The player's medal, what its next level gives and takes. Once started it rises again and again, until the player
// stops it or something is missing.
class UIMedal : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void OneKey();
    void ResetBtnsState();

    Ref<GridItem> MainMedal, NextMainMedal;
    Ref<Label> Name, NextName, order, NextMainMedalLevel, Fighting, MoreFighting, NeedLevel, NeedHonor;
    std::vector<Ref<Change>> Attributes;
    Ref<Price> NeedCoin;
    Ref<Cost> NeedMaterial;
    Ref<SceneObject> m_medal, m_none, m_next, m_price, m_full;
    Ref<Button> m_LvUpBtn;

private:
    void Request();
    void Refresh() override;
    void Celebrate();
};

namespace MedalRequests {
void LevelUp(const Item& medal);  // nothing while the last one isn't answered
}

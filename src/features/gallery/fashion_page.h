#pragma once
#include "features/gallery/fashion_manager.h"
#include "platform/objects/component.h"

class ChoiceList;
class DropDown;
class Label;
class PlayerModel;
class Prop;
class Stats;
class UIWingInfo;

class FashionNode : public Component {
public:
    Ref<Label> m_name;
};

// The gallery in the window of ways to become stronger: an outfit on a figure of any career, as strong as one likes and
// with a medal, or wings.
class FashionList : public Component {
public:
    void Created() override;
    void Enabled() override;
    void OnCareer();
    void OnStrengthen();
    void OnMedal();
    void OnWing();

    Ref<ChoiceList> m_items;
    Ref<DropDown> m_career, m_strengthen, m_medal, m_wing;
    Ref<SceneObject> m_outfit, m_wings;
    Ref<PlayerModel> m_player;
    std::vector<Ref<Prop>> m_equipment;  // the medal last
    Ref<UIWingInfo> m_wingInfo;
    Ref<Stats> m_values;
    Ref<Label> m_name, m_outfitTips, m_wingTips;

private:
    void Show();
    void ShowOutfit(const FashionInfo& info);
    void ShowWing(const FashionInfo& info);
};

#pragma once
#include "platform/objects/component.h"
#include "ui/prop_data.h"
#include "ui/ui_panel.h"

class Label;
class Sprite;
enum class ShowGoodTipsType : int32_t;

// The cell of an item: what it is and how many; a touch shows its tip. Layouts may leave out any of its widgets.
//     <Prop name="Award"/>      Ref<Prop> m_award;      m_award->Set(std::make_shared<PropData>(itemId, 5));
class Prop : public Component {
public:
    virtual void Set(const std::shared_ptr<PropData>& data);  // a record without an item leaves the cell empty
    virtual void SetNumber(const std::string& text);          // in place of the count: "3/5"
    virtual void SetSellNum(const std::string& text);
    virtual void Reset();           // hides it
    void SetPicked(bool isPicked);  // the jade frame of the chosen one
    virtual void ButtonOnClick();
    void HideNumber();

    // A list in a row of cells: what is missing is copied from the first, what is too many hidden.
    static void ShowAll(std::vector<Ref<Prop>>& cells, const PropList& data);

    const std::shared_ptr<PropData>& prop() const { return m_prop; }
    Label* number() const { return m_number; }

    Ref<Sprite> m_sprite, m_quality, m_StrengthLevelBg;
    Ref<Label> m_number, m_StrengthLevel, m_name, m_sell;
    Ref<SceneObject> m_binding, m_pick;
    ShowGoodTipsType m_showType{};

private:
    std::shared_ptr<PropData> m_prop;
};

class CommonShowRewardControl : public UIPanelControl {
public:
    void Created() override;
    void Set(const PropList& data);

    std::vector<Ref<Prop>> mPropList;
    Ref<SceneObject> m_none;
};

// Shows what was won:
//     UIManager::instance().OpenUI<UICommonShowReward>()->SetReward(rewards);
class UICommonShowReward : public UIWindowBase<CommonShowRewardControl> {
public:
    void SetReward(PropList data) { Tell(&CommonShowRewardControl::Set, std::move(data)); }
};

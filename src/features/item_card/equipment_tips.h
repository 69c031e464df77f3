#pragma once
#include <deque>

#include "items/item.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Label;
class Sprite;

// One thing that the player may do now with a single touch.
struct QuickItemNode {
    enum mShowNodeType { NONE, EQUIPITEM, USEITEM, SELLITEM, SKILLITEM, SKILLIDX };
    mShowNodeType m_Type = NONE;
    std::shared_ptr<Item> m_newItem;  // null for a skill that was just learned
    std::shared_ptr<Item> m_old;      // the worn piece that gives way
    int32_t m_SkillId = 0;
};

class UIEquipmentTipsControl : public UIPanelControl {
public:
    void Show(const QuickItemNode& node);
    void HideBody();
    void Frame() override;

    void Equip();
    void NormalUseBtnOnClick();
    void SellOnClick();
    void SkillLearnOnClick();
    void SkillAutoOnClick();
    void SetSkill();  // to the window where skills are learned and placed
    void Close();     // on to the next one

    Ref<SceneObject> m_go, m_FightUp, m_skill;
    Ref<SceneObject> m_EquipButton, m_UseButton, m_SellButton, m_SkillLearnBtn, m_SkillAutoSetBtn;
    Ref<Label> m_name;
    Ref<Sprite> m_sp, m_qua;

private:
    bool IsInTheWay() const;

    SeenChanges m_seen;
};

// Offers what the player can do with something that he just gained. They wait for each other; what is no longer worth
// it when its turn comes is left out.
class UIEquipmentTips : public UIPanelBase<UIEquipmentTipsControl> {
public:
    void SetEquip(const std::shared_ptr<Item>& old, const std::shared_ptr<Item>& newItem);
    void SetItem(const std::shared_ptr<Item>& newItem);
    void SetSkillLearn(const std::shared_ptr<Item>& book);
    void SetSkillIdx(int32_t skillId);

    const QuickItemNode* Offered() const { return m_isShowing ? &m_QuickItem : nullptr; }
    // The offered item as it lies in the bag now; without it the player is told, and the next offer follows.
    std::shared_ptr<Item> CheckShowingItem();
    void LookAgain();  // an offer ends when its thing was worn, sold or used elsewhere
    void Next(const std::shared_ptr<Item>& done = nullptr);

    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
    UIAnchorEnum SetAnchor() const override { return UIAnchorEnum::Bottom; }
    void Loaded(bool success, SceneObject* layout) override;
    void Hide() override;

private:
    template <class Same>
    bool IsKnown(Same same) const;
    void AddNode(QuickItemNode node);
    bool IsWorthIt(QuickItemNode& node) const;
    void Refresh();

    std::deque<QuickItemNode> m_QuickItemList;
    QuickItemNode m_QuickItem;  // shown now, or last
    bool m_isShowing = false;
    std::shared_ptr<Item> m_preItem;  // just put on; the server has not answered yet
};

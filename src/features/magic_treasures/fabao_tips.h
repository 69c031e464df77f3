#pragma once
#include "features/item_card/goods_tips.h"
#include "features/magic_treasures/fabao_manager.h"

class Stars;
enum class FaBaoPanelType : int32_t;

// The card of a magic treasure.
class FaBaoCard : public TipsControl {
public:
    // So far right of the middle; with another one how much more it is worth than that.
    void Show(const FaBaoItem& fabao, float x, const FaBaoItem* than = nullptr);
    void SetShowData(const Item& item) override;

    Ref<Label> m_level, m_fight, m_more, m_growth, m_skillName, m_skillLevel, m_skillDes;
    Ref<Sprite> m_skillIcon;
    Ref<Stars> m_stars;
    Ref<TipSection> m_baseAttribute;
    Ref<SceneObject> m_isEquip, m_skill;

private:
    const FaBaoItem* m_fabao = nullptr;
};

class FaBaoTipsControl : public UIPanelControl {
public:
    void ShowFaBao(const FaBaoManager::Treasure& fabao, FaBaoPanelType type);
    void OnClickWear();  // or what else its place allows
    void ShowBtnCallBack();

    Ref<FaBaoCard> m_card, m_worn;  // the one in its place, to compare
    Ref<SceneObject> m_cards, m_verbs;
    Ref<Button> m_btnWearPutOrChange, m_btnShare;

private:
    FaBaoManager::Treasure mFaBaoItem;
    bool m_takesOff = false;  // what the button says
};

// Tells about a magic treasure. From the page where they are worn it can be put on and taken off.
class UIFaBaoTips : public UIPanelBase<FaBaoTipsControl> {
public:
    static void Open(const FaBaoManager::Treasure& fabao, FaBaoPanelType type = {});
    void ShowFaBaoTips(const FaBaoManager::Treasure& item, FaBaoPanelType type);

    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
    void Loaded(bool success, SceneObject* layout) override;

private:
    FaBaoManager::Treasure mFaBaoItem;
    FaBaoPanelType mFaBaoPanelType{};
};

#pragma once
#include "features/item_card/goods_tips_manager.h"
#include "items/attribute_lines.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class EuqipSourceAttributePanel;
class Label;
class ScrollView;
class Sprite;
class Widget;

// Where the item is that a tip is about.
enum class ShowGoodTipsType : int32_t {
    SHOW_COMPER,  // only shown: a reward, an offer, a link
    SHOW_EQUIP,   // worn
    SHOW_PACKAGE,
    SHOW_OTHER,
    SHOW_WHPUT,
    SHOW_WHGET,
    SHOW_NOTHING,
    SHOW_SHOP,
    SHOW_GUILDWHPUT,
    SHOW_GUILDWHGET,
    SHOW_LOTTERYWHGET,
    SHOW_SMRITIPREVIEW,
    SHOW_EXPBALL,
    SHOW_WHDEL,
    SHOW_Cimelia,
    SHOW_FABAO
};

// A headline with attributes below; hidden without any.
class TipSection : public Component {
public:
    void Show(const AttributeLines::List& lines);

    Ref<Label> m_names, m_values;
};

// The card of an item: what all kinds have. It is as high as its text, up to a limit, and then scrolls.
class TipsControl : public Component {
public:
    virtual void SetShowData(const Item& item);
    void ShowTips(const Item& item, float x = 0);  // so far right of the middle
    int32_t Height() const;
    void SetTop(float y);
    void OnHide();

    Ref<Label> m_name, m_type, m_bind, m_levelValue, m_Sell;
    Ref<Sprite> m_icon, m_qua, m_SellType;
    Ref<SceneObject> m_SellRow, m_CantSell;
    Ref<ScrollView> m_ScrollView;
    Ref<SceneObject> m_Table;
    Ref<EuqipSourceAttributePanel> m_sources;

private:
    void ShowGuildPoints(const Item& item);
};

class EquipGoodsTip : public TipsControl {
public:
    void SetShowData(const Item& item) override;
    void SetIsEquip(bool isWorn);

    Ref<SceneObject> m_isEquip;
    Ref<Sprite> m_intensifybg, mConsolidatebg;
    Ref<Label> m_intensify, mConsolidateLevel, m_curValue, m_sex, m_durableValue, m_startLabel;
    Ref<TipSection> m_baseAttribute, m_consolidateAttribute, m_randAttribute, mhotAttribute;

private:
    void SetAttribute(const Item& item);
};

// The worn piece beside another one; of a pair the player may see both in turn.
class CompartGoodsTip : public EquipGoodsTip {
public:
    void SetShowData(const Item& item) override;
    void ChangeShow();

    Ref<SceneObject> m_ChangeShowBtn;

private:
    std::shared_ptr<Item> curChooseItem;  // on the other side
};

class OtherGoodsTip : public TipsControl {
public:
    void SetShowData(const Item& item) override;

    Ref<Label> m_desValue, m_expValue, m_cost;
    Ref<SceneObject> m_expItem;
};

class GoodsTipsControl : public UIPanelControl {
public:
    void Created() override;
    void Frame() override;
    void ShowEquipGoodsTips(ShowGoodTipsType style, const std::shared_ptr<Item>& item);

    Ref<EquipGoodsTip> mequipGoodsTip;
    Ref<CompartGoodsTip> mcompartGoodsTip;
    Ref<OtherGoodsTip> motherGoodsTip;
    Ref<SceneObject> m_cards;
    Ref<SceneObject> m_verbs;  // beside the card
    Ref<Button> m_first;       // the likeliest
    std::vector<Ref<Button>> m_other;

private:
    TipsControl& ShowCards(ShowGoodTipsType style, const Item& item);
    void ShowVerbs(const TipsControl& card);
    void Do(std::size_t verb);
    std::shared_ptr<Item> Found() const;  // the player's own as it is now; null once it has gone

    std::shared_ptr<Item> m_CurrentItem;
    bool m_isOwn = false;  // m_CurrentItem is the player's
    SeenChanges m_seen;
    std::vector<GoodsTipsBtn> m_shownVerbs;
};

// Tells about an item, beside the piece that the player wears in its place:
//     UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, item, true);
class UIGoodsTips : public UIPanelBase<GoodsTipsControl> {
public:
    void ShowGoodsTips(ShowGoodTipsType type, const std::shared_ptr<Item>& item, bool otherPlayerTips);

    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
};

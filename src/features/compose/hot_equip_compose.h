#pragma once
#include "features/forge/forge_page.h"

class Cost;
class Prop;
struct HotEquip_composeDef;

// A line of the list of hot pieces: a recipe, one for a piece that the player has, or just the piece.
struct mHotEquipCompseData {
    const HotEquip_composeDef* mDef = nullptr;
    std::shared_ptr<Item> mNeedEquip;  // used up, given back or raised
    bool IsSame(const mHotEquipCompseData& other) const;
};

// Hot pieces: made from hot items, turned into better ones, given back, and raised grade by grade.
class HotEquipCompose : public FreshPage {
public:
    void OnClickCompose();
    void OnClickMode(SceneObject* mode);
    void OnClickComposeEquip();
    void ShowRules();

    std::vector<Ref<Toggle>> m_modes;  // in the order of HotComposeType
    std::vector<Ref<GridItem>> mHotEquipItems;
    Ref<ForgePiece> m_newHotEquip;
    Ref<GridItem> m_needEquip;
    Ref<SceneObject> m_result, m_composeObj, m_recoveryObj, m_upGrade, m_next, m_max, m_none;
    Ref<Gain> m_gain;
    Ref<Cost> m_needItem, m_useItem;
    std::vector<Ref<Prop>> mRecoveryItem;
    Ref<Label> m_nowAttribute, m_nextAttribute, m_note, m_limitLabel;
    Ref<Button> m_composeOrRecoveryBtn;

private:
    void Show(HotComposeType type);
    std::vector<mHotEquipCompseData> Lines() const;
    void Refresh() override;
    void HotEquipChange(const mHotEquipCompseData& line);  // the player's choice
    void ShowLine();
    void ShowRecipe(const HotEquip_composeDef& recipe);
    void ShowReturn();
    void ShowUpgrade();

    HotComposeType mType = HotComposeType::HotItemComposeEquip;
    std::vector<mHotEquipCompseData> mHotList;
    std::optional<mHotEquipCompseData> m_chosen;
    bool m_waitsForTouch = false;  // the chosen one took the place of another
};

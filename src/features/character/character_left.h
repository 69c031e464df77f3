#pragma once
#include "features/character/worn_cell.h"
#include "player/player_changes.h"

class CimeliaDes;
class PlayerModel;
class Toggle;

// A piece in the bag that fits the place that was touched.
class showEquipCanEquip : public Component {
public:
    void Show(const std::shared_ptr<Item>& item, bool isRecommended);
    const std::shared_ptr<Item>& CurrentItem() const { return m_Item; }

    Ref<SceneObject> m_Recommend;
    Ref<Prop> m_cell;
    Ref<Label> m_ItemName, m_Battle;
    Ref<Toggle> m_toggle;

private:
    std::shared_ptr<Item> m_Item;
};

// The player as he stands: his figure, what he wears, his fighting power.
class characterLeft : public Component {
public:
    void InitMainEquip();
    void Equip();       // what is chosen in the list
    void HideChange();  // the list

    void Created() override;
    void Enabled() override;
    void Frame() override {
        if (m_seen.IsOld()) InitMainEquip();  // what the bag has for a place changes, too
    }

    Ref<Label> m_NameValue, m_detail, m_FightingValue;
    Ref<PlayerModel> m_hero;
    std::vector<Ref<PlayerEquipment>> m_Goods;  // by EquipPart
    std::vector<Ref<TreasureCell>> m_BaoWu;     // by CimeliaType, from 1
    Ref<CimeliaDes> _cimeliades;
    Ref<SceneObject> m_changeObj;
    std::vector<Ref<showEquipCanEquip>> m_changeItem;

private:
    void SetName();
    void SetLevel(int32_t) { SetName(); }
    void SetLeague(std::string) { SetName(); }
    void SetFighting(int32_t value);
    void ModelChange();
    void EquipChange(int32_t part);
    void EquipCallBack(PlayerEquipment* touched);
    void ShowCanEquipList(int32_t part);
    void BaoWuCallBack(SceneObject* cell);

    SeenChanges m_seen;
};

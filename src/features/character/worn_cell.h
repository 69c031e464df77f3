#pragma once
#include "ui/prop.h"

class Item;
struct CimeliaDef;
struct HonourDef;

// The place of a worn piece, the player's or another one's. Empty it tells what belongs there.
class PlayerEquipment : public Prop {
public:
    // With a plus where the bag has something for it.
    void SetData(const std::shared_ptr<Item>& item, bool hasChoice = false);
    void SetMedal(const HonourDef* medal);
    const std::shared_ptr<Item>& CurrentItem() const { return m_item; }
    const HonourDef* Medal() const { return m_medal; }
    void ButtonOnClick() override { m_touched(this); }

    Callback<void(PlayerEquipment*)> m_touched;
    int32_t m_part = 0;  // an EquipPart
    Ref<SceneObject> m_point, m_add;
    Ref<Sprite> m_glow;
    Ref<Label> m_Lv, mConsolidateLevel;

private:
    std::shared_ptr<Item> m_item;
    const HonourDef* m_medal = nullptr;
};

// A treasure in its cell; without one, or below its first step, a padlock.
class TreasureCell : public Component {
public:
    void Show(const CimeliaDef* treasure);

    Ref<Sprite> m_sprite, m_quality, m_glow;
    Ref<SceneObject> m_lock;
};

// What a high level adds to a cell's frame: the higher of three steps, the brighter.
enum class ConstDefine : int32_t;
void ShowGlow(Sprite& glow, int32_t level, ConstDefine steps);

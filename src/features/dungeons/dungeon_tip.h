#pragma once
#include "platform/objects/component.h"

class Condition;
class CopyMap;
class Prop;

// What a dungeon gives, and what entering it takes: each condition ticked, or in red.
//     <DungeonTip name="Tip"/>      Ref<DungeonTip> m_tip;      m_tip->Show(dungeon);
class DungeonTip : public Component {
public:
    void Show(const CopyMap& dungeon);
    static void OfferEntry(const CopyMap& dungeon);  // one more, for a ticket or money; or says why not
    static bool BuyEntry(const CopyMap& dungeon);    // unasked; false, and told, when the player can't pay

    std::vector<Ref<Prop>> m_items;
    Ref<Condition> m_needsLevel, m_needsFight, m_needsItem, m_needsDay, m_chance;
};

#pragma once
#include "items/item.h"

struct Equip_composeDef;

// Making equipment from materials.
class EquipComposeManager {
public:
    static void OpenEquipCompose();  // the window, alone on the screen

    // The lists hold what the bag has of both materials; without them the server chooses.
    static void SendGetComposeItem(const Equip_composeDef& def, const ItemList& needList, int32_t needNum,
                                   const ItemList& needItemList, int32_t needItemNum);

    static inline ComposeType m_CurrentComposeType = ComposeType::None;  // the page on which the window opens
};

#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"

struct EcomposeDef;
struct Equip_composeDef;
struct HotEquip_composeDef;
struct HotEquip_qualityDef;
struct HotEquip_recoverDef;

// A recipe that the player sees.
struct mEquipComposeData {
    const Equip_composeDef* mdef = nullptr;
    bool show = false;  // the server lets him use it now
};

// Making equipment and items from others: the recipes, what the player asks for, and what comes of it.
//
// Premium pieces grow step by step into the next one, hot pieces are made from hot items and raised; both can be given
// back. Requests name a piece by its id, wherever it lies when the answer comes.
class EquipComposeManager : public SingleInstance<EquipComposeManager> {
public:
    static void OpenEquipCompose();  // the window, instead of what is shown

    // The recipes, one tab after the other. The server says which can be used.
    static void RequestEquipComposeData();
    void ReceiveComposeData(const std::vector<int32_t>& usable);
    const std::vector<const EcomposeDef*>& Tabs() const { return m_EcomposedefList; }
    // Above the player's own where he sees no recipe yet: then he is shown those of that level.
    int32_t OpenLevel() const { return m_openLevel; }
    // The first recipe of each list in the current tab; the first list with a usable one at its head becomes current.
    std::vector<mEquipComposeData> GetShowListData();
    std::vector<mEquipComposeData> GetEquipComposeDataByShowType(int32_t showType) const;

    // The lists hold what the bag has of both materials; where none is asked for the server chooses.
    static void SendGetComposeItem(const Equip_composeDef& def, const ItemList& needList, int32_t needNum,
                                   const ItemList& needItemList, int32_t needItemNum);

    // Each is asked once until the answer is there.
    static void RequestRMBEquipCompose(const Item& piece);
    static void RequestRMBEquipRecovery(const Item& piece);
    static void RequestHotEquipCompose(const HotEquip_composeDef& recipe, const Item* piece);  // null: from items alone
    static void RequestHotEquipRecovery(const Item& piece);
    static void RequestHotEquipUpGrade(const Item& piece);

    // Whether this very piece shall really go; the answer looks for it again.
    static void AskToGiveBack(const Item& piece, void (*request)(const Item&));

    // What a piece would become: it keeps all that was done to it.
    static std::shared_ptr<Item> Grown(const Item& piece, int32_t itemId);

    // What a step of a hot piece adds for the player's career, a line each; without brackets around the colours.
    static std::vector<std::string> GetHotEquipAttByDef(const HotEquip_qualityDef& def, std::string_view nameColor,
                                                        std::string_view valueColor);
    static const HotEquip_qualityDef* QualityOf(const Item& hotPiece);
    static const HotEquip_recoverDef* RecoveryOf(const Item& hotPiece);  // logged when there is none

    static inline ComposeType m_CurrentComposeType = ComposeType::None;  // the tab on which the window opens
    int32_t mCurrentShowType = 0;                                        // the list that is shown there

private:
    std::vector<const EcomposeDef*> m_EcomposedefList;
    std::vector<mEquipComposeData> m_ComposeSList;
    int32_t m_openLevel = 0;
};

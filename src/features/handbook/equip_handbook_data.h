#pragma once
#include "config/attributes.h"
#include "framework/core/singletons.h"

struct EquipCollectionDef;

enum class EquipSuitState : int32_t { Select, CanActivate, HaveActivate };

// A suit to be collected piece by piece. Once whole it is activated, and strengthens its owner for good.
struct EquipSuit {
    struct Piece {
        int32_t id = 0;  // of the item
        bool isCollected = false;
    };
    const EquipCollectionDef* def = nullptr;
    std::vector<Piece> pieces;
    EquipSuitState state{};
    int32_t collected = 0;

    AttributeValues Bonus() const;
    int32_t PieceOn(int32_t equipSlot) const;  // an item, 0 for none
};

class UIEquipHandbookDataMgr : public SingleInstance<UIEquipHandbookDataMgr> {
public:
    std::vector<const EquipSuit*> Shown() const;  // for the player's level; what can be activated first
    const EquipSuit* Find(int32_t id) const;
    AttributeValues Sum() const;  // of the activated ones; the others add their kinds with 0
    bool IsRed() const;

    void SetEquipSuit(EquipSuit suit);  // from the server

    static void ReqEquipSuitData();
    static void Activate(int32_t suit);

private:
    OrderedMap<int32_t, EquipSuit> m_suits;
};

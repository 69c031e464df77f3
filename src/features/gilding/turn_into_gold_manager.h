#pragma once
#include "framework/core/singletons.h"

struct TurnintogoldDef;

// One part of the body at one level of its gilding.
class TURN_INTO_GOLD {
public:
    TURN_INTO_GOLD(const TurnintogoldDef& row, int32_t atLevel);

    const TurnintogoldDef* def;
    int32_t level;
    int32_t addattribute1 = 0, addattribute2 = 0;  // an attack has two ends
    std::string Attributestr;                      // its name and value; empty beyond the last level
    float fighting = 0;
    int32_t quality = 1;
    bool isMax = false;
    // Of the next level; the first two cost the same.
    int32_t CostItem() const;
    int32_t CostNumber() const;

private:
    int32_t CostOf(const std::vector<int32_t>& costs) const;
};

// The gilding of the player's body, as the server tells it.
class TurnIntoGoldManager : public SingleInstance<TurnIntoGoldManager> {
public:
    using Part = std::shared_ptr<TURN_INTO_GOLD>;

    void InitData(const std::map<int32_t, int32_t>& levels);  // by part; the others are at 0
    Part UpdateData(int32_t part, int32_t level);             // null for a part that nobody knows
    const std::vector<Part>& Parts() const { return mTurnIntoGoldList; }
    Part Find(int32_t part) const;

    void TurnIntoGold(int32_t part);  // offers to buy what is missing
    static void OfferMaterial(const TURN_INTO_GOLD& part);
    int32_t GetFighting() const;
    static std::string GetQualitySprite(int32_t quality);
    bool SetRedDotReminder() const;  // something can be gilded

private:
    std::vector<Part> mTurnIntoGoldList;  // in the table's order
};

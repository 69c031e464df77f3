#pragma once
#include "framework/core/singletons.h"
#include "items/attribute_lines.h"
#include "items/step_cost.h"

struct FashionableDef;
struct Fashion_activeateDef;
struct Fashion_levelDef;

// The kinds of costumes; of each one can be worn.
enum class ShiZhuang_Type : int32_t { Equip = 1, Weapon, Ring };

// A costume at its present star, or at its first while the player doesn't own it.
struct ShiZhuangInfo {
    const FashionableDef* mDef = nullptr;
    const Fashion_activeateDef* mActiveDef = nullptr;
    bool isOwned = false, isWorn = false;

    StepCost NextCost() const;  // of activating it, or of the next star
    bool IsFull() const;
    bool IsReady() const { return !IsFull() && NextCost().IsCovered(); }
};

// The costumes for the player's class and sex. Essence raises the level of a whole kind; it comes of the things that a
// fully starred costume no longer needs.
class ShiZhuangManager : public SingleInstance<ShiZhuangManager> {
public:
    struct Level {
        const Fashion_levelDef* def = nullptr;
        int32_t exp = 0;
    };
    using Costumes = std::vector<ShiZhuangInfo>;

    const std::vector<ShiZhuang_Type>& FashionTypeList() const { return m_kinds; }
    const Costumes& GetShowEquipListWithType(ShiZhuang_Type type) const;
    Level GetFashionLevelInfoWithType(ShiZhuang_Type type) const;  // without a record before the server's answer
    int32_t Prime() const { return m_prime; }

    bool GetCanStarUp(ShiZhuang_Type type) const;  // or its kind
    ItemList GetCanResloveItemList() const;
    static AttributeValues ValuesOf(const FashionableDef& def);  // for the player's own class
    AttributeLines::List GetAllAttribute(ShiZhuang_Type type) const;

    // From the server.
    void InitData(std::vector<std::pair<int32_t, bool>> owned, std::vector<std::pair<int32_t, int32_t>> levels);
    void ReceiveJingHua(int32_t prime);

    void ShowWorn() const;  // on the figure

    void RequestData();
    static void RequestStarUp(const ShiZhuangInfo& costume);                 // or to make it his
    static void RequestEquipFashion(const FashionableDef& def, bool wears);  // shows at once
    void RequestLevelUp(ShiZhuang_Type type) const;
    static void RequestReslove(const ItemList& items);

private:
    static void AskServer();
    static void Wear(ShiZhuang_Type type, const FashionableDef* costume);  // null: what is below it shows
    void ListOffered();
    void AddInfoCheck(ShiZhuang_Type type, const ShiZhuangInfo& info);

    std::map<ShiZhuang_Type, Costumes> m_costumes;
    std::vector<ShiZhuang_Type> m_kinds;
    std::map<int32_t, Level> m_levels;  // by kind
    bool m_isAsking = false;            // for everything: the answer begins the lists anew
    int32_t m_prime = 0;
    bool m_isFirst = true;  // the total of an entry is no gain
};

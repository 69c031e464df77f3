#pragma once
#include "items/attribute_lines.h"
#include "items/step_cost.h"

struct FaBao_attributeDef;
struct FaBao_qualityDef;
struct SkillDef;

// A magic treasure: an item that lends its wearer values and a skill. What it is worth follows from its level, its
// quality and the own player's career, whoever owns it.
class FaBaoItem {
public:
    explicit FaBaoItem(const ProtoNetWorkMessage::item_info& info);  // with an item of its own
    explicit FaBaoItem(std::shared_ptr<Item> item);                  // shares the bag's

    const std::shared_ptr<Item>& item() const { return mItem; }
    int64_t ID() const { return mItem->ID(); }
    FaBaoType Type() const { return mtype; }  // also the place where it is worn
    int32_t Level() const { return mlevel; }
    int32_t Rank() const { return (mlevel + 9) / 10; }  // ten levels are one
    int32_t Step() const;                               // within the rank, 1 to 10
    std::string LevelText() const;                      // both
    Item_Quality Quality() const { return mquality; }
    bool Wear() const { return iswear; }
    int32_t Fight() const { return mfight; }
    float GrothRate() const { return mGrothRate; }
    int32_t GrothRateQuality() const { return mGrothRateQuality; }  // in whose colour the rate is shown
    std::string GrowthText() const;                                 // in that colour
    std::string Name() const;                                       // with its rank of quality, coloured

    const AttributeValues& GetFaBaoAttributeDic() const { return m_baseAttribute; }
    int32_t GetAttributeValue(Attribute_Type type) const;
    // First the attack of the own career, also where there is none.
    static AttributeLines::List LinesOf(const AttributeValues& values);
    const FaBao_qualityDef* QualityDef() const { return mqualityDef; }  // null for an unknown quality
    const SkillDef* GetSkillDef() const { return mskillDef; }           // null without a skill

    // The next level and the next quality.
    bool GetIsMaxLevel() const { return mIsMaxLevel; }
    AttributeValues GetNextLevelAttribute() const;
    int32_t GetNextLevelFight() const;
    const StepCost& GetUpGradeConsumeList() const { return mUpGradeConsumeList; }
    const FaBao_qualityDef* NextQuality() const;  // null at the highest one
    const StepCost& GetAdvancedConsumeList() const { return mAdvancedConsumeList; }

    // What the server did.
    void UpgradeSetLevel(int32_t level);
    void AdvancedSetQuality();  // by one
    void SetWear(bool beginCD);
    void PutDown(int32_t packagePos);

    static AttributeValues AttributesAt(int32_t itemId, int32_t level, int32_t career);
    static const SkillDef* SkillOf(const FaBao_qualityDef& quality, int32_t career);

private:
    void AnalysisFaBaoInfo();
    bool GivesSkill() const { return mskillDef && mtype == FaBaoType::Attack; }  // one that the player casts

    std::shared_ptr<Item> mItem;
    FaBaoType mtype{};
    int32_t mlevel = 0;
    Item_Quality mquality{};
    StepCost mUpGradeConsumeList, mAdvancedConsumeList;
    const FaBao_attributeDef* mattributeDef = nullptr;
    const FaBao_qualityDef* mqualityDef = nullptr;
    const SkillDef* mskillDef = nullptr;
    int32_t mfight = 0;
    bool iswear = false, mIsMaxLevel = false;
    float mGrothRate = 0;
    int32_t mGrothRateQuality = 0;
    AttributeValues m_baseAttribute;
};
using FaBaoList = std::vector<std::shared_ptr<FaBaoItem>>;

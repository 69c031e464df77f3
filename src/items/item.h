#pragma once
#include "config/attributes.h"
#include "config/item_tables.h"

namespace ProtoNetWorkMessage {
class item_info;
}
struct ConsolidateDef;

// An attribute as the servers number it, and its value.
struct Properity {
    int32_t id = 0, value = 0;
};

// One value of an item as the server changed it.
struct ItemChange {
    static constexpr int32_t kCount = 1;  // the only type that items follow
    int32_t type = 0;
    int64_t value = 0;
};

// A gem hole of a piece of equipment.
struct Stone_Item_Info {
    Stone_Item_Info() = default;
    Stone_Item_Info(int32_t hole, int32_t kind, int32_t gem, int32_t isBound);
    bool operator==(const Stone_Item_Info&) const = default;

    int32_t hole_id = 0, type = 0;
    int32_t strone_data_id = 0;  // the gem's item id, 0 while there is none
    int32_t bind = 0;
    std::string desc, icon, lv;  // of the gem
};

// One item or stack: what the player owns as the server tells it, or only something to be shown. Those who hold it
// share it; find it again by its ID, never by its slot.
class Item : public std::enable_shared_from_this<Item> {
public:
    Item() = default;  // blank, ItemID -1
    explicit Item(int32_t id, int32_t number = 0);
    explicit Item(const std::string& cell);  // "item id,count,bound"; blank when that is none, ItemID 0
    explicit Item(const ProtoNetWorkMessage::item_info& message) { Init(message); }
    void Init(const ProtoNetWorkMessage::item_info& message);  // anew

    int64_t ID() const { return m_ID; }                 // given by the server; 0 for what nobody owns
    int32_t ItemID() const { return m_ItemID; }         // its row in the table of items
    const ItemDef* info() const { return m_itemInfo; }  // null without a row
    ITEM_TYPE GetItemType() const { return m_ItemType; }
    int32_t number() const { return m_count; }
    void SetNumber(int32_t number) { m_count = number; }
    int32_t PackagePos() const { return m_packagePos; }  // slot in its container; of a worn piece its EquipPart
    void SetPackagePos(int32_t slot) { m_packagePos = slot; }
    int32_t Bind() const { return m_bind; }  // 1 when bound
    void SetBind(int32_t bind) { m_bind = bind; }
    int32_t ExpireTime() const { return m_expire_time; }
    int32_t LuckValue() const { return m_lucky; }  // of a weapon; the experience in an experience ball
    void UpdateLuckyValue(int32_t value) { m_lucky = value; }

    // What the row says; nothing without one.
    int32_t detailtype() const { return Row().m_detailtype; }  // an ITEM_DETAIL_TYPE
    int32_t UseType() const { return Row().m_usetype; }        // an ITEM_USE_TYPE
    const std::string& Name() const { return Row().m_name; }
    const std::string& Icon() const { return Row().m_bagicon; }
    const std::string& EquipMesh() const { return Row().m_equipMesh; }
    const std::string& Description() const { return Row().m_description; }
    const std::string& Preview() const { return Row().m_preview; }
    const std::vector<std::string>& ShowType() const { return Row().m_ex.ShowType; }  // codes of the tip's buttons
    int32_t IfUse() const { return Row().m_ifuse; }
    int32_t CanShow() const { return Row().m_canShow; }
    int32_t CanQuickUse() const { return Row().m_canquickuse; }
    int32_t UseFunction() const { return Row().m_use_function; }  // what it offers when it arrives: 1 use, 2 sell
    int32_t Autodrink() const { return Row().m_drink_medicine; }
    int32_t Overlaycnt() const { return Row().m_overlaycnt; }
    int32_t BuyType() const { return Row().m_buytype; }
    int32_t BuyValue() const { return Row().m_buyprice; }
    int32_t SellType() const { return Row().m_selltype; }
    int32_t SellValue() const { return Row().m_sellprice; }
    bool CanSell() const { return SellValue() != 0; }
    bool CanBeForged() const { return UseLevel() >= 10; }    // of equipment
    int32_t UseCareer() const { return Row().m_usecareer; }  // 0 for all
    int32_t UseSex() const { return Row().m_usesex; }        // 2 for both
    int32_t UseLevel() const { return Row().m_uselevel; }
    int32_t ZsLevel() const { return Row().m_zhuanshengLv; }
    int32_t Equipment() const { return Row().m_equipment; }  // an EquipSlot
    int32_t Param1() const { return Row().m_param1; }
    int32_t Param2() const { return Row().m_param2; }
    int32_t Param3() const { return Row().m_param3; }
    int32_t Param4() const { return Row().m_param4; }
    int32_t Param5() const { return Row().m_param5; }
    bool CanComponentGem() const { return m_count > 2; }
    bool IsForSkills() const;  // teaches one or raises one
    std::string GetItemTypeToString() const;
    std::string GetEquipmentTypeToString() const;
    bool FitsCareer(int32_t career) const { return UseCareer() == 0 || UseCareer() == career; }
    bool FitsSex(int32_t sex) const { return UseSex() == 2 || UseSex() == sex; }

    // An Item_Quality. Hot equipment goes by its grade, which stands in the star id.
    int32_t Quality() const { return m_quality; }
    int64_t EquipStartID() const { return m_EquipStartID; }
    std::string ColoredName() const;

    // How far it was raised.
    int32_t iStrongLevel() const { return m_strongLevel; }
    void SetStrongLevel(int32_t strongLevel) { m_strongLevel = strongLevel; }
    int32_t CurrentStarsLimit() const { return m_currentStarsLimit; }
    void UpdateCurrentStarLimit(int32_t newLimit) { m_currentStarsLimit = newLimit; }
    void RevertEquipment();
    int32_t EquipQuality() const { return m_equipQuality; }  // by its stars
    int32_t EquipStart() const { return m_equipStart; }      // their number
    void SetEquipStart(int64_t equipStartID, int32_t bind);
    int32_t Consolidate() const { return mConsolidate; }
    const ConsolidateDef* GetConsolidateDef() const { return mconsolidateDef; }
    void ItemConsolidateChange(int32_t consolidateLevel);
    void HotEquipQualityChange(int64_t startID);
    void SetFaBaoQuality(int32_t quality);

    // Gems. A hole that changes moves behind the others.
    const std::vector<Stone_Item_Info>& GetStone_Item_Info() const { return m_stones; }
    void AnalysisItemStone(const Stone_Item_Info& stone);
    void RecastItemStone(int32_t id, int32_t type);  // the hole is of another type now, and empty

    // What it adds to its wearer, by source.
    const AttributeValues& BaseAttribute() const { return m_baseAttribute; }
    const AttributeValues& BaseStrongAttribute() const { return m_baseStrongAttribute; }
    const AttributeValues& BaseStoneAttribute() const { return m_baseStoneAttribute; }
    const AttributeValues& StarAttribute() const { return m_starAttribute; }
    const AttributeValues& HotEquipAttribute() const { return mHotEquipAttribute; }
    const std::vector<Properity>& RandomAttribute() const { return m_RandomAttribute; }
    const std::vector<Properity>& GetRandomBaptizeAttirbute() const { return m_RandomBaptizeAttribute; }  // offered
    void PreviewBaseStrongAttribute(int32_t id, int32_t strongLevel);  // id: row of Strength_costDef
    void ChangeBaseStrongAttribute(const std::vector<Properity>& list, int32_t strongLevel);
    void ChangeRandBaptizeAttribute(std::vector<Properity> list) { m_RandomBaptizeAttribute = std::move(list); }
    void ChangeBaptizeRandAttribute(std::vector<Properity> list) { m_RandomAttribute = std::move(list); }
    void ChangeMedalAttribute(int32_t newItemID);  // it became this medal
    void GetMedalAttribute(int32_t newItemID);     // shows this one, and keeps its id

    int32_t Fighting() const { return GetFightValue(); }
    int32_t GetFightValue() const;
    static float GetCareerFightRatioValue(int32_t career);  // points of life that count as one; 0 for no career
    // The name and the ends of the attack that the item's career fights with.
    void GetAtkBottomAndTopByCareerType(std::string& attributeName, int32_t& atkBottom, int32_t& atkTop) const;

    // A change of an item in the bag, told to all whom it concerns.
    void ItemChangeValue(const ItemChange& change);
    // The same for a new one.
    void CheckItemCanInBag();

private:
    const ItemDef& Row() const;
    void AnalysisItemInfo(int32_t itemID);
    void AnalysisItemAttribute();
    void AssemblyMedalAttribute(int32_t itemID);
    void AssemblyStoneAttribute();
    void AnalysisItemConsolidateAttribute();
    void AnalysisHotItemQualityAttribute();
    void AnalysisStar();
    int32_t GetAttributeValue(Attribute_Type type) const;

    int64_t m_ID = 0;
    int32_t m_ItemID = -1;
    ITEM_TYPE m_ItemType = ITEM_TYPE::NONE;
    const ItemDef* m_itemInfo = nullptr;
    int32_t m_count = 0, m_packagePos = 0, m_bind = 0, m_expire_time = 0, m_lucky = 0;
    int32_t m_quality = 0;
    int64_t m_EquipStartID = 0;
    int32_t m_strongLevel = 0, m_currentStarsLimit = 0, m_equipQuality = 0, m_equipStart = 0;
    int32_t mConsolidate = 0;
    const ConsolidateDef* mconsolidateDef = nullptr;
    std::vector<Stone_Item_Info> m_stones;
    AttributeValues m_baseAttribute, m_baseStrongAttribute, m_baseStoneAttribute, m_starAttribute, mHotEquipAttribute;
    std::vector<Properity> m_RandomAttribute, m_RandomBaptizeAttribute;
};
using ItemList = std::vector<std::shared_ptr<Item>>;

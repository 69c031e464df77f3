#pragma once
#include "config/attributes.h"
#include "config/table.h"

// Forging: what raising, making and breaking down equipment costs and gives.

struct StrengthCostDefEx {
    AttributeValues Values;
};

// The cost, chance and result of one intensify level of one class of equipment.
struct Strength_costDef {
    int32_t m_iD = 0;      // quality, use level and intensify level, written one after the other: 4, 60 and 5 give 4605
    int32_t m_coin = 0;    // bound coin paid for the attempt
    int32_t m_itemid = 0;  // item id of the intensify stone consumed
    int32_t m_num = 0;     // number of stones consumed (bound and unbound stones both count)
    std::string m_value;   // attribute bonus of an item intensified to this level, "type,value;…"
    int32_t m_rate = 0;    // success chance in hundredths of a percent (10000 is certain)
    int32_t m_rate_item_id = 0;     // item id of the luck charm that raises the chance
    int32_t m_rate_item_add = 0;    // chance added per charm, in hundredths of a percent
    int32_t m_rate_item_limit = 0;  // number of charms used when the player chooses to use charms
    int32_t m_strong_limit = 0;     // highest intensify level of this class of equipment
    int32_t m_gold = 0;
    std::string m_color;             // sprite name of the intensify-level frame drawn behind an item at this level
    int32_t m_gold_coin = 0;         // bound coin paid for passing this level on from one piece of equipment to another
    int32_t m_release_costType = 0;  // currency of reverting the level: 3 bound coin, 2 gold
    int32_t m_release_cost = 0;      // amount paid for reverting the level

    std::optional<StrengthCostDefEx> m_ex;  // none when m_value cannot be read
    void OnLoaded();

    static const RecordType kType;
};
class Strength_costDefManager : public TableManager<Strength_costDefManager, Strength_costDef> {
public:
    const StrengthCostDefEx* GetExtDataByID(int32_t id) const;
};

// The cost of raising the star limit of an intensifiable item by one.
struct StrengthStar_costDef {
    int32_t m_iD = 0;
    int32_t m_addOn_costType = 0;  // currency of the cost, PriceType codes 1 to 4
    int32_t m_addOn_cost = 0;      // amount

    static const RecordType kType;
};
class StrengthStar_costDefManager : public TableManager<StrengthStar_costDefManager, StrengthStar_costDef> {};

// One consolidation level of one class of equipment.
struct ConsolidateDef {
    int32_t m_id = 0;              // use level, rebirth level and consolidation level, two digits each
    std::string m_strength_item;   // item paid for the next consolidation: item id and count separated by ","
    std::string m_value;           // attribute bonus at this level, "type,value;…"
    int32_t m_strength_limit = 0;  // highest consolidation level
    std::string m_recover_item;    // "item,count" given back when the consolidation is undone
    int32_t m_next_id = 0;         // key of the next level; 0 at the top

    AttributeValues mDicAttributeValueDic;              // of m_value
    int32_t mStrengthItemID = 0, mStrengthItemNum = 0;  // of m_strength_item
    int32_t mRecoverItemID = 0, mRecoverItemNum = 0;    // of m_recover_item
    void OnLoaded();

    static const RecordType kType;
};
class ConsolidateDefManager : public TableManager<ConsolidateDefManager, ConsolidateDef> {};

// Re-rolling (baptize) of one piece of equipment.
struct XilianDef {
    int32_t m_id = 0;
    std::string m_coin;      // the material of one re-roll: item id, count and bind flag separated by ","
    int32_t m_fix_num = 0;   // number of re-rollable attribute lines, which is also the most lines that can be locked
    std::string m_fix_cost;  // the cost of locking, by the number of locked lines: "locks,cost;…"

    static const RecordType kType;
};
class XilianDefManager : public TableManager<XilianDefManager, XilianDef> {};

// Recasting of one piece of equipment.
struct RecastDef {
    int32_t m_id = 0, m_max_lock = 0;
    std::string m_cost;   // lock costs when paying with gold, by the number of locks: "locks,cost;…"
    std::string m_cost2;  // lock costs when paying with bound gold, same form
    std::string m_item;   // the recast material: item id and count separated by ","
    std::string m_props;

    static const RecordType kType;
};
class RecastDefManager : public TableManager<RecastDefManager, RecastDef> {};

// Blessing a weapon's luck.
struct LuckupgradeDef {
    int32_t m_id = 0, m_uprate = 0, m_keeprate = 0, m_downrate = 0;
    int32_t m_can = 0;   // 1 when the luck can still be raised (the next value shown is the current + 1)
    std::string m_item;  // items consumed per blessing, "item,count;…"

    static const RecordType kType;
};
class LuckupgradeDefManager : public TableManager<LuckupgradeDefManager, LuckupgradeDef> {};

// Turning one equipment slot into gold.
struct TurnintogoldDef {
    int32_t m_part = 0;          // the slot (sent to the game server as the part)
    int32_t m_addAttribute = 0;  // the attribute raised
    std::string m_attribValue;   // the value per level, levels separated by ";"
    std::string m_turnTimes, m_rate;
    std::string m_cost;  // the material per level, levels separated by ";", each item id and count separated by ","
    std::string m_icon;  // sprite name of the slot's icon
    int32_t m_name = 0;  // text id
    std::string m_choseicon;  // sprite name of the selected slot
    std::string m_quality;    // the Item_Quality shown per level, levels separated by ";"

    std::vector<int32_t> mCostItemID, mCostItemNum;  // of m_cost, by level - 1
    void OnLoaded();

    static const RecordType kType;
};
class TurnintogoldDefManager : public TableManager<TurnintogoldDefManager, TurnintogoldDef> {};

// One tab of the compose window.
struct EcomposeDef {
    int32_t m_id = 0;        // tab id (the m_tab_type of compose recipes)
    int32_t m_type = 0;      // the tab's kind, a ComposeType
    std::string m_typename;  // the tab's caption
    std::string m_open_level, m_close_level;
    int32_t m_open_time = 0, m_close_time = 0;

    static const RecordType kType;
};
class EcomposeDefManager : public TableManager<EcomposeDefManager, EcomposeDef> {};

// One compose recipe; where a recipe is opened from an item's tip window, its key is that item's id.
struct Equip_composeDef {
    int32_t m_id = 0, m_type = 0;
    int32_t m_tab_type = 0;           // the tab it belongs to (EcomposeDef key)
    std::string m_name;               // the recipe's title
    std::string m_condition;          // "kind,first,second", the kind a ComposeConditionType
    int32_t m_showtype = 0;           // the sub-list of the tab in which the recipe is shown
    std::string m_exclude_equipment;  // item ids separated by ";" that may not serve as material
    std::string m_consume;            // the cost, "item,count,bound;currency,amount"
    std::string m_consume2;           // a second material: item id, count and bind flag separated by ","
    std::string m_award;              // the product for every career: item id and count separated by ","
    std::string m_warrior_award;      // the product for warriors: item id, count, bind flag and sex separated by ","
    std::string m_master_award, m_taoist_award, m_open_level, m_close_level;
    int32_t m_open_time = 0, m_close_time = 0;
    std::string m_visible;  // who sees the recipe, "rebirth,level;rebirth,level": from and to

    // From the cells above:
    int32_t mConditionType = 0, mConditionParam1 = 0, mConditionParam2 = 0;  // a ComposeConditionType
    std::vector<int32_t> excludeEquipmentArror;
    int32_t mConsumeItemID = 0, mConsumeItemNum = 0, mConsumeItemBind = 0;
    int32_t mCurrencyType = 0, mCurrencyNum = 0;
    int32_t mConsumeItemID2 = 0, mConsumeItemNum2 = 0, mConsumeItemBind2 = 0;
    int32_t mAwardItemID = 0, mAwardItemNum = 0;
    int32_t mZSAwardItemID = 0, mZSAwardItemNum = 0, mZSSex = 0;  // warriors
    int32_t mFSAwardItemID = 0, mFSAwardItemNum = 0, mFSSex = 0;  // masters
    int32_t mDSAwardItemID = 0, mDSAwardItemNum = 0, mDSSex = 0;  // Taoists
    std::vector<std::vector<int32_t>> mvisibleList;
    void OnLoaded();

    static const RecordType kType;
};
class Equip_composeDefManager : public TableManager<Equip_composeDefManager, Equip_composeDef> {};

// One step of the premium equipment line.
struct Rmb_equip_composeDef {
    int32_t m_id = 0;
    std::string m_consume1;           // material of the step: item id and count separated by ","
    int32_t m_next_id = 0;            // item id of the equipment the step produces
    int32_t m_need_zhuanshengLv = 0;  // rebirth level needed
    std::string m_recover;  // given back when the equipment is broken down: item id and count separated by ","

    int32_t mConsumeItemID = 0, mConsumeItemNum = 0;    // of m_consume1; no item: the line ends here
    int32_t mRecoveryItemID = 0, mRecoveryItemNum = 0;  // of m_recover
    void OnLoaded();

    static const RecordType kType;
};
class Rmb_equip_composeDefManager : public TableManager<Rmb_equip_composeDefManager, Rmb_equip_composeDef> {};

// One recipe of the hot-equipment window.
struct HotEquip_composeDef {
    int32_t m_id = 0;
    int32_t m_type = 0;             // the recipe's kind, a HotComposeType
    int32_t m_name = 0;             // text id
    int32_t m_show = 0;             // 1 when the recipe is shown in the list
    std::string m_consume_item;     // item material: item id and count separated by ","
    std::string m_consume_equip;    // equipment material: item id and count separated by ","
    int32_t m_need_zhuansheng = 0;  // rebirth level needed
    std::string m_award;            // product for every career: item id and count separated by ","
    std::string m_warrior_award;    // product for warriors, same form
    std::string m_master_award, m_taoist_award;
    int32_t m_quality = 0;  // hot level of the product; a value below 2 counts as 2

    // Item ids from the cells above:
    int32_t mNeedItemID = 0, mNeedItemNum = 0, mNeedEquipID = 0;
    int32_t mComposeItemID[4] = {};  // by career, the first for all
    void OnLoaded();
    int32_t GetComposeItemIDByCareer(int32_t career) const;  // 0 without a product

    static const RecordType kType;
};
class HotEquip_composeDefManager : public TableManager<HotEquip_composeDefManager, HotEquip_composeDef> {};

// One hot level of one hot equipment (equipment of Item_Quality 8).
struct HotEquip_qualityDef {
    int32_t m_id = 0;       // the item's m_param1 + 1000 * hot level
    int32_t m_quality = 0;  // the hot level
    int32_t m_next_id = 0;  // key of the next level
    std::string m_consume;  // material of rising to the next level: item id, count and bind flag separated by ","
    int32_t m_hp_warrior = 0, m_hp_master = 0, m_hp_taoist = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0,
            m_critdamage = 0, m_ignoredef = 0, m_rebounddamage = 0, m_suckblood = 0;

    static const RecordType kType;
};
class HotEquip_qualityDefManager : public TableManager<HotEquip_qualityDefManager, HotEquip_qualityDef> {};

// What breaking down a hot equipment gives back.
struct HotEquip_recoverDef {
    int32_t m_id = 0;    // slot and hot level with two digits each, rebirth level with three
    std::string m_item;  // items given back: pairs item id and count separated by ",", pairs separated by ";"

    static const RecordType kType;
};
class HotEquip_recoverDefManager : public TableManager<HotEquip_recoverDefManager, HotEquip_recoverDef> {};

// What breaking down ordinary equipment gives.
struct Equip_recoverDef {
    int32_t m_iD = 0;         // as in Strength_costDef
    int32_t m_exp = 0;        // experience gained; shown when above 0
    std::string m_randItems;  // further items that may be gained, "item,count;…"
    std::string m_item;       // items gained, in the same form

    static const RecordType kType;
};
class Equip_recoverDefManager : public TableManager<Equip_recoverDefManager, Equip_recoverDef> {};

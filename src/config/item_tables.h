#pragma once
#include "config/table.h"

// Items, equipment and boxes.

// The lists in an item's cells.
struct ItemDefEx {
    std::vector<std::string> ShowType;   // codes of the tip window's buttons, in their order
    std::vector<std::string> EquipMesh;  // models by career - 1, for items that every career may use
};

// One item kind, for every item the player can hold, wear, use or see dropped.
struct ItemDef {
    int32_t m_id = 0;
    int32_t m_type = 0;        // item type, an ITEM_TYPE
    int32_t m_detailtype = 0;  // sub-kind, an ITEM_DETAIL_TYPE
    int32_t m_ifuse = 0;       // 1 when the item can be used from the bag
    std::string m_name;        // display name
    std::string m_bagicon;     // sprite name of the icon in bags, shops and reward lists
    std::string m_dropicon;    // texture name of the item lying on the ground
    std::string m_equipMesh;   // model worn by a character; for any career three names between ";"
    std::string m_description;
    int32_t m_bind = 0;        // 1 when the item is bound
    int32_t m_overlaycnt = 0;  // stack limit; 1 means the item does not stack
    int32_t m_buytype = 0;     // currency of the buy price
    int32_t m_buyprice = 0;
    int32_t m_selltype = 0;  // currency of the sell price
    int32_t m_sellprice = 0, m_time = 0;
    int32_t m_uselevel = 0;      // lowest character level that may use or wear it
    int32_t m_zhuanshengLv = 0;  // lowest rebirth level that may use or wear it; 0 none
    int32_t m_usecareer = 0;     // career that may use it; 0 any
    int32_t m_usesex = 0;        // sex that may use it (Sex_Type)
    int32_t m_usetype = 0;       // what using it does, an ITEM_USE_TYPE
    int32_t m_param1 = 0;        // first parameter of the use type (for Buff items the buff id, a BuffDef key)
    int32_t m_param2 = 0;        // second parameter of the use type
    int32_t m_param3 = 0;        // third parameter of the use type
    int32_t m_param4 = 0;        // fourth parameter of the use type
    int32_t m_param5 = 0;        // fifth parameter of the use type
    int32_t m_quality = 0;       // quality, an Item_Quality
    int32_t m_islog = 0, m_cansale = 0;
    int32_t m_equipment = 0;  // equipment slot the item is worn in, an EquipSlot
    std::string m_decompose;
    int32_t m_canquickuse = 0;     // 1 when the item may be put on the quick-use button
    int32_t m_drink_medicine = 0;  // potion list of the automatic potion use: 1 life, 3 mana, 7 strong; 0 none
    int32_t m_canShow = 0;         // show flag copied onto every item object of this kind
    int32_t m_put_in_bag = 0;      // 1 when a gained item takes a bag slot
    std::string m_preview;         // where the item can be obtained, codes between ";"
    int32_t m_drop_pow = 0;
    int32_t m_level = 0;           // item level
    std::string m_btnShowType;     // the buttons of the item's tip window: codes "1" to "10" separated by ","
    int32_t m_leaguepoint_in = 0;  // guild-warehouse value of the item
    int32_t m_leaguepoint_out = 0;
    int32_t m_starLimit = 0;     // how far the equipment's star limit can be raised
    std::string m_uiName;        // the panel that its use opens, "name" or "name;command"
    int32_t m_use_function = 0;  // function code copied onto every item object of this kind

    ItemDefEx m_ex;
    void OnLoaded();

    static const RecordType kType;
};
class ItemDefManager : public TableManager<ItemDefManager, ItemDef> {
public:
    const ItemDefEx* GetExDataByID(int32_t id) const;
};

// The base attributes and gem holes of one piece of equipment.
struct EquipmentDef {
    int32_t m_id = 0;
    std::string m_name;
    int32_t m_place = 0, m_endure = 0, m_rand_prop = 0;
    std::string m_phy_attack_bottom, m_phy_attack_top, m_phy_defence, m_magic_attack_bottom, m_magic_attack_top,
        m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_hp, m_hole;
    std::string m_hole_coin;  // coin cost of the gem holes, "hole,cost;…"
    int32_t m_max_hole = 0;   // number of gem holes
    std::string m_hole_prop;

    static const RecordType kType;
};
class EquipmentDefManager : public TableManager<EquipmentDefManager, EquipmentDef> {};

struct EquipattributeDefEx {
    std::vector<int32_t> Attr;
    std::vector<std::string> AttrValue;
};

// A named list of attribute types with values.
struct EquipattributeDef {
    int32_t m_id = 0;
    std::string m_name;
    std::string m_type;       // attribute types separated by ";"
    std::string m_attribute;  // the matching values separated by ";"

    EquipattributeDefEx m_ex;
    void OnLoaded();

    static const RecordType kType;
};
class EquipattributeDefManager : public TableManager<EquipattributeDefManager, EquipattributeDef> {
public:
    const EquipattributeDefEx* GetExDataByID(int32_t id) const;
};

// One star step of a piece of equipment.
struct Equip_starDef {
    int64_t m_id = 0;
    int32_t m_quality = 0;  // equipment quality reached at this step (shown on the item)
    int32_t m_star = 0;     // star count reached at this step
    int32_t m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0, m_dow_max = 0,
            m_def = 0, m_magic_def = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0, m_ren_xin = 0;
    int32_t m_coin = 0;       // coin cost of rising to the next step
    std::string m_cost_item;  // items consumed by rising to the next step, "item,count;…"
    int32_t m_next_id = 0;    // id of the next step; 0 at the last step

    static const RecordType kType;
};
class Equip_starDefManager : public TableManager<Equip_starDefManager, Equip_starDef> {};

// The grades of the random attributes of one piece of equipment: ranges "low,high" between ";", the worst first.
struct Equip_rand_propDef {
    int32_t m_id = 0;
    std::string m_hp, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top,
        m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_phy_defence, m_hit, m_miss, m_crit_damage, m_crit,
        m_crit_dodge, m_cancel_damage, m_suck_blood, m_rebound_damage, m_aspeed, m_speed;

    static const RecordType kType;
};
class Equip_rand_propDefManager : public TableManager<Equip_rand_propDefManager, Equip_rand_propDef> {};

// As Equip_rand_propDef.
struct Equip_rand_prop_goldDef {
    int32_t m_id = 0;
    std::string m_hp, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top,
        m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_phy_defence, m_hit, m_miss, m_crit_damage, m_crit,
        m_crit_dodge, m_cancel_damage, m_suck_blood, m_rebound_damage, m_aspeed, m_speed;

    static const RecordType kType;
};
class Equip_rand_prop_goldDefManager : public TableManager<Equip_rand_prop_goldDefManager, Equip_rand_prop_goldDef> {};

// A box that gives equipment by career.
struct Equip_boxDef {
    int32_t m_id = 0;
    int32_t m_type = 0;  // box type
    std::string m_zhanShiRandAwardItems, m_faShiRandAwardItems, m_daoShiRandAwardItems;

    static const RecordType kType;
};
class Equip_boxDefManager : public TableManager<Equip_boxDefManager, Equip_boxDef> {};

// A box with common and career contents.
struct BoxDef {
    int32_t m_id = 0;
    int32_t m_type = 0;        // box type
    std::string m_awardItems;  // award items for every career
    std::string m_zhanShiRandAwardItems, m_faShiRandAwardItems, m_daoShiRandAwardItems;

    static const RecordType kType;
};
class BoxDefManager : public TableManager<BoxDefManager, BoxDef> {};

// A box from which the player chooses one item.
struct Optional_boxDef {
    int32_t m_id = 0;
    std::string m_awardItems;  // choices for every career
    std::string m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;

    static const RecordType kType;
};
class Optional_boxDefManager : public TableManager<Optional_boxDefManager, Optional_boxDef> {};

// One equipment set of the equipment handbook.
struct EquipCollectionDef {
    int32_t m_id = 0, m_suitid = 0;
    int32_t m_name = 0;      // text id
    std::string m_icon;      // sprite name of the set's icon
    int32_t m_quality = 0;   // Item_Quality of the set's frame
    int32_t m_minlevle = 0;  // lowest character level at which the set is listed
    int32_t m_usecareer = 0, m_usesex = 0;
    int32_t m_totalnum = 0;  // number of pieces to collect
    std::string m_content;
    std::string m_attributes_points;  // bonus of the activated set, "type,value;…"

    static const RecordType kType;
};
class EquipCollectionDefManager : public TableManager<EquipCollectionDefManager, EquipCollectionDef> {};

// One level of the medal.
struct MedalDef {
    int32_t m_id = 0, m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_atk_min = 0, m_magic_atk_max = 0,
            m_dow_atk_min = 0, m_dow_atk_max = 0, m_def = 0, m_magic_def = 0, m_ren_xin = 0, m_crit_damage = 0;
    int32_t m_cost_coin = 0;   // bound coin paid to rise to the next level
    int32_t m_cost_honor = 0;  // honour paid to rise to the next level
    std::string m_cost_item;   // item paid to rise: one pair item id and count separated by ","
    int32_t m_level = 0;       // lowest character level for rising
    int32_t m_next_id = 0;     // item id of the next medal level; 0 at the top level
    int32_t m_order = 0;       // level shown for the medal in the medal window

    static const RecordType kType;
};
class MedalDefManager : public TableManager<MedalDefManager, MedalDef> {};

struct ItemTransferDef {
    int32_t m_id = 0;
    std::string m_des;

    static const RecordType kType;
};
class ItemTransferDefManager : public TableManager<ItemTransferDefManager, ItemTransferDef> {};

struct Gold_stoneDef {
    int32_t m_id = 0, m_rate = 0;
    int32_t m_next_id = 0;  // id of the next record; 0 at the last

    static const RecordType kType;
};
class Gold_stoneDefManager : public TableManager<Gold_stoneDefManager, Gold_stoneDef> {};

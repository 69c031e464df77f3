#pragma once
#include "config/table.h"

// Wings, fashion, titles and achievements.

// One stage and level of a career's wing growth line.
struct WingDef {
    int32_t m_id = 0;
    int32_t m_name = 0;         // text id
    int32_t m_qualityName = 0;  // text id
    int32_t m_career = 0;
    int32_t m_quality = 0;    // stage (the first wing of a line has stage 1, level 1)
    int32_t m_level = 0;      // level within the stage
    int32_t m_cost_coin = 0;  // bound coins paid per training
    std::string m_cost_item;  // items paid per training, "item,count;…"; two at most
    int32_t m_level_rate = 0, m_add_pray = 0;
    int32_t m_level_pray = 0;  // blessing value that completes the level
    int32_t m_next_id = 0;     // next wing of the line; 0 at the top
    int32_t m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0, m_dow_max = 0,
            m_def = 0, m_magic_def = 0, m_add_speed = 0, m_suck_blood = 0, m_ignore_def = 0;
    std::string m_meshName;  // model resource of the wing
    // The rows of the wing window, "kind,text;…": 1 life, 2 to 4 the attacks, 5 and 6 the defences, 7 speed, 8 life
    // drain, 9 ignored defence; text 1 shows the value.
    std::string m_showList;

    std::array<int32_t, 8> showListData{};  // of m_showList: four pairs of kind and text
    void OnLoaded();

    static const RecordType kType;
};
class WingDefManager : public TableManager<WingDefManager, WingDef> {};

// One collected wing look.
struct Wing_viewDef {
    int32_t m_id = 0;
    int32_t m_name = 0;  // text id
    int32_t m_career = 0, m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0,
            m_dow_max = 0, m_def = 0, m_magic_def = 0, m_add_speed = 0, m_crit_rate = 0, m_crit_damage = 0,
            m_miss_rate = 0, m_crit_dodge = 0;
    int32_t m_cancel_damage_percent = 0;  // share of damage cancelled
    int32_t m_suck_blood = 0;
    std::string m_meshName;  // model resource
    std::string m_preview;   // preview resource

    static const RecordType kType;
};
class Wing_viewDefManager : public TableManager<Wing_viewDefManager, Wing_viewDef> {};

// One entry of the appearance catalogue.
struct FashionDef {
    int32_t m_id = 0;
    int32_t m_minlv = 0;  // with m_maxlv, the player levels
    int32_t m_maxlv = 0;  // end of that level range (excluded)
    int32_t m_name = 0;   // text id
    int32_t m_order = 0;
    int32_t m_type = 0;  // kind: 1 an outfit set for one sex, 2 strengthening levels, 3 medals, 4 a wing set
    int32_t m_sex = 0;   // sex of an outfit set (kind 1)
    // Warrior part: item ids between "," (kinds 1 and 4), levels between "," (2), "medal,…;…" (3).
    std::string m_warrior;
    std::string m_master, m_taoist;
    int32_t m_des = 0;  // text id
    int32_t m_warriorName = 0, m_masterName = 0, m_taoistName = 0;

    static const RecordType kType;
};
class FashionDefManager : public TableManager<FashionDefManager, FashionDef> {};

// One star of one fashion item (clothes, weapon or ring aura).
struct FashionableDef {
    int32_t m_id = 0;
    int32_t m_next_id = 0;          // the next star; 0 at the highest
    int32_t m_suit_id = 0;          // suit the item belongs to
    int32_t m_name = 0;             // text id
    std::string m_fashionableMesh;  // model resource worn while the item is equipped
    std::string m_fashionableIcon;
    int32_t m_career = 0;
    int32_t m_usesex = 0;   // sex (2 both)
    int32_t m_star = 0;     // star level
    int32_t m_type = 0;     // 1 clothes, 2 weapon, 3 ring aura
    std::string m_consume;  // cost of raising the star: item id and count separated by ","
    int32_t m_fight = 0;    // fighting power
    int32_t m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0, m_dow_max = 0,
            m_def = 0, m_magic_def = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0;

    int32_t m_consumeID = 0, m_consumeNum = 0;  // of m_consume
    void OnLoaded();

    static const RecordType kType;
};
class FashionableDefManager : public TableManager<FashionableDefManager, FashionableDef> {};

// The cost of activating a fashion item.
struct Fashion_activeateDef {
    int32_t m_id = 0;
    std::string m_consume;  // item id and count separated by ","

    int32_t m_consumeID = 0, m_consumeNum = 0;  // of m_consume
    void OnLoaded();

    static const RecordType kType;
};
class Fashion_activeateDefManager : public TableManager<Fashion_activeateDefManager, Fashion_activeateDef> {};

// One level of the fashion collection.
struct Fashion_levelDef {
    int32_t m_id = 0;
    int32_t m_next_id = 0;        // next level; 0 at the top
    int32_t m_type = 0;           // fashion kind (1 clothes, 2 weapon, 3 ring aura)
    int32_t m_level = 0;          // level number
    int32_t m_exp = 0;            // collection experience that completes the level
    int32_t m_attribute_add = 0;  // attribute bonus in hundredths of a percent unit

    static const RecordType kType;
};
class Fashion_levelDefManager : public TableManager<Fashion_levelDefManager, Fashion_levelDef> {};

// The display order of one fashion kind for one career and sex.
struct Fashionable_sortDef {
    int32_t m_id = 0, m_usecareer = 0;
    int32_t m_usesex = 0;  // sex (2 both)
    int32_t m_type = 0;    // fashion kind (1 clothes, 2 weapon, 3 ring aura)
    std::string m_sort;    // FashionableDef ids separated by ";", in display order

    static const RecordType kType;
};
class Fashionable_sortDefManager : public TableManager<Fashionable_sortDefManager, Fashionable_sortDef> {};

struct TitleDefExtra {
    std::map<int32_t, std::string> SpriteList;  // 0: a still sprite, 1: the name before the frames' numbers
};

// One title.
struct TitleDef {
    int32_t m_id = 0;
    int32_t m_name = 0;  // text id
    int32_t m_type = 0;  // title kind (selects the kind's sprite)
    int32_t m_hp = 0, m_mp = 0, m_speed = 0, m_attack_speed = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0,
            m_critdamage = 0, m_ignoredef = 0, m_rebounddamage = 0, m_suckblood = 0;
    int32_t m_finish_type = 0;   // kind of condition that earns the title
    int32_t m_finish_value = 0;  // value of the condition, filled into the m_gain_text text
    std::string m_pre_list;
    int32_t m_gain_text = 0;  // text id that says how the title is earned
    // Attributes listed in the title window, "type,value;type,low-high;…", for all or for each career between ":".
    std::string m_attribute;
    std::string m_icon;   // sprite of the title: a name and a number separated by ","
    int32_t m_fight = 0;  // fighting power the title adds

    std::optional<TitleDefExtra> m_extra;  // none when m_icon cannot be read
    void OnLoaded();

    static const RecordType kType;
};
class TitleDefManager : public TableManager<TitleDefManager, TitleDef> {
public:
    const TitleDefExtra* GetExtraDataByID(int32_t id) const;
};

// One achievement.
struct AchievementDef {
    int32_t m_achieveID = 0;       // achievement id
    int32_t m_achievegroupID = 0;  // group (a chain of achievements shown as one entry)
    int32_t m_achname = 0;         // text id
    int32_t m_groupname = 0;       // text id
    int32_t m_achievetype = 0;     // kind of condition
    std::string m_tpyedata;        // condition data: up to two integers separated by ","
    std::string m_rewards;         // reward: entries separated by ";", each an item id and a count separated by ","

    int32_t mTypedata1 = 0, mTypedata2 = 0;  // of m_tpyedata
    void OnLoaded();

    static const RecordType kType;
};
class AchievementDefManager : public TableManager<AchievementDefManager, AchievementDef> {};

// One chapter of the achievement window.
struct AchievementChapterDef {
    int32_t m_chapterId = 0;
    int32_t m_chaptername = 0;   // text id
    int32_t m_name = 0;          // text id
    int32_t m_bigchapterID = 0;  // the large chapter that groups chapters
    std::string m_bigchaptername;
    std::string m_awardItems;  // chapter reward for every career, as an item list
    std::string m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;
    int32_t m_isOpen = 0;

    static const RecordType kType;
};
class AchievementChapterDefManager : public TableManager<AchievementChapterDefManager, AchievementChapterDef> {};

// One target of an achievement chapter, with the title it gives.
struct AchievementTargetDef {
    int32_t m_id = 0, m_chapterID = 0;
    int32_t m_desname = 0;       // text id
    std::string m_titleIcon;     // sprite name, or the frame prefix of an animated sprite
    int32_t m_titleIsAniSp = 0;  // 1 = m_titleIcon is an animated sprite's prefix
    int32_t m_titleid = 0;       // TitleDef id given

    static const RecordType kType;
};
class AchievementTargetDefManager : public TableManager<AchievementTargetDefManager, AchievementTargetDef> {};

// One step of the medal ladder, bought with achievement points.
struct HonourDef {
    int32_t m_id = 0;                // medal id; its last two decimal digits are the medal's level
    int32_t m_pre_id = 0;            // previous medal, 0 at the first
    int32_t m_next_id = 0;           // next medal, 0 at the last
    int32_t m_name = 0;              // text id
    std::string m_picture;           // sprite of the large picture
    std::string m_costitem;          // price: item id and count separated by ","
    int32_t m_needachievegroup = 0;  // achievement group that must be completed first
    int32_t m_career = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_magic_attack_bottom = 0,
            m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0, m_phy_defence = 0,
            m_magic_defence = 0, m_hp = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0, m_ren_xin = 0;
    std::string m_icon;  // sprite of the small icon

    int32_t m_costitemID = 0, m_costitemNum = 0;  // of m_costitem
    void OnLoaded();

    static const RecordType kType;
};
class HonourDefManager : public TableManager<HonourDefManager, HonourDef> {};

#pragma once
#include "config/table.h"

// Tasks, the guide, what opens when, and lists of words.

// One main, side or daily task.
struct TaskDef {
    int32_t m_id = 0;
    int32_t m_taskName = 0;  // text id
    int32_t m_type = 0;      // main type of the task (main line, side, daily and so on)
    int32_t m_detailType = 0, m_camp = 0;
    int32_t m_guide = 0;      // above 0: a guided task
    std::string m_prevId;     // ids of the preceding tasks, separated by ";"
    std::string m_nextId;     // ids of the following tasks, separated by ";"
    int32_t m_minLevel = 0;   // lowest level to accept
    int32_t m_maxLevel = 0;   // highest level to accept
    int32_t m_useItemId = 0;  // item used by the task
    int32_t m_startNpc = 0;   // NpcDef id of the NPC that gives the task
    int32_t m_endNpc = 0;     // NpcDef id of the NPC that completes it
    int32_t m_awardExp = 0;   // experience reward (shown as item 80000005)
    int32_t m_awardCoin = 0;  // coin reward (shown as item 80000001)
    std::string m_awardItems, m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;
    std::string m_target;         // task target cell, read by the task system
    int32_t m_completeLevel = 0;  // level needed to hand the task in
    int32_t m_simpleDes = 0;      // text id
    int32_t m_description = 0;    // text id
    int32_t m_startNpcTalk = 0;   // text id of the accepting dialogue; its text is split at ";" into lines
    int32_t m_endNpcTalk = 0;     // text id of the completing dialogue, split at ";" into lines
    std::string m_path;          // route cell (where to accept, where to go, where to hand in), read by the task system
    std::string m_equipBtnType;  // equipment buttons offered by the task

    static const RecordType kType;
};
class TaskDefManager : public TableManager<TaskDefManager, TaskDef> {};

// One ring task.
struct Round_taskDef {
    int32_t m_id = 0, m_type = 0, m_minZhuansheng = 0, m_maxZhuansheng = 0;
    int32_t m_career = 0;  // career the task is for
    int32_t m_weight = 0;
    int32_t m_conditionType = 0;   // kind of condition (what must be done)
    int32_t m_condition1 = 0;      // first condition value
    int32_t m_condition2 = 0;      // second condition value
    int32_t m_condition3 = 0;      // third condition value (for shortcut 3, the NPC to use on arrival)
    int32_t m_des = 0;             // text id
    int32_t m_award_integral = 0;  // points reward
    int32_t m_awardexp = 0;        // experience reward
    std::string m_awardItems, m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;
    int32_t m_unlock = 0;    // function that must be unlocked before the shortcut works
    int32_t m_openType = 0;  // where the entry leads: 1 window, 2 teleport, 3 walk, 4 walk to the NPC m_mapID
    std::string m_uiName, m_command;
    int32_t m_mapID = 0, m_posX = 0, m_posY = 0;

    static const RecordType kType;
};
class Round_taskDefManager : public TableManager<Round_taskDefManager, Round_taskDef> {};

// The daily-task settings of one task.
struct Daily_taskDef {
    int32_t m_task_id = 0;  // TaskDef id
    std::string m_task_star_rate;
    std::string m_task_refresh_pay;   // cost of refreshing the task's star rating, "currency,amount"
    std::string m_award_exp;          // experience rewards by star rating, separated by ";"
    std::string m_multiple_reward;    // reward multipliers offered when the task is finished
    std::string m_daily_target;       // target cell of the daily task
    std::string m_buy_count_consume;  // cost of buying more daily tasks
    std::string m_fuzi;               // integers separated by ";" shown in the daily task window

    int32_t mrefreshCostType = 0, mrefreshCostMoney = 0;  // of m_task_refresh_pay
    void OnLoaded();

    static const RecordType kType;
};
class Daily_taskDefManager : public TableManager<Daily_taskDefManager, Daily_taskDef> {};

struct DailyTask_QuickCompleteDef {
    int32_t m_id = 0, m_times = 0, m_buy_price = 0;

    static const RecordType kType;
};
class DailyTask_QuickCompleteDefManager
    : public TableManager<DailyTask_QuickCompleteDefManager, DailyTask_QuickCompleteDef> {};

struct DailyTask_RewardDef {
    int32_t m_id = 0, m_minlevel = 0, m_maxlevel = 0, m_exp = 0, m_gold = 0, m_exp_quickcomplete = 0;

    static const RecordType kType;
};
class DailyTask_RewardDefManager : public TableManager<DailyTask_RewardDefManager, DailyTask_RewardDef> {};

// One step of the beginner guide.
struct GuideDef {
    int32_t m_index = 0;         // step id
    int32_t m_type = 0;          // kind of step
    int32_t m_triggerType = 0;   // what starts the step
    int32_t m_trigger = 0;       // value of the trigger (level, task id and so on)
    int32_t m_next = 0;          // step id of the next step
    std::string m_pos;           // path of the interface element that the step points at
    int32_t m_alpha = 0;         // opacity of the screen mask
    float m_offsetX = 0;         // x offset of the pointer
    float m_offsetY = 0;         // y offset of the pointer
    int32_t m_boxType = 0;       // kind of highlight box
    int32_t m_boxSizeWidth = 0;  // width of the highlight box
    int32_t m_boxSizeHight = 0;  // height of the highlight box
    int32_t m_desc = 0;          // text id
    int32_t m_startType = 0;     // how the step begins

    static const RecordType kType;
};
class GuideDefManager : public TableManager<GuideDefManager, GuideDef> {};

// One guide goal shown in the task list.
struct GuidegoalDef {
    int32_t m_id = 0, m_goaltype = 0;
    int32_t m_typename = 0;  // text id of the goal's type name
    int32_t m_goaldec = 0;   // text id
    std::string m_mapnpcid;  // buttons of the guide-goal window (the window reads the record with id 1)

    static const RecordType kType;
};
class GuidegoalDefManager : public TableManager<GuidegoalDefManager, GuidegoalDef> {};

// The opening condition of one game function.
struct UnlockDef {
    int32_t m_id = 0;
    int32_t m_unlockType = 0;  // kind of condition: by level or by task
    int32_t m_taskId = 0;      // task whose completion opens the function
    int32_t m_level = 0;       // character level that opens the function
    int32_t m_zhuansheng = 0;  // rebirth level that opens the function
    int32_t m_name = 0;        // text id

    static const RecordType kType;
};
class UnlockDefManager : public TableManager<UnlockDefManager, UnlockDef> {};

// One preview reward (a reward announced before its condition is met).
struct ForecastRewardDef {
    int32_t m_id = 0, m_tri_cond_type = 0, m_tri_cond = 0;
    int32_t m_comp_cond_type = 0;  // kind of completion condition
    std::string m_comp_cond;       // completion condition values: lists separated by ";", values within a list by ","
    int32_t m_forecast_type = 0;   // kind of content previewed
    std::string m_awardItems, m_zhanShiRandAwardItems, m_faShiRandAwardItems, m_daoShiRandAwardItems;
    std::string m_forecast_describe;  // description shown with the preview
    std::string m_description;        // title shown in the preview window
    std::string m_forecast_icon;
    std::string m_uiName;          // window that the preview opens
    int32_t m_boxWidthOffset = 0;  // width offset of the preview box
    int32_t m_boxHightOffset = 0;  // height offset of the preview box

    static const RecordType kType;
};
class ForecastRewardDefManager : public TableManager<ForecastRewardDefManager, ForecastRewardDef> {};

// One piece of advice on becoming stronger.
struct MakeStrongDef {
    int32_t m_id = 0;
    int32_t m_index = 0;     // group of the advice (one tab per group)
    int32_t m_headName = 0;  // text id
    std::string m_atlas, m_icon;
    int32_t m_name = 0;      // text id
    int32_t m_info = 0;      // text id
    int32_t m_openType = 0;  // shortcut: 1 opens the window m_uIName
    std::string m_uIName, m_command;
    int32_t m_activityID = 0;  // activity that must be open for shortcut 1 (0: none)
    int32_t m_taskID = 0;      // function number (UnlockDef) that must be unlocked for shortcuts 1 and 3
    int32_t m_mapID = 0, m_posX = 0, m_posY = 0, m_monsterID = 0;

    static const RecordType kType;
};
class MakeStrongDefManager : public TableManager<MakeStrongDefManager, MakeStrongDef> {};

// One target of the legend road.
struct LegendLoadDef {
    int32_t m_id = 0;
    int32_t m_chapterID = 0;  // chapter it belongs to
    int32_t m_des = 0;
    int32_t m_conditionType = 0;  // kind of condition
    int32_t m_condition1 = 0;     // required amount of the target
    int32_t m_condition2 = 0;     // condition value (for boss targets, the world-boss group to open)
    int32_t m_condition3 = 0;
    std::string m_awardItems;  // rewards: lists separated by ";", each list's integers separated by ","
    std::string m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;
    int32_t m_unlock = 0;    // function that must be unlocked before the shortcut works
    int32_t m_openType = 0;  // where the entry leads: 1 window, 2 teleport, 3 walk, 4 walk to the NPC m_mapID
    std::string m_uiName, m_command;
    int32_t m_mapID = 0, m_posX = 0, m_posY = 0;

    static const RecordType kType;
};
class LegendLoadDefManager : public TableManager<LegendLoadDefManager, LegendLoadDef> {};

// One chapter of the legend road, per career.
struct LegendLoadChapterDef {
    int32_t m_id = 0;
    int32_t m_chapterID = 0;    // chapter number
    int32_t m_chapterName = 0;  // text id
    int32_t m_chapterDes = 0;   // text id
    int32_t m_icon = 0, m_conditionDes = 0, m_career = 0, m_hp = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0,
            m_critdamage = 0;

    static const RecordType kType;
};
class LegendLoadChapterDefManager : public TableManager<LegendLoadChapterDefManager, LegendLoadChapterDef> {};

// One dreamland map that an NPC transfers to.
struct DreamlandDef {
    int32_t m_mapid = 0;  // map id (the m_map of the transferring NpcDef)
    int32_t m_levels = 0;
    int32_t m_gold = 0;  // entry cost
    int32_t m_vip = 0;   // VIP level needed
    std::string m_name;

    static const RecordType kType;
};
class DreamlandDefManager : public TableManager<DreamlandDefManager, DreamlandDef> {};

// One banned word.
struct KeywordDef {
    int32_t m_id = 0;
    std::string m_key;  // the banned word
    std::string m_value;

    static const RecordType kType;
};
class KeywordDefManager : public TableManager<KeywordDefManager, KeywordDef> {};

// One system broadcast that the game server sends by id.
struct System_stringDef {
    int32_t m_id = 0;
    int32_t m_languageID = 0;  // text id of the broadcast's format text
    int32_t m_displayType = 0, m_channelType = 0, m_range = 0;
    std::string m_color;
    int32_t m_times = 0;  // how many times the broadcast is shown

    static const RecordType kType;
};
class System_stringDefManager : public TableManager<System_stringDefManager, System_stringDef> {};

// One daily goal (a daily activity that earns activity points).
struct Daily_goalDef {
    int32_t m_id = 0;
    int32_t m_name = 0;            // text id
    int32_t m_is_open = 0;         // 1: the goal is offered
    int32_t m_goal_condition = 0;  // kind of condition
    int32_t m_goal_max_cnt = 0;    // how many times the goal counts per day
    std::string m_head;            // sprite name of the icon
    int32_t m_time = 0;            // text id of the goal's opening times: the text "0" means no time limit
    int32_t m_taskID = 0;          // task whose completion opens the goal
    int32_t m_liveness = 0;        // activity points per completion
    int32_t m_openType = 0;        // where the entry leads: 1 window, 2 teleport, 3 walk, 4 walk to the NPC m_mapID
    std::string m_uiName, m_command;
    int32_t m_mapID = 0, m_posX = 0, m_posY = 0;
    std::string m_rewards;  // rewards shown for the goal

    static const RecordType kType;
};
class Daily_goalDefManager : public TableManager<Daily_goalDefManager, Daily_goalDef> {};

// One box on the activity-point bar.
struct Liveness_awardDef {
    int32_t m_id = 0;
    int32_t m_liveness = 0;  // activity points needed
    std::string m_awardItems;
    int32_t m_boxItemId = 0;  // ItemDef id of the box shown

    static const RecordType kType;
};
class Liveness_awardDefManager : public TableManager<Liveness_awardDefManager, Liveness_awardDef> {};

// One row of name parts for random character names.
struct RoleCreateNameDef {
    int32_t m_iD = 0;              // row number, from 1
    std::string m_surname;         // a surname, or empty
    std::string m_forenameMale;    // a male given name, or empty
    std::string m_forenameFemale;  // a female given name, or empty

    static const RecordType kType;
};
class RoleCreateNameDefManager : public TableManager<RoleCreateNameDefManager, RoleCreateNameDef> {
public:
    // The parts of each kind fill the records from 1 up to their count.
    int32_t SurnameCount() const { return m_surnameCount; }
    int32_t MaleNameCount() const { return m_maleForenameCount; }
    int32_t FemaleNameCount() const { return m_femaleForenameCount; }

private:
    void OnLoaded() override;

    int32_t m_surnameCount = 0, m_maleForenameCount = 0, m_femaleForenameCount = 0;
};

#pragma once
#include "config/table.h"

// Activities, welfare and gifts.

// One activity listed in the activity windows.
struct ActivityDef {
    int32_t m_iD = 0;
    std::string m_des;            // plain name of the activity, used in lists and log lines
    int32_t m_name = 0;           // text id
    std::string m_icon;           // sprite name of the activity icon
    int32_t m_type = 0;           // window tab that lists the activity
    int32_t m_detailType = 0;     // an Activity_Type: which class runs it
    int32_t m_order = 0;          // sort order in lists (ascending)
    int32_t m_activity_type = 0;  // category number
    int32_t m_extendShowTime = 0;
    int32_t m_alwaysShow = 0;  // 1 = the activity is listed even when it is not running
    int32_t m_content = 0;     // text id of the activity's content text; "/n" in it stands for a line break
    int32_t m_level = 0;       // player level required to take part
    std::string m_days;        // days of the week on which it runs, numbers separated by ";" (1 Monday ... 7 Sunday)
    int32_t m_time = 0;        // text id of the time description; its placeholders {0}... are filled from m_times
    // One or two daily time windows of four numbers each, which fill the placeholders of m_time in order.
    std::string m_times;
    std::string m_reward;   // its prize tiers, ActivityPrizeDef ids between ";", the first tier first
    int32_t m_details = 0;  // text id of the details text; "/n" in it stands for a line break
    int32_t m_mapId = 0;    // map id of the activity's map, 0 when none
    std::string m_args;     // free argument of the activity kind (several kinds read it as one integer)

    std::vector<int32_t> DaysNum;  // of m_days
    void SetDay(std::string days);
    void SetTimes(std::string times) { m_times = std::move(times); }
    void OnLoaded() { SetDay(m_days); }
    friend bool operator==(const ActivityDef&, const ActivityDef&) = default;

    static const RecordType kType;
};
class ActivityDefManager : public ServerTableManager<ActivityDefManager, ActivityDef> {};

// One prize tier of an activity (a reward for reaching a condition, or an exchange).
struct ActivityPrizeDef {
    int32_t m_id = 0;         // prize id (referred to by ActivityDef.m_reward)
    int32_t m_condition = 0;  // the value the player must reach; its scale is set by the text entry in m_conditionDes
    // Text ids, "text,mode;text;…": the condition, then the description. Mode 1 fills in a ten thousandth of the
    // condition, 2 its minutes, 3 m_param1 and the condition, 4 nothing, others the condition.
    std::string m_conditionDes;
    std::string m_srcItems;    // items given up in an exchange
    std::string m_awardItems;  // reward for every career
    std::string m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;
    int32_t m_totalLimit = 0;     // how many times the prize can be taken in all
    int32_t m_totalLimitDes = 0;  // text id that describes the limit
    int32_t m_param1 = 0;  // first parameter of the condition (for example the rebirth count of a level condition)
    int32_t m_param2 = 0;  // second parameter of the condition
    friend bool operator==(const ActivityPrizeDef&, const ActivityPrizeDef&) = default;

    static const RecordType kType;
};
class ActivityPrizeDefManager : public ServerTableManager<ActivityPrizeDefManager, ActivityPrizeDef> {};

// One reward for time spent online.
struct OnlineActivityDef {
    int32_t m_id = 0;
    int32_t m_time = 0;        // online time that earns it
    std::string m_awardItems;  // reward

    static const RecordType kType;
};
class OnlineActivityDefManager : public TableManager<OnlineActivityDefManager, OnlineActivityDef> {};

// One day of the daily sign-in calendar.
struct SignInActivityDef {
    int32_t m_id = 0;            // day number; for the cumulative reward it is the number of sign-in days needed
    std::string m_awardItems;    // reward of signing in on that day
    int32_t m_vip_double = 0;    // VIP level from which that day's reward is doubled
    std::string m_c_awardItems;  // cumulative reward for having signed in on m_id days

    static const RecordType kType;
};
class SignInActivityDefManager : public TableManager<SignInActivityDefManager, SignInActivityDef> {};

// One daily activity whose missed runs can be fetched back.
struct Back_rewardDef {
    int32_t m_id = 0;
    std::string m_name;  // name shown in the list
    std::string m_icon;
    int32_t m_times = 0;               // runs per day that can be fetched back
    int32_t m_rewardexp = 0;           // experience per fetched run (shown as the experience item 80000005); 0 = none
    std::string m_rewards;             // items per fetched run, "item,count;…"
    int32_t m_cost_treasure = 0;       // cost per run of a full fetch
    int32_t m_cost_treasure_bind = 0;  // cost per run of a half fetch
    int32_t m_percentage = 0, m_percentage_bind = 0;

    static const RecordType kType;
};
class Back_rewardDefManager : public TableManager<Back_rewardDefManager, Back_rewardDef> {};

// Something sold for money.
struct PayDef {
    int32_t m_id = 0;
    int32_t m_realMoney = 0;   // its price in the shop's currency
    int32_t m_gameMoney = 0;   // ingots given at once
    int32_t m_extraAward = 0;  // and each day, of a time card

    static const RecordType kType;
};
class PayDefManager : public TableManager<PayDefManager, PayDef> {};

// One tier of the first-recharge reward.
struct FirstPayPrizeDef {
    int32_t m_iD = 0;
    int32_t m_price = 0;       // amount of the first recharge that reaches the tier
    int32_t m_gold_num = 0;    // gold given with it
    std::string m_awardItems;  // reward for every career
    std::string m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems;
    std::string m_zhanShiShow;  // what the window shows to warriors
    std::string m_faShiShow;    // what the window shows to masters
    std::string m_daoShiShow;   // what the window shows to Taoists

    static const RecordType kType;
};
class FirstPayPrizeDefManager : public TableManager<FirstPayPrizeDefManager, FirstPayPrizeDef> {};

// One tier of the daily-recharge reward.
struct Daily_rechargeDef {
    int32_t m_id = 0;
    int32_t m_name_id = 0;  // text id
    int32_t m_total = 0;    // amount recharged in the day that reaches the tier
    std::string m_rewards;  // reward for every career
    std::string m_zhanshi_rewards, m_fashi_rewards, m_daoshi_rewards;

    static const RecordType kType;
};
class Daily_rechargeDefManager : public TableManager<Daily_rechargeDefManager, Daily_rechargeDef> {};

// One ranking race of the open-server competition.
struct ServerCompetitionDef {
    int32_t m_id = 0;
    int32_t m_type = 0;       // what is ranked
    int32_t m_open_day = 0;   // server day on which the race opens
    int32_t m_dur_day = 0;    // number of days it lasts
    int32_t m_num = 0;        // number of ranked places
    std::string m_condition;  // condition of the race
    std::string m_award;      // reward for every career
    std::string m_zSaward, m_fSaward, m_dSaward, m_des;

    static const RecordType kType;
};
class ServerCompetitionDefManager : public TableManager<ServerCompetitionDefManager, ServerCompetitionDef> {};

// One appearance of a treasure event on the map.
struct IllwealthactiveDef {
    int32_t m_id = 0;
    std::string m_comeouttime;  // time of appearance
    std::string m_comeoutpos;   // position of appearance
    std::string m_num;          // number that come out
    std::string m_item;         // what it gives

    static const RecordType kType;
};
class IllwealthactiveDefManager : public TableManager<IllwealthactiveDefManager, IllwealthactiveDef> {};

// One entry of the score turntable.
struct IntegralturntableDef {
    int32_t m_id = 0;     // entry id (the id of the server's score record)
    int32_t m_type = 0;   // kind of entry
    int32_t m_data = 0;   // value that belongs to the kind
    std::string m_score;  // score steps: entries separated by ";", each entry a list of numbers separated by ","
    int32_t m_cost = 0;   // cost of one turn
    int32_t m_free = 0;   // number of free turns

    static const RecordType kType;
};
class IntegralturntableDefManager : public TableManager<IntegralturntableDefManager, IntegralturntableDef> {};

// What the lottery shows to one career and sex, by the highest level that sees it.
struct LuckdrawshowDefEx {
    std::map<int32_t, std::vector<int32_t>> showData, CenterShowData;
};

// The items that the lottery window shows to one career, sex and level band.
struct LuckdrawshowDef {
    int32_t m_id = 0;
    int32_t m_maxlevle = 0;  // highest player level of the band
    int32_t m_usecareer = 0, m_usesex = 0;
    std::string m_content;   // item ids shown around the wheel, separated by ","
    std::string m_content1;  // item ids shown in the centre, separated by ","

    std::vector<int32_t> mShow, mCenterShow;  // the two cells; empty when one of them cannot be read
    void OnLoaded();

    static const RecordType kType;
};
class LuckdrawshowDefManager : public TableManager<LuckdrawshowDefManager, LuckdrawshowDef> {
public:
    // By career * 100 + sex.
    const LuckdrawshowDefEx* GetExDataByID(int32_t id) const;

private:
    void OnLoaded() override;

    std::unordered_map<int32_t, LuckdrawshowDefEx> dataExtra;
};

// One special bundle offered in the welfare window and bought through the game server.
struct Special_bundleDef {
    int32_t m_id = 0;
    int32_t m_name_id = 0;  // text id
    int32_t m_cost = 0;
    std::string m_rewards;  // contents for every career
    std::string m_zhanshi_rewards, m_fashi_rewards, m_daoshi_rewards;
    int32_t m_dsid = 0;  // further id of the bundle
    std::string m_effect;
    int32_t m_initial_price = 0;  // price before the discount

    static const RecordType kType;
};
class Special_bundleDefManager : public TableManager<Special_bundleDefManager, Special_bundleDef> {};

// One gift package.
struct GiftDef {
    int32_t m_id = 0;
    int32_t m_name = 0;     // text id
    int32_t m_pt_name = 0;  // text id
    int32_t m_type = 0;     // kind of gift
    std::string m_award;    // contents

    static const RecordType kType;
};
class GiftDefManager : public TableManager<GiftDefManager, GiftDef> {};

// One article of the gift shop.
struct Gift_shopDef {
    int32_t m_id = 0;
    int32_t m_itemId = 0;      // item sold
    int32_t m_overlaycnt = 0;  // items per purchase
    int32_t m_item_type = 0;   // kind of article
    int32_t m_price_type = 0;  // currency of the price
    int32_t m_price = 0;
    std::string m_sellprice;  // price shown as the former price
    int32_t m_limit = 0;      // purchase limit
    int32_t m_vip = 0;        // VIP level required
    int32_t m_order = 0;
    int32_t m_career = 0;  // career that may buy it
    int32_t m_sex = 0;     // sex that may buy it

    static const RecordType kType;
};
class Gift_shopDefManager : public TableManager<Gift_shopDefManager, Gift_shopDef> {};

// One level of the dreamland challenge.
struct HuanjingDef {
    int32_t m_levels = 0;  // level number
    int32_t m_gold = 0;    // gold cost
    int32_t m_vip = 0;     // VIP level required
    std::string m_name;

    static const RecordType kType;
};
class HuanjingDefManager : public TableManager<HuanjingDefManager, HuanjingDef> {};

// One kind of mineable node.
struct DigDef {
    int32_t m_id = 0;
    int32_t m_type = 0;  // kind of node
    std::string m_name;
    int32_t m_hp = 0;    // hit points of the node
    std::string m_drop;  // ordinary drop
    std::string m_gemdrop;
    std::string m_fatigue_drop;  // drop given when the player is fatigued
    int32_t m_refresh = 0;       // refresh interval
    int32_t m_mining_num = 0;    // number of times it can be mined
    std::string m_appear_time;   // time of appearance

    static const RecordType kType;
};
class DigDefManager : public TableManager<DigDefManager, DigDef> {};

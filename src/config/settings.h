#pragma once
#include "config/cells.h"
#include "config/table.h"

// The loose values that features are tuned with.

// One named constant.
struct ConstDefineDef {
    int32_t m_id = 0;
    std::string m_value_string;
    int32_t m_value_int = 0;
    std::string m_value_list;  // list value
    std::string m_desc;

    static const RecordType kType;
};
// The constants by name.
enum class ConstDefine : int32_t {
    CarriageTimes = 1,
    CarriageStartEndPos = 6,
    MonsterHeadShow = 7,
    CimeliaLvUpCDTime = 8,
    FlyShoesDistance = 9,
    SandWarWonScore = 10,
    sandWarScorelow = 11,
    sandWarScorenormal = 12,
    sandWarScorehigh = 13,
    sandWarScoreAmostWin = 14,
    OnekeyIntensify = 17,
    OffLineVip = 18,
    FileSwordBuf = 21,
    FileSwordIncompatibleSkillList = 22,
    CoinSupplement = 23,
    CoinOneLottery = 25,
    CoinDiscount = 26,
    IngotOneLottery = 27,
    IngotDiscount = 28,
    CoinLotteryTotalFreetime = 30,
    CoinLotteryFreeInterval = 31,
    IngotLotteryFreeInterval = 32,
    BastionWinLeaderReward = 37,
    BastionWinMemberReward = 38,
    BastionFailLeaderReward = 39,
    BastionFailMemberReward = 40,
    ZhuanShengNeedLevel = 42,
    StarUpIsOpen = 43,
    EquipBaptizeIsOpen = 44,
    CurrentChatOpen = 45,
    HeroFreeReviveTime = 46,
    HeroReviveCost = 47,
    WingOneKeyLvUpCD = 48,
    MedalOneKeyLvUpCD = 49,
    LungHegemonyWorshipLimitLv = 52,
    CitadelWorshipLimitLv = 53,
    GuildFlag = 54,
    LowHealthBlinerStartPer = 55,
    MaxNumInMall = 56,
    CarriageNpc = 57,
    CarriageTaskID = 58,
    ReliveWangIDs = 59,
    UIS2C = 60,
    ZhuanshengMaxCount = 61,
    ExpBallRate = 62,
    PercentCommission = 64,
    CommissionLimit = 65,
    OldBossRandomRefreshPosition = 66,
    GuardExpExchange = 67,
    GuardExpCost = 68,
    OnhookLimitTime = 69,
    OnhookEarningsRate = 70,
    ActionHouseNum = 71,
    AutoReceiveTask = 73,
    LotteryKey = 74,
    Download = 75,
    ChongZhiPop = 76,
    ExpRefineBuy = 79,
    ExpRefineCost = 80,
    ExpRefineCanBuyDayAndGetRewardPer = 81,
    LimitExchangeActivityReward = 82,
    ResolveLvRange = 83,
    AutoDrinkCD = 84,
    CimeliaOneKeyBuy = 85,
    EquipAndMedalEffectLevelList = 86,
    CiemlaEffectLevelList = 87,
    ChatSameTwice = 88,
    CrriageDoubleRewardTime = 89,
    TrubleMakerReward = 90,
    HeroPlanHeroID = 92,
    HeroPlanActDay = 93,
    GuildWareHouseZSLevelAndDeleteLevel = 94,
    PKValueCost = 96,
    NewBastionWarTime = 97,
    BloodBossCopyIDList = 101,
    CimeliaPureUnlock = 102,
    RoundTaskRefreshCost = 103,
    FaBaoTrialCostItem = 106,
    FaBaoTrialRewardItem = 107,
    DevilcaveTime = 110,
    DevilcaveTowerCount = 111,
    DevilcaveTowerInfo = 112,
    FaBaoTrialRewardCost = 113,
    GiftShopQuickBuy = 114,
    QuenchingBoneUnLock = 116,
    QuenchingBoneResloveZSLevel = 118
};

// Without a record numbers are 0, texts empty and lists absent.
class ConstDefineDefManager : public TableManager<ConstDefineDefManager, ConstDefineDef> {
public:
    template <class T>
    using List = std::optional<std::vector<T>>;

    const ConstDefineDef* Get(ConstDefine key) const { return GetDataByID(static_cast<int32_t>(key)); }
    int32_t GetConstInt(ConstDefine key) const;
    const std::string& GetConstString(ConstDefine key) const;
    const std::string& GetConstDesc(ConstDefine key) const;
    List<std::string> GetConstStringList(ConstDefine key) const;  // "a;;b" has three
    List<int32_t> GetConstIntList(ConstDefine key, char separator = ';') const;
    std::vector<std::vector<int32_t>> GetConstListIntArray(ConstDefine key) const;  // "1,2;3"; empty without a record
    List<ItemStack> GetPropList(ConstDefine key) const;                             // "item,count;item,count"
    List<ItemStack> GetPropListEx(ConstDefine key) const;                           // "count,item;count,item"
};

// The global settings.
struct GlobalVariableDef {
    int32_t m_id = 0;
    int32_t m_recoverLifeGold = 0;  // cost of reviving in place
    std::string m_openGridGold;     // costs of opening further bag and warehouse slots
    std::string m_openGridlevel;    // levels at which further bag slots open
    int32_t m_copy = 0;
    std::string m_copyBuy;
    std::string m_pk;  // player-killing value thresholds
    int32_t m_pkMax = 0, m_pkDecTime = 0, m_onLineActivityLevel = 0, m_signInActivityLevel = 0,
            m_randCampGiftItemId = 0;
    int32_t m_hornId = 0;  // item id of the horn used to speak in the world channel
    std::string m_campBoss;
    std::string m_guildItem;               // items needed to found a guild ("," between values)
    int32_t m_auctionPutawayHorn = 0;      // auction listing setting
    std::string m_money;                   // amounts that reach each VIP level
    std::string m_kilo_tower;              // tower challenge setting
    int32_t m_loadingStringLength = 0;     // number of loading-screen tips (text ids from 1001)
    std::string m_kilo_tower_buyprice;     // prices of buying tower attempts
    std::string m_kilo_tower_vipbuycount;  // tower attempts buyable per VIP level
    std::string m_arenaReward;
    int32_t m_arena_free_cnt = 0;
    std::string m_arena_buyprice;     // prices of buying arena challenges
    std::string m_arena_vipbuycount;  // arena challenges buyable per VIP level
    std::string m_kilo_tower_limit, m_arena_limit;
    std::string m_map_exp_gold;          // feast reward choices
    int32_t m_guild_max_level = 0;       // highest guild level
    int32_t m_timeZone = 0;              // server time zone, hours from UTC
    int32_t m_gemInlayLevel = 0;         // level that allows gem inlay
    int32_t m_newProtectLevel = 0;       // level up to which new players are protected
    std::string m_kungFu;                // martial contest setting
    std::string m_contestAwardTopLimit;  // martial contest reward limits
    std::string m_auctionHouseOpen;      // auction house opening condition
    std::string m_kilo_tower_sweep;      // tower sweep setting
    std::string m_bastionwaritem, m_scroll;
    int32_t m_max_add_dream_time = 0;
    std::string m_repairLogin;        // rewards of the new-server log-in activity
    std::string m_vip_fund;           // growth fund setting
    std::string m_social_number;      // customer-service contact numbers
    int32_t m_shopself_viplevel = 0;  // VIP level that opens the personal shop
    int32_t m_arenatime = 0;
    int32_t m_maxLevel = 0;       // highest character level
    std::string m_flyshoe;        // teleport (flying shoes) setting
    std::string m_teamExp;        // team experience bonus per member count
    int32_t m_refresh_shop = 0;   // price of refreshing the discount shop
    int32_t m_raffle_ticket = 0;  // raffle ticket setting of the lucky wheel
    std::string m_score_rotate;   // score wheel setting
    int32_t m_guildtask = 0;
    std::string m_guildtaskglod;
    int32_t m_guildtaskdoubile = 0;  // guild task double-reward setting
    std::string m_area_exp_coin;
    int32_t m_bosshome_limit = 0;
    std::string m_bosshome_cost;       // boss home entry costs (";" between entries)
    int32_t m_bosshome_warn_time = 0;  // boss home warning time
    int32_t m_bosshome_per_time = 0;   // boss home time per entry
    int32_t m_world_chatCD = 0;        // world channel cool-down
    int32_t m_team_chatCD = 0;         // team channel cool-down
    int32_t m_self_buy_medicine = 0;   // medicine bought by automatic play
    int32_t m_server_compare_during = 0, m_people_boss_during = 0, m_arrow_valid_time = 0, m_arrow_respond_max = 0;
    int32_t m_pVE_wait_time = 0;                 // wait after a dungeon is finished
    int32_t m_kilo_tower_success_wait_time = 0;  // wait after a won tower floor
    int32_t m_kilo_tower_fail_wait_time = 0;     // wait after a lost tower floor
    int32_t m_self_buy_special_medicine = 0;     // special medicine bought by automatic play

    static const RecordType kType;
};
class GlobalVariableDefManager : public TableManager<GlobalVariableDefManager, GlobalVariableDef> {};

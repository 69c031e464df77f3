/*
 * Names the numbers by which activities, their states, their prizes and their tabs are known.
 * Activity kinds are cast to and from plain integers that come from table rows and server
 * messages, so an existing value must not be renumbered.
 */
#pragma once
#include <cstdint>

// What kind of activity a row of the activity table is.
enum class Activity_Type : int32_t {
    // Takes 0, the value of an unset number.
    None,
    NewServiceLogin = 1,
    UpgradeLevel = 2,
    HeavenChest = 3,
    Online = 4,
    Fighting = 5,
    Wing = 6,
    CDKey = 7,
    Feast = 8,
    Fam = 9,
    MonsterSiege = 10,
    LoginGift = 11,
    LevelGift = 12,
    Turntable = 13,
    SinglePaycheck = 14,
    TotalPaycheck = 15,
    TotalExpend = 16,
    Title = 17,
    MonthCard = 18,
    SeasonCard = 19,
    YearCard = 20,
    Dreamland = 21,
    KungFu = 22,
    DailyPaycheck = 23,
    DailyExpend = 24,
    TurntableRanking = 25,
    TurntableCount = 26,
    SandCityWar = 27,
    Exchange = 28,
    ExorciseDemons = 29,
    BraveTrials = 30,
    LevelRanking = 31,
    FightingRanking = 32,
    FactionRanking = 33,
    WingRanking = 34,
    VipDiscount = 35,
    GrowthFund = 36,
    // The numbers skip 37, so the explicit values matter: counting on from GrowthFund would shift
    // this one and those after it.
    HighAward = 38,
    FamTreasure = 39,
    LuckyTurntable = 40,
    IntegralScore = 41,
    DiscountMall = 42,
    LuckyTurntableCount = 43,
    LuckyTurntableRanking = 44,
    DailyTotalPaycheck = 45,
    BossHome = 46,
    NewBastion = 47,
    PeriodTotalPay = 48,
    PeriodSpend = 49,
    LimitExchange = 50,
    Gambling = 51,
    OnceRechargeGift = 52,
    LevelBigGift = 53,
    CarriageDoubleReward = 54,
    EatChicken = 55,
    Fireworks = 56,
    TotalPayRanking = 57,
    TotalExpendRanking = 58,
    RuneStoneActivity = 59,
    HappyReward = 60,
    MergeGoal = 61,
    RoundTask = 62,
    FaBaoTrial = 63,
    TotalUseItem = 64,
    SignInActivity = 707
};

// Close follows as 2, and 0 is neither state.
enum class ActivityState_Type : int32_t { Open = 1, Close };

// Of one prize of an activity.
enum class ActivityPrizeState_Type : int32_t { Can, Not, Yet };

// The tab of the activity windows that an activity stands under.
enum class ActivityTab_Type : int32_t {
    // Counts on from 0 to RankingActivity at 5. A tab put in between would shift those after it,
    // except the fixed last one.
    None,
    RewardActivity,
    LimitTimeActivity,
    DailyActivity,
    RebateActivity,
    RankingActivity,
    SignInActivity = 707
};

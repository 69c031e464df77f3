#pragma once
#include <span>

#include "framework/core/singletons.h"

// The reminders. Those of the use-item activities go by the activity's own id, 1001 to 1010.
enum class XRedDotEnum : int32_t {
    NONE,
    RewardActivityReminder,
    HighAwardsReminder,
    SignInReminder,
    OpenServerActivityReminder,
    PeopleBossPkReminder,
    ServerCompletitionReminderLevel,
    ServerCompletitionReminderBattle,
    ServerCompletitionReminderWing,
    ServerCompletitionReminderMedal,
    ServerCompletitionReminderEndLess,
    ServerCompletitionReminderType_Office,
    ServerCompletitionReminderType_Dragon,
    ServerCompletitionReminderStrength,
    AllPlayActivity,
    EndlessPurgatory,
    SetTimePlay,
    DailyPlay,
    SingleCopyPlay,
    StrengthPlay,
    HonerPlay,
    EquipForge,
    EquipIntensify,
    EquipSmrit,
    EquipConsolidate,
    Skill,
    Friend,
    Mail,
    MainFriend,
    MainMail,
    WorldBoss,
    Guild,
    GuildBuild,
    GuildDonation,
    GuildMember,
    GuildMemberApplyBtn,
    GuildBastion,
    GuildBastionPaper,
    PrivateChat,
    CimeliaFun,
    BloodJade,
    Aegis,
    Office,
    DragonSpirit,
    GoldBook,
    RuneStone,
    SpecialRingFun,
    Hero,
    Achievement,
    EquipHandbookFun,
    VIP,
    RechargeVipReward,
    RechargeDailyPay,
    ChengJiu,
    ChengJiuAndMedalAndHandBook,
    Medal,
    TurnIntoGold,
    ShiZhuang,
    ShiZhuangEquip,
    ShiZhuangWeapon,
    ShiZhuangRing,
    ShiZhuangReslove,
    SinglePaycheck,
    DailyTotalPaycheck,
    TotalPaycheck,
    TotalExpend,
    PeriodSpend,
    PeriodTotalPay,
    DailyExpend,
    Exchange,
    LimitExchange,
    DailyPayCheck,
    Pray,
    Rebirth,
    RoleRebirth,
    Gambling,
    LevelUpBigGift,
    OnceRechargeBigGift,
    XianQiao,
    GemStoneCompose,
    HeroPlan,
    FianlGoal,
    MergeGoal,
    LimitPurchase,
    Fireworks,
    LegendLoad,
    RoundTask,
    FaBao,
    FaBaoWear,
    FaBaoCompose,
    FaBaoUpgrade,
    FaBaoAdvanced,
    QuenchingBone,
    QuenchingBoneLevelUp,
    QuenchingBoneSublimationUp,
    TotalUseItem0 = 1001,
    TotalUseItem1,
    TotalUseItem2,
    TotalUseItem3,
    TotalUseItem4,
    TotalUseItem5,
    TotalUseItem6,
    TotalUseItem7,
    TotalUseItem8,
    TotalUseItem9
};

// One reminder: knows when there is something to do, and how its widget shows the dot.
class XRedDot {
public:
    XRedDot(XRedDotEnum edot, Callback<void(bool)> showhideDot) : mEdot(edot), ShowHideDot(std::move(showhideDot)) {}
    virtual ~XRedDot() = default;

    virtual bool CheckDotState() = 0;
    virtual void OnChildShow() {}
    virtual void OnDestroy() {  // left the registry
        mEdot = XRedDotEnum::NONE;
        ShowHideDot = {};
    }

    XRedDotEnum mEdot;
    Callback<void(bool)> ShowHideDot;
};

// The reminders that are on the screen. A widget enters its own when it is created and removes them when it is
// destroyed; a feature asks for a look after whatever may matter, and need not know whether anybody shows it:
//     XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Skill);
class XRedDotMgr : public SingleInstance<XRedDotMgr> {
public:
    void InitRedDot(std::shared_ptr<XRedDot> redDot);  // in place of the one with its id; shows or hides it at once
    void RemoveRedDot(XRedDotEnum edot);
    std::shared_ptr<XRedDot> GetRedDot(XRedDotEnum edot) const;  // null when nobody shows it

    void UpdateRedDot(XRedDotEnum edot);
    void UpdateRedDot(std::initializer_list<XRedDotEnum> edots) {
        for (const XRedDotEnum edot : edots) UpdateRedDot(edot);
    }
    void UpdateRedDot(XRedDotEnum edot, bool IsShow);  // whatever it finds itself

private:
    std::shared_ptr<XRedDot> Shown(XRedDotEnum edot);

    std::unordered_map<XRedDotEnum, std::shared_ptr<XRedDot>> m_DicRedMgr;
};

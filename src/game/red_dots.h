#pragma once
#include <span>

#include "framework/core/singletons.h"
#include "game/unlock_functions.h"
#include "platform/objects/component.h"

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
    TotalUseItem9,
    FunctionBar = 2000,  // the button that unfolds it
    Wing,
    TopRightButtons,  // the arrow that unfolds them
    DailyFirstPay,
    DiscountShop,
    LuckyTurntable = 2100,
    LuckyTurntableDepot,
    LuckyTurntableCount,
    LuckyTurntableRanking,
    ScoreTurntable
};

// Says when there is something to do. It stands beside the manager that knows:
//     static const RedDotRule s_mail{XRedDotEnum::Mail, [] { return MailManager::instance().HasNew(); }};
// What opens on the player's way names its feature, and calls nobody before:
//     static const RedDotRule s_runes{XRedDotEnum::RuneStone, Function_Type::SpiritStone_Fun, [] { return …; }};
class RedDotRule {
public:
    using Test = bool (*)();
    RedDotRule(XRedDotEnum dot, Test test) : RedDotRule(dot, Function_Type{}, test) {}
    RedDotRule(XRedDotEnum dot, Function_Type feature, Test test);
    // Of what leads to others: seen while one of them is.
    RedDotRule(XRedDotEnum dot, std::initializer_list<XRedDotEnum> inside) : RedDotRule(dot, Function_Type{}, inside) {}
    RedDotRule(XRedDotEnum dot, Function_Type feature, std::initializer_list<XRedDotEnum> inside);
};

// A dot on the screen; any number may show the same reminder: <Dot reminder="22"/>
class Reminder : public Component {
public:
    void SetKind(XRedDotEnum kind);
    virtual void Show(bool isShown);

    void Created() override { SetKind(static_cast<XRedDotEnum>(m_kind)); }

    int32_t m_kind = 0;
};

// All reminders. A feature asks for a look after whatever may matter, and need not know whether anybody shows it:
//     XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Skill);
class XRedDotMgr : public SingleInstance<XRedDotMgr> {
public:
    bool IsShown(XRedDotEnum edot) const;

    void UpdateRedDot(XRedDotEnum edot);  // and what leads there
    void UpdateRedDot(std::initializer_list<XRedDotEnum> edots) {
        for (const XRedDotEnum edot : edots) UpdateRedDot(edot);
    }
    void UpdateRedDot(XRedDotEnum edot, bool IsShow);  // told by the server, until the next look of a rule
    void LookAtAll();  // at every rule behind a dot; by itself whenever the player's things have changed
    void Forget() { m_told.clear(); }

private:
    friend class Reminder;
    void Tell(XRedDotEnum edot, bool isShown);

    std::unordered_map<XRedDotEnum, std::vector<Ref<Reminder>>> m_marks;
    std::unordered_map<XRedDotEnum, bool> m_told;
};

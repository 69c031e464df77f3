#pragma once
#include <cstdint>
#include <type_traits>

// The fixed orders in which the game's managers start, are reset and send their first requests. A feature enters its
// step beside its manager, before main starts; an empty place is skipped, a place taken twice ends the program:
//     static const Step s{StartUp::UArenaData, [] { UArenaData::instance().Init(); }};

// Once, while the splash is up.
enum class StartUp : uint8_t {
    Helpers,
    LoginMgr,
    ChoiceRoleData,
    TaskManager,
    ChengJiuManager,
    UICimeliaDataMgr,
    XRedDotMgr,
    WorldBossManager,
    ForecastDataMgr,
    MainCharacterBuffs,
    TeamManager,
    EndlessPurgatoryManager,
    HeroManager,
    SIDM,
    GuildInfo,
    EffectManager,
    ParticleSystemManager,
    RuneStoneManager,
    MineManager,
    VIPHelper,
    ShiZhuangManager,
    FashionManager,
    ExpRefineManager,
    UArenaData,
    HighAwardsManager,
    DailyManager,
    GemStoneManager,
    IntegralDataMgr,
    PushManager,
    EquipComposeManager,
    GuildPurgatoryManager,
    LegendLoadManager,
    NewBastionManager,
    MallManager,
    RoundTaskManager,
    FetchBackMgr,
    FaBaoManager,
    FaBaoTrialMgr,
    DevilcaveMgr,
    ForgeDataMgr,
    QuenchingBoneMgr,
    UAuctionData,
    Count
};

// At log-out and on the way back to the roles: what belongs to the session is made afresh.
enum class NewSession : uint8_t { GameGlobalData, DailyManager, VIPHelper, HighAwardsManager, Count };

// At log-out and when the client closes, while the links still stand: what the server shall keep.
enum class LastWords : uint8_t { UGuideData, Count };

// At log-out, after the panels: what lives on the map goes, and who walks or works by himself stops.
enum class LeaveMap : uint8_t { ChangeMap, AutoRealize, CharacterManager, ParticleSystemManager, TrapManager, Count };

// Before another role or account enters: nothing of the last role stays.
enum class LeaveRole : uint8_t {
    UGuideData,
    SMSManager,
    FriendManager,
    MailManager,
    RankingListDataManager,
    WholePointTime,
    SIDM,
    ActivityManager,
    EndlessPurgatoryManager,
    TaskManager,
    CopyMapManager,
    TransManager,
    RoundTaskManager,
    OfflineRewardManager,
    UIOnhookRewardDataMgr,
    HeroManager,
    MineManager,
    UAuctionData,
    UArenaData,
    IntegralDataMgr,
    RuneStoneManager,
    TeamManager,
    GuildInfo,
    CampManager,
    ForecastDataMgr,
    TaskNpc,
    Task,
    TimeTaskManager,
    EffectManager,
    PoolManager,
    UIRootInstrance,
    EquipIntensifyEffect,
    MainCharacterDeadState,
    LogoutVoiceChat,
    FashionManager,
    GuildWareHouseMgr,
    EquipSmritiDataMgr,
    GoodsTipsManager,
    Helpers,
    BigGiftMgr,
    PushManager,
    ChengJiuManager,
    FireworksMgr,
    GuildPurgatoryManager,
    LegendLoadManager,
    GamblingTurnTableMgr,
    FetchBackMgr,
    FaBaoManager,
    LuckyTurntableManager,
    MallManager,
    DiscountManager,
    BloodBossMgr,
    ServerCompletitionManager,
    PeopleBossPkMgr,
    SpecialBundlesManager,
    FinalGoalMgr,
    LotteryManager,
    UIPrayDataMgr,
    ExpRefineManager,
    BossHomeData,
    DevilcaveMgr,
    SummonManager,
    FirstPayManager,
    DailyPayData,
    LimitPurchaseMgr,
    CarriageManager,
    NewBastionManager,
    SandCityManager,
    CitadelWorshipDataMgr,
    QuenchingBoneMgr,
    GemStoneManager,
    UICimeliaDataMgr,
    ShiZhuangManager,
    WingViewManager,
    AchievementManager,
    UIEquipHandbookDataMgr,
    EquipComposeManager,
    Reminders,
    PlayerData,
    Count
};

// Once the first map of an entry has loaded: every feature asks for its data.
enum class EnterRole : uint8_t {
    LocallySaveFile,
    OpenSkill,
    Lines,
    GuildInfo,
    BastionOpen,
    AcrossCloudArrowManager,
    UICimeliaDataMgr,
    UIPrayDataMgr,
    GuildMembers,
    SpecialRingMgr,
    UIEquipHandbookDataMgr,
    NewTipsManager,
    ServerCompletitionManager,
    EndlessPurgatoryManager,
    UIRootInstrance,
    FashionManager,
    RuneStoneManager,
    ReportManager,
    CreateRoleEvent,
    EnterGameEvent,
    VoiceChatManager,
    ShiZhuangManager,
    ExpRefineManager,
    LimitExchange,
    ChengJiuManager,
    MallShop,
    MallGuildShop,
    MallGiftShop,
    GamblingTurnTableMgr,
    BigGiftMgr,
    DailyPayData,
    HeroManager,
    GemStoneManager,
    IntegralDataMgr,
    FinalGoal,
    MergeGoal,
    LimitPurchaseMgr,
    EquipComposeManager,
    FireworksMgr,
    LegendLoadManager,
    BloodBossInfo,
    BloodBossOpen,
    RoundTaskManager,
    FetchBackMgr,
    FaBaoManager,
    FaBaoTrialMgr,
    QuenchingBoneMgr,
    TeamManager,
    OnhookRewardWindow,
    OfflineRewardManager,
    UGuideData,
    Count
};

// A lost link is back and the role plays on, on the map where it stood. What the server said meanwhile was lost, as
// were requests; it shows everything in view again.
enum class Resume : uint8_t {
    ChoiceRoleData,
    CharacterManager,
    TrapManager,
    ChangeMap,
    ProgressTransport,
    NewBastionManager,
    MainCharacterBuffs,
    Count
};

// Whenever the device's clock shows another second. A long frame skips some.
enum class EachSecond : uint8_t { ActivityManager, LocallySaveFile, Count };

class SessionOrder {
public:
    using Call = void (*)();

protected:
    static void Enter(Call& place, const char* order, int32_t index, Call call);
    static void RunAll(const Call* places, int32_t count, const char* order);
};

template <class Order>
class Steps : SessionOrder {
public:
    static void Enter(Order place, Call call) {
        SessionOrder::Enter(Places()[static_cast<int32_t>(place)], __PRETTY_FUNCTION__, static_cast<int32_t>(place),
                            call);
    }
    static void Run() { RunAll(Places(), static_cast<int32_t>(Order::Count), __PRETTY_FUNCTION__); }

private:
    static Call* Places() {
        static Call places[static_cast<std::size_t>(Order::Count)] = {};
        return places;
    }
};

struct Step {
    template <class Order>
    requires std::is_enum_v<Order> Step(Order place, SessionOrder::Call call) { Steps<Order>::Enter(place, call); }
};

// What may happen many times, for all whom it concerns, in no order.
template <class Occasion>
class Whenever : SessionOrder {
public:
    explicit Whenever(Call call) { Calls().push_back(call); }
    static void Run() { RunAll(Calls().data(), static_cast<int32_t>(Calls().size()), __PRETTY_FUNCTION__); }

private:
    static std::vector<Call>& Calls() {
        static std::vector<Call> calls;
        return calls;
    }
};

// A lost link is back in play, after what is done to resume: what was told meanwhile is asked for again.
//     static const WhenLinkIsBack s_back{&LotteryManager::RequestStore};
struct WhenLinkIsBack : Whenever<WhenLinkIsBack> {
    using Whenever::Whenever;
};
// What may be done each day begins anew. The server tells some of it by itself.
struct WhenDayBegins : Whenever<WhenDayBegins> {
    using Whenever::Whenever;
};

// What a feature asks the server at entering, and again once a lost link is back, with which the answer may have gone.
//     static const Inquiry s{EnterRole::HeroManager, &HeroManager::RequestHeroPlanCfg};
//     static const Inquiry s{EnterRole::UIPrayDataMgr, &UIPrayDataMgr::Request, Inquiry::Daily};
struct Inquiry {
    enum Times { AtEntering, Daily };
    Inquiry(EnterRole place, SessionOrder::Call ask, Times times = AtEntering) {
        Steps<EnterRole>::Enter(place, ask);
        const WhenLinkIsBack back(ask);
        if (times == Daily) const WhenDayBegins day(ask);
    }
};

// Runs what is entered, in the enumeration's order, each step under the guard.
template <class Order>
void Run() {
    Steps<Order>::Run();
}

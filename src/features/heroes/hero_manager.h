#pragma once
#include "framework/core/singletons.h"

namespace ProtoNetWorkMessage {
class gs2c_fashen_plan_cfg;
class gs2c_fashen_plan_info;
class gs2c_hero_action;
class gs2c_hero_info;
}  // namespace ProtoNetWorkMessage
struct HeroDef;

enum class HeroState : int32_t {
    Inactive,     // locked
    OutOfCombat,  // activated, at rest
    Combat,
    Dead
};
enum class Hero_Type : int32_t { Warrior = 1, Master };

// A companion as the player has it, or could have it.
class HeroData {
public:
    explicit HeroData(int32_t configId, HeroState state = HeroState::Inactive);

    int32_t ConfigId() const;  // 0 without a row; texts are empty then
    std::string Name() const;
    std::string NameSpr() const;
    std::string Intro() const;
    std::string BodyId() const;
    std::string UnlockCost() const;  // how it is unlocked
    int32_t Power() const;
    std::string Hp() const, Attack() const, PhyDefense() const, MagicDefense() const;

    bool ConditionSatisfy() const;  // it can be activated now
    int32_t GetNeedUnlockGold() const { return needGold; }

    const HeroDef* def;
    HeroState state;
    int32_t needVip = 0, needLoginDays = 0, needGold = 0;
    bool freeUnlock = false;
};
using Heroes = std::vector<std::shared_ptr<HeroData>>;

// The player's companions, one of each kind at a time beside him. The server decides; this is its list.
class HeroManager : public SingleInstance<HeroManager> {
public:
    static void SendGetHeroInfoMsg();
    static void SendHeroActionMsg(int32_t configId, HeroState from);  // what comes next from that state
    static void SendRevive(int32_t configId);                         // asks for the money first

    void UpdateData(const ProtoNetWorkMessage::gs2c_hero_info& message);
    void ProcessAction(const ProtoNetWorkMessage::gs2c_hero_action& message);
    void RecordInCombatHero(int64_t unitId, int32_t configId);  // it came into view

    int32_t ReviveCost() const;   // in bound gold
    int32_t ReviveTimes() const;  // free ones left
    const Heroes& GetHeroDataByType(int32_t kind) const;
    std::shared_ptr<HeroData> Find(int32_t configId) const;
    std::shared_ptr<HeroData> Last(int32_t kind, HeroState state) const;  // the highest one in that state

    bool IsAllInactive(int32_t kind) const;
    bool HasCanActivate(int32_t kind) const;
    bool HasCanCombat(int32_t kind) const;
    bool HasCanRelive(int32_t kind) const;
    bool IsInActiveWithID(int32_t configId) const;

    int32_t CurrentOpHero(int32_t kind) const;  // whom the player had to do with last; 0 for nobody
    const OrderedMap<int32_t, int64_t>& CurrentHeroInCombat() const { return currentHeroInCombat; }

    int32_t m_SelectId = 0;                                     // in the window
    int32_t tabType = static_cast<int32_t>(Hero_Type::Master);  // its list, from one opening to the next

    // The plan: whoever buys its hero gets something back on certain days.
    enum class HeroPlanState : int32_t { CanBuy, AlreadyBuy, TimeOut, CanGetReward };
    struct Return {
        int32_t day = 0, prop = 0;  // a share of the price, in ten-thousandths
        bool isTaken = false;
    };
    static void RequestHeroPlanCfg();
    static void RequestHeroPlanInfo();
    static void RequestGetReward(int32_t day);
    void ReceiveHeroPlanCfg(const ProtoNetWorkMessage::gs2c_fashen_plan_cfg& message);
    void ReceiveHeroPlanInfo(const ProtoNetWorkMessage::gs2c_fashen_plan_info& message);
    static void ReceiveHeroPlanReward(int32_t errcode);
    bool HeroPlanCanGetReward() const;  // or the hero can be paid for

    int32_t GetHeroPlanID() const { return mHeroPlanID; }
    HeroPlanState GetHeroPlanState() const;
    int32_t GetMaxDay() const { return mMaxBackDay; }
    int32_t GetNearistDay() const { return mCurrentCfg.day - PlanDay(); }       // days until the next return
    const Return& GetNearistCfg() const { return mCurrentCfg; }                 // the first that was not claimed
    const std::vector<Return>& Returns() const { return mHeroPlanReturnList; }  // by their days
    bool IsAllReturned() const { return mIsAllReturned; }
    static int32_t ShareOf(int32_t prop, int32_t price);  // a share in ten-thousandths, rounded up
    static int32_t GetActivityTotalDays();
    static int64_t PlanEnds();                    // Unix seconds; 0 until the server told when it opened
    int32_t BuyTime() const { return mBuytime; }  // Unix seconds

    int32_t mSelectPlanHeroID = 0;  // the plan's window asks the heroes' one to show him

private:
    int32_t PlanDay() const;  // since he was bought; the first is 1

    OrderedMap<int32_t, Heroes> heroTypeList;
    int32_t alreadyReviveTimes = 0;
    OrderedMap<int32_t, int32_t> currentOpHero;        // by kind
    OrderedMap<int32_t, int64_t> currentHeroInCombat;  // units of those that were seen

    int32_t mHeroPlanID = 0, mMaxBackDay = 0, mBuytime = 0;
    std::vector<Return> mHeroPlanReturnList;
    Return mCurrentCfg;
    HeroPlanState mState{};
    bool mIsAllReturned = false;
};

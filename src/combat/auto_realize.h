#pragma once
#include "framework/core/singletons.h"
#include "platform/base/math.h"

class MessageCharacterController;
class Skill;

// What a walk or a jump is for.
enum class ShoesUse_Type : int32_t {
    None,
    NPC,
    Monster,
    TransferDoor,
    Task,
    EnemyLines,
    GoBoss,
    AccrossCloudArrow,
    WorldMap,
    NewTrans,
    OldBoss,
    MapPos,
    OfflineOnhook
};

struct AutoTarget {
    int32_t targetUUID = 0;  // a map; 0 for the current one
    Vector3 targetPos;
};

// What the hero is on his way to do. He has one errand at a time: the next one ends it, with all that belongs to it.
struct Errand {
    AutoTarget place;
    Callback<void()> then = {};  // once he is there
    ShoesUse_Type use{};         // what a flight there is for
    int32_t useId = 0;
    float reach = 1.5f;                                // so near he is there
    std::function<std::optional<Vector3>()> now = {};  // where that is which moves; nothing once it is gone
};

// Plays for the player: walks, over several maps too, and fights. The fight waits until no errand is left.
class AutoRealize : public SingleInstance<AutoRealize> {
public:
    // Once in each fixed step, after the own character's state.
    void FixedStep();
    void SetWork(bool on) { m_bWork = on; }  // it rests while the map changes

    // Errands: auto_walk.cpp.
    void Send(Errand errand);  // the player's wish. Who is sent to do something stops fighting, others fight on there
    void Go(Errand errand);    // a step of the task or the fight that is under way
    void ChangeMind();         // the player's hand: no errand, no task
    const std::optional<Errand>& CurrentErrand() const { return m_errand; }
    void BeginFindWay(const AutoTarget& target) { Send({target}); }
    void BeginFindWayAndReachTargetAutoFight(const AutoTarget& target);
    void StopFindWay();  // the errand is over
    void FindNextWay();  // a map was reached, or a blow is over: on with the walk
    bool AutoMoveState() const { return m_bAutoMove; }
    bool FindMapState() const { return m_findMap; }
    const std::vector<Vector3>& NavPath() const { return m_navPath; }
    bool AutoMoveToCarriageState() const { return m_bAutoMoveToCarriage; }
    void SetAutoMoveToCarriageState(bool on);

    // Fights.
    void BeginAutoFight(bool bAuto, float ftourRang);
    void ScenceChangeBeginAutoFight(bool bAuto, float ftourRang);  // an escort goes on
    bool AutoFightState() const { return m_bAutoFight; }
    void SetAutoFightState(bool on);
    bool AutoPickup = false, AutoFightBack = true;
    void AutoUseFaBaoSkill();  // the magic treasure's blow comes as soon as it can
    void CloseUseFaBaoSkill() { m_treasureSkill = nullptr; }

    // What a flight is for, as the server hears it, and what the hero does once it has settled.
    ShoesUse_Type m_useType{};
    int32_t m_useId = 0;
    Callback<void()> m_afterFlight;
    void FinishJump(float settles);

private:
    void AfterFlight() { std::exchange(m_afterFlight, {})(); }
    void FollowTarget();
    void FollowCarriage();
    bool SetAutoMoveEndPos(const Vector3& v);
    void SearchMap();
    void CheckArrival();
    void FollowCorners();

    bool m_bWork = false;
    bool m_bAutoMove = false, m_findMap = false, m_bAutoMoveToCarriage = false;
    std::optional<Errand> m_errand;
    std::vector<Vector3> m_navPath;
    Vector3 m_endPos, m_currentPos, m_lastPos;
    float m_sinceLook = 0;  // whether he comes forward
    float m_sinceNow = 0;   // where his target is
    bool m_isStuck = false;
    std::size_t m_nextPos = 0;
    float m_sinceCarriage = 0;                           // seconds since the last look at the own carriage
    std::vector<std::pair<int32_t, Vector3>> SelectWay;  // each next map, with the portal that leads there

    // The fight: auto_fight.cpp.
    void Fight();
    bool PickUp();         // true while there is something to fetch
    static bool HandIn();  // the task for which the player came to a map of its own is done
    MessageCharacterController* ChooseTarget() const;
    bool CheckTarget();
    void AutoUseSkill();
    bool UseSkill(const std::shared_ptr<Skill>& skill, int32_t slot);

    // Potions, also without a fight: auto_potions.cpp.
    void Drink();

    float m_untilDrink = 1, m_untilSunDrink = 1;
    bool m_bAutoFight = false;
    float m_tourRange = 10;
    int32_t m_useSkillIndex = 0;  // the slot whose turn it is
    std::shared_ptr<Skill> m_treasureSkill;
};

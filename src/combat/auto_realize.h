#pragma once
#include "framework/core/singletons.h"
#include "framework/time/time_task.h"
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
    AutoTarget place = {};
    Callback<void()> then = {};  // once he is there
    ShoesUse_Type use{};         // what a flight there is for
    int32_t useId = 0;
    int32_t line = 0;                                  // of the map, where a flight leads to a certain one
    float reach = 1.5f;                                // so near he is there
    std::function<std::optional<Vector3>()> now = {};  // where that is which moves; nothing once it is gone
    bool alsoOnFoot = false;                           // where the server refuses the flight
    bool isPatient = false;                            // he waits there until the player has closed his window
};

// What takes many errands: a task, gathering, an escort. He is at one at a time, until it is done or he is sent
// elsewhere.
class Pursuit {
public:
    enum class Change { Hand, Place, Battle };  // steps by hand, another place without a walk, a fight begun or ended

    virtual ~Pursuit() = default;
    virtual bool GoOn() = 0;  // while no errand is under way; false once it is done
    virtual bool Outlasts(Change change) const = 0;
    virtual bool IsLeaving() const { return false; }  // takes what lies there, and strikes only back
    virtual void Ended() {}
};

// Plays for the player: walks, over several maps too, and fights. The fight waits until no errand is left.
class AutoRealize : public SingleInstance<AutoRealize> {
public:
    // Once in each fixed step, after the own character's state.
    void FixedStep();
    void SetWork(bool on);  // it rests while the map changes

    // Errands: auto_walk.cpp.
    void Send(Errand errand);  // the player's wish. Who is sent to do something stops fighting, others fight on there
    void Go(Errand errand);    // a step of the task or the fight that is under way
    void ChangeMind();         // the player's hand: no errand, no task
    void StandDown();          // all that he is at ends, also the fight
    const std::optional<Errand>& CurrentErrand() const { return m_errand; }
    void BeginFindWay(const AutoTarget& target) { Send({target}); }
    void BeginFindWayAndReachTargetAutoFight(const AutoTarget& target);
    void StopFindWay();  // the errand is over
    void FindNextWay();  // a map was reached, or a blow is over: on with the walk
    bool AutoMoveState() const { return m_errand.has_value(); }
    bool IsOnJourney() const { return m_errand && !m_errand->now; }  // not just a few steps after something
    bool FindMapState() const { return !SelectWay.empty(); }         // over several maps
    bool LeadsThrough(const Vector3& portal) const { return FindMapState() && SelectWay.front().second == portal; }
    const std::vector<Vector3>& NavPath() const { return m_navPath; }

    void Pursue(std::shared_ptr<Pursuit> pursuit);
    void Meet(Pursuit::Change change);  // ends what doesn't outlast it
    template <class Kind = Pursuit>
    const Kind* Pursued() const {
        return dynamic_cast<const Kind*>(m_pursuit.get());
    }

    // Fights.
    void BeginAutoFight(bool bAuto, float ftourRang);
    void ScenceChangeBeginAutoFight(bool bAuto, float ftourRang);  // an escort goes on
    bool AutoFightState() const { return m_bAutoFight; }
    void SetAutoFightState(bool on);
    bool AutoPickup = false, AutoFightBack = true;
    bool PickUp();             // true while there is something to fetch
    void AutoUseFaBaoSkill();  // the magic treasure's blow comes as soon as it can
    void CloseUseFaBaoSkill() { m_treasureSkill = nullptr; }

    // Flights. What he does there waits until he has settled.
    void TakeOff(Errand errand);
    void FinishJump(float settles);
    std::optional<Errand> m_flight;

private:
    void EndAll();
    void EndPursuit();
    void GoOn();
    void AfterFlight();
    void FollowTarget();
    bool SetAutoMoveEndPos(const Vector3& v);
    bool SearchMap();
    void CheckArrival();
    void FollowCorners();

    bool m_bWork = false;
    std::optional<Errand> m_errand;
    std::shared_ptr<Pursuit> m_pursuit;
    TimeTaskManager::Task m_landing;
    std::vector<Vector3> m_navPath;  // none while no way leads there
    Vector3 m_endPos, m_currentPos, m_lastPos;
    float m_sinceLook = 0;  // whether he comes forward
    float m_sinceNow = 0;   // where his target is
    bool m_isStuck = false;
    std::size_t m_nextPos = 0;
    std::vector<std::pair<int32_t, Vector3>> SelectWay;  // each map on the way, with the portal that leads on

    // The fight: auto_fight.cpp.
    void Fight();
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
    bool m_isTold = false;        // that he has nothing to strike with
    std::shared_ptr<Skill> m_treasureSkill;
};

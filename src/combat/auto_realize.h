#pragma once
#include "framework/core/singletons.h"
#include "platform/base/math.h"

class DropItem;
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

// Plays for the player: walks, over several maps too, and fights.
class AutoRealize : public SingleInstance<AutoRealize> {
public:
    // Once in each fixed step, after the own character's state.
    void FixedStep();
    void SetWork(bool on) { m_bWork = on; }  // it rests while the map changes

    // Walks: auto_walk.cpp.
    void BeginFindWay(const AutoTarget& target);
    void BeginFindWayAndReachTargetAutoFight(const AutoTarget& target);
    void StopFindWay();
    void FindNextWay();  // a map was reached, or a blow is over: on with the walk
    bool AutoMoveState() const { return m_bAutoMove; }
    void SetAutoMoveState(bool on) { m_bAutoMove = on; }
    bool FindMapState() const { return m_findMap; }
    const AutoTarget& Target() const { return m_autoTarget; }
    const std::vector<Vector3>& NavPath() const { return m_navPath; }
    bool AutoMoveToCarriageState() const { return m_bAutoMoveToCarriage; }
    void SetAutoMoveToCarriageState(bool on);
    void SetClickMove(bool on);  // the walk follows a touch on the ground
    bool ClickMove() const { return bClickMove; }
    bool DigMine = false;

    // Fights.
    void BeginAutoFight(bool bAuto, float ftourRang);
    void ScenceChangeBeginAutoFight(bool bAuto, float ftourRang);  // an escort goes on
    bool AutoFightState() const { return m_bAutoFight; }
    void SetAutoFightState(bool on);
    bool AutoPickup = false, AutoFightBack = true;
    void AutoAttackBySkill(int32_t reach);  // walks until the blow that waits reaches the target
    void SetAutoUseSkill() { m_chases = false; }
    void AutoUseFaBaoSkill();  // the magic treasure's blow comes as soon as it can
    void CloseUseFaBaoSkill() { m_treasureSkill = nullptr; }

    // What the walk or the jump is for. Once a jump has settled, that is done.
    ShoesUse_Type m_useType{};
    int32_t m_useId = 0;
    void FinishJump(float settles);

private:
    void SetTarget(const AutoTarget& target);
    void FollowCarriage();
    bool SetAutoMoveEndPos(const Vector3& v);
    void SearchMap();
    void CheckArrival();
    void FollowCorners();

    bool m_bWork = false;
    bool m_bAutoMove = false, m_findMap = false, bClickMove = false, m_bAutoMoveToCarriage = false;
    bool bReachTargetAutoFight = false;
    AutoTarget m_autoTarget;
    std::vector<Vector3> m_navPath;
    Vector3 m_endPos, m_currentPos, m_lastPos;
    float m_sinceLook = 0;  // whether he comes forward
    bool m_isStuck = false;
    std::size_t m_nextPos = 0;
    float m_sinceCarriage = 0;                           // seconds since the last look at the own carriage
    std::vector<std::pair<int32_t, Vector3>> SelectWay;  // each next map, with the portal that leads there

    // The fight: auto_fight.cpp.
    void Fight();
    bool PickUp();         // true while there is something to fetch
    static bool HandIn();  // the task for which the player came to a map of its own is done
    Ref<DropItem> NearestDrop() const;
    MessageCharacterController* ChooseTarget() const;
    bool CheckTarget();
    void AutoUseSkill();
    bool UseSkill(const std::shared_ptr<Skill>& skill, int32_t slot);

    // Potions, also without a fight: auto_potions.cpp.
    void Drink();

    float m_untilDrink = 1, m_untilSunDrink = 1;
    bool m_bAutoFight = false;
    float m_tourRange = 10;
    bool m_chases = false;
    int32_t m_reach = 0;          // of the blow that waits
    int32_t m_useSkillIndex = 0;  // the slot whose turn it is
    std::shared_ptr<Skill> m_treasureSkill;
    Ref<DropItem> m_drop;  // that it walks to
};

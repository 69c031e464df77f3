#pragma once
#include <set>

#include "config/codes.h"
#include "framework/core/singletons.h"
#include "platform/base/math.h"

struct NpcDef;

// The devil cave: towers are set up along the demons' way, and then they come in waves. The server fights; the player
// chooses which towers stand, and each takes the free place that is nearest to him.
class DevilcaveMgr : public SingleInstance<DevilcaveMgr> {
public:
    enum class DevilcaveActState : int8_t { Prepare, Start };
    struct TowerInfo {
        int32_t monster = 0, item = 0;  // one of these things pays for it,
        Currency_Type currency{};       // else so much money
        int32_t price = 0;
    };
    struct TowerPos {
        int32_t id = 0;
        Vector3 place;
    };

    DevilcaveMgr();
    void SetDevilNpcInfo(const NpcDef& npc);  // who lets people in
    void ClearTowerPos();                     // a run begins

    void RequestDevilcavePutTower(int32_t monster);  // walks there first
    static void RequestDevilcaveStart();
    const TowerPos* NearestFree(const Vector3& from) const;  // null when all are taken

    // The server's words.
    void ReveiceDevilcavePutTower(int32_t errorCode, int32_t placed);
    void ReveiceDevilcaveStart(int32_t errorCode);
    void ReveiceDevilcaveRoundChange(int32_t round);
    void ReveiceDevilcaveKillMonster(int32_t killed, int32_t passed);

    int32_t TimeLeft() const;  // of the preparation, then of the fight, in seconds
    bool IsFull() const { return mPutTowerCount >= mTotalCount; }

    int32_t mCopyMapID = 0, mDesLanguage = 0;  // the dungeon, and the title that its panel bears
    DevilcaveActState mState{};
    int32_t mPutTowerCount = 0, mTotalCount = 0;
    int32_t mMonsterRound = 0, mMonsterTotalRound = 0;
    int32_t mKillMonster = 0, mPassMonster = 0, mTotalMonsterCount = 0;
    int32_t rewardItem = 0;  // one for each kill
    std::vector<TowerInfo> towers;

private:
    void Begin();

    std::vector<TowerPos> mTowerPosList;
    std::set<int32_t> mAlreadyHaveTowerPosIDList;
    int32_t mPrepareTime = 0, mTotalTime = 0;
    int64_t m_since = 0;  // of the state, in Unix seconds
};

/*
 * Plays the server's side of the tower for practice. Each role has a PracticeTower that TowerOf
 * fills on first use; Tell reports it, GiveGift pays out of it once a day, and ClearTowerFloor
 * moves it upwards.
 */
#include "features/tower/tower_practice.h"

#include "config/boss_tables.h"
#include "features/activities/activities_practice.h"
#include "items/items_practice.h"
#include "proto/tower.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// How far each role has come, and its gift of the day.
namespace {
struct PracticeTower {
    int32_t next = 0;      // 0: not looked at yet
    int64_t received = 0;  // the day of the last gift
};
PracticeTower& TowerOf(PracticeLink& link) {
    constexpr int32_t kOfRich = 4;
    auto& tower = link.role->Of<PracticeTower>();
    // A rich role starts with 4 as its next floor, so three count as cleared; others start at 1.
    if (tower.next == 0) tower.next = link.role->isRich ? kOfRich : 1;
    return tower;
}

void Tell(PracticeLink& link, const c2gs_tower_info&) {
    if (!link.role) return;
    gs2c_tower_info info;
    info.set_cur_layer(TowerOf(link).next);
    info.set_is_receive(TowerOf(link).received == PracticeRole::Today());
    link.Send(info);
}

void GiveGift(PracticeLink& link, const c2gs_tower_get_gift&) {
    if (!link.role) return;
    PracticeTower& tower = TowerOf(link);
    // The gift belongs to the last cleared floor: with 4 next, it is row 3.
    const Kilo_towerDef* cleared = Kilo_towerDefManager::instance().GetDataByID(tower.next - 1);
    const int64_t today = PracticeRole::Today();
    // The day is marked only if a cleared floor was found, so a role without one can still get its
    // gift later that day.
    const bool isDue = cleared && std::exchange(tower.received, today) != today;
    if (isDue) GiveRewards(link, cleared->m_dailyReward + ",1");
    gs2c_tower_get_gift reply;
    reply.set_retcode(isDue);
    link.Send(reply);
}

const PracticeAnswers kTower{
    {GameCode::cmd_c2gs_tower_info, Tell},
    {GameCode::cmd_c2gs_tower_get_gift, GiveGift},
};
}  // namespace

void ClearTowerFloor(PracticeLink& link, int32_t dungeon) {
    for (const Kilo_towerDef& floor : Kilo_towerDefManager::instance().data()) {
        // The larger value stays: clearing floor 3 again with 7 next leaves 7.
        if (floor.m_copyId == dungeon) TowerOf(link).next = std::max(TowerOf(link).next, floor.m_layer + 1);
    }
}

/*
 * Plays the server's side of the road for practice. Each role carries a PracticeRoad, which RoadOf
 * prepares on first use; the two requests, the deeds told by other features and a tick that looks
 * at the worn gear all work on it. When a goal's count moves or its reward is taken, a change
 * message tells the client.
 */
#include "config/task_tables.h"
#include "features/world_boss/world_boss_practice.h"
#include "items/bag_practice.h"
#include "items/equip_ments.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/common.pb.h"
#include "proto/legendload.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// How far a role is on its road: the rich one has walked a good part of it.
namespace {
// counts and taken go by goal id, chapters by chapter id.
struct PracticeRoad {
    std::map<int32_t, int32_t> counts;
    std::set<int32_t> taken, chapters;
    bool isNew = true;
};
PracticeRoad& RoadOf(PracticeRole& role) {
    PracticeRoad& road = role.Of<PracticeRoad>();
    // The flag is cleared on the first call for whatever role, so the filling below runs at most
    // once and cannot overwrite later progress. A role that is not rich starts with an empty road.
    if (!std::exchange(road.isNew, false) || !role.isRich) return road;
    for (const LegendLoadDef& target : LegendLoadDefManager::instance().data()) {
        // Chapter 1 and the even ids are complete, the rest stand at 1. In chapter 2, goal 8 with
        // a need of 5 gets 5, and goal 7 with the same need gets 1.
        road.counts[target.m_id] = target.m_chapterID == 1 || target.m_id % 2 == 0 ? target.m_condition1 : 1;
        if (target.m_chapterID == 1) road.taken.insert(target.m_id);
    }
    return road;
}

void Fill(const PracticeRoad& road, int32_t id, legendload_info& info) {
    const auto count = road.counts.find(id);
    info.set_id(id);
    // A goal that was never counted has no entry and is told as 0.
    info.set_count(count == road.counts.end() ? 0 : count->second);
    info.set_isfinish(road.taken.contains(id));
}

// Deeds add up; of what he has, the most counts.
enum Goal : int32_t { kWorn = 1, kDailyTasks, kBosses, kWeapon, kHunts = 6, kEvents, kDungeons };
// With isTotal, count is what the role has now, so a smaller amount later does not lower the goal;
// without it, count is added. Both stop at m_condition1: known 2, count 3 and a need of 4 give 4.
void Count(PracticeLink& link, Goal kind, int32_t count, bool isTotal = false) {
    PracticeRoad& road = RoadOf(*link.role);
    gs2c_legendload_change change;
    for (const LegendLoadDef& target : LegendLoadDefManager::instance().data()) {
        if (target.m_conditionType != kind) continue;
        int32_t& known = road.counts[target.m_id];
        const int32_t now = std::min(isTotal ? std::max(known, count) : known + count, target.m_condition1);
        // Only a count that really moved is told, so the gear tick can report the same total again
        // and again without sending anything.
        if (std::exchange(known, now) != now) Fill(road, target.m_id, *change.add_info());
    }
    if (change.info_size() > 0) link.Send(change);
}

void Tell(PracticeLink& link, const c2gs_get_legendload_info&) {
    if (!link.role) return;
    const PracticeRoad& road = RoadOf(*link.role);
    gs2c_get_legendload_info reply;
    for (const int32_t chapter : road.chapters) reply.add_got_big_rewards(chapter);
    for (const LegendLoadDef& target : LegendLoadDefManager::instance().data())
        Fill(road, target.m_id, *reply.add_infos());
    link.Send(reply);
}

void Reward(PracticeLink& link, const c2gs_request_legendload& request) {
    if (!link.role) return;
    PracticeRoad& road = RoadOf(*link.role);
    gs2c_request_legendload reply;
    if (request.type() == 1) {
        // insert tells whether the chapter is new to the set: the first request gets 0, a repeated
        // one 3.
        reply.set_result(road.chapters.insert(request.id()).second ? 0 : 3);
        return link.Send(reply);
    }
    const LegendLoadDef* target = LegendLoadDefManager::instance().GetDataByID(request.id());
    // target is tested first, so an unknown id is not looked up and leaves no entry in counts. It
    // gets 1, like a goal that is not reached yet.
    const bool isReached = target && road.counts[request.id()] >= target->m_condition1;
    reply.set_result(!isReached ? 1 : road.taken.contains(request.id()) ? 3 : 0);
    link.Send(reply);
    if (reply.result() != 0) return;
    // Marked before the change is filled, because Fill reads the taken flag from this set.
    road.taken.insert(request.id());
    GiveRewards(link, target->m_awardItems);
    gs2c_legendload_change change;
    Fill(road, request.id(), *change.add_info());
    link.Send(change);
}

// The kind is a template argument, so each deed gets a plain function of its own. The id told with
// the deed is ignored.
template <Goal kKind>
void Hear(PracticeLink& link, int32_t, int32_t count) {
    Count(link, kKind, count);
}
const PracticeDeed kDeeds[] = {{PracticeDeed::DailyTask, &Hear<kDailyTasks>},
                               {PracticeDeed::Hunt, &Hear<kHunts>},
                               {PracticeDeed::Event, &Hear<kEvents>},
                               {PracticeDeed::Dungeon, &Hear<kDungeons>},
                               {PracticeDeed::Kill, [](PracticeLink& link, int32_t monster, int32_t count) {
                                    // Other monsters are killed without effect on the road.
                                    if (IsWorldBoss(link, monster)) Count(link, kBosses, count);
                                }}};
const PracticeTick kGear{[](PracticeLink& link, float) {
    constexpr int32_t kLevel = 5;
    const PracticeBag::Items& worn = BagOf(*link.role).worn;
    Count(link, kWorn, static_cast<int32_t>(worn.size()), true);
    const auto weapon = worn.find(static_cast<int32_t>(EquipPart::Weapon));
    // A weapon of use level 5 or more gives a total of 1; a lower one or none reports nothing and
    // leaves the goal as it is.
    if (weapon != worn.end() && Item(weapon->second).UseLevel() >= kLevel) Count(link, kWeapon, 1, true);
}};
const PracticeAnswers kRoad{
    {GameCode::cmd_c2gs_get_legendload_info, Tell},
    {GameCode::cmd_c2gs_request_legendload, Reward},
};
}  // namespace

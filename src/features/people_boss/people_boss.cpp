/*
 * Keeps the groups of bosses that the server reports, claims their rewards and leads the player to
 * a boss. InitData rebuilds the groups, sorts them and announces the change to the red dot and the
 * page. A claim goes out with its group noted in s_claimed, since the reply carries no id, and
 * HasClaimed takes the oldest one. GoToPKBoss chooses by the monster's type between a walk to a
 * dungeon's entrance and the window of the world bosses.
 */
#include "features/people_boss/people_boss.h"

#include "combat/auto_realize.h"
#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/open_server.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
PeopleBossPkMgr& Manager() { return PeopleBossPkMgr::instance(); }
PendingRequests<int32_t> s_claimed;  // groups

const Step s_leaveRole{LeaveRole::PeopleBossPkMgr, &PeopleBossPkMgr::Empty};
// The dot shows what GetPeopleBossPkState says, so whatever changes the groups or the time has to
// call UpdateRedDot afterwards.
const RedDotRule s_dot{XRedDotEnum::PeopleBossPkReminder, [] { return Manager().GetPeopleBossPkState(); }};
const Processers kMessages{
    {GameCode::cmd_gs2c_people_boss, [](const gs2c_people_boss& message) { Manager().InitData(message); }},
    {GameCode::cmd_gs2c_award_people_boss,
     [](const gs2c_award_people_boss& reply) { Manager().HasClaimed(reply.ret_code() == 0); }},
};

// On foot, over several maps where it has to be.
void GoToCopyBoss(int32_t mapId, int32_t npcId) {
    const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(mapId);
    const auto* people = map ? map->Get<NpcXmlConfig>() : nullptr;
    const NpcInfo* person = people ? people->Get(npcId) : nullptr;
    // Checked before the windows are closed: if the map or the person isn't found, the player
    // keeps what is open.
    if (!person) return;
    UIManager::instance().CloseAllUI();
    // The talk starts on arrival, long after this function has returned, so the lambda holds its
    // own copy of the id.
    AutoRealize::instance().Send({.place = {mapId, person->position},
                                  .then = [npcId] { NpcManager::TalkTo(npcId); },
                                  .use = ShoesUse_Type::NPC,
                                  .useId = npcId,
                                  .isPatient = true});
}

void GoToDungeon(int32_t groupId) {
    // kIsHere follows kGo and is thus 300900015; a name put between them would change it.
    enum : int32_t { kLeaveFirst = 10067, kGo = 300900014, kIsHere };
    const People_bossDef* group = People_bossDefManager::instance().GetDataByID(groupId);
    const Copy_infoDef* dungeon = group ? Copy_infoDefManager::instance().GetDataByID(group->m_copyID) : nullptr;
    if (!dungeon) return;
    // Asked before the kind of map, so that someone already inside hears that he is there instead
    // of being told to leave.
    if (dungeon->m_mapID == GameGlobalData::instance().mapData().m_mapID) return Helpers::Say(kIsHere);
    if (SceneHelper::s_currentMapType() != Map_Type::World_Map) return Helpers::Say(kLeaveFirst);  // no way leads out
    // The walk leads to the group's own map and person, where the dungeon is entered, not to the
    // dungeon's map. Both numbers are copied, as the answer to the question comes later.
    UIHelper::Ask(Helpers::Language(kGo, Helpers::Language(dungeon->m_name)),
                  [map = group->m_mapID, person = group->m_npcID] { GoToCopyBoss(map, person); });
}
}  // namespace

void PeopleBossPkMgr::InitData(const gs2c_people_boss& message) {
    m_start = message.start_time();
    m_end = message.end_time();
    m_groups.clear();
    for (const people_boss_team_data& each : message.data()) {
        // This reference holds only until the next group is added, which may move them all.
        PeopleBossGroup& group = m_groups.emplace_back();
        group.id = each.id();
        group.nameId = each.name_id();
        group.state = each.isgetrewards();
        group.rewards = Rewards::OfPairs(each.rewards());
        // Any state other than 0 becomes true.
        for (const people_boss_data& boss : each.bossdata()) group.bosses.push_back({boss.id(), boss.state() != 0});
    }
    // FirstUnclaimed gives a position in this order, so whoever uses it must go through the groups
    // in the same order.
    std::ranges::stable_sort(m_groups, {}, &PeopleBossGroup::id);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::PeopleBossPkReminder);
    Raise(UIEventEnum::PeopleBossRef);
}

bool PeopleBossPkMgr::GetPeopleBossIsOpen() const {
    const int64_t now = Helpers::serverTime();
    // Both the first and the last second are outside the time.
    return m_start < now && now < m_end;
}
// A reward that was earned but not taken counts only while the event is open; after the end the
// dot goes out even if the group is still Earned.
bool PeopleBossPkMgr::GetPeopleBossPkState() const {
    return GetPeopleBossIsOpen() &&
           std::ranges::find(m_groups, PeopleBossGroup::Earned, &PeopleBossGroup::state) != m_groups.end();
}
std::size_t PeopleBossPkMgr::FirstUnclaimed(std::size_t otherwise) const {
    const auto first =
        std::ranges::find_if(m_groups, [](const auto& group) { return group.state < PeopleBossGroup::Claimed; });
    // With the states Claimed, Earned, Open the result is 1. If everything is claimed, or there
    // are no groups yet, the caller's own value comes back.
    return first == m_groups.end() ? otherwise : static_cast<std::size_t>(first - m_groups.begin());
}

void PeopleBossPkMgr::Claim(int32_t groupId) {
    // Sends only for a group that was newly noted, so that there is one noted group for each
    // reply.
    if (!s_claimed.AskOnce(groupId)) return;
    c2gs_award_people_boss request;
    request.set_id(groupId);
    MapServer::instance().Send(request);
}
void PeopleBossPkMgr::HasClaimed(bool isDone) {
    constexpr int32_t kDone = 70390;
    // The claim leaves the queue on a refusal as well, otherwise the next reply would be taken for
    // this group.
    const auto group = std::ranges::find(m_groups, s_claimed.Answered().value_or(0), &PeopleBossGroup::id);
    // The groups are asked for again after a refusal, and after a success whose group isn't known
    // here. In the second case the player still gets the message and the event below.
    if (!isDone || group == m_groups.end()) MapServer::instance().Send(c2gs_people_boss());  // it knows more
    if (!isDone) return;
    if (group != m_groups.end()) group->state = PeopleBossGroup::Claimed;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::PeopleBossPkReminder);
    Raise(UIEventEnum::PeopleBossSetCur);
    Helpers::Say(kDone);
}

void PeopleBossPkMgr::GoToPKBoss(int32_t bossId, int32_t groupId) {
    constexpr int32_t kInDungeon = 4, kInTheOpen = 6;
    // Set before OpenUI, so that the boss is already known when the window opens.
    WorldBossManager::instance().m_OpenByBossId = bossId;
    const auto* boss = MonsterPropertyDefManager::instance().GetDataByID(bossId);
    if (!boss) return;
    // A dungeon is found through the group, not the boss. Monsters of types other than these two
    // lead nowhere.
    if (boss->m_monster_type == kInDungeon) GoToDungeon(groupId);
    if (boss->m_monster_type == kInTheOpen) UIManager::instance().OpenUI("UIWorldBoss");
}

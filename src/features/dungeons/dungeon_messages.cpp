/*
 * Takes the server's messages about dungeons, stores what they say in the managers and then raises
 * the events that make windows redraw. The methods of CopyMapManager that read messages stand here
 * too: Init rebuilds everything from the full list, Ref changes the counts of the dungeons that
 * one entry means. Data is stored before the event is raised, because listeners read it from the
 * managers and would otherwise draw the old values.
 */
#include "config/boss_tables.h"
#include "config/codes.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/trans_manager.h"
#include "features/tower/current_purgatory_data.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "proto/boss.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/transmigrate.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
CopyMapManager& Dungeons() { return CopyMapManager::instance(); }

void OnEntries(const gs2c_updat_player_copy_cd_info& message) {
    Dungeons().Ref(message.copy_cd_info());
    Raise(UIEventEnum::CopyMaterialsOneKeyRefresh);
    Raise(UIEventEnum::CopyMap_RefreshSelete);
}

// The message's type is the target's place in the dungeon's list. In the tower the same count goes
// to CurrentPurgatoryData as well, and the progress event is raised there alone.
void OnKills(const gs2c_copy_monster_count& message) {
    Dungeons().SetKills(message.type(), message.count());
    if (SceneHelper::s_currentMapType() != Map_Type::Tower) return;
    CurrentPurgatoryData::instance().UpdateNumber(message.type(), message.count());
    Raise(UIEventEnum::PurgatoryProgressUpdate, message.type());
}

void OnComplete(const gs2c_copy_complete&) {
    if (!Dungeons().Complete()) return;  // told once more after a lost link
    // The kind of map decides how the win is shown. Copies, personal bosses and the guild's
    // purgatory only raise an event, the tower records the success and shows its own result, and
    // any other map opens the common result window.
    switch (SceneHelper::s_currentMapType()) {
        case Map_Type::Copy_Map:
        case Map_Type::EX_Copy_Map:
        case Map_Type::PersonBoss:
        case Map_Type::GuildPurgatory: return Raise(UIEventEnum::CopyMap_Over);
        case Map_Type::Tower:
            EndlessPurgatoryManager::instance().ChallengeSuccess();
            return EndlessPurgatoryManager::instance().ShowResult("UIPurgatorySuccess");
        default: UIManager::instance().OpenUI("UIChallengeResult");
    }
}

const Processers kDungeons{
    {GameCode::cmd_gs2c_all_copy_cd_info, [](const gs2c_all_copy_cd_info& message) { Dungeons().Init(message); }},
    {GameCode::cmd_gs2c_updat_player_copy_cd_info, OnEntries},
    {GameCode::cmd_gs2c_copy_monster_count, OnKills},
    {GameCode::cmd_gs2c_copy_complete, OnComplete},
    {GameCode::cmd_gs2c_get_privateboss_cd,
     [](const gs2c_get_privateboss_cd& message) {
         Dungeons().SetOpenTime(message);
         Raise(UIEventEnum::CopyMap_PersonBoss);
     }},
    {GameCode::cmd_gs2c_guard_exp,
     [](const gs2c_guard_exp& message) {
         TransManager::instance().guardexp = message.exp();
         Raise(TaskBroadcast::UpdateGuideTask);  // the tracker leads to it
     }},
};
}  // namespace

void CopyMapManager::Init(const gs2c_all_copy_cd_info& message) {
    // Puts every dungeon back to the row's free entries, so one that the message leaves out
    // doesn't keep old counts.
    OnInit();
    for (const player_copy_cd_info& info : message.copy_cd_infos()) Ref(info);
    // OnInit has replaced the objects, and the old one would miss later updates. A current dungeon
    // that isn't in the dictionary keeps its own.
    if (const auto now = m_curItem ? Get(m_curItem->m_mapID) : nullptr) m_curItem = now;
    Raise(UIEventEnum::CopyMap_RefreshSelete);
}

// Some dungeons share their entries, and the server names what they share.
void CopyMapManager::Ref(const player_copy_cd_info& info) {
    const Copy_infoDef* named = Copy_infoDefManager::instance().GetDataByID(info.copy_id());
    // An id without a row is treated as not shared.
    const bool isShared = named && static_cast<Map_Type>(named->m_mapType) == Map_Type::EX_Copy_Map;
    for (const auto& [id, dungeon] : m_dic) {
        const Copy_infoDef& def = *dungeon->m_info;
        // For shared entries the id is compared with m_cdID: a message for 300 then reaches every
        // EX_Copy_Map dungeon whose m_cdID is 300. Otherwise it reaches just the dungeon with the
        // id 300.
        const bool isMeant =
            isShared ? def.m_mapType == named->m_mapType && dungeon->m_cdID == info.copy_id() : id == info.copy_id();
        if (!isMeant) continue;
        // These are totals from the server, so they replace the old values and a repeated message
        // does no harm.
        dungeon->m_enterCount = info.enter_cnt();
        dungeon->m_remainCount = info.remain_cnt();
        dungeon->m_buyCount = info.bought_cd_cnt();
    }
}

void CopyMapManager::SetOpenTime(const gs2c_get_privateboss_cd& message) {
    // Times of maps that the message doesn't name stay as they were. SecondsUntilBack adds the
    // row's delay to them.
    for (const privateboss_cd& boss : message.cd_list()) m_BossOpenTime[boss.mapid()] = boss.time();
}

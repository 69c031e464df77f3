/*
 * Follows a trial of five rounds through the server's messages: progress sets up a round's enemies
 * from the tables, monster counts are turned into kills, and the result is kept and shown. Enemies
 * are keyed by monster id and add up over the rounds until Clear. After a win, each finished
 * change of map gives GoToReward a chance to walk the player to the NPC with his experience.
 */
#include "features/dungeons/trans_manager.h"

#include "combat/auto_realize.h"
#include "config/codes.h"
#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/time/time_task.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "proto/transmigrate.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

static const Step s_leave{LeaveRole::TransManager, &TransManager::Renew};

TransManager::TransManager() { Listen(SceneEventEnum::SceneChangeOver, this, &TransManager::GoToReward); }

void TransManager::SetupChallenge(int32_t round) {
    constexpr int32_t kRounds = 5;
    const auto missing = [](const char* what, int32_t id) {
        DebugHelper::LogError(DebugTypeEnum::GameLogicLog, Format("守卫女神找{0}，ID:{1}", what, id));
    };
    // Set before the tables are read: even if a lookup fails below, the round is no longer 0, and
    // s_back does not ask for the start again.
    CurrentRound = round;
    const PlayerExpDef* level = PlayerExpDefManager::instance().GetDataByID(Helpers::level());
    if (!level) return missing("配置PlayerExpDef", Helpers::level());
    // Each stage owns five rows in a run: stage 0 has ids 1 to 5, and round 3 of stage 2 is 3 + 5
    // * 2 = 13.
    const int32_t id = round + kRounds * level->m_trans_stage;
    const TransmigrateDef* def = TransmigrateDefManager::instance().GetDataByID(id);
    if (!def) return missing("配置TransmigrateDef", id);
    for (const auto& entry : TableHelper::GetListIntArray(def->m_monster_info)) {
        const auto* monster = entry.empty() ? nullptr : MonsterPropertyDefManager::instance().GetDataByID(entry[0]);
        if (!monster) {
            missing("不到怪物", entry.empty() ? 0 : entry[0]);
            continue;
        }
        // One entry stands for one enemy, so a kind listed three times gets a total of 3. Kinds
        // from earlier rounds keep their totals and grow.
        TransMonster& kind = monsters[monster->m_id];
        kind.name = monster->m_name;
        ++kind.total;
    }
    Raise(UIEventEnum::Transmigrate_Refresh_MissionUI);
}

void TransManager::updateCurrentCount(int32_t monster, int32_t left) {
    if (!monsters.contains(monster)) return;
    // With 3 of a kind in round 1 and 2 more in round 2, total is 5; when 2 are left, 3 have
    // fallen.
    monsters[monster].fallen = monsters[monster].total - left;
    Raise(UIEventEnum::Transmigrate_Refresh_MissionUI);
}

void TransManager::ShowResult(bool isWon) {
    IsSuccess = isWon;
    UIManager::instance().OpenUI("UITransResult");
    Raise(UIEventEnum::Transmigrate_Stop);
}
void TransManager::Clear() {
    monsters.clear();
    CurrentRound = 0;
}

// Whoever has passed is brought to her who keeps the experience for him, once he uses no window; but away from no other
// errand.
void TransManager::GoToReward() {
    constexpr int32_t kTown = 1003;
    constexpr float kLooksAround = 1;
    if (!IsSuccess || guardexp == 0 || GameGlobalData::instance().mapData().m_mapID != kTown) return;
    // An open window only postpones the walk: GoToReward checks everything anew and adds another
    // task. A player who already moves or pursues something is left alone, without another try
    // until the next change of map.
    const auto go = [this] {
        const AutoRealize& hero = AutoRealize::instance();
        if (hero.AutoMoveState() || hero.Pursued()) return;
        if (UIManager::instance().HasWindow()) return GoToReward();
        Helpers::GotoNPC(Helpers::instance().ReliveWangCopyNpcID());
    };
    TimeTaskManager::instance().AddTask({this, go}, kLooksAround);
}

// Who loses the link before the first round gets ready once more: the sign to begin may have gone with it.
static const WhenLinkIsBack s_back{[] {
    const bool isHere = SceneHelper::s_currentMapType() == Map_Type::Transmigration_Map;
    const IUIPanel* result = UIManager::instance().GetUI("UITransResult");
    const bool isOver = result && result->IsActive();
    if (isHere && !isOver && TransManager::instance().CurrentRound == 0) Raise(UIEventEnum::Transmigrate_Start);
}};

static const Processers s_trial{
    {GameCode::cmd_gs2c_transmigrate_progress,
     [](const gs2c_transmigrate_progress& message) { TransManager::instance().SetupChallenge(message.round()); }},
    {GameCode::cmd_gs2c_transcopy_monster_count,
     [](const gs2c_transcopy_monster_count& message) {
         TransManager::instance().updateCurrentCount(message.monster_data_id(), message.count());
     }},
    {GameCode::cmd_gs2c_transmigrate_result,
     [](const gs2c_transmigrate_result& message) {
         constexpr int32_t kLost = 0, kWon = 1;
         // Other codes are ignored, so they neither open the result window nor touch IsSuccess.
         if (message.ret_code() == kLost || message.ret_code() == kWon)
             TransManager::instance().ShowResult(message.ret_code() == kWon);
     }},
};

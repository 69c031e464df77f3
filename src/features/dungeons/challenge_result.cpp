/*
 * Shows how a fight ended on maps without a result panel of their own, and may lead the player out
 * after a countdown. MapOutcome objects register a function by map type; Show calls the one for
 * the current map, or builds a plain outcome from the dungeon's facts, and Frame counts down to
 * Leave.
 */
#include "features/dungeons/challenge_result.h"

#include "config/map_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"

SCRIPT(ChallengeResult, (m_outcome, m_countdown), (Leave))
SCRIPT(UIChallengeResult, (), ())

namespace {
std::map<Map_Type, std::function<ChallengeOutcome()>>& Outcomes() {
    // Created at first use, so a static MapOutcome in another source file can register whatever
    // the order of static initialization.
    static std::map<Map_Type, std::function<ChallengeOutcome()>> outcomes;
    return outcomes;
}
ChallengeOutcome OutcomeHere() {
    constexpr int32_t kScore = 100501031;
    const auto own = Outcomes().find(SceneHelper::s_currentMapType());
    return own != Outcomes().end()
               ? own->second()
               : ChallengeOutcome{{.text = Helpers::Language(kScore, 0), .facts = CopyMapManager::instance().Facts()}};
}
std::string Place() {
    const MapDef* map = MapDefManager::instance().GetDataByID(GameGlobalData::instance().mapData().m_mapID);
    return map ? Helpers::Language(map->m_mapName) : "";
}
}  // namespace

MapOutcome::MapOutcome(Map_Type map, std::function<ChallengeOutcome()> tell) { Outcomes()[map] = std::move(tell); }

void ChallengeResult::Show() {
    constexpr float kStays = 5;
    UIPanelControl::Show();
    if (SceneHelper::IsChanging()) return Close();  // he has left already
    ChallengeOutcome outcome = OutcomeHere();
    outcome.note = Place();
    m_outcome->Show(outcome);
    m_countdown->SetText("");
    m_leaves = outcome.leaves;
    // An empty text means no countdown: m_left stays 0 and Frame returns at once.
    m_left = m_leaves.empty() ? 0 : kStays;
}

void ChallengeResult::Frame() {
    if (m_left <= 0) return;
    m_left -= Clock::Delta();
    if (m_left <= 0) return Leave();
    // Rounded up, so 4.2 seconds left reads 5 and 0 is never shown.
    m_countdown->SetText(Format(m_leaves, static_cast<int32_t>(std::ceil(m_left))));
}

void ChallengeResult::Leave() {
    // Stops the countdown first, so a click on the way out isn't followed by a second request from
    // Frame.
    m_left = 0;
    Close();
    DungeonRequests::Leave();
}

/*
 * Brings the player to the place of an errand at once instead of on foot. ToNpc and ToWhereHeWalks
 * prepare the errand and pass it to To, which checks that he may go, stops him and sends the
 * request. ToNpc can also let him walk when he has no ring. The bool results tell callers whether
 * he is on his way, and several of the checks show the player their own message.
 */
#include "features/function_bar/flight.h"

#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "net/pending_requests.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "scene/map_data.h"
#include "scene/red_village.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

bool Flight::IsOffered() {
    const Map_Type map = SceneHelper::s_currentMapType();
    return map != Map_Type::SandCityWar && map != Map_Type::BossHome;
}

// Shows the refusal itself, naming the level of the ring's unlock entry, or 0 if there is no such
// entry.
bool Flight::HasRing() {
    constexpr int32_t kNeedsRing = 306200213;
    if (SpecialRingMgr::instance().HaveTransmit()) return true;
    const auto* ring = UnlockDefManager::instance().GetDataByID(static_cast<int32_t>(Function_Type::Specialring_Fun));
    Helpers::Say(kNeedsRing, ring ? ring->m_level : 0);
    return false;
}

// A red player inside the red village may not leave. The caller can choose the message that tells
// him so.
bool Flight::MayLeave(int32_t refusal) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    const bool isHiding = player.IsRedPlayer() && RedVillageHelper::IsInRedVillage(player.m_pos);
    if (isHiding) Helpers::Say(refusal);
    return !isHiding;
}

bool Flight::To(Errand errand) {
    constexpr int32_t kFlies = 4032;
    MapData& here = GameGlobalData::instance().mapData();
    // Nothing has been changed up to here, so a refusal leaves him walking as before.
    if (MainCharacter::IsDead() || here.m_isChangingMap() || !MayLeave() || Helpers::RestrictTeleport() ||
        !Helpers::CanTransferToMap(errand.place.targetUUID, Helpers::level(), Helpers::playerData().m_zsLevel))
        return false;
    if (AutoRealize::instance().m_flight) return SayTooFast(), false;  // two answers would carry him off twice
    // Stop makes AutoRealize drop its errand. This one was taken by value, so it survives for the
    // request below.
    Stop();
    // Marked before the request goes out, so a second call is turned away by the check above while
    // the answer is awaited.
    here.SetChangingMap(true);
    SceneRequests::TransferShoes(std::move(errand));
    UICommonHint::Close();
    AudioPlayHelper::PlaySFX(kFlies);
    return true;
}

bool Flight::ToNpc(int32_t npcId) {
    if (!Helpers::GetMapTypeCanHandle(true)) return false;
    const NpcDef* npc = NpcDefManager::instance().GetDataByID(npcId);
    if (!npc) {
        DebugHelper::LogError(DebugTypeEnum::GameLogicLog, Format("Could'nt found npcid:{0}", npcId));
        return false;
    }
    const auto& [map, x, y, z] = npc->mapData;
    const Vector3 place{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
    Errand errand{.place = {map, place},
                  .then = [npcId] { NpcManager::TalkTo(npcId); },
                  .use = ShoesUse_Type::NPC,
                  .useId = npcId,
                  .isPatient = true};
    // With the ring he flies, and To makes the checks. Without it he walks, so the limits on maps
    // and levels are checked here.
    if (SpecialRingMgr::instance().HaveTransmit()) {
        if (!To(std::move(errand))) return false;
    } else {
        if (Helpers::RestrictTeleport()) return false;
        if (!Helpers::CanTransportToMap(map, Helpers::level(), Helpers::playerData().m_zsLevel)) return false;
        AutoRealize::instance().Send(std::move(errand));
        // No walk has begun, so only the ring could have helped. It is known to be missing here,
        // so HasRing shows its message and returns false.
        if (!AutoRealize::instance().AutoMoveState()) return HasRing();
    }
    // Reached only when he is really on his way; after a refusal the windows stay open.
    UIManager::instance().CloseAllUI();
    return true;
}

bool Flight::ToWhereHeWalks() {
    auto errand = AutoRealize::instance().CurrentErrand();
    if (!errand) return false;
    // Works on a copy, so the walk goes on unchanged if To refuses.
    errand->alsoOnFoot = true;
    return To(*std::move(errand));
}

void Flight::Stop() {
    AutoRealize::instance().ChangeMind();
    MainCharacter* self = MainCharacter::instance();
    // The errand is dropped even when there is no character to halt.
    if (!self || !self->m_control) return;
    self->m_control->Stop();
    self->m_control->Idle();
    if (const auto effect = EffectManager::instance().Play("flyshoeseffect")) {
        effect->Object().SetParent(&self->m_control->Object());
        // Set after the parent, because the position is relative to it: zero puts the effect on
        // the character, and it moves with him.
        effect->Object().SetLocalPosition({});
        effect->AutoRemoveActive();
    }
}

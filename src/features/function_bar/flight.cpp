#include "features/function_bar/flight.h"

#include "config/task_tables.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "scene/map_data.h"
#include "scene/red_village.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "ui/ui_common_hint.h"
#include "units/main_character.h"
#include "units/unit_records.h"

bool Flight::IsOffered() {
    const Map_Type map = SceneHelper::s_currentMapType();
    return map != Map_Type::SandCityWar && map != Map_Type::BossHome;
}

bool Flight::HasRing() {
    constexpr int32_t kNeedsRing = 306200213;
    if (SpecialRingMgr::instance().HaveTransmit()) return true;
    const auto* ring = UnlockDefManager::instance().GetDataByID(static_cast<int32_t>(Function_Type::Specialring_Fun));
    Helpers::Say(kNeedsRing, ring ? ring->m_level : 0);
    return false;
}

bool Flight::MayLeave(int32_t refusal) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    const bool isHiding = player.IsRedPlayer() && RedVillageHelper::IsInRedVillage(player.m_pos);
    if (isHiding) Helpers::Say(refusal);
    return !isHiding;
}

bool Flight::To(const AutoTarget& target, ShoesUse_Type use, int32_t useId, int32_t line) {
    constexpr int32_t kFlies = 4032;
    MapData& here = GameGlobalData::instance().mapData();
    if (here.m_isChangingMap() || !MayLeave() || Helpers::RestrictTeleport() ||
        !Helpers::CanTransferToMap(target.targetUUID, Helpers::level(), Helpers::playerData().m_zsLevel))
        return false;
    Stop();
    here.SetChangingMap(true);
    AutoRealize::instance().m_useType = use;
    AutoRealize::instance().m_useId = useId;
    SceneRequests::TransferShoes(target.targetUUID, target.targetPos, use, useId, line);
    UICommonHint::Close();
    AudioPlayHelper::PlaySFX(kFlies);
    return true;
}

bool Flight::ToWhereHeWalks() {
    const std::optional<Errand> errand = AutoRealize::instance().CurrentErrand();
    if (!errand || !To(errand->place, errand->use, errand->useId)) return false;
    AutoRealize::instance().m_afterFlight = errand->then;
    return true;
}

void Flight::Stop() {
    AutoRealize::instance().ChangeMind();
    MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control) return;
    self->m_control->Stop();
    self->m_control->Idle();
    if (const auto effect = EffectManager::instance().Play("flyshoeseffect")) {
        effect->Object().SetParent(&self->m_control->Object());
        effect->Object().SetLocalPosition({});
        effect->AutoRemoveActive();
    }
}

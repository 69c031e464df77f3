#include "features/function_bar/flight.h"

#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "scene/effect_manager.h"
#include "scene/map_data.h"
#include "scene/scene_requests.h"
#include "ui/ui_common_hint.h"
#include "units/main_character.h"
#include "units/player_data.h"

void Flight::To(AutoTarget target) {
    constexpr int32_t kFlies = 4032;
    if (GameGlobalData::instance().mapData().m_isChangingMap() || Helpers::RestrictTeleport()) return;
    const AutoRealize& way = AutoRealize::instance();
    if (Helpers::CanTransferToMap(target.targetUUID, Helpers::level(), Helpers::playerData().m_zsLevel)) {
        SceneRequests::TransferShoes(target.targetUUID, target.targetPos, way.m_useType, way.m_useId);
        UICommonHint::Close();
        AudioPlayHelper::PlaySFX(kFlies);
    }
    Stop();
}

void Flight::Stop() {
    AutoRealize::instance().StopFindWay();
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

/*
 * Creates and replaces the records of the running session and announces changes to the target and
 * to the number of players shown. A new session renews the records, while leaving a role renews
 * the player and the experience ball counts. The accessors return references into the current
 * records, so one kept across either step would dangle.
 */
#include "game/game_global_data.h"

#include "combat/setting_data.h"
#include "features/dungeons/copy_data.h"
#include "framework/core/scene_events.h"
#include "game/session_order.h"
#include "game/user_data.h"
#include "net/variants.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "units/message_character_controller.h"

static const Step s_newSession{NewSession::GameGlobalData, [] { GameGlobalData::instance().Init(); }};
static const Step s_leaveRole{LeaveRole::PlayerData, [] { GameGlobalData::instance().ForgetPlayer(); }};

// Variants 7, 8 and 9 fill places 0, 1 and 2 of the use counts.
static const Variants s_expballs{Variants::OfRole,
                                 {{7, [](int32_t used) { GameGlobalData::instance().m_expballUseCount[0] = used; }},
                                  {8, [](int32_t used) { GameGlobalData::instance().m_expballUseCount[1] = used; }},
                                  {9, [](int32_t used) { GameGlobalData::instance().m_expballUseCount[2] = used; }}}};

std::string GameGlobalData::s_deviceType;

// Named with its class because a constructor does not reach overrides of derived classes.
GameGlobalData::GameGlobalData() { GameGlobalData::OnInit(); }

void GameGlobalData::OnInit() {
    m_userData = std::make_shared<UserData>();
    m_playerData = std::make_shared<PlayerData>();
    m_mapData = std::make_shared<MapData>();
    m_settingData = std::make_shared<SettingData>();
    m_copyData = std::make_shared<CopyData>();
    s_deviceType = "desktop";
}

void GameGlobalData::ForgetPlayer() {
    m_playerData = std::make_shared<PlayerData>();
    m_expballUseCount = {};
}

void GameGlobalData::SetShowPlayerType(SettingTogType type) {
    // Choosing the same level again raises no event.
    if (m_showPlayerLevel == type) return;
    m_showPlayerLevel = type;
    SingleInstance<SceneEventManager>::instance().OnEvent(SceneEventEnum::ShowPlayerTypeChange);
}

int32_t GameGlobalData::NeedShowNumber() const {
    if (!m_isShowPlayerMesh) return 0;
    // Low shares the last case with Open and Close: 1 player. Hidden meshes give 0 whatever the
    // level.
    return m_showPlayerLevel == SettingTogType::High ? 16 : m_showPlayerLevel == SettingTogType::Mid ? 10 : 1;
}

void GameGlobalData::Select(MessageCharacterController* unit) {
    // Stored before the event, so listeners that read the field find the new target.
    m_seleteChatacter = unit;
    Raise(SceneEventEnum::SeleteCharacterChange, unit);
}

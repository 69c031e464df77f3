#include "units/npc_base.h"

#include "combat/auto_realize.h"
#include "config/map_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/scene_events.h"
#include "game/game_global_data.h"
#include "scene/map_data.h"
#include "ui/ui_manager.h"
#include "units/head_binders.h"
#include "units/main_character.h"
#include "units/npc_manager.h"

namespace {
constexpr float kTalksFrom = 4, kOpensFrom = 5;

float WayToPlayer(const SceneObject& npc) {
    const MainCharacter* self = MainCharacter::instance();
    return self && self->m_control ? Distance(self->m_control->Object().Position(), npc.Position())
                                   : std::numeric_limits<float>::max();
}
}  // namespace

void NPCBase::Started() {
    m_def = NpcDefManager::instance().GetDataByID(m_info->m_configID);
    if (!m_def) {
        return DebugHelper::LogError(DebugTypeEnum::RunningLog,
                                     Format("Npc def load error, Id : {0} not find in exl", m_info->m_configID));
    }
    npcfunc = m_def->m_customProp;
    SetClothes(m_def->m_body_id);
}

void NPCBase::SetClothesOver(bool complete, SceneObject* model) {
    MessageCharacterController::SetClothesOver(complete, model);
    Object().SetLocalEuler({0, 90 - GameDefaultSet::s_cameraAngle, 0});
    if (!complete) return;
    CreateBind<UINPCBind>("NPCBind");
    SetState();
}

void NPCBase::SetState() {
    if (m_bind) m_bind->SetState(m_state);
}

void NPCBase::OnClick() {
    if (WayToPlayer(Object()) <= kTalksFrom) return _OnClick();
    AutoRealize::instance().BeginFindWay({GameGlobalData::instance().mapData().m_mapID, Object().Position()});
}

void NPCBase::AutoOpenNpcUI() {
    if (WayToPlayer(Object()) > kOpensFrom) return;
    _OnClick();
    NpcManager::instance().mFindWaySelectNpcID = 0;
}

void NPCBase::_OnClick() {
    if (!m_def) return;
    Raise(SceneEventEnum::SeleteCharacterChange, GameGlobalData::instance().m_seleteChatacter);
    NpcManager::instance().CurrentNpc = this;
    AutoRealize::instance().StopFindWay();
    if (MainCharacter* self = MainCharacter::instance()) self->m_control->Stop();
    UIManager::instance().CloseAllUI();
    UIManager::instance().OpenUI("UINpcTalk");
}

/*
 * Turns a click on a vein into an errand that walks the player there and then calls
 * MineManager::PreMine, and hides or shows the vein together with m_bind as it empties and grows
 * again. A transport point needs no click: on each fixed step it measures the way to the player
 * and hands itself to ProgressTransport while he stands idle within reach.
 */
#include "features/mining/npc_mine.h"

#include "combat/auto_realize.h"
#include "features/mining/mine_manager.h"
#include "features/mining/progress_transport.h"
#include "framework/core/scene_events.h"
#include "game/game_global_data.h"
#include "units/head_binders.h"
#include "units/main_character.h"

namespace {
float WayToPlayer(const SceneObject& thing) {
    const MainCharacter* self = MainCharacter::instance();
    // Without a player or his control the way counts as endless, so IsBeside is false and
    // FixedStep may use self and m_control unchecked after it.
    if (!self || !self->m_control) return std::numeric_limits<float>::max();
    const Vector3 way = self->m_control->Object().Position() - thing.Position();
    // Height is left out: 3 along x and 4 along z make 5, whatever y is.
    return std::hypot(way.x, way.z);
}
}  // namespace

void NPCMine::OnClick() {
    MineManager& mines = MineManager::instance();
    // A click on the vein already being dug is dropped, so the walk and PreMine do not start over.
    if (mines.CurMine == this && mines.State() == MineState::mining) return;
    Raise(SceneEventEnum::SeleteCharacterChange, GameGlobalData::instance().m_seleteChatacter);
    mines.CurMine = this;
    AutoRealize::instance().Send(Digging());
}
Errand NPCMine::Digging() {
    return {.place = {0, Object().Position()},
            .then = {&MineManager::instance(), &MineManager::PreMine},
            .reach = MineManager::AutoMineDis};
}

void NPCMine::OnDead(int64_t /*casterID*/) {
    constexpr float kIsSeen = 2;
    TimeTaskManager::instance().AddTask({this, &NPCMine::HideSelf}, kIsSeen);
    ClearSelection();
}
void NPCMine::HideSelf() {
    if (Mine_hp >= 1) return;  // it has grown again meanwhile
    if (m_bind) m_bind->Object().SetActive(false);
    Object().SetActive(false);
}
void NPCMine::OnRefresh() {
    Object().SetActive(true);
    if (m_bind) m_bind->Object().SetActive(true);
}

bool NPCTransport::IsBeside() const {
    constexpr float kReach = 2;
    return WayToPlayer(Object()) <= kReach;
}
void NPCTransport::FixedStep() {
    NPCBase::FixedStep();
    const MainCharacter* self = MainCharacter::instance();
    if (IsBeside() && self->m_control->Machine().Is(CharacterStateType::IDLE_STATE))
        ProgressTransport::instance().Pre(*this);
}

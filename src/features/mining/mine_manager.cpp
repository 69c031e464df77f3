/*
 * Runs the player's digging as a loop of requests and answers. PreMine asks leave for a stroke,
 * Process takes the answer and lets Dig start a progress bar, the bar's end sends the stroke, and
 * ProcessGs2cMine books the result and calls PreMine again. These steps share CurMine, the phase
 * in state, and m_digsAt, the id by which digging goes on when a vein is added anew. StopMine ends
 * the loop, and BreakOff also tells the server. Rare ore stays in the player's record until a
 * message takes it away.
 */
#include "features/mining/mine_manager.h"

#include "combat/auto_realize.h"
#include "config/item_tables.h"
#include "features/main_screen/progress.h"
#include "features/mining/npc_mine.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/mine.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_message.h"
#include "units/head_binders.h"
#include "units/main_character.h"
#include "units/player_manager.h"
#include "units/player_mesh_control.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kPickaxe = 40000022;
constexpr int32_t kTexts[] = {302200001, 302200002, 302200003, 302200011};  // of refusals, from code 1 on

const Step s_leaveRole{LeaveRole::MineManager, &MineManager::Renew};

MainCharacterController* Self() {
    const MainCharacter* self = MainCharacter::instance();
    return self ? self->m_control.Get() : nullptr;
}

template <class Message>
void Send(const NPCMine& mine) {
    Message message;
    message.set_npc_id(mine.Info()->m_configID);
    MapServer::instance().Send(message);
}

const Processers kMining{
    {GameCode::cmd_gs2c_pre_mine,
     [](const gs2c_pre_mine& message) { MineManager::instance().Process(message.ret_code()); }},
    {GameCode::cmd_gs2c_mine, [](const gs2c_mine& message) { MineManager::instance().ProcessGs2cMine(message); }},
    {GameCode::cmd_gs2c_mine_hp,
     [](const gs2c_mine_hp& message) { MineManager::instance().UpdateMineList(message.npc_id(), message.hp()); }},
    {GameCode::cmd_gs2c_mine_action,
     [](const gs2c_mine_action& message) {
         if (message.player_id() != Helpers::playerInfo().m_ID) MineManager::instance().OtherPlayMine(message);
     }},
    {GameCode::cmd_gs2c_mine_change,
     [](const gs2c_mine_change& message) {
         if (message.mines().empty()) return;
         if (message.player_id() == Helpers::playerInfo().m_ID)
             MineManager::instance().ChangeSpecialMine(message);
         else
             PlayerManager::instance().ChangeSpecialMine(message);
     }},
};
}  // namespace

MineManager::MineManager() { Listen(UIEventEnum::ProgressClose, this, &MineManager::BreakOff); }

// ---- The veins

void MineManager::AddMine(NPCMine& mine) {
    std::erase_if(mineList, [](const Ref<NPCMine>& each) { return !each; });
    mineList.emplace_back(&mine);
    // An empty vein stays in the list though hidden, so that UpdateMineList can find it and bring
    // it back.
    if (mine.Mine_hp < 1) mine.HideSelf();
    GoOnAt(mine);
}
std::vector<Ref<NPCMine>> MineManager::MineList() const {
    std::vector<Ref<NPCMine>> there;
    std::ranges::copy_if(mineList, std::back_inserter(there), [](const Ref<NPCMine>& mine) { return bool(mine); });
    return there;
}
NPCMine* MineManager::GetMineById(int32_t npcId) const {
    for (const Ref<NPCMine>& mine : mineList) {
        if (mine && mine->Info()->m_configID == npcId) return mine;
    }
    return nullptr;
}
void MineManager::UpdateMineList(int32_t mineId, int32_t hp) {
    NPCMine* mine = GetMineById(mineId);
    if (!mine) return;
    mine->Mine_hp = hp;
    if (hp < 1)
        mine->OnDead(0);
    else if (!mine->Object().IsActiveSelf())
        mine->OnRefresh();
}
bool MineManager::MineNearest() {
    const MainCharacterController* self = Self();
    NPCMine* nearest = nullptr;
    const auto way = [&](const NPCMine& mine) { return Distance(mine.Object().Position(), self->Object().Position()); };
    for (const Ref<NPCMine>& mine : mineList) {
        // The order matters: way reads self, so without a character nothing is measured and the
        // result is false. Of two equally near veins the first listed stays.
        if (self && mine && mine->Mine_hp > 0 && (!nearest || way(*mine) < way(*nearest))) nearest = mine;
    }
    if (!nearest) return false;
    CurMine = nearest;
    AutoRealize::instance().Go(nearest->Digging());
    return true;
}

// ---- Stroke after stroke

void MineManager::PreMine() {
    if (!CurMine) return;
    state = MineState::pre;
    // Gives the refusal of the server's code 2 without asking. State is pre by now, which StopMine
    // needs: at stop it would return at once.
    if (CurMine->Mine_hp < 1) return Refuse(2);
    Send<c2gs_pre_mine>(*CurMine);
}
void MineManager::Refuse(int32_t code) {
    // Code 1 reads kTexts[0] and code 4 kTexts[3]; other numbers are turned away before the
    // lookup.
    if (code < 1 || code > std::ssize(kTexts)) return;
    Helpers::Say(kTexts[code - 1]);
    StopMine();
}

// He may have gone, or fallen, before the server answered.
bool MineManager::IsThere() const {
    // Added to the reach of 2 this makes 3 the limit: at 2.8 he still counts as there. The caller
    // has to make sure that CurMine is set.
    constexpr float kStaggers = 1;
    const MainCharacterController* self = Self();
    return self && !self->m_dead && !AutoRealize::instance().AutoMoveState() &&
           Distance(self->Object().Position(), CurMine->Object().Position()) <= AutoMineDis + kStaggers;
}

void MineManager::Process(int32_t ret_code) {
    constexpr int32_t kEmpty = 2;
    if (!CurMine) return;
    if (!IsThere()) {
        StopMine();
        // The server has just allowed a stroke that won't come, so it is told. StopMine leaves
        // CurMine as it is, which makes the send possible.
        if (ret_code == 0) Send<c2gs_interrupt_mine>(*CurMine);
        return;
    }
    if (ret_code == 0) return Dig();
    if (ret_code == kEmpty) CurMine->Mine_hp = 0;  // or it would be the nearest again
    // For an empty vein the next one is sought, and the refusal is spoken only if there is none.
    // Other codes skip the search.
    if (ret_code != kEmpty || !MineNearest()) Refuse(ret_code);
}

void MineManager::Dig() {
    constexpr float kStroke = 10;
    if (state == MineState::mining) return;  // a second touch had asked again
    const ItemDef* tool = ItemDefManager::instance().GetDataByID(kPickaxe);
    MainCharacterController* self = Self();
    if (!tool || !self) {
        Helpers::Say("配置不正确");
        return StopMine();
    }
    if (Progress::progress()) return StopMine();
    if (PlayerMeshControl* mesh = self->MeshController()) mesh->ChangeWeaponMesh(tool->m_equipMesh, 0, 1, 1, false);
    self->FaceTo(CurMine->Object().Position());
    self->Mine();
    // Has to be set before the bar starts, since BreakOff ignores a close in any other state.
    state = MineState::mining;
    m_digsAt = CurMine->Info()->m_configID;
    Raise(
        UIEventEnum::ProgressPlay,
        {this,
         [this] {
             // Back to pre before sending: the stroke is done, and a bar that closes now mustn't
             // make BreakOff send an interrupt.
             state = MineState::pre;
             if (CurMine) Send<c2gs_mine>(*CurMine);
         }},
        [] { return instance().IsInterrupted(); }, kStroke, "采集中");
}

void MineManager::GoOnAt(NPCMine& mine) {
    const MainCharacterController* self = Self();
    // Goes on only where CurMine is empty and the id is that of the vein last dug. StopMine sets
    // m_digsAt to 0 while the vein exists, so whoever stopped there isn't sent back to work.
    if (CurMine || mine.Info()->m_configID != m_digsAt || !self) return;
    if (Distance(mine.Object().Position(), self->Object().Position()) > AutoMineDis) return;
    CurMine = &mine;
    if (!Progress::progress()) PreMine();
}

bool MineManager::IsInterrupted() {
    const MainCharacterController* self = Self();
    // Being about to enter the state counts too, or a question asked right after Mine() could end
    // the stroke at once.
    const bool isDigging = self && (self->Machine().Is(CharacterStateType::Mine_STATE) ||
                                    self->Machine().WillBe(CharacterStateType::Mine_STATE));
    if (isDigging && CurMine && CurMine->Mine_hp > 0 && !SceneHelper::IsPreLoadingMap()) return false;
    BreakOff();
    return true;
}
void MineManager::BreakOff() {
    // StopMine changes the state, so a second close finds nothing to break off and the server
    // hears of it once.
    if (state != MineState::mining) return;
    StopMine();
    if (CurMine) Send<c2gs_interrupt_mine>(*CurMine);
}

void MineManager::StopMine() {
    if (std::exchange(state, MineState::stop) == MineState::stop) return;
    // With the vein's object gone the id is kept, for GoOnAt to pick up when it returns.
    if (CurMine) m_digsAt = 0;
    Raise(UIEventEnum::MainPlayerWeaponChange);
    MainCharacterController* self = Self();
    // Whoever walks or has died keeps that state; idling him would undo it.
    if (self && self->Machine().IsOrWillBe(CharacterStateType::Mine_STATE)) self->Idle();
}

void MineManager::ProcessGs2cMine(const gs2c_mine& message) {
    constexpr int32_t kTiredFrom = 40, kTired = 302200004;
    if (message.ret_code() != 0) return Refuse(message.ret_code());
    if (message.mine_tired() > kTiredFrom) Helpers::Say(kTired);
    // Has to come before PreMine, which reads the new number: at 0 it refuses by itself and asks
    // for no further stroke.
    UpdateMineList(message.npc_id(), message.npc_hp());
    std::vector<MineInfo> ores;
    for (const mine& each : message.mines()) ores.push_back({each.item_id(), each.item_data_id()});
    AddSpecialMine(ores);
    if (CurMine && !IsThere()) return StopMine();
    PreMine();
}

// ---- Rare ore

namespace {
void ShowOverHead() {
    const MainCharacterController* self = Self();
    if (self && self->m_bind) self->m_bind->SetMine(self->Info(), Helpers::playerInfo().m_mineList);
}
bool IsCarried(int64_t ore) {
    const std::vector<MineInfo>& held = Helpers::playerInfo().m_mineList;
    return std::ranges::find(held, ore, &MineInfo::item_id) != held.end();
}
// It is seen for a minute, then it goes into the bag; a minute later again, where that was full or the link lost.
void PutIntoBagLater(int64_t ore) {
    constexpr float kIsSeen = 60;
    const auto put = [ore] {
        // The chain of timers ends here, once ChangeSpecialMine has taken the ore off the list.
        if (!IsCarried(ore)) return;
        c2gs_mine_into_bag request;
        request.set_item_id(ore);
        MapServer::instance().Send(request);
        PutIntoBagLater(ore);
    };
    TimeTaskManager::instance().AddTask({&MineManager::instance(), put}, kIsSeen);
}
// False for one that he carries already.
bool Carry(const MineInfo& ore) {
    // Without this an ore that is sent twice would be listed twice and asked into the bag by two
    // chains of timers.
    if (IsCarried(ore.item_id)) return false;
    Helpers::playerInfo().m_mineList.push_back(ore);
    PutIntoBagLater(ore.item_id);
    return true;
}
}  // namespace

void MineManager::AddSpecialMine(const std::vector<MineInfo>& ores) {
    constexpr int32_t kFound = 302200010;
    int32_t count = 0;
    const ItemDef* first = nullptr;
    for (const MineInfo& ore : ores) {
        // Carry runs for each ore, but new ones alone are counted. Of three with the first already
        // held, count ends at 2 and the second gives the name.
        if (Carry(ore) && count++ == 0) first = ItemDefManager::instance().GetDataByID(ore.item_data_id);
    }
    if (count == 0) return;
    ShowOverHead();
    if (first) Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(kFound, count, first->m_name), 1});
}
void MineManager::ChangeSpecialMine(const gs2c_mine_change& message) {
    enum : int32_t { kAdds = 1, kTakes };
    std::vector<MineInfo>& held = Helpers::playerInfo().m_mineList;
    for (const mine& ore : message.mines()) {
        if (message.op_type() == kAdds) Carry({ore.item_id(), ore.item_data_id()});
        if (message.op_type() == kTakes)
            std::erase_if(held, [&](const MineInfo& each) { return each.item_id == ore.item_id(); });
    }
    ShowOverHead();
}

void MineManager::OtherPlayMine(const gs2c_mine_action& message) const {
    constexpr int32_t kBegins = 1;
    const auto player = PlayerManager::instance().Find(message.player_id());
    if (!player) return;
    // Ending needs neither vein nor tool, so it is settled before they are looked up.
    if (message.type() != kBegins) {
        player->ChangeWeaponMesh();
        return player->Idle();
    }
    NPCMine* mine = GetMineById(message.npc_id());
    const ItemDef* tool = ItemDefManager::instance().GetDataByID(message.hoe_id());
    if (!mine || !tool) return;
    if (PlayerMeshControl* mesh = player->MeshController()) mesh->ChangeWeaponMesh(tool->m_equipMesh, 2, 1, 1, false);
    player->Mine(mine);
}

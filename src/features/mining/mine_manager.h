#pragma once
#include "framework/core/singletons.h"
#include "framework/time/time_task.h"

namespace ProtoNetWorkMessage {
class gs2c_mine;
class gs2c_mine_action;
class gs2c_mine_change;
}  // namespace ProtoNetWorkMessage
class NPCMine;
struct MineInfo;

enum class MineState : int32_t {
    pre,     // asked whether it may begin
    mining,  // a stroke
    stop
};

// Digging for ore: stroke after stroke until the vein is empty, the player is tired, or he does something else.
class MineManager : public SingleInstance<MineManager> {
public:
    static constexpr float AutoMineDis = 2;  // reach

    MineManager();

    void AddMine(NPCMine& mine);
    void UpdateMineList(int32_t mineId, int32_t hp);
    std::vector<Ref<NPCMine>> MineList() const;  // of the map
    bool MineNearest();                          // goes to the nearest that isn't empty; false where there is none

    void PreMine();  // at the current one
    void StopMine();
    MineState State() const { return state; }

    // The server's answers.
    void Process(int32_t ret_code);
    void ProcessGs2cMine(const ProtoNetWorkMessage::gs2c_mine& message);
    void ChangeSpecialMine(const ProtoNetWorkMessage::gs2c_mine_change& message);  // rare ore, carried for all to see
    void OtherPlayMine(const ProtoNetWorkMessage::gs2c_mine_action& message) const;

    Ref<NPCMine> CurMine;

private:
    void Dig();
    void GoOnAt(NPCMine& mine);  // where a lost link had hidden it
    bool IsThere() const;        // he waits at the vein for the answer
    bool IsInterrupted();
    void BreakOff();  // the stroke
    void Refuse(int32_t code);
    void AddSpecialMine(const std::vector<MineInfo>& ores);
    NPCMine* GetMineById(int32_t npcId) const;

    MineState state = MineState::stop;
    int32_t m_digsAt = 0;  // the vein's row
    std::vector<Ref<NPCMine>> mineList;
};

#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/ref.h"

class Task;

// What a task asks for.
enum class Task_Detai_Type : int32_t {
    None,
    Talk,
    Kill,
    Collection,
    Pick,
    Guide,
    Upgrade,
    JoinCamp,
    LearnVoluntarySkill,
    StrengthenEquipment,
    ScenarioCopy,
    RefineEquipment,
    Arena,
    SyntheticGem,
    MosaicGem,
    LearnPassiveSkill,
    FinishDailyTask,
    TrainingWing,
    ExpCopy,
    CityOfSky,
    Dreamland,
    UnknownDarkTemple,
    Boss,
    ClimbTheTower,
    GatherTask,
    OrdealTask,
    Mining,
    CarriageTask,
    EquipCollection,
    MultiKillTask
};

// How far it is done: by the server's counts, or by what the player is and has.
class TaskTarget {
public:
    // The cell's meaning depends on the kind; one that doesn't fit leaves the numbers at 0.
    TaskTarget(Task_Detai_Type kind, std::string_view cell, int32_t simpleDes);

    void ProgressUpdate(int32_t progress);
    void LookAtPlayer();  // the kinds that go by his level, camp or bag
    void Reset();

    bool IsComplete() const { return m_isComplete; }
    int32_t Count() const { return m_count; }
    int32_t Number() const { return m_number; }
    const std::string& Target() const { return m_name; }
    int32_t Item() const { return m_item; }                              // to gather
    const std::vector<int32_t>& Monsters() const { return m_monsters; }  // to kill
    const std::vector<int32_t>& Objects() const { return m_objects; }    // to pick

private:
    void ReadSeveral(std::string_view cell);
    void Reach(int32_t number);

    Task_Detai_Type m_kind;
    std::string m_name;
    int32_t m_count = 0, m_number = 0, m_item = 0;
    std::vector<int32_t> m_monsters, m_objects;
    bool m_isComplete = false;
};

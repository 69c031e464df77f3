#pragma once
#include "features/dungeons/target_monster.h"
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

struct Copy_infoDef;

// The floor of the tower that the player fights on.
class CurrentPurgatoryData : public SingleInstance<CurrentPurgatoryData> {
public:
    void Enter();  // the map that the player is on
    void Set(const Copy_infoDef& floor);
    void UpdateNumber(int32_t type, int32_t number);

    OrderedMap<int32_t, TargetMonster> monster;  // by place in the floor's list
    PropList prop;                               // for clearing it
    int32_t endtime = 0;                         // seconds that it may take
};

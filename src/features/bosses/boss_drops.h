#pragma once
#include <string>

#include "ui/prop_data.h"

// What a boss or a dungeon may give, as tables write it: "item,count;…". Gear of other classes is left out.
PropList BossDrops(const std::string& cell);

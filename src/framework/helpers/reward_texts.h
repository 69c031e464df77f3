#pragma once
#include "ui/prop_data.h"

namespace Rewards {
PropList OfPairs(std::string_view cell);  // of tables with "id,amount;…"; others are read by Helpers::BuildPropData
}

#pragma once
#include <memory>
#include <string_view>
#include <vector>

class PropData;

namespace Rewards {
// Of tables with "id,amount;…"; others are read by Helpers::BuildPropData.
std::vector<std::shared_ptr<PropData>> OfPairs(std::string_view cell);
}  // namespace Rewards

#include "features/magic_treasures/fabao_manager.h"

#include "framework/helpers/helpers.h"

std::string FaBaoManager::GetFaBaoName(const std::string& name, Item_Quality quality) {
    static constexpr int32_t kRanks[] = {0, 606801001, 606801001, 606801002, 606801003, 606801004, 606801005};
    const auto index = static_cast<std::size_t>(quality);
    const std::string rank = index > 0 && index < std::size(kRanks) ? Helpers::Language(kRanks[index]) : "";
    return Helpers::GetStringByQuality(rank + name, static_cast<int32_t>(quality));
}

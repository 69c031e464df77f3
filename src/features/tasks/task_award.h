#pragma once
#include <memory>
#include <string_view>
#include <vector>

class PropData;
struct TaskDef;

// What a task gives, as its panels show it: things for the player's class, for all, experience and coins.
namespace TaskAwards {
using List = std::vector<std::shared_ptr<PropData>>;
constexpr int32_t kExperience = 80000005, kCoins = 80000001;
List Of(const TaskDef& def);
// For all, then for the player's class: "item,count,bound,sex;…". Those for the other sex are left out.
List Of(std::string_view common, std::string_view warrior, std::string_view mage, std::string_view taoist);
// Of the daily task, whose experience depends on its stars: "100;200;…".
List OfStar(std::string_view experience, int32_t star);
}  // namespace TaskAwards

/*
 * Turns the award texts of the task tables into the list of things that panels show. Entries are
 * split, filtered by the player's sex and, through the choice of column, by his class; experience
 * and coins are added as items with ids of their own.
 */
#include "features/tasks/task_award.h"

#include "config/codes.h"
#include "config/task_tables.h"
#include "framework/helpers/helpers.h"
#include "ui/prop_data.h"
#include "units/unit_records.h"

namespace {
// "item,count,bound,sex;…", complete entries only.
void Read(std::string_view cell, TaskAwards::List& list) {
    // "1001,5,0,2" gives five of item 1001 if the 2 suits the player's sex. The third field must
    // be present but isn't passed on.
    for (const std::string& entry : Split(cell, ';')) {
        const std::vector<std::string> fields = Split(entry, ',');
        if (fields.size() != 4) continue;
        const auto sex = static_cast<Sex_Type>(ReadInt(fields[3]).value_or(-1));
        if (sex != Sex_Type::NoneSex && static_cast<int32_t>(sex) != Helpers::playerInfo().m_sex) continue;
        list.push_back(std::make_shared<PropData>(ReadInt(fields[0]).value_or(0), ReadInt(fields[1]).value_or(0)));
    }
}
std::string_view OfCareer(std::string_view warrior, std::string_view mage, std::string_view taoist) {
    switch (static_cast<Career_Type>(Helpers::playerInfo().m_career)) {
        case Career_Type::Warrior: return warrior;
        case Career_Type::Master: return mage;
        case Career_Type::Taoist: return taoist;
        // An unknown class gets no things of its own, but still those for all.
        default: return {};
    }
}
}  // namespace

TaskAwards::List TaskAwards::Of(std::string_view common, std::string_view warrior, std::string_view mage,
                                std::string_view taoist) {
    List list;
    Read(common, list);
    Read(OfCareer(warrior, mage, taoist), list);
    return list;
}
// Here the things for the player's class come first, unlike in the overload for plain texts.
TaskAwards::List TaskAwards::Of(const TaskDef& def) {
    List list;
    Read(OfCareer(def.m_zhanShiAwardItems, def.m_faShiAwardItems, def.m_daoShiAwardItems), list);
    Read(def.m_awardItems, list);
    if (def.m_awardExp > 0) list.push_back(std::make_shared<PropData>(kExperience, def.m_awardExp));
    if (def.m_awardCoin > 0) list.push_back(std::make_shared<PropData>(kCoins, def.m_awardCoin));
    return list;
}

TaskAwards::List TaskAwards::OfStar(std::string_view experience, int32_t star) {
    const std::vector<std::string> stars = Split(experience, ';');
    // Stars count from 1: for "100;200" two stars read index 1 and give 200, while 0 or 3 stars
    // give an empty list.
    const int32_t amount =
        star >= 1 && star <= std::ssize(stars) ? ReadInt(stars[static_cast<std::size_t>(star - 1)]).value_or(0) : 0;
    List list;
    if (amount > 0) list.push_back(std::make_shared<PropData>(kExperience, amount));
    return list;
}

/*
 * Turns reward cells of config tables into PropData lists for the current player. Pair cells go
 * through Cells::Items, while BuildPropData runs ReadRewards over the cell of the player's career
 * and then over the common one, appending to one list. Sex and career come from playerInfo at the
 * time of the call.
 */
#include "framework/helpers/reward_texts.h"

#include "config/cells.h"
#include "config/codes.h"
#include "framework/helpers/helpers.h"
#include "ui/prop_data.h"
#include "units/unit_records.h"

namespace {
void ReadRewards(std::string_view text, PropList& rewards) {
    constexpr int32_t kForAll = -1, kEitherSex = 2;  // as different tables say it
    for (const std::string& entry : Split(text, ';')) {
        const std::vector<std::string> fields = Split(entry, ',');
        // An entry needs id, amount and flag; shorter ones, such as the empty piece after a last
        // semicolon, are dropped.
        if (fields.size() < 3) continue;
        // A missing or unreadable fourth field means everyone. "5,10,1,0" is kept only for a
        // player whose m_sex is 0.
        const int32_t sex = fields.size() > 3 ? ReadInt(fields[3]).value_or(kForAll) : kForAll;
        if (sex != kForAll && sex != kEitherSex && sex != Helpers::playerInfo().m_sex) continue;
        rewards.push_back(std::make_shared<PropData>(ReadInt(fields[0]).value_or(0), ReadInt(fields[1]).value_or(0),
                                                     fields[2] == "1"));
    }
}
}  // namespace

PropList Rewards::OfPairs(std::string_view cell) {
    PropList rewards;
    for (const ItemStack& each : Cells::Items(cell, Helpers::playerInfo().m_sex, 2))
        rewards.push_back(std::make_shared<PropData>(each));
    return rewards;
}

PropList Helpers::BuildPropData(std::string_view value, std::string_view warrior, std::string_view master,
                                std::string_view taoist) {
    PropList rewards;
    switch (static_cast<Career_Type>(playerInfo().m_career)) {
        case Career_Type::Warrior: ReadRewards(warrior, rewards); break;
        case Career_Type::Master: ReadRewards(master, rewards); break;
        case Career_Type::Taoist: ReadRewards(taoist, rewards); break;
        // An unknown career still receives the common rewards below.
        default: break;
    }
    ReadRewards(value, rewards);
    return rewards;
}

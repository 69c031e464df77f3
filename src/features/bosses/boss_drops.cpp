/*
 * Turns a table cell of item and count pairs into props to show, leaving out gear that doesn't fit
 * the player's career.
 */
#include "features/bosses/boss_drops.h"

#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item.h"
#include "units/unit_records.h"

PropList BossDrops(const std::string& cell) {
    PropList drops;
    for (const auto& drop : TableHelper::GetListIntArray(cell)) {
        // An entry with an item but no count is logged together with its whole cell; the entries
        // after it are still read.
        if (drop.size() < 2) {
            DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("奖励配置出错:{0}", cell));
            continue;
        }
        const Item item(drop[0]);
        const bool isGear = item.GetItemType() == ITEM_TYPE::EQUIP_ITEM;
        if (isGear && !item.FitsCareer(Helpers::playerInfo().m_career)) continue;
        drops.push_back(std::make_shared<PropData>(drop[0], drop[1]));
    }
    return drops;
}

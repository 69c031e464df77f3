/*
 * Lets the player pick one thing out of a box. The window's command names the box by its id; its
 * offers are read from the table, filtered by class and sex, and put into rows with the first one
 * already chosen. Confirming sends the choice and closes the window at once, so a refusal from the
 * server arrives as a message after it has gone.
 */
#include "features/bag/optional_box.h"

#include "config/item_tables.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item_manager.h"
#include "net/processers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "proto/bag.pb.h"
#include "units/unit_records.h"

SCRIPT(OptionalBoxItem, (m_prop, m_name, m_toggle), ())
SCRIPT(OptionalBox, (m_boxItem, m_none), (Chose))
SCRIPT(UIOptionalBox, (), ())

namespace {
// What the box offers to the player's class and sex.
ItemList Offers(const Item& box) {
    const Optional_boxDef* def = Optional_boxDefManager::instance().GetDataByID(box.ItemID());
    if (!def) return {};
    const GamePlayerInfo& player = Helpers::playerInfo();
    // Indexed by career from 1 to 3; place 0 is empty and must not be read.
    const std::string* own[] = {nullptr, &def->m_zhanShiAwardItems, &def->m_faShiAwardItems, &def->m_daoShiAwardItems};
    ItemList items;
    const auto add = [&](const std::string& cell) {
        for (const std::vector<int32_t>& entry : TableHelper::GetListIntArray(cell)) {
            // An entry is kind, amount, a number not used here, and sex, where 2 fits both. For
            // sex 1, "2,5,0,2" gives five of kind 2, while "1,1,0,0" and the short "3,1,0" are
            // skipped.
            if (entry.size() < 4 || (entry[3] != 2 && entry[3] != player.m_sex)) continue;
            items.push_back(std::make_shared<Item>(entry[0], entry[1]));
        }
    };
    add(def->m_awardItems);
    // The class's own offers come after the common ones; a career outside the table gets the
    // common ones alone.
    if (player.m_career >= 1 && player.m_career < std::ssize(own)) add(*own[player.m_career]);
    return items;
}

const Processers kBoxes{
    {GameCode::cmd_gs2c_use_optional_box, [](const ProtoNetWorkMessage::gs2c_use_optional_box& reply) {
         // Only the codes 1 to 3 are answered; others pass in silence.
         if (reply.ret_code() == 1) Helpers::openEquipResloveHint();
         if (reply.ret_code() == 2) Helpers::Say("不存在该宝箱");
         if (reply.ret_code() == 3) Helpers::Say("宝箱没有此件物品");
     }}};
}  // namespace

void OptionalBoxItem::SetData(const std::shared_ptr<Item>& item) {
    m_Item = item;
    m_prop->Set(std::make_shared<PropData>(item));
    m_prop->SetNumber(item->number() > 1 ? ToText(item->number()) : "");
    const std::string level = item->GetItemType() == ITEM_TYPE::EQUIP_ITEM
                                  ? Helpers::GetTransmigrationEquipLevel(item->UseLevel(), item->ZsLevel())
                                  : "";
    m_name->SetText(item->ColoredName() + (level.empty() ? "" : "\n" + level));
}

void OptionalBox::SetCommand(const std::string& boxId) {
    // The id is kept rather than the thing, and text that is not a number counts as 0.
    m_box = ReadLong(boxId).value_or(0);
    const std::shared_ptr<Item> box = Helpers::playerData().m_items->GetPackageItemByID(m_box);
    const ItemList offers = box ? Offers(*box) : ItemList();
    Helpers::ShowRows(m_boxItem, offers,
                      [](OptionalBoxItem& row, const std::shared_ptr<Item>& item) { row.SetData(item); });
    // Rows are used again for the next box, so every toggle is set and not just the first;
    // otherwise an old choice could remain.
    for (const Ref<OptionalBoxItem>& each : m_boxItem)
        each->m_toggle->SetQuietly(each == m_boxItem.front() && !offers.empty());
    // Needs at least one row in m_boxItem, even for a box that offers nothing.
    Helpers::ShowFromStart(m_boxItem.front()->Object());
    m_none->SetActive(offers.empty());
}

void OptionalBox::Chose() {
    const auto chosen = std::find_if(m_boxItem.begin(), m_boxItem.end(), [](const auto& each) {
        // Hidden rows do not count, whatever their toggle says. With no offers none is found and
        // the window stays open.
        return each->Object().IsActiveSelf() && each->m_toggle->Value();
    });
    if (chosen == m_boxItem.end()) return;
    GoodsTipsManager::OptionalBoxChoseItem(Helpers::playerData().m_items->GetPackageItemByID(m_box),
                                           (*chosen)->m_Item->ItemID());
    Close();
}

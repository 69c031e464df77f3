/*
 * Spreads the news of a changed or newly arrived item to red dots, panels and the registered
 * watchers. Item::ItemChangeValue does it for an item that is already held,
 * Item::CheckItemCanInBag for one that comes in, and both use TellMaterial for expendable items.
 * Watchers register by constructing an ItemCountWatch and then hear the item id and a signed
 * change through Tell, which other code calls as well, for example when a stack is deleted.
 */
#include "combat/main_character_skills.h"
#include "features/item_card/equipment_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "items/item.h"
#include "items/item_count_watch.h"
#include "player/player_changes.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

// Whom a change in the bag concerns.

namespace {
// Created at first use, so static ItemCountWatch objects of other files can register whatever the
// order of initialization. Entries are not removed, so whatever a call refers to must live as long
// as it can be told.
std::vector<std::pair<ItemCountWatch::Place, ItemCountWatch::Call>>& Watches() {
    static std::vector<std::pair<ItemCountWatch::Place, ItemCountWatch::Call>> watches;
    return watches;
}

void UpdateRedDots(std::initializer_list<XRedDotEnum> edots) { XRedDotMgr::instance().UpdateRedDot(edots); }

// Materials, by what they raise.
void TellMaterial(const Item& item) {
    // Serves new items and changed counts alike, so it must hold nothing that suits only an
    // arrival. Kinds without a case are passed over.
    switch (static_cast<ITEM_DETAIL_TYPE>(item.detailtype())) {
        case ITEM_DETAIL_TYPE::FaBaoComposeItem: UpdateRedDots({XRedDotEnum::FaBaoCompose}); break;
        case ITEM_DETAIL_TYPE::FaBaoUpgradeItem: UpdateRedDots({XRedDotEnum::FaBaoUpgrade}); break;
        case ITEM_DETAIL_TYPE::FaBaoAdvancedItem: UpdateRedDots({XRedDotEnum::FaBaoAdvanced}); break;
        case ITEM_DETAIL_TYPE::QuenchingBoneItem: UpdateRedDots({XRedDotEnum::QuenchingBone}); break;
        case ITEM_DETAIL_TYPE::Consolidate: UpdateRedDots({XRedDotEnum::EquipConsolidate}); break;
        case ITEM_DETAIL_TYPE::WingFeather:
            Raise(UIEventEnum::WingReminder);
            Raise(UIEventEnum::Refresh_Wing);
            break;
        default: break;
    }
}

void TellNewExpendItem(const std::shared_ptr<Item>& item) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    switch (static_cast<ITEM_DETAIL_TYPE>(item->detailtype())) {
        case ITEM_DETAIL_TYPE::SKILL_BOOK:
            // The tip needs both the right career and the level: a book for level 30 stays silent
            // at level 29.
            if (item->UseCareer() == player.m_career && player.m_level >= item->UseLevel()) {
                UIManager::instance().OpenUI<UIEquipmentTips>()->SetSkillLearn(item);
            }
            break;
        case ITEM_DETAIL_TYPE::AnyDoubleReel: Raise(UIEventEnum::ItemGuildHorn); break;
        case ITEM_DETAIL_TYPE::Buff:
            if (item->UseType() == ITEM_USE_TYPE::Buff) Raise(UIEventEnum::OnhookExpBookItemListRef);
            break;
        default: TellMaterial(*item); break;
    }
    // The use type is independent of the detail type, so these checks run after whichever case was
    // taken.
    if (item->UseType() == ITEM_USE_TYPE::CimeliaPure) Raise(UIEventEnum::CimeliaChangeNum);
    if (item->UseType() == ITEM_USE_TYPE::LotterKey) Raise(UIEventEnum::QuickBuyLottery);
    if (!item->IsForSkills()) return;
    Raise(UIEventEnum::Refresh_Skill, MainCharacterSkills::instance().m_currentSelect);
    UpdateRedDots({XRedDotEnum::Skill});
}
}  // namespace

ItemCountWatch::ItemCountWatch(Place place, Call call) { Watches().emplace_back(place, call); }
void ItemCountWatch::Tell(Place place, int32_t itemId, int32_t change) {
    // Calls run in the order of registration. None may construct an ItemCountWatch, since growing
    // the vector would invalidate this loop.
    for (const auto& [each, call] : Watches()) {
        if (each == place) call(itemId, change);
    }
}

// The gain is the new number less the old: from 10 to 7 it is -3, from 7 to 12 it is 5. Other
// kinds of change leave it at 0.
void Item::ItemChangeValue(const ItemChange& change) {
    PlayerChanges::Note();
    int32_t gain = 0;
    if (change.type == ItemChange::kCount) {
        const auto number = static_cast<int32_t>(change.value);
        gain = number - m_count;
        // Set before anyone is told, so that listeners who read the item find the new number.
        m_count = number;
        ItemCountWatch::Tell(ItemCountWatch::Activities, m_ItemID, gain);
        Raise(UIEventEnum::BLL_UI_UpdateQuickItemNumber, m_ItemID);
        if (m_ItemType == ITEM_TYPE::EXPEND_ITEM) {
            TellMaterial(*this);
        } else if (m_ItemType == ITEM_TYPE::NORMAL_ITEM && UseType() == ITEM_USE_TYPE::TurnIntoGold) {
            UpdateRedDots({XRedDotEnum::TurnIntoGold});
        }
        ItemCountWatch::Tell(ItemCountWatch::SpecialRings, m_ItemID, gain);
    }
    // Outside the condition: the tasks hear of every change, with 0 when the number wasn't
    // concerned.
    ItemCountWatch::Tell(ItemCountWatch::Tasks, m_ItemID, gain);
}

// Returns no verdict but announces the item. Its whole count is told as the gain, so a stack of 20
// counts as 20.
void Item::CheckItemCanInBag() {
    ItemCountWatch::Tell(ItemCountWatch::Tasks, m_ItemID, m_count);
    Raise(UIEventEnum::NewMessageWithType,
          Helpers::Language(302102024, ColoredName(), TableHelper::GetNumberString(m_count)), mMessageType::Left);
    const bool isOwnCareer = UseCareer() == Helpers::playerInfo().m_career;
    switch (m_ItemType) {
        case ITEM_TYPE::NORMAL_ITEM:
            if (UseType() != ITEM_USE_TYPE::TurnIntoGold) break;
            Raise(UIEventEnum::TurnIntoGoldUpdataItem);
            UpdateRedDots({XRedDotEnum::TurnIntoGold});
            break;
        case ITEM_TYPE::EQUIP_ITEM:
            if (isOwnCareer) UpdateRedDots({XRedDotEnum::EquipSmrit});
            break;
        // The tip for a skill book takes a shared pointer, so the item must already be owned by
        // one here.
        case ITEM_TYPE::EXPEND_ITEM: TellNewExpendItem(shared_from_this()); break;
        case ITEM_TYPE::GEMSTONE_ITEM: UpdateRedDots({XRedDotEnum::GemStoneCompose, XRedDotEnum::XianQiao}); break;
        case ITEM_TYPE::FASHION_ITEM:
            UpdateRedDots({XRedDotEnum::ShiZhuangEquip, XRedDotEnum::ShiZhuangWeapon, XRedDotEnum::ShiZhuangRing,
                           XRedDotEnum::ShiZhuangReslove});
            break;
        case ITEM_TYPE::FABAO_ITEM: UpdateRedDots({XRedDotEnum::FaBao}); break;
        // For types without a case, the skill panel depends on IsForSkills, but the red dot on the
        // career alone.
        default:
            if (IsForSkills()) {
                Raise(UIEventEnum::Refresh_Skill, MainCharacterSkills::instance().m_currentSelect);
            }
            if (isOwnCareer) UpdateRedDots({XRedDotEnum::Skill});
            break;
    }
    ItemCountWatch::Tell(ItemCountWatch::SpecialRings, m_ItemID, m_count);
    Raise(UIEventEnum::BLL_UI_UpdateQuickItemNumber, m_ItemID);
    ItemCountWatch::Tell(ItemCountWatch::Activities, m_ItemID, m_count);
}

/*
 * Draws the cells of the bag and other stores, and decides what a touch on them does. A plain cell
 * shows the thing's arrow, veil, level and upgrade, and opens its card; the bag's cell first looks
 * at the shared mode in Helpers and may instead insert into chat, offer for auction or send to the
 * warehouse. A touch on a locked bag cell leads to the offer to open more. A singleton remembers
 * the one marked cell, and the sort button runs its own countdown frame by frame.
 */
#include "features/bag/item_cell.h"

#include "features/item_card/goods_tips.h"
#include "features/magic_treasures/fabao_tips.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "game/game_global_data.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(characterWHouseItem, (m_lock, m_mark, m_mask, m_Lv, mConsolidateLevel), ())
SCRIPT(characterEquipItem, (), ())
SCRIPT(SortButton, (m_container, m_button, m_text), (SortBtnCallBack))

namespace {
constexpr int32_t kIsBound = 70113, kAllOpen = 800017, kOpenQuestion = 902301;

bool CanUse(const Item& item) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    // These two uses also need the player to have a guild name; other things skip that test.
    const bool needsGuild =
        item.UseType() == ITEM_USE_TYPE::AcrossCloudArrow || item.UseType() == ITEM_USE_TYPE::GuildExchange;
    return Helpers::level() >= item.UseLevel() && item.FitsCareer(player.m_career) && item.FitsSex(player.m_sex) &&
           Helpers::playerData().m_zsLevel >= item.ZsLevel() && !(needsGuild && player.m_leagueName.empty());
}

// The worn pieces that it competes with; none where a place is free.
std::vector<int32_t> WornPowers(const Item& item) {
    // Rings and bracelets have two places each, so both worn pieces are compared; other equipment
    // has one.
    const EquipMents& worn = *Helpers::playerData().m_equips;
    ItemList pieces;
    if (item.Equipment() == EquipSlot::Ring)
        pieces = {worn.GetEquipMentItem(EquipPart::LeftRing), worn.GetEquipMentItem(EquipPart::RightRing)};
    else if (item.Equipment() == EquipSlot::Bracelet)
        pieces = {worn.GetEquipMentItem(EquipPart::LeftBracelet), worn.GetEquipMentItem(EquipPart::RightBracelet)};
    else
        pieces = {worn.GetEquipMentItem(item.Equipment())};
    std::vector<int32_t> powers;
    for (const auto& piece : pieces) {
        // One free place is enough to return an empty list, which ArrowOf takes as better than
        // nothing worn.
        if (!piece) return {};
        powers.push_back(piece->Fighting());
    }
    return powers;
}

std::string ArrowOf(const Item& item) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    if (item.GetItemType() != ITEM_TYPE::EQUIP_ITEM || !item.FitsCareer(player.m_career) || !item.FitsSex(player.m_sex))
        return "";
    const std::vector<int32_t> worn = WornPowers(item);
    if (worn.empty()) return "Common_Up";
    // A new piece would replace the weaker of a pair. With rings of 120 and 90 worn, one of 100
    // points up, one of 90 shows no arrow and one of 80 points down.
    const int32_t weakest = *std::min_element(worn.begin(), worn.end());
    if (item.Fighting() == weakest) return "";
    return item.Fighting() > weakest ? "Common_Up" : "Common_Down";
}
}  // namespace

// ---- A store's cell

void characterWHouseItem::SetData(const std::shared_ptr<Item>& item, ShowGoodTipsType type) {
    if (!item) return RemoveData();
    m_showType = type;
    m_CurrentItem = item;
    m_isLocked = false;
    // Ties the cell to the thing's own id, so a touch can be told apart from one on whatever the
    // cell held before; Lock sets it to 0.
    Meaning::Set(Object(), item->ID());
    const bool isEquipment = item->GetItemType() == ITEM_TYPE::EQUIP_ITEM;
    Prop::Set(std::make_shared<PropData>(item));
    SetNumber(item->number() > 1 ? ToText(item->number()) : "");
    m_lock->Object().SetActive(false);
    m_mark->SetSprite(ArrowOf(*item));
    m_mask->Object().SetActive(!CanUse(*item));
    m_Lv->SetText(isEquipment ? Helpers::GetTransmigrationEquipLevel(item->UseLevel(), item->ZsLevel()) : "");
    mConsolidateLevel->SetText(item->Consolidate() < 1 ? "" : "+" + ToText(item->Consolidate()));
}

void characterWHouseItem::RemoveData() { Lock(false); }

// Clears everything that SetData draws, as cells are reused and would otherwise keep parts of the
// former thing. RemoveData is the same with an open cell.
void characterWHouseItem::Lock(bool isLocked) {
    m_CurrentItem = nullptr;
    m_isLocked = isLocked;
    Meaning::Set(Object(), 0);
    Prop::Set(nullptr);
    SetPicked(false);
    SetNumber("");
    m_lock->Object().SetActive(isLocked);
    m_mark->SetSprite("");
    m_mask->Object().SetActive(false);
    m_Lv->SetText("");
    mConsolidateLevel->SetText("");
}

void characterWHouseItem::ButtonOnClick() {
    // Comes first because a locked cell holds no thing; an open empty one does nothing.
    if (m_isLocked) return OnLockedTouch();
    if (m_CurrentItem) UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(m_showType, m_CurrentItem, false);
}

// ---- The bag's

void characterEquipItem::SetData(const std::shared_ptr<Item>& item) {
    characterWHouseItem::SetData(item, ShowGoodTipsType::SHOW_PACKAGE);
}

void characterEquipItem::ButtonOnClick() {
    // A copy of the pointer, since CurrentItem returns a reference to the member and the events
    // raised below may refill this cell.
    const std::shared_ptr<Item> item = CurrentItem();
    // Leaves empty and locked cells to the base class, which turns a touch on a locked one into
    // UnLock.
    if (!item) return characterWHouseItem::ButtonOnClick();
    ItemSelectedEffectManager::instance().ShowItemEffect(*this);
    switch (Helpers::instance().CURRENT_PACKAGELEFT) {
        case PackageLeftMenu::Menu_Character:
            // With the warehouse open even these go on to the ordinary card, which then gets the
            // type for putting things in.
            if (item->GetItemType() == ITEM_TYPE::FABAO_ITEM && !GameGlobalData::instance().IsOpenWareHouse) {
                return UIFaBaoTips::Open(std::make_shared<FaBaoItem>(item));
            }
            m_showType = GameGlobalData::instance().IsOpenWareHouse ? ShowGoodTipsType::SHOW_WHPUT
                                                                    : ShowGoodTipsType::SHOW_PACKAGE;
            return characterWHouseItem::ButtonOnClick();
        case PackageLeftMenu::Menu_Chat:
            Raise(ChatBroadcast::Chat_InsertItem, item);
            Raise(ChatBroadcast::Chat_LeaveItem);
            // The grid may be borrowed by another window, so the bag's own need not exist.
            if (const Ref<IUIPanel> bag = UIManager::instance().GetUI("UIPackage")) UIManager::instance().CloseUI(*bag);
            return;
        case PackageLeftMenu::Menu_Auction:
            if (item->Bind() == 1) return Helpers::Say(kIsBound);
            // Without the auction window the card opens for comparison; the event below is raised
            // in either case.
            if (!UIManager::instance().GetUI("UIActionHouse")) {
                m_showType = ShowGoodTipsType::SHOW_COMPER;
                characterWHouseItem::ButtonOnClick();
            }
            return Raise(UIEventEnum::Auction_ConsignmentItemChange, item);
        case PackageLeftMenu::Menu_WHouse: return ItemRequests::ToWarehouse(item->PackagePos());
        case PackageLeftMenu::Menu_Recost: return;
        case PackageLeftMenu::Menu_GuildWhouse:
            m_showType = ShowGoodTipsType::SHOW_GUILDWHPUT;
            return characterWHouseItem::ButtonOnClick();
    }
}

// Cells open in blocks of five beyond the first fifty, each with its price and the level from which it is free.
void characterEquipItem::UnLock() {
    constexpr int32_t kFirst = 50, kBlock = 5;
    const int32_t open = Helpers::playerData().m_items->CurGridNum;
    if (open >= Helpers::MAX_PACKAGE) return Helpers::Say(kAllOpen);
    const Helpers& helpers = Helpers::instance();
    // With 60 cells open this is (60 - 50) / 5 = 2, the third entry of both lists.
    const auto block = static_cast<std::size_t>((open - kFirst) / kBlock);
    // The division rounds toward zero, so 48 would also give block 0; the test on open itself
    // keeps such counts out. A block beyond either list ends without a question.
    if (open < kFirst || block >= helpers.openBagGold().size() || block >= helpers.openBagLv().size()) return;
    const int32_t cost = helpers.openBagGold()[block], level = helpers.openBagLv()[block];
    // The answer comes later, so the count, price and level that the player was shown travel with
    // it.
    UIHelper::ShowHintOkCancal(Replace(Helpers::Language(kOpenQuestion, cost, level), "/n", "\n"), &UICommonHint::Close,
                               [open, cost, level] {
                                   // Closed before anything else, or a new question from UnLock or
                                   // the notice about gold would be closed in its place.
                                   UICommonHint::Close();
                                   if (Helpers::playerData().m_items->CurGridNum != open) return UnLock();
                                   // Level or gold is enough. At a price of 100 and level 50, a
                                   // player of level 50 passes with no gold, one of level 40 needs
                                   // the 100.
                                   if (Helpers::level() < level && Helpers::playerData().m_gold < cost)
                                       return UIHelper::ShowNoGold();
                                   ItemRequests::OpenCells();
                               });
}

void ItemSelectedEffectManager::ShowItemEffect(characterEquipItem& cell) {
    // Unmarks the former cell first, so that at most one is marked.
    HideUI();
    m_cell = &cell;
    cell.SetPicked(true);
}
void ItemSelectedEffectManager::HideUI() {
    if (m_cell) m_cell->SetPicked(false);
    m_cell = nullptr;
}

// ---- Sorting

void SortButton::SortBtnCallBack() {
    constexpr double kPause = 10;
    // The time is kept in each button, so sorting one container does not hold up the other.
    if (Clock::Time() < m_readyAt) return;
    m_readyAt = Clock::Time() + kPause;
    ItemRequests::Sort(m_container);
    // Shows the countdown and disables the button at once instead of on the next frame.
    Frame();
}

void SortButton::Frame() {
    // Rounded up, so 0.4 seconds left still shows 1 and the button comes back only when the pause
    // is truly over.
    const auto left = static_cast<int32_t>(std::ceil(std::max(m_readyAt - Clock::Time(), 0.0)));
    // Touches the widgets only when the full second changes. As m_shown begins at 0, the caption
    // from the layout stays until the first sort.
    if (left == m_shown) return;
    m_shown = left;
    m_button->SetEnabled(left == 0);
    m_button->m_label->SetText(left ? "[#worse]" + ToText(left) + "[-]" : m_text);
}

/*
 * Carries out the verbs of an item's card: wearing, selling, decomposing, showing in the chat,
 * binding to a quick slot and leading to other windows. Where a condition fails, the card stays
 * open; otherwise a request goes out or a window opens, and the card closes. Selling and
 * decomposing go through a question, after which the item is looked up anew. Wearing leans on
 * m_CurrentStyle and m_compared, which must belong to the card that is open.
 */
#include "combat/setting_data.h"
#include "config/forging_tables.h"
#include "features/compose/equip_compose_manager.h"
#include "features/item_card/goods_tips.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "items/bag_lot.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kOtherCareer = 70080, kOtherSex = 100101001, kGone = 303701003, kSellQuestion = 40022,
                  kDecomposeQuestion = 901055, kOnOtherSlot = 902401;
constexpr int32_t kWarnings[] = {750001, 750002, 750003, 750004, 750005};  // by quality; the last for all above

void CloseCard() { UIManager::instance().CloseUI<UIGoodsTips>(); }

std::string NameAndCount(const Item& item) {
    return item.ColoredName() + "*" + TableHelper::GetNumberString(item.number());
}

// Asks before the item is lost.
void AskToLose(const Item& item, const std::string& question, void (*lose)(const Item&, int32_t)) {
    // Quality 3 picks the third warning, 0 is raised to 1, and 7 is held to the fifth, so no
    // quality can index outside the table.
    const std::size_t quality = static_cast<std::size_t>(std::max(item.Quality(), 1)) - 1;
    const std::string warning = Helpers::Language(kWarnings[std::min(quality, std::size(kWarnings) - 1)]);
    // The lot is built now but asked only when the player agrees, since the bag may be sorted or
    // used from meanwhile. The slot and count come from that answer; lose is a plain function
    // pointer that cannot capture, so both are handed to it.
    UIHelper::Ask(question + "\n" + warning, [lot = BagLot(item, item.number()), lose] {
        const auto left = lot.Left();
        if (left.empty()) return Helpers::Say(kGone);
        lose(*left.front().item, left.front().number);
    });
}
}  // namespace

bool GoodsTipsManager::FitsPlayer(const Item& item) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    if (item.FitsCareer(player.m_career) && item.FitsSex(player.m_sex)) return true;
    // If class and sex are both wrong, he hears of the class only.
    Helpers::Say(item.FitsCareer(player.m_career) ? kOtherSex : kOtherCareer);
    return false;
}

bool GoodsTipsManager::CanWear(const Item& item) {
    if (!FitsPlayer(item)) return false;
    // Rebirth goes before level: a player who lacks both gets the rebirth text alone. Equal values
    // are enough, so a piece for level 50 can be worn at 50.
    const bool needsRebirth = item.ZsLevel() > Helpers::playerData().m_zsLevel;
    if (!needsRebirth && item.UseLevel() <= Helpers::level()) return true;
    Helpers::Say(needsRebirth ? Format("转生等级达到{0}转时可以使用", item.ZsLevel())
                              : Format("等级达到{0}级时可以使用", item.UseLevel()));
    return false;
}

void GoodsTipsManager::EquipBtnCallBack(const std::shared_ptr<Item>& item) {
    if (m_CurrentStyle == ShowGoodTipsType::SHOW_EQUIP) {
        // For a worn piece the position is its EquipPart, hence the cast.
        ItemRequests::Unequip(static_cast<EquipPart>(item->PackagePos()));
        return CloseCard();
    }
    if (m_CurrentStyle != ShowGoodTipsType::SHOW_PACKAGE || !CanWear(*item)) return;
    const EquipMents& worn = *Helpers::playerData().m_equips;
    // Where two pieces of a kind are worn, such as rings, the id of the one shown beside it
    // settles the place, so the player chooses by switching the card. 0 stands for no compared
    // piece.
    const int64_t replaced = m_compared ? m_compared->ID() : 0;
    ItemRequests::Equip(item->PackagePos(), worn.GetEquipMent(item->Equipment(), replaced));
    CloseCard();
}

void GoodsTipsManager::ShowBtnCallBack(const std::shared_ptr<Item>& item) {
    CloseCard();
    if (UIManager::instance().OpenInstead("UIChat")) Raise(ChatBroadcast::Chat_InsertItem, item);
}

void GoodsTipsManager::SellBtnCallBack(const std::shared_ptr<Item>& item) {
    AskToLose(*item, Helpers::Language(kSellQuestion) + NameAndCount(*item) + "？",
              [](const Item& sold, int32_t number) {
                  // Checked against the count that is left at this moment; if it fails, nothing is
                  // sent and the card stays.
                  if (Helpers::BindCoinOverflowCheck(sold.SellValue(), number)) return;
                  ItemRequests::Sell(sold.PackagePos(), number);
                  CloseCard();
              });
}

void GoodsTipsManager::RecaverBtnCallBack(const std::shared_ptr<Item>& item) {
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::EquipResolvee_Fun, true)) return;
    // The count appears in the question only; the request names just the slot.
    AskToLose(*item, Helpers::Language(kDecomposeQuestion, NameAndCount(*item)), [](const Item& lost, int32_t) {
        ItemRequests::Decompose({lost.PackagePos()});
        CloseCard();
    });
}

void GoodsTipsManager::JoinOneCallBack(const std::shared_ptr<Item>& item) {
    // One item cannot sit on both quick slots: if the second has it, the first is left as it was.
    if (item->ItemID() == GameGlobalData::instance().settingData().QuickKeyTwo) return Helpers::Say(kOnOtherSlot, 2);
    // The setting is written before the event goes out, so a listener that reads it finds the new
    // item.
    GameGlobalData::instance().settingData().QuickKeyOne = item->ItemID();
    Raise(UIEventEnum::BLL_UI_SetQuickItem, QuickIndex_Type::QuickIndex1, item);
    ItemRequests::SetQuickItem(QuickIndex_Type::QuickIndex1, item->ItemID());
    CloseCard();
}

void GoodsTipsManager::OnClickGoToForge(const std::shared_ptr<Item>& item) {
    constexpr int32_t kTooLow = 70042;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Strong_Fun, true)) return;
    const bool isMedal = item->Equipment() == EquipSlot::Medal;
    if (!isMedal && !item->CanBeForged()) return Helpers::Say(kTooLow);  // another piece would stand there
    CloseCard();
    // From there he returns to his values.
    if (const Ref<IUIPanel> character = UIManager::instance().GetUI("UIMainCharacter")) character->SetCommand("1");
    // Set before the forge opens, as that is where it finds the piece to begin with. The event at
    // the end is raised even if the forge did not open.
    m_selectedItem = item;
    if (const Ref<IUIPanel> forge = UIManager::instance().OpenInstead("UIForge")) {
        forge->SetCommand(isMedal ? "5" : "1");
    }
    Raise(UIEventEnum::EquipIntensifyItemChange, item);
}

// The window looks the ball up by its id.
void GoodsTipsManager::GoToExpBall(const std::shared_ptr<Item>& item) {
    // This takes the card along, and must come before the opening, or the new window would go too.
    UIManager::instance().CloseAllUI();
    if (const Ref<IUIPanel> window = UIManager::instance().OpenUI("UIExpBallPanel")) {
        window->SetCommand(ToText(item->ID()));
    }
}

void GoodsTipsManager::GoToOpen(const std::shared_ptr<Item>& item) {
    // The row is keyed by the item's table id; without one nothing is sent and the card stays.
    const Equip_composeDef* def = Equip_composeDefManager::instance().GetDataByID(item->ItemID());
    if (!def) return DebugHelper::LogError(DebugTypeEnum::OtherLog, "请去Equip_composeDef配置数据");
    EquipComposeManager::SendGetComposeItem(*def, {}, 0, {}, 0);
    CloseCard();
}

void GoodsTipsManager::OptionalBoxChoseItem(const std::shared_ptr<Item>& box, int32_t itemID) {
    // The box may have moved or been used up while he chose, so its slot is read from the bag at
    // this moment. A null box is treated like one that is gone.
    const std::shared_ptr<Item> found = box ? Helpers::playerData().m_items->GetPackageItemByID(box->ID()) : nullptr;
    if (!found) return Helpers::Say(kGone);
    if (FitsPlayer(*found)) ItemRequests::ChooseFromBox(found->PackagePos(), itemID);
}

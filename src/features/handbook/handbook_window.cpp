/*
 * Shows the suits as a list beside the details of the chosen one, with a figure wearing its
 * clothes and weapon. Opening the page asks the server for fresh data, and Refresh then draws
 * everything from UIEquipHandbookDataMgr, keeping no copy of its own. Pressing the button only
 * sends the request; what is shown changes with the manager's data. The window itself merely turns
 * a command into a tab.
 */
#include "features/handbook/handbook_window.h"

#include "config/codes.h"
#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "items/stats.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/choice_list.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(EquipSuitItem, (m_cell, m_name, m_note, m_red), ())
SCRIPT(EquipSuitPage,
       (m_suits, m_hero, m_pieces, m_name, m_count, m_bonus, m_sum, m_detail, m_none, m_active, m_activateBtn),
       (Activate))
SCRIPT(UIEquipHandbookWindow, (m_tabs), ())
SCRIPT(UIEquipHandbook, (), ())

namespace {
UIEquipHandbookDataMgr& Suits() { return UIEquipHandbookDataMgr::instance(); }
std::string CountOf(const EquipSuit& suit) {
    constexpr int32_t kCollected = 300003005;
    return Helpers::Language(kCollected, suit.collected, suit.def->m_totalnum);
}
}  // namespace

void EquipSuitItem::InitData(const EquipSuit& suit) {
    using enum EquipSuitState;
    m_cell->m_sprite->SetSprite(suit.def->m_icon);
    m_cell->m_quality->SetSprite(Helpers::GetQualityIconName(suit.def->m_quality));
    m_name->SetText(Helpers::Language(suit.def->m_name));
    m_note->SetText(suit.state == CanActivate    ? "[#jade]可激活[-]"
                    : suit.state == HaveActivate ? "已激活"
                                                 : CountOf(suit));
    // The same condition as in IsRed, so the row that causes the red dot is the one marked.
    m_red->SetActive(suit.state == CanActivate);
}

void EquipSuitPage::Created() { m_suits->onChosen = Callback(this, &EquipSuitPage::Now); }
// Pieces may have come since.
void EquipSuitPage::Enabled() {
    UIEquipHandbookDataMgr::ReqEquipSuitData();
    FreshPage::Enabled();
}

void EquipSuitPage::Refresh() {
    // The list is filled before Chosen is read below. Its rows are keyed by suit id, which is why
    // the chosen key can go straight to Find.
    m_suits->Show<EquipSuitItem>(
        Suits().Shown(), [](const EquipSuit& suit) { return suit.def->m_id; },
        [](EquipSuitItem& row, const EquipSuit* suit) { row.InitData(*suit); });
    m_sum->Show(AttributeLines::Of(Suits().Sum()), "+");
    const EquipSuit* suit = Suits().Find(static_cast<int32_t>(m_suits->Chosen()));
    m_detail->SetActive(suit != nullptr);
    m_none->SetActive(!suit);
    // Without a chosen suit both the button and the active mark are hidden; with one, exactly one
    // of them is visible.
    m_activateBtn->Object().SetActive(suit && suit->state != EquipSuitState::HaveActivate);
    m_active->SetActive(suit && suit->state == EquipSuitState::HaveActivate);
    // The details are hidden by now, so their old contents can stay. Everything below relies on a
    // suit.
    if (!suit) return;
    // Starts from the player's own look and swaps in the suit's clothes and weapon, or 0 where it
    // has no such piece.
    PlayerLook look = PlayerLook::Of(Helpers::playerInfo());
    look.m_clothesId = suit->PieceOn(static_cast<int32_t>(EquipSlot::Clothe));
    look.m_weaponId = suit->PieceOn(static_cast<int32_t>(EquipSlot::Weapon));
    // The player's own wings, fashion and strengthening are removed, since they would otherwise
    // mix with the look of the suit.
    look.m_strongLevel = look.m_weaponStart = look.m_wingId = look.m_FashionEquipId = look.m_FashionWeaponId = 0;
    m_hero->SetEquipment(look);
    Helpers::ShowRows(m_pieces, suit->pieces, [](Prop& cell, const EquipSuit::Piece& piece) {
        // The cell wants an item with a number, so 1 is given and then hidden. Pieces not yet
        // collected are drawn at 0.3 opacity.
        cell.Set(std::make_shared<PropData>(piece.id, 1));
        cell.HideNumber();
        cell.m_sprite->SetAlpha(piece.isCollected ? 1 : 0.3f);
    });
    m_name->SetText(Helpers::Language(suit->def->m_name));
    m_count->SetText(CountOf(*suit));
    m_bonus->Show(AttributeLines::Of(suit->Bonus()), "+");
    // An incomplete suit keeps its button in sight, but it can be pressed only once the suit is
    // ready.
    m_activateBtn->SetEnabled(suit->state == EquipSuitState::CanActivate);
}

void EquipSuitPage::Activate() { UIEquipHandbookDataMgr::Activate(static_cast<int32_t>(m_suits->Chosen())); }

// ---- The window

void UIEquipHandbookWindow::SetCommand(const std::string& command) {
    // Commands count tabs from 1, so "1" selects index 0. Unreadable text and "0" both give -1,
    // which becomes a huge unsigned number and fails the range check, leaving the tabs as they
    // are.
    const auto tab = static_cast<std::size_t>(ReadInt(command).value_or(0) - 1);
    if (tab < m_tabs.size()) m_tabs[tab]->SetValue(true);
}

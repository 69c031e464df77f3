/*
 * Turns a page number into the toggles that show that page, and registers the rules for the red
 * dots of the forge. Show and SetCommand both end in OpenThisPanel, which finds the number in
 * kPages, asks whether the page's feature is unlocked, and sets the tab before the kind. The
 * toggles are reached by position, so the enums below and the order in the layout have to agree.
 */
#include "features/forge/forge_window.h"

#include "features/blessing/bless_page.h"
#include "features/compose/equip_compose_manager.h"
#include "features/forge/forge_data_mgr.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(ForgeCurrent, (m_tabs, m_kinds), (EventCallBack, OnClickOpenEquipCompose))
SCRIPT(UIForge, (), ())

namespace {
// As layouts, tables and cards ask for them: a tab, and the kind of work on it where there are several.
enum Tab : std::size_t { kFirst, kBaptize, kPassOn, kRevert, kGild, kBless, kGems, kConsolidate };
// These are positions in m_kinds, except for kNone, which marks a tab without kinds and must not
// be used as an index.
enum Kind : std::size_t { kIntensify, kStars, kMedal, kInlay, kCompound, kFirm, kFirmBack, kRoll, kNone };
struct Page {
    int32_t index;
    Tab tab;
    Kind kind;
    Function_Type feature;
};
// The numbers come from outside and have gaps: 6 and 7 have no row, so asking for them changes
// nothing. Pages may share a tab and differ only in kind, as 3 and 4 do on kGems.
constexpr Page kPages[] = {{1, kFirst, kIntensify, Function_Type::Strong_Fun},
                           {2, kBaptize, kRoll, Function_Type::Refine_Fun},
                           {3, kGems, kInlay, Function_Type::Gem_Fun},
                           {4, kGems, kCompound, Function_Type::Gem_Fun},
                           {5, kFirst, kMedal, Function_Type::Strong_Fun},
                           {8, kPassOn, kNone, Function_Type::Strong_Fun},
                           {9, kRevert, kNone, Function_Type::Strong_Fun},
                           {10, kGild, kNone, Function_Type::Turnintogold_Fun},
                           {11, kBless, kNone, Function_Type::Blessing_Fun},
                           {12, kConsolidate, kFirm, Function_Type::Equip_Consolidate},
                           {13, kConsolidate, kFirmBack, Function_Type::Equip_Consolidate}};

// The bag holds a strengthened piece whose strength the player could pass on to one that he wears.
bool HasSmritEquip() {
    const GamePlayerInfo& player = Helpers::playerInfo();
    const ItemList givers = Helpers::playerData().m_items->GetPackageTypeEquip(
        ITEM_TYPE::EQUIP_ITEM, static_cast<Career_Type>(player.m_career), static_cast<Sex_Type>(player.m_sex), 0);
    return !givers.empty();
}

// The tests fetch the player's data when they are called, so these objects can be built at program
// start, before there is a player. s_forge has no test, only the list of dots that it depends on.
const RedDotRule s_intensify{XRedDotEnum::EquipIntensify, Function_Type::Strong_Fun,
                             [] { return Helpers::playerData().m_equips->HavCanIncreaseEquip(); }},
    s_passOn{XRedDotEnum::EquipSmrit, Function_Type::Strong_Fun, &HasSmritEquip},
    s_consolidate{XRedDotEnum::EquipConsolidate, Function_Type::Equip_Consolidate,
                  [] { return Helpers::playerData().m_equips->HavCanConsolidate(); }},
    s_forge{XRedDotEnum::EquipForge,
            Function_Type::Strong_Fun,
            {XRedDotEnum::EquipIntensify, XRedDotEnum::EquipSmrit, XRedDotEnum::EquipConsolidate,
             XRedDotEnum::TurnIntoGold}};
}  // namespace

void ForgeCurrent::Show() {
    UIPanelControl::Show();
    At(m_kinds, kStars)->Object().SetActive(ForgeDataMgr::StarUpIsOpen());
    OpenThisPanel(1);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::EquipSmrit);
}

void ForgeCurrent::Hide() {
    UIPanelControl::Hide();
    GoodsTipsManager::instance().m_selectedItem = nullptr;
    Need(Object().GetBelow<UIBlessWnd>()).m_list->Forget();
    Raise(UIEventEnum::RemoveMedalOneKeyLvUpOn);
}

// Text that is no number opens page 1, while a number without a row, such as 6, is passed on and
// leaves the page as it was.
void ForgeCurrent::SetCommand(const std::string& command) { OpenThisPanel(ReadInt(command).value_or(1)); }

void ForgeCurrent::OpenThisPanel(int32_t index) {
    const auto page = std::ranges::find(kPages, index, &Page::index);
    // The end has to be ruled out first, because page->feature is read right after it. On a locked
    // feature the toggles keep their state.
    if (page == std::end(kPages) || !UnlockFunctionManager::IsUnlockByFunctionType(page->feature, true)) return;
    At(m_tabs, page->tab)->SetValue(true);
    if (page->kind != kNone) At(m_kinds, page->kind)->SetValue(true);
    // Only these three tabs are given the sound here: page 11 plays it, page 1 does not.
    if (page->tab == kGild || page->tab == kBless || page->tab == kConsolidate) EventCallBack();
}

void ForgeCurrent::EventCallBack() {
    constexpr int32_t kOpens = 4001;
    AudioPlayHelper::PlaySFX(kOpens);
}

void ForgeCurrent::OnClickOpenEquipCompose() { EquipComposeManager::OpenEquipCompose(); }

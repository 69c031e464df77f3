/*
 * Runs the player's own window: the figure on the left, and on the right the bag or one page about
 * him. Show always goes back to the bag, so a command that picks another page has to come after
 * it. The page buttons meet in ShowPage, which leaves exactly one page visible and puts the
 * warehouse away. The row above the bag keeps its count current and leads on to the shop, the
 * warehouse, resolving and composing.
 */
#include "features/character/main_character_window.h"

#include "combat/main_character_skills.h"
#include "config/map_tables.h"
#include "config/settings.h"
#include "features/bag/bag_grid.h"
#include "features/bag/warehouse.h"
#include "features/character/attribute_page.h"
#include "features/character/character_left.h"
#include "features/character/rebirth_page.h"
#include "features/compose/equip_compose_manager.h"
#include "features/shop/shop_window.h"
#include "features/wings/wing_view_page.h"
#include "framework/resources/audio_play_helper.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

// Each SCRIPT names a class, its fields and its methods; a member renamed in the class has to be
// renamed here as well.
SCRIPT(UIMainCharacter, (), ())
SCRIPT(MainCharacterControl, (m_left, m_right), ())
SCRIPT(characterRight,
       (m_equipPanel, m_attributePanel, m_birthPanel, m_wingPanel, m_warehouse, m_attributeBtn, m_birthBtn, m_wingBtn,
        m_titleValue, m_sealValue, m_bagFoot, m_tabs),
       (AttributeBtnChangeCallBack, RebirthBtnChangeCallBack, WingBtnChangeCallBack, SkillBtnClick))
SCRIPT(characterTop, (m_BagNum), (ShopBtnCallBack, WHouseBtn, ResolveBtn, ComposeBtn, Introduce))

namespace {
constexpr int32_t kOpens = 4001;  // sound
// Numbers of texts for Helpers::Language. kCount is filled with the items held and the places
// there are, kShopNeedsVip with the level needed.
constexpr int32_t kCount = 303701001, kRules = 300301005, kRulesTitle = 300301004, kShopNeedsVip = 902305,
                  kRecharge = 304701001, kRechargeQuestion = 304702001;
constexpr int32_t kShopkeeper = 100105;
}  // namespace

// ---- The window

void MainCharacterControl::Show() {
    UIPanelControl::Show();
    AudioPlayHelper::PlaySFX(kOpens);
    // The figure's cells are filled anew, and a list of pieces left open last time is hidden,
    // before the bag is shown.
    m_left->InitMainEquip();
    m_left->HideChange();
    m_right->EquipBtnChangeCallBack();
}

void MainCharacterControl::SetCommand(const std::string& command) {
    // An unknown command changes nothing, so the bag stays. "5" opens the skill window instead of
    // a page of this one.
    if (command == "1") m_right->AttributeBtnChangeCallBack();
    if (command == "4") m_right->RebirthBtnChangeCallBack();
    if (command == "5") m_right->SkillBtnClick();
}

// ---- The pages

void characterRight::ShowPage(Component* page, Toggle* tab) {
    const bool isBag = page == m_equipPanel.Get();
    // Done on every change of page, even back to the bag, so the figure gets its place back.
    m_warehouse->OnHide();
    // The bag is shown and hidden through its own OnShow and OnHide, not with SetActive like the
    // other three.
    if (!isBag) m_equipPanel->OnHide();
    m_attributePanel->Object().SetActive(page == m_attributePanel.Get());
    m_birthPanel->Object().SetActive(page == m_birthPanel.Get());
    m_wingPanel->Object().SetActive(page == m_wingPanel.Get());
    // The foot and the tabs exclude each other: the foot belongs to the bag, the tabs to the pages
    // about the player.
    m_bagFoot->SetActive(isBag);
    m_tabs->SetActive(!isBag);
    m_titleValue->SetText(isBag ? "背包" : "角色信息");
    m_sealValue->SetText(isBag ? "囊" : "角");
    if (isBag) m_equipPanel->OnShow(PackageLeftMenu::Menu_Character);
    // Marks the tab also when the page was chosen by a command and not by a click. The bag has no
    // tab and passes null.
    if (tab) tab->SetValue(true);
}

void characterRight::EquipBtnChangeCallBack() { ShowPage(m_equipPanel, nullptr); }
void characterRight::AttributeBtnChangeCallBack() { ShowPage(m_attributePanel, m_attributeBtn); }
// Skills have a window of their own.
void characterRight::SkillBtnClick() {
    // Checked before anything is opened, so the present page stays if skills are still locked.
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Skill_Fun, true)) return;
    UIManager::instance().OpenAlone("UISkill", "0");
}
void characterRight::RebirthBtnChangeCallBack() {
    // While rebirths are locked ShowPage isn't reached, and the page shown before remains, even
    // after the command "4".
    if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::ZhuanSheng_Lv_Fun, true))
        ShowPage(m_birthPanel, m_birthBtn);
}
void characterRight::WingBtnChangeCallBack() { ShowPage(m_wingPanel, m_wingBtn); }

// ---- What leads on from the bag

void characterTop::Frame() {
    const ItemManager& bag = *Helpers::playerData().m_items;
    // Runs every frame, so the label is written only when a number has changed. Both start at -1,
    // which no real count equals, so even an empty bag is written the first time.
    if (bag.ItemCount() == m_numberNow && bag.CurGridNum == m_numberAll) return;
    m_numberNow = bag.ItemCount();
    m_numberAll = bag.CurGridNum;
    m_BagNum->SetText(Helpers::Language(kCount, m_numberNow, m_numberAll));
}

void characterTop::Introduce() {
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules),
                                                                     Helpers::Language(kRulesTitle));
}

void characterTop::ShopBtnCallBack() {
    const GlobalVariableDef* global = Helpers::globalVariable();
    // Without the global settings no level is asked for, and the shop opens for everyone.
    const int32_t needed = global ? global->m_shopself_viplevel : 0;
    // With 3 needed, level 2 gets the question and level 3 goes on to the shop.
    if (Helpers::playerData().m_vipLevel < needed) {
        // The texts write a line break as "/n", which is turned into a real one once both are
        // joined.
        return UIManager::instance().OpenUI<UICommonHint>()->SetHint(
            HintType::Question,
            Replace(Helpers::Language(kShopNeedsVip, needed) + Helpers::Language(kRechargeQuestion), "/n", "\n"),
            Helpers::Language(kRecharge),
            [] {
                // The recharge window has to be opened last, or closing all the windows would take
                // it along.
                UIManager::instance().CloseAllUI();
                UICommonHint::Close();
                UIHelper::OpenRechargeWnd();
            },
            UIHelper::GetCancalWord(), &UICommonHint::Close);
    }
    // Opens the shop on the page for selling, without the player having to walk to the shopkeeper.
    UIShop::Visit(kShopkeeper, NpcServices_Type::NONE, ShopPage::Sell);
}

void characterTop::WHouseBtn() {
    UIManager::instance().OpenInstead("UIWareHouse", PanelShowStyle::CenterScaleBigNomal);
}

void characterTop::ResolveBtn() {
    // The resolving window is opened only once the function is unlocked; otherwise the bag stays
    // as it is.
    if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::EquipResolvee_Fun, true))
        UIManager::instance().OpenInstead("UIResolveShop");
}

void characterTop::ComposeBtn() { EquipComposeManager::OpenEquipCompose(); }

/*
 * Draws the costume window from ShiZhuangManager and turns its buttons into requests. Drawing runs
 * through Refresh, which fills the list, the sums, the level and the chosen costume; it is called
 * on a tab, on a choice and from Frame when m_seen is old. The window itself stores the kind,
 * while the choice is kept by m_costumes as a suit id and looked up again through Chosen. OnStar,
 * OnWear and OnLevel send a request and leave the drawing to Frame. The panel for taking things
 * apart has its own m_seen and its own ticked stacks.
 */
#include "features/fashion/shi_zhuang_window.h"

#include "config/appearance_tables.h"
#include "features/selling/ticked_items.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "items/gain.h"
#include "items/stats.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/button_parts.h"
#include "ui/choice_list.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(ShiZhuangChild, (m_name, m_state, m_star, m_reminder), ())
SCRIPT(ShiZhuangReslove, (m_items, m_all, m_yield, m_resloveBtn), (SelectAllBtnClick, Reslove, Close))
SCRIPT(ShiZhuang,
       (m_kinds, m_costumes, m_player, m_thing, m_detail, m_totals, m_levelDot, m_reslove, m_sum, m_lit, m_gain, m_cost,
        m_name, m_full, m_prime, m_level, m_bonus, m_exp, m_sumTitle, m_levelText, m_bar, m_starBtn, m_levelBtn,
        m_starButton, m_wearBtn),
       (OnKind, OnStar, OnWear, OnLevel, ShowTotals, OpenReslove, ShowRules))
SCRIPT(UIShiZhuang, (), ())

namespace {
ShiZhuangManager& Wardrobe() { return ShiZhuangManager::instance(); }
constexpr int32_t kHighestLevel = 305101011;
}  // namespace

// ---- The list

void ShiZhuangChild::InitFashionData(const ShiZhuangInfo& costume) {
    m_name->SetText(Helpers::Language(costume.mDef->m_name));
    // Worn is asked before owned: InitData marks what is worn as owned, too, so the other order
    // would hide it.
    m_state->SetSprite(costume.isWorn    ? "Mv_shizhuan_chuangdai"
                       : costume.isOwned ? "Mv_shizhuan_yijihuo"
                                         : "Mv_shizhuan_weijihuo");
    for (std::size_t i = 0; i < m_star.size(); ++i)
        m_star[i]->Object().SetActive(static_cast<int32_t>(i) < costume.mDef->m_star);
    m_reminder->SetActive(costume.IsReady());
}

// ---- The window

void ShiZhuang::Created() {
    UIPanelControl::Created();
    m_costumes->onChosen = Callback(this, &ShiZhuang::Refresh);
}
void ShiZhuang::Show() {
    UIPanelControl::Show();
    for (std::size_t i = 0; i < m_kinds.size(); ++i) {
        const auto& offered = Wardrobe().FashionTypeList();
        // Tabs count from 0 and kinds from 1. A kind that has no row for this player's class and
        // sex gets no tab.
        const bool isOffered = std::ranges::find(offered, static_cast<ShiZhuang_Type>(i + 1)) != offered.end();
        m_kinds[i]->Object().SetActive(isOffered);
    }
    m_totals->SetActive(false);
    m_reslove->SetActive(false);
    // With the kind unchanged, Select keeps the choice and just redraws, so a window shown again
    // is where it was.
    Select(m_type);
}
void ShiZhuang::Frame() {
    if (m_seen.IsOld()) Refresh();
}

void ShiZhuang::OnKind(SceneObject* tab) {
    for (std::size_t i = 0; i < m_kinds.size(); ++i) {
        if (&m_kinds[i]->Object() == tab) Select(static_cast<ShiZhuang_Type>(i + 1));
    }
}
void ShiZhuang::Select(ShiZhuang_Type type) {
    // The choice is a suit id of the old kind, so it is dropped, but only if the kind really
    // changes.
    if (std::exchange(m_type, type) != type) m_costumes->Forget();
    for (std::size_t i = 0; i < m_kinds.size(); ++i) m_kinds[i]->SetQuietly(static_cast<ShiZhuang_Type>(i + 1) == type);
    Refresh();
}

// Points into the manager's list, so it holds only until that list changes: use it at once and
// don't keep it. Null if nothing is chosen or the chosen suit isn't in this kind.
const ShiZhuangInfo* ShiZhuang::Chosen() const {
    const auto& costumes = Wardrobe().GetShowEquipListWithType(m_type);
    const auto found = std::ranges::find_if(
        costumes, [this](const ShiZhuangInfo& each) { return each.mDef->m_suit_id == m_costumes->Chosen(); });
    return found == costumes.end() ? nullptr : &*found;
}

// The choice keeps to the costume, whatever star it has by now.
void ShiZhuang::Refresh() {
    constexpr int32_t kEssence = 305101014, kWeapons = 305101031, kClothes = 305101032, kRings = 305101033;
    // Has to come before Chosen() below, which reads the choice from this list.
    m_costumes->Show<ShiZhuangChild>(
        Wardrobe().GetShowEquipListWithType(m_type),
        [](const ShiZhuangInfo& costume) { return costume.mDef->m_suit_id; },
        [](ShiZhuangChild& row, const ShiZhuangInfo& costume) { row.InitFashionData(costume); });
    m_prime->SetText(Helpers::Language(kEssence, Wardrobe().Prime()));
    m_sumTitle->SetText(Helpers::Language(m_type == ShiZhuang_Type::Equip    ? kClothes
                                          : m_type == ShiZhuang_Type::Weapon ? kWeapons
                                                                             : kRings));
    m_sum->Show(Wardrobe().GetAllAttribute(m_type));
    ShowLevel();
    const ShiZhuangInfo* costume = Chosen();
    m_detail->SetActive(costume != nullptr);
    if (costume) ShowCostume(*costume);
}

void ShiZhuang::ShowCostume(const ShiZhuangInfo& costume) {
    constexpr int32_t kActivate = 305101003, kStar = 305101004, kFull = 305101010, kTakeOff = 305101008,
                      kWear = 305101009;
    const FashionableDef& def = *costume.mDef;
    m_name->SetText(Helpers::Language(def.m_name));
    for (std::size_t i = 0; i < m_lit.size(); ++i) {
        // An unowned entry already has the row of a star, but none is lit for it.
        const bool isLit = costume.isOwned && static_cast<int32_t>(i) < def.m_star;
        m_lit[i]->SetSprite(isLit ? "beibao_shenyiUpStar" : "beibao_shenyiUpStar_Spr");
    }
    // Null at the last star, where m_next_id is 0. The comparison, the cost and the star button
    // all depend on it.
    const FashionableDef* next = FashionableDefManager::instance().GetDataByID(def.m_next_id);
    const AttributeValues own = ShiZhuangManager::ValuesOf(def);
    // Owned: this star against the next, such as 100 health against 200. Not owned: nothing
    // against what the entry's own row gives.
    const AttributeValues then = costume.isOwned && next ? ShiZhuangManager::ValuesOf(*next) : own;
    m_gain->Show(costume.isOwned ? own : AttributeValues(), next ? &then : nullptr);
    m_full->SetText(next ? "" : Helpers::Language(kFull));
    const StepCost cost = costume.NextCost();
    m_cost->Object().SetActive(next && !cost.IsFree());
    // front() needs at least one line, so a free step must not get here.
    if (next && !cost.IsFree()) m_cost->Set(cost.Lines().front().item, cost.Lines().front().number);
    m_starBtn->Show(costume.IsReady());
    m_starButton->Object().SetActive(next != nullptr);
    m_starButton->m_label->SetText(Helpers::Language(costume.isOwned ? kStar : kActivate));
    m_wearBtn->Object().SetActive(costume.isOwned);
    m_wearBtn->m_label->SetText(Helpers::Language(costume.isWorn ? kTakeOff : kWear));
    Meaning::Set(m_starButton->Object(), costume.isOwned ? def.m_id : 0);
    Meaning::Set(m_wearBtn->Object(), costume.isWorn);

    const bool isClothes = m_type == ShiZhuang_Type::Equip;
    m_player->Object().SetActive(isClothes);
    m_thing->Object().SetActive(!isClothes);
    if (isClothes) {
        const GamePlayerInfo& self = Helpers::playerInfo();
        // Class, sex and the costume's mesh are all that is filled in, so the figure shows the
        // choice even if he doesn't wear or own it.
        PlayerLook look;
        look.m_career = static_cast<Career_Type>(self.m_career);
        look.m_sex = static_cast<Sex_Type>(self.m_sex);
        look.m_EquipMesh = def.m_fashionableMesh;
        m_player->SetEquipment(look);
    } else {
        // For a ring, the model shown here goes by the mesh name with _Display behind it.
        m_thing->Show(m_type == ShiZhuang_Type::Ring ? def.m_fashionableMesh + "_Display" : def.m_fashionableMesh);
    }
}

void ShiZhuang::ShowLevel() {
    constexpr int32_t kRaise = 305101012;
    const auto [def, exp] = Wardrobe().GetFashionLevelInfoWithType(m_type);
    // def is null until the server has told the level; next is null then, and at the highest
    // level, too. The lines below have to cope with both.
    const Fashion_levelDef* next = def ? Fashion_levelDefManager::instance().GetDataByID(def->m_next_id) : nullptr;
    const auto percent = [](const Fashion_levelDef& level) {
        // 500 reads as 5%, the same share that GetAllAttribute gets from 500 * 0.0001.
        return ToText(static_cast<float>(level.m_attribute_add) * 0.01f) + "%";
    };
    m_level->SetText(def ? Format("Lv.{0}", def->m_level) : "");
    m_bonus->SetText(!def   ? ""
                     : next ? Format("属性加成 {0}  [#better]下一级 {1}[-]", percent(*def), percent(*next))
                            : Format("属性加成 {0}", percent(*def)));
    m_exp->SetText(next ? Format("{0}/{1}", exp, def->m_exp) : "");
    // The max keeps a row with m_exp 0 from dividing by zero. 30 of 120 fills a quarter; without a
    // next level the bar is full.
    m_bar->SetQuietly(next ? static_cast<float>(exp) / static_cast<float>(std::max(def->m_exp, 1)) : 1);
    m_levelDot->SetActive(next && Wardrobe().Prime() > 0);
    m_levelBtn->Show(next != nullptr);
    m_levelText->SetText(Helpers::Language(next ? kRaise : kHighestLevel));
}

void ShiZhuang::OnStar() {
    constexpr int32_t kHighest = 305101006, kTooFew = 305101007;
    const ShiZhuangInfo* costume = Chosen();
    if (!costume) return DebugHelper::LogError(DebugTypeEnum::GameLogicLog, "null");
    // Asked before IsReady, which is false for a full costume as well: in the other order he would
    // be told that he has too few materials.
    if (costume->IsFull()) return Helpers::Say(kHighest);
    if (!costume->IsReady()) return Helpers::Say(kTooFew);
    ShiZhuangManager::RequestStarUp(*costume);
}
void ShiZhuang::OnWear() {
    if (const ShiZhuangInfo* costume = Chosen())
        ShiZhuangManager::RequestEquipFashion(*costume->mDef, !costume->isWorn);
}
void ShiZhuang::OnLevel() {
    constexpr int32_t kHighest = 305101013;
    const Fashion_levelDef* level = Wardrobe().GetFashionLevelInfoWithType(m_type).def;
    if (level && level->m_next_id == 0) return Helpers::Say(kHighest);
    Wardrobe().RequestLevelUp(m_type);
}
void ShiZhuang::ShowTotals() { m_totals->SetActive(!m_totals->IsActiveSelf()); }
void ShiZhuang::OpenReslove() { m_reslove->SetActive(true); }
void ShiZhuang::ShowRules() {
    constexpr int32_t kRules = 305101001;
    // The language text writes its line breaks as /n, so they are turned into real ones here.
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"));
}

// ---- Taking apart

void ShiZhuangReslove::Created() {
    // A touch changes just the ticks, so the yield is counted anew and the list is left alone.
    m_items->onTouch = {this, [this](const std::shared_ptr<Item>&) { ShowResloveGetPrime(); }};
}
void ShiZhuangReslove::Enabled() {
    m_items->Clear();
    ShowResloveItem();
}
void ShiZhuangReslove::Frame() {
    if (m_seen.IsOld()) ShowResloveItem();
}

void ShiZhuangReslove::ShowResloveItem() {
    m_seen.Renew();
    m_items->SetList(Wardrobe().GetCanResloveItemList());
    // Once the ticked stacks are gone, the toggle for all would otherwise stay on over a list
    // without ticks.
    if (m_items->Ticked().empty()) m_all->SetQuietly(false);
    ShowResloveGetPrime();
}
void ShiZhuangReslove::ShowResloveGetPrime() {
    constexpr int32_t kYield = 305101015;
    int64_t essence = 0;
    // Widened before multiplying, as 32 bits would not hold 100000 * 50000. A stack of three at 20
    // each yields 60.
    for (const auto& stack : m_items->Ticked()) essence += int64_t{stack->Param1()} * stack->number();
    m_yield->SetText(Helpers::Language(kYield, essence));
    m_resloveBtn->SetEnabled(!m_items->Ticked().empty());
}
void ShiZhuangReslove::SelectAllBtnClick() {
    m_items->Tick(m_all->Value(), [](const Item&) { return true; });
    ShowResloveGetPrime();
}
void ShiZhuangReslove::Reslove() { ShiZhuangManager::RequestReslove(m_items->Ticked()); }

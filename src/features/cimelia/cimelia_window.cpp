/*
 * Shows the treasures and passes the player's clicks to the manager. A choice goes through
 * OnChosen, which turns locked ones away, and ChangePage, which sets the preview to the next step
 * end; Refresh then draws the list, the chosen treasure and whichever page is active. The state of
 * its own is m_type and m_step, while levels, purity and costs are read from the manager at each
 * drawing. Celebrate answers the event of a successful raise.
 */
#include "features/cimelia/cimelia_window.h"

#include "config/item_tables.h"
#include "features/mall/mall_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/gain.h"
#include "items/item.h"
#include "items/next_step.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "scene/effect_manager.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/figure.h"
#include "ui/picture_row.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(CimeliaItem,
       (m_treasures, m_model, m_name, m_purity, m_locked, m_previewed, m_badge, m_stars, m_growthPage, m_purePage,
        m_previewPage, m_earlier, m_further, m_growth, m_pure, m_compared, m_levelUp, m_purify),
       (ChangePage, LevelUp, Purify, Earlier, Further, ShowRules))
SCRIPT(UICimeliaWindow, (m_page), ())
SCRIPT(UICimelia, (), ())

namespace {
UICimeliaDataMgr& Treasures() { return UICimeliaDataMgr::instance(); }
std::string StepText(const CimeliaDef& def) {
    return Format("{0}阶 {1}星", UICimeliaDataMgr::StepOf(def.m_level), UICimeliaDataMgr::StarsOf(def.m_level));
}
}  // namespace

void CimeliaItem::Created() {
    m_treasures->onChosen = Callback(this, &CimeliaItem::OnChosen);
    Listen(UIEventEnum::CimeliaLvUpRef, this, &CimeliaItem::Celebrate);
}
void CimeliaItem::Enabled() {
    UICimeliaDataMgr::ReqMyCimeliaData();
    // Judged by the levels already held, since the request above is answered later. The first
    // treasure in the order of kTypes wins.
    const auto canRise =
        std::ranges::find_if(UICimeliaDataMgr::kTypes, [](CimeliaType type) { return Treasures().CanRise(type); });
    FreshPage::Enabled();
    // A player who comes back finds the treasure he left, even if another one could rise.
    Choose(IsComingBack() || canRise == std::end(UICimeliaDataMgr::kTypes) ? m_type : *canRise);
}

void CimeliaItem::Choose(CimeliaType type) {
    m_treasures->Prefer(static_cast<int64_t>(type));
    OnChosen();
}
// A locked one says when it opens.
void CimeliaItem::OnChosen() {
    const auto type = static_cast<CimeliaType>(m_treasures->Chosen());
    // The one already chosen is let through even when locked, so opening the window on it gives no
    // refusal. Any other locked one puts the list back to m_type.
    if (type != m_type && !UICimeliaDataMgr::IsUnlocked(type, true))
        return m_treasures->Prefer(static_cast<int64_t>(m_type));
    m_type = type;
    // The cast needs both enums to give a treasure the same number.
    Raise(UIEventEnum::GiftShopItemRefresh, static_cast<GiftShopItemType>(type));
    ChangePage();
}

void CimeliaItem::ChangePage() {
    const CimeliaDef* def = Treasures().Find(m_type);
    m_step = 0;  // the first that is still ahead
    // Counts the step ends already reached, and the count is the index of the next one. With ends
    // at 10, 20 and 30, level 14 gives 1, which is the end at 20. When all are reached the index
    // is one too far, and ShowPreview brings it back.
    for (const CimeliaDef* step : def ? UICimeliaDataMgr::StepsOf(*def) : std::vector<const CimeliaDef*>())
        m_step += step->m_level <= def->m_level;
    Now();
}

void CimeliaItem::Refresh() {
    m_treasures->Show<PictureRow>(
        std::vector(std::begin(UICimeliaDataMgr::kTypes), std::end(UICimeliaDataMgr::kTypes)),
        [](CimeliaType type) { return static_cast<int64_t>(type); },
        [](PictureRow& row, CimeliaType type) {
            const CimeliaDef* def = Treasures().Find(type);
            const bool isOpen = UICimeliaDataMgr::IsUnlocked(type, false);
            row.Set(def ? def->m_picture : "", UICimeliaDataMgr::GetName(type),
                    !isOpen || !def ? "未开启" : StepText(*def), Treasures().CanRise(type));
            row.SetOff(!isOpen);
        });
    const CimeliaDef* def = Treasures().Find(m_type);
    // Before the server has told the level, only the list is drawn.
    if (!def) return;
    const ItemDef* money = ItemDefManager::instance().GetDataByID(UICimeliaDataMgr::CimeliaId(m_type));
    m_model->Show(money ? money->m_equipMesh : "");
    ShowTreasure(*def);
    if (m_growthPage->IsActiveSelf()) ShowGrowth(*def);
    if (m_purePage->IsActiveSelf()) ShowPurity(*def);
    // Must follow ShowTreasure above, because the preview draws name, badge and stars again for
    // the step it shows.
    if (m_previewPage->IsActiveSelf()) ShowPreview(*def);
}

void CimeliaItem::ShowTreasure(const CimeliaDef& def) {
    m_name->SetText(Helpers::Language(def.m_name));
    m_badge->SetSprite(UICimeliaDataMgr::StepSprite(UICimeliaDataMgr::StepOf(def.m_level)));
    m_badge->Object().SetActive(UICimeliaDataMgr::StepOf(def.m_level) > 0);
    m_stars->Set(UICimeliaDataMgr::StarsOf(def.m_level));
    const auto* purity = Treasures().IsPure(m_type) ? Treasures().PurityOf(m_type) : nullptr;
    // The increase is in ten-thousandths, so 250 is shown as 2.5%.
    m_purity->SetText(purity && purity->def->m_increase_attribute > 0
                          ? Format("纯度 +{0}%", static_cast<float>(purity->def->m_increase_attribute) / 100)
                          : "");
}

void CimeliaItem::ShowGrowth(const CimeliaDef& def) {
    constexpr int32_t kStar = 302101001, kStep = 302101002;
    const CimeliaDef* next = CimeliaDefManager::instance().GetDataByID(def.m_next_id);
    const AttributeValues then = next ? Treasures().ValuesOf(*next) : AttributeValues();
    m_growth->Show(Treasures().ValuesOf(def), next ? &then : nullptr, UICimeliaDataMgr::CostOf(def));
    m_levelUp->Object().SetActive(next != nullptr);
    // With ten stars full the next raise opens a step: level 10 asks for a step, level 14 for a
    // star. Level 0 is left out because it divides by ten as well.
    const bool isStep = def.m_level > 0 && def.m_level % UICimeliaDataMgr::m_StepsStar == 0;
    m_levelUp->m_label->SetText(Helpers::Language(isStep ? kStep : kStar));
}

void CimeliaItem::ShowPurity(const CimeliaDef& def) {
    constexpr int32_t kFrom = 302102027;
    const auto* purity = Treasures().PurityOf(m_type);
    // IsPure holds only where PurityOf gives a row, so purity may be read wherever isOpen is true.
    const bool isOpen = Treasures().IsPure(m_type);
    m_pure->Object().SetActive(isOpen);
    const Cimelia_purityDef* next =
        isOpen ? Cimelia_purityDefManager::instance().GetDataByID(purity->def->m_next_id) : nullptr;
    m_purify->Object().SetActive(next != nullptr);
    std::string needed;
    for (const CimeliaDef& each : CimeliaDefManager::instance().data()) {
        // Finds the name of the level that opens purity. The rows differ by career too, and
        // needed.empty() keeps the first match.
        if (!isOpen && purity && each.m_type == def.m_type && each.m_level == purity->unlockLevel && needed.empty())
            needed = Helpers::Language(kFrom, Helpers::Language(each.m_name) + " " + StepText(each));
    }
    // Also clears the text of a treasure shown before, as needed is empty once purity is open.
    m_locked->SetText(needed);
    if (!isOpen) return;
    const AttributeValues plain = AttributesOf(def, def.m_career);
    // Starts from the plain values because a purity replaces the one before it. With 1000 plain,
    // 500 now and 800 next, the page compares 1050 with 1080; adding to ValuesOf would give 1134.
    const AttributeValues then = UICimeliaDataMgr::Purified(plain, next ? next->m_increase_attribute : 0);
    m_pure->Show(Treasures().ValuesOf(def), next ? &then : nullptr, StepCost::Read(purity->def->m_cost));
}

// The end of each step, against what there is.
void CimeliaItem::ShowPreview(const CimeliaDef& def) {
    const std::vector<const CimeliaDef*> steps = UICimeliaDataMgr::StepsOf(def);
    // Turn moves m_step without a check, so the limits are kept here. The inner max keeps the
    // upper bound at 0 for an empty list, as std::clamp must not get one below the lower.
    m_step = std::clamp(m_step, 0, std::max(static_cast<int32_t>(steps.size()) - 1, 0));
    m_earlier->SetActive(m_step > 0);
    m_further->SetActive(m_step + 1 < std::ssize(steps));
    if (steps.empty()) return;
    const CimeliaDef& shown = *steps[static_cast<std::size_t>(m_step)];
    ShowTreasure(shown);
    m_previewed->SetText(Format("{0} / {1}", m_step + 1, steps.size()));
    // Both sides carry the present purity, so the difference comes from the levels alone.
    const AttributeValues then = Treasures().ValuesOf(shown);
    m_compared->Show(Treasures().ValuesOf(def), &then);
}
void CimeliaItem::Turn(int32_t steps) {
    m_step += steps;
    Now();
}

// Nothing is bought for one that is still locked.
void CimeliaItem::LevelUp() {
    // RequestLevelUp doesn't ask about the lock itself, so this test has to come first; with true
    // the player is told about it.
    if (UICimeliaDataMgr::IsUnlocked(m_type, true)) Treasures().RequestLevelUp(m_type);
}
void CimeliaItem::Purify() {
    if (UICimeliaDataMgr::IsUnlocked(m_type, true)) Treasures().RequestPureCimelia(m_type);
}

void CimeliaItem::ShowRules() {
    constexpr int32_t kTitle = 302102001, kPurity = 302102032;
    // The purity page has one text for all treasures, the other pages one for each.
    const int32_t rules = m_purePage->IsActiveSelf() ? kPurity : UICimeliaDataMgr::RulesOf(m_type);
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(
        Replace(Helpers::Language(rules), "/n", "\n"), Helpers::Language(kTitle, UICimeliaDataMgr::GetName(m_type)));
}

void CimeliaItem::Celebrate(CimeliaType type, bool showEffect) {
    const CimeliaDef* def = Treasures().Find(type);
    const int32_t star = def ? UICimeliaDataMgr::StarsOf(def->m_level) : 0;
    // The event may concern a treasure that isn't on show. The star is checked against both ends
    // because it becomes an index below: level 14 has 4 stars and lights up m_star[3].
    if (!showEffect || !IsActive() || type != m_type || star < 1 || star > std::ssize(m_stars->m_star)) return;
    const Ref<ParticleSystemBase> effect = EffectManager::instance().Play("ui_shengxing");
    if (!effect) return;
    effect->Object().SetParent(&m_stars->m_star[static_cast<std::size_t>(star - 1)]->Object());
    effect->Object().SetLocalPosition({});
    effect->AutoRemoveByTime(1);
}

void UICimeliaWindow::SetCommand(const std::string& command) {
    const auto type = static_cast<CimeliaType>(ReadInt(command).value_or(0));
    // Text that isn't a number is read as 0 and changes nothing, since only members of kTypes
    // pass. A locked treasure gets through here but is still turned away by OnChosen.
    if (std::ranges::count(UICimeliaDataMgr::kTypes, type) > 0) m_page->Choose(type);
}

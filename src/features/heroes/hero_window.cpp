/*
 * Draws the window of companions: a list of one kind, the details of the chosen one and a button
 * that acts by his state. OpenKind stores the kind in HeroManager and calls Refresh, which fills
 * the rows, settles who is chosen and hands him to Select. A click on a row goes straight to
 * Select. The kind and the chosen id live in HeroManager, while m_hasChosen tells whether that id
 * still counts. The button sends requests and changes no state itself.
 */
#include "features/heroes/hero_window.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "player/money.h"
#include "ui/figure.h"
#include "ui/ui_helper.h"

SCRIPT(HeroItem, (m_name, m_icon, BattlingSpr, m_select, m_planEffect), ())
SCRIPT(HeroPanel,
       (m_kinds, m_items, m_model, m_operation, m_effect, m_detail, m_none, m_plan, m_title, m_power, m_heroName,
        m_level, m_hp, m_attack, m_phyDefense, m_magicDefense, m_heroIntro, m_hint, m_price, m_costIcon, m_cost),
       (OnTabClick, OnHeroItemClick, OnOperationClick))
SCRIPT(UIHero, (), ())

namespace {
HeroManager& Companions() { return HeroManager::instance(); }

// Of the button, by what the chosen one is doing.
constexpr int32_t kCaptions[] = {303800002, 303800003, 303800004, 303800005};
}  // namespace

void UIHero::Loaded(bool success, SceneObject*) {
    if (success) HeroManager::SendGetHeroInfoMsg();
}

void HeroItem::SetData(const std::shared_ptr<HeroData>& hero) {
    // Indexed by the state's number; the clamp keeps a number outside 0 to 3 within the table.
    // Entries 1 and 3 share a sprite.
    constexpr const char* kStates[] = {"Hero_weijihuo_Spr", "Hero_weichuzhang_Spr", "Hero_Now_Spr",
                                       "Hero_weichuzhang_Spr"};
    data = hero;
    m_name->SetText(hero->Name());
    m_icon->SetSprite(hero->NameSpr());
    m_icon->SetAlpha(hero->state == HeroState::Inactive ? 0.5f : 1);
    BattlingSpr->SetSprite(kStates[std::clamp(static_cast<int32_t>(hero->state), 0, 3)]);
}

void HeroPanel::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::OpenHeroPanel, this, &HeroPanel::Later);
}
void HeroPanel::Show() {
    UIPanelControl::Show();
    const auto planned = Companions().Find(Companions().mSelectPlanHeroID);
    OpenKind(planned ? planned->def->m_type : Companions().tabType);
}
void HeroPanel::Hide() {
    UIPanelControl::Hide();
    // The id in HeroManager stays, but with the flag down the next Refresh no longer heeds it and
    // settles the choice anew.
    m_hasChosen = false;
}
void HeroPanel::SetCommand(const std::string&) {
    OpenKind(Companions().tabType);
}  // the player's own last choice counts

void HeroPanel::OnTabClick(SceneObject* tab) {
    for (std::size_t i = 0; i < m_kinds.size(); ++i) {
        // Kinds count from 1, so the first toggle is kind 1 and the order of m_kinds matters.
        if (&m_kinds[i]->Object() == tab) OpenKind(static_cast<int32_t>(i) + 1);
    }
}

void HeroPanel::OpenKind(int32_t kind) {
    constexpr int32_t kWarriors = 303800000, kMasters = 303800001;
    // The new kind is stored in either case, but the choice is dropped only if it differs, as the
    // chosen id belongs to the old list.
    if (std::exchange(Companions().tabType, kind) != kind) m_hasChosen = false;
    for (std::size_t i = 0; i < m_kinds.size(); ++i) m_kinds[i]->SetQuietly(static_cast<int32_t>(i) + 1 == kind);
    m_title->SetText(Helpers::Language(kind == static_cast<int32_t>(Hero_Type::Warrior) ? kWarriors : kMasters));
    Refresh();
}

void HeroPanel::Refresh() {
    const Heroes& heroes = Companions().GetHeroDataByType(Companions().tabType);
    Helpers::ShowRows(m_items, heroes, [this](HeroItem& row, const std::shared_ptr<HeroData>& hero) {
        row.SetData(hero);
        row.m_planEffect->SetActive(ShowsPlanEffect(*hero));
    });
    m_detail->SetActive(!heroes.empty());
    m_none->SetActive(heroes.empty());
    // What follows needs at least one companion, above all heroes.front() in Proposed.
    if (heroes.empty()) return;
    const auto find = [&](int32_t id) {
        const auto found = std::ranges::find(heroes, id, &HeroData::ConfigId);
        return found == heroes.end() ? nullptr : *found;
    };
    // The player's choice comes first, then the plan's hero, then a proposal. An id that is not in
    // this list gives null and falls through to the next.
    auto hero = m_hasChosen ? find(Companions().m_SelectId) : nullptr;
    if (!hero) hero = find(Companions().mSelectPlanHeroID);
    // True on the first draw since opening, or when neither id was found. The exchange has to
    // stand left of the ||, as it would otherwise be skipped for a null hero and the flag would
    // stay down.
    const bool isProposed = !std::exchange(m_hasChosen, true) || !hero;
    if (!hero) hero = Proposed();
    // A redraw keeps the effect only if it was on for this same companion. Once a click on a row
    // or the button has put it out, redraws of that choice leave it out.
    const bool wasShown = m_effect->IsActiveSelf() && m_chosen && m_chosen->ConfigId() == hero->ConfigId();
    Select(hero, hero->ConditionSatisfy() && (isProposed || wasShown));
}

// Whom the player most likely wants to see.
std::shared_ptr<HeroData> HeroPanel::Proposed() const {
    const Heroes& heroes = Companions().GetHeroDataByType(Companions().tabType);
    const auto first = [&](auto test) {
        const auto found = std::ranges::find_if(heroes, test);
        return found == heroes.end() ? nullptr : *found;
    };
    if (auto hero = first([](const auto& each) { return each->state == HeroState::Combat; })) return hero;
    if (auto hero = first([](const auto& each) { return each->state == HeroState::Dead; })) return hero;
    if (auto hero = first([](const auto& each) { return each->ConditionSatisfy(); })) return hero;
    const auto resting = Companions().Last(Companions().tabType, HeroState::OutOfCombat);
    return resting ? resting : heroes.front();
}

void HeroPanel::OnHeroItemClick(SceneObject* item) { Select(item->Get<HeroItem>()->Data(), false); }

void HeroPanel::Select(const std::shared_ptr<HeroData>& hero, bool showEffect) {
    constexpr int32_t kFreeRevivals = 303801000;
    m_chosen = hero;
    Companions().m_SelectId = hero->ConfigId();
    // Rows are matched by pointer, so hero must be the very object a row holds, not a copy with
    // the same id.
    for (const auto& row : ShownRows(m_items)) row->m_select->SetQuietly(row->Data() == hero);
    m_model->Show(hero->BodyId());
    m_heroName->SetText(hero->Name());
    m_heroIntro->SetText(hero->Intro());
    m_power->SetText(Format("+{0}", hero->Power()));
    m_level->SetText(ToText(Helpers::level()));
    m_hp->SetText(hero->Hp());
    m_attack->SetText(hero->Attack());
    m_phyDefense->SetText(hero->PhyDefense());
    m_magicDefense->SetText(hero->MagicDefense());
    Meaning::Set(m_operation->Object(), static_cast<int64_t>(hero->state));  // who falls is revived for money
    m_operation->m_label->SetText(Helpers::Language(At(kCaptions, static_cast<int32_t>(hero->state))));
    m_hint->SetText(hero->state == HeroState::Inactive ? hero->UnlockCost()
                    : hero->state == HeroState::Dead   ? Helpers::Language(kFreeRevivals, Companions().ReviveTimes())
                                                       : "");
    m_effect->SetActive(showEffect);
    ShowPrice(*hero);
    ShowPlan(*hero);
    // Served once; left standing, it would draw the next Show back to his kind.
    Companions().mSelectPlanHeroID = 0;
}

// Ingots wake him; the bound ones revive him.
void HeroPanel::ShowPrice(const HeroData& hero) {
    const bool isDead = hero.state == HeroState::Dead;
    const int32_t cost = isDead ? Companions().ReviveCost() : hero.state == HeroState::Inactive ? hero.needGold : 0;
    m_price->SetActive(cost > 0);
    const Currency_Type money = isDead ? Currency_Type::BindShoe_Type : Currency_Type::Shoe_Type;
    m_costIcon->SetSprite(Money::Icon(money));
    m_cost->SetText(Money::Price(money, cost));
}

// ---- The plan around one of them

bool HeroPanel::ShowsPlanEffect(const HeroData& hero) const {
    // At first the effect shows whatever the gold; after ShowPlan has cleared the flag it needs
    // the price in hand. With a price of 1000 and 300 gold it goes at the next Refresh, since the
    // rows are filled before Select gets to ShowPlan.
    return hero.ConfigId() == Companions().GetHeroPlanID() && hero.state == HeroState::Inactive &&
           Companions().GetHeroPlanState() == HeroManager::HeroPlanState::CanBuy &&
           (m_isFirstOpenHeroPlan || UIHelper::GetGold() >= hero.needGold);
}
void HeroPanel::ShowPlan(const HeroData& hero) {
    const bool isPlans = hero.ConfigId() == Companions().GetHeroPlanID() &&
                         Companions().GetHeroPlanState() == HeroManager::HeroPlanState::CanBuy;
    m_plan->SetActive(isPlans && hero.state == HeroState::Inactive);
    if (isPlans) m_isFirstOpenHeroPlan = false;
}

// ---- The button

void HeroPanel::OnOperationClick() {
    constexpr int32_t kBuy = 303801002;
    const auto hero = m_chosen;
    if (!hero) return;
    m_effect->SetActive(false);
    // A paid revival goes out at once and a paid waking asks first. What is free, sends him out or
    // calls him back falls through to the plain action.
    if (hero->state == HeroState::Dead && Companions().ReviveCost() > 0)
        return HeroManager::SendRevive(hero->ConfigId());
    if (hero->state == HeroState::Inactive && hero->needGold > 0) {
        // The answer carries only the id, so it does not depend on who is chosen by then.
        return UIHelper::Ask(Helpers::Language(kBuy, hero->needGold, hero->Name()),
                             [id = hero->ConfigId()] { HeroManager::SendHeroActionMsg(id, HeroState::Inactive); });
    }
    HeroManager::SendHeroActionMsg(hero->ConfigId(), hero->state);
    if (hero->state != HeroState::Inactive) Close();
}

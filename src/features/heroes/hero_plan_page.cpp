/*
 * Draws the page of a hero whose price is paid back in shares on set days, and answers its one
 * button. Refresh takes everything from HeroManager and holds no state of its own, and the
 * HeroPlanRefresh event is tied to Later. Act reads the state again when pressed, then either
 * claims the share that is due or leads to the window of heroes.
 */
#include "features/heroes/hero_plan_page.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "features/activities/activity_panel_base.h"
#include "features/heroes/hero_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/figure.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(HeroPlanShare, (m_day, m_amount, m_taken, m_next), ())
SCRIPT(HeroPlan, (m_head, m_model, m_heroName, m_when, m_next, m_costName, m_cost, m_buyBtn, m_shares, m_dot), (Act))

namespace {
using State = HeroManager::HeroPlanState;
constexpr int32_t kTitle = 306000009;

HeroManager& Plan() { return HeroManager::instance(); }
const OpenServerPage s_page{"HeroPlanPage",
                            OpenServerActivity_Type::Type_HeroPlan,
                            kTitle,
                            XRedDotEnum::HeroPlan,
                            [] { return Plan().GetHeroPlanID() != 0 && Plan().GetHeroPlanState() != State::TimeOut; },
                            &HeroManager::RequestHeroPlanInfo};
}  // namespace

void HeroPlan::Created() { Listen(UIEventEnum::HeroPlanRefresh, this, &HeroPlan::Later); }

void HeroPlan::Refresh() {
    constexpr int32_t kAbout = 305800004, kName = 305800005;
    // Each number is one more than the last, from 305800006 for kBuy to 305800012 for kPaid, so a
    // name put in between shifts the texts after it.
    enum : int32_t { kBuy = 305800006, kPrice, kBought, kNext, kInDays, kTake, kPaid };
    const HeroManager& heroes = Plan();
    const HeroDef* hero = HeroDefManager::instance().GetDataByID(heroes.GetHeroPlanID());
    if (!hero)
        return DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("找不到英雄：id:{0}", heroes.GetHeroPlanID()));
    const State state = heroes.GetHeroPlanState();
    // isSold means still on offer, not yet bought. A plan that timed out is drawn the same way,
    // and Act turns the press down with a message.
    const bool isSold = state == State::CanBuy || state == State::TimeOut, isDue = state == State::CanGetReward;
    m_head->Show(Helpers::Language(kTitle), Helpers::Language(kAbout));
    // What was bought comes back beyond that.
    const int64_t end = HeroManager::PlanEnds();
    if (isSold || end > Helpers::serverTime()) m_head->Until(end);
    m_model->Show(hero->m_body_id);
    m_heroName->SetText(Helpers::Language(kName, Helpers::Language(hero->m_name)));
    m_costName->SetText(Helpers::Language(isSold ? kPrice : kPaid));
    m_cost->Set(Currency_Type::Shoe_Type, hero->m_cost);

    const bool isOver = heroes.IsAllReturned();
    // Zero marks no row as the next one; GetNearistCfg is asked here only when a share is still to
    // come.
    const int32_t next = isSold || isOver ? 0 : heroes.GetNearistCfg().day;
    Helpers::ShowRows(m_shares, heroes.Returns(), [&](HeroPlanShare& row, const HeroManager::Return& share) {
        row.m_day->SetText(Format("第 {0} 天", share.day));
        // The amount is worked out from the share's part and the price in the hero's row.
        row.m_amount->SetText(ToText(HeroManager::ShareOf(share.prop, hero->m_cost)));
        row.m_taken->SetActive(share.isTaken);
        row.m_next->SetActive(share.day == next);
    });
    m_when->SetText(isSold   ? Format("买下之后 {0} 天内，分次返还", heroes.GetMaxDay())
                    : isOver ? "元宝已经全部返还"
                             : Format("第 {0} 天返还", next));
    // No days are counted down while a share is due, as the button offers it then.
    m_next->SetText(
        isSold || isDue || isOver ? "" : Helpers::Language(kNext) + Helpers::Language(kInDays, heroes.GetNearistDay()));
    m_buyBtn->m_label->SetText(Helpers::Language(isSold ? kBuy : isDue ? kTake : kBought));
    m_buyBtn->SetEnabled(isSold || isDue);
    m_dot->SetActive(isDue);
}

void HeroPlan::Act() {
    constexpr int32_t kIsOver = 900200;
    HeroManager& heroes = Plan();
    if (heroes.GetHeroPlanState() == State::CanGetReward)
        return HeroManager::RequestGetReward(heroes.GetNearistCfg().day);
    if (heroes.GetHeroPlanState() != State::CanBuy) return Helpers::Say(kIsOver);
    // Set before the window opens, because HeroPanel::Show picks the tab by it and
    // HeroPanel::Select clears it.
    heroes.mSelectPlanHeroID = heroes.GetHeroPlanID();
    if (const Ref<IUIPanel> window = UIManager::instance().OpenUI("UIHero")) window->SetCommand("2");
}

/*
 * Shows one boss group at a time and lets the player choose a boss, go to him or claim what the
 * group has earned. Two values carry the state: m_index, the place of the group in the manager's
 * list, and m_boss, the id of the chosen boss. The handlers change them and then call Now or
 * Later. Refresh brings both back into range before it draws, so a handler may leave m_boss at 0
 * to have a boss chosen anew.
 */
#include "features/people_boss/people_boss_page.h"

#include "config/monster_tables.h"
#include "features/activities/activity_panel_base.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"

SCRIPT(PeopleBossItem, (m_name, m_level, m_icon, m_toggle, m_killed), ())
SCRIPT(PeopleBossPkUI,
       (m_head, m_titleName, m_rewardsName, m_bosses, m_rewards, m_pKBtn, m_nextButton, m_lastButton, m_claimed),
       (OnBoss, Act, NextBtnOnClick, LastbtnOnClick, Drag, Press))

namespace {
constexpr int32_t kTitle = 301701001;
constexpr std::size_t kInView = 4;

PeopleBossPkMgr& Manager() { return PeopleBossPkMgr::instance(); }
const OpenServerPage s_page{"PeopleBossPage", OpenServerActivity_Type::Type_PeopleBossPk, kTitle,
                            XRedDotEnum::PeopleBossPkReminder,
                            [] { return Manager().GetPeopleBossIsOpen() && !Manager().TeamDataList().empty(); }};

// Those without a row can't be met.
std::vector<PeopleBossGroup::Boss> Known(const PeopleBossGroup& group) {
    std::vector<PeopleBossGroup::Boss> known = group.bosses;
    std::erase_if(known, [](const auto& boss) { return !MonsterPropertyDefManager::instance().GetDataByID(boss.id); });
    // The cut comes after the unknown ones are gone, so they take up no place. Taking the smaller
    // number keeps resize from adding empty bosses: six become four, two stay two.
    known.resize(std::min(known.size(), kInView));
    return known;
}
}  // namespace

void PeopleBossItem::Show(const PeopleBossGroup::Boss& boss) {
    // Needs a boss that has a row; Refresh passes only those that Known has kept.
    const auto& row = Need(MonsterPropertyDefManager::instance().GetDataByID(boss.id));
    m_id = boss.id;
    m_name->SetText(row.m_name);
    m_level->SetText(Format("{0}级", row.m_level));
    m_icon->SetSprite(row.m_head);
    m_killed->SetActive(boss.isKilled);
}

void PeopleBossPkUI::Created() {
    // Both events redraw, but PeopleBossSetCur first moves to another group if FirstUnclaimed says
    // so, while PeopleBossRef leaves the player where he is.
    Listen(UIEventEnum::PeopleBossRef, this, &PeopleBossPkUI::Later);
    Listen(UIEventEnum::PeopleBossSetCur, this, &PeopleBossPkUI::SetCurIndex);
}
void PeopleBossPkUI::Open(OpenServerActivity_Type type) {
    m_index = Manager().FirstUnclaimed(m_index);
    m_boss = 0;
    OpenServerActivity::Open(type);
}
void PeopleBossPkUI::SetCurIndex() {
    m_index = Manager().FirstUnclaimed(m_index);
    m_boss = 0;
    Later();
}

// Points into the manager's list, so it is fetched anew for each use and not kept. Null when the
// list is empty or the index lies beyond its end.
const PeopleBossGroup* PeopleBossPkUI::Group() const {
    const auto& groups = Manager().TeamDataList();
    return m_index < groups.size() ? &groups[m_index] : nullptr;
}

void PeopleBossPkUI::Refresh() {
    // Names without a number count on from the one before: kTake is 301701003, kRewards 301702002
    // and kAbout 301702003.
    enum : int32_t { kGo = 301701002, kTake, kTaken, kTime = 301702001, kRewards, kAbout };
    const auto& groups = Manager().TeamDataList();
    const std::string days = OpenServerPage::Days(Manager().StartTime(), Manager().EndTime());
    // Splits the days at " - ". In "1.5 - 1.11" the gap is 3 and the end begins at 6. Without a
    // separator the gap is the whole length, so the end is empty; the second min keeps substr from
    // throwing there.
    const std::size_t gap = std::min(days.find(" - "), days.size());
    m_head->Show(Helpers::Language(kTitle), Helpers::Language(kAbout),
                 Helpers::Language(kTime, days.substr(0, gap), days.substr(std::min(gap + 3, days.size()))));
    if (m_index >= groups.size()) m_index = 0;
    const PeopleBossGroup* group = Group();
    if (!group) return;
    const std::string name = Helpers::Language(group->nameId);
    m_titleName->SetText(name);
    m_rewardsName->SetText(Helpers::Language(kRewards, name));
    m_lastButton->Object().SetActive(m_index > 0);
    m_nextButton->Object().SetActive(m_index + 1 < groups.size());

    const auto bosses = Known(*group);
    // A choice lasts through redraws while that boss is still listed. Otherwise the first living
    // one is taken, then the first of all, and 0 if there is none.
    if (std::ranges::find(bosses, m_boss, &PeopleBossGroup::Boss::id) == bosses.end()) {
        const auto alive = std::ranges::find(bosses, false, &PeopleBossGroup::Boss::isKilled);
        m_boss = bosses.empty() ? 0 : alive == bosses.end() ? bosses[0].id : alive->id;
    }
    Helpers::ShowRows(m_bosses, bosses, [this](PeopleBossItem& item, const PeopleBossGroup::Boss& boss) {
        item.Show(boss);
        item.m_toggle->SetQuietly(boss.id == m_boss);
    });
    Prop::ShowAll(m_rewards, group->rewards);
    const bool isClaimed = group->state == PeopleBossGroup::Claimed;
    m_pKBtn->Object().SetActive(!isClaimed);
    // Joins the group and its state in one number: group 4 gives 8 while it is hunted and 9 once
    // it is earned.
    Meaning::Set(m_pKBtn->Object(), group->id * 2 + (group->state == PeopleBossGroup::Earned));
    m_pKBtn->m_label->SetText(Helpers::Language(group->state == PeopleBossGroup::Earned ? kTake : kGo));
    m_claimed->SetActive(isClaimed);
}

void PeopleBossPkUI::OnBoss(SceneObject* boss) {
    m_boss = boss->Get<PeopleBossItem>()->m_id;
    Now();
}
void PeopleBossPkUI::Act() {
    constexpr int32_t kOver = 305800014;
    const PeopleBossGroup* group = Group();
    if (!group) return;
    // Comes before the check of the time, so that an earned reward can be asked for when the hunt
    // isn't open.
    if (group->state == PeopleBossGroup::Earned) return PeopleBossPkMgr::Claim(group->id);
    if (!Manager().GetPeopleBossIsOpen()) return Helpers::Say(kOver);
    PeopleBossPkMgr::GoToPKBoss(m_boss, group->id);
}

void PeopleBossPkUI::Turn(int32_t groups) {
    const auto last = static_cast<int32_t>(Manager().TeamDataList().size()) - 1;
    // Counted with a sign, because 0 - 1 would wrap around as a size. The inner max keeps the
    // upper bound from falling to -1 for an empty list, which clamp doesn't allow.
    m_index = static_cast<std::size_t>(std::clamp(static_cast<int32_t>(m_index) + groups, 0, std::max(last, 0)));
    m_boss = 0;
    Now();
}
void PeopleBossPkUI::Drag(SceneObject*, Vector2 way) {
    // Later moves are ignored once one has gone sideways; a purely vertical one leaves m_swipe at
    // 0.
    if (m_swipe == 0) m_swipe = way.x;
}
void PeopleBossPkUI::Press(SceneObject*, bool isDown) {
    constexpr float kLeast = 0.5f;
    // Putting the finger down only clears what was left, lifting it decides. A way of 3 turns
    // back, -3 turns forward, and exactly 0.5 does nothing.
    const float way = isDown ? 0 : m_swipe;
    m_swipe = 0;
    if (std::abs(way) > kLeast) Turn(way > 0 ? -1 : 1);
}

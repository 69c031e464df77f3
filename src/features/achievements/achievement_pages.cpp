/*
 * Fills the achievement page and the medal page from ChengJiuManager, which holds the states,
 * points and medals. Both windows redraw through Refresh and read the manager anew there, so
 * clicks only send requests and the answers change what is shown. Claiming all rewards is a
 * repeating call that sends one request at a time and waits for its answer. The medal page depends
 * on the achievements: the next grade needs the rewards of a whole group taken.
 */
#include "features/achievements/achievement_pages.h"

#include "config/appearance_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "items/gain.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/button_parts.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/goal_row.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(buttoncell, (m_name, m_note, m_redDot, m_done), ())
SCRIPT(AchievementWindow, (m_groups, m_items, m_point, m_oneKey), (OneKeyGetReward))
SCRIPT(MedalGradeRow, (m_cell, m_name, m_note), ())
SCRIPT(MedalWindow,
       (m_grades, m_picture, m_name, m_state, m_progress, m_gain, m_slider, m_group, m_next, m_top, m_gainBtn),
       (OnClickGainBtnCallBack, ShowRules))

namespace {
constexpr const char* kClaiming = "claiming";
ChengJiuManager& Data() { return ChengJiuManager::instance(); }

// Pairs of an item and its number; pieces for other classes are left out.
PropList RewardsOf(const AchievementDef& def) {
    PropList rewards = Rewards::OfPairs(def.m_rewards);
    std::erase_if(rewards, [](const auto& reward) {
        // A reward without an item, and an item that isn't equipment, stays in the list for all
        // classes.
        const std::shared_ptr<Item>& item = reward->prop();
        return item && item->GetItemType() == ITEM_TYPE::EQUIP_ITEM &&
               !item->FitsCareer(Helpers::playerInfo().m_career);
    });
    return rewards;
}

// Collects the chain of medals from the lowest grade up. It starts at the current medal, or at the
// next one if none is held, walks back along m_pre_id and then forward along m_next_id. Holding 2
// of the chain 1, 2, 3, it steps back to 1 and returns 1, 2, 3. Both walks are bounded by the size
// of the table, so links that form a ring can't keep it running. Without either medal the list is
// empty.
std::vector<const HonourDef*> Grades() {
    const HonourDef* first = Data().CurrentMedal() ? Data().CurrentMedal() : Data().NextMedal();
    const auto at = [](int32_t id) { return HonourDefManager::instance().GetDataByID(id); };
    std::vector<const HonourDef*> grades;
    const std::size_t most = HonourDefManager::instance().data().size();
    for (std::size_t i = 0; i < most && first && at(first->m_pre_id); ++i) first = at(first->m_pre_id);
    for (; first && grades.size() < most; first = at(first->m_next_id)) grades.push_back(first);
    return grades;
}
}  // namespace

// ---- Achievements

void buttoncell::InitData(const ChengJiuManager::Group& group, mAchieveInfoState state) {
    // The name is taken from the first achievement, so the group must not be empty.
    m_name->SetText(Helpers::Language(group.front().mDef->m_groupname));
    m_note->SetText(Format("{0}/{1}", std::ranges::count_if(group, &mAchieveInfo::IsReached), group.size()));
    m_redDot->SetActive(state == mAchieveInfoState::CanGet);
    m_done->SetActive(state == mAchieveInfoState::HadGet);
}

void AchievementWindow::Created() { m_groups->onChosen = Callback(this, &AchievementWindow::ShowGroup); }
// Ends a running claim of all rewards when the page goes away.
void AchievementWindow::Disabled() { StopCall(kClaiming); }

void AchievementWindow::Refresh() {
    m_groups->Show<buttoncell>(
        Data().Groups(), [](const auto& group) { return group.first; },
        [](buttoncell& row, const auto& group) {
            row.InitData(group.second, ChengJiuManager::instance().CheckGroupBtnState(group.first));
        });
    m_point->SetText(ToText(Data().Point()));
    m_oneKey->SetEnabled(Data().HasReward());
    const auto chosen = Data().Groups().find(static_cast<int32_t>(m_groups->Chosen()));
    // A copy, so that sorting for display leaves the manager's own order alone. If the chosen
    // group isn't found, the list is empty.
    ChengJiuManager::Group group = chosen == Data().Groups().end() ? ChengJiuManager::Group() : chosen->second;
    // Rewards to take come first, then the other reached ones, then the rest; the stable sort
    // keeps the order inside each part. Open, taken, claimable becomes claimable, taken, open.
    std::ranges::stable_sort(group, {}, [](const mAchieveInfo& each) {
        return each.state == mAchieveInfoState::CanGet ? 0 : each.IsReached() ? 1 : 2;
    });
    const auto idOf = [](const mAchieveInfo& each) { return each.mDef->m_achieveID; };
    Helpers::ShowRows(m_items, group, idOf, [](GoalRow& row, const mAchieveInfo& each) {
        using enum GoalRow::State;
        row.Show(Helpers::Language(each.mDef->m_achname), each.count, each.mDef->mTypedata1, RewardsOf(*each.mDef),
                 each.state == mAchieveInfoState::CanGet   ? Reached
                 : each.state == mAchieveInfoState::HadGet ? Taken
                                                           : Open);
        row.m_go->Object().SetActive(false);
        // The id is captured by value because the entry belongs to the local copy, which is gone
        // by the time of a click.
        row.onClick = [id = each.mDef->m_achieveID] { ChengJiuManager::RequestGetReward(id); };
    });
}
void AchievementWindow::ShowGroup() {
    Now();
    Helpers::ShowFromStart(m_items.front()->Object());
}

void AchievementWindow::OneKeyGetReward() {
    constexpr float kApart = 0.1f;
    // A second press during a run does nothing, so there is never more than one repeating call.
    if (IsCallWaiting(kClaiming)) return;
    m_refusals = Data().m_refusals;
    // Scheduled before the first ClaimNext, so that its StopCall finds the call and can end it at
    // once when there is nothing to claim.
    CallLater(kApart, Callback(this, &AchievementWindow::ClaimNext), kApart, kClaiming);
    ClaimNext();
}
// One step of the run, called at once and then every 0.1 seconds. It returns while an answer is
// outstanding, so with two rewards the first goes out, some ticks pass idle, and the second
// follows after the answer. The run ends when no group has a claimable reward.
void AchievementWindow::ClaimNext() {
    if (ChengJiuManager::IsClaiming()) return;
    // Without this stop, a refused reward that still counts as claimable would be asked for again
    // and again.
    if (Data().m_refusals != m_refusals) return StopCall(kClaiming);
    for (const auto& [id, group] : Data().Groups()) {
        const auto next = std::ranges::find(group, mAchieveInfoState::CanGet, &mAchieveInfo::state);
        if (next == group.end()) continue;
        m_groups->Prefer(id);
        Later();
        ChengJiuManager::RequestGetReward(next->mDef->m_achieveID);
        return;
    }
    StopCall(kClaiming);
}

// ---- Medals

void MedalGradeRow::Show(const HonourDef& grade) {
    const HonourDef *current = Data().CurrentMedal(), *next = Data().NextMedal();
    // Takes ids to rise with the grade: holding id 3, the grades 1 to 3 count as held. The current
    // medal is held too, so the text below has to test for it first.
    const bool isHeld = current && grade.m_id <= current->m_id;
    m_cell->m_sprite->SetSprite(grade.m_icon);
    m_cell->m_sprite->SetAlpha(isHeld ? 1 : 0.4f);
    m_name->SetText(Helpers::Language(grade.m_name));
    m_note->SetText(&grade == current ? "[#jade]当前勋章[-]"
                    : isHeld          ? "已晋升"
                    : &grade == next  ? "[#gold]下一阶[-]"
                                      : Format("需成就点 {0}", grade.m_costitemNum));
}

void MedalWindow::Created() { m_grades->onChosen = Callback(this, &MedalWindow::Now); }
void MedalWindow::Enabled() {
    // Coming back keeps the grade that was being looked at. Otherwise the zero makes the next
    // Refresh see a new next medal and bring it into view.
    if (!IsComingBack()) {
        m_grades->Forget();
        m_nextGrade = 0;
    }
    FreshPage::Enabled();
}

void MedalWindow::Refresh() {
    const HonourDef *current = Data().CurrentMedal(), *next = Data().NextMedal();
    m_grades->Show<MedalGradeRow>(
        Grades(), [](const HonourDef& grade) { return grade.m_id; },
        [](MedalGradeRow& row, const HonourDef* grade) { row.Show(*grade); },
        next      ? next->m_id
        : current ? current->m_id
                  : 0);
    // After a medal the next one comes into view.
    if (next && std::exchange(m_nextGrade, next->m_id) != next->m_id) m_grades->Prefer(next->m_id);
    Meaning::Set(m_gainBtn->Object(), m_nextGrade);
    const HonourDef* shown = HonourDefManager::instance().GetDataByID(static_cast<int32_t>(m_grades->Chosen()));
    m_picture->Object().SetActive(shown != nullptr);
    m_next->SetActive(next != nullptr);
    m_top->SetActive(current && !next);
    m_gainBtn->Object().SetActive(next != nullptr);
    m_gainBtn->Object().Get<ScaleButton>()->Show(Data().CanGainMedal());
    // With no grade to show, the texts, gains and progress below keep what they had.
    if (!shown) return m_state->SetText("未获得");
    m_picture->SetSprite(shown->m_picture);
    m_name->SetText(Helpers::Language(shown->m_name));
    const bool isHeld = current && shown->m_id <= current->m_id;
    m_state->SetText(!current ? "未获得" : isHeld ? "已获得" : "");
    const AttributeValues own = current ? AttributesOf(*current) : AttributeValues(), then = AttributesOf(*shown);
    // A held grade shows its own values alone. A later one is set against those of the current
    // medal, or against empty values if there is none.
    m_gain->Show(isHeld ? then : own, isHeld ? nullptr : &then);
    if (!next) return;
    // The maximum with 1 prevents a division by zero for a grade that costs nothing. 150 points of
    // 200 give 0.75, and more points than needed give a value above 1.
    m_slider->SetQuietly(static_cast<float>(Data().Point()) / static_cast<float>(std::max(next->m_costitemNum, 1)));
    m_progress->SetText(Format("{0}/{1}", Data().Point(), next->m_costitemNum));
    const auto group = Data().Groups().find(next->m_needachievegroup);
    m_group->Object().SetActive(group != Data().Groups().end());
    // The condition is met only when the group's state is HadGet; reached achievements with
    // rewards still to take don't satisfy it.
    if (group != Data().Groups().end())
        m_group->Set("领完全部成就", Helpers::Language(group->second.front().mDef->m_groupname),
                     Data().CheckGroupBtnState(group->first) == mAchieveInfoState::HadGet);
}

// Whether the points are enough is for the server to say.
void MedalWindow::OnClickGainBtnCallBack() {
    const HonourDef* next = Data().NextMedal();
    if (!next) return Helpers::Say("已升至最高阶");
    // The same group condition that Refresh displays, tested here so that a request that can't
    // succeed isn't sent.
    if (Data().CheckGroupBtnState(next->m_needachievegroup) != mAchieveInfoState::HadGet)
        return Helpers::Say("未达到成就领取条件");
    ChengJiuManager::RequestMedal(next->m_id);
}
void MedalWindow::ShowRules() {
    constexpr int32_t kRules = 304201004, kTitle = 304201003;
    // The text marks its line breaks with a slash and an n, which are turned into real ones here.
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"),
                                                                     Helpers::Language(kTitle));
}

/*
 * Shows one chapter of the road with its goals and turns the player's taps into requests or walks.
 * Refresh does the drawing: showing the panel, choosing a tab and the LegendLoadShow event all
 * lead there. It reads the manager's list anew each time, so between calls the panel itself
 * remembers just the index of the chosen chapter.
 */
#include "features/legend_road/legend_load_window.h"

#include "config/task_tables.h"
#include "features/tasks/way_there.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/goal_row.h"
#include "ui/ui_manager.h"

SCRIPT(mChapterBtn, (m_label, m_toggle, m_reminder, m_finish), ())
SCRIPT(LegendLoad, (m_chapters, m_goals, m_picture, m_name, m_des, m_sum, m_button, m_finish),
       (OnClickChapter, TakeChapter))
SCRIPT(UILegendLoad, (), ())

using State = LegendLoadManager::LegendLoadState;

void LegendLoad::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::LegendLoadShow, this, &LegendLoad::Refresh);
}
void LegendLoad::Show() {
    UIPanelControl::Show();
    Refresh();
}

void LegendLoad::OnClickChapter(SceneObject* tab) {
    // Tabs stand in the order of the chapters, so the tab's position is the chapter's index. An
    // object that is not among them gives the list's size.
    const auto chosen = std::ranges::find(m_chapters, tab, [](const auto& each) { return &each->Object(); });
    m_chosen = static_cast<std::size_t>(chosen - m_chapters.begin());
    Refresh();
    Helpers::ShowFromStart(m_goals[0]->Object());
}

void LegendLoad::Refresh() {
    const auto& chapters = Manager::instance().GetChapterInfos();
    Helpers::ShowRows(m_chapters, chapters, [](mChapterBtn& tab, const Manager::LegendLoadChapterInfo& chapter) {
        tab.m_label->SetText(Helpers::Language(chapter.mDef->m_chapterName));
        tab.m_reminder->SetActive(chapter.ShowReminder());
        // The two marks exclude each other: while the reminder is on, even a chapter whose reward
        // is taken shows no finish mark.
        tab.m_finish->SetActive(chapter.mState == State::Have && !chapter.ShowReminder());
    });
    // The list may be shorter than when the tab was chosen, so the index is brought back into
    // range before it is used; an empty list leaves before the first access.
    if (m_chosen >= chapters.size()) m_chosen = 0;
    if (chapters.empty()) return;
    m_chapters[m_chosen]->m_toggle->SetQuietly(true);

    const Manager::LegendLoadChapterInfo& chapter = chapters[m_chosen];
    m_picture->SetPicture(Format("Texture/ZhangJie_0{0}", chapter.mDef->m_icon));
    m_name->SetText(Helpers::Language(chapter.mDef->m_chapterName));
    m_des->SetText(Helpers::Language(chapter.mDef->m_chapterDes));
    m_finish->SetActive(chapter.mState == State::Have);
    m_button->Object().SetActive(chapter.mState != State::Have);
    m_button->SetEnabled(chapter.mState == State::Can);
    m_button->m_label->SetText(Helpers::Language(chapter.mState == State::Can ? 306200211 : 306200210));

    // What waits comes first, what is done last.
    std::vector<const Manager::LegendLoadInfo*> targets;
    // One pass for each state keeps the table's order within a group: goals in the states None,
    // Can, Have, Can come out as second, fourth, first, third.
    for (const State state : {State::Can, State::None, State::Have}) {
        for (const Manager::LegendLoadInfo& target : chapter.targets) {
            if (target.mState == state) targets.push_back(&target);
        }
    }
    // Goals already taken count as reached too: one Have, one Can and two None give 2/4.
    const auto reached = std::ranges::count_if(targets, [](const auto* each) { return each->mState != State::None; });
    m_sum->SetText(Format("{0}/{1}", reached, targets.size()));
    const auto idOf = [](const Manager::LegendLoadInfo* target) { return target->mDef->m_id; };
    Helpers::ShowRows(m_goals, targets, idOf, [this](GoalRow& row, const Manager::LegendLoadInfo* target) {
        const LegendLoadDef& def = *target->mDef;
        // The state is handed over by its number, so GoalRow::State has to number its values as
        // LegendLoadState does.
        row.Show(Helpers::Language(def.m_des, def.m_condition1), target->mCount, def.m_condition1, target->rewards,
                 static_cast<GoalRow::State>(target->mState));
        const bool isReached = target->mState == State::Can;
        // Runs long after this call. isReached is the state at drawing time, and def refers to the
        // definition itself, not to the local list of pointers, which is gone by then.
        row.onClick = {this, [this, isReached, &def] {
                           if (isReached) return Manager::instance().RequestGetLegendLoadReward(def.m_id, false);
                           GoToFinish(def);
                       }};
    });
}

void LegendLoad::TakeChapter() {
    const auto& chapters = Manager::instance().GetChapterInfos();
    // The list is read again at the tap, so the index is checked again as well.
    if (m_chosen < chapters.size()) Manager::instance().RequestGetLegendLoadReward(chapters[m_chosen].mDef->m_id, true);
}

void LegendLoad::GoToFinish(const LegendLoadDef& target) {
    constexpr int32_t kKillBoss = 3, kLast = 8;
    if (target.m_conditionType < 1 || target.m_conditionType > kLast) return;
    if (target.m_conditionType == kKillBoss) {
        Close();
        return WorldBossManager::instance().OpenbossByGroupID(target.m_condition2);
    }
    // Whom the walk of these two is for.
    constexpr int32_t kEscort = 16, kEscortNpc = 103201, kGuild = 17, kGuildNpc = 500401;
    // This compares the goal's own id, not its condition type: goal 16 walks to 103201, goal 17 to
    // 500401, and other goals pass 0.
    const int32_t npc = target.m_id == kEscort ? kEscortNpc : target.m_id == kGuild ? kGuildNpc : 0;
    const WayThere way{
        target.m_openType, target.m_uiName, target.m_command, target.m_mapID, target.m_posX, target.m_posY, npc,
        target.m_unlock};
    // When Go returns false, the window stays open and the player can pick another goal.
    if (way.Go()) Close();
}

/*
 * Keeps the chapters of the legend road with their targets, and which rewards can be taken or have
 * been. Entering the game asks the server; its answer rebuilds the list from the tables in
 * ReceiveLegendLoadInfo, and SetTargetInfo lays the progress over it, raises the event and
 * refreshes the red dot. Leaving renews the manager.
 */
#include "features/legend_road/legend_load_manager.h"

#include "config/task_tables.h"
#include "features/legend_road/legend_load_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "units/unit_records.h"

namespace {
LegendLoadManager& Self() { return LegendLoadManager::instance(); }
const Step s_leave{LeaveRole::LegendLoadManager, &LegendLoadManager::Renew};
const Inquiry s_enter{EnterRole::LegendLoadManager, &LegendLoadRequests::Ask};
// The manager is looked up when the dot is asked for, not while these statics are being built.
const RedDotRule s_dot{XRedDotEnum::LegendLoad, [] { return Self().SetRedDotReminder(); }};
}  // namespace

// A chapter whose own reward is taken still reminds while one of its targets can be collected.
bool LegendLoadManager::LegendLoadChapterInfo::ShowReminder() const {
    return mState == LegendLoadState::Can ||
           std::ranges::any_of(targets, [](const auto& each) { return each.mState == LegendLoadState::Can; });
}

void LegendLoadManager::ReceiveLegendLoadInfo(const std::vector<int32_t>& takenChapters,
                                              const std::vector<Progress>& progress) {
    mChapterInfo.clear();
    for (const LegendLoadChapterDef& def : LegendLoadChapterDefManager::instance().data()) {
        // Career 0 is for everybody. The player's career must be known by now, because chapters of
        // other careers are left out of the list.
        if (def.m_career != 0 && def.m_career != Helpers::playerInfo().m_career) continue;
        LegendLoadChapterInfo& chapter = mChapterInfo.emplace_back();
        chapter.mDef = &def;
        if (std::ranges::find(takenChapters, def.m_id) != takenChapters.end()) chapter.mState = LegendLoadState::Have;
        for (const LegendLoadDef& target : LegendLoadDefManager::instance().data()) {
            if (target.m_chapterID != def.m_chapterID) continue;
            chapter.targets.push_back(
                {&target, Helpers::BuildPropData(target.m_awardItems, target.m_zhanShiAwardItems,
                                                 target.m_faShiAwardItems, target.m_daoShiAwardItems)});
        }
    }
    SetTargetInfo(progress);
}

// Targets missing from progress keep what they had, so a partial list is enough. With 5 needed, a
// told 7 is cut to 5 and becomes Can.
void LegendLoadManager::SetTargetInfo(const std::vector<Progress>& progress) {
    for (LegendLoadChapterInfo& chapter : mChapterInfo) {
        bool isOpen = false;
        for (LegendLoadInfo& target : chapter.targets) {
            const int32_t most = target.mDef->m_condition1;
            const auto told = std::ranges::find(progress, target.mDef->m_id, &Progress::id);
            if (told != progress.end()) {
                target.mCount = told->isTaken ? most : std::min(told->count, most);
                if (told->isTaken)
                    target.mState = LegendLoadState::Have;
                else if (target.mCount >= most)
                    target.mState = LegendLoadState::Can;
            }
            isOpen = isOpen || target.mState == LegendLoadState::None;
        }
        // Reached targets close a chapter even if their rewards wait. One without targets opens
        // its reward at once; one already taken stays so.
        if (!isOpen && chapter.mState == LegendLoadState::None) chapter.mState = LegendLoadState::Can;
    }
    Raise(UIEventEnum::LegendLoadShow);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LegendLoad);
}

void LegendLoadManager::RequestGetLegendLoadReward(int32_t id, bool isChapter) {
    // The sign tells the two kinds apart when the answer comes: chapter 5 is kept as 5, goal 5 as
    // -5.
    if (m_asked.AskOnce(isChapter ? id : -id)) LegendLoadRequests::TakeReward(id, isChapter);
}

// It doesn't say what it answers; a goal's change comes by itself.
void LegendLoadManager::ReceiveReward(int32_t result) {
    constexpr int32_t kNotYet = 306200214, kTaken = 306200215;
    // Zero means that no question was waiting.
    const int32_t id = m_asked.Answered().value_or(0);
    if (result == 1 || result == 2) Helpers::Say(kNotYet);
    if (result == 3) Helpers::Say(kTaken);
    if (result != 0 || id == 0) return LegendLoadRequests::Ask();  // the server knows better, or its answer came late
    if (id < 0) return;
    for (LegendLoadChapterInfo& chapter : mChapterInfo) {
        if (chapter.mDef->m_id == id) chapter.mState = LegendLoadState::Have;
    }
    // Empty progress changes no target; the call is for the event and the red dot.
    SetTargetInfo({});
}

bool LegendLoadManager::SetRedDotReminder() const {
    return std::ranges::any_of(mChapterInfo, &LegendLoadChapterInfo::ShowReminder);
}
